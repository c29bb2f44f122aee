#include "World/Pawn.h"

#include "World/InputComponent.h"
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

void APawn::UnPossessed()
{
	if (InputComponent)
		InputComponent->DestroyComponent();
	InputComponent = nullptr;
}

UInputComponent* APawn::CreatePlayerInputComponent()
{
	return NewObject<UInputComponent>(this);
}

void APawn::RestartInput()
{
	if (InputComponent)
		InputComponent->DestroyComponent();
	InputComponent = CreatePlayerInputComponent();
	if (!InputComponent)
		return;
	InputComponent->RegisterComponent();
	SetupPlayerInputComponent(InputComponent);
}
