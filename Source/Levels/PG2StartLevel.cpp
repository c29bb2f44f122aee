#include "PG2StartLevel.h"

#include "Game/PG2ControllerGameLaunch.h"
#include "Game/PG2GameInstance.h"

/** Seconds. On a fast device the loading screen would only flicker. */
static constexpr float LeastTime = 2.0f;

void APG2StartLevel::BeginPlay()
{
	Super::BeginPlay();
	if (GetLaunch())
		GetLaunch()->StartSequence();
	GetWorldTimerManager().SetTimer(ShownTimer, this, &APG2StartLevel::OnShownLongEnough, LeastTime);
}

UPG2ControllerGameLaunch* APG2StartLevel::GetLaunch() const
{
	const UPG2GameInstance* GameInstance = GetGameInstance<UPG2GameInstance>();
	return GameInstance ? GameInstance->GetControllerGameLaunch() : nullptr;
}

void APG2StartLevel::OnShownLongEnough()
{
	if (GetLaunch())
		GetLaunch()->LoadingSequenceFinished();
}
