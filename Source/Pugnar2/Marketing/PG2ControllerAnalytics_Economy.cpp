#include "Marketing/PG2ControllerAnalytics.h"

#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Marketing/PG2ControllerAnalyticsHelper.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Marketing/PG2ControllerMarketingAnalyticsAttribution.h"
#include "Profile/PG2CurrencyInfo.h"
#include "Segmentation/PG2ControllerSegmentation.h"
#include "Shared/FindRow.h"
#include "Store/PG2ControllerStore.h"

namespace
{
using ECategory = ECustomizableAppearanceType;

struct FCurrencyName
{
	int32 Type;
	const TCHAR* Parameter;
};

constexpr FCurrencyName CurrencyNames[] = {
	{1, TEXT("currency_coins")},
	{2, TEXT("currency_diamonds")},
	{6, TEXT("currency_StandUpTicket")},
	{7, TEXT("currency_RoadToGloryTokens")},
	{9, TEXT("currency_BoxerContracts")},
	{10, TEXT("currency_StarChampionshipTokens")},
	{11, TEXT("currency_xp")},
	{12, TEXT("currency_tokens")},
	{13, TEXT("currency_energyP")},
	{14, TEXT("currency_free_energy_time")},
	{15, TEXT("currency_boost_bonus")},
};

/** Empty for a kind that has none; its amount is told all the same. */
FString GetCurrencyParameter(int32 Type)
{
	const FCurrencyName* Name = FindRow(CurrencyNames, &FCurrencyName::Type, Type);
	return Name ? Name->Parameter : FString();
}

/** 0 for a card of no known deck. */
int32 GetCardKind(const FString& Card)
{
	return Card.Contains(TEXT("bronze")) ? 3 : Card.Contains(TEXT("silver")) ? 4 : Card.Contains(TEXT("gold")) ? 5 : 0;
}

/** How many things of these kinds the fighter has. */
int32 CountOwned(
	const UPG2ControllerItems& Items, const UPG2FighterProfile& Fighter, std::initializer_list<ECategory> Categories)
{
	int32 Count = 0;
	for (const ECategory Category : Categories)
	{
		for (const FString& ItemUID : Items.GetItemsOfCategory(Category))
			Count += Fighter.HasItem(Category, ItemUID);
	}
	return Count;
}

/** Coins and diamonds that were paid for with money. */
void CountPurchase(UPG2ControllerAnalyticsHelper& Counters, const FPG2EconomyEvent& Event)
{
	const bool bCoins = Event.Currency == ECurrencyType::ECT_Coins;
	if (Event.Source != TEXT("Store") || (!bCoins && Event.Currency != ECurrencyType::ECT_Gems))
		return;
	bCoins ? Counters.AddSCPackBought() : Counters.AddHCPackBought();
	Counters.AddPurchasedCurrency(Event.Amount, bCoins ? 1 : 2);
}

/** What the player would have needed. */
void ReportShortage(UPG2ControllerAnalytics& Analytics, const FPG2EconomyEvent& Event)
{
	const bool bCoins = Event.Currency == ECurrencyType::ECT_Coins;
	if (!bCoins && Event.Currency != ECurrencyType::ECT_Gems)
		return;
	const FString Amount = FString::FromInt(Event.Amount);
	Analytics.LogDesignEvent(bCoins ? TEXT("Money to complete last action") : TEXT("Diamonds to complete last action"),
		{{TEXT("Value"), Amount}});
	Analytics.LogDesignEvent(bCoins ? TEXT("[Monetization] Soft currency action failed")
									: TEXT("[Monetization] Hard currency action failed"),
		{{TEXT("Missing amount"), Amount}});
}

/** All that the player has paid so far, in dollars and in the money of this purchase. */
FPG2EventParameters DescribePayments(const UPG2ControllerAnalyticsHelper& Counters, const FStorePurchase& Purchase)
{
	const float Total = static_cast<float>(Counters.GetTotalUSDSpent());
	const float Rate = Purchase.PriceInDollars > 0.0f ? Purchase.Price / Purchase.PriceInDollars : 1.0f;
	return {.Integers = {{TEXT("Count"), Counters.GetTotalIaps()}},
		.Floats = {{TEXT("USDSum"), Total}, {TEXT("USDSingle"), Purchase.PriceInDollars},
			{TEXT("LocalSum"), Total * Rate}, {TEXT("LocalSingle"), Purchase.Price}}};
}

FString ListBoxers(const UPG2ControllerItems& Items, const UPG2FighterProfile& Fighter)
{
	TArray<FString> Boxers;
	for (const FString& Body : Items.GetItemsOfCategory(ECategory::ECAT_Body))
	{
		FString Name;
		if (Fighter.HasItem(ECategory::ECAT_Body, Body))
		{
			Body.Split(TEXT("_"), nullptr, &Name);
			Boxers.Add(Name);
		}
	}
	return FString::Join(Boxers, TEXT(";"));
}
}

void UPG2ControllerAnalytics::LogCurrencySpent(
	const FString& Item, const FString& Currency, int32 Cost, int32 Quantity, const FPG2EventParameters& Extra)
{
	FPG2EventParameters Parameters = Extra;
	Parameters.Texts.Add(TEXT("item"), Item);
	Parameters.Integers.Add(TEXT("cost"), Cost);
	Parameters.Texts.Add(TEXT("currency"), Currency);
	Parameters.Integers.Add(TEXT("quantity"), Quantity);
	LogEvent(TEXT("economy.currencySpend"), Parameters);

	TMap<FString, FString> Arguments = {
		{TEXT("af_content_type"), Currency}, {TEXT("af_price"), FString::FromInt(Cost)}};
	if (!Item.IsEmpty())
		Arguments.Add(TEXT("af_content_id"), Item);
	GameInstance->GetControllerMarketingAnalyticsAttribution()->SendEventWithArgs(TEXT("af_spent_credits"), Arguments);
}

