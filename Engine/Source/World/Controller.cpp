#include "World/Controller.h"

#include "World/Pawn.h"

void AController::Possess(APawn* NewPawn)
{
	if (NewPawn == Pawn)
		return;

	if (Pawn)
	{
		APawn* Left = Pawn;
		Pawn = nullptr;
		Left->Controller = nullptr;
		OnUnPossess();
		Left->UnPossessed();
	}
	if (!NewPawn)
		return;

	if (NewPawn->Controller)
		NewPawn->Controller->UnPossess();
	Pawn = NewPawn;
	Pawn->Controller = this;
	Pawn->PossessedBy(this);
	OnPossess(Pawn);
}

void AController::Destroyed()
{
	UnPossess();
	Super::Destroyed();
}
