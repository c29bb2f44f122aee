#include "Marketing/PG2ControllerAds.h"

#include "Core/Archive/Archive.h"
#include "Events/Deeds.h"
#include "Events/PG2ControllerLiveOps.h"
#include "Events/PG2ControllerTimedEvents.h"
#include "FirebaseKit.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Marketing/PG2ControllerMarketingAnalyticsAttribution.h"
#include "MultiMobileAds.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupDiamondOfferwall.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Profile/PG2ProfilesManager.h"
#include "Profile/PlayerPurse.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Segmentation/PG2ControllerSegmentation.h"
#include "Shared/PayingTap.h"
#include "Shared/ServerTime.h"
#include "Store/DueGifts.h"
#include "Store/PG2StoreUtils.h"
#include "SystemSpinnerStatics.h"
#include "World/Engine.h"
#include "World/GameViewportClient.h"

namespace
{
const TCHAR* const SaveFile = TEXT("Saved/AdsTimestamp.sav");
constexpr uint8 SaveVersion = 5;
/** After the video has ended, its reward may take so long. */
constexpr float RewardWait = 2.0f;
/** Of the game's own time. Some networks never tell that a video has ended, and nobody shall wait for them for ever. */
constexpr float LongestVideo = 180.0f;
constexpr int64 LongestWait = 10;
const TCHAR* const OfferwallSource = TEXT("Offerwall");
/** Which wall was open last. */
const TCHAR* const DiamondsKey = TEXT("Diamonds");
const TCHAR* const VideoType = TEXT("RewardedVideo");

/** Where the screen that has asked deals with it: it gives the gift all the same, or offers the video once more. */
bool IsAnsweredOnTheSpot(ERVPlacement Placement)
{
	switch (Placement)
	{
	case ERVPlacement::ERV_Recovery:
	case ERVPlacement::ERV_RecoverySingle:
	case ERVPlacement::ERV_RecoveryFull:
	case ERVPlacement::ERV_Card:
	case ERVPlacement::ERV_DoubleCoins:
	case ERVPlacement::ERV_DailyReward:
	case ERVPlacement::ERV_GymStatsAddStrength:
	case ERVPlacement::ERV_GymStatsAddStamina:
	case ERVPlacement::ERV_GymStatsAddSpeed:
	case ERVPlacement::ERV_GymStatsAddHealth:
		return true;
	default:
		return false;
	}
}

void HoldInput(bool bHeld)
{
	if (GEngine && GEngine->GameViewport)
		GEngine->GameViewport->SetInputHeld(bHeld);
}

void MarkCrashContext(const TCHAR* Line, bool bVideoRuns)
{
	FFirebaseKitCore::Get().Log(Line);
	FFirebaseKitCore::Get().SetCustomKeyBool(TEXT("RV"), bVideoRuns);
}
}

void UPG2ControllerAds::FAdsTimestampSaveData::SerializeRecord(FArchive& Archive)
{
	FWindow& Recovery = Get(EWindow::Recovery);
	FWindow& Card = Get(EWindow::Card);
	Archive << Recovery.WindowStart << Card.WindowStart << Card.LastShown << Recovery.LastShown;
	for (const EWindow Window : {EWindow::MainMapCurrency, EWindow::IngameBoost, EWindow::InstantStandUp})
		Archive << Get(Window).WindowStart << Get(Window).LastShown;
}

void UPG2ControllerAds::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	if (UMultiMobileAds* Ads = UMultiMobileAds::Get())
	{
		Ads->RewardedVideoAdRewardedDelegate.AddDynamic(this, &UPG2ControllerAds::RewardedVideoDismissed);
		Ads->RewardedVideoAdClosedDelegate.AddDynamic(this, &UPG2ControllerAds::RewardedVideoShown);
		Ads->RewardedVideoAdShowFailedDelegate.AddDynamic(this, &UPG2ControllerAds::RewardedVideoError);
		Ads->RewardedVideoAdOpenedDelegate.AddDynamic(this, &UPG2ControllerAds::RewardedVideoOpened);
		Ads->InterstitialAdReadyDelegate.AddDynamic(this, &UPG2ControllerAds::OnInterstitialLoad);
		Ads->InterstitialAdClosedDelegate.AddDynamic(this, &UPG2ControllerAds::OnInterstitialShown);
		Ads->InterstitialAdLoadFailedDelegate.AddDynamic(this, &UPG2ControllerAds::OnInterstitialLoadError);
		Ads->InterstitialAdShowFailedDelegate.AddDynamic(this, &UPG2ControllerAds::OnInterstitialShowError);
		Ads->OfferwallAdCreditedDelegate.AddDynamic(this, &UPG2ControllerAds::AddOfferwallCurrency);
		Ads->OfferwallClosedDelegate.AddDynamic(this, &UPG2ControllerAds::OfferwallShown);
		Ads->OfferwallShowFailedDelegate.AddDynamic(this, &UPG2ControllerAds::OfferwallError);
		Ads->GetOfferwallCreditsFailedDelegate.AddDynamic(this, &UPG2ControllerAds::OfferwallError);
		Ads->OnImpression.AddUObject(this, &UPG2ControllerAds::ReportImpression);
	}
	GameInstance->OnApplicationWillDeactivate.AddUObject(this, &UPG2ControllerAds::OnDeactivated);
	LoadRecordFile(SaveData, SaveFile, SaveVersion);
	for (const FPlacementRule& Rule : Rules)
		RollWindow(Rule.Window);
}