void UPG2ControllerAnalytics::LogCurrencyGiven(
	int32 CurrencyType, int32 Amount, const FString& Source, const FString& SubSource)
{
	FPG2EventParameters Parameters{.Texts = {{TEXT("source"), Source}, {TEXT("sub_source"), SubSource}},
		.Integers = {{GetCurrencyParameter(CurrencyType), Amount}}};
	const UPG2ControllerItems* Items = GameInstance->GetControllerItems();
	const UPG2FighterProfile* Fighter = GetProfile().GetCurrentFighter();
	if (Items && Fighter)
	{
		const auto Count = [Items, Fighter](std::initializer_list<ECategory> Categories)
		{ return CountOwned(*Items, *Fighter, Categories); };
		// Whoever reads these expects looks under "gear".
		Parameters.Texts.Add(TEXT("gearCount"),
			FString::Printf(TEXT("hair:%d;moustache:%d;beard:%d;tattoo:%d"), Count({ECategory::ECAT_Hair}),
				Count({ECategory::ECAT_Moustache}), Count({ECategory::ECAT_Beard}),
				Count({ECategory::ECAT_BackTattoo, ECategory::ECAT_ChestTattoo, ECategory::ECAT_LeftTattoo})));
		Parameters.Texts.Add(TEXT("customizationCount"),
			FString::Printf(TEXT("shoes:%d;pants:%d;gloves:%d"), Count({ECategory::ECAT_Boots}),
				Count({ECategory::ECAT_Pants}), Count({ECategory::ECAT_Gloves})));
		Parameters.Texts.Add(TEXT("boxerList"), ListBoxers(*Items, *Fighter));
	}
	LogEvent(TEXT("economy.currencyGiven_new"), Parameters);
}

void UPG2ControllerAnalytics::OnEconomyEvent(const FPG2EconomyEvent& Event)
{
	const FPG2CurrencyInfo* Currency = FPG2CurrencyInfo::Find(Event.Currency);
	const bool bGiven = Event.Kind == EPG2EconomyEvent::Given;
	if (bGiven && !Event.bReported)
		return;
	if (Currency)
		SetUserProperty(Currency->UserProperty, FString::FromInt(Event.Balance));
	if (bGiven)
	{
		LogGiven(Event, Currency);
		CountPurchase(*GameInstance->GetControllerAnalyticsHelper(), Event);
	}
	else if (Event.Kind == EPG2EconomyEvent::Spent && Currency)
	{
		if (Event.bReported)
			LogCurrencySpent(Event.Source, Currency->Name, Event.Amount, Event.Quantity, Event.Parameters);
		if (Event.Currency == ECurrencyType::ECT_Coins || Event.Currency == ECurrencyType::ECT_Gems)
			GameInstance->GetControllerAnalyticsHelper()->AddSpentCurrency(Event.Amount, Currency->EarnKind);
	}
	else if (Event.Kind == EPG2EconomyEvent::Missing)
		ReportShortage(*this, Event);
}

void UPG2ControllerAnalytics::LogGiven(const FPG2EconomyEvent& Event, const FPG2CurrencyInfo* Currency)
{
	constexpr int32 EnergyKind = 13;
	FPG2EventParameters Parameters = Event.Parameters;
	const FString Card = Currency ? FString() : Parameters.Texts.FindRef(TEXT("currency"));
	if (!Card.IsEmpty())
		SetUserProperty(Card, FString::FromInt(Event.Balance));
	else
	{
		Parameters.Texts.Add(TEXT("currency"), Currency ? Currency->Name : TEXT("EnergyPoint"));
		Parameters.Integers.Add(TEXT("currentBalance"), Event.Balance);
	}
	Parameters.Texts.Add(TEXT("source"), Event.Source);
	Parameters.Integers.Add(TEXT("amount"), Event.Amount);
	LogEvent(TEXT("economy.currencyGiven"), Parameters);
	LogCurrencyGiven(Currency ? Currency->EarnKind
			: Card.IsEmpty()  ? EnergyKind
							  : GetCardKind(Card),
		Event.Amount, Event.Source, Event.Detail);
}

void UPG2ControllerAnalytics::OnPurseEvent(EGameEvent Event, int32 Amount)
{
	GameInstance->GetControllerGameEvents()->RegisterEventOccurrence(
		Event, {{.Name = TEXT("Amount"), .IntValue = Amount}});
}

void UPG2ControllerAnalytics::OnPurchaseResult(EStoreResult Result, const FStorePurchase& Purchase, bool bRestored)
{
	if (Result != EStoreResult::Success || bRestored)
		return;
	GameInstance->GetControllerGameEvents()->SendEvent(EGameEvent::Purchase);
	GameInstance->GetControllerSegmentation()->RegisterPurchase(Purchase.PriceInDollars);
	UPG2ControllerAnalyticsHelper& Counters = *GameInstance->GetControllerAnalyticsHelper();
	Counters.OnIapPurchased(Purchase.ProductId, Purchase.PriceInDollars);
	LogEvent(TEXT("iap_info"), DescribePayments(Counters, Purchase));
	GameInstance->GetControllerMarketingAnalyticsAttribution()->ReportPurchaseRevenue(
		Purchase.ProductId, Purchase.CurrencyCode, 1, Purchase.Price);
}
