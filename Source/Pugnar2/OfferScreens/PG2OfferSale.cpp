#include "OfferScreens/PG2OfferSale.h"

#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAds.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Offers/PG2ControllerOffers.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/PG2PlayerParameters.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PG2StoreUtils.h"
#include "Controllers/PG2ControllerWidgets.h"
#include "MenuHUD/PG2HUD.h"
#include "OfferScreens/PG2PopupRvWidget.h"

namespace
{
const TCHAR* const CounterKey = TEXT("AdCounter");
const TCHAR* const TimestampKey = TEXT("AdTimestamp");
const TCHAR* const AttemptKey = TEXT("AdAttempt");
const TCHAR* const BoostWord = TEXT("Boost_");
}

UPG2OfferSale* UPG2OfferSale::Create(UPG2GameInstance* Game, const FString& OfferName, const TArray<FString>& Rewards)
{
	TArray<FString> Adjusted;
	for (int32 Index = 0; Index < Rewards.Num(); ++Index)
	{
		FString Kind, Amount;
		if (!Rewards[Index].Split(TEXT(" "), &Kind, &Amount))
			continue;
		Amount = GetParameter(Game, OfferName, FirstReward + Index, Amount);
		if (FCString::Atoi(*Amount) > 0)
			Adjusted.Add(Kind + TEXT(" ") + Amount);
	}
	return CreateParametric(Game, OfferName, OfferName, Adjusted);
}

UPG2OfferSale* UPG2OfferSale::CreateParametric(
	UPG2GameInstance* Game, const FString& OfferName, const FString& SettingsName, const TArray<FString>& Rewards)
{
	UPG2OfferSale* Sale = NewObject<UPG2OfferSale>();
	Sale->Rewards = Rewards;
	Sale->Init(Game, OfferName, SettingsName);
	return Sale;
}

FString UPG2OfferSale::GetParameter(
	const UPG2GameInstance* Game, const FString& OfferName, int32 Index, const FString& Default)
{
	return FPG2PlayerParameters(*Game).GetElement(OfferName, Index, Default);
}

EOfferPaymentScheme UPG2OfferSale::ParsePaymentScheme(const FString& Text)
{
	const TMap<FString, EOfferPaymentScheme> Schemes = {{TEXT("IAP"), EOfferPaymentScheme::IAP},
		{TEXT("RV"), EOfferPaymentScheme::RV}, {TEXT("IAP/RV"), EOfferPaymentScheme::IAPRV}};
	return Schemes.FindRef(Text);
}

void UPG2OfferSale::Init(UPG2GameInstance* Game, const FString& InOfferName, const FString& SettingsName)
{
	constexpr int32 Product = 0, Scheme = 1, Videos = 2, Minutes = 3;
	GameInstance = Game;
	OfferName = InOfferName;
	const UPG2ControllerOffers* Offers = Game->GetControllerOffers();
	if (const FStoreOfferInfo* Offer = Offers ? Offers->FindOffer(OfferName) : nullptr)
	{
		ProductId = Offers->GetReplacementStoreProduct(GetParameter(Game, SettingsName, Product, Offer->Name));
		PaymentScheme = ParsePaymentScheme(GetParameter(Game, SettingsName, Scheme, TEXT("IAP")));
	}
	else
	{
		// The store knows nothing of what is had for videos alone.
		PaymentScheme = ParsePaymentScheme(GetParameter(Game, SettingsName, Scheme, FString()));
	}
	MaxAds = FCString::Atoi(*GetParameter(Game, SettingsName, Videos, TEXT("10")));
	ResetMinutes = FCString::Atoi(*GetParameter(Game, SettingsName, Minutes, TEXT("1440")));
	UPG2ControllerStore* Store = Game->GetControllerStore();
	if (Store && !ProductId.IsEmpty() && !Store->ContainsProductId(ProductId))
		Store->TriggerQuery();
	RefreshVideos();
}

UPG2PlayerProfile& UPG2OfferSale::GetProfile() const
{
	return *GameInstance->GetPlayerProfile();
}

FKeyedRecord& UPG2OfferSale::GetRecord() const
{
	return GetProfile().GetNamedRecord(OfferName);
}

int32 UPG2OfferSale::GetTotalXP() const
{
	int32 XP =
		GameInstance->GetControllerOffers() ? GameInstance->GetControllerOffers()->GetOfferTotalValue(OfferName) : 0;
	for (const FString& Reward : Rewards)
	{
		if (PG2StoreUtils::ParseRewardType(Reward) == EPG2RewardType::XP)
			XP += PG2StoreUtils::GetRewardAmount(Reward);
	}
	return XP;
}

void UPG2OfferSale::SetBusy(bool bNewBusy)
{
	if (std::exchange(bBusy, bNewBusy) == bNewBusy)
		return;
	// The answer must find it, even if the screen has gone.
	if (bBusy)
		AddToRoot();
	else
		RemoveFromRoot();
	OnChanged.Broadcast();
}

// --- For money

bool UPG2OfferSale::CanBuy() const
{
	const UPG2ControllerStore* Store = GameInstance->GetControllerStore();
	const bool bForSale = PaymentScheme == EOfferPaymentScheme::IAP || PaymentScheme == EOfferPaymentScheme::IAPRV;
	return bForSale && !bBusy && Store && Store->ContainsProductId(ProductId) && !Store->IsPurchaseRunning();
}

void UPG2OfferSale::Buy()
{
	if (!CanBuy())
		return;
	UPG2ControllerStore* Store = GameInstance->GetControllerStore();
	SetBusy(true);
	PurchaseHandle = Store->OnPurchaseResult.AddUObject(this, &UPG2OfferSale::OnPurchaseResult);
	Store->AddPurchaseListener(ProductId, TEXT("Offer"));
	Store->Trigger(ProductId);
}

