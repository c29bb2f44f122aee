#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2TouchGestureAreaWidget.generated.h"

/** The part of a widget's screen on which a finger turns the boxers behind it. */
UCLASS()
class UPG2TouchGestureAreaWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	/** Off, the left half of the screen counts again. */
	void SetBoxerMenuTouchEnabled(bool bEnabled);
};
