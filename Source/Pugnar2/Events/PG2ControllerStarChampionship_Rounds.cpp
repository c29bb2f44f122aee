#include "Events/PG2ControllerStarChampionship.h"

#include "Core/Log.h"
#include "Events/EventRewards.h"
#include "Events/PG2ControllerStarChampionshipMaster.h"
#include "Shared/ServerTime.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Profile/PlayerPurse.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2LeaderboardTournament.h"
#include "ServerData/PG2LeaderboardsManager.h"
#include "Shared/PG2Utils.h"

DEFINE_LOG_CATEGORY_STATIC(LogStarChampionship, Log, All);

namespace
{
const TCHAR* const ConfigSection = TEXT("StarChampionship");
constexpr int32 Lost = 0, Won = 1, Drawn = 2;
constexpr int32 Percent = 100;
/** Two rolls that are this close are a draw. */
constexpr int32 DrawMargin = 4;

int32 Roll()
{
	return FMath::RandHelper(Percent);
}

int32 Compare(int32 Own, int32 Other)
{
	if (FMath::Abs(Own - Other) < DrawMargin)
		return Drawn;
	return Own > Other ? Won : Lost;
}

/** The player's, as soon as the server has confirmed all that was sent to the board. */
const FPG2Standing* FindConfirmedLine(
	const UPG2GameInstance& Game, int32 BoardId, const TArray<FPG2Standing>& Standings)
{
	const UPG2ControllerServer* Server = Game.GetControllerServer();
	if (!Server || !Server->IsCheckedIn()
		|| Server->GetLeaderboardsManager()->GetLeaderboard(BoardId)->HasUnsentScores())
		return nullptr;
	return Standings.FindByPredicate(
		[Account = Server->GetAccountId()](const FPG2Standing& Standing) { return Standing.AccountId == Account; });
}
}

int32 UPG2ControllerStarChampionship::RollFightResult(int32 StatsSum, int32 OpponentStatsSum)
{
	constexpr int32 Least = 2;
	return Compare(FMath::Clamp(Percent / 2 + StatsSum - OpponentStatsSum, Least, Percent - Least), Roll());
}

int32 UPG2ControllerStarChampionship::RollMissedFightResult()
{
	const int32 Own = Roll();
	return Compare(Own, Roll());
}

int32 UPG2ControllerStarChampionship::GetFightsUnlocked(int64 Now) const
{
	const int64 TimeOfDay = GetMaster().GetTimeOfDay(Now) % SecondsPerDay;
	return FMath::Min(
		1 + static_cast<int32>(TimeOfDay / GetMaster().GetFightSlotSeconds()), GetMaster().GetFightsPerRound());
}

bool UPG2ControllerStarChampionship::AreAllRoundsFought() const
{
	return GetCurrentDayIndex() > LastRound
		|| (IsLastRound() && GetFightsUnlocked(ServerTime::GetNow()) >= GetMaster().GetFightsPerRound());
}

int64 UPG2ControllerStarChampionship::GetFightSlot() const
{
	return GetMaster().GetTimeOfDay(ServerTime::GetNow()) / GetMaster().GetFightSlotSeconds();
}

bool UPG2ControllerStarChampionship::IsRoundUpToDate() const
{
	return HasJoined() && !bProcessing && ProcessedSlot == GetFightSlot();
}

TArray<FPG2StarChampionshipFightResult> UPG2ControllerStarChampionship::GetShownFights() const
{
	TArray<FPG2StarChampionshipFightResult> Fights = State.FightResults;
	if (State.Day == GetToday())
		Fights.SetNum(FMath::Min(Fights.Num(), GetFightsUnlocked(ServerTime::GetNow())));
	return Fights;
}

int32 UPG2ControllerStarChampionship::FindOwnLine() const
{
	const int32 Account = GetProfile().GetAccountId();
	return Leaderboard.IndexOfByPredicate(
		[Account](const FPG2Standing& Standing) { return Standing.AccountId == Account; });
}

int32 UPG2ControllerStarChampionship::GetPlayerPosition() const
{
	const int32 Line = FindOwnLine();
	return Line == INDEX_NONE ? OwnStanding.Position : Line;
}

// --- What is asked of the server, one after the other

