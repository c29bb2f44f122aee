#include "Controls/PG2ControlTutorialArrow.h"

#include "Controls/ControlAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDTweenManager.h"

namespace
{
struct FPlace
{
	FVector2D Anchor;
	FVector2D ArrowAnchor;
	/** The picture points up. */
	float Angle;
	/** Where it bobs to first, in tenths of its size. */
	FVector2D BobFrom;
	FVector2D BobTo;
};
// By side.
const FPlace Places[] = {
	{{0.5f, 0.0f}, {0.5f, 1.1f}, 180.0f, {0.0f, 0.0f}, {0.0f, 1.0f}},
	{{0.5f, 1.0f}, {0.5f, 0.0f}, 0.0f, {0.0f, 1.0f}, {0.0f, 0.0f}},
	{{0.0f, 0.5f}, {1.1f, 0.5f}, 90.0f, {0.0f, 0.0f}, {1.0f, 0.0f}},
	{{1.0f, 0.5f}, {0.0f, 0.5f}, 270.0f, {1.0f, 0.0f}, {0.0f, 0.0f}},
};
}

UPG2ControlTutorialArrow* UPG2ControlTutorialArrow::Create(UTWHUDObject* Parent)
{
	UPG2ControlTutorialArrow* Arrow =
		Make<UPG2ControlTutorialArrow>(Parent, NAME_None, ControlAssets::FindImage(TEXT("IT_menu_tutorial_arrow")));
	Arrow->bUseRenderTransform = true;
	Arrow->SetActive(false);
	return Arrow;
}

void UPG2ControlTutorialArrow::PointAt(
	const UTWHUDObject* Target, ETutorialArrowSide Side, const FVector2D& OffsetFraction)
{
	const FPlace& Place = Places[static_cast<int32>(Side)];
	Owner->TweenManager->RemoveTweens(this, TEXT("TutorialArrow"));
	AlignTo(Target, Place.Anchor, Place.ArrowAnchor);
	Angle = Place.Angle;
	const FVector2D Start = Position + Size * OffsetFraction, Step = Size * 0.1f;
	Owner->TweenManager->AddTween(this, TEXT("TutorialArrow"), &Position, Start + Step * Place.BobFrom,
		Start + Step * Place.BobTo,
		{.Duration = 0.5f, .Method = InterpolationMethod_Smoothstep, .LoopMode = TweenLoopMode_Bounce});
	SetActive(true);
}
