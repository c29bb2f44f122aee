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

	void GrabComponentAtLocation(UPrimitiveComponent* Component, const FName& BoneName, const FVector& Location)
	{
		GrabbedComponent = Component;
		GrabbedBoneName = BoneName;
		SetTargetLocation(Location);
	}
	void ReleaseComponent()
	{
		GrabbedComponent = nullptr;
		GrabbedBoneName = NAME_None;
	}

	void SetTargetLocation(const FVector& Location) { TargetLocation = Location; }

protected:
	FVector TargetLocation;
};
