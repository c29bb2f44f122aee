#include "Career/OpponentFighter.h"

#include "Career/PG2CareerSettings.h"
#include "Fighter/PG2FighterProfile.h"
#include "Items/PG2ControllerItems.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2Utils.h"

namespace
{
/** "16711680" is red. */
FColor ReadColor(const FString& Number)
{
	const uint32 Value = static_cast<uint32>(FCString::Atoi(*Number));
	return FColor(static_cast<uint8>(Value >> 16), static_cast<uint8>(Value >> 8), static_cast<uint8>(Value), 255);
}

/** One mind may have several tempers, with numbers behind the key. Everybody always has the same one. */
FString ChooseTemper(const FEventOpponent& Opponent, const UPG2ControllerOnlineSettings& Settings)
{
	TArray<FString> Tempers;
	FString Temper;
	while (Settings.TryGetString(FString::Printf(TEXT("%s_Aggro%d"), *Opponent.AIProfile, Tempers.Num()),
		TEXT("GameplayAIProfilesConfig_New"), Temper))
		Tempers.Add(Temper);
	return Tempers.IsEmpty() ? FString() : Tempers[GetTypeHash(Opponent.DisplayName) % Tempers.Num()];
}

/** The section with the minds also says what a mind does when it is hurt, angry, or has a special move. */
void SetUpMind(
	UPG2FighterProfile& Fighter, const FEventOpponent& Opponent, const UPG2ControllerOnlineSettings& Settings)
{
	Fighter.AIPersonality = Opponent.AIProfile;
	Fighter.AIPersonalityEasier = Opponent.AIProfile1;
	Fighter.AIPersonalityHarder = Opponent.AIProfile2;
	Fighter.AIKDUps = Opponent.Param7;
	Fighter.BoostsDescription = Opponent.Boosts;
	const auto Read = [&](const TCHAR* Kind)
	{ return Settings.GetString(Opponent.AIProfile + Kind, TEXT("GameplayAIProfilesConfig_New")); };
	Fighter.AILowHpActions = Read(TEXT("_LowHp"));
	Fighter.AIAggroProfile = ChooseTemper(Opponent, Settings);
	Fighter.AISpecialMoveActivation = Read(TEXT("_SpecialMove"));
}

void SetUpSpecialMove(UPG2FighterProfile& Fighter, const FEventOpponent& Opponent)
{
	Fighter.Appearance.EquippedSpecialItem.Empty();
	if (Opponent.SpecialMoveId.IsEmpty() || Opponent.SpecialMoveLevel <= 0)
		return;
	if (!Fighter.HasSpecialMove(Opponent.SpecialMoveId))
		Fighter.AddSpecialMove(Opponent.SpecialMoveId);
	while (Fighter.GetSpecialMoveLevel(Opponent.SpecialMoveId) < Opponent.SpecialMoveLevel)
	{
		const int32 Before = Fighter.GetSpecialMoveLevel(Opponent.SpecialMoveId);
		Fighter.RaiseSpecialMoveLevel(Opponent.SpecialMoveId);
		if (Fighter.GetSpecialMoveLevel(Opponent.SpecialMoveId) == Before)
			break;
	}
	Fighter.EquipSpecialMove(Opponent.SpecialMoveId);
}
}

void SetUpOpponentFighter(
	UPG2FighterProfile& Fighter, const FEventOpponent& Opponent, const UPG2ControllerOnlineSettings& Settings)
{
	// Nothing is left of who stood there before.
	Fighter.Inventory = {};
	Fighter.SetName(FText::FromKey(TEXT("UNIQUEBOSSES"), Opponent.DisplayName, Opponent.DisplayName).ToString());
	Fighter.SetNationality(Opponent.Country);
	Fighter.Appearance = Opponent.Appearance;
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
		Fighter.SetStat(static_cast<EFighterStat>(Stat), Opponent.Stats[Stat]);
	SetUpMind(Fighter, Opponent, Settings);
	WearItems(Fighter, Opponent.ItemIds);
	SetUpSpecialMove(Fighter, Opponent);

	// "20-3-11" are wins, losses and knockouts.
	const TArray<FString> Record = PG2Utils::SplitString(Opponent.Param10, TEXT("-"), true, true);
	const auto Read = [&Record](int32 Index)
	{ return Record.IsValidIndex(Index) ? FCString::Atoi(*Record[Index]) : 0; };
	Fighter.SetFightRecord(Read(0), Read(2));
	Fighter.BasicInfo.Record.SetLosses(Read(1));
}

void WearItems(UPG2FighterProfile& Fighter, const TArray<FString>& ItemTexts)
{
	const UPG2ControllerItems* Items = UPG2ControllerItems::Get();
	if (!Items)
		return;
	Fighter.ValidateInventory();
	for (int32 Slot = 0; Slot < AppearanceSlotCount; ++Slot)
		Fighter.SetEquippedItem(static_cast<ECustomizableAppearanceType>(Slot), FString());
	for (const FString& Text : ItemTexts)
	{
		const FCustomizable* Item = Items->FindItem(FEventOpponent::GetItemUID(Text));
		if (!Item)
			continue;
		Fighter.EquipItem(Item->Category, Item->ItemUID);
		FString Name, Colors;
		if (!Text.Split(TEXT("("), &Name, &Colors))
			continue;
		const TArray<FString> Pair = PG2Utils::SplitString(Colors.Replace(TEXT(")"), TEXT("")), TEXT("/"), true, true);
		if (Pair.Num() != 2)
			continue;
		Fighter.SetItemPrimaryColor(Item->Category, Item->ItemUID, ReadColor(Pair[0]));
		Fighter.SetItemSecondaryColor(Item->Category, Item->ItemUID, ReadColor(Pair[1]));
	}
}
