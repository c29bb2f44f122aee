#pragma once

#include "Object/SubclassOf.h"
#include "GameplayStatics.generated.h"

class AActor;
class APlayerController;
class UGameInstance;
class UParticleSystem;
class UParticleSystemComponent;
class USceneComponent;

namespace EAttachLocation
{
enum Type : uint8
{
	/** The place is seen from what the effect is attached to. */
	KeepRelativeOffset,
	KeepWorldPosition
};
}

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

	/** Start an effect that goes by itself. Null without a template, a world or something to attach it to. */
	static UParticleSystemComponent* SpawnEmitterAtLocation(const UObject* Context, UParticleSystem* Template,
		const FVector& Location, const FRotator& Rotation = FRotator(), bool bAutoDestroy = true);
	static UParticleSystemComponent* SpawnEmitterAttached(UParticleSystem* Template, USceneComponent* Parent,
		const FName& SocketName = NAME_None, const FVector& Location = FVector(), const FRotator& Rotation = FRotator(),
		EAttachLocation::Type LocationType = EAttachLocation::KeepRelativeOffset, bool bAutoDestroy = true);

	/** By short name or full path, when the frame is over. The options follow the name: "Round=3?Training". */
	static void OpenLevel(const UObject* Context, const FName& LevelName, const FString& Options = FString());
};
