#include "Boxer/PG2BoxerFight.h"

#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/PG2BoxerFighterAnimInstance.h"
#include "Boxer/PG2BoxerFightSteering.h"
#include "Boxer/PG2ControlScheme.h"
#include "Fight/PG2InputComponent.h"
#include "Fight/PG2PawnMovementComponent.h"
#include "FightTuning/FightFormulas.h"
#include "FightTuning/FightTuning.h"
#include "Game/PG2Sounds.h"

/** What boosts give without regard to the boxer is given so often a second. */
static constexpr float BoostRate = 60.0f;

void APG2BoxerFight::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	AdvanceReplication(DeltaSeconds);
	KeepOnTheFloor();
	if (UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance())
		Anim->ParrySlomo = bParrySlomo;
	DragSwipeTime += DeltaSeconds;
	DodgeSwipeTime += DeltaSeconds;
	if (bMoveStickHeld && GetControlScheme() == EControlScheme::Stick)
	{
		MoveAlongFacing(DragMoveForward);
		MoveAcrossFacing(DragMoveRight);
	}
	PlayKnockdownHeadSound();
	if (!Opponent || bIgnoreRootMotion)
		return;

	UpdateHaymakerEffects();
	if (HasAuthority())
		FollowRules(DeltaSeconds);
	UpdateTouchForce(DeltaSeconds);
	UpdateAttackRhythm(DeltaSeconds);
	UpdateStunStars(DeltaSeconds);
	UpdateSteering(DeltaSeconds);
	UpdateFacing(DeltaSeconds);
	UpdatePhysicsBlend(DeltaSeconds);
	if (!IsHidden())
		UpdateAI(DeltaSeconds);
	LastTickDelta = DeltaSeconds;
}

void APG2BoxerFight::FollowRules(float DeltaSeconds)
{
	// His guard and his dodge answer what the opponent does in this very frame, and his senses come last.
	RegenerateHealth(DeltaSeconds);
	RefillSpecialMove(DeltaSeconds);
	const UPG2BoxerFighterAnimInstance* OpponentAnim = Opponent->GetBoxerFightAnimInstance();
	FollowGuestsParry();
	UpdateBlock(OpponentAnim ? OpponentAnim->Action : EActionType::AT_ActionNone, DeltaSeconds);
	UpdateDodge(DeltaSeconds);
	UpdateHaymakerCharge(DeltaSeconds);
	UpdateFocusBurn(DeltaSeconds);
	DrainStaminaOfFastMoving(DeltaSeconds);
	RegenerateStamina(DeltaSeconds);
	OverrideStamina();
	RegenerateConsciousness(DeltaSeconds);
	RecoverFromDaze();
}

void APG2BoxerFight::KeepOnTheFloor()
{
	const float StartHeight = StartTransfromation.GetLocation().Z;
	FVector Place = GetActorLocation();
	if (Place.Z <= StartHeight + 2.01f)
		return;
	Place.Z = StartHeight + 2.0f;
	SetActorLocation(Place);
}

void APG2BoxerFight::PlayKnockdownHeadSound()
{
	if (!bKnockedDown)
	{
		bKnockdownHeadSoundPlayed = false;
		return;
	}
	if (bKnockdownHeadSoundPlayed || !Mesh || Mesh->GetSocketLocation(TEXT("b_head")).Z >= 30.0f)
		return;
	bKnockdownHeadSoundPlayed = true;
	PlaySoundHere(ESounds::HitsTheGround);
}

void APG2BoxerFight::RegenerateHealth(float DeltaTime)
{
	if (!FighterProfile)
		return;
	if (HealthRegenCooldown > 0.0f || bKnockedDown)
	{
		HealthRegenCooldown -= DeltaTime;
		return;
	}
	const float StaminaRatio = TotalStamina > 0.0f ? Stamina / TotalStamina : 0.0f;
	const float Rate = GetHealthRegen(Action, bStunned, bEscapeState, StaminaRatio);
	const FFightModifier& Modifiers = GetModifiers();
	ChangeHealth(
		true, (Modifiers.HpRegValue * BoostRate + (Modifiers.HpRegPercent + 1.0f) * MaxHealth * Rate) * DeltaTime);
}

