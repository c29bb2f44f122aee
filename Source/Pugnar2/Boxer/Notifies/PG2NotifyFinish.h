#pragma once

#include "Animation/AnimNotify.h"
#include "PG2NotifyFinish.generated.h"

/** What ends at this moment. */
UENUM(BlueprintType)
enum class EFinishType : uint8
{
	FT_Action,
	FT_Movement,
	/** Both boxers stop keeping their places for a scene of two. */
	FT_Synchronize,
	/** The boxer takes his place for one. */
	FT_SyncBlend,
	/** A punch in a clinch lands. */
	FT_ClinchHit
};

/** Tells the boxer that his animation has done its work. */
UCLASS()
class UPG2NotifyFinish : public UAnimNotify
{
	GENERATED_BODY()

public:
	UPROPERTY(EditAnywhere)
	EFinishType FinishType = EFinishType::FT_Action;
	/** Seconds that the action takes to fade out. */
	UPROPERTY(EditAnywhere)
	float BlendTime = 0.2f;

	virtual void Notify(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation) override;
};
