#include "FightHUD/PG2ControlIngameButtonFillUp.h"

#include "HUD/TWHUD.h"
#include "HUD/TWHUDAssets.h"
#include "HUD/TWHUDFillImage.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTouch.h"
#include "HUD/TWHUDTweenManager.h"
#include "Shared/PG2Palette.h"

namespace
{
/** What the special move is worth: the more, the warmer. */
constexpr FLinearColor LevelColors[] = {
	{1.0f, 0.75f, 0.2f, 1.0f}, {1.0f, 0.4f, 0.05f, 1.0f}, {1.0f, 0.08f, 0.03f, 1.0f}};

/** How full the ring has to be for each dot. */
constexpr float LevelFills[] = {0.33f, 0.66f, 0.9999f};
}

UPG2ControlIngameButtonFillUp* UPG2ControlIngameButtonFillUp::Create(
	UTWHUDObject* Parent, const FName& RingArea, const FName& IconArea, const FLinearColor& FillColor)
{
	UPG2ControlIngameButtonFillUp* Button = Make<UPG2ControlIngameButtonFillUp>(Parent, RingArea);
	// The other thumb guards and dodges meanwhile.
	Button->bSharesTouch = true;
	const int32 RingImage = Button->Layout.ImageId;
	Button->Ring = UTWHUDFillImage::Create(Button, RingArea, RingImage, RingImage, true);
	Button->Ring->SetColors(FillColor, FLinearColor(1.0f, 1.0f, 1.0f, 0.25f));
	Button->Icon = UTWHUDImage::Create(Button, IconArea);
	Button->PulseImage = UTWHUDImage::Create(Button, IconArea);
	Button->PulseImage->bUseRenderTransform = true;
	Button->PulseImage->Alpha = 0.0f;
	Button->SetState(false, 0.0f);
	return Button;
}

void UPG2ControlIngameButtonFillUp::OnTouchEnded(const FFocusHandle& Touch)
{
	// Whoever slides off, or pauses the fight meanwhile, has thought better of it.
	if (Owner->RootObject->FindTouchTarget(Touch.Position) == this)
		Super::OnTouchEnded(Touch);
	else
		OnTouchCancelled(Touch);
}

void UPG2ControlIngameButtonFillUp::SetState(bool bAvailable, float Fill)
{
	Icon->SetColor(FLinearColor::White.CopyWithNewOpacity(bAvailable ? 1.0f : 0.35f));
	Ring->SetValue(Fill);
	int32 Level = 0;
	while (bAvailable && Level < LevelCount && Fill >= LevelFills[Level])
		++Level;
	for (int32 Dot = 0; Dot < LevelDots.Num(); ++Dot)
		LevelDots[Dot]->SetColor(Dot < Level ? LevelColors[Level - 1] : PaletteGrey24);
	if (Level > ShownLevel)
		StartPulse(Level);
	ShownLevel = Level;
}

void UPG2ControlIngameButtonFillUp::ShowLevels()
{
	constexpr float DotSize = 0.17f;
	const int32 Picture = Owner->Images->GetImageId(TEXT("IT_icon_win_dot"));
	for (int32 Dot = 0; Dot < LevelCount; ++Dot)
	{
		UTWHUDImage* Image = LevelDots.Add_GetRef(UTWHUDImage::Create(this, NAME_None, Picture));
		Image->SetSize(Size * DotSize);
		// Below the button, where no thumb covers them.
		Image->AlignToParent({0.5f + 0.22f * static_cast<float>(Dot - 1), 1.08f}, {0.5f, 0.5f});
	}
}

void UPG2ControlIngameButtonFillUp::StartPulse(int32 Count)
{
	constexpr float PulseSeconds = 0.33f;
	UTWHUDTweenManager& Tweens = *Owner->TweenManager;
	Tweens.RemoveTweens(PulseImage, TEXT("Pulse"));
	for (int32 Index = 0; Index < Count; ++Index)
	{
		const FTWHUDTweenRun Run{.Duration = PulseSeconds, .Delay = PulseSeconds * static_cast<float>(Index)};
		Tweens.AddTween(
			PulseImage, TEXT("Pulse"), &PulseImage->Scale, FVector2D(1.0f, 1.0f), FVector2D(2.0f, 2.0f), Run);
		Tweens.AddTween(PulseImage, TEXT("Pulse"), &PulseImage->Alpha, 0.66f, 0.0f, Run);
	}
}
