#include "Server/PG2ControllerServer.h"

#include "Game/PG2ControllerGameLaunch.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "Server/PG2RPM.h"
#include "Server/PG2ServerConnection.h"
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
		[this](const FString&)
		{
			if (APG2HUD* Hud = GameInstance->GetMenuHUD())
				UPG2RPM::ShowTexts(*Hud);
		});
	OnServerBlocked.AddWeakLambda(this,
		[this](EServerBlock, const FString&)
		{
			bToldMaintenance = false;
			TellBlocked();
		});
	OnConnectionChanged.AddWeakLambda(this,
		[this](bool bConnected, bool)
		{
			bToldConnectionLost &= !bConnected;
			bTriedAgain &= !bConnected;
			TellConnectionLost();
		});
}

void UPG2ControllerServer::TellWhatWasMissed()
{
	TellBlocked();
	TellPlaysElsewhere();
	TellConnectionLost();
	if (APG2HUD* Hud = GameInstance->GetMenuHUD())
		UPG2RPM::ShowTexts(*Hud);
}

void UPG2ControllerServer::TellPlaysElsewhere()
{
	APG2HUD* Hud = GameInstance->GetMenuHUD();
	if (Hud && Hud->IsMenuOpen() && std::exchange(bPlaysElsewhere, false))
		Hud->ShowPopupAccount();
}

void UPG2ControllerServer::TellBlocked()
{
	APG2HUD* Hud = GameInstance->GetMenuHUD();
	const UPG2ControllerGameLaunch* Launch = GameInstance->GetControllerGameLaunch();
	if (!IsBlocked() || !Hud || (Launch && Launch->IsLaunchFinished() && !Hud->IsMenuOpen()))
		return;
	if (Connection->GetErrorHandler().GetBlock() == EServerBlock::VersionTooOld)
		Hud->ShowPopupGameOutdated();
	else if (!std::exchange(bToldMaintenance, true))
		ShowMessage(*Hud, GetText(Errors, TEXT("EMERGENCY_MAINTENANCE")));
}

void UPG2ControllerServer::TellConnectionLost()
{
	APG2HUD* Hud = GameInstance->GetMenuHUD();
	const UPG2ControllerGameLaunch* Launch = GameInstance->GetControllerGameLaunch();
	const UPG2ControllerOnlineFight* OnlineFight = GameInstance->GetControllerOnlineFight();
	// Short interruptions mend themselves, and nobody needs to know.
	if (!bWaitingForReconnect || bToldConnectionLost || !Hud || (Launch && !Launch->IsLaunchFinished()))
		return;
	if (!Hud->IsMenuOpen() && !(OnlineFight && OnlineFight->IsFightRunning()))
		return;
	bToldConnectionLost = true;
	if (bTriedAgain)
		Hud->ShowPopupNoInternet();
	else
		Hud->ShowPopupConnectionLost();
}
