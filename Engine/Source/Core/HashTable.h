#pragma once

#include "Core/Array.h"
#include "Core/Hash.h"

#include <iterator>

/**
 * The store behind sets and maps: elements lie in the order in which they came, and a table of links finds them by key.
 * A removed element leaves a hole until the table grows, so the others stay where they are while somebody walks them.
 */
template <typename Element, typename KeyFunctions>
class THashTable
{
public:
	template <bool bConst>
	class TIterator
	{
	public:
		using TableType = std::conditional_t<bConst, const THashTable, THashTable>;
		using ValueType = std::conditional_t<bConst, const Element, Element>;
		using iterator_category = std::forward_iterator_tag;
		using value_type = Element;
		using difference_type = std::ptrdiff_t;
		using pointer = ValueType*;
		using reference = ValueType&;

		TIterator() = default;
		TIterator(TableType& InTable, int32 InIndex) : Table(&InTable), Index(InIndex) { SkipHoles(); }

		ValueType& operator*() const { return Table->Slots[Index].Value; }
		ValueType* operator->() const { return &Table->Slots[Index].Value; }
		auto& Key() const { return (**this).Key; }
		auto& Value() const { return (**this).Value; }
		explicit operator bool() const { return Index < Table->Slots.Num(); }
		bool operator==(const TIterator& Other) const { return Index == Other.Index; }

		TIterator& operator++()
		{
			++Index;
			SkipHoles();
			return *this;
		}
		TIterator operator++(int)
		{
			TIterator Before = *this;
			++*this;
			return Before;
		}

		/** The walk goes on with `++` as usual. */
		void RemoveCurrent()
			requires(!bConst)
		{
			Table->RemoveSlot(Index);
		}

	private:
		TableType* Table = nullptr;
		int32 Index = 0;

		void SkipHoles()
		{
			while (Index < Table->Slots.Num() && Table->Slots[Index].bHole)
				++Index;
		}
	};

	int32 Num() const { return Count; }

	template <typename Key>
	Element* Find(const Key& Wanted) const
	{
		const int32 Index = FindSlot(Wanted, KeyFunctions::Hash(Wanted));
		return Index == INDEX_NONE ? nullptr : const_cast<Element*>(&Slots[Index].Value);
	}

	struct FFound
	{
		Element* Place;
		bool bNew;
	};
	/** `Make` is called only for a new one. */
	template <typename Key, typename Maker>
	FFound FindOrAdd(const Key& Wanted, const Maker& Make)
	{
		const uint32 Hash = KeyFunctions::Hash(Wanted);
		if (const int32 Found = FindSlot(Wanted, Hash); Found != INDEX_NONE)
			return {&Slots[Found].Value, false};

		Element Made = Make(); // Made before the table moves: it may be made from one of our elements.
		if (Slots.Num() >= std::max(Buckets.Num(), MaxScanned))
			Rebuild();
		const int32 Index = Slots.Emplace(Hash, MoveTemp(Made));
		if (!Buckets.IsEmpty())
			Link(Index);
		++Count;
		return {&Slots[Index].Value, true};
	}

	template <typename Key>
	bool Remove(const Key& Wanted)
	{
		const int32 Index = FindSlot(Wanted, KeyFunctions::Hash(Wanted));
		if (Index == INDEX_NONE)
			return false;
		RemoveSlot(Index);
		return true;
	}

	void Empty()
	{
		Slots.Empty();
		Buckets.Empty();
		Count = 0;
	}

	void Reserve(int32 Room)
	{
		if (Room <= MaxScanned)
			Slots.Reserve(Room);
		else if (Room > Buckets.Num())
			Rebuild(Room);
	}

	/** Sorts the elements themselves; the order holds until something is added. */
	template <typename Predicate>
	void Sort(const Predicate& IsBefore)
	{
		Slots.RemoveAll([](const FSlot& Slot) { return Slot.bHole; });
		Slots.Sort([&IsBefore](const FSlot& A, const FSlot& B) { return IsBefore(A.Value, B.Value); });
		Rebuild();
	}

