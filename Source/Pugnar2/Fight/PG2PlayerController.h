#pragma once

#include "World/PlayerController.h"
#include "PG2PlayerController.generated.h"

class APG2HUD;

/** The player, in menus and fights. Fingers and the back key go to the HUD first. */
UCLASS()
class APG2PlayerController : public APlayerController
{
	GENERATED_BODY()

public:
	/** Null when the level has a HUD of another kind. */
	APG2HUD* GetGameHUD() const;

	virtual bool InputTouch(int32 FingerIndex, ETouchType::Type Type, const FVector2D& Location, float Force) override;
	virtual bool InputKey(const FKey& Key, EInputEvent Event) override;
};
