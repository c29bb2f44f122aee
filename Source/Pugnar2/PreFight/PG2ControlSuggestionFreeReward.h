#pragma once

#include "PreFight/PG2ControlSuggestion.h"
#include "PG2ControlSuggestionFreeReward.generated.h"

/** A present, once a day. */
UCLASS()
class UPG2ControlSuggestionFreeReward : public UPG2ControlSuggestion
{
	GENERATED_BODY()

protected:
	virtual void Fill() override;
	virtual bool Act() override;
	virtual FString GetActionText() const override { return Proposal.Reward; }
	virtual bool IsFree() const override { return true; }
};
