#pragma once

#include "Core/Array.h"
#include "Core/String.h"
#include "Object/DelegateMacros.h"

/** What the player has allowed the game at the network. */
struct FSocialToken
{
	FString Text;
	FString UserId;
	TArray<FString> Permissions;
};

/** How a dialog of the network ended. */
struct FSocialAnswer
{
	bool bCancelled = false;
	FString Error;
	/** Whom the player chose, where he could. */
	TArray<FString> Ids;

	bool IsSuccess() const { return !bCancelled && Error.IsEmpty(); }
};

DECLARE_DELEGATE_OneParam(FOnSocialAnswer, const FSocialAnswer& Answer);

/**
 * The social network's own part of the device: it knows whether the player is logged in there, and asks him in windows
 * of its own. It answers on a later frame. Everything else goes over the network's web address.
 */
class ISocialNetwork
{
public:
	virtual ~ISocialNetwork() = default;
	/** Null on a device without it. */
	static ISocialNetwork* Get();

	/** Null until the player has logged in. */
	virtual const FSocialToken* GetAccessToken() const = 0;
	/** Or asks for more permissions. */
	virtual void LogIn(const TArray<FString>& Permissions, const FOnSocialAnswer& OnDone) = 0;
	virtual void LogOut() = 0;

	virtual void ShowGameRequest(
		const FString& Message, const TArray<FString>& Recipients, const FOnSocialAnswer& OnDone) = 0;
	virtual void ShareLink(const FString& Address, const FOnSocialAnswer& OnDone) = 0;
	virtual void SharePhoto(const TArray<uint8>& Jpeg, const FOnSocialAnswer& OnDone) = 0;

	// For the network's statistics.

	virtual void LogActivateApp() = 0;
	/** An address that opened the game; it may be the network's. */
	virtual void OpenUrl(const FString& Url) = 0;
};

/** Stands in for the network of ScriptedAccounts that is called "ExtendedFacebook". */
class FScriptedSocialNetwork final : public ISocialNetwork
{
public:
	static FScriptedSocialNetwork& GetScripted();

	virtual const FSocialToken* GetAccessToken() const override;
	virtual void LogIn(const TArray<FString>& Permissions, const FOnSocialAnswer& OnDone) override;
	virtual void LogOut() override { Token = {}; }
	virtual void ShowGameRequest(
		const FString& Message, const TArray<FString>& Recipients, const FOnSocialAnswer& OnDone) override;
	virtual void ShareLink(const FString& Address, const FOnSocialAnswer& OnDone) override;
	virtual void SharePhoto(const TArray<uint8>& Jpeg, const FOnSocialAnswer& OnDone) override;
	virtual void LogActivateApp() override { ++Activations; }
	virtual void OpenUrl(const FString& Url) override { OpenedUrls.Add(Url); }

	int32 Activations = 0;
	TArray<FString> OpenedUrls;
	/** What the last dialog was about. */
	FString LastDialog;

private:
	FSocialToken Token;

	void Answer(const FString& Dialog, const FOnSocialAnswer& OnDone, const TArray<FString>& Ids = {});
};
