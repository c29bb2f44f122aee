#pragma once

#include "Core/Color.h"
#include "Core/Rotator.h"
#include "Object/ObjectMacros.h"
#include "MeshShape.generated.h"

UENUM()
enum class EMeshShape : uint8
{
	/** From one point to another, with a radius at each: limbs, heads, ropes. */
	Capsule,
	/** From corner to corner. */
	Box
};

/** A piece of what a mesh looks like. */
USTRUCT()
struct FMeshShape
{
	GENERATED_BODY()

	UPROPERTY()
	EMeshShape Kind = EMeshShape::Capsule;
	/** The bone that carries it; its points are seen from there. */
	UPROPERTY()
	FName Bone;
	UPROPERTY()
	FVector From;
	UPROPERTY()
	FVector To;
	UPROPERTY()
	float FromRadius = 1.0f;
	UPROPERTY()
	float ToRadius = 1.0f;
	/** The element of the mesh's materials that colours it. */
	UPROPERTY()
	int32 Material = 0;
	UPROPERTY()
	FLinearColor Color = FLinearColor::White;
	/** By the name of a morph target: how much thicker the shape is at its full weight; 0.2 is a fifth. */
	UPROPERTY()
	TMap<FName, float> Morphs;
};
