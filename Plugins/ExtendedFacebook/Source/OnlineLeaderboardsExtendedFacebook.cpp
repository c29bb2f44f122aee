#include "OnlineLeaderboardsExtendedFacebook.h"

#include "OnlineGraphRequestExtendedFacebook.h"
#include "OnlineIdentityExtendedFacebook.h"
#include "OnlineSharingExtendedFacebook.h"
#include "World/Ticker.h"

namespace
{
TArray<FFacebookLeaderboard> ReadScores(const FJsonObject& Answer)
{
	TArray<FFacebookLeaderboard> Scores;
	for (const TSharedPtr<FJsonValue>& Value : Answer.GetArrayField(TEXT("data")))
	{
		const TSharedPtr<FJsonObject> User = Value->AsObject()->GetObjectField(TEXT("user"));
		FFacebookLeaderboard Score;
		Score.UserID = User->GetStringField(TEXT("id"));
		Score.Username = User->GetStringField(TEXT("name"));
		Score.Score = Value->AsObject()->GetIntegerField(TEXT("score"));
		if (!Scores.ContainsByPredicate([&](const FFacebookLeaderboard& Other) { return Other.UserID == Score.UserID; }))
			Scores.Add(Score);
	}
	return Scores;
}
}

void FOnlineLeaderboardsExtendedFacebook::ReadLeaderboards(bool bOnlyMe, const FOnScoresRead& OnRead) const
{
	if (!Identity->IsLoggedIn())
		return FTicker::GetCoreTicker().ExecuteNextTick([OnRead] { OnRead.ExecuteIfBound(false, {}); });
	const auto OnAnswer = [OnRead](const FJsonObject& Answer, bool bSuccess)
	{
		const bool bGood = bSuccess && !Answer.HasField(TEXT("error")) && Answer.HasField(TEXT("data"));
		OnRead.ExecuteIfBound(bGood, bGood ? ReadScores(Answer) : TArray<FFacebookLeaderboard>());
	};
	UOnlineGraphRequestExtendedFacebook::Ask(
		bOnlyMe ? TEXT("me/scores") : TEXT("app/scores"), {}, FOnGraphAnswer::CreateLambda(OnAnswer));
}

bool FOnlineLeaderboardsExtendedFacebook::WriteLeaderboards(const FString& Name, int32 Score)
{
	ScoreToWrite = Score;
	return true;
}

bool FOnlineLeaderboardsExtendedFacebook::FlushLeaderboards(
	const FString& Name, const FOnLeaderboardFlushed& OnFlushed)
{
	const auto OnAllowed = [OnFlushed, Score = ScoreToWrite](bool bAllowed)
	{
		if (!bAllowed)
			return static_cast<void>(OnFlushed.ExecuteIfBound(false));
		UOnlineGraphRequestExtendedFacebook::Post(TEXT("me/scores"),
			{{TEXT("score"), FString::FromInt(Score)}, {TEXT("fb:explicitly_shared"), TEXT("true")}},
			FOnGraphAnswer::CreateLambda(
				[OnFlushed](const FJsonObject&, bool bSuccess) { OnFlushed.ExecuteIfBound(bSuccess); }));
	};
	return Sharing->RequestNewPublishPermissions(FOnlineSharingExtendedFacebook::Posts, OnAllowed);
}
