#include "HUD/HUDFixture.h"
#include "Object/StrongObjectPtr.h"

#include "Core/Config/ConfigCache.h"
#include "Core/Config/DeviceProfile.h"
#include "Game/PG2GameInstance.h"

namespace
{
#define LAYOUT_FUNCTION(Name) {TEXT(#Name), &UPG2HUDAssets::Name},
const TPair<const TCHAR*, void (UPG2HUDAssetsGenerated::*)(TArray<FLayoutData>&) const> Layouts[] = {
	HUD_LAYOUTS(LAYOUT_FUNCTION)};

/** Where the members of one set end, or -1 when the table ends first. */
int32 SkipMembers(const TArray<FLayoutData>& Areas, int32 Index)
{
	const int32 Count = Areas[Index].ChildCount;
	++Index;
	for (int32 Member = 0; Member < Count; ++Member)
	{
		if (!Areas.IsValidIndex(Index))
			return INDEX_NONE;
		Index = Areas[Index].Type == LT_LayerSet ? SkipMembers(Areas, Index) : Index + 1;
		if (Index == INDEX_NONE)
			return INDEX_NONE;
	}
	return Index;
}
}

TEST(Layout, FitsTheScreen)
{
	const struct
	{
		FVector2D Screen;
		float Scale;
		float Stretch;
		/** Of the close icon, which is at (1932, 28) and 87 large. */
		FVector2D Position;
		float Size;
	} Cases[] = {
		{{2048, 1536}, 1.0f, 1.0f, {1932, 28}, 87},
		{{1024, 768}, 0.5f, 1.0f, {966, 14}, 44},
		{{2436, 1125}, 0.732421875f, 1.624f, {2318, 21}, 64},
		{{480, 320}, 0.20833333f, 1.125f, {454, 6}, 18},
		// Narrower than the design: it lies in the middle of the window.
		{{320, 480}, 0.15625f, 1.0f, {302, 4}, 14},
		{{1280, 1024}, 0.625f, 1.0f, {1208, 18}, 54},
	};
	for (const auto& Case : Cases)
	{
		const FHUDFixture Game(Case.Screen);
		UPG2HUDAssets* Assets = UPG2HUDAssets::Create(Game.HUD);
		const FLayoutData Area = Assets->AddLayoutArea({.Position = {1932, 28}, .Size = {87, 87}});
		EXPECT_FLOAT_EQ(Game.HUD->UIScale, Case.Scale);
		EXPECT_NEAR(Game.HUD->HorizontalStretch, Case.Stretch, 1e-4f);
		EXPECT_EQ(Area.Position, Case.Position);
		EXPECT_EQ(Area.Size, FVector2D(Case.Size));
		EXPECT_NEAR(Area.UnstretchedPosition.X, 1932 * Case.Scale, 1e-3f);
	}
}

TEST(Layout, LeavesRoomForANotchOnce)
{
	for (const TCHAR* Device : {TEXT("IPhoneX"), TEXT("IPhone8")})
	{
		GConfig->SetString(
			*(FString(Device) + TEXT(" DeviceProfile")), TEXT("DeviceType"), TEXT("Phone"), GDeviceProfilesIni);
		ASSERT_TRUE(FDeviceProfile::Apply(Device));
		const FHUDFixture Game({1000.0f, 500.0f}, UPG2GameInstance::StaticClass());
		UTWHUDObject* Panel = UTWHUDObject::Create(Game.Root);
		Panel->LayoutsArray = {{.Position = {0, 0}, .Size = {1000, 500}}};
		const bool bNotch = Game.HUD->GetGameInstance<UPG2GameInstance>()->IsNotchedIPhone();
		for (int32 Time = 0; Time < 2; ++Time)
		{
			Panel->ApplyLayoutScale(1.0f, true);
			EXPECT_EQ(Panel->LayoutsArray[0].Position, bNotch ? FVector2D(40, 20) : FVector2D());
			EXPECT_EQ(Panel->LayoutsArray[0].Size, bNotch ? FVector2D(920, 460) : FVector2D(1000, 500));
		}
		EXPECT_EQ(Panel->GetNotchInset(1.0f, 0.0f), FVector2D(bNotch ? 80.0f : 0.0f, 0.0f));
		EXPECT_EQ(bNotch, FString(Device) == TEXT("IPhoneX"));
	}
}

