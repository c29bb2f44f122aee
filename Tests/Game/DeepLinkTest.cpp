#include "Customization/PG2PanelCustomization.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Game/PG2MenuManager.h"
#include "Items/PG2ControllerItems.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerAnalyticsHelper.h"
#include "MenuHUD/PG2HUD.h"
#include "Online/PlatformStore.h"
#include "Profile/PG2PlayerProfile.h"
#include "Platform/DrawList.h"
#include "Support/GameFixture.h"
#include "UI/Canvas/Canvas.h"
#include "World/GameViewportClient.h"

class DeepLinks : public testing::Test
{
protected:
	FGameFixture Game;
	UPG2GameInstance* GameInstance = nullptr;
	UPG2MenuManager* MenuManager = nullptr;
	UPG2PlayerProfile* Profile = nullptr;

	DeepLinks()
	{
		GameInstance = Game.Start<UPG2GameInstance>(TEXT("Menu_Back"));
		// The configuration comes first.
		Game.Tick(0.2f, 0.1f);
		GameInstance->InitControllers();
		Game.Tick(0.2f, 0.1f);
		MenuManager = GameInstance->GetMenuManager();
		Profile = GameInstance->GetPlayerProfile();
		Profile->ResetToNewPlayer();
	}
	/** The HUD makes its panels when it is drawn for the first time. */
	static void DrawOnce()
	{
		GEngine->GameViewport = NewObject<UGameViewportClient>(GEngine);
		GEngine->GameViewport->SetViewportSize({640.0f, 480.0f});
		FDrawList List;
		NewObject<UCanvas>()->Draw(List, {640, 480}, [](UCanvas* Canvas) { GEngine->Draw(Canvas); });
	}
	static TArray<FString> Split(const TCHAR* Link)
	{
		TArray<FString> Parts;
		FString(Link).ParseIntoArray(Parts, TEXT(":"), false);
		return Parts;
	}
};

TEST_F(DeepLinks, GiveRewardsButTakeNothing)
{
	const struct
	{
		const TCHAR* Link;
		int32 Coins;
		int32 Gems;
	} Cases[] = {
		{TEXT("coins:100:diamonds:5"), 100, 5},
		{TEXT("coins"), 0, 0},
		{TEXT("coins:-100:Diamonds:5"), 0, 5},
		{TEXT("deck:GOLD:3:coins:7"), 7, 0},
		{TEXT("gdeck:3:coins:7"), 7, 0},
		{TEXT("nothing:3:coins:7"), 7, 0},
	};
	for (const auto& Case : Cases)
	{
		SCOPED_TRACE(FString(Case.Link).ToUtf8());
		const int32 Coins = Profile->GetCoins(), Gems = Profile->GetGems();
		MenuManager->HandleGetDeepLink(Split(Case.Link));
		EXPECT_EQ(Profile->GetCoins() - Coins, Case.Coins);
		EXPECT_EQ(Profile->GetGems() - Gems, Case.Gems);
	}
}

TEST_F(DeepLinks, MayNameAPrizeAsTheConfigurationDoes)
{
	GameInstance->GetControllerAnalytics()->HandleRateUsAction(1, TEXT("get : lottery prize : Coins 50 : diamonds: 5"));
	EXPECT_EQ(Profile->GetCoins(), 50);
	EXPECT_EQ(Profile->GetGems(), 5);
}

TEST_F(DeepLinks, BuyAnItemForWhatItCosts)
{
	FCustomizable Boots;
	Boots.ItemUID = TEXT("boots_test");
	Boots.Category = ECustomizableAppearanceType::ECAT_Boots;
	GameInstance->GetControllerItems()->Boots.Add(Boots);
	Profile->AddCoins(100);

	const std::pair<const TCHAR*, int32> Cases[] = {
		{TEXT("item:Item;boots_test:coins:Price;200"), 100}, // too dear
		{TEXT("item:Item;boots_test:coins:Price;-50"), 100},
		{TEXT("item:Item;boots_unknown:coins:Price;50"), 100},
		{TEXT("item:Item;boots_test:coins:Price;40"), 60},
	};
	for (const auto& [Link, CoinsLeft] : Cases)
	{
		SCOPED_TRACE(FString(Link).ToUtf8());
		EXPECT_FALSE(Profile->GetCurrentFighter()->HasInventoryItem(TEXT("boots_test")));
		MenuManager->HandleBuyDeepLink(Split(Link));
		EXPECT_EQ(Profile->GetCoins(), CoinsLeft);
	}
	EXPECT_TRUE(
		Profile->GetCurrentFighter()->IsItemEquipped(ECustomizableAppearanceType::ECAT_Boots, TEXT("boots_test")));
}

