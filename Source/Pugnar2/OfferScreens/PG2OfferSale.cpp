#include "OfferScreens/PG2OfferSale.h"

#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Marketing/PG2ControllerAds.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Offers/PG2ControllerOffers.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "Segmentation/PG2ControllerRemoteMLOffers.h"
#include "Shared/ServerTime.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PG2StoreUtils.h"
#include "Controllers/PG2ControllerWidgets.h"
#include "MenuHUD/PG2HUD.h"
#include "OfferScreens/PG2ControllerOfferWidgets.h"
#include "OfferScreens/PG2PopupRvWidget.h"

namespace
{
const TCHAR* const CounterKey = TEXT("AdCounter");
const TCHAR* const TimestampKey = TEXT("AdTimestamp");
const TCHAR* const AttemptKey = TEXT("AdAttempt");

/** As settings and reports write them, in the order of the schemes. */
const TCHAR* const SchemeWords[] = {TEXT("None"), TEXT("IAP"), TEXT("RV"), TEXT("IAP/RV")};
static_assert(GetArrayCount(SchemeWords) == static_cast<int32>(EOfferPaymentScheme::IAPRV) + 1);

/** Parameters of an offer. */
constexpr int32 Scheme = 1, Videos = 2, Minutes = 3;
const TCHAR* const UsualVideos = TEXT("10");

bool TakesVideos(EOfferPaymentScheme Payment, int32 Count)
{
	return (Payment == EOfferPaymentScheme::RV || Payment == EOfferPaymentScheme::IAPRV) && Count > 0;
}
}

UPG2OfferSale* UPG2OfferSale::Create(UPG2GameInstance* Game, const FString& OfferName, ESearchCase::Type SchemeCase)
{
	UPG2OfferSale* Sale = NewObject<UPG2OfferSale>();
	Sale->Init(Game, OfferName, SchemeCase);
	return Sale;
}

EOfferPaymentScheme UPG2OfferSale::ParsePaymentScheme(const FString& Text, ESearchCase::Type Case)
{
	for (int32 Index = 0; Index < GetArrayCount(SchemeWords); ++Index)
	{
		if (Text.Equals(SchemeWords[Index], Case))
			return static_cast<EOfferPaymentScheme>(Index);
	}
	return EOfferPaymentScheme::None;
}

void UPG2OfferSale::Init(UPG2GameInstance* Game, const FString& InOfferName, ESearchCase::Type SchemeCase)
{
	GameInstance = Game;
	OfferName = InOfferName;
	const UPG2ControllerOffers& Offers = *Game->GetControllerOffers();
	if (const FStoreOfferInfo* Offer = Offers.FindOffer(OfferName))
	{
		ProductId = Offers.GetProductId(*Offer);
		PaymentScheme = ParsePaymentScheme(Offers.GetParameter(OfferName, Scheme, TEXT("IAP")), SchemeCase);
		Contents = Offers.GetContents(*Offer);
		ReadContents();
	}
	else
	{
		// The store knows nothing of what is had for videos alone.
		PaymentScheme = ParsePaymentScheme(Offers.GetParameter(OfferName, Scheme), SchemeCase);
	}
	MaxAds = FCString::Atoi(*Offers.GetParameter(OfferName, Videos, UsualVideos));
	ResetMinutes = FCString::Atoi(*Offers.GetParameter(OfferName, Minutes, TEXT("1440")));
	UPG2ControllerStore* Store = Game->GetControllerStore();
	if (Store && !ProductId.IsEmpty())
	{
		Store->OnPurchaseResult.AddUObject(this, &UPG2OfferSale::OnPurchaseResult);
		if (!Store->ContainsProductId(ProductId))
			Store->TriggerQuery();
	}
	Game->OnPlayerProfileReplaced.AddUObject(this, &UPG2OfferSale::OnProfileReplaced);
	bAvailable = Offers.IsOfferAvailable(OfferName);
	if (UPG2ProfilesManager* Profiles = Game->GetProfilesManager())
		Profiles->OnProfileChanged.AddUObject(this, &UPG2OfferSale::EndIfOwned);
	RefreshVideos();
}

