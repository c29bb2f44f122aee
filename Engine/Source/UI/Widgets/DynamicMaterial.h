#pragma once

#include "UI/Canvas/MaterialInstanceDynamic.h"

/** The material as one whose values can change; it takes the place of a fixed one. Null when there is no material. */
template <typename T>
UMaterialInstanceDynamic* MakeDynamic(T*& Material, UObject* Outer)
{
	UMaterialInstanceDynamic* Dynamic = Cast<UMaterialInstanceDynamic>(Material);
	if (!Dynamic)
		Dynamic = UMaterialInstanceDynamic::Create(Cast<UMaterialInterface>(Material), Outer);
	if (Dynamic)
		Material = Dynamic;
	return Dynamic;
}
