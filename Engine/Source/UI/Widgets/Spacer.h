#pragma once

#include "UI/Widgets/Widget.h"
#include "Spacer.generated.h"

/** Nothing but room. */
UCLASS()
class USpacer : public UWidget
{
	GENERATED_BODY()

public:
	USpacer() { Visibility = ESlateVisibility::SelfHitTestInvisible; }

	UPROPERTY()
	FVector2D Size{1.0f, 1.0f};

	UFUNCTION()
	void SetSize(FVector2D InSize)
	{
		Size = InSize;
		InvalidateLayoutAndVolatility();
	}

protected:
	virtual FVector2D ComputeDesiredSize() override { return Size; }
};
