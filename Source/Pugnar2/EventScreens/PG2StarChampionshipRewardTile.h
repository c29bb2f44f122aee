#pragma once

#include "EventScreens/PG2StarChampionshipInfoTile.h"
#include "PG2StarChampionshipRewardTile.generated.h"

class UPG2Image;

/** What the round brings to whoever comes through, and the way to the leaderboard. */
UCLASS()
class UPG2StarChampionshipRewardTile : public UPG2StarChampionshipInfoTile
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Image* RewardImageRef;
	UPROPERTY() UPG2TextBlock* AmountTextBlockRef;
	UPROPERTY() UPG2Button* LeaderboarButton;
	// clang-format on

	virtual void RefreshTile() override;
	UFUNCTION()
	void OnLeaderboarButtonReleased();

protected:
	virtual void NativeOnInitialized() override;
};
