#include "Store/PG2ControllerShopMicropayments.h"

#include "Core/Json/JsonObject.h"
#include "Core/Log.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Marketing/PG2GameEventsList.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupMonetizationResult.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2PlayerParameters.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PurchaseMessages.h"

DEFINE_LOG_CATEGORY_STATIC(LogPacks, Log, All);

namespace
{
struct FPackTable
{
	const TCHAR* OrderKey;
	const TCHAR* Section;
	ECurrencyType Currency;
	const TCHAR* ScreenName;
	const TCHAR* Treasure;
	EGameEvent Bought;
};
constexpr FPackTable Tables[SMBT_Max] = {
	{TEXT("CoinsConfig"), TEXT("ShopMicropaymentsCoins"), ECurrencyType::ECT_Coins, TEXT("Soft Currency Shop"),
		TEXT("IT_sc_big"), EGameEvent::CoinPackBought},
	{TEXT("DiamondsConfig"), TEXT("ShopMicropaymentsDiamonds"), ECurrencyType::ECT_Gems, TEXT("Hard Currency Shop"),
		TEXT("IT_hc_big"), EGameEvent::DiamondPackBought},
	{TEXT("RtgTokenConfig"), TEXT("ShopMicropaymentsRtgToken"), ECurrencyType::ECT_RoadToGloryToken,
		TEXT("Road To Glory Token Shop"), TEXT("IT_rtg_token_big"), EGameEvent::TokenPackBought},
};
}

void UPG2ControllerShopMicropayments::Init(UPG2GameInstance* InGameInstance)
{
	constexpr uint8 Version = 1;
	IPG2Controller::Init(InGameInstance);
	LoadRecordFile(*this, TEXT("csm1.sav"), Version);
	LoadFromProfile();
}

void UPG2ControllerShopMicropayments::ReadConfig(const UPG2ControllerOnlineSettings&)
{
	// The first time, it needs controllers that aren't there yet.
	if (bConfigLoaded)
		ReadLists();
}

void UPG2ControllerShopMicropayments::OnProfileReplaced()
{
	LoadFromProfile();
	// What was paid for a moment ago isn't in this one.
	if (bFollowsStore)
		GameInstance->GetControllerStore()->FinishTransactions();
}

void UPG2ControllerShopMicropayments::Tick(float DeltaTime)
{
	if (!bConfigLoaded)
		ReadLists();
}

void UPG2ControllerShopMicropayments::ReadLists()
{
	const FPG2PlayerParameters Parameters(*GameInstance, TEXT("ShopMicropaymentsConfig"));
	bConfigLoaded = true;
	const int32 DiamondAds = Parameters.GetInt(TEXT("AdsMaxD"), 1);
	AdSlots[SMBT_Coins].Max = Parameters.GetInt(TEXT("AdsMaxC"), 1);
	AdSlots[SMBT_Diamonds].Max = AdSlots[SMBT_RTGTokens].Max = DiamondAds;
	AdCooldownSeconds = Parameters.GetInt(TEXT("RVMaxCooldownTime"), 1440) * 60 - 1;
	UPG2ControllerStore* Store = GameInstance->GetControllerStore();
	for (int32 Type = 0; Type < SMBT_Max; ++Type)
	{
		Parameters.GetText(Tables[Type].OrderKey).ParseIntoArray(Lists[Type].Order, TEXT(","));
		if (Store)
			Store->Products.RemoveAll([this, Type](const FStoreItemData& Pack) { return GetPackType(Pack) == Type; });
		ReadPacks(Type);
		if (Store)
			Store->Products.Append(Lists[Type].Packs);
	}
	if (!Store)
		return;
	if (!std::exchange(bFollowsStore, true))
		FollowStore(*Store);
	CalculateReductions();
}

void UPG2ControllerShopMicropayments::FollowStore(UPG2ControllerStore& Store)
{
	Store.OnPricesReceived.AddUObject(this, &UPG2ControllerShopMicropayments::OnStorePricesReceived);
	Store.OnRestoreFinished.AddUObject(this, &UPG2ControllerShopMicropayments::OnRestoreFinished);
	Store.FinishTransactions();
}

void UPG2ControllerShopMicropayments::ReadPacks(int32 Type)
{
	TArray<TSharedPtr<FJsonObject>> Objects;
	if (const UPG2ControllerOnlineSettings* Settings = GameInstance->GetControllerOnlineSettings())
		Settings->CollectSectionItems(Tables[Type].Section, Objects);
	Lists[Type].Packs.Empty();
	for (const TSharedPtr<FJsonObject>& Object : Objects)
	{
		FPG2ConfigRow Row;
		Row.AddFields(*Object);
		// Nobody pays for nothing, nor for one where "1,500" was meant.
		const FString Amount = Row.Get(TEXT("Amount"));
		if (Amount.IsNumeric() && !Amount.Contains(TEXT(".")) && FCString::Atoi(*Amount) > 0)
			Lists[Type].Packs.Emplace(Row);
		else
			PG_LOG(LogPacks, Error, TEXT("%s isn't sold: it has no amount"), *Row.Get(TEXT("UID")));
	}
}

