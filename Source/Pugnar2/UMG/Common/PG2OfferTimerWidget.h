#pragma once

#include "Shared/Countdown.h"
#include "UMG/Common/PG2UserWidget.h"
#include "World/TimerManager.h"
#include "PG2OfferTimerWidget.generated.h"

class UPG2TextBlock;

DECLARE_MULTICAST_DELEGATE(FPG2OnOfferTimerFinished);

/** Tells the player to hurry, and how long an offer still holds. */
UCLASS()
class UPG2OfferTimerWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* TimerDescTextBlockRef;
	UPROPERTY() UPG2TextBlock* TimerTimeTextBlockRef;
	// clang-format on

	FPG2OnOfferTimerFinished OnOfferTimerFinished;

	/** An offer of the player's profile. */
	void SetOfferTimer(const FString& OfferId);

protected:
	virtual void NativeConstruct() override;
	virtual void ReleaseSlateResources(bool bReleaseChildren) override;

private:
	FString Offer;
	FTimerHandle SecondTimer;
	FCountdown Countdown;

	void UpdateTime();
	void StopTimer();
};
