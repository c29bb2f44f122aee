#pragma once

#include "Core/Json/JsonValue.h"
#include "Core/Map.h"

/**
 * The members of an object in their order. Names that differ only in case are different members, as in the save files;
 * a look-up takes the exact name first, and then one that differs only in case.
 */
class FJsonMembers
{
public:
	using FMember = TPair<FString, TSharedPtr<FJsonValue>>;

	int32 Num() const { return Table.Num(); }
	bool IsEmpty() const { return Num() == 0; }
	bool Contains(const FString& Name) const { return Find(Name) != nullptr; }
	const TSharedPtr<FJsonValue>* Find(const FString& Name) const;
	TSharedPtr<FJsonValue> FindRef(const FString& Name) const;

	/** Replaces the value of exactly that name. */
	void Add(FString&& Name, TSharedPtr<FJsonValue>&& Value);
	void Add(const FString& Name, TSharedPtr<FJsonValue> Value) { Add(FString(Name), MoveTemp(Value)); }
	int32 Remove(const FString& Name);
	void Empty() { Table.Empty(); }
	void Reserve(int32 Room) { Table.Reserve(Room); }
	int32 GetKeys(TArray<FString>& OutNames) const;

	auto begin() { return Table.begin(); }
	auto end() { return Table.end(); }
	auto begin() const { return Table.begin(); }
	auto end() const { return Table.end(); }

private:
	struct FExactly
	{
		std::wstring_view Name;
	};
	struct FIgnoringCase
	{
		std::wstring_view Name;
	};
	struct FKeyFunctions
	{
		template <typename Key>
		static uint32 Hash(const Key& Wanted)
		{
			return GetTypeHash(Wanted.Name); // Doesn't see case, so both kinds of look-up find the same chain.
		}
		static bool Matches(const FMember& Member, FExactly Wanted) { return Member.Key.View() == Wanted.Name; }
		static bool Matches(const FMember& Member, FIgnoringCase Wanted);
	};

	THashTable<FMember, FKeyFunctions> Table;
};
