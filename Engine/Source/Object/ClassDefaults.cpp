#include "Object/ClassDefaults.h"

#include "Core/Json/JsonFile.h"
#include "Core/Log.h"
#include "Object/AssetLoading.h"
#include "Object/PropertyJson.h"

DEFINE_LOG_CATEGORY_STATIC(LogContent, Log, All);

static void CopyDefaults(const TArray<const FProperty*>& Properties, UObject* Target, const UObject* Source)
{
	for (const FProperty* Property : Properties)
		Property->CopyValue(Property->ContainerPtrToValuePtr(Target), Property->ContainerPtrToValuePtr(Source));
}

void FClassDefaults::Apply(UClass& Class, UObject* Object)
{
	if (Object->HasAnyFlags(RF_ClassDefaultObject))
		ReadDefaults(Class, Object);
	else
		CopyDefaults(Class.FileDefaults, Object, Class.DefaultObject);
}

void FClassDefaults::ReadDefaults(UClass& Class, UObject* DefaultObject)
{
	UClass* Super = Class.GetSuperClass();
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
	if (Class.Content)
		return Import(*Class.Content->GetObjectField(TEXT("defaults")), Class.GetPathName());
	for (const FAssetFile& File : FAssetFiles::Find(TEXT("/Game/Classes/") + Class.GetName()))
		if (const TSharedPtr<FJsonObject> Values = File.Kind == TEXT("json") ? LoadJsonFile(File.File) : nullptr)
			Import(*Values, File.File);
}

UClass* FClassDefaults::MakeContentClass(
	UClass* Parent, const TSharedPtr<FJsonObject>& Content, UObject* Outer, const FName& Name)
{
	UClass* Class = NewObject<UClass>(Outer, Name);
	Class->AddToRoot();
	Class->SetSuperStruct(Parent);
	Class->ClassFlags = static_cast<EClassFlags>((Parent->ClassFlags & ~CLASS_Abstract) | CLASS_Content);
	Class->ConfigName = Parent->ConfigName;
	Class->Constructor = Parent->Constructor;
	Class->Size = Parent->Size;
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
