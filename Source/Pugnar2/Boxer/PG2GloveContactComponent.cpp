#include "Boxer/PG2GloveContactComponent.h"

#include "Boxer/PG2BoxerFight.h"

UPG2GloveContactComponent::UPG2GloveContactComponent()
{
	PrimaryComponentTick.bCanEverTick = true;
	PrimaryComponentTick.TickGroup = TG_PostUpdateWork;
}

void UPG2GloveContactComponent::TickComponent(float DeltaTime)
{
	Super::TickComponent(DeltaTime);
	if (APG2BoxerFight* Boxer = Cast<APG2BoxerFight>(GetOwner()))
		Boxer->TestGloveContact();
}
