#pragma once

#include "CoreMinimal.h"
#include "Game/PG2ConsentState.h"
#include "Game/PG2CurrentFight.h"
#include "World/GameInstance.h"
#include "PG2GameInstance.generated.h"

class APG2HUD;
class UPG2ContentLoader;
class UPG2ControllerANZU;
class UPG2ControllerAchievements;
class UPG2ControllerAds;
class UPG2ControllerAnalytics;
class UPG2ControllerAnalyticsHelper;
class UPG2ControllerAppleID;
class UPG2ControllerArenasIntroduction;
class UPG2ControllerAutomation;
class UPG2ControllerAvatars;
class UPG2ControllerBoostShop;
class UPG2ControllerBottomBar;
class UPG2ControllerBoxingNight;
class UPG2ControllerBoxingNightWidgets;
class UPG2ControllerBoxingPass;
class UPG2ControllerBoxingPassWidgets;
class UPG2ControllerCareer;
class UPG2ControllerCareerCarouselMenu;
class UPG2ControllerCareerWidgets;
class UPG2ControllerCondition;
class UPG2ControllerContent;
class UPG2ControllerDailyTasks;
class UPG2ControllerDeeplinks;
class UPG2ControllerDevicePerformance;
class UPG2ControllerDoubleOffer;
class UPG2ControllerFighterCreator;
class UPG2ControllerFishingSystem;
class UPG2ControllerFlexTutorials;
class UPG2ControllerFriends;
class UPG2ControllerFriendsWidgets;
class UPG2ControllerGameDifficulty;
class UPG2ControllerGameEvents;
class UPG2ControllerGameLaunch;
class UPG2ControllerGameState;
class UPG2ControllerGameVisuals;
class UPG2ControllerGameplayConfig;
class UPG2ControllerGifts;
class UPG2ControllerItems;
class UPG2ControllerLiveOps;
class UPG2ControllerLiveOpsWidgets;
class UPG2ControllerMarketingAnalyticsAttribution;
class UPG2ControllerMenuTutorial;
class UPG2ControllerMinigames;
class UPG2ControllerNewProfileWidgets;
class UPG2ControllerNewsBar;
class UPG2ControllerNewsBarWidgets;
class UPG2ControllerOfferWidgets;
class UPG2ControllerOffers;
class UPG2ControllerOffersExtraElements;
class UPG2ControllerOnlineFight;
class UPG2ControllerOnlineFightWidgets;
class UPG2ControllerOnlineSettings;
class UPG2ControllerOptions;
class UPG2ControllerPopupSubscriptionWidgets;
class UPG2ControllerPostFight;
class UPG2ControllerPreFightSuggestions;
class UPG2ControllerProfileInfo;
class UPG2ControllerPushNotifications;
class UPG2ControllerRangeValues;
class UPG2ControllerRefillEnergyWidgets;
class UPG2ControllerRemoteML;
class UPG2ControllerRemoteMLChurn;
class UPG2ControllerRemoteMLOffers;
class UPG2ControllerRemotePush;
class UPG2ControllerRoadToGlory;
class UPG2ControllerRoadToGloryWidgets;
class UPG2ControllerSeasonThemeWidgets;
class UPG2ControllerSeasonThemes;
class UPG2ControllerSegmentation;
class UPG2ControllerServer;
class UPG2ControllerShopAndInventoryWidgets;
class UPG2ControllerShopInventory;
class UPG2ControllerShopMicropayments;
class UPG2ControllerSocialConfig;
class UPG2ControllerSound;
class UPG2ControllerSpecialOffer;
class UPG2ControllerStarChampionship;
class UPG2ControllerStarChampionshipMaster;
class UPG2ControllerStarChampionshipWidgets;
class UPG2ControllerStore;
class UPG2ControllerTimeGates;
class UPG2ControllerTimedEvents;
class UPG2ControllerTournaments;
class UPG2ControllerWidgets;
class UPG2ControllerWinStreak;
class UPG2CurrentFightController;
class UPG2CustomModesManager;
class UPG2FighterCreatorStatsManager;
class UPG2FriendsManager;
class UPG2GameModeController;
class UPG2GameModeControllerFactory;
class UPG2InteractionsManager;
class UPG2LeaderboardsManager;
class UPG2MenuManager;
class UPG2MultiplayerManager;
class UPG2PlayerProfile;
class UPG2PlayerProfileManager;
class UPG2ProfilesManager;
class UPG2VipManager;

DECLARE_MULTICAST_DELEGATE(FPG2GameInstanceEvent);
DECLARE_MULTICAST_DELEGATE_OneParam(FPG2NetReachabilityEvent, bool);

