#include "Boxer/PG2BoxerFight.h"

#include "Boxer/PG2BoxerFighterAnimInstance.h"
#include "Boxer/PG2BoxerFightSteering.h"
#include "Boxer/PG2BoxerGloveHandle.h"
#include "Core/OnScreenMessages.h"
#include "Fight/PG2FightClinchMinigame.h"
#include "Fight/PG2WorldSettings.h"
#include "FightTuning/FightFormulas.h"
#include "FightTuning/FightTuning.h"
#include "Game/PG2ControllerSound.h"
#include "Training/PG2TutorialManager.h"
#include "World/CapsuleComponent.h"
#include "World/ParticleSystemComponent.h"

namespace
{
/** Seconds for which a wish waits during a sidestep. */
constexpr float SidestepDelay = 0.4f;
constexpr float Forever = -1.0f;
/** Seconds for which the crowd holds its breath. */
constexpr float LongestSpecialMove = 10.0f;

bool IsClinchStart(EActionType Action)
{
	return Action == EActionType::AT_ClinchAttacker || Action == EActionType::AT_ClinchDefender;
}

/** What two actions alone decide. */
enum class EPassage : uint8
{
	Allowed,
	Refused,
	Open
};

EPassage GetPassage(EActionType Current, EActionType Requested)
{
	const auto Only = [](bool bAllowed) { return bAllowed ? EPassage::Allowed : EPassage::Refused; };
	using enum EActionType;
	if (Current == AT_KnockdownRagdoll)
		return Only(Requested == AT_KnockdownGetUp);
	if (Current == AT_KnockdownGetUp)
		return Only(Requested == AT_KnockdownRagdoll);
	if (Current == AT_TPose)
		return Only(IsGreeting(Requested));
	if (Requested == AT_KnockdownRagdoll)
		return EPassage::Allowed;
	if (IsRoundEnd(Current) || (Current == AT_ClinchAttacker && Requested == AT_ClinchOutDefender)
		|| (Current == AT_ClinchOutDefender && Requested == AT_ClinchAttacker))
		return EPassage::Refused;
	if ((Current == AT_ClinchAttacker && Requested == AT_ClinchOutAttacker)
		|| (Current == AT_ClinchDefender && Requested == AT_ClinchOutDefender))
		return EPassage::Allowed;
	if (Current == AT_AttackClinch && !IsClinchStart(Requested))
		return Only(IsSpecialMoveAction(Requested));
	if (IsSyncAction(Current))
		return EPassage::Refused;
	return IsSyncAction(Requested) ? EPassage::Allowed : EPassage::Open;
}
}

void APG2BoxerFight::SetNextAction(EActionType NewAction)
{
	if (!HasAuthority())
		return;
	const bool bPunch = IsAttackAction(NewAction);
	if (bPunch && !MayPunch())
		return;
	// Who has punched into the air stands open for a moment.
	if (NewAction == EActionType::AT_Block && GetWorldTimerManager().IsTimerActive(GuardFreezeTimer))
		return;
	if (Steering)
		Steering->OnAttackStarted(NewAction);
	if (!bPunch || !IsSyncAction(Action))
		return Super::SetNextAction(NewAction);
	// While both hold each other, the animation makes room for a punch; a jab has none.
	if (!IsAttackJab(NewAction))
		MultiSyncSetAttack(static_cast<uint8>(NewAction));
}

bool APG2BoxerFight::MayPunch() const
{
	if (IsClinchActive() && (GetModifiers().ClinchPunches < 1.0f || GetClinchMinigame()->GetClinchingBoxer() != this))
		return false;
	return !GetWorldTimerManager().IsTimerActive(PunchFreezeTimer);
}

bool APG2BoxerFight::CanPlayActionNow(EActionType Current, EActionType Requested)
{
	using enum EActionType;
	const EPassage Passage = GetPassage(Current, Requested);
	if (Passage != EPassage::Open)
		return Passage == EPassage::Allowed;

	const bool bToPunch = IsAttackAction(Requested);
	const bool bFromPunch = IsAttackAction(Current);
	const FTimerManager& Timers = GetWorldTimerManager();
	if (IsDodgeMove(Movement))
	{
		if (bToPunch)
			EndSlowMotion(DodgeSlowMotion, 0.15f);
		return false;
	}
	if (IsFullBodyAction(Requested) || (Requested == AT_Block && bFromPunch))
		return true;
	if (Current == AT_Block)
	{
		if (bToPunch || IsBlockParryAction(Requested))
			return true;
		if (Requested == AT_BlockOut)
			return !Timers.IsTimerActive(BlockToBlockTimer);
	}
	if (IsBlockParryAction(Current) && (Requested == AT_Block || Requested == AT_BlockOut || bToPunch))
		return true;
	if (Current == AT_ActionNone || Current == AT_ParryIdle)
		return true;
	if (bFromPunch && bToPunch)
		return false;
	if (Current == AT_BlockOut)
		return Requested != AT_Block || !Timers.IsTimerActive(BlockOutTimer);
	return Requested == AT_ActionNone && !IsHitAction(Current);
}