void UPG2OfferSale::OnPurchaseResult(EStoreResult Result, const FStorePurchase& Purchase, bool bRestored)
{
	if (!Purchase.ProductId.Contains(ProductId))
		return;
	GameInstance->GetControllerStore()->OnPurchaseResult.Remove(PurchaseHandle);
	const bool bHadIt = bRestored || Result == EStoreResult::Restored;
	if (Result == EStoreResult::Success && !bHadIt)
		GrantOfferContents();
	SetBusy(false);
	if (bHadIt || Result == EStoreResult::Success)
		OnSold.Broadcast(bHadIt ? TEXT("Restore") : TEXT("Buy"));
}

// --- For videos

int64 UPG2OfferSale::GetSecondsUntilReset() const
{
	const UPG2ControllerStore* Store = GameInstance->GetControllerStore();
	const int64 Now = Store ? Store->GetServerTimestamp() : 0;
	return FCString::Atoi64(*GetRecord().Get(TimestampKey, TEXT("0"))) + int64(ResetMinutes) * 60 - Now;
}

void UPG2OfferSale::RefreshVideos()
{
	AdCounter = GetRecord().GetInt(CounterKey);
	if (AdCounter < 1 || GetSecondsUntilReset() >= 0)
		return;
	AdCounter = 0;
	GetRecord().SetInt(CounterKey, 0);
	GetRecord().SetInt(AttemptKey, GetRecord().GetInt(AttemptKey) + 1);
	GetProfile().Save();
}

bool UPG2OfferSale::CanWatchVideo() const
{
	const bool bForVideos = PaymentScheme == EOfferPaymentScheme::RV || PaymentScheme == EOfferPaymentScheme::IAPRV;
	return bForVideos && MaxAds > 0 && !bBusy && GameInstance->GetControllerAds()->CanShowAd(ERVPlacement::ERV_OfferAd);
}

void UPG2OfferSale::WatchVideo()
{
	if (!CanWatchVideo())
		return;
	SetBusy(true);
	GameInstance->GetControllerAds()->ShowRewardedVideo(ERVPlacement::ERV_OfferAd,
		FOnRewardedVideoFinished::CreateWeakLambda(
			this, [this](ERVPlacement, bool bSuccess) { OnRewardVideoFinished(bSuccess); }),
		OfferName);
}

void UPG2OfferSale::OnRewardVideoFinished(bool bSuccess)
{
	GameInstance->GetControllerAnalytics()->LogEvent(TEXT("ads_offerWatched"),
		{.Texts = {{TEXT("placement"), OfferName}, {TEXT("success"), LexToString(bSuccess)}},
			.Integers = {{TEXT("currentRV"), AdCounter + bSuccess}, {TEXT("finalRV"), MaxAds},
				{TEXT("attempt"), GetRecord().GetInt(AttemptKey)}}});
	if (!bSuccess)
		return SetBusy(false);
	FKeyedRecord& Record = GetRecord();
	if (++AdCounter == 1)
		Record.Set(
			TimestampKey, FString::Printf(TEXT("%lld"), GameInstance->GetControllerStore()->GetServerTimestamp()));
	const bool bPaid = AdCounter >= MaxAds;
	if (bPaid)
	{
		AdCounter = 0;
		Record.SetInt(AttemptKey, 0);
		// Nobody has paid the store, so it gives nothing by itself.
		GameInstance->GetControllerOffers()->GrantStoreOfferContents(ProductId);
		GrantOfferContents();
	}
	Record.SetInt(CounterKey, AdCounter);
	GetProfile().Save();
	SetBusy(false);
	if (!bPaid)
		return;
	OnSold.Broadcast(TEXT("BuyForRV"));
	APG2HUD* HUD = GameInstance->GetMenuHUD();
	if (MaxAds > 1 && HUD && GameInstance->GetControllerWidgets()->IsRVPopupEnabled())
		UPG2PopupRvWidget::Open(*HUD, Rewards);
}

void UPG2OfferSale::ReportDecision(const FString& Decision) const
{
	static const TCHAR* const Schemes[] = {TEXT("None"), TEXT("IAP"), TEXT("RV"), TEXT("IAP/RV")};
	static_assert(static_cast<int32>(EOfferPaymentScheme::IAPRV) == 3);
	GameInstance->GetControllerAnalytics()->LogEvent(ReportName,
		{.Texts = {{TEXT("offerName"), OfferName}, {TEXT("offerProductId"), ProductId}, {TEXT("decision"), Decision},
			 {TEXT("where"), Place}, {TEXT("paymentScheme"), Schemes[static_cast<int32>(PaymentScheme)]},
			 {TEXT("itemsList"), FString::Join(Rewards, TEXT(", "))}}});
}

// --- What is in it

void UPG2OfferSale::GrantOfferContents() const
{
	UPG2PlayerProfileManager* Purse = UPG2PlayerProfileManager::Create(GameInstance.Get(), &GetProfile());
	for (const FString& Reward : Rewards)
	{
		if (Reward.StartsWith(BoostWord))
			GrantBoosts(Reward);
		else
			PG2StoreUtils::GrantReward(*Purse, Reward, OfferName);
	}
	GetProfile().Save();
}

void UPG2OfferSale::GrantBoosts(const FString& Reward) const
{
	FString UID, Amount;
	Reward.Split(TEXT(" "), &UID, &Amount);
	// The first one is called Boost_00.
	const int32 Kind = FCString::Atoi(*UID.RightChop(FCString::Strlen(BoostWord))) + 1;
	for (int32 Count = FCString::Atoi(*Amount); Count > 0; --Count)
		GetProfile().GetCurrentFighter()->AddBoost(static_cast<EBoostsType>(Kind));
}