/**
 * Lives as long as the program. It owns the controllers of all features and hands them out, ticks those that need it,
 * and follows the application into the background and the network away and back.
 *
 * A controller whose class isn't part of the program is null, and callers cope.
 */
UCLASS()
class UPG2GameInstance : public UGameInstance
{
	GENERATED_BODY()

public:
	virtual void Init() override;
	virtual void Shutdown() override;
	virtual void FinishFrame() override;

	/** Makes every controller that isn't there yet. Later calls do nothing. */
	void InitControllers();
	/** In the order of their making, because they ask those above them. */
	void ForEachController(TFunctionRef<void(class IPG2Controller&)> Call);
	/** For levels that the game may begin in, without the launch, which would have waited for the settings. */
	void BeginHere();

	// clang-format off
	UPG2CurrentFightController* GetFightController() const { return FightController; }
	UPG2CustomModesManager* GetCustomModesManager() const { return CustomModesManager; }
	/** Of the fight that is fought, or was fought last. */
	UPG2GameModeController* GetGameModeController() const { return GameModeController; }
	void SetGameModeController(UPG2GameModeController* Controller) { GameModeController = Controller; }
	UPG2GameModeControllerFactory* GetGameModeControllerFactory() const { return GameModeControllerFactory; }
	UPG2ControllerGameLaunch* GetControllerGameLaunch() const { return ControllerGameLaunch; }
	UPG2ProfilesManager* GetProfilesManager() const { return ProfilesManager; }
	UPG2ControllerServer* GetControllerServer() const { return ControllerServer; }
	UPG2ControllerAvatars* GetControllerAvatars() const { return ControllerAvatars; }
	UPG2ControllerAnalytics* GetControllerAnalytics() const { return ControllerAnalytics; }
	UPG2ControllerOnlineSettings* GetControllerOnlineSettings() const { return ControllerOnlineSettings; }
	UPG2ControllerOffersExtraElements* GetControllerOffersExtraElements() const { return ControllerOffersExtraElements; }
	UPG2ControllerRemoteML* GetControllerRemoteML() const { return ControllerRemoteMl; }
	UPG2ControllerRemoteMLOffers* GetControllerRemoteMLOffers() const { return ControllerRemoteMlOffers; }
	UPG2ControllerFishingSystem* GetControllerFishingSystem() const { return ControllerFishingSystem; }
	UPG2ControllerAutomation* GetControllerAutomation() const { return ControllerAutomation; }
	UPG2ControllerAnalyticsHelper* GetControllerAnalyticsHelper() const { return ControllerAnalyticsHelper; }
	UPG2ControllerSegmentation* GetControllerSegmentation() const { return ControllerSegmentation; }
	UPG2ControllerMinigames* GetControllerMinigames() const { return ControllerMinigames; }
	UPG2ControllerItems* GetControllerItems() const { return ControllerItems; }
	UPG2ControllerFlexTutorials* GetControllerFlexTutorials() const { return ControllerFlexTutorials; }
	UPG2ControllerOffers* GetControllerOffers() const { return ControllerOffers; }
	UPG2ControllerDoubleOffer* GetControllerDoubleOffer() const { return ControllerDoubleOffer; }
	UPG2ControllerStore* GetControllerStore() const { return ControllerStore; }
	UPG2ControllerCareer* GetControllerCareer() const { return ControllerCareer; }
	UPG2ControllerGameDifficulty* GetControllerGameDifficulty() const { return ControllerGameDifficulty; }
	UPG2ControllerPostFight* GetControllerPostFight() const { return ControllerPostFight; }
	UPG2ControllerBoxingNight* GetControllerBoxingNight() const { return ControllerBoxingNight; }
	UPG2ControllerOnlineFight* GetControllerOnlineFight() const { return ControllerOnlineFight; }
	UPG2MultiplayerManager* GetMultiplayerManager() const { return MultiManager; }
	UPG2ControllerContent* GetControllerContent() const { return ControllerContent; }
	UPG2ControllerGameplayConfig* GetControllerGameplayConfig() const { return ControllerGameplayConfig; }
	UPG2ControllerDailyTasks* GetControllerDailyTasks() const { return ControllerDailyTasks; }
	UPG2ControllerGifts* GetGiftsController() const { return ControllerGifts; }
	UPG2ControllerMenuTutorial* GetMenuTutorialController() const { return ControllerMenuTutorial; }
	UPG2ControllerAchievements* GetControllerAchievements() const { return ControllerAchievements; }
	UPG2ControllerGameEvents* GetControllerGameEvents() const { return ControllerGameEvents; }
	UPG2ControllerGameState* GetControllerGameState() const { return ControllerGameState; }
	UPG2ControllerPushNotifications* GetControllerPushNotifications() const { return ControllerPushNotifications; }
	UPG2ControllerRemotePush* GetControllerRemotePush() const { return ControllerRemotePush; }
	UPG2ControllerDeeplinks* GetControllerDeeplinks() const { return ControllerDeeplinks; }
	UPG2ControllerTimedEvents* GetControllerTimedEvents() const { return ControllerTimedEvents; }
	UPG2ControllerTimeGates* GetControllerTimeGates() const { return ControllerTimeGates; }
	UPG2ControllerRangeValues* GetControllerRangeValues() const { return ControllerRangeValues; }
	UPG2ControllerSound* GetControllerSound() const { return ControllerSound; }
	UPG2ControllerAds* GetControllerAds() const { return ControllerAds; }
	UPG2ControllerANZU* GetControllerANZU() const { return ControllerANZU; }
	UPG2ControllerMarketingAnalyticsAttribution* GetControllerMarketingAnalyticsAttribution() const { return ControllerMarketingAnalyticsAttribution; }
	UPG2ControllerAppleID* GetControllerAppleID() const { return ControllerAppleID; }
	UPG2FighterCreatorStatsManager* GetFighterCreatorStatsManager() const { return FighterCreatorStatsManager; }
	UPG2ControllerFriends* GetFriendsController() const { return FriendsController; }
	UPG2ControllerOptions* GetOptionsController() const { return OptionsController; }
	UPG2ControllerPreFightSuggestions* GetPreFightSuggestionsController() const { return PreFightSuggestionsController; }
	UPG2ControllerBoostShop* GetBoostShopController() const { return BoostShopController; }
	UPG2ControllerSocialConfig* GetControllerSocialConfig() const { return ControllerSocialConfig; }
	UPG2ControllerSpecialOffer* GetControllerSpecialOffer() const { return ControllerSpecialOffer; }
	UPG2ControllerFighterCreator* GetControllerFighterCreator() const { return ControllerFighterCreator; }
	UPG2ControllerCondition* GetControllerCondition() const { return ControllerCondition; }
	UPG2MenuManager* GetMenuManager() const { return MenuManager; }
	UPG2ControllerTournaments* GetControllerTournaments() const { return ControllerTournaments; }
	UPG2ControllerCareerCarouselMenu* GetControllerCareerCarouselMenu() const { return ControllerCareerCarouselMenu; }
	UPG2ControllerBottomBar* GetControllerBottomBar() const { return ControllerBottomBar; }
	UPG2ControllerBoxingNightWidgets* GetControllerBoxingNightWidgets() const { return ControllerBoxingNightWidgets; }
	UPG2ControllerCareerWidgets* GetControllerCareerWidgets() const { return ControllerCareerWidgets; }
	UPG2ControllerPopupSubscriptionWidgets* GetControllerPopupSubscriptionWidgets() const { return ControllerPopupSubscriptionWidgets; }
	UPG2ControllerLiveOpsWidgets* GetControllerLiveOpsWidgets() const { return ControllerLiveOpsWidgets; }
	UPG2ControllerLiveOps* GetControllerLiveOps() const { return ControllerLiveOps; }
	UPG2ControllerBoxingPassWidgets* GetControllerBoxingPassWidgets() const { return ControllerBoxingPassWidgets; }
	UPG2ControllerBoxingPass* GetControllerBoxingPass() const { return ControllerBoxingPass; }
	UPG2ControllerRoadToGloryWidgets* GetControllerRoadToGloryWidgets() const { return ControllerRoadToGloryWidgets; }
	UPG2ControllerRoadToGlory* GetControllerRoadToGlory() const { return ControllerRoadToGlory; }
	UPG2ControllerStarChampionshipMaster* GetControllerStarChampionshipMaster() const { return ControllerStarChampionshipMaster; }
	UPG2ControllerStarChampionship* GetControllerStarChampionshipOpenClass() const { return ControllerStarChampionshipOpenClass; }
	UPG2ControllerStarChampionship* GetControllerStarChampionshipHeavyWeightClass() const { return ControllerStarChampionshipHeavyWeightClass; }
	UPG2ControllerStarChampionship* GetControllerStarChampionshipBoxerClass() const { return ControllerStarChampionshipBoxerClass; }
	UPG2ControllerOnlineFightWidgets* GetControllerOnlineFightWidgets() const { return ControllerOnlineFightWidgets; }
	UPG2ControllerSeasonThemes* GetControllerSeasonThemes() const { return ControllerSeasonThemes; }
	UPG2ControllerSeasonThemeWidgets* GetControllerSeasonThemeWidgets() const { return ControllerSeasonThemeWidgets; }
	UPG2ControllerOfferWidgets* GetControllerOfferWidgets() const { return ControllerOfferWidgets; }
	UPG2ControllerNewsBarWidgets* GetControllerNewsBarWidgets() const { return ControllerNewsBarWidgets; }
	UPG2ControllerShopAndInventoryWidgets* GetControllerShopAndInventoryWidgets() const { return ControllerShopAndInventoryWidgets; }
	UPG2ControllerShopInventory* GetControllerShopInventory() const { return ControllerShopInventory; }
	UPG2ControllerShopMicropayments* GetControllerShopMicropayments() const { return ControllerShopMicropayments; }
	UPG2ControllerWinStreak* GetControllerWinStreak() const { return ControllerWinStreak; }
	UPG2ControllerDevicePerformance* GetControllerDevicePerformance() const { return ControllerDevicePerformance; }
	UPG2ControllerRefillEnergyWidgets* GetControllerRefillEnergyWidgets() const { return ControllerRefillEnergyWidgets; }
	UPG2ControllerGameVisuals* GetControllerGameVisuals() const { return ControllerGameVisuals; }
	UPG2ControllerNewsBar* GetControllerNewsBar() const { return ControllerNewsBar; }
	UPG2ControllerArenasIntroduction* GetControllerArenasIntroduction() const { return ControllerArenasIntroduction; }
	UPG2ControllerProfileInfo* GetControllerProfileInfo() const { return ControllerProfileInfo; }
	UPG2ControllerNewProfileWidgets* GetControllerNewProfileWidgets() const { return ControllerNewProfileWidgets; }
	UPG2ControllerFriendsWidgets* GetControllerFriendsWidgets() const { return ControllerFriendsWidgets; }
	UPG2ControllerStarChampionshipWidgets* GetControllerStarChampionshipWidgets() const { return ControllerStarChampionshipWidgets; }
	// clang-format on
	/** Null until the feature controllers are there. */
	UPG2ContentLoader* GetContentLoader() const;
	/** Made when first asked for. */
	UFUNCTION(BlueprintCallable)
	UPG2ControllerWidgets* GetControllerWidgets();
	UFUNCTION(BlueprintCallable)
	UPG2PlayerProfile* GetPlayerProfile() const { return CurrentFightStruct.PlayerProfile; }
	UFUNCTION(BlueprintCallable)
	UPG2PlayerProfile* GetOpponentProfile() const { return CurrentFightStruct.OpponentProfile; }
	UFUNCTION(BlueprintCallable)
	void SetPlayerProfile(UPG2PlayerProfile* PlayerProfile) { CurrentFightStruct.PlayerProfile = PlayerProfile; }
	UFUNCTION(BlueprintCallable)
	void SetOpponentProfile(UPG2PlayerProfile* OpponentProfile)
	{
		CurrentFightStruct.OpponentProfile = OpponentProfile;
	}

