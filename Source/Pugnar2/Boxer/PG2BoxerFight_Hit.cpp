#include "Boxer/PG2BoxerFight.h"

#include "Boxer/PG2BoxerFighterAnimInstance.h"
#include "Boxer/PG2BoxerGloveHandle.h"
#include "Boxer/PG2IncomingPunch.h"
#include "Cameras/PG2CameraFight.h"
#include "Core/OnScreenMessages.h"
#include "Events/Deeds.h"
#include "Fight/PG2FightClinchMinigame.h"
#include "Fight/PG2GameStateFight.h"
#include "FightTuning/FightFormulas.h"
#include "FightTuning/FightTuning.h"
#include "FightTuning/PG2ControllerGameVisuals.h"
#include "Fighter/PG2FighterProfile.h"
#include "Training/PG2TutorialManager.h"
#include "World/PhysicalMaterial.h"

namespace
{
/** Below so much stamina a punch is felt half as much. */
constexpr float WeakStamina = 5.0f;
constexpr float GuardReaction = 0.3f;
/** Seconds until a beaten boxer falls at the latest. */
constexpr float LongestReaction = 0.8f;

float GetReactionStrength(const FPG2IncomingPunch& Punch)
{
	return (GetHaymakerCharge(Punch.HaymakerTime) * 0.6f + 1.7f)
		* (Punch.Attacker.Stamina <= WeakStamina ? 0.5f : 1.0f);
}

/** Seconds in which a boxer can't do something after a punch. */
struct FHitFreeze
{
	float Block;
	float Punching;
	float Dodge;
};

FHitFreeze GetHitFreeze(EActionType Attack)
{
	if (!IsAttackAction(Attack))
		return {};
	if (IsAttackBody(Attack))
		return {FREEZE_BLOCK_AFTER_UPPERCUT_BODY_HIT, FREEZE_PUNCHING_AFTER_UPPERCUT_BODY_HIT,
			FREEZE_DODGE_AFTER_UPPERCUT_BODY_HIT};
	if (IsAttackUppercut(Attack))
		return {FREEZE_BLOCK_AFTER_UPPERCUT_HEAD_HIT, FREEZE_PUNCHING_AFTER_UPPERCUT_HEAD_HIT,
			FREEZE_DODGE_AFTER_UPPERCUT_HEAD_HIT};
	if (IsAttackHook(Attack))
		return {
			FREEZE_BLOCK_AFTER_HOOK_HEAD_HIT, FREEZE_PUNCHING_AFTER_HOOK_HEAD_HIT, FREEZE_DODGE_AFTER_HOOK_HEAD_HIT};
	return {FREEZE_BLOCK_AFTER_JAB_HEAD_HIT, FREEZE_PUNCHING_AFTER_JAB_HEAD_HIT, FREEZE_DODGE_AFTER_JAB_HEAD_HIT};
}
}

FPG2IncomingPunch::FPG2IncomingPunch(APG2BoxerFight& InAttacker, const FVector& InLocation, int32 InSurface,
	EActionType InAttack, const FAttackDetail& InDetail, float InHaymakerTime)
	: Attacker(InAttacker), Location(InLocation), Surface(InSurface), Attack(InAttack), Detail(InDetail),
	  HaymakerTime(InHaymakerTime), bHaymaker(InHaymakerTime >= HAYMAKER_CHARGE_TIME)
{
}

float FPG2IncomingPunch::GetBoostedDamage() const
{
	struct FBonus
	{
		float Value;
		float Percent;
	};
	const FFightModifier& M = Attacker.GetModifiers();
	const FBonus Hand = IsAttackLeft(Attack) ? FBonus{M.DmgLeftHandValue, M.DmgLeftHandPercent}
											 : FBonus{M.DmgRightHandValue, M.DmgRightHandPercent};
	const FBonus Aim =
		IsAttackBody(Attack) ? FBonus{M.DmgBodyValue, M.DmgBodyPercent} : FBonus{M.DmgHeadValue, M.DmgHeadPercent};
	FBonus Kind = {0.0f, 1.0f};
	if (IsAttackJab(Attack))
		Kind = {M.DmgJabValue, M.DmgJabPercent};
	else if (IsAttackHook(Attack))
		Kind = {M.DmgHookValue, M.DmgHookPercent};
	else if (IsAttackUppercut(Attack))
		Kind = {M.DmgUpcutValue, M.DmgUpcutPercent};

	const float Combo = Attacker.ComboCounter < 1 ? 1.0f : M.ComboDmgPercent;
	return (Detail.Damage + Hand.Value + Aim.Value + Kind.Value)
		* (Combo + (Hand.Percent - 1.0f) + (Aim.Percent - 1.0f) + (Kind.Percent - 1.0f));
}

