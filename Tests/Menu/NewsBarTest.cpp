#include "Career/CareerMapFixture.h"
#include "Career/PG2ControllerCareerCarouselMenu.h"
#include "Core/Clock.h"
#include "Core/Console.h"
#include "Fighter/PG2FighterProfile.h"
#include "Menu/PG2ControllerNewsBar.h"
#include "Menu/PG2ControllerNewsBarWidgets.h"
#include "Menu/PG2NewsBarContentGiftWidget.h"
#include "Menu/PG2NewsBarContentItemOfTheDay.h"
#include "Menu/PG2NewsBarFullScreenItemWidget.h"
#include "Menu/PG2NewsBarWidget.h"
#include "Offers/PG2ControllerOffers.h"
#include "Popups/PG2PopupController.h"
#include "Profile/PG2CurrencyTypes.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "UMG/Common/PG2Button.h"

TEST(NewsBar, PricesAreAmountsInAKnownCurrency)
{
	const struct
	{
		const TCHAR* Text;
		ECurrencyType Currency;
		int32 Amount;
	} Cases[] = {
		{TEXT("5 HC"), ECurrencyType::ECT_Gems, 5},
		{TEXT(" 300  sc "), ECurrencyType::ECT_Coins, 300},
		{TEXT("300"), ECurrencyType::ECT_None, -1},
		{TEXT("3 RV"), ECurrencyType::ECT_None, -1},
		{TEXT("300 coins"), ECurrencyType::ECT_None, -1},
	};
	for (const auto& Case : Cases)
	{
		ECurrencyType Currency = ECurrencyType::ECT_None;
		int32 Amount = -1;
		UPG2ControllerNewsBar::ParsePrice(Case.Text, Currency, Amount);
		EXPECT_EQ(Currency, Case.Currency);
		EXPECT_EQ(Amount, Case.Amount);
	}
}

TEST(NewsBar, ShowsOnlyWhatThePlayerCanHaveNow)
{
	FCareerMapFixture Game;
	UPG2ControllerNewsBar* News = Game.GameInstance->GetControllerNewsBar();
	FClock::Stop(FDateTime(2026, 2, 1));
	const auto IsShown = [&](const TCHAR* Settings)
	{
		Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
			TEXT("NewsBar"), FString::Printf(TEXT("{\"Enabled\":true,%s}"), Settings));
		News->HideNewsBar(false);
		News->ShowNewsBar(TEXT("Test"));
		return News->IsNewsBarShown();
	};
	const struct
	{
		const TCHAR* Settings;
		bool bShown;
	} Cases[] = {
		{TEXT("\"WindowStyle\":\"info\""), true},
		{TEXT("\"WindowStyle\":\"INFO\",\"InteractiveButton\":\"true,GO,goto-lottery\""), true},
		{TEXT("\"WindowStyle\":\"INFO\",\"InteractiveButton\":\"true,GO,goto-nowhere\""), false},
		{TEXT("\"StartTime\":\"1/1/2026\",\"EndTime\":\"1/2/2026\""), false},
		{TEXT("\"StartTime\":\"1/1/2026\",\"EndTime\":\"2/2/2026\""), true},
		{TEXT("\"WindowStyle\":\"GIFT\",\"Gift\":\"Nonsense 5\""), false},
		{TEXT("\"WindowStyle\":\"GIFT\",\"Gift\":\"Item nobody_has_it\""), false},
		{TEXT("\"WindowStyle\":\"ITEM\",\"Item\":\"Item glo_com01_02,5 HC,10 HC\""), true},
		{TEXT("\"WindowStyle\":\"ITEM\",\"Item\":\"Item glo_com01_02\""), true},
		{TEXT("\"WindowStyle\":\"ITEM\",\"Item\":\"Item glo_com01_02,5 HC,4 HC\""), false},
		{TEXT("\"WindowStyle\":\"ITEM\",\"Item\":\"Item glo_com01_02,5 HC,10 SC\""), false},
		{TEXT("\"WindowStyle\":\"ITEM\",\"Item\":\"Item nobody_has_it,5 HC\""), false},
	};
	for (const auto& Case : Cases)
		EXPECT_EQ(IsShown(Case.Settings), Case.bShown) << FString(Case.Settings).ToUtf8();

	// A gift is for once, until there are other news.
	Game.GameInstance->GetPlayerProfile()->GetNewsBar().bGiftClaimed = true;
	const TCHAR* const Gift = TEXT("\"WindowStyle\":\"GIFT\",\"Gift\":\"Coins 5\",\"StartTime\":\"%s\"");
	EXPECT_FALSE(IsShown(*FString(Gift).Replace(TEXT("%s"), TEXT("1/1/2026"))));
	EXPECT_TRUE(IsShown(*FString(Gift).Replace(TEXT("%s"), TEXT("2/1/2026"))));
	FClock::Restart();
}

