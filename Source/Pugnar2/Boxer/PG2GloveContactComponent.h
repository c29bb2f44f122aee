#pragma once

#include "World/ActorComponent.h"
#include "PG2GloveContactComponent.generated.h"

/** Looks whether a fighting boxer's glove has hit, in the same frame in which one sees it: when everybody has moved. */
UCLASS()
class UPG2GloveContactComponent : public UActorComponent
{
	GENERATED_BODY()

public:
	UPG2GloveContactComponent();

	virtual void TickComponent(float DeltaTime) override;
};
