#pragma once

#include "CoreMinimal.h"
#include "PG2BinaryObject.generated.h"

/** Carries a piece of data for a part of an opponent's mind. What it means is up to that. */
UCLASS()
class UPG2BinaryObject : public UObject
{
	GENERATED_BODY()

public:
	UPROPERTY(EditAnywhere)
	FString Name;
	UPROPERTY()
	FString Data;
};
