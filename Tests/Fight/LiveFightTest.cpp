#include "Career/PG2ControllerCareer.h"
#include "Core/Archive/MemoryArchive.h"
#include "Fight/PG2GameStateFight.h"
#include "Net/NetClass.h"
#include "Net/NetCommands.h"
#include "Net/NetValue.h"
#include "Object/TemporaryValue.h"
#include "Support/GameProcess.h"
#include "Support/LocalPort.h"

#include <gtest/gtest.h>

namespace
{
constexpr double Patience = 900.0;
using FMoment = FGameProcess::FMoment;

/** Two programs that fight each other, with a play each. */
struct FMatch
{
	const uint16 Port = FLocalPort::FindFree();
	const FFrameLine Line;
	FGameProcess Host;
	FGameProcess Guest;

	explicit FMatch(const char* HostPlay, const char* GuestPlay, const TArray<FString>& Commands = {})
		: Host(HostPlay, FString::Printf(TEXT("Level04GymLow__p?Listen?Port=%d"), Port), Line.Ends[0], Commands),
		  Guest(GuestPlay, FString::Printf(TEXT("127.0.0.1:%d"), Port), Line.Ends[1], Commands)
	{
		Line.Close();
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

constexpr double GoodLag = 0.5, BadLag = 1.0;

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
}

TEST(LiveFight, TheRecordOfARoundDoesntWaitForALostPacket)
{
	struct FNobody final : INetActors
	{
		virtual uint16 GetNumber(AActor& Actor) override { return 0; }
		virtual AActor* FindActor(uint16 Number) const override { return nullptr; }
		virtual bool AcceptsAssets() const override { return false; }
	} Nobody;
	const FNetClass& Class = FNetClass::Of(APG2GameStateFight::StaticClass());
	const FNetClass::FCall& Call = Class.Calls[Class.FindCall(TEXT("MultiSetRoundStatistics"))];
	TArray<uint8> Record, Lost, Next, Arrived;
	FMemoryWriter Writer(Record);
	for (const FProperty* Parameter : Call.Function->GetParameters())
		ASSERT_TRUE(SerializeNetValue(Writer, *Parameter, FTemporaryValue(*Parameter).Get(), Nobody));

	FNetCommands Host, Guest;
	Host.Add(Record);
	FMemoryWriter LostPacket(Lost), NextPacket(Next);
	Host.WriteNew(LostPacket);
	Host.WriteAgain(NextPacket);
	FMemoryReader Reader(Next);
	Guest.Read(Reader);
	EXPECT_TRUE(Guest.Take(Arrived));
}

TEST(LiveFight, WhoeverWaitsInVainFindsHisWayHome)
{
	const FFrameLine Line;
	FGameProcess Host("Live/InVain.play",
		FString::Printf(TEXT("Level04GymLow__p?Listen?Port=%d"), FLocalPort::FindFree()), Line.Ends[0]);
	Line.Close();
	EXPECT_EQ(Host.Wait(Patience), 0);
}

TEST(LiveFight, WhoIsLeftAloneBeforeTheFirstRoundFightsTheComputer)
{
	FMatch Match("Live/VanishEarly.play", "Live/Deserted.play");
	EXPECT_EQ(Match.Guest.Wait(Patience), 0);
	const TArray<FMoment> Moments = Match.Guest.ReadMoments();
	ASSERT_FALSE(Moments.IsEmpty());
	EXPECT_EQ(Moments.Last().Values[FGameProcess::Boosts2], 1) << "He has paid for it.";
}

TEST(LiveFight, WhoIsLeftAloneHasWonAndGoesHome)
{
	FMatch Match("Live/Alone.play", "Live/Leave.play");
	// Whoever pulls the plug makes nobody a winner, nor himself.
	FMatch Broken("Live/Alone.play", "Live/Vanish.play");
	EXPECT_EQ(Match.Host.Wait(Patience), 0);
	EXPECT_EQ(GetResult(Match.Host), EFightResult::EFR_WinBySurrender);
	EXPECT_EQ(Broken.Host.Wait(Patience), 0);
	EXPECT_EQ(GetResult(Broken.Host), EFightResult::EFR_Draw);
}

TEST(LiveFight, BothWaitForALineThatComesBack)
{
	FMatch Match("Live/Punch.play", "Live/Deaf.play");
	EXPECT_EQ(Match.Host.Wait(Patience), 0);
	EXPECT_EQ(Match.Guest.Wait(Patience), 0);
	TArray<FMoment> Round = Match.Host.ReadMoments();
	Round.RemoveAll([](const FMoment& Moment) { return Moment.GetPhase() != EFightState::FS_Fight; });
	constexpr int32 Second = 60;
	ASSERT_GT(Round.Num(), 8 * Second);
	EXPECT_EQ(Round[5 * Second].Values[FGameProcess::Health2], Round[7 * Second].Values[FGameProcess::Health2])
		<< "The guest can't move.";
	EXPECT_EQ(GetResult(Match.Host), EFightResult::EFR_WinByKD);
	EXPECT_EQ(GetResult(Match.Guest), EFightResult::EFR_LoseByKD);
}

TEST(LiveFight, WhenTheLineBreaksBothHearTheSameVerdict)
{
	FMatch Match("Live/Hold.play", "Live/CutOff.play");
	EXPECT_EQ(Match.Host.Wait(Patience), 0);
	EXPECT_EQ(Match.Guest.Wait(Patience), 0);
	EXPECT_EQ(GetResult(Match.Host), EFightResult::EFR_Lose);
	EXPECT_EQ(GetResult(Match.Guest), EFightResult::EFR_Win);
}

TEST(LiveFight, NobodyPaysToGetUpWhileTheLineIsSilent)
{
	FMatch Match("Live/Punch.play", "Live/Down.play");
	EXPECT_EQ(Match.Guest.Wait(Patience), 0);
	EXPECT_EQ(Match.Host.Wait(Patience), 0);
}

TEST(LiveFight, WhoGivesUpHasLostAndBothSeeTheEnd)
{
	FMatch Match("Live/Alone.play", "Live/Surrender.play");
	// The jury of the last round has no say in it.
	FMatch Late("Live/SurrenderLate.play", "Live/Alone.play");
	FMatch Unheard("Live/Alone.play", "Live/SurrenderUnheard.play");
	EXPECT_EQ(Match.Guest.Wait(Patience), 0);
	EXPECT_EQ(Match.Host.Wait(Patience), 0);
	EXPECT_EQ(GetResult(Match.Host), EFightResult::EFR_WinBySurrender);
	EXPECT_EQ(GetResult(Match.Guest), EFightResult::EFR_Lose);
	EXPECT_EQ(Late.Host.Wait(Patience), 0);
	EXPECT_EQ(Late.Guest.Wait(Patience), 0);
	EXPECT_EQ(GetResult(Late.Host), EFightResult::EFR_Lose);
	EXPECT_EQ(GetResult(Late.Guest), EFightResult::EFR_WinBySurrender);
	EXPECT_EQ(Unheard.Host.Wait(Patience), 0);
	EXPECT_EQ(Unheard.Guest.Wait(Patience), 0);
	EXPECT_EQ(GetResult(Unheard.Host), EFightResult::EFR_WinBySurrender);
	EXPECT_EQ(GetResult(Unheard.Guest), EFightResult::EFR_Lose);
}

TEST(LiveFight, APunchThatMissesEndsTheComboForBoth)
{
	FMatch Match("Live/Dodge.play", "Live/Miss.play");
	EXPECT_EQ(Match.Host.Wait(Patience), 0);
	EXPECT_EQ(Match.Guest.Wait(Patience), 0);
	ExpectSameCourse(Match.Host.ReadMoments(), Match.Guest.ReadMoments(), GoodLag);
}

TEST(LiveFight, BothMachinesSeeTheSameMatch)
{
	FMatch Good("Live/Host.play", "Live/Guest.play");
	FMatch Bad("Live/Host.play", "Live/Guest.play", {TEXT("net.Delay 150"), TEXT("net.Loss 5")});
	for (FMatch* Match : {&Good, &Bad})
	{
		EXPECT_EQ(Match->Host.Wait(Patience), 0);
		EXPECT_EQ(Match->Guest.Wait(Patience), 0);
	}
	ExpectSameFight(Good, GoodLag);
	ExpectSameFight(Bad, BadLag);
}
