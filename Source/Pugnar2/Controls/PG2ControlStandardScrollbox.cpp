#include "Controls/PG2ControlStandardScrollbox.h"

#include "Controls/ControlAssets.h"
#include "Controls/PG2ControlRectangle.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTweenManager.h"
#include "Shared/PG2Palette.h"

static const FName FadeTween(TEXT("ScrollboxFade"));

void UPG2ControlStandardScrollbox::Init(
	UTWHUDObject* NewParent, const FName& LayoutName, bool bNewHorizontal, float NewScrollbarOffset)
{
	Super::Init(NewParent, LayoutName);
	SetHorizontal(bNewHorizontal);
	SetPageMagnet(0.2f);
	ScrollbarOffset = NewScrollbarOffset;
	MakeEnds();
	MakeScrollbar();
	SetGradientColor(PaletteBlack);
	PlaceParts();
	OnScrolled.AddUObject(this, &UPG2ControlStandardScrollbox::OnMoved);
}

void UPG2ControlStandardScrollbox::MakeEnds()
{
	const FName Bands[] = {TEXT("upper_gradient"), TEXT("lower_gradient")};
	const FName BandArrows[] = {TEXT("button_arrow_gray_1"), TEXT("button_arrow_gray_2")};
	const UTWHUDObject* LayoutOwner = GetLayoutOwner();
	bHasBands = LayoutOwner && UTWHUDAssets::FindLayout(LayoutOwner->LayoutsArray, Bands[0]).Size.Y > 0.0f;
	for (int32 End = 0; End < 2; ++End)
	{
		// Bands may lie beside the box, where its children aren't drawn.
		Gradients[End] = bHasBands ? UPG2ControlRectangle::Create(Parent, Bands[End], PaletteBlack)
								   : UPG2ControlRectangle::Create(this, NAME_None, PaletteBlack);
		Gradients[End]->Alpha = 0.0f;
		Arrows[End] = UTWHUDImage::Create(Gradients[End], bHasBands ? BandArrows[End] : NAME_None);
		const FVector2D Centre = Arrows[End]->GetPosition() + Arrows[End]->GetSize() / 2.0f;
		Arrows[End]->SetImageIndex(ControlAssets::FindImage(TEXT("IT_arrow")), true);
		Arrows[End]->SetPosition(Centre - Arrows[End]->GetSize() / 2.0f);
		Arrows[End]->bUseRenderTransform = true;
		// The picture points to the right.
		Arrows[End]->Angle = (End == 0 ? 180.0f : 0.0f) + (IsHorizontal() ? 0.0f : 90.0f);
	}
}

void UPG2ControlStandardScrollbox::MakeScrollbar()
{
	// Beside the box, where children aren't drawn.
	ScrollbarTrack = UPG2ControlRectangle::Create(Parent, NAME_None, PaletteDarkGrey);
	ScrollbarTrack->Alpha = 0.0f;
	ScrollbarThumb = UPG2ControlRectangle::Create(ScrollbarTrack, NAME_None, PaletteGrey61);
}

void UPG2ControlStandardScrollbox::PlaceParts()
{
	constexpr float GradientLength = 60.0f, ScrollbarWidth = 20.0f;
	const float UIScale = ControlAssets::GetScale();
	const float Length = FMath::Min(GradientLength * UIScale, GetViewLength() * 0.25f);
	for (int32 End = 0; End < 2; ++End)
	{
		if (bHasBands)
		{
			Gradients[End]->SetSize({Size.X, Gradients[End]->GetSize().Y});
			Gradients[End]->SetPositionX(Position.X);
			Arrows[End]->SetPositionX((Size.X - Arrows[End]->GetSize().X) * 0.5f);
			continue;
		}
		const float Start = End == 0 ? 0.0f : GetViewLength() - Length;
		Gradients[End]->SetSize(IsHorizontal() ? FVector2D(Length, Size.Y) : FVector2D(Size.X, Length));
		Gradients[End]->SetPosition(IsHorizontal() ? FVector2D(Start, 0.0f) : FVector2D(0.0f, Start));
		Arrows[End]->SetPosition((Gradients[End]->GetSize() - Arrows[End]->GetSize()) * 0.5f);
	}

	const float Width = ScrollbarWidth * UIScale;
	const FVector2D Away = Size + FVector2D(Width * ScrollbarOffset);
	ScrollbarTrack->SetSize(IsHorizontal() ? FVector2D(Size.X, Width) : FVector2D(Width, Size.Y));
	ScrollbarTrack->SetPosition(Position + (IsHorizontal() ? FVector2D(0.0f, Away.Y) : FVector2D(Away.X, 0.0f)));
	ScrollbarThumb->SetSize(IsHorizontal() ? FVector2D(Width * 3.0f, Width) : FVector2D(Width, Width * 3.0f));
}

