#pragma once

#include "Menu/PG2CareerCarouselMenuSlotContentEvent.h"
#include "PG2CareerCarouselMenuSlotContentStarChampionship.generated.h"

/** A championship in three weights. */
UCLASS()
class UPG2CareerCarouselMenuSlotContentStarChampionship : public UPG2CareerCarouselMenuSlotContentEvent
{
	GENERATED_BODY()

public:
	UPG2CareerCarouselMenuSlotContentStarChampionship();

protected:
	virtual FString GetLockText() const override;
	virtual int64 GetSecondsLeft() const override { return GetState().SecondsLeft; }
	virtual void Refresh() override;

private:
	struct FState
	{
		FString Text;
		int64 SecondsLeft = 0;
	};
	FState GetState() const;
};
