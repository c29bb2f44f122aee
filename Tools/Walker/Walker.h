#pragma once

#include "Sight.h"

#include <fstream>
#include <map>
#include <random>
#include <set>

enum class ECurrencyType : uint8;

/**
 * Plays as somebody who wants to have touched everything: it looks at the screen, judges what its last deed has
 * changed, and writes the next lines of its play. So whatever it finds can be played again.
 */
class FWalker : FNoncopyable
{
public:
	/** The folder has the play so far, and gets the notes. */
	FWalker(const FString& Folder, int32 Seed, int32 Steps, bool bInCompany);
	~FWalker();

	/** The next lines; nothing when it has walked enough. */
	TArray<FString> GoOn();
	/** The game has been closed and opened: the player has neither less nor more. */
	TArray<FString> LookAgain();

private:
	std::ofstream Play, Notes;
	std::mt19937 Luck;
	int32 StepsLeft;
	/** There is a server with other players. */
	const bool bHasCompany;
	FSight Before;
	int32 CoinsBefore = 0, DiamondsBefore = 0;
	/** All that the player would miss. */
	FString Has;
	/** What it has tapped since the last look, or Escape; empty for any other deed. */
	FString Tapped;
	int32 Unanswered = 0;
	/** Since he wanted to go home; 0 for somebody who doesn't. */
	int32 StepsHome = 0;
	std::map<std::string, int32> Taps;
	std::set<std::string> OddWords;

	int32 Roll(int32 Sides) { return static_cast<int32>(Luck() % static_cast<uint32>(Sides)); }
	void Judge(const FSight& Now);
	/** Texts that show their key, and times below zero. */
	void JudgeWords(const FSight& Now);
	void JudgeMoney(const FSight& Now, ECurrencyType Currency, int32& Known);
	void Note(const FString& Text);
	TArray<FString> Choose(const FSight& Now);
	TArray<FString> GoHome(const FSight& Now);
	TArray<FString> Box();
	TArray<FString> TapSomething(const FSight& Now);
};
