#include "Career/PG2ControllerCareer.h"
#include "Fight/PG2FightTypes.h"
#include "Support/GameProcess.h"
#include "Support/LocalPort.h"

#include <gtest/gtest.h>

#include <thread>

namespace
{
constexpr double Patience = 900.0;
using FMoment = FGameProcess::FMoment;

/** Two programs that fight each other, with a play each. */
struct FMatch
{
	const uint16 Port = FLocalPort::FindFree();
	FGameProcess Host;
	FGameProcess Guest;

	explicit FMatch(const char* HostPlay, const TArray<FString>& Line = {}, const char* GuestPlay = "Live/Guest.play")
		: Host(HostPlay, FString::Printf(TEXT("Level04GymLow__p?Listen?Port=%d"), Port), Line),
		  Guest(GuestPlay, FString::Printf(TEXT("127.0.0.1:%d"), Port), Line)
	{
	}

	/** False when the guest doesn't see that phase before the time is over. */
	bool WaitFor(EFightState Phase, double Seconds = 300.0) const
	{
		for (; Seconds > 0.0; Seconds -= 0.2, std::this_thread::sleep_for(std::chrono::milliseconds(200)))
		{
			const TArray<FMoment> Moments = Guest.ReadMoments();
			if (!Moments.IsEmpty() && Moments.Last().GetPhase() == Phase)
				return true;
		}
		return false;
	}
};

/** What one of them has won, the other has lost. */
EFightResult GetOtherSide(EFightResult Result)
{
	switch (Result)
	{
	case EFightResult::EFR_Win:
		return EFightResult::EFR_Lose;
	case EFightResult::EFR_Lose:
		return EFightResult::EFR_Win;
	case EFightResult::EFR_WinByKD:
		return EFightResult::EFR_LoseByKD;
	case EFightResult::EFR_LoseByKD:
		return EFightResult::EFR_WinByKD;
	default:
		return Result;
	}
}

EFightResult GetResult(const FGameProcess& Process)
{
	const TArray<FMoment> Moments = Process.ReadMoments();
	return Moments.IsEmpty() ? EFightResult::EFR_None : Moments.Last().GetResult();
}

/** A busy machine lets a program wait, which says nothing of the line. */
double GetLongestFrame(const TArray<FMoment>& Moments)
{
	double Longest = 0.0;
	for (int32 Index = 1; Index < Moments.Num(); ++Index)
		Longest = FMath::Max(Longest, Moments[Index].Time - Moments[Index - 1].Time);
	return Longest;
}

/** Whether the host has seen it between that moment of his and this one. */
bool HasDecided(const TArray<FMoment>& Decided, int32 First, const FMoment& Shown, int32 Value)
{
	// Numbers travel a few times a second, so they are never quite the same.
	constexpr float Tolerance = 0.02f;
	float Least = Decided[First].Values[Value], Most = Least;
	// What the host tells in a frame, it writes down in the next one.
	for (int32 Index = First + 1; Index < Decided.Num() && Decided[Index - 1].Time <= Shown.Time; ++Index)
	{
		Least = FMath::Min(Least, Decided[Index].Values[Value]);
		Most = FMath::Max(Most, Decided[Index].Values[Value]);
	}
	return Shown.Values[Value] >= Least - Tolerance && Shown.Values[Value] <= Most + Tolerance;
}

/** What the guest sees is what the host has seen not long before. */
void ExpectSameCourse(const TArray<FMoment>& Decided, const TArray<FMoment>& Shown, double Lag)
{
	Lag += GetLongestFrame(Decided);
	int32 First = 0;
	TArray<double> Wrong[FGameProcess::ValueCount];
	double LastFrame = Shown[0].Time;
	for (const FMoment& Moment : Shown)
	{
		// Afterwards each machine is on its own.
		if (Moment.GetPhase() == EFightState::FS_Summary)
			break;
		const double Oldest = std::exchange(LastFrame, Moment.Time) - Lag;
		while (First + 1 < Decided.Num() && Decided[First + 1].Time < Oldest)
			++First;
		for (int32 Value = 0; Value < FGameProcess::ValueCount; ++Value)
		{
			if (Value != FGameProcess::Result && !HasDecided(Decided, First, Moment, Value))
				Wrong[Value].Add(Moment.Time - Shown[0].Time);
		}
	}
	for (int32 Value = 0; Value < FGameProcess::ValueCount; ++Value)
		EXPECT_TRUE(Wrong[Value].IsEmpty()) << "Value " << Value << " in " << Wrong[Value].Num() << " of "
											<< Shown.Num() << " moments, first after " << Wrong[Value][0] << " seconds";
}

void ExpectSameFight(const FMatch& Match, double Lag)
{
	const TArray<FMoment> Decided = Match.Host.ReadMoments();
	const TArray<FMoment> Shown = Match.Guest.ReadMoments();
	ASSERT_FALSE(Decided.IsEmpty() || Shown.IsEmpty());
	ExpectSameCourse(Decided, Shown, Lag);

	const FMoment& End = Decided.Last();
	EXPECT_EQ(End.GetPhase(), EFightState::FS_Summary);
	EXPECT_EQ(Shown.Last().GetPhase(), EFightState::FS_Summary);
	EXPECT_NE(End.GetResult(), EFightResult::EFR_None);
	EXPECT_EQ(Shown.Last().GetResult(), GetOtherSide(End.GetResult()));
	// The guest went down, and his own taps helped him up.
	EXPECT_EQ(End.Values[FGameProcess::Round], 1);
	EXPECT_GE(End.Values[FGameProcess::Knockdowns2], 1);
	EXPECT_TRUE(
		Shown.ContainsByPredicate([](const FMoment& Moment) { return Moment.Values[FGameProcess::Clinch] > 0.0f; }));
}

/** Another process may have been dealt that test. */
bool WillRun(const std::string& Test)
{
	const testing::UnitTest& All = *testing::UnitTest::GetInstance();
	for (int Suite = 0; Suite < All.total_test_suite_count(); ++Suite)
	{
		const testing::TestSuite& Tests = *All.GetTestSuite(Suite);
		for (int Index = 0; Index < Tests.total_test_count(); ++Index)
		{
			const testing::TestInfo& Info = *Tests.GetTestInfo(Index);
			if (Test == Info.name())
				return Info.should_run();
		}
	}
	return false;
}

const TCHAR* const Patient = TEXT("net.Silence 60");

/** Whole fights take a while, so they go on while other tests run. */
struct FWholeFights : testing::Environment
{
	TUniquePtr<FMatch> Good, Bad, GivenUp, GivenUpLate;

