#pragma once

#include "Core/Array.h"
#include "Core/String.h"
#include "Object/DelegateMacros.h"
#include "Online/OnlineSubsystem.h"

/** Somebody who has an account at a network. */
struct FSocialAccount
{
	FString Id;
	FString Name;
};

/** Without an error it went well. */
DECLARE_DELEGATE_OneParam(FOnSocialDone, const FString& Error);
DECLARE_DELEGATE_TwoParams(FOnSocialLogin, const FSocialAccount& Account, const FString& Error);

/**
 * A network on which the player may have an account. It asks him in a window of its own, and answers on a later frame.
 * What proves who he is never leaves it.
 */
class ISocialNetwork : public IOnlineSubsystem
{
public:
	/** Null when there is none of that name. */
	static ISocialNetwork* Get(const FName& Name) { return static_cast<ISocialNetwork*>(IOnlineSubsystem::Get(Name)); }

	virtual void LogIn(const FOnSocialLogin& OnDone) = 0;
	virtual void LogOut(const FOnSocialDone& OnDone) = 0;
	/** Tells the player's friends there of the page. */
	virtual void ShareLink(const FString& Address, const FOnSocialDone& OnDone) = 0;
};

/**
 * Stands in for a network. There is none until "social.Open NETWORK PLAYER"; "social.Agree 0" makes the player decline
 * from then on.
 */
class FScriptedSocialNetwork : public ISocialNetwork
{
public:
	explicit FScriptedSocialNetwork(const FSocialAccount& InPlayer) : Player(InPlayer) {}

	virtual void LogIn(const FOnSocialLogin& OnDone) override;
	virtual void LogOut(const FOnSocialDone& OnDone) override;
	virtual void ShareLink(const FString& Address, const FOnSocialDone& OnDone) override;

private:
	FSocialAccount Player;
};
