#pragma once

#include "CoreMinimal.h"
#include "PG2BoxerTypes.generated.h"

class UAnimMontage;

/**
 * Everything that a boxer can be seen doing. Ranges have markers at both ends, and their order matters: the functions
 * below test ranges, pairs lie next to each other (the attacker's side is odd), and so do the hands (the left is odd).
 */
UENUM(BlueprintType)
enum class EActionType : uint8
{
	AT_ActionNone,

	// Two boxers move together in these.
	AT_SyncBegin,
	AT_ClinchBegin,
	AT_ClinchAttacker,
	AT_ClinchDefender,
	AT_ClinchOutAttacker,
	AT_ClinchOutDefender,
	AT_ClinchEnd,
	AT_SpecialMoveBegin,
	AT_SpecialMoveAttacker01,
	AT_SpecialMoveDefender01,
	AT_SpecialMoveAttacker02,
	AT_SpecialMoveDefender02,
	AT_SpecialMoveAttacker03,
	AT_SpecialMoveDefender03,
	AT_SpecialMoveAttacker04,
	AT_SpecialMoveDefender04,
	AT_SpecialMoveAttacker05,
	AT_SpecialMoveDefender05,
	AT_SpecialMoveAttacker06,
	AT_SpecialMoveDefender06,
	AT_SpecialMoveAttacker07,
	AT_SpecialMoveDefender07,
	AT_SpecialMoveAttacker08,
	AT_SpecialMoveDefender08,
	AT_SpecialMoveEnd,
	AT_GreetingBegin,
	AT_GreetingPlayer01,
	AT_GreetingOpponent01,
	AT_GreetingPlayer02,
	AT_GreetingOpponent02,
	AT_GreetingPlayer03,
	AT_GreetingOpponent03,
	AT_GreetingPlayer04,
	AT_GreetingOpponent04,
	AT_GreetingPlayer05,
	AT_GreetingOpponent05,
	AT_GreetingPlayer06,
	AT_GreetingOpponent06,
	AT_GreetingEnd,
	AT_SyncEnd,

	// These take the whole body.
	AT_FullBodyBegin,
	AT_HitBegin,
	AT_HitHeadLeft,
	AT_HitHeadFront,
	AT_HitHeadRight,
	AT_HitHeadLeftStrong,
	AT_HitHeadFrontStrong,
	AT_HitHeadRightStrong,
	AT_HitBodyLeft,
	AT_HitBodyFront,
	AT_HitBodyRight,
	AT_HitBodyLeftStrong,
	AT_HitBodyFrontStrong,
	AT_HitBodyRightStrong,
	AT_HitDodgeLeft,
	AT_HitDodgeFront,
	AT_HitDodgeRight,
	AT_HitEnd,
	AT_Knockdown_Begin,
	AT_Knockdown,
	AT_KnockdownRagdoll,
	AT_KnockdownGetUp,
	AT_KnockdownSpectator_Begin,
	AT_KnockdownSpectator1,
	AT_KnockdownSpectator2,
	AT_KnockdownSpectator3,
	AT_KnockdownSpectator4,
	AT_KnockdownSpectator5,
	AT_KnockdownSpectator6,
	AT_KnockdownSpectator7,
	AT_KnockdownSpectator8,
	AT_KnockdownSpectator_End,
	AT_Knockdown_End,
	AT_RoundEnd_Begin,
	AT_RoundEnd01,
	AT_RoundEnd02,
	AT_RoundEnd_End,
	AT_FullAttack_Begin,
	AT_AttackSpecial,
	AT_AttackClinch,
	AT_FullAttack_End,
	AT_AttackParryBegin,
	AT_AttackParryJabLeft,
	AT_AttackParryJabRight,
	AT_AttackParryHeadLeft,
	AT_AttackParryHeadRight,
	AT_AttackParryBodyLeft,
	AT_AttackParryBodyRight,
	AT_AttackParryEnd,
	AT_TPose,
	AT_FullBodyEnd,

