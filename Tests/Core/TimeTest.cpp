#include "Core/Clock.h"
#include "Support/Test.h"

TEST(DateTime, FormatsAndReadsDates)
{
	const FDateTime Date(2024, 2, 29, 13, 5, 9, 70);
	EXPECT_TEXT(Date.ToString(), TEXT("2024.02.29-13.05.09"));
	EXPECT_TEXT(Date.ToIso8601(), TEXT("2024-02-29T13:05:09.070Z"));
	EXPECT_TEXT(Date.ToHttpDate(), TEXT("Thu, 29 Feb 2024 13:05:09 GMT"));
	EXPECT_TEXT(Date.ToString(TEXT("%h%A %j 100%")), TEXT("01pm 060 100%"));

	FDateTime Read;
	EXPECT_TRUE(FDateTime::Parse(TEXT("2024.02.29-13.05.09"), Read));
	EXPECT_EQ(Read, FDateTime(2024, 2, 29, 13, 5, 9));
}

TEST(DateTime, ReadsIsoDatesWithTheirZones)
{
	const FDateTime Untouched(1999, 1, 1);
	const struct
	{
		const TCHAR* Text;
		FDateTime Expected;
	} Cases[] = {
		{TEXT("2024-02-29"), FDateTime(2024, 2, 29)},
		{TEXT("2024-02-29T23:30Z"), FDateTime(2024, 2, 29, 23, 30)},
		{TEXT("2024-02-29T23:30:15.5-02:00"), FDateTime(2024, 3, 1, 1, 30, 15, 500)},
		{TEXT("2024-02-29T23:30:15+0530"), FDateTime(2024, 2, 29, 18, 0, 15)},
		{TEXT("2023-02-29"), Untouched},
		{TEXT("2024-02-29T24:00:00"), Untouched},
		{TEXT("2024-02-29T23:30:15 soon"), Untouched},
		{TEXT("24-2-9"), Untouched},
		{TEXT(""), Untouched},
	};
	for (const auto& Case : Cases)
	{
		FDateTime Read = Untouched;
		EXPECT_EQ(FDateTime::ParseIso8601(Case.Text, Read), Case.Expected != Untouched) << FString(Case.Text).ToUtf8();
		EXPECT_EQ(Read, Case.Expected) << FString(Case.Text).ToUtf8();
	}
}

TEST(DateTime, CountsSecondsSince1970)
{
	EXPECT_EQ(FDateTime(1970, 1, 1).ToUnixTimestamp(), 0);
	EXPECT_EQ(FDateTime(2038, 1, 19, 3, 14, 8).ToUnixTimestamp(), 2147483648);
	EXPECT_EQ(FDateTime(1969, 12, 31, 23, 59, 59, 500).ToUnixTimestamp(), -1);
	EXPECT_EQ(FDateTime::FromUnixTimestamp(1709211909), FDateTime(2024, 2, 29, 13, 5, 9));
	EXPECT_EQ(FDateTime::FromUnixTimestamp(MAX_int64).GetYear(), 9999) << "Others may tell any time.";
	EXPECT_EQ(FDateTime(1970, 1, 1).GetDayOfWeek(), EDayOfWeek::Thursday);
}

TEST(Timespan, SplitsAndTotals)
{
	const FTimespan Span(1, 2, 3, 4);
	EXPECT_EQ(Span.GetHours(), 2);
	EXPECT_EQ(Span.GetTotalHours(), 26 + 184 / 3600.0);
	EXPECT_TEXT(Span.ToString(), TEXT("1.02:03:04.000"));
	EXPECT_TEXT((-Span).ToString(TEXT("%H:%m")), TEXT("-26:03"));
	EXPECT_EQ(FTimespan::FromDays(1e300), FTimespan::MaxValue());
}

TEST(Clock, PassesOnlyByAdvanceOnceStopped)
{
	const double Before = FPlatformTime::Seconds();
	FClock::Stop(FDateTime(2024, 3, 31));
	FClock::SetUtcOffset(FTimespan(2, 0, 0));
	const double Start = FPlatformTime::Seconds();
	FClock::Advance(FTimespan::FromSeconds(1.5));
	EXPECT_NEAR(FPlatformTime::Seconds() - Start, 1.5, 1e-6);
	EXPECT_EQ(FDateTime::Now(), FDateTime(2024, 3, 31, 2, 0, 1, 500));

	// A person who sets the date back doesn't turn back the frames.
	FClock::SetUtc(FDateTime(2020, 1, 1));
	EXPECT_EQ(FDateTime::UtcNow(), FDateTime(2020, 1, 1));
	FClock::Advance(FTimespan::FromDays(-1));
	EXPECT_EQ(FDateTime::UtcNow(), FDateTime(2019, 12, 31));
	EXPECT_NEAR(FPlatformTime::Seconds() - Start, 1.5, 1e-6);

	FClock::Restart();
	EXPECT_GE(FPlatformTime::Seconds(), Start + 1.5);
	EXPECT_GE(Start, Before);
	EXPECT_GT(FDateTime::UtcNow(), FDateTime(2024, 1, 1));
}
