#include "World/ParticleSystemComponent.h"

UParticleSystemComponent::UParticleSystemComponent()
{
	PrimaryComponentTick.bCanEverTick = true;
	PrimaryComponentTick.TickGroup = TG_PostUpdateWork;
	SetCollisionEnabled(ECollisionEnabled::NoCollision);
}

void UParticleSystemComponent::SetTemplate(UParticleSystem* NewTemplate)
{
	Template = NewTemplate;
	DisabledEmitters.Empty();
	Age = 0.0f;
	if (bAutoActivate && HasBegunPlay())
		Activate(true);
}

void UParticleSystemComponent::Activate(bool bReset)
{
	if (!bActive || bReset)
		Age = 0.0f;
	bActive = Template != nullptr;
}

void UParticleSystemComponent::Deactivate()
{
	bActive = false;
	if (bAutoDestroy && HasBegunPlay())
		DestroyComponent();
}

void UParticleSystemComponent::SetEmitterEnable(const FName& EmitterName, bool bEnabled)
{
	if (bEnabled)
		DisabledEmitters.Remove(EmitterName);
	else
		DisabledEmitters.Add(EmitterName);
}

void UParticleSystemComponent::SetTrail(const FParticleTrail& Trail)
{
	EndTrail(Trail.Source.Get());
	Trails.Add(Trail);
}

void UParticleSystemComponent::EndTrail(const UObject* Source)
{
	Trails.RemoveAll([Source](const FParticleTrail& Trail) { return Trail.Source.Get() == Source; });
}

void UParticleSystemComponent::BeginPlay()
{
	Super::BeginPlay();
	if (bAutoActivate)
		Activate();
}

void UParticleSystemComponent::TickComponent(float DeltaTime)
{
	if (!bActive)
		return;
	Age += DeltaTime;
	if (Template && !Template->IsLooping() && Age >= Template->GetDuration())
		Deactivate();
}