	/** For those who aren't controllers. */
	FPG2GameInstanceEvent OnPlayerProfileReplaced;
	/** Tells everybody who keeps something of the player's profile that it holds something else now. */
	void TellProfileReplaced();

	/** That of the menus; null in a level with another one. */
	APG2HUD* GetMenuHUD() const;
	/** Null when the level has no menu HUD. */
	UPG2PlayerProfileManager* GetPlayerProfileManager() const;

	UFUNCTION(BlueprintPure)
	bool IsOfflineMode() const { return bOfflineMode; }
	/** False where the other player wouldn't wait. */
	bool CanPauseFight() const;
	bool IsNetReachable() const { return NetIsReachable; }
	/** Whether the player can't go on before the network is back. Without a server nobody needs one. */
	bool IsNetMissing() const;
	bool IsInBackground() const { return bIsInBackground; }
	/** Until the player is back, the game stands still all the same. */
	void PauseAfterBackground(bool bPause) { bWasPausedBeforeBackground = bPause; }
	bool IsNotchedIPhone() const { return bNotchedIPhone; }
	/** A level that a developer wants in the place of others. */
	const FString& GetDebugMapName() const { return DebugMapName; }

	/** Plays on without a server, from the start map on. */
	UFUNCTION(Exec)
	void StartOfflineMode();
	UFUNCTION(Exec)
	void EndOfflineMode();
	/** A line on the screen for developers. */
	UFUNCTION(BlueprintCallable)
	void PrintMessage(
		const FString& InMessage, float InDuration = 5.0f, const FLinearColor& InColor = FLinearColor::White);

