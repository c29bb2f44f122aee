#include "Marketing/PG2ControllerAds.h"

#include "Career/PG2ControllerCareer.h"
#include "Core/DateTime.h"
#include "Core/OnScreenMessages.h"
#include "FirebaseKit.h"
#include "Events/PG2ControllerTimedEvents.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Marketing/PG2ControllerMarketingAnalyticsAttribution.h"
#include "MenuHUD/PG2HUD.h"
#include "MultiMobileAds.h"
#include "Object/TypeRegistry.h"
#include "Offers/PG2ControllerOffers.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/FindRow.h"
#include "Shared/ServerTime.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PG2VipManager.h"

namespace
{
using EPlace = ERVPlacement;
using FVideos = FAdsConfigVideo;

const TCHAR* const InterstitialType = TEXT("Interstitial");

template <typename Enum>
FString GetEnumName(Enum Value)
{
	return StaticEnum<Enum>()->GetNameStringByValue(static_cast<int64>(Value));
}
}

const UPG2ControllerAds::FPlacementRule UPG2ControllerAds::Rules[11] = {
	{EPlace::ERV_Recovery, EWindow::Recovery, EGameEvent::EnergyVideo, &FVideos::EnergyRecovery, false},
	{EPlace::ERV_RecoverySingle, EWindow::Recovery, EGameEvent::EnergyPointVideo, &FVideos::EnergyRecoverySingle,
		false},
	{EPlace::ERV_RecoveryFull, EWindow::Recovery, EGameEvent::FullEnergyVideo, &FVideos::EnergyRecoveryFull, false},
	{EPlace::ERV_Card, EWindow::Card, EGameEvent::CardVideo, &FVideos::StoreButton, false},
	{EPlace::ERV_MainMapCurrency, EWindow::MainMapCurrency, EGameEvent::MapVideo, &FVideos::MainMapCurrency, true},
	{EPlace::ERV_IngameBoost, EWindow::IngameBoost, EGameEvent::BoostVideo, nullptr, true},
	{EPlace::ERV_InstantStandUp, EWindow::InstantStandUp, EGameEvent::StandUpVideo, &FVideos::InstantStandUp, true},
	{EPlace::ERV_GymStatsAddStrength, EWindow::GymStrength, EGameEvent::StrengthVideo, &FVideos::GymStats, true},
	{EPlace::ERV_GymStatsAddStamina, EWindow::GymStamina, EGameEvent::StaminaVideo, &FVideos::GymStats, true},
	{EPlace::ERV_GymStatsAddSpeed, EWindow::GymSpeed, EGameEvent::SpeedVideo, &FVideos::GymStats, true},
	{EPlace::ERV_GymStatsAddHealth, EWindow::GymHealth, EGameEvent::HealthVideo, &FVideos::GymStats, true},
};

const UPG2ControllerAds::FPlacementRule* UPG2ControllerAds::FindRule(ERVPlacement Placement)
{
	return FindRow(Rules, &FPlacementRule::Placement, Placement);
}

FString UPG2ControllerAds::GetRVPlacementName(ERVPlacement Placement) const
{
	return Placement == EPlace::ERV_OfferAd ? TEXT("ERV_") + OfferAdName : GetEnumName(Placement);
}

FString UPG2ControllerAds::GetInterstitialPlacementName(EInterstisialPlacement Placement)
{
	return GetEnumName(Placement);
}

int32 UPG2ControllerAds::CountEvents(EGameEvent GameEvent) const
{
	return GameInstance->GetControllerGameEvents()->SumCountsOfType(GameEvent);
}

bool UPG2ControllerAds::IsVideoReady()
{
	const UMultiMobileAds* Ads = UMultiMobileAds::Get();
	return Ads && Ads->HasRewardedVideo();
}

