#pragma once

#include "Core/String.h"

class UPG2PlayerProfile;

/** What both top bars say of the player. */
namespace TopBarTexts
{
/** "LEVEL 12", or that he can reach the next one in the gym. */
FString GetLevel(const UPG2PlayerProfile& Profile);
/** "2/3". While it has no limits, the time for which that lasts; empty if nobody knows. */
FString GetCondition(const UPG2PlayerProfile& Profile);
}
