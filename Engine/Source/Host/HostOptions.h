#pragma once

#include "Core/Optional.h"
#include "Core/Vector.h"
#include "Scene/PainterChoice.h"

/** What the program was asked for. */
struct FHostOptions
{
	static constexpr const char* Usage =
		"./play [--headless] [--play FILE] [--shots DIR] [--saved DIR] [--seed N] [--step SECONDS] "
		"[--size WxH] [--map NAME] [--painter card|processor]";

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
	/** Who draws levels. */
	EScenePainter Painter = EScenePainter::Best;
	/** The level to begin with; empty for the start map. */
	FString Map;

	/** Fills the options. What it returns is the complaint; empty when all is well. */
	FString Read(const TArray<FString>& Arguments);

private:
	FString ReadValue(const FString& Name, const FString& Value);
};
