#pragma once

#include "Object/ObjectMacros.h"

class UObject;

/** All living objects. A place is used again, but then has another serial number, which is how weak pointers notice. */
class FObjectArray
{
public:
	struct FItem
	{
		UObject* Object = nullptr;
		int32 Serial = 1;
		bool bRooted = false;
		bool bMarked = false;
	};

	void Add(UObject* Object);
	void Remove(UObject* Object);

	int32 Num() const { return Count; }
	/** How many objects there ever were. */
	uint64 GetNumMade() const { return Made; }
	/** Includes free places, which have no object. */
	FItem& operator[](int32 Index) { return Items[Index]; }
	FItem& ItemOf(const UObject* Object);

	/** Null when that object has gone. Zeroes stand for no object. */
	UObject* Find(int32 Index, int32 Serial) const
	{
		return Serial != 0 && Items[Index].Serial == Serial ? Items[Index].Object : nullptr;
	}

private:
	void Grow();

	FItem* Items = nullptr;
	uint64 Made = 0;
	int32 Count = 0;
	int32 Capacity = 0;
	/** No place before this one is free. */
	int32 FirstFree = 0;
};

/** Objects are made before main begins and read after it ends, so this has neither constructor nor destructor. */
extern constinit FObjectArray GObjects;
