#pragma once

#include "Items/PG2Customizable.h"

class UPG2FighterProfile;

enum class EItemRarity : uint8
{
	Normal,
	Rare,
	/** Can be upgraded. */
	Unique,
	/** One of a set. */
	Premium
};

/** What an item costs on the customization screens, and how it is presented. */
namespace ItemOffer
{
EItemRarity GetRarity(const FCustomizable& Item);
/** 0 for one that isn't on sale. */
int32 GetDiscountPercent(EPromotionType Promotion);
FCustomizable::FPrice GetItemPrice(const FCustomizable& Item);
/** He was given it and hasn't worn it yet. Only what is worth a mark is ever new. */
bool IsNew(const FCustomizable& Item, UPG2FighterProfile& Fighter);
bool HasNewItems(UPG2FighterProfile& Fighter);
/** All three together, less what the fighter has already. */
FCustomizable::FPrice GetSetPrice(const FCustomizableSet& Set, const UPG2FighterProfile& Fighter);
}
