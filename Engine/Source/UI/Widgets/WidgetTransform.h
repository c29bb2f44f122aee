#pragma once

#include "Object/ObjectMacros.h"
#include "Core/Transform2D.h"
#include "WidgetTransform.generated.h"

/** How a widget is drawn other than it was laid out. The others keep their places. */
USTRUCT()
struct FWidgetTransform
{
	GENERATED_BODY()

	UPROPERTY()
	FVector2D Translation;
	UPROPERTY()
	FVector2D Scale{1.0f, 1.0f};
	/** Degrees by which the axes lean. */
	UPROPERTY()
	FVector2D Shear;
	/** Degrees, clockwise. */
	UPROPERTY()
	float Angle = 0.0f;

	bool operator==(const FWidgetTransform&) const = default;

	bool IsIdentity() const { return *this == FWidgetTransform(); }
	FTransform2D ToTransform2D() const;
};
