#pragma once

#include "Core/Timespan.h"

enum class EDayOfWeek
{
	Monday,
	Tuesday,
	Wednesday,
	Thursday,
	Friday,
	Saturday,
	Sunday
};
enum class EMonthOfYear
{
	January = 1,
	February,
	March,
	April,
	May,
	June,
	July,
	August,
	September,
	October,
	November,
	December
};

/** A date with its time of day, in ticks of 100 nanoseconds since the first day of the year 1. */
struct FDateTime
{
	constexpr FDateTime() = default;
	constexpr explicit FDateTime(int64 InTicks) : Ticks(InTicks) {}
	FDateTime(
		int32 Year, int32 Month, int32 Day, int32 Hour = 0, int32 Minute = 0, int32 Second = 0, int32 Millisecond = 0);

	/** The clock's time, here and in Greenwich. */
	static FDateTime Now();
	static FDateTime UtcNow();
	static FDateTime Today() { return Now().GetDate(); }
	static constexpr FDateTime MinValue() { return {}; }
	static constexpr FDateTime MaxValue() { return FDateTime(3652059 * ETimespan::TicksPerDay - 1); }
	/** Seconds since 1970. What lies before the first or after the last date becomes that one. */
	static constexpr FDateTime FromUnixTimestamp(int64 Seconds)
	{
		return FDateTime(UnixEpochTicks
			+ FMath::Clamp(Seconds, MinValue().ToUnixTimestamp(), MaxValue().ToUnixTimestamp())
				* ETimespan::TicksPerSecond);
	}
	constexpr int64 ToUnixTimestamp() const { return FloorDivide(Ticks - UnixEpochTicks, ETimespan::TicksPerSecond); }

	constexpr int64 GetTicks() const { return Ticks; }
	void GetDate(int32& OutYear, int32& OutMonth, int32& OutDay) const;
	constexpr FDateTime GetDate() const { return FDateTime(Ticks - Ticks % ETimespan::TicksPerDay); }
	constexpr FTimespan GetTimeOfDay() const { return FTimespan(Ticks % ETimespan::TicksPerDay); }
	int32 GetYear() const;
	int32 GetMonth() const;
	EMonthOfYear GetMonthOfYear() const { return static_cast<EMonthOfYear>(GetMonth()); }
	int32 GetDay() const;
	constexpr EDayOfWeek GetDayOfWeek() const { return static_cast<EDayOfWeek>(Ticks / ETimespan::TicksPerDay % 7); }
	/** 1 to 366. */
	int32 GetDayOfYear() const;
	constexpr int32 GetHour() const { return GetTimeOfDay().GetHours(); }
	/** 1 to 12. */
	constexpr int32 GetHour12() const { return (GetHour() + 11) % 12 + 1; }
	constexpr bool IsMorning() const { return GetHour() < 12; }
	constexpr bool IsAfternoon() const { return !IsMorning(); }
	constexpr int32 GetMinute() const { return GetTimeOfDay().GetMinutes(); }
	constexpr int32 GetSecond() const { return GetTimeOfDay().GetSeconds(); }
	constexpr int32 GetMillisecond() const { return GetTimeOfDay().GetFractionMilli(); }

	constexpr auto operator<=>(const FDateTime&) const = default;
	constexpr FDateTime operator+(FTimespan Span) const { return FDateTime(Ticks + Span.GetTicks()); }
	constexpr FDateTime operator-(FTimespan Span) const { return FDateTime(Ticks - Span.GetTicks()); }
	constexpr FTimespan operator-(FDateTime Other) const { return FTimespan(Ticks - Other.Ticks); }
	constexpr FDateTime& operator+=(FTimespan Span) { return *this = *this + Span; }
	constexpr FDateTime& operator-=(FTimespan Span) { return *this = *this - Span; }

	static constexpr bool IsLeapYear(int32 Year) { return Year % 4 == 0 && (Year % 100 != 0 || Year % 400 == 0); }
	static constexpr int32 DaysInYear(int32 Year) { return IsLeapYear(Year) ? 366 : 365; }
	static int32 DaysInMonth(int32 Year, int32 Month);
	static bool Validate(
		int32 Year, int32 Month, int32 Day, int32 Hour = 0, int32 Minute = 0, int32 Second = 0, int32 Millisecond = 0);

	/** "2024.02.29-13.05.09". */
	FString ToString() const { return ToString(TEXT("%Y.%m.%d-%H.%M.%S")); }
	/** `%Y %y %m %d %j %H %h %M %S %s` (milliseconds), `%a` weekday, `%b` month, `%A` am or pm. */
	FString ToString(const TCHAR* Format) const;
	/** "2024-02-29T13:05:09.000Z". */
	FString ToIso8601() const { return ToString(TEXT("%Y-%m-%dT%H:%M:%S.%sZ")); }
	/** "Thu, 29 Feb 2024 13:05:09 GMT". */
	FString ToHttpDate() const { return ToString(TEXT("%a, %d %b %Y %H:%M:%S GMT")); }

	/** Reads what `ToString` writes. A text that isn't a date leaves the target untouched. */
	static bool Parse(const FString& Text, FDateTime& OutDateTime);
	/** Reads a date alone or with a time; a zone such as "+02:00" is taken off, so the result is UTC. */
	static bool ParseIso8601(const TCHAR* Text, FDateTime& OutDateTime);

private:
	static constexpr int64 UnixEpochTicks = 719162 * ETimespan::TicksPerDay;

	int64 Ticks = 0;

	static constexpr int64 FloorDivide(int64 Value, int64 Divisor) { return Value / Divisor - (Value % Divisor < 0); }
};

inline uint32 GetTypeHash(FDateTime Date)
{
	return GetTypeHash(Date.GetTicks());
}
inline FString LexToString(FDateTime Date)
{
	return Date.ToString();
}
