#pragma once

#include "Core/String.h"
#include "Core/Vector.h"

class UObject;
enum class EActionType : uint8;

/** Small helpers that the whole game uses. */
namespace PG2Utils
{
/** "1D:02H:03M", or with seconds where there are no days or they are asked for. */
FString FormatTimeSpan(bool bAlwaysShowSeconds, bool bNoUnitLetters, const FString& Separator, float Seconds);
/** Reads "day/month/year" or "day/month/year hour:minute" as seconds since 1970. 0 for anything else. */
int64 ParseDateToUnixTime(const FString& Text);

/** The days of a week count from Sunday, 0, to Saturday, 6. */
int32 GetWeekDayFromUnixTime(int64 UnixTime);
/** From a day that counts from Monday, 0; -1 for anything that is no day. */
int32 ToSundayBasedWeekDay(int32 MondayBasedDay);
/** Until that day begins in the week after this one; a week begins on Sunday, the day counts from Monday. */
int32 GetSecondsToWeekDayNextWeek(int64 UnixTime, int32 MondayBasedDay);

TArray<FString> SplitString(const FString& Source, const TCHAR* Delimiter, bool bCullEmpty, bool bTrimElements);
/** "3, 5,8"; what is no number counts as 0. */
TArray<int32> SplitInts(const FString& Source);
/** Puts the separator behind the last number, too. */
FString JoinInts(const TArray<int32>& Values, const FString& Separator);
/** "GOLD" becomes "Gold". */
inline FString ToSentenceCase(const FString& Text)
{
	return Text.Left(1).ToUpper() + Text.RightChop(1).ToLower();
}

/** One that is likelier the more it weighs. 0 when nothing has any weight. */
int32 PickWeightedIndex(const TArray<float>& Weights);
/** From the second direction to the first, in degrees from -180 to 180. */
float GetAngleBetween2D(const FVector2D& A, const FVector2D& B);

/** Goes there by at most so much. */
FVector2D StepTowards(const FVector2D& Current, const FVector2D& Target, float Step);

inline bool HasBitFlag(int32 Mask, int32 Bits)
{
	return (Mask & Bits) == Bits;
}
inline void SetBitFlags(int32& Mask, bool bSet, int32 Bits)
{
	Mask = bSet ? Mask | Bits : Mask & ~Bits;
}
inline void SetAllBitFlags(int32& Mask, bool bSet)
{
	Mask = bSet ? -1 : 0;
}
/** Punches and the special move have a bit each; everything else is always allowed. */
bool IsActionAllowed(int32 FeatureMask, EActionType Action);

/** Two letters, or "?" when the device doesn't say where it is. */
FString GetDeviceCountryCode();
/** What the server and the configuration call this platform. */
inline FString GetPlatformName()
{
	return TEXT("iOS");
}

/** May a player not be called so? Asks the configuration how strict to be, if there is any. */
bool IsProfane(const FString& Name, const UObject* WorldContext);
}
