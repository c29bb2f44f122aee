#include "Core/IntRect.h"
#include "HUD/HUDFixture.h"

#include "HUD/TWHUDFillImage.h"
#include "HUD/TWHUDLine.h"
#include "HUD/TWHUDMaterialImage.h"
#include "UI/Canvas/Texture2D.h"

namespace
{
class ImageTest : public testing::Test
{
protected:
	const FHUDFixture Game;
	UPG2HUDAssets* Assets = UPG2HUDAssets::Create(Game.HUD);
	int32 White = 0;
	int32 Wide = 0;

	ImageTest()
	{
		Game.HUD->Images = Assets;
		Game.HUD->UIScale = 0.5f;
		Assets->AddAtlasItem(White, TEXT("IT_white"), TEXT("/Game/GUI/Materials"), TEXT("WhiteDot"), 0, 0, 1, 1);
		Assets->AddAtlasItem(Wide, TEXT("IT_wide"), TEXT("/Game/GUI/Materials"), TEXT("NoSuchAtlas"), 0, 0, 100, 50);
	}
};
}

TEST_F(ImageTest, TakesTheSizeThatIsAskedFor)
{
	Game.Root->LayoutsArray = {
		{.Name = TEXT("Area"), .Position = {10, 20}, .Size = {100, 100}, .ImageId = Wide, .bFlipX = true}};
	UTWHUDImage* OnArea = UTWHUDImage::Create(Game.Root, TEXT("Area"));
	EXPECT_EQ(OnArea->GetImageIndex(), Wide);
	EXPECT_TRUE(OnArea->bFlipX);
	EXPECT_EQ(OnArea->Size, FVector2D(100, 100));
	EXPECT_EQ(UTWHUDImage::Create(Game.Root, NAME_None, Wide)->Size, FVector2D(50, 25));

	OnArea->SetImageIndex(Wide, false, true);
	EXPECT_EQ(OnArea->Size, FVector2D(100, 50));
	EXPECT_EQ(OnArea->Position, FVector2D(10, 45));

	for (const int32 Unknown : {-1, Assets->ImagesData.Num()})
		OnArea->SetImageIndex(Unknown, true);
	EXPECT_EQ(OnArea->GetImageIndex(), Wide);
}

TEST_F(ImageTest, DrawsItsPartOfTheTextureMirroredAndTinted)
{
	FPicture Stripes({40, 10}, FColor::Black);
	for (int32 Y = 0; Y < 10; ++Y)
		std::fill_n(&Stripes.Pixels[Y * 40 + 20], 10, FColor::White);
	UTWHUDImage* Image = UTWHUDImage::Create(Game.Root, NAME_None);
	Image->Size = {20.0f, 10.0f};
	Image->Color = FLinearColor::Red;
	Image->SetTexture(UTexture2D::CreateTransient(Stripes), false, false, {20, 0}, {20, 10});
	EXPECT_EQ(FindInk(Game.Frame()), FIntRect(0, 0, 10, 10));
	Image->bFlipX = true;
	EXPECT_EQ(FindInk(Game.Frame()), FIntRect(10, 0, 20, 10));
	EXPECT_EQ(Game.Frame().At(15, 5), FColor::Red);
	Image->SetImageScale(1.0f, 2.0f);
	EXPECT_EQ(FindInk(Game.Frame()), FIntRect(10, 0, 20, 15));
}

TEST_F(ImageTest, ShowsALoadingIndicatorUntilThePathIsLoaded)
{
	UTWHUDImage* Image = UTWHUDImage::Create(Game.Root, NAME_None);
	UTWHUDObject* Indicator = UTWHUDObject::Create(Game.Root);
	Image->SetLoadingIndicator(Indicator);
	for (const TCHAR* Path : {TEXT("/Game/GUI/Materials/WhiteDot"), TEXT("/Game/GUI/Nothing")})
	{
		Image->SetTextureFromPath(Path, White);
		EXPECT_TRUE(Indicator->IsEnabled());
		Game.Frame();
		EXPECT_FALSE(Indicator->IsEnabled());
	}
	EXPECT_FALSE(Image->HasTexture());

	// Meanwhile another picture was chosen, which doesn't wait for that one.
	Image->SetTextureFromPath(TEXT("/Game/GUI/Nothing"), White);
	Image->SetImageIndex(White);
	EXPECT_FALSE(Indicator->IsEnabled());
	Game.Frame();
	EXPECT_TRUE(Image->HasTexture());
}