	// The twelve punches.
	AT_AttackBegin,
	AT_AttackJabLeftHead,
	AT_AttackJabRightHead,
	AT_AttackJabLeftBody,
	AT_AttackJabRightBody,
	AT_AttackHookLeftHead,
	AT_AttackHookRightHead,
	AT_AttackHookLeftBody,
	AT_AttackHookRightBody,
	AT_AttackUppercutLeftHead,
	AT_AttackUppercutRightHead,
	AT_AttackUppercutLeftBody,
	AT_AttackUppercutRightBody,
	AT_AttackEnd,

	AT_Block,
	AT_BlockOut,
	AT_BlockParryBegin,
	AT_BlockParryJabLeft,
	AT_BlockParryJabRight,
	AT_BlockParryHeadLeft,
	AT_BlockParryHeadRight,
	AT_BlockParryBodyLeft,
	AT_BlockParryBodyRight,
	AT_BlockParryEnd,

	AT_Dodge,
	AT_BackToIdle,
	AT_StunExit,
	AT_ParryIdle,
	AT_Max
};

UENUM(BlueprintType)
enum class EMovementType : uint8
{
	MT_MovementNone,
	MT_DodgeJump,
	MT_AttackJump,
	MT_RotationJump,
	MT_DodgeMoveBegin,
	MT_DodgeMoveLeft,
	MT_DodgeMoveRight,
	MT_DodgeMoveEnd
};

/** Whether an action's animation opens or closes a scene of both boxers. */
UENUM(BlueprintType)
enum class ESynchAction : uint8
{
	SA_Disabled,
	SA_Start,
	SA_End
};

/** How a boxer plays an action. */
USTRUCT(BlueprintType)
struct FActionDescription
{
	GENERATED_BODY()

	UPROPERTY()
	EActionType Action = EActionType::AT_ActionNone;
	UPROPERTY()
	ESynchAction Synchronization = ESynchAction::SA_Disabled;
	UPROPERTY()
	bool Collision = true;
	/** How far from the opponent it is played. */
	UPROPERTY()
	float Distance = 0.0f;
	UPROPERTY()
	UAnimMontage* Montage = nullptr;
	UPROPERTY()
	float BlendOutTime = 0.2f;
};

/** What became of a punch, and the effect that shows it. */
UENUM(BlueprintType)
enum class EActionResultType : uint8
{
	AR_Unknown,
	AR_ReceiveHit,
	AR_HaymakerReceiveHit,
	AR_Block,
	AR_PerfectBlock,
	AR_Dodge,
	AR_PerfectDodge,
	AR_ReceiveSpecialMove,
	AR_Max
};

/** What makes the crowd shout. */
UENUM(BlueprintType)
enum class EBoxerShowOffType : uint8
{
	EBSOT_Hit,
	EBSOT_Combo,
	EBSOT_MassiveCombo,
	EBSOT_HaymakerHit,
	EBSOT_HaymakerFail,
	EBSOT_PerfectDodge,
	EBSOT_Couterattack,
	EBSOT_SpecialMoveSuccess,
	EBSOT_SpecialMoveFail,
	EBSOT_FallDown,
	EBSOT_WinMatch,
	EBSOT_Boring,
	EBSOT_FocusStarted,
	EBSOT_Entrance,
	EBSOT_Max
};

/** Moments of a fight that have a sound of their own. "Player" is the one at this screen. */
UENUM(BlueprintType)
enum class EGameplayAction : uint8
{
	EGA_StartPlayerCounting,
	EGA_EndPlayerCounting,
	EGA_StartOpponentCounting,
	EGA_EndOpponentCounting,
	EGA_StartPlayerUsingFocus,
	EGA_EndPlayerUsingFocus,
	EGA_PreEndPlayerUsingFocus,
	EGA_StartPlayerSpecialMove,
	EGA_EndPlayerSpecialMove,
	EGA_StartPlayerDisorient,
	EGA_EndPlayerDisorient,
	EGA_StartPlayerClinch,
	EGA_EndPlayerClinch,
	EGA_StartOpponentClinch,
	EGA_EndOpponentClinch,
	EGA_FullHaymakerPunch,
	EGA_HalfHaymakerPunch,
	EGA_TutorialComplete
};

