#pragma once

#include "Online/OnlineAchievements.h"
#include "Online/OnlineIdentity.h"
#include "Online/OnlineLeaderboards.h"
#include "Online/OnlineSubsystem.h"

#include <memory>

/**
 * Stands in for the games service of the device's maker, where the player is at home without being asked. It is there
 * while ScriptedAccounts has somebody at "IOS".
 */
class FScriptedGameCenter final : public IOnlineSubsystem,
								  public IOnlineIdentity,
								  public IOnlineAchievements,
								  public IOnlineLeaderboards,
								  public std::enable_shared_from_this<FScriptedGameCenter>
{
public:
	/** What it shows others. */
	TMap<FString, int32> Scores;
	TMap<FString, float> Achievements;
	int32 OpenedScreens = 0;

	virtual IOnlineIdentity* GetIdentityInterface() override { return this; }
	virtual IOnlineAchievements* GetAchievementsInterface() override { return this; }
	virtual IOnlineLeaderboards* GetLeaderboardsInterface() override { return this; }
	virtual void ShowUI() override { ++OpenedScreens; }

	virtual bool Login(const FOnlineAccountCredentials& Credentials) override;
	/** Only the device's settings do that. */
	virtual bool Logout() override { return false; }
	virtual ELoginStatus GetLoginStatus() const override;
	virtual FString GetUniquePlayerId() const override;
	virtual FString GetPlayerNickname() const override;
	virtual FString GetAuthToken() const override { return FString(); }

	virtual void WriteAchievements(const TMap<FString, float>& Written, const FOnAchievementsDone& OnDone) override;
	virtual bool WriteLeaderboards(const FString& Name, int32 Score) override;
	virtual bool FlushLeaderboards(const FString& Name, const FOnLeaderboardFlushed& OnFlushed) override;

private:
	bool bLoggedIn = false;
	TMap<FString, int32> Unsent;

	/** On a later frame, unless it has gone by then. */
	void Answer(TFunction<void(bool bSuccess)> OnAnswer);
};
