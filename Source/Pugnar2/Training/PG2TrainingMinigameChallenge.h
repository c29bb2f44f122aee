#pragma once

#include "CoreMinimal.h"
#include "PG2TrainingMinigameChallenge.generated.h"

/** What the career asks for in an exercise: so many points for the prize, and a star for each third of the way. */
UCLASS()
class UPG2TrainingMinigameChallenge : public UObject
{
	GENERATED_BODY()

public:
	static constexpr int32 StarCount = 3;

	static UPG2TrainingMinigameChallenge* Create(int32 NewTarget, const TArray<FString>& NewPrizes);

	int32 GetTarget() const { return Target; }
	/** Such as "Coins 50". */
	const TArray<FString>& GetPrizes() const { return Prizes; }
	/** From 0 to 1. */
	float GetProgress(int32 Score) const;

private:
	int32 Target = 0;
	TArray<FString> Prizes;
};
