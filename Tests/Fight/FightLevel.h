#pragma once

#include "Boxer/PG2BoxerFight.h"
#include "Career/PG2ControllerCareer.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fight/PG2FightKDMinigame.h"
#include "Fight/PG2GameStateFight.h"
#include "Game/PG2GameInstance.h"
#include "Support/GameFixture.h"

/** Two boxers in a ring, as the game sets them up; nobody moves by himself. */
class FFightLevel
{
public:
	FGameFixture Game;
	UPG2GameInstance* Instance;
	APG2GameStateFight* Fight;

	explicit FFightLevel(int32 Rounds = 2, int32 RoundLength = 5, int32 Lesson = 0)
	{
		const FString Level = Game.WriteLevel(TEXT("Ring"), R"({ "gameMode": "PG2GameFight",
			"worldSettings": "PG2WorldSettings", "actors": [{ "class": "PG2FightLevel" }] })");
		Instance = Game.Start<UPG2GameInstance>(Game.WriteLevel(TEXT("Outside"), "{}"));
		Instance->BeginHere();
		UPG2CurrentFightController* Controller = Instance->GetFightController();
		Controller->OpenLevelFight(*Level, EFightMode::EFM_Career, Rounds, RoundLength, true, false, Lesson);
		Game.Tick(2.2f, 0.1f);
		Fight = GetGameStateFight(Game.GetWorld());
		Fight->GetBoxerOpponent()->AISetMode(EAIMode::AILM_None, true);
	}

	/** After the greeting, which wakes the boxers. */
	void StartRound()
	{
		GoTo(EFightState::FS_Greeting);
		WaitFor(EFightState::FS_Fight, 10.0f);
	}
	void GoTo(EFightState State) { Fight->ChangeFightState(State); }
	APG2BoxerFight& GetPlayer() const { return *Fight->GetBoxerPlayer(); }
	APG2BoxerFight& GetOpponent() const { return *Fight->GetBoxerOpponent(); }
	EFightResult GetResult() const { return Instance->GetControllerCareer()->GetLastFightResult(); }
	/** False when the time is over before. */
	bool WaitFor(EFightState State, float Seconds)
	{
		for (float Time = 0.0f; Time < Seconds && Fight->FightState != State; Time += 0.1f)
			Game.Tick(0.1f);
		return Fight->FightState == State;
	}
};