/** A held attack on its way to a haymaker. */
UENUM(BlueprintType)
enum class EHaymaker : uint8
{
	HS_None,
	HS_Input,
	HS_Pending,
	HS_Active,
	HS_Charged
};

/** Whether the attack waits for the finger, or the finger's release for the attack. */
UENUM(BlueprintType)
enum class EHaymakerHandle : uint8
{
	HHS_None,
	HHS_Apply,
	HHS_Release
};

USTRUCT(BlueprintType)
struct FHaymakerHandler
{
	GENERATED_BODY()

	UPROPERTY()
	EHaymaker State = EHaymaker::HS_None;
	UPROPERTY()
	EHaymakerHandle HandleState = EHaymakerHandle::HHS_None;
	UPROPERTY()
	EActionType Action = EActionType::AT_ActionNone;
};

/** The numbers of the attack that is being thrown. */
USTRUCT(BlueprintType)
struct FAttackDetail
{
	GENERATED_BODY()

	// clang-format off
	UPROPERTY() float Damage = 0.0f;
	UPROPERTY() float StaminaDamageScale = 0.0f;
	UPROPERTY() float StaminaMaxDamageScale = 0.0f;
	UPROPERTY() float HealthMaxScale = 0.0f;
	UPROPERTY() float StaminaCost = 0.0f;
	UPROPERTY() float StaminaMaxHitScale = 0.0f;
	UPROPERTY() float StaminaMaxMissScale = 0.0f;
	UPROPERTY() float Rate = 0.0f;
	UPROPERTY() float Rate_1_3 = 0.0f;
	UPROPERTY() float Rate_2_3 = 0.0f;
	UPROPERTY() float Rate_3_3 = 0.0f;
	UPROPERTY() float SpeedInterp = 0.0f;
	UPROPERTY() float StaminaInterp = 0.0f;
	// clang-format on
};

UENUM(BlueprintType)
enum class EParticleEffect : uint8
{
	PE_HaymakerCharging,
	PE_HaymakerCharged,
	PE_HaymakerTrail
};

UENUM(BlueprintType)
enum class EPerfectBlock : uint8
{
	PB_Close,
	PB_Open,
	PB_Pending,
	PB_Active
};

UENUM(BlueprintType)
enum class EPerfectDodge : uint8
{
	PD_Close,
	PD_Open,
	PD_PendingDodge,
	PD_PendingAttack,
	PD_Active
};

UENUM(BlueprintType)
enum class EAIMode : uint8
{
	AILM_None,
	AILM_Play,
	AILM_Max
};

constexpr bool IsActionBetween(EActionType Action, EActionType First, EActionType Last)
{
	return Action >= First && Action <= Last;
}

// Some of these include the markers of their range, and some answer for actions that are no punches: callers rely on
// it.

