#pragma once

#include "AI/PG2AIState.h"
#include "Fighter/PG2Boost.h"
#include "Boxer/PG2Boxer.h"
#include "Boxer/PG2BoxerStatLimits.h"
#include "Boxer/PG2RepThrottles.h"
#include "Fighter/PG2FightModifier.h"
#include "Core/Input.h"
#include "Fight/PG2FightStatistic.h"
#include "PG2BoxerFight.generated.h"

class APG2BoxerFight;
class APG2PlayerController;
class APG2TutorialManager;
class APG2WorldSettings;
class UCameraShake;
class UCurveFloat;
class UParticleSystem;
class UPG2AIFighterAttack;
class UPG2AIFighterClinch;
class UPG2AIFighterClinchMinigame;
class UPG2AIFighterCore;
class UPG2AIFighterDefense;
class UPG2AIFighterFocus;
class UPG2AIFighterKOMinigame;
class UPG2AIFighterMovement;
class UPG2AIFighterSpecialMove;
class UPG2BinaryObject;
class UPG2BoxerFighterAnimInstance;
class UPG2BoxerFightSteering;
class UPG2ControllerGameVisuals;
class UPG2InputComponent;
class UPhysicsAsset;
class UTextRenderComponent;
enum class ECareerEventType : uint8;
enum class EFlexTutorialOption : uint8;
struct FBoostSituation;
enum class ESounds : uint8;

class UAnimMontage;
struct FHitResult;
struct FPG2IncomingPunch;
/** What a boxer has to say, for the one who shows it. */
enum class EPG2ActionText : uint8
{
	Praise,
	SpecialMove
};
DECLARE_MULTICAST_DELEGATE_ThreeParams(FPG2BoxerTextEvent, APG2BoxerFight*, const FString&, EPG2ActionText);

/** What a tester can set. */
UENUM()
enum class ECheatState : uint8
{
	Focus,
	Special,
	Health,
	Stamina,
	MaxStamina,
	MaxHealth,
	Consciousness,
	Stun,
	Escape,
	TestFight,
	UnlockSpecial,
	Sweat
};

namespace EBoxerFightEvent
{
enum Type : uint8
{
	WentDown = 9,
	FocusStarted = 12
};
}

DECLARE_MULTICAST_DELEGATE_TwoParams(FPG2BoxerHitEvent, APG2BoxerFight*, EActionType);
DECLARE_MULTICAST_DELEGATE_TwoParams(FPG2BoxerDamageEvent, APG2BoxerFight*, float);
DECLARE_MULTICAST_DELEGATE_TwoParams(FPG2BoxerFightEvent, APG2BoxerFight*, uint8);
DECLARE_MULTICAST_DELEGATE_TwoParams(FPG2BoxerActionEvent, APG2BoxerFight*, EActionType);
DECLARE_MULTICAST_DELEGATE_TwoParams(FPG2BoxerActionResultEvent, APG2BoxerFight*, EActionResultType);
DECLARE_MULTICAST_DELEGATE_TwoParams(FPG2BoxerShowOffEvent, APG2BoxerFight*, EBoxerShowOffType);

/** What the content may give to each part of an opponent's mind. */
USTRUCT(BlueprintType)
struct FAIDataTable
{
	GENERATED_BODY()

	// clang-format off
	UPROPERTY() FString Name;
	UPROPERTY() UPG2BinaryObject* CoreData = nullptr;
	UPROPERTY() UPG2BinaryObject* AttackData = nullptr;
	UPROPERTY() UPG2BinaryObject* DefenseData = nullptr;
	UPROPERTY() UPG2BinaryObject* SpecialMoveData = nullptr;
	UPROPERTY() UPG2BinaryObject* FocusData = nullptr;
	UPROPERTY() UPG2BinaryObject* ClinchData = nullptr;
	UPROPERTY() UPG2BinaryObject* ClinchMinigameData = nullptr;
	UPROPERTY() UPG2BinaryObject* KDMinigameData = nullptr;
	// clang-format on
};

/** Brings the physics of the hips back after the body was moved by force. */
struct FPG2PhysicsBlend
{
	bool bActive = false;
	float Weight = 0.0f;
	float TargetWeight = 0.0f;
	float BlendTime = 0.0f;
	float Delay = 0.0f;
};

/**
 * A boxer in the ring. The sources follow the topics below: numbers, input, attack, block, dodge, special move, tick,
 * and what others add. A fight has two of them, and each knows the other.
 */
UCLASS()
class APG2BoxerFight : public APG2Boxer
{
	GENERATED_BODY()

public:
	APG2BoxerFight();

	UPROPERTY(BlueprintReadOnly, Replicated)
	APG2BoxerFight* Opponent;
	/** 1 or -1: his place in the fight. */
	int32 BoxerIndex = 0;

	// --- His numbers

	// clang-format off
	UPROPERTY(Replicated) float Health = 0.0f;
	/** What he can recover to. */
	UPROPERTY(Replicated) float MaxHealth = 0.0f;
	UPROPERTY(Replicated) float TotalHealth = 0.0f;
	UPROPERTY(Replicated) float Stamina = 0.0f;
	UPROPERTY(Replicated) float MaxStamina = 0.0f;
	UPROPERTY(Replicated) float TotalStamina = 0.0f;
	UPROPERTY(ReplicatedUsing = OnRep_Focus, meta = (ClampMin = "0", ClampMax = "100")) float Focus = 0.0f;
	float TotalFocus = 0.0f;
	/** From -100. */
	UPROPERTY(Replicated) float Consciousness = 0.0f;
	float MaxConsciousness = 0.0f;
	float StartConsciousness = 0.0f;
	/** A third for each level of the move. */
	UPROPERTY(Replicated, meta = (ClampMin = "0", ClampMax = "1")) float SpecialMove = 0.0f;
	int32 SpecialMoveLevel = 0;
	UPROPERTY(Replicated) float ComboDamageSum = 0.0f;
	UPROPERTY(Replicated) int32 KDcounter = 0;
	/** So many end the fight. */
	UPROPERTY(Replicated) float MaxKD = 3.0f;
	UPROPERTY(Replicated) bool SpecialMoveKD = false;
	UPROPERTY(Replicated) bool WasDamageModified = false;
	// clang-format on

	uint16 HealthStat = 0;
	uint16 StaminaStat = 0;
	uint16 SpeedStat = 0;
	uint16 StrengthStat = 0;

	FBoxerStatLimits StatLimits;
	float DamageMultiplier = 1.0f;
	/** He can't be beaten. */
	bool bHealthFloorOne = false;
	ECareerEventType CareerEventType{};
	/** Of this fight, or of its present round. */
	UPROPERTY()
	FFightStatistic FightStatistic;

	/** Seconds until each comes back. */
	float HealthRegenCooldown = 0.0f;
	float StaminaRegenCooldown = 0.0f;
	float ConsciousnessRegenCooldown = 0.0f;

	/** Relative values are added; others replace what was there. */
	UFUNCTION(BlueprintCallable)
	void ChangeHealth(bool Relative, float Value, bool overrideMaxHealth = false);
	UFUNCTION(BlueprintCallable)
	void ChangeMaxHealth(bool Relative, float Value);
	UFUNCTION(BlueprintCallable)
	void ChangeStamina(bool Relative, float Value, bool impactConsciousnessIfEmptyStamina = false);
	UFUNCTION(BlueprintCallable)
	void ChangeMaxStamina(bool Relative, float Value);
	UFUNCTION(BlueprintCallable)
	void ChangeFocus(bool Relative, float Value);
	UFUNCTION(BlueprintCallable)
	void ChangeConsciousness(bool Relative, float Value);
	UFUNCTION(BlueprintCallable)
	void ChangeSpecialMove(bool Relative, float Value);
	UFUNCTION(BlueprintPure)
	bool IsStaminaConsumptionStopped() const;
	UFUNCTION(BlueprintCallable)
	void SetDamageMultiplier(float multiplier, bool bOpponentAswell);
	/** What his boosts change; the usual numbers without a fighter. */
	const FFightModifier& GetModifiers() const;

