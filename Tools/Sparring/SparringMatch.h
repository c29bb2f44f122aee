#pragma once

#include "StyleWatch.h"

struct FCareerEventSettings;
struct FEventOpponent;
struct FSparringOptions;
struct FWayToBox;
class UPG2GameInstance;

/** A fight of the career; each number counts from 0. */
struct FSparringFight
{
	int32 Chapter = 0;
	int32 Stage = 0;
	/** The fights before the main one, the main one, and those after it. */
	int32 Tier = 0;
	int32 Opponent = 0;
	/** On the map that opens behind the last chapter. */
	bool bNight = false;
};

/** What a boxer does in a round. */
struct FCornerReport
{
	float Punches = 0.0f;
	float Hits = 0.0f;
	/** Those that no guard has stopped. */
	float CleanHits = 0.0f;
	/** Perfect dodges and parries, which the jury likes. */
	float Saves = 0.0f;
	float Damage = 0.0f;
	float FocusPunches = 0.0f;
	float SpecialMoves = 0.0f;
	/** The jury's. */
	float Points = 0.0f;

	/** For sums and means of several rounds or fights. */
	void Add(const FCornerReport& Other, float Share = 1.0f);
};

/** How a fight went, as far as a table needs it. */
struct FSparringResult
{
	/** 1 for a win, 0.5 for a draw. */
	float Won = 0.0f;
	bool bKnockedOut = false;
	bool bWasKnockedOut = false;
	FCornerReport Own;
	FCornerReport Opponent;
	float Seconds = 0.0f;
	/** The opponent's. */
	FStyleWatch Style;

	/** Sums of several fights. */
	void Add(const FSparringResult& Other);
};

/** The game without a window, in which one fight follows the other. */
class FSparringHall : FNoncopyable
{
public:
	explicit FSparringHall(const FSparringOptions& Options);
	/** What the game has saved goes. */
	void CleanUp();

	/** Who boxes. */
	void SetUp(const FSparringOptions& Options);

	/** Seconds of a frame. */
	float Step = 1.0f / 30.0f;

	/** With all that the career has for him; null when there is no such fight. */
	const FEventOpponent* FindOpponent(const FSparringFight& Place);
	int32 GetPlayerStats(const FSparringFight& Place) const;
	int32 GetMoveLevel(const FSparringFight& Place) const;
	FSparringResult Box(const FSparringFight& Place, const FWayToBox& Way, int32 Seed);
	/** With what he really has; the fight pays him, and changes the game. The next of its tier is his opponent. */
	FSparringResult BoxForReal(const FSparringFight& Place, const FWayToBox& Way, int32 Seed);
	UPG2GameInstance& GetGame() const { return *Game; }
	/** Each fight tells the game how strong the next opponent should be. */
	void ForgetAdaptation();

private:
	int32 Stats = 0;
	int32 Trained = 100;
	int32 SpecialMoveLevel = 0;
	int32 SkillScore = 600;
	UPG2GameInstance* Game = nullptr;
	FString Saved;

	void ReadTables(const FString& Folder);
	/** From now on all opponents box like this. */
	void TeachStyle(const FString& Style);
	void WinStagesBefore(const FSparringFight& Place);
	FCareerEventSettings& OpenStage(const FSparringFight& Place);
	void InviteOpponent(const FSparringFight& Place);
	void PrepareFighter(const FSparringFight& Place);
	FSparringResult Fight(const FWayToBox& Way, int32 Seed);
	void Tick(float Seconds);
	void Judge(FSparringResult& Result) const;
};
