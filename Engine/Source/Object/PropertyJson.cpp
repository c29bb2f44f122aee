/*
 * Reads JSON into reflected properties, each kind taking the JSON forms that suit it. MakeObject
 * picks the class, makes the object and hands the remaining fields to ImportProperties, which
 * calls ImportJson for each property it finds; an object property may call MakeObject again for a
 * nested object. Structs and containers are read into a temporary value first, so a failure inside
 * leaves the target as it was. The text of a problem travels outward and can gain its place on the
 * way.
 */
#include "Object/PropertyJson.h"

#include "Core/Log.h"
#include "Object/AssetLoading.h"
#include "Object/PropertyKinds.h"
#include "Object/ScriptStruct.h"
#include "Object/TemporaryValue.h"

DEFINE_LOG_CATEGORY_STATIC(LogProperties, Log, All);

/** Puts the place in front of what went wrong there. */
static bool FailAt(const FString& Place, FString& Problem)
{
	// A colon or bracket joins on directly, other text gets a dot. The problem ": "x" doesn't fit"
	// becomes "[1]: ..." at [1], then "Scores[1]: ..." at Scores, and then "Stats.Scores[1]: ..."
	// at Stats.
	Problem = Place + (Problem.StartsWith(TEXT("[")) || Problem.StartsWith(TEXT(":")) ? TEXT("") : TEXT(".")) + Problem;
	return false;
}

static bool FailFor(const FJsonValue& Json, FString& Problem)
{
	Problem = Json.GetType() == EJson::Array || Json.GetType() == EJson::Object
		? TEXT(": a single value is expected")
		: TEXT(": \"") + Json.AsString() + TEXT("\" doesn't fit");
	return false;
}

// Whatever has a text form is judged by the kind's own ImportText. A kind that doesn't override
// that, such as a weak pointer, therefore takes nothing from JSON.
bool FProperty::ImportJson(const FJsonValue& Json, void* Value, FString& OutProblem) const
{
	FString Text;
	return (Json.TryGetString(Text) && ImportText(Text, Value)) || FailFor(Json, OutProblem);
}

bool FNumericProperty::ImportJson(const FJsonValue& Json, void* Value, FString& OutProblem) const
{
	int64 Whole;
	double Real;
	if (IsInteger() && Json.TryGetNumber(Whole))
		SetIntPropertyValue(Value, Whole);
	else if (IsFloatingPoint() && Json.TryGetNumber(Real))
		SetFloatingPointPropertyValue(Value, Real);
	else
		return FailFor(Json, OutProblem);
	return true;
}

/** An object in the place of a path is a new one of its own. */
bool FObjectProperty::ImportJson(const FJsonValue& Json, void* Value, FString& OutProblem) const
{
	const TSharedPtr<FJsonObject>* Object;
	if (!Json.TryGetObject(Object))
		return FProperty::ImportJson(Json, Value, OutProblem);
	// The nested object has the property's name as its source in the log, and its own "class" may
	// name a child of the property's class.
	UObject* Made = MakeObject(*GetPropertyClass(), **Object, GetName());
	SetObjectPropertyValue(Value, Made);
	OutProblem = TEXT(": no object can be made of this");
	return Made != nullptr;
}

/** A list has the members in their order: `[0, 10, 90]` for a vector. */
static bool ImportMembers(const UStruct& Struct, const FJsonValue::FArray& List, void* Value, FString& OutProblem)
{
	const TArray<FProperty*>& Members = Struct.GetProperties();
	OutProblem = TEXT(": the list is too long");
	// A list shorter than the struct leaves the later members alone: [5] over (1,2,3) gives
	// (5,2,3). A longer one fails at the first index without a member.
	for (int32 Index = 0; Index < List.Num(); ++Index)
		if (Index >= Members.Num()
			|| !Members[Index]->ImportJson(*List[Index], Members[Index]->ContainerPtrToValuePtr(Value), OutProblem))
			return FailAt(FString::Printf(TEXT("[%d]"), Index), OutProblem);
	return true;
}

bool FStructProperty::ImportJson(const FJsonValue& Json, void* Value, FString& OutProblem) const
{
	const FJsonValue::FArray* List;
	if (Json.TryGetArray(List))
	{
		FTemporaryValue Read(*this);
		CopyValue(Read.Get(), Value);
		if (!ImportMembers(*GetStruct(), *List, Read.Get(), OutProblem))
			return false;
		CopyValue(Value, Read.Get());
		return true;
	}

	const TSharedPtr<FJsonObject>* Object;
	if (!Json.TryGetObject(Object))
		return FProperty::ImportJson(Json, Value, OutProblem);

	FTemporaryValue Read(*this);
	CopyValue(Read.Get(), Value);
	for (const auto& [Name, MemberJson] : (*Object)->Values)
	{
		const FProperty* Member = GetStruct()->FindPropertyByName(FName(Name));
		// Stands for a missing member; when the member exists but fails, its own problem replaces
		// this.
		OutProblem = TEXT(": there is no such member");
		if (!Member || !Member->ImportJson(*MemberJson, Member->ContainerPtrToValuePtr(Read.Get()), OutProblem))
			return FailAt(Name, OutProblem);
	}
	CopyValue(Value, Read.Get());
	return true;
}

