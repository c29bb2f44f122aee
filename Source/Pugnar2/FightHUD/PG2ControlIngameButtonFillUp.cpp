#include "FightHUD/PG2ControlIngameButtonFillUp.h"

#include "HUD/TWHUD.h"
#include "HUD/TWHUDFillImage.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTweenManager.h"

UPG2ControlIngameButtonFillUp* UPG2ControlIngameButtonFillUp::Create(
	UTWHUDObject* Parent, const FName& RingArea, const FName& IconArea, const FLinearColor& FillColor)
{
	UPG2ControlIngameButtonFillUp* Button = Make<UPG2ControlIngameButtonFillUp>(Parent, RingArea);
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

void UPG2ControlIngameButtonFillUp::SetState(bool bAvailable, float Fill)
{
	Icon->SetColor(FLinearColor::White.CopyWithNewOpacity(bAvailable ? 1.0f : 0.35f));
	Ring->SetValue(Fill);
	const int32 Level = bAvailable ? FMath::FloorToInt(Fill * static_cast<float>(LevelCount) + 0.01f) : 0;
	if (Level > ShownLevel)
		StartPulse(Level);
	ShownLevel = Level;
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
