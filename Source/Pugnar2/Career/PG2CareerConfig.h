#pragma once

#include "RemoteConfig/PG2ConfigRow.h"
#include "PG2CareerConfig.generated.h"

/** What the main fight button does. */
enum class EFightButtonMode : uint8
{
	Career,
	EventsChoice,
	LastUnfinishedStage
};

/** What the career pays, and what the hub shows of it. A row of "CareerConfig". */
USTRUCT()
struct FCareerConfig
{
	GENERATED_BODY()

	/** By chapter. */
	TArray<int32> ExpChapterBase;
	/** Percent, for the first win over an opponent, the second one and so on. */
	TArray<int32> ExpMultiplier;
	TArray<int32> ExpMultiplierPVP;
	EFightButtonMode FightButton = EFightButtonMode::Career;

	// Coins, and how many more there are for each level of the player.
	// clang-format off
	UPROPERTY() int32 RewardBase = 0;
	UPROPERTY() int32 RewardBaseInc = 0;
	UPROPERTY() int32 RewardWinBase = 0;
	UPROPERTY() int32 RewardWinBaseInc = 0;
	UPROPERTY() int32 RewardWinByKOBase = 0;
	UPROPERTY() int32 RewardWinByKOBaseInc = 0;

	// Percent.
	UPROPERTY() int32 TutorialBaseExpMultiplier = 100;
	UPROPERTY() int32 TutorialBaseRewardMultiplier = 100;
	UPROPERTY() int32 TournamentBaseRewardMultiplier = 100;

	UPROPERTY() FString MainHubDeepLink = TEXT("off");
	UPROPERTY() bool MainHubDeepLinkOneTime = false;
	UPROPERTY() FString MainHubDeepLinkButtonText;
	UPROPERTY() FString MainHubDeepLinkIconAsset;
	UPROPERTY() int32 TournamentsStageRequirement = 0;

	// Seconds.
	UPROPERTY() float TournamentsTimerDangerTime = 0.0f;
	UPROPERTY() float TournamentsTimerLabelInterval = 0.0f;
	UPROPERTY() bool TournamentsTimerLabelEnabled = false;
	UPROPERTY() float LotteryTimerDangerTime = 3600.0f;
	UPROPERTY() float LotteryTimerLabelInterval = 3.0f;
	UPROPERTY() bool LotteryTimerLabelEnabled = false;

	UPROPERTY() bool MainHubButtonsOnChapterMap = false;
	UPROPERTY() bool IsSideCameraActive = false;
	// clang-format on

	FCareerConfig() = default;
	explicit FCareerConfig(const FPG2ConfigRow& Row);
};
