#pragma once

#include "Menu/PG2NewsBarConfiguration.h"
#include "UMG/Common/PG2UserWidget.h"
#include "PG2NewsBarWidget.generated.h"

class UNamedSlot;
class UPG2TextBlock;

/** A strip with the news running through it. Its button opens a window with more of them below. */
UCLASS()
class UPG2NewsBarWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* BreakingNewsTextRef;
	UPROPERTY() UPG2Button* InteractiveButtonRef;
	UPROPERTY() UPG2TextBlock* InteractiveButtonTextRef;
	UPROPERTY() UPG2Button* CloseButtonRef;
	/** The room that the text runs through. */
	UPROPERTY() UWidget* TickerAreaRef;
	UPROPERTY() UPG2TextBlock* NewsTickerTextRef;
	UPROPERTY() UPG2TextBlock* NewsTickerTextCopyRef;
	UPROPERTY() UWidget* SlidingCanvasPanelRef;
	UPROPERTY() UWidget* MainDimImageRef;
	UPROPERTY() UNamedSlot* ContentSlotRef;
	UPROPERTY() UPG2UserWidget* ContentWidget;
	UPROPERTY() UWidgetAnimation* SlidingWidgetOpenAnimationRef;
	UPROPERTY() UWidgetAnimation* SlidingWidgetCloseAnimationRef;
	UPROPERTY() UWidgetAnimation* HideBarAnimationRef;
	UPROPERTY() UWidgetAnimation* ShowBarAnimationRef;
	// clang-format on

	void HideAnimated();

	UFUNCTION()
	void InteractiveButtonReleased();
	UFUNCTION()
	void CloseButtonReleased();
	// The animations call these.
	UFUNCTION(BlueprintCallable)
	void SlidingAnimationEnded();
	UFUNCTION(BlueprintCallable)
	void HidingAnimationEnded();

protected:
	virtual void NativeConstruct() override;
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;

private:
	FNewsBarConfiguration Configuration;
	/** Before the text begins to run. */
	float StartDelay = 1.0f;
	/** How far it has come. */
	float TickerPos = 0.0f;
	bool bWindowOpen = false;
	bool bSliding = false;
	bool bHiding = false;
	bool bDimmed = false;

	void MoveTicker(float DeltaTime);
	void OpenWindow();
	void CloseWindow();
	void FollowLink();
	void Report(const TCHAR* Event, const TMap<FString, FString>& Values = {}) const;
	void SetShown(UWidget* Widget, bool bShown) const;
};
