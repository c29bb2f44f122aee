#include "Boxer/PG2BoxerFight.h"

#include "Boxer/PG2BoxerFeatures.h"
#include "Boxer/PG2BoxerFighterAnimInstance.h"
#include "Boxer/PG2BoxerFightSteering.h"
#include "Boxer/PG2BoxerGloveHandle.h"
#include "Fight/PG2GameStateFight.h"
#include "Fight/PG2PawnMovementComponent.h"
#include "FightTuning/FightFormulas.h"
#include "FightTuning/FightTuning.h"
#include "Net/RemoteCall.h"
#include "Shared/PG2Utils.h"
#include "World/World.h"

/** The landed punch of a combo that may be a haymaker by itself. */
static constexpr int32 ComboHaymakerCount = 4;

/** What the fingers of a player can want; the rest follows from the rules. */
static bool CanPlayerWant(EActionType Action, const APG2BoxerFight& Boxer)
{
	switch (Action)
	{
	case EActionType::AT_ActionNone:
	case EActionType::AT_Block:
	case EActionType::AT_BlockOut:
	case EActionType::AT_ParryIdle:
		return true;
	case EActionType::AT_AttackClinch:
		return Boxer.CanClinch();
	default:
		return IsAttackAction(Action);
	}
}

bool APG2BoxerFight::ServerSetAction_Validate(uint8 ActionIndex, uint8 InputEvent)
{
	const EActionType NewAction = static_cast<EActionType>(ActionIndex);
	if (FRemoteCalls::IsFromAfar() && !CanPlayerWant(NewAction, *this))
		return false;
	// A lesson may have gone on to something else while he held a punch, and he would never let it go.
	return InputEvent == IE_Released || PG2Utils::IsActionAllowed(FeatureMask, NewAction);
}

void APG2BoxerFight::ServerSetAction_Implementation(uint8 ActionIndex, uint8 InputEvent)
{
	const EActionType NewAction = static_cast<EActionType>(ActionIndex);
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	// Whether he holds his guard counts later, if he can't act now.
	const bool bGuard = NewAction == EActionType::AT_Block || NewAction == EActionType::AT_BlockOut;
	if (bGuard && InputEvent == IE_Pressed)
		BlockActionPending = NewAction;
	// A guest's finger has left the guard.
	if (NewAction == EActionType::AT_BlockOut && FRemoteCalls::IsFromAfar())
		LastDragX = 0.0f;
	if ((!CanAct() && InputEvent != IE_Released) || (GetRoundTimeLeft() < 1 && IsAttackAction(Action))
		|| (Fight && IsAttackAction(NewAction) && !Fight->IsRoundInProgress()))
		return;
	if (InputEvent == IE_Released)
		ReleaseInput(NewAction);
	else if (InputEvent == IE_Pressed)
		PressInput(NewAction);
}

void APG2BoxerFight::PressInput(EActionType NewAction)
{
	if (IsAttackAction(NewAction) && !IsClinchActive() && Haymaker.State == EHaymaker::HS_None)
	{
		Haymaker = {EHaymaker::HS_Input, EHaymakerHandle::HHS_None, NewAction};
		HaymakerChargeTime = 0.0f;
	}
	// A parry ends by itself.
	if (NewAction == EActionType::AT_BlockOut && IsBlockParryAction(Action))
		return;
	SetNextAction(NewAction);
}

void APG2BoxerFight::ReleaseInput(EActionType Attack)
{
	if (Haymaker.State == EHaymaker::HS_None || Haymaker.Action != Attack)
		return;
	// It can't leave now, and later nobody would let it go.
	if (!CanAct())
		TakeBack();
	else if (IsHoldingBack() && IsDodgeMove(Movement))
		Haymaker.HandleState = EHaymakerHandle::HHS_Apply;
	else
		LetGo();
}

bool APG2BoxerFight::IsHoldingBack() const
{
	return Haymaker.State != EHaymaker::HS_None && Haymaker.HandleState != EHaymakerHandle::HHS_None;
}

void APG2BoxerFight::LetGo()
{
	const bool bUnderWay = IsHoldingBack();
	bLastHaymakerCharged = Haymaker.State == EHaymaker::HS_Charged;
	Haymaker.State = EHaymaker::HS_None;
	Haymaker.HandleState = bUnderWay ? EHaymakerHandle::HHS_None : EHaymakerHandle::HHS_Apply;
	OnRep_Haymaker();
	if (bUnderWay)
		ReleaseAttack();
}

void APG2BoxerFight::TakeBack()
{
	if (NextAction == Haymaker.Action)
		ClearNextAction();
	Haymaker = FHaymakerHandler();
	HaymakerChargeTime = 0.0f;
	bAttackWindowWaits = false;
	OnRep_Haymaker();
	ServerCancelAttack();
}

