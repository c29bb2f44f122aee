#include "World/GameplayStatics.h"

#include "World/Engine.h"
#include "World/EngineUtils.h"

UGameInstance* UGameplayStatics::GetGameInstance(const UObject* Context)
{
	const UWorld* World = Context ? Context->GetWorld() : nullptr;
	return World ? World->GetGameInstance() : nullptr;
}

APlayerController* UGameplayStatics::GetPlayerController(const UObject* Context, int32 PlayerIndex)
{
	const UWorld* World = Context ? Context->GetWorld() : nullptr;
	return World && PlayerIndex == 0 ? World->GetFirstPlayerController() : nullptr;
}

void UGameplayStatics::GetAllActorsOfClass(
	const UObject* Context, TSubclassOf<AActor> Class, TArray<AActor*>& OutActors)
{
	GetAllActorsOfClassWithTag(Context, Class, NAME_None, OutActors);
}

void UGameplayStatics::GetAllActorsWithTag(const UObject* Context, const FName& Tag, TArray<AActor*>& OutActors)
{
	GetAllActorsOfClassWithTag(Context, AActor::StaticClass(), Tag, OutActors);
}

void UGameplayStatics::GetAllActorsOfClassWithTag(
	const UObject* Context, TSubclassOf<AActor> Class, const FName& Tag, TArray<AActor*>& OutActors)
{
	OutActors.Empty();
	for (TActorIterator<AActor> Actor(Context ? Context->GetWorld() : nullptr, Class); Actor; ++Actor)
	{
		if (Tag.IsNone() || Actor->ActorHasTag(Tag))
			OutActors.Add(*Actor);
	}
}

void UGameplayStatics::OpenLevel(const UObject* Context, const FName& LevelName, const FString& Options)
{
	GEngine->SetClientTravel(Context->GetWorld(), *(LevelName.ToString() + TEXT("?") + Options));
}
