#pragma once

#include "Animation/AnimNotifyState.h"
#include "Core/Vector.h"
#include "PG2TimedMoveCurve.generated.h"

class UCurveFloat;

/** Moves the boxer along a curve, and nothing else does meanwhile. */
UCLASS()
class UPG2TimedMoveCurve : public UAnimNotifyState
{
	GENERATED_BODY()

public:
	/** Centimetres, by the seconds since the window began. */
	UPROPERTY(EditAnywhere)
	UCurveFloat* MovementCurve;
	UPROPERTY(EditAnywhere)
	FVector MovementOrientation{0.0f, 1.0f, 0.0f};

	virtual void NotifyBegin(
		USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation, float TotalDuration) override;
	virtual void NotifyTick(
		USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation, float FrameDeltaTime) override;
	virtual void NotifyEnd(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation) override;

private:
	float ElapsedTime = 0.0f;
	float LastValue = 0.0f;
};
