#include "Animation/AnimInstance.h"
#include "Customization/PG2BoxerMenuDummy.h"
#include "Customization/PG2RenderIconManager.h"
#include "Items/PG2ControllerItems.h"
#include "Object/StrongObjectPtr.h"
#include "Platform/DrawTexture.h"
#include "Platform/GraphicsCard.h"
#include "RemoteConfig/PG2ContentLoader.h"
#include "Support/GameFixture.h"
#include "UI/Canvas/TextureRenderTarget2D.h"

namespace
{
class RenderIcons : public testing::Test
{
protected:
	FGameFixture Game;
	TStrongObjectPtr<UPG2ControllerItems> Catalogue{NewObject<UPG2ControllerItems>()};
	TStrongObjectPtr<UPG2ContentLoader> Loader{NewObject<UPG2ContentLoader>()};
	APG2RenderIconManager* Manager = nullptr;
	FString Delivered;
	/** How much of the last picture shows something. */
	float Filled = 0.0f;

	RenderIcons()
	{
		Game.Start();
		Catalogue->Init(nullptr);
		FCustomizable& Gloves = Catalogue->Gloves.AddDefaulted_GetRef();
		Gloves.ItemUID = TEXT("gloves");
		Gloves.Category = ECustomizableAppearanceType::ECAT_Gloves;
		Manager = Game.GetWorld()->SpawnActor<APG2RenderIconManager>();
	}

	void Request(const TCHAR* Name, int32 Priority, bool bBoxer = false, float Size = 64.0f)
	{
		UPG2ContentLoaderPackage* Package = Loader->CreatePackage(FOnPackageLoaded(), FOnPackageFailed());
		Package->AddAssetItem(UPG2AssetItem::Create(*UPG2ControllerItems::Get()->FindItem(TEXT("gloves"))));
		FPG2RenderIconCustomParameters Looks;
		Looks.bApplyAppearance = bBoxer;
		Manager->RequestIcon(FVector2D(Size), Package,
			FPG2OnIconRendered::CreateLambda(
				[this, Name](UTextureRenderTarget2D* Picture)
				{
					Delivered += FString(Name) + TEXT(" ");
					FGraphicsCard::Open();
					const TArray<FColor> Pixels = FDrawTexture::TakePicture(*Picture->Resource).Pixels;
					int32 Count = 0;
					for (const FColor& Pixel : Pixels)
						Count += Pixel.A > 0;
					Filled = static_cast<float>(Count) / static_cast<float>(Pixels.Num());
				}),
			FSimpleDelegate(), Priority, Name, &Looks);
	}
};

TEST_F(RenderIcons, ComeMostUrgentFirstAndThenTheNewest)
{
	Request(TEXT("Old"), 0);
	Request(TEXT("Urgent"), 1);
	Request(TEXT("New"), 0);
	Request(TEXT("Nothing"), 5, false, 0.5f);
	Game.Tick(0.3f, 0.03f);
	EXPECT_TEXT(Delivered, TEXT("Urgent New Old "));
	// Gloves fill the picture, and there is nothing behind them.
	EXPECT_GT(Filled, 0.2f);
	EXPECT_LT(Filled, 0.9f);
}

TEST_F(RenderIcons, LiveOnesMakeWayAndComeBack)
{
	Request(TEXT("StarChampionshipBoxer_1"), 0, true);
	Game.Tick(0.6f, 0.03f);
	EXPECT_TRUE(Delivered.StartsWith(TEXT("StarChampionshipBoxer_1 StarChampionshipBoxer_1 ")));
	EXPECT_GT(Filled, 0.05f);
	EXPECT_LT(Filled, 0.6f);
	Delivered.Empty();
	Request(TEXT("Other"), 0, true);
	Game.Tick(1.0f, 0.03f);
	EXPECT_TRUE(Delivered.Contains(TEXT("Other StarChampionshipBoxer_1 "))) << Delivered.ToUtf8();
	Manager->RemoveTasksByName(TEXT("StarChampionship"));
	Delivered.Empty();
	Game.Tick(0.6f, 0.03f);
	EXPECT_TEXT(Delivered, TEXT(""));
	EXPECT_TRUE(Manager->BodyBoxer->IsHidden());
}

TEST_F(RenderIcons, ShowOpponentsInThreePoses)
{
	const auto ExpectPose = [this](const TCHAR* Name, const UAnimMontage* Pose)
	{
		Request(Name, 0, true);
		Game.Tick(0.3f, 0.03f);
		EXPECT_TEXT(Delivered, FString(Name) + TEXT(" "));
		EXPECT_TRUE(Manager->BodyBoxer->Mesh->GetAnimInstance()->Montage_IsPlaying(Pose)) << FString(Name).ToUtf8();
		Delivered.Empty();
	};
	ExpectPose(TEXT("CareerNewIcon(1)"), Manager->RenderTargetPose02);
	ExpectPose(TEXT("CareerNewIcon(2)"), Manager->RenderTargetPose03);
	ExpectPose(TEXT("CareerNewIcon(0)"), Manager->RenderTargetPose01);
}
}
