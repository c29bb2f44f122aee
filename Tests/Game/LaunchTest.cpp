#include "Core/Console.h"
#include "Core/Json/JsonObject.h"
#include "Core/Log.h"
#include "Game/PG2ControllerGameLaunch.h"
#include "Core/Culture/Internationalization.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupController.h"
#include "RemoteConfig.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Support/GameFixture.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/PG2TextBlock.h"
#include "World/PlayerController.h"
#include "UltimateMobileKit.h"
#include "World/Ticker.h"

TEST(Launch, ReadsVersions)
{
	const std::pair<const TCHAR*, int32> Cases[] = {{TEXT("1.2.3"), 10203}, {TEXT("2.10"), 210},
		{TEXT("1.10.0"), 11000}, {TEXT("1.9.9"), 10909}, {TEXT(""), 0}, {TEXT("1..x"), 100}};
	for (const auto& [Text, Number] : Cases)
		EXPECT_EQ(UPG2ControllerGameLaunch::VersionStringToNumber(Text), Number) << FString(Text).ToUtf8();
}

/** A remote configuration that answers what the test says, two frames later. */
class FScriptedConfig : public IRemoteConfig
{
public:
	bool bReachable = true;
	int32 Fetches = 0;
	TMap<FString, FString> Values;

	virtual void Fetch(const FOnRemoteConfigCompleted& OnCompleted) override
	{
		++Fetches;
		FTicker::GetCoreTicker().ExecuteNextTick(
			[OnCompleted, bSuccess = bReachable] { OnCompleted.ExecuteIfBound(bSuccess); });
	}
	virtual void Activate(const FOnRemoteConfigCompleted& OnCompleted) override
	{
		FTicker::GetCoreTicker().ExecuteNextTick([OnCompleted] { OnCompleted.ExecuteIfBound(true); });
	}
	virtual TArray<FString> GetKeys() const override
	{
		TArray<FString> Keys;
		Values.GetKeys(Keys);
		return Keys;
	}
	virtual FString GetString(const FString& Key) const override { return Values.FindRef(Key); }
};

class FScriptedKit : public IUltimateMobileKit
{
public:
	const TSharedPtr<FScriptedConfig> Config = MakeShared<FScriptedConfig>();

	virtual TSharedPtr<IRemoteConfig> GetRemoteConfig() override { return Config; }
};

class LaunchSequence : public testing::Test
{
protected:
	const TSharedPtr<FScriptedKit> Kit = MakeShared<FScriptedKit>();
	const TSharedPtr<FScriptedConfig> Service = Kit->Config;
	const TSharedPtr<IOnlineSubsystem> OldKit = IOnlineSubsystem::Register(IUltimateMobileKit::SubsystemName, Kit);
	FGameFixture Game;
	UPG2GameInstance* GameInstance = nullptr;
	UPG2ControllerGameLaunch* Launch = nullptr;
	TArray<FString> States;

	LaunchSequence()
	{
		FLog::AddListener(
			[](void* Test, const FLogCategory&, ELogVerbosity::Type, const FString& Line)
			{
				FString State;
				if (Line.Split(TEXT("Entering launch state: LS_"), nullptr, &State))
					static_cast<LaunchSequence*>(Test)->States.Add(State);
			},
			this);
		GameInstance = Game.Start<UPG2GameInstance>(Game.WriteLevel(TEXT("Quiet"), "{}"));
		Launch = GameInstance->GetControllerGameLaunch();
	}
	~LaunchSequence() override
	{
		FLog::RemoveListener(this);
		IOnlineSubsystem::Register(IUltimateMobileKit::SubsystemName, OldKit);
	}

	void Run(float Seconds = 5.0f)
	{
		Launch->StartSequence();
		Game.Tick(Seconds, 0.1f);
	}
	FPG2OnlineSettingsStore& Settings() { return GameInstance->GetControllerOnlineSettings()->GetStore(); }
};

TEST_F(LaunchSequence, GoesThroughItsStatesInOrderAndWaitsForTheLoadingScreen)
{
	Run();
	const TArray<FString> Expected = {TEXT("UpdatingSwrve"), TEXT("UpdatedSwrve"), TEXT("InitializingFacebook"),
		TEXT("InitializedFacebook"), TEXT("UpdatingProfile"), TEXT("UpdatedProfile"), TEXT("PreloadingMenuAssets"),
		TEXT("PreloadedMenuAssets"), TEXT("PreloadingTutorialAssets"), TEXT("PreloadedTutorialAssets"),
		TEXT("AboutToFinish")};
	EXPECT_EQ(States, Expected) << FString::Join(States, TEXT(" ")).ToUtf8();

	Launch->LoadingSequenceFinished();
	Game.Tick(0.2f, 0.1f);
	EXPECT_TRUE(Launch->IsLaunchFinished());
	Game.Tick(1.2f, 0.1f);
	EXPECT_EQ(Game.GetWorld()->GetMapName(), TEXT("Menu_Back"));
}

