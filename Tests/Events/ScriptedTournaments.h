#pragma once

#include "Events/EventsFixture.h"
#include "Events/PG2TournamentService.h"

/** A server that answers at once with what a test has put here. */
class FScriptedTournaments : public IPG2TournamentService
{
public:
	TArray<FPG2Tournament> Tournaments;
	TArray<FPG2Tournament> FutureTournaments;
	TArray<FPG2Tournament> PlayerTournaments;
	TArray<FPG2Standing> Board;
	/** Where on the board the player is. */
	int32 OwnPlace = 0;
	int32 JoinedLeague = -1;
	int32 AddedScore = 0;
	TArray<FPG2StarChampionshipMessage> Messages;

	FScriptedTournaments() { Set(this); }
	virtual ~FScriptedTournaments() override { Set(nullptr); }

	virtual void ListTournaments(const FString&, FOnTournaments OnAnswer) override { OnAnswer(true, Tournaments); }
	virtual void ListFutureTournaments(const FString&, int64, FOnTournaments OnAnswer) override
	{
		OnAnswer(true, FutureTournaments);
	}
	virtual void ListPlayerTournaments(const FString&, FOnTournaments OnAnswer) override
	{
		OnAnswer(true, PlayerTournaments);
	}
	virtual void JoinTournament(const FString&, int32, int32 Choice, FOnTournaments OnAnswer) override
	{
		JoinedLeague = Choice;
		PlayerTournaments = Tournaments;
		OnAnswer(true, PlayerTournaments);
	}
	virtual void RequestStandings(const FString&, const FPG2StandingsQuery& Query, FOnStandings OnAnswer) override
	{
		TArray<FPG2Standing> Lines;
		const int32 First = Query.Kind == FPG2StandingsQuery::EKind::Player ? OwnPlace : Query.First;
		for (int32 Index = First; Index < FMath::Min(First + Query.Count, Board.Num()); ++Index)
			Lines.Add(Board[Index]);
		OnAnswer(true, Lines);
	}
	virtual void AddScore(int32, int32 Points) override { AddedScore += Points; }
	virtual void SendStarChampionshipMessage(const FPG2StarChampionshipMessage& Message) override
	{
		Messages.Add(Message);
	}
};
