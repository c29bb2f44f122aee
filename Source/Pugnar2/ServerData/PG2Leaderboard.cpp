#include "ServerData/PG2Leaderboard.h"

#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerApi.h"
#include "ServerData/PG2LeaderboardsManager.h"

namespace
{
constexpr uint8 QueueFileVersion = 3;
/** Ranked, but nobody has counted yet. */
constexpr int32 UnknownPosition = 999999999;
}

void UPG2Leaderboard::Setup(
	UPG2LeaderboardsManager* InManager, int32 InBoardId, const FString& InFilePrefix, const FString& InGameCenterName)
{
	Manager = InManager;
	BoardId = InBoardId;
	FilePrefix = InFilePrefix;
	GameCenterName = InGameCenterName;
}

bool UPG2Leaderboard::RequestTop(const FString& Context, int32 Count, const FOnLeaderboardLoaded& OnLoaded)
{
	return Request(Context, FScoreQuery::Range(QueryIds.Top, BoardId, TEXT("0"), Count), OnLoaded);
}

bool UPG2Leaderboard::RequestAroundPlayer(
	const FString& Context, int32 Count, bool bTopWhenUnranked, const FOnLeaderboardLoaded& OnLoaded)
{
	const uint8 Id = bTopWhenUnranked ? QueryIds.AroundPlayerOrTop : QueryIds.AroundPlayer;
	return Request(Context, FScoreQuery::AroundPlayer(Id, BoardId, Count, bTopWhenUnranked), OnLoaded);
}

bool UPG2Leaderboard::Request(const FString& Context, const FScoreQuery& Query, const FOnLeaderboardLoaded& OnLoaded)
{
	// Among friends, the player has another place than in the world.
	const bool bWholeWorld = Query.Type != 'f';
	const auto OnAnswer = [=, this](const FString& Name, const FLeaderboardEntries& Answer, bool bSuccess)
	{
		bBusy = false;
		FLeaderboardEntries Entries = Answer;
		if (bWholeWorld)
			KeepOwnScore(Entries);
		OnLoaded.ExecuteIfBound(Name, Entries, bSuccess);
	};
	if (bBusy || !Manager->RequestEntries(Context, Query, FOnLeaderboardLoaded::CreateWeakLambda(this, OnAnswer)))
	{
		OnLoaded.ExecuteIfBound(Context, {}, false);
		return false;
	}
	bBusy = true;
	return true;
}

void UPG2Leaderboard::KeepOwnScore(FLeaderboardEntries& Entries)
{
	const int32 Account = Manager->GetServer()->GetAccountId();
	const int32 Own = Entries.IndexOfByPredicate(
		[=](const TSharedPtr<FLeaderboardEntry>& Entry) { return Entry->AccountId == Account; });
	if (Own == INDEX_NONE)
		return;
	// Another device may have had a later one.
	const bool bListIsNewer = OwnEntry.Position == -1 || Entries[Own]->Time > OwnEntry.Time;
	const int32 KnownScore = bListIsNewer ? Entries[Own]->Score : OwnEntry.Score;
	const bool bDiffers = std::exchange(Entries[Own]->Score, KnownScore) != KnownScore;
	if (bDiffers && Entries.Num() > 1)
	{
		const int32 First = Entries[0]->Position;
		Entries.Sort([](const TSharedPtr<FLeaderboardEntry>& A, const TSharedPtr<FLeaderboardEntry>& B)
			{ return A->Score != B->Score ? A->Score > B->Score : A->Time < B->Time; });
		for (int32 Index = 0; Index < Entries.Num(); ++Index)
			Entries[Index]->Position = First + Index;
	}
	for (const TSharedPtr<FLeaderboardEntry>& Entry : Entries)
	{
		if (Entry->AccountId == Account)
			OwnEntry = *Entry;
	}
}

FString UPG2Leaderboard::GetQueueFileName() const
{
	return FString::Printf(TEXT("%s_%i.sav"), *FilePrefix, OwnEntry.AccountId);
}

void UPG2Leaderboard::SaveQueue()
{
	if (OwnEntry.AccountId != 0)
		SaveRecordFile(Queue, GetQueueFileName(), false, true, QueueFileVersion);
}

