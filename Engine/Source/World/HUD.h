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
	/** The part of the window on which cameras show what they were placed for. It is as wide as the window. */
	virtual FIntPoint GetStage(const FIntPoint& Window) const { return Window; }
};
