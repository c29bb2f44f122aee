#include "Boxer/PG2BoxerFight.h"
#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2ControllerCondition.h"
#include "Career/PG2NewCareer.h"
#include "Career/PG2PanelMenuCarrierFight.h"
#include "Core/Clock.h"
#include "Core/Files/Paths.h"
#include "Economy/PG2ControllerDailyTasks.h"
#include "Events/Deeds.h"
#include "Events/EventFights.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Events/PG2ControllerLiveOps.h"
#include "Events/PG2ControllerRoadToGlory.h"
#include "Events/PG2ControllerTournaments.h"
#include "Events/ScriptedTournaments.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fight/PG2GameStateFight.h"
#include "Fighter/PG2FighterProfile.h"
#include "FightHUD/PG2ControlTutorialHand.h"
#include "Game/PG2HUDNavigation.h"
#include "Game/PG2MenuManager.h"
#include "HUD/TWHUDButton.h"
#include "Items/PG2ControllerItems.h"
#include "Menu/PG2PanelMainHub.h"
#include "MenuHUD/MenuFixture.h"
#include "Popups/PG2PopupController.h"
#include "PostFight/PG2ControllerPostFight.h"
#include "PostFight/PG2PanelPostFight.h"
#include "PostFight/PG2PanelPostFightResult.h"
#include "Server/PG2ControllerServer.h"
#include "Social/PG2ControllerFriends.h"
#include "Store/ItemTrial.h"
#include "Store/PG2ControllerShopInventory.h"
#include "Store/PG2StoreUtils.h"
#include "World/GameplayStatics.h"

namespace
{
/** What the referee says, or who doesn't wait for him. */
enum class EEnd
{
	WonByKnockout,
	WonOnPoints,
	Draw,
	LostByKnockout,
	LostOnPoints,
	GivenUpAtOnce,
	GivenUpInTheLastRound,
	AwayForTooLong
};

/** What happens before the player is back in the menu. */
enum class EThen
{
	GoesOn,
	/** The program ends: while they box, at the last bell, when the result is shown, or before all is taken. */
	EndsInTheRound,
	EndsAtTheBell,
	EndsAtTheTable,
	EndsBeforeTheLastTap,
	/** The event has ended while they boxed. */
	EventIsOver
};

/** What a player has of a fight. */
struct FLeft
{
	int32 Coins;
	int32 Gems;
	int32 Experience;
	FString Record;
	int32 Fights;
	int32 Streak;
	int32 Tasks;
	/** Of the tournament. */
	int32 Points;

	bool operator==(const FLeft&) const = default;
	friend void PrintTo(const FLeft& Left, std::ostream* Stream)
	{
		*Stream << Left.Coins << " coins, " << Left.Gems << " diamonds, " << Left.Experience << " experience, "
				<< Left.Record.ToUtf8() << ", " << Left.Fights << " fights, streak " << Left.Streak << ", "
				<< Left.Tasks << " steps of tasks, " << Left.Points << " points";
	}
};

struct FMode
{
	const char* Name;
	void (*Open)(const UPG2GameInstance& Game);
	/** What a victory brings besides the fight's own pay and what was promised. */
	int32 CoinsForWin = 0;
	/** Nobody's record knows of it before it is over. */
	bool bCountsWhenOver = false;

