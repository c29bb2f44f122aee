#pragma once

#include "World/Actor.h"
#include "World/StaticMeshComponent.h"
#include "StaticMeshActor.generated.h"

/** A thing that stands in a level. Its "root" in the level file has the mesh. */
UCLASS()
class AStaticMeshActor : public AActor
{
	GENERATED_BODY()

public:
	AStaticMeshActor() { RootComponent = CreateDefaultSubobject<UStaticMeshComponent>(TEXT("StaticMeshComponent0")); }

	UStaticMeshComponent* GetStaticMeshComponent() const { return Cast<UStaticMeshComponent>(RootComponent); }
};
