#pragma once

#include "Animation/AnimSequenceBase.h"
#include "AnimPlayback.generated.h"

/** An animation that somebody plays, and how far it got. */
USTRUCT()
struct FAnimPlayback
{
	GENERATED_BODY()

	UPROPERTY()
	UAnimSequenceBase* Animation = nullptr;
	float Position = 0.0f;
	float PlayRate = 1.0f;
	float Weight = 1.0f;

	void Start(UAnimSequenceBase* NewAnimation, float NewPlayRate = 1.0f)
	{
		Animation = NewAnimation;
		Position = 0.0f;
		PlayRate = NewPlayRate;
	}
	/** Nothing comes any more. */
	bool IsOver() const { return !Animation || (!Animation->bLoop && Position >= Animation->Length); }
	void ApplyTo(FBonePose& Pose) const
	{
		if (Animation && Weight > 0.0f)
			Animation->ApplyTo(Pose, Position, Weight);
	}
};
