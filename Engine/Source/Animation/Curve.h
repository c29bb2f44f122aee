#pragma once

#include "Core/Array.h"
#include "Core/Vector.h"
#include "Object/ObjectMacros.h"
#include "Curve.generated.h"

UENUM()
enum class ECurveInterpolation : uint8
{
	/** Goes softly through the keys and never beyond them. */
	Smooth,
	Linear,
	/** Keeps each key's value until the next one. */
	Constant
};

/** A number that depends on another: `{ "Keys": [[0, 1], [0.5, 2]] }`. Before the first and after the last key it
 * stays. */
USTRUCT()
struct FFloatCurve
{
	GENERATED_BODY()

	/** Where, and the value there, in their order. */
	UPROPERTY()
	TArray<FVector2D> Keys;
	UPROPERTY()
	ECurveInterpolation Interpolation = ECurveInterpolation::Smooth;

	/** The default without keys. */
	float Eval(float At, float Default = 0.0f) const;
};
