#pragma once

#include "World/Actor.h"
#include "PG2Camera.generated.h"

class APG2PlayerController;
class UCameraComponent;

/** An eye of the fight. It only moves while somebody looks through it. */
UCLASS()
class APG2Camera : public AActor
{
	GENERATED_BODY()

public:
	APG2Camera();

	/** The least share of the way to a new view that is gone in one frame. */
	UPROPERTY(EditAnywhere)
	float SmoothMin = 0.2f;
	UPROPERTY(EditAnywhere)
	float SmoothSpeed = 8.0f;
	UPROPERTY()
	UCameraComponent* CameraComponent;

	/** The next view is a cut. */
	virtual void ResetView() { bResetView = true; }
	/** Something worth a look happened there. */
	virtual void FocusOn(const FVector& Location, int32 SlowMotionId) {}
	/** A blow from one side. */
	virtual void StartTiltImpulse(bool bNegative, bool bSmall) {}
	virtual void StartPunchPulse() {}

	virtual void BecomeViewTarget(APlayerController* Viewer) override;
	virtual void EndViewTarget(APlayerController* Viewer) override;

protected:
	UPROPERTY()
	APG2PlayerController* OwningController;

	void SetView(const FVector& Location, const FRotator& Rotation, bool bCut, float TimeStep);

private:
	bool bResetView = true;
};
