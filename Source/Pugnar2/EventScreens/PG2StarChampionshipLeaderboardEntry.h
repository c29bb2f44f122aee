#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2StarChampionshipLeaderboardEntry.generated.h"

class UHorizontalBox;
class UPG2ControlPlayerAvatarWidget;
class UPG2Image;
class UPG2TextBlock;
struct FPG2Standing;

/** One place of the star championship, and what it will bring. A tap on it leads to the player's profile. */
UCLASS()
class UPG2StarChampionshipLeaderboardEntry : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* ScoreTextBox;
	UPROPERTY() UPG2TextBlock* PositionTextBox;
	UPROPERTY() UPG2TextBlock* PlayerNameTextBox;
	UPROPERTY() UPG2ControlPlayerAvatarWidget* PlayerAvatar;
	UPROPERTY() UPG2Image* BackgroundRef;
	UPROPERTY() UHorizontalBox* RewardsHoriozntalBox;
	UPROPERTY() UPG2Button* ButtonRef;
	// clang-format on

	void SetEntry(const FPG2Standing& Standing);
	UFUNCTION()
	void OnButtonReleased();

private:
	int32 PlayerId = 0;

	void AddReward(const FString& Reward);
};
