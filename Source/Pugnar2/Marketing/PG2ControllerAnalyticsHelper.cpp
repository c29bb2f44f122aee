#include "Marketing/PG2ControllerAnalyticsHelper.h"

#include "Core/Archive/Archive.h"
#include "Events/PG2ControllerTimedEvents.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/ServerTime.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PG2VipManager.h"

namespace
{
const TCHAR* const SaveFile = TEXT("Saved/AnalyticsHelper.sav");
constexpr int32 RememberedPayments = 5;
constexpr float MessageSeconds = 10.0f, LongMessageSeconds = 30.0f;
}

void FPG2AnalyticsHelperData::SerializeRecord(FArchive& Archive)
{
	Archive << FriendsInvited << LastLaunchTime << GameLaunchStreak << League << LastFightChapter;
	for (int32& Streak : OutcomeStreaks)
		Archive << Streak;
	for (int32& Number : Reserved)
		Archive << Number;
	Archive << StaminaPacksBought << UnleveledSpecialMoves << SCPacksBought << HCPacksBought << UnleveledBoots
			<< UnleveledPants << UnleveledGloves << RandomPacksBought << LastBoostId << AppearanceChanges;
	if (Version < 4)
		return;
	Archive << TotalUSDSpent << LastPurchaseDate << Frequency << TotalIaps << AvgLastPayments << LastPurchaseIAP
			<< CurrentSC << CurrentHC << SpentSC << SpentHC << PurchasedSC << PurchasedHC << ProfileCreationDate;
}

void UPG2ControllerAnalyticsHelper::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	for (int32 Version = FPG2AnalyticsHelperData::CurrentVersion; Version >= 0; --Version)
	{
		Data.Version = static_cast<uint8>(Version);
		if (LoadRecordFile(Data, SaveFile, Data.Version) != ERecordLoadResult::OtherVersion)
			break;
	}
}

void UPG2ControllerAnalyticsHelper::Save()
{
	Data.Version = FPG2AnalyticsHelperData::CurrentVersion;
	SaveRecordFile(Data, SaveFile, false, true, Data.Version);
}

void UPG2ControllerAnalyticsHelper::Report(const TCHAR* Property, const FString& Value) const
{
	// Only the player's purse is the service's business.
	static const TArray<FString> Purse = {TEXT("CurrentSC"), TEXT("CurrentHC"), TEXT("SpentSC"), TEXT("SpentHC")};
	UPG2ControllerAnalytics& Analytics = *GameInstance->GetControllerAnalytics();
	if (Purse.Contains(Property))
		Analytics.SetUserProperty(Property, Value);
	else
		Analytics.LogDesignEvent(Property, {{TEXT("Value"), Value}});
}

void UPG2ControllerAnalyticsHelper::Count(int32& Counter, const TCHAR* Property, int32 Amount)
{
	Counter += Amount;
	Report(Property, FString::FromInt(Counter));
	Save();
}

bool UPG2ControllerAnalyticsHelper::GetGameTime(int64& OutSeconds) const
{
	return GameInstance->GetControllerTimedEvents()->GetServerTime(OutSeconds);
}

void UPG2ControllerAnalyticsHelper::UpdateGameLaunchStreak()
{
	int64 Now = 0;
	if (!GetGameTime(Now))
		return;
	const int64 Away = Now - Data.LastLaunchTime;
	if (Data.LastLaunchTime == 0)
	{
		Data.ProfileCreationDate = FDateTime::FromUnixTimestamp(Now);
		Report(TEXT("ProfileCreationDate"), Data.ProfileCreationDate.ToString());
		Data.GameLaunchStreak = 1;
	}
	else if (Away >= 2 * SecondsPerDay)
	{
		Data.GameLaunchStreak = 1;
		Report(TEXT("Game launch streak broken"), LexToString(Away / SecondsPerDay));
	}
	else if (Away >= SecondsPerDay)
		Report(TEXT("Game launch streak"), FString::FromInt(++Data.GameLaunchStreak));
	// Below 0, the clock was ahead.
	if (Data.LastLaunchTime == 0 || Away >= SecondsPerDay || Away < 0)
		Data.LastLaunchTime = static_cast<int32>(Now);
	Save();
}

