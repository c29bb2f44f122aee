#pragma once

#include "World/PrimitiveComponent.h"
#include "PhysicsHandleComponent.generated.h"

/** Holds a body of another component and knows where it wants it. Nothing here is simulated: it only remembers. */
UCLASS()
class UPhysicsHandleComponent : public UActorComponent
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPrimitiveComponent* GrabbedComponent;
	FName GrabbedBoneName;

	void GrabComponentAtLocationWithRotation(
		UPrimitiveComponent* Component, const FName& BoneName, const FVector& Location, const FRotator& Rotation)
	{
		GrabbedComponent = Component;
		GrabbedBoneName = BoneName;
		SetTargetLocationAndRotation(Location, Rotation);
	}
	void ReleaseComponent()
	{
		GrabbedComponent = nullptr;
		GrabbedBoneName = NAME_None;
	}

	void SetTargetLocationAndRotation(const FVector& Location, const FRotator& Rotation)
	{
		TargetLocation = Location;
		TargetRotation = Rotation;
	}
	void GetTargetLocationAndRotation(FVector& OutLocation, FRotator& OutRotation) const
	{
		OutLocation = TargetLocation;
		OutRotation = TargetRotation;
	}

protected:
	FVector TargetLocation;
	FRotator TargetRotation;
};
