#pragma once

#include "CoreMinimal.h"
#include "PG2CurrentFight.generated.h"

class UPG2PlayerProfile;

/** Who meets whom. */
USTRUCT(BlueprintType)
struct FCurrentFight
{
	GENERATED_BODY()

	UPROPERTY(BlueprintReadWrite)
	UPG2PlayerProfile* PlayerProfile = nullptr;
	UPROPERTY(BlueprintReadWrite)
	UPG2PlayerProfile* OpponentProfile = nullptr;
};