	friend void PrintTo(const FMode& Mode, std::ostream* Stream) { *Stream << Mode.Name; }
};

void OpenStage(const UPG2GameInstance& Game, int32 Stage, int32 Tier)
{
	Game.GetControllerCareer()->GetNewCareerManager()->OpenStage(0, Stage, Tier);
}

void OpenSideEvent(const UPG2GameInstance& Game)
{
	const UPG2ControllerCareer& Career = *Game.GetControllerCareer();
	int32 Stage = 0;
	while (!Career.GetStageInfo(0, Stage).IsSideEvent())
		++Stage;
	OpenStage(Game, Stage, 1);
}

void OpenRoad(const UPG2GameInstance& Game)
{
	UPG2ControllerRoadToGlory& Road = *Game.GetControllerRoadToGlory();
	Road.SelectTeam(false);
	for (int32 Fight = 0; Fight < 3; ++Fight)
		Road.OnFightWon();
	Road.StartFight(1);
}

template <ECareerEventType Type>
void OpenAgainstSomebody(const UPG2GameInstance& Game)
{
	FCareerEventSettings Fight;
	Fight.EventType = Type;
	Fight.Opponents.AddDefaulted_GetRef().SetName(TEXT("Somebody"));
	EventFights::Open(Game, Fight);
}

const FMode Modes[] = {
	{"Story", [](const UPG2GameInstance& Game) { OpenStage(Game, 4, 0); }},
	{"MainFight", [](const UPG2GameInstance& Game) { OpenStage(Game, 4, 1); }},
	{"SideEvent", &OpenSideEvent},
	{"BoxingNight", [](const UPG2GameInstance& Game) { Game.GetControllerBoxingNight()->StartNight(0); }, 200},
	{"LiveEvent", [](const UPG2GameInstance& Game) { Game.GetControllerLiveOps()->StartLiveOpsFight(); }},
	{"RoadToGlory", &OpenRoad},
	{"Tournament", [](const UPG2GameInstance& Game) { Game.GetControllerTournaments()->StartFight(); }, 180},
	{"Online", &OpenAgainstSomebody<ECareerEventType::CareerEventType_OnlineFight>, 250},
	{"Friend", &OpenAgainstSomebody<ECareerEventType::CareerEventType_FriendsPVP>, 0, true},
	{"Rated", &OpenAgainstSomebody<ECareerEventType::CareerEventType_PVP>},
};

class FightEnds : public testing::TestWithParam<FMode>
{
protected:
	/** A Sunday: the live event and the road to glory end in ten minutes. */
	static constexpr int64 Evening = 1771804200;

	FScriptedTournaments Server;
	TUniquePtr<FMenuFixture> Menu;
	int32 PromisedCoins = 0;
	/** What the fight leaves of it. */
	int32 Condition = 0;
	bool bAgainstPlayer = false;

	void SetUp() override { FClock::SetUtcOffset(FTimespan()); }
	void TearDown() override
	{
		Menu.Reset();
		FClock::Restart();
	}

	UPG2GameInstance& GetGame() const { return *Menu->GameInstance; }
	APG2GameStateFight* GetFight() const { return GetGameStateFight(Menu->GameInstance); }
	UPG2HUDNavigation& GetNavigation() const { return *Menu->GetHUD()->GetNavigation(); }
	bool WaitUntil(TFunctionRef<bool()> IsDone, float Seconds = 40.0f) const
	{
		for (; Seconds > 0.0f && !IsDone(); Seconds -= 0.1f)
			Menu->Frame();
		return IsDone();
	}
	void Wait(float Seconds) const
	{
		WaitUntil([] { return false; }, Seconds);
	}

