#pragma once

#include "UI/Widgets/WidgetAnimation.h"
#include "UI/Widgets/WidgetAnimationPlayer.h"
#include "RunningAnimation.generated.h"

/** An animation that a user widget plays, with the widgets it moves. */
USTRUCT()
struct FRunningAnimation
{
	GENERATED_BODY()

	UPROPERTY()
	UWidgetAnimation* Animation = nullptr;
	/** One for each track; null for one that isn't in the design. */
	UPROPERTY()
	TArray<UWidget*> Targets;
	FWidgetAnimationPlayer Player;

	/** Brings the widgets to where they are at the player's time. */
	void Pose() const;
};