TEST_F(ImageTest, FillsFromTheBottom)
{
	UTWHUDFillImage* Fill = UTWHUDFillImage::Create(Game.Root, NAME_None, White, 0, false, 10.0f, 30.0f);
	Fill->Size = {20.0f, 40.0f};
	Fill->AlignToParent({}, {});
	const struct
	{
		float Value;
		int32 Height;
	} Cases[] = {{0.0f, 0}, {15.0f, 10}, {30.0f, 40}, {99.0f, 40}};
	for (const auto& Case : Cases)
	{
		Fill->SetValue(Case.Value);
		const FIntRect Ink = FindInk(Game.Frame());
		EXPECT_EQ(Ink.Height(), Case.Height) << Case.Value;
		EXPECT_TRUE(Case.Height == 0 || Ink.Max.Y == 40);
	}
	// Between equal ends it is full.
	Fill->Destroy();
	Fill = UTWHUDFillImage::Create(Game.Root, NAME_None, White, 0, false, 10.0f, 0.0f);
	Fill->Size = {20.0f, 40.0f};
	Fill->AlignToParent({}, {});
	EXPECT_EQ(FindInk(Game.Frame()).Height(), 40);
}

TEST_F(ImageTest, FillsLikeAClock)
{
	UTWHUDFillImage* Fill = UTWHUDFillImage::Create(Game.Root, NAME_None, White, 0, true);
	Fill->Size = {80.0f, 80.0f};
	for (const float Value : {0.0f, 0.125f, 0.3f, 0.5f, 1.0f})
	{
		Fill->SetValue(Value);
		int32 Covered = 0;
		for (const FColor& Pixel : Game.Frame().Pixels)
			Covered += Pixel == FColor::White;
		EXPECT_NEAR(Covered, 80 * 80 * Value, 90) << Value;
	}
}

TEST_F(ImageTest, KeepsParametersForAMaterialToCome)
{
	int32 Material = 0;
	Assets->AddMaterial(Material, TEXT("/Game/GUI/Materials"), TEXT("AtlasMaterial"));
	UTWHUDMaterialImage* Image = UTWHUDMaterialImage::Create(Game.Root, NAME_None, INDEX_NONE, White);
	Image->Size = {20.0f, 20.0f};
	Image->SetVectorParameter(TEXT("Color"), FLinearColor::Green);
	Game.Frame();
	Image->SetMaterialIndex(Material);
	EXPECT_EQ(Game.Frame().At(10, 10), FColor::Green);
	Image->Alpha = 0.5f;
	EXPECT_NEAR(Game.Frame().At(10, 10).G, 128, 2);
}

TEST_F(ImageTest, DrawsLinesInDashes)
{
	UTWHUDLine* Line = UTWHUDLine::Create(Game.Root);
	const struct
	{
		float Length;
		float Dash;
		int32 Covered;
	} Cases[] = {{100.0f, 0.0f, 100}, {100.0f, 20.0f, 60}, {100.0f, 30.0f, 60}, {9.0f, 20.0f, 0}};
	for (const auto& Case : Cases)
	{
		Line->SetLine({0.0f, 10.0f}, {Case.Length, 10.0f}, White, 4.0f, FLinearColor::White);
		Line->DashLength = Case.Dash;
		const FPicture Picture = Game.Frame();
		int32 Covered = 0;
		for (int32 X = 0; X < Picture.Size.X; ++X)
			Covered += Picture.At(X, 10) == FColor::White;
		EXPECT_EQ(Covered, Case.Covered) << Case.Dash;
	}
}
