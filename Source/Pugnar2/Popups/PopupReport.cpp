#include "Popups/PopupReport.h"

#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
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

void PopupReport::SendUnlimitedDecision(const UPG2GameInstance& Game, bool bBought, const FString& Place)
{
	SendDecision(Game, TEXT("popup.microSubscriptionOffer"), bBought ? TEXT("Accept") : TEXT("Exit"), Place);
	FKeyedRecord& Record = Game.GetPlayerProfile()->GetNamedRecord(TEXT("MicroSubscriptionOffer"));
	if (!Record.GetInt(TEXT("Answered")))
	{
		Record.SetInt(TEXT("Answered"), 1);
		SendDecision(Game, TEXT("condition.unlimitedOffer"), bBought ? TEXT("Accept") : TEXT("Exit"), Place);
	}
	if (bBought)
		Send(Game, TEXT("microSubscription.purchase"),
			{.Texts = {
				 {TEXT("microSubscriptionFrom"), Place}, {TEXT("microSubscriptionPeriod"), TEXT("PurchaseMonthly")}}});
}
