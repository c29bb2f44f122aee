#include "Core/App.h"
#include "Core/Files/FileManager.h"
#include "Core/Files/Paths.h"
#include "Marketing/MarketingFixture.h"
#include "Game/PG2Consent.h"
#include "Marketing/PG2GameEventsList.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Profile/PlayerPurse.h"
#include "Store/PG2ShopInventoryTypes.h"

using GameEvents = FMarketingFixture;

TEST_F(GameEvents, AreCountedAcrossLaunches)
{
	Open();
	const TArray<FGameEventParam> Hook = {{.Name = TEXT("Type"), .StringValue = TEXT("Hook")}};
	const TArray<FGameEventParam> Jab = {{.Name = TEXT("Type"), .StringValue = TEXT("Jab")}};
	const TArray<FGameEventParam> ThirdHook = {{.Name = TEXT("Type"), .IntValue = 3, .StringValue = TEXT("Hook")}};
	for (const TArray<FGameEventParam>& Punch : {Hook, Jab, Hook, ThirdHook})
		GetEvents().RegisterEventOccurrence(EGameEvent::HairBought, Punch);
	GetEvents().SendEvent(EGameEvent::FightOfThisRun);
	int32 Heard = 0;
	GetEvents().OnGameEventRegistered.AddLambda([&Heard](EGameEvent, const TArray<FGameEventParam>&) { ++Heard; });
	GetEvents().SendEvent(EGameEvent::None);
	GetEvents().SendEvent(EGameEvent::DiscountTokensAdded);
	EXPECT_EQ(Heard, 0);
	Game.Tick(1.1f);

	UPG2ControllerGameEvents* Later = NewObject<UPG2ControllerGameEvents>();
	Later->Init(GameInstance);
	EXPECT_EQ(Later->GetOccurrenceCount(EGameEvent::HairBought, Hook), 2);
	EXPECT_EQ(Later->SumCountsOfType(EGameEvent::HairBought), 4);
	EXPECT_EQ(Later->SumCountsOfType(EGameEvent::FightOfThisRun), 0) << "Fights of one run begin anew.";
}

TEST_F(GameEvents, TakeNoMoreRoomAfterALongLife)
{
	Open();
	const auto Punch = [this](int32 Number)
	{
		GetEvents().RegisterEventOccurrence(
			EGameEvent::HairBought, {{.Name = TEXT("Type"), .StringValue = FString::FromInt(Number)}});
	};
	const FString File = FPaths::ProjectSavedDir() / TEXT("Game/Saved/GameEvents.sav");
	for (int32 Number = 0; Number < 100; ++Number)
		Punch(Number);
	Game.Tick(1.1f);
	const int64 Size = IFileManager::Get().FileSize(*File);
	EXPECT_GT(Size, 0);
	for (int32 Number = 100; Number < 1000; ++Number)
		Punch(Number);
	Game.Tick(1.1f);
	EXPECT_LT(IFileManager::Get().FileSize(*File), Size + 100);
	EXPECT_EQ(GetEvents().SumCountsOfType(EGameEvent::HairBought), 1000);
}

TEST_F(GameEvents, TellDesignersWhatTheyMean)
{
	Open();
	TArray<FString> Designed;
	GameInstance->GetControllerAnalytics()->OnDesignEvent.AddLambda(
		[&Designed](const FString& Name, const FPG2EventParameters& Parameters)
		{
			FString Line = Name;
			for (const auto& [Key, Value] : Parameters.Texts)
				Line += TEXT("|") + Key + TEXT("=") + Value;
			Designed.Add(Line);
		});
	GetEvents().RegisterEventOccurrence(
		EGameEvent::MinigamePlayed, {{.Name = TEXT("MinigameType"), .StringValue = TEXT("HeavyBag")}});
	GetEvents().RegisterEventOccurrence(EGameEvent::LotteryCardTurned, {});
	GetEvents().GetEventsList()->SendStageEvent(0, 1);
	GetEvents().RegisterEventOccurrence(EGameEvent::WaitSkipped,
		{{.Name = TEXT("PlayerLevel"), .IntValue = 7}, {.Name = TEXT("StatName"), .StringValue = TEXT("SPEED")},
			{.Name = TEXT("Level"), .StringValue = TEXT("3")}});
	GetEvents().RegisterEventOccurrence(EGameEvent::PerkSlotBought, {});
	GetEvents().RegisterEventOccurrence(
		EGameEvent::DiamondPackBought, {{.Name = TEXT("PackId"), .StringValue = TEXT("diamonds_3")}});
	// Each lesson of the menus is told once.
	for (const int32 Step : {1, 1, 2, 3})
		GetProfile().SetServerValue(EPlayerStep::GymLesson, Step);
	UPG2PlayerProfileManager& Purse = GetPlayerPurse(*GameInstance);
	Purse.SpendCurrency(Purse.GetCurrencyAmount(ECurrencyType::ECT_Coins) + 3, ECurrencyType::ECT_Coins);
	ASSERT_EQ(Designed.Num(), 11);
	EXPECT_TEXT(Designed[0], "[Gym] HeavyBag Minigame");
	EXPECT_TRUE(Designed[1].StartsWith(TEXT("[Cards] Daily Lottery|Day=1|"))) << Designed[1].ToUtf8();
	EXPECT_TEXT(Designed[2], "[Career] Start Chapter 1 Stage 2");
	EXPECT_TEXT(Designed[3], "[Gates] speed unlocked|PlayerLevel=7|Lvl of speed=3");
	EXPECT_TEXT(Designed[4], "[Profile] Buying Perk Slot");
	EXPECT_TEXT(Designed[5], "[Profile] Buying Perk");
	EXPECT_TEXT(Designed[6], "[Store] IAP 3 Hard");
	EXPECT_TEXT(Designed[7], "[Tutorial menu] Exp");
	EXPECT_TEXT(Designed[8], "[Tutorial menu] Cooldown");
	EXPECT_TEXT(Designed[9], "Money to complete last action|Value=3");
	EXPECT_TEXT(Designed[10], "[Monetization] Soft currency action failed|Missing amount=3");
}