void UPG2OfferSale::OnProfileReplaced()
{
	RefreshVideos();
	OnChanged.Broadcast();
	EndIfOwned();
}

void UPG2OfferSale::EndIfOwned()
{
	if (bAvailable && !bBusy && !ProductId.IsEmpty()
		&& !GameInstance->GetControllerOffers()->IsOfferAvailable(OfferName))
		End(ExitDecision);
}

void UPG2OfferSale::End(const TCHAR* Decision)
{
	bAvailable = false;
	OnSold.Broadcast(Decision);
}

void UPG2OfferSale::ReadContents()
{
	const UPG2ControllerItems* Items = GameInstance->GetControllerItems();
	for (const FString& Reward : Contents)
	{
		if (PG2StoreUtils::ParseRewardType(Reward) != EPG2RewardType::Item)
			Rewards.Add(Reward);
		else if (const FCustomizable* Item = Items ? Items->FindItem(PG2StoreUtils::GetRewardItem(Reward)) : nullptr)
			(Item->Category == ECustomizableAppearanceType::ECAT_Body ? Boxers : Clothes).Add(Item);
	}
}

FString UPG2OfferSale::GetBoxerNames() const
{
	TArray<FString> Names;
	for (const FCustomizable* Boxer : Boxers)
		Names.Add(GameInstance->GetControllerItems()->GetItemDisplayName(*Boxer));
	return FString::Join(Names, TEXT(", "));
}

int32 UPG2OfferSale::GetBonusOnAllStats() const
{
	int32 Bonus = MAX_int32;
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
		Bonus = FMath::Min(Bonus, UPG2ControllerItems::GetTotalBonus(static_cast<EFighterStat>(Stat), Boxers));
	return Bonus;
}

const FBoost* UPG2OfferSale::GetAbility() const
{
	if (!Boxers.IsEmpty())
		return Boxers.Num() == 1 ? Boxers[0]->ResolvedBoost : nullptr;
	const FCustomizable* const* Item =
		Clothes.FindByPredicate([](const FCustomizable* Each) { return Each->ResolvedBoost != nullptr; });
	return Item ? (*Item)->ResolvedBoost : nullptr;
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
	return GameInstance->GetControllerOffers()->GetOfferTotalValue(OfferName);
}

int64 UPG2OfferSale::GetSecondsLeft() const
{
	const FOfferRules Rules = GameInstance->GetControllerOffers()->GetRules(OfferName);
	return Rules.Hours > 0 ? FMath::Max<int64>(GetProfile().GetOfferSecondsLeft(Rules.Variant), 0) : 0;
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
	Store->AddPurchaseListener(ProductId, TEXT("Offer"));
	Store->Trigger(ProductId, OfferName, Contents);
}

void UPG2OfferSale::OnPurchaseResult(EStoreResult Result, const FStorePurchase& Purchase, bool bRestored)
{
	if (!UPG2ControllerStore::IsSameProduct(Purchase.ProductId, ProductId))
		return;
	const bool bBegunHere = bBusy;
	const bool bHadIt = bRestored || Result == EStoreResult::Restored;
	SetBusy(false);
	if (bHadIt || Result == EStoreResult::Success)
		End(!bBegunHere ? ExitDecision : bHadIt ? TEXT("Restore") : TEXT("Buy"));
}

// --- For videos

int64 UPG2OfferSale::GetSecondsUntilReset() const
{
	const UPG2ControllerStore* Store = GameInstance->GetControllerStore();
	const int64 Now = Store ? Store->GetServerTimestamp() : 0;
	const int64 Start = FCString::Atoi64(*GetRecord().Get(TimestampKey, TEXT("0")));
	return (Now < 0 ? Start : ServerTime::GetPast(Start, Now)) + int64(ResetMinutes) * 60 - Now;
}

