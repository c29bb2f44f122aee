#include "Core/Clock.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2HUDNavigation.h"
#include "Gym/PG2ControlProfileSingleStat.h"
#include "Gym/PG2PanelTrainingMain.h"
#include "HUD/TWHUDButton.h"
#include "Lottery/PG2PanelPacksLottery.h"
#include "Marketing/LinkSigner.h"
#include "Marketing/PG2ControllerAds.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerDeeplinks.h"
#include "MenuHUD/MenuFixture.h"
#include "MultiMobileAds.h"
#include "Online/PlatformStore.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Store/DueGifts.h"
#include "Store/PG2ControllerStore.h"
#include "Store/RandomPacks.h"
#include "World/GameViewportClient.h"
#include "World/GameplayStatics.h"
#include "World/PlayerController.h"

namespace
{
/** The player owns something, or is about to. Then the game ends, and another one begins. */
class NothingLost : public testing::Test
{
protected:
	FMenuFixture Menu{TEXT("Start")};

	void SetUp() override
	{
		FScriptedStore::Get().Reset();
		Menu.Tick(0.5f, 0.1f);
		Menu.GameInstance->InitControllers();
		UGameplayStatics::OpenLevel(Menu.GameInstance, TEXT("Menu_Back"));
		Wait(0.5f);
	}
	void TearDown() override { FScriptedStore::Get().Reset(); }

	void Wait(float Seconds) const
	{
		for (; Seconds > 0.0f; Seconds -= 0.1f)
			Menu.Frame();
	}
	void Restart() const
	{
		GetProfilesManager().ReloadProfile();
		DueGifts::GiveForgotten(*Menu.GetHUD()->GetPlayerProfileManager());
	}
	UPG2ProfilesManager& GetProfilesManager() const { return *Menu.GameInstance->GetProfilesManager(); }
	UPG2PlayerProfile& GetProfile() const { return *Menu.GameInstance->GetPlayerProfile(); }
	UPG2FighterProfile& GetFighter() const { return *GetProfile().GetCurrentFighter(); }
};

template <typename Class>
Class* FindChild(const UTWHUDObject& Parent)
{
	for (UTWHUDObject* Child : Parent.Children)
	{
		if (Class* Found = Cast<Class>(Child) ? Cast<Class>(Child) : FindChild<Class>(*Child))
			return Found;
	}
	return nullptr;
}
}

TEST_F(NothingLost, AnOfferIsDeliveredWithoutItsScreen)
{
	const struct
	{
		const TCHAR* Product;
		int32 Gems;
		int32 Coins;
		const TCHAR* Item;
	} Cases[] = {{TEXT("offer_starter"), 40, 3000, TEXT("")}, {TEXT("offer_lotterybig"), 50, 2500, TEXT("")},
		{TEXT("offer_jaxstone"), 120, 9999, TEXT("body_29")}};
	UPG2ControllerStore& Store = *Menu.GameInstance->GetControllerStore();
	for (const auto& Case : Cases)
		FScriptedStore::Get().Products.Add(
			{TEXT("com.tessaryworks.pugnar2.") + FString(Case.Product), 4.99f, TEXT("USD")});
	for (const auto& Case : Cases)
	{
		const int32 Gems = GetProfile().GetGems(), Coins = GetProfile().GetCoins();
		Store.Trigger(Case.Product);
		Wait(0.5f);
		Restart();
		EXPECT_EQ(GetProfile().GetGems(), Gems + Case.Gems) << FString(Case.Product).ToUtf8();
		EXPECT_EQ(GetProfile().GetCoins(), Coins + Case.Coins);
		EXPECT_TRUE(!*Case.Item || GetFighter().HasInventoryItem(Case.Item));
	}
	EXPECT_EQ(GetProfile().GetOwnedItemCount(TEXT("GOLD0")) + GetProfile().GetOwnedItemCount(TEXT("GOLD1")), 10);
}

TEST_F(NothingLost, AGiftLinkWaitsForThePlayer)
{
	const FLinkSigner Signer;
	const FString Link = FString::FromUtf8(Signer.Sign("@5000000;addcoins-100;addgems-3").c_str());
	UPG2ControllerDeeplinks& Links = *Menu.GameInstance->GetControllerDeeplinks();
	const int32 Coins = GetProfile().GetCoins(), Gems = GetProfile().GetGems();

	ASSERT_TRUE(Links.ExecuteCommand(Link, true));
	EXPECT_EQ(GetProfile().GetCoins(), Coins) << "He hasn't taken it yet.";
	Restart();
	EXPECT_EQ(GetProfile().GetCoins(), Coins + 100);
	ASSERT_TRUE(Links.ExecuteCommand(Link, true));
	Restart();
	EXPECT_EQ(GetProfile().GetCoins(), Coins + 100) << "once";
	EXPECT_EQ(GetProfile().GetGems(), Gems + 3);
}

TEST_F(NothingLost, AGiftComesBetweenTwoLevels)
{
	const int32 Coins = GetProfile().GetCoins();
	Menu.GameInstance->GetFirstLocalPlayerController()->SetHUD(nullptr);
	Menu.GameInstance->GetControllerAnalytics()->HandleRateUsAction(1, TEXT("vipclub"));
	GetProfilesManager().ReloadProfile();
	EXPECT_EQ(GetProfile().GetCoins(), Coins + 1000);
}