	// --- Boosts

	UPROPERTY()
	FBoost FocusBoost;
	UPROPERTY()
	FBoost SpecialMoveBoost;
	bool bSpecialMoveBoostReady = false;
	float OpponentStunDurationBonus = 0.0f;

	void SetupSpecialMoveBoost();
	void ApplyProfileBoosts();
	/** Takes what the boosts give at once. What waits for a certain round stays until then. */
	void ApplyFightModifiers();

	// --- What state he is in

	UPROPERTY(ReplicatedUsing = OnRep_Movement)
	EMovementType Movement = EMovementType::MT_MovementNone;
	/** Above 0 he waits for something and does nothing. */
	float InputLock = 0.0f;
	bool bStunned = false;
	/** Dazed: he only tries to get away. */
	bool bEscapeState = false;
	bool bFocusActive = false;
	/** Seconds. */
	float FocusTimeLeft = 0.0f;
	bool bFocusBurning = false;
	bool bKnockedDown = false;

	UFUNCTION(BlueprintPure)
	bool IsKnockedDown() const { return bKnockedDown; }
	UFUNCTION(BlueprintPure)
	bool IsInEscapeState() const { return bEscapeState; }
	UFUNCTION(BlueprintPure)
	bool IsStunned() const { return bStunned; }
	/** The one who plays at this screen. */
	UFUNCTION(BlueprintPure)
	bool IsLocalPlayer() const;
	virtual bool CanAct() const { return InputLock == 0.0f && !bStunned; }
	UFUNCTION(BlueprintPure)
	UPG2BoxerFighterAnimInstance* GetBoxerFightAnimInstance() const;
	virtual float GetDistanceToOpponent() const override;
	void UpdateMaxSpeed();

	virtual void ResetBoxer() override;
	virtual void PostInitializeComponents() override;
	virtual void BeginPlay() override;
	virtual void EndPlay(const EEndPlayReason::Type Reason) override;
	virtual void PossessedBy(AController* NewController) override;
	virtual bool TeleportTo(const FVector& Location, const FRotator& Rotation) override;

	// --- Attack

	UPROPERTY(ReplicatedUsing = OnRep_Haymaker)
	FHaymakerHandler Haymaker;
	/** Seconds, up to HAYMAKER_CHARGE_TIME. */
	UPROPERTY(Replicated, meta = (ClampMin = "0", ClampMax = "60"))
	float HaymakerChargeTime = 0.0f;
	UPROPERTY(Replicated)
	FAttackDetail AttackDetail;
	/** Of the last punch that has left. */
	UPROPERTY(Replicated, meta = (ClampMin = "0", ClampMax = "60"))
	float ThrownChargeTime = 0.0f;
	bool bLastHaymakerCharged = false;
	/** Punches in a row with the same hand, after the first. */
	int32 SameHandCount = 0;
	bool bLastAttackLeft = false;
	bool bLastAttackRight = false;
	/** What an action costs when it is repeated; a dash counts as AT_ActionNone. */
	float RepeatCostMultiplier = 1.0f;
	EActionType LastCostAction = EActionType::AT_ActionNone;
	/** The punch in progress answers one that missed. */
	UPROPERTY(Replicated)
	bool bCounterAttackWindow = false;
	/** Runs while a perfect dodge or a parry can be answered. */
	FTimerHandle SlowMotionWindowTimer;
	/** Punches that landed in this combo. A guest counts along until he hears the host's number. */
	UPROPERTY(Replicated)
	int32 ComboCounter = 1;

	/** 0 holds the animation where it is. */
	float AttackPlayRate = 1.0f;
	float AttackDuration = 1.0f;
	float AttackElapsed = 0.0f;
	float AttackProgress = 0.0f;

	/** Seconds since the present action began, at the speed at which it plays. */
	float AttackClock = 0.0f;
	/** Seconds since his last punch. */
	float IdleClock = 0.0f;
	float SecondIdleClock = 0.0f;
	/** Seconds of not attacking; below 0 of attacking. */
	float PassiveTime = 0.0f;
	float TotalAttackTime = 0.0f;
	float TotalIdleTime = 0.0f;
	/** Taps of the clinch: since the last frame, a thousandth of a second on average, and all. */
	float ClinchTapCount = 0.0f;
	float ClinchTapAverage = 0.0f;
	float ClinchTapTotal = 0.0f;
	float ClinchTime = 0.0f;

	/** Presses or releases an action, as a player does. */
	UFUNCTION(Server, Reliable, WithValidation)
	void ServerSetAction(uint8 ActionIndex, uint8 InputEvent);
	void ServerSetAction(EActionType NewAction, EInputEvent Event = IE_Pressed)
	{
		ServerSetAction(static_cast<uint8>(NewAction), static_cast<uint8>(Event));
	}
	UFUNCTION(Server, Reliable)
	void ServerCancelAttack();
	virtual void FinishAction(float Delay, float BlendOutTime) override;
	virtual void OnMovementFinished() override;
	UFUNCTION()
	void OnRep_Movement();
	/** How fast the punch plays. */
	virtual float GetAttackRate() const;
	virtual void UpdateAttackRhythm(float DeltaTime);
	/** The guard that the player still wants. */
	void ResendPendingBlock() { ServerSetAction(BlockActionPending); }
	/** The punch leaves: its numbers are fixed and paid for. */
	void ReleaseAttack();
	/** One more of the same costs more, something else costs the usual. */
	void AdvanceRepeatCost(EActionType PaidAction);

	// --- Haymaker

	// clang-format off
	UPROPERTY(EditAnywhere) UParticleSystem* HaymakerChargingTemplate;
	UPROPERTY(EditAnywhere) UParticleSystem* HaymakerChargedTemplate;
	UPROPERTY(EditAnywhere) UParticleSystem* HaymakerTrailTemplate;
	UPROPERTY() UParticleSystemComponent* HaymakerCharging;
	UPROPERTY() UParticleSystemComponent* HaymakerCharged;
	UPROPERTY() UParticleSystemComponent* HaymakerTrail;
	/** How the speed of a held punch falls over its window. */
	UPROPERTY() UCurveFloat* AttackPlayRateCurve;
	// clang-format on
	bool bHaymakerChargingActive = false;
	bool bHaymakerChargedActive = false;

	void UpdateHaymakerCharge(float DeltaTime);
	/** Every frame: shows on the glove how far it is. */
	void UpdateHaymakerEffects();
	UFUNCTION()
	void OnRep_Haymaker();
	UFUNCTION(NetMulticast, Reliable)
	void MultiDeactivateGloveParticleEffect(uint8 Effect);
	void DeactivateGloveEffect(EParticleEffect Effect);
	UParticleSystemComponent* SpawnGloveEffect(UParticleSystem* Template, EActionType OfAction);
	// The part of a punch's animation in which it can be held.
	void BeginHaymakerWindow(float TotalDuration);
	void AdvanceHaymakerWindow(float DeltaTime);
	void EndHaymakerWindow();

	// --- Block

