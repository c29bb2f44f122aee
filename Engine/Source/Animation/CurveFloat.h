#pragma once

#include "Animation/Curve.h"
#include "Object/Object.h"
#include "CurveFloat.generated.h"

/** A curve that others share. Comes from `Name.curve.json`, which has these properties. */
UCLASS()
class UCurveFloat : public UObject
{
	GENERATED_BODY()

public:
	UPROPERTY()
	FFloatCurve FloatCurve;

	float GetFloatValue(float At) const { return FloatCurve.Eval(At); }
};
