#pragma once

#include "World/Actor.h"
#include "Pawn.generated.h"

class AController;
class UInputComponent;
class UPawnMovementComponent;

/** An actor that a player or the computer can control. */
UCLASS()
class APawn : public AActor
{
	GENERATED_BODY()

public:
	AController* GetController() const { return Controller; }
	bool IsPlayerControlled() const;

	virtual void PossessedBy(AController* NewController) {}
	virtual void UnPossessed();
	virtual void Destroyed() override;

	/** Hears the player's keys and fingers. Null while somebody else controls the pawn. */
	UPROPERTY()
	UInputComponent* InputComponent;
	/** Makes it anew for the player who controls the pawn now. */
	void RestartInput();
	virtual UInputComponent* CreatePlayerInputComponent();
	virtual void SetupPlayerInputComponent(UInputComponent* Input) {}

	virtual UPawnMovementComponent* GetMovementComponent() const;
	/** Asks to be moved. The requests of a frame add up until the movement component takes them. */
	void AddMovementInput(const FVector& Direction, float Scale = 1.0f) { PendingMovementInput += Direction * Scale; }
	FVector GetPendingMovementInputVector() const { return PendingMovementInput; }
	/** What was taken last. */
	FVector GetLastMovementInputVector() const { return LastMovementInput; }
	FVector ConsumeMovementInputVector();

private:
	friend class AController;

	FVector PendingMovementInput;
	FVector LastMovementInput;

	UPROPERTY()
	AController* Controller;
};