void UPG2ControlStandardScrollbox::Destroy()
{
	ScrollbarTrack->Destroy();
	for (UPG2ControlRectangle* Gradient : Gradients)
		Gradient->Destroy();
	Super::Destroy();
}

void UPG2ControlStandardScrollbox::SetActive(bool bNewActive)
{
	Super::SetActive(bNewActive);
	ScrollbarTrack->SetActive(bNewActive);
	if (bHasBands)
		SetGradientsHidden(!bNewActive);
}

void UPG2ControlStandardScrollbox::SetSize(const FVector2D& NewSize)
{
	Super::SetSize(NewSize);
	if (ScrollbarThumb)
		PlaceParts();
}

void UPG2ControlStandardScrollbox::SetPosition(const FVector2D& NewPosition)
{
	Super::SetPosition(NewPosition);
	if (ScrollbarThumb)
		PlaceParts();
}

void UPG2ControlStandardScrollbox::SetGradientColor(const FLinearColor& Color)
{
	const FLinearColor Clear = Color.CopyWithNewOpacity(0.0f);
	for (int32 End = 0; End < 2; ++End)
	{
		const FLinearColor& Start = End == 0 ? Color : Clear;
		const FLinearColor& Finish = End == 0 ? Clear : Color;
		if (IsHorizontal())
			Gradients[End]->SetHorizontalGradient(Start, Finish);
		else
			Gradients[End]->SetVerticalGradient(Start, Finish);
	}
}

void UPG2ControlStandardScrollbox::SetGradientsHidden(bool bHidden)
{
	for (UPG2ControlRectangle* Gradient : Gradients)
		Gradient->SetActive(!bHidden);
}

void UPG2ControlStandardScrollbox::FadeTo(UTWHUDObject* Object, float TargetAlpha, float Duration)
{
	if (!Owner || !Owner->TweenManager)
		return;
	Owner->TweenManager->AddOrReplaceTween(Object, FadeTween, &Object->Alpha, Object->Alpha, TargetAlpha,
		{.Duration = Duration, .Method = InterpolationMethod_Smoothstep});
}

void UPG2ControlStandardScrollbox::OnMoved(UTWHUDScrollbox* Box, float X, float Y)
{
	if (GetContentLength() <= GetViewLength())
		return;
	const FVector2D Room = ScrollbarTrack->GetSize() - ScrollbarThumb->GetSize();
	ScrollbarThumb->SetPosition(Room * FMath::Clamp(GetScrollFraction(), 0.0f, 1.0f));
	SecondsSinceMove = 0.0f;
	if (ScrollbarTrack->Alpha < 1.0f && !Owner->TweenManager->FindTween(ScrollbarTrack, FadeTween))
		FadeTo(ScrollbarTrack, 1.0f, 0.2f);
}

void UPG2ControlStandardScrollbox::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	constexpr float SecondsToHide = 2.0f;
	const float Before = SecondsSinceMove;
	SecondsSinceMove += DeltaSeconds;
	if (Before < SecondsToHide && SecondsSinceMove >= SecondsToHide)
		FadeTo(ScrollbarTrack, 0.0f, 0.2f);
	UpdateEnds();
}

void UPG2ControlStandardScrollbox::UpdateEnds()
{
	const float Range = FMath::Max(GetContentLength() - GetViewLength(), 0.0f);
	const float Passed = GetScrollFraction() * Range;
	// Less than half a page isn't worth an arrow.
	const float Worth = FMath::Max(static_cast<float>(GetPageSize()) * 0.5f, 1.0f);
	const bool bMoreNow[] = {Passed >= Worth, Range - Passed >= Worth};
	for (int32 End = 0; End < 2; ++End)
	{
		if (bMore[End] == bMoreNow[End])
			continue;
		bMore[End] = bMoreNow[End];
		FadeTo(Gradients[End], bMore[End] ? 1.0f : 0.0f, 0.4f);
	}
}
