#pragma once

#include "World/Actor.h"
#include "Controller.generated.h"

class APawn;

/** The will that moves a pawn. */
UCLASS()
class AController : public AActor
{
	GENERATED_BODY()

public:
	APawn* GetPawn() const { return Pawn; }
	template <typename T>
	T* GetPawn() const
	{
		return Cast<T>(Pawn);
	}
	/** Takes over a pawn, which leaves its old controller. Null lets go. */
	void Possess(APawn* NewPawn);
	void UnPossess() { Possess(nullptr); }
	virtual void Destroyed() override;

protected:
	virtual void OnPossess(APawn* NewPawn) {}
	virtual void OnUnPossess() {}

private:
	UPROPERTY()
	APawn* Pawn;
};
