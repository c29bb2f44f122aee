#pragma once

#include "Events/PG2TournamentService.h"

class UPG2GameInstance;

/**
 * A tournament that the device holds by itself, for developers without a server: a hundred made-up boxers, and the
 * player's points among theirs. It answers on the next frame, as the server would later.
 */
class FLocalTournament final : public IPG2TournamentService
{
public:
	explicit FLocalTournament(UPG2GameInstance& InGame);
	virtual ~FLocalTournament() override;

	/** The player keeps his place, and his reward waits. */
	void End();

	virtual void ListTournaments(const FString& Context, FOnTournaments OnAnswer) override;
	virtual void ListFutureTournaments(const FString& Context, int64 Until, FOnTournaments OnAnswer) override;
	virtual void ListPlayerTournaments(const FString& Context, FOnTournaments OnAnswer) override;
	virtual void JoinTournament(const FString& Context, int32 Id, int32 Choice, FOnTournaments OnAnswer) override;
	virtual void RequestStandings(
		const FString& Context, const FPG2StandingsQuery& Query, FOnStandings OnAnswer) override;
	virtual void AddScore(int32 BoardId, int32 Points) override;
	virtual void SendStarChampionshipMessage(const FPG2StarChampionshipMessage& Message) override {}

private:
	UPG2GameInstance& Game;
	FPG2Tournament Tournament;
	/** The best one first. */
	TArray<FPG2Standing> Board;
	bool bJoined = false;

	FPG2Standing* FindPlayer();
	void Sort();
};
