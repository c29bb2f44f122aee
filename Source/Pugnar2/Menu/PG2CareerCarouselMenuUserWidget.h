#pragma once

#include "Menu/PG2CareerCarouselMenuSlotInterface.h"
#include "UMG/Common/PG2UserWidget.h"
#include "World/TimerManager.h"
#include "PG2CareerCarouselMenuUserWidget.generated.h"

class UPG2CareerCarouselMenuSlot;
class UPG2ControllerCareerCarouselMenu;
class UPG2PanelCareerMap;
class UPG2ScrollBox;
class UPG2TextBlock;

/** The game modes as a row of cards over the career's map, and inside the card of the lessons the lessons themselves.
 */
UCLASS()
class UPG2CareerCarouselMenuUserWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2ScrollBox* ScrollBoxRef;
	UPROPERTY() UPG2Button* PreviousSlotButtonRef;
	UPROPERTY() UPG2Button* NextSlotButtonRef;
	UPROPERTY() UPG2TextBlock* TitleTextRef;
	UPROPERTY() UPG2PanelCareerMap* CareerMapRef;
	// clang-format on

	/** The game modes, or the lessons inside one of them. */
	void CreateScrollBoxElements();
	/** The player has got farther on another device. */
	void RefreshCards();
	void ScrollSlotIntoView(int32 Index, bool bAnimate = true);
	int32 FindClosestSlotIndex() const;
	/** The next one on the way the list was going. */
	int32 FindClosestSlotIndexInScrollDirection() const;
	void ScrollClosestSlotIntoView();

	/** A card beside the middle moves there; the one in the middle opens its mode. */
	void OnSlotClicked(UPG2CareerCarouselMenuSlot* Clicked);
	UFUNCTION()
	void PreviousSlotButtonClicked() { MoveBy(-1); }
	UFUNCTION()
	void NextSlotButtonClicked() { MoveBy(1); }
	/** Leaves the lessons. */
	UFUNCTION()
	void BackButtonClicked();

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeConstruct() override;
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;

private:
	/** Without the empty ones at the ends. */
	UPROPERTY()
	TArray<UPG2CareerCarouselMenuSlot*> Slots;
	bool bWasScrolling = false;
	/** A finger shows it, or the arrow that leads there beckons. INDEX_NONE when there is nothing new. */
	int32 TaughtSlot = INDEX_NONE;
	/** Where the list rests, in the middle of the screen. */
	int32 MiddleSlot = 0;
	/** For which there is room at its ends; 0 for new cards. */
	float ScreenWidth = 0.0f;
	/** The places are known only after the next layout. */
	int32 FramesToWait = 0;
	float BeckonTime = 0.0f;
	FTimerHandle NavigationTimer;

	UPG2ControllerCareerCarouselMenu* GetController() const;
	void AddSlot(ECareerCarouselMenuSlotType Type, int32 Id);
	void KeepRoomForMiddle();
	UClass* GetContentClass(ECareerCarouselMenuSlotType Type) const;
	void PointAtNewMode();
	void UpdateArrows(float DeltaTime);
	void MoveBy(int32 Cards);
	void ShowLevel(int32 Level);
	void NavigateTo(ECareerCarouselMenuSlotType Type, int32 SlotId);
};
