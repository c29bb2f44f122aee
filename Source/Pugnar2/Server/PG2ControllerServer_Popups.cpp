#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2RPM.h"
#include "Server/PG2ServerErrorHandler.h"

namespace
{
const TCHAR* const Errors = TEXT("ERRORMESSAGES");

void ShowMessage(APG2HUD& Hud, const FString& Text)
{
	const FString Ok = FText::FromStringTable(Errors, TEXT("EMSG OK")).ToString();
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
				ShowMessage(*Hud, FText::FromStringTable(Errors, TEXT("EMERGENCY_MAINTENANCE")).ToString());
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
