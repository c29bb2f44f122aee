#pragma once

#include "CoreMinimal.h"

class UPG2PlayerProfile;

/** All that a player would miss, as a text. */
namespace Earned
{
FString Read(UPG2PlayerProfile& Profile);
/** What the one has instead of the other, from where they part. */
FString TellDifference(const FString& Before, const FString& After);
}
