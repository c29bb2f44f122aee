#include "Core/DateTime.h"

#include "Core/Clock.h"

#include <chrono>

namespace
{
constexpr const TCHAR* MonthNames[] = {TEXT("Jan"), TEXT("Feb"), TEXT("Mar"), TEXT("Apr"), TEXT("May"), TEXT("Jun"),
	TEXT("Jul"), TEXT("Aug"), TEXT("Sep"), TEXT("Oct"), TEXT("Nov"), TEXT("Dec")};
constexpr const TCHAR* DayNames[] = {
	TEXT("Mon"), TEXT("Tue"), TEXT("Wed"), TEXT("Thu"), TEXT("Fri"), TEXT("Sat"), TEXT("Sun")};

/** Days from the first day of the year 1 to 1970. */
constexpr int64 DaysTo1970 = 719162;

std::chrono::year_month_day CivilDate(FDateTime Date)
{
	return std::chrono::sys_days(std::chrono::days(Date.GetTicks() / ETimespan::TicksPerDay - DaysTo1970));
}

/** Takes whole numbers and marks off the front of a text. */
struct FDateReader
{
	const TCHAR* Place;

	/** Exactly so many digits. */
	bool Number(int32 Digits, int32& OutNumber)
	{
		OutNumber = 0;
		for (; Digits > 0 && FChar::IsDigit(*Place); --Digits, ++Place)
			OutNumber = OutNumber * 10 + (*Place - '0');
		return Digits == 0;
	}
	bool Mark(TCHAR Wanted)
	{
		if (*Place != Wanted)
			return false;
		++Place;
		return true;
	}
	/** The digits behind a decimal point, as thousandths. */
	int32 Thousandths()
	{
		int32 Result = 0;
		for (int32 Weight = 100; FChar::IsDigit(*Place); ++Place, Weight /= 10)
			Result += (*Place - '0') * Weight;
		return Result;
	}
	bool AtEnd() const { return !*Place; }
};

FString Part(FDateTime Date, TCHAR Letter)
{
	switch (Letter)
	{
	case 'a':
		return DayNames[static_cast<int32>(Date.GetDayOfWeek())];
	case 'A':
		return Date.IsMorning() ? TEXT("am") : TEXT("pm");
	case 'b':
		return MonthNames[Date.GetMonth() - 1];
	case 'Y':
		return FString::Printf(TEXT("%04d"), Date.GetYear());
	case 'y':
		return FString::Printf(TEXT("%02d"), Date.GetYear() % 100);
	case 'm':
		return FString::Printf(TEXT("%02d"), Date.GetMonth());
	case 'd':
		return FString::Printf(TEXT("%02d"), Date.GetDay());
	case 'j':
		return FString::Printf(TEXT("%03d"), Date.GetDayOfYear());
	case 'H':
		return FString::Printf(TEXT("%02d"), Date.GetHour());
	case 'h':
		return FString::Printf(TEXT("%02d"), Date.GetHour12());
	case 'M':
		return FString::Printf(TEXT("%02d"), Date.GetMinute());
	case 'S':
		return FString::Printf(TEXT("%02d"), Date.GetSecond());
	case 's':
		return FString::Printf(TEXT("%03d"), Date.GetMillisecond());
	default:
		return FString::Chr(Letter);
	}
}

bool ReadZone(FDateReader& Reader, FTimespan& OutZone)
{
	if (Reader.AtEnd() || Reader.Mark('Z') || Reader.Mark('z'))
		return Reader.AtEnd();
	const int32 Sign = Reader.Mark('+') ? 1 : Reader.Mark('-') ? -1 : 0;
	int32 Hours, Minutes = 0;
	if (Sign == 0 || !Reader.Number(2, Hours))
		return false;
	Reader.Mark(':');
	if (!Reader.AtEnd() && !Reader.Number(2, Minutes))
		return false;
	OutZone = FTimespan(Sign * Hours, Sign * Minutes, 0);
	return Reader.AtEnd();
}
}

FDateTime::FDateTime(int32 Year, int32 Month, int32 Day, int32 Hour, int32 Minute, int32 Second, int32 Millisecond)
{
	if (!ensure(Validate(Year, Month, Day, Hour, Minute, Second, Millisecond)))
		return;
	using namespace std::chrono;
	const sys_days Date = year(Year) / month(static_cast<uint32>(Month)) / day(static_cast<uint32>(Day));
	Ticks = (Date.time_since_epoch().count() + DaysTo1970) * ETimespan::TicksPerDay
		+ FTimespan(Hour, Minute, Second).GetTicks() + Millisecond * ETimespan::TicksPerMillisecond;
}

