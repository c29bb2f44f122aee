#include "Boxer/PG2BoxerFight.h"

#include "Boxer/PG2BoxerFighterAnimInstance.h"
#include "Boxer/PG2BoxerFightSteering.h"
#include "FightTuning/FightFormulas.h"
#include "FightTuning/FightTuning.h"
#include "FightTuning/PG2ControllerGameVisuals.h"
#include "Game/PG2Sounds.h"
#include "Net/RemoteCall.h"
#include "Shared/PG2Utils.h"
#include "World/SceneComponent.h"

using enum EBoxerStatsRange;

/** Within 45 degrees it is the same dodge again. */
static constexpr float SameDirection = 0.7071f;

static const FVector2D DodgeBack(0.0f, -1.0f);
static const FVector2D DodgeRight(1.0f, 0.0f);
static const FVector2D DodgeLeft(-1.0f, 0.0f);

/** Away from the hand of a jab, and back from everything wider. */
static FVector2D GetDirectionAgainst(EActionType Attack)
{
	if (!IsAttackJab(Attack))
		return DodgeBack;
	return IsAttackLeft(Attack) ? DodgeRight : DodgeLeft;
}

// --- Leaning away

void APG2BoxerFight::ServerDodgeVectorX_Implementation(float DodgeVector)
{
	if ((DodgeAutoActive && DodgeVector <= 0.5f) || IsHitAction(Action))
		return;
	ServerSetDodgeAutoActive(false);
	ServerDodgeVector(true, DodgeVector);
}

void APG2BoxerFight::ServerDodgeVectorY_Implementation(float DodgeVector)
{
	if ((DodgeAutoActive && DodgeVector <= 0.5f) || IsHitAction(Action))
		return;
	ServerSetDodgeAutoActive(false);
	ServerDodgeVector(false, DodgeVector);
}

void APG2BoxerFight::ServerDodgeVector(bool Horizontal, float DodgeVector)
{
	if (!CanAct())
	{
		DodgeInput = FVector2D();
		return;
	}
	// Both of its axes come one after the other, and it is paid once.
	const bool bDodgesAlready = DodgeActive || !DodgeInput.IsZero();
	(Horizontal ? DodgeInput.X : DodgeInput.Y) = DodgeVector;
	if (DodgeInput.IsZero() || bDodgesAlready)
		return;

	const float FullCost = TotalStamina * GetDodgeStaminaCost(SpeedStat);
	float Cost = GetWorldTimerManager().IsTimerActive(PerfectDodgeWindowTimer) ? 0.0f : FullCost;
	if (Stamina >= Cost * static_cast<float>(PERFECT_DODGE_IF_STAMINA))
	{
		OpenPerfectDodge();
		if (IsAttackAction(Action))
			FinishAction(0.1f, 0.2f);
	}
	else if (FVector2D::DotProduct(DodgeInput, LastDodgeInput) <= SameDirection)
	{
		Cost = FullCost;
		AdvanceRepeatCost(EActionType::AT_Dodge);
	}
	if (Cost > 0.0f)
		PayDodge(Cost * RepeatCostMultiplier);
}

void APG2BoxerFight::PayDodge(float Cost)
{
	DodgeLowStamina = Stamina - Cost < 0.0f;
	// Together, several things could take off more than there is.
	Cost *= FMath::Max(1.0f + GetModifiers().DodgeStaminaConsumption, 0.0f);
	ChangeStamina(true, -Cost);
	ChangeMaxStamina(true, -Cost * STAMINA_MAX_DODGE_COST_SCALE);
	StaminaRegenCooldown =
		FMath::Min(StaminaRegenCooldown + STAMINA_REGEN_COOLDOWN_AFTER_DODGE, STAMINA_REGEN_MAX_COOLDOWN_AFTER_DODGE);
	LastDodgeInput = DodgeInput;
}

