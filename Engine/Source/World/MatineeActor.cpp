#include "World/MatineeActor.h"

#include "World/CameraTypes.h"
#include "World/PlayerController.h"
#include "World/World.h"

AMatineeActor::AMatineeActor()
{
	PrimaryActorTick.bCanEverTick = true;
}

void AMatineeActor::Play()
{
	Position = 0.0f;
	bPlaying = true;
	bHalted = false;
	APlayerController* Player = GetWorld()->GetFirstPlayerController();
	if (Player && !Keys.IsEmpty())
		Player->SetViewTarget(this);
}

void AMatineeActor::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	if (!bPlaying || bHalted)
		return;
	Position += DeltaSeconds;
	if (Position < InterpLength)
		return;
	bPlaying = false;
	OnFinished.Broadcast();
}

void AMatineeActor::CalcCamera(float DeltaTime, FMinimalViewInfo& OutView)
{
	if (Keys.IsEmpty())
		return Super::CalcCamera(DeltaTime, OutView);
	int32 Index = 0;
	while (Index + 1 < Keys.Num() && Keys[Index + 1].Time <= Position)
		++Index;
	const FMatineeKey& From = Keys[Index];
	const FMatineeKey& To = Keys[FMath::Min(Index + 1, Keys.Num() - 1)];
	const float Way = To.bCut || To.Time <= From.Time
		? 0.0f
		: FMath::Clamp((Position - From.Time) / (To.Time - From.Time), 0.0f, 1.0f);
	OutView.Location = FMath::Lerp(From.Location, To.Location, Way);
	OutView.Rotation = (FMath::Lerp(From.Target, To.Target, Way) - OutView.Location).Rotation();
	OutView.FOV = FMath::Lerp(From.FieldOfView, To.FieldOfView, Way);
}
