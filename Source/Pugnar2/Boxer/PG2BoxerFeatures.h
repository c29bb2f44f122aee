#pragma once

#include "Core/CoreTypes.h"

class UPG2ControllerCareer;

/** What a boxer may do besides punches, as bits. The career opens them one by one. */
namespace PG2Features
{
inline constexpr int32 TwoFingerDrag = 0x1000;
inline constexpr int32 SuperFocus = 0x2000;
inline constexpr int32 SpecialMove = 0x4000;
inline constexpr int32 DodgeButton = 0x8000;
inline constexpr int32 BlockButton = 0x10000;
inline constexpr int32 ClinchButton = 0x20000;
inline constexpr int32 Parry = 0x40000;
inline constexpr int32 Haymaker = 0x80000;
inline constexpr int32 JumpLeft = 0x100000;
inline constexpr int32 JumpRight = 0x200000;
inline constexpr int32 JumpTowards = 0x400000;
inline constexpr int32 JumpAway = 0x800000;
inline constexpr int32 AllJumps = JumpLeft | JumpRight | JumpTowards | JumpAway;

/** What the first career hasn't opened yet, whichever one is played now. */
int32 FindLocked(const UPG2ControllerCareer& Career);
}
