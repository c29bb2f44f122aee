#pragma once

#include "HUD/TWHUDImage.h"
#include "PG2ControlTutorialArrow.generated.h"

/** The side of a thing on which the arrow stands. */
UENUM()
enum class ETutorialArrowSide : uint8
{
	Top,
	Bottom,
	Left,
	Right
};

/** Bobs beside what the player shall touch. */
UCLASS()
class UPG2ControlTutorialArrow : public UTWHUDImage
{
	GENERATED_BODY()

public:
	/** Hidden until it points at something. */
	static UPG2ControlTutorialArrow* Create(UTWHUDObject* Parent);

	/** The offset is a fraction of the arrow's size. */
	void PointAt(const UTWHUDObject* Target, ETutorialArrowSide Side, const FVector2D& OffsetFraction = FVector2D());
};
