#include "Boxer/PG2BoxerFight.h"

#include "Boxer/PG2BoxerFighterAnimInstance.h"
#include "Boxer/PG2BoxerGloveHandle.h"
#include "Fight/PG2WorldSettings.h"
#include "FightTuning/FightFormulas.h"
#include "FightTuning/FightTuning.h"
#include "FightTuning/PG2ControllerGameVisuals.h"
#include "Training/PG2TutorialManager.h"
#include "World/HitResult.h"
#include "Animation/SkeletalMeshComponent.h"

namespace
{
constexpr int32 Head = SurfaceType1;
constexpr int32 Body = SurfaceType2;
constexpr int32 Guard = SurfaceType3;

constexpr float GloveRadius = 9.0f;

/** What a glove can touch: the room around a line from one bone to another. */
struct FTouchedPart
{
	EPhysicalSurface Surface;
	FName FromBone;
	FName ToBone;
	float Radius;
};

const FTouchedPart GuardParts[] = {
	{SurfaceType3, TEXT("b_l_hand"), TEXT("b_l_forearm"), 9.0f},
	{SurfaceType3, TEXT("b_r_hand"), TEXT("b_r_forearm"), 9.0f},
};
const FTouchedPart BodyParts[] = {
	{SurfaceType1, TEXT("b_head"), TEXT("b_nose"), 13.0f},
	{SurfaceType2, TEXT("b_pelvis"), TEXT("b_spine03"), 19.0f},
};

bool IsInGuard(EActionType Action)
{
	return Action == EActionType::AT_Block || IsBlockParryAction(Action);
}

float GetDistanceToLine(const FVector& From, const FVector& To, const FVector& Point)
{
	const FVector Line = To - From;
	const float Length = Line.SizeSquared();
	const float Share = Length > SMALL_NUMBER ? FMath::Clamp(((Point - From) | Line) / Length, 0.0f, 1.0f) : 0.0f;
	return FVector::Dist(From + Line * Share, Point);
}

/** The part that the glove comes across first on its way; null without one. */
template <size_t Count>
const FTouchedPart* FindTouchedPart(
	const FTouchedPart (&Parts)[Count], const USkeletalMeshComponent& Mesh, const FVector& From, const FVector& To)
{
	// The way of one frame is short: a few places along it are enough.
	constexpr int32 Steps = 8;
	for (int32 Step = 0; Step <= Steps; ++Step)
	{
		const FVector Glove = FMath::Lerp(From, To, static_cast<float>(Step) / Steps);
		for (const FTouchedPart& Part : Parts)
		{
			const float Distance =
				GetDistanceToLine(Mesh.GetSocketLocation(Part.FromBone), Mesh.GetSocketLocation(Part.ToBone), Glove);
			if (Distance <= GloveRadius + Part.Radius)
				return &Part;
		}
	}
	return nullptr;
}
}

void APG2BoxerFight::TestGloveContact()
{
	const UPG2BoxerGloveHandle* Glove = bAttackWindowOpen && HasAuthority() ? GetAttackHandleGlove(Action) : nullptr;
	if (!Glove || !Opponent || !Opponent->Mesh || !Mesh)
	{
		bGloveWasTested = false;
		return;
	}

	const FVector Now = Glove == HandleGloveLeft ? GetLeftHandLocation() : GetRightHandLocation();
	const FVector Before = bGloveWasTested ? TestedGloveLocation : Now;
	TestedGloveLocation = Now;
	bGloveWasTested = true;

	const USkeletalMeshComponent& Target = *Opponent->Mesh;
	const FTouchedPart* Part = IsInGuard(Opponent->Action) ? FindTouchedPart(GuardParts, Target, Before, Now) : nullptr;
	if (!Part)
		Part = FindTouchedPart(BodyParts, Target, Before, Now);
	if (!Part)
		return;

	FHitResult Hit;
	Hit.bBlockingHit = true;
	Hit.Location = Hit.ImpactPoint = Now;
	Hit.Normal = (Before - Now).GetSafeNormal();
	Hit.BoneName = Part->FromBone;
	Hit.Actor = this;
	Hit.Component = Mesh;
	Hit.PhysMaterial = UPhysicalMaterial::Get(Part->Surface);
	NotifyHit(Mesh, Opponent, Opponent->Mesh, true, Hit.ImpactPoint, Hit.Normal, FVector::ZeroVector, Hit);
}

