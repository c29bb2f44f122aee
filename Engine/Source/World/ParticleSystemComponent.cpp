#include "World/ParticleSystemComponent.h"

/** How many frames a trail shows. */
static constexpr int32 TrailLength = 12;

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
	FParticleTrail* Known =
		Trails.FindByPredicate([&Trail](const FParticleTrail& Other) { return Other.Source == Trail.Source; });
	if (!Known)
		Known = &Trails.Add_GetRef(Trail);
	const TArray<FVector> Points = Known->Points;
	*Known = Trail;
	Known->Points = Points;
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
	ExtendTrails();
	if (Template && !Template->IsLooping() && Age >= Template->GetDuration())
		Deactivate();
}

void UParticleSystemComponent::ExtendTrails()
{
	const USceneComponent* Carrier = GetAttachParent() ? GetAttachParent() : this;
	for (FParticleTrail& Trail : Trails)
	{
		const FVector First = Carrier->GetSocketLocation(Trail.FirstSocket);
		const FVector Second = Carrier->GetSocketLocation(Trail.SecondSocket);
		Trail.Points.Add(Trail.WidthMode == ETrailWidthMode_FromFirst ? First
				: Trail.WidthMode == ETrailWidthMode_FromSecond		  ? Second
																	  : (First + Second) * 0.5f);
		if (Trail.Points.Num() > TrailLength)
			Trail.Points.RemoveAt(0);
	}
}
