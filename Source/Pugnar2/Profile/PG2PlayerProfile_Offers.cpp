#include "Profile/PG2PlayerProfile.h"

#include "Core/Clock.h"
#include "Core/Log.h"
#include "Shared/ServerTime.h"
#include "Store/ProductName.h"

DEFINE_LOG_CATEGORY_STATIC(LogProfile, Log, All);

namespace
{
constexpr int64 SecondsPerHour = 3600;

bool IsPlan(int32 Plan)
{
	return Plan >= 0 && Plan < 3;
}
}

void UPG2PlayerProfile::UpdateSubscriptions(
	TFunctionRef<void(const FString& Product, const FPurchaseRecord& Record)> GrantDailyContent)
{
	int64 Now = 0;
	if (!GetServerTime(Now))
		return;

	const int64 Today = Now / SecondsPerDay;
	for (auto& [Product, Record] : Data.Store.Subscriptions)
	{
		if (Product.IsEmpty())
		{
			PG_LOG(LogProfile, Log, TEXT("Sub: %s is ACTIVE but skipping it as name is invalid"), *Record.ProductId);
			continue;
		}
		const bool bActive = Record.LastGrantDay < Today;
		PG_LOG(LogProfile, Log, TEXT("Sub: %s is %s"), *Product, bActive ? TEXT("ACTIVE") : TEXT("INACTIVE"));
		if (!bActive)
			continue;
		Record.LastGrantDay = Today;
		GrantDailyContent(Product, Record);
	}
}

void UPG2PlayerProfile::SetSubscriptionBonus(int32 Plan, bool bHardCurrency, int32 Amount, int32 Minutes)
{
	FSubscriptionBonus& Bonus = Data.SubscriptionBonus;
	if (!IsPlan(Plan) || Bonus.WindowStart != 0)
		return;
	Bonus.bHardCurrency[Plan] = bHardCurrency;
	Bonus.Amount[Plan] = Amount;
	Bonus.Minutes[Plan] = Minutes;
	Save();
}

void UPG2PlayerProfile::StartSubscriptionBonusWindow()
{
	if (Data.SubscriptionBonus.WindowStart != 0)
		return;
	Data.SubscriptionBonus.WindowStart = FClock::GetUtc().ToUnixTimestamp();
	Save();
}

int64 UPG2PlayerProfile::GetSubscriptionBonusRemaining(int32 Plan)
{
	const int64 Minutes = IsPlan(Plan) ? Data.SubscriptionBonus.Minutes[Plan] : 0;
	const int64 Now = FClock::GetUtc().ToUnixTimestamp();
	return GetPastMoment(TEXT("SubscriptionBonusClock"), Data.SubscriptionBonus.WindowStart, Now) + Minutes * 60 - Now;
}

int32 UPG2PlayerProfile::GetSubscriptionBonusAmount(int32 Plan) const
{
	return IsPlan(Plan) ? Data.SubscriptionBonus.Amount[Plan] : 0;
}

bool UPG2PlayerProfile::IsSubscriptionBonusHardCurrency(int32 Plan) const
{
	return IsPlan(Plan) && Data.SubscriptionBonus.bHardCurrency[Plan];
}

void UPG2PlayerProfile::SetSubscriptionBonusGranted()
{
	Data.SubscriptionBonus.Granted = 1;
	Save();
}

void UPG2PlayerProfile::StartOffer(const FString& Offer)
{
	int64 Now = 0;
	if (Data.OfferCounters.FindRef(Offer) == 0 && GetServerTime(Now))
		Data.OfferCounters.Add(Offer, Now);
}

void UPG2PlayerProfile::StartOfferTimer(const FString& Offer, int32 Hours)
{
	if (Data.OfferDurations.FindRef(Offer) == 0)
		Data.OfferDurations.Add(Offer, static_cast<int32>(Hours * SecondsPerHour));
}

void UPG2PlayerProfile::AddOfferDuration(const FString& Offer, int32 Seconds)
{
	int32* Duration = Data.OfferDurations.Find(Offer);
	if (Duration && Data.OfferCounters.Contains(Offer))
		*Duration += Seconds;
}

bool UPG2PlayerProfile::HasOfferStarted(const FString& Offer) const
{
	const int64* Start = Data.OfferCounters.Find(Offer);
	return Start ? *Start != 0 : Data.FinishedOffers.Contains(Offer);
}

int64 UPG2PlayerProfile::GetOfferSecondsLeft(const FString& Offer)
{
	int64 Now = 0;
	if (!GetServerTime(Now))
		return -1;
	const int64* Start = Data.OfferCounters.Find(Offer);
	if (!Start)
		return Data.FinishedOffers.Contains(Offer) ? 0 : -1;
	const int32* Duration = Data.OfferDurations.Find(Offer);
	return Duration ? FMath::Max<int64>(GetPastMoment(TEXT("OfferClock_") + Offer, *Start, Now) + *Duration - Now, 0)
					: -1;
}

