/*
 * Walks GObjects by index and stops only at wanted objects, so a fresh iterator already stands on
 * the first match or at the end.
 */
#pragma once

#include "Object/Class.h"
#include "Object/ObjectArray.h"

/** Walks all living objects of a class and its children, without the default objects. */
template <typename T>
class TObjectIterator
{
public:
	explicit TObjectIterator(const UClass* InClass = T::StaticClass()) : Class(InClass) { SkipOthers(); }

	explicit operator bool() const { return Index < GObjects.Num(); }
	T* operator*() const { return static_cast<T*>(GObjects[Index].Object); }
	T* operator->() const { return **this; }
	TObjectIterator& operator++()
	{
		/* Moves off the current object first, as SkipOthers stays on one that is wanted. */
		++Index;
		SkipOthers();
		return *this;
	}

private:
	const UClass* Class;
	int32 Index = 0;

	void SkipOthers()
	{
		while (Index < GObjects.Num() && !IsWanted(GObjects[Index].Object))
			++Index;
	}
	bool IsWanted(const UObject* Object) const
	{
		return IsValid(Object) && !Object->IsTemplate() && Object->IsA(Class);
	}
};