void UPG2ControllerStarChampionship::StartRoundProcessing()
{
	if (bProcessing || !IsAvailable() || !IPG2TournamentService::Get())
		return;
	bProcessing = true;
	ProcessingState = EState::ESCRPS_PREPARING;
	if (!bLoaded)
		LoadState();
	if (GetMaster().GetDebugTournamentDay() >= 0)
		State.Day = GetMaster().GetDebugTournamentDay();
	GetMaster().RoundProcessedEvent.Broadcast(Class, true);
	ProcessingState = EState::ESCRPS_REQUESTING_PLAYER_TOURNAMENTS;
	// The answer leads on.
	if (bJoining)
		return;
	// The next one may have begun while the game ran.
	if (GetActiveTournament())
		RequestPlayerTournaments();
	else
		RequestTournaments();
	if (State.bBlocked && State.BlockedRoundEndTime > 0)
		FinishProcessing(false);
}

void UPG2ControllerStarChampionship::FinishProcessing(bool bUpload)
{
	if (bUpload)
	{
		AwardTokens();
		BuildStateJson(true);
	}
	if (State.bBlocked)
		ExchangeUselessTokens();
	bProcessing = false;
	ProcessingState = EState::ESCRPS_COMPLETED;
	ProcessedSlot = GetFightSlot();
	GetMaster().RoundProcessedEvent.Broadcast(Class, false);
}

void UPG2ControllerStarChampionship::RequestPlayerTournaments()
{
	if (IPG2TournamentService* Server = IPG2TournamentService::Get())
		Server->ListPlayerTournaments(TEXT("SC_GPT"), Bind(&UPG2ControllerStarChampionship::OnPlayerTournaments));
}

void UPG2ControllerStarChampionship::OnPlayerTournaments(bool bSuccess, const TArray<FPG2Tournament>& Found)
{
	// After a lost connection the standings are asked for anew, too.
	const bool bAwaited =
		bProcessing && !bJoining && ProcessingState <= EState::ESCRPS_REQUESTING_LEADERBOARDS_AND_PLAYER_SCORE;
	if (bSuccess)
	{
		const int64 Now = ServerTime::GetNow();
		PlayerTournament.Reset();
		for (const FPG2Tournament& Tournament : Found)
		{
			if (IsStarChampionship(Tournament) && !IsOfOtherClass(Tournament) && Tournament.IsRoomOpen(Now))
				PlayerTournament = Tournament;
		}
		if (!Found.ContainsByPredicate(&UPG2ControllerStarChampionship::IsStarChampionship))
			FinishAccountCheck();
		RequestOwnStanding();
		PlayerPause.OnSuccess();
	}
	else
	{
		AskAgainLater(PlayerPause, ListTimer, &UPG2ControllerStarChampionship::RequestTournaments);
	}
	GetMaster().ChampionshipDataEvent.Broadcast(Class, bSuccess);
	if (!bAwaited || !bSuccess)
		return;
	if (!PlayerTournament)
		return FinishProcessing(false);
	ProcessingState = EState::ESCRPS_REQUESTING_LEADERBOARDS_AND_PLAYER_SCORE;
	RefreshLeaderboard();
}

int32 UPG2ControllerStarChampionship::GetLeaderboardSize() const
{
	const int32 Places = GetQualifyingPlaces();
	return Places > 0 ? FMath::Min(Places, Leaderboard.Num()) : Leaderboard.Num();
}

void UPG2ControllerStarChampionship::RefreshLeaderboard()
{
	if (!PlayerTournament || !IPG2TournamentService::Get() || std::exchange(bLoadingLeaderboard, true))
		return;
	LoadedLines.Empty();
	RequestNextLines();
}

void UPG2ControllerStarChampionship::RequestNextLines()
{
	if (IPG2TournamentService::Get() && PlayerTournament)
		IPG2TournamentService::Get()->RequestStandings(TEXT("SCLBGT"),
			FPG2StandingsQuery::Range(PlayerTournament->BoardId, LoadedLines.Num(), PageSize),
			Bind(&UPG2ControllerStarChampionship::OnLeaderboard));
	else
		bLoadingLeaderboard = false;
}

