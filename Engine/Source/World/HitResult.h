#pragma once

#include "Core/Vector.h"
#include "Object/WeakObjectPtr.h"
#include "World/Actor.h"
#include "World/PhysicalMaterial.h"
#include "World/PrimitiveComponent.h"

/** Where something met something else. */
struct FHitResult
{
	bool bBlockingHit = false;
	/** How much of the way was free: 0 to 1. */
	float Time = 1.0f;
	/** Where the moved component stood then. */
	FVector Location;
	FVector ImpactPoint;
	/** Away from what was hit. */
	FVector Normal;
	FName BoneName;
	TWeakObjectPtr<AActor> Actor;
	TWeakObjectPtr<UPrimitiveComponent> Component;
	TWeakObjectPtr<UPhysicalMaterial> PhysMaterial;

	AActor* GetActor() const { return Actor.Get(); }
	UPrimitiveComponent* GetComponent() const { return Component.Get(); }
};
