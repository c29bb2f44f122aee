#pragma once

#include "Animation/AnimNotify.h"
#include "PG2SpecialMoveDamageNotify.generated.h"

/** A strike of a special move lands. Stands in the animation of the one who takes it. */
UCLASS()
class UPG2SpecialMoveDamageNotify : public UAnimNotify
{
	GENERATED_BODY()

public:
	/** The part of the special move that the strike belongs to. */
	UPROPERTY(EditAnywhere)
	uint8 StrikeIndex = 0;
	UPROPERTY(EditAnywhere)
	bool IsAttackOnBody = false;

	virtual void Notify(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation) override;
};
