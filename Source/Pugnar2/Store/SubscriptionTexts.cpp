#include "Store/SubscriptionTexts.h"

#include "Core/Text.h"
#include "Game/PG2GameInstance.h"
#include "Menu/PG2ControllerOptions.h"
#include "Platform/PlatformProcess.h"
#include "Shared/GameText.h"

FString SubscriptionTexts::Get(const TCHAR* Key)
{
	return GetText(TEXT("STORE"), Key);
}

FString SubscriptionTexts::GetLegalText(const FString& Name, const FString& Price, const TCHAR* StoreName)
{
	// Nothing is agreed on before the price is known.
	if (Price.IsEmpty())
		return FString();
	return Get(TEXT("TEXT_SUBS_LEGAL_TEXT"))
		.Replace(TEXT("*COL17*"), TEXT(""))
		.Replace(TEXT("*COL0*"), TEXT(""))
		.Replace(TEXT("\n"), TEXT(" "))
		.Replace(TEXT("_NAME_"), *Name)
		.Replace(TEXT("_STORE_"), StoreName)
		.Replace(TEXT("_PRICE_"), *Price);
}

FString SubscriptionTexts::GetPeriodName(int32 Period)
{
	static constexpr const TCHAR* Keys[] = {TEXT("TEXT_WEEKLY"), TEXT("TEXT_MONTHLY"), TEXT("TEXT_YEARLY")};
	return Get(Keys[Period]);
}

FString SubscriptionTexts::GetPricePerPeriod(const FString& Price, int32 Period)
{
	static constexpr const TCHAR* Keys[] = {TEXT("TEXT_WEEK"), TEXT("TEXT_MONTH"), TEXT("TEXT_YEAR")};
	return Price.IsEmpty() ? FString() : Price + TEXT("/") + Get(Keys[Period]);
}

void SubscriptionTexts::OpenTerms(const UPG2GameInstance& Game)
{
	FPlatformProcess::LaunchURL(*Game.GetOptionsController()->GetConfiguration().TermsOfServiceURL);
}