TEST_F(LaunchSequence, TeachesANewPlayerOnce)
{
	const auto Begin = [this]
	{
		Run();
		Launch->LoadingSequenceFinished();
		Game.Tick(1.4f, 0.1f);
		return Game.GetWorld()->GetMapName();
	};
	IConsoleVariable* Teaches = IConsoleManager::Get().FindConsoleVariable(TEXT("pg2.FirstFight"));
	Teaches->Set(1);
	EXPECT_NE(Begin(), TEXT("Menu_Back"));
	UPG2FighterProfile& Player = *GameInstance->GetPlayerProfile()->GetCurrentFighter();
	Player.EquipItem(ECustomizableAppearanceType::ECAT_Body, TEXT("body_24"));
	Player.SetEquippedItem(ECustomizableAppearanceType::ECAT_Gloves, TEXT("of the champion"));
	Launch->FinishFirstFight();
	EXPECT_EQ(Player.Appearance.GetItem(ECustomizableAppearanceType::ECAT_Body), TEXT("body_24")) << "It is his.";
	EXPECT_EQ(Player.Appearance.GetItem(ECustomizableAppearanceType::ECAT_Gloves), TEXT("normal_gloves_5"));
	Game.Tick(1.4f, 0.1f);
	// He has ended the game before he made his boxer.
	EXPECT_EQ(Begin(), TEXT("Menu_Back"));
	Teaches->Set(0);
}

TEST_F(LaunchSequence, TriesSilentlyThreeTimesBeforeItGivesUp)
{
	Game.Tick(0.5f, 0.1f); // The controller fetches once for itself.
	Service->Fetches = 0;
	Service->bReachable = false;
	Run();
	EXPECT_EQ(Launch->GetState(), ELaunchState::LS_ConnectionError);
	EXPECT_EQ(Service->Fetches, 4);

	Service->bReachable = true;
	Launch->RestartSequence();
	Game.Tick(5.0f, 0.1f);
	EXPECT_EQ(Launch->GetState(), ELaunchState::LS_AboutToFinish);
}

TEST_F(LaunchSequence, WhoHasNeverHadAConnectionCanPlayAllTheSame)
{
	// The first question was asked before.
	Game.Tick(0.3f, 0.1f);
	Service->bReachable = false;
	Run();
	GameInstance->StartOfflineMode();
	EXPECT_TRUE(Settings().HasSection(TEXT("NewCareer")));
	Run();
	// Once he has one, he plays as everybody else does.
	Service->bReachable = true;
	Service->Values.Add(TEXT("Today"), TEXT("{}"));
	GameInstance->EndOfflineMode();
	Run();
	EXPECT_TRUE(Settings().HasSection(TEXT("Today")));
}

TEST_F(LaunchSequence, StopsForMaintenanceAndForAnOutdatedVersion)
{
	const struct
	{
		const TCHAR* Settings;
		bool bOffline;
		ELaunchState End;
	} Cases[] = {
		{TEXT("{\"ShouldDisplayMaintenancePopup\":\"true\"}"), false, ELaunchState::LS_ConnectionError},
		{TEXT("{\"MinIOSVersion\":\"9.0.0.0\"}"), false, ELaunchState::LS_ConnectionError},
		{TEXT("{\"MinIOSVersion\":\"9.0.0.0\"}"), true, ELaunchState::LS_Finished},
		{TEXT("{\"VersionsToUpdate_iOS\":\"0.9,1.0.0.0\"}"), false, ELaunchState::LS_ConnectionError},
		{TEXT("{\"VersionsToUpdate_iOS\":\"0.9\",\"MinIOSVersion\":\"1.0.0.0\"}"), false,
			ELaunchState::LS_AboutToFinish},
	};
	for (const auto& Case : Cases) // Offline mode goes back to the start map, which launches by itself.
	{
		SCOPED_TRACE(FString(Case.Settings).ToUtf8());
		Game.Stop();
		GameInstance = Game.Start<UPG2GameInstance>(TEXT("Quiet"));
		Launch = GameInstance->GetControllerGameLaunch();
		Service->Values.Add(TEXT("KELP_Configurations"), Case.Settings);
		if (Case.bOffline)
			GameInstance->StartOfflineMode();
		Run();
		EXPECT_EQ(Launch->GetState(), Case.End);
	}
}