	void StartProgram();
	/** Nothing is saved any more. */
	void Kill();
	void JoinTournament();
	void Begin();
	void EndEvents() const;
	void End(EEnd How) const;
	/** Through everything that is shown, until the menu. */
	void GoOn(EThen Then);
	FLeft Look() const;
	FLeft Play(EEnd How, EThen Then = EThen::GoesOn);
};

void FightEnds::StartProgram()
{
	Menu = MakeUnique<FMenuFixture>(TEXT("Start"));
	Menu->Tick(0.5f, 0.1f);
	GetGame().InitControllers();
	GetGame().GetMenuManager()->SetInitialPanelToShow(UPG2PanelMainHub::StaticClass(), true);
	UGameplayStatics::OpenLevel(&GetGame(), TEXT("Menu_Back"));
	Wait(0.5f);
}

void FightEnds::Kill()
{
	const std::filesystem::path Saved = FPaths::ProjectSavedDir().ToUtf8(), Copy = Saved.parent_path() += ".copy";
	std::filesystem::copy(Saved, Copy, std::filesystem::copy_options::recursive);
	Menu.Reset();
	std::filesystem::remove_all(Saved);
	std::filesystem::rename(Copy, Saved);
	StartProgram();
	GetGame().GetControllerTournaments()->OnCheckedIn();
}

void FightEnds::JoinTournament()
{
	FPG2Tournament Open;
	Open.Id = 7;
	Open.ResId = TEXT("Tournament_Open");
	Open.StartTime = Evening - 3600;
	Open.EndTime = Evening + 600;
	Open.RewardExpirationDate = Evening + 86400;
	Open.Leagues = {{1, 3000}};
	Server.Tournaments = {Open};
	Server.Board = {{.AccountId = 1, .Position = 0, .Score = 400},
		{.AccountId = GetGame().GetPlayerProfile()->GetAccountId(), .Position = 1, .Score = 400}};
	Server.OwnPlace = 1;
	Server.AddedScore = 0;
	UPG2ControllerTournaments& Tournaments = *GetGame().GetControllerTournaments();
	Tournaments.OnCheckedIn();
	Tournaments.JoinTournament(7);
	Tournaments.GetTournamentEntry(ETournamentRequestStrategy::ETRS_RequestOnly);
}

void FightEnds::Begin()
{
	Menu.Reset();
	std::filesystem::remove_all(FPaths::ProjectSavedDir().ToUtf8());
	FClock::Stop(FDateTime::FromUnixTimestamp(Evening));
	FMath::RandInit(1);
	StartProgram();
	JoinTournament();
	GEngine->Exec(Menu->GetWorld(), TEXT("WinCareerStages 4"));
	GetGame().GetPlayerProfile()->SetServerValue(EPlayerStep::MapLesson, 4);
	GetGame().GetPlayerProfile()->SetWinStreak(3);
	// The map's own gift has been taken.
	GetGame().GetPlayerProfile()->GetCurrentFighter()->Career.FirstStageReward = 2;

	GetParam().Open(GetGame());
	UPG2PanelMenuCarrierFight* Panel = GetNavigation().FindPanel<UPG2PanelMenuCarrierFight>();
	ASSERT_EQ(GetNavigation().GetCurrentPanel(), Panel);
	PromisedCoins = 0;
	for (const FString& Reward : GetGame().GetControllerCareer()->GetStake())
		PromisedCoins += Reward.StartsWith(TEXT("Coins")) ? PG2StoreUtils::GetRewardAmount(Reward) : 0;
	Condition =
		GetGame().GetPlayerProfile()->GetCondition() - GetGame().GetControllerCondition()->GetFightConditionCost();
	bAgainstPlayer = FFightMode::Chosen(GetGame()).bAgainstPlayer;
	// What waits for a fight.
	GetGame().GetPlayerProfile()->SetServerValue(EPlayerStep::ShopLesson, ESITS_00_WaitForLegendaryFight);
	ItemTrial::Start(*GetGame().GetPlayerProfile()->GetCurrentFighter(),
		*GetGame().GetControllerItems()->FindItem(TEXT("premium_set_gloves_1")), 2);
	GetGame().GetControllerServer()->SetOpponentAccountId(77);
	Panel->StartFight();
	ASSERT_TRUE(WaitUntil([this] { return GetFight() && GetFight()->IsFightPossible(); }));
	GetFight()->ChangeFightState(EFightState::FS_Greeting);
	ASSERT_TRUE(WaitUntil([this] { return GetFight()->FightState == EFightState::FS_Fight; }));
	for (APG2BoxerFight* Boxer : {GetFight()->GetBoxerPlayer(), GetFight()->GetBoxerOpponent()})
	{
		Boxer->AISetMode(EAIMode::AILM_None, true);
		Boxer->FightStatistic = {};
	}
}

void FightEnds::EndEvents() const
{
	FClock::Advance(FTimespan::FromMinutes(20));
	GetGame().GetControllerLiveOps()->OnConfigUpdated();
	GetGame().GetControllerRoadToGlory()->PostInit();
	GetGame().GetControllerTournaments()->OnCheckedIn();
}

void FightEnds::End(EEnd How) const
{
	APG2GameStateFight& Fight = *GetFight();
	if (How != EEnd::GivenUpAtOnce)
		Fight.SetRounds(60, 1);
	// Whoever leads and isn't there has lost all the same.
	Fight.GetBoxerPlayer()->FightStatistic.OpponentsKDs = How == EEnd::WonOnPoints || How == EEnd::AwayForTooLong;
	Fight.GetBoxerOpponent()->FightStatistic.OpponentsKDs = How == EEnd::LostOnPoints;
	Fight.GetBoxerPlayer()->FightStatistic.ThrowedPunches = 8;
	UPG2FighterProfile& Fighter = *GetGame().GetPlayerProfile()->GetCurrentFighter();
	Fighter.LeftEyeDamage = 50.0f;
	Fighter.Appearance.SetMorph(EMorphType::EMT_Morph_Eye_Damage_L, 200);
	switch (How)
	{
	case EEnd::WonByKnockout:
		GEngine->Exec(Menu->GetWorld(), TEXT("PG2WinByKd"));
		return;
	case EEnd::LostByKnockout:
		// Not every fight stands still meanwhile.
		GetNavigation().OpenPanel(TEXT("pause"));
		GEngine->Exec(Menu->GetWorld(), TEXT("PG2LoseByKd"));
		EXPECT_FALSE(GetNavigation().GetCurrentPanel()) << "Nothing hides how it ended.";
		return;
	case EEnd::GivenUpAtOnce:
	case EEnd::GivenUpInTheLastRound:
		GetGame().GetControllerPostFight()->GiveUpFight();
		GetGame().GetFightController()->BackToMenuLevel();
		return;
	case EEnd::AwayForTooLong:
		return Fight.EndFightAsLoss();
	default:
		return Fight.ForceFinishRound();
	}
}

void FightEnds::GoOn(EThen Then)
{
	const auto IsShown = [this](UClass* Panel)
	{ return GetNavigation().GetCurrentPanel() && GetNavigation().GetCurrentPanel()->IsA(Panel); };
	for (int32 Count = 0; Count < 50; ++Count)
	{
		const bool bTable = IsShown(UPG2PanelPostFightResult::StaticClass());
		const bool bInMenu = !GetFight() && !IsShown(UPG2PanelMainHub::StaticClass());
		const bool bShown = IsShown(UPG2PanelPostFight::StaticClass());
		if ((Then == EThen::EndsAtTheTable && bTable) || (Then == EThen::EndsBeforeTheLastTap && bInMenu))
			return Kill();
		// What the menu has for him is another story.
		if (!GetFight() && !bShown && !Menu->GetHUD()->CheckPopupVisible())
			return;
		Menu->GetHUD()->GetPopupController()->RequestCloseTopPopup();
		if (bTable || bShown)
			static_cast<UPG2MenuPanel*>(GetNavigation().GetCurrentPanel())->HandleBack();
		Wait(0.5f);
	}
}

FLeft FightEnds::Look() const
{
	UPG2PlayerProfile& Profile = *GetGame().GetPlayerProfile();
	int32 Steps = GetGame().GetControllerLiveOps()->GetEvent().GetTotalProgress();
	for (const FDailyTaskRewardItem& Task : GetGame().GetControllerDailyTasks()->GetTasks())
		Steps += Task.Progress;
	const UPG2FighterProfile& Fighter = *Profile.GetCurrentFighter();
	EXPECT_EQ(Profile.GetCondition(), Condition) << "The fight costs what the screen before it has said.";
	EXPECT_EQ(Fighter.LeftEyeDamage, 0.0f) << "Nobody takes it out of the ring.";
	EXPECT_EQ(Fighter.GetPlayerMorphs().Morph_Eye_Damage_L, 0.0f);
	return {Profile.GetCoins(), Profile.GetGems(), Fighter.GetModePoints(), Fighter.GetRecordText(),
		Profile.GetFightStatsData().GetInt(TEXT("FN")), Profile.GetWinStreak(), Steps, Server.AddedScore};
}

FLeft FightEnds::Play(EEnd How, EThen Then)
{
	Begin();
	if (Then == EThen::EndsInTheRound)
	{
		Kill();
		return Look();
	}
	if (Then == EThen::EventIsOver)
		EndEvents();
	End(How);
	Wait(0.1f);
	if (Then == EThen::EndsAtTheBell)
		Kill();
	else
		GoOn(Then);
	return Look();
}
}

