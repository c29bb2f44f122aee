/*
 * Nudges a boxer around his opponent through movement input instead of setting his position. Tick
 * integrates Force into Velocity and Velocity into Target, and Follow turns the offset from boxer
 * to Target into input. Force is renewed only in Decide, about twice a second, from noise, fight
 * balances, distance and ropes, and stays in effect between decisions. Attack and hit events shift
 * the balances, which reach Force at the next decision.
 */
#include "Boxer/PG2BoxerFightSteering.h"

#include "Boxer/PG2BoxerFight.h"
#include "Fight/PG2GameStateFight.h"
#include "Fight/PG2PawnMovementComponent.h"
#include "Fight/PG2Ring.h"
#include "FightTuning/FightTuning.h"
#include "Shared/PG2Utils.h"

/** Seconds from one decision to the next. */
static constexpr float DecisionTime = 0.5f;
static constexpr float LongestFrame = 1.0f / 30.0f;

void UPG2BoxerFightSteering::SetBoxer(APG2BoxerFight* NewBoxer)
{
	Boxer = NewBoxer;
	ResetCorrection(true);
}

void UPG2BoxerFightSteering::ResetCorrection(bool bAtRest)
{
	const FVector Place = Boxer ? Boxer->GetActorLocation() : FVector::ZeroVector;
	// Must be worked out before Target is overwritten. Half the offset, reversed, becomes the
	// velocity: a Target 10 units ahead leaves 5 units per second backwards.
	Velocity = bAtRest ? FVector::ZeroVector : (Target - Place) * -0.5f;
	Target = Place;
}

void UPG2BoxerFightSteering::OnAttackMissed()
{
	MissTimer = MissAttackTime;
	ResetCorrection(true);
}

void UPG2BoxerFightSteering::OnAttackStarted(EActionType Action)
{
	// The balance runs from -1 for defense to 1 for attack, so an attack started at -1 only lifts
	// it to -0.2.
	if (IsAttackAction(Action))
		AttackBalance = FMath::Min(AttackBalance + 0.8f, 1.0f);
}

void UPG2BoxerFightSteering::OnHitTaken(EActionType Action)
{
	AttackBalance = FMath::Max(AttackBalance - 0.8f, -1.0f);
	// SideBalance has no limit here: from zero, two left hooks before the next decision make -2.
	if (IsAttackHook(Action))
		SideBalance += IsAttackLeft(Action) ? -1.0f : 1.0f;
}

bool UPG2BoxerFightSteering::IsChargingHaymaker() const
{
	constexpr float LongestPunch = 0.1f;
	return Boxer && Boxer->HaymakerChargeTime > LongestPunch;
}

bool UPG2BoxerFightSteering::CanSteer() const
{
	return Enabled && Boxer->Opponent && !IsFullBodyAction(Boxer->Action)
		&& Boxer->Movement != EMovementType::MT_DodgeJump && !Boxer->IsDodgeInputAbove(0.5f)
		&& Boxer->Action != EActionType::AT_StunExit;
}

void UPG2BoxerFightSteering::Tick(float DeltaTime)
{
	if (!Boxer)
		return;
	// Whoever walks by himself isn't led anywhere else, nor back.
	if (!Boxer->PG2MovementComponent->PendingMoveInput.IsZero())
	{
		ResetCorrection(true);
		CorrectionTimer = 0.0f;
		return;
	}
	if (!CanSteer())
	{
		ResetCorrection(false);
		return;
	}

	// A long frame counts as 1/30 s, so a hitch can't throw Target far ahead.
	const float Time = FMath::Min(DeltaTime, LongestFrame);
	Decide(Time);
	// With its factor capped at 1, damping can at most cancel the old velocity, not reverse it.
	Velocity += Force * Time - Velocity * FMath::Min(Time * VelocityDamping, 1.0f);
	Velocity.Z = 0.0f;
	Velocity = Velocity.GetClampedToMaxSize(MaxVelocityLength);
	Target += Velocity * Time;
	Follow(Time);
}

void UPG2BoxerFightSteering::Follow(float DeltaTime)
{
	const FVector Place = Boxer->GetActorLocation();
	FVector Offset = Target - Place;
	// A large enough offset restarts the timer, so input goes on for a while after the offset has
	// shrunk again. Target is also pulled back within reach, or it would run away from a boxer who
	// can't follow.
	if (Offset.Size() > MinCorrectionDistance)
	{
		Offset = Offset.GetClampedToMaxSize(MaxCorrectionDistance);
		Target = Place + Offset;
		CorrectionTimer = FullCorrectionTime;
	}
	if (CorrectionTimer <= 0.0f)
		return;
	CorrectionTimer -= DeltaTime;
	Boxer->AddMovementInput(Offset);
}