	/** Whether the player may buy and wear things in the new shop. */
	bool IsShopInventoryEnabled() const;
	/** False for a player who hasn't made a fighter yet. */
	bool HasProfileProgressCounter() const;
	/** Runs the commands that the remote configuration has for this very device, once. */
	void RunRemoteDebugCommands(int32 DeviceId);
	bool SaveConsentState();

	// What developers type.
	// clang-format off
	UFUNCTION(Exec) void ForceGC();
	/** How many objects there are, and how large. */
	UFUNCTION(Exec) void PG2MemStats();
	UFUNCTION(Exec) void DebugSystemBackButtonPress();
	UFUNCTION(Exec) void EnterBackground() { ApplicationWillDeactivate(); }
	UFUNCTION(Exec) void Reactivate() { ApplicationHasReactivated(); }
	UFUNCTION(Exec) void SetForceCleanMap(bool value) { bForceCleanMap = value; }
	UFUNCTION(Exec) void UseMap(const FString& MapName) { DebugMapName = MapName; }
	UFUNCTION(Exec) void IsProfane(const FString& Word);
	UFUNCTION(Exec) void DebugFirebaseToFile();
	UFUNCTION(Exec) void TestPerf();
	UFUNCTION(Exec) void ShowXPTables(int32 IndexStart, int32 IndexEnd);
	UFUNCTION(Exec) void SetBoxerNameOpponent(const FString& NewBoxerName);
	UFUNCTION(Exec) void BlockIS(int32 MinutesToSet);
	UFUNCTION(Exec) void BlockISCheck() { BlockIS(-1); }
	UFUNCTION(Exec) void ResetSubscriptionDailyClaimTimeA();
	UFUNCTION(Exec) void ResetSubscriptionDailyClaimTimeD();
	// clang-format on

