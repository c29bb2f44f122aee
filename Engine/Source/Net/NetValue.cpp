#include "Net/NetValue.h"

#include "Core/Archive/Archive.h"
#include "Object/Cast.h"
#include "Object/PropertyKinds.h"
#include "World/Actor.h"

#include <cmath>

namespace
{
bool SerializeNumber(FArchive& Archive, const FNumericProperty& Property, void* Value)
{
	Archive.Serialize(Value, Property.GetSize());
	return Property.IsInteger() || std::isfinite(Property.GetFloatingPointPropertyValue(Value));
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
	Property.SetObjectPropertyValue(Value, Actors.FindActor(Number));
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
