#pragma once

class UPG2GameInstance;

/** The players' meeting place outside the game. */
namespace DiscordLink
{
bool IsKnown(const UPG2GameInstance& GameInstance);
/**
 * Opens its page, if the configuration knows one, and remembers that the player has been there. Statistics want to know
 * where he found it.
 */
void Open(const UPG2GameInstance& GameInstance, const TCHAR* Where);
}
