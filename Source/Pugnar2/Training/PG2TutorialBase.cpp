#include "Training/PG2TutorialBase.h"

#include "Game/PG2GameInstance.h"
#include "Training/PG2ControllerFlexTutorials.h"
#include "World/EngineUtils.h"
#include "World/PlayerController.h"
#include "World/World.h"

APG2TutorialBase::APG2TutorialBase()
{
	PrimaryActorTick.bCanEverTick = true;
}

APG2TutorialBase* APG2TutorialBase::Find(const UObject* Context)
{
	UWorld* World = Context ? Context->GetWorld() : nullptr;
	const TActorIterator<APG2TutorialBase> Tutorial(World);
	return World && Tutorial ? *Tutorial : nullptr;
}

UPG2GameInstance* APG2TutorialBase::GetPG2GameInstance() const
{
	return GetGameInstance<UPG2GameInstance>();
}

FString APG2TutorialBase::GetLessonText(const TCHAR* Key)
{
	const UPG2ControllerFlexTutorials* Tutorials = UPG2ControllerFlexTutorials::Get();
	return Key && Tutorials ? Tutorials->ResolveText(Key) : FString();
}

void APG2TutorialBase::SetGamePaused(bool bPaused) const
{
	if (APlayerController* Player = GetWorld()->GetFirstPlayerController())
		Player->SetPause(bPaused);
}
