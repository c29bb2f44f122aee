#pragma once

#include "Object/SubclassOf.h"
#include "GameplayStatics.generated.h"

class AActor;
class APlayerController;
class UGameInstance;

/** Short ways from any object of a level to others. Each may find nothing. */
UCLASS()
class UGameplayStatics : public UObject
{
	GENERATED_BODY()

public:
	static UGameInstance* GetGameInstance(const UObject* Context);
	/** There is one player; others than 0 are missing. */
	static APlayerController* GetPlayerController(const UObject* Context, int32 PlayerIndex);

	static void GetAllActorsOfClass(const UObject* Context, TSubclassOf<AActor> Class, TArray<AActor*>& OutActors);
	static void GetAllActorsWithTag(const UObject* Context, const FName& Tag, TArray<AActor*>& OutActors);
	static void GetAllActorsOfClassWithTag(
		const UObject* Context, TSubclassOf<AActor> Class, const FName& Tag, TArray<AActor*>& OutActors);

	/** By short name or full path, when the frame is over. The options follow the name: "Round=3?Training". */
	static void OpenLevel(const UObject* Context, const FName& LevelName, const FString& Options = FString());
};
