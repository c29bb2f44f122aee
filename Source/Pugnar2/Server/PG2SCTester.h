#pragma once

#include "CoreMinimal.h"
#include "PG2SCTester.generated.h"

class FJsonObject;
class UPG2ControllerServer;

/** Tries out the server's tournaments, ghosts and messages. The answers go to the log. */
UCLASS()
class UPG2SCTester : public UObject
{
	GENERATED_BODY()

public:
	void Init(UPG2ControllerServer* Controller);
	/**
	 * "ListT", "ListFT" and "GetPT" list tournaments: today's, coming ones, the player's. "JoinT 5 2" joins one and
	 * "TBoard 5" shows its leaderboard; "UpdG" sends the player's ghost, "GetG" reads it, "Mess 7" greets somebody.
	 * False for anything else, and without a server.
	 */
	UFUNCTION()
	bool Exec(const FString& Command);

private:
	UPROPERTY()
	UPG2ControllerServer* Server;

	void ShowLeaderboard(int32 TournamentId) const;
	void GreetPlayer(int32 AccountId) const;
};
