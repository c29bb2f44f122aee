#pragma once

#include "Menu/PG2CareerCarouselMenuSlotContentEvent.h"
#include "PG2CareerCarouselMenuSlotContentLiveOps.generated.h"


/** Challenges that come and go. */
UCLASS()
class UPG2CareerCarouselMenuSlotContentLiveOps : public UPG2CareerCarouselMenuSlotContentEvent
{
	GENERATED_BODY()

public:
	/** Behind the background, which may have holes. */
	UPROPERTY()
	UImage* UnderBackgroundSolidColorImageRef;
	UPROPERTY()
	UWidgetAnimation* BackgroundImageRotationAnimationRef;
	UPROPERTY()
	UWidgetAnimation* BackgroundImageWavingAnimationRef;

	UPG2CareerCarouselMenuSlotContentLiveOps();

protected:
	virtual FString GetLockText() const override;
	virtual int64 GetSecondsLeft() const override;
	virtual int64 GetSecondsToOpening() const override;
	virtual void Refresh() override;

private:
	/** Until there is another one. */
	void ShowLastEvent();
	void ShowPictures(const FString& Boxer, const FString& Background, const FString& Color);
	void MoveBackground(bool bWaving, bool bRotating);
};
