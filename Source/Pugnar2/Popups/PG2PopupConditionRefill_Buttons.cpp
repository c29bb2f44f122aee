#include "Popups/PG2PopupConditionRefill.h"

#include "Career/PG2PanelCareerMap.h"
#include "Career/PG2PanelMenuCarrierFight.h"
#include "EventScreens/PG2PanelTournaments.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "Marketing/PG2ControllerAds.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerAnalyticsHelper.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupController.h"
#include "PreFight/PG2PanelPreFightSuggestions.h"
#include "Club/PG2PopupMicroSubscription.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/PG2PlayerParameters.h"
#include "Shared/PayingTap.h"
#include "Store/PG2ControllerStore.h"
#include "Training/PG2ControllerMenuTutorial.h"

void UPG2PopupConditionRefill::PlayPointSound() const
{
	const bool bFull = GetProfile().GetCondition() >= GetProfile().GetMaxCondition();
	const TCHAR* const Sound = bFull ? TEXT("CUE_GUI_UPGRADE_STARS_FINAL") : TEXT("CUE_GUI_UPGRADE_STARS_PROGRESS");
	InterfaceSound::Play(Sound);
}

void UPG2PopupConditionRefill::Refill(int32 Points)
{
	GetProfile().RefillCondition(Points);
	UpdateCondition();
	GetProfile().Save();
	// The next one may have a price.
	FPayingTap::Note();
	PlayPointSound();
}

void UPG2PopupConditionRefill::NoteFirstRefill() const
{
	GetProfile().SetServerValue(EPlayerStep::FirstRefill, 1);
}

bool UPG2PopupConditionRefill::Pay(const FRefillPrice& Price, const TCHAR* Item) const
{
	return GetHUD()->GetPlayerProfileManager()->SpendCurrencyWithEvent(Price.Amount, Price.Currency, Item);
}

void UPG2PopupConditionRefill::RefillOne()
{
	if (!GetOffer().bSingle)
		return;
	if (!GetProfile().SpendFreeRefills(1))
		return BuyAsShown(&FConditionOffer::SinglePrice, false);
	Report(TEXT("FreeRefill"), true);
	NoteFirstRefill();
	Refill(1);
}

void UPG2PopupConditionRefill::BuyForMoney(bool bFull)
{
	const FConditionOffer Offer = GetOffer();
	const auto Price = bFull ? &FConditionOffer::FullCash : &FConditionOffer::SingleCash;
	if ((bFull ? Offer.bFull : Offer.bSingle) && (Offer.*Price).Amount > 0)
		BuyAsShown(Price, bFull);
}

void UPG2PopupConditionRefill::RefillAll()
{
	if (!GetOffer().bFull)
		return;
	if (!GetProfile().SpendFreeFullRefills(1))
		return BuyAsShown(&FConditionOffer::FullPrice, true);
	Report(TEXT("FreeFullRefill"), true);
	NoteFirstRefill();
	Refill(GetProfile().GetMaxCondition());
}

void UPG2PopupConditionRefill::BuyAsShown(FRefillPrice FConditionOffer::*Price, bool bFull)
{
	const FConditionOffer Offer = GetOffer();
	// The last video may have gone since, and the player's new group may have other prices.
	if (Offer.*Price != ShownOffer.*Price)
		return RefreshView();
	Buy(Offer.*Price, bFull);
}

void UPG2PopupConditionRefill::Buy(const FRefillPrice& Price, bool bFull)
{
	if (Price.IsVideo())
		return WatchVideo(bFull);
	if (!Pay(Price, bFull ? TEXT("Max condition Refill") : TEXT("Slot condition refill")))
		return;
	GetGameInstance().GetControllerGameEvents()->RegisterEventOccurrence(EGameEvent::WaitSkipped,
		{{.Name = TEXT("Level"), .StringValue = FString::FromInt(GetProfile().GetCondition() + 1)},
			{.Name = TEXT("StatName"), .StringValue = TEXT("Condition")}});
	if (bFull)
		GetGameInstance().GetControllerAnalyticsHelper()->AddStaminaPackBought();
	if (!bFull || IsNewerPopupUsed())
		NoteFirstRefill();
	Report(bFull ? TEXT("FullRefill") : TEXT("Refill"), true);
	Refill(bFull ? GetProfile().GetMaxCondition() : 1);
}

