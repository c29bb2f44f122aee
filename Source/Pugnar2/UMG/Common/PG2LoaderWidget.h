#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2LoaderWidget.generated.h"

class UPG2Image;

/** Turns while something is on its way. */
UCLASS()
class UPG2LoaderWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2Image* LoaderImageRef;
	UPROPERTY()
	UWidgetAnimation* TurnAnimationRef;

protected:
	virtual void NativeConstruct() override
	{
		Super::NativeConstruct();
		PlayAnimation(TurnAnimationRef, 0.0f, 0);
	}
};
