#include "Boxer/PG2BoxerFight.h"

#include "Boxer/PG2BoxerFighterAnimInstance.h"
#include "Boxer/PG2BoxerFightSteering.h"
#include "Boxer/PG2BoxerGloveHandle.h"
#include "Boxer/PG2IncomingPunch.h"
#include "Core/OnScreenMessages.h"
#include "Fight/PG2GameStateFight.h"
#include "FightTuning/FightTuning.h"
#include "Fighter/PG2FighterProfile.h"

namespace
{
bool IsStepping(EMovementType Movement)
{
	return Movement == EMovementType::MT_DodgeJump || Movement == EMovementType::MT_AttackJump || IsDodgeMove(Movement);
}

float GetBaseDrop(EActionType Attack, bool bSidestepping)
{
	if (IsAttackJab(Attack))
		return DAMAGE_CONSCIOUSNESS_BASE_DROP_JAB;
	if (IsAttackHook(Attack))
		return DAMAGE_CONSCIOUSNESS_BASE_DROP_HOOK;
	if (!IsAttackUppercut(Attack))
		return DAMAGE_CONSCIOUSNESS_BASE_DROP;
	if (IsAttackHead(Attack))
		return DAMAGE_CONSCIOUSNESS_BASE_DROP_UPPERCUT
			+ (bSidestepping ? DAMAGE_CONSCIOUSNESS_BASE_DROP_UPPERCUT_IN_SIDESTEP : 0.0f);
	return DAMAGE_CONSCIOUSNESS_BASE_DROP_BODY
		+ (bSidestepping ? DAMAGE_CONSCIOUSNESS_BASE_DROP_BODYHIT_IN_SIDESTEP : 0.0f);
}

/** How near a punch has to come to its target to be counted as a close one. */
float GetNearMissDistance(EActionType Attack)
{
	if (IsAttackBody(Attack))
		return 30.0f;
	return IsAttackHook(Attack) ? 40.0f : 25.0f;
}
}

void APG2BoxerFight::ApplyHitDamage(float Damage, float HealthMaxScale, EActionType AttackerAction)
{
	if (Damage == 0.0f)
		return;
	APG2BoxerFight& Attacker = *Opponent;
	const FFightModifier& Theirs = Attacker.GetModifiers();
	const FFightModifier& Ours = GetModifiers();

	const FBoxerStatLimits& Limits = Attacker.StatLimits;
	float Change = Limits.ScaleValue(EBoxerStatsRange::EBSR_Damage, DamageMultiplier * Damage);
	Change = Limits.ClampValue(EBoxerStatsRange::EBSR_Damage, Change);

	Attacker.GainHealthByHit(Theirs.HpByHitValue - Change * Theirs.HpByHitPercent, Change);
	GainStaminaByHit(Ours.StaminaByHitValue - Change * Ours.StaminaByHitPercent, Change);

	if (Attacker.CanClinch())
		Change += Change * Theirs.DamageWhenCanClinchPercent;
	Change = Ours.ReduceTakenDamagePercent * Change + Ours.ReduceTakenDamageValue;
	ChangeHealth(true, Change);
	ChangeMaxHealth(true, Change * HealthMaxScale);
	if (TotalHealth > 0.0f)
		ChangeSpecialMove(true, SPECIAL_MOVE_FROM_DAMAGE * FMath::Abs(Change * 100.0f / TotalHealth));
	if (Steering)
		Steering->OnHitTaken(AttackerAction);
	Attacker.ComboDamageSum -= Change;
	FightStatistic.SetLastHitWasSpecialMove(false);
}

void APG2BoxerFight::GainHealthByHit(float Gain, float Damage)
{
	if (Gain == 0.0f)
		return;
	ChangeMaxHealth(true, Gain);
	ChangeHealth(true, Gain);
	FOnScreenMessages::Get().Add(
		3.0f, FColor::White, FString::Printf(TEXT("Hp bonus %f - %.1f%%"), Gain, -100.0f * Gain / Damage));
}

