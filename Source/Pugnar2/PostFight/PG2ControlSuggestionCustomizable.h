#pragma once

#include "PostFight/PG2ControlSuggestion.h"
#include "PG2ControlSuggestionCustomizable.generated.h"

/** Clothes to put on, to improve or to buy. */
UCLASS()
class UPG2ControlSuggestionCustomizable : public UPG2ControlSuggestion
{
	GENERATED_BODY()

protected:
	virtual void Fill() override;
	virtual bool Act() override;

private:
	bool IsOwned() const;
	bool IsEquipped() const;
	int32 GetLevel() const;
	/** What the fighter gains and loses, statistic by statistic. */
	FString DescribeChange() const;
};
