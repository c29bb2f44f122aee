#include "Career/PG2PanelMenuCarrierFight.h"

#include "Career/CareerFightReport.h"
#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Marketing/PG2GameEventsList.h"
#include "Profile/PG2EconomyEvent.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/CurrencyLook.h"

void UPG2PanelMenuCarrierFight::ReportBoost(bool bTaken, ECurrencyType Currency) const
{
	FPG2EventParameters Parameters;
	Parameters.Texts.Add(TEXT("decision"), bTaken ? TEXT("True") : TEXT("False"));
	Parameters.Texts.Add(TEXT("currency"), FCurrencyLook::Find(Currency).Word);
	Parameters.Integers.Add(TEXT("cost"), GetBoostPrice(Currency));
	CareerFightReport::AddPlace(*GetCareer(), Parameters);
	GetGameInstance()->GetControllerAnalytics()->LogEvent(TEXT("career.statsBoost"), Parameters);
}

void UPG2PanelMenuCarrierFight::ReportFightStart() const
{
	FPG2EventParameters Parameters;
	const FString Event = GetMode().ReportStart(*GetGameInstance(), Parameters);
	GetGameInstance()->GetControllerAnalytics()->LogEvent(Event, Parameters);
}

void UPG2PanelMenuCarrierFight::CountFightStart() const
{
	const UPG2GameInstance& Game = *GetGameInstance();
	const UPG2ControllerGameEvents* Counter = Game.GetControllerGameEvents();
	if (!Counter)
		return;
	const FFightMode& Mode = GetMode();
	const UPG2GameEventsList& Events = *Counter->GetEventsList();
	if (Mode.bBoss)
		Events.SendChapterEvent(0, GetCareer()->GetCurrentChapterIndex());
	Events.SendEvent(Mode.StartEvent);
	Events.SendEvent(Mode.KindEvent);
	Events.SendFightStart(Mode.CountName, *GetPlayerFighter());
	if (Mode.Type != ECareerEventType::CareerEventType_FriendsPVP)
		Events.SendStageEvent(GetCareer()->GetCurrentChapterIndex(), GetCareer()->GetCurrentStageIndex());

	UPG2ControllerAnalytics& Analytics = *Game.GetControllerAnalytics();
	Analytics.SetUserProperty(TEXT("Current fighters specialization"),
		UPG2GameEventsList::GetClassText(GetPlayerFighter()->GetSpecialization()));
	const int32 Lesson = GetCareer()->GetNewCareerManager()->GetCurrentTutorialFightIndex();
	if (Mode.bLesson && Lesson != INDEX_NONE)
		Analytics.LogEvent(TEXT("tutorial.startFight"), {.Integers = {{TEXT("currentStage"), Lesson}}});
}
