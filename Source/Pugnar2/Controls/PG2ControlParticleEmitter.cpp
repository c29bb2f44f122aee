#include "Controls/PG2ControlParticleEmitter.h"

#include "Controls/ControlAssets.h"
#include "Controls/ParticleQuads.h"
#include "HUD/TWHUDImage.h"

FVector FParticleBox::GetRandomPoint() const
{
	return {FMath::FRandRange(Min.X, Max.X), FMath::FRandRange(Min.Y, Max.Y), FMath::FRandRange(Min.Z, Max.Z)};
}

void UPG2ControlParticleEmitter::Init(UTWHUDObject* NewParent, int32 AtlasIndex, const FParticleSetup& NewSetup)
{
	Super::Init(NewParent);
	bWantsTick = true;
	Setup = NewSetup;
	BurstsLeft = Setup.BurstCount;
	ParticleImage = UTWHUDImage::Create(this, NAME_None, AtlasIndex);
	ParticleImage->bVisible = false;
}

void UPG2ControlParticleEmitter::StartEmitting(float Delay)
{
	EmitTimer = Delay;
	bEmitting = true;
}

void UPG2ControlParticleEmitter::AddAttractor(bool bSink, const FVector& Place, float Strength)
{
	if (Attractors.Num() < MaxAttractors)
		Attractors.Add({Place * ControlAssets::GetScale(), Strength, bSink});
}

void UPG2ControlParticleEmitter::SpawnParticle()
{
	if (LiveParticles.Num() >= MaxParticles)
		return;
	const float UIScale = ControlAssets::GetScale();
	const float TopSpeed = (Setup.Velocity.Max - Setup.Velocity.Min).Size();
	FParticle& Particle = LiveParticles.AddDefaulted_GetRef();
	Particle.Position = Setup.Spawn.GetRandomPoint() * UIScale;
	Particle.Velocity = Setup.Velocity.GetRandomPoint().GetSafeNormal() * (TopSpeed * FMath::FRand() * UIScale);
	Particle.Acceleration = (Setup.Acceleration.GetRandomPoint() + Setup.Gravity) * UIScale;
	Particle.Life = Setup.Life;
}

void UPG2ControlParticleEmitter::Tick(float DeltaSeconds)
{
	// Each burst comes at its own time within the frame.
	float Rest = DeltaSeconds;
	EmitTimer -= DeltaSeconds;
	while (EmitTimer < 0.0f && bEmitting && BurstsLeft > 0)
	{
		if (Setup.BurstCount != MAX_int32)
			--BurstsLeft;
		const float SinceBurst = FMath::Min(-EmitTimer, Rest);
		UpdateParticles(Rest - SinceBurst);
		Rest = SinceBurst;
		// Without an interval there is one burst a frame.
		EmitTimer = Setup.BurstInterval > 0.0f ? EmitTimer + Setup.BurstInterval : 0.0f;
		for (int32 Index = 0; Index < Setup.BurstSize; ++Index)
			SpawnParticle();
	}
	UpdateParticles(Rest);
}

bool UPG2ControlParticleEmitter::Attract(FParticle& Particle, float DeltaSeconds) const
{
	constexpr float SinkRadius = 10.0f;
	for (const FAttractor& Attractor : Attractors)
	{
		const FVector Way = Attractor.Place - Particle.Position;
		const float Distance = Way.Size();
		if (Attractor.bSink && Distance <= SinkRadius)
			return false;
		if (Distance > 0.0f)
			Particle.Velocity += (Attractor.bSink ? Way : Way.GetSafeNormal())
				* (Attractor.Strength / (Distance * Distance) * DeltaSeconds);
	}
	return true;
}

void UPG2ControlParticleEmitter::UpdateParticles(float DeltaSeconds)
{
	for (int32 Index = LiveParticles.Num() - 1; Index >= 0; --Index)
	{
		FParticle& Particle = LiveParticles[Index];
		Particle.Life -= DeltaSeconds;
		if (Particle.Life < 0.0f || !Attract(Particle, DeltaSeconds))
		{
			LiveParticles.RemoveAtSwap(Index);
			continue;
		}
		Particle.Velocity += Particle.Acceleration * DeltaSeconds;
		Particle.Position += Particle.Velocity * DeltaSeconds;
		Particle.Angle += Setup.RotationSpeed * DeltaSeconds;
	}
}

template <typename T>
T UPG2ControlParticleEmitter::Evaluate(const TArray<T>& Keys, float Part, const T& Default)
{
	if (Keys.Num() < 2)
		return Keys.IsEmpty() ? Default : Keys[0];
	const float Place = Part * static_cast<float>(Keys.Num() - 1);
	const int32 Index = FMath::Clamp(FMath::FloorToInt(Place), 0, Keys.Num() - 2);
	return FMath::Lerp(Keys[Index], Keys[Index + 1], Place - static_cast<float>(Index));
}

void UPG2ControlParticleEmitter::Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha)
{
	const float Depth = ControlAssets::GetScale() * 256.0f;
	FParticleQuads Quads;
	for (const FParticle& Particle : LiveParticles)
	{
		if (Setup.bPerspective && Particle.Position.Z < 0.0f)
			continue;
		const float Part = 1.0f - Particle.Life / Setup.Life;
		const float Nearness = Setup.bPerspective ? Depth / (Depth + Particle.Position.Z) : 1.0f;
		const FVector2D Middle = Setup.bPerspective ? Size * 0.5f : FVector2D();
		const FVector2D Place = Middle + FVector2D(Particle.Position.X, Particle.Position.Y) * Nearness;
		FLinearColor Color = Evaluate(Setup.ColorKeys, Part, FLinearColor::White);
		Color.A *= DrawAlpha;
		Quads.Add(*ParticleImage, DrawPosition + Place,
			ParticleImage->GetSize() * (Evaluate(Setup.SizeKeys, Part, 1.0f) * Nearness),
			Setup.bAlignToVelocity ? FMath::Atan2(Particle.Velocity.Y, Particle.Velocity.X) : Particle.Angle, Color);
	}
	Quads.Draw(Drawer);
}
