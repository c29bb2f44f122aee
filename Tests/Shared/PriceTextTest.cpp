#include "Shared/PriceText.h"

#include "Support/Test.h"

TEST(PriceText, IsNeverNothingByMistake)
{
	const struct
	{
		const TCHAR* Text;
		int32 Amount;
		ECurrencyType Currency;
	} Cases[] = {
		{TEXT("250SC"), 250, ECurrencyType::ECT_Coins},
		{TEXT(" 2 HC"), 2, ECurrencyType::ECT_Gems},
		{TEXT("30-Diamonds"), 30, ECurrencyType::ECT_Gems},
		{TEXT("14"), 14, ECurrencyType::ECT_Gems},
		{TEXT("0 SC"), 20, ECurrencyType::ECT_Gems},
		{TEXT("-5 SC"), 20, ECurrencyType::ECT_Gems},
		{TEXT("HC"), 20, ECurrencyType::ECT_Gems},
		{TEXT("5 EUR"), 20, ECurrencyType::ECT_Gems},
		{TEXT(""), 20, ECurrencyType::ECT_Gems},
	};
	for (const auto& Case : Cases)
	{
		const FPriceText Price = FPriceText::Read(Case.Text, TEXT("20 HC"));
		EXPECT_EQ(Price.Amount, Case.Amount) << FString(Case.Text).ToUtf8();
		EXPECT_EQ(Price.GetCurrency(), Case.Currency) << FString(Case.Text).ToUtf8();
	}
}
