#include "Game/PG2GameInstance.h"

#include "Controllers/PG2Controller.h"
#include "Core/Culture/Internationalization.h"
#include "Events/PG2ControllerStarChampionship.h"
#include "Game/PG2Consent.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerMarketingAnalyticsAttribution.h"
#include "MultiMobileAds.h"
#include "Profile/PG2PlayerProfile.h"
#include "Object/PropertyKinds.h"
#include "RemoteConfig/PG2ControllerContent.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Segmentation/PG2ControllerSegmentation.h"
#include "Server/PG2ControllerServer.h"
#include "World/Ticker.h"

namespace
{
/** A controller that the game instance makes: the property it goes to, and the one that may name a class of content's.
 */
struct FControllerRow
{
	const TCHAR* Property;
	const TCHAR* ClassProperty = nullptr;
};

// The order counts: a controller may rely on those above it when it starts.
const FControllerRow LaunchControllers[] = {
	{TEXT("ProfilesManager")},
	{TEXT("ControllerOnlineSettings")},
	{TEXT("ControllerOffersExtraElements")},
	{TEXT("ControllerAutomation")},
	{TEXT("MenuManager")},
	{TEXT("GameModeControllerFactory")},
	{TEXT("ControllerGameLaunch")},
};

const FControllerRow FeatureControllers[] = {
	{TEXT("ControllerCareerCarouselMenu"), TEXT("ControllerCareerCarouselMenuClass")},
	{TEXT("ControllerBottomBar"), TEXT("ControllerBottomBarClass")},
	{TEXT("ControllerBoxingNightWidgets"), TEXT("ControllerBoxingNightWidgetsClass")},
	{TEXT("ControllerCareerWidgets"), TEXT("ControllerCareerWidgetsClass")},
	{TEXT("ControllerLiveOpsWidgets"), TEXT("ControllerLiveOpsWidgetsClass")},
	{TEXT("ControllerSeasonThemeWidgets"), TEXT("ControllerSeasonThemeWidgetsClass")},
	{TEXT("ControllerBoxingPassWidgets"), TEXT("ControllerBoxingPassWidgetsClass")},
	{TEXT("ControllerRoadToGloryWidgets"), TEXT("ControllerRoadToGloryWidgetsClass")},
	{TEXT("ControllerOnlineFightWidgets"), TEXT("ControllerOnlineFightWidgetsClass")},
	{TEXT("ControllerPopupSubscriptionWidgets"), TEXT("ControllerPopupSubscriptionClass")},
	{TEXT("ControllerShopAndInventoryWidgets"), TEXT("ControllerShopAndInventoryWidgetsClass")},
	{TEXT("ControllerNewProfileWidgets"), TEXT("ControllerNewProfileWidgetsClass")},
	{TEXT("ControllerOfferWidgets"), TEXT("ControllerOfferWidgetsClass")},
	{TEXT("ControllerFriendsWidgets"), TEXT("ControllerFriendsWidgetsClass")},
	{TEXT("ControllerStarChampionshipWidgets"), TEXT("ControllerStarChampionshipWidgetsClass")},

	{TEXT("CustomModesManager")},
	{TEXT("InteractionsManager")},
	{TEXT("FightController")},
	{TEXT("ControllerServer")},
	{TEXT("MultiManager")},
	{TEXT("ControllerMarketingAnalyticsAttribution")},

	{TEXT("ControllerAnalytics")},
	{TEXT("ControllerAnalyticsHelper")},
	{TEXT("ControllerRemotePush")},
	{TEXT("ControllerRemoteMl")},
	{TEXT("ControllerRemoteMlOffers")},
	{TEXT("ControllerRemoteMlChurn")},
	{TEXT("ControllerFishingSystem")},
	{TEXT("ControllerSegmentation")},
	{TEXT("ControllerProfileInfo"), TEXT("ControllerNewProfileInfoClass")},
	{TEXT("ControllerAvatars")},
	{TEXT("ControllerDeeplinks")},
	{TEXT("ControllerGameEvents")},
	{TEXT("ControllerTimedEvents")},
	{TEXT("ControllerTimeGates")},
	{TEXT("ControllerMinigames")},
	{TEXT("ControllerItems")},
	{TEXT("ControllerFlexTutorials")},
	{TEXT("ControllerOffers")},
	{TEXT("ControllerDoubleOffer")},
	{TEXT("ControllerStore")},
	{TEXT("ControllerContent")},
	{TEXT("ControllerRangeValues")},
	{TEXT("ControllerAchievements")},
	{TEXT("ControllerGameplayConfig")},
	{TEXT("ControllerCondition")},
	{TEXT("ControllerGameState")},
	{TEXT("ControllerTournaments")},
	{TEXT("ControllerNewsBarWidgets"), TEXT("ControllerNewsBarWidgetsClass")},
	{TEXT("ControllerPushNotifications")},
	{TEXT("ControllerAppleID")},

	{TEXT("FighterCreatorStatsManager")},
	{TEXT("FriendsController")},
	{TEXT("OptionsController")},
	{TEXT("PreFightSuggestionsController")},
	{TEXT("ControllerSocialConfig")},

	{TEXT("ControllerSound")},
	{TEXT("ControllerCareer")},
	{TEXT("ControllerGameDifficulty")},
	{TEXT("ControllerPostFight")},
	{TEXT("ControllerBoxingNight")},
	{TEXT("ControllerOnlineFight")},
	{TEXT("ControllerDailyTasks")},
	{TEXT("ControllerGifts")},
	{TEXT("ControllerMenuTutorial")},
	{TEXT("ControllerAds")},
	{TEXT("ControllerANZU")},
	{TEXT("ControllerFighterCreator")},
	{TEXT("ControllerSpecialOffer")},
	{TEXT("BoostShopController")},
	{TEXT("ControllerLiveOps")},
	{TEXT("ControllerSeasonThemes")},
	{TEXT("ControllerShopInventory")},
	{TEXT("ControllerWinStreak")},
	{TEXT("ControllerShopMicropayments")},
	{TEXT("ControllerDevicePerformance")},
	{TEXT("ControllerRefillEnergyWidgets")},
	{TEXT("ControllerGameVisuals")},
	{TEXT("ControllerNewsBar")},
	{TEXT("ControllerArenasIntroduction")},

	{TEXT("ControllerBoxingPass")},
	{TEXT("ControllerRoadToGlory")},
	{TEXT("ControllerStarChampionshipMaster")},
	{TEXT("ControllerStarChampionshipOpenClass")},
	{TEXT("ControllerStarChampionshipHeavyWeightClass")},
	{TEXT("ControllerStarChampionshipBoxerClass")},
};

/** Experiments are chosen by the number of the device, and reported. */
const TCHAR* const LastBeforeABTests = TEXT("ControllerAnalyticsHelper");
}

