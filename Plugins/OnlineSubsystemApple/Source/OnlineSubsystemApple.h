#pragma once

#include "OnlineExternalUIApple.h"
#include "OnlineIdentityApple.h"
#include "Online/OnlineSubsystem.h"

/** Signing in with the account that the device belongs to. It is there where the system can ask the player. */
class FOnlineSubsystemApple final : public IOnlineSubsystem, FNoncopyable
{
public:
	static TSharedPtr<IOnlineSubsystem> Create();

	virtual IOnlineIdentity* GetIdentityInterface() override { return Identity.Get(); }

private:
	FOnlineExternalUIApple ExternalUI;
	const TSharedPtr<FOnlineIdentityApple> Identity = MakeShared<FOnlineIdentityApple>(ExternalUI);
};