FDateTime FDateTime::Now()
{
	return UtcNow() + FClock::GetUtcOffset();
}

FDateTime FDateTime::UtcNow()
{
	return FClock::GetUtc();
}

void FDateTime::GetDate(int32& OutYear, int32& OutMonth, int32& OutDay) const
{
	const std::chrono::year_month_day Date = CivilDate(*this);
	OutYear = static_cast<int32>(Date.year());
	OutMonth = static_cast<int32>(static_cast<uint32>(Date.month()));
	OutDay = static_cast<int32>(static_cast<uint32>(Date.day()));
}

int32 FDateTime::GetYear() const
{
	return static_cast<int32>(CivilDate(*this).year());
}

int32 FDateTime::GetMonth() const
{
	return static_cast<int32>(static_cast<uint32>(CivilDate(*this).month()));
}

int32 FDateTime::GetDay() const
{
	return static_cast<int32>(static_cast<uint32>(CivilDate(*this).day()));
}

int32 FDateTime::GetDayOfYear() const
{
	return (GetDate() - FDateTime(GetYear(), 1, 1)).GetDays() + 1;
}

int32 FDateTime::DaysInMonth(int32 Year, int32 Month)
{
	constexpr int32 Days[] = {31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
	check(Month >= 1 && Month <= 12);
	return Month == 2 && IsLeapYear(Year) ? 29 : Days[Month - 1];
}

bool FDateTime::Validate(int32 Year, int32 Month, int32 Day, int32 Hour, int32 Minute, int32 Second, int32 Millisecond)
{
	return Year >= 1 && Year <= 9999 && Month >= 1 && Month <= 12 && Day >= 1 && Day <= DaysInMonth(Year, Month)
		&& Hour >= 0 && Hour < 24 && Minute >= 0 && Minute < 60 && Second >= 0 && Second < 60 && Millisecond >= 0
		&& Millisecond < 1000;
}

FString FDateTime::ToString(const TCHAR* Format) const
{
	return FillTimeFormat(Format, [this](TCHAR Letter) { return Part(*this, Letter); });
}

bool FDateTime::Parse(const FString& Text, FDateTime& OutDateTime)
{
	FDateReader Reader{*Text};
	int32 Year, Month, Day, Hour, Minute, Second;
	if (!Reader.Number(4, Year) || !Reader.Mark('.') || !Reader.Number(2, Month) || !Reader.Mark('.')
		|| !Reader.Number(2, Day) || !Reader.Mark('-') || !Reader.Number(2, Hour) || !Reader.Mark('.')
		|| !Reader.Number(2, Minute) || !Reader.Mark('.') || !Reader.Number(2, Second))
		return false;
	const int32 Millisecond = Reader.Mark('.') ? Reader.Thousandths() : 0;
	if (!Reader.AtEnd() || !Validate(Year, Month, Day, Hour, Minute, Second, Millisecond))
		return false;
	OutDateTime = FDateTime(Year, Month, Day, Hour, Minute, Second, Millisecond);
	return true;
}

bool FDateTime::ParseIso8601(const TCHAR* Text, FDateTime& OutDateTime)
{
	FDateReader Reader{Text};
	int32 Year, Month, Day, Hour = 0, Minute = 0, Second = 0, Millisecond = 0;
	FTimespan Zone;
	if (!Reader.Number(4, Year) || !Reader.Mark('-') || !Reader.Number(2, Month) || !Reader.Mark('-')
		|| !Reader.Number(2, Day))
		return false;
	if (Reader.Mark('T') || Reader.Mark(' '))
	{
		if (!Reader.Number(2, Hour) || !Reader.Mark(':') || !Reader.Number(2, Minute))
			return false;
		if (Reader.Mark(':') && !Reader.Number(2, Second))
			return false;
		if (Reader.Mark('.') || Reader.Mark(','))
			Millisecond = Reader.Thousandths();
		if (!ReadZone(Reader, Zone))
			return false;
	}
	if (!Reader.AtEnd() || !Validate(Year, Month, Day, Hour, Minute, Second, Millisecond))
		return false;
	OutDateTime = FDateTime(Year, Month, Day, Hour, Minute, Second, Millisecond) - Zone;
	return true;
}