void APG2BoxerFight::GainStaminaByHit(float Gain, float Damage)
{
	if (Gain == 0.0f)
		return;
	ChangeMaxStamina(true, Gain);
	ChangeStamina(true, Gain);
	if (Gain > 0.0f)
		FOnScreenMessages::Get().Add(
			3.0f, FColor::White, FString::Printf(TEXT("Stamina bonus %f - %.1f%%"), Gain, -100.0f * Gain / Damage));
}

void APG2BoxerFight::DropConsciousnessOnHit(const FPG2IncomingPunch& Punch)
{
	if (FMath::Abs(Punch.HaymakerTime - 0.5f) <= ESCAPE_FOCUS_HAYMAKER_TOLERANCE)
		return ChangeConsciousness(true, -HALFMAKER_CONSCIOUSNESS_DROP * MaxConsciousness);
	if (Punch.bHaymaker)
		return ChangeConsciousness(true, -DAMAGE_CONSCIOUSNESS_HAYMAKER_DROP * MaxConsciousness);

	float Drop = GetBaseDrop(Punch.Attack, EvadeWeight > 0.01f) * Punch.Attacker.ConsciousnessHitMultiplier;
	if (Stamina <= STAMINA_HAYMAKER_REQ)
		Drop *= DAMAGE_CONSCIOUSNESS_MULTIPLIER_IF_RECIEVER_EMPTY_STAMINA;
	if (Punch.Attacker.Stamina <= STAMINA_HAYMAKER_REQ)
		Drop *= DAMAGE_CONSCIOUSNESS_MULTIPLIER_IF_ATTACKER_EMPTY_STAMINA;
	ChangeConsciousness(true, -Drop);
}

void APG2BoxerFight::RegainBlockPoint()
{
	BlockHits = FMath::Max(BlockHits - 1, 0);
	if (BlockHits == 0)
		GetWorldTimerManager().ClearTimer(BlockPointsTimer);
}

void APG2BoxerFight::ActivatePerfectBlock()
{
	PerfectBlockState = EPerfectBlock::PB_Active;
	GetWorldTimerManager().SetTimer(
		PerfectBlockTimer, this, &APG2BoxerFight::OnPerfectBlockTimeout, PERFECT_BLOCK_ACTIVE_TIME);
}

void APG2BoxerFight::OnPerfectBlockTimeout()
{
	PerfectBlockState = EPerfectBlock::PB_Open;
}

void APG2BoxerFight::Freeze(FTimerHandle& Timer, float Seconds)
{
	const FTimerManager& Timers = GetWorldTimerManager();
	if (!Timers.IsTimerActive(Timer) || Timers.GetTimerRemaining(Timer) < Seconds)
		RunTimer(Timer, Seconds);
}

void APG2BoxerFight::SetAttackWindow(bool bActive, bool bMissed)
{
	// In a long frame a punch passes the place where it is held. It opens when the finger goes.
	bAttackWindowWaits = bActive && IsHoldingBack();
	if (bAttackWindowWaits || bAttackWindowOpen == bActive || !HasAuthority())
		return;
	bAttackWindowOpen = bActive;
	if (Action == EActionType::AT_AttackSpecial || !Opponent)
		return;

	if (bActive && IsAttackAction(Action))
		FightStatistic.AddEvent(Opponent, EStatisticAction::ESA_PunchThrown);
	if (!bActive)
	{
		MultiDeactivateGloveParticleEffect(static_cast<uint8>(EParticleEffect::PE_HaymakerTrail));
		UPG2BoxerGloveHandle* Glove = GetAttackHandleGlove(Action);
		if (Glove)
			Glove->SetMode(EPhysicsState::PS_AfterHit);
		if (bMissed)
			PayForMiss(Glove);
	}
	if (!IsAttackUppercut(Action) || !IsAttackBody(Action))
		Opponent->OnOpponentAttackWindow(bActive, bMissed);
}

