#include "Career/CareerMapFixture.h"
#include "Core/Clock.h"
#include "Menu/PG2ControllerNewsBar.h"
#include "Profile/PG2CurrencyTypes.h"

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
		{TEXT("\"StartTime\":\"1/1/2026\",\"EndTime\":\"1/2/2026\""), false},
		{TEXT("\"StartTime\":\"1/1/2026\",\"EndTime\":\"2/2/2026\""), true},
		{TEXT("\"WindowStyle\":\"GIFT\",\"Gift\":\"Nonsense 5\""), false},
		{TEXT("\"WindowStyle\":\"ITEM\",\"Item\":\"Item glo_com01_02,5 HC,10 HC\""), true},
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