void UPG2GameInstance::CreateLaunchControllers()
{
	SetPlayerProfile(NewObject<UPG2PlayerProfile>(this));
	SetOpponentProfile(NewObject<UPG2PlayerProfile>(this));
	for (const FControllerRow& Row : LaunchControllers)
		CreateController(Row.Property, Row.ClassProperty);
	ControllerOnlineSettings->OnInitializedNative.AddWeakLambda(this,
		[this](bool bHasValues, bool)
		{
			if (bHasValues)
				TellConfigChanged();
		});
}

void UPG2GameInstance::InitControllers()
{
	if (bHasControllers)
		return;
	bHasControllers = true;
	bWasPausedBeforeBackground = false;

	GetControllerWidgets();
	for (const FControllerRow& Row : FeatureControllers)
	{
		CreateController(Row.Property, Row.ClassProperty);
		// The controllers below read their settings as soon as they start.
		if (FString(Row.Property) == LastBeforeABTests)
			ControllerOnlineSettings->ApplyABTests(ControllerServer->GetDeviceId());
	}
	ControllerStarChampionshipOpenClass->SetChampionshipClass(EStarChampionshipClass::ESCC_OPEN_CLASS);
	ControllerStarChampionshipHeavyWeightClass->SetChampionshipClass(EStarChampionshipClass::ESCC_HEAVY_WEIGHT_CLASS);
	ControllerStarChampionshipBoxerClass->SetChampionshipClass(EStarChampionshipClass::ESCC_BOXER_CLASS);
	const auto IdentifyPlayer = [this]
	{
		const bool bDataUse = PG2Consent::IsDataUseAllowed(*this);
		ApplyAdConsent(bDataUse);
		ControllerAnalytics->SetAnalyticsCollectionEnabled(bDataUse);
		ControllerAnalytics->SetUserProperty(TEXT("KelpDeviceID"), FString::FromInt(ControllerServer->GetDeviceId()));
	};
	IdentifyPlayer();
	ControllerServer->OnCheckedIn.AddWeakLambda(this, [IdentifyPlayer](int32) { IdentifyPlayer(); });
	if (UMultiMobileAds* Ads = UMultiMobileAds::Get())
		Ads->Init();
	GetPlayerProfile()->StartSession();
	RepairWinsStatistic();
	StartMarketing();
	ControllerSegmentation->OnInitialized.AddUObject(this, &UPG2GameInstance::TellConfigChanged);
	ControllerSegmentation->OnGroupChanged.AddUObject(this, &UPG2GameInstance::TellConfigChanged);
}

