/*
 * Keeps elements side by side in one block, where the first `Count` places hold living objects and
 * the rest, up to `Capacity`, is bare memory. Adding constructs in that spare room; once it runs
 * out, all elements move to a larger block, which ends every pointer, reference and iterator into
 * the old one. Removing closes the gap by moving later elements down, then destroys the tail and
 * keeps the block. Copies duplicate the elements, while moves only exchange the three fields.
 */
#pragma once

#include "Core/CoreTypes.h"

#include <algorithm>
#include <initializer_list>
#include <memory>

/**
 * A growing row of elements. Whole numbers of elements are `int32`; removing keeps the order unless the name says "Swap".
 * Written with plain loops, because every source compiles dozens of kinds: the library's vector takes three times as long.
 */
template <typename T>
class TArray
{
public:
	using ElementType = T;

	TArray() = default;
	TArray(std::initializer_list<T> Elements) { Append(Elements.begin(), static_cast<int32>(Elements.size())); }
	TArray(const T* Elements, int32 Count) { Append(Elements, Count); }
	TArray(const TArray& Other)
	{
		Reserve(Other.Count);
		Append(Other.Data, Other.Count);
	}
	TArray(TArray&& Other) noexcept { SwapWith(Other); }
	~TArray() { Release(); }

	TArray& operator=(const TArray& Other)
	{
		// Without this test, assigning an array to itself would destroy the elements before they
		// are copied.
		if (this != &Other)
		{
			Reset(Other.Count);
			Append(Other.Data, Other.Count);
		}
		return *this;
	}

	TArray& operator=(TArray&& Other) noexcept
	{
		// The old elements end up in `Taken` and die with it. Moving an array onto itself is
		// harmless: the content goes to `Taken` and comes straight back.
		TArray Taken(MoveTemp(Other));
		SwapWith(Taken);
		return *this;
	}

	int32 Num() const { return Count; }
	int32 Max() const { return Capacity; }
	bool IsEmpty() const { return Count == 0; }
	bool IsValidIndex(int32 Index) const { return Index >= 0 && Index < Count; }

	T* GetData() { return Data; }
	const T* GetData() const { return Data; }

	T& operator[](int32 Index)
	{
		check(IsValidIndex(Index));
		return Data[Index];
	}
	const T& operator[](int32 Index) const
	{
		check(IsValidIndex(Index));
		return Data[Index];
	}

	// Counts back from the end, so 0 is the last element. On an empty array the index is -1, which
	// the check refuses.
	T& Last(int32 FromEnd = 0) { return (*this)[Count - 1 - FromEnd]; }
	const T& Last(int32 FromEnd = 0) const { return (*this)[Count - 1 - FromEnd]; }
	T& Top() { return Last(); }
	const T& Top() const { return Last(); }

	int32 Add(const T& Element) { return Emplace(Element); }
	int32 Add(T&& Element) { return Emplace(MoveTemp(Element)); }
	T& Add_GetRef(const T& Element) { return Emplace_GetRef(Element); }
	T& Add_GetRef(T&& Element) { return Emplace_GetRef(MoveTemp(Element)); }
	void Push(const T& Element) { Emplace(Element); }
	void Push(T&& Element) { Emplace(MoveTemp(Element)); }
	T& AddDefaulted_GetRef() { return Emplace_GetRef(); }

	int32 AddDefaulted(int32 Added = 1)
	{
		const int32 First = Count;
		SetNum(Count + Added);
		return First;
	}
	// Adding defaulted elements already zeroes plain numbers, because `SetNum` value-constructs
	// them.
	int32 AddZeroed(int32 Added = 1) { return AddDefaulted(Added); }

	template <typename... Arguments>
	int32 Emplace(Arguments&&... Values)
	{
		if (Count < Capacity)
		{
			new (Data + Count) T(Forward<Arguments>(Values)...);
			return Count++;
		}
		// The new element may be made from one of ours, so it is made before the old place is given up.
		const int32 Room = RoomFor(Count + 4);
		// Added one by one from empty, elements get room for 4, 8, 12, 18 and then 27: the fixed
		// four leads at first, the extra half after eight.
		T* const Larger = Allocate(Room);
		new (Larger + Count) T(Forward<Arguments>(Values)...);
		// Changes the block and its capacity but not `Count`, which takes in the new element only
		// on the next line.
		MoveTo(Larger, Room);
		return Count++;
	}

