#include "Online/ScriptedGameCenter.h"

#include "Online/ScriptedAccounts.h"
#include "Online/WeakCallback.h"
#include "World/Ticker.h"

namespace
{
const TCHAR* const ServiceName = TEXT("IOS");

TSharedPtr<IOnlineSubsystem> Create()
{
	return ScriptedAccounts::FindPlayer(ServiceName).IsEmpty() ? TSharedPtr<IOnlineSubsystem>()
															   : MakeShared<FScriptedGameCenter>();
}

const bool bRegistered = (IOnlineSubsystem::RegisterPlatformService(ServiceName, &Create), true);
}

void FScriptedGameCenter::Answer(TFunction<void(bool bSuccess)> OnAnswer)
{
	FTicker::GetCoreTicker().ExecuteNextTick(
		WhileAlive(this, [OnAnswer] { OnAnswer(ScriptedAccounts::GetAnswer() == EScriptedAnswer::Agree); }));
}

bool FScriptedGameCenter::Login(const FOnlineAccountCredentials& Credentials)
{
	Answer(
		[this](bool bSuccess)
		{
			const ELoginStatus Before = GetLoginStatus();
			bLoggedIn = bSuccess;
			if (GetLoginStatus() != Before)
				OnLoginStatusChanged.Broadcast(Before, GetLoginStatus());
			OnLoginComplete.Broadcast(bSuccess, GetUniquePlayerId(), bSuccess ? FString() : TEXT("Not signed in"));
		});
	return true;
}

ELoginStatus FScriptedGameCenter::GetLoginStatus() const
{
	return bLoggedIn ? ELoginStatus::LoggedIn : ELoginStatus::NotLoggedIn;
}

FString FScriptedGameCenter::GetUniquePlayerId() const
{
	return bLoggedIn ? TEXT("of-") + GetPlayerNickname() : FString();
}

FString FScriptedGameCenter::GetPlayerNickname() const
{
	return ScriptedAccounts::FindPlayer(ServiceName);
}

void FScriptedGameCenter::WriteAchievements(const TMap<FString, float>& Written, const FOnAchievementsDone& OnDone)
{
	Answer(
		[this, Written, OnDone](bool bSuccess)
		{
			const bool bWritten = bSuccess && bLoggedIn;
			for (const auto& [Id, Percent] : Written)
			{
				if (bWritten)
					Achievements.Add(Id, Percent);
			}
			OnDone.ExecuteIfBound(bWritten);
		});
}

bool FScriptedGameCenter::WriteLeaderboards(const FString& Name, int32 Score)
{
	Unsent.Add(Name, Score);
	return true;
}

bool FScriptedGameCenter::FlushLeaderboards(const FString& Name, const FOnLeaderboardFlushed& OnFlushed)
{
	Answer(
		[this, Name, OnFlushed](bool bSuccess)
		{
			const int32* Score = Unsent.Find(Name);
			const bool bSent = bSuccess && bLoggedIn && Score;
			if (bSent)
				Scores.Add(Name, *Score);
			Unsent.Remove(Name);
			OnFlushed.ExecuteIfBound(bSent);
		});
	return bLoggedIn;
}