void UPG2GameInstance::BeginHere()
{
	// One frame fetches them, and the next one lets them count.
	constexpr int32 FramesUntilSettings = 2;
	for (int32 Frame = 0; Frame < FramesUntilSettings && !bHasControllers; ++Frame)
		FTicker::GetCoreTicker().Tick(0.0f);
	InitControllers();
}

void UPG2GameInstance::StartMarketing()
{
	ControllerAnalytics->ListenToGame();
	const auto Tell = [this](const TCHAR* Name, bool bValue)
	{ ControllerAnalytics->SetUserProperty(Name, bValue ? TEXT("true") : TEXT("false")); };
	Tell(TEXT("IsLowEndDevice"), GetIsLowEndDevice());
	Tell(TEXT("IsLowEndShadows"), GetIsLowEndDeviceShadows());
	Tell(TEXT("UseIPhoneIngameLayout"), ShouldUseIPhoneIngameLayout());
	Tell(TEXT("UseLowEndCrowd"), ShouldUseLowEndCrowd());
	const FCultureRef Culture = FInternationalization::Get().GetCurrentCulture();
	ControllerAnalytics->SetUserProperty(TEXT("Language"), Culture->GetTwoLetterISOLanguageName());
	ControllerAnalytics->SetUserProperty(TEXT("location"), Culture->GetName());

	const bool bDataUse = PG2Consent::IsDataUseAllowed(*this);
	ControllerMarketingAnalyticsAttribution->Initialize(bDataUse ? PlayerIdentifier : FString());
	ControllerMarketingAnalyticsAttribution->SendEvent(TEXT("App Launch"));
	ControllerMarketingAnalyticsAttribution->SendPendingDeepLink();
}

void UPG2GameInstance::RepairWinsStatistic()
{
	const int32 Account = GetPlayerProfile()->GetAccountId();
	if (Account <= 0 || GetPlayerProfile()->IsWinsStatisticRepaired()
		|| !ControllerOnlineSettings->GetIntArray(TEXT("AffectedAccountsIDs"), TEXT("WinsStatOverflow"))
				.Contains(Account))
		return;
	constexpr int32 MostWins = 32767;
	GetPlayerProfile()->SetWinsStatisticRepaired();
	DebugSetFightsRecord(MostWins, MostWins);
}

