#pragma once

#include "Animation/SkeletalMeshComponent.h"
#include "World/Actor.h"
#include "SkeletalMeshActor.generated.h"

/** A thing with bones that stands in a level. Its "root" in the level file has the mesh. */
UCLASS()
class ASkeletalMeshActor : public AActor
{
	GENERATED_BODY()

public:
	ASkeletalMeshActor()
	{
		RootComponent = CreateDefaultSubobject<USkeletalMeshComponent>(TEXT("SkeletalMeshComponent0"));
	}

	USkeletalMeshComponent* GetSkeletalMeshComponent() const { return Cast<USkeletalMeshComponent>(RootComponent); }
};
