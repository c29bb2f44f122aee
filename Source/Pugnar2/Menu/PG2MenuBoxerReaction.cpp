#include "Menu/PG2MenuBoxerReaction.h"

#include "Customization/ItemOffer.h"
#include "HUD/InterfaceSound.h"
#include "Items/PG2Customizable.h"
#include "Menu/PG2BoxerMenu.h"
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
	const TCHAR* Sound;
};
/** Whoever has new hair or ink turns so that one can see it. */
constexpr FReactionCategory Categories[] = {
	{ECategory::ECAT_Gloves, TEXT("Gloves"), TEXT("MenuBoxer01"), TEXT("CUE_PROFILE_ClothChanging")},
	{ECategory::ECAT_Pants, TEXT("Pants"), TEXT("MenuBoxer01"), TEXT("CUE_PROFILE_ClothChanging")},
	{ECategory::ECAT_Boots, TEXT("Boots"), TEXT("GreetingPlayer03"), TEXT("CUE_PROFILE_ClothChanging")},
	{ECategory::ECAT_Hair, TEXT("Hair"), TEXT("MenuHead"), TEXT("CUE_PROFILE_HairCutting")},
	{ECategory::ECAT_Beard, TEXT("Beard"), TEXT("MenuHead"), TEXT("CUE_PROFILE_Shaving")},
	{ECategory::ECAT_Moustache, TEXT("Mustache"), TEXT("MenuHead"), TEXT("CUE_PROFILE_Shaving")},
	{ECategory::ECAT_ChestTattoo, TEXT("ChestTattoo"), TEXT("MenuTattooChest"), TEXT("CUE_PROFILE_Tatooing")},
	{ECategory::ECAT_BackTattoo, TEXT("BackTattoo"), TEXT("MenuTattooBack"), TEXT("CUE_PROFILE_Tatooing")},
	{ECategory::ECAT_RightTattoo, TEXT("RightTattoo"), TEXT("MenuTattooRight"), TEXT("CUE_PROFILE_Tatooing")},
	{ECategory::ECAT_LeftTattoo, TEXT("LeftTattoo"), TEXT("MenuTattooLeft"), TEXT("CUE_PROFILE_Tatooing")}};

/** By EItemRarity. */
constexpr const TCHAR* Rarities[] = {TEXT("Normal"), TEXT("Rare"), TEXT("Premium"), TEXT("Premium")};

bool IsPrecious(EMenuBoxerReactionAnim Reaction)
{
	return Reaction >= EMenuBoxerReactionAnim::MBRA_BuyPremiumGloves
		&& Reaction <= EMenuBoxerReactionAnim::MBRA_BuyRareBoots;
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
	Rarity = Rarities[static_cast<int32>(ItemOffer::GetRarity(*Item))];
}

EMenuBoxerReactionAnim FMenuBoxerReactionKey::FindReaction() const
{
	const int64 Value =
		StaticEnum<EMenuBoxerReactionAnim>()->GetValueByNameString(TEXT("MBRA_") + Action + Rarity + Category);
	return Value < 0 ? EMenuBoxerReactionAnim::MBRA_None : static_cast<EMenuBoxerReactionAnim>(Value);
}

const TCHAR* FMenuBoxerReactionKey::GetGesture() const
{
	// Something rare is worth more than a look, once it is his.
	if (IsPrecious(FindReaction()))
		return TEXT("GreetingPlayer05");
	const FReactionCategory* Row = FindRow(Categories, &FReactionCategory::Word, Category);
	return Row ? Row->Gesture : Categories[0].Gesture;
}

void FMenuBoxerReactionKey::Play(const FCustomizable* Item, bool bBought)
{
	FMenuBoxerReactionKey Key(Item);
	if (!bBought)
		Key.Action = TEXT("Preview");
	if (APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance())
		Boxer->PlayGesture(Key.GetGesture());
	const FReactionCategory* Row = FindRow(Categories, &FReactionCategory::Word, Key.Category);
	if (bBought && IsPrecious(Key.FindReaction()))
		InterfaceSound::Play(TEXT("CUE_buySpecialMagicalItem"));
	else if (Row)
		InterfaceSound::Play(Row->Sound);
}
