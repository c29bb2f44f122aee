/*
 * Answers questions about a class at run time. Lookups climb from the class through its parents
 * and stop at the first match, so a child's entry hides its parent's and nothing has to be copied
 * down. The default object is made when somebody first asks for it, then kept.
 */
#include "Object/Class.h"

#include "Object/Function.h"
#include "Object/NewObject.h"

UObject* UClass::GetDefaultObject()
{
	if (!DefaultObject && Constructor)
	{
		DefaultObject =
			FObjectFactory::Make(this, GetOuter(), FName(TEXT("Default__") + GetName()), RF_ClassDefaultObject);
		DefaultObject->AddToRoot();
	}
	return DefaultObject;
}

bool UClass::ImplementsInterface(const UClass* Interface) const
{
	for (const UClass* Class = this; Class; Class = Class->GetSuperClass())
		if (Class->Interfaces.ContainsByPredicate([&](const FInterface& Entry) { return Entry.Class == Interface; }))
			return true;
	return false;
}

// The offset counts bytes from the start of the object, so Object must be of this class or a
// child.
void* UClass::GetInterfaceAddress(UObject* Object, const UClass* Interface) const
{
	for (const UClass* Class = this; Class; Class = Class->GetSuperClass())
		for (const FInterface& Entry : Class->Interfaces)
			if (Entry.Class == Interface)
				return reinterpret_cast<uint8*>(Object) + Entry.Offset;
	return nullptr;
}

UFunction* UClass::FindFunctionByName(const FName& FunctionName) const
{
	for (const UClass* Class = this; Class; Class = Class->GetSuperClass())
		if (UFunction* const* Function = Class->Functions.Find(FunctionName))
			return *Function;
	return nullptr;
}

void UClass::AddInterface(UClass* Interface, size_t Offset)
{
	Interfaces.Add({Interface, Offset});
}

void UClass::AddFunction(UFunction* Function)
{
	// A name added twice to the same class keeps the later function.
	Functions.Add(Function->GetFName(), Function);
}
