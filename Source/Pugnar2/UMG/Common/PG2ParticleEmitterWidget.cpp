#include "UMG/Common/PG2ParticleEmitterWidget.h"

#include "UI/Widgets/CanvasPanel.h"
#include "UMG/Common/PG2ParticleWidget.h"
#include "World/GameInstance.h"

void UPG2ParticleEmitterWidget::SetupParticlesAndStartEmitting()
{
	if (!CanvasPanelRef)
		return;
	// One particle less than asked for is better than one too many.
	float Total = 0.01f;
	for (const TSubclassOf<UPG2ParticleWidget>& Kind : Particles)
		Total += Kind ? Kind->GetDefaultObject<UPG2ParticleWidget>()->SpawnRatio : 0.0f;

	RemoveParticles();
	for (const TSubclassOf<UPG2ParticleWidget>& Kind : Particles)
	{
		const float Share = Kind ? Kind->GetDefaultObject<UPG2ParticleWidget>()->SpawnRatio / Total : 0.0f;
		const int32 Count = FMath::TruncToInt(Share * static_cast<float>(MaxParticles));
		for (int32 Index = 0; Index < Count; ++Index)
		{
			UPG2ParticleWidget* Particle = CreateWidget<UPG2ParticleWidget>(GetGameInstance(), Kind.Get());
			RuntimeParticlePool.Add(Particle);
			CanvasPanelRef->AddChildToCanvas(Particle)->SetAutoSize(true);
		}
	}
	bParticlesSetUp = true;
}

void UPG2ParticleEmitterWidget::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	if (!bParticlesSetUp)
	{
		if (AutoStart)
			SetupParticlesAndStartEmitting();
		return;
	}
	for (UPG2ParticleWidget* Particle : RuntimeParticlePool)
	{
		Particle->Advance(InDeltaTime);
		if (bEmitting && Particle->CanBeSpawned())
			Particle->Spawn(this);
	}
}

void UPG2ParticleEmitterWidget::RemoveParticles()
{
	for (UPG2ParticleWidget* Particle : RuntimeParticlePool)
		Particle->RemoveFromParent();
	RuntimeParticlePool.Empty();
}

void UPG2ParticleEmitterWidget::ReleaseSlateResources(bool bReleaseChildren)
{
	RemoveParticles();
	bParticlesSetUp = false;
	Super::ReleaseSlateResources(bReleaseChildren);
}
