#pragma once

#include "Core/String.h"
#include "Object/DelegateMacros.h"

enum class ELoginStatus : uint8
{
	NotLoggedIn,
	UsingLocalProfile,
	LoggedIn
};

/** Somebody whom the provider knows already. Empty, the provider asks him who he is. */
struct FOnlineAccountCredentials
{
	FString Type;
	FString Id;
};

DECLARE_MULTICAST_DELEGATE_ThreeParams(FOnLoginComplete, bool bSuccess, const FString& UserId, const FString& Error);
DECLARE_MULTICAST_DELEGATE_OneParam(FOnLogoutComplete, bool bSuccess);
DECLARE_MULTICAST_DELEGATE_TwoParams(FOnLoginStatusChanged, ELoginStatus OldStatus, ELoginStatus NewStatus);

/** Who the player is at a provider. Everything is told on a later frame. */
class IOnlineIdentity
{
public:
	virtual ~IOnlineIdentity() = default;

	FOnLoginComplete OnLoginComplete;
	FOnLogoutComplete OnLogoutComplete;
	FOnLoginStatusChanged OnLoginStatusChanged;

	/** False when the provider doesn't even try. */
	virtual bool Login(const FOnlineAccountCredentials& Credentials) = 0;
	virtual bool Logout() = 0;
	virtual ELoginStatus GetLoginStatus() const = 0;
	/** Empty for nobody. */
	virtual FString GetUniquePlayerId() const = 0;
	virtual FString GetPlayerNickname() const = 0;
	/** What proves it to the provider's servers. */
	virtual FString GetAuthToken() const = 0;
};
