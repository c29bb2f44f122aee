#include "Cameras/PG2CameraFight.h"

#include "Cameras/PG2CameraFightBase.h"
#include "Fight/PG2WorldSettings.h"
#include "World/World.h"

APG2CameraFight::APG2CameraFight()
{
	CameraList.SetNum(static_cast<int32>(ECameraMode::CM_Max));
}

void APG2CameraFight::AddCameraMode(ECameraMode Mode, TSubclassOf<UPG2CameraFightBase> CameraTemplate)
{
	const int32 Index = static_cast<int32>(Mode);
	if (!CameraTemplate || !CameraList.IsValidIndex(Index))
		return;
	CameraList[Index] = NewObject<UPG2CameraFightBase>(this, CameraTemplate);
	CameraList[Index]->SetCamera(this);
	if (Mode == ECameraMode::CM_Side)
		ChangeCamera(Mode);
}

void APG2CameraFight::ChangeCamera(ECameraMode Mode)
{
	const int32 Index = static_cast<int32>(Mode);
	if (!CameraList.IsValidIndex(Index) || !CameraList[Index] || (ActiveCamera && Mode == ActiveMode))
		return;
	ActiveMode = Mode;
	ActiveCamera = CameraList[Index];
	ActiveCamera->Activate();
}

void APG2CameraFight::ResetView()
{
	Super::ResetView();
	if (ActiveCamera)
		ActiveCamera->Activate();
}

void APG2CameraFight::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	if (ActiveCamera)
		ActiveCamera->UpdateCamera(DeltaSeconds);
}

void APG2CameraFight::FocusOn(const FVector& Location, int32 SlowMotionId)
{
	constexpr int32 NoSlowMotion = -1;
	if (!ActiveCamera)
		return;
	ActiveCamera->FocusOn(Location);
	APG2WorldSettings* Settings = Cast<APG2WorldSettings>(GetWorld()->GetWorldSettings());
	if (Settings && SlowMotionId != NoSlowMotion)
		Settings->SlowMotion.Start(
			{.Dilation = 0.05f, .Hold = 0.35f, .BlendIn = 0.05f, .BlendOut = 0.2f}, SlowMotionId);
}

void APG2CameraFight::StartTiltImpulse(bool bNegative, bool bSmall)
{
	if (ActiveCamera)
		ActiveCamera->StartTiltImpulse(bNegative, bSmall);
}

void APG2CameraFight::StartPunchPulse()
{
	if (ActiveCamera)
		ActiveCamera->StartPunchPulse();
}