	/** X leans to the right, Y is 1 before the head and -1 before the body. */
	UPROPERTY(ReplicatedUsing = OnRep_BlockDirection)
	FVector2D BlockDirection;
	EPerfectBlock PerfectBlockState = EPerfectBlock::PB_Close;
	/** What the player last asked of his guard. */
	EActionType BlockActionPending = EActionType::AT_ActionNone;
	bool bBlockHeld = false;
	float BlockLean = 0.0f;
	float BlockSide = 0.0f;
	bool bParryLeanActive = false;
	bool bParryLeanLatched = false;
	/** Below 0 he leans against a right hand. */
	float ParrySide = 0.0f;
	FTimerHandle ParryLeanTimer;
	FTimerHandle PerfectBlockTimer;
	FTimerHandle PerfectBlockCooldownTimer;
	/** The guard stays down after a dodge. Where the rules run, it also comes up slowly until then. */
	FTimerHandle BlockFreezeTimer;
	/** Runs while a fresh guard parries by itself. */
	FTimerHandle ParryWindowTimer;

	UFUNCTION(Server, Reliable)
	void ServerBlockVector(bool Horizontal, float BlockVector);
	/** Where a guest holds his guard from now on. What it parries is decided where the punches are. */
	UFUNCTION(Server, Reliable)
	void ServerHoldParry(float X);
	/** After a guest's dodge, as after the host's own. */
	UFUNCTION(Server, Reliable)
	void ServerSlowGuard(bool bAfterStep);
	void UpdateBlock(EActionType OpponentAction, float DeltaTime);
	bool IsBlocking(float Threshold) const;
	void ClosePerfectBlock();
	UFUNCTION()
	void OnRep_BlockDirection();

	// --- Dodge

	/** X leans to the right, Y forward. */
	UPROPERTY(ReplicatedUsing = OnRep_DodgeDirection)
	FVector2D DodgeDirection;
	FVector2D DodgeInput;
	FVector2D LastDodgeInput;
	/** Degrees from where he looks. */
	UPROPERTY(ReplicatedUsing = OnRep_DodgeJumpDirection, meta = (ClampMin = "-360", ClampMax = "360"))
	float DodgeJumpDirection = 0.0f;
	UPROPERTY(Replicated)
	bool DodgeLowStamina = false;
	bool DodgeActive = false;
	bool DodgeAutoActive = false;
	FVector2D AutoDodgeDirection;
	FTimerHandle AutoDodgeTimer;
	/** He can't dodge after a hit. */
	FTimerHandle DodgeFreezeTimer;
	bool SideStepRight = false;

	EPerfectDodge PerfectDodgeState = EPerfectDodge::PD_Close;
	FTimerHandle PerfectDodgeWindowTimer;
	FTimerHandle PerfectDodgeCooldownTimer;
	int32 PerfectDodgesMade = 0;

	UFUNCTION(BlueprintCallable)
	void ServerDodgeVector(bool Horizontal, float DodgeVector);
	UFUNCTION(Server, Reliable)
	void ServerDodgeVectorX(float DodgeVector);
	UFUNCTION(Server, Reliable)
	void ServerDodgeVectorY(float DodgeVector);
	/** He dodges by himself what comes. */
	UFUNCTION(Server, Reliable)
	void ServerSetDodgeAutoActive(bool Active);
	UFUNCTION(Server, Reliable)
	void ServerDodgeJumpVector(FVector DodgeVector);
	UFUNCTION(NetMulticast, Reliable)
	void MultiDodgeJumpVector(FVector DodgeVector);
	void UpdateDodge(float DeltaTime);
	bool IsDodgingAttack(EActionType Attack, float Threshold) const;
	UFUNCTION(BlueprintPure)
	FVector2D GetDodgeDirection() const { return DodgeDirection; }
	UFUNCTION()
	void OnRep_DodgeDirection();
	void OnRep_DodgeActive();
	UFUNCTION()
	void OnRep_DodgeJumpDirection();
	/** He dodged at the last moment: does it count? */
	void TryPerfectDodge();
	void ClosePerfectDodge();

	// --- Special move

	int32 SpecialMoveIndex = 0;
	/** 0 to 2: the longer the bar was, the more of the move is played. */
	int32 SpecialMovePart = 0;
	FTimerHandle SpecialMoveEffectTimer;

	void InputSpecialMove();
	UFUNCTION(Server, Reliable)
	void ServerInputSpecialMoveAction();
	UFUNCTION(Server, Reliable, BlueprintAuthorityOnly)
	void ServerSetSpecialMoveInfo(int32 SpecialIndex, int32 SpecialPart);
	UFUNCTION(NetMulticast, Reliable)
	void MultiSetSpecialMoveInfo(int32 SpecialIndex, int32 SpecialPart);
	/** Counts from 1; player 1 is this boxer. */
	UFUNCTION(Exec)
	void TestSpecialMove(int32 Index, int32 Part, int32 Player);
	void RefillSpecialMove(float DeltaTime);
	void PlaySpecialMoveLevelSounds(float OldValue);
	/** Null in a level that can't slow down. */
	APG2WorldSettings* GetFightWorldSettings() const;

	// --- Input

	/** What he may do, by bits; the career opens them one by one. */
	int32 FeatureMask = -1;
	bool bNewComboSystemEnabled = false;
	/** The stick of the controls on the screen is held: a tap is no punch then. */
	bool bMoveStickHeld = false;
	/** So is the guard's button there. */
	bool bBlockButtonHeld = false;
	/** The finger that holds an attack. */
	int32 PressedTouchIndex = INDEX_NONE;
	EActionType HeldTouchAttack = EActionType::AT_ActionNone;
	/** The punch that a key holds. */
	EActionType HeldKeyAttack = EActionType::AT_ActionNone;
	float LastDragX = 0.0f;
	/** A held direction; a positive one to the side points to the left. */
	float DragMoveForward = 0.0f;
	float DragMoveRight = 0.0f;
	/** Seconds since the last swipe that steered, and that chose where to jump. */
	float DragSwipeTime = 0.0f;
	float DodgeSwipeTime = 0.0f;
	float DodgeAxisXValue = 0.0f;
	float DodgeAxisYValue = 0.0f;
	/** The strongest touch of the present punch. */
	float ForceTouchValue = 0.0f;
	UPROPERTY(EditAnywhere)
	FVector SteeringTiltValues;
	FVector BlockTiltValues;
	/** No new clinch while it runs. */
	FTimerHandle ClinchTapTimer;
	// Thrown by the opponent, for whoever tests.
	// clang-format off
	UPROPERTY(EditAnywhere) EActionType TestAction = EActionType::AT_AttackHookLeftHead;
	UPROPERTY(EditAnywhere) EActionType TestAction2 = EActionType::AT_AttackJabLeftHead;
	UPROPERTY(EditAnywhere) EActionType TestAction3 = EActionType::AT_AttackUppercutRightHead;
	// clang-format on

	/** Opens what the career has reached, before each fight. */
	void SetupFeatureLocks();
	virtual UInputComponent* CreatePlayerInputComponent() override;
	virtual void SetupPlayerInputComponent(UInputComponent* Input) override;
	/** Gestures for the way of playing that the player chose. */
	void SetupTouchControls();
	/** Does what the key of that name does. */
	UFUNCTION(BlueprintCallable)
	void SetNextActionByName(const FString& actionName, uint8 InputEvent);

