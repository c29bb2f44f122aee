#pragma once

#include "UI/Canvas/MaterialInterface.h"
#include "Material.generated.h"

/** A material from the content, with the values that its instances start from. */
UCLASS()
class UMaterial : public UMaterialInterface
{
	GENERATED_BODY()
};