TEST(Layout, EveryTableIsWhole)
{
	const TStrongObjectPtr<UPG2HUDAssets> Assets(UPG2HUDAssets::Create(nullptr));
	int32 Total = 0;
	for (const auto& [Name, Fill] : Layouts)
	{
		TArray<FLayoutData> Areas;
		(Assets.Get()->*Fill)(Areas);
		EXPECT_FALSE(Areas.IsEmpty()) << FString(Name).ToUtf8();
		Total += Areas.Num();
		for (int32 Index = 0; Index < Areas.Num() && Index != INDEX_NONE;)
		{
			const bool bSet = Areas[Index].Type == LT_LayerSet;
			EXPECT_EQ(Areas[Index].ChildCount > 0, bSet) << Areas[Index].Name.ToString().ToUtf8();
			Index = bSet ? SkipMembers(Areas, Index) : Index + 1;
			EXPECT_NE(Index, INDEX_NONE) << FString(Name).ToUtf8();
		}
	}
	EXPECT_EQ(std::size(Layouts), 137u);
	EXPECT_EQ(Total, 4462);
}

TEST(Layout, FindsTheFirstAreaOfAName)
{
	const TStrongObjectPtr<UPG2HUDAssets> Assets(UPG2HUDAssets::Create(nullptr));
	TArray<FLayoutData> Areas;
	Assets->AppendLayoutPanelLottery(Areas);
	const int32 Count = Areas.Num();
	const FLayoutData Twice = UTWHUDAssets::FindLayout(Areas, TEXT("line_adjustable_6"));
	Assets->AppendLayoutPanelLottery(Areas);
	EXPECT_EQ(Areas.Num(), 2 * Count);
	EXPECT_EQ(UTWHUDAssets::FindLayout(Areas, TEXT("LINE_adjustable_6")).Position, Twice.Position);
	EXPECT_NE(Areas.FindByPredicate(
				  [&](const FLayoutData& Area) { return Area.Name == Twice.Name && Area.Position != Twice.Position; }),
		nullptr);

	const FLayoutData Missing = UTWHUDAssets::FindLayout(Areas, TEXT("no such area"));
	EXPECT_TRUE(Missing.Name.IsNone());
	EXPECT_EQ(Missing.Type, LT_Area);
	EXPECT_EQ(Missing.Size, FVector2D());
}

TEST(Atlases, FollowTheCampaignAndTheDevice)
{
	const FHUDFixture Game;
	for (const bool bNewCampaign : {false, true})
	{
		Game.HUD->TextureScale = bNewCampaign ? 0.5f : 1.0f;
		UPG2HUDAssets* Assets = UPG2HUDAssets::Create(Game.HUD);
		const auto GetAtlas = [&](const TCHAR* Item) { return Assets->ImagesData[Assets->GetImageId(Item)].AssetRef; };
		Assets->RegisterMenuAtlases(
			TEXT("/Game/GUI/Atlases"), bNewCampaign ? TEXT("/Low") : TEXT(""), false, bNewCampaign);

		const FImageData& First = Assets->ImagesData[1];
		EXPECT_TEXT(First.ItemName, TEXT("IT_career_map"));
		EXPECT_EQ(First.GetSize(), FVector2D(2044.0f));
		EXPECT_EQ(First.U2, bNewCampaign ? 1022.0f : 2044.0f);
		EXPECT_TEXT(First.AssetRef.ToString(),
			bNewCampaign ? TEXT("/Game/GUI/Atlases/General/Low/MenuCareer2Atlas.MenuCareer2Atlas")
						 : TEXT("/Game/GUI/Atlases/General/MenuCareer2Atlas.MenuCareer2Atlas"));
		EXPECT_EQ(Assets->GetImageId(TEXT("IT_hard_currency_glow_white")) != 0, bNewCampaign);

		// Two names that differ in their case alone, one in two atlases, and one that nobody has.
		EXPECT_TRUE(
			GetAtlas(TEXT("IT_Fighter_002_offer_reward")).ToString().Contains(TEXT("MenuFighter002Offer2Atlas")));
		EXPECT_TRUE(
			GetAtlas(TEXT("IT_fighter_002_offer_reward")).ToString().Contains(TEXT("MenuLiveopsFighter002AssetAtlas")));
		EXPECT_TRUE(GetAtlas(TEXT("IT_vip_avatar_frame_gold")).ToString().Contains(TEXT("MenuStoreAtlas")));
		EXPECT_EQ(Assets->GetImageId(TEXT("it_soft_currency")), Assets->GetImageId(TEXT("IT_soft_currency")));
		EXPECT_EQ(Assets->GetImageId(TEXT("IT_nothing")), 0);

		const int32 Count = Assets->ImagesData.Num();
		Assets->RegisterMenuAtlases(TEXT("/Game/GUI/Atlases"), TEXT(""), false, bNewCampaign);
		EXPECT_EQ(Assets->ImagesData.Num(), Count);
	}
}
