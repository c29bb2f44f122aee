#include "Offers/PG2ControllerOffersExtraElements.h"

#include "Game/PG2GameInstance.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

namespace
{
const TCHAR* const Section = TEXT("OffersDiscounts");
/** Lists the offers that it doesn't hold for. */
const TCHAR* const Global = TEXT("Global");
}

bool UPG2ControllerOffersExtraElements::FindDiscountGroup(const FString& OfferName, FString& OutGroupKey) const
{
	const UPG2ControllerOnlineSettings* Settings = GameInstance->GetControllerOnlineSettings();
	if (!Settings || !Settings->GetBool(TEXT("Enabled"), Section))
		return false;
	// Some numbers may be missing.
	constexpr int32 MostGaps = 3;
	for (int32 Number = 1, Gaps = 0; Gaps < MostGaps; ++Number)
	{
		const FString Key = TEXT("Offers") + FString::FromInt(Number);
		const TArray<FString> Names = Settings->GetStringArray(Key, Section);
		Gaps += Names.IsEmpty();
		if (!Names.Contains(OfferName))
			continue;
		OutGroupKey = Key;
		return true;
	}
	if (!Settings->GetBool(TEXT("GlobalEnabled"), Section)
		|| Settings->GetStringArray(Global, Section).Contains(OfferName))
		return false;
	OutGroupKey = Global;
	return true;
}

bool UPG2ControllerOffersExtraElements::IsBadgeEnabled() const
{
	const UPG2ControllerOnlineSettings* Settings = GameInstance->GetControllerOnlineSettings();
	return Settings && Settings->GetBool(TEXT("BadgeEnabled"), Section);
}

int32 UPG2ControllerOffersExtraElements::GetPriceReductionPercentage(
	const FString& OfferName, const FString& GroupKey) const
{
	const UPG2ControllerOnlineSettings* Settings = GameInstance->GetControllerOnlineSettings();
	if (!Settings || Settings->GetStringArray(GroupKey, Section).Contains(OfferName) == (GroupKey == Global))
		return 0;
	return Settings->GetInt(TEXT("PriceReductionPercentage") + GroupKey, Section);
}

FString UPG2ControllerOffersExtraElements::GetPriceBeforeDiscount(const FString& PriceText, int32 Percent)
{
	const auto IsOfNumber = [](TCHAR Char) { return FChar::IsDigit(Char) || Char == '.' || Char == ','; };
	FString Number, Currency;
	for (const TCHAR Char : PriceText)
	{
		if (IsOfNumber(Char))
			Number += Char == ',' ? TEXT('.') : Char;
		else
			Currency += Char;
	}
	if (Number.IsEmpty())
		return Currency;
	// Before three digits a mark only makes a long number easier to read.
	FString Whole, Fraction;
	constexpr int32 GroupLength = 3;
	if (Number.Split(TEXT("."), &Whole, &Fraction, ESearchCase::IgnoreCase, ESearchDir::FromEnd))
		Number = Whole.Replace(TEXT("."), TEXT("")) + (Fraction.Len() == GroupLength ? TEXT("") : TEXT(".")) + Fraction;
	const float Price = FCString::Atof(*Number);
	const float Before = Price / static_cast<float>(FMath::Max(100 - Percent, 1)) * 100.0f;
	// Small prices go up in dimes, others in whole units. All end in 99, unless that is below what is paid now.
	constexpr float SmallPrice = 3.0f;
	int32 Cents = Price > SmallPrice ? FMath::CeilToInt(Before) * 100 : FMath::CeilToInt(Before * 10.0f) * 10;
	if (Price * 100.0f <= static_cast<float>(Cents - 1))
		--Cents;
	constexpr int32 Dime = 10;
	const FString Shown = Cents < 1 ? FString()
		: Cents < Dime				? FString::Printf(TEXT("%.2d"), Cents)
									: FString::Printf(TEXT("%d.%.2d"), Cents / 100, Cents % 100);
	return IsOfNumber(PriceText[0]) ? Shown + Currency : Currency + Shown;
}
