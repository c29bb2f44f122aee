#include "FightHUD/PG2ControlDodgeVirtualStick.h"

#include "HUD/TWHUD.h"
#include "HUD/TWHUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTweenManager.h"
#include "Shared/PG2Palette.h"

void UPG2ControlDodgeVirtualStick::Init(UTWHUDObject* NewParent, const FName& LayoutName)
{
	Super::Init(NewParent, LayoutName);
	bKeepImagesVisible = false;
	SetSecondImage(TEXT("joystick_ring_dodge"), Owner->Images->GetImageId(TEXT("IT_joystick_ring")));
	SetBaseImage(TEXT("btn_background_joystick"), Owner->Images->GetImageId(TEXT("IT_btn_background")));
	SetKnobImage(TEXT("btn_dodge_move"), Owner->Images->GetImageId(TEXT("IT_btn_dodge_move")));
	DodgeIcon = UTWHUDImage::Create(this, TEXT("btn_dodge"));
	SetHeld(false);
}

void UPG2ControlDodgeVirtualStick::SetHeld(bool bNewHeld)
{
	bHeld = bNewHeld;
	SetAxisLocks(!bHeld, !bHeld);
	DodgeIcon->Alpha = bHeld ? 0.0f : 1.0f;
	SetKnobAlpha(bHeld ? 1.0f : 0.0f);
}

void UPG2ControlDodgeVirtualStick::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	DodgeIcon->SetColor(IsPressed() ? PaletteGrey70 : PaletteWhite);
	constexpr float HoldDelay = 0.1f;
	const bool bNowHeld = IsPressed() && GetHoldTime() > HoldDelay;
	if (bNowHeld == bHeld)
		return;
	SetHeld(bNowHeld);
	if (!bHeld)
		return;
	GrowRings();
	OnDodgeHold.Broadcast(this);
}

void UPG2ControlDodgeVirtualStick::OnTouchHeld(const FFocusHandle& Touch)
{
	// It may have been pulled before it was a stick.
	OnTouchMoved(Touch);
}

void UPG2ControlDodgeVirtualStick::OnTouchEnded(const FFocusHandle& Touch)
{
	// A quick finger has pulled it before it looks like a stick.
	SetAxisLocks(false, false);
	Super::OnTouchEnded(Touch);
	SetHeld(false);
}

void UPG2ControlDodgeVirtualStick::GrowRings()
{
	const auto Grow = [this](UTWHUDImage* Ring, const TCHAR* Name)
	{
		Ring->bUseRenderTransform = true;
		Owner->TweenManager->AddOrReplaceTween(
			Ring, Name, &Ring->Scale, FVector2D(0.5f), FVector2D(1.0f), {.Duration = 0.15f});
	};
	Grow(BaseImage, TEXT("TWHUDDodgeBackground"));
	Grow(SecondImage, TEXT("TWHUDDodgeRing"));
}
