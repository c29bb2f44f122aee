#include "UI/Widgets/WidgetDesigns.h"

#include "Core/Files/FileHelper.h"
#include "Core/Forever.h"
#include "Object/AssetFiles.h"

FWidgetDesigns& FWidgetDesigns::Get()
{
	static auto& Designs = MakeForever<FWidgetDesigns>();
	return Designs;
}

bool FWidgetDesigns::Load(const UClass* Class)
{
	const bool bContent = Class->HasAnyClassFlags(CLASS_Content);
	const FString Package = bContent ? Class->GetOutermost()->GetName() : TEXT("/Game/Classes/") + Class->GetName();
	for (const FAssetFile& File : FAssetFiles::Find(Package))
	{
		if (File.Kind != TEXT("widget"))
			continue;
		FString Text;
		FFileHelper::LoadFileToString(Text, *File.File);
		Add(Class, FWidgetDesign::Parse(Text, File.File));
		return true;
	}
	return false;
}

TSharedPtr<const FWidgetDesign> FWidgetDesigns::Find(const UClass* Class)
{
	for (; Class; Class = Class->GetSuperClass())
	{
		if (Designs.Contains(Class) || Load(Class))
			return Designs[Class];
	}
	return nullptr;
}
