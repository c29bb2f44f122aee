/*
 * Keeps what is known of one catalogue item for a fighter and carries it to and from JSON. A
 * single MapJson serves both directions, and colours pass through it as text. Ownership rests on
 * Level alone, so Acquire and ResetOwnership change it together with the time.
 */
#include "Fighter/PG2FighterInventoryItem.h"

#include "Fighter/PG2RecordJson.h"
#include "Shared/ServerTime.h"

namespace
{

/** "12,34,56", and nothing for a colour that isn't set. */
FString WriteColor(const FColor& Color)
{
	return Color.A == 0 ? FString() : FString::Printf(TEXT("%d,%d,%d"), Color.R, Color.G, Color.B);
}

FColor ReadColor(const FString& Text)
{
	// Empty parts are dropped, so "12,,56" has two channels and counts as no colour. Each number
	// keeps its low eight bits: 300 would become 44.
	TArray<FString> Channels;
	if (Text.ParseIntoArray(Channels, TEXT(",")) < 3)
		return FColor();
	const auto Read = [&](int32 Index) { return static_cast<uint8>(FCString::Atoi(*Channels[Index])); };
	return FColor(Read(0), Read(1), Read(2));
}

void MapColor(FRecordJson& Json, const TCHAR* Key, FColor& Color)
{
	FString Text = WriteColor(Color);
	Json.MapUnless(Key, Text, FString());
	// Parsed back only when reading, because the text has no alpha and writing must leave the
	// colour untouched.
	if (Json.IsReading())
		Color = ReadColor(Text);
}

}

bool FFighterInventoryItem::Acquire()
{
	// A second award must not throw the upgrade back to 0.
	if (IsOwned())
		return false;
	AcquiredTime = ServerTime::GetNow();
	Level = 0;
	return true;
}

void FFighterInventoryItem::SetMark(bool bNewMarked, const FString& Note, const FString& Extra)
{
	// Marking again keeps the first time. An empty note replaces the old one, while an empty extra
	// leaves it.
	if (bNewMarked && !bMarked)
		MarkedTime = ServerTime::GetNow();
	bMarked = bNewMarked;
	MarkNote = Note;
	if (!Extra.IsEmpty())
		MarkExtra = Extra;
}

void FFighterInventoryItem::ResetOwnership()
{
	Level = -1;
	AcquiredTime = 0;
}

void FFighterInventoryItem::MapJson(FRecordJson& Json)
{
	Json.Map(TEXT("u"), ItemUID);
	Json.MapUnless(TEXT("i"), bHasOverride, true);
	Json.MapUnless(TEXT("n"), bOverrideValue, true);
	// Has to come before the note, since an empty note overrides it on reading.
	Json.Map(TEXT("iv"), bMarked);
	Json.Map(TEXT("ih"), bPremiumLocked);
	Json.Map(TEXT("m"), MarkNote);
	// Once, what was sold could never be bought again.
	if (Json.IsReading() && MarkNote.IsEmpty())
		bMarked = true;
	Json.Map(TEXT("t"), AcquiredTime);
	Json.Map(TEXT("w"), MarkedTime);
	Json.MapUnless(TEXT("l"), Level, -1);
	MapColor(Json, TEXT("p"), PrimaryColor);
	MapColor(Json, TEXT("s"), SecondaryColor);
}
