/*
 * Finds a member of an object by a path in text and writes a value given as text into it. Find
 * looks for the first name in the object, then in the structs directly inside it, and for each
 * further name in the struct found before. Set leaves plain values to the property, and spreads a
 * row of values over the plain members of a struct. The value found is a pointer into the object,
 * so it must not outlive it.
 */
#include "UI/Widgets/PropertyPath.h"

#include "Core/Color.h"
#include "Object/PropertyKinds.h"
#include "Object/ScriptStruct.h"

namespace
{

// The exact name goes before the one with "b". A name that fits neither gives a null Property.
FPropertyValue FindMember(const UStruct& Struct, void* Container, const FString& Name)
{
	const FProperty* Property = Struct.FindPropertyByName(FName(Name));
	if (!Property)
		Property = Struct.FindPropertyByName(FName(TEXT("b") + Name));
	return Property ? FPropertyValue{Property, Property->ContainerPtrToValuePtr(Container)} : FPropertyValue();
}

// Looks one level deep, and the first struct with such a member wins. This is how "FillImage" can
// reach WidgetStyle.FillImage in a progress bar.
FPropertyValue FindInStructs(const UStruct& Struct, void* Container, const FString& Name)
{
	for (TFieldIterator<FStructProperty> It(&Struct); It; ++It)
	{
		if (const FPropertyValue Found = FindMember(*It->GetStruct(), It->ContainerPtrToValuePtr(Container), Name);
			Found.Property)
			return Found;
	}
	return FPropertyValue();
}

/** All plain members, also those of structs inside. */
void CollectMembers(const FPropertyValue& Whole, TArray<FPropertyValue>& Members)
{
	const FStructProperty* StructProperty = CastField<FStructProperty>(Whole.Property);
	if (!StructProperty)
		return void(Members.Add(Whole));
	// Goes into inner structs on the way, so the row of values is matched to the members in this
	// order.
	for (const FProperty* Property : StructProperty->GetStruct()->GetProperties())
		CollectMembers({Property, Property->ContainerPtrToValuePtr(Whole.Value)}, Members);
}

bool SetMembers(const FPropertyValue& Whole, const FString& Text)
{
	TArray<FString> Values;
	// Empty entries are kept, so that the values after them don't move to another member.
	Text.ParseIntoArray(Values, TEXT(","), false);
	TArray<FPropertyValue> Members;
	CollectMembers(Whole, Members);
	if (Values.Num() > Members.Num())
		return false;

	// Numbers are repeated, so that one stands for all four sides, and two for a corner and the opposite one.
	const bool bRepeat = Values[0].IsNumeric() && Members.Num() % Values.Num() == 0;
	// With four members, "8" sets all of them and "0,10" gives 0, 10, 0, 10. Three numbers don't
	// divide four, so "1,2,3" sets the first three and leaves the last.
	const int32 Count = bRepeat ? Members.Num() : Values.Num();
	for (int32 Index = 0; Index < Count; ++Index)
	{
		// When a value is refused, the members before it already have their new ones.
		if (!Members[Index].Property->ImportText(Values[Index % Values.Num()], Members[Index].Value))
			return false;
	}
	return true;
}

}

FPropertyValue FPropertyValue::Find(UObject& Object, const FString& Path)
{
	TArray<FString> Names;
	Path.ParseIntoArray(Names, TEXT("."), false);
	FPropertyValue Found = FindMember(*Object.GetClass(), &Object, Names[0]);
	if (!Found.Property)
		Found = FindInStructs(*Object.GetClass(), &Object, Names[0]);
	// Ends early at an unknown name. A further name after a member that is no struct finds nothing
	// either.
	for (int32 Index = 1; Index < Names.Num() && Found.Property; ++Index)
	{
		const FStructProperty* Outer = CastField<FStructProperty>(Found.Property);
		Found = Outer ? FindMember(*Outer->GetStruct(), Found.Value, Names[Index]) : FPropertyValue();
	}
	return Found;
}

bool FPropertyValue::Set(const FString& Text) const
{
	// Text in brackets is the property's own form for a struct and goes there whole, not split at
	// its commas.
	if (!CastField<FStructProperty>(Property) || Text.StartsWith(TEXT("(")))
		return Property->ImportText(Text, Value);
	// Has to be caught before SetMembers, which would take the text for a single value. The bytes
	// are just divided by 255, with no gamma conversion: 80 in hex becomes about 0.5.
	if (Property->IsOfType<FLinearColor>() && Text.StartsWith(TEXT("#")))
	{
		*static_cast<FLinearColor*>(Value) = FColor::FromHex(Text).ReinterpretAsLinear();
		return true;
	}
	return SetMembers(*this, Text);
}