/** Shows the carousel with these news above it. */
static UPG2NewsBarWidget* ShowNews(FCareerMapFixture& Game, const TCHAR* Settings)
{
	Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
		TEXT("NewsBar"), FString::Printf(TEXT("{\"Enabled\":true,\"XButton\":true,%s}"), Settings));
	Game.GameInstance->GetControllerCareerCarouselMenu()->SetOpenRequested(true);
	Game.ShowMap(1.0f);
	return Game.GameInstance->GetControllerNewsBarWidgets()->NewsBarWidget;
}

TEST(NewsBar, ButtonLeadsWhereItSaysUnlessThePlayerIsLearning)
{
	FCareerMapFixture Game;
	UPG2NewsBarWidget* Bar =
		ShowNews(Game, TEXT("\"WindowStyle\":\"INFO\",\"InteractiveButton\":\"true,GO,goto-lottery\""));
	ASSERT_TRUE(Bar);
	UPG2PlayerProfile* Profile = Game.GameInstance->GetPlayerProfile();
	Profile->SetServerValue(EPlayerStep::MapLesson, MapTutorial::NotStarted);
	Game.Frame();
	Bar->InteractiveButtonRef->SimulateClick();
	EXPECT_EQ(Game.GetNavigation()->GetCurrentPanel(), Game.Map);
	Profile->SetServerValue(EPlayerStep::MapLesson, MapTutorial::Finished);
	Game.Frame();
	Bar->InteractiveButtonRef->SimulateClick();
	EXPECT_TEXT(Game.GetNavigation()->GetCurrentMenuName(), TEXT("lottery"));
}

TEST(NewsBar, WhoClosesItHasTheTitleAgain)
{
	FCareerMapFixture Game;
	UPG2NewsBarWidget* Bar = ShowNews(Game, TEXT("\"WindowStyle\":\"INFO\""));
	ASSERT_TRUE(Bar);
	Bar->CloseButtonRef->SimulateClick();
	Game.Run(1.0f);
	EXPECT_FALSE(Game.GameInstance->GetControllerNewsBar()->IsNewsBarShown());
	EXPECT_FALSE(Game.GameInstance->GetControllerNewsBarWidgets()->NewsBarWidget);
}

TEST(NewsBar, AGiftForVideosWaitsForTheNextOne)
{
	FCareerMapFixture Game;
	UPG2NewsBarWidget* Bar = ShowNews(Game,
		TEXT("\"WindowStyle\":\"GIFT\",\"InteractiveButton\":\"true,SEE\",\"Gift\":\"Coins 300\",")
			TEXT("\"ClaimButton\":\"true,2 RV\""));
	ASSERT_TRUE(Bar);
	Bar->InteractiveButtonRef->SimulateClick();
	Game.Run(0.5f);
	const auto* Window = Cast<UPG2NewsBarContentGiftWidget>(Bar->ContentWidget);
	ASSERT_TRUE(Window);
	EXPECT_FALSE(Window->ClaimButtonRef->GetIsEnabled());
	IConsoleManager::Get().ProcessUserConsoleInput(TEXT("ads.Available 1"));
	const int32 Before = Game.GameInstance->GetPlayerProfile()->GetCoins();
	for (const int32 Coins : {0, 300})
	{
		Game.Run(2.0f);
		Window->ClaimButtonRef->SimulateClick();
		Game.Run(10.0f);
		EXPECT_EQ(Game.GameInstance->GetPlayerProfile()->GetCoins(), Before + Coins);
	}
	IConsoleManager::Get().ProcessUserConsoleInput(TEXT("ads.Available 0"));
}

