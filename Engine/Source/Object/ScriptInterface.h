/*
 * Pairs an object with the address of its interface part, which can differ from the object's own
 * address. The template finds both by casting, and the base keeps them in step.
 */
#pragma once

#include "Object/Cast.h"

/** An object with an interface, kept alive like any other reference when it is a UPROPERTY. */
class FScriptInterface
{
public:
	UObject* GetObject() const { return Object; }
	/* Clearing Object alone is enough to make this null. */
	void* GetInterface() const { return Object ? Interface : nullptr; }
	void Set(UObject* NewObject, void* NewInterface)
	{
		/* An object without the interface isn't kept at all: both pointers end up null. */
		Object = NewInterface ? NewObject : nullptr;
		Interface = NewInterface;
	}
	explicit operator bool() const { return Object != nullptr; }
	bool operator==(const FScriptInterface& Other) const { return Object == Other.Object; }

private:
	friend class FInterfaceProperty;

	UObject* Object = nullptr;
	void* Interface = nullptr;
};

template <typename T>
class TScriptInterface : public FScriptInterface
{
public:
	TScriptInterface() = default;
	TScriptInterface(std::nullptr_t) {}
	template <typename From>
	TScriptInterface(From* Object)
	{
		Set(Cast<UObject>(Object), Cast<T>(Object));
	}

	T* GetInterface() const { return static_cast<T*>(FScriptInterface::GetInterface()); }
	T* operator->() const { return GetInterface(); }
	T& operator*() const { return *GetInterface(); }
	bool operator==(const TScriptInterface& Other) const { return FScriptInterface::operator==(Other); }
	bool operator==(const UObject* Other) const { return GetObject() == Other; }
};