bool FArrayProperty::ImportJson(const FJsonValue& Json, void* Value, FString& OutProblem) const
{
	const FJsonValue::FArray* Elements;
	if (!Json.TryGetArray(Elements))
		return FProperty::ImportJson(Json, Value, OutProblem);

	FTemporaryValue Read(*this);
	// A fixed array ignores SetNum and keeps its length, so the loop stops at the shorter of the
	// two. Unlike in a struct, the old elements aren't copied in.
	SetNum(Read.Get(), Elements->Num());
	for (int32 Index = 0; Index < std::min(Num(Read.Get()), Elements->Num()); ++Index)
		if (!GetInner()->ImportJson(*(*Elements)[Index], GetElement(Read.Get(), Index), OutProblem))
			return FailAt(FString::Printf(TEXT("[%d]"), Index), OutProblem);
	CopyValue(Value, Read.Get());
	return true;
}

bool FMapProperty::ImportJson(const FJsonValue& Json, void* Target, FString& OutProblem) const
{
	FTemporaryValue Read(*this);
	const auto AddEntry = [&](const FJsonValue& KeyJson, const FJsonValue* ValueJson)
	{
		// The key is complete before FindOrAdd sees it, since it decides which entry is meant. A
		// repeated key reads into the same entry again.
		FTemporaryValue EntryKey(*Key.Property);
		if (!Key.Property->ImportJson(KeyJson, EntryKey.Get(), OutProblem))
			return false;
		void* Entry = FindOrAdd(Read.Get(), EntryKey.Get());
		return !ValueJson || Value.Property->ImportJson(*ValueJson, Entry, OutProblem);
	};

	const FJsonValue::FArray* Elements;
	const TSharedPtr<FJsonObject>* Object;
	if (!Value.Property && Json.TryGetArray(Elements))
	{
		for (const TSharedPtr<FJsonValue>& Element : *Elements)
			if (!AddEntry(*Element, nullptr))
				return false;
	}
	else if (Value.Property && Json.TryGetObject(Object))
	{
		// JSON names are strings, so each is wrapped as a JSON value for the key's property to
		// read.
		for (const auto& [Name, Member] : (*Object)->Values)
			if (!AddEntry(FJsonValueString(Name), Member.Get()))
				return FailAt(Name, OutProblem);
	}
	else
	{
		return FProperty::ImportJson(Json, Target, OutProblem);
	}
	CopyValue(Target, Read.Get());
	return true;
}

TArray<const FProperty*> ImportProperties(
	const UStruct& Struct, void* Container, const FJsonObject& Json, const FString& Source)
{
	TArray<const FProperty*> Imported;
	for (const auto& [Name, Value] : Json.Values)
	{
		const FProperty* Property = Struct.FindPropertyByName(FName(Name));
		FString Problem = TEXT(": ") + Struct.GetName() + TEXT(" has no such property");
		if (Property && Property->ImportJson(*Value, Property->ContainerPtrToValuePtr(Container), Problem))
			Imported.Add(Property);
		else
			PG_LOG(LogProperties, Error, TEXT("%s: %s%s."), *Source, *Name, *Problem);
	}
	return Imported;
}

UObject* MakeObject(UClass& Class, const FJsonObject& Json, const FString& Source, UObject* Outer, const FName& Name)
{
	static const TCHAR* ClassField = TEXT("class");
	const FString ClassName = Json.GetStringField(ClassField);
	UClass* Wanted = ClassName.IsEmpty() ? &Class : StaticLoadClass(&Class, nullptr, *ClassName);
	if (!Wanted)
		PG_LOG(LogProperties, Error, TEXT("%s: \"%s\" is no %s."), *Source, *ClassName, *Class.GetName());
	UObject* Object = Wanted ? NewObject<UObject>(Outer, Wanted, Name) : nullptr;
	if (!Object)
		return nullptr;

	// The class name has done its work by now; left in, ImportProperties would look for a property
	// called "class".
	FJsonObject Properties = Json;
	Properties.RemoveField(ClassField);
	ImportProperties(*Wanted, Object, Properties, Source);
	return Object;
}