void UPG2ControllerAnalyticsHelper::UpdateHubAnalytics(int32 CurrentSC, int32 CurrentHC)
{
	const bool bChanged = CurrentSC != Data.CurrentSC || CurrentHC != Data.CurrentHC;
	if (std::exchange(Data.CurrentSC, CurrentSC) != CurrentSC)
		Report(TEXT("CurrentSC"), FString::FromInt(CurrentSC));
	if (std::exchange(Data.CurrentHC, CurrentHC) != CurrentHC)
		Report(TEXT("CurrentHC"), FString::FromInt(CurrentHC));
	if (Data.TotalIaps >= 1)
		ReportPurchaseRhythm();
	if (bChanged)
		Save();
	if (!bSubscriptionReported && GameInstance->GetControllerStore()->IsSubscriptionActive(StoreSubscription_None))
	{
		bSubscriptionReported = true;
		ReportSubscriptions();
	}
}

void UPG2ControllerAnalyticsHelper::ReportPurchaseRhythm()
{
	int64 Now = 0;
	if (!GetGameTime(Now))
		GameInstance->PrintMessage(
			TEXT("FAILED TO GET SERVER TIME FOR ANALYTICS!"), LongMessageSeconds, FLinearColor::Red);
	else
	{
		const double Hours = (FDateTime::FromUnixTimestamp(Now) - Data.ProfileCreationDate).GetTotalHours();
		const double Frequency = Hours / Data.TotalIaps;
		GameInstance->PrintMessage(
			FString::Printf(TEXT("TimeInGame: %.2f H"), Frequency), LongMessageSeconds, FLinearColor(0.0f, 1.0f, 1.0f));
		if (std::exchange(Data.Frequency, Frequency) != Frequency)
			Report(TEXT("Frequency"), FString::SanitizeFloat(Frequency));
	}
	const double HoursSince = (FDateTime::UtcNow() - Data.LastPurchaseDate).GetTotalHours();
	Report(TEXT("Recency"), FString::SanitizeFloat(static_cast<float>(HoursSince)));
}

void UPG2ControllerAnalyticsHelper::ReportSubscriptions()
{
	const UPG2ControllerStore& Store = *GameInstance->GetControllerStore();
	const UPG2PlayerProfile& Profile = *GameInstance->GetPlayerProfile();
	for (const int32 Group : UPG2ControllerStore::GetSubscriptionGroups())
	{
		if (!Store.IsSubscriptionActive(Group))
			continue;
		const FString Code = PG2StoreSubscriptions::GetGroupCode(Group);
		GameInstance->GetControllerAnalytics()->LogEvent(TEXT("subscription.dailyActive"),
			{.Texts = {{TEXT("type"), Code}, {TEXT("subscriptionPeriod"), Profile.FindNamedValue(Code)}},
				.Integers = {{TEXT("day"), Profile.FindNamedCounter(Code)}}});
	}
}

void UPG2ControllerAnalyticsHelper::AddFriendsInvited(int32 Invited)
{
	if (Invited >= 1)
		Count(Data.FriendsInvited, TEXT("Friends invited"), Invited);
}

void UPG2ControllerAnalyticsHelper::SetLeague(int32 League)
{
	const int32 Old = std::exchange(Data.League, League);
	if (Old == League)
		return;
	Report(Old < League ? TEXT("League upgrade") : TEXT("League downgrade"), FString::FromInt(League));
	Save();
}

void UPG2ControllerAnalyticsHelper::ReportVipStatus()
{
	Report(TEXT("current vip points"), FString::FromInt(GameInstance->GetPlayerProfile()->GetVipPoints()));
	if (const UPG2VipManager* Vips = UPG2VipManager::Find(GameInstance.Get()))
		Report(TEXT("current vip level"), FString::FromInt(Vips->GetVipLevel()));
}

void UPG2ControllerAnalyticsHelper::SetUnleveledSpecialMoves(int32 Number)
{
	if (Number >= 0 && Number != Data.UnleveledSpecialMoves)
		Count(Data.UnleveledSpecialMoves, TEXT("Unleveled special moves"), Number - Data.UnleveledSpecialMoves);
}