	/** Neither the career nor a lesson keeps that button from him. */
	bool IsControlOffered(int32 Feature, EFlexTutorialOption Control) const;
	void PressAttack(EActionType Attack);
	/** Whatever the finger has done since. */
	void ReleaseHeldAttack();
	/** Without counting, when the computer or the slider does it. */
	void PressBlock(bool bCount = true);
	void ReleaseBlock();
	/** A button or key for the guard. */
	void HoldBlock(bool bHeld);
	void InputClinch();
	void InputFocus();
	/** He feels bad enough for it. */
	bool CanClinch() const;
	/** Nor is it too late for one. */
	bool CanStartClinch() const;
	/** Two fingers, or the slider of the controls with a Z of 2. */
	void OnTouchDrag(FVector Drag);
	/** In the world's directions. */
	void DodgeJump(const FVector& Direction);
	void DodgeButtonPressed(bool bActive);
	/** The dodge button would only step, and nothing is coming that he has to get away from. */
	bool HasTimeToChooseStep() const;
	/** Moves his feet as the dodge button is pulled: to the right, and towards the opponent. */
	void StepAside(const FVector2D& Direction);
	void FreezeBlockAfterDodge();

	UFUNCTION(Server, Reliable, BlueprintAuthorityOnly)
	void ServerRestartFight();
	UFUNCTION(Server, Reliable)
	void ServerInputKDMinigameTap();
	UFUNCTION(NetMulticast, Reliable)
	void MultiInputKDMinigameTap();
	UFUNCTION(Server, Unreliable)
	void ServerInputClinchMinigameTap(APG2BoxerFight* caller, float uptime);
	UFUNCTION(NetMulticast, Unreliable)
	void MultiInputClinchMinigameTap(APG2BoxerFight* caller, float uptime);
	/** Only the boxer of this screen makes it heard. */
	UFUNCTION(NetMulticast, Reliable)
	void MultiPlaySoundForAction(EGameplayAction GameplayAction);

	// --- For the other machine

	virtual bool IsDueForReplication(const FName& Member) const override { return RepThrottles.IsDue(Member); }

	// --- Steering and tick

	UPROPERTY(EditAnywhere)
	TSubclassOf<UPG2BoxerFightSteering> SteeringTemplate;
	UPROPERTY(EditAnywhere)
	TSubclassOf<UPG2BoxerFightSteering> SteeringTutorialTemplate;
	UPROPERTY()
	UPG2BoxerFightSteering* Steering;
	bool bParrySlomo = false;
	bool bKnockdownHeadSoundPlayed = false;
	float LastTickDelta = 0.0f;

	virtual void Tick(float DeltaSeconds) override;
	virtual void UpdateSteering(float DeltaTime);
	virtual void UpdateFocusBurn(float DeltaTime);

	// --- What a punch does

	/** The glove may land now. */
	bool bAttackWindowOpen = false;
	bool bAttackWindowWaits = false;
	/** Points of the guard that are spent. */
	int32 BlockHits = 0;
	/** Below this stamina stays where it is after a blocked punch. */
	float BlockStaminaRegenThreshold = 0.0f;
	/** The guard only stops a hook or an uppercut from the side to which it leans. */
	bool bStrictSideBlock = false;
	/** Multiplies what his punches do to the other's senses; it grows from punch to punch. */
	float ConsciousnessHitMultiplier = 0.0f;
	/** A punch cost him health in this round. */
	bool bWasHit = false;
	bool bPowerHitShown = false;
	/** The other's last punch missed. */
	bool bOpponentMissed = false;
	/** Since he last punched himself. */
	float HitsTaken = 0.0f;
	int32 BlocksMade = 0;
	int32 BlocksHeld = 0;
	int32 ParryBlocksMade = 0;
	int32 PerfectBlocks = 0;
	int32 DodgesMade = 0;
	int32 DodgesSucceeded = 0;
	uint8 MaxComboCount = 0;
	/** How far he has slipped out of a punch's way: 0 to 1. */
	float EvadeWeight = 0.0f;
	FTimerHandle BlockPointsTimer;
	FTimerHandle GuardFreezeTimer;
	FTimerHandle PunchFreezeTimer;
	FTimerHandle ComboTimer;

	FPG2BoxerHitEvent OnHitReceived;
	/** An EBoxerFightEvent. */
	FPG2BoxerFightEvent OnBoxerFightEvent;
	FPG2BoxerActionEvent OnBoxerActionEvent;
	FPG2BoxerActionResultEvent OnActionResult;
	FPG2BoxerShowOffEvent OnShowOff;
	/** For whoever shows it beside his bars. */
	FPG2BoxerTextEvent OnActionText;
	/** Part of a punch went through his guard. */
	FPG2BoxerDamageEvent OnGuardLeaked;

	/** Every frame, when everybody has moved. */
	void TestGloveContact();
	virtual void NotifyHit(UPrimitiveComponent* MyComponent, AActor* Other, UPrimitiveComponent* OtherComponent,
		bool bSelfMoved, FVector HitLocation, FVector HitNormal, FVector NormalImpulse, const FHitResult& Hit) override;
	/** For punches that an animation lands. */
	void HitWithGlove();
	UFUNCTION(NetMulticast, Reliable)
	void MultiHitAction(FVector HitLocation, uint8 SurfaceType, float HaymakerTime);
	/** On the one who is hit. */
	EActionResultType ResolveIncomingPunch(const FVector& HitLocation, int32 SurfaceType, EActionType AttackerAction,
		const FAttackDetail& Detail, float HaymakerTime);
	bool IsPunchBlocked(EActionType Attack, float MinBlockInput) const;
	void PlayHitEffects(EActionResultType Kind, EActionType AttackerAction, const FVector& HitLocation);
	/** Damage is below 0. */
	void ApplyHitDamage(float Damage, float HealthMaxScale, EActionType AttackerAction);
	void SetAttackWindow(bool bActive, bool bMissed);
	/** How long the punch that one sees was held. The next one may be in his hand already. */
	float GetPunchChargeTime() const;
	/** Everybody shall hear a punch that was held for long. */
	void OnHaymakerReleased();
	/** Longer freezes stay. */
	void FreezeBlockFor(float Seconds) { Freeze(GuardFreezeTimer, Seconds); }
	void FreezePunching(float Seconds) { Freeze(PunchFreezeTimer, Seconds); }
	void FreezeDodge(float Seconds) { Freeze(DodgeFreezeTimer, Seconds); }
	bool TrySidestepPerfectDodge();
	bool TryStartClinch();
	bool IsDodgeInputAbove(float Threshold) const;

	void RegisterComboHit(bool bPunch = true);
	/** Who dodges or parries in the middle of a combo goes on with it. */
	UFUNCTION(NetMulticast, Reliable)
	void MultiExtendCombo();
	/** For both machines: a guest neither knows that a punch has missed, nor whether the next one is only late. */
	UFUNCTION(NetMulticast, Reliable)
	void EndCombo();
	float GetComboTimeRemaining(bool bNormalized) const;
	UFUNCTION(NetMulticast, Reliable)
	void MultiSpecialHitAction(FVector HitLocation, uint8 SurfaceType);
	void ApplySpecialMoveHit(int32 PartIndex, bool bBody);
	void PlayCameraShake(
		float Scale, TSubclassOf<UCameraShake> ShakeClass, int32 Combo = 0, bool bByCombo = false) const;

	// --- Stun, daze and focus

