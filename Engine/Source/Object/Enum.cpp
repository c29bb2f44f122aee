/*
 * Answers questions about a reflected enum by searching its entries in the order they are listed,
 * with INDEX_NONE for no match.
 */
#include "Object/Enum.h"

int64 UEnum::GetMaxEnumValue() const
{
	// Starting at 0 means that an enum without entries, or with negative values only, gives 0.
	int64 Highest = 0;
	for (const FEntry& Entry : Entries)
		Highest = std::max(Highest, Entry.Value);
	return Highest;
}

int32 UEnum::GetIndexByValue(int64 Value) const
{
	// Where two names share a value, the one listed first is found.
	return Entries.IndexOfByPredicate([&](const FEntry& Entry) { return Entry.Value == Value; });
}

int32 UEnum::GetIndexByName(const FString& EntryName) const
{
	FString ShortName = EntryName;
	// Cuts at the last "::", so "EPunch::Jab" is looked up as "Jab"; a name without one is
	// compared whole.
	EntryName.Split(TEXT("::"), nullptr, &ShortName, ESearchCase::IgnoreCase, ESearchDir::FromEnd);
	return Entries.IndexOfByPredicate([&](const FEntry& Entry) { return ShortName == Entry.Name; });
}

int64 UEnum::GetValueByNameString(const FString& EntryName) const
{
	const int32 Index = GetIndexByName(EntryName);
	return Index == INDEX_NONE ? INDEX_NONE : Entries[Index].Value;
}

FString UEnum::GetNameStringByIndex(int32 Index) const
{
	return Entries.IsValidIndex(Index) ? FString(Entries[Index].Name) : FString();
}

FText UEnum::GetDisplayNameTextByIndex(int32 Index) const
{
	if (!Entries.IsValidIndex(Index))
		return FText();
	const FEntry& Entry = Entries[Index];
	return FText::FromString(Entry.DisplayName ? Entry.DisplayName : Entry.Name);
}
