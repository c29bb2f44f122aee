#pragma once

#include "World/SceneComponent.h"
#include "PrimitiveComponent.generated.h"

struct FHitResult;

namespace ECollisionEnabled
{
enum Type : uint8
{
	NoCollision,
	QueryOnly,
	PhysicsOnly,
	QueryAndPhysics
};
}

/** The room that something takes up: an upright box whose vertical edges are rounded. */
struct FCollisionOutline
{
	FVector Center;
	float Yaw = 0.0f;
	/** Half the size of the box, without the rounding. */
	FVector Extent;
	float Radius = 0.0f;
};

/** A component that can be seen or touched. */
UCLASS(Abstract)
class UPrimitiveComponent : public USceneComponent
{
	GENERATED_BODY()

public:
	/** What the drawing adds to the size that it expects. */
	UPROPERTY()
	float BoundsScale = 1.0f;
	UPROPERTY()
	bool bUseAttachParentBound = false;

	ECollisionEnabled::Type GetCollisionEnabled() const { return CollisionEnabled; }
	void SetCollisionEnabled(ECollisionEnabled::Type NewCollision) { CollisionEnabled = NewCollision; }
	/** "NoCollision" and those that begin with "Overlap" let others through. */
	void SetCollisionProfileName(const FName& ProfileName);
	bool BlocksMovement() const { return CollisionEnabled != ECollisionEnabled::NoCollision && !bLetsThrough; }

	/** False for those that nobody can bump into. */
	virtual bool GetOutline(FCollisionOutline& OutOutline) const { return false; }

	/** Moves until something is in the way, and says what. Who stands in something already may leave it. */
	bool Sweep(const FVector& Delta, FHitResult& OutHit);

private:
	bool bLetsThrough = false;
	ECollisionEnabled::Type CollisionEnabled = ECollisionEnabled::QueryAndPhysics;
};
