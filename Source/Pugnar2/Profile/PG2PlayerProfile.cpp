#include "Profile/PG2PlayerProfile.h"

#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"

UPG2PlayerProfile::UPG2PlayerProfile()
{
	for (int32 Slot = 0; Slot < FirstFighterCount; ++Slot)
		CreateFighter(Slot);
}

void UPG2PlayerProfile::CreateFighter(int32 Slot)
{
	Fighters[Slot] = NewObject<UPG2FighterProfile>(this);
	Fighters[Slot]->bAlternativeExperience = Data.bAlternativeExperience;
	Fighters[Slot]->OnChanged.AddWeakLambda(
		this, [this](const FProfileChangedEventArgs& Change) { OnProfileChanged.Broadcast(Change); });
}

UPG2GameInstance* UPG2PlayerProfile::GetGameInstance() const
{
	return GetTypedOuter<UPG2GameInstance>();
}

const UPG2ControllerOnlineSettings* UPG2PlayerProfile::GetSettings() const
{
	const UPG2GameInstance* GameInstance = GetGameInstance();
	return GameInstance ? GameInstance->GetControllerOnlineSettings() : nullptr;
}

UPG2FighterProfile* UPG2PlayerProfile::GetFighterBySlot(int32 Slot) const
{
	return Slot >= 0 && Slot < FighterSlotCount ? Fighters[Slot] : nullptr;
}

int32 UPG2PlayerProfile::GetPlayerLevel() const
{
	const UPG2FighterProfile* Fighter = GetCurrentFighter();
	return Fighter ? Fighter->GetLevel() : 1;
}

int32 UPG2PlayerProfile::GetTotalFightsCount() const
{
	int32 Count = 0;
	for (const UPG2FighterProfile* Fighter : Fighters)
	{
		if (Fighter)
			Count += Fighter->GetWins() + Fighter->GetDraws() + Fighter->GetLosses();
	}
	return Count;
}

FPG2EventParameters UPG2PlayerProfile::GetAnalyticsUserProperties() const
{
	return {.Integers = {{TEXT("PlayerLevel"), GetPlayerLevel()}, {TEXT("NumberOfFights"), GetTotalFightsCount()},
				{TEXT("NumberOfMicrotransactions"), 0}}};
}

void UPG2PlayerProfile::SetFighterValueMode(bool bAlternative)
{
	if (Data.bAlternativeExperience == bAlternative)
		return;
	UPG2FighterProfile* Current = GetCurrentFighter();
	const int32 Unspent = Current ? Current->GetModePoints() : 0;
	if (Current)
		Current->SetModePoints(0);

	Data.bAlternativeExperience = bAlternative;
	ApplyFighterValueMode();
	if (Current)
		Current->SetModePoints(Unspent);
	Save();
}

void UPG2PlayerProfile::ApplyFighterValueMode()
{
	for (UPG2FighterProfile* Fighter : Fighters)
	{
		if (Fighter)
			Fighter->bAlternativeExperience = Data.bAlternativeExperience;
	}
}

int32 UPG2PlayerProfile::GetServerValue(EPlayerStep Step) const
{
	const UPG2GameInstance* GameInstance = GetGameInstance();
	return GameInstance && GameInstance->IsOfflineMode() ? -1 : Data.ServerValues[static_cast<uint8>(Step)];
}

void UPG2PlayerProfile::SetServerValue(EPlayerStep Step, int32 Value)
{
	int32& Kept = Data.ServerValues[static_cast<uint8>(Step)];
	if (Kept == Value)
		return;
	Kept = Value;
	Save();
	const UPG2GameInstance* Game = GetGameInstance();
	if (Game && Game->GetPlayerProfile() == this && Game->GetControllerAnalytics())
		Game->GetControllerAnalytics()->LogTutorialStep(Step, Value);
}

bool UPG2PlayerProfile::HasAvatar(const FString& Id) const
{
	return Data.OwnedAvatars.Contains(Id);
}

void UPG2PlayerProfile::AddOwnedAvatar(const FString& Id)
{
	Data.OwnedAvatars.AddUnique(Id);
}

int32 UPG2PlayerProfile::GetOwnedItemCount(const FString& Key) const
{
	return Data.OwnedItemCounts.FindRef(Key);
}

int32 UPG2PlayerProfile::GetLotteryCounter(const FString& Key) const
{
	return Data.NamedCounters.FindRef(Key);
}

void UPG2PlayerProfile::SetLotteryCounter(const FString& Key, int32 Value)
{
	Data.NamedCounters.Add(Key, Value);
}

bool UPG2PlayerProfile::GetLotteryFlag(const FString& Key) const
{
	return Data.NamedFlags.FindRef(Key);
}

void UPG2PlayerProfile::SetLotteryFlag(const FString& Key, bool bValue)
{
	Data.NamedFlags.Add(Key, bValue);
}
