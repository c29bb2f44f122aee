#include "Offers/PG2ControllerOffers.h"

#include "Career/MapTutorial.h"
#include "Core/Log.h"
#include "Core/Optional.h"
#include "Events/PG2ControllerBoxingPass.h"
#include "Events/PG2ControllerLiveOps.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerRemotePush.h"
#include "Menu/PG2ControllerNewsBar.h"
#include "MenuHUD/PG2HUD.h"
#include "OfferScreens/PG2OfferSale.h"
#include "Offers/PG2ControllerDoubleOffer.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Segmentation/PG2ControllerRemoteMLOffers.h"
#include "Shared/PG2PlayerParameters.h"
#include "Shared/PG2Utils.h"
#include "Shared/ServerTime.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PG2StoreUtils.h"

DEFINE_LOG_CATEGORY_STATIC(LogOffers, Log, All);

namespace
{
const FString InterstitialHolder = TEXT("InterstitialOfferLock");
const TCHAR* const FeatureSection = TEXT("SegmentationFeatures");
const FString TimelineRecord = TEXT("Timeline");

/** Minutes as seconds; 0 for what isn't a number. */
int32 ReadMinutes(const FString& Text)
{
	return Text.IsNumeric() ? FCString::Atoi(*Text) * 60 : 0;
}
}

// --- Timelines

void UPG2ControllerOffers::RebuildTimelines()
{
	constexpr int32 MostTimelines = 10;
	Timelines.Empty();
	const FPG2PlayerParameters Parameters(*GameInstance, TEXT("Seg_TimelinesFeatures"));
	for (uint8 Place = 0; Place < static_cast<uint8>(EOfferTrigger::Count); ++Place)
	{
		const EOfferTrigger Trigger = static_cast<EOfferTrigger>(Place);
		for (int32 Number = 1; Number <= MostTimelines; ++Number)
			ReadTimeline(Trigger,
				Parameters.GetText(GetOfferTriggerName(Trigger) + FString::Printf(TEXT("Timeline%.2d"), Number)));
	}
	const TArray<FString> Blocker = FPG2PlayerParameters(*GameInstance, FeatureSection).GetTexts(TEXT("PopupBlocker"));
	bPopupBlocker = !Blocker.IsEmpty() && Blocker[0] == TEXT("true");
	PopupBlockerSeconds = Blocker.Num() > 1 ? FCString::Atoi(*Blocker[1]) : 0;
}

void UPG2ControllerOffers::ReadTimeline(EOfferTrigger Trigger, const FString& Text)
{
	// A name, start, duration and cooldown, and the offers.
	constexpr int32 FirstOffer = 4;
	TArray<FString> Pieces = PG2Utils::SplitString(Text, TEXT(","), true, true);
	if (Pieces.Num() < FirstOffer)
		return;
	const int32 Start = ReadMinutes(Pieces[1]);
	const int32 Duration = ReadMinutes(Pieces[2]);
	const int32 Cooldown = ReadMinutes(Pieces[3]);
	Pieces.RemoveAt(0, FirstOffer);
	Timelines.Add({Trigger, MoveTemp(Pieces), Start, Duration < 1 ? 0 : Start + Duration, Cooldown});
}

FString UPG2ControllerOffers::GetTimelineOffer(EOfferTrigger Trigger)
{
	UPG2PlayerProfile* Profile = GetProfile();
	const int32 Now =
		FMath::TruncToInt(static_cast<float>(Profile->GetTotalPlayTime() - Profile->GetTutorialCompletionTime()));
	for (int32 Index = Timelines.Num() - 1; Index >= 0; --Index)
	{
		FTimeline& Timeline = Timelines[Index];
		if (Timeline.Trigger != Trigger)
			continue;
		if (Timeline.End >= 1 && Now >= Timeline.End)
		{
			Timelines.RemoveAt(Index);
			continue;
		}
		FKeyedRecord& Record = Profile->GetNamedRecord(TimelineRecord);
		const FString Name = GetOfferTriggerName(Trigger);
		Timeline.Offers.RemoveAll([this](const FString& Offer) { return !IsOfferAvailable(Offer); });
		const TArray<FString> Offers =
			Timeline.Offers.FilterByPredicate([this](const FString& Offer) { return CanBeTaken(Offer); });
		if (Offers.IsEmpty() || Now < Timeline.Start || Now < Record.GetInt(Name + TEXT("ShowTime")))
			continue;
		const int32 Turn = FMath::Max(Record.GetInt(Name + TEXT("Index")), 0) % Offers.Num();
		Record.SetInt(Name + TEXT("Index"), Turn + 1);
		Record.SetInt(Name + TEXT("ShowTime"), Now + Timeline.Cooldown);
		Profile->Save();
		return Offers[Turn];
	}
	return FString();
}