TEST_P(FightEnds, AsTheRefereeHasDecided)
{
	const FLeft Won = Play(EEnd::WonByKnockout);
	EXPECT_TEXT(Won.Record, "1-0-0, 1 KO");
	EXPECT_GE(Won.Streak, 3);
	EXPECT_GT(Won.Tasks, 0);
	const FPostFightSummaryData& Summary = GetGame().GetControllerPostFight()->GetSummaryData();
	EXPECT_EQ(Won.Coins, PromisedCoins + GetParam().CoinsForWin + Summary.CoinsOfFight + Summary.WinStreakCoins);
	EXPECT_EQ(GetGame().GetFriendsController()->GetFriendFights(), GetParam().bCountsWhenOver);
	EXPECT_EQ(GetGame().GetFriendsController()->GetLastOpponents().Contains(77), bAgainstPlayer);
	EXPECT_EQ(GetGame().GetControllerCareer()->HasEventOverride(), std::string(GetParam().Name) == "BoxingNight")
		<< "Only the night goes on; what else happens in the menus has nothing to do with the fight.";
	const UPG2FighterProfile& Fighter = *GetGame().GetPlayerProfile()->GetCurrentFighter();
	EXPECT_EQ(
		ItemTrial::GetFightsLeft(Fighter, *GetGame().GetControllerItems()->FindItem(TEXT("premium_set_gloves_1"))), 1);
	EXPECT_EQ(GetGame().GetControllerShopInventory()->GetStoreTutorialStep() == ESITS_01_MenuInfo,
		std::string(GetParam().Name) == "MainFight");
	EXPECT_TEXT(Play(EEnd::WonOnPoints).Record, "1-0-0, 0 KO");
	const FLeft Drawn = Play(EEnd::Draw);
	EXPECT_TEXT(Drawn.Record, "0-0-1, 0 KO");
	EXPECT_EQ(Drawn.Streak, 3);

	const FLeft Lost = Play(EEnd::LostOnPoints);
	EXPECT_TEXT(Lost.Record, "0-1-0, 0 KO");
	EXPECT_EQ(Lost.Streak, 0);
	EXPECT_EQ(Play(EEnd::LostByKnockout), Lost);
	EXPECT_EQ(Play(EEnd::AwayForTooLong), Lost);
	EXPECT_EQ(GetGame().GetFightController()->GetFightStatisticTotal().ThrowedPunches, 8);
}

