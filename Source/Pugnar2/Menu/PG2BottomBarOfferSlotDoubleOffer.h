#pragma once

#include "Menu/PG2BottomBarOfferSlot.h"
#include "PG2BottomBarOfferSlotDoubleOffer.generated.h"

/** Two boxers at once, until the end of the day. */
UCLASS()
class UPG2BottomBarOfferSlotDoubleOffer : public UPG2UserWidget, public IPG2BottomBarOfferSlotInterface
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2ControlTimerWidget* ControlTimerWidgetRef;
	UPROPERTY() UPG2Button* MainButtonRef;
	UPROPERTY() UPG2Image* LeftImageRef;
	UPROPERTY() UPG2Image* RightImageRef;
	// clang-format on

	FPG2OfferSlotEvent OnMainButtonReleased;

	/** Takes the pictures only. */
	virtual void SetUp(const FString& FirstImageAtlasName, const FString& SecondImageAtlasName,
		const FString& ButtonText, int32 ButtonTime) override;

	UFUNCTION()
	void MainButtonReleased() { OnMainButtonReleased.Broadcast(); }

protected:
	virtual void NativeConstruct() override;
	virtual void ReleaseSlateResources(bool bReleaseChildren) override;
};