void UPG2ControllerStarChampionship::OnLeaderboard(bool bSuccess, const TArray<FPG2Standing>& Standings)
{
	const bool bAwaited = bProcessing && ProcessingState == EState::ESCRPS_REQUESTING_LEADERBOARDS_AND_PLAYER_SCORE;
	if (!bSuccess)
	{
		bLoadingLeaderboard = false;
		GetMaster().OnScoresRequestFinished.Broadcast(Class, false);
		if (bAwaited)
			AskAgainLater(BoardPause, BoardTimer, &UPG2ControllerStarChampionship::RefreshLeaderboard);
		return;
	}
	// When the connection broke before an answer came, a score may have been added twice.
	const FPG2Standing* Own =
		PlayerTournament ? FindConfirmedLine(*GameInstance, PlayerTournament->BoardId, Standings) : nullptr;
	if (Own)
		State.LastScoreSent = Own->Score;
	// A board that has ended answers with its last line once more.
	const bool bRepeated =
		!Standings.IsEmpty() && !LoadedLines.IsEmpty() && Standings[0].AccountId == LoadedLines.Last().AccountId;
	if (!bRepeated)
		LoadedLines.Append(Standings);
	if (!bRepeated && Standings.Num() == PageSize)
		return RequestNextLines();
	bLoadingLeaderboard = false;
	BoardPause.OnSuccess();
	Leaderboard = MoveTemp(LoadedLines);
	// Nobody stands behind such a line.
	Leaderboard.RemoveAll([](const FPG2Standing& Standing) { return Standing.AccountId == 0; });
	RankStandings();
	GetMaster().OnScoresRequestFinished.Broadcast(Class, true);
	if (bAwaited)
		ProcessRound();
}

void UPG2ControllerStarChampionship::RequestOwnStanding()
{
	if (IPG2TournamentService::Get() && PlayerTournament)
		IPG2TournamentService::Get()->RequestStandings(TEXT("SC_GP"),
			FPG2StandingsQuery::OfPlayer(PlayerTournament->BoardId),
			Bind(&UPG2ControllerStarChampionship::OnOwnStanding));
}

void UPG2ControllerStarChampionship::OnOwnStanding(bool bSuccess, const TArray<FPG2Standing>& Standings)
{
	if (bSuccess && !Standings.IsEmpty())
		OwnStanding = Standings[0];
	GetMaster().ChampionshipDataEvent.Broadcast(Class, bSuccess);
}

// --- The round

void UPG2ControllerStarChampionship::ProcessRound()
{
	if (FindOwnLine() == INDEX_NONE)
		return FinishProcessing(false);
	ProcessingState = EState::ESCRPS_MESSAGES_AND_MISSED_FIGHTS_PROCESSING;
	const int32 DayIndex = GetCurrentDayIndex();
	// On the day of joining there are no fights yet, and it isn't judged.
	if (DayIndex == 0)
		return FinishProcessing(true);
	if (DayIndex == 1 && State.Day == GetJoinDay())
		State.Day = GetToday();
	// The clock was put back. The week that seems to lie between that day and today isn't over.
	if (CountDays(GetJoinDay(), State.Day) > DayIndex)
		return FinishProcessing(false);
	ProcessingState = EState::ESCRPS_DATA_AND_QUALIFICATION_CHECK;
	if (CatchUp())
	{
		ProcessingState = EState::ESCRPS_PROCESSING_FIGHTS;
		ProcessMessages();
		// Nobody could make up for what was missed on the last day, so all fights take place at once; the screen waits.
		const int32 Due = IsLastRound() ? GetMaster().GetFightsPerRound()
			: DayIndex < LastRound		? GetFightsUnlocked(ServerTime::GetNow())
										: 0;
		ProcessFights(Due - State.FightsPerformed);
		RankStandings();
		State.DayPosition = FindOwnLine();
		ProcessingState = EState::ESCRPS_SENDING_FINAL_SCORE;
	}
	else
		ProcessingState = EState::ESCRPS_REQUESTING_SEND_DEACTIVATION;
	SendScore();
	FinishProcessing(true);
}

void UPG2ControllerStarChampionship::ProcessMessages()
{
	// Who isn't on the board can't have drawn the player.
	const auto IsOnBoard = [this](int32 AccountId)
	{
		return Leaderboard.ContainsByPredicate(
			[=](const FPG2Standing& Standing) { return Standing.AccountId == AccountId; });
	};
	for (const FPG2StarChampionshipMessage& Message : TArray<FPG2StarChampionshipMessage>(MoveTemp(State.Messages)))
	{
		// The days before it are settled first.
		const int32 DaysLater = CountDays(State.Day, Message.Day);
		if (DaysLater > 0 && DaysLater <= CountDays(State.Day, GetToday()))
		{
			State.Messages.Add(Message);
			continue;
		}
		const int32 Mirrored = Message.Result == Drawn ? Drawn : Message.Result == Won ? Lost : Won;
		const FPG2StarChampionshipFightResult Result = {Message.SenderId, Mirrored, Message.Time};
		if (Message.ReceiverId == GetProfile().GetAccountId() && Message.Day == State.Day
			&& Message.Time >= State.JoinTime && State.FightsPerformed < GetMaster().GetFightsPerRound()
			&& IsOnBoard(Message.SenderId) && !State.FightResults.Contains(Result))
			State.AddFight(Result);
	}
}