TEST(NewsBar, ItemOfTheDayIsBoughtOnceAtItsPrice)
{
	FCareerMapFixture Game;
	UPG2NewsBarWidget* Bar = ShowNews(Game,
		TEXT("\"WindowStyle\":\"ITEM\",\"InteractiveButton\":\"true,SEE\",\"Item\":\"Item glo_com01_02,5 HC,10 HC\""));
	ASSERT_TRUE(Bar);
	UPG2PlayerProfile* Profile = Game.GameInstance->GetPlayerProfile();
	Game.GetHUD()->GetPlayerProfileManager()->AddCurrency(20, ECurrencyType::ECT_Gems, true, TEXT("Test"));
	const int32 Before = Profile->GetGems();
	Bar->InteractiveButtonRef->SimulateClick();
	Game.Run(0.5f);
	auto* Window = Cast<UPG2NewsBarContentItemOfTheDay>(Bar->ContentWidget);
	ASSERT_TRUE(Window);
	Window->BuyButtonReleased();
	auto* FullScreen =
		Cast<UPG2NewsBarFullScreenItemWidget>(Game.GetHUD()->GetPopupController()->GetTopPopup()->GetPopupObject());
	ASSERT_TRUE(FullScreen);
	FullScreen->BuyButtonClicked();
	FullScreen->BuyButtonClicked();
	EXPECT_EQ(Profile->GetGems(), Before - 5);
	EXPECT_TRUE(Profile->GetCurrentFighter()->HasItem(ECustomizableAppearanceType::ECAT_Gloves, TEXT("glo_com01_02")));
	EXPECT_FALSE(Game.GetHUD()->CheckPopupVisible());
	EXPECT_FALSE(Game.GameInstance->GetControllerNewsBar()->IsNewsBarShown());
}

TEST(NewsBar, PopupComesOnItsDayOfTheYear)
{
	FCareerMapFixture Game;
	FClock::Stop(FDateTime(2026, 2, 1, 12));
	const auto IsAvailable = [&](const TCHAR* Settings)
	{
		Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(TEXT("ItemPopup"),
			FString::Printf(TEXT("{\"Enabled\":true,\"Gloves\":\"A;B;Item glo_com01_02,5 HC\",%s}"), Settings));
		return Game.GameInstance->GetControllerOffers()->IsOfferAvailable(TEXT("ItemOfTheDayPopup"));
	};
	EXPECT_TRUE(IsAvailable(TEXT("\"Popup1Date\":\"31/1/2020\",\"Popup3Date\":\"1/2/2020,Gloves\"")));
	EXPECT_FALSE(IsAvailable(TEXT("\"Popup1Date\":\"2/2/2026,Gloves\"")));
	EXPECT_FALSE(IsAvailable(TEXT("\"Popup2Date\":\"1/2/2026,Gloves\"")));
	EXPECT_FALSE(IsAvailable(TEXT("\"Popup1Date\":\"1/2/2026\",\"Popup1Content\":\"A;B\"")));

	EXPECT_TRUE(IsAvailable(TEXT("\"Popup1Date\":\"1/2/2026,Gloves\"")));
	EXPECT_TRUE(Game.GameInstance->GetControllerOffers()->TryShowOffer({TEXT("ItemOfTheDayPopup")}, true, false));
	EXPECT_TRUE(Game.GetHUD()->CheckPopupVisible());
	FClock::Restart();
}
