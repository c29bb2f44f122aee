#include "RemoteConfig/PG2ConfigRow.h"

#include "Core/Json/JsonObject.h"
#include "Object/PropertyKinds.h"

namespace
{
void SetFromText(const FProperty& Property, void* Value, const FString& Text)
{
	if (const FBoolProperty* Bool = CastField<FBoolProperty>(&Property))
	{
		Bool->SetPropertyValue(Value, Text == TEXT("true"));
		return;
	}
	const FNumericProperty* Number = CastField<FNumericProperty>(&Property);
	if (!Number)
		Property.ImportText(Text, Value);
	else if (Number->IsInteger())
		Number->SetIntPropertyValue(Value, static_cast<int32>(FCString::Atoi64(*Text)));
	else
		Number->SetFloatingPointPropertyValue(Value, FCString::Atod(*Text));
}
}

void FPG2ConfigRow::AddFields(const FJsonObject& Object)
{
	for (const auto& [Key, Value] : Object.Values)
	{
		const FString Text = Value->AsString();
		if (!Text.IsEmpty())
			Values.Add(Key, Text);
	}
}

void FPG2ConfigRow::ReadRecord(const UScriptStruct& Struct, void* Record) const
{
	for (const FProperty* Property : Struct.GetProperties())
	{
		if (const FString* Text = Values.Find(Property->GetName()))
			SetFromText(*Property, Property->ContainerPtrToValuePtr(Record), *Text);
	}
}
