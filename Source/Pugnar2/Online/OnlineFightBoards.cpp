#include "Online/OnlineFightBoards.h"

#include "Career/PG2ControllerCareer.h"
#include "Core/Json/JsonObject.h"
#include "Game/PG2GameInstance.h"
#include "Online/OnlineFightConfig.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "Profile/ProfileText.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerApi.h"
#include "Server/PG2ServerConnection.h"
#include "Server/PG2ServerTournaments.h"
#include "ServerData/PG2LeaderboardsManager.h"
#include "ServerData/PG2MessagesManager.h"

namespace
{
constexpr float CheckInterval = 60.0f;
/** In the profile's list of dates. */
constexpr int32 AccountKind = 2;

/** What stands where in a list of unsent points. */
enum EUnsentPoints : int32
{
	RankingEnd,
	ScoreBefore,
	FirstChange
};

/** Some more than asked for, so that a few who leave don't matter. */
int32 AddMargin(int32 Count)
{
	constexpr float TopScoresMarginFactor = 0.1f;
	constexpr int32 LeastMargin = 3;
	return Count + FMath::Max(FMath::TruncToInt(TopScoresMarginFactor * static_cast<float>(Count)), LeastMargin);
}
}

void FOnlineFightBoards::Init(UPG2GameInstance& InGameInstance)
{
	GameInstance = &InGameInstance;
	GetServer().GetMessagesManager()->GetTournamentEndsMessages()->OnTournamentEnded.AddWeakLambda(GameInstance,
		[this](const FJsonObject& Tournament, int32 Score, int32 Position)
		{ OnTournamentEnded(Tournament, Score, Position); });
}

UPG2ControllerServer& FOnlineFightBoards::GetServer() const
{
	return *GameInstance->GetControllerServer();
}

FKeyedRecord& FOnlineFightBoards::GetRecord() const
{
	return GameInstance->GetPlayerProfile()->GetOnlineFightData();
}

FString FOnlineFightBoards::GetKey(EOnlineFightBoard Board, const TCHAR* Value)
{
	return FString(Board == EOnlineFightBoard::Global ? TEXT("Global") : TEXT("Regional")) + Value;
}

int32 FOnlineFightBoards::GetNumber(EOnlineFightBoard Board, const TCHAR* Value) const
{
	return GetRecord().GetInt(GetKey(Board, Value));
}

int32 FOnlineFightBoards::ReadMinutes(const TCHAR* Key, int32 Default) const
{
	constexpr int32 SecondsPerMinute = 60;
	return SecondsPerMinute
		* GameInstance->GetControllerOnlineSettings()->GetInt(Key, OnlineFightConfig::Section, Default);
}

bool FOnlineFightBoards::IsJoined(EOnlineFightBoard Board) const
{
	return GetBoardId(Board) > 0 && GetServer().GetServerTimestamp() < GetBoardEndTime(Board);
}

int32 FOnlineFightBoards::GetSecondsLeft(EOnlineFightBoard Board) const
{
	// In the last minutes fights don't count any longer.
	return static_cast<int32>(GetBoardEndTime(Board) - GetServer().GetServerTimestamp())
		- ReadMinutes(TEXT("RankingRestartTime"), 5);
}

bool FOnlineFightBoards::IsUpdating(EOnlineFightBoard Board) const
{
	return GetBoardEndTime(Board) > 0 && GetSecondsLeft(Board) <= 0;
}

int32 FOnlineFightBoards::FindRegion() const
{
	// Who has won the whole career fights in the one behind the last continent's.
	return GameInstance->GetControllerCareer()->GetCompletedChapterCount();
}

int32 FOnlineFightBoards::GetRegionalBoardIndex() const
{
	// Between two rankings the career may have led into another region.
	const FString Joined = GetRecord().Get(TEXT("RegionalBoardIndex"));
	return Joined.IsEmpty() || GetBoardEndTime(EOnlineFightBoard::Regional) <= 0 ? FindRegion()
																				 : FCString::Atoi(*Joined);
}

// --- The queue