TEST_P(FightEnds, TheSameWhenTheProgramEndsOrTheEvent)
{
	const FLeft Won = Play(EEnd::WonByKnockout);
	EXPECT_TEXT(Play(EEnd::WonOnPoints, EThen::EndsAtTheBell).Record, "1-0-0, 0 KO");
	EXPECT_EQ(Play(EEnd::WonByKnockout, EThen::EndsAtTheTable), Won);
	EXPECT_EQ(Play(EEnd::WonByKnockout, EThen::EndsBeforeTheLastTap), Won);
	FLeft Late = Play(EEnd::WonByKnockout, EThen::EventIsOver);
	// Those of an event that is over don't go on.
	EXPECT_EQ(Late.Points, 0);
	Late.Points = Won.Points;
	Late.Tasks = Won.Tasks;
	// The day has ended, too, and a knockout was one of its tasks.
	constexpr int32 KnockoutReward = 200;
	Late.Coins -= KnockoutReward;
	Late.Experience -= KnockoutReward;
	EXPECT_EQ(Late, Won);
}

TEST_P(FightEnds, LostAndUnpaidForWhoLeavesIt)
{
	const int32 Points = Play(EEnd::LostOnPoints).Points;
	const FLeft GivenUp = Play(EEnd::GivenUpAtOnce);
	EXPECT_EQ(GivenUp, (FLeft{.Record = TEXT("0-1-0, 0 KO"), .Fights = 1, .Points = Points}));
	EXPECT_EQ(Play(EEnd::GivenUpInTheLastRound), GivenUp);
	const FLeft Left = Play(EEnd::WonOnPoints, EThen::EndsInTheRound);
	EXPECT_EQ(Left, GetParam().bCountsWhenOver ? (FLeft{.Record = TEXT("0-0-0, 0 KO"), .Streak = 3}) : GivenUp);
}

INSTANTIATE_TEST_SUITE_P(EveryMode, FightEnds, testing::ValuesIn(Modes),
	[](const testing::TestParamInfo<FMode>& Mode) { return std::string(Mode.param.Name); });

namespace
{
class LessonEnds : public FightEnds
{
};
}

TEST_P(LessonEnds, CountingForNothingElse)
{
	const FLeft Before = {.Record = TEXT("0-0-0, 0 KO"), .Streak = 3};
	FLeft Learnt = Before;
	Learnt.Coins = 100;
	EXPECT_EQ(Play(EEnd::WonByKnockout), Learnt);

	Begin();
	GetNavigation().OpenPanel(TEXT("pause"));
	UTWHUDButton* Yes = Cast<UTWHUDButton>(
		UPG2ControlTutorialHand::FindControl(Menu->GetHUD()->RootObject, TEXT("SurrenderYes")));
	ASSERT_TRUE(Yes);
	Yes->OnReleased.Broadcast(Yes);
	GoOn(EThen::GoesOn);
	EXPECT_EQ(Look(), Before);
	Deeds::Tell(&GetGame(), EDeed::StatisticRaised);
	EXPECT_EQ(Look().Tasks, 1) << "What the player does in the menu is no lesson any more.";

	GetParam().Open(GetGame());
	GetNavigation().OpenPanel(TEXT("mainHub"));
	EXPECT_FALSE(GetGame().GetControllerCareer()->HasEventOverride()) << "Nor is it when a link has led him there.";
}

INSTANTIATE_TEST_SUITE_P(AnyLesson, LessonEnds,
	testing::Values(FMode{"Parry",
		[](const UPG2GameInstance& Game)
		{
			Game.GetControllerCareer()->GetNewCareerManager()->NavigateTo(
				ENewCareerNavigationTarget::NavigationTarget_TutorialParry);
		},
		0, true}),
	[](const testing::TestParamInfo<FMode>& Mode) { return std::string(Mode.param.Name); });
