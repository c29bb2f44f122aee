#include "Cameras/PG2Camera.h"

#include "Fight/PG2PlayerController.h"
#include "World/CameraComponent.h"

APG2Camera::APG2Camera()
{
	constexpr float UsualFOV = 55.0f;
	PrimaryActorTick.bCanEverTick = true;
	PrimaryActorTick.TickGroup = TG_PostUpdateWork;
	SetActorTickEnabled(false);
	CameraComponent = CreateDefaultSubobject<UCameraComponent>(TEXT("CameraComponent"));
	CameraComponent->FieldOfView = UsualFOV;
	RootComponent = CameraComponent;
}

void APG2Camera::BecomeViewTarget(APlayerController* Viewer)
{
	// A guest's view is his own machine's affair.
	if (Viewer && !Viewer->IsLocalController())
		return;
	Super::BecomeViewTarget(Viewer);
	OwningController = Cast<APG2PlayerController>(Viewer);
	bResetView = true;
	SetActorTickEnabled(true);
}

void APG2Camera::EndViewTarget(APlayerController* Viewer)
{
	if (Viewer && !Viewer->IsLocalController())
		return;
	Super::EndViewTarget(Viewer);
	SetActorTickEnabled(false);
}

void APG2Camera::SetView(const FVector& Location, const FRotator& Rotation, bool bCut, float TimeStep)
{
	if (std::exchange(bResetView, false) || bCut)
	{
		SetActorLocationAndRotation(Location, Rotation);
		return;
	}
	const float Way = FMath::Clamp(SmoothSpeed * TimeStep, SmoothMin, 1.0f);
	SetActorLocationAndRotation(FMath::Lerp(GetActorLocation(), Location, Way),
		FQuat::Slerp(GetActorRotation().Quaternion(), Rotation.Quaternion(), Way).Rotator());
}