FOnlineFightBoards::FOnlineFightKELPRequest& FOnlineFightBoards::Add(EKind Kind, EOnlineFightBoard Board, int32 Value)
{
	// A late answer must never meet another request, so no number comes twice.
	return Requests.Add_GetRef({.Id = ++RequestCounter, .Kind = Kind, .Board = Board, .Value = Value});
}

void FOnlineFightBoards::QueueTopScores(EOnlineFightBoard Board, int32 Count, const FOnRankingScores& OnScores)
{
	Add(EKind::TopScores, Board, Count).OnScores = OnScores;
}

void FOnlineFightBoards::QueueSurroundingsScores(EOnlineFightBoard Board, int32 Count, const FOnRankingScores& OnScores)
{
	Add(EKind::Surroundings, Board, Count).OnScores = OnScores;
}

void FOnlineFightBoards::QueuePlayerScore(EOnlineFightBoard Board, const FOnRankingScores& OnScores)
{
	Add(EKind::PlayerScore, Board, 1).OnScores = OnScores;
}

void FOnlineFightBoards::AddPoints(int32 GlobalPoints, int32 RegionalPoints, const FSimpleDelegate& OnDone)
{
	ResumePoints();
	const auto Queue = [this](EOnlineFightBoard Board, int32 Points) -> FOnlineFightKELPRequest&
	{
		TArray<int32> Unsent = GetUnsentPoints(Board);
		if (Unsent.IsEmpty())
			Unsent = {GetBoardEndTime(Board), OwnScores[static_cast<int32>(Board)]};
		Unsent.Add(Points);
		SetUnsentPoints(Board, Unsent);
		return Add(EKind::AddScore, Board, Points);
	};
	Queue(EOnlineFightBoard::Global, GlobalPoints);
	Queue(EOnlineFightBoard::Regional, RegionalPoints).OnDone = OnDone;
	GameInstance->GetPlayerProfile()->Save();
}

void FOnlineFightBoards::ClearRequests()
{
	Requests.RemoveAll([](const FOnlineFightKELPRequest& Request)
		{ return Request.Kind != EKind::PlayerScore && Request.Kind != EKind::AddScore; });
}

void FOnlineFightBoards::BeginAnew()
{
	Requests.Empty();
	Cache.Empty();
	OwnScores = {0, 0};
	bPointsResumed = false;
}

bool FOnlineFightBoards::IsOwnProfile() const
{
	const int32 Account = GameInstance->GetPlayerProfile()->GetAccountId();
	return Account == 0 || Account == GetServer().GetAccountId();
}

void FOnlineFightBoards::ForgetBoards()
{
	for (const EOnlineFightBoard Board : OnlineFightBoardKinds)
	{
		GetRecord().Remove(GetKey(Board, TEXT("BoardId")));
		GetRecord().Remove(GetKey(Board, TEXT("EndTime")));
	}
	Cache.Empty();
}

FOnlineFightBoards::FOnlineFightKELPRequest* FOnlineFightBoards::Find(int32 Id)
{
	return Requests.FindByPredicate([Id](const FOnlineFightKELPRequest& Request) { return Request.Id == Id; });
}

const FOnlineFightBoards::FOnlineFightKELPRequest* FOnlineFightBoards::FindPoints() const
{
	return Requests.FindByPredicate(
		[](const FOnlineFightKELPRequest& Request) { return Request.Kind == EKind::AddScore; });
}

void FOnlineFightBoards::SetState(int32 Id, EState State)
{
	if (FOnlineFightKELPRequest* Request = Find(Id))
		Request->State = State;
}

void FOnlineFightBoards::Tick(float DeltaTime)
{
	if (!GetServer().IsCheckedIn())
		return;
	if (!bPointsResumed && GameInstance->GetProfilesManager()->IsSynchronized())
	{
		bPointsResumed = true;
		ResumePoints();
	}
	// Whoever gets an answer may queue another request, or drop all of them.
	TArray<int32> Ids;
	for (const FOnlineFightKELPRequest& Request : Requests)
		Ids.Add(Request.Id);
	for (const int32 Id : Ids)
		Process(Id);

	CheckTimer -= DeltaTime;
	if (CheckTimer > 0.0f)
		return;
	CheckTimer = CheckInterval;
	// While the player was away, the server may have told how it ended.
	if (GetServer().GetMessagesManager()->IsInboxRead())
		CheckForMissedEnds();
	if (!AreRankingsKnown())
		CheckForOldRankings();
}