void APG2BoxerFight::UpdateDodge(float DeltaTime)
{
	if (DodgeAutoActive)
	{
		ServerDodgeVector(true, AutoDodgeDirection.X);
		ServerDodgeVector(false, AutoDodgeDirection.Y);
	}
	const float Length = FMath::Abs(DodgeInput.X) + FMath::Abs(DodgeInput.Y);
	if (Length > 1.0f)
		DodgeInput = DodgeInput / Length;
	DodgeActive = Length > 0.001f;

	float Speed = DodgeActive ? 8.0f : 4.0f;
	if (DodgeLowStamina)
		Speed *= 1.0f - STAMINA_LOW_DODGE_SPEED_REDUCTION;
	if (bEscapeState)
		Speed *= ESPACE_DODGE_SPEED_REDUCTION;
	DodgeDirection = PG2Utils::StepTowards(DodgeDirection, DodgeInput, Speed * DeltaTime);

	FTimerManager& Timers = GetWorldTimerManager();
	if (DodgeAutoActive && DodgeDirection == DodgeInput && !Timers.IsTimerActive(AutoDodgeTimer))
	{
		const bool bUnderAttack = Opponent && IsAttackAction(Opponent->Action);
		Timers.SetTimer(
			AutoDodgeTimer, [this] { ServerSetDodgeAutoActive(false); }, bUnderAttack ? 0.5f : 0.125f);
	}
	OnRep_DodgeActive();
	OnRep_DodgeDirection();
}

void APG2BoxerFight::ServerSetDodgeAutoActive_Implementation(bool Active)
{
	// After the host's perfect dodge a guest has to stand still, and only the host knows.
	if (Active && FRemoteCalls::IsFromAfar() && GetWorldTimerManager().IsTimerActive(DodgeFreezeTimer))
		return;
	GetWorldTimerManager().ClearTimer(AutoDodgeTimer);
	DodgeAutoActive = Active;
	if (!Active)
	{
		ServerDodgeVector(true, 0.0f);
		ServerDodgeVector(false, 0.0f);
		return;
	}
	if (!Opponent)
		return;

	if (IsAttackAction(Opponent->Action))
	{
		AutoDodgeDirection = GetDirectionAgainst(Opponent->Action);
		return;
	}
	const FVector2D Side = FMath::FRand() < 0.5f ? DodgeLeft : DodgeRight;
	if (DODGE_RANDOM_LEAN >= 1)
		AutoDodgeDirection = FMath::FRand() < 0.666f ? Side : DodgeBack;
	else if (DodgeDirection.SizeSquared() < 0.1f || AutoDodgeDirection.Y >= -0.5f)
		AutoDodgeDirection = DodgeBack;
	else
		AutoDodgeDirection = Side;
}

bool APG2BoxerFight::IsDodgingAttack(EActionType Attack, float Threshold) const
{
	if (IsClinchAction(Attack) || Attack == EActionType::AT_AttackSpecial || Attack == EActionType::AT_AttackClinch)
		return false;
	if (!IsAttackAction(Attack))
		return true;
	if (DodgeDirection.IsZero())
		return false;
	return FVector2D::DotProduct(DodgeDirection, GetDirectionAgainst(Attack)) >= Threshold;
}

void APG2BoxerFight::OnRep_DodgeActive()
{
	if (UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance())
		Anim->DodgeActive = DodgeActive;
}

void APG2BoxerFight::OnRep_DodgeDirection()
{
	if (!HasAuthority())
	{
		DodgeActive = DodgeDirection.Size() > 0.001f;
		OnRep_DodgeActive();
	}
	UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance();
	if (!Anim)
		return;
	if (DodgeDirection.Size() <= 0.001f)
	{
		Anim->DodgeVector = DodgeDirection;
		return;
	}
	// Input lies on a diamond, the animations on a circle; and he slows down towards the end.
	const float Share = FMath::Abs(DodgeDirection.X) / (FMath::Abs(DodgeDirection.X) + FMath::Abs(DodgeDirection.Y));
	const FVector2D OnCircle =
		DodgeDirection * (1.0f / FMath::Sqrt(FMath::Square(Share) + FMath::Square(1.0f - Share)));
	Anim->DodgeVector = OnCircle * (1.0f - FMath::Square(1.0f - OnCircle.Size()));
}