float APG2BoxerFight::GetNextActionDelay(EActionType NewAction) const
{
	if (IsRoundEnd(NewAction) || IsKnockdownSpectatorAction(NewAction) || NewAction == EActionType::AT_AttackSpecial)
		return Forever;
	// The bar has been spent on it: it waits for the end of a sidestep, and nothing else takes its place.
	if (NextAction == EActionType::AT_AttackSpecial)
		return 0.0f;
	if (IsDodgeMove(Movement))
		return IsAttackAction(NewAction) ? Forever : SidestepDelay;
	if (Action == EActionType::AT_AttackSpecial || Action == EActionType::AT_AttackClinch)
		return 0.0f;
	return NextActionDelay;
}

void APG2BoxerFight::StartNextAction()
{
	const EActionType New = NextAction;
	const EActionType Old = Action;
	const bool bPunch = IsAttackAction(New);
	const bool bLeavesSpecialMove = IsSpecialMoveAction(Old) && !IsSpecialMoveAction(New);

	StartBlockTimers(New, Old);
	if (bLeavesSpecialMove)
		EndSpecialMove();
	if (IsAttackAction(Old))
		MultiDeactivateGloveEffects();

	if (bPunch)
	{
		StartPunch(New);
	}
	else
	{
		if (IsSyncAction(New))
			StartSyncAction(New);
		if (New == EActionType::AT_Block && IsAttackAction(Old))
			PayForCancelledPunch(Old);
		if (IsSpecialMoveDefenderAction(New))
			LoseSensesToSpecialMove();
		Haymaker.State = EHaymaker::HS_None;
		Haymaker.Action = EActionType::AT_ActionNone;
		HaymakerChargeTime = 0.0f;
	}
	if (PerfectDodgeState == EPerfectDodge::PD_Active)
		ClosePerfectDodge();
	Super::StartNextAction();
}

void APG2BoxerFight::StartBlockTimers(EActionType New, EActionType Old)
{
	FTimerManager& Timers = GetWorldTimerManager();
	if (New == EActionType::AT_Block)
	{
		RunTimer(BlockToBlockTimer, BLOCK_TO_BLOCK_TRESHOLD);
		if (!Timers.IsTimerActive(ParryWindowTimer) && !IsBlockParryAction(Old) && Old != EActionType::AT_ParryIdle)
			RunTimer(ParryWindowTimer, PARRY_PERFECT_TIMER);
		return;
	}
	if (New == EActionType::AT_BlockOut)
	{
		Timers.SetTimer(BlockOutTimer, this, &APG2BoxerFight::OnBlockLowered, BLOCK_TO_BLOCK_TRESHOLD);
		return;
	}
	Timers.ClearTimer(BlockToBlockTimer);
	Timers.ClearTimer(BlockOutTimer);
	Timers.ClearTimer(ParryWindowTimer);
}

void APG2BoxerFight::OnBlockLowered()
{
	if (Action == EActionType::AT_BlockOut)
		ServerSetAction(EActionType::AT_ActionNone);
}

void APG2BoxerFight::DeactivateGloveEffects()
{
	DeactivateGloveEffect(EParticleEffect::PE_HaymakerCharged);
	DeactivateGloveEffect(EParticleEffect::PE_HaymakerTrail);
}

void APG2BoxerFight::MultiDeactivateGloveEffects()
{
	MultiDeactivateGloveParticleEffect(static_cast<uint8>(EParticleEffect::PE_HaymakerCharged));
	MultiDeactivateGloveParticleEffect(static_cast<uint8>(EParticleEffect::PE_HaymakerTrail));
}

void APG2BoxerFight::EndSpecialMove()
{
	bSpecialMoveRunning = false;
	MultiPlaySoundForAction(EGameplayAction::EGA_EndPlayerSpecialMove);
	if (UPG2ControllerSound* Sound = GetSound())
	{
		Sound->SetCrowdBlocked(false, 0.0f);
		Sound->QueueSound(ESounds::SpecialMoveStarts, 1.0f, 0.0f, 0.0f);
	}
	PlaySoundHere(ESounds::SpecialMoveEnds);
}

