#pragma once

#include "Object/DynamicDelegate.h"
#include "World/Actor.h"
#include "PG2Postfight.generated.h"

class ACameraActor;
class APG2Boxer;
class ASkeletalMeshActor;
class UAnimMontage;
struct FFightStatistic;

DECLARE_DYNAMIC_MULTICAST_DELEGATE(FPostfightEvent);

UENUM(BlueprintType)
enum class EPostfightState : uint8
{
	EPS_None,
	EPS_Wait1,
	EPS_Wait2,
	EPS_Wait3,
	EPS_Reaction,
	EPS_Loop
};

/** From what mood into which: A is triumph, E defeat; V, Q, X, Y and Z are kinds of reactions from good to bad. */
UENUM(BlueprintType)
enum class EPostfightAnimSet : uint8
{
	EPAS_A2V,
	EPAS_A2V2,
	EPAS_B2V,
	EPAS_B2X,
	EPAS_B2Y,
	EPAS_C2Q,
	EPAS_C2V,
	EPAS_C2X,
	EPAS_C2Y,
	EPAS_C2Z,
	EPAS_D2Q,
	EPAS_D2X,
	EPAS_D2Z,
	EPAS_E2Z2,
	EPAS_E2Z,
	EPAS_Max
};

/** How the fight went. The player is boxer 1. */
USTRUCT(BlueprintType)
struct FFightResults
{
	GENERATED_BODY()

	// clang-format off
	UPROPERTY() bool Boxer1isWinner = false;
	UPROPERTY() bool Draw = false;
	UPROPERTY() bool Boxer1KO = false;
	UPROPERTY() bool Boxer2KO = false;
	/** A special move ended the fight. */
	UPROPERTY() bool KOSpecial = false;
	/** None unless a level's own scene says how many: a quick fight. */
	UPROPERTY() int32 Rounds = 0;
	/** Knockdowns of the other one. */
	UPROPERTY() int32 Boxer1KD = 0;
	UPROPERTY() int32 Boxer2KD = 0;
	UPROPERTY() int32 Boxer1Damage = 0;
	UPROPERTY() int32 Boxer2Damage = 0;
	/** Punches that no guard stopped. */
	UPROPERTY() int32 Boxer1LanedHits = 0;
	UPROPERTY() int32 Boxer2LandedHits = 0;
	/** Percent. */
	UPROPERTY() float Boxer1HP = 0.0f;
	UPROPERTY() float Boxer2HP = 0.0f;
	// clang-format on
};

/**
 * The scene after the last gong: both boxers wait for the decision, react to it, and stay in their mood. The level asks
 * for each next animation; the player goes through the cameras.
 */
UCLASS()
class APG2Postfight : public AActor
{
	GENERATED_BODY()

public:
	APG2Postfight();

	/** Ten waits, sixteen reactions and ten moods, from triumph to defeat; both boxers use them. */
	UPROPERTY(EditDefaultsOnly)
	TArray<UAnimMontage*> BoxerAnims;
	/** For the camera handlers, in the same order. */
	UPROPERTY(EditDefaultsOnly)
	TArray<UAnimMontage*> CameraAnims;
	UPROPERTY(BlueprintReadOnly)
	bool isPlayerShown = true;
	UPROPERTY(BlueprintAssignable)
	FPostfightEvent OnInitReady;

	/** Says when Init may be called: a guest has to hear from the host how the fight went. */
	UFUNCTION(BlueprintCallable)
	void PreInit();
	UFUNCTION(BlueprintCallable)
	void Init(APG2Boxer* Player, APG2Boxer* Opponent, ACameraActor* cam, ASkeletalMeshActor* playerCamHandler,
		ASkeletalMeshActor* opponentCamHandler, ASkeletalMeshActor* commonCamHandler);
	/** Gives the experience that depends on the end of the fight, and chooses what is played. */
	UFUNCTION(BlueprintCallable)
	void SetSequence(const FFightResults& FightResult);
	/** The opponent takes it the other way round. */
	UFUNCTION(BlueprintCallable)
	void SetPlayerSequence(EPostfightAnimSet AnimSet);
	/** After a knockout nobody waits for the decision. Returns how long the player's boxer is busy now. */
	UFUNCTION(BlueprintCallable)
	float PlayNextAnim();
	/** Both boxers, the player, the opponent, and so on. */
	UFUNCTION(BlueprintCallable)
	void ChangeCamera();
	UFUNCTION(BlueprintImplementableEvent)
	void OnReaction();

	EPostfightState GetState() const { return PostfightState; }
	static EPostfightAnimSet ChooseAnimSet(const FFightResults& Results);

	virtual void Tick(float DeltaSeconds) override;

private:
	/** Animations by their index. */
	struct FSequence
	{
		int32 Wait = 0;
		int32 Reaction = 0;
		int32 Loop = 0;

		int32 Get(EPostfightState State) const;
	};

	UPROPERTY()
	APG2Boxer* PlayerBoxer;
	UPROPERTY()
	APG2Boxer* OpponentBoxer;
	UPROPERTY()
	ACameraActor* Camera;
	UPROPERTY()
	ASkeletalMeshActor* PlayerCameraHandler;
	UPROPERTY()
	ASkeletalMeshActor* OpponentCameraHandler;
	UPROPERTY()
	ASkeletalMeshActor* CommonCameraHandler;

	FSequence PlayerSequence;
	FSequence OpponentSequence;
	EPostfightState PostfightState = EPostfightState::EPS_None;
	float CameraOrbitTime = 0.0f;
	bool bCommonCamera = true;
	bool bCameraSocketFlag = false;

	FFightResults ReadResults() const;
	void AddExperience(const FFightResults& Results) const;
	void PlayCameraAnims(int32 Index) const;
	/** Which animations were chosen. */
	void ShowSequences() const;
	void UpdateCamera() const;
	FVector GetOrbitLocation(const FVector& Middle) const;
	void LookFrom(const FVector& Eye, const FVector& Target) const;
};
