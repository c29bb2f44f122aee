#pragma once

#include "World/ActorComponent.h"
#include "PG2ANZUActionComponent.generated.h"

/** What becomes of an actor beside a place for adverts. */
UENUM()
enum class EANZUActionType : uint8
{
	AAT_None,
	AAT_DestroyActorWhenSlotActive,
	AAT_DestroyActorWhenSlotInactive
};

/** Takes its actor away when it makes no sense without an advert, such as the frame of one. */
UCLASS()
class UPG2ANZUActionComponent : public UActorComponent
{
	GENERATED_BODY()

public:
	UPROPERTY(EditAnywhere)
	FString SlotId = TEXT("Unknown");
	UPROPERTY(EditAnywhere)
	EANZUActionType ActionType = EANZUActionType::AAT_None;

	virtual void BeginPlay() override;
};
