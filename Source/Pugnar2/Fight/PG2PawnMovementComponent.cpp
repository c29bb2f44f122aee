#include "Fight/PG2PawnMovementComponent.h"

#include "Animation/AnimInstance.h"
#include "Animation/SkeletalMeshComponent.h"
#include "Fight/PG2GameStateFight.h"
#include "Fight/PG2Pawn.h"
#include "Fight/PG2Ring.h"

/** Less than this of a wish to go somewhere counts as none. */
static constexpr float LeastMoveInput = 0.25f;
/** Seconds from one step of a double move to the next. */
static constexpr float DoubleMoveTime = 0.3f;
/** Seconds without a word from a guest after which he stands still. */
static constexpr float LongestGuestSilence = 0.25f;
static constexpr float MaxExtraMotion = 1000.0f;
static constexpr float LeastMove = 0.000001f;

void UPG2PawnMovementComponent::TickComponent(float DeltaTime)
{
	Super::TickComponent(DeltaTime);
	APG2Pawn* Pawn = Cast<APG2Pawn>(GetPawnOwner());
	if (!Pawn || !UpdatedComponent || DeltaTime <= 0.0f)
		return;
	FollowGuest(*Pawn, DeltaTime);
	DetectDoubleMove();
	ApplyInput(DeltaTime);
	ApplyRootMotion(*Pawn, DeltaTime);
	Move(TakeMoveDelta(DeltaTime));
	ApplyCorrection(DeltaTime);
	StayInTheRing();
	UpdateComponentVelocity();
}

void UPG2PawnMovementComponent::StayInTheRing()
{
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	// Whoever dashed as the bell rang is still on his way.
	if (!Fight || Fight->FightState < EFightState::FS_Fight || !Fight->GetRing())
		return;
	const FVector Place = UpdatedComponent->GetComponentLocation();
	if (!Fight->GetRing()->IsPointInside(Place))
		UpdatedComponent->SetWorldLocation(Fight->GetRing()->GetNearestPointInside(Place));
}

void UPG2PawnMovementComponent::ResetRootMotionTracking()
{
	AccumulatedRootMotion = FVector::ZeroVector;
	AccumulatedRootRotation = FQuat::Identity;
	TrackingStartLocation = GetOwner()->GetActorLocation();
}

void UPG2PawnMovementComponent::FollowGuest(APG2Pawn& Pawn, float DeltaTime)
{
	if (std::exchange(bGuestSpoke, false))
	{
		// Several of his frames may have come together.
		GuestMoveInput = PendingMoveInput.GetClampedToMaxSize(1.0f);
		GuestSilence = 0.0f;
		return;
	}
	GuestSilence += DeltaTime;
	if (GuestSilence > LongestGuestSilence || !Pawn.IsMovementEnabled())
		return;
	PendingMoveInput += GuestMoveInput;
	Pawn.AddMovementInput(GuestMoveInput);
}

void UPG2PawnMovementComponent::DetectDoubleMove()
{
	const bool bMoves = PendingMoveInput.Size() > LeastMoveInput;
	switch (DoubleMoveState)
	{
	case EDoubleMove::Idle:
		if (bMoves && GetLastInputVector().Size() <= LeastMoveInput)
			WaitForDoubleMove(EDoubleMove::Moving);
		break;
	case EDoubleMove::Moving:
		if (!bMoves)
			WaitForDoubleMove(EDoubleMove::Stopped);
		break;
	case EDoubleMove::Stopped:
		if (!bMoves)
			break;
		DoubleMoveState = EDoubleMove::Idle;
		GetOwner()->GetWorldTimerManager().ClearTimer(DoubleMoveTimer);
		OnDoubleMove.Broadcast();
		break;
	}
	// Whoever listens asks where he wants to go.
	PendingMoveInput = FVector::ZeroVector;
}

void UPG2PawnMovementComponent::WaitForDoubleMove(EDoubleMove NewState)
{
	DoubleMoveState = NewState;
	const FTimerDelegate GiveUp =
		FTimerDelegate::CreateWeakLambda(this, [this] { DoubleMoveState = EDoubleMove::Idle; });
	GetOwner()->GetWorldTimerManager().SetTimer(DoubleMoveTimer, GiveUp, DoubleMoveTime, false);
}

FVector UPG2PawnMovementComponent::TakeInput()
{
	FVector Input = ConsumeInputVector();
	// In a fight nobody walks between the rounds.
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	if (Fight && !Fight->IsRoundInProgress())
		return FVector::ZeroVector;
	const float Length = Input.Size2D();
	if (Length > 1.0f)
		Input = FVector(Input.X / Length, Input.Y / Length, Input.Z);
	return Input;
}

