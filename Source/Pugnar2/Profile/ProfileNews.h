#pragma once

#include "CoreMinimal.h"

class UPG2PlayerProfile;

/**
 * Tells which of a player's two profiles was built on the other one, whatever the clocks say.
 *
 * A profile notes the number of the latest news of each device that went into it. So one that knows all numbers of
 * another one holds all that the player had there. Older versions of the game keep these notes as they find them.
 */
namespace ProfileNews
{
/** The notes, which outlive whatever else becomes of a profile. */
inline const TCHAR* const RecordName = TEXT("News");

enum class EDifference : uint8
{
	None,
	/** Only this one has something that the player would miss in the other. */
	Here,
	There,
	Both,
	/** Both, but only what was paid for is new in this one, or in the other. It can be given again. */
	PaidHere,
	PaidThere
};

/** Before the profile goes to the server. */
void Note(UPG2PlayerProfile& Profile);
/** Gives what was paid for. As long as nothing else is new, the player doesn't have to choose because of it. */
void Deliver(UPG2PlayerProfile& Profile, TFunctionRef<void()> Give);
EDifference Compare(UPG2PlayerProfile& Here, UPG2PlayerProfile& OnServer);
/** Whichever of the two stays, it was chosen over the other. True for equal ones. */
bool Settle(UPG2PlayerProfile& Here, UPG2PlayerProfile& OnServer);
/** Whether other devices have ever had a part in it. */
bool IsShared(UPG2PlayerProfile& Profile);
}