constexpr bool IsSyncAction(EActionType Action)
{
	return IsActionBetween(Action, EActionType::AT_SyncBegin, EActionType::AT_SyncEnd);
}
/** The attacker's or the player's side of a scene of two. */
constexpr bool IsAttackerAction(EActionType Action)
{
	return IsSyncAction(Action) && static_cast<int32>(Action) % 2 == 1;
}
constexpr bool IsClinchAction(EActionType Action)
{
	return IsActionBetween(Action, EActionType::AT_ClinchBegin, EActionType::AT_ClinchEnd);
}
constexpr bool IsClinchOutAction(EActionType Action)
{
	return IsActionBetween(Action, EActionType::AT_ClinchOutAttacker, EActionType::AT_ClinchOutDefender);
}
constexpr bool IsSpecialMoveAction(EActionType Action)
{
	return IsActionBetween(Action, EActionType::AT_SpecialMoveBegin, EActionType::AT_SpecialMoveEnd);
}
constexpr bool IsSpecialMoveDefenderAction(EActionType Action)
{
	return IsSpecialMoveAction(Action) && static_cast<int32>(Action) % 2 == 0;
}
constexpr bool IsGreeting(EActionType Action)
{
	return IsActionBetween(Action, EActionType::AT_GreetingPlayer01, EActionType::AT_GreetingOpponent06);
}
constexpr bool IsFullBodyAction(EActionType Action)
{
	return IsActionBetween(Action, EActionType::AT_FullBodyBegin, EActionType::AT_FullBodyEnd);
}
constexpr bool IsHitAction(EActionType Action)
{
	return IsActionBetween(Action, EActionType::AT_HitBegin, EActionType::AT_HitEnd);
}
constexpr bool IsKnockdownAction(EActionType Action)
{
	return IsActionBetween(Action, EActionType::AT_Knockdown, EActionType::AT_Knockdown_End);
}
constexpr bool IsKnockdownSpectatorAction(EActionType Action)
{
	return IsActionBetween(Action, EActionType::AT_KnockdownSpectator1, EActionType::AT_KnockdownSpectator8);
}
constexpr bool IsRoundEnd(EActionType Action)
{
	return IsActionBetween(Action, EActionType::AT_RoundEnd01, EActionType::AT_RoundEnd02);
}
constexpr bool IsAttackParryAction(EActionType Action)
{
	return IsActionBetween(Action, EActionType::AT_AttackParryJabLeft, EActionType::AT_AttackParryBodyRight);
}
constexpr bool IsBlockParryAction(EActionType Action)
{
	return IsActionBetween(Action, EActionType::AT_BlockParryJabLeft, EActionType::AT_BlockParryBodyRight);
}

/** One of the twelve punches. */
constexpr bool IsAttackAction(EActionType Action)
{
	return IsActionBetween(Action, EActionType::AT_AttackJabLeftHead, EActionType::AT_AttackUppercutRightBody);
}
constexpr bool IsAttackJab(EActionType Action)
{
	return IsActionBetween(Action, EActionType::AT_AttackJabLeftHead, EActionType::AT_AttackJabRightBody);
}
constexpr bool IsAttackHook(EActionType Action)
{
	return IsActionBetween(Action, EActionType::AT_AttackHookLeftHead, EActionType::AT_AttackHookRightBody);
}
constexpr bool IsAttackUppercut(EActionType Action)
{
	return IsActionBetween(Action, EActionType::AT_AttackUppercutLeftHead, EActionType::AT_AttackUppercutRightBody);
}
/** Also true for everything before the punches. */
constexpr bool IsAttackHead(EActionType Action)
{
	return (static_cast<int32>(Action) - static_cast<int32>(EActionType::AT_AttackJabLeftHead)) % 4 < 2;
}
constexpr bool IsAttackBody(EActionType Action)
{
	return IsAttackAction(Action) && !IsAttackHead(Action);
}
constexpr bool IsAttackLeft(EActionType Action)
{
	return Action >= EActionType::AT_AttackJabLeftHead && static_cast<int32>(Action) % 2 == 1;
}
constexpr bool IsAttackRight(EActionType Action)
{
	return !IsAttackLeft(Action);
}
constexpr bool IsDodgeMove(EMovementType Movement)
{
	return Movement == EMovementType::MT_DodgeMoveLeft || Movement == EMovementType::MT_DodgeMoveRight;
}

/** The other boxer's side of a scene of two; nothing for actions of one boxer. */
constexpr EActionType GetOppositeActionSyncAction(EActionType Action)
{
	if (!IsSyncAction(Action))
		return EActionType::AT_ActionNone;
	return static_cast<EActionType>(static_cast<int32>(Action) + (IsAttackerAction(Action) ? 1 : -1));
}
constexpr EActionType AttackHeadToBody(EActionType HeadAttack)
{
	return static_cast<EActionType>(static_cast<int32>(HeadAttack) + 2);
}
constexpr EActionType AttackBodyToHead(EActionType BodyAttack)
{
	return static_cast<EActionType>(static_cast<int32>(BodyAttack) - 2);
}
/** Does this parry answer that punch? */
bool IsAttackBlockParryMatch(EActionType Attack, EActionType Parry);
