#pragma once

class UPG2GameInstance;

/** The players' meeting place outside the game. */
namespace DiscordLink
{
bool IsKnown(const UPG2GameInstance& GameInstance);
/** Opens its page, if the configuration knows one, and remembers that the player has been there. */
void Open(const UPG2GameInstance& GameInstance);
}
