#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2RPM.h"
#include "Server/PG2ServerErrorHandler.h"
#include "Shared/GameText.h"

namespace
{
const TCHAR* const Errors = TEXT("ERRORMESSAGES");

void ShowMessage(APG2HUD& Hud, const FString& Text)
{
	const FString Ok = GetText(Errors, TEXT("EMSG OK"));
	Hud.ShowMessagePopup(false, {{SMK_Message, Text}, {SMK_CenterButton, Ok, FSimpleDelegate()}});
}
}

void UPG2ControllerServer::TellThePlayer()
{
	RPM->OnPopup.AddWeakLambda(this,
		[this](const FString& Text)
		{
			if (APG2HUD* Hud = GameInstance->GetMenuHUD())
				ShowMessage(*Hud, Text);
		});
	OnServerBlocked.AddWeakLambda(this,
		[this](EServerBlock Reason, const FString&)
		{
			APG2HUD* Hud = GameInstance->GetMenuHUD();
			if (Hud && Reason == EServerBlock::VersionTooOld)
				Hud->ShowPopupGameOutdated();
			else if (Hud)
				ShowMessage(*Hud, GetText(Errors, TEXT("EMERGENCY_MAINTENANCE")));
		});
	// Short interruptions mend themselves, and nobody needs to know.
	OnConnectionChanged.AddWeakLambda(this,
		[this, bTold = false](bool bConnected, bool bWaiting) mutable
		{
			APG2HUD* Hud = GameInstance->GetMenuHUD();
			if (Hud && bWaiting && !bTold)
				Hud->ShowPopupConnectionLost();
			bTold = !bConnected && (bTold || (Hud && bWaiting));
		});
}
