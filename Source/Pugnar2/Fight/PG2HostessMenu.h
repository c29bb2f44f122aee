#pragma once

#include "Fight/PG2Pawn.h"
#include "World/TimerManager.h"
#include "PG2HostessMenu.generated.h"

class APG2BoxerMenu;
class UAnimSequence;

/** Stands with the boxer of the menus. */
UCLASS()
class APG2HostessMenu : public APG2Pawn
{
	GENERATED_BODY()

public:
	UPROPERTY(EditAnywhere)
	TArray<UAnimSequence*> Animations;

	virtual void BeginPlay() override;

private:
	UPROPERTY()
	APG2BoxerMenu* Boxer;
	FTimerHandle PlacementTimer;

	/** Tries again until there is a boxer. */
	void JoinBoxer();
	void JoinSoon();
};
