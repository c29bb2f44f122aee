#include "Events/PG2ControllerStarChampionship.h"
#include "Events/PG2ControllerStarChampionshipMaster.h"
#include "Events/ScriptedTournaments.h"

namespace
{
constexpr int32 Account = 5;

class StarChampionship : public FEventsFixture
{
protected:
	FScriptedTournaments Server;
	UPG2ControllerStarChampionship* Open = nullptr;

	void SetUp() override
	{
		FEventsFixture::SetUp();
		SetSection(TEXT("StarChampionship"),
			TEXT(R"({"Enabled": true, "OpenTournamentId": 3, "NumberOfFightsPerRound": 6, "StartTokens": 2,
			"TokensPerFight": 1, "QualifyingPlayersForDay": "2,1", "StatUpgradeScAmount": "1,2,2,2,2,2,2"})"));
		SetSection(TEXT("StarChampionshipOpenClass"),
			TEXT(R"({"RoundRewards": "Coins 10,Coins 20", "TournamentReward_1": "1,3,Coins 500|Diamonds 5"})"));
		Start();
		Profile->SetAccountId(Account);
		Open = GameInstance->GetControllerStarChampionshipOpenClass();
		FPG2Tournament Week;
		Week.Id = 3;
		Week.TournamentType = TEXT("StarChampionship");
		Week.StartTime = Noon - 3600;
		Week.EndTime = Noon + 6 * 86400;
		Server.Tournaments = {Week};
		Open->RequestTournaments();
	}
	static FPG2Standing MakeRival(int32 Id, int32 Points, int32 Day)
	{
		FPG2Standing Rival;
		Rival.AccountId = Id;
		Rival.Score = FStarChampionshipScore{Points, 40, 0, Day, true}.Encode();
		return Rival;
	}
	/** As on the board of somebody who has boxed until the last day, or until another one. */
	static int32 MakeFinalScore(int32 Points = 50, int32 Day = 6)
	{
		return FStarChampionshipScore{Points, 100, 6, Day, true}.Encode();
	}
	void Join()
	{
		Open->SetBoxer({TEXT("Max"), {30, 30, 20, 20}});
		ASSERT_TRUE(Open->Join(3, false));
		FPG2Standing Player;
		Player.AccountId = Account;
		Server.Board = {MakeRival(1, 0, 0), Player};
	}
};
}

