#pragma once

#include "Animation/RootMotion.h"
#include "World/PawnMovementComponent.h"
#include "World/TimerManager.h"
#include "PG2PawnMovementComponent.generated.h"

class APG2Pawn;

/** What moves a pawn. */
UENUM()
enum class EPG2MoveMode : uint8
{
	/** His own speed. */
	Velocity,
	/** An animation that says how far he goes. */
	Displacement,
	Both
};

/**
 * Walks a pawn: slowly into another direction, quickly to a stop, and with his animations where they move him. Notices
 * when somebody goes, stops and goes again within a moment.
 */
UCLASS()
class UPG2PawnMovementComponent : public UPawnMovementComponent
{
	GENERATED_BODY()

public:
	/** Centimetres a second, and how much that may change in one. */
	UPROPERTY(EditAnywhere)
	float MaxSpeed = 100.0f;
	UPROPERTY(EditAnywhere)
	float Acceleration = 200.0f;
	UPROPERTY(EditAnywhere)
	float Deceleration = 400.0f;
	/** Degrees a second. */
	UPROPERTY(EditAnywhere)
	float VelocityRotationSpeed = 180.0f;
	UPROPERTY()
	FRootMotionMovementParams RootMotionParams;

	EPG2MoveMode MoveMode = EPG2MoveMode::Velocity;
	FSimpleMulticastDelegate OnDoubleMove;
	/** What was asked for since the last frame. */
	FVector PendingMoveInput;
	/** It was a guest who asked. */
	bool bGuestSpoke = false;
	float SpeedMultiplier = 1.0f;
	/** He wants to go where he looks. */
	bool bMovingForward = false;
	/** Where an animation's curve takes him in the next frame. */
	FVector PendingDisplacement;

	/** Of animations, since the last reset. */
	FVector GetAccumulatedRootMotion() const { return AccumulatedRootMotion; }
	void ResetRootMotionTracking();

	/** So far from here he should be. He gets there within a moment. */
	void CorrectPlace(const FVector& Way, const FRotator& Turn)
	{
		WayLeft = Way;
		TurnLeft = Turn;
	}

	virtual float GetMaxSpeed() const override { return MaxSpeed * SpeedMultiplier; }
	virtual void TickComponent(float DeltaTime) override;

private:
	enum class EDoubleMove
	{
		Idle,
		Moving,
		Stopped
	};

	EDoubleMove DoubleMoveState = EDoubleMove::Idle;
	FTimerHandle DoubleMoveTimer;
	FVector AccumulatedRootMotion;
	FQuat AccumulatedRootRotation;
	FVector TrackingStartLocation;
	bool bHadRootMotion = false;
	FVector WayLeft;
	FRotator TurnLeft;
	FVector GuestMoveInput;
	float GuestSilence = 0.0f;

	/** His wishes come with his packets. In a frame without one he goes on as before. */
	void FollowGuest(APG2Pawn& Pawn, float DeltaTime);
	void DetectDoubleMove();
	void WaitForDoubleMove(EDoubleMove NewState);
	void ApplyInput(float DeltaTime);
	FVector TakeInput();
	void TurnVelocity(const FVector& Direction, float MaxDegrees);
	void ApplyRootMotion(APG2Pawn& Pawn, float DeltaTime);
	void ApplyExtraMotion(APG2Pawn& Pawn, float DeltaTime);
	FVector TakeMoveDelta(float DeltaTime);
	void Move(const FVector& Delta);
	void ApplyCorrection(float DeltaTime);
	/** Jumps, throws and what another machine says can lead over the ropes. */
	void StayInTheRing();
};