UPG2PlayerProfile& UPG2ControllerAds::GetProfile() const
{
	return *GameInstance->GetPlayerProfile();
}

bool UPG2ControllerAds::GetNow(int64& OutSeconds) const
{
	return GameInstance->GetControllerTimedEvents()->GetServerTime(OutSeconds);
}

void UPG2ControllerAds::Save()
{
	SaveRecordFile(SaveData, SaveFile, false, false, SaveVersion);
}

void UPG2ControllerAds::RollWindow(EWindow Window)
{
	int64 Now = 0;
	if (!GetNow(Now))
		return;
	FWindow& Times = SaveData.Get(Window);
	if (Times.WindowStart > 0 && Now - ServerTime::GetPast(Times.WindowStart, Now) < SecondsPerDay)
		return;
	Times = {.WindowStart = static_cast<int32>(Now)};
	for (const FPlacementRule& Rule : Rules)
	{
		if (Rule.Window == Window)
			GameInstance->GetControllerGameEvents()->RemoveOccurrencesOfType(Rule.GameEvent);
	}
	Save();
}

void UPG2ControllerAds::ShowRewardedVideo(
	ERVPlacement Placement, const FOnRewardedVideoFinished& OnFinished, const FString& OfferName)
{
	// The network hasn't told that he has closed the one before.
	if (IsVideoRunning() && bRewardReceived)
		RewardedVideoSucceeded();
	const bool bOnItsWay = IsVideoRunning() && !bVideoClosed && Placement == CurrentRVPlacement;
	// Whoever still waits for another video waits in vain.
	const FOnRewardedVideoFinished Replaced = std::exchange(OnRewardedVideoFinished, OnFinished);
	Replaced.ExecuteIfBound(CurrentRVPlacement, false);
	// Some begin so late that he asks again. Only one of two would be paid.
	if (bOnItsWay)
		OpenWaitingPopup();
	else
		RequestRewardedVideo(Placement, OfferName);
}

void UPG2ControllerAds::ShowRewardedVideo(ERVPlacement Placement, const FOnRewardedVideoFinished& OnFinished,
	const FOnRewardedVideoOpened& OnOpened, const FString& OfferName)
{
	OnRewardedVideoOpened = OnOpened;
	ShowRewardedVideo(Placement, OnFinished, OfferName);
}

void UPG2ControllerAds::RequestRewardedVideo(ERVPlacement Placement, const FString& OfferName)
{
	CurrentRVPlacement = Placement;
	OfferAdName = OfferName;
	bRewardReceived = bVideoClosed = false;
	SecondsToAnswer = LongestVideo;
	OpenWaitingPopup();
	FFirebaseKitCore::Get().SetCustomKeyInt(TEXT("RVCount"), ++VideosOfThisRun);
	MarkCrashContext(TEXT("RV Request"), true);
	UMultiMobileAds::Get()->ShowRewardedVideo(GetRVPlacementName(Placement));
}

void UPG2ControllerAds::OpenWaitingPopup()
{
	// Without the time, nobody would know when he has waited long enough.
	if (!GameInstance->GetMenuHUD() || !GetNow(WaitingSince))
		return;
	USystemSpinnerStatics::ShowSystemSpinner();
	// Whoever left the screen now would watch the video for nothing.
	HoldInput(true);
}

void UPG2ControllerAds::CloseWaitingPopup()
{
	if (std::exchange(WaitingSince, 0) == 0)
		return;
	USystemSpinnerStatics::HideSystemSpinner();
	HoldInput(false);
}

void UPG2ControllerAds::RewardedVideoOpened()
{
	std::exchange(OnRewardedVideoOpened, {}).ExecuteIfBound();
}

void UPG2ControllerAds::RewardedVideoDismissed(FString, int32)
{
	bRewardReceived = true;
	if (CurrentRVPlacement == ERVPlacement::ERV_PostFight)
		GrantPostFightReward();
	LogAdWatched(VideoType, GetRVPlacementName(CurrentRVPlacement), true);
	GameInstance->GetControllerSegmentation()->RegisterRewardedVideo();
	MarkCrashContext(TEXT("RV Dismissed"), false);
}

