#pragma once

#include "Core/Map.h"
#include "Online/OnlineIdentity.h"
#include "Online/OnlineUser.h"

#include <memory>

class FOnlineExternalUIApple;

/**
 * Who the player is to the maker of his device. A player whose id is known is let in without a question, as long as he
 * hasn't taken that back. Nothing is kept here for the next start.
 */
class FOnlineIdentityApple final : public IOnlineIdentity, public std::enable_shared_from_this<FOnlineIdentityApple>
{
public:
	explicit FOnlineIdentityApple(FOnlineExternalUIApple& InExternalUI) : ExternalUI(InExternalUI) {}

	virtual bool Login(const FOnlineAccountCredentials& Credentials) override;
	/** The maker of the device isn't told. */
	virtual bool Logout() override;
	virtual ELoginStatus GetLoginStatus() const override;
	virtual FString GetUniquePlayerId() const override { return Account.Id; }
	virtual FString GetPlayerNickname() const override { return Account.Name; }
	virtual FString GetAuthToken() const override { return AuthTicket; }
	const FOnlineUser& GetUserAccount() const { return Account; }

	void RegisterUser(const FOnlineUser& User, const FString& Token);

private:
	FOnlineExternalUIApple& ExternalUI;
	/** Empty for nobody. */
	FOnlineUser Account;
	FString AuthTicket;

	/** Whether somebody is logged in decides, whatever the error says. */
	void FinishLogin(const FString& Error);
};