TEST_F(LaunchSequence, TellsThePlayerWhatIsWrongAndLetsHimTryAgain)
{
	Game.Stop();
	Service->Values.Add(TEXT("KELP_Configurations"), TEXT("{\"ShouldDisplayMaintenancePopup\":\"true\"}"));
	GameInstance = Game.Start<UPG2GameInstance>(TEXT("Start"));
	Launch = GameInstance->GetControllerGameLaunch();
	Game.Tick(2.0f, 0.1f);

	APG2HUD* HUD = Cast<APG2HUD>(Game.GetWorld()->GetFirstPlayerController()->GetHUD());
	ASSERT_TRUE(HUD->CheckPopupVisible());
	auto* Message = Cast<UPG2SimpleMessagePopupWidget>(HUD->GetPopupController()->GetTopPopup()->GetPopupObject());
	EXPECT_TEXT(Message->MainMessageTextBlockRef->GetText().ToString(),
		FText::FromStringTable(TEXT("ERRORMESSAGES"), TEXT("EMERGENCY_MAINTENANCE")).ToString());
	HUD->HandleBackButton();
	EXPECT_TRUE(HUD->CheckPopupVisible());

	Service->Values.Add(TEXT("KELP_Configurations"), TEXT("{}"));
	Message->ButtonCenterRef->ButtonRef->SimulateClick();
	EXPECT_FALSE(HUD->CheckPopupVisible());
	Game.Tick(2.0f, 0.1f);
	EXPECT_TRUE(Launch->IsLaunchFinished());
}

TEST_F(LaunchSequence, TellsWhatIsWrongAlsoWhenThePlayerComesBackOnline)
{
	Game.Stop();
	GameInstance = Game.Start<UPG2GameInstance>(TEXT("Start"));
	Launch = GameInstance->GetControllerGameLaunch();
	Game.Tick(5.0f, 0.1f);
	GameInstance->StartOfflineMode();
	Game.Tick(5.0f, 0.1f);
	Service->Values.Add(TEXT("KELP_Configurations"), TEXT("{\"MinIOSVersion\":\"9.0.0.0\"}"));
	GameInstance->GetControllerOnlineSettings()->Refresh();
	Game.Tick(0.3f, 0.1f);
	GameInstance->EndOfflineMode();
	Game.Tick(2.0f, 0.1f);
	EXPECT_EQ(Launch->GetState(), ELaunchState::LS_ConnectionError);
	EXPECT_TRUE(GameInstance->GetMenuHUD()->CheckPopupVisible());

	Service->Values.Add(TEXT("KELP_Configurations"), TEXT("{}"));
	Launch->RestartSequence();
	Game.Tick(3.0f, 0.1f);
	EXPECT_EQ(Launch->GetState(), ELaunchState::LS_Finished);
}

TEST_F(LaunchSequence, RepairsOnceTheWinsThatAnOldVersionLost)
{
	Service->Values.Add(TEXT("WinsStatOverflow"), TEXT("{\"AffectedAccountsIDs\":\"3,77,x\"}"));
	const std::pair<int32, int32> Cases[] = {{0, 5}, {7, 5}, {77, 32767}};
	for (const auto& [Account, Wins] : Cases)
	{
		SCOPED_TRACE(Account);
		Game.Stop();
		GameInstance = Game.Start<UPG2GameInstance>(TEXT("Quiet"));
		Launch = GameInstance->GetControllerGameLaunch();
		UPG2PlayerProfile* Profile = GameInstance->GetPlayerProfile();
		Profile->SetAccountId(Account);
		Profile->GetCurrentFighter()->SetFightRecord(5, 1);
		Run();
		EXPECT_EQ(Profile->GetCurrentFighter()->GetWins(), Wins);
		EXPECT_EQ(Profile->IsWinsStatisticRepaired(), Wins > 5);
	}
}

TEST(Launch, PrefersEnglishToAnUnknownChinese)
{
	const std::pair<const TCHAR*, const TCHAR*> Cases[] = {
		{TEXT("zh"), TEXT("en")}, {TEXT("zh-Hant"), TEXT("zh-Hant")}, {TEXT("de"), TEXT("de")}};
	FInternationalization& Languages = FInternationalization::Get();
	for (const auto& [Device, Expected] : Cases)
	{
		Languages.SetCurrentCulture(Device);
		FGameFixture().Start<UPG2GameInstance>();
		EXPECT_EQ(Languages.GetCurrentCulture()->GetName(), Expected);
	}
	Languages.SetCurrentCulture(TEXT("en"));
}
