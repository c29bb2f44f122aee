#include "World/Actor.h"

#include "World/CameraComponent.h"
#include "World/GameInstance.h"
#include "World/World.h"

/** Each component that is there now has its turn, and no other one, whatever becomes of the list meanwhile. */
static void ForEach(const TArray<UActorComponent*>& Components, TFunctionRef<void(UActorComponent&)> Call)
{
	// Components of one actor may call those of another, which then lie on top. So no frame has to find room for them.
	static TArray<UActorComponent*> Present;
	const int32 First = Present.Num(), End = First + Components.Num();
	Present.Append(Components);
	for (int32 Index = First; Index < End; ++Index)
		Call(*Present[Index]);
	Present.SetNum(First);
}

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
	ForEach(Components, [](UActorComponent& Component) { Component.RouteInitialize(); });
	PostInitializeComponents();
}

void AActor::RouteBeginPlay()
{
	if (bHasBegunPlay || bBeingDestroyed)
		return;
	bHasBegunPlay = true;
	ForEach(Components, [](UActorComponent& Component) { Component.RouteBeginPlay(); });
	BeginPlay();
}

void AActor::RouteTick(ETickingGroup Group, float DeltaTime, bool bPaused)
{
	const float OwnDeltaTime = DeltaTime * CustomTimeDilation;
	if (PrimaryActorTick.RunsIn(Group, bPaused))
		Tick(OwnDeltaTime);

	const auto Ticks = [=](const UActorComponent* Component)
	{ return Component->PrimaryComponentTick.RunsIn(Group, bPaused) && Component->HasBegunPlay(); };
	// In most groups nobody does.
	if (!Components.ContainsByPredicate(Ticks))
		return;
	ForEach(Components,
		[=](UActorComponent& Component)
		{
			if (Ticks(&Component))
				Component.TickComponent(OwnDeltaTime);
		});
}

void AActor::RouteEnd(EEndPlayReason::Type Reason)
{
	if (bBeingDestroyed)
		return;
	bBeingDestroyed = true;

	if (bHasBegunPlay)
	{
		EndPlay(Reason);
		ForEach(Components, [Reason](UActorComponent& Component) { Component.RouteEndPlay(Reason); });
		bHasBegunPlay = false;
	}
	Destroyed();

	while (!Components.IsEmpty())
		Components.Last()->DestroyComponent();
	MarkPendingKill();
}