void APG2BoxerFight::NotifyHit(UPrimitiveComponent* MyComponent, AActor* Other, UPrimitiveComponent* OtherComponent,
	bool bSelfMoved, FVector HitLocation, FVector HitNormal, FVector NormalImpulse, const FHitResult& Hit)
{
	Super::NotifyHit(MyComponent, Other, OtherComponent, bSelfMoved, HitLocation, HitNormal, NormalImpulse, Hit);
	if (!Opponent || Other != Opponent || !bAttackWindowOpen)
		return;

	Opponent->GloveContact = {};
	const UPG2BoxerGloveHandle* Glove = GetAttackHandleGlove(Action);
	if (!Glove)
		return;
	Opponent->GloveContact = {true, HitLocation, Glove->GetHandVelocity()};
	if (!Hit.PhysMaterial.IsValid())
		return;

	const int32 Surface = Hit.PhysMaterial->SurfaceType;
	if (!IsAttackBody(Action) && Opponent->IsDodgingAttack(Action, 0.9f))
		return;

	if (Action == EActionType::AT_AttackSpecial)
	{
		if ((Surface == Head || Surface == Body) && !IsDodgeMove(Opponent->Movement))
		{
			MultiSpecialHitAction(HitLocation, static_cast<uint8>(Surface));
			MultiShowSpecialMoveText();
			// A new player shall learn at once what it does to him.
			const APG2TutorialManager* Lesson = Opponent->GetLesson();
			if (Lesson && Lesson->IsInStage0())
				Opponent->ServerSetEscapeState(true);
		}
		return;
	}
	if (Surface == Body && IsAttackAction(Action) && IsAttackHead(Action))
		return;
	MultiHitAction(HitLocation, static_cast<uint8>(Surface), GetPunchChargeTime());
}

void APG2BoxerFight::HitWithGlove()
{
	if (const UPG2BoxerGloveHandle* Glove = GetAttackHandleGlove(Action))
		MultiHitAction(Glove->GetHandLocation(), Body, 0.0f);
}

bool APG2BoxerFight::AcceptsSurface(int32 Surface) const
{
	if (Surface == Head || Surface == Body)
		return true;
	return (Surface == Guard && IsInGuard(Opponent->Action)) || IsClinchAction(Action);
}

void APG2BoxerFight::MultiHitAction_Implementation(FVector HitLocation, uint8 SurfaceType, float HaymakerTime)
{
	UPG2BoxerGloveHandle* Glove = GetAttackHandleGlove(Action);
	if (!Opponent || !Glove || !AcceptsSurface(SurfaceType))
		return;

	// What follows may end the punch, and its window must not close as that of a miss then.
	const bool bWindowWasOpen = bAttackWindowOpen;
	const EActionType Punch = Action;
	bAttackWindowOpen = false;

	if (GetModifiers().StaminaStopConsumption == 0.0f)
		ChangeMaxStamina(true, -AttackDetail.StaminaCost * AttackDetail.StaminaMaxHitScale);
	const EActionResultType Result =
		Opponent->ResolveIncomingPunch(HitLocation, SurfaceType, Punch, AttackDetail, HaymakerTime);
	Glove->SetMode(EPhysicsState::PS_AfterHit);

	switch (Result)
	{
	case EActionResultType::AR_ReceiveHit:
	case EActionResultType::AR_HaymakerReceiveHit:
		OnPunchLanded(Result == EActionResultType::AR_HaymakerReceiveHit, HaymakerTime);
		break;
	case EActionResultType::AR_Block:
		OnPunchBlocked(*Glove);
		break;
	case EActionResultType::AR_PerfectBlock:
		OnPunchParried(*Glove);
		break;
	default:
		break;
	}
	if (bWindowWasOpen)
		CloseAttackWindowAfterHit(Punch, *Glove);
}

