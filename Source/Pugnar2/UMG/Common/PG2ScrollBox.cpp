#include "UMG/Common/PG2ScrollBox.h"

void UPG2ScrollBox::RebuildWidget()
{
	Super::RebuildWidget();
	FScrollMotion::FrictionCoefficient = FrictionCoefficient;
	FScrollMotion::StaticVelocityDrag = static_cast<float>(StaticVelocityDrag);
}

void UPG2ScrollBox::HandleUserScrolled(float CurrentOffset)
{
	ScrollOffsetDifference = CurrentOffset - LastScrollOffset;
	LastScrollOffset = CurrentOffset;
	Super::HandleUserScrolled(CurrentOffset);
}

void UPG2ScrollBox::TickScroll(float DeltaTime)
{
	const bool bFast = EnableCloseUpInterpSpeedMultiplier && bCloseUp;
	Motion.InterpSpeed = ScrollIntoViewInterpSpeed * (bFast ? CloseUpInterpSpeedMultiplier : 1.0f);
	Super::TickScroll(DeltaTime);

	const float Movement = Motion.GetLastMovement();
	if (!Motion.IsScrolling())
		bCloseUp = false;
	else if (Motion.IsInertialScrolling() && Movement > 0.0f && Movement <= CloseUpTriggerDistancePoint)
		bCloseUp = true;
}
