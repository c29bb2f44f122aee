#pragma once

#include "Object/GarbageCollection.h"

/** Keeps one object, from places the reflection doesn't see. Null once the object is marked as pending kill and
 * collected. */
template <typename T>
class TStrongObjectPtr : public FGCObject
{
public:
	TStrongObjectPtr(T* InObject = nullptr) : Object(InObject) {}

	T* Get() const { return Object; }
	T* operator->() const { return Object; }
	T& operator*() const { return *Object; }
	explicit operator bool() const { return IsValid(); }
	bool IsValid() const { return Object != nullptr; }
	void Reset(T* NewObject = nullptr) { Object = NewObject; }

	bool operator==(const TStrongObjectPtr& Other) const { return Object == Other.Object; }
	bool operator==(const T* Other) const { return Object == Other; }

	virtual void AddReferencedObjects(FReferenceCollector& Collector) override
	{
		Collector.AddReferencedObject(Object);
	}

private:
	T* Object;
};
