#include "Store/PG2ControllerStore.h"

#include "Core/Clock.h"
#include "Core/Log.h"
#include "Game/PG2GameInstance.h"
#include "Offers/PG2ControllerDoubleOffer.h"
#include "Offers/PG2ControllerOffers.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "Shared/GameText.h"
#include "Shared/PG2PlayerParameters.h"
#include "Shared/PG2Utils.h"
#include "Shared/ServerTime.h"
#include "Store/ProductName.h"

DEFINE_LOG_CATEGORY_STATIC(LogStore, Log, All);

namespace
{
/** The platform's store puts the application's own name before the product's. */
const FString Bundle = TEXT("com.tessaryworks.pugnar2.");

/** Exactly three numbers, or none. */
TArray<int32> ReadThreeNumbers(const FString& Text, const TCHAR* Separator)
{
	TArray<FString> Pieces;
	TArray<int32> Numbers;
	Text.ParseIntoArray(Pieces, Separator);
	for (const FString& Piece : Pieces)
		Numbers.Add(FCString::Atoi(*Piece));
	return Numbers;
}
}

void UPG2ControllerStore::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	InGameInstance->GetProfilesManager()->OnProfileGivenUp.AddUObject(this, &UPG2ControllerStore::RescuePurchases);
}

void UPG2ControllerStore::ReadConfig(const UPG2ControllerOnlineSettings& Online)
{
	Settings = FStoreSettings(Online.GetRow(TEXT("StoreConfig")));
	InstantStandUp = {};
	Online.GetRow(TEXT("InstatntStandUp.Config")).ReadRecord(InstantStandUp);
	for (const int32 Group : GetSubscriptionGroups())
	{
		FPG2ConfigRow Row = Online.GetRow(PG2StoreSubscriptions::GetConfigSection(Group));
		// Flags have a letter of their own in the record, and one has another name altogether.
		for (const TCHAR* Flag : {TEXT("CanBuySubscription"), TEXT("DailyRewardsReceiving"), TEXT("VipPointsReceiving"),
				 TEXT("DebugClaim"), TEXT("WeeklySubscriptionAvailable"), TEXT("MonthlySubscriptionAvailable"),
				 TEXT("YearlySubscriptionAvailable")})
		{
			if (Row.Values.Contains(Flag))
				Row.Values.Add(TEXT("b") + FString(Flag), Row.Get(Flag));
		}
		if (Row.Values.Contains(TEXT("isUnfinishedReceiving")))
			Row.Values.Add(TEXT("bVipPointsUnfinishedReceiving"), Row.Get(TEXT("isUnfinishedReceiving")));
		Row.ReadRecord(SubscriptionConfigs.Add(Group, {}));
	}
}

UPG2PlayerProfile* UPG2ControllerStore::GetProfile() const
{
	return GameInstance.IsValid() ? GameInstance->GetPlayerProfile() : nullptr;
}

// --- Time

int64 UPG2ControllerStore::GetServerTimestamp() const
{
	const UPG2ControllerServer* Server = GameInstance.IsValid() ? GameInstance->GetControllerServer() : nullptr;
	return Server ? Server->GetServerTimestamp() : FClock::GetUtc().ToUnixTimestamp();
}

int64 UPG2ControllerStore::GetReceiptTimestamp() const
{
	const int64 Now = GetServerTimestamp();
	return Now < 0 ? FClock::GetUtc().ToUnixTimestamp() : Now;
}

bool UPG2ControllerStore::GetServerTime(int64& OutSeconds) const
{
	const int64 Now = GetServerTimestamp();
	if (Now < 0)
		return false;
	UPG2PlayerProfile* Profile = GetProfile();
	OutSeconds = Now + (Profile ? Profile->GetUtcOffsetSeconds() : 0);
	return true;
}

int64 UPG2ControllerStore::ParseDateToUnixTime(const FString& Text)
{
	FString Date = Text.TrimStartAndEnd(), Time;
	Date.Split(TEXT(" "), &Date, &Time);
	const TArray<int32> Day = ReadThreeNumbers(Date, TEXT("-"));
	TArray<int32> Clock = ReadThreeNumbers(Time, TEXT(":"));
	Clock.SetNum(3);
	if (Day.Num() != 3 || !FDateTime::Validate(Day[2], Day[1], Day[0], Clock[0], Clock[1], Clock[2]))
		return 0;
	return FDateTime(Day[2], Day[1], Day[0], Clock[0], Clock[1], Clock[2]).ToUnixTimestamp();
}

