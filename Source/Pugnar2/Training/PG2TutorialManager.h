#pragma once

#include "Core/Optional.h"
#include "Fight/PG2FightTypes.h"
#include "Fighter/PG2Boost.h"
#include "Training/PG2FlexTutorial.h"
#include "Training/PG2TutorialScript.h"
#include "PG2TutorialManager.generated.h"

class APG2BoxerFight;
class APG2GameStateFight;

/**
 * Teaches during a fight, one thing after the other: what the player may do, how his opponent behaves, and when it goes
 * on. The lesson begins with the first round.
 */
UCLASS()
class APG2TutorialManager : public APG2TutorialBase
{
	GENERATED_BODY()

public:
	/** The lesson of the career's first stage. */
	static constexpr int32 FirstStageType = 1;
	/** The one about clinches and knockdowns. */
	static constexpr int32 KnockdownType = 2;
	static constexpr int32 DodgeType = 4;
	/** The first fight of a new player, unless it is configured. */
	static constexpr int32 FirstFightType = 15;
	/** The fight after it, with rounds as any other. */
	static constexpr int32 SecondFightType = 17;

	/** Before the first round. */
	void StartTutorial(int32 NewTutorialType);
	/** Goes on, unless the player skipped the lesson. */
	UFUNCTION(BlueprintCallable)
	void ChangeTutorialState();
	/** Goes on even then. */
	UFUNCTION(BlueprintCallable)
	void ChangeTutorialStateAfterSkipPoint();
	virtual void OnTapToContinue(UTWHUDObject* Sender) override;
	virtual void SkipTutorial() override;
	/** The fight is won. */
	void EndTutorial();

	virtual void Tick(float DeltaSeconds) override;
	virtual void EndPlay(const EEndPlayReason::Type Reason) override;

	virtual bool IsRunning() const override { return Steps.IsValidIndex(StateIndex) && !bEnded; }
	virtual FTutorialView GetView() const override;
	/** The first fight of a new player. */
	bool IsInStage0() const { return bIsInStage0; }
	int32 GetTutorialType() const { return TutorialType; }
	/** It says how hard it is to get up, whatever state the boxer is in. */
	bool TeachesToGetUp() const;
	/** The phase with which the fight begins. */
	EFightState GetFirstFightState() const;
	ETutorialState GetCurrentState() const;
	/** Some lessons begin with fewer buttons. */
	bool IsControlVisible(EFlexTutorialOption Control) const;

private:
	/** The configured lesson, if it is one. */
	FFlexTutorial FlexTutorial;
	TArray<FTutorialStep> Steps;
	int32 StateIndex = INDEX_NONE;
	int32 TutorialType = 0;
	/** They last as long as their state. */
	UPROPERTY()
	TArray<FBoost> TutorialBoosts;
	bool bIsInStage0 = false;
	bool bSkipped = false;
	/** The state has only told what comes. */
	bool bAwaitsTap = false;
	bool bEnded = false;
	TArray<EFlexTutorialOption> HiddenControls;

	float StateSeconds = 0.0f;
	float SecondsSinceDone = 0.0f;
	float SecondsToPunch = 0.0f;
	int32 CountAtStart = 0;
	bool bPunchWithLeft = false;

	const FTutorialScript& GetScript() const { return FTutorialScript::Find(GetCurrentState()); }
	FString GetText() const;
	bool CanSkip() const;

	UFUNCTION()
	void OnRoundStart();
	void OnBoxerDown(APG2BoxerFight* Boxer, uint8 Event);

	// For those who count.
	void ReportStart() const;
	/** Too weak for a cinematic. */
	bool IsDeviceWeak() const;
	void ReportState(ETutorialState State) const;
	/** The player may do as he likes for the first time. */
	bool IsFirstFreeFight() const;
	void ReportNextRound() const;
	void LogRound(int32 Round, const TCHAR* What) const;
	void ReportEnd() const;

	void EnterState();
	void PrepareState();
	void PreparePlayer(const FTutorialScript& Script);
	void PrepareOpponent(const FTutorialScript& Script) const;
	/** What only this state does. */
	void PlayState(ETutorialState State) const;
	/** For the lesson only. */
	void LendSpecialMove(ETutorialState State);
	/** The last one that the career has brought. */
	FString GetCareerSpecialMove() const;
	void GrantBoosts(ETutorialState State);
	void TakeBackBoosts();
	/** Whoever learns to parry is asked whether he wants to in his fights. */
	void AskForParry() const;
	/** He went down where that isn't the state's end; the lesson goes on when he stands again. */
	bool bOpponentFell = false;
	float SecondsSinceFall = 0.0f;
	/** The first fight ends with its special move, and the cheer comes while the partner lies on the floor. */
	bool EndsWithKnockout() const;
	/** However little the exchange before has done to him. */
	void WearPartnerOut() const;
	void LetPartnerFall(float DeltaSeconds);
	/** In another round. */
	void ContinueState();
	void TakeBackSpecialMove();
	/** By the state, without what the lesson's options take away. */
	int32 Actions = ~0;
	void AllowActions() const;
	int32 GetAllowedActions(const FTutorialScript& Script) const;

	void ApplyOptions();
	void ApplyOption(const FFlexTutorialOption& Option);
	/** As the lesson's options say; otherwise only a fight to the end has a clock. */
	bool IsClockFrozen() const;

	bool IsTimeOver(const FTutorialScript& Script) const;
	bool IsStateOver(float DeltaSeconds);
	void PunchBack(float DeltaSeconds);
	void ReadySpecialMove() const;

	// Null outside a fight.
	APG2GameStateFight* GetFight() const;
	APG2BoxerFight* GetPlayer() const;
	APG2BoxerFight* GetOpponent() const;
};
