/*
 * Builds a map on top of a hash table whose elements are whole pairs, of which only the key is
 * hashed and compared. Lookups go through `Find`, and insertions give the table a function that
 * makes the pair for a missing key. Iteration, sorting and removal are passed on to the table.
 */
#pragma once

#include "Core/HashTable.h"

template <typename KeyType, typename ValueType>
struct TPair
{
	KeyType Key{};
	ValueType Value{};

	bool operator==(const TPair&) const = default;
};

/* Lets a pair serve as a key itself, provided that both halves have a `GetTypeHash`. */
template <typename KeyType, typename ValueType>
uint32 GetTypeHash(const TPair<KeyType, ValueType>& Pair)
{
	return HashCombine(GetTypeHash(Pair.Key), GetTypeHash(Pair.Value));
}

/** Values by key, walked in the order in which the keys came. Adding a key again replaces its value. */
template <typename KeyType, typename ValueType>
class TMap
{
	using FPair = TPair<KeyType, ValueType>;

	struct FKeyFunctions
	{
		/* Takes other types than the key's, so that a lookup needs no conversion. Such a type must
		   hash exactly like the equal key, or the entry isn't found. */
		template <typename Key>
		static uint32 Hash(const Key& Wanted)
		{
			return GetTypeHash(Wanted);
		}
		template <typename Key>
		static bool Matches(const FPair& Pair, const Key& Wanted)
		{
			return Pair.Key == Wanted;
		}
	};

public:
	using ElementType = FPair;

	TMap() = default;
	TMap(std::initializer_list<FPair> Pairs)
	{
		/* Of two pairs with the same key, the later value stays. */
		for (const FPair& Pair : Pairs)
			Add(Pair.Key, Pair.Value);
	}

	int32 Num() const { return Table.Num(); }
	bool IsEmpty() const { return Num() == 0; }

	/* The pointer leads to the stored value, so writing through it changes the map. Null when the
	   key is missing. */
	template <typename Key>
	ValueType* Find(const Key& Wanted)
	{
		FPair* Pair = Table.Find(Wanted);
		return Pair ? &Pair->Value : nullptr;
	}
	template <typename Key>
	const ValueType* Find(const Key& Wanted) const
	{
		/* The cast only shares the lookup, which changes nothing, and the result is const again. */
		return const_cast<TMap*>(this)->Find(Wanted);
	}
	/* Gives a copy. A missing key and a stored default value look the same here; use `Find` to
	   tell them apart. */
	template <typename Key>
	ValueType FindRef(const Key& Wanted) const
	{
		const ValueType* Value = Find(Wanted);
		return Value ? *Value : ValueType{};
	}
	template <typename Key>
	ValueType& FindChecked(const Key& Wanted)
	{
		ValueType* Value = Find(Wanted);
		check(Value);
		return *Value;
	}
	template <typename Key>
	const ValueType& FindChecked(const Key& Wanted) const
	{
		return const_cast<TMap*>(this)->FindChecked(Wanted);
	}
	/* Unlike `std::map`, this doesn't add a missing key: the key must be there. */
	template <typename Key>
	ValueType& operator[](const Key& Wanted)
	{
		return FindChecked(Wanted);
	}
	template <typename Key>
	const ValueType& operator[](const Key& Wanted) const
	{
		return FindChecked(Wanted);
	}
	template <typename Key>
	bool Contains(const Key& Wanted) const
	{
		return Table.Find(Wanted) != nullptr;
	}
	/* Compares value by value through the whole table. If several keys share the value, the first
	   in walking order is returned. */
	const KeyType* FindKey(const ValueType& Value) const
	{
		for (const FPair& Pair : Table)
		{
			if (Pair.Value == Value)
				return &Pair.Key;
		}
		return nullptr;
	}

	/* The value comes as a copy, so it may be taken from this same map: it is complete before the
	   table changes. */
	ValueType& Add(const KeyType& Key, ValueType Value)
	{
		/* A new pair starts with a default value, so that new and existing keys share the
		   assignment below. */
		const auto [Pair, bNew] = Table.FindOrAdd(Key, [&Key] { return FPair{Key, ValueType{}}; });
		Pair->Value = MoveTemp(Value);
		return Pair->Value;
	}
	ValueType& Add(const KeyType& Key) { return Add(Key, ValueType{}); }
	ValueType& Emplace(const KeyType& Key, ValueType Value = {}) { return Add(Key, MoveTemp(Value)); }
	/* An existing value stays as it is, in contrast to `Add`. */
	ValueType& FindOrAdd(const KeyType& Key)
	{
		return Table.FindOrAdd(Key, [&Key] { return FPair{Key, ValueType{}}; }).Place->Value;
	}
	ValueType& FindOrAdd(const KeyType& Key, const ValueType& Default)
	{
		return Table.FindOrAdd(Key, [&] { return FPair{Key, Default}; }).Place->Value;
	}
	void Append(const TMap& Other)
	{
		for (const FPair& Pair : Other)
			Add(Pair.Key, Pair.Value);
	}

	template <typename Key>
	int32 Remove(const Key& Wanted)
	{
		return Table.Remove(Wanted);
	}
	/* Leaves `OutValue` untouched when the key is missing. */
	template <typename Key>
	bool RemoveAndCopyValue(const Key& Wanted, ValueType& OutValue)
	{
		ValueType* Value = Find(Wanted);
		if (!Value)
			return false;
		/* Must come before the removal, which ends the stored value's life. */
		OutValue = MoveTemp(*Value);
		Remove(Wanted);
		return true;
	}
	void Empty(int32 Room = 0)
	{
		Table.Empty();
		Reserve(Room);
	}
	void Reset() { Table.Empty(); }
	void Reserve(int32 Room) { Table.Reserve(Room); }

	template <typename Predicate>
	void KeySort(const Predicate& IsBefore)
	{
		Table.Sort([&IsBefore](const FPair& A, const FPair& B) { return IsBefore(A.Key, B.Key); });
	}
	template <typename Predicate>
	void ValueSort(const Predicate& IsBefore)
	{
		Table.Sort([&IsBefore](const FPair& A, const FPair& B) { return IsBefore(A.Value, B.Value); });
	}

	int32 GetKeys(TArray<KeyType>& OutKeys) const
	{
		OutKeys.Reset(Num());
		for (const FPair& Pair : Table)
			OutKeys.Add(Pair.Key);
		return OutKeys.Num();
	}
	void GenerateKeyArray(TArray<KeyType>& OutKeys) const { GetKeys(OutKeys); }
	void GenerateValueArray(TArray<ValueType>& OutValues) const
	{
		OutValues.Reset(Num());
		for (const FPair& Pair : Table)
			OutValues.Add(Pair.Value);
	}

	/** Same keys with the same values, in any order. */
	bool OrderIndependentCompareEqual(const TMap& Other) const
	{
		/* Keys are unique, so with equal counts it is enough to look up this map's pairs in the
		   other. Without this test, extra keys in `Other` would go unnoticed. */
		if (Num() != Other.Num())
			return false;
		for (const FPair& Pair : Table)
		{
			const ValueType* Value = Other.Find(Pair.Key);
			if (!Value || !(*Value == Pair.Value))
				return false;
		}
		return true;
	}

	auto CreateIterator() { return Table.begin(); }
	auto CreateConstIterator() const { return Table.begin(); }
	auto begin() { return Table.begin(); }
	auto end() { return Table.end(); }
	auto begin() const { return Table.begin(); }
	auto end() const { return Table.end(); }

private:
	THashTable<FPair, FKeyFunctions> Table;
};
