#include "Core/Json/JsonObject.h"

bool FJsonMembers::FKeyFunctions::Matches(const FMember& Member, FIgnoringCase Wanted)
{
	return Member.Key == FString(Wanted.Name);
}

const TSharedPtr<FJsonValue>* FJsonMembers::Find(const FString& Name) const
{
	const FMember* Member = Table.Find(FExactly{Name.View()});
	if (!Member)
		Member = Table.Find(FIgnoringCase{Name.View()});
	return Member ? &Member->Value : nullptr;
}

TSharedPtr<FJsonValue> FJsonMembers::FindRef(const FString& Name) const
{
	const TSharedPtr<FJsonValue>* Value = Find(Name);
	return Value ? *Value : nullptr;
}

void FJsonMembers::Add(FString&& Name, TSharedPtr<FJsonValue>&& Value)
{
	const auto [Member, bNew] = Table.FindOrAdd(FExactly{Name.View()},
		[&] {
			return FMember{MoveTemp(Name), nullptr};
		});
	Member->Value = MoveTemp(Value);
}

int32 FJsonMembers::Remove(const FString& Name)
{
	return Table.Remove(FExactly{Name.View()}) || Table.Remove(FIgnoringCase{Name.View()});
}

int32 FJsonMembers::GetKeys(TArray<FString>& OutNames) const
{
	OutNames.Reset(Num());
	for (const FMember& Member : Table)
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
	return GetField(Name)->TryGetArray(Out);
}

bool FJsonObject::TryGetObjectField(const FString& Name, const TSharedPtr<FJsonObject>*& Out) const
{
	return GetField(Name)->TryGetObject(Out);
}

TSharedPtr<FJsonValue> FJsonObject::GetField(const FString& Name) const
{
	const TSharedPtr<FJsonValue>* Value = Values.Find(Name);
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
	SetField(Name, MakeShared<FJsonValueObject>(Value));
}
