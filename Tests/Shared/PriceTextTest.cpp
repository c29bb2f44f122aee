#include "Shared/PriceText.h"

#include "Support/Test.h"

TEST(PriceText, CountsAsItStands)
{
	const struct
	{
		const TCHAR* Text;
		int32 Amount;
		ECurrencyType Currency;
	} Cases[] = {
		{TEXT("250 SC"), 250, ECurrencyType::ECT_Coins},
		{TEXT(" 2  hc"), 2, ECurrencyType::ECT_Gems},
		{TEXT("0 SC"), 0, ECurrencyType::ECT_Coins},
		{TEXT("-1 SC"), -1, ECurrencyType::ECT_Coins},
		{TEXT("5 EUR"), 5, ECurrencyType::ECT_None},
		{TEXT("15"), 0, ECurrencyType::ECT_None},
		{TEXT(""), 0, ECurrencyType::ECT_None},
	};
	for (const auto& Case : Cases)
	{
		const FPriceText Price(Case.Text);
		EXPECT_EQ(Price.Amount, Case.Amount) << FString(Case.Text).ToUtf8();
		EXPECT_EQ(Price.GetCurrency(), Case.Currency) << FString(Case.Text).ToUtf8();
	}
}
