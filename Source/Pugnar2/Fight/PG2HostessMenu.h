#pragma once

#include "Fight/PG2Pawn.h"
#include "PG2HostessMenu.generated.h"

class UAnimSequence;

/** Walks through the menus' ring with a sign. */
UCLASS()
class APG2HostessMenu : public APG2Pawn
{
	GENERATED_BODY()

public:
	UPROPERTY(EditAnywhere)
	TArray<UAnimSequence*> Animations;
};
