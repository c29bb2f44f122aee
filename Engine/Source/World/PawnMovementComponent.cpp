#include "World/PawnMovementComponent.h"

#include "World/Pawn.h"

APawn* UPawnMovementComponent::GetPawnOwner() const
{
	return Cast<APawn>(GetOwner());
}

FVector UPawnMovementComponent::GetLastInputVector() const
{
	const APawn* Pawn = GetPawnOwner();
	return Pawn ? Pawn->GetLastMovementInputVector() : FVector();
}

FVector UPawnMovementComponent::ConsumeInputVector()
{
	APawn* Pawn = GetPawnOwner();
	return Pawn ? Pawn->ConsumeMovementInputVector() : FVector();
}
