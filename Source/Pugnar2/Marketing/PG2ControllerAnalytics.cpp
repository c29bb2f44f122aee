#include "Marketing/PG2ControllerAnalytics.h"

#include "Career/PG2ControllerCareer.h"
#include "Core/Log.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Events/PG2ControllerBoxingPass.h"
#include "Events/PG2ControllerLiveOps.h"
#include "Events/PG2ControllerRoadToGlory.h"
#include "Events/PG2ControllerStarChampionshipMaster.h"
#include "Events/PG2ControllerTournaments.h"
#include "Events/PG2ControllerWinStreak.h"
#include "Game/PG2Consent.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Marketing/PG2ControllerMarketingAnalyticsAttribution.h"
#include "MenuHUD/PG2HUD.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "PostFight/PG2ControllerPostFight.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2FriendsManager.h"
#include "Shared/PG2Utils.h"
#include "Social/PG2ControllerFriends.h"
#include "Store/PG2ControllerShopInventory.h"
#include "Store/PG2ControllerStore.h"
#include "UltimateMobileKit.h"

DEFINE_LOG_CATEGORY_STATIC(LogDesignEvents, Log, All);

void UPG2ControllerAnalytics::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	bFirstSession = GetProfile().GetTotalPlayTime() <= 0.0;
	StartProvider();
	if (bFirstSession)
		ResetUserProperties();
}

UPG2PlayerProfile& UPG2ControllerAnalytics::GetProfile() const
{
	return *GameInstance->GetPlayerProfile();
}

/** Once all is in step with the server. */
static void TellHowManyFriendsPlay(bool bBusy, UPG2GameInstance* Game)
{
	if (bBusy)
		return;
	const auto Tell = [Game](const TMap<int32, TSharedPtr<FServerAccount>>& Friends, bool bSuccess)
	{
		if (!bSuccess)
			return;
		const auto CountOn = [&Friends](ESocialServiceType Network)
		{
			int32 Count = 0;
			for (const auto& [AccountId, Friend] : Friends)
				Count += Friend->Networks.Contains(static_cast<uint8>(Network));
			return FString::FromInt(Count);
		};
		Game->GetControllerAnalytics()->LogDesignEvent(TEXT("[Social] How many friends"),
			{{TEXT("Friends That Played plus FB"), FString::FromInt(Friends.Num())},
				{TEXT("Friends That Played FB"), CountOn(ESocialServiceType::SST_Facebook)},
				{TEXT("Friends That Played GC"), CountOn(ESocialServiceType::SST_GameCenter)},
				{TEXT("Friends That Played GP+"), CountOn(ESocialServiceType::SST_GooglePlay)}});
	};
	Game->GetControllerServer()->GetFriendsManager()->RequestFriendsList(FOnFriendsList::CreateLambda(Tell));
}

void UPG2ControllerAnalytics::ListenToGame()
{
	if (UPG2ControllerStore* Store = GameInstance->GetControllerStore())
		Store->OnPurchaseResult.AddUObject(this, &UPG2ControllerAnalytics::OnPurchaseResult);
	if (UPG2ControllerServer* Server = GameInstance->GetControllerServer())
		Server->OnBusyChanged.AddWeakLambda(
			this, [this](bool bBusy) { TellHowManyFriendsPlay(bBusy, GameInstance.Get()); });
	GameInstance->GetControllerCareer()->OnCareerReport.AddUObject(this, &UPG2ControllerAnalytics::OnCareerReport);
	GetProfile().OnEconomyEvent.AddUObject(this, &UPG2ControllerAnalytics::OnEconomyEvent);
	GetProfile().OnPurseEvent.AddUObject(this, &UPG2ControllerAnalytics::OnPurseEvent);
}

void UPG2ControllerAnalytics::StartProvider()
{
	IUltimateMobileKit* Kit = IUltimateMobileKit::Get();
	AnalyticsProvider = Kit ? Kit->GetAnalytics() : nullptr;
	if (AnalyticsProvider)
		AnalyticsProvider->Init(FOnMobileServiceReady::CreateUObject(this, &UPG2ControllerAnalytics::OnProviderReady));
}

