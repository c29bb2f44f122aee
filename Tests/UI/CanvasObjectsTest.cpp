#include "Core/Files/FileManager.h"
#include "Core/Files/Paths.h"
#include "Object/AssetFiles.h"
#include "Object/AssetLoading.h"
#include "Object/NewObject.h"
#include "Platform/ScreenPainter.h"
#include "Support/Test.h"
#include "UI/TestPainter.h"
#include "UI/Canvas/CanvasItem.h"
#include "UI/Canvas/CanvasRenderTarget2D.h"
#include "UI/Canvas/Material.h"
#include "UI/Canvas/MaterialInstanceDynamic.h"
#include "UI/Canvas/Texture2D.h"

namespace
{
/** Four texels in a row: red, green, blue, white. */
UTexture2D* MakeStripes()
{
	FPicture Picture({4, 1});
	Picture.Pixels = {FColor::Red, FColor::Green, FColor::Blue, FColor::White};
	return UTexture2D::CreateTransient(Picture);
}

FPicture Draw(TFunctionRef<void(UCanvas*)> DrawStep)
{
	FScreenPainter Painter({40, 40});
	FDrawList List;
	NewObject<UCanvas>()->Draw(List, Painter.GetSize(), DrawStep);
	Painter.Draw(List);
	return Painter.TakePicture();
}
}

TEST(CanvasObjects, DrawNothingOutsideTheDrawStep)
{
	UCanvas* Canvas = NewObject<UCanvas>();
	Canvas->DrawTile(MakeStripes(), 0, 0, 10, 10, 0, 0, 4, 1);
	Canvas->DrawText(nullptr, TEXT("Nobody sees this"), 0, 0);
	Canvas->K2_DrawLine({0, 0}, {10, 10});
	EXPECT_FALSE(Canvas->Triangles);
}

TEST(CanvasObjects, TilesTakeTexelsAndTheDrawColour)
{
	UTexture2D* Stripes = MakeStripes();
	const FPicture Picture = Draw(
		[&](UCanvas* Canvas)
		{
			Canvas->DrawTile(Stripes, 0, 0, 10, 10, 1, 0, 1, 1);
			// From the right edge of the blue texel to the left: mirrored.
			Canvas->DrawTile(Stripes, 10, 0, 20, 10, 3, 0, -2, 1);
			Canvas->SetDrawColor(255, 0, 0);
			Canvas->DrawTile(Stripes, 0, 20, 10, 10, 3, 0, 1, 1);
			Canvas->DrawTile(nullptr, 0, 30, 10, 10, 0, 0, 1, 1);
		});
	EXPECT_GT(Picture.At(5, 5).G, 200);
	// The two texels flow into each other.
	EXPECT_GT(Picture.At(12, 5).B, 200);
	EXPECT_GT(Picture.At(27, 5).G, 200);
	EXPECT_EQ(Picture.At(9, 25), FColor::Red);
	EXPECT_EQ(Picture.At(5, 35), FColor::Black);
}

TEST(CanvasObjects, AFinePictureCountsAsItsPlainOne)
{
	const FString Folder = FPaths::ProjectSavedDir() / TEXT("Fine");
	IFileManager::Get().MakeDirectory(*Folder);
	ASSERT_TRUE(FPicture({8, 4}, FColor::Red).SavePng(Folder / TEXT("Town.2x.png")));
	FAssetFiles::Mount(Folder);
	const UTexture2D* Town = LoadObject<UTexture2D>(nullptr, TEXT("/Game/Town"));
	ASSERT_TRUE(Town);
	EXPECT_EQ(Town->GetSize(), FIntPoint(4, 2));
	FAssetFiles::Unmount(Folder);
}

TEST(CanvasObjects, TurnAboutTheirPivot)
{
	const FPicture Picture = Draw(
		[&](UCanvas* Canvas)
		{
			FCanvasTileItem Item({20, 20}, {10, 4}, FLinearColor::White);
			Item.Rotation.Yaw = 90.0f;
			Canvas->DrawItem(Item);
		});
	// About its top left corner, clockwise: what lay to the right now lies below.
	EXPECT_EQ(Picture.At(18, 28), FColor::White);
	EXPECT_EQ(Picture.At(28, 22), FColor::Black);
}

TEST(CanvasObjects, MaterialsShowTexturePartColourAndOpacity)
{
	UMaterialInstanceDynamic* Parent = UMaterialInstanceDynamic::Create(NewObject<UMaterial>(), nullptr);
	Parent->SetTextureParameterValue(TEXT("Texture"), MakeStripes());
	Parent->SetVectorParameterValue(TEXT("Color"), {1.0f, 1.0f, 0.0f, 1.0f});
	UMaterialInstanceDynamic* Material = UMaterialInstanceDynamic::Create(Parent, nullptr);
	Material->SetScalarParameterValue(TEXT("ClipX"), 0.75f);
	Material->SetScalarParameterValue(TEXT("ClipWidth"), 0.25f);
	Material->SetScalarParameterValue(TEXT("Alpha"), 0.5f);

	const FPicture Picture = Draw(
		[&](UCanvas* Canvas) {
			Canvas->K2_DrawMaterial(Material, {0, 0}, {40, 40}, {0, 0});
		});
	EXPECT_NEAR(Picture.At(30, 20).R, 128, 2);
	EXPECT_NEAR(Picture.At(30, 20).G, 128, 2);
	EXPECT_EQ(Picture.At(30, 20).B, 0);

	float Value = 7.0f;
	EXPECT_FALSE(Material->GetScalarParameterValue(TEXT("Time"), Value));
	EXPECT_EQ(Value, 7.0f);
	Material->ClearParameterValues();
	FLinearColor Color;
	EXPECT_FALSE(Material->GetScalarParameterValue(TEXT("Alpha"), Value));
	EXPECT_TRUE(Material->GetVectorParameterValue(TEXT("Color"), Color));
}

TEST(CanvasObjects, RenderTargetsAskForTheirContentAtAnyTime)
{
	UTestPainter* Painter = NewObject<UTestPainter>();
	UCanvasRenderTarget2D* Target = UCanvasRenderTarget2D::CreateCanvasRenderTarget2D(Painter, 20, 20);
	Target->OnCanvasRenderTargetUpdate.AddDynamic(Painter, &UTestPainter::Paint);
	Target->UpdateResource();
	Target->UpdateResource();

	const FPicture Picture = Draw([&](UCanvas* Canvas) { Canvas->DrawTile(Target, 0, 0, 20, 20, 0, 0, 20, 20); });
	EXPECT_NEAR(Picture.At(5, 5).R, 128, 2);
	EXPECT_EQ(Picture.At(15, 5), FColor::Black);
}
