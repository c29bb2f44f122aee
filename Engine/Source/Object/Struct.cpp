#include "Object/Struct.h"

FProperty* UStruct::FindPropertyByName(const FName& PropertyName) const
{
	FProperty* const* Found =
		Properties.FindByPredicate([&](const FProperty* Property) { return Property->GetFName() == PropertyName; });
	return Found ? *Found : nullptr;
}

const FReferenceLayout& UStruct::GetReferenceLayout() const
{
	if (!bHasReferenceLayout)
	{
		bHasReferenceLayout = true;
		for (const FProperty* Property : Properties)
			Property->AddReferences(ReferenceLayout, Property->GetOffset());
	}
	return ReferenceLayout;
}

void UStruct::AddProperty(FProperty* Property, const TCHAR* PropertyName, size_t Offset, EPropertyFlags Flags,
	std::initializer_list<FMetaData> MetaData)
{
	Property->Name = PropertyName;
	Property->Offset = static_cast<int32>(Offset);
	Property->Flags = Flags;
	for (const FMetaData& Data : MetaData)
		Property->MetaData.Add(Data.Key, Data.Value);
	Properties.Add(Property);
}

void UStruct::SetSuperStruct(UStruct* Super)
{
	SuperStruct = Super;
	if (Super)
		Properties = Super->Properties;
	FirstOwnProperty = Properties.Num();
}