void APG2BoxerFight::StartSyncAction(EActionType New)
{
	DeactivateGloveEffects();
	if (New == EActionType::AT_ClinchAttacker)
	{
		++FightStatistic.ClinchInitation;
		MultiDeactivateGloveEffects();
		if (Opponent)
			Opponent->MultiDeactivateGloveEffects();
		MultiStartClinch(this);
	}
	if (IsClinchStart(New))
	{
		ChangeConsciousness(false, MaxConsciousness);
		Movement = EMovementType::MT_MovementNone;
		OnRep_Movement();
		MultiSetAttackJump(false, 0.0f, false);
		EndSlowMotion(DodgeSlowMotion, 0.1f);
		EndSlowMotion(ParrySlowMotion, 0.1f);
	}
	if (!IsAttackerAction(New))
		return;

	if (Opponent)
		Opponent->SetNextAction(GetOppositeActionSyncAction(New));
	if (!IsSpecialMoveAction(New))
		return;
	if (!IsInLesson(APG2TutorialManager::FirstFightType))
		ChangeConsciousness(false, MaxConsciousness);
	// What the last one gave at once, this one gives again.
	for (UPG2BoostEffect* Effect : SpecialMoveBoost.Effects)
	{
		if (Effect->IsTakenAtOnce())
			Effect->Deactivate();
	}
	SpecialMoveBoost.StartEffects(GetWorld());
	bSpecialMoveRunning = true;
	MultiPlaySoundForAction(EGameplayAction::EGA_StartPlayerSpecialMove);
	if (UPG2ControllerSound* Sound = GetSound())
		Sound->SetCrowdBlocked(true, LongestSpecialMove);
}

void APG2BoxerFight::PayForCancelledPunch(EActionType Punch)
{
	const float Cost = GetHitCancelStaminaCost(Punch, StaminaStat);
	ChangeStamina(true, -Cost);
	ChangeMaxStamina(false, FMath::Clamp(MaxStamina - Cost * STAMINA_MAX_HIT_CANCEL_COST_SCALE, 0.0f, TotalStamina));
	MultiSetAttackBlendOut(0.2f, 0.0f);
}

void APG2BoxerFight::LoseSensesToSpecialMove()
{
	const float Drops[] = {CONSCIOUSNESS_DROP_SPECIAL_MOVE_PART_1, CONSCIOUSNESS_DROP_SPECIAL_MOVE_PART_2,
		CONSCIOUSNESS_DROP_SPECIAL_MOVE_PART_3};
	if (Opponent && FMath::IsWithin(Opponent->SpecialMovePart, 0, 3))
		ChangeConsciousness(true, -MaxConsciousness * Drops[Opponent->SpecialMovePart]);
}

void APG2BoxerFight::StartPunch(EActionType Punch)
{
	FTimerManager& Timers = GetWorldTimerManager();
	AttackClock = 0.0f;
	IdleClock = 0.0f;
	HitsTaken = 0.0f;
	AttackDetail.Rate = 1.0f;
	AttackPlayRate = 1.0f;

	if (HaymakerCharging)
	{
		FOnScreenMessages::Get().Add(2.0f, FColor::Red,
			TEXT("DEACTIVATE:  EParticleEffect::PE_HaymakerCharging:") + HaymakerCharging->GetName());
		HaymakerCharging->Deactivate();
	}
	HaymakerCharging = SpawnGloveEffect(HaymakerChargingTemplate, Punch);
	bHaymakerChargingActive = HaymakerCharging != nullptr;
	Timers.SetTimer(
		AutoDodgeTimer, FTimerDelegate::CreateUObject(this, &APG2BoxerFight::ServerSetDodgeAutoActive, false), 0.1f);
	EndSlowMotion(DodgeSlowMotion, 0.1f);
	EndSlowMotion(ParrySlowMotion, 0.1f);

	const bool bLetGo = Haymaker.State == EHaymaker::HS_None;
	if (Haymaker.Action != Punch || (bLetGo && Haymaker.HandleState != EHaymakerHandle::HHS_Apply))
	{
		// The finger held another one, and nobody would let this one go.
		Haymaker = {EHaymaker::HS_None, EHaymakerHandle::HHS_Apply, Punch};
		HaymakerChargeTime = 0.0f;
	}
	// The finger may have been quicker than the boxer.
	if (Haymaker.HandleState == EHaymakerHandle::HHS_Apply)
		return ReleaseAttack();
	if (Haymaker.State == EHaymaker::HS_Input)
		Haymaker.State = EHaymaker::HS_Pending;
	Haymaker.HandleState = EHaymakerHandle::HHS_Release;
}

void APG2BoxerFight::EndSlowMotion(int32 Kind, float BlendTime) const
{
	APG2WorldSettings* Settings = GetFightWorldSettings();
	if (Settings && Settings->SlowMotion.SlowMotionId == BoxerIndex + Kind)
		Settings->SlowMotion.BlendTo(1.0f, BlendTime, EEasingFunc::Linear);
}

