#pragma once

#include "World/Actor.h"
#include "PG2FightBreak.generated.h"

class ACameraActor;
class APG2Boxer;
class ASkeletalMeshActor;
class UAnimMontage;

UENUM(BlueprintType)
enum class BreakBoxerAnim : uint8
{
	BBA_Start1,
	BBA_Start2,
	BBA_Loop1,
	BBA_Loop2,
	BBA_Loop3,
	BBA_End1,
	BBA_End2,
	BBA_Max
};

UENUM(BlueprintType)
enum class BreakBoxerAnimStep : uint8
{
	BBAS_Start,
	BBAS_ToCorner,
	BBAS_Loop,
	BBAS_ToCenter,
	BBAS_End
};

/**
 * The break between two rounds: the boxers go to their corners, rest and come back, and the ring girl crosses the ring.
 * The level says when an animation has ended and when it is time to come back.
 */
UCLASS()
class APG2FightBreak : public AActor
{
	GENERATED_BODY()

public:
	APG2FightBreak();

	/** By BreakBoxerAnim. */
	UPROPERTY(EditDefaultsOnly)
	TArray<UAnimMontage*> BoxerMontages;
	UPROPERTY(EditDefaultsOnly)
	UAnimMontage* HostessMontage;
	UPROPERTY(BlueprintReadOnly)
	BreakBoxerAnimStep AnimStep = BreakBoxerAnimStep::BBAS_Start;

	UFUNCTION(BlueprintCallable)
	void Init(APG2Boxer* InPlayerBoxer, APG2Boxer* InOpponentBoxer, ASkeletalMeshActor* hostess, ACameraActor* cam);
	UFUNCTION(BlueprintPure)
	bool isInited() const { return bInited; }
	/** His last animation has ended. The player's boxer sets the pace for both. Returns how long the next one lasts. */
	UFUNCTION(BlueprintCallable)
	float PlayNextAnim(APG2Boxer* boxer);
	UFUNCTION(BlueprintCallable)
	void SetAnimStep(BreakBoxerAnimStep Step);
	UFUNCTION(BlueprintCallable)
	void OnRingGirlAnimEnd() { ShowBoxer(); }
	/** However it ended: nobody is left in the ring who doesn't fight. */
	UFUNCTION(BlueprintCallable)
	void OnBreakEnd();

	virtual void Tick(float DeltaSeconds) override;

private:
	UPROPERTY()
	APG2Boxer* PlayerBoxer;
	UPROPERTY()
	APG2Boxer* OpponentBoxer;
	UPROPERTY()
	ASkeletalMeshActor* Hostess;
	UPROPERTY()
	ACameraActor* BreakCamera;

	/** Seconds since the break began. */
	float Elapsed = 0.0f;
	bool bInited = false;
	bool bCameraOnBoxer = true;
	bool bHostessStarted = false;
	/** Degrees to the right. */
	float CameraTurn = 0.0f;

	void ShowBoxer();
	void StartHostess();
	void PlaceCamera() const;
};
