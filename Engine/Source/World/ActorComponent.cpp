#include "World/ActorComponent.h"

#include "World/Actor.h"

UActorComponent::UActorComponent()
{
	if (AActor* Owner = GetOwner())
		Owner->Components.Add(this);
}

AActor* UActorComponent::GetOwner() const
{
	return GetTypedOuter<AActor>();
}

void UActorComponent::RegisterComponent()
{
	const AActor* Owner = GetOwner();
	if (!Owner)
		return;
	if (Owner->IsInitialized())
		RouteInitialize();
	if (Owner->HasActorBegunPlay())
		RouteBeginPlay();
}

void UActorComponent::DestroyComponent()
{
	RouteEndPlay(EEndPlayReason::Destroyed);
	if (AActor* Owner = GetOwner())
		Owner->Components.Remove(this);
	MarkPendingKill();
}

void UActorComponent::RouteInitialize()
{
	if (!bInitialized)
	{
		bInitialized = true;
		InitializeComponent();
	}
}

void UActorComponent::RouteBeginPlay()
{
	if (!bHasBegunPlay)
	{
		bHasBegunPlay = true;
		BeginPlay();
	}
}

void UActorComponent::RouteEndPlay(EEndPlayReason::Type Reason)
{
	if (bHasBegunPlay)
	{
		bHasBegunPlay = false;
		EndPlay(Reason);
	}
}