FVector2D UPG2BoxerFightSteering::GetNoise()
{
	const float Phase = NoisePhase;
	const float Index = static_cast<float>(Boxer->BoxerIndex);
	NoisePhase += 0.5f * Index;
	if (NoisePhase > 100.0f)
		NoisePhase -= 100.0f;
	// Only one of the two presses and gives way by chance, or they would do it together.
	return FVector2D(RandomFrontForce * Index * (FMath::Sin(1.5f * Phase) + FMath::Cos(0.726f * Phase)),
		RandomSideForce * (FMath::Sin(0.8f * Phase + 2.32f * Index) + FMath::Cos(2.1f * Phase - 3.14f * Index)));
}

void UPG2BoxerFightSteering::Decide(float DeltaTime)
{
	DecisionTimer += DeltaTime;
	// Only staggers the boxers: from a zero timer, index 0 first decides after 0.625 s and index 1
	// after 0.75 s, then both every 0.5 s, as just DecisionTime is subtracted.
	if (DecisionTimer <= DecisionTime + 0.25f * DecisionTime * static_cast<float>(Boxer->BoxerIndex + 1))
		return;
	DecisionTimer -= DecisionTime;
	if (MissTimer > 0.0f)
		MissTimer -= DecisionTime;
	const FVector2D Noise = GetNoise();
	const FVector2D Balance = PG2Utils::StepTowards(
		FVector2D(AttackBalance, SideBalance), FVector2D(), AttackDefenseBurnSpeed * DecisionTime);
	AttackBalance = Balance.X;
	SideBalance = Balance.Y;

	const float Strength = FMath::Abs(AttackBalance);
	const float Drive = FMath::Square(AttackBalance) * (AttackBalance > 0.0f ? AttackForce : DefenseForce);
	// Blends from noise to drive: at a balance of 0.8 this gives 0.2 * Noise.X + 0.512 *
	// AttackForce.
	float Forward = Noise.X + Strength * (Drive - Noise.X);
	float Side = Noise.Y + SideBalance * AttackSideForce;

	const UPG2BoxerFightSteering* Other = Boxer->Opponent->Steering;
	const FVector OpponentTarget = Other ? Other->GetTarget() : Boxer->Opponent->GetActorLocation();
	Forward += (FVector::Dist(Target, OpponentTarget) - DistanceToOponnent)
		* (IsAttackAction(Boxer->Action) ? DistanceAttackForce : DistanceNormalForce);
	if (Boxer->IsBlocking(0.5f))
	{
		Forward += BlockEscapeForce * BlockEscapeDirection.X;
		Side += BlockEscapeForce * BlockEscapeDirection.Y;
	}
	else if (Boxer->bEscapeState)
	{
		Forward -= BlockEscapeForce;
	}

	// Has to come before Force is put together, because it also changes Side by reference.
	const FVector Push = GetRopePush(OpponentTarget, Side);
	if (BLOCK_SHORTING_DISTANCE == 0 && Boxer->Action == EActionType::AT_Block)
		Forward = FMath::Min(Forward, 0.0f);
	Force = Boxer->GetActorForwardVector() * Forward + Push;
	if (MissTimer <= 0.0f)
		Force += Boxer->GetActorRightVector() * Side;
}

FVector UPG2BoxerFightSteering::GetRopePush(const FVector& OpponentTarget, float& SideForce) const
{
	const APG2GameStateFight* Fight = GetGameStateFight(Boxer);
	if (!Fight || !Fight->Ring || MissTimer > 0.0f)
		return FVector::ZeroVector;

	const FVector Center = Fight->Ring->GetActorLocation();
	const FVector Right = Boxer->GetActorRightVector();
	const float Distance = FVector::Dist2D(Target, Center);
	const float OpponentSide = Right | (OpponentTarget - Center);
	// True once Distance exceeds 0.3 * MaxDistanceToLines, well before the push below sets in.
	if (Distance - MaxDistanceToLines > -0.7f * MaxDistanceToLines)
		SideForce -= OpponentSide * StrafeToRingForce;
	if (Distance <= MaxDistanceToLines)
		return FVector::ZeroVector;

	// Dividing by Distance cancels the length of the vector to the center: at 350 with a limit of
	// 300, the inward pull is 50 * LinesToRingForce.
	const float Strength = (Distance - MaxDistanceToLines) * LinesToRingForce / Distance;
	FVector Push = Right * (OpponentSide * Strength);
	if (BLOCK_SHORTING_DISTANCE != 0 || Boxer->Action != EActionType::AT_Block)
		Push += FVector(Center.X - Target.X, Center.Y - Target.Y, 0.0f) * Strength;
	return Push;
}
