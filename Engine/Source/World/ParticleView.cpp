#include "World/ParticleView.h"

#include "World/ParticleSystemComponent.h"

namespace
{
/** Those who start an effect may change its colour, strength and direction by these names. */
FLinearColor GetColor(const UParticleSystemComponent& Component, const FParticleEmitter& Emitter)
{
	FLinearColor Color = Emitter.Color;
	if (const FVector* Tint = Component.GetVectorParameters().Find(TEXT("Color")))
		Color = FLinearColor(Tint->X, Tint->Y, Tint->Z, Color.A);
	if (const float* Alpha = Component.GetFloatParameters().Find(TEXT("Alpha")))
		Color.A *= *Alpha;
	return Color;
}

/** A given velocity says where to, but not how fast: a fist is faster than what it leaves in the air. */
FVector GetVelocity(const UParticleSystemComponent& Component, const FParticleEmitter& Emitter)
{
	const FVector* Given = Component.GetVectorParameters().Find(TEXT("Velocity"));
	if (Given && !Given->IsNearlyZero())
		return Given->GetSafeNormal() * Emitter.Velocity.Size();
	return Component.GetComponentTransform().GetRotation().RotateVector(Emitter.Velocity);
}

int32 GetCount(const UParticleSystemComponent& Component, const FParticleEmitter& Emitter)
{
	const float* Intensity = Component.GetFloatParameters().Find(TEXT("Intensity"));
	const float Count = static_cast<float>(Emitter.Count) * (Intensity ? FMath::Clamp(*Intensity, 0.0f, 4.0f) : 1.0f);
	return FMath::CeilToInt(Count);
}

FVector Spread(FRandomStream& Random, const FVector& Range)
{
	return FVector(Random.FRandRange(-1.0f, 1.0f), Random.FRandRange(-1.0f, 1.0f), Random.FRandRange(-1.0f, 1.0f))
		* Range;
}
}

void FParticleView::Gather(const UParticleSystemComponent& Component, TArray<FParticle>& OutParticles)
{
	if (!Component.IsActive() || !Component.Template || !Component.IsVisible())
		return;
	int32 Seed = static_cast<int32>(Component.GetUniqueID());
	for (const FParticleEmitter& Emitter : Component.Template->Emitters)
	{
		++Seed;
		if (!Component.IsEmitterEnabled(Emitter.Name))
			continue;
		if (Emitter.bTrail)
			AddTrails(Component, Emitter, OutParticles);
		else
			AddParticles(Component, Emitter, Seed, OutParticles);
	}
}

void FParticleView::AddParticles(const UParticleSystemComponent& Component, const FParticleEmitter& Emitter, int32 Seed,
	TArray<FParticle>& OutParticles)
{
	if (Emitter.Lifetime <= 0.0f)
		return;
	const FTransform Place = Component.GetComponentTransform();
	const FVector Velocity = GetVelocity(Component, Emitter);
	const FLinearColor Color = GetColor(Component, Emitter);
	const float LoopTime = Component.Template->LoopTime;
	const int32 Count = GetCount(Component, Emitter);
	for (int32 Index = 0; Index < Count; ++Index)
	{
		// In a loop they don't all begin at the same time.
		const float Delay =
			Emitter.bLooping ? Emitter.Lifetime * static_cast<float>(Index) / static_cast<float>(Count) : 0.0f;
		const float Time = Component.GetAge() - Delay;
		const int32 Round = Emitter.bLooping ? FMath::FloorToInt(Time / Emitter.Lifetime) : 0;
		const float Age = Time - static_cast<float>(Round) * Emitter.Lifetime;
		const bool bTooLate = LoopTime > 0.0f && Component.GetAge() - Age > LoopTime;
		if (Time < 0.0f || Age > Emitter.Lifetime || bTooLate)
			continue;

		FRandomStream Random(Seed * 7919 + Round * 104729 + Index * 31);
		Random.FRand();
		const FVector Start = Place.TransformPosition(Emitter.Location + Spread(Random, Emitter.LocationSpread));
		const FVector Way = (Velocity + Spread(Random, Emitter.VelocitySpread)) * Age
			+ FVector(0.0f, 0.0f, 0.5f * Emitter.Gravity * Age * Age);
		const float Left = 1.0f - Age / Emitter.Lifetime;
		OutParticles.Add({Start + Way, Emitter.Size * (0.5f + 0.5f * Left),
			FLinearColor(Color.R, Color.G, Color.B, Color.A * FMath::Min(2.0f * Left, 1.0f))});
	}
}

void FParticleView::AddTrails(
	const UParticleSystemComponent& Component, const FParticleEmitter& Emitter, TArray<FParticle>& OutParticles)
{
	const FLinearColor Color = GetColor(Component, Emitter);
	for (const FParticleTrail& Trail : Component.GetTrails())
	{
		for (int32 Index = 0; Index < Trail.Points.Num() && Trail.bRenderGeometry; ++Index)
		{
			// The newest is the last.
			const float Share = static_cast<float>(Index + 1) / static_cast<float>(Trail.Points.Num());
			OutParticles.Add({Trail.Points[Index], Emitter.Size * Trail.Width * Share,
				FLinearColor(Color.R, Color.G, Color.B, Color.A * Share)});
		}
	}
}
