#pragma once

#include "Fight/PG2FightTypes.h"

#include <sys/types.h>

/**
 * The game in a program of its own, which is this one once more. It plays a play in real time and writes down how a
 * fight goes.
 */
class FGameProcess : FNoncopyable
{
public:
	/** What a fight looked like at a moment of the machine's clock, which all programs share. */
	struct FMoment
	{
		double Time = 0.0;
		int32 Phase = 0;
		int32 Round = 0;
		int32 Result = 0;
		int32 bClinch = 0;
		/** Shares of the whole, of both boxers. */
		float Health[2] = {};
		float Stamina[2] = {};
		int32 Knockdowns[2] = {};

		EFightState GetPhase() const { return static_cast<EFightState>(Phase); }
		EFightResult GetResult() const { return static_cast<EFightResult>(Result); }
		/** Numbers travel a few times a second, so they are never quite the same. */
		bool IsLike(const FMoment& Other) const;
	};

	/** A play below Tests/Play, and what is said to the game besides. */
	FGameProcess(const char* Play, const FString& Map, const TArray<FString>& Commands = {});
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
