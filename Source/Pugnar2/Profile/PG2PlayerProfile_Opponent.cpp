#include "Profile/PG2PlayerProfile.h"

#include "Fighter/PG2FighterProfile.h"
#include "Items/PG2ControllerItems.h"

namespace
{
/** Two morphs that pull the same part of the face in opposite directions. */
struct FOpposedMorphs
{
	EMorphType Lower;
	EMorphType Upper;
};

constexpr FOpposedMorphs OpposedMorphs[] = {
	{EMorphType::EMT_Morph_EYES_Sad, EMorphType::EMT_Morph_EYES_Angry},
	{EMorphType::EMT_Morph_Nose_Wide, EMorphType::EMT_Morph_Nose_Narrow},
	{EMorphType::EMT_Morph_CHEEKBONES_Wide, EMorphType::EMT_Morph_CHEEKBONES_Narrow},
};

void RandomizeMorphs(FFighterAppearance& Appearance)
{
	uint8 Morphs[MorphCount] = {};
	const auto At = [&Morphs](EMorphType Type) -> uint8& { return Morphs[static_cast<int32>(Type)]; };

	// The morphs behind the ears are the marks of a fight that is yet to come.
	for (int32 Index = 0; Index <= static_cast<int32>(EMorphType::EMT_Morph_EARS_Size); ++Index)
		Morphs[Index] = static_cast<uint8>(FMath::RandHelper(256));
	for (const FOpposedMorphs& Pair : OpposedMorphs)
	{
		const int32 Value = At(Pair.Upper);
		At(Pair.Upper) = static_cast<uint8>(Value > 127 ? (Value - 128) * 2 + 1 : 0);
		At(Pair.Lower) = static_cast<uint8>(Value > 127 ? 0 : 255 - Value * 2);
	}
	At(EMorphType::EMT_Bone_ChikRotX_Scale) = 255 - At(EMorphType::EMT_Bone_ChikRotZ_Scale);
	Appearance.SetAllMorphs(Morphs);
}

void RandomizeClothes(UPG2FighterProfile& Fighter)
{
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	for (int32 Index = 0; Catalogue && Index <= static_cast<int32>(ECustomizableAppearanceType::ECAT_BackTattoo);
		 ++Index)
	{
		const ECustomizableAppearanceType Category = static_cast<ECustomizableAppearanceType>(Index);
		const TArray<FString> Items = Catalogue->GetItemsOfCategory(Category);
		if (!Items.IsEmpty())
			Fighter.SetEquippedItem(Category, Items[FMath::RandHelper(Items.Num())]);
	}
}

const FCustomizableSet* FindSetOfSkin(const UPG2ControllerItems& Catalogue, const FString& SkinUID)
{
	const FCustomizable* Skin = Catalogue.FindItem(SkinUID);
	return Skin && !Skin->SetUID.IsEmpty() ? Catalogue.FindCustomizableSet(Skin->SetUID[0]) : nullptr;
}

/** Clothes that aren't the fighter's any more are changed for plain ones; what else it wears stays on. */
void TakeOffIfLost(UPG2FighterProfile& Fighter, ECustomizableAppearanceType Category, const FString& ItemUID)
{
	const bool bClothes = Category == ECustomizableAppearanceType::ECAT_Gloves
		|| Category == ECustomizableAppearanceType::ECAT_Pants || Category == ECustomizableAppearanceType::ECAT_Boots;
	if (bClothes && Fighter.IsItemEquipped(Category, ItemUID) && !Fighter.HasItem(Category, ItemUID))
		Fighter.SetEquippedItem(Category, FFighterAppearance().GetItem(Category));
}
}

void UPG2PlayerProfile::RandomizeCurrentFighter(int32 Level)
{
	UPG2FighterProfile* Fighter = GetCurrentFighter();
	if (!Fighter)
		return;

	// Each of the first four classes is best at the statistic of the same number.
	const int32 Class = FMath::RandRange(1, TrainedStatCount);
	Fighter->SetSpecialization(static_cast<EFighterSpecialization>(Class));
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
	{
		const int32 Value =
			Stat == Class - 1 ? Level + 3 + FMath::RandRange(0, 10) : Level - 3 + FMath::RandRange(0, 5);
		Fighter->SetStat(static_cast<EFighterStat>(Stat), FMath::Clamp(Value, 0, 100));
	}

	Fighter->Appearance.SetRace(static_cast<EFighterRace>(FMath::RandRange(1, 4)));
	RandomizeMorphs(Fighter->Appearance);
	RandomizeClothes(*Fighter);
}

void UPG2PlayerProfile::RemoveItemSetFromCurrentFighter(const FString& SkinUID)
{
	constexpr ECustomizableAppearanceType Body = ECustomizableAppearanceType::ECAT_Body;
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	UPG2FighterProfile* Fighter = GetCurrentFighter();
	if (!Catalogue || !Fighter)
		return;

	if (Fighter->IsItemEquipped(Body, SkinUID) && !Fighter->HasItem(Body, SkinUID))
		Fighter->SetEquippedItem(Body, FString());
	if (const FCustomizableSet* Set = FindSetOfSkin(*Catalogue, SkinUID))
	{
		for (const FString& ItemUID : {Set->Item1UID, Set->Item2UID, Set->Item3UID})
		{
			const FCustomizable* Item = Catalogue->FindItem(ItemUID);
			if (!Item)
				continue;
			// A set of one is an item of its own.
			if (!Set->Item2UID.IsEmpty())
				Fighter->RemoveInventoryItem(Item->Category, ItemUID);
			TakeOffIfLost(*Fighter, Item->Category, ItemUID);
		}
	}
	Save();
}
