#include "Fighter/PG2FighterProfile.h"

#include "Boxer/PG2BoxerTypes.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Online/OnlineFightConfig.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

namespace
{
/** What a boost for the kind of the first punch becomes when that has landed; EBE_Max for other boosts. */
EBoostEffect GetFirstPunchEffect(EBoostEffect Effect, EActionType Punch)
{
	const bool bPercent = Effect == EBoostEffect::EBE_FirstAttackTypeIncreaseDmgPercent;
	if (!IsAttackAction(Punch) || (!bPercent && Effect != EBoostEffect::EBE_FirstAttackTypeIncreaseDmgValue))
		return EBoostEffect::EBE_Max;
	if (IsAttackJab(Punch))
		return bPercent ? EBoostEffect::EBE_DmgJabPercent : EBoostEffect::EBE_DmgJabValue;
	if (IsAttackHook(Punch))
		return bPercent ? EBoostEffect::EBE_DmgHookPercent : EBoostEffect::EBE_DmgHookValue;
	return bPercent ? EBoostEffect::EBE_DmgUpcutPercent : EBoostEffect::EBE_DmgUpcutValue;
}

/** What everybody gets who fights a ghost: identifiers with ";" between them. */
FString GetGhostFightBoosts(const UPG2GameInstance& Game, const UPG2FighterProfile& Fighter)
{
	const UPG2PlayerProfile* Player = Game.GetPlayerProfile();
	const UPG2ControllerOnlineFight* OnlineFight = Game.GetControllerOnlineFight();
	const UPG2ControllerOnlineSettings* Settings = Game.GetControllerOnlineSettings();
	if (!Player || Player->GetCurrentFighter() != &Fighter || !Settings || !OnlineFight
		|| !OnlineFight->IsOnlineFightInProgress())
		return FString();
	const FString BoostUIDs = Settings->GetString(TEXT("AllGhostsBoostsAttached"), OnlineFightConfig::GhostSection);
	// Older configurations have the key with a letter less.
	return BoostUIDs.Len() > 1 ? BoostUIDs
							   : Settings->GetString(TEXT("AllGhostsBoostsAtached"), OnlineFightConfig::GhostSection);
}
}

void UPG2FighterProfile::OnPunchLanded(EActionType Punch, UWorld* World)
{
	for (FBoost& Boost : Boosts)
	{
		const TArray<UPG2BoostEffect*> Effects = Boost.Effects;
		for (UPG2BoostEffect* Effect : Effects)
		{
			if (!Effect->isOnHitReset)
				continue;
			Effect->Deactivate();
			const EBoostEffect Learnt = GetFirstPunchEffect(Effect->Effect, Punch);
			if (Learnt == EBoostEffect::EBE_Max)
				continue;
			Effect->isOnHitReset = false;
			Boost.AddEffect(Learnt, this, false, Effect->Time, Effect->Value);
			Boost.Effects.Last()->Start(World, 0.0f);
		}
	}
}

void UPG2FighterProfile::AddBoost(EBoostsType Type)
{
	if (Type >= EBoostsType::EBT_Max)
		return;
	uint8& Count = Inventory.Boosts[static_cast<int32>(Type)];
	Count = FMath::Min<int32>(Count + 1, MAX_uint8);
	const FString Text = TEXT("Boost=") + FString::FromInt(static_cast<int32>(Type));
	Inventory.OnChanged.Raise(EProfileChangeType::EPCT_InventoryPowerupCountChanged, Text);
}

void UPG2FighterProfile::RememberBoost(const FString& BoostUID)
{
	BoostHistory.Insert(BoostUID, 0);
	BoostHistory.SetNum(FMath::Min(BoostHistory.Num(), MostRememberedBoosts));
}

void UPG2FighterProfile::AttachBoost(const FBoost& Definition)
{
	const bool bAttached =
		Boosts.ContainsByPredicate([&](const FBoost& Boost) { return Boost.BoostUID == Definition.BoostUID; });
	if (!bAttached)
		Boosts.Emplace(Definition.CopyFor(this));
}

void UPG2FighterProfile::AddBoostToProfile(EBoostEffect Effect, bool bOnHitReset, float Time, float Value)
{
	FBoost Boost;
	Boost.AddEffect(Effect, this, bOnHitReset, Time, Value);
	Boosts.Add(MoveTemp(Boost));
}

void UPG2FighterProfile::RemoveAllBoosts()
{
	for (FBoost& Boost : Boosts)
	{
		Boost.StopEffects();
		// Effects that still wait for their time belong to nobody now.
		Boost.SetOwner(nullptr);
	}
	Boosts.Empty();
}

void UPG2FighterProfile::ClearBoosts()
{
	RemoveAllBoosts();
	Modifiers = FFightModifier();
}

void UPG2FighterProfile::ApplyBoosts(UPG2GameInstance* GameInstance)
{
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	UWorld* World = GameInstance ? GameInstance->GetWorld() : nullptr;
	if (!Catalogue || !World)
		return;

	for (int32 Slot = 0; Slot < AppearanceSlotCount; ++Slot)
	{
		const FCustomizable* Item = GetEquippedItem(static_cast<ECustomizableAppearanceType>(Slot));
		if (const FBoost* Perk = Item ? Item->ResolvedBoost : nullptr)
			AttachBoost(*Perk);
	}

	TArray<FString> BoostUIDs;
	(BoostsDescription + TEXT(";") + GetGhostFightBoosts(*GameInstance, *this)).ParseIntoArray(BoostUIDs, TEXT(";"));
	for (const FString& BoostUID : BoostUIDs)
	{
		if (const FBoost* Boost = Catalogue->FindBoostByUID(BoostUID))
			AttachBoost(*Boost);
	}

	for (FBoost& Boost : Boosts)
		Boost.StartEffects(World);
}

const UPG2BoostEffect* UPG2FighterProfile::FindEquippedPerk(EBoostEffect Effect) const
{
	for (int32 Slot = 0; Slot < AppearanceSlotCount; ++Slot)
	{
		const FCustomizable* Item = GetEquippedItem(static_cast<ECustomizableAppearanceType>(Slot));
		const FBoost* Perk = Item ? Item->ResolvedBoost : nullptr;
		for (const UPG2BoostEffect* Found : Perk ? Perk->Effects : TArray<UPG2BoostEffect*>())
		{
			if (Found->Effect == Effect)
				return Found;
		}
	}
	return nullptr;
}

float UPG2FighterProfile::GetTalent(const FString& PerkUID) const
{
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	const FPerk* Perk = Catalogue ? Catalogue->FindPerk(PerkUID) : nullptr;
	TArray<FString> Percents;
	if (Perk)
		Perk->ForEachLvlDescValues.ParseIntoArray(Percents, TEXT(","));
	const int32 Level = Perk ? Inventory.Perks[static_cast<int32>(Perk->PerkType)] : 0;
	return Level > 0 && !Percents.IsEmpty() ? FCString::Atof(*Percents[FMath::Min(Level, Percents.Num()) - 1]) : 0.0f;
}
