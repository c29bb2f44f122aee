#pragma once

#include "Object/SubclassOf.h"
#include "World/Actor.h"
#include "World/CameraFade.h"
#include "World/CameraTypes.h"
#include "PlayerCameraManager.generated.h"

class UCameraShake;

/** What the player sees of the level: through whose eyes, shaken how, and behind which fade. Its owner is the player.
 */
UCLASS()
class APlayerCameraManager : public AActor
{
	GENERATED_BODY()

public:
	/** The view goes over to the new target. Without one it falls back to the player controller. */
	void SetViewTarget(AActor* NewTarget, const FViewTargetTransitionParams& NewTransition = {});
	/** Where the view is or is going to. */
	AActor* GetViewTarget() const { return ViewTarget; }

	FVector GetCameraLocation() const { return View.Location; }
	FRotator GetCameraRotation() const { return View.Rotation; }
	float GetFOVAngle() const { return View.FOV; }

	/** Covers the view with a colour, from one share to another. Without hold the colour is gone when the time is over.
	 */
	virtual void StartCameraFade(
		float FromAlpha, float ToAlpha, float Duration, const FLinearColor& Color, bool bHoldWhenFinished = false);
	void StopCameraFade() { Fade.Stop(); }
	const FCameraFade& GetFade() const { return Fade; }

	void PlayCameraShake(TSubclassOf<UCameraShake> Class, float Scale = 1.0f);

	void UpdateCamera(float DeltaTime);

private:
	UPROPERTY()
	AActor* ViewTarget;
	/** Null unless the view is on its way. */
	UPROPERTY()
	AActor* OldViewTarget;
	UPROPERTY()
	TArray<UCameraShake*> Shakes;

	FMinimalViewInfo View;
	FMinimalViewInfo OldView;
	FViewTargetTransitionParams Transition;
	float TransitionTimeLeft = 0.0f;
	FCameraFade Fade;

	void FinishTransition();
	void BlendFromOldTarget(float DeltaTime, FMinimalViewInfo& NewView);
	void ApplyShakes(float DeltaTime, FMinimalViewInfo& NewView);
};
