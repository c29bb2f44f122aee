#pragma once

#include "Core/Map.h"
#include "Core/Name.h"
#include "Core/String.h"

/** What the player does when a provider asks something. */
enum class EScriptedAnswer : int32
{
	Cancel,
	Agree,
	/** The provider has trouble of its own. */
	Fail
};

/**
 * Stands in for the accounts that the player has on this device. There are none until "social.Open NETWORK PLAYER";
 * without a player, that network is gone again. "social.Agree NUMBER" is what the player answers from then on: 0 no,
 * 1 yes, 2 the network fails.
 */
namespace ScriptedAccounts
{
/** Empty without an account there. */
FString FindPlayer(const FName& Network);
void Open(const FName& Network, const FString& Player);
EScriptedAnswer GetAnswer();
void SetAnswer(EScriptedAnswer Answer);
}
