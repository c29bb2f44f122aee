#pragma once

#include "Core/Vector.h"
#include "Object/Object.h"
#include "World/PhysicalMaterial.h"
#include "PhysicsAsset.generated.h"

/** A capsule that a bone carries, for contact with other meshes. */
USTRUCT()
struct FPhysicsBody
{
	GENERATED_BODY()

	UPROPERTY()
	FName Bone;
	/** Seen from the bone. */
	UPROPERTY()
	FVector From;
	UPROPERTY()
	FVector To;
	UPROPERTY()
	float Radius = 5.0f;
	UPROPERTY()
	EPhysicalSurface Surface = SurfaceType_Default;
	/** Touches others; the rest is only touched. A glove. */
	UPROPERTY()
	bool bStrikes = false;
};

/** The bodies of a mesh. Comes from `Name.physics.json`, which has these properties. */
UCLASS()
class UPhysicsAsset : public UObject
{
	GENERATED_BODY()

public:
	UPROPERTY()
	TArray<FPhysicsBody> Bodies;
};
