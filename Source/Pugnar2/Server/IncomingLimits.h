#pragma once

#include "CoreMinimal.h"

/**
 * What the game takes from its server and from other players. Everything is measured where it is read, so that nobody
 * has to ask again.
 */
namespace IncomingLimits
{
/** Of one message, unpacked. */
constexpr int32 MessageBytes = 1 << 20;
/** Messages that wait for their frame, and the seconds that a frame may spend on them. */
constexpr int32 WaitingMessages = 1000;
constexpr double FrameSeconds = 0.01;
/** Of a profile, unpacked. A real one takes 36 KB. */
constexpr int32 ProfileBytes = 512 << 10;
/** Nobody trains as much. */
constexpr int32 FighterStat = 100000;
constexpr int32 FighterNameLetters = 15;
/** People have longer names elsewhere. */
constexpr int32 AccountNameLetters = 30;

/** Without markup, without what nobody can see, and no longer than that. */
FString CleanName(const FString& Name, int32 MostLetters);
}
