#pragma once

#include "Fight/PG2EntranceManager.h"
#include "World/MatineeActor.h"
#include "World/TimerManager.h"
#include "PG2FightLevel.generated.h"

class ACameraActor;
class APG2BoxerFight;
class APG2FightBreak;
class APG2GameStateFight;
class APG2IngameInteractions;
class APG2Postfight;
class APG2PrefightAnimationsManager;
class APG2RingGirl;
class ASkeletalMeshActor;
class AStaticMeshActor;
class USkeletalMesh;
class UParticleSystem;
class UStaticMesh;

/** What is seen in a phase of the entrance. Its data stands in `Content/Classes/PG2FightLevel.json`. */
USTRUCT()
struct FEntranceScene
{
	GENERATED_BODY()

	UPROPERTY()
	EntrancePhase Phase = EntrancePhase::EP_Max;
	/** Seconds. */
	UPROPERTY()
	float Length = 5.0f;
	UPROPERTY()
	TArray<FMatineeKey> Keys;
	UPROPERTY()
	UAnimMontage* BoxerAnimation = nullptr;
	/** Of the beams on the boxer; black is none. */
	UPROPERTY()
	FLinearColor Lights = FLinearColor::Black;
	/** Floats in them. */
	UPROPERTY()
	UParticleSystem* Fog = nullptr;
	UPROPERTY()
	ECloakRule Cloak = ECloakRule::None;
	UPROPERTY()
	bool bRingGirl = false;
};

/**
 * Runs a level in which two boxers fight: brings in everybody who takes part, answers the fight's phases, and ends
 * those that don't end by themselves. The level file only says where it all stands.
 */
UCLASS()
class APG2FightLevel : public AActor
{
	GENERATED_BODY()

public:
	UPROPERTY(EditDefaultsOnly)
	TArray<FEntranceScene> EntranceScenes;
	/** How a new player's first fight ends. */
	UPROPERTY(EditDefaultsOnly)
	FEntranceScene FirstVictory;
	UPROPERTY(EditDefaultsOnly)
	UAnimMontage* FirstDefeat;
	/** Carries cameras through the scenes before and after the fight. */
	UPROPERTY(EditDefaultsOnly)
	USkeletalMesh* CameraHandlerMesh;
	/** In the corners, during breaks. */
	UPROPERTY(EditDefaultsOnly)
	UStaticMesh* StoolMesh;
	UPROPERTY(EditDefaultsOnly)
	USkeletalMesh* RingGirlMesh;
	/** Of the ring girl, while somebody else is looked at. */
	UPROPERTY(EditDefaultsOnly)
	UAnimMontage* RingGirlShow;

	virtual void BeginPlay() override;

private:
	UPROPERTY()
	TArray<AStaticMeshActor*> Stools;
	UPROPERTY()
	APG2GameStateFight* Fight;
	UPROPERTY()
	APG2IngameInteractions* Interactions;
	UPROPERTY()
	ACameraActor* SceneCamera;
	UPROPERTY()
	APG2PrefightAnimationsManager* Prefight;
	UPROPERTY()
	APG2FightBreak* Break;
	UPROPERTY()
	APG2Postfight* Postfight;
	UPROPERTY()
	APG2RingGirl* RingGirl;
	UPROPERTY()
	APG2BoxerFight* PlayerBoxer;
	UPROPERTY()
	APG2BoxerFight* OpponentBoxer;

	/** Ends what the level shows now. */
	FTimerHandle StepTimer;
	FTimerHandle BoxerTimer;
	/** How often the player has changed the view after the fight. */
	int32 LastViews = 0;

	template <typename T>
	T* FindOrSpawn() const;
	APG2BoxerFight* SpawnBoxer(float Side) const;
	void SetUpFight();
	void SetUpEntrance();
	AActor* SpawnEntranceLights(const FEntranceScene& Scene) const;
	ASkeletalMeshActor* SpawnCameraHandler() const;
	void SpawnRingGirl();
	void StartWhenLoaded();

	UFUNCTION()
	void OnFightStateChanged(uint8 NewState, bool force, bool onlyBroadcast);
	UFUNCTION()
	void OnPlayerSkip();
	void RunStep(void (APG2FightLevel::*Step)(), float Seconds);
	/** There is nothing left to see before the next round, but another player may still be choosing a boost. */
	void EndScene();
	void ShowScene() const;
	void ShowFight() const;

	void StartPrefight();
	void PlayNextShot();

	void StartGreeting();
	void EndGreeting();

	void StartBreak();
	void GoToCorners();
	void PlaceStools();
	void PlayBreakAnimations();
	void OnRingGirlStopped(UAnimMontage* Montage, bool bInterrupted);
	void LeaveCorners();
	void EndBreak();

	UFUNCTION()
	void PlayFirstVictory();
	void AwaitResult();
	UFUNCTION()
	void StartPostfight();
	void PlayNextScene();
	void ChangeLastView();
	void LeaveArena();
};