void UPG2Leaderboard::SetPlayer(int32 AccountId)
{
	const int32 Before = OwnEntry.AccountId;
	if (Before == AccountId)
		return;
	OwnEntry = {AccountId};
	const TArray<int32> Scores = std::exchange(Queue, {}).Pending;
	LoadRecordFile(Queue, GetQueueFileName(), QueueFileVersion);
	// Those of another player wait in his own file.
	if (Before == 0)
		Queue.Pending.Append(Scores);
}

void UPG2Leaderboard::SetOwnEntry(const FLeaderboardEntry& Entry)
{
	SetPlayer(Entry.AccountId);
	OwnEntry = Entry;
	bScoreKnown = Entry.Position != -1;
}

void UPG2Leaderboard::AddScore(int32 Score)
{
	Queue.Pending.Add(Score);
	SaveQueue();
}

void UPG2Leaderboard::Tick()
{
	if (bBusy || (Queue.Pending.IsEmpty() && Queue.Sending.IsEmpty()))
		return;
	// Whether the last ones have arrived is still to be seen.
	if (!Queue.Pending.IsEmpty() && !Queue.bUnanswered)
	{
		Queue.Sending.Append(std::exchange(Queue.Pending, {}));
		Queue.Sending.Remove(0);
		SaveQueue();
	}
	if (!Queue.Sending.IsEmpty() && SendPause.IsOver(Manager->GetServer()->GetDeviceTime()))
		SendScores();
}

void UPG2Leaderboard::AskForOwnScore()
{
	const auto OnAnswer = [this](const FString&, const FLeaderboardEntries& Entries, bool bSuccess)
	{
		bBusy = false;
		if (!bSuccess)
			return SendPause.OnFailure(Manager->GetServer()->GetDeviceTime());
		const TSharedPtr<FLeaderboardEntry>* Own = Entries.FindByPredicate(
			[this](const TSharedPtr<FLeaderboardEntry>& Entry) { return Entry->AccountId == OwnEntry.AccountId; });
		OnOwnScoreKnown(Own ? (*Own)->Score : 0);
	};
	bBusy = Manager->RequestEntries(TEXT("GetOwnScr"), FScoreQuery::Player(TournamentQuery::Player, {BoardId}),
		FOnLeaderboardLoaded::CreateWeakLambda(this, OnAnswer));
}

void UPG2Leaderboard::OnOwnScoreKnown(int32 Score)
{
	OwnEntry.Score = Score;
	bScoreKnown = true;
	if (!std::exchange(Queue.bUnanswered, false) || Score == Queue.ScoreBefore)
		return;
	Queue.Sending.Empty();
	SaveQueue();
	OnScoreConfirmed(Score);
}

void UPG2Leaderboard::SendScores()
{
	if (bIsSum && (!bScoreKnown || Queue.bUnanswered))
		return AskForOwnScore();
	TArray<FScoreSubmission> Scores;
	for (const int32 Score : Queue.Sending)
		Scores.Add({BoardId, Score});
	const auto OnAnswer = [this](const FString&, const TArray<FScoreSubmitResult>& Results, bool bSuccess)
	{ OnScoresSent(Results, bSuccess); };
	FServerApi* Api = Manager->GetServer()->GetServerApi();
	bBusy = Api && Api->SendScores(TEXT("SendPlrScr"), FOnScoresSent::CreateWeakLambda(this, OnAnswer), Scores);
	if (!bBusy)
		return;
	Queue.bUnanswered = bIsSum;
	Queue.ScoreBefore = OwnEntry.Score;
	SaveQueue();
}

void UPG2Leaderboard::OnScoresSent(const TArray<FScoreSubmitResult>& Results, bool bSuccess)
{
	bBusy = false;
	if (!bSuccess || Results.IsEmpty())
		return SendPause.OnFailure(Manager->GetServer()->GetDeviceTime());
	SendPause.OnSuccess();
	Queue.Sending.Empty();
	Queue.bUnanswered = false;
	SaveQueue();
	// The last one is what all of them came to.
	const FScoreSubmitResult& Result = Results.Last();
	OwnEntry.Score = Result.Value;
	bScoreKnown = true;
	OwnEntry.Time = Result.Time;
	if (OwnEntry.Position == -1)
		OwnEntry.Position = UnknownPosition;
	OnScoreConfirmed(Result.Value);
	if (!GameCenterName.IsEmpty())
		Manager->GetServer()->WriteLeaderboardInteger(
			static_cast<uint8>(ESocialServiceType::SST_GameCenter), GameCenterName, Result.Value);
}
