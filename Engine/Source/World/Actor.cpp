#include "World/Actor.h"

#include "World/CameraComponent.h"
#include "World/GameInstance.h"
#include "World/World.h"

UGameInstance* AActor::GetGameInstance() const
{
	const UWorld* World = GetWorld();
	return World ? World->GetGameInstance() : nullptr;
}

FTimerManager& AActor::GetWorldTimerManager() const
{
	return GetWorld()->GetTimerManager();
}

void AActor::Destroy()
{
	if (UWorld* World = GetWorld())
		World->RemoveActor(this);
	RouteEnd(EEndPlayReason::Destroyed);
}

void AActor::PostNetReceiveMovement(const FVector& Location, const FRotator& Rotation, const FVector& Velocity)
{
	SetActorLocationAndRotation(Location, Rotation);
}

ENetMode AActor::GetNetMode() const
{
	const UWorld* World = GetWorld();
	return World ? World->GetNetMode() : NM_Standalone;
}

bool AActor::SetActorTransform(const FTransform& Transform)
{
	if (RootComponent)
		RootComponent->SetWorldTransform(Transform);
	return RootComponent != nullptr;
}

bool AActor::SetActorLocation(const FVector& Location)
{
	if (RootComponent)
		RootComponent->SetWorldLocation(Location);
	return RootComponent != nullptr;
}

bool AActor::SetActorRotation(const FRotator& Rotation)
{
	if (RootComponent)
		RootComponent->SetWorldRotation(Rotation);
	return RootComponent != nullptr;
}

bool AActor::SetActorLocationAndRotation(const FVector& Location, const FRotator& Rotation)
{
	return SetActorLocation(Location) && SetActorRotation(Rotation);
}

void AActor::SetActorScale3D(const FVector& Scale)
{
	if (RootComponent)
		RootComponent->SetRelativeScale3D(Scale);
}

void AActor::AttachToActor(AActor* Parent, FAttachmentTransformRules Rules, const FName& SocketName)
{
	if (Parent)
		AttachToComponent(Parent->GetRootComponent(), Rules, SocketName);
}

void AActor::AttachToComponent(USceneComponent* Parent, FAttachmentTransformRules Rules, const FName& SocketName)
{
	if (RootComponent && Parent)
		RootComponent->AttachToComponent(Parent, Rules, SocketName);
}

void AActor::CalcCamera(float DeltaTime, FMinimalViewInfo& OutView)
{
	if (UCameraComponent* Camera = FindComponentByClass<UCameraComponent>())
		return Camera->GetCameraView(DeltaTime, OutView);
	OutView.Location = GetActorLocation();
	OutView.Rotation = GetActorRotation();
}

void AActor::RouteInitialize()
{
	if (bInitialized || bBeingDestroyed)
		return;
	bInitialized = true;
	for (UActorComponent* Component : TArray<UActorComponent*>(Components))
		Component->RouteInitialize();
	PostInitializeComponents();
}

void AActor::RouteBeginPlay()
{
	if (bHasBegunPlay || bBeingDestroyed)
		return;
	bHasBegunPlay = true;
	for (UActorComponent* Component : TArray<UActorComponent*>(Components))
		Component->RouteBeginPlay();
	BeginPlay();
}

void AActor::RouteTick(ETickingGroup Group, float DeltaTime, bool bPaused)
{
	const float OwnDeltaTime = DeltaTime * CustomTimeDilation;
	if (PrimaryActorTick.RunsIn(Group, bPaused))
		Tick(OwnDeltaTime);

	for (UActorComponent* Component : TArray<UActorComponent*>(Components))
	{
		if (Component->PrimaryComponentTick.RunsIn(Group, bPaused) && Component->HasBegunPlay())
			Component->TickComponent(OwnDeltaTime);
	}
}

void AActor::RouteEnd(EEndPlayReason::Type Reason)
{
	if (bBeingDestroyed)
		return;
	bBeingDestroyed = true;

	if (bHasBegunPlay)
	{
		EndPlay(Reason);
		for (UActorComponent* Component : TArray<UActorComponent*>(Components))
			Component->RouteEndPlay(Reason);
		bHasBegunPlay = false;
	}
	Destroyed();

	while (!Components.IsEmpty())
		Components.Last()->DestroyComponent();
	MarkPendingKill();
}
