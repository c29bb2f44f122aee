#pragma once

#include "World/PlayerController.h"
#include "PG2HUDPlayerController.generated.h"

/** Leaves all fingers to the HUD. */
UCLASS()
class APG2HUDPlayerController : public APlayerController
{
	GENERATED_BODY()

public:
	virtual bool InputTouch(int32 FingerIndex, ETouchType::Type Type, const FVector2D& Location, float Force) override;
};
