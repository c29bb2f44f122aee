#pragma once

#include "CoreMinimal.h"

/** Where the player's profile keeps how far the lessons of the career's screens have come. */
namespace MapTutorial
{
/** An `EStep`. */
inline constexpr int32 StepValue = 4;
/** 1 for a player who came with an older career and needs no lesson. */
inline constexpr int32 KnowsCareerValue = 24;
inline constexpr int32 BoxingNightValue = 40;
inline constexpr int32 StageMenuValue = 41;
inline constexpr int32 PremiumStageValue = 42;

enum EStep : int32
{
	NotStarted,
	TapChapter,
	BeforeFirstStage,
	TapFirstStage,
	/** Greater ones belong to other screens. */
	Finished
};

/** What the trainer explains in the menu of a stage. */
enum EStageStep : int32
{
	HowStarsAreWon,
	WhatStarsOpen,
	TapLeftFight,
	TapMainFight,
	NextTown,
	/** They have just opened. */
	OnlineFights,
	/** The way there. */
	GameModes,
	StageStepsDone
};
}
