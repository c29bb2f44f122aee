#pragma once

#include "Core/Hash.h"
#include "Object/Object.h"
#include "Object/ObjectArray.h"

/** Refers to an object without keeping it. Once the object is about to go, this reads as null. */
class FWeakObjectPtr
{
public:
	FWeakObjectPtr() = default;
	FWeakObjectPtr(std::nullptr_t) {}
	FWeakObjectPtr(const UObject* Object)
	{
		if (Object)
		{
			Index = static_cast<int32>(Object->GetUniqueID());
			Serial = GObjects[Index].Serial;
		}
	}

	UObject* Get() const
	{
		UObject* Object = GObjects.Find(Index, Serial);
		return ::IsValid(Object) ? Object : nullptr;
	}
	bool IsValid() const { return Get() != nullptr; }
	/** There was an object, and it has gone. */
	bool IsStale() const { return Serial != 0 && !IsValid(); }
	/** There never was an object, unlike for one that has gone. */
	bool IsExplicitlyNull() const { return Serial == 0; }
	void Reset() { *this = FWeakObjectPtr(); }

	bool operator==(const FWeakObjectPtr& Other) const { return Get() == Other.Get(); }
	friend uint32 GetTypeHash(const FWeakObjectPtr& Pointer)
	{
		return HashCombine(GetTypeHash(Pointer.Index), GetTypeHash(Pointer.Serial));
	}

private:
	int32 Index = 0;
	int32 Serial = 0;
};

template <typename T = UObject>
class TWeakObjectPtr : public FWeakObjectPtr
{
public:
	TWeakObjectPtr() = default;
	TWeakObjectPtr(std::nullptr_t) {}
	TWeakObjectPtr(T* Object) : FWeakObjectPtr(reinterpret_cast<const UObject*>(Object)) {}
	template <typename Other>
		requires std::is_convertible_v<Other*, T*> TWeakObjectPtr(const TWeakObjectPtr<Other>& Pointer)
			: FWeakObjectPtr(Pointer)
		{
		}

		// The class may only be declared here. Objects begin with their UObject, so the address is the same.
		T* Get() const
		{
			return reinterpret_cast<T*>(FWeakObjectPtr::Get());
		}
		T* operator->() const
		{
			check(IsValid());
			return Get();
		}
		T& operator*() const
		{
			return *operator->();
		}
		explicit operator bool() const
		{
			return IsValid();
		}

		template <typename Other>
		bool operator==(const TWeakObjectPtr<Other>& Pointer) const
		{
			return FWeakObjectPtr::operator==(Pointer);
		}
		bool operator==(const UObject* Object) const
		{
			return FWeakObjectPtr::Get() == Object;
		}
		bool operator==(std::nullptr_t) const
		{
			return !IsValid();
		}
};

template <typename T>
TWeakObjectPtr<T> MakeWeakObjectPtr(T* Object)
{
	return Object;
}
