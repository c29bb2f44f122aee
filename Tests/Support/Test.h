/*
 * Makes GoogleTest print texts, names, colours and vectors readably when an expectation fails; it
 * finds `PrintTo` by the type of the argument.
 */
#pragma once

#include "CoreMinimal.h"

#include <gtest/gtest.h>

inline void PrintTo(const FString& Text, std::ostream* Out)
{
	*Out << '"' << Text.ToUtf8() << '"';
}

/* Names and colours become text first, and so stand in quotes. */
inline void PrintTo(const FName& Name, std::ostream* Out)
{
	PrintTo(Name.ToString(), Out);
}

inline void PrintTo(const FColor& Color, std::ostream* Out)
{
	PrintTo(Color.ToHex(), Out);
}

inline void PrintTo(const FVector2D& V, std::ostream* Out)
{
	*Out << "(" << V.X << ", " << V.Y << ")";
}

/** Compares letter by letter, where `==` would ignore the case. */
#define EXPECT_TEXT(Actual, Expected) EXPECT_EQ(FString(Actual).ToUtf8(), FString(Expected).ToUtf8())