TEST(StarChampionshipState, TextKeepsAll)
{
	const int32 Packed = FStarChampionshipScore{37, 100, 3, 2, true}.Encode();
	EXPECT_EQ(FStarChampionshipScore::Decode(Packed).Points, 35);
	EXPECT_EQ(FStarChampionshipScore::GetElement(Packed, EStarChampionshipScoreElement::ESCSE_STATS_SUM), 100);
	EXPECT_EQ(FStarChampionshipScore::GetElement(Packed, EStarChampionshipScoreElement::ESCSE_NUMBER_OF_FIGHTS), 3);
	EXPECT_EQ(FStarChampionshipScore::GetElement(Packed, EStarChampionshipScoreElement::ESCSE_DAY_NUMBER), 2);

	FStarChampionshipState State;
	State.Boxer = TEXT("Max");
	State.Stats[2] = 12;
	State.JoinTime = 5'000'000'000;
	State.StatUpgrades.Add(1).Reset();
	State.StatUpgrades[1].Coins[6] = 4;
	State.AddFight({8, 1, 77});
	State.Messages.Add({1, 2, 3, 4, 0, 99});
	const FStarChampionshipState Copy = FStarChampionshipState::FromText(State.ToText(), 1);
	EXPECT_EQ(Copy.Stats[2], 12);
	EXPECT_EQ(Copy.JoinTime, 5'000'000'000);
	EXPECT_EQ(Copy.StatUpgrades[1].Coins[6], 4);
	EXPECT_EQ(Copy.FightResults, State.FightResults);
	EXPECT_EQ(Copy.Messages, State.Messages);
	EXPECT_EQ(FStarChampionshipState::FromText(TEXT("{\"SCFightResults\": \"1_2,x,3_1_9\"}"), 0).FightResults.Num(), 1);
}

TEST_F(StarChampionship, TheNextOneOpensWhileThePlayerLooksOn)
{
	Game.Tick(0.1f);
	FPG2Tournament& Week = Server.Tournaments[0];
	Week.EndTime = Noon + 30;
	Open->RequestTournaments();
	FClock::Advance(FTimespan::FromSeconds(30));
	// His screen asks a moment too early.
	Open->RequestTournaments();
	Week.EndTime = Noon + 7 * 86400;
	Game.Tick(0.1f);
	EXPECT_EQ(Open->GetActiveTournament(), nullptr);
	Game.Tick(60.0f, 1.0f);
	EXPECT_NE(Open->GetActiveTournament(), nullptr);

	// Some begin long after the last one.
	const FPG2Tournament Later = Week;
	Week.EndTime = FClock::GetUtc().ToUnixTimestamp() + 10;
	Open->RequestTournaments();
	Server.Tournaments.Empty();
	Game.Tick(1200.0f, 10.0f);
	Server.Tournaments = {Later};
	Game.Tick(1200.0f, 10.0f);
	EXPECT_NE(Open->GetActiveTournament(), nullptr);
}

TEST_F(StarChampionship, EachDayHasItsFights)
{
	Join();
	EXPECT_TRUE(GameInstance->GetControllerStarChampionshipMaster()->IsChampionshipAvailable());
	EXPECT_EQ(Server.AddedScore, Open->GetState().GetPackedScore());
	EXPECT_TRUE(Open->CanUpgradeStat(ECurrencyType::ECT_Coins, 0));
	Open->ApplyStatUpgrade(0, 5, ECurrencyType::ECT_Coins);
	EXPECT_EQ(Open->GetBoxerStat(0), 35);
	EXPECT_FALSE(Open->CanUpgradeStat(ECurrencyType::ECT_Coins, 0));
	Open->StartRoundProcessing();
	EXPECT_EQ(Open->GetState().FightsPerformed, 0);

	// A fight is due every four hours.
	PassHours(24);
	Open->StartRoundProcessing();
	EXPECT_FALSE(Open->IsProcessingRound());
	EXPECT_EQ(Open->GetState().FightsPerformed, 4);
	EXPECT_EQ(Server.AddedScore, Open->GetState().GetPackedScore());
	Open->Tick(0.0f);
	EXPECT_EQ(Server.Messages.Num(), 1);

	// The day after, those that were missed are made up for, and the best go on.
	PassHours(24);
	Open->StartRoundProcessing();
	EXPECT_FALSE(Open->IsBlocked());
	EXPECT_TEXT(Open->GetState().DayRewardToClaim, "Coins 10");
	EXPECT_GE(Open->GetState().TotalFightResults.Num(), 6);
	const int32 Coins = Profile->GetCoins();
	Open->ClaimDayReward();
	Open->ClaimDayReward();
	EXPECT_EQ(Profile->GetCoins(), Coins + 10);
}

TEST_F(StarChampionship, ItsLastRoundIsJudgedOnTheWeekdayOfTheFirst)
{
	Server.Tournaments[0].EndTime = Noon + 8 * 86400;
	Open->RequestTournaments();
	Join();
	for (int32 Day = 1; Day <= 7; ++Day)
	{
		PassHours(24);
		Open->StartRoundProcessing();
		Open->ClaimDayReward();
	}
	EXPECT_EQ(Open->GetState().LastQualifiedRoundNumber, 6);
	EXPECT_EQ(Open->GetState().FightsPerformed, 6) << "They count until the championship is settled.";
	EXPECT_EQ(Server.AddedScore, Open->GetState().GetPackedScore());
}

TEST_F(StarChampionship, AClockThatIsPutBackEndsNoWeek)
{
	Join();
	PassHours(2 * 24);
	Open->StartRoundProcessing();
	const int32 Fights = Open->GetState().TotalFightResults.Num();
	for (const int32 Hours : {-24, 24})
	{
		PassHours(Hours);
		Open->StartRoundProcessing();
		EXPECT_EQ(Open->GetState().TotalFightResults.Num(), Fights);
		EXPECT_EQ(Open->GetState().LastQualifiedRoundNumber, 1);
	}
}

TEST_F(StarChampionship, LateInTheDayThereAreStillOpponents)
{
	constexpr int32 Monday = 1;
	Join();
	PassHours(24 + 11);
	Server.Board[0].Score = FStarChampionshipScore{20, 40, 6, Monday, true}.Encode();
	Open->StartRoundProcessing();
	EXPECT_EQ(Open->GetState().FightsPerformed, 6);
}

TEST_F(StarChampionship, ANewProfileOfTheAccountEntersAnotherBoxer)
{
	Join();
	Profile->SetChampionshipText(0, FString());
	Open->OnProfileReplaced();
	Server.OwnPlace = 1;
	Server.Board[1].Score = Server.AddedScore;
	Open->RequestTournaments();
	EXPECT_FALSE(Open->HasJoined());
	ASSERT_TRUE(Open->JoinWith({TEXT("Moritz"), {10, 10, 10, 10}}));
	EXPECT_TRUE(Open->HasJoined());
	EXPECT_EQ(Server.AddedScore, Open->GetState().GetPackedScore()) << "The old boxer's points are gone.";
}

TEST_F(StarChampionship, DaysOfAbsenceAreFoughtAndPaidToo)
{
	SetSection(TEXT("StarChampionship"), TEXT(R"({"PerRoundFreeTokens": "1,2", "TokensPerFight": 1})"));
	constexpr int32 Wednesday = 3;
	FMath::RandInit(1);
	Join();
	Server.Board[0] = MakeRival(1, 0, Wednesday);
	PassHours(3 * 24);
	Open->StartRoundProcessing();
	EXPECT_EQ(Open->GetState().TotalFightResults.Num(), 6 + 6 + 4);
	int32 Wins = 0;
	for (const FPG2StarChampionshipFightResult& Fight : Open->GetState().TotalFightResults)
		Wins += Fight.Result == 1;
	EXPECT_EQ(Profile->GetStarChampionshipTokens(), Wins);
	EXPECT_EQ(Open->ClaimDayReward(), TArray<FString>({TEXT("Coins 30"), TEXT("StarToken 3")}));
}

TEST_F(StarChampionship, TheSettingsMayEndTheFreeToken)
{
	Join();
	Profile->AddStarChampionshipTokens(-Profile->GetStarChampionshipTokens());
	PassHours(2 * 24);
	for (const TCHAR* Section : {TEXT("StarChampionshipFreeToken"), TEXT("StarChampionshipFreeTokenRound2")})
	{
		SetSection(Section, TEXT(R"({"Enabled": false})"));
		EXPECT_FALSE(Open->TakeFreeTokenOffer()) << TCHAR_TO_UTF8(Section);
		SetSection(Section, TEXT(R"({"Enabled": true})"));
	}
	SetSection(TEXT("StarChampionshipFreeTokenRound1"), TEXT(R"({"Enabled": false})"));
	EXPECT_TRUE(Open->TakeFreeTokenOffer());
	EXPECT_FALSE(Open->TakeFreeTokenOffer()) << "There is one a day.";
}

TEST_F(StarChampionship, WhoIsTooWeakIsOut)
{
	Join();
	for (int32 Id = 10; Id < 70; ++Id)
		Server.Board.Insert(MakeRival(Id, 200, 1), 0);
	PassHours(24);
	Open->StartRoundProcessing();
	EXPECT_FALSE(Open->IsBlocked());
	PassHours(24);
	EXPECT_GT(Profile->GetStarChampionshipTokens(), 0);
	Open->StartRoundProcessing();
	EXPECT_EQ(Open->GetLeaderboard().Num(), 62);
	EXPECT_TRUE(Open->IsBlocked());
	EXPECT_EQ(Profile->GetStarChampionshipTokens(), 0) << "They have become coins.";
	EXPECT_EQ(Open->GetTournamentRewards(2).Num(), 2);
	EXPECT_EQ(Open->GetTournamentRewards(4), TArray<FString>({TEXT("COINS 100")}));
}

TEST_F(StarChampionship, ThePlaceIsPaidForOnce)
{
	Join();
	FPG2Tournament Ended = Server.Tournaments[0];
	// He comes back when all is over, and then plays on another device.
	PassHours(24 * 9);
	const int32 Score = MakeFinalScore();
	Ended.TournamentClass = TEXT("HeavyWeightClass");
	Open->OnTournamentEnds(Ended, Score, 1);
	EXPECT_TRUE(Open->ClaimTournamentRewards().IsEmpty());
	Ended.TournamentClass = TEXT("OpenClass");
	Open->OnTournamentEnds(Ended, Score, 1);
	const int32 Gems = Profile->GetGems();
	EXPECT_EQ(Open->ClaimTournamentRewards().Num(), 2);
	Open->OnProfileReplaced();
	Open->OnTournamentEnds(Ended, Score, 1);
	EXPECT_TRUE(Open->ClaimTournamentRewards().IsEmpty());
	EXPECT_EQ(Profile->GetGems(), Gems + 5);
}

TEST_F(StarChampionship, APrizeThatComesLateIsPaidInTheNextWeek)
{
	constexpr int64 Day = 86400;
	Join();
	PassHours(7 * 24);
	// The tournament goes on, but its first room is closed.
	FPG2Tournament& Tournament = Server.Tournaments[0];
	Tournament.EndTime = Noon + 30 * Day;
	Tournament.RoomEndTime = Noon + 14 * Day;
	Open->StartRoundProcessing();
	FPG2Tournament Ended = Tournament;
	Ended.TournamentClass = TEXT("OpenClass");
	Ended.RoomEndTime = Noon + 6 * Day;
	const int32 Score = MakeFinalScore();
	Open->OnTournamentEnds(Ended, Score, 1);
	ASSERT_TRUE(Open->JoinWith({TEXT("Max"), {30, 30, 20, 20}}));

	const int32 Tokens = Profile->GetStarChampionshipTokens();
	EXPECT_EQ(Open->ClaimTournamentRewards().Num(), 2);
	EXPECT_EQ(Profile->GetStarChampionshipTokens(), Tokens) << "They are for the new boxer.";
	Ended.RoomEndTime = Tournament.RoomEndTime;
	constexpr int32 Sunday = 0;
	Open->OnTournamentEnds(Ended, MakeFinalScore(50, Sunday), 1);
	EXPECT_EQ(Open->ClaimTournamentRewards().Num(), 2);
}

TEST_F(StarChampionship, FightsOfTheMorningWaitForThePlayer)
{
	constexpr int32 Rival = 1, Tuesday = 2, Lost = 0, Won = 1;
	Join();
	PassHours(24);
	Open->StartRoundProcessing();
	PassHours(24);
	// He has drawn the player twice; the last message comes once more.
	for (const int32 SecondsAgo : {60, 59, 59})
		Open->OnStarChampionshipMessage({0, Rival, Account, Tuesday, Lost, Noon + 2 * 86400 - SecondsAgo});
	Open->StartRoundProcessing();
	EXPECT_EQ(std::ranges::count_if(Open->GetState().FightResults,
				  [](const FPG2StarChampionshipFightResult& Fight)
				  { return Fight.OpponentId == Rival && Fight.Result == Won && Fight.Time > 0; }),
		2);
	// The rival himself hasn't come since Sunday.
	EXPECT_FALSE(FStarChampionshipScore::Decode(Open->GetLeaderboard().Last().Score).bActive);
	EXPECT_EQ(Open->GetPlayerPosition(), 0);
}

TEST_F(StarChampionship, ThePlaceOnTheBoardCountsForAllWhoAreStillIn)
{
	constexpr int32 Friday = 5;
	Join();
	FPG2Tournament Ended = Server.Tournaments[0];
	Ended.TournamentClass = TEXT("OpenClass");
	PassHours(24 * 7);
	Open->OnTournamentEnds(Ended, FStarChampionshipScore{200, 100, 6, Friday, false}.Encode(), 0);
	EXPECT_FALSE(Open->HasRewardsToClaim());
	Open->OnTournamentEnds(Ended, MakeFinalScore(50, Friday), 3);
	EXPECT_EQ(Open->GetState().LastTournamentPosition, 4);
}

TEST_F(StarChampionship, TheLastRoundIsPaidWithTheEnd)
{
	Join();
	FPG2Tournament Ended = Server.Tournaments[0];
	Ended.TournamentClass = TEXT("OpenClass");
	PassHours(24 * 7);
	Open->OnTournamentEnds(Ended, MakeFinalScore(), 0);
	EXPECT_EQ(Open->GetState().LastQualifiedRoundNumber, 6);
	EXPECT_EQ(Open->ClaimDayReward(), TArray<FString>({TEXT("Coins 20")}));
}

TEST_F(StarChampionship, IsOpenUntilItsEnd)
{
	PassHours(24 * 6 - 1);
	EXPECT_TRUE(Open->GetActiveTournament());
	PassHours(1);
	EXPECT_FALSE(Open->GetActiveTournament());
}

TEST_F(StarChampionship, WhoHasJoinedLateHasAllFightsOfTheLastDay)
{
	Server.Tournaments[0].EndTime = Noon + 36 * 3600;
	Open->RequestTournaments();
	Join();
	PassHours(13);
	EXPECT_TRUE(Open->IsLastRound());
	EXPECT_TRUE(Open->CanUpgradeStat(ECurrencyType::ECT_Coins, 0));
	Open->StartRoundProcessing();
	EXPECT_EQ(Open->GetState().FightsPerformed, 6);
	EXPECT_EQ(Open->GetShownFights().Num(), 1);
	EXPECT_FALSE(Open->CanUpgradeStat(ECurrencyType::ECT_Coins, 0)) << "He would pay for no fight.";

	constexpr int32 Monday = 1;
	FPG2Tournament Ended = Server.Tournaments[0];
	Ended.TournamentClass = TEXT("OpenClass");
	PassHours(24);
	Open->OnTournamentEnds(Ended, MakeFinalScore(50, Monday), 0);
	EXPECT_EQ(Open->GetState().LastQualifiedRoundNumber, 1);
}
