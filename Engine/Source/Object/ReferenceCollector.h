#pragma once

#include "Core/Map.h"
#include "Core/Set.h"
#include "Object/Object.h"

/** Told of every reference while the garbage collector looks for objects still in use. It clears those to dying
 * objects. */
class FReferenceCollector
{
public:
	template <typename T>
	void AddReferencedObject(T*& Object)
	{
		Visit(reinterpret_cast<UObject*&>(Object));
	}

	template <typename T>
	void AddReferencedObjects(TArray<T*>& Objects)
	{
		for (T*& Object : Objects)
			AddReferencedObject(Object);
	}

	template <typename Key, typename T>
	void AddReferencedObjects(TMap<Key, T*>& Objects)
	{
		for (auto& Pair : Objects)
			AddReferencedObject(Pair.Value);
	}

private:
	friend class FGarbageCollector;

	void Visit(UObject*& Object);
	/** For references that can't be cleared, such as an outer. */
	void Keep(UObject* Object);

	TArray<UObject*> Pending;
};
