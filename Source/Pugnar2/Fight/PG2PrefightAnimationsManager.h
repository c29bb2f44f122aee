#pragma once

#include "World/Actor.h"
#include "PG2PrefightAnimationsManager.generated.h"

class ACameraActor;
class AMatineeActor;
class APG2Boxer;
class ASkeletalMeshActor;
class UAnimMontage;

/** Three variants of three shots. */
UENUM(BlueprintType)
enum class PrefightCameraAnims : uint8
{
	PCA_CameraA1,
	PCA_CameraA2,
	PCA_CameraA3,
	PCA_CameraB1,
	PCA_CameraB2,
	PCA_CameraB3,
	PCA_CameraC1,
	PCA_CameraC2,
	PCA_CameraC3,
	PCA_Max
};

UENUM(BlueprintType)
enum class PrefightBoxersAnimations : uint8
{
	PBA_PrefightA1,
	PBA_PrefightA2,
	PBA_PrefightA3,
	PBA_PrefightB1,
	PBA_PrefightB2,
	PBA_PrefightB3,
	PBA_PrefightC1,
	PBA_PrefightC2,
	PBA_PrefightC3,
	PBA_PrefightWait,
	PBA_Max
};

/** A shot before the fight: one boxer shows himself, and a camera goes round him. */
USTRUCT(BlueprintType)
struct FCameraSequence
{
	GENERATED_BODY()

	UPROPERTY()
	UAnimMontage* Camera = nullptr;
	UPROPERTY()
	UAnimMontage* BoxerAnim = nullptr;
	UPROPERTY()
	APG2Boxer* Boxer = nullptr;
	UPROPERTY()
	bool LookAtPlayer = false;
};

/** Shows both boxers before the fight, shot by shot. The level lists the shots and says when the next one is due. */
UCLASS()
class APG2PrefightAnimationsManager : public AActor
{
	GENERATED_BODY()

public:
	APG2PrefightAnimationsManager();

	/** By PrefightCameraAnims. */
	UPROPERTY(EditDefaultsOnly)
	TArray<UAnimMontage*> CameraAnims;
	/** By PrefightBoxersAnimations. */
	UPROPERTY(EditDefaultsOnly)
	TArray<UAnimMontage*> BoxerAnims;
	UPROPERTY()
	TArray<FCameraSequence> Sequences;
	/** The player's. */
	UPROPERTY()
	APG2Boxer* Boxer1;
	UPROPERTY()
	APG2Boxer* Boxer2;
	/** Carries the camera on its socket "Camera1". */
	UPROPERTY()
	ASkeletalMeshActor* CameraHandler;
	UPROPERTY()
	ACameraActor* Camera;
	UPROPERTY()
	bool isInit = false;
	UPROPERTY()
	AMatineeActor* Fade;

	/** Begins with the first shot again. */
	UFUNCTION(BlueprintCallable)
	void Init(APG2Boxer* boxerA, APG2Boxer* boxerB, ACameraActor* cameraActor, ASkeletalMeshActor* camhandler,
		AMatineeActor* FadeMatinee);
	UFUNCTION(BlueprintCallable)
	void AddSequence(PrefightCameraAnims CameraAnim, PrefightBoxersAnimations BoxerAnim, bool LookAtPlayer);
	/** The first shot of a variant: 0, 3 or 6. */
	UFUNCTION(BlueprintPure)
	int32 RandomAnimation() const;
	/** Plays the next shot. True when none was left. */
	UFUNCTION(BlueprintCallable)
	bool ChangeBoxerAnimation();
	UFUNCTION(BlueprintCallable)
	void PlayFade();
	UFUNCTION(BlueprintCallable)
	void UpdateCameraPosition();

	virtual void Tick(float DeltaTime) override;

private:
	int32 SequenceIndex = 0;
	bool bLookAtPlayer = false;
};
