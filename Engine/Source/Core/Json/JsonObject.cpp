/*
 * Looks up, replaces and removes the members of a JSON object, and converts their values on the
 * way out and in. Members are kept by UTF-8 name in a hash table whose hash ignores case, so one
 * chain serves both the exact search and the looser one. Field getters go through `GetField`,
 * which turns a missing member into the shared null value, so the conversions of `FJsonValue`
 * decide what the caller gets.
 */
#include "Core/Json/JsonObject.h"

uint32 FJsonMembers::FKeyFunctions::HashIgnoringCase(std::string_view Name)
{
	// A letter's case is one bit. That other characters lose it, too, does no harm.
	uint32 Hash = 0;
	// 'A' (0x41) and 'a' (0x61) both enter as 0x61. Names that match when case is ignored must get
	// the same hash, or the second search in `Find` would miss them.
	for (const char Char : Name)
		Hash = (Hash ^ (Char | 0x20)) * 0x01000193;
	return Hash;
}

bool FJsonMembers::FKeyFunctions::Matches(const FKept& Member, FIgnoringCase Wanted)
{
	return std::ranges::equal(Member.Name, Wanted.Name, {}, FChar::ToLower, FChar::ToLower);
}

const TSharedPtr<FJsonValue>* FJsonMembers::Find(const FString& Name) const
{
	const std::string Utf8 = Name.ToUtf8();
	// With both "Id" and "id" present, each is found by its own spelling; "ID" gets one of them by
	// the second search. The result points into the table and isn't a copy.
	const FKept* Member = Table.Find(FExactly{Utf8});
	if (!Member)
		Member = Table.Find(FIgnoringCase{Utf8});
	return Member ? &Member->Value : nullptr;
}

TSharedPtr<FJsonValue> FJsonMembers::FindRef(const FString& Name) const
{
	const TSharedPtr<FJsonValue>* Value = Find(Name);
	return Value ? *Value : nullptr;
}

void FJsonMembers::Add(std::string_view Utf8, TSharedPtr<FJsonValue>&& Value)
{
	// Only the exact name counts here: adding "id" beside "ID" makes a second member.
	const auto [Member, bNew] = Table.FindOrAdd(FExactly{Utf8}, [&] { return FKept{std::string(Utf8), nullptr}; });
	Member->Value = MoveTemp(Value);
}

int32 FJsonMembers::Remove(const FString& Name)
{
	const std::string Utf8 = Name.ToUtf8();
	// The looser search runs only when the exact one removed nothing. The `||` makes the result 1
	// or 0.
	return Table.Remove(FExactly{Utf8}) || Table.Remove(FIgnoringCase{Utf8});
}

int32 FJsonMembers::GetKeys(TArray<FString>& OutNames) const
{
	OutNames.Reset(Num());
	for (const FMember& Member : *this)
		OutNames.Add(Member.Key);
	return OutNames.Num();
}

bool FJsonObject::TryGetBoolField(const FString& Name, bool& Out) const
{
	return GetField(Name)->TryGetBool(Out);
}

bool FJsonObject::TryGetStringField(const FString& Name, FString& Out) const
{
	return GetField(Name)->TryGetString(Out);
}

bool FJsonObject::TryGetStringArrayField(const FString& Name, TArray<FString>& Out) const
{
	const FJsonValue::FArray* Elements;
	if (!TryGetArrayField(Name, Elements))
		return false;
	// Gathered apart, so that Out keeps its old content when an element fails. Numbers and
	// booleans pass as texts, while a JSON null, an array or an object ends it. The elements must
	// not be null pointers.
	TArray<FString> Texts;
	for (const TSharedPtr<FJsonValue>& Element : *Elements)
	{
		if (!Element->TryGetString(Texts.AddDefaulted_GetRef()))
			return false;
	}
	Out = MoveTemp(Texts);
	return true;
}

bool FJsonObject::TryGetArrayField(const FString& Name, const FJsonValue::FArray*& Out) const
{
	// Out points into the value that this object holds, not to a copy.
	return GetField(Name)->TryGetArray(Out);
}

bool FJsonObject::TryGetObjectField(const FString& Name, const TSharedPtr<FJsonObject>*& Out) const
{
	return GetField(Name)->TryGetObject(Out);
}

TSharedPtr<FJsonValue> FJsonObject::GetField(const FString& Name) const
{
	const TSharedPtr<FJsonValue>* Value = Values.Find(Name);
	// A member that holds a null pointer counts as missing, so callers may use the result without
	// a check.
	return Value && *Value ? *Value : FJsonValue::Null();
}

const FJsonValue::FArray& FJsonObject::GetArrayField(const FString& Name) const
{
	const TSharedPtr<FJsonValue>* Value = Values.Find(Name);
	return (Value && *Value ? *Value : FJsonValue::Null())->AsArray();
}

void FJsonObject::SetNumberField(const FString& Name, FJsonNumber Value)
{
	SetField(Name, MakeShared<FJsonValueNumber>(Value));
}

void FJsonObject::SetBoolField(const FString& Name, bool bValue)
{
	SetField(Name, MakeShared<FJsonValueBoolean>(bValue));
}

void FJsonObject::SetStringField(const FString& Name, const FString& Value)
{
	SetField(Name, MakeShared<FJsonValueString>(Value));
}

void FJsonObject::SetArrayField(const FString& Name, const FJsonValue::FArray& Value)
{
	SetField(Name, MakeShared<FJsonValueArray>(Value));
}

void FJsonObject::SetObjectField(const FString& Name, const TSharedPtr<FJsonObject>& Value)
{
	// The object is shared, not copied. A null one is kept as a value of type Object, which
	// `TryGetObject` refuses.
	SetField(Name, MakeShared<FJsonValueObject>(Value));
}
