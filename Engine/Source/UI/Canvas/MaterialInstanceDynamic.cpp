#include "UI/Canvas/MaterialInstanceDynamic.h"

#include "Object/NewObject.h"

UMaterialInstanceDynamic* UMaterialInstanceDynamic::Create(UMaterialInterface* ParentMaterial, UObject* Outer)
{
	if (!ParentMaterial)
		return nullptr;
	UMaterialInstanceDynamic* Instance = NewObject<UMaterialInstanceDynamic>(Outer);
	Instance->Parent = ParentMaterial;
	return Instance;
}

void UMaterialInstanceDynamic::ClearParameterValues()
{
	ScalarParameters.Empty();
	VectorParameters.Empty();
	TextureParameters.Empty();
}