	// What developers and tests do to the player's profile. All of them save it.
	// clang-format off
	UFUNCTION(Exec) void ResetPlayerProfile();
	UFUNCTION(Exec) void ReloadPlayerProfile();
	UFUNCTION(Exec) void SetBoxerName(const FString& NewBoxerName);
	UFUNCTION(Exec) void EquipSkin(const FString& SkinName);
	/** For what the catalogue asks. */
	UFUNCTION(Exec) void DebugBuyItem(const FString& ItemUID);
	/** Puts on what the fighter has. */
	UFUNCTION(Exec) void DebugEquipItem(const FString& ItemUID);
	UFUNCTION(Exec) void DebugAddXP(int32 Amount);
	UFUNCTION(Exec) void DebugSetFightsRecord(uint32 InWins, uint32 InKOs);
	/** Coins, or gems; the name is older than both. */
	UFUNCTION(Exec) void DebugAddFreeRefill(bool bFull, int32 Amount);
	UFUNCTION(Exec) void DebugSpendEnergy(int32 Amount);
	UFUNCTION(Exec) void DebugAddUnlimitedEnergyTime(bool bInMinutes, int32 Time);
	UFUNCTION(Exec) void DebugAddLastLotteryTime(int64 InTime);
	UFUNCTION(Exec) void DebugSetLastLotteryTime(int64 InTime);
	UFUNCTION(Exec) void DebugOffsetOfferTimeLimit(const FString& Offer, int32 TimeOffsetInSeconds);
	UFUNCTION(Exec) void DebugResetMailingList();
	UFUNCTION(Exec) void DebugResetShopItemUpgradeHand();
	UFUNCTION(Exec) void DebugAddBoxingPassExp(int32 InExp);
	UFUNCTION(Exec) void DebugSetBoxingPassPremiumState(bool bInState);
	UFUNCTION(Exec) void DebugClearRTGData();
	UFUNCTION(Exec) void DebugAddRTGTokens(int32 InTokens);
	/** Goes to the fight for which the player would have to find the way on the map. All count from 0. */
	UFUNCTION(Exec) void OpenCareerStage(int32 Chapter, int32 Stage, int32 Tier);
	UFUNCTION(Exec) void ABTest(const FString& TestId, const FString& Treatment);
	UFUNCTION(Exec) void ABTestReset();
	UFUNCTION(Exec) void ResetBoxingNight();
	UFUNCTION(Exec) void ResetBNUnlockedPopup();
	UFUNCTION(Exec) void OnlineFightReset();
	UFUNCTION(Exec) void DifficultyReset();
	/** Runs a link as if the player had followed it; the second one must be signed. */
	UFUNCTION(Exec) void TestDeeplink(const FString& Deeplink);
	UFUNCTION(Exec) void TestSecureDeeplink(const FString& Deeplink);
	UFUNCTION(Exec) void MLReadInt(const FString& Key);
	UFUNCTION(Exec) void MLReadBool(const FString& Key);
	UFUNCTION(Exec) void MLReadFloat(const FString& Key);
	UFUNCTION(Exec) void MLReadString(const FString& Key);
	UFUNCTION(Exec) void MLSetIAPFactor(int32 IAPFactorPercent);
	UFUNCTION(Exec) void MLChurnSend();
	UFUNCTION(Exec) void MLChurnAction();
	UFUNCTION(Exec) void MLChurnInGameAction(bool bRespectLimit);
	UFUNCTION(Exec) void MLChurnFactor(int32 Percent);
	UFUNCTION(Exec) void MLChurnActionsReset();
	UFUNCTION(Exec) void LockTavroContent();
	UFUNCTION(Exec) void UnlockTavroContent();
	// clang-format on

