#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerFishingSystem.generated.h"

struct FPG2ServerAccount;
struct FScoreAnswer;

/** The makers' mailing list: whom to ask for an address, and how it reaches the server. */
UCLASS()
class UPG2ControllerFishingSystem : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void Tick(float DeltaTime) override;

	bool IsEnabled() const;
	/** Not for who has given an address, and not too often. */
	bool ShouldShowMailingListPopup() const;
	FString GetEmail() const;
	void SetEmail(const FString& Email);
	/** Goes out as soon as the server can be reached. */
	void SendMailingListSignUp();
	/** For developers: shows who has signed up, one a line. */
	void RequestAllScores(int32 From, int32 Count) const;

private:
	bool bSignUpPending = false;
	/** The server's seconds. */
	int64 LastAttempt = 0;

	int32 GetBoardId() const;
	void OnSignUpSent(bool bSuccess);
	/** "number,value,name,address", and the player's own name in his social network. */
	FString ListSignUps(const TArray<TSharedPtr<FPG2ServerAccount>>& Accounts, const TArray<FScoreAnswer>& Answers) const;
};
