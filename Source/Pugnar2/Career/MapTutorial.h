#pragma once

#include "CoreMinimal.h"

/** How far the lessons of the career's screens have come. */
namespace MapTutorial
{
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
