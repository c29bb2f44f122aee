#pragma once

#include "Core/String.h"
#include "PG2StoreSubscriptionConfig.generated.h"

/** Which subscriptions are on sale, and what a subscriber gets each day and each period. */
USTRUCT()
struct FStoreSubscriptionConfig
{
	GENERATED_BODY()

	UPROPERTY()
	bool bCanBuySubscription = false;
	UPROPERTY()
	bool bDailyRewardsReceiving = false;
	UPROPERTY()
	bool bVipPointsReceiving = false;
	UPROPERTY()
	bool bVipPointsUnfinishedReceiving = false;
	UPROPERTY()
	int32 RewardCardsCount = 1;
	UPROPERTY()
	int32 RewardCoinsCount = 250;
	UPROPERTY()
	int32 RewardDiamondsCount = 5;
	UPROPERTY()
	int32 RewardVipPointsMonthly = 40;
	UPROPERTY()
	int32 RewardVipPointsWeekly = 10;
	UPROPERTY()
	int32 RewardVipPointsYearly = 200;
	UPROPERTY()
	int32 RewardXPandCoinsPercentageBonus = 25;
	UPROPERTY()
	bool bDebugClaim = false;
	UPROPERTY()
	FString BestValueBadge = TEXT("-");
	UPROPERTY()
	FString MostPopularBadge = TEXT("-");
	UPROPERTY()
	bool bWeeklySubscriptionAvailable = true;
	UPROPERTY()
	bool bMonthlySubscriptionAvailable = true;
	UPROPERTY()
	bool bYearlySubscriptionAvailable = true;
	UPROPERTY()
	FString BoxerBodyId = TEXT("body_10");

	/** Period 0 is the week, 1 the month and 2 the year. */
	int32 GetVipPoints(int32 Period) const
	{
		return Period == 2 ? RewardVipPointsYearly : Period == 1 ? RewardVipPointsMonthly : RewardVipPointsWeekly;
	}
};
