#include "World/MovementComponent.h"

UMovementComponent::UMovementComponent()
{
	PrimaryComponentTick.bCanEverTick = true;
	PrimaryComponentTick.TickGroup = TG_Movement;
}

void UMovementComponent::StopMovementImmediately()
{
	Velocity = FVector::ZeroVector;
	UpdateComponentVelocity();
}

bool UMovementComponent::SafeMoveUpdatedComponent(
	const FVector& Delta, const FRotator& NewRotation, bool bSweep, FHitResult& OutHit)
{
	OutHit = FHitResult();
	if (!UpdatedComponent)
		return false;
	UpdatedComponent->SetWorldRotation(NewRotation);
	if (UPrimitiveComponent* Body = bSweep ? Cast<UPrimitiveComponent>(UpdatedComponent) : nullptr)
		return !Body->Sweep(Delta, OutHit);
	UpdatedComponent->SetWorldLocation(UpdatedComponent->GetComponentLocation() + Delta);
	return true;
}

float UMovementComponent::SlideAlongSurface(const FVector& Delta, float Time, const FVector& Normal, FHitResult& Hit)
{
	const FVector Along = (Delta - Normal * (Delta | Normal)) * Time;
	if (!UpdatedComponent || (Along | Delta) <= 0.0f)
		return 0.0f;
	SafeMoveUpdatedComponent(Along, UpdatedComponent->GetComponentRotation(), true, Hit);
	return Time * Hit.Time;
}

void UMovementComponent::UpdateComponentVelocity()
{
	if (UpdatedComponent)
		UpdatedComponent->ComponentVelocity = Velocity;
}
