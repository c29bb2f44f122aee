#pragma once

#include "Cameras/PG2Camera.h"
#include "PG2CameraFightKD.generated.h"

class APG2BoxerFight;

/** Watches a boxer who goes down, goes round him while he gets up, and lets him go. */
UCLASS()
class APG2CameraFightKD : public APG2Camera
{
	GENERATED_BODY()

public:
	/** Who goes down. */
	void SetFallenBoxer(APG2BoxerFight* Boxer) { FallenBoxer = Boxer; }

	virtual void ResetView() override;
	virtual void Tick(float DeltaSeconds) override;

private:
	enum class EStep : uint8
	{
		Watch,
		Orbit,
		Release,
		Stay
	};

	UPROPERTY()
	APG2BoxerFight* FallenBoxer;
	EStep Step = EStep::Watch;
	/** Seconds. */
	float StepTime = 0.0f;

	void Watch(float DeltaSeconds);
	void Orbit(float DeltaSeconds);
	void Release(float DeltaSeconds);
};
