#pragma once

#include "Profile/PG2EconomyEvent.h"

class UPG2GameInstance;

/** Tells statistics what the player has done in a popup. */
namespace PopupReport
{
void Send(const UPG2GameInstance& Game, const FString& EventName, const FPG2EventParameters& Parameters);
/** The place is where the popup came up; most popups know no other. */
void SendDecision(
	const UPG2GameInstance& Game, const FString& EventName, const FString& Decision, const FString& Place = FString());
/** Whether the player wants condition without end. His first answer is told on its own as well. */
void SendUnlimitedDecision(const UPG2GameInstance& Game, bool bBought, const FString& Place);
}
