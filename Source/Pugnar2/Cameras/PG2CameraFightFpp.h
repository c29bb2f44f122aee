#pragma once

#include "Cameras/PG2CameraFightBase.h"
#include "PG2CameraFightFpp.generated.h"

/** Through the eyes of the player's boxer. */
UCLASS()
class UPG2CameraFightFpp : public UPG2CameraFightBase
{
	GENERATED_BODY()

public:
	UPG2CameraFightFpp() { SmoothMin = 1.0f; }

protected:
	virtual void UpdateView(const APG2BoxerFight& Player, const APG2BoxerFight& Opponent, float DeltaTime) override;
};
