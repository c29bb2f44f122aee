#pragma once

#include "Menu/PG2CareerCarouselMenuSlotContent.h"
#include "PG2CareerCarouselMenuSlotContentSingleTutorial.generated.h"

/** One lesson, and what the boxer gets for it. */
UCLASS()
class UPG2CareerCarouselMenuSlotContentSingleTutorial : public UPG2CareerCarouselMenuSlotContent
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Image* TopImageRef;
	UPROPERTY() UPG2Image* MainImageRef;
	UPROPERTY() UPG2Image* IconImageRef;
	UPROPERTY() UPG2Image* GainIconImageRef;
	UPROPERTY() UPG2Image* CompletedIconImageRef;
	UPROPERTY() UPG2TextBlock* TutorialLevelTextRef;
	UPROPERTY() UPG2TextBlock* TutorialIndexTextRef;
	UPROPERTY() UPG2TextBlock* CompleteToGainTextRef;
	UPROPERTY() UPG2TextBlock* GainValueTextRef;
	UPROPERTY() UPG2TextBlock* CompletedTextRef;
	// clang-format on

	virtual void SetUpContent(int32 SlotIndex) override;
};
