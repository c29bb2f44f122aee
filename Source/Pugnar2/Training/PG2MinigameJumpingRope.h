#pragma once

#include "Training/PG2MinigameTraining.h"
#include "Training/PG2TrainingMinigameParams.h"
#include "PG2MinigameJumpingRope.generated.h"

class UAnimMontage;

/** Which hand of the boxer a circle is for. He looks at the player, so his left is on the right of the screen. */
UENUM(BlueprintType)
enum class ECircleType : uint8
{
	Empty,
	Left,
	Right,
	Both
};

/** A ring that closes around its target, and can be touched when it gets there. */
struct FCircle
{
	ECircleType Type = ECircleType::Empty;
	/** Its size, as a multiple of the target's. */
	float Scale = 1.0f;
	float Alpha = 1.0f;
	float UpTime = 0.0f;
	/** Since it got there. */
	float UpTimeInCircle = 0.0f;
	EMinigameBonus Bonus = EMinigameBonus::EMB_None;
	float BonusValue = 0.0f;
	/** Otherwise it only fades out. */
	bool bActive = true;
	bool bHit = false;
};

/** The jumping rope: touches in time with the rope. Trains stamina. */
UCLASS()
class APG2MinigameJumpingRope : public APG2MinigameTraining
{
	GENERATED_BODY()

public:
	/** The size that a ring has when it appears. */
	static constexpr float StartScale = 4.0f;

	/** Jumps, of which one after the other is played. */
	UPROPERTY(EditDefaultsOnly)
	TArray<UAnimMontage*> JumpAnimations;
	UPROPERTY(EditDefaultsOnly)
	UAnimMontage* IdleAnimation;
	UPROPERTY(EditDefaultsOnly)
	UAnimMontage* FailAnimation;

	const TArray<FCircle>& GetCircles() const { return Circles; }
	/** The one that can be touched now; null without one. */
	const FCircle* GetWaitingCircle() const;
	/** For lessons: these come next. */
	void SetNextCircles(const TArray<ECircleType>& Types) { NextCircles = Types; }
	/** Seconds from one circle to the next. */
	float GetSpawnDelay() const;
	/** Where in its window a touch came, from 0 to 1. */
	static EMinigameInput GradeTouch(float Ratio);

	/** A finger on one half of the screen. Where two are asked for, one click of the mouse is enough. */
	void TouchHalf(bool bLeftHalf, bool bTouched, bool bWithMouse = false);

	virtual void Initialize() override;
	virtual void StartMinigame() override;
	virtual void OnPunchKey(EActionType Punch, bool bPressed) override;
	virtual void HitByItself() override;

	virtual EMinigameType GetMinigameKind() const override;
	virtual EFighterStat GetTrainedStatistic() const override { return EFighterStat::EFS_Stamina; }
	virtual const FMinigameBaseParams& GetParams() const override { return ConfigParams; }

protected:
	virtual void Play(float DeltaSeconds) override;
	virtual void OnTimeOver() override;
	/** A miss makes it easy again. */
	virtual float GetDifficulty() const override;

private:
	FMinigameJumpingropeParams ConfigParams;
	TArray<FCircle> Circles;
	TArray<ECircleType> NextCircles;
	bool bLeftHalfTouched = false;
	bool bRightHalfTouched = false;
	/** The latest touch was a click. */
	bool bMouse = false;
	float TimeSinceFail = 0.0f;
	float TimeToSpawn = 1.7f;

	/** Of the jumps. */
	int32 NextAnimation = 0;
	int32 AnimRepeat = 0;

	ECircleType DrawType() const;
	void SpawnCircle();
	void UpdateCircles(float DeltaSeconds);
	void UpdateInput();
	void GradeCircle(FCircle& Circle);
	void Fail(EFailReason Reason);
	void TouchByItself();

	void PlayNextAnim(UAnimMontage* Ended, bool bInterrupted);
	/** Seconds, so that the rope passes his feet when a ring has closed. */
	float GetJumpLength() const;
};
