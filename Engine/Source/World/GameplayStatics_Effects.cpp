#include "World/GameplayStatics.h"

#include "World/ParticleSystemComponent.h"
#include "World/World.h"
#include "World/WorldSettings.h"

static UParticleSystemComponent* MakeEmitter(AActor* Owner, UParticleSystem* Template, bool bAutoDestroy)
{
	if (!Owner || !Template)
		return nullptr;
	UParticleSystemComponent* Emitter = NewObject<UParticleSystemComponent>(Owner);
	Emitter->Template = Template;
	Emitter->bAutoDestroy = bAutoDestroy;
	return Emitter;
}

UParticleSystemComponent* UGameplayStatics::SpawnEmitterAtLocation(const UObject* Context, UParticleSystem* Template,
	const FVector& Location, const FRotator& Rotation, bool bAutoDestroy)
{
	// Somebody must own it, and the level's settings stay as long as the level.
	const UWorld* World = Context ? Context->GetWorld() : nullptr;
	UParticleSystemComponent* Emitter =
		MakeEmitter(World ? World->GetWorldSettings() : nullptr, Template, bAutoDestroy);
	if (!Emitter)
		return nullptr;
	Emitter->SetWorldLocationAndRotation(Location, Rotation);
	Emitter->RegisterComponent();
	return Emitter;
}

UParticleSystemComponent* UGameplayStatics::SpawnEmitterAttached(UParticleSystem* Template, USceneComponent* Parent,
	const FName& SocketName, const FVector& Location, const FRotator& Rotation, EAttachLocation::Type LocationType,
	bool bAutoDestroy)
{
	UParticleSystemComponent* Emitter = MakeEmitter(Parent ? Parent->GetOwner() : nullptr, Template, bAutoDestroy);
	if (!Emitter)
		return nullptr;
	Emitter->AttachToComponent(Parent, FAttachmentTransformRules::KeepRelativeTransform, SocketName);
	if (LocationType == EAttachLocation::KeepWorldPosition)
		Emitter->SetWorldLocationAndRotation(Location, Rotation);
	else
		Emitter->SetRelativeTransform(FTransform(Rotation, Location));
	Emitter->RegisterComponent();
	return Emitter;
}
