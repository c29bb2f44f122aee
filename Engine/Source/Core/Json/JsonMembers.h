#pragma once

#include "Core/HashTable.h"
#include "Core/Json/JsonValue.h"

/**
 * The members of an object in their order. Names that differ only in case are different members, as in the save files;
 * a look-up takes the exact name first, and then one that differs only in case.
 */
class FJsonMembers
{
public:
	struct FMember
	{
		FString Key;
		const TSharedPtr<FJsonValue>& Value;
	};

	int32 Num() const { return Table.Num(); }
	bool IsEmpty() const { return Num() == 0; }
	bool Contains(const FString& Name) const { return Find(Name) != nullptr; }
	const TSharedPtr<FJsonValue>* Find(const FString& Name) const;
	TSharedPtr<FJsonValue> FindRef(const FString& Name) const;

	/** Replaces the value of exactly that name. */
	void Add(std::string_view Utf8, TSharedPtr<FJsonValue>&& Value);
	void Add(const FString& Name, TSharedPtr<FJsonValue> Value)
	{
		Add(std::string_view(Name.ToUtf8()), MoveTemp(Value));
	}
	int32 Remove(const FString& Name);
	void Empty() { Table.Empty(); }
	void Reserve(int32 Room) { Table.Reserve(Room); }
	int32 GetKeys(TArray<FString>& OutNames) const;

	/** Members are made for the walk; their values are the ones that are kept. */
	auto begin() const { return FIterator{Table.begin()}; }
	auto end() const { return FIterator{Table.end()}; }
	/** Calls with each name in UTF-8 and its value. */
	template <typename Visitor>
	void Visit(const Visitor& Call) const
	{
		for (const FKept& Member : Table)
			Call(Member.Name, Member.Value);
	}

private:
	/** Almost every name is so short that a `std::string` holds it without further memory; an `FString` can't. */
	struct FKept
	{
		std::string Name;
		TSharedPtr<FJsonValue> Value;
	};
	struct FExactly
	{
		std::string_view Name;
	};
	struct FIgnoringCase
	{
		std::string_view Name;
	};
	struct FKeyFunctions
	{
		template <typename Key>
		static uint32 Hash(const Key& Wanted)
		{
			return HashIgnoringCase(Wanted.Name); // So both kinds of look-up find the same chain.
		}
		static uint32 HashIgnoringCase(std::string_view Name);
		static bool Matches(const FKept& Member, FExactly Wanted) { return Member.Name == Wanted.Name; }
		static bool Matches(const FKept& Member, FIgnoringCase Wanted);
	};
	using FTable = THashTable<FKept, FKeyFunctions>;

	struct FIterator
	{
		FTable::TIterator<true> Place;

		FMember operator*() const { return {FString::FromUtf8(Place->Name), Place->Value}; }
		void operator++() { ++Place; }
		bool operator==(const FIterator& Other) const = default;
	};

	FTable Table;
};
