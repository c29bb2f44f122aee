#pragma once

#include "Fight/PG2FightTypes.h"

#include <sys/types.h>

/** What two programs beat the time through. */
struct FFrameLine : FNoncopyable
{
	int Ends[2];

	FFrameLine();
	/** Each program has its end; whoever kept another one would hide that it is gone. */
	void Close() const;
};

/**
 * The game in a program of its own, which is this one once more. It plays a play and writes down how a fight goes.
 * Two of them pass each frame together, so a match takes the same course on a busy machine, only later.
 */
class FGameProcess : FNoncopyable
{
public:
	/** What is written down of a fight. */
	enum EValue : uint8
	{
		Phase,
		Round,
		Result,
		Clinch,
		/** Shares of the whole. */
		Health1,
		Stamina1,
		Knockdowns1,
		Combo1,
		Boosts1,
		Health2,
		Stamina2,
		Knockdowns2,
		Combo2,
		Boosts2,
		ValueCount
	};

	/** What a fight looked like, that many seconds after both have begun. */
	struct FMoment
	{
		double Time = 0.0;
		float Values[ValueCount] = {};

		EFightState GetPhase() const { return static_cast<EFightState>(Values[Phase]); }
		EFightResult GetResult() const { return static_cast<EFightResult>(Values[Result]); }
	};

	/** A play below Tests/Play, its end of the line between the two, and what is said to the game besides. */
	FGameProcess(const char* Play, const FString& Map, int LineEnd, const TArray<FString>& Commands = {});
	~FGameProcess();

	/** The exit status, or -1 when it took too long. */
	int32 Wait(double Seconds);
	void Kill();
	TArray<FMoment> ReadMoments() const;

	/** What this program does when it is started as a game; the usual tests don't run then. */
	static bool IsGame(int32 Count, char** Arguments);
	static int32 Run(int32 Count, char** Arguments);

private:
	std::string Folder;
	pid_t Process = -1;
};