EActionResultType APG2BoxerFight::ResolveIncomingPunch(const FVector& HitLocation, int32 SurfaceType,
	EActionType AttackerAction, const FAttackDetail& Detail, float HaymakerTime)
{
	FPG2IncomingPunch Punch(*Opponent, HitLocation, SurfaceType, AttackerAction, Detail, HaymakerTime);
	if (IsClinchAction(AttackerAction))
	{
		TakeClinchPunch(Punch);
		return EActionResultType::AR_Unknown;
	}

	MeasureDamage(Punch);
	const bool bInGuard = Action == EActionType::AT_Block || IsBlockParryAction(Action);
	BlocksMade += bInGuard;
	ParryBlocksMade += IsBlockParryAction(Action);
	const EActionResultType Result =
		bInGuard && IsPunchBlocked(AttackerAction, 0.9f) ? BlockPunch(Punch) : TakePunch(Punch);

	const bool bInClinch = IsClinchActive();
	if (Punch.Attacker.bFocusActive && !bInClinch)
		ChangeConsciousness(true,
			-MaxConsciousness * 0.01f
				* static_cast<float>(bEscapeState ? FOCUS_CONSCIOUSNESS_DROP_DISORIENT : FOCUS_CONSCIOUSNESS_DROP));
	PlaySoundHere(Punch.Sound);
	if (!bInClinch)
		Punch.Damage = ScaleHealthChangeByStrength(Punch.Attacker.StrengthStat, HealthStat, Punch.Damage);
	ApplyHitDamage(Punch.Damage, Detail.HealthMaxScale, AttackerAction);
	bWasHit |= Punch.Damage < 0.0f;

	FFightStatistic& Record = Punch.Attacker.FightStatistic;
	Record.RecordLandedPunch(this, AttackerAction, FMath::Abs(Punch.Damage));
	if (Punch.Attacker.bFocusActive)
		Record.AddEvent(this, EStatisticAction::ESA_SuperFocus);
	ClosePerfectDodge();
	HitsTaken += 1.0f;

	if (Health <= 0.0f || (bStunned && Punch.bHaymaker))
		StartFalling(Punch);
	if (Health > 0.0f)
		LoseSenses();
	const bool bBlocked = Result == EActionResultType::AR_Block || Result == EActionResultType::AR_PerfectBlock;
	if (!bBlocked)
		FreezeAfterHit(Punch);
	ShowHitToCamera(Punch, bBlocked, bInGuard);
	return Result;
}

void APG2BoxerFight::ShowHitToCamera(const FPG2IncomingPunch& Punch, bool bBlocked, bool bInGuard) const
{
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	APG2CameraFight* Camera = Fight ? Fight->DefaultCamera : nullptr;
	if (!Camera)
		return;
	if ((!bBlocked && Health <= 0.0f) || Punch.Attacker.bFocusActive || Punch.bHaymaker)
	{
		constexpr int32 FirstSlowMotion = 50;
		const UPG2ControllerGameVisuals* Visuals = GetActiveVisuals();
		const bool bOwnSlowMotion = Visuals && Visuals->TurnOffDefaultHaymakerSlowmo;
		Camera->FocusOn(Punch.Location, bOwnSlowMotion ? INDEX_NONE : FirstSlowMotion + BoxerIndex);
	}
	if (IsLocalPlayer() && IsAttackAction(Punch.Attack))
		Camera->StartTiltImpulse(IsAttackLeft(Punch.Attack), bInGuard);
}

void APG2BoxerFight::TakeClinchPunch(const FPG2IncomingPunch& Punch)
{
	const APG2FightClinchMinigame* Clinch = GetClinchMinigame();
	if (!Clinch)
		return;
	const float Loss = Punch.Attacker.TotalHealth * Clinch->GetPunchDamageFraction();
	ApplyHitDamage(-Loss, Clinch->GetPunchHealthMaxScale(), Punch.Attack);
	const UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance();
	PlayHitEffects(
		EActionResultType::AR_ReceiveHit, Anim ? Anim->OpponentSyncAttackAction : Punch.Attack, Punch.Location);
	Punch.Attacker.FightStatistic.AddEvent(this, EStatisticAction::ESA_PunchInClinch, Loss);
	bWasHit = true;
}