void FOnlineFightBoards::Process(int32 Id)
{
	const int64 Now = GetServer().GetDeviceTime();
	FOnlineFightKELPRequest* Request = Find(Id);
	if (!Request || !Request->Pause.IsOver(Now))
		return;
	switch (Request->State)
	{
	case EState::Failed:
		Request->Pause.OnFailure(Now);
		Request->State = EState::Queued;
		return;
	case EState::Completed:
		Requests.RemoveAll([Id](const FOnlineFightKELPRequest& Done) { return Done.Id == Id; });
		return;
	case EState::Sent:
		return;
	case EState::Queued:
		// One after the other, so that the score tells which of them have arrived.
		if (Request->Kind == EKind::AddScore && (FindPoints()->Id != Id || !IsOwnProfile()))
			return;
		if (Request->Kind != EKind::Join && !IsJoined(Request->Board))
			return RequireJoin(Request->Board);
		Request->State = EState::Sent;
		// A copy, because an answer that is there already may change the queue.
		if (!Send(FOnlineFightKELPRequest(*Request)))
			SetState(Id, EState::Failed);
	}
}

void FOnlineFightBoards::RequireJoin(EOnlineFightBoard Board)
{
	const auto IsJoin = [Board](const FOnlineFightKELPRequest& Request)
	{ return Request.Kind == EKind::Join && Request.Board == Board; };
	if (!Requests.ContainsByPredicate(IsJoin))
		Add(EKind::Join, Board, 0);
}

// --- Requests and answers

bool FOnlineFightBoards::Send(const FOnlineFightKELPRequest& Request)
{
	if (Request.Kind == EKind::Join)
		return SendJoin(Request);
	if (Request.Kind == EKind::AddScore)
		return SendAddScore(Request);
	return AnswerFromCache(Request) || SendQuery(Request);
}

bool FOnlineFightBoards::SendJoin(const FOnlineFightKELPRequest& Request)
{
	const UPG2ControllerOnlineSettings& Settings = *GameInstance->GetControllerOnlineSettings();
	const auto Read = [&](const TCHAR* GlobalKey, const TCHAR* RegionalKey)
	{
		return Request.Board == EOnlineFightBoard::Global
			? Settings.GetInt(GlobalKey, OnlineFightConfig::Section)
			: Settings.GetIntFromList(RegionalKey, OnlineFightConfig::Section, FindRegion());
	};
	const auto OnAnswer = [this, Id = Request.Id](const FString&, const FJsonObject& Json, bool bSuccess)
	{
		const FPG2Tournament Ranking =
			FServerTournaments::ReadTournament(Json, GetServer().GetConnection()->GetTimeLocks());
		// One that has just ended may still be there before the next.
		if (bSuccess && Ranking.BoardId > 0 && Ranking.GetRoomEnd() > GetServer().GetServerTimestamp())
			OnJoined(Id, Ranking.BoardId, static_cast<int32>(Ranking.GetRoomEnd()));
		else
			SetState(Id, EState::Failed);
	};
	return GetServer().GetServerApi()->JoinTournement(TEXT("OnlineFightJoin"),
		FOnServerJson::CreateWeakLambda(GameInstance, OnAnswer),
		Read(TEXT("GlobalTournamentId"), TEXT("RegionalTournamentIds")),
		Read(TEXT("GlobalLeagueId"), TEXT("RegionalLeagueIds")));
}

