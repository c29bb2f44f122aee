#pragma once

#include "CoreMinimal.h"
#include "PG2RewardedVideo.generated.h"

/** Whether the player has seen it to its end. */
DECLARE_DELEGATE_OneParam(FPG2OnVideoWatched, bool);

/** An advert that the player watches in exchange for something. */
UCLASS()
class UPG2RewardedVideo : public UObject
{
	GENERATED_BODY()

public:
	static bool IsAvailable();
	/** Answers in a later frame, also when there is none. */
	static void Show(const TCHAR* Placement, const FPG2OnVideoWatched& OnDone);

private:
	FPG2OnVideoWatched OnWatched;

	UFUNCTION()
	void OnRewarded(FString RewardName, int32 RewardAmount) { Finish(true); }
	UFUNCTION()
	void OnFailed(int32 ErrorCode) { Finish(false); }
	void Finish(bool bWatched);
};
