/*
 * Makes and destroys objects. Allocate leaves class, outer, name and flags in the static Next, and
 * the constructor of UObject picks them up from there. Since there is only one Next, no other
 * object may be made between these two steps.
 */
#include "Object/NewObject.h"

#include "Core/Log.h"
#include "Object/ClassDefaults.h"
#include "Object/ObjectArray.h"

#include <cstdlib>

DEFINE_LOG_CATEGORY_STATIC(LogObject, Log, All);

constinit FObjectFactory::FHeader FObjectFactory::Next;

void* FObjectFactory::Allocate(size_t Size, UClass* Class, UObject* Outer, const FName& Name, EObjectFlags Flags)
{
	void* Memory = std::calloc(1, Size);
	Next = {Memory, Class, Outer, Name, Flags};
	return Memory;
}

UObject* FObjectFactory::Make(UClass* Class, UObject* Outer, const FName& Name, EObjectFlags Flags)
{
	const bool bDefault = (Flags & RF_ClassDefaultObject) != 0;
	// An abstract class still gets its default object, but no others.
	if (!Class || !Class->Constructor || (Class->HasAnyClassFlags(CLASS_Abstract) && !bDefault))
	{
		PG_LOG(LogObject, Error, TEXT("No object can be made of %s."),
			Class ? *("the abstract class " + Class->GetName()) : TEXT("a missing class"));
		return nullptr;
	}
	// Only default objects and packages may go without an outer.
	if (!Outer && !bDefault && Class != UPackage::StaticClass())
		Outer = GetTransientPackage();

	// The default object comes first, so a constructor that leaves its object somewhere leaves the real one last.
	if (!bDefault)
		Class->GetDefaultObject();
	UObject* Object = static_cast<UObject*>(Allocate(Class->Size, Class, Outer, Name, Flags));
	Class->Constructor(Object);
	// Runs after the constructor, whose values it may replace, and before PostInitProperties,
	// which can rely on the final ones.
	FClassDefaults::Apply(*Class, Object);
	Object->PostInitProperties();
	return Object;
}

void FObjectFactory::Adopt(UObject* Object, UClass* Class, UObject* Outer)
{
	Object->ClassPrivate = Class;
	Object->OuterPrivate = Outer;
	// Rooted, so a collection keeps them without any reference to them.
	Object->AddToRoot();
}

void FObjectFactory::Destroy(UObject* Object)
{
	// Leaves the array while the object can still be read. The memory came from calloc, hence the
	// explicit destructor and free instead of delete.
	GObjects.Remove(Object);
	Object->~UObject();
	std::free(Object);
}
