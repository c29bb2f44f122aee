#pragma once

#include "Core/String.h"

/**
 * A text that is cheap to copy and compare. Its case counts for nothing, but the first spelling is kept.
 * "None" and the empty text are the same name, and so is zeroed memory.
 */
class FName
{
public:
	constexpr FName() = default;
	FName(const TCHAR* Text) : Entry(FindOrAdd(Text ? std::wstring_view(Text) : std::wstring_view())) {}
	FName(const char* Text) : FName(FString(Text)) {}
	explicit FName(const FString& Text) : Entry(FindOrAdd(Text.View())) {}

	FString ToString() const { return Entry ? FString(Entry->Text) : FString(TEXT("None")); }
	void ToString(FString& Out) const { Out = ToString(); }
	FString GetPlainNameString() const { return ToString(); }
	bool IsNone() const { return !Entry; }
	bool IsValid() const { return true; }

	bool operator==(const FName& Other) const { return Entry == Other.Entry; }
	bool operator==(const TCHAR* Text) const { return ToString() == Text; }
	/** By text. */
	bool LexicalLess(const FName& Other) const { return ToString() < Other.ToString(); }
	int32 Compare(const FName& Other) const { return ToString().Compare(Other.ToString(), ESearchCase::IgnoreCase); }
	/** Any order that lasts as long as the program runs. */
	bool FastLess(const FName& Other) const { return Entry < Other.Entry; }

	friend uint32 GetTypeHash(const FName& Name) { return Name.Entry ? Name.Entry->Hash : 0; }

private:
	struct FEntry
	{
		std::wstring Text;
		uint32 Hash;
	};
	const FEntry* Entry = nullptr;

	static const FEntry* FindOrAdd(std::wstring_view Text);
};

inline const FName NAME_None;

inline FString LexToString(const FName& Name) { return Name.ToString(); }