FString UPG2PlayerProfile::ExpireOffers()
{
	TArray<FString> Started;
	Data.OfferCounters.GetKeys(Started);

	FString Next;
	int64 LeastLeft = MAX_int64;
	for (const FString& Offer : Started)
	{
		const int64 Left = GetOfferSecondsLeft(Offer);
		if (Left == 0)
			EndOffer(Offer);
		else if (Left > 0 && Left < LeastLeft)
		{
			Next = Offer;
			LeastLeft = Left;
		}
	}
	return Next;
}

void UPG2PlayerProfile::FinishOffer(const FString& Offer)
{
	Data.ExcludedOffers.AddUnique(Offer);
	if (Data.OfferCounters.Contains(Offer) && Data.OfferDurations.Contains(Offer))
		EndOffer(Offer);
}

void UPG2PlayerProfile::EndOffer(const FString& Offer)
{
	Data.OfferCounters.Remove(Offer);
	Data.OfferDurations.Remove(Offer);
	Data.FinishedOffers.AddUnique(Offer);
}

void UPG2PlayerProfile::SetOfferPurchase(const FString& Offer, int64 ValidSeconds)
{
	int64 Now = 0;
	if (ValidSeconds > 0 && GetServerTime(Now))
		Data.OfferPurchases.Add(Offer, Now + ValidSeconds);
}

bool UPG2PlayerProfile::IsOfferPurchaseValid(const FString& Offer) const
{
	int64 Now = 0;
	const int64* Expiry = Data.OfferPurchases.Find(Offer);
	return Expiry && GetServerTime(Now) && *Expiry >= Now;
}

bool UPG2PlayerProfile::SetBlockPopupsHours(int32 Hours)
{
	int64 Now = 0;
	if (!GetServerTime(Now))
		return false;
	Data.PopupsBlockedUntil = Now + Hours * SecondsPerHour;
	return true;
}

bool UPG2PlayerProfile::AddBlockISHours(int32 Amount, bool bMinutes, bool bFromNow)
{
	int64 Now = 0;
	if (!GetServerTime(Now))
		return false;
	const int64 Start = bFromNow ? Now : FMath::Max(Data.InterstitialsBlockedUntil, Now);
	Data.InterstitialsBlockedUntil = Start + Amount * (bMinutes ? 60 : SecondsPerHour);
	return true;
}

bool UPG2PlayerProfile::IsDeeplinkIdUsed(uint64 Id) const
{
	// Links that were made at about the same time may be opened in another order; all of them count as used.
	constexpr uint64 Tolerance = 100000;
	return Id <= Data.LastDeeplinkId || Id - Data.LastDeeplinkId <= Tolerance;
}

FString UPG2PlayerProfile::GetMLModelVersion() const
{
	return Data.MLModelVersion.IsEmpty() ? TEXT("Undefined") : Data.MLModelVersion;
}

FString UPG2PlayerProfile::FindNamedValue(const FString& Group) const
{
	return Data.Store.BoughtPeriods.FindRef(Group);
}

void UPG2PlayerProfile::SetStoreString(const FString& Group, const FString& Period)
{
	Data.Store.BoughtPeriods.Add(Group, Period);
}

int32 UPG2PlayerProfile::FindNamedCounter(const FString& Group) const
{
	return Data.Store.ClaimDays.FindRef(Group);
}

void UPG2PlayerProfile::SetStoreInt(const FString& Group, int32 ClaimDay)
{
	Data.Store.ClaimDays.Add(Group, ClaimDay);
}

int32 UPG2PlayerProfile::GetSubscriptionClaimCount(const FString& Group) const
{
	return Data.Store.ClaimCounts.FindRef(Group);
}

void UPG2PlayerProfile::SetSubscriptionClaimCount(const FString& Group, int32 Count)
{
	Data.Store.ClaimCounts.Add(Group, Count);
}

int64 UPG2PlayerProfile::GetRenewalTime(const FString& Group) const
{
	return Data.Store.RenewalTimes.FindRef(Group);
}

void UPG2PlayerProfile::SetRenewalTime(const FString& Group, int64 Time)
{
	Data.Store.RenewalTimes.Add(Group, Time);
}

void UPG2PlayerProfile::SetStoreFloat(const FString& Group, float Price)
{
	Data.Store.Prices.Add(Group, Price);
}

void UPG2PlayerProfile::SetSubscriptionPurchaseText(const FString& Group, const FString& Text)
{
	Data.Store.PurchaseTexts.Add(Group, Text);
}

void UPG2PlayerProfile::SetSubscriptionStatus(const FString& Group, const FString& Text)
{
	Data.Store.Statuses.Add(Group, Text);
}

bool UPG2PlayerProfile::IsProductPurchased(const FString& Product) const
{
	return Data.PurchasedProducts.ContainsByPredicate(
		[Name = GetProductName(Product)](const FString& Each) { return GetProductName(Each) == Name; });
}

void UPG2PlayerProfile::AddPurchasedProduct(const FString& Product)
{
	if (!IsProductPurchased(Product))
		Data.PurchasedProducts.Add(GetProductName(Product));
}

bool UPG2PlayerProfile::IsOfferExcluded(const FString& Offer) const
{
	return Data.ExcludedOffers.Contains(Offer);
}
