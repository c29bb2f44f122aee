#include "World/GameInstance.h"

#include "World/PlayerController.h"
#include "World/World.h"

APlayerController* UGameInstance::GetFirstLocalPlayerController() const
{
	return World ? World->GetFirstPlayerController() : nullptr;
}
