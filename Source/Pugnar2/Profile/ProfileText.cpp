#include "Profile/ProfileText.h"

namespace
{
template <typename T>
FString Join(const TArray<T>& List)
{
	FString Text;
	for (const T& Element : List)
		Text += LexToString(Element) + TEXT(",");
	return List.IsEmpty() ? TEXT(",") : Text;
}
}

FString ProfileText::JoinStrings(const TArray<FString>& List)
{
	return Join(List);
}

FString ProfileText::JoinInts(const TArray<int32>& List)
{
	return Join(List);
}

FString ProfileText::JoinBytes(const TArray<uint8>& List)
{
	return Join(List);
}

TArray<FString> ProfileText::ParseStrings(const FString& Text)
{
	TArray<FString> Pieces;
	Text.ParseIntoArray(Pieces, TEXT(","));
	return Pieces;
}

TArray<FString> ProfileText::ParsePlaces(const FString& Text)
{
	TArray<FString> Places;
	if (Text == TEXT(","))
		return Places;
	Text.ParseIntoArray(Places, TEXT(","), false);
	// Each element is followed by a comma, the last one, too.
	if (!Places.IsEmpty() && Places.Last().IsEmpty())
		Places.Pop();
	return Places;
}

TArray<int32> ProfileText::ParseInts(const FString& Text)
{
	TArray<int32> Numbers;
	for (const FString& Piece : ParseStrings(Text))
		Numbers.Add(Piece.IsNumeric() ? FCString::Atoi(*Piece) : 0);
	return Numbers;
}

TArray<uint8> ProfileText::ParseBools(const FString& Text)
{
	TArray<uint8> Flags;
	for (const int32 Number : ParseInts(Text))
		Flags.Add(Number != 0);
	return Flags;
}

FString ProfileText::JoinCounts(const TMap<FString, int32>& Counts)
{
	FString Text;
	for (const auto& [Key, Count] : Counts)
		Text += FString::Printf(TEXT("%s,%d;"), *Key, Count);
	return Text;
}

TMap<FString, int32> ProfileText::ParseCounts(const FString& Text)
{
	TArray<FString> Entries;
	Text.ParseIntoArray(Entries, TEXT(";"));
	TMap<FString, int32> Counts;
	for (const FString& Entry : Entries)
	{
		FString Key, Number;
		if (!Entry.Split(TEXT(","), &Key, &Number) || !Number.IsNumeric())
			continue;
		const int32 Count = FCString::Atoi(*Number);
		if (Key.IsEmpty() || Count < 1 || Count > MaxCount)
			continue;
		int32& Total = Counts.FindOrAdd(Key);
		Total = FMath::Min(Total + Count, MaxCount);
	}
	return Counts;
}