void UPG2ControllerAnalytics::OnProviderReady(bool bSuccess)
{
	if (bSuccess)
	{
		bProviderReady = true;
		SetAnalyticsCollectionEnabled(HasConsent());
		FlushPendingCalls();
		if (bFirstSession)
			LogFirstSession();
	}
	SetUserProperty(TEXT("isFacebookConnected"), TEXT("false"));
}

bool UPG2ControllerAnalytics::HasConsent() const
{
	return PG2Consent::IsDataUseAllowed(*GameInstance);
}

void UPG2ControllerAnalytics::SetAnalyticsCollectionEnabled(bool bEnabled)
{
	if (!bProviderReady)
		return;
	AnalyticsProvider->SetUserId(bEnabled ? GameInstance->GetPlayerIdentifier() : FString());
	AnalyticsProvider->SetAnalyticsCollectionEnabled(bEnabled);
}

void UPG2ControllerAnalytics::FlushPendingCalls()
{
	if (!bProviderReady || !PG2Consent::IsConsentAnswered(*GameInstance))
		return;
	for (const FPendingCall& Call : std::exchange(PendingCalls, {}))
	{
		if (!Call.EventName.IsEmpty())
			LogEvent(Call.EventName, Call.Parameters);
		else
			SetUserProperty(Call.PropertyName, Call.PropertyValue);
	}
}

void UPG2ControllerAnalytics::SetUserProperty(const FString& Name, const FString& Value)
{
	const bool bAnswered = PG2Consent::IsConsentAnswered(*GameInstance);
	if (bAnswered && !HasConsent())
		return;
	if (bProviderReady && bAnswered)
		AnalyticsProvider->SetUserProperty(Name, Value);
	else
		PendingCalls.Add({.PropertyName = Name, .PropertyValue = Value});
}

void UPG2ControllerAnalytics::ResetUserProperties()
{
	SetUserProperty(TEXT("CurrentSC"), TEXT("0"));
	SetUserProperty(TEXT("CurrentHC"), TEXT("0"));
	SetUserProperty(TEXT("mainBasketGroup"), FString());
	SetUserProperty(TEXT("minorBasketGroup"), FString());
}

void UPG2ControllerAnalytics::LogEvent(const FString& EventName, const FPG2EventParameters& Parameters)
{
	const bool bAnswered = PG2Consent::IsConsentAnswered(*GameInstance);
	if (GameInstance->IsOfflineMode() || (bAnswered && !HasConsent()))
		return;
	if (!bProviderReady || !bAnswered)
	{
		PendingCalls.Add({.EventName = EventName, .Parameters = Parameters});
		return;
	}
	SendSessionProperties();
	const FString Name = EventName.Replace(TEXT("."), TEXT("_"));
	AnalyticsProvider->LogEvent(Name, Parameters);
	OnEventLogged.Broadcast(Name, Parameters);
}

void UPG2ControllerAnalytics::SendSessionProperties()
{
	const UPG2PlayerProfile& Profile = GetProfile();
	SetUserProperty(TEXT("playerLevel"), FString::FromInt(Profile.GetPlayerLevel()));
	SetUserProperty(TEXT("appTimeMenu"), FString::SanitizeFloat(Profile.GetMenuTime()));
	SetUserProperty(TEXT("appTimeGame"), FString::SanitizeFloat(Profile.GetTotalGameTime()));
	const UPG2ControllerBoxingPass* Pass = GameInstance->GetControllerBoxingPass();
	const UPG2ControllerStore* Store = GameInstance->GetControllerStore();
	if (Pass && Pass->GetSecondsLeft() > 0 && Store && Store->IsSubscriptionActive(StoreSubscription_Any)
		&& !Profile.HasPremiumBoxingPass())
		SetUserProperty(TEXT("boxingpass_level"), FString::FromInt(Pass->GetCurrentLevel()));
	const UPG2ControllerWinStreak* Streak = GameInstance->GetControllerWinStreak();
	SetUserProperty(
		TEXT("xp_boost"), FString::FromInt(Streak && Streak->IsActive() ? Streak->GetProgressPercent() : -1));
	if (const UPG2ControllerCareer* Career = GameInstance->GetControllerCareer())
		SetUserProperty(TEXT("topStage"), FString::FromInt(Career->GetTotalCareerProgress()));
}

