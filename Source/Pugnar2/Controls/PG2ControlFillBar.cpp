#include "Controls/PG2ControlFillBar.h"

#include "Controls/ControlAssets.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlRhomboid.h"
#include "HUD/InterfaceSound.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTweenManager.h"

static const FName FillTween(TEXT("FillBarFill"));
static const FName GainTween(TEXT("FillBarGain"));

void UPG2ControlFillBar::Init(UTWHUDObject* NewParent, const FName& LayoutName, bool bNewRectangle)
{
	Super::Init(NewParent, LayoutName);
	bRectangle = bNewRectangle;
	SoundProgress = InterfaceSound::Find(TEXT("CUE_GUI_YELLOW_PROGRESSBAR_BUILDUP"));
	SoundLevelUp = InterfaceSound::Find(TEXT("CUE_GUI_YELLOW_PROGRESSBAR_LEVELUP"));
	SoundFinished = InterfaceSound::Find(TEXT("CUE_GUI_YELLOW_PROGRESSBAR_STOP"));
	Glow = UTWHUDImage::Create(this, NAME_None, ControlAssets::FindImage(TEXT("IT_light_round")));
	Glow->SetColor(PaletteGold);
	Track = MakeLayer(PaletteDarkGrey, PaletteDarkGrey);
	Gain = MakeLayer(PaletteLime, PaletteLime);
	Fill = MakeLayer(PaletteGreen, (PaletteGreen * 0.6f).CopyWithNewOpacity(1.0f));
	Charge = MakeLayer(PaletteGold, PaletteOrange);
	Charge->Alpha = 0.0f;
	Shine = MakeLayer(PaletteGold.CopyWithNewOpacity(0.0f), PaletteGold, true);
	UpdateLayers();
}

UTWHUDObject* UPG2ControlFillBar::MakeLayer(const FLinearColor& Start, const FLinearColor& End, bool bAcross)
{
	if (bRectangle)
	{
		UPG2ControlRectangle* Layer = UPG2ControlRectangle::Create(this, NAME_None, Start);
		bAcross ? Layer->SetHorizontalGradient(Start, End) : Layer->SetVerticalGradient(Start, End);
		return Layer;
	}
	UPG2ControlRhomboid* Layer = UPG2ControlRhomboid::Create(this, NAME_None, Start);
	Layer->StartColor = Start;
	Layer->EndColor = End;
	if (bAcross)
		Layer->GradientStyle = ERhomboidGradientStyle::Horizontal;
	return Layer;
}

void UPG2ControlFillBar::PaintLayer(UTWHUDObject* Layer, const FLinearColor& Top, const FLinearColor& Bottom) const
{
	if (bRectangle)
		return static_cast<UPG2ControlRectangle*>(Layer)->SetVerticalGradient(Top, Bottom);
	static_cast<UPG2ControlRhomboid*>(Layer)->StartColor = Top;
	static_cast<UPG2ControlRhomboid*>(Layer)->EndColor = Bottom;
}

void UPG2ControlFillBar::SetFillColor(const FLinearColor& Top, const FLinearColor& Bottom)
{
	PaintLayer(Fill, Top, Bottom);
}

void UPG2ControlFillBar::SetTrackColor(const FLinearColor& Color)
{
	PaintLayer(Track, Color, Color);
}

void UPG2ControlFillBar::SetSize(const FVector2D& NewSize)
{
	Super::SetSize(NewSize);
	UpdateLayers();
}

void UPG2ControlFillBar::PlaceLayer(UTWHUDObject* Layer, float From, float To) const
{
	// A slanted layer is wider than its rectangle, so the whole width must be shared out.
	Layer->SetSize(Size);
	const float Slant = bRectangle ? 0.0f : static_cast<UPG2ControlRhomboid*>(Layer)->GetSlantWidth();
	const float Width = Size.X + Slant;
	Layer->SetPosition({From * Width, 0.0f});
	Layer->SetSize({(To - From) * Width - Slant, Size.Y});
	Layer->bVisible = To > From;
}