	UFUNCTION(BlueprintPure)
	bool GetIsLowEndDevice() const;
	UFUNCTION(BlueprintPure)
	bool GetIsLowEnd512() const;
	UFUNCTION(BlueprintPure)
	bool GetIsLowEndDeviceShadows() const;
	UFUNCTION(BlueprintPure)
	bool ShouldUseIPhoneIngameLayout() const;
	UFUNCTION(BlueprintPure)
	bool ShouldUseLowEndCrowd() const;
	UFUNCTION(BlueprintPure)
	float GetContentScaleFactor() const;
	static float GetRenderIconsScale();
	/** Whole gigabytes. */
	UFUNCTION(BlueprintPure)
	int32 GetPhysicalRAM() const;
	UFUNCTION(BlueprintPure)
	bool IsLowQualityDeviceProfile() const;
	UFUNCTION(BlueprintCallable)
	void SetLowQualityDeviceProfile(bool bLowProfile);
	const FString& GetGameVersion() const { return GameVersion; }
	/** By which the services outside know the player. */
	const FString& GetPlayerIdentifier() const { return PlayerIdentifier; }
	FPG2ConsentState& GetConsentState() { return ConsentState; }
	/** Tells the adverts whether they may know the player. */
	void ApplyAdConsent(bool bDataUse);

	/** Until the fight's level is there. */
	bool bFightLevelRequested = false;

	FPG2GameInstanceEvent OnApplicationWillDeactivate;
	FPG2GameInstanceEvent OnApplicationHasReactivated;
	FPG2GameInstanceEvent OnApplicationEnteredBackground;
	FPG2GameInstanceEvent OnNetworkingCleanedUp;
	/** The other player's machine is gone: the level goes on as this one's own. */
	UFUNCTION()
	void CleanupNetworking();
	FPG2NetReachabilityEvent OnNetReachabilityChanged;

