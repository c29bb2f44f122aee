#pragma once

#include "FightHUD/PG2PanelPause.h"
#include "PG2PanelPauseTrainingMinigame.generated.h"

/** The same during a minigame of the gym. */
UCLASS()
class UPG2PanelPauseTrainingMinigame : public UPG2PanelPause
{
	GENERATED_BODY()

protected:
	virtual void MakeRows() override;
	virtual FString GetSurrenderQuestion() const override;
	virtual void Surrender() override;
};
