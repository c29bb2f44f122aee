#pragma once

#include "CoreMinimal.h"
#include "PG2StoreSubscriptions.generated.h"

/** Two groups, A and D, with a plan for each period, and the small one. Commands and content know the numbers. */
UENUM()
enum EStoreSubscriptionType : uint8
{
	StoreSubscription_None,
	StoreSubscription_Any,
	StoreSubscription_A,
	StoreSubscription_A_Weekly,
	StoreSubscription_A_Monthly,
	StoreSubscription_A_Yearly,
	StoreSubscription_Micro,
	StoreSubscription_Micro_Old,
	StoreSubscription_D,
	StoreSubscription_D_Weekly,
	StoreSubscription_D_Monthly,
	StoreSubscription_D_Yearly
};

/** What the name of a subscription's product says. */
struct FStoreSubscriptionProduct
{
	bool bSubscription = false;
	EStoreSubscriptionType Type = StoreSubscription_None;
	int32 DiscountPercent = 0;
	/** How long it is free at first, such as "3 DAYS"; empty when it isn't. */
	FString FreeTrial;
	/** The same as it stands before the price. */
	FString FreeTrialIntroduction;
};

namespace PG2StoreSubscriptions
{
/** "A" or "D"; empty for the others. */
FString GetGroupCode(int32 Type);
EStoreSubscriptionType GetGroupOfType(int32 Type);
/** "A" or "D", in any letter case. */
EStoreSubscriptionType GetGroup(const FString& Code);
/** Period 0 is the week, 1 the month and 2 the year. */
EStoreSubscriptionType GetTypeForPeriod(int32 Group, int32 Period);
FString GetConfigSection(int32 Type);
/** Empty for a type that isn't a plan. */
FString GetProductId(int32 Type);
FStoreSubscriptionProduct ParseProduct(const FString& ProductId);
/** A group matches its plans, and "any" all. */
bool IsProductOfType(const FString& ProductId, int32 Type);
int32 GetPeriodDays(int32 Type);
}