void APG2BoxerFight::MultiSetAction_Implementation(EActionType NewAction)
{
	const EActionType Replaced = Action;
	// A blow may have ended the punch that he held.
	if (HasAuthority() && IsHoldingBack() && NewAction != Haymaker.Action)
	{
		Haymaker = FHaymakerHandler();
		MultiDeactivateGloveEffects();
	}
	Super::MultiSetAction_Implementation(NewAction);
	AttackClock = 0.0f;
	// With a punch his guard is as good as new, and a guest's button says so.
	if (IsAttackAction(NewAction))
	{
		BlockHits = 0;
		GetWorldTimerManager().ClearTimer(BlockPointsTimer);
	}
	if (NewAction != EActionType::AT_ParryIdle)
		ParrySide = 0.0f;
	if (Opponent)
		Opponent->bOpponentMissed = false;
	if (IsActionBetween(NewAction, EActionType::AT_SyncBegin, EActionType::AT_FullBodyEnd))
	{
		Movement = EMovementType::MT_MovementNone;
		OnRep_Movement();
	}

	const FActionDescription Description = GetActionDescription(NewAction);
	if (!bKnockedDown && CapsuleComponent)
		CapsuleComponent->SetCollisionEnabled(
			Description.Collision ? ECollisionEnabled::QueryAndPhysics : ECollisionEnabled::NoCollision);
	AnimateAction(NewAction, Description);

	const bool bWasDown = Replaced == EActionType::AT_KnockdownGetUp || Replaced == EActionType::AT_KnockdownRagdoll;
	const bool bStandsUp = bWasDown && !IsKnockdownAction(NewAction);
	if (bStandsUp)
		StandUp();
	if (bStandsUp || NewAction == EActionType::AT_KnockdownRagdoll)
	{
		HandleGloveLeft->SetMode(EPhysicsState::PS_Ragdoll);
		HandleGloveRight->SetMode(EPhysicsState::PS_Ragdoll);
	}
	if (NewAction == EActionType::AT_KnockdownGetUp)
		StartGettingUp();
}

void APG2BoxerFight::AnimateAction(EActionType NewAction, const FActionDescription& Description)
{
	bSyncActionRunning = Description.Synchronization != ESynchAction::SA_Disabled;
	if (Opponent)
		Opponent->bSyncActionRunning = bSyncActionRunning;

	UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance();
	if (!Anim)
		return;
	if (IsAttackAction(NewAction))
	{
		++AttackCount;
		Anim->SwapAttackSlot();
	}
	Anim->SyncMontage = Description.Montage;
	if (Description.Synchronization == ESynchAction::SA_Start)
		PlaceForSyncAction(NewAction, false);
	else if (Description.Synchronization == ESynchAction::SA_End)
		Anim->SyncAnimEnd(NewAction);
	Anim->RootMotionMode = ERootMotionMode::RootMotionFromEverything;
	Anim->ParryLeanDirection = Anim->LeanDirection;
}

void APG2BoxerFight::StandUp()
{
	InputLock = 0.0f;
	bKnockedDown = SpecialMoveKD = false;
	if (Opponent)
	{
		Opponent->InputLock = 0.0f;
		Opponent->bKnockedDown = false;
	}
	HandleGloveLeft->ReturnToHand();
	HandleGloveRight->ReturnToHand();
}

bool APG2BoxerFight::IsMovementEnabled() const
{
	return !DodgeActive && Movement != EMovementType::MT_DodgeJump && !IsFullBodyAction(Action) && CanAct();
}

float APG2BoxerFight::GetComboTimeRemaining(bool bNormalized) const
{
	const float Remaining = FMath::Max(GetWorldTimerManager().GetTimerRemaining(ComboTimer), 0.0f);
	return bNormalized && TIME_TO_BREAK_COMBO > 0.0f ? Remaining / TIME_TO_BREAK_COMBO : Remaining;
}

void APG2BoxerFight::MultiSetAttackBlendOut_Implementation(float BlednOutTime, float AttackPlayRate)
{
	if (UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance())
		Anim->SetAttackBlendOut(BlednOutTime, AttackPlayRate);
}

void APG2BoxerFight::MultiSyncSetAttack_Implementation(uint8 ActionIndex)
{
	const EActionType Attack = static_cast<EActionType>(ActionIndex);
	if (UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance())
		Anim->SyncAttackAction = Attack;
	if (UPG2BoxerFighterAnimInstance* Anim = Opponent ? Opponent->GetBoxerFightAnimInstance() : nullptr)
		Anim->OpponentSyncAttackAction = Attack;
}

void APG2BoxerFight::MultiSetAttackJump_Implementation(bool AttackJump, float Distance, bool LeftSide)
{
	UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance();
	if (!Anim)
		return;
	Anim->AttackJumpActive = AttackJump;
	Anim->AttackJumpCount += AttackJump;
	Anim->AttackJumpDistance = Distance;
	Anim->AttackJumpLeftSide = LeftSide;
}
