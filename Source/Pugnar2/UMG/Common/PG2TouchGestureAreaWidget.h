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

protected:
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;

private:
	/** It has no place before the first layout. */
	bool bWaitsForPlace = false;

	void Apply(bool bEnabled);
};
