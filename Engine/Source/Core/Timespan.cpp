#include "Core/Timespan.h"

#include "Core/Math.h"

namespace
{
FString Part(FTimespan Span, TCHAR Letter)
{
	switch (Letter)
	{
	case 'd':
		return FString::FromInt(Span.GetDays());
	case 'h':
		return FString::Printf(TEXT("%02d"), Span.GetHours());
	case 'm':
		return FString::Printf(TEXT("%02d"), Span.GetMinutes());
	case 's':
		return FString::Printf(TEXT("%02d"), Span.GetSeconds());
	case 'f':
		return FString::Printf(TEXT("%03d"), Span.GetFractionMilli());
	case 'D':
		return FString::FromInt(Span.GetTicks() / ETimespan::TicksPerDay);
	case 'H':
		return FString::FromInt(Span.GetTicks() / ETimespan::TicksPerHour);
	case 'M':
		return FString::FromInt(Span.GetTicks() / ETimespan::TicksPerMinute);
	case 'S':
		return FString::FromInt(Span.GetTicks() / ETimespan::TicksPerSecond);
	default:
		return FString::Chr(Letter);
	}
}
}

FString FillTimeFormat(const TCHAR* Format, TFunctionRef<FString(TCHAR)> Part)
{
	FString Result;
	for (; *Format; ++Format)
	{
		if (*Format == '%' && Format[1])
			Result += Part(*++Format);
		else
			Result += *Format;
	}
	return Result;
}

FTimespan FTimespan::FromTicks(double Count, int64 TicksPerUnit)
{
	const double Ticks = std::round(Count * static_cast<double>(TicksPerUnit));
	if (std::isnan(Ticks))
		return Zero();
	constexpr double Limit = 9223372036854775808.0;
	return Ticks >= Limit ? MaxValue() : Ticks <= -Limit ? MinValue() : FTimespan(static_cast<int64>(Ticks));
}

FString FTimespan::ToString() const
{
	return ToString(GetDays() == 0 ? TEXT("%h:%m:%s.%f") : TEXT("%d.%h:%m:%s.%f"));
}

FString FTimespan::ToString(const TCHAR* Format) const
{
	return (Ticks < 0 ? TEXT("-") : TEXT(""))
		+ FillTimeFormat(Format, [this](TCHAR Letter) { return Part(GetDuration(), Letter); });
}