void APG2BoxerFight::MeasureDamage(FPG2IncomingPunch& Punch)
{
	Punch.Damage = -Punch.GetBoostedDamage();
	WasDamageModified = Punch.Damage != -Punch.Detail.Damage;
	if (Punch.Surface == SurfaceType1 && IsFacePartBroken(Punch.Attack))
		Punch.Damage += BPP_ADDITIONAL_DMG_WHEN_BROKEN * Punch.Damage;
	if (bEscapeState)
		Punch.Damage *= ESCAPE_DAMAGE_RECEIVE_SCALE;

	// He leans into the punch.
	Punch.bWrongSide =
		IsAttackAction(Punch.Attack) && (IsAttackLeft(Punch.Attack) ? ParrySide > 0.0f : ParrySide < 0.0f);
	if (Punch.bWrongSide)
		Punch.Damage *= PARRY_WRONG_SIDE_DMG_MULTIPLIER;
}

bool APG2BoxerFight::IsPunchBlocked(EActionType Attack, float MinBlockInput) const
{
	if (!IsAttackAction(Attack))
		return true;
	if (IsBlockParryAction(Action) && IsAttackBlockParryMatch(Attack, Action))
	{
		PlaySoundHere(ESounds::GloveOnGlove);
		return true;
	}
	if (BlockDirection.Size() < MinBlockInput)
		return false;

	// To the left is to the negative.
	const float Lean = IsAttackLeft(Attack) ? -BlockDirection.X : BlockDirection.X;
	const float NeededLean = bStrictSideBlock && !IsAttackJab(Attack) ? 0.5f : 0.0f;
	return Lean >= NeededLean && (IsAttackHead(Attack) ? BlockDirection.Y >= 0.5f : BlockDirection.Y <= 0.5f);
}

EActionResultType APG2BoxerFight::BlockPunch(FPG2IncomingPunch& Punch)
{
	BlockStaminaRegenThreshold = GetHitInBlockRegenThreshold(StaminaStat);
	Punch.Sound = Punch.bHaymaker ? ESounds::HardPunchBlocked : ESounds::LightPunchBlocked;
	if (Punch.bHaymaker && Punch.Damage != 0.0f)
	{
		FOnScreenMessages::Get().Add(3.0f, FColor::White, TEXT("Haymaker blocked!"));
		Punch.Attacker.FightStatistic.AddEvent(this, EStatisticAction::ESA_Haymaker, FMath::Abs(Punch.Damage));
		Deeds::Tell(Punch.Attacker, EDeed::HaymakerThrown);
	}

	BlockHits += Punch.bHaymaker ? BLOCK_POINTS_DROP_HM : BLOCK_POINTS_DROP_HIT;
	GetWorldTimerManager().SetTimer(BlockPointsTimer, this, &APG2BoxerFight::RegainBlockPoint, BLOCK_POINT_TIME, true);

	if (PerfectBlockState == EPerfectBlock::PB_Pending)
	{
		ParryPunch(Punch);
		return EActionResultType::AR_PerfectBlock;
	}

	Punch.Attacker.AINotifyEvent(ETriggerAction::ETA_Blocked);
	if (Punch.bHaymaker && DAMAGE_STAMINA_MAX_HM_ON_BLOCK > 0.0f)
		ChangeMaxStamina(true, -TotalStamina * DAMAGE_STAMINA_MAX_HM_ON_BLOCK);
	if (IsAttackUppercut(Punch.Attack) && IsAttackHead(Punch.Attack) && DAMAGE_STAMINA_MAX_UPPERCUT_ON_BLOCK > 0.0f)
		ChangeMaxStamina(true, -TotalStamina * DAMAGE_STAMINA_MAX_UPPERCUT_ON_BLOCK);
	SpendGuard(Punch);
	if (Punch.Damage < 0.0f)
		OnGuardLeaked.Broadcast(this, -Punch.Damage);
	PlayHitEffects(EActionResultType::AR_Block, Punch.Attack, Punch.Location);

	if (Punch.Attacker.bFocusActive || BlockHits >= HITS_TO_BREAK_BLOCK || WouldFall(Punch))
	{
		PlayHitReaction(Punch.Attack, false);
		BlockHits = 0;
	}
	else
	{
		PlayLightHitReaction(Punch.Attack, GetReactionStrength(Punch) * GuardReaction);
	}
	return EActionResultType::AR_Block;
}

void APG2BoxerFight::ParryPunch(FPG2IncomingPunch& Punch)
{
	PlayHitEffects(EActionResultType::AR_PerfectBlock, Punch.Attack, Punch.Location);
	if (ComboCounter != 0)
		MultiExtendCombo();
	ActivatePerfectBlock();
	HandleGloveLeft->SetMode(EPhysicsState::PS_Parry);
	HandleGloveRight->SetMode(EPhysicsState::PS_Parry);
	++PerfectBlocks;
	Punch.Damage = 0.0f;
}

