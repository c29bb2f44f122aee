#include "OnlineAchievementsExtendedFacebook.h"

#include "OnlineGraphRequestExtendedFacebook.h"
#include "OnlineIdentityExtendedFacebook.h"
#include "OnlineSharingExtendedFacebook.h"
#include "Online/WeakCallback.h"
#include "World/Ticker.h"

void FOnlineAchievementsExtendedFacebook::WriteAchievements(
	const TMap<FString, float>& Achievements, const FOnAchievementsDone& OnDone)
{
	const auto OnAllowed = [this, Achievements, OnDone](bool bAllowed)
	{
		if (!bAllowed || !Identity->IsLoggedIn())
			return static_cast<void>(OnDone.ExecuteIfBound(false));
		for (const auto& [Id, Percentage] : Achievements)
			UOnlineGraphRequestExtendedFacebook::Post(TEXT("me/achievements"),
				{{TEXT("achievement"), Id}, {TEXT("fb:explicitly_shared"), TEXT("true")}},
				FOnGraphAnswer::CreateLambda(
					[OnDone](const FJsonObject&, bool bSuccess) { OnDone.ExecuteIfBound(bSuccess); }));
	};
	Sharing->RequestNewPublishPermissions(FOnlineSharingExtendedFacebook::Posts, WhileAlive(this, OnAllowed));
}

void FOnlineAchievementsExtendedFacebook::QueryAchievements(const FOnAchievementsDone& OnDone)
{
	if (!Identity->IsLoggedIn())
		return FTicker::GetCoreTicker().ExecuteNextTick([OnDone] { OnDone.ExecuteIfBound(false); });
	const auto OnAnswer = [this, OnDone](const FJsonObject& Answer, bool bSuccess)
	{
		CachedAchievements.Empty();
		OnDone.ExecuteIfBound(bSuccess && TakeAchievements(Answer));
	};
	UOnlineGraphRequestExtendedFacebook::Ask(
		TEXT("me/achievements"), {}, FOnGraphAnswer::CreateLambda(WhileAlive(this, OnAnswer)));
}

bool FOnlineAchievementsExtendedFacebook::TakeAchievements(const FJsonObject& Answer)
{
	if (Answer.HasField(TEXT("error")) || !Answer.HasField(TEXT("data")))
		return false;
	for (const TSharedPtr<FJsonValue>& Value : Answer.GetArrayField(TEXT("data")))
	{
		const TSharedPtr<FJsonObject> Data = Value->AsObject()->GetObjectField(TEXT("data"));
		const TSharedPtr<FJsonObject> Json = Data->GetObjectField(TEXT("achievement"));
		FFacebookAchievement Achievement;
		Achievement.ID = Json->GetStringField(TEXT("id"));
		Achievement.Title = Json->GetStringField(TEXT("title"));
		Achievement.URL = Json->GetStringField(TEXT("url"));
		FDateTime::ParseIso8601(*Value->AsObject()->GetStringField(TEXT("start_time")), Achievement.UnlockTime);
		CachedAchievements.Add(Achievement.ID, Achievement);
	}
	return true;
}
