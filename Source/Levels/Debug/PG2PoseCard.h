#pragma once

#include "World/Actor.h"
#include "PG2PoseCard.generated.h"

/** Shows developers boxers in rows, each in a pose of his own. */
UCLASS()
class APG2PoseCard : public AActor
{
	GENERATED_BODY()

public:
	/** Of `Boxer.poses`. */
	UPROPERTY()
	TArray<FName> Poses;
	UPROPERTY()
	int32 Columns = 8;

	virtual void BeginPlay() override;

private:
	void AddBoxer(const FName& Pose, const FVector& Place);
};
