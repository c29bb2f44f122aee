/*
 * Gives objects the default values that come from files. A default object starts with its parent's
 * values, then takes either the "defaults" of its content file or, for a native class, the JSON
 * files and after them the configuration, so a later source overrides an earlier one. The
 * properties set on the way are noted in the class's FileDefaults, and other objects merely copy
 * those from the default object. Classes made of content files are also built here.
 */
#include "Object/ClassDefaults.h"

#include "Core/Config/ConfigCache.h"
#include "Core/Json/JsonFile.h"
#include "Core/Log.h"
#include "Object/AssetLoading.h"
#include "Object/PropertyJson.h"
#include "Object/PropertyKinds.h"
#include "Object/TemporaryValue.h"

DEFINE_LOG_CATEGORY_STATIC(LogContent, Log, All);

static void CopyDefaults(const TArray<const FProperty*>& Properties, UObject* Target, const UObject* Source)
{
	for (const FProperty* Property : Properties)
		Property->CopyValue(Property->ContainerPtrToValuePtr(Target), Property->ContainerPtrToValuePtr(Source));
}

// Class.DefaultObject is read as it stands and not made on demand, so it must exist before another
// object of the class copies from it.
void FClassDefaults::Apply(UClass& Class, UObject* Object)
{
	if (Object->HasAnyFlags(RF_ClassDefaultObject))
		ReadDefaults(Class, Object);
	else
		CopyDefaults(Class.FileDefaults, Object, Class.DefaultObject);
}

/** A list has one line for each of its elements. */
static bool ImportLines(const FProperty& Property, const TArray<FString>& Lines, void* Value)
{
	const FArrayProperty* List = CastField<FArrayProperty>(&Property);
	// For a single value the last line wins. The caller makes sure that there is one.
	if (!List)
		return Property.ImportText(Lines.Last(), Value);

	// The elements are read into a temporary list and copied over once all of them fit, so a bad
	// line leaves the old value whole. Lines "3" and "5" make a list of two that replaces the
	// former one.
	const FTemporaryValue Read(Property);
	List->SetNum(Read.Get(), Lines.Num());
	for (int32 Index = 0; Index < Lines.Num(); ++Index)
		if (!List->GetInner()->ImportText(Lines[Index], List->GetElement(Read.Get(), Index)))
			return false;
	Property.CopyValue(Value, Read.Get());
	return true;
}

static bool IsConfigured(const UClass& Class, const FProperty& Property)
{
	if (Property.HasAnyPropertyFlags(CPF_Config))
		return true;
	// A global one is set for the class that declares it, and the children follow.
	const UClass* Super = Class.GetSuperClass();
	// If the parent has the property too, this class merely inherits it, and a value in its own
	// section is passed over.
	return Property.HasAnyPropertyFlags(CPF_GlobalConfig) && !(Super && Super->GetProperties().Contains(&Property));
}

/** The section bears the path of the class: `[/Script/Pugnar2.PG2Shop]`. */
static void ReadConfig(const UClass& Class, UObject* DefaultObject, TArray<const FProperty*>& OutChanged)
{
	const FString File = Class.GetConfigName().ToString();
	const FString Section = Class.GetPathName();
	const FConfigSection* Values = Class.GetConfigName().IsNone() ? nullptr : GConfig->GetSection(*Section, File);
	// Without a section Values is null, and the empty list keeps the loop from using it.
	for (const FProperty* Property : Values ? Class.GetProperties() : TArray<FProperty*>())
	{
		const TArray<FString>* Lines = Values->Find(Property->GetName());
		if (!Lines || Lines->IsEmpty() || !IsConfigured(Class, *Property))
			continue;
		if (ImportLines(*Property, *Lines, Property->ContainerPtrToValuePtr(DefaultObject)))
			OutChanged.AddUnique(Property);
		else
			PG_LOG(LogContent, Error, TEXT("%s.ini: [%s] %s: \"%s\" doesn't fit."), *File, *Section,
				*Property->GetName(), *Lines->Last());
	}
}

void FClassDefaults::ReadDefaults(UClass& Class, UObject* DefaultObject)
{
	UClass* Super = Class.GetSuperClass();
	// The parent's default object comes first, because Super->FileDefaults is filled while that
	// object reads its values.
	if (const UObject* Inherited = Super ? Super->GetDefaultObject() : nullptr)
	{
		Class.FileDefaults = Super->FileDefaults;
		CopyDefaults(Super->FileDefaults, DefaultObject, Inherited);
	}

	const auto Import = [&](const FJsonObject& Values, const FString& Source)
	{
		for (const FProperty* Property : ImportProperties(Class, DefaultObject, Values, Source))
			Class.FileDefaults.AddUnique(Property);
	};
	// A content class ends here: what its parent got from JSON files or the configuration has
	// already arrived with the copied defaults.
	if (Class.Content)
		return Import(*Class.Content->GetObjectField(TEXT("defaults")), Class.GetPathName());
	for (const FAssetFile& File : FAssetFiles::Find(TEXT("/Game/Classes/") + Class.GetName()))
		if (const TSharedPtr<FJsonObject> Values = File.Kind == TEXT("json") ? LoadJsonFile(File.File) : nullptr)
			Import(*Values, File.File);
	ReadConfig(Class, DefaultObject, Class.FileDefaults);
}

UClass* FClassDefaults::MakeContentClass(
	UClass* Parent, const TSharedPtr<FJsonObject>& Content, UObject* Outer, const FName& Name)
{
	UClass* Class = NewObject<UClass>(Outer, Name);
	Class->AddToRoot();
	Class->SetSuperStruct(Parent);
	// An abstract parent can have a content child that isn't abstract. The other flags pass on.
	Class->ClassFlags = static_cast<EClassFlags>((Parent->ClassFlags & ~CLASS_Abstract) | CLASS_Content);
	Class->ConfigName = Parent->ConfigName;
	// Constructor and size can be shared because a content file adds no C++ members. If the parent
	// has no constructor, this class has no default object either.
	Class->Constructor = Parent->Constructor;
	Class->Size = Parent->Size;
	// Has to be set before the default object is made, or ReadDefaults would treat this as a
	// native class.
	Class->Content = Content;
	return Class;
}

static UObject* LoadContentClass(const FAssetFile& File, UPackage* Package, const FName& Name)
{
	const TSharedPtr<FJsonObject> Content = LoadJsonFile(File.File);
	if (!Content)
		return nullptr;
	const FString ParentName = Content->GetStringField(TEXT("parent"));
	if (UClass* Parent = StaticLoadClass(UObject::StaticClass(), nullptr, *ParentName))
		return FClassDefaults::MakeContentClass(Parent, Content, Package, Name);
	PG_LOG(LogContent, Error, TEXT("%s: parent: there is no class \"%s\"."), *File.File, *ParentName);
	return nullptr;
}

static const FAssetKind ContentClasses(TEXT("class.json"), &LoadContentClass);
