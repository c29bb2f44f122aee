#pragma once

#include "Online/OnlineIdentity.h"
#include "Online/SocialNetwork.h"

#include <memory>

/** The player's one account at the network. Its token is kept for the next start. */
class FOnlineIdentityExtendedFacebook final : public IOnlineIdentity,
											  public std::enable_shared_from_this<FOnlineIdentityExtendedFacebook>
{
public:
	FOnlineIdentityExtendedFacebook();

	/** The network asks the player, unless he has logged in before. */
	virtual bool Login(const FOnlineAccountCredentials& Credentials) override;
	virtual bool Logout() override;
	virtual ELoginStatus GetLoginStatus() const override { return LoginStatus; }
	virtual FString GetUniquePlayerId() const override { return UserId; }
	virtual FString GetPlayerNickname() const override { return Name; }
	virtual FString GetAuthToken() const override { return AuthTicket; }
	bool IsLoggedIn() const { return LoginStatus == ELoginStatus::LoggedIn; }

private:
	ELoginStatus LoginStatus = ELoginStatus::NotLoggedIn;
	FString AuthTicket;
	FString UserId;
	FString Name;
	/** Until the network has told it, he isn't logged in. */
	bool bNamePending = false;

	void SetStatus(ELoginStatus NewStatus);
	void OnLoggedIn(const FSocialAnswer& Answer);
	void TakeToken(const FSocialToken& Token);
	void Finish(bool bSuccess, const FString& Error);
};