	/** Content can only end a stun. */
	UFUNCTION(BlueprintCallable)
	void SetStunState(bool Active) { ServerSetStunState(false); }
	UFUNCTION(Server, Reliable, BlueprintAuthorityOnly)
	void ServerSetStunState(bool Active);
	UFUNCTION(NetMulticast, Reliable)
	void MultiSetStunState(bool Active);
	UFUNCTION(Server, Reliable, BlueprintAuthorityOnly)
	void ServerSetEscapeState(bool Active);
	UFUNCTION(NetMulticast, Reliable)
	void MultiSetEscapeState(bool Active);
	UFUNCTION(Server, Reliable, WithValidation)
	void ServerSetFocusState(bool Active);
	UFUNCTION(NetMulticast, Reliable)
	void MultiSetFocusState(bool Active);
	/** The fighter remembers it for the next fight. */
	UFUNCTION()
	void OnRep_Focus();
	UFUNCTION(Server, Reliable, WithValidation)
	void ServerConsciousnessRecover(float Value);
	UFUNCTION(BlueprintCallable)
	void ChangeOpponentConsciousness(float Value, bool Relative);
	/** A stunned boxer comes to with each tap. */
	virtual bool ConsumeTap() override;

	// --- Actions

	/** Both boxers move together. */
	bool bSyncActionRunning = false;
	/** He performs one. */
	bool bSpecialMoveRunning = false;

	virtual void SetNextAction(EActionType NewAction) override;
	virtual bool CanPlayActionNow(EActionType Current, EActionType Requested) override;
	virtual float GetNextActionDelay(EActionType NewAction) const override;
	virtual void StartNextAction() override;
	virtual void MultiSetAction_Implementation(EActionType NewAction) override;
	virtual bool IsMovementEnabled() const override;
	bool IsInSpecialMove() const { return IsSpecialMoveAction(Action); }
	UFUNCTION(NetMulticast, Reliable)
	void MultiSetAttackBlendOut(float BlednOutTime, float AttackPlayRate);
	UFUNCTION(NetMulticast, Reliable)
	void MultiSyncSetAttack(uint8 ActionIndex);
	UFUNCTION(NetMulticast, Reliable)
	void MultiSetAttackJump(bool AttackJump, float Distance, bool LeftSide);

	// --- Where he looks, and where others aim

	void UpdateFacing(float DeltaSeconds);
	/** Near the ropes he turns while he falls, and lies along them. */
	void TurnToFall(float DeltaSeconds);
	/** From the chest at 0 to the head at 1, unless he slips away. */
	FVector GetAimPoint(float Alpha, float DeltaSeconds);
	void PlaceForSyncAction(EActionType SyncAction, bool bSkipMontage);
	void PlaceForCurrentAction() { PlaceForSyncAction(Action, true); }
	void EndSyncPlacement();
	virtual bool GetExtraMotion(float DeltaTime, FTransform& OutMotion, float& OutWeight) override;
	virtual void UpdatePhysicsBlend(float DeltaSeconds);
	virtual void UpdateStunStars(float DeltaSeconds);
	FVector GetStunStarsLocation() const;
	virtual UPG2BoxerGloveHandle* GetAttackHandleGlove(EActionType Attack) const override;
	void SetOpponent(APG2BoxerFight* NewOpponent, int32 Index);

	// --- The fighter he stands for

	/** For RefreshFightStats; the single ones are health, stamina, strength and speed. */
	static constexpr int32 AllStats = 4;
	/** What he wears counts for his statistics. */
	bool bUseStatBonuses = true;

	virtual void SetProfile(UPG2FighterProfile* Profile, bool bFlag = false) override;
	void RefreshFightStats(int32 Which);
	/** At the bell of this round. */
	void LimitStats(const FBoxerStatLimits& Limits, int32 RoundIndex);
	/** For tests: an ECheatState. From player 2 on, it is the opponent's. */
	UFUNCTION(Exec)
	void SetBoxer(uint8 Cheat, float Value, int32 Player);

	// --- Rounds

	void PrepareRound(int32 RoundIndex);
	virtual void MultiRestart_Implementation() override;
	void OnRoundEnded(int32 RoundIndex);
	void StopBoxing();
	/** The player may have chosen controls without parries. */
	void RefreshRoundFeatureLock();

	// --- Knockdown

	UFUNCTION(Server, Reliable, BlueprintAuthorityOnly)
	void ServerSetKnockdownHit(FVector HitLocation, uint8 SurfaceType, bool bGetupFailed, bool bSkipRagdoll);
	UFUNCTION(NetMulticast, Reliable)
	void MultiSetKnockdown(
		UPhysicsAsset* PhysicsAsset, FVector Origin, float Radius, float Strength, bool bSkipCameraChange);
	UFUNCTION(NetMulticast, Reliable)
	void MultiSetPowerPunchKnockdownForce();
	UFUNCTION(Server, Reliable, BlueprintAuthorityOnly)
	void ServerSetKnockdownGetUp(APG2BoxerFight* fallingBoxer);
	UFUNCTION(NetMulticast, Reliable)
	void MultiStartKD();
	UFUNCTION(Server, Reliable, BlueprintAuthorityOnly)
	void ServerFinishKnockdownGetUp(bool Success, bool bSkipRagdoll);
	UFUNCTION(NetMulticast, Reliable)
	void MultiFinishKnockdownGetUp(bool Success);
	/** Sends the punch that felled him, when his legs give way. */
	void SendKnockdownHit();
	void StartKnockdownFromNotify();
	/** Seconds until the computer makes up its mind. */
	void StartAIKnockdownTimer(float delay);
	/** He is beaten, and his legs give way. */
	bool IsFalling() const;
	bool IsKnockdownTimerRunning() const { return GetWorldTimerManager().IsTimerActive(KnockdownTimer); }
	void FinishKnockdownRecovery();
	bool IsInKnockdown() const;
	/** The punch that sent him to the floor, or nothing after a special move. */
	EActionType GetFellingPunch() const { return KnockdownAttackerAction; }
	/** From 0, the easiest, to 4. */
	int32 ComputeKnockdownDifficulty() const;
	void SetKnockdownCamera();
	UFUNCTION(BlueprintCallable)
	void BlendPhysicsToAnim(float BlendTime, float BlendInactiveTime);
	virtual void RestoreDefaultPhysics() override;
	void TapKDMinigame();

	// --- Clinch, boosts and texts

	UFUNCTION(NetMulticast, Reliable)
	void MultiStartClinch(APG2BoxerFight* clinchinstigatorboxer);
	/** Seconds without a new clinch. */
	UFUNCTION(NetMulticast, Reliable)
	void MultiSetClinchDelay(float delay);
	void OnClinchMinigameTouch(uint8 TouchType);

	bool bBoostSelected = false;
	/** Until the host has answered. */
	FString UnheardBoost;
	void SelectBoost(const FString& BoostUID);
	/** A guest who is alone now may have paid for one that his host never heard of. */
	void TakeUnheardBoost();
	UFUNCTION(Server, Reliable)
	void ServerBoostSelected(const FString& BoostUID);
	UFUNCTION(NetMulticast, Reliable)
	void MultiBoostSelected(const FString& BoostUID);

	/** The player of this boxer gives up, or the host does. */
	UFUNCTION(Server, Reliable)
	void ServerSendSurrenderAction();
	UFUNCTION(Client, Reliable)
	void ClientSendSurrenderAction();

	void ShowActionText(const FString& Text);
	UFUNCTION(NetMulticast, Reliable)
	void MultiShowSpecialMoveText();
	UFUNCTION(NetMulticast, Reliable)
	void MultiAddHUDActionTextPerfectDodge();
	UFUNCTION(NetMulticast, Reliable)
	void MultiAddHUDActionTextDodge();
	UFUNCTION(NetMulticast, Reliable)
	void MultiAddHUDActionTextFootwork();
	UFUNCTION(NetMulticast, Reliable)
	void MultiAddHUDActionTextParry();
	UFUNCTION(Server, Reliable)
	void ServerAddHUDActionTextFootwork();
	UFUNCTION(Server, Reliable)
	void ServerAddHUDActionTextParry();