// --- What may be shown

TOptional<bool> UPG2ControllerOffers::IsSpecialOfferAvailable(const FString& OfferName) const
{
	const UPG2PlayerProfile& Profile = *GetProfile();
	const UPG2ControllerStore* Store = GameInstance->GetControllerStore();
	const UPG2ControllerOnlineSettings& Settings = *GameInstance->GetControllerOnlineSettings();
	if (OfferName == TEXT("DoubleOffer"))
		return GameInstance->GetControllerDoubleOffer()
			&& GameInstance->GetControllerDoubleOffer()->IsDoubleOfferAvailable();
	if (OfferName == TEXT("Subscription"))
		return Store && !Store->IsSubscriptionActive(StoreSubscription_Any);
	if (OfferName == TEXT("MicroSubscriptionOffer"))
		return !Profile.IsMicroSubscriptionBought() && Store && !Store->IsMicroSubscriptionActive()
			&& Store->ContainsProductId(PG2StoreSubscriptions::GetProductId(StoreSubscription_Micro));
	if (OfferName == TEXT("BoxingPassOffer"))
		return !Profile.HasPremiumBoxingPass() && GameInstance->GetControllerBoxingPass()
			&& GameInstance->GetControllerBoxingPass()->GetSecondsLeft() > 0;
	if (OfferName == TEXT("NoAdsOffer"))
		return !Profile.AreAdsRemoved();
	if (OfferName == TEXT("LiveOpsPopup"))
	{
		const UPG2ControllerLiveOps* LiveOps = GameInstance->GetControllerLiveOps();
		return LiveOps && Profile.GetServerValue(EPlayerStep::MapLesson) >= MapTutorial::Finished
			&& (LiveOps->IsEventActive() || LiveOps->IsFinished());
	}
	if (OfferName == TEXT("DiscordPopup"))
		return Settings.GetBool(TEXT("PopupEnabled"), TEXT("Discord"), true)
			&& !GetProfile()->GetNamedRecord(TEXT("Discord")).GetInt(TEXT("Shown"));
	if (OfferName == TEXT("BlackFridayPopup") || OfferName == TEXT("ArenasIntroductionPopup")
		|| OfferName == TEXT("LotteryNewPrizes"))
		return true;
	if (OfferName == TEXT("ItemOfTheDayPopup"))
		return Settings.GetBool(TEXT("Enabled"), TEXT("ItemPopup"))
			&& GameInstance->GetControllerNewsBar()->IsItemOfTheDayPopupAvailable();
	return {};
}

bool UPG2ControllerOffers::CanBeDelivered(const FStoreOfferInfo& Offer) const
{
	TArray<FString> Rewards = Offer.Contents;
	Rewards.Append(GetContents(Offer));
	const FString* Unknown =
		Rewards.FindByPredicate([](const FString& Reward) { return !PG2StoreUtils::IsKnown(Reward); });
	if (Unknown && !Undeliverable.Contains(Offer.OfferName))
	{
		Undeliverable.Add(Offer.OfferName);
		PG_LOG(LogOffers, Error, TEXT("%s isn't sold: nobody knows \"%s\""), *Offer.OfferName, **Unknown);
	}
	return !Unknown;
}

bool UPG2ControllerOffers::IsOfferAvailable(const FString& OfferName) const
{
	const UPG2PlayerProfile* Profile = GetProfile();
	if (!Profile || Profile->IsOfferPurchaseValid(OfferName))
		return false;
	if (const TOptional<bool> Special = IsSpecialOfferAvailable(OfferName))
		return *Special;

	const FStoreOfferInfo* Offer = FindOffer(OfferName);
	if (!Offer)
		return false;
	static const TArray<FString> Champions = {TEXT("TripleChampOffer"), TEXT("TripleChampSoulMarkMaverickOffer")};
	const bool bChampions = Champions.Contains(OfferName);
	if (Offer->ContentsByStore)
		return !bChampions;
	// Who has one of the champions may still want the others.
	const bool bOwned = bChampions ? CountOwned(GetOfferBoxers(*Offer)) > 1 : AreItemsOwned(*Offer);
	return !bOwned && CanBeDelivered(*Offer);
}

