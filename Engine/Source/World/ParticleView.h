#pragma once

#include "Core/Array.h"
#include "Core/Color.h"
#include "Core/Vector.h"

class UParticleSystemComponent;
struct FParticleEmitter;

/** A dot in the level. */
struct FParticle
{
	FVector Location;
	/** Centimetres across. */
	float Size;
	FLinearColor Color;

	bool operator==(const FParticle&) const = default;
};

/** Tells where the particles of an effect are now. They follow from its age alone, so nobody has to move them. */
class FParticleView
{
public:
	static void Gather(const UParticleSystemComponent& Component, TArray<FParticle>& OutParticles);

private:
	static void AddParticles(const UParticleSystemComponent& Component, const FParticleEmitter& Emitter, int32 Seed,
		TArray<FParticle>& OutParticles);
	static void AddTrails(
		const UParticleSystemComponent& Component, const FParticleEmitter& Emitter, TArray<FParticle>& OutParticles);
};