bool UPG2ControllerStarChampionship::CatchUp()
{
	constexpr int32 DaysPerWeek = 7;
	// Nobody beats himself.
	const bool bAlone = Leaderboard.Num() < 2;
	for (int32 Count = 0; Count < DaysPerWeek && !State.bBlocked && State.Day != GetToday(); ++Count)
	{
		const bool bAllFought = State.FightsPerformed >= GetMaster().GetFightsPerRound();
		ProcessMessages();
		while (!bAlone && State.Day != GetJoinDay() && State.FightsPerformed < GetMaster().GetFightsPerRound())
			State.AddFight({0, RollMissedFightResult(), -1});
		RankStandings();
		if (!bAlone)
			JudgeDay(bAllFought);
		// Nobody goes on from the last one, and until the championship is settled his points have to stay on the board.
		if (State.bBlocked || CountDays(GetJoinDay(), State.Day) == LastRound)
			break;
		State.FightsPerformed = State.Points = 0;
		State.DayPosition = -1;
		State.FightResults.Empty();
		State.Day = (State.Day + 1) % DaysPerWeek;
	}
	RankStandings();
	return !State.bBlocked;
}

void UPG2ControllerStarChampionship::RankStandings()
{
	for (FPG2Standing& Standing : Leaderboard)
	{
		FStarChampionshipScore Score = FStarChampionshipScore::Decode(Standing.Score);
		if (Standing.AccountId == GetProfile().GetAccountId())
			Standing.Score = State.GetPackedScore();
		else if (Score.bActive && CountDays(Score.Day, GetToday()) > 1)
		{
			// He has stopped coming, and doesn't stand in the way of those who box on.
			Score.bActive = false;
			Standing.Score = Score.Encode();
		}
	}
	std::stable_sort(Leaderboard.begin(), Leaderboard.end(),
		[](const FPG2Standing& A, const FPG2Standing& B) { return A.Score > B.Score; });
	for (int32 Index = 0; Index < Leaderboard.Num(); ++Index)
		Leaderboard[Index].Position = Index;
}

void UPG2ControllerStarChampionship::JudgeDay(bool bAllFought)
{
	const int32 Round = CountDays(GetJoinDay(), State.Day);
	// By tomorrow the others have points of another day. Who had finished this one keeps the place that he had then,
	// and who had fights left isn't out because he comes late.
	int32 Rank = FindOwnLine();
	if (State.DayPosition >= 0)
		Rank = bAllFought ? State.DayPosition : FMath::Min(Rank, State.DayPosition);
	const bool bQualified = IsQualified(Rank, Leaderboard.Num(), Round);
	PG_LOG(LogStarChampionship, Log, TEXT("%s"), bQualified ? TEXT("IS QUALIFIED") : TEXT("IS NOT QUALIFIED"));
	if (!bQualified)
	{
		State.bBlocked = Round < LastRound;
		State.BlockedRoundEndTime = PlayerTournament->GetRoomEnd();
		return;
	}
	PassRound(Round, Rank);
}

void UPG2ControllerStarChampionship::PassRound(int32 Round, int32 Rank)
{
	if (Round == 0 || Round == State.LastQualifiedRoundNumber)
		return;
	State.LastQualifiedDayPosition = Rank + 1;
	State.LastQualifiedRoundNumber = Round;
	TArray<FString> Rewards = PG2Utils::SplitString(State.DayRewardToClaim, TEXT("|"), true, true);
	for (const FString& Reward :
		PG2Utils::SplitString(GetRoundReward(GetJoinDay(), GetJoinDay() + Round), TEXT("|"), true, true))
		AddUpReward(Rewards, Reward);
	const int32 Tokens = GetSettings().GetIntFromList(TEXT("PerRoundFreeTokens"), ConfigSection, Round - 1);
	State.TokensForRounds += Tokens;
	if (Tokens > 0)
		AddUpReward(Rewards, FString::Printf(TEXT("StarToken %d"), Tokens));
	State.DayRewardToClaim = FString::Join(Rewards, TEXT("|"));
	GetMaster().QualifiedEvent.Broadcast(Class, true);
}

// --- Fights

bool UPG2ControllerStarChampionship::IsFitOpponent(const FPG2Standing& Opponent) const
{
	const FStarChampionshipScore Score = FStarChampionshipScore::Decode(Opponent.Score);
	if (Opponent.AccountId == GetProfile().GetAccountId() || !Score.bActive)
		return false;
	const int32 Today = GetToday(), DayIndex = GetCurrentDayIndex();
	const bool bHasFightsLeft =
		Score.Day == Today ? Score.Fights < GetFightsUnlocked(ServerTime::GetNow()) : DayIndex == 1;
	// Late in the day most have had theirs. The good ones among them are still there for who comes only now.
	return bHasFightsLeft
		|| (CountDays(Score.Day, Today) <= 1 && IsQualified(Opponent.Position, Leaderboard.Num(), DayIndex));
}

