#pragma once

#include "Core/Function.h"
#include "Core/String.h"

#include <compare>

/** Ticks are 100 nanoseconds. */
namespace ETimespan
{
inline constexpr int64 TicksPerMicrosecond = 10;
inline constexpr int64 TicksPerMillisecond = 10000;
inline constexpr int64 TicksPerSecond = 10000000;
inline constexpr int64 TicksPerMinute = 60 * TicksPerSecond;
inline constexpr int64 TicksPerHour = 60 * TicksPerMinute;
inline constexpr int64 TicksPerDay = 24 * TicksPerHour;
}

/** A length of time, which may be negative. */
struct FTimespan
{
	constexpr FTimespan() = default;
	constexpr explicit FTimespan(int64 InTicks) : Ticks(InTicks) {}
	constexpr FTimespan(int32 Hours, int32 Minutes, int32 Seconds) : FTimespan(0, Hours, Minutes, Seconds) {}
	constexpr FTimespan(int32 Days, int32 Hours, int32 Minutes, int32 Seconds, int32 Nanoseconds = 0)
		: Ticks(Days * ETimespan::TicksPerDay + Hours * ETimespan::TicksPerHour + Minutes * ETimespan::TicksPerMinute
			+ Seconds * ETimespan::TicksPerSecond + Nanoseconds / 100)
	{
	}

	static constexpr FTimespan Zero() { return {}; }
	static constexpr FTimespan MinValue() { return FTimespan(MIN_int64); }
	static constexpr FTimespan MaxValue() { return FTimespan(MAX_int64); }
	static FTimespan FromDays(double Days) { return FromTicks(Days, ETimespan::TicksPerDay); }
	static FTimespan FromHours(double Hours) { return FromTicks(Hours, ETimespan::TicksPerHour); }
	static FTimespan FromMinutes(double Minutes) { return FromTicks(Minutes, ETimespan::TicksPerMinute); }
	static FTimespan FromSeconds(double Seconds) { return FromTicks(Seconds, ETimespan::TicksPerSecond); }
	static FTimespan FromMilliseconds(double Milliseconds)
	{
		return FromTicks(Milliseconds, ETimespan::TicksPerMillisecond);
	}

	/** One part of the span, as a clock shows it. */
	constexpr int32 GetDays() const { return static_cast<int32>(Ticks / ETimespan::TicksPerDay); }
	constexpr int32 GetHours() const { return static_cast<int32>(Ticks / ETimespan::TicksPerHour % 24); }
	constexpr int32 GetMinutes() const { return static_cast<int32>(Ticks / ETimespan::TicksPerMinute % 60); }
	constexpr int32 GetSeconds() const { return static_cast<int32>(Ticks / ETimespan::TicksPerSecond % 60); }
	constexpr int32 GetFractionMilli() const
	{
		return static_cast<int32>(Ticks / ETimespan::TicksPerMillisecond % 1000);
	}

	/** The whole span in one unit. */
	constexpr int64 GetTicks() const { return Ticks; }
	constexpr double GetTotalDays() const { return static_cast<double>(Ticks) / ETimespan::TicksPerDay; }
	constexpr double GetTotalHours() const { return static_cast<double>(Ticks) / ETimespan::TicksPerHour; }
	constexpr double GetTotalMinutes() const { return static_cast<double>(Ticks) / ETimespan::TicksPerMinute; }
	constexpr double GetTotalSeconds() const { return static_cast<double>(Ticks) / ETimespan::TicksPerSecond; }
	constexpr double GetTotalMilliseconds() const
	{
		return static_cast<double>(Ticks) / ETimespan::TicksPerMillisecond;
	}

	constexpr bool IsZero() const { return Ticks == 0; }
	constexpr FTimespan GetDuration() const { return FTimespan(Ticks < 0 ? -Ticks : Ticks); }
	constexpr auto operator<=>(const FTimespan&) const = default;
	constexpr FTimespan operator+(FTimespan Other) const { return FTimespan(Ticks + Other.Ticks); }
	constexpr FTimespan operator-(FTimespan Other) const { return FTimespan(Ticks - Other.Ticks); }
	constexpr FTimespan operator-() const { return FTimespan(-Ticks); }
	FTimespan operator*(double Scale) const { return FromTicks(static_cast<double>(Ticks) * Scale, 1); }
	constexpr FTimespan& operator+=(FTimespan Other) { return *this = *this + Other; }
	constexpr FTimespan& operator-=(FTimespan Other) { return *this = *this - Other; }

	/** "1.02:03:04.005", without the days when there are none. */
	FString ToString() const;
	/** `%d` days, `%h` hours, `%m` minutes, `%s` seconds, `%f` milliseconds; `%D`, `%H`, `%M` and `%S` are whole
	 * totals. */
	FString ToString(const TCHAR* Format) const;

private:
	int64 Ticks = 0;

	static FTimespan FromTicks(double Count, int64 TicksPerUnit);
};

/** Replaces every `%` and the letter behind it by the part of that name. */
FString FillTimeFormat(const TCHAR* Format, TFunctionRef<FString(TCHAR)> Part);

inline uint32 GetTypeHash(FTimespan Span)
{
	return GetTypeHash(Span.GetTicks());
}
inline FString LexToString(FTimespan Span)
{
	return Span.ToString();
}
