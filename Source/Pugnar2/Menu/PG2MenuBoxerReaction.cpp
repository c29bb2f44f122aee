#include "Menu/PG2MenuBoxerReaction.h"

#include "Items/PG2Customizable.h"
#include "Object/TypeRegistry.h"
#include "Shared/FindRow.h"

namespace
{
using ECategory = ECustomizableAppearanceType;

struct FReactionCategory
{
	ECategory Category;
	const TCHAR* Word;
	const TCHAR* Gesture;
};
/** Whoever has new ink turns so that one can see it. */
constexpr FReactionCategory Categories[] = {{ECategory::ECAT_Gloves, TEXT("Gloves"), TEXT("MenuBoxer01")},
	{ECategory::ECAT_Pants, TEXT("Pants"), TEXT("MenuBoxer01")},
	{ECategory::ECAT_Boots, TEXT("Boots"), TEXT("GreetingPlayer03")},
	{ECategory::ECAT_Hair, TEXT("Hair"), TEXT("GreetingPlayer01")},
	{ECategory::ECAT_Beard, TEXT("Beard"), TEXT("GreetingPlayer05")},
	{ECategory::ECAT_Moustache, TEXT("Mustache"), TEXT("GreetingPlayer05")},
	{ECategory::ECAT_ChestTattoo, TEXT("ChestTattoo"), TEXT("MenuTattooChest")},
	{ECategory::ECAT_BackTattoo, TEXT("BackTattoo"), TEXT("MenuTattooBack")},
	{ECategory::ECAT_RightTattoo, TEXT("RightTattoo"), TEXT("MenuTattooRight")},
	{ECategory::ECAT_LeftTattoo, TEXT("LeftTattoo"), TEXT("MenuTattooLeft")}};

const TCHAR* GetRarity(const FCustomizable& Item)
{
	if (Item.V2)
		return TEXT("Normal");
	if (!Item.BoostUID.IsEmpty())
		return TEXT("Rare");
	return Item.OwningSet || Item.GetLevelCount() > 1 ? TEXT("Premium") : TEXT("Normal");
}
}

FMenuBoxerReactionKey::FMenuBoxerReactionKey(const FCustomizable* Item)
{
	if (!Item)
		return;
	for (const FReactionCategory& Each : Categories)
	{
		if (Each.Category == Item->Category)
			Category = Each.Word;
	}
	Rarity = GetRarity(*Item);
}

EMenuBoxerReactionAnim FMenuBoxerReactionKey::FindReaction() const
{
	const int64 Value =
		StaticEnum<EMenuBoxerReactionAnim>()->GetValueByNameString(TEXT("MBRA_") + Action + Rarity + Category);
	return Value < 0 ? EMenuBoxerReactionAnim::MBRA_None : static_cast<EMenuBoxerReactionAnim>(Value);
}

const TCHAR* FMenuBoxerReactionKey::GetGesture() const
{
	const FReactionCategory* Row = FindRow(Categories, &FReactionCategory::Word, Category);
	return Row ? Row->Gesture : Categories[0].Gesture;
}
