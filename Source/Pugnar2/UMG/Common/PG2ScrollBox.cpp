/*
 * Adds to the scroll box a ban on dragging, a record of the player's last movement and screen
 * positions for other code to read. TickScroll also hastens the end of a glide: it sets the speed
 * before the base class moves the list, then judges that movement for the next tick.
 */
#include "UMG/Common/PG2ScrollBox.h"

void UPG2ScrollBox::RebuildWidget()
{
	Super::RebuildWidget();
	FScrollMotion::FrictionCoefficient = FrictionCoefficient;
	FScrollMotion::StaticVelocityDrag = static_cast<float>(StaticVelocityDrag);
}

void UPG2ScrollBox::OnPointerMoved(const FGeometry& Geometry, const FPointerEvent& Event)
{
	// The finger may have taken hold of the list before that was forbidden.
	if (bIsUserDraggable)
		Super::OnPointerMoved(Geometry, Event);
}

void UPG2ScrollBox::TickScroll(float DeltaTime)
{
	const bool bSpeedUp = EnableCloseUpInterpSpeedMultiplier && bCloseUp;
	Motion.InterpSpeed = ScrollIntoViewInterpSpeed * (bSpeedUp ? CloseUpInterpSpeedMultiplier : 1.0f);
	Super::TickScroll(DeltaTime);

	const float Movement = Motion.GetLastMovement();
	// Once set, it holds until the list rests. With a trigger of 4, a glide of 3 in a tick sets
	// it, while 0 or 5 leaves it as it was.
	if (!Motion.IsScrolling())
		bCloseUp = false;
	else if (Motion.IsInertialScrolling() && Movement > 0.0f && Movement <= CloseUpTriggerDistancePoint)
		bCloseUp = true;
}

void UPG2ScrollBox::HandleUserScrolled(float CurrentOffset)
{
	// Taken before the old offset is overwritten: from 120 to 150 gives 30.
	ScrollOffsetDifference = CurrentOffset - LastScrollOffset;
	LastScrollOffset = CurrentOffset;
	Super::HandleUserScrolled(CurrentOffset);
}

float UPG2ScrollBox::GetCachedXPosition(float Fraction) const
{
	const FGeometry Geometry = GetCachedGeometry();
	return Geometry.GetAbsolutePosition().X + Geometry.GetAbsoluteSize().X * Fraction;
}

FVector2D UPG2ScrollBox::GetPosition() const
{
	return IsConstructed() ? GetCachedGeometry().GetAbsolutePosition() : FVector2D::UnitVector;
}

FVector2D UPG2ScrollBox::GetSize() const
{
	return IsConstructed() ? GetCachedGeometry().GetAbsoluteSize() : FVector2D::UnitVector;
}