void UPG2PawnMovementComponent::ApplyInput(float DeltaTime)
{
	const FVector Input = TakeInput();
	const FVector Direction = Input.GetSafeNormal();
	bMovingForward = (Direction | UpdatedComponent->GetForwardVector()) > 0.5f;

	const float Wanted = Input.Size() * GetMaxSpeed();
	if (Input.IsZero())
	{
		Velocity = Velocity.GetSafeNormal() * FMath::Max(Velocity.Size() - Deceleration * DeltaTime, 0.0f);
	}
	else
	{
		TurnVelocity(Direction, VelocityRotationSpeed * DeltaTime);
		if (Wanted >= KINDA_SMALL_NUMBER)
			Velocity = (Velocity + Input * Acceleration * DeltaTime).GetClampedToMaxSize(Wanted);
	}
	Velocity.Z = 0.0f;
}

void UPG2PawnMovementComponent::TurnVelocity(const FVector& Direction, float MaxDegrees)
{
	if (Velocity.IsNearlyZero())
		return;
	const float Turn = FMath::FindDeltaAngleDegrees(Velocity.Rotation().Yaw, Direction.Rotation().Yaw);
	Velocity = Velocity.RotateAngleAxis(FMath::Clamp(Turn, -MaxDegrees, MaxDegrees), FVector::UpVector);
}

void UPG2PawnMovementComponent::ApplyRootMotion(APG2Pawn& Pawn, float DeltaTime)
{
	if (Pawn.bIgnoreRootMotion)
		return;
	bHadRootMotion = false;
	if (!Pawn.IsPlayingRootMotion())
		return;

	RootMotionParams.Accumulate(Pawn.Mesh->GetAnimInstance()->ConsumeExtractedRootMotion());
	bHadRootMotion = RootMotionParams.bHasRootMotion;
	if (bHadRootMotion)
	{
		const FTransform& Motion = RootMotionParams.GetRootMotionTransform();
		const FRotator Rotation = (UpdatedComponent->GetComponentRotation() + Motion.Rotator()).GetNormalized();
		FHitResult Hit;
		SafeMoveUpdatedComponent(FVector(), Rotation, true, Hit);
		const FVector Way = Pawn.Mesh->GetComponentTransform().TransformVector(Motion.GetTranslation());
		AccumulatedRootMotion += Way;
		AccumulatedRootRotation = Motion.GetRotation() * AccumulatedRootRotation;
		Velocity = Way / DeltaTime;
		RootMotionParams.Clear();
	}
	ApplyExtraMotion(Pawn, DeltaTime);
}

void UPG2PawnMovementComponent::ApplyExtraMotion(APG2Pawn& Pawn, float DeltaTime)
{
	FTransform Motion;
	float Weight = 0.0f;
	if (!Pawn.GetExtraMotion(DeltaTime, Motion, Weight))
		return;
	const FVector Way = Motion.GetTranslation().GetClampedToMaxSize(MaxExtraMotion);
	const float Share = FMath::Min(2.0f * Weight, 0.5f);
	Velocity = Velocity * 0.3f + Way / DeltaTime * Share;
	Velocity.Z = 0.0f;
}

FVector UPG2PawnMovementComponent::TakeMoveDelta(float DeltaTime)
{
	const FVector Displacement = PendingDisplacement;
	PendingDisplacement = FVector::ZeroVector;
	if (MoveMode == EPG2MoveMode::Velocity)
		return Velocity * DeltaTime;
	const FVector Own = MoveMode == EPG2MoveMode::Both ? Velocity : FVector();
	Velocity = Own + Displacement / DeltaTime;
	return Own * DeltaTime + Displacement;
}

void UPG2PawnMovementComponent::ApplyCorrection(float DeltaTime)
{
	constexpr float CorrectionSpeed = 6.0f;
	constexpr float LongestGlide = 150.0f;
	if (WayLeft.IsZero() && TurnLeft.IsNearlyZero())
		return;
	const float Share = WayLeft.Size() > LongestGlide ? 1.0f : FMath::Min(CorrectionSpeed * DeltaTime, 1.0f);
	const FVector Way = WayLeft * Share;
	const FRotator Turn = TurnLeft * Share;
	WayLeft -= Way;
	TurnLeft = TurnLeft - Turn;
	UpdatedComponent->SetWorldLocation(UpdatedComponent->GetComponentLocation() + Way);
	UpdatedComponent->SetWorldRotation(UpdatedComponent->GetComponentRotation() + Turn);
}

void UPG2PawnMovementComponent::Move(const FVector& Delta)
{
	if (Delta.IsNearlyZero(LeastMove))
		return;
	FHitResult Hit;
	if (SafeMoveUpdatedComponent(Delta, UpdatedComponent->GetComponentRotation(), true, Hit))
		return;
	HandleImpact(Hit, 0.0f, Delta);
	SlideAlongSurface(Delta, 1.0f - Hit.Time, Hit.Normal, Hit);
}