void UPG2OfferSale::RefreshVideos()
{
	AdCounter = GetRecord().GetInt(CounterKey);
	// A video that has begun in time counts with the others.
	if (AdCounter < 1 || bBusy || GetSecondsUntilReset() >= 0)
		return;
	AdCounter = 0;
	GetRecord().SetInt(CounterKey, 0);
	GetRecord().SetInt(AttemptKey, GetRecord().GetInt(AttemptKey) + 1);
	GetProfile().Save();
}

bool UPG2OfferSale::IsVideoReady(const UPG2GameInstance& Game, const FString& OfferName)
{
	const UPG2ControllerOffers& Offers = *Game.GetControllerOffers();
	const bool bWidget = Game.GetControllerOfferWidgets()->IsShownAsWidget(OfferName);
	return TakesVideos(ParsePaymentScheme(Offers.GetParameter(OfferName, Scheme),
						   bWidget ? ESearchCase::CaseSensitive : ESearchCase::IgnoreCase),
			   FCString::Atoi(*Offers.GetParameter(OfferName, Videos, UsualVideos)))
		&& Game.GetControllerAds()->CanShowAd(ERVPlacement::ERV_OfferAd);
}

bool UPG2OfferSale::IsForVideos() const
{
	return TakesVideos(PaymentScheme, MaxAds);
}

bool UPG2OfferSale::CanWatchVideo() const
{
	return IsForVideos() && !bBusy && GameInstance->GetControllerAds()->CanShowAd(ERVPlacement::ERV_OfferAd);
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

void UPG2OfferSale::ReportVideo(const TCHAR* Success) const
{
	GameInstance->GetControllerAnalytics()->LogEvent(TEXT("ads_offerWatched"),
		{.Texts = {{TEXT("placement"), OfferName}, {TEXT("success"), Success}},
			.Integers = {{TEXT("currentRV"), AdCounter}, {TEXT("finalRV"), MaxAds},
				{TEXT("attempt"), GetRecord().GetInt(AttemptKey)}}});
}

void UPG2OfferSale::OnRewardVideoFinished(bool bSuccess)
{
	if (!bSuccess)
	{
		ReportVideo(TEXT("fail"));
		return SetBusy(false);
	}
	FKeyedRecord& Record = GetRecord();
	if (++AdCounter == 1)
		Record.Set(
			TimestampKey, FString::Printf(TEXT("%lld"), GameInstance->GetControllerStore()->GetReceiptTimestamp()));
	const bool bPaid = AdCounter >= MaxAds;
	ReportVideo(bPaid ? TEXT("true") : TEXT("false"));
	if (bPaid)
	{
		AdCounter = 0;
		Record.SetInt(AttemptKey, 0);
		// Nobody has paid the store, so it gives nothing by itself.
		if (!ProductId.IsEmpty())
			GameInstance->GetControllerOffers()->GrantOffer(OfferName, Contents);
	}
	Record.SetInt(CounterKey, AdCounter);
	GetProfile().Save();
	SetBusy(false);
	if (!bPaid)
		return;
	End(TEXT("BuyForRV"));
	APG2HUD* HUD = GameInstance->GetMenuHUD();
	if (MaxAds > 1 && HUD && GameInstance->GetControllerWidgets()->IsRVPopupEnabled())
		UPG2PopupRvWidget::Open(*HUD, Contents);
}

void UPG2OfferSale::ReportDecision(const FString& Decision) const
{
	UPG2ControllerRemoteMLOffers* Remote = GameInstance->GetControllerRemoteMLOffers();
	const bool bRemote = Remote && Remote->IsEnabled() && Remote->HasOfferParameterVariant(OfferName);
	FPG2EventParameters Parameters{
		.Texts = {{TEXT("offerName"), OfferName}, {TEXT("offerProductId"), ProductId}, {TEXT("decision"), Decision},
			{TEXT("where"), Place}, {TEXT("paymentScheme"), SchemeWords[static_cast<int32>(PaymentScheme)]},
			{TEXT("isMLOffer"), LexToString(bRemote)}}};
	Parameters.Texts.Append(UPG2ControllerOffers::DescribeContents(Contents));
	GameInstance->GetControllerAnalytics()->LogEvent(ReportName, Parameters);
}
