#pragma once

#include "Social/PG2SocialSubsystem.h"
#include "TWSaveRecord.h"
#include "PG2GenericSubsystem.generated.h"

class IOnlineFriends;
class IOnlineIdentity;
class IOnlineSubsystem;

/**
 * What all services have in common. Most of them are somebody else's: they can be had under a name, may come and go,
 * and needn't answer.
 */
UCLASS()
class UPG2GenericSubsystem : public UObject, public IPG2SocialSubsystem, public FTWSaveRecord
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2ControllerServer* InOwner) override;
	virtual void Tick(float DeltaTime) override;

	virtual ESocialServiceState GetState() const override { return State; }
	virtual FString GetUserId() const override { return UserId; }
	virtual FString GetUserName() const override { return UserName; }
	virtual void SetUserName(const FString& Name) override { UserName = Name; }

	virtual bool Login() override { return false; }
	virtual bool AutoLogin() override { return false; }
	virtual void Logout() override {}
	virtual void ShowUI() override;
	virtual bool WriteLeaderboard(const FString& BoardName, int32 Score) override;
	virtual bool UnlockAchievement(const FString& AchievementId, float Progress) override;
	virtual bool GetFriends(const FOnSocialFriends& OnRead) override;
	virtual bool GetInvitableFriends(const FOnSocialFriends& OnRead) override { return false; }
	virtual bool InviteFriends(const TArray<FString>& Ids, const FOnSocialInvites& OnSent) override { return false; }

	/** Whether the player was logged in when the game ended. */
	virtual void SerializeRecord(FArchive& Archive) override;

protected:
	UPROPERTY()
	UPG2ControllerServer* Owner;
	ESocialServiceType Type = ESocialServiceType::SST_Generic;
	/** In the log, and of the file. */
	FString Name = TEXT("Generic");
	/** What a login that failed is called there. */
	const TCHAR* LoginError = TEXT("");
	/** Under which somebody else's can be had. */
	FName ServiceName;
	ESocialServiceState State = ESocialServiceState::ESSS_NotLoggedIn;
	FString UserId;
	FString UserName;
	bool WasLoggedIn = false;

	void SetState(ESocialServiceState NewState);
	void Remember(bool bLoggedIn);
	/** Null, after saying so in the log, when the service can't be had. */
	IOnlineSubsystem* FindService() const;
	bool IsServiceThere() const;
	void ReportMissingService() const;
	/** Tells this object how logging in and out ended. */
	IOnlineIdentity* FollowIdentity();
	bool BeginLogin();
	virtual void OnLoggedIn() {}
	bool ReadFriends(const TCHAR* List, float Timeout, const FOnSocialFriends& OnRead);
	/** Whoever waits for friends gets none. */
	void EndFriendsReads();
	bool IsReadingFriends(const TCHAR* List) const { return FriendsReads.Contains(List); }
	float GetSeconds(const TCHAR* Key) const;

private:
	struct FFriendsRead
	{
		FOnSocialFriends OnRead;
		/** Seconds; 0 waits for ever. */
		float TimeLeft;
		int32 Number;
	};
	TMap<FString, FFriendsRead> FriendsReads;
	int32 FriendsReadCount = 0;
	float LoginTimeLeft = 0.0f;

	static bool IsOver(float& TimeLeft, float DeltaTime);
	void OnLoginComplete(bool bSuccess, const FString& Id, const FString& Error);
	void OnLogoutComplete(bool bSuccess);
	void FinishFriendsRead(const FString& List, bool bSuccess);
};

/** The player's account at the game's server, which every device has. */
UCLASS()
class UPG2DeviceSubsystem : public UPG2GenericSubsystem
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2ControllerServer* InOwner) override;
	virtual bool Login() override;
	virtual void Logout() override { SetState(ESocialServiceState::ESSS_NotLoggedIn); }
	virtual bool WriteLeaderboard(const FString& BoardName, int32 Score) override { return false; }
};

/** The device logs the player in; the game only hears of it. */
UCLASS()
class UPG2GameCenterSubsystem : public UPG2GenericSubsystem
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2ControllerServer* InOwner) override;
	virtual ESocialServiceState GetState() const override;
	virtual bool Login() override;
	virtual bool AutoLogin() override { return BeginLogin(); }
	virtual void Logout() override;
};

/** Other devices have it. */
UCLASS()
class UPG2GooglePlaySubsystem : public UPG2GenericSubsystem
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2ControllerServer* InOwner) override;
	virtual bool Login() override { return Refuse(); }
	virtual bool AutoLogin() override { return Refuse(); }
	virtual void Logout() override { Refuse(); }
	virtual void ShowUI() override { Refuse(); }
	virtual bool WriteLeaderboard(const FString& BoardName, int32 Score) override { return Refuse(); }
	virtual bool UnlockAchievement(const FString& AchievementId, float Progress) override { return Refuse(); }
	virtual bool GetFriends(const FOnSocialFriends& OnRead) override { return Refuse(); }

private:
	static bool Refuse();
};