void APG2BoxerFight::ReleaseAfterSidestep()
{
	if (IsHoldingBack() && Haymaker.HandleState == EHaymakerHandle::HHS_Apply)
		LetGo();
}

// --- The punch leaves

void APG2BoxerFight::ReleaseAttack()
{
	const EActionType Attack = Haymaker.Action;
	CountHand(Attack);
	TurnIntoHaymaker();
	ThrownChargeTime = HaymakerChargeTime;

	const APG2GameStateFight* Fight = GetGameStateFight(this);
	AttackDetail = ComputeAttackDetail(Attack, FighterProfile, this, Fight ? Fight->RoundIndex : 0, ComboCounter,
		SameHandCount, bEscapeState, bFocusActive, Stamina, GetHaymakerCharge(HaymakerChargeTime),
		Fight ? Fight->GetRoundProgress() : 0.0f);
	AdvanceRepeatCost(Attack);
	PayAttack(Attack);
	MultiDeactivateGloveParticleEffect(static_cast<uint8>(EParticleEffect::PE_HaymakerCharged));
	JumpIntoAttack(Attack);
}

void APG2BoxerFight::CountHand(EActionType Attack)
{
	const bool bLeft = IsAttackLeft(Attack);
	SameHandCount = (bLeft ? bLastAttackLeft : bLastAttackRight) ? SameHandCount + 1 : 0;
	bLastAttackLeft = bLeft;
	bLastAttackRight = !bLeft;
}

void APG2BoxerFight::TurnIntoHaymaker()
{
	FTimerManager& Timers = GetWorldTimerManager();
	if (COUNTERATTACK_IS_HAYMAKER != 0 && Timers.IsTimerActive(SlowMotionWindowTimer))
	{
		HaymakerChargeTime = HAYMAKER_CHARGE_TIME;
		if (ComboCounter == ComboHaymakerCount)
			return;
		Timers.ClearTimer(SlowMotionWindowTimer);
		bCounterAttackWindow = true;
		return;
	}
	if (PG2Utils::HasBitFlag(FeatureMask, PG2Features::Haymaker) && COMBO_IS_HAYMAKER != 0
		&& ComboCounter == ComboHaymakerCount)
		HaymakerChargeTime = HAYMAKER_CHARGE_TIME;
	else
		bCounterAttackWindow = false;
}

void APG2BoxerFight::AdvanceRepeatCost(EActionType PaidAction)
{
	if (LastCostAction != PaidAction)
	{
		LastCostAction = PaidAction;
		RepeatCostMultiplier = 1.0f;
		return;
	}
	RepeatCostMultiplier = FMath::Clamp(RepeatCostMultiplier + GetStaminaCostMultiplierAdd(PaidAction), 1.0f,
		FMath::Max(GetStaminaCostMultiplierMax(PaidAction), 1.0f));
}

void APG2BoxerFight::PayAttack(EActionType Attack)
{
	const float Cost = AttackDetail.StaminaCost * RepeatCostMultiplier;
	if (HaymakerChargeTime < HAYMAKER_CHARGE_TIME)
	{
		ChangeStamina(true, -Cost);
		return;
	}
	ChangeStamina(true, -Cost * GetModifiers().HaymakersStaminaPercent);
	DeactivateGloveEffect(EParticleEffect::PE_HaymakerTrail);
	HaymakerTrail = SpawnGloveEffect(HaymakerTrailTemplate, Attack);
}

void APG2BoxerFight::JumpIntoAttack(EActionType Attack)
{
	if (!PG2MovementComponent->bMovingForward || !Opponent || bEscapeState
		|| (Steering && !Steering->IsChargingHaymaker()))
		return;
	const float Distance = FVector::Dist(GetActorLocation(), Opponent->GetActorLocation());
	MultiSetAttackJump(true, Distance, IsAttackLeft(Attack));
}

// --- The punch ends

void APG2BoxerFight::FinishAction(float Delay, float BlendOutTime)
{
	// Another machine's boxer goes on when that one says so.
	if (!HasAuthority())
		return;
	if (NextAction == EActionType::AT_ActionNone && BlockActionPending == EActionType::AT_Block
		&& !GetWorldTimerManager().IsTimerActive(GuardFreezeTimer))
		NextAction = EActionType::AT_Block;
	if (IsDodgeMove(Movement) && IsHoldingBack())
	{
		ReleaseAfterSidestep();
		if (NextAction == EActionType::AT_ActionNone)
			return;
	}

	const bool bAttack = IsAttackAction(Action);
	if (bAttack)
	{
		if (ATTACK_CAN_BREAK_FOCUS > 0 && bFocusActive)
			SetFocus(0.0f);
		if (BlendOutTime > 0.0f)
			MultiSetAttackBlendOut(BlendOutTime, 0.0f);
		if (UPG2BoxerGloveHandle* Glove = GetAttackHandleGlove(Action))
			Glove->SetMode(EPhysicsState::PS_Default);
	}

	GetWorldTimerManager().ClearTimer(ActionTimer);
	if (Delay <= 0.0f || !bAttack)
	{
		StartNextAction();
		return;
	}
	GetWorldTimerManager().SetTimer(BackToIdleTimer, this, &APG2BoxerFight::OnBackToIdle, Delay);
	MultiSetAction(EActionType::AT_BackToIdle);
}

