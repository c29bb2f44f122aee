#pragma once

#include "Core/Function.h"
#include "Core/Optional.h"
#include "Core/Vector.h"
#include "Platform/GraphicsCard.h"

/** What the program was asked for. */
struct FHostOptions
{
	static constexpr const char* Usage =
		"./play [OPTIONS]\n"
		"\n"
		"  --size 1280x960          the size of the window\n"
		"  --saved DIR              another place for what is saved\n"
		"  --map NAME               begins in this level, or in the fight of another machine if NAME is its address\n"
		"  --painter processor      the graphics card leaves the levels to the processor; card is the opposite\n"
		"  --headless --play FILE   no window: the game plays FILE by itself\n"
		"  --shots DIR              where a play leaves its pictures\n"
		"  --seed N                 other luck\n"
		"  --step SECONDS           other frames\n"
		"  --help                   this text\n";

	bool bHelp = false;
	bool bHeadless = false;
	/** Steps that the program plays by itself; empty for a person at the screen. */
	FString Play;
	/** Where pictures go. */
	FString Shots = TEXT(".");
	/** What the player saved; empty for the usual place. */
	FString Saved;
	TOptional<int32> Seed;
	/** Seconds of every frame; 0 for as long as it really took. */
	TOptional<float> Step;
	FIntPoint Size{1280, 960};
	EPainter Painter = EPainter::Best;
	/** The level to begin with; empty for the start map. */
	FString Map;
	/** Others take part who live in our time, such as a server. Plays wait longer for what may come from them. */
	bool bInCompany = false;
	/** For programs that decide as they go: what a play does after its last line. It is over when there is nothing. */
	TFunction<TArray<FString>()> GoOn;

	/** Fills the options. What it returns is the complaint; empty when all is well. */
	FString Read(const TArray<FString>& Arguments);

private:
	FString ReadValue(const FString& Name, const FString& Value);
};
