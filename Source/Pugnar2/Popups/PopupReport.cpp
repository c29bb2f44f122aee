#include "Popups/PopupReport.h"

#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"

void PopupReport::Send(const UPG2GameInstance& Game, const FString& EventName, const FPG2EventParameters& Parameters)
{
	if (UPG2ControllerAnalytics* Analytics = Game.GetControllerAnalytics())
		Analytics->LogEvent(EventName, Parameters);
}

void PopupReport::SendDecision(
	const UPG2GameInstance& Game, const FString& EventName, const FString& Decision, const FString& Place)
{
	FPG2EventParameters Parameters{.Texts = {{TEXT("decision"), Decision}}};
	if (!Place.IsEmpty())
		Parameters.Texts.Add(TEXT("where"), Place);
	Send(Game, EventName, Parameters);
}
