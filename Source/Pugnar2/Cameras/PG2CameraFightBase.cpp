#include "Cameras/PG2CameraFightBase.h"

#include "Boxer/PG2BoxerFight.h"
#include "Boxer/PG2BoxerFighterAnimInstance.h"
#include "Cameras/PG2CameraFight.h"
#include "Fight/PG2GameStateFight.h"
#include "Fight/PG2PlayerController.h"
#include "Fight/PG2Ring.h"
#include "FightTuning/FightFormulas.h"
#include "FightTuning/FightTuning.h"
#include "World/CameraComponent.h"

namespace
{
const FVector Slow(2.234f, 1.234f, 1.53f);
const FVector Fast(2.234f, 3.6f, 4.34f);

FVector Wobble(float& Clock, float DeltaTime, float Amplitude, const FVector& Speeds)
{
	Clock += DeltaTime;
	return FVector(FMath::Sin(Speeds.X * Clock), FMath::Sin(Speeds.Y * Clock), FMath::Cos(Speeds.Z * Clock))
		* Amplitude;
}
}

UPG2CameraFightBase::UPG2CameraFightBase()
{
	ActionSpring.Stiffness = -70.0f;
	ActionSpring.Damping = 0.0f;
	ActionSpring.FrictionStatic = 100.0f;
	ActionSpring.FrictionLinear = 20.0f;
}

void UPG2CameraFightBase::Activate()
{
	bSnap = true;
	IdleModifier.Reset();
}

void UPG2CameraFightBase::FocusOn(const FVector& Location)
{
	FocusTimer = 1.0f;
	FocusPoint = Location;
}

void UPG2CameraFightBase::UpdateCamera(float DeltaTime)
{
	const APG2PlayerController* Viewer = Camera ? Camera->GetViewer() : nullptr;
	const APG2BoxerFight* Player = Viewer ? Viewer->GetPawn<APG2BoxerFight>() : nullptr;
	if (!Player || !Player->Opponent)
		return;
	if (IsAttackAction(Player->Action) || IsAttackAction(Player->Opponent->Action))
		IdleModifier.Reset();
	IdleModifier.Tick(DeltaTime);
	FollowCombo(*Player, DeltaTime);
	UpdateView(*Player, *Player->Opponent, DeltaTime);
}

void UPG2CameraFightBase::FollowCombo(const APG2BoxerFight& Player, float DeltaTime)
{
	if (Player.ComboCounter != LastCombo)
	{
		LastCombo = Player.ComboCounter;
		// When a combo ends, he may do something else already.
		if (IsAttackAction(Player.Action))
			bTiltMirrored = IsAttackLeft(Player.Action);
		ComboFoV.Trigger(LastCombo, false);
		ComboLookAt.Trigger(LastCombo, false);
		ComboTilt.Trigger(LastCombo, bTiltMirrored);
	}
	ComboFoV.Tick(DeltaTime, false);
	ComboLookAt.Tick(DeltaTime, false);
	ComboTilt.Tick(DeltaTime, bTiltMirrored);
}

// --- What pushes the view

void UPG2CameraFightBase::PushByAction(const APG2BoxerFight& Boxer, float DeltaTime, float Scale, float Distance)
{
	const float Share = FMath::Clamp((Distance - MinDistance) / (MaxDistance - MinDistance), 0.0f, 1.0f);
	ActionSpring.Force = GetActionForce(Boxer, DeltaTime, Scale, Share) + ForceDistance * Share;
	if (Boxer.IsInEscapeState() || Boxer.IsStunned())
		ActionSpring.Force += Wobble(ConfusedTime, DeltaTime, ForceConfusedDeviation, Slow);
	else
		ConfusedTime = 0.0f;
	ActionSpring.Step(DeltaTime);
}

