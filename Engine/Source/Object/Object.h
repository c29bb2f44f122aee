#pragma once

#include "Core/Name.h"
#include "Object/ObjectMacros.h"
#include "Object.generated.h"

class FReferenceCollector;
class UClass;
class UFunction;
class UPackage;
class UWorld;

/**
 * What every class of the game derives from. NewObject makes one; the garbage collector takes it away once nothing
 * that is reflected refers to it. Its memory is zeroed before the constructor, so members start at 0.
 */
UCLASS(Abstract)
class UObject
{
	GENERATED_BODY()

public:
	UObject();
	UObject(const UObject&) = delete;
	UObject& operator=(const UObject&) = delete;
	virtual ~UObject();

	UClass* GetClass() const { return ClassPrivate; }
	UObject* GetOuter() const { return OuterPrivate; }
	UPackage* GetOutermost() const;
	UObject* GetTypedOuter(const UClass* Wanted) const;
	template <typename T>
	T* GetTypedOuter() const
	{
		return static_cast<T*>(GetTypedOuter(T::StaticClass()));
	}
	bool IsIn(const UObject* Other) const;

	FName GetFName() const;
	FString GetName() const { return GetFName().ToString(); }
	/** From the outermost package down: "/Game/Maps/Gym.Gym:Ring". */
	FString GetPathName() const;
	/** The class, a blank and the path. */
	FString GetFullName() const;
	void Rename(const TCHAR* NewName = nullptr, UObject* NewOuter = nullptr);
	/** A number no other living object has. */
	uint32 GetUniqueID() const { return static_cast<uint32>(InternalIndex); }

	bool IsA(const UClass* Wanted) const;
	template <typename T>
	bool IsA() const
	{
		return IsA(T::StaticClass());
	}

	bool HasAnyFlags(EObjectFlags Wanted) const { return (ObjectFlags & Wanted) != 0; }
	void SetFlags(EObjectFlags Added) { ObjectFlags = ObjectFlags | Added; }
	void ClearFlags(EObjectFlags Removed)
	{
		ObjectFlags = static_cast<EObjectFlags>(ObjectFlags & ~static_cast<uint32>(Removed));
	}
	bool IsTemplate() const { return HasAnyFlags(RF_ClassDefaultObject); }

	/** Keeps the object until RemoveFromRoot, whoever refers to it. */
	void AddToRoot();
	void RemoveFromRoot();
	bool IsRooted() const;

	/** The next collection clears all references to this object and destroys it. */
	void MarkPendingKill() { SetFlags(RF_PendingKill); }
	bool IsPendingKill() const { return HasAnyFlags(RF_PendingKill); }
	bool IsUnreachable() const { return HasAnyFlags(RF_Unreachable); }
	/** Runs BeginDestroy, unless it ran already. */
	bool ConditionalBeginDestroy();

	/** Runs after the constructor, when default values from content and configuration are in place. */
	virtual void PostInitProperties() {}
	/** Runs once before the object goes; whatever it refers to can still be read. */
	virtual void BeginDestroy() {}
	/** For references the reflection can't see. */
	virtual void AddReferencedObjects(FReferenceCollector& Collector) {}
	/** The world this object lives in: its outer's, unless a class knows better. */
	virtual UWorld* GetWorld() const;

	/** A part that is made with its owner, in the owner's constructor. */
	template <typename T>
	T* CreateDefaultSubobject(const FName& SubobjectName, bool bTransient = false)
	{
		return static_cast<T*>(CreateDefaultSubobject(SubobjectName, T::StaticClass()));
	}
	UObject* CreateDefaultSubobject(const FName& SubobjectName, UClass* SubobjectClass);
	UObject* GetDefaultSubobjectByName(const FName& SubobjectName) const;

	UFunction* FindFunction(const FName& FunctionName) const;
	/**
	 * Runs an Exec function from a typed line: its name, then its arguments. A last argument of text takes the rest of
	 * the line. False when this object has no such function.
	 */
	bool CallFunctionByNameWithArguments(const TCHAR* Command);

private:
	friend class FObjectFactory;
	friend class FObjectArray;
	friend class FGarbageCollector;

	UClass* ClassPrivate;
	UObject* OuterPrivate;
	mutable FName NamePrivate;
	EObjectFlags ObjectFlags;
	int32 InternalIndex;
};

/** False for null and for an object that is about to go. */
inline bool IsValid(const UObject* Object)
{
	return Object && !Object->HasAnyFlags(RF_Invalid);
}
