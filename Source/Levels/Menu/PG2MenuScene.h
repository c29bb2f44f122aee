#pragma once

#include "World/Actor.h"
#include "PG2MenuScene.generated.h"

/** What is seen behind the menus: the player's fighter in the ring, and the places from which menus look at him. */
UCLASS()
class APG2MenuScene : public AActor
{
	GENERATED_BODY()

public:
	virtual void BeginPlay() override;
};
