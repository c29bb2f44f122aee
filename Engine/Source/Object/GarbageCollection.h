#pragma once

#include "Object/ReferenceCollector.h"

/** Destroys every object that neither a root nor a reflected reference leads to. Runs between frames. */
void CollectGarbage();

/** Keeps objects for something that isn't an object itself. */
class FGCObject
{
public:
	FGCObject();
	FGCObject(const FGCObject&) : FGCObject() {}
	FGCObject& operator=(const FGCObject&) { return *this; }
	virtual ~FGCObject();

	virtual void AddReferencedObjects(FReferenceCollector& Collector) = 0;

private:
	friend class FGarbageCollector;

	static FGCObject* First;
	FGCObject* Previous = nullptr;
	FGCObject* Next;
};