TEST_F(DeepLinks, SellDiamondsBeforeAnyoneHasAskedForPrices)
{
	FCustomizable Boots;
	Boots.ItemUID = TEXT("boots_test");
	Boots.Category = ECustomizableAppearanceType::ECAT_Boots;
	GameInstance->GetControllerItems()->Boots.Add(Boots);
	for (const TCHAR* Pack : {TEXT("diamonds_1"), TEXT("diamonds_3")})
		FScriptedStore::Get().Products.Add({TEXT("com.tessaryworks.pugnar2.") + FString(Pack), 20.0f, TEXT("PLN")});

	MenuManager->HandleBuyDeepLink(Split(TEXT("pack1:diamonds")));
	Game.Tick(0.5f, 0.1f);
	EXPECT_EQ(Profile->GetGems(), 20);
	EXPECT_EQ(Profile->GetProgressTier(), 1);
	EXPECT_NEAR(GameInstance->GetControllerAnalyticsHelper()->GetTotalUSDSpent(), 5.0, 0.01) << "Not 20 dollars.";

	MenuManager->HandleBuyDeepLink(Split(TEXT("item:Item;boots_test:diamonds:Price;100")));
	Game.Tick(0.5f, 0.1f);
	EXPECT_EQ(Profile->GetGems(), 140) << "The player has enough for it now.";
	FScriptedStore::Get().Reset();
}

TEST_F(DeepLinks, BuyABundleAsAWhole)
{
	FCustomizable Boots;
	Boots.ItemUID = TEXT("boots_test");
	Boots.Category = ECustomizableAppearanceType::ECAT_Boots;
	GameInstance->GetControllerItems()->Boots.Add(Boots);
	Profile->AddCoins(100);
	const int32 Experience = Profile->GetCurrentFighter()->GetModePoints();

	for (const int32 Price : {101, 60})
		MenuManager->HandleBuyDeepLink(
			Split(*FString::Printf(TEXT("bundle:Item;boots_test;XP;50;Price;%d;Currency;coins"), Price)));
	EXPECT_EQ(Profile->GetCoins(), 40);
	EXPECT_EQ(Profile->GetCurrentFighter()->GetModePoints(), Experience + 50);
	EXPECT_TRUE(Profile->GetCurrentFighter()->HasInventoryItem(TEXT("boots_test")));
}

TEST_F(DeepLinks, FriendsBringARewardOnce)
{
	DrawOnce();
	const int32 Coins = Profile->GetCoins();
	for (int32 Count = 0; Count < 2; ++Count)
		MenuManager->HandleFriendsDeepLink({TEXT("coins"), TEXT("30")});
	EXPECT_EQ(Profile->GetCoins(), Coins + 30);
}

TEST_F(DeepLinks, LeadToScreens)
{
	MenuManager->HandleScreenDeepLink({TEXT("mainhub")});
	DrawOnce();

	const UPG2HUDNavigation* Navigation = GameInstance->GetMenuHUD()->GetNavigation();
	GameInstance->GetMenuHUD()->ShowLoadingScreen();
	const std::pair<const TCHAR*, const TCHAR*> Cases[] = {{TEXT("event"), TEXT("loading")},
		{TEXT("itemid"), TEXT("loading")}, {TEXT("store:packs"), TEXT("specialOffer")},
		{TEXT("MainHub"), TEXT("mainHub")}};
	for (const auto& [Link, Menu] : Cases)
	{
		GameInstance->GetMenuHUD()->ShowLoadingScreen();
		MenuManager->HandleScreenDeepLink(Split(Link));
		EXPECT_TEXT(Navigation->GetCurrentMenuName(), Menu);
		EXPECT_FALSE(GameInstance->GetMenuHUD()->CheckPopupVisible());
	}
	const std::pair<const TCHAR*, int32> Groups[] = {{TEXT("customizationskins"), UPG2PanelCustomization::Skins},
		{TEXT("customizationtattoos"), UPG2PanelCustomization::Tattoos}};
	for (const auto& [Link, Group] : Groups)
	{
		MenuManager->HandleScreenDeepLink(Split(Link));
		EXPECT_EQ(Navigation->FindPanel<UPG2PanelCustomization>()->GetGroup(), Group) << FString(Link).ToUtf8();
	}
	MenuManager->HandleMinigameDeepLink({TEXT("heavybagminigame")});
	EXPECT_FALSE(GameInstance->GetMenuHUD()->CheckPopupVisible());
	EXPECT_TRUE(MenuManager->LevelToOpen.ToString().EndsWith(TEXT("TrainingMinigames")));
}
