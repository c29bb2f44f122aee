#pragma once

#include "Animation/AnimNotifyState.h"
#include "World/ParticleSystemComponent.h"
#include "PG2TimedAttack.generated.h"

class APG2BoxerFight;

/** What can happen within the window. */
UENUM(BlueprintType)
enum class ETimedAttack : uint8
{
	/** The glove may land. */
	TA_Attack,
	TA_Clinch,
	TA_Special,
	/** A sidestep may turn out perfect. */
	TA_Dodge
};

/** The part of a punch in which it counts. A haymaker leaves a trail behind the glove. */
UCLASS()
class UPG2TimedAttack : public UAnimNotifyState
{
	GENERATED_BODY()

public:
	/** The trail; without one nothing is drawn. */
	UPROPERTY(EditAnywhere)
	UParticleSystem* PSTemplate;
	/** The band runs between these. */
	UPROPERTY(EditAnywhere)
	FName FirstSocketName;
	UPROPERTY(EditAnywhere)
	FName SecondSocketName;
	UPROPERTY(EditAnywhere)
	ETrailWidthMode WidthScaleMode = ETrailWidthMode_FromCentre;
	/** A curve of the animation; without it the width is 1. */
	UPROPERTY(EditAnywhere)
	FName WidthScaleCurve;
	UPROPERTY(BlueprintReadOnly)
	bool isHaymaker = false;
	UPROPERTY(EditAnywhere)
	ETimedAttack TimedAction = ETimedAttack::TA_Attack;

	virtual void NotifyBegin(
		USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation, float TotalDuration) override;
	virtual void NotifyTick(
		USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation, float FrameDeltaTime) override;
	virtual void NotifyEnd(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation) override;

private:
	/** What could happen did. */
	bool bTimedEventDone = false;

	bool TryTimedEvent(APG2BoxerFight& Boxer) const;
	UParticleSystemComponent* FindTrail(const USkeletalMeshComponent& MeshComp) const;
	void UpdateTrail(USkeletalMeshComponent& MeshComp);
};
