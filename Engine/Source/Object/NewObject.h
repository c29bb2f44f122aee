#pragma once

#include "Object/Class.h"
#include "Object/Package.h"

/** Makes objects. Null for a missing or abstract class, with a line in the log. */
class FObjectFactory
{
public:
	static UObject* Make(UClass* Class, UObject* Outer, const FName& Name = NAME_None, EObjectFlags Flags = RF_NoFlags);
	/** Zeroed memory for an object. Its constructor must run next, for that fetches what is given here. */
	static void* Allocate(size_t Size, UClass* Class, UObject* Outer, const FName& Name, EObjectFlags Flags);
	static void Destroy(UObject* Object);

	/** For the reflection's own objects, which are made before there are classes and packages to belong to. */
	static void Adopt(UObject* Object, UClass* Class, UObject* Outer);

private:
	friend class UObject;

	/** What the object under construction begins with. */
	struct FHeader
	{
		const void* Memory = nullptr;
		UClass* Class = nullptr;
		UObject* Outer = nullptr;
		FName Name;
		EObjectFlags Flags = RF_NoFlags;
	};
	static FHeader Next;
};

template <typename T>
T* NewObject(UObject* Outer, const UClass* Class, const FName& Name = NAME_None, EObjectFlags Flags = RF_NoFlags)
{
	return static_cast<T*>(FObjectFactory::Make(const_cast<UClass*>(Class), Outer, Name, Flags));
}

template <typename T>
T* NewObject(UObject* Outer = nullptr)
{
	return NewObject<T>(Outer, T::StaticClass());
}

template <typename T>
T* NewObject(UObject* Outer, const FName& Name, EObjectFlags Flags = RF_NoFlags)
{
	return NewObject<T>(Outer, T::StaticClass(), Name, Flags);
}

/** The object whose values new ones start with. It isn't for changing. */
template <typename T>
const T* GetDefault()
{
	return T::StaticClass()->template GetDefaultObject<T>();
}

template <typename T>
const T* GetDefault(UClass* Class)
{
	return Class->GetDefaultObject<T>();
}

template <typename T>
T* GetMutableDefault()
{
	return T::StaticClass()->template GetDefaultObject<T>();
}
