#pragma once

#include "RemoteConfig/PG2ConfigRow.h"
#include "PG2TournamentTypes.generated.h"

/** How what the server knows is asked for. */
UENUM()
enum class ETournamentRequestStrategy : uint8
{
	/** What is here already. */
	ETRS_GetOnly,
	/** That, and news for the next time. */
	ETRS_GetAndRequest,
	ETRS_RequestOnly
};

/** A tournament as its section of the configuration describes it. Texts are keys of "TOURNAMENTS". */
USTRUCT()
struct FTournamentSettings
{
	GENERATED_BODY()

	// clang-format off
	UPROPERTY() FString TournamentType;
	UPROPERTY() FString Arena;
	/** The section with the ghosts whom everybody meets. */
	UPROPERTY() FString AllGhosts;
	UPROPERTY() int32 FlexEventType = 0;
	UPROPERTY() FString Logo;
	UPROPERTY() FString PromotionalBackground;
	UPROPERTY() FString TextDescription;
	UPROPERTY() FString TextName;
	UPROPERTY() FString TextPushEndClaim1;
	UPROPERTY() FString TextPushEndClaim2;
	UPROPERTY() FString TextPushReminder;
	UPROPERTY() FString TextPushStart;
	UPROPERTY() FString TextSpecialReward;
	UPROPERTY() bool PushStartEnabled = false;
	UPROPERTY() bool PushRemindEnabled = false;
	UPROPERTY() bool PushEndEnabled = false;
	UPROPERTY() bool PushReclaimRemindEnabled = false;
	/** So many places have the first reward, and so on. */
	UPROPERTY() int32 Reward1stRange = 0;
	UPROPERTY() int32 Reward2ndRange = 0;
	UPROPERTY() int32 Reward3rdRange = 0;
	UPROPERTY() int32 SpecialRewardRange = 0;
	UPROPERTY() FString Reward1st;
	UPROPERTY() FString Reward2nd;
	UPROPERTY() FString Reward3rd;
	UPROPERTY() FString Reward4th;
	UPROPERTY() FString SpecialReward;
	UPROPERTY() FString BaseMatchReward;
	UPROPERTY() FString SpecialOfferId;
	/** A custom mode of fighting; "0" for none. */
	UPROPERTY() FString CustomRulesID = TEXT("0");
	UPROPERTY() FString PopupPrizeAsset;
	UPROPERTY() bool IsSideCameraActive = false;
	UPROPERTY() int32 IsNewTournamentType = 0;
	UPROPERTY() int32 TimePushReminder = 3600;
	UPROPERTY() int32 TimePushEndClaim2 = 3000;
	// clang-format on

	FTournamentSettings() = default;
	explicit FTournamentSettings(const FPG2ConfigRow& Row) { Row.ReadRecord(*this); }

	/** From 1 for the best to 4; places count from 0, and nobody's is -1. */
	int32 GetRewardTier(int32 Place) const;
	const FString& GetReward(int32 Tier) const;
};

/** What the player won in the last tournament. */
struct FTournamentEndSettings
{
	/** Tells one tournament from the next. */
	int64 EndTime = 0;
	FString Logo;
	/** Empty once it is too late to take it. */
	FString Reward;
	FString Description;
	FString Name;
	FString ResId;
	/** Items and sets for the very best; empty for everybody else. */
	FString SpecialReward;
	/** What they are called together. */
	FString SpecialRewardName;
	int32 Score = -1;
	/** From 0. */
	int32 Place = -1;
	int32 RewardTier = 0;
	int32 RewardKind = 0;
};

/** The fight that the player is in, for the screens around it. */
struct FTournamentFightCache
{
	int32 TournamentId = -1;
	FString Logo;
	/** From 1. */
	int32 Place = -1;
	int32 Points = -1;
	int32 OpponentPoints = -1;
	FString BaseMatchReward;
};
