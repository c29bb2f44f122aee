#pragma once

#include "Fight/PG2GameMode.h"
#include "PG2GameFight.generated.h"

class APG2GameStateFight;

/** A level with a ring. The player gets one of the boxers that its game state knows. */
UCLASS()
class APG2GameFight : public APG2GameMode
{
	GENERATED_BODY()

public:
	APG2GameFight();

	/** Null when the level has a game state of another kind. */
	UFUNCTION(BlueprintPure)
	APG2GameStateFight* GetGameStateFight() const;

	virtual bool IsOpenToGuests() const override { return true; }
	virtual FString PreLogin() const override;

protected:
	virtual void GetBoxers(APG2BoxerFight*& OutFirst, APG2BoxerFight*& OutSecond) const override;
};