// --- For videos

int32 UPG2PopupConditionRefill::GetVideosLeft(int32 Needed, bool bFull) const
{
	constexpr int32 EnoughToGoOn = 2;
	const int32 Watched = GetProfile().GetConditionAdsWatched(!bFull);
	UPG2ControllerAds& Ads = *GetGameInstance().GetControllerAds();
	const bool bCanWatch = Ads.CanShowAd(GetPlacement(bFull))
		|| (Watched >= EnoughToGoOn && Ads.CanShowAd(GetPlacement(bFull), true, true));
	return bCanWatch && Needed > 0 ? FMath::Max(Needed - Watched, 1) : 0;
}

ERVPlacement UPG2PopupConditionRefill::GetPlacement(bool bFull) const
{
	if (!GetProfile().IsNewEnergySystem())
		return ERVPlacement::ERV_Recovery;
	return bFull ? ERVPlacement::ERV_RecoveryFull : ERVPlacement::ERV_RecoverySingle;
}

void UPG2PopupConditionRefill::WatchVideo(bool bFull)
{
	if (std::exchange(bVideoRuns, true))
		return;
	const auto OnFinished = [this, bFull](ERVPlacement, bool bWatched)
	{
		bVideoRuns = false;
		Report(bWatched ? TEXT("WatchAdSuccess") : TEXT("WatchAdFail"), bWatched);
		if (bWatched)
			OnVideoWatched(bFull);
		else
			GetGameInstance().PrintMessage(TEXT("[OnRewardedVideoFail"), 15.0f);
		RefreshView();
	};
	VideosLeft = GetPrice(bFull).Amount;
	GetGameInstance().GetControllerAds()->ShowRewardedVideo(
		GetPlacement(bFull), FOnRewardedVideoFinished::CreateWeakLambda(this, OnFinished));
}

void UPG2PopupConditionRefill::OnVideoWatched(bool bFull)
{
	if (--VideosLeft > 0)
	{
		GetProfile().SetConditionAdsWatched(!bFull, GetProfile().GetConditionAdsWatched(!bFull) + 1);
		GetProfile().Save();
		return;
	}
	GetProfile().SetConditionAdsWatched(!bFull, 0);
	if (IsNewerPopupUsed())
		GetGameInstance().GetControllerAnalytics()->LogEvent(
			bFull ? TEXT("RefillEnergyPopupMax") : TEXT("RefillEnergyPopupSingle"), {});
	Refill(bFull ? GetProfile().GetMaxCondition() : 1);
}

void UPG2PopupConditionRefill::Report(const TCHAR* Decision, bool bRefilled)
{
	UPG2ControllerAnalytics& Analytics = *GetGameInstance().GetControllerAnalytics();
	const int32 Condition = GetProfile().GetCondition();
	if (bRefilled)
		Analytics.LogEvent(TEXT("condition.refill"),
			{.Texts = {{TEXT("refillType"), Decision}},
				.Integers = {
					{TEXT("currentCondition"), Condition}, {TEXT("maxCondition"), GetProfile().GetMaxCondition()}}});
	Analytics.LogEvent(TEXT("popup.condition"),
		{.Texts = {{TEXT("decision"), Decision}}, .Integers = {{TEXT("conditionSlots"), Condition}}});
	bReported = true;
}