void APG2BoxerFight::OnBackToIdle()
{
	if (Action == EActionType::AT_BackToIdle)
		FinishAction(0.0f, 0.0f);
}

void APG2BoxerFight::ServerCancelAttack_Implementation()
{
	if (!IsAttackAction(Action))
		return;
	// The next one would begin only to be cancelled, too, and be paid for it.
	if (IsAttackAction(NextAction))
		ClearNextAction();
	FinishAction(0.0f, 0.2f);
}

void APG2BoxerFight::OnMovementFinished()
{
	if (!HasAuthority())
		return;
	const bool bSidestep = IsDodgeMove(Movement);
	if (bSidestep)
		ReleaseAfterSidestep();
	// What waited for the sidestep may begin now, and must not find him still stepping.
	Movement = EMovementType::MT_MovementNone;
	OnRep_Movement();
	// A punch that has left meanwhile comes first, as everywhere.
	const bool bPunching = IsAttackAction(Action) && IsAttackAction(NextAction);
	if (bSidestep && NextAction != EActionType::AT_ActionNone && !bPunching)
		StartNextAction();
}

void APG2BoxerFight::OnRep_Movement()
{
	const bool bBegins =
		Movement == EMovementType::MT_DodgeJump || Movement == EMovementType::MT_AttackJump || IsDodgeMove(Movement);
	if (UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance())
	{
		Anim->Movement = Movement;
		Anim->StepCount += bBegins;
	}
	if (!bBegins)
		return;

	if (Opponent)
		Opponent->TurnInterpSpeed = 0.0f;
	if (Haymaker.State != EHaymaker::HS_None)
	{
		if (Haymaker.State == EHaymaker::HS_Charged)
			Haymaker.State = EHaymaker::HS_Active;
		HaymakerChargeTime = 0.0f;
	}
	else if (IsAttackAction(Action) || NextAction == EActionType::AT_Block || IsAttackParryAction(Action))
	{
		FinishAction(0.0f, 0.2f);
	}
}

// --- How fast it goes

float APG2BoxerFight::GetAttackRate() const
{
	float PhaseRate = AttackDetail.Rate_1_3;
	if (AttackProgress > AttackDuration * 0.5f)
		PhaseRate = AttackDetail.Rate_3_3;
	else if (AttackProgress > AttackDuration * 0.25f)
		PhaseRate = AttackDetail.Rate_2_3;
	const float Rate = AttackDetail.Rate * PhaseRate;
	return Opponent ? ScaleBySpeedDifference(SpeedStat, Opponent->SpeedStat, Rate) : Rate;
}

void APG2BoxerFight::UpdateAttackRhythm(float DeltaTime)
{
	const bool bAttack = IsAttackAction(Action);
	const float Rate = bAttack ? GetAttackRate() * AttackPlayRate : 0.0f;
	if (UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance())
	{
		Anim->Attack1AnimPlayRate = Anim->SwapAttackAnim ? 0.0f : Rate;
		Anim->Attack2AnimPlayRate = Anim->SwapAttackAnim ? Rate : 0.0f;
	}

	AttackClock += bAttack ? Rate * DeltaTime : DeltaTime;
	if (!bAttack)
	{
		IdleClock += DeltaTime;
		SecondIdleClock += DeltaTime;
	}
	// The rest after a punch belongs to it.
	if (bAttack || IdleClock < 0.5f)
	{
		PassiveTime = FMath::Min(PassiveTime, 0.0f) - DeltaTime;
		TotalAttackTime += DeltaTime;
	}
	else
	{
		PassiveTime = FMath::Max(PassiveTime, 0.0f) + DeltaTime;
		TotalIdleTime += DeltaTime;
	}

	if (!IsClinchActive() || DeltaTime <= 0.0f)
		return;
	ClinchTapAverage = (ClinchTapAverage + ClinchTapCount / (DeltaTime * 1000.0f)) * 0.5f;
	ClinchTapTotal += ClinchTapCount;
	ClinchTime += DeltaTime;
	ClinchTapCount = 0.0f;
}