// --- Sidesteps and dashes

void APG2BoxerFight::ServerDodgeJumpVector_Implementation(FVector DodgeVector)
{
	const bool bFree = IsAttackAction(Action) || Action == EActionType::AT_Block || Action == EActionType::AT_BlockOut
		|| Action == EActionType::AT_Dodge || Action == EActionType::AT_ActionNone;
	// A guest may not have heard yet that the last step is over.
	if (Movement == EMovementType::MT_MovementNone && bFree)
		MultiDodgeJumpVector(DodgeVector);
}

void APG2BoxerFight::MultiDodgeJumpVector_Implementation(FVector DodgeVector)
{
	UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance();
	if (!Anim)
		return;
	if (Steering)
		Steering->ResetCorrection(false);

	const float Speed = static_cast<float>((bFocusActive ? SPEED_STAT_MAXIMAL : SpeedStat) - SPEED_STAT_MINIMAL)
		/ static_cast<float>(SPEED_STAT_MAXIMAL - SPEED_STAT_MINIMAL);
	Anim->SidestepsPlayRateSpeed = FMath::Lerp(1.0f, SIDESTEP_SPEED_STAT_MAX_RATE, FMath::Clamp(Speed, 0.0f, 1.0f));

	if (!Opponent || Anim->DistanceToOpponent >= static_cast<float>(MIN_DISTANCE_SIDESTEP_DODGE))
		return StartDash(DodgeVector);
	const FVector Direction = DodgeVector.GetSafeNormal();
	if ((Direction | Opponent->GetActorForwardVector()) >= 0.1f)
		return StartDash(DodgeVector);
	const float Side = Direction | Opponent->GetActorRightVector();
	if (FMath::Abs(Side) > 0.5f)
		StartSidestep(Side > 0.0f);
}

void APG2BoxerFight::StartSidestep(bool bLeft)
{
	++FightStatistic.SideStepsUsed;
	Movement = bLeft ? EMovementType::MT_DodgeMoveLeft : EMovementType::MT_DodgeMoveRight;
	OnRep_Movement();
	AINotifyEvent(ETriggerAction::ETA_Sidestep);
	PayDash();
}

void APG2BoxerFight::StartDash(const FVector& Direction)
{
	PayDash();
	++FightStatistic.DashesUsed;
	AINotifyEvent(ETriggerAction::ETA_Backdash);
	DodgeJumpDirection = FMath::FindDeltaAngleDegrees(GetActorRotation().Yaw, Direction.Rotation().Yaw);
	OnRep_DodgeJumpDirection();
	Movement = EMovementType::MT_DodgeJump;
	OnRep_Movement();
}

void APG2BoxerFight::PayDash()
{
	const float Cost = MaxStamina * GetDashStaminaCost(SpeedStat);
	AdvanceRepeatCost(EActionType::AT_ActionNone);
	ChangeStamina(true, -Cost * RepeatCostMultiplier);
	ChangeMaxStamina(true, -Cost * STAMINA_MAX_DASH_COST_SCALE);
}

void APG2BoxerFight::OnRep_DodgeJumpDirection()
{
	if (Opponent)
		Opponent->TurnInterpSpeed = 0.0f;
	if (UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance())
		Anim->DodgeJumpDirection = DodgeJumpDirection;
}

// --- Just in time

