#include "Profile/PG2PlayerProfile.h"

#include "Profile/PG2CurrencyInfo.h"
#include "Profile/ProfileText.h"

namespace
{
constexpr int32 MaxSetCount = 999;

int32 Saturate(int64 Value)
{
	return static_cast<int32>(FMath::Clamp<int64>(Value, MIN_int32, MAX_int32));
}

/** Answers what was really added. */
int32 AddToBalance(int32& Balance, int32 Amount)
{
	const int32 Before = Balance;
	Balance = Saturate(FMath::Max<int64>(int64(Balance) + Amount, 0));
	return Balance - Before;
}

/** A negative price would be a way to make money. */
bool SpendFrom(int32& Balance, int32 Amount)
{
	if (Amount < 0 || Amount > Balance)
		return false;
	Balance -= Amount;
	return true;
}

/** "bronze12" is of the kind "bronze". */
FString GetKindOfItem(const FString& Key)
{
	int32 Length = Key.Len();
	while (Length > 0 && FChar::IsDigit(Key[Length - 1]))
		--Length;
	return Key.Left(Length);
}
}

int32 UPG2PlayerProfile::GetBalance(ECurrencyType Currency) const
{
	const FPG2CurrencyInfo* Row = FPG2CurrencyInfo::Find(Currency);
	return Row ? Data.*Row->Balance : 0;
}

void UPG2PlayerProfile::Add(ECurrencyType Currency, int32 Amount, bool bRegisterEvent)
{
	const FPG2CurrencyInfo* Row = FPG2CurrencyInfo::Find(Currency);
	if (!Row)
		return;
	const int32 Added = AddToBalance(Data.*Row->Balance, Amount);
	if (Row->AddedTotal)
		Data.*Row->AddedTotal = Saturate(int64(Data.*Row->AddedTotal) + Added);
	if (bRegisterEvent && Row->Added != EGameEvent::None)
		OnPurseEvent.Broadcast(Row->Added, Added);
}

bool UPG2PlayerProfile::Spend(ECurrencyType Currency, int32 Amount)
{
	const FPG2CurrencyInfo* Row = FPG2CurrencyInfo::Find(Currency);
	return Row && SpendFrom(Data.*Row->Balance, Amount);
}

void UPG2PlayerProfile::AddVipPoints(int32 Amount)
{
	Data.VipPoints = static_cast<uint32>(FMath::Clamp<int64>(int64(Data.VipPoints) + Amount, 0, MAX_uint32));
}

void UPG2PlayerProfile::GiveFreeRefills(int32 Amount, const FString& Source)
{
	AddToBalance(Data.FreeRefills, Amount);
	OnEconomyEvent.Broadcast({.Amount = Amount, .Balance = Data.FreeRefills, .Source = Source});
}

void UPG2PlayerProfile::GiveFreeFullRefills(int32 Amount, const FString& Source)
{
	AddToBalance(Data.FreeFullRefills, Amount);
	OnEconomyEvent.Broadcast({.Amount = Amount, .Balance = Data.FreeFullRefills, .Source = Source});
}

bool UPG2PlayerProfile::SpendFreeRefills(int32 Amount)
{
	return SpendFrom(Data.FreeRefills, Amount);
}

bool UPG2PlayerProfile::SpendFreeFullRefills(int32 Amount)
{
	return SpendFrom(Data.FreeFullRefills, Amount);
}

void UPG2PlayerProfile::RefillCondition(int32 Points)
{
	Data.Condition = static_cast<int32>(FMath::Clamp<int64>(int64(Data.Condition) + Points, 0, Data.MaxCondition));
}

void UPG2PlayerProfile::SetConditionAdsWatched(bool bSingle, int32 Watched)
{
	FRefillVideos& Videos = GetRefillVideos(bSingle);
	Videos.Watched = Watched;
	++Videos.TimesSet;
}

bool UPG2PlayerProfile::AddEnergyUnlimitedTime(int32 Amount, bool bForce, bool bMinutes)
{
	int64 Now = 0;
	if ((Amount <= 0 && !bForce) || !GetServerTime(Now))
		return false;

	if (GetEnergyUnlimitedSecondsLeft() <= 0)
		Data.EnergyUnlimitedStartTime = Data.EnergyUnlimitedEndTime = Now;
	Data.EnergyUnlimitedEndTime += int64(Amount) * (bMinutes ? 60 : 3600);
	return true;
}

int64 UPG2PlayerProfile::GetEnergyUnlimitedSecondsLeft()
{
	int64 Now = 0;
	if (!GetServerTime(Now))
		return 0;
	const int64 Length = Data.EnergyUnlimitedEndTime - Data.EnergyUnlimitedStartTime;
	return GetPastMoment(TEXT("EnergyClock"), Data.EnergyUnlimitedStartTime, Now) + Length - Now;
}

void UPG2PlayerProfile::SetEnergyUnlimitedPaused(bool bPaused)
{
	bEnergyUnlimitedPaused = bPaused;
	if (bPaused && IsEnergyUnlimitedTimeActive())
		Data.EnergyUnlimitedDuration = Data.EnergyUnlimitedEndTime - Data.EnergyUnlimitedStartTime;
}

void UPG2PlayerProfile::SetNewEnergySystem(bool bNew)
{
	Data.bNewEnergySystem = bNew;
	Data.bNewEnergySystemUsed |= bNew;
}

TArray<FString> UPG2PlayerProfile::GetOwnedItemKeys() const
{
	TArray<FString> Keys;
	for (const auto& [Key, Count] : Data.OwnedItemCounts)
	{
		if (Count > 0)
			Keys.Add(Key);
	}
	return Keys;
}

void UPG2PlayerProfile::SetOwnedItemCount(const FString& Key, int32 Count)
{
	if (Key.Len() < 2)
		return;
	if (Count < 1)
		Data.OwnedItemCounts.Remove(Key);
	else
		Data.OwnedItemCounts.Add(Key, FMath::Min(Count, MaxSetCount));
}

void UPG2PlayerProfile::AddOwnedItemCount(const FString& Key, int32 Count)
{
	if (Key.Len() < 2)
		return;
	int32& Owned = Data.OwnedItemCounts.FindOrAdd(Key);
	AddToBalance(Owned, Count);
	Owned = FMath::Min(Owned, ProfileText::MaxCount);
}

void UPG2PlayerProfile::RemoveOwnedItemsOfKind(const FString& Kind)
{
	for (const FString& Key : GetOwnedItemKeys())
	{
		if (GetKindOfItem(Key) == Kind)
			Data.OwnedItemCounts.Remove(Key);
	}
}
