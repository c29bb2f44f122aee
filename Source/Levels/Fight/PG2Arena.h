#pragma once

#include "World/Actor.h"
#include "PG2Arena.generated.h"

class UStaticMesh;
class UStaticMeshComponent;

/**
 * The ring with the hall around it and its lights. The boxers stand at the actor's height. The people are an actor of
 * their own, which weak devices do without.
 */
UCLASS()
class APG2Arena : public AActor
{
	GENERATED_BODY()

public:
	APG2Arena();

	virtual void BeginPlay() override;
	/** Ropes right before the camera would hide the boxers. */
	virtual void Tick(float DeltaSeconds) override;

	/** Whose colours ring and hall have, as "Airport". */
	UPROPERTY(EditAnywhere)
	FString Place;

private:
	UPROPERTY()
	UStaticMeshComponent* Ring = nullptr;
	UPROPERTY()
	UStaticMeshComponent* Hall = nullptr;
	/** One for each side; the first one is in front. */
	UPROPERTY()
	TArray<UStaticMeshComponent*> Ropes;

	UStaticMeshComponent* AddThing(const TCHAR* Name);
	UStaticMesh* LoadThing(const TCHAR* Name) const;
};