	// --- Body

	UPROPERTY(EditAnywhere)
	TArray<UPhysicsAsset*> RagdollPhysicAssets;
	UPROPERTY()
	UPhysicsAsset* DefaultPhysicsAsset;
	UPROPERTY()
	UPhysicsAsset* FullBodyPhysicsAsset;
	int32 RagdollGravity = 0;
	int32 DefaultGravity = 0;
	FTransform StartTransfromation;
	FPG2PhysicsBlend PelvisPhysicsBlend;
	/** 0 stops his turning to the opponent; it begins anew then. */
	float TurnInterpSpeed = 0.0f;
	bool bKnockdownPowerPunchEnabled = false;

	// --- Effects

	// clang-format off
	UPROPERTY(EditAnywhere) TSubclassOf<UCameraShake> HitCameraShake;
	UPROPERTY(EditAnywhere) TSubclassOf<UCameraShake> EsapeHitCameraShake;
	UPROPERTY(EditAnywhere) TSubclassOf<UCameraShake> HitBlockCameraShake;
	UPROPERTY(EditAnywhere) UParticleSystem* HitBloodTemplate;
	UPROPERTY(EditAnywhere) UParticleSystem* HitSweatTemplate;
	UPROPERTY(EditAnywhere) UParticleSystem* HitHaymakerTemplate;
	UPROPERTY(EditAnywhere) UParticleSystem* HitBloodTemplateNoBlood;
	UPROPERTY(EditAnywhere) UParticleSystem* HitHaymakerTemplateNoBlood;
	UPROPERTY(EditAnywhere) UParticleSystem* HitFocusTemplate;
	UPROPERTY(EditAnywhere) UParticleSystem* HitHaymakerAdditionalEffectTemplate;
	UPROPERTY(EditAnywhere) UParticleSystem* ProtectorHit;
	UPROPERTY(EditAnywhere) UParticleSystem* P_StunEffect_01;
	UPROPERTY(EditAnywhere) UParticleSystem* HitBlockTemplate;
	UPROPERTY() UParticleSystemComponent* StunStars;
	UPROPERTY() UParticleSystemComponent* FocusEffect;
	UPROPERTY() UTextRenderComponent* PointTextRender;
	UPROPERTY(EditAnywhere) TArray<FLinearColor> BlockHitColorPerBlockPoint;
	UPROPERTY(EditAnywhere) FVector BlockHitParticleRightHandOffset;
	UPROPERTY(EditAnywhere) FVector BlockHitParticleLeftHandOffset;
	UPROPERTY(EditAnywhere) FRotator BlockHitParticleRightHandRotation;
	UPROPERTY(EditAnywhere) FRotator BlockHitParticleLeftHandRotation;
	/** By round. */
	UPROPERTY(EditAnywhere) float SweatIntensityInRound[3] = {};
	UPROPERTY() bool IsBloodEnabled = true;
	UPROPERTY() bool IsScreenBloodEnabled = true;
	// clang-format on

	/** On both boxers. */
	UFUNCTION(BlueprintCallable)
	void SetBloodEnabled(bool Active);
	UFUNCTION(BlueprintCallable)
	void SetScreenBloodEnabled(bool Active);

	// --- The computer's mind, see the folder AI

	FPG2AIState AI;

	UFUNCTION(BlueprintPure)
	bool IsAIPlaying() const { return AIMode == EAIMode::AILM_Play; }
	/** Also says who steers the boxer around the ring. */
	UFUNCTION(Exec, BlueprintCallable)
	void AISetMode(EAIMode Mode, bool Force = false);
	UFUNCTION(Exec)
	void AIOpponentSetMode(EAIMode Mode);
	/** A new temper of the same fighter, during the fight, isn't remembered. */
	UFUNCTION(Exec, BlueprintCallable)
	void AILoadProfile(const FString& Profile, bool AtRuntime);
	UFUNCTION(Exec)
	void AIOpponentLoadProfile(const FString& Profile);
	/** Below 0 the fighter gets easier, above 0 harder. */
	void AIAdjustProfileForStreak(int32 Direction);
	void AISetLowHPProfile(const FString& Text, float FullHealth);
	void AISetSpecialMoveActivation(const FString& Text);
	void AISetKnockdownUps(const FString& Text);
	void AISetAggroProfile(const FString& Text);

	virtual void UpdateAI(float DeltaTime);
	void AIStartRound();
	/** It may change his temper. */
	void AINotifyEvent(ETriggerAction Event) { AINotifyEvent(static_cast<int32>(Event)); }
	void AINotifyEvent(int32 Event);
	/** Counts the present knockdown. */
	bool AIShouldGetUp(int32 KnockdownNumber) const;

	/** How useful each boost would be to him now. */
	FBoostSituation GetBoostSituation() const;
	/** Not if all that it fills is full, or still closed. */
	bool HasUseFor(const FBoost& Boost) const;
	/** Before the fight. */
	void AIPickBoosts();
	/** After each round. */
	void RecordPlayStyle();
	/** After the fight: from now on his ghost fights as he did. */
	void SummarizePlayStyle();

	UFUNCTION(Exec)
	void DisplayAIProfile();
	UFUNCTION(Exec)
	void DisplayAIProfileLowHP();
	UFUNCTION(Exec)
	void DisplayAIProfileOpponent();
	UFUNCTION(Exec)
	void DisplayAIProfileLowHPOpponent();

	// clang-format off
	UPROPERTY(Replicated) EAIMode AIMode = EAIMode::AILM_None;
	UPROPERTY() UPG2AIFighterCore* AICore;
	UPROPERTY() UPG2AIFighterDefense* AIDefense;
	UPROPERTY() UPG2AIFighterAttack* AIAttack;
	UPROPERTY() UPG2AIFighterSpecialMove* AISpecialMove;
	UPROPERTY() UPG2AIFighterFocus* AIFocus;
	UPROPERTY() UPG2AIFighterClinch* AIClinch;
	UPROPERTY() UPG2AIFighterClinchMinigame* AIClinchMinigame;
	UPROPERTY() UPG2AIFighterKOMinigame* AIKDMinigame;
	UPROPERTY() UPG2AIFighterMovement* AIMovement;
	UPROPERTY(EditAnywhere) TArray<FAIDataTable> AIBinaryData;
	// clang-format on

