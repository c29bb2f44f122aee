#include "Fighter/PG2LegacyItems.h"

namespace
{

struct FRetiredItem
{
	FString ItemUID;
	FString Successor;
};

TArray<FRetiredItem> ListRetiredItems()
{
	TArray<FRetiredItem> Items = {
		{TEXT("body_1"), TEXT("")},
		{TEXT("body_2"), TEXT("")},
		{TEXT("body_11"), TEXT("")},
		{TEXT("body_12"), TEXT("body_18")},
		{TEXT("body_13"), TEXT("body_20")},
		{TEXT("body_14"), TEXT("")},
		{TEXT("body_15"), TEXT("")},
		{TEXT("body_16"), TEXT("")},
		{TEXT("body_17"), TEXT("")},
	};

	// Of the first premium sets, two were made anew; the others gave way to the plain clothes.
	constexpr int32 FirstSet = 19;
	constexpr int32 LastSet = 33;
	const struct
	{
		const TCHAR* Prefix;
		const TCHAR* Plain;
	} Kinds[] = {
		{TEXT("premium_set_gloves_"), DefaultGlovesItemUID},
		{TEXT("premium_set_shoes_"), DefaultShoesItemUID},
		{TEXT("premium_set_pants_"), DefaultPantsItemUID},
	};
	for (int32 Set = FirstSet; Set <= LastSet; ++Set)
	{
		for (const auto& Kind : Kinds)
		{
			const FString Prefix = Kind.Prefix;
			const FString Successor = Set == 21 ? Prefix + TEXT("34")
				: Set == 22						? Prefix + TEXT("36")
												: FString(Kind.Plain);
			Items.Add({Prefix + FString::FromInt(Set), Successor});
		}
	}
	return Items;
}

}

FString FixLegacyItemUID(const FString& ItemUID)
{
	static const TArray<FRetiredItem> RetiredItems = ListRetiredItems();
	const FRetiredItem* Retired =
		RetiredItems.FindByPredicate([&](const FRetiredItem& Item) { return Item.ItemUID.Equals(ItemUID); });
	return Retired ? Retired->Successor : ItemUID;
}
