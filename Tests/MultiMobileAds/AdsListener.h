#pragma once

#include "CoreMinimal.h"
#include "AdsListener.generated.h"

/** Notes what it hears of adverts. */
UCLASS()
class UAdsListener : public UObject
{
	GENERATED_BODY()

public:
	FString Events;

	UFUNCTION()
	void OnOpened() { Events += TEXT("opened "); }
	UFUNCTION()
	void OnRewarded(FString InRewardName, int32 InRewardAmount)
	{
		Events.Appendf(TEXT("%s %d "), *InRewardName, InRewardAmount);
	}
	UFUNCTION()
	void OnClosed() { Events += TEXT("closed "); }
	UFUNCTION()
	void OnFailed(int32 InErrorCode) { Events += TEXT("failed "); }
};
