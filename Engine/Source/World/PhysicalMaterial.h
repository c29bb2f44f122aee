#pragma once

#include "Object/Object.h"
#include "PhysicalMaterial.generated.h"

/** What a surface is made of. The game gives the numbers a meaning. */
UENUM()
enum EPhysicalSurface : uint8
{
	SurfaceType_Default,
	SurfaceType1,
	SurfaceType2,
	SurfaceType3,
	SurfaceType4
};

UCLASS()
class UPhysicalMaterial : public UObject
{
	GENERATED_BODY()

public:
	UPROPERTY()
	EPhysicalSurface SurfaceType = SurfaceType_Default;

	/** The one for this surface. It lives as long as the program. */
	static UPhysicalMaterial* Get(EPhysicalSurface Surface);
};