// --- Products

FString UPG2ControllerStore::GetFullId(const FString& ProductId)
{
	return ProductId.Contains(Bundle) ? ProductId : Bundle + ProductId;
}

bool UPG2ControllerStore::IsSameProduct(const FString& A, const FString& B)
{
	return GetProductName(A) == GetProductName(B);
}

const FStorePriceBuffer* UPG2ControllerStore::FindPrice(const FString& ProductId) const
{
	// "offer_triple" is also the beginning of "offer_triplechamp", which costs more.
	return Prices.FindByPredicate([Name = GetProductName(ProductId)](const FStorePriceBuffer& Price)
		{ return GetProductName(Price.ProductIdentifier) == Name; });
}

FString UPG2ControllerStore::GetProductPrice(const FString& ProductId) const
{
	const FStorePriceBuffer* Price = FindPrice(ProductId);
	return Price ? Price->Price : TEXT("0.0");
}

FString UPG2ControllerStore::GetProductDisplayPrice(const FString& ProductId) const
{
	const FStorePriceBuffer* Price = FindPrice(ProductId);
	return Price ? Price->DisplayPrice : FString();
}

TArray<FString> UPG2ControllerStore::GetProductIds() const
{
	TArray<FString> Ids;
	for (const FStoreItemData& Pack : Products)
	{
		for (const FString& Id : Pack.GetAllProductIds())
			Ids.AddUnique(GetFullId(Id));
	}
	if (const UPG2ControllerOffers* Offers = GameInstance->GetControllerOffers())
	{
		for (const FString& Name : Offers->GetStoreOfferNames())
		{
			Ids.AddUnique(GetFullId(Name));
			Ids.AddUnique(GetFullId(Offers->GetProductId(*Offers->FindStoreOfferByProduct(Name))));
		}
	}
	if (const UPG2ControllerDoubleOffer* DoubleOffer = GameInstance->GetControllerDoubleOffer())
	{
		for (const FString& Id : DoubleOffer->GetProductIds())
			Ids.AddUnique(GetFullId(Id));
	}
	for (int32 Type = StoreSubscription_A; Type <= StoreSubscription_D_Yearly; ++Type)
	{
		const FString Name = PG2StoreSubscriptions::GetProductId(Type);
		if (!Name.IsEmpty())
			Ids.AddUnique(GetFullId(Name));
	}
	for (const int32 Group : GetSubscriptionGroups())
	{
		for (const FString& Name : GameInstance->GetControllerOnlineSettings()->GetStringArray(
				 TEXT("SpecialPlans"), PG2StoreSubscriptions::GetConfigSection(Group)))
			Ids.AddUnique(GetFullId(Name));
	}
	return Ids;
}

void UPG2ControllerStore::TriggerQuery()
{
	if (std::exchange(bQueryRunning, true))
		return;
	IPlatformStore::Get().QueryProducts(GetProductIds(),
		FOnStoreProducts::CreateWeakLambda(this,
			[this](EStoreResult Result, const TArray<FStoreProduct>& Found) { OnProductsReceived(Result, Found); }));
}

void UPG2ControllerStore::OnProductsReceived(EStoreResult Result, const TArray<FStoreProduct>& Found)
{
	bQueryRunning = false;
	bAnswered = true;
	if (IsStoreSuccess(Result))
	{
		// As long as the store couldn't be reached, nobody knew what had been paid for meanwhile.
		bFinishAfterQuery |= Prices.IsEmpty();
		Prices.Empty();
		for (const FStoreProduct& Product : Found)
		{
			const auto Format = [&Product](float Price)
			{ return FText::AsCurrency(Price, Product.CurrencyCode).ToString(); };
			Prices.Add({Product.ProductId, FString::Printf(TEXT("%.2f"), Product.Price), Format(Product.Price),
				Product.CurrencyCode, Product.IntroductoryPeriods > 0 ? Format(Product.IntroductoryPrice) : FString(),
				Product.IntroductoryPeriods});
		}
	}
	// Whoever waits for them must hear that there are none, too.
	OnPricesReceived.Broadcast();
	if (std::exchange(bFinishAfterQuery, false))
		AskForOpenTransactions();
}

FString UPG2ControllerStore::GetMissingPriceText() const
{
	return GetText(TEXT("POPUPS"), bAnswered ? TEXT("NO_PRICE") : TEXT("DATA DOWNLOADING INFO 2"));
}