	UPROPERTY(BlueprintReadWrite)
	FCurrentFight CurrentFightStruct;

private:
	// clang-format off
	UPROPERTY() UPG2CurrentFightController* FightController;
	UPROPERTY() UPG2InteractionsManager* InteractionsManager;
	UPROPERTY() UPG2CustomModesManager* CustomModesManager;
	UPROPERTY() UPG2ControllerGameLaunch* ControllerGameLaunch;
	UPROPERTY() UPG2ProfilesManager* ProfilesManager;
	UPROPERTY() UPG2ControllerServer* ControllerServer;
	UPROPERTY() UPG2ControllerAvatars* ControllerAvatars;
	UPROPERTY() UPG2ControllerAnalytics* ControllerAnalytics;
	UPROPERTY() UPG2ControllerOnlineSettings* ControllerOnlineSettings;
	UPROPERTY() UPG2ControllerOffersExtraElements* ControllerOffersExtraElements;
	UPROPERTY() UPG2ControllerRemoteML* ControllerRemoteMl;
	UPROPERTY() UPG2ControllerRemoteMLOffers* ControllerRemoteMlOffers;
	UPROPERTY() UPG2ControllerRemoteMLChurn* ControllerRemoteMlChurn;
	UPROPERTY() UPG2ControllerFishingSystem* ControllerFishingSystem;
	UPROPERTY() UPG2ControllerAutomation* ControllerAutomation;
	UPROPERTY() UPG2ControllerAnalyticsHelper* ControllerAnalyticsHelper;
	UPROPERTY() UPG2ControllerSegmentation* ControllerSegmentation;
	UPROPERTY() UPG2ControllerMinigames* ControllerMinigames;
	UPROPERTY() UPG2ControllerItems* ControllerItems;
	UPROPERTY() UPG2ControllerFlexTutorials* ControllerFlexTutorials;
	UPROPERTY() UPG2ControllerOffers* ControllerOffers;
	UPROPERTY() UPG2ControllerDoubleOffer* ControllerDoubleOffer;
	UPROPERTY() UPG2ControllerStore* ControllerStore;
	UPROPERTY() UPG2ControllerCareer* ControllerCareer;
	UPROPERTY() UPG2ControllerGameDifficulty* ControllerGameDifficulty;
	UPROPERTY() UPG2ControllerPostFight* ControllerPostFight;
	UPROPERTY() UPG2ControllerBoxingNight* ControllerBoxingNight;
	UPROPERTY() UPG2ControllerOnlineFight* ControllerOnlineFight;
	UPROPERTY() UPG2MultiplayerManager* MultiManager;
	UPROPERTY() UPG2ControllerContent* ControllerContent;
	UPROPERTY() UPG2ControllerGameplayConfig* ControllerGameplayConfig;
	UPROPERTY() UPG2ControllerDailyTasks* ControllerDailyTasks;
	UPROPERTY() UPG2ControllerGifts* ControllerGifts;
	UPROPERTY() UPG2ControllerMenuTutorial* ControllerMenuTutorial;
	UPROPERTY() UPG2ControllerAchievements* ControllerAchievements;
	UPROPERTY() UPG2ControllerGameEvents* ControllerGameEvents;
	UPROPERTY() UPG2ControllerGameState* ControllerGameState;
	UPROPERTY() UPG2ControllerPushNotifications* ControllerPushNotifications;
	UPROPERTY() UPG2ControllerRemotePush* ControllerRemotePush;
	UPROPERTY() UPG2ControllerDeeplinks* ControllerDeeplinks;
	UPROPERTY() UPG2ControllerTimedEvents* ControllerTimedEvents;
	UPROPERTY() UPG2ControllerTimeGates* ControllerTimeGates;
	UPROPERTY() UPG2ControllerRangeValues* ControllerRangeValues;
	UPROPERTY() UPG2ControllerSound* ControllerSound;
	UPROPERTY() UPG2ControllerAds* ControllerAds;
	UPROPERTY() UPG2ControllerANZU* ControllerANZU;
	UPROPERTY() UPG2ControllerMarketingAnalyticsAttribution* ControllerMarketingAnalyticsAttribution;
	UPROPERTY() UPG2ControllerAppleID* ControllerAppleID;
	UPROPERTY() UPG2FighterCreatorStatsManager* FighterCreatorStatsManager;
	UPROPERTY() UPG2ControllerFriends* FriendsController;
	UPROPERTY() UPG2ControllerOptions* OptionsController;
	UPROPERTY() UPG2ControllerPreFightSuggestions* PreFightSuggestionsController;
	UPROPERTY() UPG2ControllerBoostShop* BoostShopController;
	UPROPERTY() UPG2ControllerSocialConfig* ControllerSocialConfig;
	UPROPERTY() UPG2ControllerSpecialOffer* ControllerSpecialOffer;
	UPROPERTY() UPG2ControllerFighterCreator* ControllerFighterCreator;
	UPROPERTY() UPG2ControllerCondition* ControllerCondition;
	UPROPERTY() UPG2GameModeController* GameModeController;
	UPROPERTY() UPG2GameModeControllerFactory* GameModeControllerFactory;
	UPROPERTY() UPG2MenuManager* MenuManager;
	UPROPERTY() UPG2ControllerTournaments* ControllerTournaments;
	UPROPERTY() UPG2ControllerWidgets* ControllerWidgets;
	UPROPERTY() UPG2ControllerCareerCarouselMenu* ControllerCareerCarouselMenu;
	UPROPERTY() UPG2ControllerBottomBar* ControllerBottomBar;
	UPROPERTY() UPG2ControllerBoxingNightWidgets* ControllerBoxingNightWidgets;
	UPROPERTY() UPG2ControllerCareerWidgets* ControllerCareerWidgets;
	UPROPERTY() UPG2ControllerPopupSubscriptionWidgets* ControllerPopupSubscriptionWidgets;
	UPROPERTY() UPG2ControllerLiveOpsWidgets* ControllerLiveOpsWidgets;
	UPROPERTY() UPG2ControllerLiveOps* ControllerLiveOps;
	UPROPERTY() UPG2ControllerBoxingPassWidgets* ControllerBoxingPassWidgets;
	UPROPERTY() UPG2ControllerBoxingPass* ControllerBoxingPass;
	UPROPERTY() UPG2ControllerRoadToGloryWidgets* ControllerRoadToGloryWidgets;
	UPROPERTY() UPG2ControllerRoadToGlory* ControllerRoadToGlory;
	UPROPERTY() UPG2ControllerStarChampionshipMaster* ControllerStarChampionshipMaster;
	UPROPERTY() UPG2ControllerStarChampionship* ControllerStarChampionshipOpenClass;
	UPROPERTY() UPG2ControllerStarChampionship* ControllerStarChampionshipHeavyWeightClass;
	UPROPERTY() UPG2ControllerStarChampionship* ControllerStarChampionshipBoxerClass;
	UPROPERTY() UPG2ControllerOnlineFightWidgets* ControllerOnlineFightWidgets;
	UPROPERTY() UPG2ControllerSeasonThemes* ControllerSeasonThemes;
	UPROPERTY() UPG2ControllerSeasonThemeWidgets* ControllerSeasonThemeWidgets;
	UPROPERTY() UPG2ControllerOfferWidgets* ControllerOfferWidgets;
	UPROPERTY() UPG2ControllerNewsBarWidgets* ControllerNewsBarWidgets;
	UPROPERTY() UPG2ControllerShopAndInventoryWidgets* ControllerShopAndInventoryWidgets;
	UPROPERTY() UPG2ControllerShopInventory* ControllerShopInventory;
	UPROPERTY() UPG2ControllerShopMicropayments* ControllerShopMicropayments;
	UPROPERTY() UPG2ControllerWinStreak* ControllerWinStreak;
	UPROPERTY() UPG2ControllerDevicePerformance* ControllerDevicePerformance;
	UPROPERTY() UPG2ControllerRefillEnergyWidgets* ControllerRefillEnergyWidgets;
	UPROPERTY() UPG2ControllerGameVisuals* ControllerGameVisuals;
	UPROPERTY() UPG2ControllerNewsBar* ControllerNewsBar;
	UPROPERTY() UPG2ControllerArenasIntroduction* ControllerArenasIntroduction;
	UPROPERTY() UPG2ControllerProfileInfo* ControllerProfileInfo;
	UPROPERTY() UPG2ControllerNewProfileWidgets* ControllerNewProfileWidgets;
	UPROPERTY() UPG2ControllerFriendsWidgets* ControllerFriendsWidgets;
	UPROPERTY() UPG2ControllerStarChampionshipWidgets* ControllerStarChampionshipWidgets;

