#pragma once

#include "Menu/PG2CareerCarouselMenuSlotContent.h"
#include "PG2CareerCarouselMenuSlotContentCareer.generated.h"

/** The career, and how much of it is done. */
UCLASS()
class UPG2CareerCarouselMenuSlotContentCareer : public UPG2CareerCarouselMenuSlotContent
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UProgressBar* ProgressBarRef;
	UPROPERTY() UPG2TextBlock* ProgressBarValueTextRef;
	UPROPERTY() UPG2TextBlock* ProgressTextRef;
	// clang-format on

	virtual void SetUpContent(int32 SlotIndex) override;
};
