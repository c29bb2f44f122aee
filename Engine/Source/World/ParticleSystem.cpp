#include "World/ParticleSystem.h"

#include "Object/AssetLoading.h"
#include "Object/ObjectFile.h"

static const FAssetKind ParticleSystems(TEXT("particles.json"), ObjectFileLoader<UParticleSystem>());

bool UParticleSystem::IsLooping() const
{
	return LoopTime <= 0.0f
		&& Emitters.ContainsByPredicate(
			[](const FParticleEmitter& Emitter) { return Emitter.bLooping || Emitter.bTrail; });
}

float UParticleSystem::GetDuration() const
{
	float Duration = 0.0f;
	for (const FParticleEmitter& Emitter : Emitters)
		Duration = FMath::Max(Duration, Emitter.Lifetime);
	return Duration + LoopTime;
}
