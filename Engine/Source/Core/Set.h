#pragma once

#include "Core/HashTable.h"

/** Elements without repetition, walked in the order in which they came. */
template <typename T>
class TSet
{
	struct FKeyFunctions
	{
		template <typename Key>
		static uint32 Hash(const Key& Wanted)
		{
			return GetTypeHash(Wanted);
		}
		template <typename Key>
		static bool Matches(const T& Element, const Key& Wanted)
		{
			return Element == Wanted;
		}
	};

public:
	using ElementType = T;

	TSet() = default;
	TSet(std::initializer_list<T> Elements)
	{
		for (const T& Element : Elements)
			Add(Element);
	}
	explicit TSet(const TArray<T>& Elements) { Append(Elements); }

	int32 Num() const { return Table.Num(); }
	bool IsEmpty() const { return Num() == 0; }

	template <typename Key>
	bool Contains(const Key& Element) const
	{
		return Table.Find(Element) != nullptr;
	}
	template <typename Key>
	T* Find(const Key& Element)
	{
		return Table.Find(Element);
	}
	template <typename Key>
	const T* Find(const Key& Element) const
	{
		return Table.Find(Element);
	}

	void Add(const T& Element, bool* bIsAlreadyInSet = nullptr)
	{
		const auto [Place, bNew] = Table.FindOrAdd(Element, [&Element] { return Element; });
		if (!bNew)
			*Place = Element;
		if (bIsAlreadyInSet)
			*bIsAlreadyInSet = !bNew;
	}
	template <typename Container>
	void Append(const Container& Elements)
	{
		for (const T& Element : Elements)
			Add(Element);
	}

	template <typename Key>
	int32 Remove(const Key& Element)
	{
		return Table.Remove(Element);
	}
	void Empty(int32 Room = 0)
	{
		Table.Empty();
		Reserve(Room);
	}
	void Reset() { Table.Empty(); }
	void Reserve(int32 Room) { Table.Reserve(Room); }

	template <typename Predicate>
	void Sort(const Predicate& IsBefore)
	{
		Table.Sort(IsBefore);
	}

	TArray<T> Array() const
	{
		TArray<T> Elements;
		Elements.Reserve(Num());
		for (const T& Element : *this)
			Elements.Add(Element);
		return Elements;
	}

	TSet Intersect(const TSet& Other) const
	{
		TSet Common;
		for (const T& Element : *this)
		{
			if (Other.Contains(Element))
				Common.Add(Element);
		}
		return Common;
	}

	auto CreateIterator() { return Table.begin(); }
	auto CreateConstIterator() const { return Table.begin(); }
	auto begin() { return Table.begin(); }
	auto end() { return Table.end(); }
	auto begin() const { return Table.begin(); }
	auto end() const { return Table.end(); }

private:
	THashTable<T, FKeyFunctions> Table;
};
