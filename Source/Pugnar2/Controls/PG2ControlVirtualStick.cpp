#include "Controls/PG2ControlVirtualStick.h"

#include "HUD/TWHUD.h"
#include "HUD/TWHUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTouch.h"
#include "HUD/TWHUDTweenManager.h"

void UPG2ControlVirtualStick::Init(UTWHUDObject* NewParent, const FName& LayoutName)
{
	Super::Init(NewParent, LayoutName);
	bTouchable = true;
	// The other hand presses buttons meanwhile.
	bSharesTouch = true;
	bWantsTick = true;
}

void UPG2ControlVirtualStick::SetImage(UTWHUDImage*& Image, const FName& LayoutName, int32 ImageIndex)
{
	if (Image)
		Image->Destroy();
	Image = UTWHUDImage::Create(this, LayoutName, ImageIndex);
	if (LayoutName.IsNone())
		Image->SetPosition((Size - Image->GetSize()) * 0.5f);
	if (Knob)
		Knob->BringToFront();
	UpdateImages();
}

void UPG2ControlVirtualStick::SetKnobImage(const FName& LayoutName, int32 ImageIndex)
{
	SetImage(Knob, LayoutName, ImageIndex);
	Knob->bUseRenderTransform = true;
	Recentre();
}

void UPG2ControlVirtualStick::SetBaseImage(const FName& LayoutName, int32 ImageIndex)
{
	SetImage(BaseImage, LayoutName, ImageIndex);
}

void UPG2ControlVirtualStick::SetSecondImage(const FName& LayoutName, int32 ImageIndex)
{
	SetImage(SecondImage, LayoutName, ImageIndex);
}

void UPG2ControlVirtualStick::SetTouchSpace(const FName& Area)
{
	const FLayoutData Space = UTWHUDAssets::FindLayout(GetLayoutOwner()->LayoutsArray, Area);
	TouchSpaceStart = Space.Position - GetAbsolutePosition();
	TouchSpaceSize = Space.Size;
	RadiusFactor = UsualRadius * FMath::Max(TouchSpaceSize.X / Size.X, 1.0f);
}

bool UPG2ControlVirtualStick::ContainsPoint(const FVector2D& Point) const
{
	const FVector2D Inside = Point - TouchSpaceStart;
	return Super::ContainsPoint(Point)
		|| (Inside.GetMin() > 0.0f && Inside.X < TouchSpaceSize.X && Inside.Y < TouchSpaceSize.Y);
}

void UPG2ControlVirtualStick::SetAxisLocks(bool bNewLockX, bool bNewLockY)
{
	bLockX = bNewLockX;
	bLockY = bNewLockY;
	PointTo(KnobOffset);
	UpdateImages();
}

void UPG2ControlVirtualStick::UpdateImages()
{
	const bool bShown = bKeepImagesVisible || !bLockX || !bLockY;
	for (UTWHUDImage* Image : {BaseImage, SecondImage})
	{
		if (Image)
			Image->Alpha = bShown ? 1.0f : 0.0f;
	}
}

void UPG2ControlVirtualStick::SetSize(const FVector2D& NewSize)
{
	Super::SetSize(NewSize);
	PlaceKnob(KnobOffset);
}

void UPG2ControlVirtualStick::SetKnobOffset(const FVector2D& Offset)
{
	if (bPressed)
		return;
	Output = FVector2D();
	GrabOffset = FVector2D();
	PlaceKnob(Offset);
}

void UPG2ControlVirtualStick::Recentre()
{
	Output = FVector2D();
	PlaceKnob(FVector2D());
}

void UPG2ControlVirtualStick::PlaceKnob(const FVector2D& Offset)
{
	KnobOffset = Offset;
	if (Knob)
		Knob->SetPosition((Size - Knob->GetSize()) * 0.5f + Offset);
}

void UPG2ControlVirtualStick::SetKnobAlpha(float NewAlpha)
{
	if (Knob)
		Knob->Alpha = NewAlpha;
}

FVector2D UPG2ControlVirtualStick::GetPoint(const FFocusHandle& Touch) const
{
	return Touch.Position - GetAbsolutePosition() - Size * 0.5f;
}

void UPG2ControlVirtualStick::PointTo(const FVector2D& Offset)
{
	const FVector2D Radius = Size * RadiusFactor;
	if (Radius.X <= 0.0f || Radius.Y <= 0.0f)
		return;
	FVector2D Direction = Offset / Radius;
	if (bLockX)
		Direction.X = 0.0f;
	if (bLockY)
		Direction.Y = 0.0f;
	if (Direction.SizeSquared() > 1.0f)
		Direction = Direction.GetSafeNormal();
	PlaceKnob(Direction * Radius);

	const auto GetAxis = [](float Value, bool bInvert, float Dead) {
		return FMath::Abs(Value) < Dead ? 0.0f : bInvert ? -Value : Value;
	};
	Output = {GetAxis(Direction.X, bInvertX, DeadZone.X), GetAxis(Direction.Y, bInvertY, DeadZone.Y)};
}

void UPG2ControlVirtualStick::OnTouchBegan(const FFocusHandle& Touch)
{
	GrabOffset = bRelativeGrab ? GetPoint(Touch) : FVector2D();
	bPressed = true;
	HoldTime = 0.0f;
	PointTo(GetPoint(Touch) - GrabOffset);
	OnStickPressed.Broadcast(this);
}

void UPG2ControlVirtualStick::OnTouchMoved(const FFocusHandle& Touch)
{
	PointTo(GetPoint(Touch) - GrabOffset);
	OnStickMoved.Broadcast(this, Output.X, Output.Y);
}

void UPG2ControlVirtualStick::OnTouchEnded(const FFocusHandle& Touch)
{
	OnTouchMoved(Touch);
	OnStickReleased.Broadcast(this);
	bPressed = false;
	Recentre();
}

void UPG2ControlVirtualStick::OnTouchCancelled(const FFocusHandle& Touch)
{
	bPressed = false;
	OnStickCancelled.Broadcast(this);
	Recentre();
}

void UPG2ControlVirtualStick::Tick(float DeltaSeconds)
{
	if (!bPressed)
		return;
	HoldTime += DeltaSeconds;
	if (!Output.IsZero())
		OnStickMoved.Broadcast(this, Output.X, Output.Y);
}
