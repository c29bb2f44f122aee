#include "HUD/TWHUDButton.h"

#include "Audio/AudioDevice.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDAssets.h"
#include "HUD/TWHUDTweenManager.h"
#include "Shared/PayingTap.h"

void UTWHUDButton::Init(UTWHUDObject* NewParent, const FName& LayoutName)
{
	Super::Init(NewParent, LayoutName);
	bTouchable = true;
	// For the animation.
	bUseRenderTransform = true;
	if (Owner && Owner->Images)
		ReleaseSoundIndex = Owner->Images->ClickSound;
}

void UTWHUDButton::SetTouchMargins(float Left, float Top, float Right, float Bottom)
{
	TouchMarginLeft = Left;
	TouchMarginTop = Top;
	TouchMarginRight = Right;
	TouchMarginBottom = Bottom;
}

bool UTWHUDButton::ContainsPoint(const FVector2D& Point) const
{
	return Point.X >= -TouchMarginLeft && Point.X <= Size.X + TouchMarginRight && Point.Y >= -TouchMarginTop
		&& Point.Y <= Size.Y + TouchMarginBottom;
}

void UTWHUDButton::OnTouchBegan(const FFocusHandle& Touch)
{
	Change(BS_Pressed, bPlayPressSound ? PressSoundIndex : INDEX_NONE, OnPressed, PressedScale);
}

void UTWHUDButton::OnTouchEnded(const FFocusHandle& Touch)
{
	// Where the window has it, as for the buttons of widgets.
	const FPayingTap Tap(Owner->GetPlaceInWindow().TransformPoint(Touch.Position));
	if (Tap.IsRepeated())
		OnTouchCancelled(Touch);
	else
		Click();
}

void UTWHUDButton::Click()
{
	Change(BS_Released, bPlayReleaseSounds ? ReleaseSoundIndex : INDEX_NONE, OnReleased, 1.0f);
}

void UTWHUDButton::OnTouchCancelled(const FFocusHandle& Touch)
{
	Change(BS_Released, bPlayReleaseSounds ? CancelSoundIndex : INDEX_NONE, OnCancelled, 1.0f);
}

void UTWHUDButton::OnTouchHeld(const FFocusHandle& Touch)
{
	SetStatus(BS_Hovered);
	OnHeld.Broadcast(this, Touch.DeltaSeconds);
}

void UTWHUDButton::Change(EButtonStatus NewStatus, int32 SoundIndex, const FTWHUDButtonEvent& Event, float TargetScale)
{
	SetStatus(NewStatus);
	PlaySound(SoundIndex);
	Event.Broadcast(this);
	if (bAnimateOnTouch)
		PlayTouchAnimation(TargetScale);
}

void UTWHUDButton::PlaySound(int32 SoundIndex) const
{
	if (Owner && Owner->Images && !Owner->AreUISoundsMuted())
		FAudioDevice::Get().Play(Owner->Images->GetSound(SoundIndex));
}

void UTWHUDButton::PlayTouchAnimation(float TargetScale)
{
	// From wherever the last one has got to.
	if (Owner && Owner->TweenManager)
		Owner->TweenManager->AddOrReplaceTween(
			this, TEXT("TWHUDButtonAnim"), &Scale, Scale, FVector2D(TargetScale), {.Duration = AnimationTime});
}