bool UPG2ControllerOffers::CanBeTaken(const FString& OfferName) const
{
	const auto IsSold = [this](const FString& Product)
	{ return !GameInstance->GetControllerStore()->IsProductMissing(Product); };
	if (OfferName == TEXT("DoubleOffer"))
		return GameInstance->GetControllerDoubleOffer()->GetProductIds().ContainsByPredicate(IsSold);
	const FStoreOfferInfo* Offer = FindOffer(OfferName);
	// Others look after themselves, or only tell something.
	if (!Offer || IsSold(GetProductId(*Offer)))
		return true;
	return UPG2OfferSale::IsVideoReady(*GameInstance, OfferName);
}

bool UPG2ControllerOffers::IsQuietTime() const
{
	const UPG2ControllerStore* Store = GameInstance->GetControllerStore();
	const int64 Now = Store ? Store->GetServerTimestamp() : -1;
	return Now < 0 || Now < GetProfile()->GetPopupsBlockedUntil();
}

bool UPG2ControllerOffers::IsBlocked(const FString& OfferName, bool bOnlyOffers) const
{
	const int64 Now = GameInstance->GetControllerStore()->GetServerTimestamp();
	return bPopupBlocker && !OfferName.Contains(TEXT("noads")) && (!bOnlyOffers || OfferName.Contains(TEXT("offer")))
		&& Now < ServerTime::GetPast(GetProfile()->GetLastInterstitialTime(), Now) + PopupBlockerSeconds;
}

FOfferRules UPG2ControllerOffers::GetRules(const FString& OfferName) const
{
	FOfferRules Rules{.Variant = OfferName};
	for (const FString& Rule : FPG2PlayerParameters(*GameInstance, FeatureSection).GetTexts(OfferName))
	{
		FString Kind, Value;
		if (!Rule.Split(TEXT("-"), &Kind, &Value))
			continue;
		if (Kind == TEXT("U"))
			Rules.Variant = OfferName + TEXT("-") + Value;
		else if (Kind == TEXT("H"))
			Rules.Hours = FCString::Atoi(*Value);
		else
			continue;
		Rules.bOnce = true;
	}
	return Rules;
}

bool UPG2ControllerOffers::IsOver(const FString& OfferName) const
{
	UPG2PlayerProfile& Profile = *GetProfile();
	const FOfferRules Rules = GetRules(OfferName);
	const bool bRanOut =
		Rules.Hours > 0 && Profile.HasOfferStarted(Rules.Variant) && Profile.GetOfferSecondsLeft(Rules.Variant) == 0;
	return bRanOut || (Rules.bOnce && Profile.IsOfferExcluded(Rules.Variant));
}

void UPG2ControllerOffers::StartOffer(const FString& OfferName) const
{
	UPG2PlayerProfile& Profile = *GetProfile();
	const FOfferRules Rules = GetRules(OfferName);
	if (Rules.Hours < 1 || Profile.HasOfferStarted(Rules.Variant))
		return;
	Profile.StartOffer(Rules.Variant);
	Profile.StartOfferTimer(Rules.Variant, Rules.Hours);
	Profile.Save();
}

// --- Showing

bool UPG2ControllerOffers::IsChosenRemotely() const
{
	UPG2ControllerRemoteMLOffers* Remote = GameInstance->GetControllerRemoteMLOffers();
	return Remote && Remote->IsEnabled();
}

bool UPG2ControllerOffers::ShowTriggerOffer(EOfferTrigger Trigger, const FSimpleDelegate& OnClosed, bool bForce)
{
	APG2HUD* HUD = GameInstance->GetMenuHUD();
	const UPG2ControllerRemotePush* Messages = GameInstance->GetControllerRemotePush();
	// What comes up takes its turn, and must be seen.
	if (!HUD || HUD->CheckPopupVisible() || IsQuietTime() || (Messages && Messages->HasMessageForPlayer()))
		return false;
	const FString Offer = IsChosenRemotely() ? GameInstance->GetControllerRemoteMLOffers()->GetTimelineOffer(Trigger)
											 : GetTimelineOffer(Trigger);
	if (IsBlocked(Offer, true))
		return false;
	if (Offer.IsEmpty() || !TryShowOffer({Offer, Trigger, FString(), OnClosed}, bForce, true))
		return false;
	// Where none comes up, members still hear what waits for them.
	GameInstance->GetControllerStore()->bSkipNextPopup = true;
	return true;
}

