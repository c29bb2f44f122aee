#include "EventScreens/PG2ControlTournamentProgressBar.h"

#include "Controls/PG2ControlFillBar.h"
#include "Controls/PG2ControlRectangle.h"
#include "EventScreens/PG2ControlTournamentPlayerPlaceBox.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Shared/PG2Palette.h"

void UPG2ControlTournamentProgressBar::Init(UTWHUDObject* NewParent)
{
	constexpr FLinearColor BeltColors[SegmentCount] = {PaletteSlate, PaletteBrown, PaletteGrey87, PaletteGold};
	constexpr FLinearColor Glow(1.0f, 1.0f, 1.0f, 0.25f);
	// As wide as the bar, so that the place box stays above it.
	Super::Init(NewParent, TEXT("area_player_place_bar"));
	ScaleWidthByHUDFactor();
	const float Quarter = Size.X / SegmentCount;
	Bar = UPG2ControlFillBar::Create(this, NAME_None, true);
	Bar->SetSize(Size);
	Progress = UPG2ControlRectangle::Create(this, NAME_None, PaletteWhite);
	Progress->SetHorizontalGradient(Glow.CopyWithNewOpacity(0.0f), Glow);
	Progress->SetSize({Quarter / 2.0f, Size.Y});
	for (int32 Index = 0; Index < SegmentCount; ++Index)
	{
		const float Start = Quarter * static_cast<float>(Index);
		for (const TCHAR* Area : {TEXT("area_progress_belt1"), TEXT("area_progress_belt2")})
		{
			UPG2ControlRectangle* Belt = UPG2ControlRectangle::Create(this, Area, BeltColors[Index]);
			Belt->SetPositionX(Start);
			Belt->SetSize({Quarter, Belt->GetSize().Y});
		}
		if (Index > 0)
		{
			UPG2ControlRectangle* Line =
				UPG2ControlRectangle::Create(this, TEXT("area_progress_bar_line_1"), PaletteWhite);
			Line->SetPositionX(Start);
		}
		UTWHUDTextBox* Label = UTWHUDTextBox::Create(this, TEXT("area_text_value_of_points_1"), FString(),
			{.Font = UPG2HUDAssets::Get()->FontHandle40, .Alignment = TBA_Centered});
		Label->SetPositionX(Start);
		Label->SetSize({Quarter, Label->GetSize().Y});
		Labels.Add(Label);
	}
	PlaceBox = UPG2ControlTournamentPlayerPlaceBox::Create(this, false);
	Reset();
}

void UPG2ControlTournamentProgressBar::SetPlaceThresholds(int32 All, int32 Third, int32 Second, int32 First)
{
	const int32 Places[SegmentCount + 1] = {All, Third, Second, First, 0};
	for (int32 Index = 0; Index < SegmentCount; ++Index)
	{
		Thresholds[Index] = Places[Index];
		Widths[Index] = Places[Index] - Places[Index + 1];
		Labels[Index]->SetText(FString::FromInt(Places[Index]));
	}
}

void UPG2ControlTournamentProgressBar::Reset()
{
	Progress->SetActive(false);
	Bar->ResetFill();
	PlaceBox->MoveTo(0, 0, 0.0f, 0.0f);
}

float UPG2ControlTournamentProgressBar::ComputeFraction(int32 Place) const
{
	constexpr float Quarter = 1.0f / SegmentCount;
	if (Place <= 1)
		return 1.0f;
	const int32 Passed = Thresholds[Segment] - Place;
	// The very first place is the end of the bar.
	const bool bLast = Segment == SegmentCount - 1 && Passed > 0;
	const int32 Width = FMath::Max(Widths[Segment] - bLast, 1);
	const float Part = static_cast<float>(Passed) / static_cast<float>(Width);
	return FMath::Clamp(Quarter * (static_cast<float>(Segment) + Part), 0.0f, 1.0f);
}

void UPG2ControlTournamentProgressBar::SetProgress(int32 Place, int32 Points, float Duration)
{
	for (int32 Index = 0; Index < SegmentCount; ++Index)
	{
		if (Place <= Thresholds[Index] && Place > Thresholds[Index] - Widths[Index])
			Segment = Index;
	}
	// Who is first, or nearly, is in the last quarter.
	if (Place <= 1)
		Segment = SegmentCount - 1;
	const float Fraction = ComputeFraction(Place);
	constexpr float LastQuarter = 0.75f;
	Bar->SetFillValue(0, FMath::Min(Fraction, LastQuarter), Duration);
	Bar->SetGain(FMath::Max(Fraction - LastQuarter, 0.0f), Duration);
	const float X = FMath::RoundToFloat(Fraction * Size.X);
	PlaceBox->MoveTo(Place, Points, X, Duration);
	Progress->SetActive(X >= Progress->GetSize().X);
	Owner->TweenManager->AddOrReplaceTween(Progress, TEXT("ProgressImgMove"), &Progress->Position.X,
		Progress->GetPosition().X, X - Progress->GetSize().X,
		{.Duration = Duration, .Method = InterpolationMethod_Smoothstep});
}

void UPG2ControlTournamentProgressBar::SetAvatar(const UPG2PlayerProfile* Player)
{
	PlaceBox->SetAvatar(Player);
}
