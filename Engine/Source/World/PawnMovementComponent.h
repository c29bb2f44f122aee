#pragma once

#include "World/MovementComponent.h"
#include "PawnMovementComponent.generated.h"

class APawn;

/** Moves a pawn as its controller wishes. */
UCLASS(Abstract)
class UPawnMovementComponent : public UMovementComponent
{
	GENERATED_BODY()

public:
	APawn* GetPawnOwner() const;
	FVector GetLastInputVector() const;
	/** The requests since the last time. */
	FVector ConsumeInputVector();
};