bool UPG2ControllerOffers::ShowOfferIfAllowed(
	const FString& OfferName, EOfferTrigger Trigger, const FSimpleDelegate& OnClosed, bool bForce)
{
	if (IsChosenRemotely())
		return TryShowOffer(
			{GameInstance->GetControllerRemoteMLOffers()->GetTimelineOffer(Trigger), Trigger, FString(), OnClosed},
			bForce, false);
	return !IsQuietTime() && !IsBlocked(OfferName, false)
		&& TryShowOffer({OfferName, Trigger, FString(), OnClosed}, bForce, false);
}

bool UPG2ControllerOffers::TryShowOffer(FOfferRequest Request, bool bForce, bool bApplyTimedOffer)
{
	Request.Offer = GetReplacementOffer(Request.Offer);
	PG_LOG(LogOffers, Log, TEXT("Trying to show offer:%s"), *Request.Offer);
	UPG2PlayerProfile* Profile = GetProfile();
	// On a profile from another device, the player may have played less.
	const double SinceLast = Profile->GetTotalPlayTime() - LastOfferShownTime;
	const bool bTooSoon = LastOfferShownTime > 0.0 && SinceLast >= 0.0 && SinceLast < OffersCooldownTime;
	if (!GameInstance->GetMenuHUD() || Request.Offer.IsEmpty() || !IsOfferAvailable(Request.Offer)
		|| (!bForce && (OfferLock.IsLocked() || bTooSoon || !CanBeTaken(Request.Offer))))
		return false;

	// One that ends soon goes first.
	FString Timed = bApplyTimedOffer ? Profile->ExpireOffers() : FString();
	const bool bBought = Profile->IsOfferExcluded(Timed);
	Timed.Split(TEXT("-"), &Timed, nullptr);
	if (!bBought && IsOfferAvailable(Timed) && CanBeTaken(Timed))
		Request.Offer = Timed;
	if (IsOver(Request.Offer))
		return false;
	if (Request.Place.IsEmpty())
		Request.Place = GetOfferTriggerName(Request.Trigger);
	for (const FShowOffer& Screen : Screens)
	{
		if (Screen.IsBound() && Screen.Execute(Request))
			return true;
	}
	return false;
}

void UPG2ControllerOffers::MarkOfferShown()
{
	LastOfferShownTime = GetProfile()->GetTotalPlayTime();
}

bool UPG2ControllerOffers::ShowAppLaunchOffer()
{
	if (std::exchange(bAppLaunchOfferDone, true))
		return false;
	for (const FString& Offer :
		FPG2PlayerParameters(*GameInstance, TEXT("Seg_AppLaunchOffers")).GetTexts(TEXT("AppLaunchOffers")))
	{
		if (IsOfferAvailable(Offer) && CanBeTaken(Offer))
			return ShowOfferIfAllowed(Offer, EOfferTrigger::AppLaunch);
	}
	return false;
}

void UPG2ControllerOffers::LockForInterstitialOffer()
{
	if (IsOfferAvailable(FPG2PlayerParameters(*GameInstance, FeatureSection).GetText(TEXT("InterstitialOffer"))))
		OfferLock.AddHolder(InterstitialHolder);
}

void UPG2ControllerOffers::UnlockInterstitialOffer()
{
	OfferLock.RemoveHolder(InterstitialHolder);
}

void UPG2ControllerOffers::ShowInterstitialOffer()
{
	const FString Offer = FPG2PlayerParameters(*GameInstance, FeatureSection).GetText(TEXT("InterstitialOffer"));
	const FSimpleDelegate Unlock = FSimpleDelegate::CreateUObject(this, &UPG2ControllerOffers::UnlockInterstitialOffer);
	if (!CanBeTaken(Offer) || !TryShowOffer({Offer, EOfferTrigger::Interstitial, FString(), Unlock}, true, false))
		Unlock.ExecuteIfBound();
}
