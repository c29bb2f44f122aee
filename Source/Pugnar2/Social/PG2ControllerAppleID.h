#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerAppleID.generated.h"

class IOnlineIdentity;

DECLARE_MULTICAST_DELEGATE_OneParam(FOnAppleLoginResult, bool bLoggedIn);

/** Signing in with the account that the device belongs to. Whoever did so once is signed in whenever the game starts.
 */
UCLASS()
class UPG2ControllerAppleID : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	FOnAppleLoginResult OnAppleLoginResult;

	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void OnProfileReplaced() override { Login(true); }

	/** Silently, it is only for who signed in before. */
	void Login(bool bSilent);
	void Logout();
	bool IsLoggedIn() const;
	/** Whether the device has such accounts. */
	bool IsPossible() const;

private:
	/** By the player, not by the start of the game. */
	bool bAsked = false;

	/** Null without such accounts. This object hears from now on what becomes of the player's. */
	IOnlineIdentity* FollowIdentity();
	void Report(const TCHAR* What) const;
	/** Empty for nobody. */
	void RememberUser(const FString& UserId) const;
	void OnLoginComplete(bool bSuccess, const FString& UserId, const FString& Error);
	void OnLogoutComplete(bool bSuccess);
};