UPG2ContentLoader* UPG2GameInstance::GetContentLoader() const
{
	return ControllerContent ? ControllerContent->GetContentLoader() : nullptr;
}

UPG2ControllerWidgets* UPG2GameInstance::GetControllerWidgets()
{
	if (!ControllerWidgets)
		CreateController(TEXT("ControllerWidgets"), TEXT("ControllerWidgetsClass"));
	return ControllerWidgets;
}

void UPG2GameInstance::CreateController(const TCHAR* PropertyName, const TCHAR* ClassPropertyName)
{
	const FObjectProperty* Property = CastField<FObjectProperty>(GetClass()->FindPropertyByName(PropertyName));
	check(Property);
	UClass* Class = Property->GetPropertyClass();
	check(Class);

	if (ClassPropertyName)
	{
		const FProperty* ClassProperty = GetClass()->FindPropertyByName(ClassPropertyName);
		check(ClassProperty);
		UClass* ContentClass = *ClassProperty->ContainerPtrToValuePtr<UClass*>(this);
		if (ContentClass && ContentClass->IsChildOf(Class))
			Class = ContentClass;
	}

	UObject* Controller = NewObject<UObject>(GetTransientPackage(), Class);
	Property->SetObjectPropertyValue(Property->ContainerPtrToValuePtr(this), Controller);
	IPG2Controller* Interface = Cast<IPG2Controller>(Controller);
	if (!Interface)
		return;
	// Some have something to report as soon as they start.
	if (ControllerAnalytics)
		Interface->OnReport.AddUObject(ControllerAnalytics, &UPG2ControllerAnalytics::LogEvent);
	Interface->Init(this);
}

void UPG2GameInstance::DestroyController(const TCHAR* PropertyName)
{
	UObject*& Controller = FindController(PropertyName);
	if (Controller)
		Controller->MarkPendingKill();
	Controller = nullptr;
}

UObject*& UPG2GameInstance::FindController(const TCHAR* PropertyName)
{
	const FProperty* Property = GetClass()->FindPropertyByName(PropertyName);
	check(Property);
	return *Property->ContainerPtrToValuePtr<UObject*>(this);
}

void UPG2GameInstance::ForEachController(TFunctionRef<void(IPG2Controller&)> Call)
{
	for (const FControllerRow& Row : FeatureControllers)
	{
		if (IPG2Controller* Controller = Cast<IPG2Controller>(FindController(Row.Property)))
			Call(*Controller);
	}
}

void UPG2GameInstance::TellProfileReplaced()
{
	// The others read the settings of his own experiment then.
	if (bHasControllers)
		ControllerOnlineSettings->OnProfileReplaced();
	ForEachController([](IPG2Controller& Controller) { Controller.OnProfileReplaced(); });
	OnPlayerProfileReplaced.Broadcast();
}

void UPG2GameInstance::TellConfigChanged()
{
	if (bHasControllers)
		ForEachController([this](IPG2Controller& Controller) { Controller.ReadConfig(*ControllerOnlineSettings); });
}

void UPG2GameInstance::TickControllers(float DeltaTime)
{
	// In every frame, a look at each of the many properties' names would be felt.
	static const TArray<const FProperty*> Properties = []
	{
		TArray<const FProperty*> Found;
		for (const FControllerRow& Row : FeatureControllers)
			Found.Add(StaticClass()->FindPropertyByName(Row.Property));
		// The keeper of the saved files is the first that is made. Last here, he saves what the others have just done.
		for (auto Row = std::rbegin(LaunchControllers); Row != std::rend(LaunchControllers); ++Row)
			Found.Add(StaticClass()->FindPropertyByName(Row->Property));
		return Found;
	}();
	for (const FProperty* Property : Properties)
	{
		IPG2Controller* Controller = Cast<IPG2Controller>(*Property->ContainerPtrToValuePtr<UObject*>(this));
		if (Controller && Controller->NeedsTick())
			Controller->Tick(DeltaTime);
	}
}