void APG2BoxerFight::OnPunchLanded(bool bStrong, float HaymakerTime)
{
	const UPG2ControllerGameVisuals* Visuals = GetActiveVisuals();
	if (bStrong ? CONSCIOUSNESS_MULTIPLICATION_HAYMAKER_BREAK == 1 : CONSCIOUSNESS_MULTIPLICATION_HIT_BREAK == 1)
		Opponent->ConsciousnessHitMultiplier = 0.0f;
	if (Visuals && !bStrong)
		PlayCameraShake(0.2f, HitCameraShake, ComboCounter, true);
	if (Visuals && bStrong)
	{
		StartSlowMotion(Visuals->GetHaymakerSlowmoTimeDilation(), Visuals->GetHaymakerSlowmoDuration(), 0.1f, 0);
		PlayCameraShake(Visuals->GetHaymakerChargeCameraShakeMultiplier() * 0.6f * HaymakerTime, HitCameraShake);
	}

	RegisterComboHit();
	Opponent->ChangeSpecialMove(true, SPECIAL_MOVE_FROM_HIT);
	const bool bHaymaker = HaymakerTime >= HAYMAKER_CHARGE_TIME;
	ChangeConsciousness(
		true, MaxConsciousness * (bHaymaker ? CONSCIOUSNESS_BONUS_HIT_HAYMAKER : CONSCIOUSNESS_BONUS_HIT_REGULAR));

	if (bFocusActive)
		SpendFocusOnPunch();
	else if (!bStrong)
		FinishAttackAfterHit(Action, NextAction, AttackDetail.StaminaInterp);
}

void APG2BoxerFight::SpendFocusOnPunch()
{
	if (!bFocusActive)
		return;
	ChangeFocus(false, 0.0f);
	MultiSetFocusState(false);
	if (!Opponent->bFocusActive)
		return;
	Opponent->MultiSetFocusState(false);
	if (FOCUS_CLEAN_ON_HIT != 0)
		Opponent->ChangeFocus(false, 0.0f);
}

void APG2BoxerFight::OnPunchBlocked(UPG2BoxerGloveHandle& Glove)
{
	if (CONSCIOUSNESS_MULTIPLICATION_BLOCK_BREAK == 1)
		ConsciousnessHitMultiplier = 0.0f;
	Opponent->ChangeSpecialMove(true, SPECIAL_MOVE_FROM_BLOCK);
	ChangeConsciousness(true, MaxConsciousness * CONSCIOUSNESS_BONUS_HIT_BLOCK);

	const bool bFreshJab = IsAttackJab(Action) && AttackDetail.StaminaInterp == 1.0f;
	FinishAction(GetFinishAttackDelayByBlock(AttackDetail.SpeedInterp) * (bFreshJab ? JAB_RECOVERY : 1.0f), 0.35f);
	PlayCameraShake(0.4f, HitCameraShake);

	if (BLOCK_BREAK_COMBO != 0)
		EndCombo();
	else if (ComboCounter > 0)
		GetWorldTimerManager().SetTimer(
			ComboTimer, this, &APG2BoxerFight::EndCombo, FMath::Max(TIME_TO_BREAK_COMBO_AFTER_BLOCK, 0.01f));
	Glove.SetMode(EPhysicsState::PS_Default);
	SpendFocusOnPunch();
}

