#include "Fight/PG2ControllerCurrentFight.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Marketing/PG2GameEventsList.h"
#include "PostFight/PG2ControllerPostFight.h"
#include "Profile/PG2PlayerProfile.h"

namespace
{
constexpr uint8 KnockoutWinEvent = 39;
constexpr uint8 KnockoutLossEvent = 40;
constexpr uint8 FightOfThisRunEvent = 140;
constexpr uint8 FightEverEvent = 200;
}

void UPG2ControllerPostFight::CountFight()
{
	UPG2ControllerGameEvents* Controller = GameInstance->GetControllerGameEvents();
	const UPG2FighterProfile* Fighter = GetProfile().GetCurrentFighter();
	if (!Controller || !Fighter || SummaryData.bIsMinigame)
		return;
	const UPG2GameEventsList& Events = *Controller->GetEventsList();
	const UPG2CurrentFightController& Fight = *GameInstance->GetFightController();
	const EFightResult Result = SummaryData.FightResult;
	Events.SendEvent(FightOfThisRunEvent);
	Events.SendEvent(FightEverEvent);
	Events.SendFightResult(Result, Fight.GetFightStatisticTotal(), *Fighter, Fight.GetCurrentRound() + 1);
	switch (Result)
	{
	case EFightResult::EFR_WinByKD:
		Events.SendEvent(KnockoutWinEvent);
		[[fallthrough]];
	case EFightResult::EFR_Win:
	case EFightResult::EFR_WinBySurrender:
		Events.SendFightClassAndItems(*Fighter);
		return Events.SendFightCount(++WinsOfThisRun);
	case EFightResult::EFR_LoseByKD:
		Events.SendEvent(KnockoutLossEvent);
		[[fallthrough]];
	case EFightResult::EFR_Lose:
		Events.SendFightClass(*Fighter);
		return Events.SendFightCountAlt(++LossesOfThisRun);
	case EFightResult::EFR_Draw:
		return Events.SendPostFightEvent();
	default:
		return;
	}
}
