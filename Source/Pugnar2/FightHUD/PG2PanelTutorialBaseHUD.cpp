#include "FightHUD/PG2PanelTutorialBaseHUD.h"

#include "Controls/PG2ControlRectangle.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDTweenManager.h"
#include "Shared/PG2Palette.h"

namespace
{
constexpr float BackgroundFadeAlphaMin = 0.5f;
constexpr float BackgroundFadeAlphaMax = 0.7f;
}

void UPG2PanelTutorialBaseHUD::Build()
{
	for (const FSide& Side : {Left, Right})
	{
		UPG2ControlRectangle*& Background = Backgrounds[Side.Index];
		Background = UPG2ControlRectangle::Create(this, NAME_None, PaletteBlack);
		Background->SetSize(Size * FVector2D(0.5f, 1.0f));
		Background->SetPosition({Size.X * 0.5f * static_cast<float>(Side.Index), 0.0f});
		Background->Alpha = 0.0f;
		Background->SetActive(false);
	}
}

void UPG2PanelTutorialBaseHUD::DimBehind(UTWHUDObject* Display)
{
	for (UPG2ControlRectangle* Background : Backgrounds)
		Background->SetParentAt(Display, 0);
}

void UPG2PanelTutorialBaseHUD::SetActive(bool bNewActive)
{
	Super::SetActive(bNewActive);
	for (UPG2ControlRectangle* Background : Backgrounds)
	{
		if (!bNewActive && Background)
			Background->SetActive(false);
	}
}

void UPG2PanelTutorialBaseHUD::Tween(const FSide& Side, float From, float To, const FTWHUDTweenRun& Run)
{
	Owner->TweenManager->AddOrReplaceTween(this, Side.TweenName, &Backgrounds[Side.Index]->Alpha, From, To, Run);
}

void UPG2PanelTutorialBaseHUD::FadeIn(const FSide& Side)
{
	Tween(Side, Backgrounds[Side.Index]->Alpha, BackgroundFadeAlphaMax,
		{.Duration = 1.0f,
			.Method = InterpolationMethod_Smoothstep,
			.OnFinished =
				FTWHUDTweenFinished::CreateWeakLambda(this, [this, Side = &Side](UObject*, FName) { Pulse(*Side); })});
	Backgrounds[Side.Index]->SetActive(true);
}

void UPG2PanelTutorialBaseHUD::DimBackgrounds()
{
	for (const FSide& Side : {Left, Right})
	{
		Backgrounds[Side.Index]->SetActive(true);
		Tween(Side, 0.0f, 0.8f, {.Duration = 0.5f});
	}
}

void UPG2PanelTutorialBaseHUD::Pulse(const FSide& Side)
{
	Tween(Side, BackgroundFadeAlphaMax, BackgroundFadeAlphaMin,
		{.Duration = 1.0f, .Method = InterpolationMethod_Smoothstep, .LoopMode = TweenLoopMode_Bounce});
}

void UPG2PanelTutorialBaseHUD::FadeOut(const FSide& Side)
{
	UPG2ControlRectangle* Background = Backgrounds[Side.Index];
	if (!Background->bActive)
		return;
	Tween(Side, Background->Alpha, 0.0f,
		{.Duration = 1.0f,
			.Method = InterpolationMethod_Smoothstep,
			.OnFinished = FTWHUDTweenFinished::CreateWeakLambda(
				this, [Background](UObject*, FName) { Background->SetActive(false); })});
}
