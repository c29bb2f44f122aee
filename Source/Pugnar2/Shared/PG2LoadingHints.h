#pragma once

#include "Core/Text.h"

/** The hints that the loading screen shows, by their numbers. */
namespace PG2LoadingHints
{
inline constexpr int32 ForBeginners[] = {1, 2, 3, 4, 5, 6, 8, 20, 21, 22, 24, 25, 29, 30, 31, 32, 33, 34, 39};

// clang-format off
inline constexpr int32 All[] = {
	1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17,
	20, 21, 22, 23, 24, 25, 26, 27, 28, 29, 30, 31, 32, 33, 34, 35, 36, 37,
	39, 40, 41, 42, 43, 44, 45,
	56, 57};
// clang-format on

inline FText Get(int32 Number)
{
	const FString Key = FString::Printf(TEXT("HINT_LOADING_SCREEN_%d"), Number);
	return FText::FromKey(TEXT("HINT_LOADING_SCREEN"), Key, Key);
}
}
