#pragma once

#include "Social/PG2SocialSubsystem.h"
#include "TWSaveRecord.h"
#include "PG2FacebookSubsystem.generated.h"

class ISocialNetwork;
struct FSocialAccount;

/** The player's account at the social network. Whoever ended the game logged in is so again in the next one. */
UCLASS()
class UPG2FacebookSubsystem : public UObject, public IPG2SocialSubsystem, public FTWSaveRecord
{
	GENERATED_BODY()

public:
	static ISocialNetwork* GetNetwork();

	virtual void Init(UPG2ControllerServer* InOwner) override;
	virtual void Tick(float DeltaTime) override;

	/** Not available while there is no network. */
	virtual ESocialServiceState GetState() const override;
	virtual FString GetUserId() const override { return UserId; }
	virtual FString GetUserName() const override { return UserName; }
	virtual void SetUserName(const FString& Name) override { UserName = Name; }

	virtual bool Login() override;
	virtual bool AutoLogin() override { return WasLoggedIn && Login(); }
	virtual void Logout() override;
	// The network has none of these.
	virtual void ShowUI() override {}
	virtual bool WriteLeaderboard(const FString& BoardName, int32 Score) override { return false; }
	virtual bool UnlockAchievement(const FString& AchievementId, float Progress) override { return false; }

	virtual void SerializeRecord(FArchive& Archive) override;

private:
	UPROPERTY()
	UPG2ControllerServer* Owner;
	ESocialServiceState State = ESocialServiceState::ESSS_NotLoggedIn;
	FString UserId;
	FString UserName;
	/** Seconds; 0 waits for ever. */
	float LoginTimeout = 0.0f;
	float LoginTimeLeft = 0.0f;
	bool WasLoggedIn = false;

	void SetState(ESocialServiceState NewState);
	void Remember(bool bLoggedIn);
	void OnLoginComplete(const FSocialAccount& Account, const FString& Error);
};
