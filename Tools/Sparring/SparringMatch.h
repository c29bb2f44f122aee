#pragma once

#include "StyleWatch.h"

struct FEventOpponent;
struct FWayToBox;
class UPG2GameInstance;

/** How a fight went, as far as a table needs it. */
struct FSparringResult
{
	/** 1 for a win, 0.5 for a draw. */
	float Won = 0.0f;
	bool bKnockedOut = false;
	bool bWasKnockedOut = false;
	/** In a round. */
	float OpponentPunches = 0.0f;
	float OpponentHits = 0.0f;
	float OwnPunches = 0.0f;
	float OwnHits = 0.0f;
	/** The opponent's. */
	FStyleWatch Style;
};

/** The game without a window, in which one fight follows the other. */
class FSparringHall : FNoncopyable
{
public:
	FSparringHall();
	~FSparringHall();

	/** Of the player's boxer, by EFighterStat. */
	TArray<int32> Stats;
	/** Seconds of a frame. */
	float Step = 1.0f / 30.0f;

	/** A stage's fight, with all that the career has for it; the opponent counts from 0. */
	const FEventOpponent* FindOpponent(int32 Chapter, int32 Stage, int32 Tier, int32 Opponent) const;
	FSparringResult Box(int32 Chapter, int32 Stage, int32 Tier, int32 Opponent, const FWayToBox& Way, int32 Seed);
	int32 GetStageCount(int32 Chapter) const;
	/** From now on all opponents box like this. */
	void TeachStyle(const FString& Style);

private:
	UPG2GameInstance* Game = nullptr;
	FString Saved;

	void WinStagesBefore(int32 Chapter, int32 Stage);
	void InviteOpponent(int32 Chapter, int32 Stage, int32 Tier, int32 Opponent);
	void Tick(float Seconds);
	void Judge(FSparringResult& Result) const;
};
