#include "Training/PG2TrainingMinigameChallenge.h"

UPG2TrainingMinigameChallenge* UPG2TrainingMinigameChallenge::Create(int32 NewTarget, const TArray<FString>& NewPrizes)
{
	UPG2TrainingMinigameChallenge* Challenge = NewObject<UPG2TrainingMinigameChallenge>();
	Challenge->Target = FMath::Max(NewTarget, 1);
	Challenge->Prizes = NewPrizes;
	return Challenge;
}

float UPG2TrainingMinigameChallenge::GetProgress(int32 Score) const
{
	return FMath::Clamp(static_cast<float>(Score) / static_cast<float>(Target), 0.0f, 1.0f);
}
