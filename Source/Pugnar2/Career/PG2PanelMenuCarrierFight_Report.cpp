#include "Career/PG2PanelMenuCarrierFight.h"

#include "Career/CareerFightReport.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Events/PG2ControllerLiveOps.h"
#include "Events/PG2ControllerRoadToGlory.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Marketing/PG2GameEventsList.h"
#include "Profile/PG2EconomyEvent.h"
#include "Profile/PG2PlayerProfile.h"

namespace
{
using EType = ECareerEventType;

/** What a fight is called where fights are counted, and the events for it. */
struct FFightKind
{
	EType Type;
	const TCHAR* Word;
	uint8 StartEvent;
	uint8 KindEvent;
};
constexpr FFightKind AnyFight{EType::CareerEventType_Max, TEXT(""), 47, 94};
constexpr FFightKind FightKinds[] = {
	{EType::CareerEventType_Legendary, TEXT("Reward"), 47, 94},
	{EType::CareerEventType_SuperFight, TEXT("SuperFight"), 47, 94},
	{EType::CareerEventType_BoxingNight, TEXT("BoxingNight"), 47, 94},
	{EType::CareerEventType_Gym, TEXT("Gym"), 47, 94},
	{EType::CareerEventType_Story, TEXT("Story"), 41, 92},
	// The event for its start says which boss it is.
	{EType::CareerEventType_StoryBoss, TEXT("StoryBoss"), 0, 93},
	{EType::CareerEventType_PVP, TEXT("PVP"), 51, 0},
	{EType::CareerEventType_Tutorial, TEXT("Tutorial"), 47, 94},
	{EType::CareerEventType_FriendsPVP, TEXT("FriendsPVP"), 47, 94},
	{EType::CareerEventType_SideEvent, TEXT("SideEvent"), 47, 94},
	{EType::CareerEventType_Tournament, TEXT("Tournament"), 51, 193},
	{EType::CareerEventType_LiveOps, TEXT("LiveOps"), 47, 94},
	{EType::CareerEventType_RoadToGlory, TEXT("RoadToGlory"), 47, 94},
};

const FFightKind& GetFightKind(EType Type)
{
	for (const FFightKind& Kind : FightKinds)
	{
		if (Kind.Type == Type)
			return Kind;
	}
	return AnyFight;
}

const TCHAR* GetCurrencyWord(ECurrencyType Currency)
{
	switch (Currency)
	{
	case ECurrencyType::ECT_Coins:
		return TEXT("SC");
	case ECurrencyType::ECT_Ad:
		return TEXT("RV");
	default:
		return TEXT("HC");
	}
}
}

void UPG2PanelMenuCarrierFight::ReportBoost(bool bTaken, ECurrencyType Currency) const
{
	FPG2EventParameters Parameters;
	Parameters.Texts.Add(TEXT("decision"), bTaken ? TEXT("True") : TEXT("False"));
	Parameters.Texts.Add(TEXT("currency"), GetCurrencyWord(Currency));
	Parameters.Integers.Add(TEXT("cost"), GetBoostPrice(Currency));
	CareerFightReport::AddPlace(*GetCareer(), Parameters);
	GetGameInstance()->GetControllerAnalytics()->LogEvent(TEXT("career.statsBoost"), Parameters);
}

void UPG2PanelMenuCarrierFight::ReportFightStart() const
{
	const UPG2GameInstance& Game = *GetGameInstance();
	FPG2EventParameters Parameters;
	const auto Send = [&](const TCHAR* Event) { Game.GetControllerAnalytics()->LogEvent(Event, Parameters); };
	switch (Fight.EventType)
	{
	case EType::CareerEventType_RoadToGlory:
	{
		const UPG2ControllerRoadToGlory& Road = *Game.GetControllerRoadToGlory();
		Parameters.Texts.Add(TEXT("title"), Road.MakeRTGKey());
		Parameters.Texts.Add(TEXT("boxer"), Road.GetBoxerChosen());
		Parameters.Integers.Add(TEXT("tokenSpend"), Road.GetFightRisk(Road.GetCurrentFightCostLevel()));
		Parameters.Integers.Add(TEXT("fightNumber"), Road.GetCurrentFightDifficulty());
		return Send(TEXT("rtg_startFight"));
	}
	case EType::CareerEventType_LiveOps:
		Parameters.Texts.Add(TEXT("title"), Game.GetControllerLiveOps()->GetEvent().Title);
		Parameters.Texts.Add(TEXT("endDate"), Game.GetControllerLiveOps()->GetEvent().EndTimeText);
		return Send(TEXT("liveOps_startFight"));
	case EType::CareerEventType_BoxingNight:
		Parameters.Integers.Add(TEXT("currentStage"), Game.GetControllerBoxingNight()->GetCurrentNightIndex() + 1);
		Parameters.Integers.Add(TEXT("currentFight"), Game.GetControllerBoxingNight()->GetCurrentFightIndex() + 1);
		return Send(TEXT("boxingNight_startFight"));
	default:
		CareerFightReport::AddPlace(*GetCareer(), Parameters);
		Parameters.Texts.Add(TEXT("fightType"),
			GetCareer()->GetNewCareerManager()->IsRegularStageFight()
				? GetCareer()->GetCurrentEventWord()
				: UPG2ControllerCareer::GetCareerEventTypeName(Fight.EventType));
		return Send(TEXT("career_startFight"));
	}
}

void UPG2PanelMenuCarrierFight::CountFightStart() const
{
	const UPG2GameInstance& Game = *GetGameInstance();
	const UPG2ControllerGameEvents* Counter = Game.GetControllerGameEvents();
	if (!Counter)
		return;
	const FFightKind& Kind = GetFightKind(Fight.EventType);
	const UPG2GameEventsList& Events = *Counter->GetEventsList();
	if (Fight.EventType == EType::CareerEventType_StoryBoss)
		Events.SendChapterEvent(0, GetCareer()->GetCurrentChapterIndex());
	for (const uint8 Event : {Kind.StartEvent, Kind.KindEvent})
	{
		if (Event != 0)
			Events.SendEvent(Event);
	}
	Events.SendFightStart(Kind.Word, *GetPlayerFighter());
	if (GetCareer()->GetNewCareerManager()->IsRegularStageFight())
		Events.SendStageEvent(GetCareer()->GetCurrentChapterIndex(), GetCareer()->GetCurrentStageIndex());

	UPG2ControllerAnalytics& Analytics = *Game.GetControllerAnalytics();
	Analytics.SetUserProperty(TEXT("Current fighters specialization"),
		UPG2GameEventsList::GetClassText(GetPlayerFighter()->GetSpecialization()));
	const int32 Lesson = GetCareer()->GetNewCareerManager()->GetCurrentTutorialFightIndex();
	if (Fight.EventType == EType::CareerEventType_Tutorial && Lesson != INDEX_NONE)
		Analytics.LogEvent(TEXT("tutorial.startFight"), {.Integers = {{TEXT("currentStage"), Lesson}}});
}