void UPG2ControllerStarChampionship::ProcessFights(int32 Count)
{
	constexpr int32 MostTries = 200;
	for (int32 Try = 0; Try < MostTries && Count > 0; ++Try)
	{
		const FPG2Standing& Opponent = Leaderboard[FMath::RandHelper(Leaderboard.Num())];
		if (!IsFitOpponent(Opponent))
			continue;
		Fight(Opponent);
		--Count;
	}
}

void UPG2ControllerStarChampionship::Fight(const FPG2Standing& Opponent)
{
	static const TCHAR* const ResultNames[] = {TEXT("Lose"), TEXT("Win"), TEXT("Draw")};
	const int32 OpponentStats = FStarChampionshipScore::Decode(Opponent.Score).StatsSum;
	const int32 Result = RollFightResult(State.GetStatsSum(), OpponentStats);
	State.AddFight({Opponent.AccountId, Result, -1});
	OutstandingMessages.Add(
		{static_cast<int32>(Class), GetProfile().GetAccountId(), Opponent.AccountId, GetToday(), Result, 0});

	FPG2EventParameters Parameters;
	Parameters.Texts.Add(TEXT("result"), ResultNames[Result]);
	Parameters.Texts.Add(TEXT("class"), GetClassName(Class));
	Parameters.Texts.Add(TEXT("boxer"), State.Boxer);
	Parameters.Texts.Add(TEXT("boxerStats"), State.GetStatsText());
	Parameters.Integers.Add(TEXT("opponentStatsSum"), OpponentStats);
	Parameters.Integers.Add(TEXT("round"), GetCurrentDayIndex());
	Parameters.Integers.Add(TEXT("fight"), State.FightsPerformed);
	Parameters.Integers.Add(TEXT("points"), State.Points);
	GetMaster().OnReport.Broadcast(TEXT("starChampionship.endFight"), Parameters);
}

void UPG2ControllerStarChampionship::SendScore()
{
	const int32 Score = State.GetPackedScore();
	if (!PlayerTournament || !IPG2TournamentService::Get() || Score == State.LastScoreSent)
		return;
	// Scores can only be added to.
	IPG2TournamentService::Get()->AddScore(PlayerTournament->BoardId, Score - State.LastScoreSent);
	State.LastScoreSent = Score;
}

void UPG2ControllerStarChampionship::AwardTokens()
{
	int32 Wins = 0;
	for (const FPG2StarChampionshipFightResult& Fight : State.TotalFightResults)
		Wins += Fight.Result == Won;
	const int32 Earned = Wins * FMath::Max(GetSettings().GetInt(TEXT("TokensPerFight"), ConfigSection), 0);
	if (Earned <= State.TokensForFights)
		return;
	GetPlayerPurse(*GameInstance)
		.AddCurrency(Earned - State.TokensForFights, ECurrencyType::ECT_StarChampionshipToken, true,
			TEXT("StarChampionshipFightWon"));
	State.TokensForFights = Earned;
}

void UPG2ControllerStarChampionship::ExchangeUselessTokens()
{
	if (GetProfile().GetStarChampionshipTokens() > 0)
		GetPlayerPurse(*GameInstance).ConvertStarChampionshipTokens();
}

// --- Other players

void UPG2ControllerStarChampionship::Tick(float DeltaTime)
{
	const int64 Now = ServerTime::GetNow();
	if (OutstandingMessages.IsEmpty() || Now <= LastMessageTime || !IPG2TournamentService::Get())
		return;
	LastMessageTime = Now;
	FPG2StarChampionshipMessage Message = OutstandingMessages.Pop();
	Message.Time = Now;
	IPG2TournamentService::Get()->SendStarChampionshipMessage(Message);
}

void UPG2ControllerStarChampionship::OnStarChampionshipMessage(const FPG2StarChampionshipMessage& Message)
{
	constexpr int32 MostMessages = 100;
	if (Message.Class != static_cast<int32>(Class) || State.JoinTime <= 0 || State.Messages.Num() >= MostMessages
		|| State.Messages.Contains(Message)
		|| (Message.Day == State.Day && State.FightsPerformed >= GetMaster().GetFightsPerRound()))
		return;
	State.Messages.Add(Message);
	BuildStateJson(false);
}