void APG2BoxerFight::SpendGuard(FPG2IncomingPunch& Punch)
{
	const int32 OwnPoints = FighterProfile ? FighterProfile->GetStatValue(EFighterStat::EFS_FullGuard) : 0;
	const int32 Capacity = FMath::TruncToInt(GetModifiers().BlockPointValue) + BLOCK_POINTS_BASE + OwnPoints
		+ FMath::TruncToInt(Punch.Attacker.GetModifiers().OpponentBlockPointValue);
	const int32 PointsLeft = Capacity - BlockHits;
	if (PointsLeft >= 0)
	{
		++BlocksHeld;
		Punch.Damage = 0.0f;
		if (PointsLeft <= 3)
			AINotifyEvent(static_cast<int32>(ETriggerAction::ETA_BlockPoints0) - PointsLeft);
		return;
	}

	const int32 LeakyPoints =
		LEAKY_BLOCK_POINTS_BASE + (FighterProfile ? FighterProfile->GetStatValue(EFighterStat::EFS_LeakyGuard) : 0);
	if (BlockHits >= HITS_TO_BREAK_BLOCK)
		Punch.Damage *= BLOCK_BREAK_DAMAGE_SCALE;
	else if (LeakyPoints > 0)
		Punch.Damage *= FMath::Min(static_cast<float>(-PointsLeft) / static_cast<float>(LeakyPoints), 1.0f);
}

bool APG2BoxerFight::WouldFall(const FPG2IncomingPunch& Punch) const
{
	return Health + Punch.Damage <= 0.0f || (bStunned && Punch.bHaymaker);
}

EActionResultType APG2BoxerFight::TakePunch(FPG2IncomingPunch& Punch)
{
	APG2BoxerFight& Attacker = Punch.Attacker;
	OnHitReceived.Broadcast(&Attacker, Punch.Attack);
	if (Attacker.bCounterAttackWindow)
	{
		Attacker.ShowActionText(NSLOCTEXT("POSTFIGHT", "COUNTERATTACK", "COUNTERATTACK").ToString() + TEXT("!"));
		Attacker.FightStatistic.AddEvent(this, EStatisticAction::ESA_CounterAttack);
		Deeds::Tell(Attacker, EDeed::CounterLanded);
	}
	if (Punch.bHaymaker)
		Attacker.AINotifyEvent(ETriggerAction::ETA_Haymaker);

	const bool bStrong = Punch.bHaymaker || Punch.bWrongSide;
	if (bStrong)
	{
		PlayHitReaction(Punch.Attack, false);
		PlayHitEffects(EActionResultType::AR_HaymakerReceiveHit, Punch.Attack, Punch.Location);
		FOnScreenMessages::Get().Add(3.0f, FColor::White, TEXT("Haymaker clean!"));
		if (!Attacker.bCounterAttackWindow)
			CountHaymaker(Punch);
		Punch.Sound = ESounds::HardPunchLands;
	}
	else
	{
		if (Attacker.bFocusActive || Action == EActionType::AT_AttackClinch)
			PlayHitReaction(Punch.Attack, false);
		else
			ReactToCleanHit(Punch);
		PlayHitEffects(EActionResultType::AR_ReceiveHit, Punch.Attack, Punch.Location);
		Punch.Sound = ESounds::LightPunchLands;
	}

	DropConsciousnessOnHit(Punch);
	LoseStaminaToPunch(Punch);
	EndCombo();
	return bStrong ? EActionResultType::AR_HaymakerReceiveHit : EActionResultType::AR_ReceiveHit;
}

void APG2BoxerFight::CountHaymaker(const FPG2IncomingPunch& Punch)
{
	Punch.Attacker.FightStatistic.AddEvent(this, EStatisticAction::ESA_Haymaker, FMath::Abs(Punch.Damage));
	Deeds::Tell(Punch.Attacker, EDeed::HaymakerThrown);
	if (!Punch.bWrongSide)
		Deeds::Tell(Punch.Attacker, EDeed::HaymakerLanded);
}

void APG2BoxerFight::ReactToCleanHit(const FPG2IncomingPunch& Punch)
{
	float Strength = GetReactionStrength(Punch);
	if (IsAttackBody(Punch.Attack) && DodgeDirection.SizeSquared() > 0.1f)
	{
		PlayHitReaction(Punch.Attack, true);
		RunTimer(Punch.Attacker.SlowMotionWindowTimer, 0.5f * GetPerfectDodgeWindow());
		Strength = 1.0f;
	}
	if (WouldFall(Punch))
		PlayHitReaction(Punch.Attack, false);
	else
		PlayLightHitReaction(Punch.Attack, Strength);
	BreakHaymaker();
}

