#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2BottomBarUserWidget.generated.h"

class UCanvasPanel;
class UNamedSlot;
class UPG2BottomBarOfferSlot;
class UPG2BottomBarOfferSlotDoubleOffer;
class UPG2BoxingNightTutorial;
class UPG2ControllerBottomBar;
class UPG2ControllerCareerCarouselMenu;
class UPG2Image;
class UPG2TextBlock;
class USizeBox;

UENUM(BlueprintType)
enum EBottomBarUserWidgetButtonCategory : uint8
{
	EBBUWBC_DAILYTASKS,
	EBBUWBC_GYM,
	EBBUWBC_CUSTOMIZATION_OR_NEW_SHOP,
	EBBUWBC_LOTTERY
};

UENUM(BlueprintType)
enum EBottomBarUserWidgetOfferSide : uint8
{
	EBBUWOS_LEFT,
	EBBUWOS_RIGHT
};

DECLARE_MULTICAST_DELEGATE(FPG2BottomBarEvent);

/**
 * The bar of buttons at the lower edge of the career's screens. It doesn't know where they lead: the screen that shows
 * the bar listens. The bar itself goes out of the way of popups and of panels that don't need it.
 */
UCLASS()
class UPG2BottomBarUserWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	FPG2BottomBarEvent OnBottomBarDailyTasksButtonReleased;
	FPG2BottomBarEvent OnBottomBarGymButtonReleased;
	FPG2BottomBarEvent OnBottomBarMainButtonReleased;
	FPG2BottomBarEvent OnBottomBarCustomizationOrNewShopButtonReleased;
	FPG2BottomBarEvent OnBottomBarLotteryButtonReleased;
	FPG2BottomBarEvent OnBottomBarBackButtonReleased;
	FPG2BottomBarEvent OnBottomBarNextButtonReleased;

	// clang-format off
	UPROPERTY() UCanvasPanel* MainCanvasPanelRef;
	UPROPERTY() UCanvasPanel* BackgroundCanvasPanelRef;
	UPROPERTY() UWidgetAnimation* SlideDownAnimationRef;
	UPROPERTY() UWidgetAnimation* SlideUpAnimationRef;
	UPROPERTY() UWidgetAnimation* ShowLeftOfferSlotWithAlphaAnimationRef;
	UPROPERTY() UWidgetAnimation* ShowRightOfferSlotWithAlphaAnimationRef;

	UPROPERTY() UPG2Button* DailyTasksButtonRef;
	UPROPERTY() UPG2TextBlock* DailyTasksButtonTextRef;
	UPROPERTY() UPG2Button* GymButtonRef;
	UPROPERTY() UPG2TextBlock* GymButtonTextRef;
	UPROPERTY() UPG2Button* FightButtonRef;
	UPROPERTY() UPG2TextBlock* FightButtonTextRef;
	UPROPERTY() UPG2Button* CustomizationButtonRef;
	UPROPERTY() UPG2TextBlock* CustomizationButtonTextRef;
	UPROPERTY() UPG2Button* LotteryButtonRef;
	UPROPERTY() UPG2TextBlock* LotteryButtonTextRef;
	UPROPERTY() UPG2Button* BackButtonRef;
	UPROPERTY() UPG2TextBlock* BackButtonTextRef;
	UPROPERTY() UPG2Button* NextButtonRef;
	UPROPERTY() UPG2TextBlock* NextButtonTextRef;

	UPROPERTY() UWidget* DailyTasksNotificationPanelRef;
	UPROPERTY() UWidget* GymNotificationPanelRef;
	UPROPERTY() UWidget* CustomizationNotificationPanelRef;
	UPROPERTY() UWidget* LotteryNotificationPanelRef;

	UPROPERTY() UPG2Image* DailyTasksBackgroundImageRef;
	UPROPERTY() UPG2Image* DailyTasksButtonIconRef;
	UPROPERTY() UPG2Image* GymBackgroundImageRef;
	UPROPERTY() UPG2Image* GymButtonIconRef;
	UPROPERTY() UPG2Image* CustomizationBackgroundImageRef;
	UPROPERTY() UPG2Image* CustomizationOrNewShopButtonIcon1Ref;
	UPROPERTY() UPG2Image* CustomizationOrNewShopButtonIcon2Ref;
	UPROPERTY() UPG2Image* LotteryBackgroundImageRef;
	UPROPERTY() UPG2Image* LotteryButtonIconRef;
	UPROPERTY() UPG2Image* MainButtonIconRef;

	UPROPERTY() UNamedSlot* LeftOfferNamedSlotRef;
	UPROPERTY() UNamedSlot* RightOfferNamedSlotRef;
	UPROPERTY() UNamedSlot* SeasonThemeOverlayNamedSlotRef;
	/** Made with the first offer. */
	UPROPERTY() UPG2BottomBarOfferSlot* LeftOfferSlot;
	UPROPERTY() UPG2BottomBarOfferSlot* RightOfferSlot;
	UPROPERTY() UPG2BottomBarOfferSlotDoubleOffer* DoubleOfferSlot;
	/** The shop's two icons take turns. */
	UPROPERTY() UWidgetAnimation* IconCrossfadeAnimationRef;

	/** While the player learns where the shop is. */
	UPROPERTY() UPG2BoxingNightTutorial* NewShopAndInventoryTutorialWidget;

	UPROPERTY() USizeBox* SpacerLeft1Ref;
	UPROPERTY() USizeBox* SpacerLeft2Ref;
	UPROPERTY() USizeBox* SpacerRight1Ref;
	UPROPERTY() USizeBox* SpacerRight2Ref;
	// clang-format on

	/** "Fight" over the game modes, and the way to them everywhere else. */
	void UpdateMainButton();
	/** Grey, and deaf. */
	void SetButtonDisabled(EBottomBarUserWidgetButtonCategory Category, bool bDisabled);
	void SetOfferSlot(bool bRight, const FString& FirstImageAtlasName, const FString& ButtonText, int32 ButtonTime);
	/** Today's two boxers, at the left; nothing on a day without them. */
	void SetDoubleOffer();
	bool IsNewCareerEnabled() const { return bNewCareerEnabled; }
	bool IsSlidDown() const { return bIsSlidDown; }

	/** If that is what the shop's lessons want now. Then only the shop's button works. */
	void StartNewShopTutorial();
	void FinishNewShopTutorial();
	void HideNewShopTutorial();
	bool IsLessonRunning() const { return NewShopAndInventoryTutorialWidget != nullptr; }

	UFUNCTION(BlueprintCallable)
	void SlideDown(float StartTime);
	UFUNCTION(BlueprintCallable)
	void SlideUp();
	UFUNCTION(BlueprintCallable)
	void SetBackButtonVisible(bool InNewState);
	UFUNCTION(BlueprintCallable)
	void SetNextButtonVisible(bool InNewState);

	// clang-format off
	UFUNCTION() void DailyTasksButtonReleased() { Tell(DailyTasksButtonRef, OnBottomBarDailyTasksButtonReleased); }
	UFUNCTION() void GymButtonReleased() { Tell(GymButtonRef, OnBottomBarGymButtonReleased); }
	UFUNCTION() void MainButtonReleased() { Tell(FightButtonRef, OnBottomBarMainButtonReleased); }
	UFUNCTION() void CustomizationOrNewShopButtonReleased();
	UFUNCTION() void LotteryButtonReleased() { Tell(LotteryButtonRef, OnBottomBarLotteryButtonReleased); }
	// clang-format on
	UFUNCTION()
	void BackButtonReleased();
	UFUNCTION()
	void NextButtonReleased();

protected:
	virtual void NativeConstruct() override;
	virtual void NativeDestruct() override;
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;
	virtual void ReleaseSlateResources(bool bReleaseChildren) override;

private:
	/** What makes up a button that can be switched off. */
	struct FButtonParts
	{
		UPG2Button* Button;
		UPG2Image* Background;
		UPG2Image* Icons[2];
	};

	bool bIsSlidDown = true;
	bool bLeftOfferSlotFaded = true;
	bool bRightOfferSlotFaded = true;
	bool bNewCareerEnabled = false;
	/** By category. */
	FLinearColor DefaultIconColors[4];

	/** Unless another button has to be pressed first. */
	void Tell(const UPG2Button* Button, const FPG2BottomBarEvent& Event) const;

	UPG2ControllerCareerCarouselMenu* GetCarousel() const;
	bool IsCarouselOpen() const;
	FButtonParts GetParts(int32 Category) const;

	void SetTexts();
	void SetSpacerPadding();
	void DecorateForSeason();
	/** Null while the map's tutorial hides the bar, and so on: what it should do now. */
	bool ShouldBeUp() const;
	void UpdateForCarousel();
	void FadeOfferSlot(EBottomBarUserWidgetOfferSide Side, bool bFade);
};
