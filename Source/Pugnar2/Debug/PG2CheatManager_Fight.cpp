#include "Debug/PG2CheatManager.h"

#include "Boxer/PG2BoxerFight.h"
#include "Career/PG2ControllerCareer.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fight/PG2GameStateFight.h"
#include "Fighter/PG2FighterProfile.h"
#include "FightHUD/PG2IngameHUD.h"
#include "FightHUD/PG2PanelIngameBarHP.h"
#include "FightTuning/PG2ControllerGameVisuals.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "World/PlayerController.h"
#include "World/World.h"

void UPG2CheatManager::EndFightWith(EFightResult Result)
{
	APG2GameStateFight* Fight = Cast<APG2GameStateFight>(GetGame().GetWorld()->GetGameState());
	if (!Fight || !GetGame().GetControllerCareer() || Fight->FightState == EFightState::FS_Summary)
		return;
	// Advice may have stopped the clock.
	static_cast<APlayerController*>(GetOuter())->SetPause(false);
	GetGame().GetControllerCareer()->SetLastFightResult(Result);
	Fight->ChangeFightState(EFightState::FS_Summary);
}

void UPG2CheatManager::PG2WinByKd()
{
	EndFightWith(EFightResult::EFR_WinByKD);
}

void UPG2CheatManager::PG2LoseByKd()
{
	EndFightWith(EFightResult::EFR_LoseByKD);
}

void UPG2CheatManager::PG2DrawFight()
{
	EndFightWith(EFightResult::EFR_Draw);
}

void UPG2CheatManager::DebugSetControlScheme(int32 Scheme)
{
	GetGame().GetPlayerProfile()->SetControlScheme(static_cast<uint8>(Scheme));
	if (APG2BoxerFight* Boxer = Cast<APG2BoxerFight>(static_cast<APlayerController*>(GetOuter())->GetPawn()))
		Boxer->SetupTouchControls();
}

void UPG2CheatManager::PG2FightStats()
{
	if (!GetGame().GetFightController())
		return;
	const auto Show = [this](const TCHAR* Who, const TArray<FFightStatistic>& Rounds)
	{
		FFightStatistic Total;
		for (const FFightStatistic& Round : Rounds)
			Total.Merge(Round);
		GetGame().PrintMessage(
			FString::Printf(TEXT("%s: blocks %d, punches landed %d, health left %d, clinches %d (%d won), "
								 "counterattacks %d, special moves %d, super focuses %d, perfect dodges %d, "
								 "parries %d, haymakers %d"),
				Who, Total.Blocks, Total.PunchLanded, Total.Hpleft, Total.ClinchInitation, Total.WinningClinch,
				Total.SuccesfulCounterattacks, Total.SuccesfulSpecialMoves, Total.SucessfulSuperFocuses,
				Total.PerfectDodges, Total.SuccesfulParry, Total.SuccesfulHaymakers));
	};
	Show(TEXT("Player"), GetGame().GetFightController()->PlayerRoundStatistics);
	Show(TEXT("Opponent"), GetGame().GetFightController()->OpponentRoundStatistics);
}

void UPG2CheatManager::ResetFavBoosts()
{
	GetGame().GetPlayerProfile()->GetCurrentFighter()->ForgetBoosts();
	GetGame().GetPlayerProfile()->Save();
}

void UPG2CheatManager::MarketingSetBoxerNames(const FString& P1Name, const FString& P2Name)
{
	const APG2HUD* HUD = GetGame().GetMenuHUD();
	if (HUD && HUD->GetNavigation()->IngameHUD)
		HUD->GetNavigation()->IngameHUD->GetBars()->SetNames(P1Name, P2Name);
}

void UPG2CheatManager::DebugSetCamShakeScale(float Scale)
{
	if (UPG2ControllerGameVisuals* GameVisuals = GetGame().GetControllerGameVisuals())
		GameVisuals->SetCameraShakeMultiplierOverride(Scale);
}

void UPG2CheatManager::DebugSetCamShakeStart(int32 ComboStartShake)
{
	if (UPG2ControllerGameVisuals* GameVisuals = GetGame().GetControllerGameVisuals())
		GameVisuals->CameraShakeTreshold = ComboStartShake;
}

void UPG2CheatManager::DebugSetBloodEffectIntensity(int32 Intensity)
{
	if (UPG2ControllerGameVisuals* GameVisuals = GetGame().GetControllerGameVisuals())
		GameVisuals->SetBloodIntensity(Intensity);
}

void UPG2CheatManager::DebugSetSweatEffectIntensity(int32 Intensity)
{
	if (UPG2ControllerGameVisuals* GameVisuals = GetGame().GetControllerGameVisuals())
		GameVisuals->SetSweatIntensity(Intensity);
}

void UPG2CheatManager::DebugSetHaymakerSlowmoDuration(float Duration)
{
	if (UPG2ControllerGameVisuals* GameVisuals = GetGame().GetControllerGameVisuals())
		GameVisuals->SetHaymakerSlowmoDurationOverride(Duration);
}

void UPG2CheatManager::DebugSetSlowmoEnabled(bool bState)
{
	if (UPG2ControllerGameVisuals* GameVisuals = GetGame().GetControllerGameVisuals())
		GameVisuals->SetHaymakerSlowmoEnabled(bState);
}