void FOnlineFightBoards::OnJoined(int32 Id, int32 BoardId, int32 EndTime)
{
	const auto OnScore = [=, this](const FString&, const FLeaderboardEntries& Rows, bool bSuccess)
	{
		if (!bSuccess)
			SetState(Id, EState::Failed);
		else if (!Rows.IsEmpty() && Rows[0]->Score > 0)
			RememberBoard(Id, BoardId, EndTime);
		else if (!SendStartingScore(Id, BoardId, EndTime))
			SetState(Id, EState::Failed);
	};
	if (!GetServer().GetLeaderboardsManager()->RequestEntries(TEXT("OnlineFightGetPlayerScore"),
			FScoreQuery::Player(TournamentQuery::Player, {BoardId}),
			FOnLeaderboardLoaded::CreateWeakLambda(GameInstance, OnScore)))
		SetState(Id, EState::Failed);
}

bool FOnlineFightBoards::SendStartingScore(int32 Id, int32 BoardId, int32 EndTime)
{
	const TArray<int32> Points = GameInstance->GetControllerOnlineSettings()->GetIntArray(
		TEXT("StartingRankingPoints"), OnlineFightConfig::Section, OnlineFightConfig::StartingPoints);
	const int32 Start =
		Points.IsEmpty() ? 0 : Points[FMath::Min(FindRegion(), Points.Num() - 1)] % OnlineFightConfig::ScoreRange;
	const auto OnAnswer = [=, this](const FString&, const TArray<FScoreSubmitResult>&, bool bSuccess)
	{
		if (bSuccess)
			RememberBoard(Id, BoardId, EndTime);
		else
			SetState(Id, EState::Failed);
	};
	return GetServer().GetServerApi()->SendScores(TEXT("OnlineFightSendStartingScore"),
		FOnScoresSent::CreateWeakLambda(GameInstance, OnAnswer), {{BoardId, Start}});
}

void FOnlineFightBoards::RememberBoard(int32 Id, int32 BoardId, int32 EndTime)
{
	const FOnlineFightKELPRequest* Request = Find(Id);
	if (!Request)
		return;
	const EOnlineFightBoard Board = Request->Board;
	SetState(Id, EState::Completed);
	Leave(Board);
	if (Board == EOnlineFightBoard::Regional)
		GetRecord().SetInt(TEXT("RegionalBoardIndex"), FindRegion());
	GetRecord().SetInt(GetKey(Board, TEXT("BoardId")), BoardId);
	GetRecord().SetInt(GetKey(Board, TEXT("EndTime")), EndTime);
	GameInstance->GetPlayerProfile()->Save();
}

bool FOnlineFightBoards::SendAddScore(const FOnlineFightKELPRequest& Request)
{
	if (Request.bMayHaveArrived)
		return AskWhetherPointsArrived(Request);
	const auto OnAnswer = [this, Id = Request.Id](
							  const FString&, const TArray<FScoreSubmitResult>& Results, bool bSuccess)
	{
		if (bSuccess && !Results.IsEmpty())
			return OnPointsArrived(Id, Results.Last().Value);
		SetState(Id, EState::Failed);
		if (FOnlineFightKELPRequest* Sent = Find(Id))
			Sent->bMayHaveArrived = true;
	};
	return GetServer().GetServerApi()->SendScores(TEXT("OnlineFightAddScore"),
		FOnScoresSent::CreateWeakLambda(GameInstance, OnAnswer), {{GetBoardId(Request.Board), Request.Value}});
}

bool FOnlineFightBoards::AskWhetherPointsArrived(const FOnlineFightKELPRequest& Request)
{
	const auto OnAnswer = [this, Id = Request.Id](const FString&, const FLeaderboardEntries& Rows, bool bSuccess)
	{
		FOnlineFightKELPRequest* Asked = Find(Id);
		if (!Asked)
			return;
		if (!bSuccess || !IsJoined(Asked->Board))
			return SetState(Id, EState::Failed);
		// Without the list, their ranking is over.
		const TArray<int32> Unsent = GetUnsentPoints(Asked->Board);
		const int32 Before = Unsent.IsEmpty() ? 0 : Unsent[ScoreBefore];
		if (Unsent.IsEmpty() || Rows.IsEmpty() || Rows[0]->Score != Before)
			return OnPointsArrived(Id, Before + Asked->Value);
		Asked->bMayHaveArrived = false;
		Asked->State = EState::Queued;
	};
	return GetServer().GetLeaderboardsManager()->RequestEntries(TEXT("OnlineFightGetPlayerScore"),
		FScoreQuery::Player(TournamentQuery::Player, {GetBoardId(Request.Board)}),
		FOnLeaderboardLoaded::CreateWeakLambda(GameInstance, OnAnswer));
}

