#pragma once

#include "Menu/PG2CareerCarouselMenuSlotInterface.h"
#include "UMG/Common/PG2UserWidget.h"
#include "PG2CareerCarouselMenuSlot.generated.h"

class UNamedSlot;
class UPG2CareerCarouselMenuUserWidget;
class UPG2Image;
class UPG2ScrollBox;

/**
 * One card of the career's carousel. It knows how far it is from the middle of the list, and is larger and lighter the
 * nearer it is. Distances are in pixels.
 */
UCLASS()
class UPG2CareerCarouselMenuSlot : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Button* MainButtonRef;
	UPROPERTY() UWidget* ScalablePanelRef;
	UPROPERTY() UPG2Image* DimmingImageRef;
	UPROPERTY() UPG2Image* TutorialFingerImageRef;
	UPROPERTY() UPG2Image* OuterGlowImageRef;
	UPROPERTY() UWidgetAnimation* TutorialFingerAnimationRef;
	UPROPERTY() UNamedSlot* ContentSlotRef;
	UPROPERTY() UNamedSlot* SeasonThemeOverlayNamedSlotRef;

	UPROPERTY(EditAnywhere) float SlotDefaultScale = 0.86f;
	UPROPERTY(EditAnywhere) float SlotMaxScale = 1.0f;
	/** From there on a card counts as coming closer. */
	UPROPERTY(EditAnywhere) int32 PixelsCloseUpAmount = 600;
	UPROPERTY(EditAnywhere) float CloseUpSnapRange = 0.5f;

	UPROPERTY() int32 SlotId;
	UPROPERTY() ECareerCarouselMenuSlotType NavigationDestination;
	UPROPERTY() float SizeX;
	/** Of the card's middle from the start of the list. */
	UPROPERTY() float MiddlePointDistanceX;
	UPROPERTY() UPG2ScrollBox* ParentScrollBoxRef;
	UPROPERTY() UPG2CareerCarouselMenuUserWidget* ParentRef;
	// clang-format on

	/** Null for an empty card. */
	IPG2CareerCarouselMenuSlotInterface* GetContent() const;
	bool IsLocked() const { return GetContent() && GetContent()->IsLocked(); }

	/** Finds out where the card lies in the list. */
	void Measure();
	UFUNCTION(BlueprintPure)
	float DistanceFromMiddle() const;
	/** From 0 to 1. */
	UFUNCTION(BlueprintPure)
	float HowCloseToMiddle() const;
	UFUNCTION(BlueprintPure)
	bool IsCloseToMiddle() const { return HowCloseToMiddle() > CloseUpSnapRange; }
	/** 1 in the middle, 0 half a card away. */
	UFUNCTION(BlueprintPure)
	float SnappingRange() const;
	UFUNCTION(BlueprintPure)
	bool IsInSnappingRange() const { return SnappingRange() > 0.0f; }
	/** Where the list has to be for the card to stand in the middle. */
	UFUNCTION(BlueprintPure)
	float GetScrolledPosition() const;
	UFUNCTION(BlueprintPure)
	float HowCloseToMiddleForScaling() const;

	UFUNCTION(BlueprintCallable)
	void ScaleUpDownDependingOnPosition();
	UFUNCTION(BlueprintCallable)
	void PlayTutorialFingerAnimation();
	UFUNCTION(BlueprintCallable)
	void StopTutorialFingerAnimation();
	UFUNCTION()
	void ButtonClicked();

protected:
	virtual void NativeOnInitialized() override;
};