bool UPG2ControllerAds::CanShowAd(ERVPlacement Placement, bool bIgnoreInterval, bool bIgnoreDailyCap)
{
	int64 Now = 0;
	if (!GetNow(Now) || ServerTime::IsAhead(AdsBlockedUntil, BlockAfterFailure, Now) || !IsVideoReady())
		return false;
	if (Placement == EPlace::ERV_DoubleCoins || Placement == EPlace::ERV_AQATest)
		return false;
	const FPlacementRule* Placing = FindRule(Placement);
	if (!Placing)
		return true;

	RollWindow(Placing->Window);
	const int32 Watched = GameInstance->GetControllerGameEvents()->GetOccurrenceCount(Placing->GameEvent);
	if (Placement == EPlace::ERV_IngameBoost)
		return Watched < VideoConfig.BoostsMax;
	const FVideoRule& Rule = VideoConfig.*Placing->Rule;
	const bool bRecovery = Placing->Window == EWindow::Recovery;
	if (!(bRecovery ? VideoConfig.EnergyRecovery : Rule).bEnabled)
		return false;
	if (!bIgnoreInterval && Now - ServerTime::GetPast(SaveData.Get(Placing->Window).LastShown, Now) < Rule.Interval)
		return false;
	if ((Placing->bCapAlways || !bIgnoreDailyCap) && Watched >= Rule.Max)
		return false;
	return !bRecovery || GetProfile().GetCondition() < GetProfile().GetMaxCondition();
}

int64 UPG2ControllerAds::GetSecondsUntilAd(ERVPlacement Placement)
{
	int64 Now = 0;
	const FPlacementRule* Placing = FindRule(Placement);
	if (!GetNow(Now) || !Placing || !Placing->Rule)
		return 0;
	const int64 Past = Now - ServerTime::GetPast(SaveData.Get(Placing->Window).LastShown, Now);
	return FMath::Max<int64>((VideoConfig.*Placing->Rule).Interval - Past, 0);
}

// --- Between screens

bool UPG2ControllerAds::IsTimeForInterstitials() const
{
	const int32 Played = InterstitialsConfig.activeAfterXMinuteApplicationTime;
	const int32 Session = InterstitialsConfig.activeAfterXMinuteSessionTime;
	if (Played < 1)
		return Session >= 1;
	return GetProfile().GetTotalPlayTime() >= Played && (Session < 1 || GetProfile().GetSessionTime() >= Session);
}

bool UPG2ControllerAds::IsDueAfterFight(bool bTimePassed) const
{
	const bool bCountThisRun = GameInstance->GetControllerOnlineSettings()->GetBool(
		TEXT("AfterFightInterstitialUseSesssionCounter"), TEXT("AdsConfigPostFight"), true);
	const int32 Fights = CountEvents(bCountThisRun ? EGameEvent::FightOfThisRun : EGameEvent::FightSinceAdvert);
	const bool bDue =
		InterstitialsConfig.afterXFights >= 1 ? Fights % InterstitialsConfig.afterXFights == 0 : bTimePassed;
	return bDue && CountEvents(EGameEvent::ChapterStars) >= InterstitialsConfig.activeAfterFinishingChapterX
		&& CountEvents(EGameEvent::FightEnded) >= InterstitialsConfig.activeAfterFinishingXFights;
}

void UPG2ControllerAds::TellInterstitialCheck(EInterstisialPlacement Placement) const
{
	constexpr uint64 OwnLine = 4660;
	constexpr float Seconds = 15.0f;
	// No event tells of single stages.
	FOnScreenMessages::Get().Add(OwnLine, Seconds, FColor::White,
		FString::Printf(TEXT("IsInterstitialAllowed(place=%d): chaptersNum=%d stagesNum=0 mainMenuCount=0"),
			static_cast<int32>(Placement), CountEvents(EGameEvent::ChapterStars)));
}

bool UPG2ControllerAds::IsInterstitialAllowed(EInterstisialPlacement Placement)
{
	const UPG2PlayerProfile& Profile = GetProfile();
	if (UPG2VipManager::IsProfileVip(Profile))
		return false;
	TellInterstitialCheck(Placement);
	int64 Now = 0;
	if (!GetNow(Now))
	{
		GameInstance->PrintMessage(TEXT(" IsInterstitialAllowed():GetServerLocalizedTime"));
		return false;
	}
	if (Profile.GetInterstitialsBlockedUntil() > ServerTime::GetNow())
		return false;
	const bool bTimePassed = IsTimeForInterstitials();
	switch (Placement)
	{
	case EInterstisialPlacement::EI_OnFirsMenuLaunch:
		if (!bTimePassed || CountEvents(EGameEvent::FirstMenu) != 0)
			return false;
		GameInstance->GetControllerGameEvents()->SendEvent(EGameEvent::FirstMenu);
		if (!InterstitialsConfig.mainMenuOnFirstLoad)
			return false;
		break;
	case EInterstisialPlacement::EI_AfterFight:
		if (!IsDueAfterFight(bTimePassed))
			return false;
		break;
	case EInterstisialPlacement::EI_AQATest:
		break;
	}
	const UPG2ControllerStore* Store = GameInstance->GetControllerStore();
	if (!Store || !Store->IsSubscriptionActive(StoreSubscription_Any))
		return !Profile.AreAdsRemoved();
	GameInstance->PrintMessage(TEXT("Subscription has disabled interstitial"), 10.0f);
	return false;
}

