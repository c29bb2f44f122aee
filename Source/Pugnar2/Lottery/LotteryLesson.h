#pragma once

#include "Core/CoreTypes.h"

/** How far the player is in learning what lottery cards are for. The profile keeps it. */
namespace LotteryLesson
{
enum EStep : int32
{
	NotStarted,
	Started,
	/** That card is on the house. */
	PickCard,
	TakePrize,
	GetMore,
	Finished
};
}