TArray<FStoreItemData> UPG2ControllerShopMicropayments::GetPacks(int32 Type)
{
	TArray<FStoreItemData> Shown;
	if (Type < 0 || Type >= SMBT_Max)
		return Shown;
	for (const FString& UID : Lists[Type].Order)
	{
		for (FStoreItemData& Pack : Lists[Type].Packs)
		{
			if (!Pack.StoreItemId.Equals(UID))
				continue;
			if (Pack.IsAds)
				Pack.bUnavailable = !CanWatchAd(Type);
			Shown.Add(Pack);
		}
	}
	const UPG2ControllerStore* Store = GameInstance->GetControllerStore();
	const FStoreSettings Settings = Store ? Store->GetSettings() : FStoreSettings();
	if (Type == SMBT_Coins)
		return FStoreItemData::Arrange(Shown, Settings.SoftCurrencyDisplayOrder);
	if (Type == SMBT_Diamonds)
		return FStoreItemData::Arrange(Shown, Settings.HardCurrencyDisplayOrder);
	return Shown;
}

TOptional<FStoreItemData> UPG2ControllerShopMicropayments::FindSmallestPack(int32 Type, int32 Amount)
{
	TOptional<FStoreItemData> Smallest;
	for (const FStoreItemData& Pack : GetPacks(Type))
	{
		const bool bMore = !Pack.IsAds && Pack.GetFullAmount() > Amount;
		if (bMore && (!Smallest || Pack.GetFullAmount() < Smallest->GetFullAmount()))
			Smallest = Pack;
	}
	return Smallest;
}

void UPG2ControllerShopMicropayments::RequestPrices(int32 Type)
{
	UPG2ControllerStore* Store = GameInstance->GetControllerStore();
	const auto IsUnknown = [Store](const FString& Id) { return !Store->ContainsProductId(Id); };
	if (Store
		&& GetPacks(Type).ContainsByPredicate(
			[&](const FStoreItemData& Pack) { return Pack.GetAllProductIds().ContainsByPredicate(IsUnknown); }))
		Store->TriggerQuery();
}

EShopMicropaymentsBuyType UPG2ControllerShopMicropayments::GetPackType(const FStoreItemData& Pack) const
{
	const auto IsSame = [&Pack](const FStoreItemData& Other)
	{ return Other.StoreItemId == Pack.StoreItemId && Other.RegularId == Pack.RegularId; };
	int32 Type = 0;
	while (Type < SMBT_Max && !Lists[Type].Packs.ContainsByPredicate(IsSame))
		++Type;
	return static_cast<EShopMicropaymentsBuyType>(Type);
}

ECurrencyType UPG2ControllerShopMicropayments::GetPackCurrency(const FStoreItemData& Pack) const
{
	const int32 Type = GetPackType(Pack);
	return Type < SMBT_Max ? Tables[Type].Currency : ECurrencyType::ECT_None;
}

const TCHAR* UPG2ControllerShopMicropayments::GetTreasure(int32 Type)
{
	return Type < SMBT_Max ? Tables[Type].Treasure : TEXT("");
}

bool UPG2ControllerShopMicropayments::Buy(const FStoreItemData& Pack)
{
	if (Pack.IsAds)
		return WatchAd(GetPackType(Pack));
	UPG2ControllerStore* Store = GameInstance->GetControllerStore();
	if (!Store)
		return false;
	if (Pack.IsSoldForGameMoney())
	{
		if (!Store->BuyWithInGameMoney(Pack))
			return false;
		if (APG2HUD* HUD = GameInstance->GetMenuHUD())
			UPG2PopupMonetizationResult::Open(*HUD, nullptr, GetTreasure(GetPackType(Pack)));
		return true;
	}
	if (!Store->ContainsProductId(Pack.GetProductId()))
	{
		PurchaseMessages::ShowFailure(GameInstance->GetMenuHUD(), EStoreResult::Failed);
		return false;
	}
	ReportPurchase(Pack);
	Store->Trigger(Pack.GetProductId(), Pack.StoreItemId);
	return true;
}

void UPG2ControllerShopMicropayments::BuyOnceKnown(const FStoreItemData& Pack)
{
	UPG2ControllerStore* Store = GameInstance->GetControllerStore();
	const bool bNeedsPrice = Store && !Pack.IsAds && !Pack.IsSoldForGameMoney();
	if (!bNeedsPrice || Store->ContainsProductId(Pack.GetProductId()))
	{
		Buy(Pack);
		return;
	}
	AwaitedPack = Pack;
	Store->TriggerQuery();
}

