#pragma once

#include "World/ActorComponent.h"
#include "World/HitResult.h"
#include "MovementComponent.generated.h"

/** Moves another component, as a rule the root of its actor. */
UCLASS(Abstract)
class UMovementComponent : public UActorComponent
{
	GENERATED_BODY()

public:
	UMovementComponent();

	UPROPERTY()
	USceneComponent* UpdatedComponent;
	UPROPERTY()
	FVector Velocity;

	virtual void SetUpdatedComponent(USceneComponent* NewUpdatedComponent) { UpdatedComponent = NewUpdatedComponent; }
	virtual float GetMaxSpeed() const { return 0.0f; }
	void StopMovementImmediately();

	/** Turns and moves, and stops where something is in the way. True when nothing was. */
	bool SafeMoveUpdatedComponent(const FVector& Delta, const FRotator& NewRotation, bool bSweep, FHitResult& OutHit);
	/** Goes the rest of a stopped move along what was hit. Returns the share that it went. */
	float SlideAlongSurface(const FVector& Delta, float Time, const FVector& Normal, FHitResult& Hit);
	virtual void HandleImpact(const FHitResult& Hit, float TimeSlice = 0.0f, const FVector& MoveDelta = FVector()) {}
	/** Lets the others know how fast it goes. */
	void UpdateComponentVelocity();
};