int32 UPG2ControllerStore::GetInstantStandUpPrice(const FString& CurrencyKey, int32 Stage) const
{
	const bool bDiamonds = CurrencyKey == TEXT("HC");
	const int32 Usual = bDiamonds ? InstantStandUp.InstantStandUpPriceHC : InstantStandUp.InstantStandUpPriceSC;
	if (Stage <= 0)
		return Usual;
	const FString Key = FString::Printf(TEXT("Knockdown%sPrice_Stage%d"), *CurrencyKey, Stage);
	const int32 Price = FPG2PlayerParameters(*GameInstance, TEXT("SegmentationFeatures")).GetInt(Key, 0);
	return Price >= 1 ? Price : Usual;
}

void UPG2ControllerStore::LogState() const
{
	PG_LOG(LogStore, Log, TEXT("%d packs, %d prices, purchase running: %d"), Products.Num(), Prices.Num(),
		static_cast<int32>(bPurchaseRunning));
	for (const FStorePriceBuffer& Price : Prices)
		PG_LOG(LogStore, Log, TEXT("%s %s"), *Price.ProductIdentifier, *Price.DisplayPrice);
}

// --- Subscriptions

const FStorePriceBuffer* UPG2ControllerStore::FindPlan(int32 Type) const
{
	const FString UsualName = PG2StoreSubscriptions::GetProductId(Type);
	if (UsualName.IsEmpty())
		return nullptr;
	const FStorePriceBuffer* Special = Prices.FindByPredicate(
		[&](const FStorePriceBuffer& Price)
		{
			const FStoreSubscriptionProduct Product = PG2StoreSubscriptions::ParseProduct(Price.ProductIdentifier);
			return Product.Type == Type && !IsSameProduct(Price.ProductIdentifier, UsualName)
				&& (Product.FreeTrial.IsEmpty() || !HasBeenMember(Type));
		});
	return Special ? Special : FindPrice(UsualName);
}

const FStoreSubscriptionConfig& UPG2ControllerStore::GetSubscriptionConfig(int32 Type) const
{
	static const FStoreSubscriptionConfig Unknown;
	const FStoreSubscriptionConfig* Config = SubscriptionConfigs.Find(PG2StoreSubscriptions::GetGroupOfType(Type));
	return Config ? *Config : Unknown;
}

bool UPG2ControllerStore::IsMicroSubscriptionActive() const
{
	return IsSubscriptionActive(StoreSubscription_Micro) || IsSubscriptionActive(StoreSubscription_Micro_Old);
}

void UPG2ControllerStore::BuySubscriptionByType(int32 Type)
{
	const FStorePriceBuffer* Plan = FindPlan(Type);
	Trigger(Plan ? Plan->ProductIdentifier : PG2StoreSubscriptions::GetProductId(Type));
}

void UPG2ControllerStore::ExtendSubscription(int32 Type)
{
	UPG2PlayerProfile* Profile = GetProfile();
	const FString Group = PG2StoreSubscriptions::GetGroupCode(Type);
	int64 Now = 0;
	if (!Profile || Group.IsEmpty() || !GetServerTime(Now))
		return;
	const int64 End = Profile->GetRenewalTime(Group);
	Profile->SetRenewalTime(Group, (End != 0 ? End : Now) + PG2StoreSubscriptions::GetPeriodDays(Type) * SecondsPerDay);
}

bool UPG2ControllerStore::IsPlanInTimeframe(const FString& Section, const FString& PlanPrefix) const
{
	const UPG2ControllerOnlineSettings* Online = GameInstance->GetControllerOnlineSettings();
	const FString Plan = PlanPrefix + PG2Utils::GetPlatformName().ToUpper();
	if (!Online || !Online->GetBool(Plan + TEXT("_Timeframe_Enabled"), Section))
		return true;
	int64 Now = 0;
	GetServerTime(Now);
	FString Frame;
	for (int32 Number = 1;
		 Online->TryGetString(FString::Printf(TEXT("%s_T%d_Timeframe"), *Plan, Number), Section, Frame); ++Number)
	{
		TArray<FString> Ends;
		if (Frame.ParseIntoArray(Ends, TEXT(",")) == 2 && Now >= ParseDateToUnixTime(Ends[0])
			&& Now <= ParseDateToUnixTime(Ends[1]))
			return true;
	}
	return false;
}
