#include "Store/PG2StoreSubscriptions.h"

#include "Shared/GameText.h"
#include "Store/ProductName.h"

namespace
{
const TCHAR* const Periods[] = {TEXT("week"), TEXT("month"), TEXT("year")};
constexpr int32 PeriodDays[] = {7, 31, 366};
constexpr int32 PeriodCount = 3;

/** Of a plan; INDEX_NONE for anything else. */
int32 GetPeriod(int32 Type)
{
	const int32 Period = Type - PG2StoreSubscriptions::GetGroupOfType(Type) - 1;
	return PG2StoreSubscriptions::GetGroupCode(Type).IsEmpty() || Period < 0 ? INDEX_NONE : Period;
}

struct FTrialUnit
{
	TCHAR Letter;
	const TCHAR* Key;
	const TCHAR* IntroductionKey;
};
constexpr FTrialUnit TrialUnits[] = {{'d', TEXT("X_DAYS"), TEXT("X_DAYS_FREE_THEN")},
	{'w', TEXT("X_WEEKS"), TEXT("X_WEEKS_FREE_THEN")}, {'m', TEXT("X_MONTHS"), TEXT("X_MONTHS_FREE_THEN")}};

/** "d20" takes 20 percent off, "3d" gives three days for free. */
void ReadCondition(const FString& Condition, FStoreSubscriptionProduct& Out)
{
	if (Condition.StartsWith(TEXT("d")))
	{
		Out.DiscountPercent = FCString::Atoi(*Condition.RightChop(1));
		return;
	}
	for (const FTrialUnit& Unit : TrialUnits)
	{
		if (!Condition.EndsWith(FString::Chr(Unit.Letter)))
			continue;
		const int32 Length = FCString::Atoi(*Condition);
		Out.FreeTrial = GetCountedText(TEXT("STORE"), Unit.Key, Length);
		Out.FreeTrialIntroduction = GetCountedText(TEXT("STORE"), Unit.IntroductionKey, Length);
	}
}
}

FString PG2StoreSubscriptions::GetGroupCode(int32 Type)
{
	const EStoreSubscriptionType Group = GetGroupOfType(Type);
	return Group == StoreSubscription_A ? TEXT("A") : Group == StoreSubscription_D ? TEXT("D") : TEXT("");
}

EStoreSubscriptionType PG2StoreSubscriptions::GetGroupOfType(int32 Type)
{
	if (Type >= StoreSubscription_A && Type <= StoreSubscription_A_Yearly)
		return StoreSubscription_A;
	if (Type >= StoreSubscription_D && Type <= StoreSubscription_D_Yearly)
		return StoreSubscription_D;
	return StoreSubscription_None;
}

EStoreSubscriptionType PG2StoreSubscriptions::GetGroup(const FString& Code)
{
	return Code == TEXT("A") ? StoreSubscription_A : Code == TEXT("D") ? StoreSubscription_D : StoreSubscription_None;
}

EStoreSubscriptionType PG2StoreSubscriptions::GetTypeForPeriod(int32 Group, int32 Period)
{
	const bool bKnown =
		(Group == StoreSubscription_A || Group == StoreSubscription_D) && Period >= 0 && Period < PeriodCount;
	return bKnown ? static_cast<EStoreSubscriptionType>(Group + 1 + Period) : StoreSubscription_None;
}

FString PG2StoreSubscriptions::GetConfigSection(int32 Type)
{
	const FString Code = GetGroupCode(Type);
	return Code.IsEmpty() ? FString() : TEXT("Subscription.") + Code + TEXT(".Config");
}

FString PG2StoreSubscriptions::GetProductId(int32 Type)
{
	if (Type == StoreSubscription_Micro || Type == StoreSubscription_Micro_Old)
		return Type == StoreSubscription_Micro ? TEXT("sub_micro_month") : TEXT("sub_micro_old");
	const int32 Period = GetPeriod(Type);
	return Period == INDEX_NONE ? FString() : TEXT("sub_") + GetGroupCode(Type).ToLower() + TEXT("_") + Periods[Period];
}

FStoreSubscriptionProduct PG2StoreSubscriptions::ParseProduct(const FString& ProductId)
{
	FStoreSubscriptionProduct Product;
	TArray<FString> Parts;
	GetProductName(ProductId).ParseIntoArray(Parts, TEXT("_"));
	if (Parts.Num() < 3 || Parts.Num() > 4 || Parts[0] != TEXT("sub"))
		return Product;
	Product.bSubscription = true;
	if (Parts[1] == TEXT("micro"))
		Product.Type = Parts[2] == TEXT("old") ? StoreSubscription_Micro_Old : StoreSubscription_Micro;
	for (int32 Period = 0; Period < PeriodCount; ++Period)
	{
		if (Parts[2] == Periods[Period] && GetGroup(Parts[1]) != StoreSubscription_None)
			Product.Type = GetTypeForPeriod(GetGroup(Parts[1]), Period);
	}
	if (Parts.Num() == 4)
		ReadCondition(Parts[3], Product);
	return Product;
}

bool PG2StoreSubscriptions::IsProductOfType(const FString& ProductId, int32 Type)
{
	const FStoreSubscriptionProduct Product = ParseProduct(ProductId);
	if (!Product.bSubscription)
		return false;
	return Type == StoreSubscription_Any || Product.Type == Type
		|| (Type != StoreSubscription_None && GetGroupOfType(Product.Type) == Type);
}

int32 PG2StoreSubscriptions::GetPeriodDays(int32 Type)
{
	const int32 Period = GetPeriod(Type);
	return Period == INDEX_NONE ? PeriodDays[1] : PeriodDays[Period];
}
