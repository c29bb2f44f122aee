#pragma once

#include "FightHUD/PG2PanelPause.h"
#include "PG2PanelPauseTrainingMinigame.generated.h"

class UTWHUDImage;

/** The same during a minigame of the gym. */
UCLASS()
class UPG2PanelPauseTrainingMinigame : public UPG2PanelPause
{
	GENERATED_BODY()

public:
	virtual void OnShow() override;
	/** The exercises of a town have spectators. */
	virtual void OnHide() override;

protected:
	virtual void MakeRows() override;
	virtual const TCHAR* GetQuestionKey() const override { return TEXT("GIVE UP MINIGAME"); }
	/** Only the career's exercises take some of it. */
	virtual bool IsConditionAtStake() const override;
	virtual int32 GetConditionPenalty() const override;
	virtual void Surrender() override;

private:
	/** By the way of playing that each stands for. */
	UPROPERTY()
	TArray<UTWHUDImage*> ControlMarks;

	void MakeControlsRow(const TCHAR* Area);
	void ChooseControls(int32 Scheme);
	void MarkControls(int32 Chosen);
};