	TIterator<false> begin() { return {*this, 0}; }
	TIterator<false> end() { return {*this, Slots.Num()}; }
	TIterator<true> begin() const { return {*this, 0}; }
	TIterator<true> end() const { return {*this, Slots.Num()}; }

private:
	struct FSlot
	{
		uint32 Hash;
		int32 Next = INDEX_NONE;
		bool bHole = false;
		union
		{
			Element Value;
		};

		FSlot(uint32 InHash, Element&& InValue) : Hash(InHash), Value(MoveTemp(InValue)) {}
		FSlot(const FSlot& Other) : Hash(Other.Hash), Next(Other.Next), bHole(Other.bHole)
		{
			if (!bHole)
				new (&Value) Element(Other.Value);
		}
		FSlot(FSlot&& Other) : Hash(Other.Hash), Next(Other.Next), bHole(Other.bHole)
		{
			if (!bHole)
				new (&Value) Element(MoveTemp(Other.Value));
		}
		FSlot& operator=(FSlot&& Other)
		{
			this->~FSlot();
			return *new (this) FSlot(MoveTemp(Other));
		}
		~FSlot()
		{
			if (!bHole)
				Value.~Element();
		}
		void MakeHole()
		{
			bHole = true; // First, as the element's own belongings may look into the table while they go.
			Value.~Element();
		}
	};

	/** Most tables are small, and reading a few hashes in a row is faster than following links. */
	static constexpr int32 MaxScanned = 8;

	TArray<FSlot> Slots;
	TArray<int32> Buckets; // None in a small table; otherwise a power of two, and at least as many as there are slots.
	int32 Count = 0;

	int32& BucketOf(uint32 Hash) { return Buckets.GetData()[Hash & (Buckets.Num() - 1)]; }

	template <typename Key>
	int32 FindSlot(const Key& Wanted, uint32 Hash) const
	{
		if (Count == 0)
			return INDEX_NONE;
		const FSlot* First = Slots.GetData();
		if (Buckets.IsEmpty())
		{
			for (int32 Index = 0; Index < Slots.Num(); ++Index)
			{
				if (First[Index].Hash == Hash && !First[Index].bHole && KeyFunctions::Matches(First[Index].Value, Wanted))
					return Index;
			}
			return INDEX_NONE;
		}
		int32 Index = Buckets.GetData()[Hash & (Buckets.Num() - 1)];
		while (Index != INDEX_NONE)
		{
			const FSlot& Slot = First[Index];
			if (Slot.Hash == Hash && KeyFunctions::Matches(Slot.Value, Wanted))
				return Index;
			Index = Slot.Next;
		}
		return INDEX_NONE;
	}

	void Link(int32 Index)
	{
		int32& First = BucketOf(Slots[Index].Hash);
		Slots[Index].Next = First;
		First = Index;
	}

	void RemoveSlot(int32 Index)
	{
		if (!Buckets.IsEmpty())
		{
			int32* Link = &BucketOf(Slots[Index].Hash);
			while (*Link != Index)
				Link = &Slots[*Link].Next;
			*Link = Slots[Index].Next;
		}
		Slots[Index].MakeHole();
		--Count;
	}

	void Rebuild(int32 Room = 0)
	{
		Slots.RemoveAll([](const FSlot& Slot) { return Slot.bHole; });
		if (std::max(Room, Slots.Num()) < MaxScanned)
			return Buckets.Empty();
		int32 Wanted = 2 * MaxScanned;
		while (Wanted <= std::max(Room, Slots.Num() + Slots.Num() / 4))
			Wanted *= 2;
		Buckets.Init(INDEX_NONE, Wanted);
		Slots.Reserve(Wanted);
		for (int32 Index = 0; Index < Slots.Num(); ++Index)
			Link(Index);
	}
};
