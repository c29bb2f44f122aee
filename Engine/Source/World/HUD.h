#pragma once

#include "World/Actor.h"
#include "HUD.generated.h"

class APlayerController;
class UCanvas;

/** What is drawn over the level. Its owner is the player. It goes on while the game is paused. */
UCLASS()
class AHUD : public AActor
{
	GENERATED_BODY()

public:
	AHUD();

	/** Null outside DrawHUD. */
	UPROPERTY()
	UCanvas* Canvas;
	UPROPERTY()
	bool bShowHUD = true;

	APlayerController* GetOwningPlayerController() const;

	void PostRender(UCanvas* InCanvas);
	virtual void DrawHUD() {}
};
