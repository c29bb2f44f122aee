#pragma once

#include "CoreMinimal.h"
#include "Online/OnlineUser.h"
#include "PG2SocialSubsystem.generated.h"

class UPG2ControllerServer;

UENUM(BlueprintType)
enum class ESocialServiceType : uint8
{
	SST_Generic,
	SST_Facebook,
	SST_GooglePlay,
	SST_GameCenter,
	SST_Device
};

UENUM(BlueprintType)
enum class ESocialServiceState : uint8
{
	ESSS_NotAvailable,
	ESSS_NotLoggedIn,
	ESSS_LoggingIn,
	ESSS_LoggedIn,
	ESSS_LoggingOut,
	ESSS_LoginFailedUserError,
	ESSS_LoginFailedServiceError
};

DECLARE_DELEGATE_TwoParams(FOnSocialFriends, const TArray<FOnlineUser>& Friends, bool bSuccess);
DECLARE_DELEGATE_OneParam(FOnSocialInvites, bool bSuccess);

UINTERFACE()
class UPG2SocialSubsystem : public UInterface
{
	GENERATED_BODY()
};

/** One service on which the player may have an account. It tells its owner whenever its state changes. */
class IPG2SocialSubsystem
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2ControllerServer* Owner) = 0;
	virtual void Tick(float DeltaTime) = 0;

	virtual ESocialServiceState GetState() const = 0;
	/** Empty until the player is logged in. */
	virtual FString GetUserId() const = 0;
	virtual FString GetUserName() const = 0;
	virtual void SetUserName(const FString& Name) = 0;

	/** False when that isn't possible now. */
	virtual bool Login() = 0;
	/** Only where the player was logged in before. */
	virtual bool AutoLogin() = 0;
	virtual void Logout() = 0;
	/** The service's own screen. */
	virtual void ShowUI() = 0;
	virtual bool WriteLeaderboard(const FString& BoardName, int32 Score) = 0;
	virtual bool UnlockAchievement(const FString& AchievementId, float Progress) = 0;

	// Friends there. They come on a later frame, and after some seconds at the latest. False, and nobody is told, for a
	// service that has none to offer now.

	/** Those who play as well. */
	virtual bool GetFriends(const FOnSocialFriends& OnRead) = 0;
	virtual bool GetInvitableFriends(const FOnSocialFriends& OnRead) = 0;
	/** The player sees the invitation first. */
	virtual bool InviteFriends(const TArray<FString>& Ids, const FOnSocialInvites& OnSent) = 0;
};
