#include "Controls/PG2ControlSlider.h"

#include "Controls/ControlAssets.h"
#include "Controls/PG2ControlRhomboid.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTouch.h"
#include "HUD/TWHUDTweenManager.h"

void UPG2ControlSlider::Init(UTWHUDObject* NewParent, const FName& LayoutName, const FSliderSetup& Setup)
{
	Super::Init(NewParent, LayoutName);
	bTouchable = true;
	bKeepsTouch = true;
	if (Setup.BackgroundImageIndex <= 0)
		Track = UPG2ControlRhomboid::Create(this, NAME_None, FLinearColor::Gray);
	Background = UTWHUDImage::Create(this, NAME_None, Setup.BackgroundImageIndex);
	Thumb = UTWHUDImage::Create(this, NAME_None, Setup.ThumbImageIndex);
	Thumb->bUseRenderTransform = true;
	SetRange(Setup.Minimum, Setup.Maximum, Setup.InitialValue);
	PreviousValue = Value;
	if (Owner && Owner->Images)
		ReleaseSoundIndex = Owner->Images->ClickSound;
	PlaceParts();
}

void UPG2ControlSlider::SetSize(const FVector2D& NewSize)
{
	Super::SetSize(NewSize);
	if (Thumb)
		PlaceParts();
}

bool UPG2ControlSlider::ContainsPoint(const FVector2D& Point) const
{
	return Super::ContainsPoint(Point) || (Thumb && Thumb->ContainsPoint(Point - Thumb->GetPosition()));
}

void UPG2ControlSlider::PlaceParts()
{
	Background->SetSize(Size);
	if (Track)
	{
		// Thinner than the thumb.
		Track->SetSize({Size.X, Size.Y * 0.3f});
		Track->SetPosition({0.0f, Size.Y * 0.35f});
	}
	PlaceThumb();
}

void UPG2ControlSlider::PlaceThumb()
{
	Thumb->SetPosition(Size * GetNormalizedPosition() - Thumb->GetSize() * 0.5f);
}

FVector2D UPG2ControlSlider::GetNormalizedPosition() const
{
	const auto GetPart = [](float Part, float From, float To)
	{ return To == From ? 0.0f : FMath::Clamp((Part - From) / (To - From), 0.0f, 1.0f); };
	return {
		bFixX ? 0.5f : GetPart(Value.X, Minimum.X, Maximum.X), bFixY ? 0.5f : GetPart(Value.Y, Minimum.Y, Maximum.Y)};
}

void UPG2ControlSlider::SetNormalizedPosition(float X, float Y)
{
	FVector2D Part = GetNormalizedPosition();
	if (X != -1.0f)
		Part.X = FMath::Clamp(X, 0.0f, 1.0f);
	if (Y != -1.0f)
		Part.Y = FMath::Clamp(Y, 0.0f, 1.0f);
	if (bCircular)
		Part = KeepInCircle(Part);
	const FVector2D Chosen = Minimum + Part * (Maximum - Minimum);
	SetValue({bFixX ? Value.X : Chosen.X, bFixY ? Value.Y : Chosen.Y});
}

FVector2D UPG2ControlSlider::KeepInCircle(const FVector2D& Place) const
{
	constexpr float Radius = 0.45f;
	const FVector2D Middle(0.5f, 0.5f);
	const FVector2D Away = Place - Middle;
	return Away.Size() > Radius ? Middle + Away.GetSafeNormal() * Radius : Place;
}

void UPG2ControlSlider::SetRange(const FVector2D& NewMinimum, const FVector2D& NewMaximum, const FVector2D& NewValue)
{
	Minimum = NewMinimum;
	Maximum = NewMaximum;
	SetValue(NewValue);
}

void UPG2ControlSlider::SetValue(const FVector2D& NewValue)
{
	PreviousValue = Value;
	Value = NewValue;
	PlaceThumb();
}

void UPG2ControlSlider::SetAxisModes(bool bNewFixX, bool bNewFixY, bool bNewCircular)
{
	bFixX = bNewFixX;
	bFixY = bNewFixY;
	bCircular = bNewCircular;
	PlaceThumb();
}

void UPG2ControlSlider::AnimateThumbScale(float TargetScale)
{
	if (Owner && Owner->TweenManager)
		Owner->TweenManager->AddOrReplaceTween(
			Thumb, TEXT("SliderAnimScale"), &Thumb->Scale, Thumb->Scale, FVector2D(TargetScale), {.Duration = 0.15f});
}

void UPG2ControlSlider::PlaySound(int32 SoundIndex)
{
	if (Owner && Owner->Images)
		Owner->PlayUISound(Owner->Images->GetSound(SoundIndex));
}

void UPG2ControlSlider::OnTouchBegan(const FFocusHandle& Touch)
{
	const FVector2D FromThumb = Touch.Position - Thumb->GetAbsolutePosition();
	const bool bOnThumb = Thumb->ContainsPoint(FromThumb);
	// Whoever touches the bar takes the thumb by its middle.
	GrabOffset = bOnThumb ? FromThumb - Thumb->GetSize() * 0.5f : FVector2D();
	PreviousValue = Value;
	OnPressed.Broadcast(this);
	AnimateThumbScale(0.9f);
	PlaySound(PressSoundIndex);
}

void UPG2ControlSlider::OnTouchMoved(const FFocusHandle& Touch)
{
	if (Size.X <= 0.0f || Size.Y <= 0.0f)
		return;
	const FVector2D Before = Value, BeforeTouch = PreviousValue;
	const FVector2D Part = (Touch.Position - GetAbsolutePosition() - GrabOffset) / Size;
	SetNormalizedPosition(FMath::Clamp(Part.X, 0.0f, 1.0f), FMath::Clamp(Part.Y, 0.0f, 1.0f));
	PreviousValue = BeforeTouch;
	if (Value != Before)
		OnValueChanged.Broadcast(this, Value.X, Value.Y);
}

void UPG2ControlSlider::OnTouchEnded(const FFocusHandle& Touch)
{
	OnTouchMoved(Touch);
	OnReleased.Broadcast(this);
	AnimateThumbScale(1.0f);
	PlaySound(ReleaseSoundIndex);
	PreviousValue = Value;
}

void UPG2ControlSlider::OnTouchCancelled(const FFocusHandle& Touch)
{
	OnTouchLeft.Broadcast(this);
	AnimateThumbScale(1.0f);
}
