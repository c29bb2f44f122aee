#include "EventScreens/PG2BoxingNightTutorial.h"

#include "MenuHUD/PG2HUD.h"
#include "UI/Widgets/CanvasPanelSlot.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2TextBlock.h"

static constexpr float DimFactor = 5.0f;

static void SetVisibilityOf(UWidget* Widget, ESlateVisibility Visibility)
{
	if (Widget)
		Widget->SetVisibility(Visibility);
}

static UCanvasPanelSlot* GetCanvasSlot(UWidget* Widget)
{
	return Widget ? Cast<UCanvasPanelSlot>(Widget->Slot) : nullptr;
}

void UPG2BoxingNightTutorial::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	if (const UCanvasPanelSlot* Slot = GetCanvasSlot(CanvasMainRef))
		MessageAnchors = Slot->GetAnchors();
}

void UPG2BoxingNightTutorial::SetMessage(const FText& Message)
{
	const bool bBoxes = CanvasTextRef && CanvasTextBigRef;
	if (Message.ToString().IsEmpty() && bBoxes)
	{
		for (UWidget* Part : {CanvasTextRef, CanvasTextBigRef, static_cast<UWidget*>(ImageCoachRef)})
			SetVisibilityOf(Part, ESlateVisibility::Collapsed);
		return;
	}
	for (UPG2TextBlock* Block : {TextMsgRef, TextMsgBigRef})
	{
		if (Block)
			Block->SetText(Message);
	}
	if (bBoxes)
	{
		constexpr int32 LongestShortText = 90;
		const bool bLong = Message.ToString().Len() > LongestShortText;
		CanvasTextRef->SetVisibility(bLong ? ESlateVisibility::Collapsed : ESlateVisibility::HitTestInvisible);
		CanvasTextBigRef->SetVisibility(bLong ? ESlateVisibility::HitTestInvisible : ESlateVisibility::Collapsed);
	}
	SetVisibilityOf(ImageCoachRef, ESlateVisibility::HitTestInvisible);
}

void UPG2BoxingNightTutorial::ShowTutorial()
{
	SetVisibilityOf(CanvasAllRef, ESlateVisibility::SelfHitTestInvisible);
	SetVisibilityOf(CanvasMainRef, ESlateVisibility::HitTestInvisible);
	SetVisibilityOf(ImageCoachRef, ESlateVisibility::HitTestInvisible);
	SetVisibilityOf(CanvasFingerRef, ESlateVisibility::Collapsed);
	PlayAnimation(AnimationShowRef);
}

void UPG2BoxingNightTutorial::ShowOverScreen(
	UPG2UserWidget& Screen, const FString& Message, const TArray<UPG2UserWidget*>& BrightParts)
{
	LightUpScreen();
	DarkScreen = &Screen;
	Screen.SetColorScaled(DimFactor);
	// What is part of the screen is as dark as the screen.
	BrightWidgets.Add(this);
	for (UPG2UserWidget* Part : BrightParts)
		BrightWidgets.Add(Part);
	for (const TWeakObjectPtr<UPG2UserWidget>& Widget : BrightWidgets)
		Widget->SetColorScaled(1.0f / DimFactor);
	SetMessage(FText::FromString(Message));
	ShowTutorial();
}

void UPG2BoxingNightTutorial::LightUpScreen()
{
	if (DarkScreen.IsValid())
		DarkScreen->SetColorScaled(1.0f / DimFactor);
	for (const TWeakObjectPtr<UPG2UserWidget>& Widget : BrightWidgets)
	{
		if (Widget.IsValid())
			Widget->SetColorScaled(DimFactor);
	}
	DarkScreen = nullptr;
	BrightWidgets.Empty();
}

void UPG2BoxingNightTutorial::HideTutorialHighlights()
{
	LightUpScreen();
	for (UWidget* Part : {CanvasAllRef, CanvasMainRef, static_cast<UWidget*>(ButtonAllRef), CanvasFingerRef})
		SetVisibilityOf(Part, ESlateVisibility::Collapsed);
	bFingerPlaced = false;
	FingerTarget = nullptr;
	// It may still be on its way.
	ButtonToSetFinger = nullptr;
	WidgetToSetFinger = nullptr;
}

void UPG2BoxingNightTutorial::SetFingerPosition(const FVector2D& AbsolutePoint)
{
	if (!CanvasFingerRef)
		return;
	// By direction.
	constexpr float Angles[] = {0.0f, 315.0f, 135.0f, 225.0f, 45.0f};
	constexpr int32 Loops = 10000;
	bFingerPlaced = true;
	CanvasFingerRef->SetVisibility(ESlateVisibility::HitTestInvisible);
	CanvasFingerRef->SetRenderTranslation(GetCachedGeometry().AbsoluteToLocal(AbsolutePoint));
	if (FingerDirection != ETutorialFingerDirection::Keep)
		CanvasFingerRef->SetRenderTransformAngle(Angles[static_cast<int32>(FingerDirection)]);
	FingerDirection = ETutorialFingerDirection::Keep;
	PlayAnimation(AnimationFingerRef, 0.0f, Loops, EUMGSequencePlayMode::PingPong);
}

void UPG2BoxingNightTutorial::SetFingerToButton(UPG2Button* Button, ETutorialFingerDirection Direction, float Delay)
{
	APG2HUD* HUD = GetHUD();
	if (!Button || !HUD)
		return;
	ButtonToSetFinger = Button;
	FingerDirection = Direction;
	HUD->GetWorldTimerManager().SetTimer(FingerTimer, this, &UPG2BoxingNightTutorial::OnFingerTimer, Delay);
}

void UPG2BoxingNightTutorial::OnFingerTimer()
{
	const UWidget* Target = WidgetToSetFinger ? static_cast<UWidget*>(WidgetToSetFinger) : ButtonToSetFinger;
	WidgetToSetFinger = nullptr;
	ButtonToSetFinger = nullptr;
	if (Target)
		PointAt(*Target);
}

static FVector2D GetMiddle(const UWidget& Widget)
{
	return Widget.GetCachedGeometry().GetAbsolutePositionAtCoordinates({0.5f, 0.5f});
}

void UPG2BoxingNightTutorial::PointAt(const UWidget& Target)
{
	// It stands at the edge until its screen has been laid out.
	const FVector2D Position = Target.GetCachedGeometry().GetAbsolutePosition();
	if (Position.X == 0.0f || Position.Y == 0.0f)
		return;
	FingerTarget = &Target;
	SetFingerPosition(GetMiddle(Target));
}

void UPG2BoxingNightTutorial::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	if (bFingerPlaced && CanvasFingerRef && FingerTarget.IsValid())
		CanvasFingerRef->SetRenderTranslation(MyGeometry.AbsoluteToLocal(GetMiddle(*FingerTarget)));
}

void UPG2BoxingNightTutorial::SetMessageOffset(float Up, float Right)
{
	UCanvasPanelSlot* Slot = GetCanvasSlot(CanvasMainRef);
	if (!Slot)
		return;
	const float Offset = FMath::Clamp(Up, 0.0f, 0.5f);
	FAnchors Anchors = MessageAnchors;
	Anchors.Minimum.Y -= Offset;
	Anchors.Maximum.Y -= Offset;
	Anchors.Minimum.X += Right;
	Slot->SetAnchors(Anchors);
}