void FOnlineFightBoards::OnPointsArrived(int32 Id, int32 NewScore)
{
	const FOnlineFightKELPRequest* Found = Find(Id);
	if (!Found)
		return;
	const FOnlineFightKELPRequest Request = *Found;
	SetState(Id, EState::Completed);
	OwnScores[static_cast<int32>(Request.Board)] = NewScore;
	TArray<int32> Unsent = GetUnsentPoints(Request.Board);
	if (!Unsent.IsEmpty())
	{
		Unsent[ScoreBefore] = NewScore;
		Unsent.RemoveAt(FirstChange);
		SetUnsentPoints(Request.Board, Unsent);
	}
	Cache.RemoveAll([&](const FOnlineFightKELPRequestCache& Old) { return Old.Board == Request.Board; });
	Request.OnDone.ExecuteIfBound();
}

TArray<int32> FOnlineFightBoards::GetUnsentPoints(EOnlineFightBoard Board) const
{
	const TArray<int32> Points = ProfileText::ParseInts(GetRecord().Get(GetKey(Board, TEXT("UnsentPoints"))));
	return Points.Num() > FirstChange && Points[RankingEnd] == GetBoardEndTime(Board) ? Points : TArray<int32>();
}

void FOnlineFightBoards::SetUnsentPoints(EOnlineFightBoard Board, const TArray<int32>& Points)
{
	const FString Key = GetKey(Board, TEXT("UnsentPoints"));
	if (Points.Num() > FirstChange)
		GetRecord().Set(Key, ProfileText::JoinInts(Points));
	else
		GetRecord().Remove(Key);
}

void FOnlineFightBoards::ResumePoints()
{
	if (FindPoints())
		return;
	for (const EOnlineFightBoard Board : OnlineFightBoardKinds)
	{
		const TArray<int32> Unsent = IsJoined(Board) ? GetUnsentPoints(Board) : TArray<int32>();
		for (int32 Index = FirstChange; Index < Unsent.Num(); ++Index)
			Add(EKind::AddScore, Board, Unsent[Index]).bMayHaveArrived = true;
	}
}

bool FOnlineFightBoards::SendQuery(const FOnlineFightKELPRequest& Request)
{
	const int32 BoardId = GetBoardId(Request.Board), Count = AddMargin(Request.Value);
	const FScoreQuery Query = Request.Kind == EKind::TopScores
		? FScoreQuery::Range(TournamentQuery::Top, BoardId, TEXT("0"), Count)
		: Request.Kind == EKind::Surroundings
		? FScoreQuery::AroundPlayer(TournamentQuery::AroundPlayer, BoardId, Count, false)
		: FScoreQuery::Player(TournamentQuery::Player, {BoardId});
	const TCHAR* const Name = Request.Kind == EKind::TopScores ? TEXT("OnlineFightGetTopScores")
		: Request.Kind == EKind::Surroundings				   ? TEXT("OnlineFightGetPlayerSurroundingsScores")
															   : TEXT("OnlineFightGetPlayerScore");
	const auto OnAnswer = [this, Id = Request.Id](const FString&, const FLeaderboardEntries& Rows, bool bSuccess)
	{ OnRows(Id, Rows, bSuccess); };
	return GetServer().GetLeaderboardsManager()->RequestEntries(
		Name, Query, FOnLeaderboardLoaded::CreateWeakLambda(GameInstance, OnAnswer));
}

