#include "Fighter/PG2FighterProfile.h"

#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"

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

void UPG2FighterProfile::ClearBoosts()
{
	for (FBoost& Boost : Boosts)
		Boost.StopEffects();
	Modifiers = FFightModifier();
	Boosts.Empty();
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
	BoostsDescription.ParseIntoArray(BoostUIDs, TEXT(";"));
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
