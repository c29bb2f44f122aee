#include "Store/DueGifts.h"

#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/ServerTime.h"
#include "Store/PG2StoreUtils.h"

namespace
{
const TCHAR* const Separator = TEXT(",");
const TCHAR* const Hours = TEXT("Hours");

FKeyedRecord& GetRecord(UPG2PlayerProfile& Profile)
{
	return Profile.GetNamedRecord(TEXT("DueGifts"));
}
}

void DueGifts::Set(UPG2PlayerProfile& Profile, const FString& Name, const TArray<FString>& Rewards)
{
	if (Rewards.IsEmpty())
		GetRecord(Profile).Remove(Name);
	else
		GetRecord(Profile).Set(Name, FString::Join(Rewards, Separator));
	Profile.Save();
}

void DueGifts::Add(UPG2PlayerProfile& Profile, const FString& Name, const TArray<FString>& Rewards)
{
	TArray<FString> All = Find(Profile, Name);
	All.Append(Rewards);
	Set(Profile, Name, All);
}

void DueGifts::AddHours(UPG2PlayerProfile& Profile, const FString& Reward)
{
	Add(Profile, Hours, {Reward});
}

TArray<FString> DueGifts::Find(UPG2PlayerProfile& Profile, const FString& Name)
{
	TArray<FString> Rewards;
	GetRecord(Profile).Get(Name).ParseIntoArray(Rewards, Separator);
	return Rewards;
}

TArray<FString> DueGifts::Give(UPG2PlayerProfileManager& Purse, const FString& Name, const FString& Source)
{
	TArray<FString> Rewards = Find(*Purse.GetPlayerProfile(), Name);
	// What today's settings don't know may be there again tomorrow.
	const TArray<FString> Unknown =
		Rewards.FilterByPredicate([](const FString& Reward) { return !PG2StoreUtils::IsKnown(Reward); });
	Rewards.RemoveAll([&Unknown](const FString& Reward) { return Unknown.Contains(Reward); });
	// Both changes are in the next save, or neither.
	Set(*Purse.GetPlayerProfile(), Name, Unknown);
	for (const FString& Reward : Rewards)
		PG2StoreUtils::GrantReward(Purse, Reward, Source);
	return Rewards;
}

TArray<FString> DueGifts::GiveForgotten(UPG2PlayerProfileManager& Purse, const TArray<FString>& Expected)
{
	const bool bTimeKnown = ServerTime::GetNow() >= 0;
	TArray<FString> Entries, Rewards;
	GetRecord(*Purse.GetPlayerProfile()).Text.ParseIntoArray(Entries, TEXT(";"));
	for (const FString& Entry : Entries)
	{
		FString Name;
		if (Entry.Split(TEXT(":"), &Name, nullptr) && (bTimeKnown || Name != Hours) && !Expected.Contains(Name))
			Rewards.Append(Give(Purse, Name, Name));
	}
	return Rewards;
}
