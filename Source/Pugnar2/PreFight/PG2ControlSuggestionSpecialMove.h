#pragma once

#include "PreFight/PG2ControlSuggestion.h"
#include "PG2ControlSuggestionSpecialMove.generated.h"

struct FSpecialMove;

/** A special move to use, or the one in use to train further. */
UCLASS()
class UPG2ControlSuggestionSpecialMove : public UPG2ControlSuggestion
{
	GENERATED_BODY()

protected:
	virtual void Fill() override;
	virtual bool Act() override;
	virtual FString GetActionText() const override;
	virtual bool IsFree() const override { return !IsEquipped(); }

private:
	/** What the button says. */
	bool bUpgrade = false;

	const FSpecialMove* GetMove() const;
	bool IsEquipped() const;
	/** From 1. */
	int32 GetLevel() const;
};