void UPG2ControllerAds::RewardedVideoShown()
{
	bVideoClosed = true;
	if (!bRewardReceived && IsVideoRunning())
	{
		SecondsToAnswer = RewardWait;
		// The reward would miss whoever left the screen now, or count for the next video.
		OpenWaitingPopup();
	}

	int64 Now = 0;
	const FPlacementRule* Rule = FindRule(CurrentRVPlacement);
	if (Rule && GetNow(Now))
	{
		SaveData.Get(Rule->Window).LastShown = static_cast<int32>(Now);
		UPG2ControllerGameEvents& Events = *GameInstance->GetControllerGameEvents();
		// A card is counted by the lottery.
		if (Rule->Window != EWindow::Card)
			Events.SendEvent(Rule->GameEvent);
		if (Rule->Window == EWindow::Recovery && Rule->GameEvent != EGameEvent::EnergyVideo)
			Events.SendEvent(EGameEvent::EnergyVideo);
		Save();
	}
	GameInstance->GetControllerMarketingAnalyticsAttribution()->SendEventWithArgs(
		TEXT("ad_reward"), {{TEXT("where"), GetRVPlacementName(CurrentRVPlacement)}});
	MarkCrashContext(TEXT("RV Shown"), false);
}

void UPG2ControllerAds::RewardedVideoSucceeded()
{
	const ERVPlacement Placement = CurrentRVPlacement;
	bRewardReceived = bVideoClosed = false;
	TellWhoAsked(true);
	OnRewardedVideoWatched.Broadcast(Placement);
	Deeds::Tell(GameInstance.Get(), EDeed::VideoWatched);
	MarkCrashContext(TEXT("RV Success"), false);
}

void UPG2ControllerAds::OnDeactivated()
{
	// After the video comes its last picture, and many end the game there instead of closing it. A fight ends with the
	// game, and has to wait.
	const bool bInRing =
		CurrentRVPlacement == ERVPlacement::ERV_InstantStandUp || CurrentRVPlacement == ERVPlacement::ERV_TutorialSkip;
	if (!IsVideoRunning() || !bRewardReceived || bInRing)
		return;
	RewardedVideoSucceeded();
	GameInstance->GetProfilesManager()->Flush();
}

void UPG2ControllerAds::TellWhoAsked(bool bWatched)
{
	SecondsToAnswer = 0.0f;
	CloseWaitingPopup();
	// The same button may cost money now.
	FPayingTap::Note();
	std::exchange(OnRewardedVideoFinished, {}).ExecuteIfBound(CurrentRVPlacement, bWatched);
}

void UPG2ControllerAds::RewardedVideoError(int32)
{
	const bool bBrokenOff = bVideoClosed;
	bRewardReceived = bVideoClosed = false;
	const ERVPlacement Placement = CurrentRVPlacement;
	const FPlacementRule* Rule = FindRule(Placement);
	int64 Now = 0;
	if (Rule && (Rule->Window == EWindow::Recovery || Rule->Window == EWindow::InstantStandUp) && GetNow(Now))
		AdsBlockedUntil = Now + BlockAfterFailure;
	OnRewardedVideoOpened.Unbind();
	TellWhoAsked(false);
	LogAdWatched(VideoType, GetRVPlacementName(Placement), false);
	// Otherwise the button would seem to do nothing. Whoever has broken a video off knows why.
	APG2HUD* HUD = GameInstance->GetMenuHUD();
	if (HUD && HUD->IsMenuOpen() && !bBrokenOff && !IsAnsweredOnTheSpot(Placement))
		HUD->ShowPopupNoVideo();
}

void UPG2ControllerAds::Tick(float DeltaTime)
{
	if (OfferwallCreditDelay > 0.0f && (OfferwallCreditDelay -= DeltaTime) <= 0.0f)
		GiveOfferwallCredits();

	const bool bTooLate = IsVideoRunning() && (SecondsToAnswer -= DeltaTime) <= 0.0f;
	if (bRewardReceived && (bVideoClosed || bTooLate))
		RewardedVideoSucceeded();
	else if (bTooLate)
	{
		RewardedVideoError(1);
		MarkCrashContext(TEXT("RV Abort"), false);
	}
	int64 Now = 0;
	// Also when the clock has been set meanwhile, or is lost.
	if (WaitingSince != 0 && (!GetNow(Now) || FMath::Abs(Now - WaitingSince) > LongestWait))
		CloseWaitingPopup();
}