void UPG2ControllerShopMicropayments::ReportPurchase(const FStoreItemData& Pack) const
{
	const int32 Type = GetPackType(Pack);
	UPG2ControllerGameEvents* Events = GameInstance->GetControllerGameEvents();
	if (Type >= SMBT_Max || !Events || !GameInstance->GetPlayerProfile())
		return;
	const auto Text = [](const TCHAR* Name, const FString& Value)
	{ return FGameEventParam{.Name = Name, .StringValue = Value}; };
	const TCHAR* const Promotions[] = {TEXT("None"), TEXT("Small Discount"), TEXT("Big Discount")};
	TArray<FGameEventParam> Params = {Text(TEXT("PackId"), Pack.StoreItemId),
		Text(TEXT("PromoType"), Promotions[Pack.PromoType]),
		Text(TEXT("Price"), GameInstance->GetControllerStore()->GetProductPrice(Pack.GetProductId()))};
	Params.Append(UPG2GameEventsList::DescribePlayer(*GameInstance->GetPlayerProfile()));
	Params.Add(Text(TEXT("ScreenName"), Tables[Type].ScreenName));
	Events->RegisterEventOccurrence(Tables[Type].Bought, Params);
}

// --- Prices

void UPG2ControllerShopMicropayments::OnStorePricesReceived()
{
	if (const TOptional<FStoreItemData> Pack = std::exchange(AwaitedPack, {}))
		Buy(*Pack);
	CalculateReductions();
}

void UPG2ControllerShopMicropayments::CalculateReductions()
{
	const UPG2ControllerStore& Store = *GameInstance->GetControllerStore();
	for (const int32 Type : {SMBT_Coins, SMBT_Diamonds})
	{
		for (FStoreItemData& Pack : Lists[Type].Packs)
		{
			if (Pack.PriceReductionPercentage != 0 || Pack.PriceReductionType == StorePromoType_None
				|| !Store.ContainsProductId(Pack.RegularId) || !Store.ContainsProductId(Pack.GetProductId()))
				continue;
			const float Regular = FCString::Atof(*Store.GetProductPrice(Pack.RegularId));
			const float Reduced = FCString::Atof(*Store.GetProductPrice(Pack.GetProductId()));
			// What fractions can't hold exactly must not cost a percent.
			constexpr float Tolerance = 0.001f;
			if (Regular > 0.0f)
				Pack.PriceReductionPercentage = FMath::TruncToInt((Regular - Reduced) * 100.0f / Regular + Tolerance);
		}
	}
}

FString UPG2ControllerShopMicropayments::GetPrice(const FStoreItemData& Pack) const
{
	const UPG2ControllerStore* Store = GameInstance->GetControllerStore();
	return Store ? Store->GetProductDisplayPrice(Pack.GetProductId()) : FString();
}

FString UPG2ControllerShopMicropayments::GetOldPrice(const FStoreItemData& Pack) const
{
	const UPG2ControllerStore* Store = GameInstance->GetControllerStore();
	if (Pack.PriceReductionPercentage <= 0 || !Store || !Store->ContainsProductId(Pack.GetProductId()))
		return FString();
	const FString Price = NormalizePrice(Store->GetProductPrice(Pack.GetProductId()));
	return GetRoundedOldPrice(Pack.PriceReductionPercentage, FCString::Atof(*Price));
}

FString UPG2ControllerShopMicropayments::NormalizePrice(const FString& Price)
{
	FString Text = Price;
	const auto Has = [&Text](const TCHAR* Mark) { return Text.Contains(Mark); };
	// Where thousands have a point and there are no cents.
	if (Has(TEXT("CLP")) || Has(TEXT("Rp")) || Has(TEXT("COP")) || Has(TEXT("MXN")))
		Text.ReplaceInline(TEXT("."), TEXT(""));

	FString Number;
	for (const TCHAR Char : Text)
	{
		if (FChar::IsDigit(Char) || Char == '.' || Char == ',')
			Number += Char;
	}
	TArray<FString> Pieces;
	const bool bDecimalComma = Number.ParseIntoArray(Pieces, TEXT(",")) == 2 && Pieces[1].Len() == 2;
	return Number.Replace(TEXT(","), bDecimalComma ? TEXT(".") : TEXT(""));
}

FString UPG2ControllerShopMicropayments::GetRoundedOldPrice(int32 Percentage, float Price)
{
	constexpr float WholeNumbersFrom = 1000.0f;
	const float Old = Percentage < 100 ? Price * 100.0f / static_cast<float>(100 - Percentage) : Price;
	const int32 Whole = FMath::TruncToInt(Old);
	if (Old > WholeNumbersFrom)
		return FString::FromInt(Whole + 1);
	const float Cents = Old - static_cast<float>(Whole);
	if (Cents < 0.3f)
		return FString::FromInt(FMath::Max(Whole - 1, 0)) + TEXT(".99");
	return FString::FromInt(Whole) + (Cents < 0.7f ? TEXT(".49") : TEXT(".99"));
}

void UPG2ControllerShopMicropayments::OnRestoreFinished(EStoreResult Result, const TArray<FStorePurchase>&)
{
	if (UPG2ControllerAnalytics* Analytics = GameInstance->GetControllerAnalytics())
		Analytics->LogEvent(TEXT("store_restore"), {.Texts = {{TEXT("success"), LexToString(IsStoreSuccess(Result))}}});
}
