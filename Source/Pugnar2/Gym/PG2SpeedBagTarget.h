#pragma once

#include "HUD/TWHUDButton.h"
#include "PG2SpeedBagTarget.generated.h"

class UTWHUDImage;
struct FMinigameSpeedTile;

/** A target of the speed bag: a disc, and a ring that closes as its time runs out. */
UCLASS()
class UPG2SpeedBagTarget : public UTWHUDButton
{
	GENERATED_BODY()

public:
	void Init(UTWHUDObject* NewParent);

	/** That of the minigame. */
	int32 Number = 0;

	void Show(const FMinigameSpeedTile& Tile);
	virtual void Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha) override;

private:
	/** What it brings. */
	UPROPERTY()
	UTWHUDImage* BonusIcon;
	FLinearColor Color;
	/** Of its time, from 1 to 0. */
	float Left = 1.0f;
};
