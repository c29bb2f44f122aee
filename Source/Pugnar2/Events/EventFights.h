#pragma once

#include "Career/PG2CareerSettings.h"
#include "Core/Function.h"

class UPG2GameInstance;

/** What the event modes have in common: who waits in the ring, and the way there. */
namespace EventFights
{
/** What follows the name in an opponent's entry. */
enum class EOpponentEntry
{
	/** The other three statistics come behind it. */
	Strength,
	AIProfile = 4,
	Param7,
	SpecialMove,
	SpecialMoveLevel,
	/** "20-3-11" are wins, losses and knockouts. */
	Record
};

/** An empty text stands for an element that the entry doesn't have. */
FEventOpponent MakeOpponent(
	const FString& Name, const UPG2GameInstance& Game, TFunctionRef<FString(EOpponentEntry Element)> ReadElement);

/**
 * The fight becomes the chosen one, and the panel before it is shown, maybe after some advice. False outside the menus,
 * where nothing happens.
 */
bool Open(const UPG2GameInstance& Game, const FCareerEventSettings& Fight, bool bMayAdvise = false);

/** Whether the fight that was chosen last is of this kind. */
bool IsChosen(const UPG2GameInstance& Game, ECareerEventType Type);
}
