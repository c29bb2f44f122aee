#pragma once

#include "Menu/PG2CareerCarouselMenuSlotContent.h"
#include "PG2CareerCarouselMenuSlotContentTutorials.generated.h"

/** Leads to the lessons, and says how many are done. */
UCLASS()
class UPG2CareerCarouselMenuSlotContentTutorials : public UPG2CareerCarouselMenuSlotContent
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* TutorialsProgressValueTextRef;
	UPROPERTY() UWidget* NotificationCanvasRef;
	// clang-format on

	virtual void SetUpContent(int32 SlotIndex) override;
};
