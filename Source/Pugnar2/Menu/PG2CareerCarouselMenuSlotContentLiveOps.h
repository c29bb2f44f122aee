#pragma once

#include "Menu/PG2CareerCarouselMenuSlotContentEvent.h"
#include "PG2CareerCarouselMenuSlotContentLiveOps.generated.h"

/** Challenges that come and go. */
UCLASS()
class UPG2CareerCarouselMenuSlotContentLiveOps : public UPG2CareerCarouselMenuSlotContentEvent
{
	GENERATED_BODY()

public:
	UPG2CareerCarouselMenuSlotContentLiveOps();
	virtual void SetUpContent(int32 SlotIndex) override;

protected:
	virtual FString GetLockText() const override;
	virtual int64 GetSecondsLeft() const override;

private:
	/** Until there is another one. */
	void ShowLastEvent();
};
