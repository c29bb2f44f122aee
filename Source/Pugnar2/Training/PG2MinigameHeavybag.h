#pragma once

#include "Training/PG2MinigameTraining.h"
#include "Training/PG2TrainingMinigameParams.h"
#include "PG2MinigameHeavybag.generated.h"

class ACameraActor;
class UAnimMontage;

/** A punch at the head has an odd number, and the same punch at the body the next one. */
UENUM(BlueprintType)
enum class EMinigameHeavyAction : uint8
{
	EMHA_None,
	EMHA_JabLeftHead,
	EMHA_JabLeftBody,
	EMHA_JabRightHead,
	EMHA_JabRightBody,
	EMHA_HookLeftHead,
	EMHA_HookLeftBody,
	EMHA_HookRightHead,
	EMHA_HookRightBody,
	EMHA_UppercutLeftHead,
	EMHA_UppercutLeftBody,
	EMHA_UppercutRightHead,
	EMHA_UppercutRightBody,
	EMHA_LeftFail,
	EMHA_RightFail,
	EMHA_Max
};

/** A punch of a sequence. */
struct FMinigameHeavyTile
{
	EMinigameHeavyAction Action = EMinigameHeavyAction::EMHA_None;
	bool bCompleted = false;
	EMinigameBonus Bonus = EMinigameBonus::EMB_None;
	float BonusValue = 0.0f;
};

/** Punches that must be thrown in their order before the time runs out. */
struct FMinigameHeavySequence
{
	TArray<FMinigameHeavyTile> Tiles;
	float Duration = 0.0f;
	float UpTime = 0.0f;

	/** The first one that isn't done; INDEX_NONE when all are. */
	int32 GetCurrentTile() const;
};

/** The heavy bag: combinations to hit against the clock. Trains strength. */
UCLASS()
class APG2MinigameHeavybag : public APG2MinigameTraining
{
	GENERATED_BODY()

public:
	static constexpr int32 LongestSequence = 6;

	/** By EMinigameHeavyAction. */
	UPROPERTY(EditDefaultsOnly)
	TArray<UAnimMontage*> BoxerAnimations;
	UPROPERTY(BlueprintReadOnly)
	EMinigameHeavyAction CurrentAction = EMinigameHeavyAction::EMHA_None;
	UPROPERTY(BlueprintReadOnly)
	float BoxerAnimSpeed = 1.0f;

	FSimpleMulticastDelegate OnSequenceStarted;
	FSimpleMulticastDelegate OnSequenceEnded;
	FMinigameNumberEvent OnTileCompleted;
	/** Whether it was the left glove. */
	TMulticastDelegate<void(bool)> OnBagHit;
	/** The glove that ends a sequence reaches the bag: points, whether it is the left one, and the grade. */
	TMulticastDelegate<void(int32, bool, EMinigameInput)> OnHitScored;

	/** Without tiles between two of them. */
	const FMinigameHeavySequence& GetSequence() const { return Sequence; }
	/** The part of its time that is gone. */
	float GetSequenceProgress() const;
	/** It follows the boxer and his bag, and glides to the place of the target. */
	UFUNCTION(BlueprintCallable)
	void SetCamera(ACameraActor* Cam, AActor* CamTarget);
	/** Fights have only one way of playing, and mustn't change the one that the player likes here. */
	static void SetControls(UPG2PlayerProfile& Profile, int32 Scheme);
	/** The whole screen is one: then a swipe's way says which hand it is, not its place. */
	bool HasOneArea() const;
	/** For lessons: these come next, and no others. */
	void SetNextActions(const TArray<EMinigameHeavyAction>& Actions) { NextActions = Actions; }
	/** "t:30,tt:1.2;0.5,c3:0;60;40": the career's own numbers. */
	static void ApplyCareerSettings(const FString& Text, FMinigameHeavybagParams& Params);
	static bool IsRightHand(EMinigameHeavyAction Action);
	/** What the player means by a swipe that began in that half of the screen. */
	static EMinigameHeavyAction ReadGesture(bool bLeft, const FVector& Direction);
	/** Where the whole screen is one area, a swipe to the right is a left hand. */
	static EMinigameHeavyAction ReadOpenGesture(const FVector& Direction);

	virtual void Initialize() override;
	virtual void Tick(float DeltaSeconds) override;
	virtual void StartMinigame() override;
	virtual void OnAreaPressed(bool bLeft) override;
	virtual void OnGesture(bool bLeft, const FVector& Direction) override;
	virtual void OnPunchKey(EActionType Punch, bool bPressed) override;
	virtual void OnBoxerHit() override;
	virtual void HitByItself() override;

	virtual EMinigameType GetMinigameKind() const override;
	virtual EFighterStat GetTrainedStatistic() const override { return EFighterStat::EFS_Strength; }
	virtual const FMinigameBaseParams& GetParams() const override { return Params; }

protected:
	virtual void Play(float DeltaSeconds) override;

private:
	UPROPERTY()
	ACameraActor* Camera;
	UPROPERTY()
	AActor* CameraTarget;
	/** Of what it looks at; it doesn't nod with every punch. */
	float LookHeight = 0.0f;

	FMinigameHeavybagParams Params;
	FMinigameHeavySequence Sequence;
	TArray<EMinigameHeavyAction> NextActions;
	/** What the player wants next. */
	EMinigameHeavyAction PendingAction = EMinigameHeavyAction::EMHA_None;
	/** He wanted it while the punch before it was still on its way. */
	bool bPendingTooSoon = false;
	FTimerHandle SequenceTimer;

	/** A finished sequence shows its points when the glove is there. */
	bool bHitPending = false;
	int32 PendingPoints = 0;
	EMinigameInput LastGrade = EMinigameInput::EMI_Wrong;

	void MoveCamera(float DeltaSeconds);
	void Answer(EMinigameHeavyAction Action);
	void ApplyAction(EMinigameHeavyAction Action);
	void ApplyHit(int32 TileIndex);
	void ApplyMiss(EMinigameHeavyAction Action, EFailReason Reason);
	/** Returns its seconds. */
	float PlayAction(EMinigameHeavyAction Action);
	EMinigameInput GradeSequence() const;
	void EndSequence(float SecondsToNext);
	void StartNextSequence();
	int32 DrawLength() const;
	/** Each kind has its own luck. */
	FBonus DrawTileBonus() const;
	EMinigameHeavyAction DrawAction() const;
};
