/*
 * Declares the panel that mirrors the speed bag's tiles: Grid holds the targets, and Targets is a
 * pool whose entries belong to the tile of the same index.
 */
#pragma once

#include "Gym/PG2PanelTrainingMinigameHUD.h"
#include "PG2PanelTrainingMinigameSpeedBagHUD.generated.h"

class UPG2SpeedBagTarget;

/** The targets to tap. */
UCLASS()
class UPG2PanelTrainingMinigameSpeedBagHUD : public UPG2PanelTrainingMinigameHUD
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void Tick(float DeltaSeconds) override;

protected:
	virtual const TCHAR* GetIconArea() const override { return TEXT("icon_hand_bag"); }

private:
	UPROPERTY()
	UTWHUDObject* Grid;
	UPROPERTY()
	TArray<UPG2SpeedBagTarget*> Targets;
	UPROPERTY()
	UTWHUDTextBox* InfoText;
};
