#pragma once

#include "Fight/PG2FightTypes.h"
#include "Training/PG2FlexTutorial.h"
#include "Training/PG2TutorialScript.h"
#include "World/Actor.h"
#include "PG2TutorialManager.generated.h"

class APG2BoxerFight;
class APG2GameStateFight;
class UPG2GameInstance;
class UTWHUDObject;
struct FFlexTutorialOption;

/**
 * Teaches during a fight, one thing after the other: what the player may do, how his opponent behaves, and when it goes
 * on. Whoever shows it asks what there is to show. The lesson begins with the first round.
 */
UCLASS()
class APG2TutorialManager : public AActor
{
	GENERATED_BODY()

public:
	APG2TutorialManager();

	/** Before the first round. */
	void StartTutorial(int32 NewTutorialType);
	/** Goes on, unless the player skipped the lesson. */
	UFUNCTION(BlueprintCallable)
	void ChangeTutorialState();
	UFUNCTION(BlueprintCallable)
	void ChangeTutorialStateAfterSkipPoint() { Advance(); }
	UFUNCTION()
	void OnTapToContinue(UTWHUDObject* Sender);
	void SkipTutorial();
	/** The fight is won. */
	void EndTutorial();

	virtual void Tick(float DeltaSeconds) override;

	bool IsRunning() const { return Steps.IsValidIndex(StateIndex) && !bEnded; }
	/** The first fight of a new player. */
	bool IsInStage0() const { return bIsInStage0; }
	int32 GetTutorialType() const { return TutorialType; }
	/** The phase with which the fight begins. */
	EFightState GetFirstFightState() const;

	// What there is to show.

	ETutorialState GetCurrentState() const;
	/** Another one for each thing that is taught. */
	int32 GetStateNumber() const { return IsRunning() ? StateIndex : INDEX_NONE; }
	const FTutorialScript& GetScript() const { return FTutorialScript::Find(GetCurrentState()); }
	/** In the player's language. */
	FString GetText() const;
	/** The player has done it; a moment later it goes on. */
	bool IsStateDone() const { return SecondsSinceDone > 0.0f; }

private:
	/** The configured lesson, if it is one. */
	FFlexTutorial FlexTutorial;
	TArray<FTutorialStep> Steps;
	int32 StateIndex = INDEX_NONE;
	int32 TutorialType = 0;
	bool bIsInStage0 = false;
	bool bSkipped = false;
	bool bEnded = false;

	float StateSeconds = 0.0f;
	float SecondsSinceDone = 0.0f;
	float SecondsToPunch = 0.0f;
	int32 CountAtStart = 0;
	bool bPunchWithLeft = false;

	UFUNCTION()
	void OnRoundStart();
	void OnBoxerDown(APG2BoxerFight* Boxer, uint8 Event);

	void Advance();
	void EnterState();
	void PreparePlayer(const FTutorialScript& Script) const;
	void PrepareOpponent(const FTutorialScript& Script) const;
	/** For the lesson only, when the player hasn't learnt one yet. */
	void LendSpecialMove() const;
	void TakeBackSpecialMove() const;
	void ApplyOptions() const;
	void ApplyOption(const FFlexTutorialOption& Option) const;
	int32 GetAllowedActions(const FTutorialScript& Script) const;
	bool IsTimeOver(const FTutorialScript& Script) const;
	bool IsStateOver(float DeltaSeconds);
	void PunchBack(float DeltaSeconds);

	// Null outside a fight.
	APG2GameStateFight* GetFight() const;
	APG2BoxerFight* GetPlayer() const;
	APG2BoxerFight* GetOpponent() const;
	UPG2GameInstance* GetPG2GameInstance() const;
};
