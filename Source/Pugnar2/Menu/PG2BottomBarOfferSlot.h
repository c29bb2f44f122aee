#pragma once

#include "Menu/PG2BottomBarOfferSlotInterface.h"
#include "UMG/Common/PG2UserWidget.h"
#include "PG2BottomBarOfferSlot.generated.h"

class UPG2ControlTimerWidget;
class UPG2Image;

DECLARE_MULTICAST_DELEGATE(FPG2OfferSlotEvent);

/** One picture, with a text or the time that is left. */
UCLASS()
class UPG2BottomBarOfferSlot : public UPG2UserWidget, public IPG2BottomBarOfferSlotInterface
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Button* MainButtonRef;
	UPROPERTY() UPG2Image* MainImageRef;
	UPROPERTY() UPG2ControlTimerWidget* ControlTimerWidgetRef;
	// clang-format on

	/** Whoever made the offer opens it. */
	FPG2OfferSlotEvent OnMainButtonReleased;

	virtual void SetUp(const FString& FirstImageAtlasName, const FString& SecondImageAtlasName,
		const FString& ButtonText, int32 ButtonTime) override;

	UFUNCTION()
	void MainButtonReleased() { OnMainButtonReleased.Broadcast(); }

protected:
	virtual void NativeConstruct() override;
	virtual void ReleaseSlateResources(bool bReleaseChildren) override;
};