void UPG2ControllerAds::GrantPostFightReward()
{
	FString Number = std::exchange(PostFightReward, {});
	constexpr struct
	{
		const TCHAR* Ending;
		const TCHAR* Reward;
	} Kinds[] = {{TEXT("%"), TEXT("Coins")}, {TEXT("c"), TEXT("Coins")}, {TEXT("d"), TEXT("Diamonds")},
		{TEXT("xp"), TEXT("XP")}};
	for (const auto& [Ending, Reward] : Kinds)
	{
		if (!Number.RemoveFromEnd(Ending))
			continue;
		double Amount = Number.IsNumeric() ? FCString::Atod(*Number) : 0.0;
		if (*Ending == '%')
			Amount = Amount * GetProfile().GetCoins() / 100.0;
		PG2StoreUtils::GrantReward(GetPlayerPurse(*GameInstance),
			FString::Printf(TEXT("%s %d"), Reward, static_cast<int32>(FMath::Clamp(Amount, 0.0, double(MAX_int32)))),
			TEXT("RewardedVideoAfterFight"));
		return;
	}
}

void UPG2ControllerAds::LogAdWatched(const TCHAR* Type, const FString& Placement, bool bSuccess)
{
	GameInstance->GetControllerAnalytics()->LogEvent(TEXT("ads.watch"),
		{.Texts = {
			 {TEXT("placement"), Placement}, {TEXT("success"), LexToString(bSuccess)}, {TEXT("type"), FString(Type)}}});
	if (!bSuccess)
		return;
	UPG2ControllerGameEvents& Events = *GameInstance->GetControllerGameEvents();
	Events.SendEvent(EGameEvent::VideoWatched);
	const int32 Tier = GameInstance->GetControllerOnlineSettings()
						   ->GetIntArray(TEXT("AppsFlyerAdsTierConfig"), TEXT("LiveOpsConfig"), TEXT("3,12"))
						   .Find(Events.SumCountsOfType(EGameEvent::VideoWatched));
	if (Tier != INDEX_NONE)
		GameInstance->GetControllerMarketingAnalyticsAttribution()->SendEvent(
			TEXT("ads_watch_tier") + FString::FromInt(Tier + 1));
}

void UPG2ControllerAds::ReportImpression(const FAdImpression& Impression)
{
	const FString Currency = TEXT("USD");
	GameInstance->GetControllerAnalytics()->LogEvent(TEXT("ad_impression"),
		{.Texts = {{TEXT("ad_platform"), TEXT("ironSource")}, {TEXT("ad_source"), Impression.AdNetwork},
			 {TEXT("ad_format"), Impression.AdUnit}, {TEXT("ad_unit_name"), Impression.InstanceName},
			 {TEXT("currency"), Currency}},
			.Floats = {{TEXT("value"), static_cast<float>(Impression.Revenue)}}});
	GameInstance->GetControllerMarketingAnalyticsAttribution()->ReportAdRevenue(Currency, Impression);
}

// --- The wall of offers

void UPG2ControllerAds::ShowOfferwall(bool bDiamonds)
{
	int64 Now = 0;
	if (!GetNow(Now))
		return;
	// Some offers take days, and what they bring comes to another run of the game.
	GetProfile().GetNamedRecord(OfferwallSource).SetInt(DiamondsKey, bDiamonds);
	GetProfile().Save();
	UMultiMobileAds::Get()->ShowOfferwall(bDiamonds ? TEXT("diamond_offerwall") : TEXT("PG_offerwall_android"));
	OpenWaitingPopup();
	GameInstance->GetControllerGameEvents()->SendEvent(EGameEvent::OfferwallOpened);
	GameInstance->GetControllerMarketingAnalyticsAttribution()->SendEvent(TEXT("ad_offerwall"));
}

void UPG2ControllerAds::AddOfferwallCurrency(int32 EarnedNum, int32, bool)
{
	constexpr float CreditDelay = 0.8f;
	const bool bDiamonds = GetProfile().GetNamedRecord(OfferwallSource).GetInt(DiamondsKey) != 0;
	if (EarnedNum > 0)
		DueGifts::Add(GetProfile(), OfferwallSource,
			{FString::Printf(TEXT("%s %d"), bDiamonds ? TEXT("Diamonds") : TEXT("Coins"), EarnedNum)});
	OfferwallCreditDelay = CreditDelay;
}

void UPG2ControllerAds::GiveOfferwallCredits()
{
	// Without a purse, the credits wait for the next menu.
	UPG2PlayerProfileManager* Purse = GameInstance->GetPlayerProfileManager();
	APG2HUD* HUD = GameInstance->GetMenuHUD();
	const TArray<FString> Given = Purse ? DueGifts::Give(*Purse, OfferwallSource, OfferwallSource) : TArray<FString>();
	// Some offers are paid while he boxes.
	if (HUD && HUD->IsMenuOpen())
		UPG2PopupDiamondOfferwall::Open(*HUD, Given);
}

bool UPG2ControllerAds::IsDiamondOfferwall(const TCHAR* Key) const
{
	return GameInstance->GetControllerOnlineSettings()->GetBool(Key, TEXT("DiamondOfferwall"));
}
