#include "Cameras/PG2CameraFightKD.h"

#include "Boxer/PG2BoxerFight.h"
#include "Fight/PG2FightKDMinigame.h"
#include "Fight/PG2PlayerController.h"
#include "World/CameraComponent.h"

namespace
{
constexpr float LongestStep = 4.0f;
}

void APG2CameraFightKD::ResetView()
{
	Super::ResetView();
	Step = EStep::Watch;
	StepTime = 0.0f;
}

void APG2CameraFightKD::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	const APG2BoxerFight* Player = OwningController ? OwningController->GetPawn<APG2BoxerFight>() : nullptr;
	if (!FallenBoxer || !Player || Step == EStep::Stay)
		return;
	// When the player stays down for good, the last picture of him remains. Whoever paid to get up may fall again, and
	// is in the picture only once he lies there.
	const APG2FightKDMinigame* Count = FallenBoxer->GetKDMinigame();
	if (Count && Count->IsActive() && Count->GetKnockedDownBoxer() == Player && !Count->CanGetUp())
	{
		Step = EStep::Stay;
		return;
	}
	const bool bGettingUp = FallenBoxer->Action == EActionType::AT_KnockdownGetUp;
	if (Step == EStep::Watch && bGettingUp)
		Step = EStep::Orbit;
	if (Step == EStep::Orbit && !bGettingUp)
	{
		Step = EStep::Release;
		StepTime = 0.0f;
	}

	StepTime = FMath::Min(StepTime + DeltaSeconds, LongestStep);
	if (Step == EStep::Watch)
		Watch(DeltaSeconds);
	else if (Step == EStep::Orbit)
		Orbit(DeltaSeconds);
	else
		Release(DeltaSeconds);
}

void APG2CameraFightKD::Watch(float DeltaSeconds)
{
	const FVector Target = FallenBoxer->GetSpineLocation() + FVector(0.0f, 0.0f, 20.0f);
	SetView(GetActorLocation(), (Target - GetActorLocation()).Rotation(), true, DeltaSeconds);
	CameraComponent->SetFieldOfView(50.0f - 7.0f * StepTime);
}

void APG2CameraFightKD::Orbit(float DeltaSeconds)
{
	const APG2FightKDMinigame* Minigame = FallenBoxer->GetKDMinigame();
	const bool bFirstLook = !Minigame || Minigame->GetPoints() == 0.0f;
	const float Points = Minigame && FallenBoxer->IsLocalPlayer() ? Minigame->GetPoints() : 0.0f;
	const bool bFaceDown = Minigame && Minigame->GetFall() == APG2FightKDMinigame::FaceDown;
	FVector Direction = FRotator(0.0f, FallenBoxer->GetActorRotation().Yaw + (bFaceDown ? 195.0f : 15.0f), 0.0f)
							.RotateVector(FVector::ForwardVector);
	Direction.Z = 0.5f - 0.05f * Points;
	Direction = Direction.GetSafeNormal();
	const FVector Eye = FallenBoxer->GetSpineLocation() + Direction * (350.0f - 20.0f * Points);
	SetView(Eye, (-Direction).Rotation(), bFirstLook, DeltaSeconds * 0.3f);
	CameraComponent->SetFieldOfView(45.0f);
}

void APG2CameraFightKD::Release(float DeltaSeconds)
{
	const float Left = 1.0f - StepTime / LongestStep;
	CameraComponent->SetFieldOfView(45.0f - 8.0f * (1.0f - Left * Left));
}
