/*
 * Translates what a keyboard calls a key into the game's name for it, by a table of the names that
 * differ.
 */
#include "Host/KeyNames.h"

#include "Core/Map.h"

FKey FindKey(const FString& KeyboardName)
{
	// All others are called the same.
	static const TMap<FString, FKey> Names{
		{TEXT("Escape"), EKeys::Android_Back},
		{TEXT("AC Back"), EKeys::Android_Back},
		{TEXT("Return"), EKeys::Enter},
		{TEXT("Keypad Enter"), EKeys::Enter},
		{TEXT("Backspace"), EKeys::BackSpace},
		{TEXT("Space"), TEXT("SpaceBar")},
		{TEXT("`"), TEXT("Tilde")},
		{TEXT("0"), TEXT("Zero")},
		{TEXT("1"), TEXT("One")},
		{TEXT("2"), TEXT("Two")},
		{TEXT("3"), TEXT("Three")},
		{TEXT("4"), TEXT("Four")},
		{TEXT("5"), TEXT("Five")},
		{TEXT("6"), TEXT("Six")},
		{TEXT("7"), TEXT("Seven")},
		{TEXT("8"), TEXT("Eight")},
		{TEXT("9"), TEXT("Nine")},
	};
	const FKey* Key = Names.Find(KeyboardName);
	// A name that isn't in the table becomes a key of that name, "A" for instance, so a misspelled
	// one isn't noticed here.
	return Key ? *Key : FKey(KeyboardName);
}