void UPG2ControllerAnalytics::LogFirstSession()
{
	const TArray<float> Weights = GameInstance->GetControllerOnlineSettings()->GetFloatArray(
		TEXT("FirstSessionEventDistribution_iOS"), TEXT("LiveOpsConfig"));
	const FString Group = Weights.IsEmpty() ? FString() : FString::FromInt(PG2Utils::PickWeightedIndex(Weights) + 1);
	LogEvent(TEXT("firstSession") + Group);
}

void UPG2ControllerAnalytics::LogDesignEvent(const FString& EventName, const TMap<FString, FString>& Values)
{
	PG_LOG(LogDesignEvents, Log, TEXT("%s"), *EventName);
	OnDesignEvent.Broadcast(EventName, {.Texts = Values});
}

void UPG2ControllerAnalytics::LogTutorialStep(EPlayerStep Step, int32 State)
{
	constexpr struct
	{
		EPlayerStep Step;
		int32 State;
		const TCHAR* Name;
	} Funnel[] = {{EPlayerStep::MapLesson, 1, TEXT("Enter Career Map")}, {EPlayerStep::GymLesson, 1, TEXT("Exp")},
		{EPlayerStep::GymLesson, 2, TEXT("Cooldown")},
		{EPlayerStep::PremiumClothesHint, 1, TEXT("Customization part 1 Premium item")},
		{EPlayerStep::UniqueClothesHint, 1, TEXT("Customization part 1 Unique item")},
		{EPlayerStep::RareClothesHint, 1, TEXT("Customization part 1 Rare item")},
		{EPlayerStep::BoostShopLessons, 1, TEXT("Boost")},
		{EPlayerStep::FirstFightLesson, 1, TEXT("Enter first fight")},
		{EPlayerStep::FirstStageReward, 1, TEXT("Information about fight summary")}};
	for (const auto& Row : Funnel)
	{
		if (Row.Step == Step && Row.State == State)
			LogDesignEvent(FString(TEXT("[Tutorial menu] ")) + Row.Name);
	}
}

void UPG2ControllerAnalytics::OnCareerReport(const FPG2CareerReport& Report)
{
	if (Report.bAttribution)
		return GameInstance->GetControllerMarketingAnalyticsAttribution()->SendEvent(Report.Name);
	FPG2EventParameters Parameters;
	if (!Report.Parameter.IsEmpty())
		Parameters.Integers.Add(Report.Parameter, Report.Value);
	LogEvent(Report.Name, Parameters);
}

// --- Time

void UPG2ControllerAnalytics::StartMenuTimeTracking()
{
	TimeTracking = ETimeTracking::Menu;
	bTimeTrackingPaused = false;
}

void UPG2ControllerAnalytics::StartGameTimeTracking()
{
	TimeTracking = ETimeTracking::Game;
	bTimeTrackingPaused = false;
}

void UPG2ControllerAnalytics::ResumeTimeTracking()
{
	bTimeTrackingPaused = false;
}

void UPG2ControllerAnalytics::UpdateTimeTracking(float DeltaTime)
{
	if (bTimeTrackingPaused || !GameInstance->GetPlayerProfileManager())
		return;
	UPG2PlayerProfile& Profile = GetProfile();
	Profile.UpdateSessionTime();
	Profile.SetDailyTime(Profile.GetDailyTime() + DeltaTime);
	ChooseTimeTracking();
	if (TimeTracking == ETimeTracking::Menu)
		Profile.AddMenuTime(DeltaTime);
	else if (TimeTracking == ETimeTracking::Game)
		Profile.AddGameTime(DeltaTime);
}

void UPG2ControllerAnalytics::ChooseTimeTracking()
{
	const APG2HUD* HUD = GameInstance->GetMenuHUD();
	if (GameInstance->bFightLevelRequested || !HUD || !HUD->GetNavigation())
		TimeTracking = ETimeTracking::None;
	else if (HUD->GetNavigation()->GetCurrentPanel())
		StartMenuTimeTracking();
	else
		StartGameTimeTracking();
}