	/** How he thinks, and how below so much health; at 0 that doesn't matter. */
	FString AIProfile;
	FString AIProfileLowHP;
	float AIProfileLowHPThreshold = 0.0f;
	bool bAIProfileLowHPActive = false;
	/** Seconds from one thought to the next. */
	UPROPERTY()
	float DefaultAITickTimeMin = 0.2f;
	UPROPERTY()
	float DefaultAITickTimeMax = 0.3f;
	float AITickTimeMin = 0.2f;
	float AITickTimeMax = 0.3f;
	/** Shares of his stamina at which he takes it for empty or full. */
	float StaminaEmptyRatio = 0.01f;
	float StaminaFullRatio = 0.99f;

protected:
	void PlaySoundHere(ESounds Sound) const;
	/** Null without settings for the effects. */
	UPG2ControllerGameVisuals* GetGameVisuals() const;
	bool IsClinchActive() const;
	/** Added to a boxer's index, these name the slow motions after his perfect dodge and his parry. */
	static constexpr int32 DodgeSlowMotion = 20;
	static constexpr int32 ParrySlowMotion = 30;
	/** Seconds that they last. */
	float GetPerfectDodgeWindow() const;
	/** Of the whole world. Whoever knows the number can end it early. */
	void StartSlowMotion(float Dilation, float HoldTime, float BlendTime, int32 Id) const;
	/** Nothing happens at its end: others ask whether it still runs. */
	void RunTimer(FTimerHandle& Timer, float Seconds) const;

private:
	/** How often the other machine hears of numbers that change all the time, and of his place. */
	FPG2RepThrottles RepThrottles;
	float MovementRepDelay = 0.0f;
	bool bMovementRepDue = false;
	void AdvanceReplication(float DeltaTime);
	/** False where the host decides. What is set, and not only moved, is sent at once. */
	bool BeginChange(const TCHAR* Member, bool bRelative);
	void SendAtOnce(const TCHAR* Member);

	/** The hand of the next tap, where one finger has the whole screen. It outlives the fight. */
	static bool NextTapJabLeft;

	// Numbers
	int32 GetRoundTimeLeft() const;
	void LoseHealth();
	void UpdateLowHealthMind();
	/** For developers. */
	void ShowDamage(float Damage) const;
	void NotifyStaminaState();
	/** Scaled, held back by boosts, and softer for a dazed boxer. */
	void AddConsciousness(float Value);
	/** Null unless the player learns something. The same for both boxers. */
	APG2TutorialManager* GetRunningLesson() const;
	/** Null unless this boxer learns something. */
	APG2TutorialManager* GetLesson() const;
	/** For both boxers, from its beginning to the end of the fight. */
	bool IsInLesson(int32 Type) const;
	/** As a boost or a rule sets it. */
	void SetConsciousness(float Value);
	void AddMaxHealth(float Value);
	void SetMaxHealth(float Value);
	void AddMaxStamina(float Value);
	/** The factor at which the present third of the bar fills. */
	float GetSpecialMoveRefillFactor() const;
	float DivideBySpecialMoveRefillFactor(float Amount) const;
	void SetFocus(float Value);

	// Boosts
	void ApplyFocusModifiers(FFightModifier& Modifiers);
	void ApplyHealthModifiers(FFightModifier& Modifiers);
	void ApplyOpponentModifiers(FFightModifier& Modifiers);
	void ApplyConsciousnessModifiers(FFightModifier& Modifiers);
	void ApplyMaximumModifiers(FFightModifier& Modifiers);

	// Life
	void ResetNumbers();
	void ResetStates();
	void ResetAnimation();
	void ResetGloves();
	void CreateSteering();
	void CreateMind();
	void OnDoubleMove();

	// Attack
	FTimerHandle BackToIdleTimer;
	void ReleaseInput(EActionType Attack);
	void PressInput(EActionType NewAction);
	/** His punch is under way and waits for the finger, or for a sidestep to end. */
	bool IsHoldingBack() const;
	/** The punch goes: at once, or when it begins. */
	void LetGo();
	/** It doesn't go at all, nor begin. */
	void TakeBack();
	void CountHand(EActionType Attack);
	void TurnIntoHaymaker();
	void PayAttack(EActionType Attack);
	void JumpIntoAttack(EActionType Attack);
	/** The punch that waited for a sidestep to end. */
	void ReleaseAfterSidestep();
	void OnBackToIdle();

	// Block and dodge
	bool MakeParryLean(float Side);
	void OpenPerfectBlock();
	void FollowHeldGuard();
	void FollowOpponentWithGuard(EActionType OpponentAction);
	void AnswerWithParry(EActionType OpponentAction);
	void OpenPerfectDodge();
	void PayDodge(float Cost);
	void PayDash();
	void StartSidestep(bool bLeft);
	void StartDash(const FVector& Direction);
	bool IsPerfectDodgeDistance(EActionType Attack, float Distance) const;

	// Input
	UPG2InputComponent* GetTouchInput() const;
	uint8 GetControlScheme() const;
	void BindKeys(UInputComponent& Input);
	void BindTesterKeys(UInputComponent& Input);
	bool MayBeginAttack(EActionType Attack) const;
	void BeginAttack(EActionType Attack);
	void PressAttackKey(EActionType Attack);
	void ReleaseAttackKey(EActionType Attack);
	void TapClinchMinigame();
	void FinishKnockdown();
	void PerformSpecialMove(int32 Index, int32 Part);
	void ThrowTestAction(EActionType Attack);
	void InputDodgeAxisX(float Value);
	void InputDodgeAxisY(float Value);

	// Touch
	void BindTouchGestures(UPG2InputComponent& Input);
	EActionType ChooseSwipeAttack(const FVector& Swipe, bool bLeftHalf) const;
	bool IsSidestepSwipe(const FVector& Swipe, bool bLeftHalf) const;
	void OnSwipe(const FVector& Swipe, bool bLeftHalf);
	void OnMovedSwipe(const FVector& Motion, bool bLeftHalf);
	void OnTouchReleased();
	void OnOneZoneTapPressed();
	void OnOneZoneTapReleased();
	static EActionType ChooseOneZoneAttack(const FVector& Swipe);
	bool ChooseJumpDirection(const FVector& Motion);
	void TurnHaymakerIntoJump(const FVector& Motion);
	void JumpAlongDrag(float SwipeTime);
	/** Jumps, and measures the next movement from here. */
	void DragJump(const FVector& Direction);
	void DragGuard(float Forward, float Side, float Pinch);
	void DragClassic(float Forward, float Side, float Pinch);
	void DragSidestep(float Forward, float Side, float Pinch);
	void DragCancelAndJump(float Forward, float Side, float Pinch);
	void DragParry(float X);
	void Parry(bool bRight);
	/** His slider holds it there. */
	bool IsGuardAside() const;
	void SlideParry(float X);
	/** His guard is on the side from which the punch comes. */
	void ParryWhenInRange(bool bRight);
	void FollowGuestsParry();
	void TakeParryStance(float X);
	void PayAutoParry();
	void RaiseGuard();
	bool MayJumpTowards(const FVector& Direction) const;
	bool SidestepInsteadOfDodge();
	bool IsOutOfReach() const;
	bool MayStepInsteadOfDodge() const;
	void SidestepByButton();
	void LowerGuard(bool bAfterStep);
	void OnBlockFreezeTimer();

	/** What tells how he fights, of all rounds so far. */
	struct FPlayStyleRecord
	{
		float AttackTime = 0.0f;
		float IdleTime = 0.0f;
		float ClinchTaps = 0.0f;
		float ClinchTime = 0.0f;
		float Blocked = 0.0f;
		float Held = 0.0f;
		float Avoided = 0.0f;
		float Parried = 0.0f;
		float PerfectBlocks = 0.0f;
		float PerfectDodges = 0.0f;
	};
	FPlayStyleRecord PlayStyle;

	// The computer's mind
	void AIFight(float Elapsed);
	void AIChooseStance(float Elapsed);
	void AIThrowPunch();
	void AIRestFromPunch(float Elapsed);
	void AIDefendItself();
	void AIEvadeSpecialMove();
	void AIMove();
	void AIUseMoment();
	void AIPlayClinch(float Elapsed);
	void AIPlayKnockdown(APG2FightKDMinigame& Minigame);
	bool ApplyAILevel(const FString& PairText);
	/** A fighter who stands for another player. */
	bool IsGhostAI() const;
	FString GetAISetting(const FString& Key, const FString& Section, const FString& Default = FString()) const;
	float AIGetBoostWeight(const FString& BoostUID) const;
	FString GetGhostAIText(const FString& Key, const FString& Default, bool bVariants = false);
	/** Ghosts may have several texts for one thing, with numbers behind the key. */
	FString GetGhostVariant(const FString& Key, const FString& Section);