void APG2BoxerFight::DrainStaminaOfFastMoving(float DeltaTime)
{
	const UPG2PawnMovementComponent* Mover = PG2MovementComponent;
	if (FighterProfile && Mover->Velocity.Size() > 0.9f * Mover->GetMaxSpeed())
		ChangeStamina(true, -MaxStamina * DeltaTime * GetFastMovingStaminaCost(SpeedStat));
}

void APG2BoxerFight::RegenerateStamina(float DeltaTime)
{
	if (!FighterProfile || StaminaRegenCooldown > 0.0f)
	{
		StaminaRegenCooldown -= DeltaTime;
		return;
	}
	if (Action == EActionType::AT_KnockdownRagdoll || Action == EActionType::AT_KnockdownGetUp)
		return;

	const bool bBlocking = Action == EActionType::AT_Block || IsBlockParryAction(Action);
	const float Rate = GetStaminaRegen(StaminaStat, bBlocking, Action == EActionType::AT_ParryIdle);
	const float Base = STAMINA_REGEN_BASE_ACCORD_TO_MAX != 0 ? MaxStamina : TotalStamina;
	const float HaymakerFactor = Haymaker.State != EHaymaker::HS_None ? STAMINA_REGEN_HAYMAKER_MULTIPLIER : 1.0f;
	const FFightModifier& Modifiers = GetModifiers();
	ChangeStamina(true,
		(Modifiers.StaminaRegValue * BoostRate + Modifiers.StaminaRegPercent * Base * HaymakerFactor * Rate)
			* DeltaTime);
}

void APG2BoxerFight::OverrideStamina()
{
	if (Opponent->bEscapeState || Opponent->bStunned)
		ChangeStamina(true, MaxStamina);
	if (IsSpecialMoveDefenderAction(Action))
		ChangeStamina(false, 0.0f);
}

void APG2BoxerFight::RegenerateConsciousness(float DeltaTime)
{
	if (ConsciousnessRegenCooldown > 0.0f)
	{
		ConsciousnessRegenCooldown -= DeltaTime;
		return;
	}
	if (IsSpecialMoveDefenderAction(Action))
		return;
	if (bStunned || bEscapeState)
		AddConsciousness(MaxConsciousness * DeltaTime * CONSCIOUSNESS_ESPACE_STUN_REGEN
			* GetModifiers().ConsciousnessRefillPercentEscape);
	else
		AddConsciousness(CONSCIOUSNESS_REGULAR_REGEN * DeltaTime);
}

void APG2BoxerFight::RecoverFromDaze()
{
	if (bStunned)
	{
		const float Needed = GetModifiers().PlayerStunDurationPercent
			* Opponent->GetModifiers().OpponentStunDurationPercent * CONSCIOUSNESS_STUN_EXIT_TRESHOLD;
		if (Consciousness < Needed * MaxConsciousness)
			return;
		ServerSetStunState(false);
		ServerSetAction(EActionType::AT_StunExit);
	}
	else if (bEscapeState && Consciousness >= MaxConsciousness * CONSCIOUSNESS_ESCAPE_EXIT_TRESHOLD)
	{
		ServerSetEscapeState(false);
	}
}

void APG2BoxerFight::UpdateFocusBurn(float DeltaTime)
{
	if (!bFocusActive)
		return;
	const float Multiplier = GetModifiers().FocusTimeMultiplier;
	const float Burnt = Multiplier > 0.0f ? DeltaTime / Multiplier : DeltaTime;
	ChangeFocus(true, -Burnt * 100.0f / FOCUS_BURN_OUT_TIME);
	if (Focus <= 0.0f)
		MultiSetFocusState(false);
	FocusTimeLeft -= Burnt;
	if (!bFocusBurning || FocusTimeLeft >= 1.0f)
		return;
	bFocusBurning = false;
	MultiPlaySoundForAction(EGameplayAction::EGA_PreEndPlayerUsingFocus);
}

void APG2BoxerFight::UpdateTouchForce(float DeltaTime)
{
	if (!IsAttackAction(Action))
		ForceTouchValue = FMath::Max(ForceTouchValue - DeltaTime, 0.0f);
	else if (const UPG2InputComponent* Input = GetTouchInput())
		ForceTouchValue = FMath::Max(ForceTouchValue, Input->GetLastTouchForce());
}

void APG2BoxerFight::UpdateSteering(float DeltaTime)
{
	if (!Steering || !HasAuthority())
		return;
	Steering->BlockEscapeDirection.X = 0.0f;
	Steering->Tick(DeltaTime);
}
