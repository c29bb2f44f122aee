#include "Menu/PG2CareerCarouselMenuSlot.h"

#include "Menu/PG2CareerCarouselMenuUserWidget.h"
#include "UI/Widgets/NamedSlot.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2ScrollBox.h"

/** 1 for no distance, 0 for the whole range or more. */
static float GetCloseness(float Distance, float Range)
{
	return 1.0f - FMath::Clamp(FMath::Abs(Distance) / Range, 0.0f, 1.0f);
}

void UPG2CareerCarouselMenuSlot::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	OnClick(MainButtonRef, &UPG2CareerCarouselMenuSlot::ButtonClicked);
	StopTutorialFingerAnimation();
}

IPG2CareerCarouselMenuSlotInterface* UPG2CareerCarouselMenuSlot::GetContent() const
{
	return Cast<IPG2CareerCarouselMenuSlotInterface>(ContentSlotRef ? ContentSlotRef->GetContent() : nullptr);
}

void UPG2CareerCarouselMenuSlot::Measure()
{
	const FGeometry Place = GetCachedGeometry();
	SizeX = Place.GetAbsoluteSize().X;
	MiddlePointDistanceX = Place.GetAbsolutePosition().X + 0.5f * SizeX - ParentScrollBoxRef->GetCachedLeftXPosition()
		+ ParentScrollBoxRef->GetScrollOffset() * ParentScrollBoxRef->GetScale();
}

float UPG2CareerCarouselMenuSlot::DistanceFromMiddle() const
{
	return ParentScrollBoxRef->GetScrollOffset() * ParentScrollBoxRef->GetScale() - GetScrolledPosition();
}

float UPG2CareerCarouselMenuSlot::HowCloseToMiddle() const
{
	return GetCloseness(ParentScrollBoxRef->GetScale() * DistanceFromMiddle(), static_cast<float>(PixelsCloseUpAmount));
}

float UPG2CareerCarouselMenuSlot::SnappingRange() const
{
	return GetCloseness(DistanceFromMiddle(), 0.5f * SizeX);
}

float UPG2CareerCarouselMenuSlot::GetScrolledPosition() const
{
	return MiddlePointDistanceX - 0.5f * ParentScrollBoxRef->GetSize().X;
}

float UPG2CareerCarouselMenuSlot::HowCloseToMiddleForScaling() const
{
	const float Middle = GetCachedGeometry().GetAbsolutePosition().X + 0.5f * SizeX;
	return GetCloseness(ParentScrollBoxRef->GetCachedMiddleXPosition() - Middle, 0.5f * SizeX);
}

void UPG2CareerCarouselMenuSlot::ScaleUpDownDependingOnPosition()
{
	const float Closeness = HowCloseToMiddleForScaling();
	if (ScalablePanelRef)
		ScalablePanelRef->SetRenderScale(FVector2D(FMath::Lerp(SlotDefaultScale, SlotMaxScale, Closeness)));
	if (DimmingImageRef)
		DimmingImageRef->SetColorAndOpacity(FLinearColor::Black.CopyWithNewOpacity(0.5f - 0.5f * Closeness));
	if (OuterGlowImageRef)
		OuterGlowImageRef->SetOpacity(FMath::Clamp(0.55f * Closeness, 0.15f, 0.5f));
}

void UPG2CareerCarouselMenuSlot::PlayTutorialFingerAnimation()
{
	constexpr int32 Loops = 1000;
	if (TutorialFingerImageRef)
		TutorialFingerImageRef->SetVisibility(ESlateVisibility::HitTestInvisible);
	PlayAnimation(TutorialFingerAnimationRef, 0.0f, Loops, EUMGSequencePlayMode::PingPong);
}

void UPG2CareerCarouselMenuSlot::StopTutorialFingerAnimation()
{
	StopAnimation(TutorialFingerAnimationRef);
	if (TutorialFingerImageRef)
		TutorialFingerImageRef->SetVisibility(ESlateVisibility::Collapsed);
}

void UPG2CareerCarouselMenuSlot::ButtonClicked()
{
	if (ParentRef)
		ParentRef->OnSlotClicked(this);
}
