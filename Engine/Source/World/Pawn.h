#pragma once

#include "World/Actor.h"
#include "Pawn.generated.h"

class AController;

/** An actor that a player or the computer can control. */
UCLASS()
class APawn : public AActor
{
	GENERATED_BODY()

public:
	AController* GetController() const { return Controller; }
	bool IsPlayerControlled() const;

	virtual void PossessedBy(AController* NewController) {}
	virtual void UnPossessed() {}
	virtual void Destroyed() override;

private:
	friend class AController;

	UPROPERTY()
	AController* Controller;
};
