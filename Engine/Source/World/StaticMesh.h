#pragma once

#include "Object/Object.h"
#include "StaticMesh.generated.h"

class UMaterialInterface;

/** A thing without bones. Comes from `Name.solids`, a text that says what it looks like. */
UCLASS()
class UStaticMesh : public UObject
{
	GENERATED_BODY()

public:
	UPROPERTY()
	TArray<UMaterialInterface*> Materials;
};