	// What a punch does
	struct FGloveContact
	{
		bool bTouched = false;
		FVector Location;
		FVector Velocity;
	};
	/** Of the other's glove on him. */
	FGloveContact GloveContact;
	bool bGloveWasTested = false;
	FVector TestedGloveLocation;
	bool bComboDodgeCounted = false;
	/** His punches, and the last one that went into a combo. */
	int32 AttackCount = 0;
	int32 ComboAttackStamp = 0;
	FTimerHandle DodgeTextTimer;
	FTimerHandle SwellingTimers[3];

	const UPG2ControllerGameVisuals* GetActiveVisuals() const;
	bool ShowsBlood() const;
	bool AcceptsSurface(int32 Surface) const;
	void OnPunchLanded(bool bStrong, float HaymakerTime);
	void OnPunchBlocked(UPG2BoxerGloveHandle& Glove);
	void OnPunchParried(UPG2BoxerGloveHandle& Glove);
	void SpendFocusOnPunch();
	void CloseAttackWindowAfterHit(EActionType Punch, UPG2BoxerGloveHandle& Glove);
	void FinishAttackAfterHit(EActionType Punch, EActionType Queued, float StaminaInterp);
	void PlayParryReaction();

	void TakeClinchPunch(const FPG2IncomingPunch& Punch);
	void MeasureDamage(FPG2IncomingPunch& Punch);
	EActionResultType BlockPunch(FPG2IncomingPunch& Punch);
	void ParryPunch(FPG2IncomingPunch& Punch);
	void SpendGuard(FPG2IncomingPunch& Punch);
	bool WouldFall(const FPG2IncomingPunch& Punch) const;
	EActionResultType TakePunch(FPG2IncomingPunch& Punch);
	void CountHaymaker(const FPG2IncomingPunch& Punch);
	void ReactToCleanHit(const FPG2IncomingPunch& Punch);
	void BreakHaymaker();
	void LoseStaminaToPunch(const FPG2IncomingPunch& Punch);
	void PlayHitReaction(EActionType Attack, bool bIntoDodge);
	void PlayLightHitReaction(EActionType Attack, float Strength);
	void StartFalling(const FPG2IncomingPunch& Punch);
	void LoseSenses();
	void FreezeAfterHit(const FPG2IncomingPunch& Punch);
	void ShowHitToCamera(const FPG2IncomingPunch& Punch, bool bBlocked, bool bInGuard) const;

	void GainHealthByHit(float Gain, float Damage);
	void GainStaminaByHit(float Gain, float Damage);
	void DropConsciousnessOnHit(const FPG2IncomingPunch& Punch);
	void RegainBlockPoint();
	void ActivatePerfectBlock();
	void OnPerfectBlockTimeout();
	void Freeze(FTimerHandle& Timer, float Seconds);
	void PayForMiss(const UPG2BoxerGloveHandle* Glove);
	void OnOpponentAttackWindow(bool bActive, bool bMissed);
	void RecordCombo();

	// What one sees of it
	void GainFocusFromPunch(EActionResultType Kind, EActionType AttackerAction);
	void ShowLandedPunch(bool bStrong, EActionType AttackerAction, const FVector& HitLocation);
	/** After a strong punch always, else now and then. */
	void SpillBlood(bool bStrong, EActionType AttackerAction, const FVector& HitLocation);
	void SpawnHitParticles(bool bStrong, EActionType AttackerAction, const FVector& HitLocation);
	void ShowPowerHit(EActionType AttackerAction, const FVector& HitLocation);
	void ShowFocusPunch(const FVector& HitLocation, bool bAudible);
	void ShowBlockedPunch(const FVector& HitLocation);
	void ShowGuardShake();
	void PraiseDodge();
	void PraisePerfectDodge();
	/** A dodge, or a lean of his guard. The rules see it, and they run at the host. */
	UFUNCTION(Client, Reliable)
	void ClientCountDefence(bool bDodge);
	void SpawnBlockHitEffect(const FVector& HitLocation);
	FLinearColor GetBlockHitColor() const;
	float GetBloodIntensityScale() const;
	UParticleSystemComponent* SpawnSweatEmitter(
		UParticleSystem* Template, const FVector& Location, const FVector& Velocity, float Intensity);
	void SpawnSweatSpray(const FVector& Location, const FVector& Direction);
	bool IsFacePartBroken(EActionType Attack) const;
	void AddFaceDamage(bool bHaymaker, EActionType AttackerAction, bool bFocus);
	void Swell(int32 Part);
	void PlayDazeSounds(bool bStart) const;

	// Actions
	FTimerHandle BlockToBlockTimer;
	FTimerHandle BlockOutTimer;
	bool MayPunch() const;
	void StartBlockTimers(EActionType New, EActionType Old);
	void OnBlockLowered();
	void DeactivateGloveEffects();
	void MultiDeactivateGloveEffects();
	void EndSpecialMove();
	void StartSyncAction(EActionType New);
	void PayForCancelledPunch(EActionType Punch);
	void LoseSensesToSpecialMove();
	void StartPunch(EActionType Punch);
	/** Of this kind, if it is his. */
	void EndSlowMotion(int32 Kind, float BlendTime) const;
	void AnimateAction(EActionType NewAction, const FActionDescription& Description);
	void StandUp();

	// Place
	bool bSyncPlacementActive = false;
	FVector SyncOffset;
	/** His part of the way to each other. */
	float SyncShare = 0.5f;
	float SyncPlacementTime = 0.0f;
	bool IsSidesteppingPunch() const;
	bool PlaySyncMontage(UPG2BoxerFighterAnimInstance& Anim, EActionType SyncAction, UAnimMontage* Montage) const;
	bool HasRagdollPhysics() const;

	// Fighter and rounds
	void LoadPersonality();
	bool CountsEquipment() const;
	bool TakeStatsFromStage();
	void AdaptToPlayer();
	float GetRoundSweat(int32 RoundIndex) const;
	void FillNumbers();
	void RecoverInBreak(int32 RoundIndex);
	void SetUpFocusBoost();

	// Knockdown
	FVector KnockdownHitLocation;
	int32 KnockdownSurfaceType = 0;
	UPROPERTY(Replicated)
	EActionType KnockdownAttackerAction = EActionType::AT_ActionNone;
	FVector KnockdownPelvisLocation;
	FQuat KnockdownPelvisRotation;
	FTimerHandle KnockdownTimer;
	FTimerHandle KnockdownCameraTimer;
	void ReadPelvis();
	void OnKnockdownTimer();
	void OnAIKnockdownTimer();
	void FadeHeartBeat() const;
	void LeaveRagdoll();
	void StartGettingUp();
	/** Says how he fell. */
	uint8 ComeInsideTheRing();

	// Tick
	/** What only the host decides. */
	void FollowRules(float DeltaSeconds);
	void KeepOnTheFloor();
	void PlayKnockdownHeadSound();
	void RegenerateHealth(float DeltaTime);
	void DrainStaminaOfFastMoving(float DeltaTime);
	void RegenerateStamina(float DeltaTime);
	void OverrideStamina();
	void RegenerateConsciousness(float DeltaTime);
	void RecoverFromDaze();
	void UpdateTouchForce(float DeltaTime);
};
