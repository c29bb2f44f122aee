#pragma once

#include "Fight/PG2FightTypes.h"
#include "World/Actor.h"
#include "World/TimerManager.h"
#include "PG2EntranceManager.generated.h"

class AMatineeActor;
class APG2BoxerFight;
class APG2GameStateFight;
class UAnimMontage;

/** What can be shown before a fight. Every boxer has an entrance of his kind. */
UENUM(BlueprintType)
enum class EntrancePhase : uint8
{
	EP_ArenaShowing,
	EP_BoxerVIPEntrance1,
	EP_BoxerVIPEntrance2,
	EP_BoxerVIPEntrance3,
	EP_BoxerNormalEntrance1,
	EP_BossEntrance1,
	EP_Stage0Player,
	EP_Stage0Opponent,
	EP_Max
};

/** What a boxer has on over his trousers when he comes in. */
UENUM()
enum class ECloakRule : uint8
{
	None,
	/** Not over a body that was made to be seen. */
	OverUsualBody,
	Always
};

/** How the content shows it. */
USTRUCT(BlueprintType)
struct FEntrancePhaseSetting
{
	GENERATED_BODY()

	/** Its end is the end of the phase. */
	UPROPERTY()
	AMatineeActor* Matinee = nullptr;
	UPROPERTY()
	UAnimMontage* BoxerAnimation = nullptr;
	/** Seen only meanwhile: fog, a ring girl. */
	UPROPERTY()
	TArray<AActor*> Props;
	UPROPERTY()
	ECloakRule Cloak = ECloakRule::None;
};

/**
 * Shows the arena and lets the boxers walk in, one after the other, each to his music. The fight's state hears of every
 * end and says what comes next. A tap ends all of it, unless somebody else watches, too.
 */
UCLASS()
class APG2EntranceManager : public AActor
{
	GENERATED_BODY()

public:
	/** Start point is where boxers come in. */
	UFUNCTION(BlueprintCallable)
	void Initialize(APG2BoxerFight* InPlayerBoxer, APG2BoxerFight* InOpponentBoxer, const FTransform& InStartPoint);
	UFUNCTION(BlueprintCallable)
	void AddPhaseSettings(EntrancePhase Phase, const FEntrancePhaseSetting& Setting);

	/** A phase without anything to show is over at once. */
	UFUNCTION()
	void OnFightStateChanged(uint8 NewState, bool force, bool onlyBroadcast);
	/** The first tap counts. */
	UFUNCTION(BlueprintCallable)
	void OnTapToSkip();
	/** Until the next scene. */
	void HideToTapSkippPanel();
	/** A tap leads on from what is shown now. */
	bool IsTapToSkipEnabled() const;
	/** The player has seen enough, and the other one hasn't. */
	bool IsWaitingForOpponent() const { return bWaitsForOpponent; }
	UFUNCTION(BlueprintCallable)
	void FinishEntrancePhase(EEntrancePhase Phase);
	/** The player may take a boost into the next round. */
	UFUNCTION(BlueprintCallable)
	void ShowBoostPanel();
	bool WillOfferBoosts() const;

private:
	UPROPERTY()
	APG2BoxerFight* PlayerBoxer;
	UPROPERTY()
	APG2BoxerFight* OpponentBoxer;
	UPROPERTY()
	APG2GameStateFight* FightState;
	UPROPERTY()
	TMap<EntrancePhase, FEntrancePhaseSetting> PhaseSetting;

	FTransform StartPoint;
	FTimerHandle BoostTimer;
	FTimerHandle SkipTimer;
	FTimerHandle TapTimer;
	/** EP_Max before the first one. */
	EntrancePhase CurrentPhase = EntrancePhase::EP_Max;
	int32 LastTrack = 0;
	bool bSkipHandled = false;
	/** Long enough to know what is missed. */
	bool bSceneSeen = false;
	bool bWaitsForOpponent = false;

	void PlayCurrentEntrance();
	void PlayPhase(EntrancePhase Phase, APG2BoxerFight* Boxer);
	void PlayTrack();
	void AllowTapLater();
	EntrancePhase ChooseEntrance(const APG2BoxerFight* Boxer) const;
	void ShowProps(bool bShown) const;
	static void ShowCloak(const APG2BoxerFight* Boxer, ECloakRule Rule);
	void SkipWithOpponent();
	void SkipEntrance();
	void PlacePrefight() const;
};
