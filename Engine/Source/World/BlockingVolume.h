#pragma once

#include "World/Actor.h"
#include "World/BoxComponent.h"
#include "BlockingVolume.generated.h"

/** A wall that nobody sees. Its "root" in the level file has the extent. */
UCLASS()
class ABlockingVolume : public AActor
{
	GENERATED_BODY()

public:
	ABlockingVolume() { RootComponent = CreateDefaultSubobject<UBoxComponent>(TEXT("Box")); }
};