	void SetUp() override
	{
		if (WillRun("BothMachinesSeeTheSameMatch"))
		{
			Good = MakeUnique<FMatch>("Live/Host.play", TArray<FString>{Patient});
			Bad = MakeUnique<FMatch>(
				"Live/Host.play", TArray<FString>{Patient, TEXT("net.Delay 150"), TEXT("net.Loss 5")});
		}
		if (WillRun("WhoGivesUpHasLostAndBothSeeTheEnd"))
		{
			GivenUp = MakeUnique<FMatch>("Live/Alone.play", TArray<FString>{Patient}, "Live/Surrender.play");
			GivenUpLate = MakeUnique<FMatch>("Live/SurrenderLate.play", TArray<FString>{Patient}, "Live/Alone.play");
		}
	}
	void TearDown() override
	{
		for (TUniquePtr<FMatch>* Match : {&Good, &Bad, &GivenUp, &GivenUpLate})
			Match->Reset();
	}
};
FWholeFights& Fights = static_cast<FWholeFights&>(*testing::AddGlobalTestEnvironment(new FWholeFights));
}

TEST(LiveFight, WhoIsLeftAloneBeforeTheFirstRoundFightsTheComputer)
{
	FMatch Match("Live/Guest.play", {}, "Live/Deserted.play");
	ASSERT_TRUE(Match.WaitFor(EFightState::FS_Entrance));
	Match.Host.Kill();
	EXPECT_EQ(Match.Guest.Wait(Patience), 0);
}

TEST(LiveFight, WhoIsLeftAloneHasWonAndGoesHome)
{
	FMatch Match("Live/Alone.play");
	ASSERT_TRUE(Match.WaitFor(EFightState::FS_Fight));
	// Nobody but the guest has a say in it.
	FLocalPort::SendRandomBytes(Match.Port, 2000);
	std::this_thread::sleep_for(std::chrono::seconds(3));
	EXPECT_EQ(Match.Guest.ReadMoments().Last().GetPhase(), EFightState::FS_Fight);

	Match.Guest.Kill();
	EXPECT_EQ(Match.Host.Wait(Patience), 0);
	EXPECT_EQ(GetResult(Match.Host), EFightResult::EFR_WinBySurrender);
}

TEST(LiveFight, WhoGivesUpHasLostAndBothSeeTheEnd)
{
	EXPECT_EQ(Fights.GivenUp->Guest.Wait(Patience), 0);
	EXPECT_EQ(Fights.GivenUp->Host.Wait(Patience), 0);
	EXPECT_EQ(GetResult(Fights.GivenUp->Host), EFightResult::EFR_WinBySurrender);
	EXPECT_EQ(GetResult(Fights.GivenUp->Guest), EFightResult::EFR_Lose);
	// The jury of the last round has no say in it.
	EXPECT_EQ(Fights.GivenUpLate->Host.Wait(Patience), 0);
	EXPECT_EQ(Fights.GivenUpLate->Guest.Wait(Patience), 0);
	EXPECT_EQ(GetResult(Fights.GivenUpLate->Host), EFightResult::EFR_Lose);
	EXPECT_EQ(GetResult(Fights.GivenUpLate->Guest), EFightResult::EFR_WinBySurrender);
}

TEST(LiveFight, BothMachinesSeeTheSameMatch)
{
	for (const TUniquePtr<FMatch>* Match : {&Fights.Good, &Fights.Bad})
	{
		EXPECT_EQ((*Match)->Host.Wait(Patience), 0);
		EXPECT_EQ((*Match)->Guest.Wait(Patience), 0);
	}
	ExpectSameFight(*Fights.Good, 0.3);
	ExpectSameFight(*Fights.Bad, 0.5);
}
