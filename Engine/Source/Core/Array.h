#pragma once

#include "Core/CoreTypes.h"

#include <algorithm>
#include <initializer_list>
#include <memory>

/** A growing row of elements. Whole numbers of elements are `int32`; removing keeps the order unless the name says "Swap". */
template <typename T>
class TArray
{
public:
	using ElementType = T;

	TArray() = default;
	TArray(std::initializer_list<T> Elements) { Append(Elements.begin(), static_cast<int32>(Elements.size())); }
	TArray(const T* Elements, int32 Count) { Append(Elements, Count); }
	TArray(const TArray& Other) { Append(Other.Data, Other.Count); }
	TArray(TArray&& Other) noexcept { SwapWith(Other); }
	~TArray() { Release(); }

	TArray& operator=(const TArray& Other)
	{
		if (this != &Other)
		{
			Reset(Other.Count);
			Append(Other.Data, Other.Count);
		}
		return *this;
	}

	TArray& operator=(TArray&& Other) noexcept
	{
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
		TArray Larger;
		Larger.Reserve(Count < 4 ? 4 : Count + Count / 2 + 4);
		new (Larger.Data + Count) T(Forward<Arguments>(Values)...);
		Relocate(Data, Count, Larger.Data);
		Larger.Count = Count + 1;
		Count = 0;
		SwapWith(Larger);
		return Count - 1;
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
		check(Elements < Data || Elements >= Data + Count || Added == 0 || Count + Added <= Capacity);
		Reserve(Count + Added);
		std::uninitialized_copy_n(Elements, Added, Data + Count);
		Count += Added;
	}
	void Append(const TArray& Other)
	{
		Reserve(Count + Other.Count);
		Append(Other.Data, Other.Count);
	}
	void Append(TArray&& Other)
	{
		Reserve(Count + Other.Count);
		for (T& Element : Other)
			Emplace(MoveTemp(Element));
		Other.Reset();
	}
	void Append(std::initializer_list<T> Elements) { Append(Elements.begin(), static_cast<int32>(Elements.size())); }
	TArray& operator+=(const TArray& Other)
	{
		Append(Other);
		return *this;
	}

	T Pop(bool bAllowShrinking = true)
	{
		T Taken = MoveTemp(Last());
		RemoveAt(Count - 1);
		return Taken;
	}

	void RemoveAt(int32 Index, int32 Removed = 1, bool bAllowShrinking = true)
	{
		check(Index >= 0 && Removed >= 0 && Index + Removed <= Count);
		if (Removed == 0)
			return; // Elements moved onto themselves would be lost.
		std::move(Data + Index + Removed, Data + Count, Data + Index);
		std::destroy(Data + Count - Removed, Data + Count);
		Count -= Removed;
	}
	void RemoveAtSwap(int32 Index)
	{
		check(IsValidIndex(Index));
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
		const int32 Left = static_cast<int32>(std::remove_if(begin(), end(), ShouldGo) - begin());
		const int32 Removed = Count - Left;
		RemoveAt(Left, Removed);
		return Removed;
	}

	/** Removes all elements and keeps their room. */
	void Reset(int32 Room = 0)
	{
		std::destroy(Data, Data + Count);
		Count = 0;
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
		if (Room <= Capacity)
			return;
		T* Larger = std::allocator<T>().allocate(static_cast<size_t>(Room));
		if (Data)
			Relocate(Data, Count, Larger);
		FreeMemory();
		Data = Larger;
		Capacity = Room;
	}
	void Shrink()
	{
		if (Count == Capacity)
			return;
		TArray Exact;
		Exact.Reserve(Count);
		Exact.Append(MoveTemp(*this));
		SwapWith(Exact);
	}

	void SetNum(int32 Wanted, bool bAllowShrinking = true)
	{
		check(Wanted >= 0);
		if (Wanted <= Count)
			return RemoveAt(Wanted, Count - Wanted);
		GrowFor(Wanted);
		std::uninitialized_value_construct(Data + Count, Data + Wanted);
		Count = Wanted;
	}
	void SetNumZeroed(int32 Wanted, bool bAllowShrinking = true) { SetNum(Wanted); }
	void SetNumUninitialized(int32 Wanted, bool bAllowShrinking = true) { SetNum(Wanted); }
	void Init(const T& Element, int32 Wanted)
	{
		const T Value = Element;
		Reset(Wanted);
		for (int32 Index = 0; Index < Wanted; ++Index)
			Emplace(Value);
	}

	template <typename Key>
	int32 Find(const Key& Element) const
	{
		return IndexOfByPredicate([&Element](const T& Other) { return Other == Element; });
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
		return const_cast<TArray*>(this)->FindByKey(Element);
	}
	template <typename Predicate>
	int32 IndexOfByPredicate(const Predicate& Matches) const
	{
		const T* Found = std::find_if(begin(), end(), Matches);
		return Found == end() ? INDEX_NONE : static_cast<int32>(Found - begin());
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

	bool operator==(const TArray& Other) const { return std::equal(begin(), end(), Other.begin(), Other.end()); }

	T* begin() { return Data; }
	T* end() { return Data + Count; }
	const T* begin() const { return Data; }
	const T* end() const { return Data + Count; }

private:
	T* Data = nullptr;
	int32 Count = 0;
	int32 Capacity = 0;

	static void Relocate(T* From, int32 Count, T* To)
	{
		std::uninitialized_move_n(From, Count, To);
		std::destroy_n(From, Count);
	}

	void FreeMemory()
	{
		if (Data)
			std::allocator<T>().deallocate(Data, static_cast<size_t>(Capacity));
	}

	void GrowFor(int32 Wanted)
	{
		if (Wanted > Capacity)
			Reserve(std::max(Wanted, Count + Count / 2));
	}

	void Release()
	{
		std::destroy(Data, Data + Count);
		FreeMemory();
		Data = nullptr;
		Count = Capacity = 0;
	}

	void SwapWith(TArray& Other) noexcept
	{
		std::swap(Data, Other.Data);
		std::swap(Count, Other.Count);
		std::swap(Capacity, Other.Capacity);
	}

	int32 MoveLastTo(int32 Index)
	{
		check(IsValidIndex(Index));
		std::rotate(Data + Index, Data + Count - 1, Data + Count);
		return Index;
	}
};

template <typename T>
T* GetData(TArray<T>& Array)
{
	return Array.GetData();
}
