#include "Shared/PG2Utils.h"
#include "Shared/ServerTime.h"
#include "Shared/SettingFactor.h"
#include "Support/Test.h"

TEST(Utils, FormatsTimeSpans)
{
	const struct
	{
		float Seconds;
		bool bAlwaysShowSeconds;
		bool bNoUnitLetters;
		const TCHAR* Expected;
	} Cases[] = {
		{59.9f, true, false, TEXT("00H:00M:59S")},
		{3725.0f, false, false, TEXT("01H:02M:05S")},
		{3725.0f, false, true, TEXT("01:02:05")},
		{90061.0f, false, false, TEXT("1D:01H:01M")},
		{90061.0f, true, false, TEXT("1D:01H:01M:01S")},
		{86400.0f, false, true, TEXT("1:00:00")},
		{-5.0f, false, true, TEXT("00:00:00")},
	};
	for (const auto& Case : Cases)
		EXPECT_TEXT(PG2Utils::FormatTimeSpan(Case.bAlwaysShowSeconds, Case.bNoUnitLetters, TEXT(":"), Case.Seconds),
			Case.Expected);
}

TEST(Utils, ReadsDates)
{
	const struct
	{
		const TCHAR* Text;
		int64 Expected;
	} Cases[] = {
		{TEXT("25/12/2020 10:30"), 1608892200},
		{TEXT(" 25/12/2020"), 1608854400},
		{TEXT("25/12/2020 x:30"), 1608856200},
		{TEXT("25/12/2020 10"), 0},
		{TEXT("25/12"), 0},
		{TEXT("31/02/2021 24:00"), 1614816000},
		{TEXT("1/13/2020"), 0},
		{TEXT(""), 0},
	};
	for (const auto& Case : Cases)
		EXPECT_EQ(PG2Utils::ParseDateToUnixTime(Case.Text), Case.Expected) << FString(Case.Text).ToUtf8();
}

TEST(Utils, CountsToADayOfNextWeek)
{
	// A Wednesday, one hour after midnight.
	const int64 Wednesday = 1609286400 + 3600;
	EXPECT_EQ(PG2Utils::GetWeekDayFromUnixTime(Wednesday), 3);
	EXPECT_EQ(PG2Utils::GetSecondsToWeekDayNextWeek(Wednesday, 6), 4 * 86400 - 3600);  // Sunday
	EXPECT_EQ(PG2Utils::GetSecondsToWeekDayNextWeek(Wednesday, 5), 10 * 86400 - 3600); // Saturday
	EXPECT_EQ(PG2Utils::ToSundayBasedWeekDay(7), -1);
}

TEST(Utils, PicksByWeight)
{
	FMath::RandInit(7);
	int32 Picked[4] = {};
	for (int32 Try = 0; Try < 4000; ++Try)
		++Picked[PG2Utils::PickWeightedIndex({0.0f, 1.0f, 0.0f, 3.0f})];
	EXPECT_EQ(Picked[0] + Picked[2], 0);
	EXPECT_NEAR(Picked[3], 3000, 150);
	EXPECT_EQ(PG2Utils::PickWeightedIndex({}), 0);
}

TEST(Utils, TurnsTheShortWay)
{
	EXPECT_NEAR(PG2Utils::GetAngleBetween2D({0.0f, 1.0f}, {1.0f, 0.0f}), 90.0f, 0.001f);
	EXPECT_NEAR(PG2Utils::GetAngleBetween2D({-1.0f, 0.1f}, {-1.0f, -0.1f}), -11.4212f, 0.001f);
}

TEST(SettingFactor, LeavesNoCrumbs)
{
	EXPECT_EQ(SettingFactor::MultiplyAndRoundUp(100, 1.2f), 120);
	EXPECT_EQ(SettingFactor::MultiplyAndRoundUp(101, 1.2f), 122);
	EXPECT_EQ(SettingFactor::MultiplyAndRoundUp(-3, 0.5f), -1);
	EXPECT_EQ(SettingFactor::MultiplyAndCut(100, 1.05f), 105);
	EXPECT_EQ(SettingFactor::MultiplyAndCut(3, 1.5f), 4);
	EXPECT_EQ(SettingFactor::MultiplyAndCut(MAX_int32, 5000.0f), MAX_int32);
	EXPECT_EQ(SettingFactor::MultiplyAndRoundUp(-1, 1e30f), MIN_int32);
}

TEST(ServerTime, ACorrectedClockEndsNoWait)
{
	constexpr int64 Now = 1767614400, Hour = 3600;
	EXPECT_TRUE(ServerTime::IsAhead(Now + Hour, Hour, Now - 3));
	EXPECT_FALSE(ServerTime::IsAhead(Now + Hour, Hour, Now - Hour)) << "It was set by a wrong one.";
}
