#pragma once

#include "UI/Widgets/Layout.h"
#include "UMG/Common/PG2UserWidget.h"
#include "World/TimerManager.h"
#include "PG2BoxingNightTutorial.generated.h"

class UPG2Image;
class UPG2TextBlock;

/** Where the finger points. */
enum class ETutorialFingerDirection : uint8
{
	/** As before. */
	Keep,
	UpLeft,
	DownRight,
	DownLeft,
	UpRight
};

/**
 * What the trainer says over the widgets of a menu, and his finger. The screen around it decides when, and what a tap
 * on the button that covers everything does.
 */
UCLASS()
class UPG2BoxingNightTutorial : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UWidget* CanvasAllRef;
	UPROPERTY() UPG2Button* ButtonAllRef;
	UPROPERTY() UWidget* CanvasMainRef;
	UPROPERTY() UWidget* CanvasTextRef;
	UPROPERTY() UPG2TextBlock* TextMsgRef;
	UPROPERTY() UWidget* CanvasTextBigRef;
	UPROPERTY() UPG2TextBlock* TextMsgBigRef;
	UPROPERTY() UWidgetAnimation* AnimationShowRef;
	UPROPERTY() UWidget* CanvasFingerRef;
	UPROPERTY() UWidgetAnimation* AnimationFingerRef;
	UPROPERTY() UPG2Image* ImageCoachRef;
	/** What the finger will point at. The widget comes before the button. */
	UPROPERTY() UPG2Button* ButtonToSetFinger;
	UPROPERTY() UPG2UserWidget* WidgetToSetFinger;
	// clang-format on

	/** For this step. */
	bool bFingerPlaced = false;

	/** Long texts have a larger box. An empty one takes the trainer away, too. */
	void SetMessage(const FText& Message);
	/** Without the finger. */
	void ShowTutorial();
	/** Says it while the screen is dark, but for these parts of it. */
	void ShowOverScreen(
		UPG2UserWidget& Screen, const FString& Message, const TArray<UPG2UserWidget*>& BrightParts = {});
	void HideTutorialHighlights();
	/** On the screen. */
	void SetFingerPosition(const FVector2D& AbsolutePoint);
	/** As soon as it has a place. The finger stays there, also when the window changes its size. */
	void PointAt(const UWidget& Target);
	/** Buttons have no place before they were laid out, hence the delay. */
	void SetFingerToButton(UPG2Button* Button, ETutorialFingerDirection Direction, float Delay);
	/** Moves the message up by a part of the height, half of it at most, and to the right by a part of the width. */
	void SetMessageOffset(float Up, float Right = 0.0f);

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;

private:
	ETutorialFingerDirection FingerDirection = ETutorialFingerDirection::Keep;
	FTimerHandle FingerTimer;
	TWeakObjectPtr<const UWidget> FingerTarget;
	FAnchors MessageAnchors;
	/** What is dark now, and what in it isn't. */
	TWeakObjectPtr<UPG2UserWidget> DarkScreen;
	TArray<TWeakObjectPtr<UPG2UserWidget>> BrightWidgets;

	void OnFingerTimer();
	void LightUpScreen();
};