bool UPG2ControllerAds::CanShowInterstitialNow() const
{
	const APG2HUD* HUD = GameInstance->GetMenuHUD();
	return !InterstitialsConfig.interstitial_checkIngame
		|| (HUD && HUD->GetNavigation() && HUD->GetNavigation()->GetCurrentPanel());
}

void UPG2ControllerAds::TryShowInterstitial(EInterstisialPlacement Placement)
{
	if (!IsInterstitialAllowed(Placement))
		return;
	CurrentInterstitialPlacement = Placement;
	// Nothing else may come up in its place.
	if (Placement == EInterstisialPlacement::EI_AfterFight)
		GameInstance->GetControllerOffers()->LockForInterstitialOffer();
	if (!InterstitialsConfig.interstitial_tryPreload || !bInterstitialLoaded)
		UMultiMobileAds::Get()->LoadInterstitial();
	else if (CanShowInterstitialNow())
		ShowInterstitial();
	else
		GameInstance->GetControllerOffers()->UnlockInterstitialOffer();
}

void UPG2ControllerAds::OnInterstitialLoad()
{
	const bool bShow =
		std::exchange(bShowInterstitialWhenLoaded, false) || !InterstitialsConfig.interstitial_tryPreload;
	if (!bShow || !CanShowInterstitialNow())
	{
		bInterstitialLoaded = true;
		return GameInstance->GetControllerOffers()->UnlockInterstitialOffer();
	}
	ShowInterstitial();
	GameInstance->GetControllerMarketingAnalyticsAttribution()->SendEventWithArgs(
		TEXT("ad_interstitial"), {{TEXT("where"), GetInterstitialPlacementName(CurrentInterstitialPlacement)}});
}

void UPG2ControllerAds::ShowInterstitial()
{
	FFirebaseKitCore::Get().SetCustomKeyBool(TEXT("IS"), true);
	UMultiMobileAds::Get()->ShowInterstitial(GetInterstitialPlacementName(CurrentInterstitialPlacement));
}

void UPG2ControllerAds::LoadInterstitialAgain()
{
	bInterstitialLoaded = false;
	if (InterstitialsConfig.interstitial_tryPreload)
		UMultiMobileAds::Get()->LoadInterstitial();
}

void UPG2ControllerAds::OnInterstitialShown()
{
	FFirebaseKitCore::Get().Log(TEXT("IS shown"));
	FFirebaseKitCore::Get().SetCustomKeyBool(TEXT("IS"), false);
	LogAdWatched(InterstitialType, GetInterstitialPlacementName(CurrentInterstitialPlacement), true);
	LoadInterstitialAgain();
	const int64 Now = FDateTime::UtcNow().ToUnixTimestamp();
	GetProfile().SetLastInterstitialTime(Now);
	if (CurrentInterstitialPlacement == EInterstisialPlacement::EI_AfterFight)
	{
		GetProfile().SetLastAfterFightInterstitialTime(Now);
		GameInstance->GetControllerOffers()->ShowInterstitialOffer();
	}
	GetProfile().Save();
	OnInterstitialFinished.Broadcast();
}

void UPG2ControllerAds::OnInterstitialLoadError(int32)
{
	// A network without adverts isn't asked again in every frame; the next screen asks.
	bInterstitialLoaded = false;
	GameInstance->GetControllerOffers()->UnlockInterstitialOffer();
	if (InterstitialsConfig.interstitial_tryPreload)
		LogAdWatched(TEXT("Interstital"), TEXT("InterstitalPreload"), false);
	else
		LogAdWatched(InterstitialType, GetInterstitialPlacementName(CurrentInterstitialPlacement), false);
}

void UPG2ControllerAds::OnInterstitialShowError(int32)
{
	FFirebaseKitCore::Get().SetCustomKeyBool(TEXT("IS"), false);
	GameInstance->GetControllerOffers()->UnlockInterstitialOffer();
	LogAdWatched(InterstitialType, GetInterstitialPlacementName(CurrentInterstitialPlacement), false);
	LoadInterstitialAgain();
}