TEST_F(NothingLost, TheWallOfOffersPaysTwice)
{
	const int32 Coins = GetProfile().GetCoins();
	UMultiMobileAds::Get()->OfferwallAdCreditedDelegate.Broadcast(50, 50, false);
	Wait(0.3f);
	UMultiMobileAds::Get()->OfferwallAdCreditedDelegate.Broadcast(20, 70, false);
	Wait(1.2f);
	EXPECT_EQ(GetProfile().GetCoins(), Coins + 70);
	UMultiMobileAds::Get()->OfferwallAdCreditedDelegate.Broadcast(5, 75, false);
	Restart();
	EXPECT_EQ(GetProfile().GetCoins(), Coins + 75);

	// What an offer brings may come days later.
	const int32 Gems = GetProfile().GetGems();
	Menu.GameInstance->GetControllerAds()->ShowOfferwall(true);
	Restart();
	UMultiMobileAds::Get()->OfferwallAdCreditedDelegate.Broadcast(5, 80, false);
	Restart();
	EXPECT_GT(GetProfile().GetGems(), Gems);
	EXPECT_EQ(GetProfile().GetCoins(), Coins + 75);
}

TEST_F(NothingLost, APrizeThatNobodyKnowsTodayWaits)
{
	const int32 Coins = GetProfile().GetCoins();
	DueGifts::Add(GetProfile(), TEXT("Prize"), {TEXT("Item withdrawn"), TEXT("Coins 5")});
	for (int32 Start = 0; Start < 2; ++Start)
	{
		Restart();
		EXPECT_EQ(GetProfile().GetCoins(), Coins + 5);
		EXPECT_EQ(DueGifts::Find(GetProfile(), TEXT("Prize")).Num(), 1);
	}
}

TEST_F(NothingLost, APackOfPrizesIsPaidFor)
{
	Menu.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
		TEXT("LotteryDecks"), TEXT(R"({"_DECK_TYPES": "RANDOMPACK", "RANDOMPACK0000_0000": "c;1;0;1"})"));
	Menu.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(TEXT("LotteryRewards"),
		TEXT(R"({"Rewards_0000": "{\"A\":[{\"Id\":\"c\",\"Type\":\"COINS\",\"Val\":50,\"P\":1}]}"})"));
	UGameplayStatics::OpenLevel(Menu.GameInstance, TEXT("Menu_Back"));
	Wait(0.5f);
	const int32 Coins = GetProfile().GetCoins();
	UPG2PanelPacksLottery* Panel = Menu.GetHUD()->GetNavigation()->FindPanel<UPG2PanelPacksLottery>();
	Panel->SetPickCount(3);
	Panel->StartPick();
	Restart();
	EXPECT_EQ(GetProfile().GetCoins(), Coins + 150);
	Restart();
	EXPECT_EQ(GetProfile().GetCoins(), Coins + 150);

	Panel->PackTitle = TEXT("Pack");
	Panel->StartPick();
	Menu.GetHUD()->GetNavigation()->ShowPanel(Panel);
	GEngine->GameViewport->SetViewportSize({1600.0f, 720.0f});
	Wait(0.5f);
	UPG2HUDNavigation& Navigation = *Menu.GetHUD()->GetNavigation();
	EXPECT_EQ(Navigation.GetCurrentPanel(), Panel) << "He goes on picking in a window of another size.";
	Restart();
	EXPECT_EQ(GetProfile().GetCoins(), Coins + 300);

	FStoreItemData Pack;
	Pack.ItemsNumber = 3;
	Pack.InGamePriceSoft = 1;
	ASSERT_TRUE(RandomPacks::Buy(*Menu.GetHUD(), Pack));
	Navigation.OpenPanel(TEXT("mainHub"));
	ASSERT_TRUE(RandomPacks::Buy(*Menu.GetHUD(), Pack));
	EXPECT_EQ(GetProfile().GetCoins(), Coins + 300 - 2 + 150) << "He left the first one for another.";
}

TEST_F(NothingLost, ExperienceStaysInTheStatistic)
{
	// The lesson would give him some.
	constexpr int32 Learnt = 4;
	GetProfile().SetServerValue(EPlayerStep::GymLesson, Learnt);
	auto* Gym = Menu.GetHUD()->GetNavigation()->FindPanel<UPG2PanelTrainingMain>();
	Menu.GetHUD()->GetNavigation()->ShowPanel(Gym);
	auto* Tile = FindChild<UPG2ControlProfileSingleStat>(*Gym);
	ASSERT_TRUE(Tile);
	GetFighter().SetModePoints(50);
	GetProfile().Save();
	Wait(0.2f);
	Tile->PlusButton->OnPressed.Broadcast(Tile->PlusButton);
	Tile->OnHoldPoints.Broadcast(Tile, 20);
	Tile->PlusButton->OnReleased.Broadcast(Tile->PlusButton);
	Restart();
	EXPECT_EQ(GetFighter().GetModePoints(), 30);
}
