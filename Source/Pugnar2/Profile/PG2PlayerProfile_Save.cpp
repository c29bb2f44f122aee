#include "Profile/PG2PlayerProfile.h"

#include "Core/Clock.h"
#include "Core/Json/JsonObject.h"
#include "Events/PG2ControllerTimedEvents.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2ProfilesManager.h"
#include "Profile/PlayerProfileKeys.h"
#include "Profile/ProfileNews.h"
#include "Shared/ServerTime.h"

namespace
{
/** The fighter sits one level down, among what else belongs to its slot. */
const TCHAR* const FighterKey = TEXT("F");

}

UPG2PlayerProfile* UPG2PlayerProfile::CreateFromData(const TSharedPtr<FJsonObject>& Saved)
{
	UPG2PlayerProfile* Profile = NewObject<UPG2PlayerProfile>();
	Profile->LoadFromJson(Saved);
	return Profile;
}

TSharedPtr<FJsonObject> UPG2PlayerProfile::SerializeToJson()
{
	Data.TrainingDay.Day = static_cast<int16>(FClock::GetUtc().ToUnixTimestamp() / SecondsPerDay);

	const TSharedPtr<FJsonObject> Saved = MakeShared<FJsonObject>();
	FPlayerProfileKeys::Write(Data, *Saved);
	for (int32 Slot = 0; Slot < FighterSlotCount; ++Slot)
	{
		const TSharedPtr<FJsonObject> SavedSlot = MakeShared<FJsonObject>();
		if (Fighters[Slot])
			SavedSlot->SetObjectField(FighterKey, Fighters[Slot]->ToJson());
		Saved->SetObjectField(FPlayerProfileKeys::Fighters[Slot], SavedSlot);
	}
	return Saved;
}

void UPG2PlayerProfile::LoadFromJson(const TSharedPtr<FJsonObject>& Saved)
{
	if (!Saved)
		return;
	FPlayerProfileKeys::Upgrade(*Saved);
	FPlayerProfileKeys::Read(Data, *Saved);
	for (int32 Slot = 0; Slot < FighterSlotCount; ++Slot)
	{
		const TSharedPtr<FJsonObject>* Fighter = nullptr;
		const TSharedPtr<FJsonObject> SavedSlot = Saved->GetObjectField(FPlayerProfileKeys::Fighters[Slot]);
		if (!SavedSlot->TryGetObjectField(FighterKey, Fighter))
			continue;
		if (!Fighters[Slot])
			CreateFighter(Slot);
		Fighters[Slot]->FromJson(*Fighter);
		// He may have been saved in the ring, and has had time to heal.
		Fighters[Slot]->ResetFightDamage();
	}
	RepairData();
}

void UPG2PlayerProfile::RepairData()
{
	// Every later change has to have a greater number.
	constexpr int64 MostChanges = 1LL << 52;
	Data.LastServerSyncTime = FMath::Clamp<int64>(Data.LastServerSyncTime, 0, MostChanges);
	for (int32* Balance : {&Data.Coins, &Data.Gems, &Data.StandUpTickets, &Data.BoxerContracts, &Data.RoadToGloryTokens,
			 &Data.DiscountTokens, &Data.StarChampionshipTokens, &Data.FreeRefills, &Data.FreeFullRefills})
		*Balance = FMath::Max(*Balance, 0);

	// Without a fighter, players couldn't do anything.
	if (!GetCurrentFighter())
		Data.CurrentFighterSlot = 0;
	ApplyFighterValueMode();
}

void UPG2PlayerProfile::ResetToNewPlayer()
{
	// The account stays, and so does what makes this profile newer than the server's.
	FPlayerProfileData NewPlayer;
	NewPlayer.AccountId = Data.AccountId;
	NewPlayer.AccountCreationDate = Data.AccountCreationDate;
	NewPlayer.LastServerSyncTime = Data.LastServerSyncTime;
	if (const FKeyedRecord* News = Data.NamedRecords.Find(ProfileNews::RecordName))
		NewPlayer.NamedRecords.Add(ProfileNews::RecordName, *News);
	Data = MoveTemp(NewPlayer);

	const TSharedPtr<FJsonObject> NewFighter = NewObject<UPG2FighterProfile>()->ToJson();
	for (int32 Slot = 0; Slot < FighterSlotCount; ++Slot)
	{
		if (Slot >= FirstFighterCount)
		{
			Fighters[Slot] = nullptr;
			continue;
		}
		Fighters[Slot]->FromJson(NewFighter);
		Fighters[Slot]->ResetFightDamage();
	}
	ApplyFighterValueMode();
}

void UPG2PlayerProfile::UnblockSaving()
{
	bSavingBlocked = false;
	const UPG2GameInstance* Game = GetGameInstance();
	if (UPG2ControllerTimedEvents* Events = Game ? Game->GetControllerTimedEvents() : nullptr)
		Events->Save();
}

bool UPG2PlayerProfile::Save(bool bUpload, bool bSkipSync)
{
	return Keeper.IsValid() && Keeper->SaveProfile(*this, bUpload, bSkipSync);
}
