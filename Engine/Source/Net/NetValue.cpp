#include "Net/NetValue.h"

#include "Core/Archive/Archive.h"
#include "Object/Cast.h"
#include "Object/PropertyKinds.h"
#include "World/Actor.h"

#include <cmath>
#include <typeinfo>

namespace
{
/** What the other machine says stays within "ClampMin" and "ClampMax", where the member has them. */
void KeepWithinLimits(const FNumericProperty& Property, void* Value)
{
	const FName Least = TEXT("ClampMin"), Most = TEXT("ClampMax");
	if (!Property.HasMetaData(Most))
		return;
	const double Low = FCString::Atod(*Property.GetMetaData(Least));
	const double High = FCString::Atod(*Property.GetMetaData(Most));
	if (Property.IsInteger())
		Property.SetIntPropertyValue(Value,
			FMath::Clamp(Property.GetSignedIntPropertyValue(Value), static_cast<int64>(Low), static_cast<int64>(High)));
	else
		Property.SetFloatingPointPropertyValue(
			Value, FMath::Clamp(Property.GetFloatingPointPropertyValue(Value), Low, High));
}

bool SerializeNumber(FArchive& Archive, const FNumericProperty& Property, void* Value)
{
	// Nothing in a level is larger, or farther away.
	constexpr double LargestNumber = 1e7;
	Archive.Serialize(Value, Property.GetSize());
	if (Archive.IsSaving())
		return true;
	// Not a number isn't smaller than anything.
	if (!Property.IsInteger() && !(std::abs(Property.GetFloatingPointPropertyValue(Value)) <= LargestNumber))
		return false;
	KeepWithinLimits(Property, Value);
	return true;
}

bool SerializeBool(FArchive& Archive, const FBoolProperty& Property, void* Value)
{
	uint8 Byte = Property.GetPropertyValue(Value);
	Archive << Byte;
	Property.SetPropertyValue(Value, Byte != 0);
	return Byte <= 1;
}

bool SerializeEnum(FArchive& Archive, const FEnumProperty& Property, void* Value)
{
	uint8 Entry = static_cast<uint8>(Property.GetIntValue(Value));
	Archive << Entry;
	const UEnum* Enum = Property.GetEnum();
	if (Archive.IsLoading() && Enum && !Enum->IsValidEnumValue(Entry))
		return false;
	Property.SetIntValue(Value, Entry);
	return true;
}

bool SerializeObject(FArchive& Archive, const FObjectProperty& Property, void* Value, INetActors& Actors)
{
	UObject* Object = Archive.IsSaving() ? Property.GetObjectPropertyValue(Value) : nullptr;
	AActor* Actor = Cast<AActor>(Object);
	uint16 Number = Actor ? Actors.GetNumber(*Actor) : 0;
	FString Asset = Object && !Actor ? Property.ExportText(Value) : FString();
	Archive << Number << Asset;
	if (Archive.IsSaving())
		return true;
	// Who was there stays: whoever goes is told of by itself, and nobody expects a fight without opponent or referee.
	UObject* const Present = Property.GetObjectPropertyValue(Value);
	Property.SetObjectPropertyValue(Value, Actors.FindActor(Number));
	if (!Property.GetObjectPropertyValue(Value))
		Property.SetObjectPropertyValue(Value, Present);
	// One that this machine lacks is none.
	if (!Asset.IsEmpty() && Actors.AcceptsAssets())
		Property.ImportText(Asset, Value);
	return Asset.IsEmpty() || Actors.AcceptsAssets();
}

bool SerializeStruct(FArchive& Archive, const FStructProperty& Property, void* Value, INetActors& Actors)
{
	for (const FProperty* Member : Property.GetStruct()->GetProperties())
	{
		if (!SerializeNetValue(Archive, *Member, Member->ContainerPtrToValuePtr(Value), Actors))
			return false;
	}
	return true;
}

bool SerializeArray(FArchive& Archive, const FArrayProperty& Property, void* Value, INetActors& Actors)
{
	const int32 Count = Archive.SerializeCount(Property.Num(Value));
	if (Archive.IsLoading())
		Property.SetNum(Value, Count);
	if (Property.Num(Value) != Count)
		return false;
	for (int32 Index = 0; Index < Count; ++Index)
	{
		if (!SerializeNetValue(Archive, *Property.GetInner(), Property.GetElement(Value, Index), Actors))
			return false;
	}
	return true;
}
}

bool SerializeNetValue(FArchive& Archive, const FProperty& Property, void* Value, INetActors& Actors)
{
	bool bGood = false;
	if (const auto* Number = CastField<FNumericProperty>(&Property))
		bGood = SerializeNumber(Archive, *Number, Value);
	else if (const auto* Bool = CastField<FBoolProperty>(&Property))
		bGood = SerializeBool(Archive, *Bool, Value);
	else if (const auto* Enum = CastField<FEnumProperty>(&Property))
		bGood = SerializeEnum(Archive, *Enum, Value);
	else if (const auto* Struct = CastField<FStructProperty>(&Property))
		bGood = SerializeStruct(Archive, *Struct, Value, Actors);
	else if (const auto* Object = CastField<FObjectProperty>(&Property))
		bGood = SerializeObject(Archive, *Object, Value, Actors);
	else if (const auto* Array = CastField<FArrayProperty>(&Property))
		bGood = SerializeArray(Archive, *Array, Value, Actors);
	else if (CastField<FStrProperty>(&Property))
		bGood = !(Archive << *static_cast<FString*>(Value)).IsError();
	else if (CastField<FNameProperty>(&Property))
		bGood = !(Archive << *static_cast<FName*>(Value)).IsError();
	return bGood && !Archive.IsError();
}

FString DescribeNetValue(const FProperty& Property)
{
	FString Parts;
	const auto* Enum = CastField<FEnumProperty>(&Property);
	if (const UEnum* Entries = Enum ? Enum->GetEnum() : nullptr)
	{
		for (int32 Index = 0; Index < Entries->NumEnums(); ++Index)
			Parts += Entries->GetNameStringByIndex(Index) + TEXT(" ");
	}
	else if (const auto* Struct = CastField<FStructProperty>(&Property))
	{
		for (const FProperty* Member : Struct->GetStruct()->GetProperties())
			Parts += DescribeNetValue(*Member);
	}
	else if (const auto* Array = CastField<FArrayProperty>(&Property))
	{
		Parts = DescribeNetValue(*Array->GetInner());
	}
	return FString(typeid(Property).name()) + TEXT("(") + Parts + TEXT(")");
}
