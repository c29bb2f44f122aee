/*
 * Hands each object the lowest free index in one growing array, and frees it again with a raised
 * serial, so that old pairs of index and serial no longer match.
 */
#include "Object/ObjectArray.h"

#include "Object/Object.h"

constinit FObjectArray GObjects;

FObjectArray::FItem& FObjectArray::ItemOf(const UObject* Object)
{
	return Items[Object->InternalIndex];
}

void FObjectArray::Add(UObject* Object)
{
	while (FirstFree < Count && Items[FirstFree].Object)
		++FirstFree;
	if (FirstFree == Capacity)
		Grow();
	Object->InternalIndex = FirstFree++;
	Count = std::max(Count, FirstFree);
	++Made;
	ItemOf(Object).Object = Object;
}

void FObjectArray::Remove(UObject* Object)
{
	FItem& Item = ItemOf(Object);
	Item = {nullptr, Item.Serial + 1};
	// Going back to a lower free place keeps every place before FirstFree taken.
	FirstFree = std::min(FirstFree, Object->InternalIndex);
}

void FObjectArray::Grow()
{
	const int32 Wanted = std::max(1024, Capacity * 2);
	FItem* Larger = new FItem[Wanted];
	std::copy(Items, Items + Count, Larger);
	delete[] Items;
	Items = Larger;
	Capacity = Wanted;
}
