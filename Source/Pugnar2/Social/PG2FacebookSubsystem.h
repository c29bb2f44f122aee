#pragma once

#include "Social/PG2GenericSubsystem.h"
#include "PG2FacebookSubsystem.generated.h"

class FTimeLock;

/** The player's account at the social network. Whoever ended the game logged in is so again in the next one. */
UCLASS()
class UPG2FacebookSubsystem : public UPG2GenericSubsystem
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2ControllerServer* InOwner) override;

	/** Not available while there is no network. */
	virtual ESocialServiceState GetState() const override;
	virtual bool Login() override { return BeginLogin(); }
	virtual bool AutoLogin() override;
	virtual void Logout() override;
	/** Scores there are shared by the player, one by one. */
	virtual bool WriteLeaderboard(const FString& BoardName, int32 Score) override { return false; }
	virtual bool GetInvitableFriends(const FOnSocialFriends& OnRead) override;
	virtual bool InviteFriends(const TArray<FString>& Ids, const FOnSocialInvites& OnSent) override;

protected:
	virtual void OnLoggedIn() override;

private:
	/** As they were read last. */
	TArray<FOnlineUser> InvitableFriends;

	/** While it is closed, they aren't asked for again. Null without a server. */
	FTimeLock* FindInvitableLock() const;
};