void APG2BoxerFight::PayForMiss(const UPG2BoxerGloveHandle* Glove)
{
	if (CONSCIOUSNESS_MULTIPLICATION_MISS_BREAK == 1)
		ConsciousnessHitMultiplier = 0.0f;
	ChangeStamina(true, -AttackDetail.StaminaCost * STAMINA_HIT_MISSED_COST);
	ChangeMaxStamina(true, -AttackDetail.StaminaCost * AttackDetail.StaminaMaxMissScale);

	FightStatistic.RecordMissedPunch(Opponent, Action);
	const bool bStoodStill = Opponent->DodgeInput.IsZero() && !IsStepping(Opponent->Movement);
	if (Glove && Glove->GetTargetDistance() < GetNearMissDistance(Action) && (bStoodStill || IsAttackBody(Action)))
		FightStatistic.RecordNearMiss(Opponent, Action);

	if (Steering)
		Steering->OnAttackMissed();
	EndCombo();
}

void APG2BoxerFight::OnOpponentAttackWindow(bool bActive, bool bMissed)
{
	if (bActive)
		bComboDodgeCounted = false;
	const bool bPerfect = PerfectDodgeState == EPerfectDodge::PD_Active;
	if (bMissed && !bComboDodgeCounted && !bPerfect && DodgeActive && ComboCounter != 0)
	{
		MultiExtendCombo();
		bComboDodgeCounted = true;
	}

	if (bActive)
	{
		const bool bPending = PerfectDodgeState == EPerfectDodge::PD_PendingDodge;
		if (bPending && DodgeActive)
			TryPerfectDodge();
		else if (bPending || PerfectDodgeState == EPerfectDodge::PD_Open)
			PerfectDodgeState = EPerfectDodge::PD_PendingAttack; // He stands still, or again.
		return;
	}

	if (bMissed)
	{
		if (!bPerfect && DodgeActive)
		{
			ChangeStamina(true, MaxStamina * STAMINA_DODGE_REGEN_BONUS);
			PlayHitEffects(EActionResultType::AR_Dodge, Opponent->Action, GetHeadLocation());
			++DodgesSucceeded;
			AINotifyEvent(ETriggerAction::ETA_Dodge);
		}
		bOpponentMissed = true;
	}
	if (!bPerfect)
		ClosePerfectDodge();
	DodgesMade += DodgeActive;
}

bool APG2BoxerFight::TrySidestepPerfectDodge()
{
	// Who steps aside while the other one still takes aim may be hit all the same.
	if (EvadeWeight <= 0.9f || !HasAuthority() || !Opponent->bAttackWindowOpen)
		return false;
	ServerAddHUDActionTextFootwork();
	TryPerfectDodge();
	return true;
}

bool APG2BoxerFight::TryStartClinch()
{
	constexpr float Reach = 70.0f;
	const UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance();
	if (!HasAuthority() || Action != EActionType::AT_AttackClinch || !Opponent || !Anim
		|| Anim->DistanceToOpponent >= Reach || Opponent->Action == EActionType::AT_AttackSpecial
		|| IsSyncAction(Opponent->Action))
		return false;

	// A boxer who has been beaten would fall out of his arms.
	if (Opponent->IsFalling())
		return false;

	const FVector Direction = Anim->DirectionToOpponent.GetSafeNormal();
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	if (FVector::DotProduct(Direction, GetActorForwardVector()) <= 0.9f || !Fight
		|| Fight->GetRemainingRoundTime() <= 1)
		return false;
	ServerSetAction(EActionType::AT_ClinchAttacker);
	return true;
}

bool APG2BoxerFight::IsDodgeInputAbove(float Threshold) const
{
	return DodgeInput.SizeSquared() > Threshold * Threshold;
}
