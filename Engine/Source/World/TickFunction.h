#pragma once

#include "Core/CoreTypes.h"

/** The steps of a frame, in their order. Within one, actors tick in the order in which they came, each before its
 * components. */
enum ETickingGroup : uint8
{
	TG_Input,
	TG_PrePhysics,
	TG_Movement,
	TG_Animation,
	/** For what follows the others, such as cameras. */
	TG_PostUpdateWork,
	TG_HUD,

	TG_Count
};

/** Whether and when an actor or component ticks. */
struct FTickFunction
{
	bool bCanEverTick = false;
	bool bTickEvenWhenPaused = false;
	ETickingGroup TickGroup = TG_PrePhysics;

	void SetTickFunctionEnable(bool bInEnabled) { bEnabled = bInEnabled; }
	bool IsTickFunctionEnabled() const { return bCanEverTick && bEnabled; }

	bool RunsIn(ETickingGroup Group, bool bPaused) const
	{
		return IsTickFunctionEnabled() && TickGroup == Group && (bTickEvenWhenPaused || !bPaused);
	}

private:
	bool bEnabled = true;
};
