#include "PG2StartLevel.h"

#include "Game/PG2ControllerGameLaunch.h"
#include "Game/PG2GameInstance.h"
#include "World/World.h"

void APG2StartLevel::BeginPlay()
{
	Super::BeginPlay();
	const UPG2GameInstance* GameInstance = Cast<UPG2GameInstance>(GetWorld()->GetGameInstance());
	UPG2ControllerGameLaunch* Launch = GameInstance ? GameInstance->GetControllerGameLaunch() : nullptr;
	if (!Launch)
		return;
	Launch->StartSequence();
	Launch->LoadingSequenceFinished();
}
