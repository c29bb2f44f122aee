#pragma once

#include "World/Actor.h"
#include "TargetPoint.generated.h"

/** A place for others to go to. */
UCLASS()
class ATargetPoint : public AActor
{
	GENERATED_BODY()

public:
	ATargetPoint();
};
