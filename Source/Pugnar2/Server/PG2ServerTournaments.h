#pragma once

#include "Core/Json/JsonObject.h"
#include "Events/PG2TournamentService.h"

class FTimeLockManager;
class UPG2ControllerServer;

/** Brings the event modes and the server together, for as long as the server knows the player. */
class FServerTournaments final : public IPG2TournamentService, FNoncopyable
{
public:
	explicit FServerTournaments(UPG2ControllerServer& InServer) : Server(InServer) { Set(this); }
	~FServerTournaments() override;

	virtual void ListTournaments(const FString& Context, FOnTournaments OnAnswer) override;
	virtual void ListFutureTournaments(const FString& Context, int64 Until, FOnTournaments OnAnswer) override;
	virtual void ListPlayerTournaments(const FString& Context, FOnTournaments OnAnswer) override;
	virtual void JoinTournament(const FString& Context, int32 Id, int32 Choice, FOnTournaments OnAnswer) override;
	virtual void RequestStandings(
		const FString& Context, const FPG2StandingsQuery& Query, FOnStandings OnAnswer) override;
	virtual void AddScore(int32 BoardId, int32 Points) override;
	virtual void SendStarChampionshipMessage(const FPG2StarChampionshipMessage& Message) override;

	static FPG2Tournament ReadTournament(const FJsonObject& Json, const FTimeLockManager& Clock);

private:
	UPG2ControllerServer& Server;
	/** Shared with answers that may come later than the end. */
	const TSharedPtr<int32> JoinCount = MakeShared<int32>(0);

	/** Reads the list of tournaments under this key, or one that is the answer itself. */
	TFunction<void(const FString&, const FJsonObject&, bool)> Read(const TCHAR* ListKey, FOnTournaments OnAnswer) const;
};
