#include "Events/EventsFixture.h"
#include "Events/PG2ControllerTimeGates.h"
#include "Events/PG2ControllerTimedEvents.h"
#include "Items/PG2ControllerItems.h"

namespace
{
class TimedEvents : public FEventsFixture
{
protected:
	UPG2ControllerTimedEvents* Events = nullptr;

	void SetUp() override
	{
		FEventsFixture::SetUp();
		Start();
		Events = GameInstance->GetControllerTimedEvents();
		Events->ClearTimedEvents();
	}
	void Add(ETimedEvent Type, int32 Level) const
	{
		Events->AddTimedEvent(
			{.Type = Type, .StartTime = 5, .EndTime = 9, .Params = {{.Name = TEXT("level"), .IntValue = Level}}});
	}
};
}

TEST_F(TimedEvents, StayAcrossLaunches)
{
	for (const int32 Level : {1, 2, 2, 3})
		Add(ETimedEvent::SpecialMoveTraining, Level);
	Add(ETimedEvent::Fight, 1);
	UPG2ControllerTimedEvents* Later = NewObject<UPG2ControllerTimedEvents>();
	Later->Init(GameInstance);
	ASSERT_TRUE(Later->GetEventOfType(ETimedEvent::SpecialMoveTraining, 2));
	EXPECT_EQ(Later->GetEventOfType(ETimedEvent::SpecialMoveTraining, 2)->FindParam(TEXT("Level"))->IntValue, 3);
	EXPECT_EQ(Later->GetEventOfType(ETimedEvent::SpecialMoveTraining, 2)->EndTime, 9);
	EXPECT_FALSE(Later->GetEventOfType(ETimedEvent::SpecialMoveTraining, 3));

	EXPECT_FALSE(Later->RemoveTimedEvents(ETimedEvent::SpecialMoveTraining, 3));
	EXPECT_TRUE(Later->RemoveTimedEvents(ETimedEvent::SpecialMoveTraining));
	EXPECT_FALSE(Later->RemoveTimedEvents(ETimedEvent::SpecialMoveTraining));
	EXPECT_TRUE(Later->GetEventOfType(ETimedEvent::Fight));
}

TEST_F(TimedEvents, SpecialMovesRestAfterTraining)
{
	FSpecialMove Move;
	Move.SpecialMoveUID = TEXT("Whirl");
	Move.CooldownTimes = {600, 1200, 1800};
	GameInstance->GetControllerItems()->SpecialMoves.Add(Move);
	UPG2FighterProfile* Fighter = Profile->GetCurrentFighter();
	Fighter->AddSpecialMove(TEXT("Whirl"));
	Fighter->RaiseSpecialMoveLevel(TEXT("Whirl"));
	Fighter->RaiseSpecialMoveLevel(TEXT("Whirl"));

	UPG2ControllerTimeGates* Gates = GameInstance->GetControllerTimeGates();
	EXPECT_FALSE(Gates->StartSpecialMoveGate(TEXT("Unknown")));
	EXPECT_TRUE(Gates->StartSpecialMoveGate(TEXT("Whirl")));
	EXPECT_FALSE(Gates->StartSpecialMoveGate(TEXT("Whirl")));
	EXPECT_EQ(Gates->GetSpecialMoveSecondsLeft(TEXT("Whirl")), 1200);
	EXPECT_EQ(Fighter->GetSpecialMoveLevel(TEXT("Whirl")), 2);
	PassHours(0.25);
	EXPECT_EQ(Gates->GetSpecialMoveSecondsLeft(TEXT("Whirl")), 300);
	PassHours(0.25);
	EXPECT_EQ(Gates->GetSpecialMoveSecondsLeft(TEXT("Whirl")), 0);
	EXPECT_EQ(Fighter->GetSpecialMoveLevel(TEXT("Whirl")), 3);

	Gates->StartSpecialMoveGate(TEXT("Whirl"));
	Gates->FinishSpecialMoveGate(TEXT("Whirl"));
	EXPECT_EQ(Fighter->GetSpecialMoveLevel(TEXT("Whirl")), 3);
	EXPECT_FALSE(Events->GetEventOfType(ETimedEvent::SpecialMoveTraining));
}

TEST_F(TimedEvents, StatisticsRestAfterTraining)
{
	UPG2ControllerTimeGates* Gates = GameInstance->GetControllerTimeGates();
	Events->AddTimedEvent({.Type = ETimedEvent::StatisticTraining,
		.StartTime = Noon,
		.EndTime = Noon + 3600,
		.Params = {{.Name = TEXT("smUID"), .StringValue = TEXT("SPEED")}}});
	EXPECT_FALSE(Gates->IsStatGated(EFighterStat::EFS_Stamina));
	EXPECT_EQ(Gates->GetStatSecondsLeft(EFighterStat::EFS_Speed), 3600);
	PassHours(1.0);
	EXPECT_FALSE(Gates->IsStatGated(EFighterStat::EFS_Speed));
	EXPECT_FALSE(Events->GetEventOfType(ETimedEvent::StatisticTraining));
}

TEST_F(TimedEvents, NobodyWaitsForAClockThatWasAhead)
{
	constexpr int64 Ahead = Noon + 40 * 86400;
	Events->AddTimedEvent({.Type = ETimedEvent::StatisticTraining,
		.StartTime = Ahead,
		.EndTime = Ahead + 10,
		.Params = {{.Name = TEXT("smUID"), .StringValue = TEXT("SPEED")}}});
	EXPECT_FALSE(GameInstance->GetControllerTimeGates()->IsStatGated(EFighterStat::EFS_Speed));
}