void APG2BoxerFight::OnPunchParried(UPG2BoxerGloveHandle& Glove)
{
	const UPG2ControllerGameVisuals* Visuals = GetGameVisuals();
	if (CONSCIOUSNESS_MULTIPLICATION_PARRY_BREAK == 1)
		ConsciousnessHitMultiplier = 0.0f;
	ChangeConsciousness(true, MaxConsciousness * CONSCIOUSNESS_BONUS_HIT_BLOCK);
	PlayCameraShake(Visuals ? Visuals->GetGuardingCameraShakeMultiplier() : 0.4f, HitCameraShake);
	EndCombo();

	const bool bInTime = GetWorldTimerManager().IsTimerActive(Opponent->PerfectBlockTimer);
	if (bInTime || PARRY_AUTO_SLOMO != 0 || Opponent->bFocusActive)
	{
		const float Window = GetPerfectDodgeWindow();
		StartSlowMotion(PERFECT_DODGE_SLOMO_TARGET, Window, 0.05f, Opponent->BoxerIndex + ParrySlowMotion);
		RunTimer(Opponent->SlowMotionWindowTimer, 0.9f * Window);
	}

	MultiSetAttackBlendOut(0.4f, 0.0f);
	PlayParryReaction();
	AINotifyEvent(bInTime ? ETriggerAction::ETA_PerfectParry : ETriggerAction::ETA_Parry);
	Glove.SetMode(EPhysicsState::PS_Parry);
	if (!bFocusActive)
		return;
	Opponent->ChangeFocus(false, FMath::Min(Opponent->Focus + Focus, Opponent->TotalFocus));
	ChangeFocus(false, 0.0f);
	MultiSetFocusState(false);
}

void APG2BoxerFight::CloseAttackWindowAfterHit(EActionType Punch, UPG2BoxerGloveHandle& Glove)
{
	if (Punch == EActionType::AT_AttackSpecial)
		return;
	MultiDeactivateGloveParticleEffect(static_cast<uint8>(EParticleEffect::PE_HaymakerTrail));
	Glove.SetMode(EPhysicsState::PS_AfterHit);
	if (IsAttackUppercut(Punch) && IsAttackBody(Punch))
		return;
	if (Opponent->PerfectDodgeState != EPerfectDodge::PD_Active)
		Opponent->ClosePerfectDodge();
	Opponent->DodgesMade += Opponent->DodgeActive;
}

void APG2BoxerFight::FinishAttackAfterHit(EActionType Punch, EActionType Queued, float StaminaInterp)
{
	const bool bJab = IsAttackJab(Punch);
	if (StaminaInterp <= 0.5f)
		return FinishAction(GetFinishAttackDelayByStamina(StaminaInterp), 0.3f);
	if (IsAttackAction(Queued))
	{
		if (bJab)
			return FinishAction(0.1f, 0.2f);
		return IsAttackLeft(Queued) != IsAttackLeft(Punch) ? FinishAction(0.0f, 0.2f) : FinishAction(0.3f, 0.4f);
	}
	if (bJab)
		return FinishAction(0.1f, 0.3f);
	if (!IsKnockdownSpectatorAction(Action) || !IsKnockdownAction(Opponent->Action))
		FinishAction(0.3f, 0.4f);
}

void APG2BoxerFight::PlayParryReaction()
{
	Opponent->ServerAddHUDActionTextParry();
	Opponent->FightStatistic.AddEvent(this, EStatisticAction::ESA_Parry);

	const bool bLeft = IsAttackLeft(Action);
	EActionType Reaction = bLeft ? EActionType::AT_AttackParryHeadLeft : EActionType::AT_AttackParryHeadRight;
	if (IsAttackBody(Action))
		Reaction = bLeft ? EActionType::AT_AttackParryBodyLeft : EActionType::AT_AttackParryBodyRight;
	else if (IsAttackJab(Action) || IsAttackHook(Action))
		Reaction = bLeft ? EActionType::AT_AttackParryJabLeft : EActionType::AT_AttackParryJabRight;
	MultiSetAction(Reaction);
}

void APG2BoxerFight::SendKnockdownHit()
{
	const UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance();
	// The punch itself may have sent it already.
	if ((!Anim || Anim->bIsFalling) && !bKnockedDown)
		ServerSetKnockdownHit(KnockdownHitLocation, static_cast<uint8>(KnockdownSurfaceType), false, false);
}