	// Content may put a class of its own in the place of these controllers.
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2ControllerWidgets> ControllerWidgetsClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2ControllerCareerCarouselMenu> ControllerCareerCarouselMenuClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2ControllerBoxingNightWidgets> ControllerBoxingNightWidgetsClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2ControllerCareerWidgets> ControllerCareerWidgetsClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2ControllerBottomBar> ControllerBottomBarClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2ControllerPopupSubscriptionWidgets> ControllerPopupSubscriptionClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2ControllerLiveOpsWidgets> ControllerLiveOpsWidgetsClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2ControllerBoxingPassWidgets> ControllerBoxingPassWidgetsClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2ControllerSeasonThemeWidgets> ControllerSeasonThemeWidgetsClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2ControllerShopAndInventoryWidgets> ControllerShopAndInventoryWidgetsClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2ControllerOnlineFightWidgets> ControllerOnlineFightWidgetsClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2ControllerOfferWidgets> ControllerOfferWidgetsClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2ControllerNewsBarWidgets> ControllerNewsBarWidgetsClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2ControllerNewProfileWidgets> ControllerNewProfileWidgetsClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2ControllerProfileInfo> ControllerNewProfileInfoClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2ControllerFriendsWidgets> ControllerFriendsWidgetsClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2ControllerStarChampionshipWidgets> ControllerStarChampionshipWidgetsClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2ControllerRoadToGloryWidgets> ControllerRoadToGloryWidgetsClass;
	// clang-format on

	UPROPERTY()
	float ContentScaleFactor;
	UPROPERTY()
	FString GameVersion = TEXT("0.0.0.0");
	UPROPERTY()
	bool NetIsReachable;

	FPG2ConsentState ConsentState;
	FString PlayerIdentifier;
	bool bOfflineMode = false;
	bool bIsInBackground = false;
	bool bWasPausedBeforeBackground = false;
	bool bNotchedIPhone = false;
	bool bHasControllers = false;
	bool bForceCleanMap = false;
	bool bRemoteCommandsDone = false;
	FString DebugMapName;

	FDelegateHandle CoreTickerHandle;
	FDelegateHandle WillDeactivateHandle;
	FDelegateHandle EnteredBackgroundHandle;
	FDelegateHandle HasReactivatedHandle;

	void CreateLaunchControllers();
	void CreateController(const TCHAR* PropertyName, const TCHAR* ClassPropertyName);
	void DestroyController(const TCHAR* PropertyName);
	UObject*& FindController(const TCHAR* PropertyName);
	void TickControllers(float DeltaTime);
	/** Also when the player's group is another one. */
	void TellConfigChanged();

	/** An old version counted more wins than there is room for. */
	void RepairWinsStatistic();
	/** What tells others outside how the game is played. */
	void StartMarketing();

	static void ChooseCulture();
	static bool IsNotchedDevice();
	void SetUpCoreDelegates();
	void ClearCoreDelegates();
	void ApplicationWillDeactivate();
	void ApplicationDidEnterBackground();
	void ApplicationHasReactivated();

	bool TickCore(float DeltaTime);
	void CheckReachability();
	void TravelToStartMap();
};