void APG2BoxerFight::BreakHaymaker()
{
	if (ATTACK_CAN_BREAK_HAYMAKER <= 0.0f)
		return;
	AttackElapsed = 0.0f;
	if (!IsAttackAction(Action) || Haymaker.State == EHaymaker::HS_None
		|| HaymakerChargeTime < ATTACK_CAN_BREAK_HAYMAKER * HAYMAKER_CHARGE_TIME)
		return;
	FinishAction(0.1f, 0.2f);
	MultiDeactivateGloveParticleEffect(static_cast<uint8>(EParticleEffect::PE_HaymakerCharged));
	Haymaker.HandleState = EHaymakerHandle::HHS_None;
	AttackDuration = 1.0f;
	AttackPlayRate = 1.0f;
	AttackDetail.Rate = 1.0f;
}

void APG2BoxerFight::LoseStaminaToPunch(const FPG2IncomingPunch& Punch)
{
	ChangeStamina(true, -TotalStamina * Punch.Detail.StaminaDamageScale);
	if (IsInLesson(APG2TutorialManager::FirstStageType))
		ChangeMaxStamina(true, -TotalStamina * Punch.Detail.StaminaMaxDamageScale);
	const bool bTiredAttacker =
		Punch.Attacker.Stamina <= DAMAGE_STAMINA_MAX_MINIMAL_STAMINA_REQ * Punch.Attacker.TotalStamina;
	ChangeMaxStamina(true,
		-TotalStamina * Punch.Detail.StaminaMaxDamageScale
			* (bTiredAttacker ? DAMAGE_STAMINA_MAX_ALL_SCALE_IF_EMPTY_STAMINA : 1.0f));
}

void APG2BoxerFight::PlayHitReaction(EActionType Attack, bool bIntoDodge)
{
	if (UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance())
		MultiSetAction(Anim->ChooseHitReaction(GetActorTransform(), Attack, bIntoDodge));
}

void APG2BoxerFight::PlayLightHitReaction(EActionType Attack, float Strength)
{
	UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance();
	if (Anim && IsAttackAction(Attack))
		Anim->ApplyHitImpulse(IsAttackBody(Attack) ? EHitSpring::Body : EHitSpring::Head, Attack, Strength);
}

void APG2BoxerFight::StartFalling(const FPG2IncomingPunch& Punch)
{
	if (UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance())
		Anim->bIsFalling = true;
	KnockdownHitLocation = Punch.Location;
	KnockdownSurfaceType = Punch.Surface;
	KnockdownAttackerAction = Punch.Attack;
	if (KNOCKDOWN_POWER_PUNCH_ENABLED == 0)
	{
		// The reaction's animation says when he loses his feet. Not all of them do.
		GetWorldTimerManager().SetTimer(KnockdownTimer, this, &APG2BoxerFight::SendKnockdownHit, LongestReaction);
		return;
	}
	ServerSetKnockdownHit(Punch.Location, static_cast<uint8>(Punch.Surface), false, false);
}

void APG2BoxerFight::LoseSenses()
{
	if (bStunned)
	{
		ServerSetStunState(false);
		if (Consciousness < MaxConsciousness * 0.5f)
			ChangeConsciousness(false, MaxConsciousness * 0.5f);
		return;
	}
	if (Consciousness <= MaxConsciousness * CONSCIOUSNESS_ESCAPE_ENTER_TRESHOLD)
		ServerSetEscapeState(true);
	if (Consciousness <= MaxConsciousness * CONSCIOUSNESS_STUN_ENTER_TRESHOLD)
		ServerSetStunState(true);
}

void APG2BoxerFight::FreezeAfterHit(const FPG2IncomingPunch& Punch)
{
	FTimerManager& Timers = GetWorldTimerManager();
	Timers.ClearTimer(DodgeTextTimer);
	Timers.ClearTimer(SlowMotionWindowTimer);
	Timers.ClearTimer(Punch.Attacker.GuardFreezeTimer);
	if (Punch.Detail.StaminaInterp < FREEZE_AFTER_PUNCH_STAMINA_REQ)
		return;
	const FHitFreeze Freeze = GetHitFreeze(Punch.Attack);
	FreezeBlockFor(Freeze.Block);
	FreezePunching(Freeze.Punching);
	FreezeDodge(Freeze.Dodge);
}