TEST_F(GameEvents, WaitForTheServiceAndForThePlayersLeave)
{
	// Who left in the middle of a lesson begins it again, which is told while the game starts.
	GetProfile().SetServerValue(EPlayerStep::ShopLesson, ESITS_07_Equip);
	Open();
	UPG2ControllerAnalytics& Analytics = *GameInstance->GetControllerAnalytics();
	Analytics.LogEvent(TEXT("menu.enter.Gym"), {.Integers = {{TEXT("visit"), 3}}});
	EXPECT_EQ(CountSent(TEXT("menu_enter_Gym")), 0);
	Game.Tick(0.1f);
	ASSERT_EQ(CountSent(TEXT("menu_enter_Gym")), 1);
	EXPECT_EQ(FindSent(TEXT("menu_enter_Gym"))->Integers.FindRef(TEXT("visit")), 3);
	EXPECT_EQ(CountSent(TEXT("firstSession")), 1);
	EXPECT_EQ(CountSent(TEXT("store_tutorial_step_set")), 1);

	GameInstance->GetConsentState().bConsentDecided = true;
	GameInstance->GetConsentState().bConsentDataUse = false;
	Analytics.LogEvent(TEXT("secret"));
	GameInstance->GetConsentState().bConsentDataUse = true;
	Analytics.FlushPendingCalls();
	EXPECT_EQ(CountSent(TEXT("secret")), 0);
}

TEST_F(GameEvents, EndWithTheNewsThatThePlayerTakesHisLeaveBack)
{
	Open();
	Game.Tick(0.1f);
	PG2Consent::OnConsentDeclined(*GameInstance);
	EXPECT_EQ(CountSent(TEXT("consent_decline")), 1);
	GameInstance->GetControllerAnalytics()->LogEvent(TEXT("secret"));
	PG2Consent::OnConsentAccepted(*GameInstance);
	EXPECT_EQ(CountSent(TEXT("secret")), 0);
}

TEST_F(GameEvents, TellThatAPlayerDeclines)
{
	SetSection(TEXT("GDPR"), TEXT(R"({"ShowOnStartup": true})"));
	// Only who sits at the screen is asked.
	FApp::SetUnattended(false);
	Open();
	Game.Tick(0.1f);
	PG2Consent::OnConsentDeclined(*GameInstance);
	PG2Consent::OnConsentAccepted(*GameInstance);
	FApp::SetUnattended(true);
	EXPECT_EQ(CountSent(TEXT("consent_decline")), 1);
	EXPECT_EQ(CountSent(TEXT("consent_accept")), 1);
}

TEST_F(GameEvents, NameTheExperiment)
{
	SetSection(TEXT("ABTests"),
		TEXT(R"({"Test1_Id": "X", "Test1_Status": "on", "Test1_Audience": 1, "Test1_TreatmentsAudience": "0,1"})"));
	Open();
	Game.Tick(0.1f);
	ASSERT_EQ(CountSent(TEXT("abtest_start")), 1);
	EXPECT_TEXT(FindSent(TEXT("abtest_start"))->Texts.FindRef(TEXT("id")), "X");
	EXPECT_EQ(FindSent(TEXT("abtest_start"))->Integers.FindRef(TEXT("treatment")), 2);
}
