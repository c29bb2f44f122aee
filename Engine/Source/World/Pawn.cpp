#include "World/Pawn.h"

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