FConditionOffer UPG2PopupConditionRefill::GetOffer() const
{
	const int32 Missing = GetProfile().GetMaxCondition() - GetProfile().GetCondition();
	const bool bFreeSingle = GetProfile().GetFreeRefills() > 0;
	const FRefillPrice Single = bFreeSingle ? FRefillPrice() : GetPrice(false);
	FRefillPrice Full = GetProfile().GetFreeFullRefills() > 0 ? FRefillPrice() : GetPrice(true);
	// The older popup has no videos beside something free.
	if (bFreeSingle && Full.IsVideo() && !IsNewerPopupUsed())
		Full = GetCashPrice(true);
	// Nobody shall pay more for less.
	const bool bCheaper = Single.Amount < Full.Amount || Single.Currency != Full.Currency;
	const bool bFree = Single.Amount == 0 || Full.Amount == 0 || Single.IsVideo();
	// For the last point, the older popup has nothing but the full refill.
	const bool bSold = bCheaper && (Missing > 1 || IsNewerPopupUsed());
	// In the older popup some players have nothing but videos, as long as there are any.
	const bool bOnlyVideos = Single.IsVideo() && !IsNewerPopupUsed() && !GetProfile().IsNewEnergySystem()
		&& !FPG2PlayerParameters(GetGameInstance())
				.GetText(TEXT("ConditionRefill"), TEXT("HC,RV"))
				.Contains(TEXT("HC"));
	return {.bRested = Missing <= 0,
		.bSingle = Missing > 0 && (bFree || bSold),
		.SinglePrice = Single,
		.SingleCash = Single.IsVideo() && !bOnlyVideos ? GetCashPrice(false) : FRefillPrice(),
		.bFull = Missing > 0 && (!bOnlyVideos || Full.Amount == 0 || Full.IsVideo()),
		.FullPrice = Full,
		.FullCash = Full.IsVideo() && !bOnlyVideos ? GetCashPrice(true) : FRefillPrice()};
}

// --- The first refill

bool UPG2PopupConditionRefill::IsFirstRefillDue() const
{
	const UPG2ControllerMenuTutorial* Lessons = GetGameInstance().GetMenuTutorialController();
	return Lessons && Lessons->ConditionSegment && GetProfile().GetCondition() == 0
		&& GetProfile().GetServerValue(EPlayerStep::FirstRefill) == 0;
}

FRefillPrice UPG2PopupConditionRefill::PayFirstRefill()
{
	bLesson = true;
	const FRefillPrice Price = GetPrice(true);
	GetProfile().SetServerValue(EPlayerStep::FirstRefill, 1);
	GetHUD()->GetPlayerProfileManager()->AddCurrency(
		Price.Amount, Price.Currency, true, TEXT("TutorialConditionRefill"));
	return Price;
}

bool UPG2PopupConditionRefill::IsUnlimitedOnSale() const
{
	const UPG2ControllerStore* Store = GetGameInstance().GetControllerStore();
	return Store && !IsConditionUnlimited()
		&& Store->ContainsProductId(PG2StoreSubscriptions::GetProductId(StoreSubscription_Micro));
}

void UPG2PopupConditionRefill::OfferUnlimited()
{
	UPG2PopupMicroSubscription::Create(GetHUD()->GetPopupController(), TEXT("ConditionRefill"))->Open();
}

void UPG2PopupConditionRefill::ThanksClicked()
{
	bLevelUpShown = false;
	Dismiss();
}

void UPG2PopupConditionRefill::FightClicked()
{
	Dismiss();
	GoToFight();
}

void UPG2PopupConditionRefill::GoToFight()
{
	UPG2HUDNavigation* Navigation = GetHUD()->GetNavigation();
	UTWHUDObject* Panel = Navigation->GetCurrentPanel();
	UPG2PanelPreFightSuggestions* Suggestions =
		GetGameInstance().IsShopInventoryEnabled() ? nullptr : Cast<UPG2PanelPreFightSuggestions>(Panel);
	if (UPG2PanelMenuCarrierFight* Fight = Cast<UPG2PanelMenuCarrierFight>(Panel))
		Fight->OnFightClicked();
	else if (UPG2PanelCareerMap* Map = Cast<UPG2PanelCareerMap>(Panel))
		Map->GoToCurrentStage();
	else if (Suggestions)
		Suggestions->GoToFight();
	else if (UPG2PanelTournaments* Tournament = Cast<UPG2PanelTournaments>(Panel))
		Tournament->PressFightButton();
	else if (!TArray<FString>{TEXT("careerEvents"), TEXT("fighterCreator")}.Contains(Navigation->GetCurrentMenuName()))
		Navigation->OpenPanel(TEXT("careerMap"));
}

void UPG2PopupConditionRefill::OnCloseRequested()
{
	if (IsFirstRefillDue())
		ContinueLesson();
	else
		Close();
}

void UPG2PopupConditionRefill::Close()
{
	if (!bReported)
		Report(TEXT("Back"), false);
	Dismiss();
}

void UPG2PopupConditionRefill::OnHide()
{
	// Closing has stopped the countdown.
	UpdateCondition();
}
