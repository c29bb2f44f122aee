/*
 * Makes the objects that describe C++ classes, structs and enums, and finds them by tag or by
 * name. FReflectedModule only notes down how to get each type; a lookup calls the noted Get, which
 * hands back the type's object. A registration's Make stores its pointer before it asks for the
 * super or describes members, so a type that refers to itself meets the same object.
 */
#include "Object/Reflection.h"

#include "Core/Forever.h"
#include "Object/AllTypes.h"
#include "Object/TypeRegistry.h"

static UPackage* ScriptPackage(const TCHAR* Module)
{
	return UPackage::FindOrCreate(FString(TEXT("/Script/")) + Module);
}

UClass* FClassRegistration::Make()
{
	// UClass is an object of itself, so the pointer must be in place before anybody asks for a class.
	Class = new (FObjectFactory::Allocate(sizeof(UClass), nullptr, nullptr, FName(Name + 1), RF_NoFlags)) UClass;
	UClass* Super = GetSuper ? GetSuper() : nullptr;
	Class->SetSuperStruct(Super);
	Class->ClassFlags = Flags;
	// Without a config name of its own a class takes its super's, so the super must be made first.
	Class->ConfigName = Config ? FName(Config) : Super ? Super->ConfigName : NAME_None;
	Class->Constructor = Construct;
	Class->Size = Size;
	FObjectFactory::Adopt(Class, UClass::StaticClass(), ScriptPackage(Module));
	Describe(*Class);
	return Class;
}

UScriptStruct* FStructRegistration::Make()
{
	Struct = static_cast<UScriptStruct*>(
		FObjectFactory::Make(UScriptStruct::StaticClass(), ScriptPackage(Module), FName(Name + 1)));
	Struct->AddToRoot();
	Struct->SetSuperStruct(GetSuper ? GetSuper() : nullptr);
	Struct->Operations = Operations;
	Describe(*Struct);
	return Struct;
}

UEnum* NewEnum(const TCHAR* Module, const TCHAR* Name, std::initializer_list<UEnum::FEntry> Entries)
{
	UEnum* Enum = NewObject<UEnum>(ScriptPackage(Module), FName(Name));
	Enum->AddToRoot();
	Enum->SetEntries(Entries);
	return Enum;
}

namespace
{

struct FTypeRegistry
{
	TMap<const FTypeTag*, const FReflectedType*> ByTag;
	TMap<FName, const FReflectedType*> ByName;

	/** Filled before main begins. */
	static FTypeRegistry& Get()
	{
		// A static inside the function is made on first use, whichever file's static objects are
		// constructed first.
		static auto& Registry = MakeForever<FTypeRegistry>();
		return Registry;
	}
};

}

FReflectedModule::FReflectedModule(std::initializer_list<FReflectedType> Types)
{
	FTypeRegistry& Registry = FTypeRegistry::Get();
	for (const FReflectedType& Type : Types)
	{
		// The list's array ends with the constructor call, and the maps hold pointers, so each
		// entry is copied.
		const FReflectedType* Kept = new FReflectedType(Type);
		Registry.ByTag.Add(Type.Tag, Kept);
		// "FVector" is found as "FVector" and as "Vector".
		Registry.ByName.Add(Type.Name, Kept);
		// Enums have no prefix letter that could be left out.
		if (Type.Name[0] != 'E')
			Registry.ByName.Add(Type.Name + 1, Kept);
	}
}

UObject* FindReflectedType(const FTypeTag* Tag)
{
	const FReflectedType* Type = FTypeRegistry::Get().ByTag.FindRef(Tag);
	return Type ? Type->Get() : nullptr;
}

UObject* FindReflectedType(const FString& Name)
{
	const FReflectedType* Type = FTypeRegistry::Get().ByName.FindRef(FName(Name));
	return Type ? Type->Get() : nullptr;
}

TArray<UClass*> GetDerivedClasses(const UClass* Base)
{
	TArray<UClass*> Classes;
	// Goes by tag, because ByName can hold the same type twice.
	for (const auto& [Tag, Type] : FTypeRegistry::Get().ByTag)
	{
		UClass* Class = Cast<UClass>(Type->Get());
		if (Class && Class->IsChildOf(Base))
			Classes.Add(Class);
	}
	return Classes;
}