	template <typename... Arguments>
	T& Emplace_GetRef(Arguments&&... Values)
	{
		Emplace(Forward<Arguments>(Values)...); // On its own, because it may move the data.
		return Last();
	}

	int32 AddUnique(const T& Element)
	{
		const int32 Found = Find(Element);
		return Found == INDEX_NONE ? Add(Element) : Found;
	}

	int32 Insert(const T& Element, int32 Index)
	{
		// Added at the end before anything shifts, so `Element` may be one of this array's own.
		// `Index` may equal the old count, which leaves the new element last.
		Add(Element);
		return MoveLastTo(Index);
	}
	int32 Insert(T&& Element, int32 Index)
	{
		Add(MoveTemp(Element));
		return MoveLastTo(Index);
	}

	void Append(const T* Elements, int32 Added)
	{
		// Elements of this very array are accepted only if they fit without growing, since growing
		// would free the block they are read from.
		check(Elements < Data || Elements >= Data + Count || Added == 0 || Count + Added <= Capacity);
		GrowFor(Count + Added);
		std::uninitialized_copy_n(Elements, Added, Data + Count);
		Count += Added;
	}
	void Append(const TArray& Other)
	{
		const int32 Added = Other.Count; // It may be this one.
		// Growing comes first so that, if `Other` is this array, its `Data` is read after the move
		// and the copy needs no further growth.
		GrowFor(Count + Added);
		Append(Other.Data, Added);
	}
	void Append(TArray&& Other)
	{
		GrowFor(Count + Other.Count);
		for (T& Element : Other)
			Emplace(MoveTemp(Element));
		// Elements that were moved from are still alive and have to be destroyed; the other array
		// keeps its room.
		Other.Reset();
	}
	void Append(std::initializer_list<T> Elements) { Append(Elements.begin(), static_cast<int32>(Elements.size())); }
	TArray& operator+=(const TArray& Other)
	{
		Append(Other);
		return *this;
	}

	T Pop()
	{
		T Taken = MoveTemp(Last());
		RemoveAt(Count - 1);
		return Taken;
	}

	void RemoveAt(int32 Index, int32 Removed = 1)
	{
		check(Index >= 0 && Removed >= 0 && Index + Removed <= Count);
		if (Removed == 0)
			return; // Elements moved onto themselves would be lost.
		// Removing 2 at index 1 from a, b, c, d, e moves d and e to places 1 and 2; places 3 and 4
		// are then destroyed.
		for (int32 Place = Index; Place + Removed < Count; ++Place)
			Data[Place] = MoveTemp(Data[Place + Removed]);
		DestroyFrom(Count - Removed);
	}
	void RemoveAtSwap(int32 Index)
	{
		check(IsValidIndex(Index));
		// The last element is not moved onto itself, which could lose its content. The final
		// `RemoveAt` has nothing to shift and just destroys it.
		if (Index != Count - 1)
			Data[Index] = MoveTemp(Data[Count - 1]);
		RemoveAt(Count - 1);
	}
	int32 RemoveSingle(const T& Element)
	{
		const int32 Found = Find(Element);
		if (Found == INDEX_NONE)
			return 0;
		RemoveAt(Found);
		return 1;
	}
	int32 Remove(const T& Element)
	{
		const T Wanted = Element; // The argument may be one of those that go.
		return RemoveAll([&Wanted](const T& Other) { return Other == Wanted; });
	}
	int32 RemoveSwap(const T& Element) { return Remove(Element); }

	template <typename Predicate>
	int32 RemoveAll(const Predicate& ShouldGo)
	{
		// The number kept so far, and so the next place to fill. With 3, 8, 5, 9 and a predicate
		// for "above 7", 3 stays, 5 moves to place 1, and the two places from `Left` on are
		// destroyed.
		int32 Left = 0;
		for (int32 Index = 0; Index < Count; ++Index)
		{
			if (ShouldGo(Data[Index]))
				continue;
			if (Left != Index)
				Data[Left] = MoveTemp(Data[Index]);
			++Left;
		}
		const int32 Removed = Count - Left;
		DestroyFrom(Left);
		return Removed;
	}