void UPG2ControllerAnalyticsHelper::SetUnleveledItems(ECustomizableAppearanceType Kind, int32 Number)
{
	struct FKind
	{
		ECustomizableAppearanceType Category;
		int32 FPG2AnalyticsHelperData::*Counter;
		const TCHAR* Property;
	};
	static const FKind Kinds[] = {
		{ECustomizableAppearanceType::ECAT_Boots, &FPG2AnalyticsHelperData::UnleveledBoots, TEXT("un-leveled Boots")},
		{ECustomizableAppearanceType::ECAT_Pants, &FPG2AnalyticsHelperData::UnleveledPants, TEXT("un-leveled Pants")},
		{ECustomizableAppearanceType::ECAT_Gloves, &FPG2AnalyticsHelperData::UnleveledGloves,
			TEXT("un-leveled Gloves")},
	};
	for (const FKind& Each : Kinds)
	{
		int32& Counter = Data.*Each.Counter;
		if (Each.Category == Kind && Number >= 0 && Number != Counter)
			Count(Counter, Each.Property, Number - Counter);
	}
}

void UPG2ControllerAnalyticsHelper::OnBoostChosen(const FString& BoostId)
{
	UPG2ControllerGameEvents& Events = *GameInstance->GetControllerGameEvents();
	if (BoostId == Data.LastBoostId)
		return Events.SendEvent(EGameEvent::SameBoostChosen);
	Data.LastBoostId = BoostId;
	Events.RemoveOccurrencesOfType(EGameEvent::SameBoostChosen);
	Save();
}

void UPG2ControllerAnalyticsHelper::ReportFightsWithCurrentBoost()
{
	const int32 Fights = GameInstance->GetControllerGameEvents()->SumCountsOfType(EGameEvent::SameBoostChosen);
	Report(TEXT("Fights with current boost"), FString::FromInt(Fights));
}

void UPG2ControllerAnalyticsHelper::OnIapPurchased(const FString& ProductId, double PriceUSD)
{
	Data.LastPurchaseDate = FDateTime::UtcNow();
	Data.LastPurchaseIAP = ProductId;
	++Data.TotalIaps;
	Data.TotalUSDSpent += PriceUSD;
	Report(TEXT("LastPurchaseIAP"), ProductId);
	Report(TEXT("TotalIaps"), FString::FromInt(Data.TotalIaps));
	Report(TEXT("DateLastIap"), Data.LastPurchaseDate.ToString());
	Report(TEXT("TotalUSDSpent"), FString::SanitizeFloat(Data.TotalUSDSpent));
	AddPaymentToAverage(PriceUSD);
	Save();
}

void UPG2ControllerAnalyticsHelper::AddPaymentToAverage(double AmountUSD)
{
	const auto Tell = [this](const FString& Text, const FLinearColor& Color)
	{ GameInstance->PrintMessage(Text, MessageSeconds, Color); };
	if (LastPayments.Num() >= RememberedPayments)
	{
		Tell(FString::Printf(TEXT("Removing oldest IAP... %.2f"), LastPayments[0]), FLinearColor::Yellow);
		LastPayments.RemoveAt(0);
	}
	LastPayments.Add(AmountUSD);
	double Sum = 0.0;
	for (const double Payment : LastPayments)
	{
		Tell(FString::Printf(TEXT("Partial IAP sum += %.2f"), Payment), FLinearColor::White);
		Sum += Payment;
	}
	Tell(FString::Printf(TEXT("Final operation: %.2f / %d"), Sum, LastPayments.Num()), FLinearColor::Yellow);
	Data.AvgLastPayments = Sum / LastPayments.Num();
	Report(TEXT("AvgLastPayments"), FString::SanitizeFloat(Data.AvgLastPayments));
}

void UPG2ControllerAnalyticsHelper::AddPurchasedCurrency(int32 Amount, int32 CurrencyKind)
{
	if (CurrencyKind == 1)
		Count(Data.PurchasedSC, TEXT("Purchased_SC"), Amount);
	else
		Count(Data.PurchasedHC, TEXT("Purchased_HC"), Amount);
}

void UPG2ControllerAnalyticsHelper::AddSpentCurrency(int32 Amount, int32 CurrencyKind)
{
	if (CurrencyKind == 1)
		Count(Data.SpentSC, TEXT("SpentSC"), Amount);
	else
		Count(Data.SpentHC, TEXT("SpentHC"), Amount);
}

void UPG2ControllerAnalyticsHelper::SetLastFightChapter(int32 Chapter)
{
	Data.LastFightChapter = Chapter;
	Save();
}

void UPG2ControllerAnalyticsHelper::SetOutcomeStreak(int32 Index, int32 Streak)
{
	if (Streak < 0)
		return;
	Data.OutcomeStreaks[Index] = Streak;
	Save();
}
