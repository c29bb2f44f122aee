#include "World/Pawn.h"

#include "World/PawnMovementComponent.h"
#include "World/PlayerController.h"

bool APawn::IsPlayerControlled() const
{
	return Controller && Controller->IsA<APlayerController>();
}

void APawn::Destroyed()
{
	if (Controller)
		Controller->UnPossess();
	Super::Destroyed();
}

UPawnMovementComponent* APawn::GetMovementComponent() const
{
	return FindComponentByClass<UPawnMovementComponent>();
}

FVector APawn::ConsumeMovementInputVector()
{
	LastMovementInput = PendingMovementInput;
	PendingMovementInput = FVector::ZeroVector;
	return LastMovementInput;
}
