#include "Marketing/PG2ANZUActionComponent.h"

#include "Game/PG2GameInstance.h"
#include "World/Actor.h"

void UPG2ANZUActionComponent::BeginPlay()
{
	Super::BeginPlay();
	const UPG2GameInstance* GameInstance = GetOwner()->GetGameInstance<UPG2GameInstance>();
	if (ActionType == EANZUActionType::AAT_DestroyActorWhenSlotInactive && GameInstance
		&& GameInstance->GetControllerANZU())
		GetOwner()->Destroy();
}
