#pragma once

#include "PreFight/PG2ControlSuggestion.h"
#include "PG2ControlSuggestionStat.generated.h"

class UPG2ControlFillBar;

/** A statistic for which the fighter has earned enough to train it at once. */
UCLASS()
class UPG2ControlSuggestionStat : public UPG2ControlSuggestion
{
	GENERATED_BODY()

protected:
	virtual void Fill() override;
	virtual bool Act() override;
	virtual FString GetActionText() const override;

private:
	UPROPERTY()
	UTWHUDTextBox* LevelText;
	/** What there is to spend. */
	UPROPERTY()
	UTWHUDTextBox* ExperienceText;
	UPROPERTY()
	UTWHUDTextBox* ProgressText;
	UPROPERTY()
	UPG2ControlFillBar* Bar;

	/** The experience for the next level. */
	int32 GetNeeded() const;
	int32 GetHighestLevel() const;
	void ShowLevel();
};
