#include "Core/Name.h"

#include "Core/Forever.h"
#include "Core/HashTable.h"

#include <mutex>

const FName::FEntry* FName::FindOrAdd(std::wstring_view Text)
{
	struct FKeyFunctions
	{
		static uint32 Hash(const FString& Text) { return GetTypeHash(Text); }
		static bool Matches(const FEntry* Entry, const FString& Text) { return Text == Entry->Text.c_str(); }
	};
	// Names are made before `main` and by several threads, and they are never given back.
	static auto& Lock = MakeForever<std::mutex>();
	static auto& Table = MakeForever<THashTable<const FEntry*, FKeyFunctions>>();

	const FString Wanted(Text);
	if (Wanted.IsEmpty() || Wanted == TEXT("None"))
		return nullptr;
	std::lock_guard Guard(Lock);
	return *Table.FindOrAdd(Wanted, [&Wanted] { return new FEntry{*Wanted, GetTypeHash(Wanted)}; }).Place;
}