void APG2BoxerFight::OpenPerfectDodge()
{
	if (PerfectDodgeState != EPerfectDodge::PD_Open)
		return;
	PerfectDodgeState = EPerfectDodge::PD_PendingDodge;
	const UPG2ControllerGameVisuals* Visuals = GetGameVisuals();
	if (Visuals && Visuals->IsPerfectDodgeEnabled())
		return;

	const EActionType Attack = Opponent ? Opponent->Action : EActionType::AT_ActionNone;
	float Window = PERFECT_DODGE_DEFAULT_TIME_SPACE;
	float FirstDelay = -1.0f;
	if (IsAttackJab(Attack))
	{
		Window = PERFECT_DODGE_DEFAULT_TIME_SPACE_JAB;
		FirstDelay = PERFECT_DODGE_WINDOW_MOD_JAB;
	}
	else if (IsAttackHook(Attack))
	{
		Window = PERFECT_DODGE_DEFAULT_TIME_SPACE_HOOK;
		FirstDelay = PERFECT_DODGE_WINDOW_MOD_HOOK;
	}
	else if (IsAttackUppercut(Attack) && IsAttackHead(Attack))
	{
		Window = PERFECT_DODGE_DEFAULT_TIME_SPACE_UPPERCUT;
		FirstDelay = PERFECT_DODGE_WINDOW_MOD_UPPERCUT;
	}
	GetWorldTimerManager().SetTimer(
		PerfectDodgeWindowTimer, this, &APG2BoxerFight::ClosePerfectDodge, Window, false, FirstDelay);
}

void APG2BoxerFight::ClosePerfectDodge()
{
	if (PerfectDodgeState == EPerfectDodge::PD_Close)
		return;
	PerfectDodgeState = EPerfectDodge::PD_Close;
	FTimerManager& Timers = GetWorldTimerManager();
	Timers.ClearTimer(PerfectDodgeWindowTimer);
	if (PERFECT_DODGE_OPEN_COOLDOWN <= 0.0f)
		PerfectDodgeState = EPerfectDodge::PD_Open;
	else
		Timers.SetTimer(
			PerfectDodgeCooldownTimer, [this] { PerfectDodgeState = EPerfectDodge::PD_Open; },
			PERFECT_DODGE_OPEN_COOLDOWN);
}

bool APG2BoxerFight::IsPerfectDodgeDistance(EActionType Attack, float Distance) const
{
	if (Distance > PERFECT_DODGE_RECOGNITION_DISTANCE || IsAttackBody(Attack))
		return false;
	if (IsAttackJab(Attack))
		return Distance >= PERFECT_DODGE_RECOGNITION_MIN_DISTANCE_JAB;
	if (IsAttackHook(Attack))
		return Distance >= PERFECT_DODGE_RECOGNITION_MIN_DISTANCE_HOOK;
	return !IsAttackUppercut(Attack) || Distance >= PERFECT_DODGE_RECOGNITION_MIN_DISTANCE_UPPERCUT;
}

void APG2BoxerFight::TryPerfectDodge()
{
	if (!Opponent || !IsPerfectDodgeDistance(Opponent->Action, GetDistanceToOpponent()))
		return;
	PerfectDodgeState = EPerfectDodge::PD_Active;
	OnActionResult.Broadcast(this, EActionResultType::AR_Dodge);
	FightStatistic.AddEvent(Opponent, EStatisticAction::ESA_PerfectDodge);

	const float Window = GetPerfectDodgeWindow();
	StartSlowMotion(PERFECT_DODGE_SLOMO_TARGET, Window, 0.05f, BoxerIndex + DodgeSlowMotion);
	RunTimer(SlowMotionWindowTimer, GetGameVisuals() ? Window : 0.9f * Window);

	ChangeStamina(true, TotalStamina * STAMINA_PERFECT_DODGE_REGEN_BONUS);
	PlayHitEffects(EActionResultType::AR_PerfectDodge, Opponent->Action, GetHeadLocation());
	// That punch can't land any more.
	Opponent->bAttackWindowOpen = false;
	bOpponentMissed = true;
	if (ComboCounter != 0)
		MultiExtendCombo();
	++FightStatistic.PerformedDodges;
	++PerfectDodgesMade;
	PlaySoundHere(ESounds::Dodge);
	AINotifyEvent(ETriggerAction::ETA_PerfectDodge);
}