	/** Removes all elements and keeps their room. */
	void Reset(int32 Room = 0)
	{
		DestroyFrom(0);
		Reserve(Room);
	}
	/** Removes all elements and gives their room back. */
	void Empty(int32 Room = 0)
	{
		Release();
		Reserve(Room);
	}

	void Reserve(int32 Room)
	{
		// Only ever grows, and to exactly this room, without the spare half that `GrowFor` adds.
		if (Room > Capacity)
			MoveTo(Allocate(Room), Room);
	}
	void Shrink()
	{
		if (Count < Capacity)
			MoveTo(Allocate(Count), Count);
	}

	void SetNum(int32 Wanted)
	{
		check(Wanted >= 0);
		// Shrinking destroys the tail but keeps the room.
		if (Wanted <= Count)
			return RemoveAt(Wanted, Count - Wanted);
		GrowFor(Wanted);
		// Value construction sets plain numbers to zero and runs the default constructor of other
		// types. `SetNumZeroed` and `SetNumUninitialized` therefore give the same result as this
		// method.
		std::uninitialized_value_construct_n(Data + Count, Wanted - Count);
		Count = Wanted;
	}
	void SetNumZeroed(int32 Wanted) { SetNum(Wanted); }
	void SetNumUninitialized(int32 Wanted) { SetNum(Wanted); }
	void Init(const T& Element, int32 Wanted)
	{
		// Copied first, because `Element` may lie in this array, whose elements `Reset` destroys.
		const T Value = Element;
		Reset(Wanted);
		std::uninitialized_fill_n(Data, Wanted, Value);
		Count = Wanted;
	}

	// Compares by `==` from the front and returns the first match. The key may be of another type,
	// as long as an element can be compared with it.
	template <typename Key>
	int32 Find(const Key& Element) const
	{
		for (int32 Index = 0; Index < Count; ++Index)
		{
			if (Data[Index] == Element)
				return Index;
		}
		return INDEX_NONE;
	}
	template <typename Key>
	bool Find(const Key& Element, int32& OutIndex) const
	{
		OutIndex = Find(Element);
		return OutIndex != INDEX_NONE;
	}
	template <typename Key>
	int32 FindLast(const Key& Element) const
	{
		for (int32 Index = Count - 1; Index >= 0; --Index)
		{
			if (Data[Index] == Element)
				return Index;
		}
		return INDEX_NONE;
	}
	template <typename Key>
	bool Contains(const Key& Element) const
	{
		return Find(Element) != INDEX_NONE;
	}
	template <typename Key>
	int32 IndexOfByKey(const Key& Element) const
	{
		return Find(Element);
	}
	template <typename Key>
	T* FindByKey(const Key& Element)
	{
		const int32 Index = Find(Element);
		return Index == INDEX_NONE ? nullptr : Data + Index;
	}
	template <typename Key>
	const T* FindByKey(const Key& Element) const
	{
		// The cast only reuses the search above, which changes nothing; the result is const again.
		return const_cast<TArray*>(this)->FindByKey(Element);
	}
	template <typename Predicate>
	int32 IndexOfByPredicate(const Predicate& Matches) const
	{
		for (int32 Index = 0; Index < Count; ++Index)
		{
			if (Matches((*this)[Index]))
				return Index;
		}
		return INDEX_NONE;
	}
	template <typename Predicate>
	T* FindByPredicate(const Predicate& Matches)
	{
		const int32 Index = IndexOfByPredicate(Matches);
		return Index == INDEX_NONE ? nullptr : Data + Index;
	}
	template <typename Predicate>
	const T* FindByPredicate(const Predicate& Matches) const
	{
		return const_cast<TArray*>(this)->FindByPredicate(Matches);
	}
	template <typename Predicate>
	bool ContainsByPredicate(const Predicate& Matches) const
	{
		return IndexOfByPredicate(Matches) != INDEX_NONE;
	}
	template <typename Predicate>
	TArray FilterByPredicate(const Predicate& Matches) const
	{
		TArray Matching;
		for (const T& Element : *this)
		{
			if (Matches(Element))
				Matching.Add(Element);
		}
		return Matching;
	}

