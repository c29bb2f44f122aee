#include "Fight/PG2GameStateFight.h"

#include "Boxer/PG2BoxerFight.h"
#include "Cameras/PG2CameraFight.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fight/PG2PlayerController.h"
#include "Game/PG2ControllerDevicePerformance.h"
#include "Game/PG2GameInstance.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "World/World.h"

void APG2GameStateFight::CheckCrowdRemoval()
{
	const UPG2GameInstance* Game = GetPG2GameInstance();
	UPG2ControllerOnlineSettings* Settings = Game ? Game->GetControllerOnlineSettings() : nullptr;
	const UPG2ControllerDevicePerformance* Device = Game ? Game->GetControllerDevicePerformance() : nullptr;
	if (!Settings || !Device || !Settings->GetBool(TEXT("Enabled"), TEXT("CrowdRemove"), true))
		return;
	constexpr int32 WeakDevice = 5;
	if (Device->GetDevicePerformanceLevel()
		<= Settings->GetInt(TEXT("MaxDeviceProfile"), TEXT("CrowdRemove"), WeakDevice))
		CrowdRemove();
}

void APG2GameStateFight::CrowdRemove()
{
	for (AActor* Actor : GetWorld()->GetActors())
	{
		if (!Actor->GetName().Contains(TEXT("crowd")))
			continue;
		Actor->SetActorHiddenInGame(true);
		Actor->SetActorScale3D(FVector::ZeroVector);
	}
}

void APG2GameStateFight::SwapProfiles()
{
	const UPG2GameInstance* Game = GetPG2GameInstance();
	if (!Game || !IsFightPossible())
		return;
	UPG2FighterProfile* First = Boxer1->FighterProfile;
	Boxer1->SetProfile(Boxer2->FighterProfile);
	Boxer2->SetProfile(First);
}

void APG2GameStateFight::SetCamera(int32 Index)
{
	if (Index >= 0 && DefaultCamera)
		DefaultCamera->ChangeCamera(static_cast<ECameraMode>(Index));
	else if (APG2PlayerController* Player = Index < 0 ? GetPlayerController() : nullptr)
		Player->SetCameraState(nullptr, static_cast<ECameraState>(-Index - 1), FViewTargetTransitionParams());
}

void APG2GameStateFight::SetRounds(int32 Length, int32 Count)
{
	RoundIndex = 0;
	RoundTime = 0;
	FightConfig.RoundLength = Length;
	FightConfig.RoundsCount = Count;
	UPG2CurrentFightController* Fight = UPG2CurrentFightController::Get();
	if (!Fight)
		return;
	Fight->ServerFightConfig.RoundLength = Length;
	Fight->ServerFightConfig.RoundsCount = Count;
	Fight->SetCurrentRound(0);
	Fight->ResetRoundStatistics();
}

void APG2GameStateFight::SetFightersToTPose()
{
	for (APG2BoxerFight* Boxer : {Boxer1, Boxer2})
	{
		if (Boxer)
			Boxer->MultiSetAction(EActionType::AT_TPose);
	}
}
