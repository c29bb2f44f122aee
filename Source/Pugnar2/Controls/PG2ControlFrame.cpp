#include "Controls/PG2ControlFrame.h"

#include "Controls/PG2ControlRectangle.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDTweenManager.h"
#include "Shared/PG2Palette.h"

void UPG2ControlFrame::Init(UTWHUDObject* NewParent, const FName& LayoutName, bool bCanBePressed)
{
	Super::Init(NewParent, LayoutName);
	Background = UPG2ControlRectangle::Create(this, NAME_None, PaletteTranslucentSlate);
	if (bCanBePressed)
	{
		TouchArea = UTWHUDButton::Create(this);
		TouchArea->bAnimateOnTouch = false;
		TouchArea->OnPressed.AddUObject(this, &UPG2ControlFrame::OnPressed);
		TouchArea->OnReleased.AddUObject(this, &UPG2ControlFrame::OnReleased);
		TouchArea->OnCancelled.AddUObject(this, &UPG2ControlFrame::OnReleased);
	}
	SetSize(Size);
}

void UPG2ControlFrame::SetColor(const FLinearColor& Color)
{
	Background->SetColor(Color);
}

void UPG2ControlFrame::SetSize(const FVector2D& NewSize)
{
	Super::SetSize(NewSize);
	if (Background)
		Background->SetSize(NewSize);
	if (TouchArea)
		TouchArea->SetSize(NewSize);
}

void UPG2ControlFrame::OnPressed(UTWHUDButton* Button)
{
	FadeTo(TEXT("FramePressedColorFade"), PaletteGrey15);
}

void UPG2ControlFrame::OnReleased(UTWHUDButton* Button)
{
	FadeTo(TEXT("FrameReleasedColorFade"), PaletteDarkGrey);
}

void UPG2ControlFrame::FadeTo(const TCHAR* TweenName, const FLinearColor& Color)
{
	UTWHUDTweenManager* Tweens = Owner->TweenManager;
	for (const TCHAR* Name : {TEXT("FramePressedColorFade"), TEXT("FrameReleasedColorFade")})
		Tweens->RemoveTweens(Background, Name);
	Tweens->AddTween(Background, TweenName, &Background->Color, Background->Color, Color, {.Duration = 0.15f});
}
