#include "World/PlayerCameraManager.h"

#include "World/CameraShake.h"
#include "World/PlayerController.h"

void APlayerCameraManager::SetViewTarget(AActor* NewTarget, const FViewTargetTransitionParams& NewTransition)
{
	if (!::IsValid(NewTarget))
		NewTarget = GetOwner();
	if (NewTarget == ViewTarget)
		return;

	const bool bWasOnItsWay = TransitionTimeLeft > 0.0f;
	FinishTransition();

	OldViewTarget = ViewTarget;
	OldView = View;
	ViewTarget = NewTarget;
	Transition = NewTransition;
	// Halfway between two targets there is nobody to look through, so the view starts from what was seen last.
	Transition.bLockOutgoing |= bWasOnItsWay;
	TransitionTimeLeft = Transition.BlendTime;
	if (TransitionTimeLeft <= 0.0f)
		FinishTransition();
	ViewTarget->BecomeViewTarget(Cast<APlayerController>(GetOwner()));
}

void APlayerCameraManager::StartCameraFade(
	float FromAlpha, float ToAlpha, float Duration, const FLinearColor& Color, bool bHoldWhenFinished)
{
	Fade.Start(FromAlpha, ToAlpha, Duration, Color, bHoldWhenFinished);
}

void APlayerCameraManager::PlayCameraShake(TSubclassOf<UCameraShake> Class, float Scale)
{
	if (!Class)
		return;
	UCameraShake* Shake = NewObject<UCameraShake>(this, Class);
	Shake->PlayShake(Scale);
	Shakes.Add(Shake);
}

void APlayerCameraManager::UpdateCamera(float DeltaTime)
{
	if (!::IsValid(ViewTarget))
		SetViewTarget(nullptr);

	FMinimalViewInfo NewView;
	ViewTarget->CalcCamera(DeltaTime, NewView);
	BlendFromOldTarget(DeltaTime, NewView);
	ApplyShakes(DeltaTime, NewView);
	View = NewView;
	Fade.Update(DeltaTime);
}

void APlayerCameraManager::FinishTransition()
{
	TransitionTimeLeft = 0.0f;
	if (::IsValid(OldViewTarget))
		OldViewTarget->EndViewTarget(Cast<APlayerController>(GetOwner()));
	OldViewTarget = nullptr;
}

void APlayerCameraManager::BlendFromOldTarget(float DeltaTime, FMinimalViewInfo& NewView)
{
	if (TransitionTimeLeft <= 0.0f)
		return;
	TransitionTimeLeft -= DeltaTime;
	if (TransitionTimeLeft <= 0.0f)
		return FinishTransition();

	if (::IsValid(OldViewTarget) && !Transition.bLockOutgoing)
		OldViewTarget->CalcCamera(DeltaTime, OldView);
	NewView.BlendViewInfo(OldView, 1.0f - Transition.GetBlendAlpha(1.0f - TransitionTimeLeft / Transition.BlendTime));
}

void APlayerCameraManager::ApplyShakes(float DeltaTime, FMinimalViewInfo& NewView)
{
	for (UCameraShake* Shake : Shakes)
		Shake->UpdateAndApply(DeltaTime, NewView);
	Shakes.RemoveAll([](const UCameraShake* Shake) { return Shake->IsFinished(); });
}