void FOnlineFightBoards::OnRows(int32 Id, const FLeaderboardEntries& Rows, bool bSuccess)
{
	const FOnlineFightKELPRequest* Found = Find(Id);
	if (!Found)
		return;
	const bool bAnswered = bSuccess && !Rows.IsEmpty();
	SetState(Id, bAnswered ? EState::Completed : EState::Failed);
	if (!bAnswered)
		return;
	const FOnlineFightKELPRequest Request = *Found;
	for (const TSharedPtr<FLeaderboardEntry>& Row : Rows)
	{
		if (Row->AccountId == GetServer().GetAccountId())
			OwnScores[static_cast<int32>(Request.Board)] = Row->Score;
	}
	if (Request.Kind != EKind::PlayerScore)
	{
		const int64 Lifetime = ReadMinutes(TEXT("CacheExpirationTime"), 10);
		Cache.RemoveAll([&Request](const FOnlineFightKELPRequestCache& Old)
			{ return Old.Kind == Request.Kind && Old.Board == Request.Board && Old.Value == Request.Value; });
		Cache.Add({Request.Kind, Request.Board, Request.Value, GetServer().GetServerTimestamp() + Lifetime, Rows});
	}
	Request.OnScores.ExecuteIfBound(Request.Board, Request.Kind == EKind::TopScores, Rows);
}

bool FOnlineFightBoards::AnswerFromCache(const FOnlineFightKELPRequest& Request)
{
	const int64 Now = GetServer().GetServerTimestamp();
	Cache.RemoveAll([Now](const FOnlineFightKELPRequestCache& Old) { return Old.ExpiryTime <= Now; });
	const auto IsAnswer = [&Request](const FOnlineFightKELPRequestCache& Old)
	{ return Old.Kind == Request.Kind && Old.Board == Request.Board && Old.Value == Request.Value; };
	const FOnlineFightKELPRequestCache* Found = Cache.FindByPredicate(IsAnswer);
	if (!Found)
		return false;
	const FLeaderboardEntries Rows = Found->Rows;
	SetState(Request.Id, EState::Completed);
	Request.OnScores.ExecuteIfBound(Request.Board, Request.Kind == EKind::TopScores, Rows);
	return true;
}

// --- The end of a ranking

void FOnlineFightBoards::OnTournamentEnded(const FJsonObject& Json, int32 Score, int32 Position)
{
	const FPG2Tournament Ended = FServerTournaments::ReadTournament(Json, GetServer().GetConnection()->GetTimeLocks());
	if (!Ended.Name.Contains(TEXT("OnlineFight")))
		return;
	const bool bGlobal = Ended.Name.Contains(TEXT("World")) || Ended.Name.Contains(TEXT("Global"));
	const EOnlineFightBoard Board = bGlobal ? EOnlineFightBoard::Global : EOnlineFightBoard::Regional;
	// The account may have taken part with a profile that is gone.
	UPG2PlayerProfile& Profile = *GameInstance->GetPlayerProfile();
	if (Profile.IsAccountDateCompareEnabled() && Profile.GetCreationTime() >= Ended.GetRoomStart())
		return Profile.SetAccountDateDone(AccountKind, true);
	if (GetNumber(Board, TEXT("EndMsg_Timestamp")) >= Ended.GetRoomEnd())
		return;
	const int32 Region = GameInstance->GetControllerOnlineSettings()->GetInt(TEXT("RegionalBoardIndex"), Ended.ResId);
	if (Position >= 0)
		KeepResult(Board, Region, Position + GetNumber(Board, TEXT("PosDiff")), Score, Ended.GetRoomEnd());
	// The word may come so late that the player is in the next one.
	const bool bOther = Ended.BoardId > 0 && Ended.BoardId != GetBoardId(Board);
	if (!bOther || GetBoardEndTime(Board) <= Ended.GetRoomEnd())
		Leave(Board);
	Profile.Save();
}