	/** Stable: equal elements keep their order. */
	void Sort() { std::stable_sort(begin(), end()); }
	template <typename Predicate>
	void Sort(const Predicate& IsBefore)
	{
		std::stable_sort(begin(), end(), IsBefore);
	}
	template <typename Predicate>
	void StableSort(const Predicate& IsBefore)
	{
		Sort(IsBefore);
	}

	void Swap(int32 A, int32 B) { ::Swap((*this)[A], (*this)[B]); }
	void SwapMemory(int32 A, int32 B) { Swap(A, B); }

	bool operator==(const TArray& Other) const
	{
		if (Count != Other.Count)
			return false;
		for (int32 Index = 0; Index < Count; ++Index)
		{
			if (!(Data[Index] == Other.Data[Index]))
				return false;
		}
		return true;
	}

	T* begin() { return Data; }
	T* end() { return Data + Count; }
	const T* begin() const { return Data; }
	const T* end() const { return Data + Count; }

private:
	// Owned by this array, and null until room is first needed. At all times 0 <= `Count` <=
	// `Capacity`.
	T* Data = nullptr;
	int32 Count = 0;
	int32 Capacity = 0;

	static T* Allocate(int32 Room)
	{
		// Plain `operator new` promises no more than this alignment, so a stricter type must fail
		// to compile.
		static_assert(alignof(T) <= __STDCPP_DEFAULT_NEW_ALIGNMENT__);
		return static_cast<T*>(::operator new(sizeof(T) * static_cast<size_t>(Room)));
	}

	// Takes over `NewData`, which needs room for at least `Count` elements, and frees the old
	// block.
	void MoveTo(T* NewData, int32 Room)
	{
		if constexpr (__is_trivially_copyable(T))
		{
			// With no elements `Data` may be null, which `memcpy` must not be given even for zero
			// bytes.
			if (Count > 0)
				std::memcpy(static_cast<void*>(NewData), Data, sizeof(T) * static_cast<size_t>(Count));
		}
		else
		{
			for (int32 Index = 0; Index < Count; ++Index)
			{
				// Each old object is destroyed right after its move, so the old block holds
				// nothing alive when it is freed.
				new (NewData + Index) T(MoveTemp(Data[Index]));
				Data[Index].~T();
			}
		}
		::operator delete(static_cast<void*>(Data));
		Data = NewData;
		Capacity = Room;
	}

	// Growing by half keeps repeated adding cheap: with 100 elements, a wish for 101 gives 150,
	// and a wish for 400 gives 400.
	int32 RoomFor(int32 Wanted) const { return std::max(Wanted, Count + Count / 2); }
	void GrowFor(int32 Wanted)
	{
		if (Wanted > Capacity)
			Reserve(RoomFor(Wanted));
	}

	void DestroyFrom(int32 First)
	{
		// Trivially copyable types have destructors that do nothing, so lowering the count is
		// enough.
		if constexpr (!__is_trivially_copyable(T))
		{
			for (int32 Index = First; Index < Count; ++Index)
				Data[Index].~T();
		}
		Count = First;
	}

	void Release()
	{
		DestroyFrom(0);
		::operator delete(static_cast<void*>(Data));
		Data = nullptr;
		Capacity = 0;
	}

	void SwapWith(TArray& Other) noexcept
	{
		::Swap(Data, Other.Data);
		::Swap(Count, Other.Count);
		::Swap(Capacity, Other.Capacity);
	}

	int32 MoveLastTo(int32 Index)
	{
		check(IsValidIndex(Index));
		// Taken out first, since the loop's first step overwrites the last place. To bring d in a,
		// b, c, d to index 1, c and b each move up one, then d fills the gap.
		T Moved = MoveTemp(Last());
		for (int32 Place = Count - 1; Place > Index; --Place)
			Data[Place] = MoveTemp(Data[Place - 1]);
		Data[Index] = MoveTemp(Moved);
		return Index;
	}
};

template <typename T>
T* GetData(TArray<T>& Array)
{
	return Array.GetData();
}
