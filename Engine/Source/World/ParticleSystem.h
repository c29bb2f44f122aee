#pragma once

#include "Core/Color.h"
#include "Core/Vector.h"
#include "Object/Object.h"
#include "ParticleSystem.generated.h"

/** One kind of particle, and how it flies. */
USTRUCT()
struct FParticleEmitter
{
	GENERATED_BODY()

	UPROPERTY()
	FName Name;
	UPROPERTY()
	FLinearColor Color = FLinearColor::White;
	/** Centimetres. */
	UPROPERTY()
	float Size = 2.0f;
	UPROPERTY()
	int32 Count = 12;
	/** Seconds that a particle lives. */
	UPROPERTY()
	float Lifetime = 0.5f;
	/** Where it starts, and how far from there. */
	UPROPERTY()
	FVector Location;
	UPROPERTY()
	FVector LocationSpread;
	/** In which direction and how fast it starts, and how far it may stray from that. */
	UPROPERTY()
	FVector Velocity;
	UPROPERTY()
	FVector VelocitySpread{60.0f};
	UPROPERTY()
	float Gravity = 0.0f;
	/** Begins anew until somebody stops it. */
	UPROPERTY()
	bool bLooping = false;
	/** Draws a band between two sockets while an animation asks for it. */
	UPROPERTY()
	bool bTrail = false;
};

/** An effect. Comes from `Name.particles.json`, which has these properties. */
UCLASS()
class UParticleSystem : public UObject
{
	GENERATED_BODY()

public:
	UPROPERTY()
	TArray<FParticleEmitter> Emitters;
	/** Seconds after which loops start no more particles; 0 is for ever. */
	UPROPERTY()
	float LoopTime = 0.0f;

	/** Somebody has to stop it. */
	bool IsLooping() const;
	/** Seconds until the last particle is gone, unless it goes on for ever. */
	float GetDuration() const;
};