void FOnlineFightBoards::CheckForMissedEnds()
{
	const int64 LongestWait = ReadMinutes(TEXT("MaximumWaitingTimeForTournamentEndsMessage"), 60);
	for (const EOnlineFightBoard Board : OnlineFightBoardKinds)
	{
		const int32 EndTime = GetBoardEndTime(Board);
		if (EndTime <= 0 || EndTime + LongestWait >= GetServer().GetServerTimestamp())
			continue;
		// Without the server's word the last place that the player has seen counts, if there is one.
		const int32 Position = GetRecord().GetInt(TEXT("Last") + GetKey(Board, TEXT("Pos")), INDEX_NONE);
		const int32 Score = GetRecord().GetInt(TEXT("Last") + GetKey(Board, TEXT("Score")));
		if (Position >= 0)
			KeepResult(Board, GetRegionalBoardIndex(), Position, Score, EndTime);
		Leave(Board);
		GameInstance->GetPlayerProfile()->Save();
	}
}

bool FOnlineFightBoards::AreRankingsKnown() const
{
	return !GameInstance->GetPlayerProfile()->IsAccountDateCheckActive(AccountKind);
}

void FOnlineFightBoards::CheckForOldRankings()
{
	const auto OnAnswer = [this](const FString&, const FJsonObject& Json, bool bSuccess)
	{
		UPG2PlayerProfile& Profile = *GameInstance->GetPlayerProfile();
		const auto IsOld = [&](const TSharedPtr<FJsonValue>& Value)
		{
			const FPG2Tournament Ranking =
				FServerTournaments::ReadTournament(*Value->AsObject(), GetServer().GetConnection()->GetTimeLocks());
			return Ranking.Name.Contains(TEXT("OnlineFight")) && Ranking.GetRoomStart() <= Profile.GetCreationTime();
		};
		if (!bSuccess || Json.GetArrayField(TEXT("trooms")).ContainsByPredicate(IsOld))
			return;
		Profile.SetAccountDateDone(AccountKind, true);
		Profile.Save();
	};
	GetServer().GetServerApi()->GetPlayerTournaments(
		TEXT("OnlineFightPlayerTournaments"), FOnServerJson::CreateWeakLambda(GameInstance, OnAnswer));
}

void FOnlineFightBoards::KeepResult(
	EOnlineFightBoard Board, int32 BoardIndex, int32 Position, int32 Score, int64 EndTime)
{
	// There is room for one.
	const TOptional<FResult> Unclaimed = GetResult(Board);
	if (Unclaimed && Unclaimed->EndTime != EndTime)
		GameInstance->GetControllerOnlineFight()->ClaimRankingReward(*Unclaimed);
	GetRecord().SetInt(GetKey(Board, TEXT("EndMsg_BoardIndex")), BoardIndex);
	GetRecord().SetInt(GetKey(Board, TEXT("EndMsg_Pos")), FMath::Max(Position, 0));
	GetRecord().SetInt(GetKey(Board, TEXT("EndMsg_Score")), Score);
	GetRecord().SetInt(GetKey(Board, TEXT("EndMsg_Timestamp")), static_cast<int32>(EndTime));
}

void FOnlineFightBoards::Leave(EOnlineFightBoard Board)
{
	GetRecord().Remove(GetKey(Board, TEXT("EndTime")));
	for (const TCHAR* Value : {TEXT("Pos"), TEXT("Score")})
		GetRecord().Remove(TEXT("Last") + GetKey(Board, Value));
	Cache.RemoveAll([Board](const FOnlineFightKELPRequestCache& Old) { return Old.Board == Board; });
}

TOptional<FOnlineFightBoards::FResult> FOnlineFightBoards::GetResult(EOnlineFightBoard Board) const
{
	if (GetRecord().Get(GetKey(Board, TEXT("EndMsg_Pos"))).IsEmpty())
		return {};
	return FResult{Board, GetNumber(Board, TEXT("EndMsg_BoardIndex")), GetNumber(Board, TEXT("EndMsg_Pos")),
		GetNumber(Board, TEXT("EndMsg_Score")), GetNumber(Board, TEXT("EndMsg_Timestamp"))};
}

void FOnlineFightBoards::ForgetResult(EOnlineFightBoard Board)
{
	for (const TCHAR* Value : {TEXT("EndMsg_Pos"), TEXT("EndMsg_Score"), TEXT("EndMsg_BoardIndex")})
		GetRecord().Remove(GetKey(Board, Value));
}