void UPG2ControlFillBar::UpdateLayers()
{
	if (!Shine)
		return;
	constexpr float ShineLength = 0.12f;
	Glow->SetSize(Size * FVector2D(1.2f, 2.6f));
	Glow->SetPosition((Size - Glow->GetSize()) * 0.5f);
	Glow->bVisible = IsFilling();
	PlaceLayer(Track, 0.0f, 1.0f);
	PlaceLayer(Fill, 0.0f, ShownFill);
	PlaceLayer(Charge, 0.0f, ShownFill);
	PlaceLayer(Gain, ShownFill, FMath::Min(ShownFill + ShownGain, 1.0f));
	PlaceLayer(Shine, FMath::Max(ShownFill - ShineLength, 0.0f), IsFilling() ? ShownFill : 0.0f);
}

void UPG2ControlFillBar::SetCharging(bool bCharging)
{
	Owner->TweenManager->AddOrReplaceTween(
		Charge, TEXT("ColorChange"), &Charge->Alpha, Charge->Alpha, bCharging ? 1.0f : 0.0f, {.Duration = 0.5f});
}

void UPG2ControlFillBar::ShowFill(float Fraction)
{
	ShownFill = Fraction;
	UpdateLayers();
}

void UPG2ControlFillBar::ShowGain(float Fraction)
{
	ShownGain = Fraction;
	UpdateLayers();
}

void UPG2ControlFillBar::ShowLevel(int32 Level, bool bGained)
{
	ShownLevel = Level;
	OnLevelChanged(bGained);
}

void UPG2ControlFillBar::StopFilling()
{
	if (Owner && Owner->TweenManager)
		Owner->TweenManager->RemoveTweens(this, FillTween);
	if (std::exchange(bFilling, false))
		Owner->StopUISound(SoundProgress);
	LevelsToGain = 0;
}

void UPG2ControlFillBar::ResetFill()
{
	StopFilling();
	TargetFill = 0.0f;
	ShowFill(0.0f);
}

void UPG2ControlFillBar::SetFillValue(int32 Level, float Fraction, float Duration)
{
	const int32 Gained = FMath::Max(FMath::TruncToInt(Fraction), 0);
	const float NewTarget = FMath::Clamp(Fraction - static_cast<float>(Gained), 0.0f, 1.0f);
	if (Fraction == 0.0f && ShownGain > 0.0f)
		SetGain(0.0f);
	const bool bSame =
		Level == ShownLevel + LevelsToGain && NewTarget == TargetFill && (IsFilling() || ShownFill == NewTarget);
	if (bSame)
		return;

	StopFilling();
	TargetFill = NewTarget;
	ShowLevel(Level - Gained, false);
	if (Duration <= 0.0f || !Owner || !Owner->TweenManager)
		return ShowFill(TargetFill);
	LevelsToGain = Gained;
	RoundDuration = Duration;
	FillNextRound();
}

void UPG2ControlFillBar::FillNextRound()
{
	bFilling = true;
	Owner->PlayUISound(SoundProgress);
	Owner->TweenManager->AddTween(this, FillTween,
		TDelegate<void(float)>::CreateUObject(this, &UPG2ControlFillBar::ShowFill), ShownFill,
		LevelsToGain > 0 ? 1.0f : TargetFill,
		{.Duration = RoundDuration,
			.Method = InterpolationMethod_Smoothstep,
			.OnFinished = FTWHUDTweenFinished::CreateUObject(this, &UPG2ControlFillBar::OnRoundFilled)});
}

void UPG2ControlFillBar::OnRoundFilled(UObject* Target, FName TweenName)
{
	Owner->StopUISound(SoundProgress);
	Owner->PlayUISound(LevelsToGain > 0 ? SoundLevelUp : SoundFinished);
	if (LevelsToGain <= 0)
	{
		bFilling = false;
		return UpdateLayers();
	}
	--LevelsToGain;
	ShownFill = 0.0f;
	ShowLevel(ShownLevel + 1, true);
	FillNextRound();
}

void UPG2ControlFillBar::SetGain(float Fraction, float Duration)
{
	if (!Owner || !Owner->TweenManager)
		return ShowGain(Fraction);
	Owner->TweenManager->RemoveTweens(this, GainTween);
	Owner->TweenManager->AddTween(this, GainTween,
		TDelegate<void(float)>::CreateUObject(this, &UPG2ControlFillBar::ShowGain), ShownGain, Fraction,
		{.Duration = Duration});
}