FVector UPG2CameraFightBase::GetActionForce(
	const APG2BoxerFight& Boxer, float DeltaTime, float Scale, float DistanceShare)
{
	const EActionType Action = Boxer.Action;
	if (Action == EActionType::AT_AttackSpecial)
	{
		// Back first, and forward with the blow.
		SpecialRamp = FMath::Min(SpecialRamp + 5.0f * DeltaTime, 1.0f);
		return ForceUppercut * (Scale * FMath::TruncToFloat(3.0f * SpecialRamp - 2.0f));
	}
	SpecialRamp = 0.0f;
	if (IsAttackAction(Action))
		return GetAttackForce(Boxer, Scale);
	if (IsHitAction(Action))
		return Wobble(WobbleTime, DeltaTime, ForceHitDeviation, Fast);
	if (IsClinchAction(Action))
		return ForceClinch + Wobble(WobbleTime, DeltaTime, ForceClinchDeviation, Slow);
	if (Action == EActionType::AT_Block || Action == EActionType::AT_ParryIdle)
		return FMath::Lerp(FMath::Lerp(ForceBlock, ForceBlockClose, 0.25f), ForceBlockDistance, DistanceShare);
	if (Action != EActionType::AT_ActionNone)
	{
		WobbleTime = 0.0f;
		return FVector::ZeroVector;
	}
	const FVector2D Lean = Boxer.GetDodgeDirection();
	return Wobble(WobbleTime, DeltaTime, ForceIdleDeviation, Slow)
		+ FVector(-Lean.Y * ForceDodge.X, Lean.X * ForceDodge.Y,
			FMath::Max(FMath::Abs(Lean.X), FMath::Abs(Lean.Y)) * ForceDodge.Z);
}

FVector UPG2CameraFightBase::GetAttackForce(const APG2BoxerFight& Boxer, float Scale) const
{
	const EHaymaker State = Boxer.Haymaker.State;
	const bool bCharging = State == EHaymaker::HS_Active || State == EHaymaker::HS_Charged;
	if (State == EHaymaker::HS_Pending
		|| (bCharging && Boxer.HaymakerChargeTime < HaymakerChargeCameraMove * HAYMAKER_CHARGE_TIME))
		return FVector::ZeroVector;

	FVector Force = IsAttackHook(Boxer.Action) ? ForceHook : IsAttackUppercut(Boxer.Action) ? ForceUppercut : ForceJab;
	if (AttackForceMirroring && IsAttackLeft(Boxer.Action))
		Force = FVector(-Force.X, -Force.Y, Force.Z * 0.5f);
	if (State == EHaymaker::HS_None)
		return Force * Scale;
	return Force * (Scale * (HaymakerForceScale + 1.0f) * GetHaymakerCharge(Boxer.HaymakerChargeTime));
}

// --- The view

void UPG2CameraFightBase::LiftOverRopes(FVector& Eye) const
{
	const APG2GameStateFight* Fight = GetGameStateFight(Camera);
	if (Fight && Fight->Ring)
		Eye.Z += FMath::Max(Fight->Ring->GetDistanceOutside(Eye), 0.0f) * RingCollisionScale;
}

FVector UPG2CameraFightBase::GetWalk(const APG2BoxerFight& Boxer)
{
	const UPG2BoxerFighterAnimInstance* Legs = Boxer.GetBoxerFightAnimInstance();
	if (!Legs)
		return FVector::ZeroVector;
	return FRotator(0.0f, Boxer.GetActorRotation().Yaw + Legs->WalkDirection, 0.0f).Vector() * Legs->WalkSpeed;
}

void UPG2CameraFightBase::SetOutput(const FVector& Location, FRotator Rotation, float DeltaTime)
{
	Rotation.Roll += ComboTilt.Value;
	Camera->CameraComponent->SetFieldOfView(BaseFoV + ComboFoV.Value);
	const float Way = std::exchange(bSnap, false) ? 1.0f : FMath::Clamp(SmoothSpeed * DeltaTime, SmoothMin, 1.0f);
	Camera->SetActorLocationAndRotation(FMath::Lerp(Camera->GetActorLocation(), Location, Way),
		FQuat::Slerp(Camera->GetActorRotation().Quaternion(), Rotation.Quaternion(), Way).Rotator());
}
