#pragma once

#include "Core/String.h"

class UPG2PlayerProfile;

/** What both top bars say of the player. */
namespace TopBarTexts
{
/** "LEVEL 12", or that he can reach the next one in the gym. */
FString GetLevel(const UPG2PlayerProfile& Profile);
/** "2/3"; empty while it has no limits. */
FString GetCondition(UPG2PlayerProfile& Profile);
/** How long it has none; empty if nobody knows. */
FString GetUnlimitedTime(UPG2PlayerProfile& Profile);
}
