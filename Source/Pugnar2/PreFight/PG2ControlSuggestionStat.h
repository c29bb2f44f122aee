#pragma once

#include "PreFight/PG2ControlSuggestion.h"
#include "PG2ControlSuggestionStat.generated.h"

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
	/** The experience for the next level. */
	int32 GetNeeded() const;
};
