#pragma once

#include "Object/Object.h"
#include "Interface.generated.h"

/** Stands for an interface in the reflection: `UFoo` derives from this, classes derive from its `IFoo`. */
UCLASS(Abstract)
class UInterface : public UObject
{
	GENERATED_BODY()
};
