#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlParticleEmitter.generated.h"

class UTWHUDImage;

/** A range for each particle to take a value from. */
struct FParticleBox
{
	FVector Min;
	FVector Max;

	FVector GetRandomPoint() const;
};

/** What particles look like and how they move. Lengths are in units of the design. */
struct FParticleSetup
{
	/** Seconds. */
	float Life = 1.0f;
	FParticleBox Spawn;
	FParticleBox Velocity;
	FParticleBox Acceleration;
	FVector Gravity;
	/** Radians a second. */
	float RotationSpeed = 0.0f;
	int32 BurstSize = 1;
	/** Seconds from one burst to the next. */
	float BurstInterval = 1.0f;
	int32 BurstCount = MAX_int32;
	/** Instead of turning. */
	bool bAlignToVelocity = false;
	/** What is further away is smaller and nearer to the middle. */
	bool bPerspective = false;
	/** Evenly spread over the life: colours, and sizes as parts of the picture's. */
	TArray<FLinearColor> ColorKeys;
	TArray<float> SizeKeys;
};

/** Particles of one picture, such as sparks and confetti. */
UCLASS()
class UPG2ControlParticleEmitter : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2ControlParticleEmitter* Create(UTWHUDObject* Parent, int32 AtlasIndex, const FParticleSetup& NewSetup)
	{
		return Make<UPG2ControlParticleEmitter>(Parent, AtlasIndex, NewSetup);
	}
	void Init(UTWHUDObject* NewParent, int32 AtlasIndex, const FParticleSetup& NewSetup);

	virtual void StartEmitting(float Delay = 0.0f);
	virtual void StopEmitting() { bEmitting = false; }
	/** Draws particles near. A sink swallows those that come to it. */
	virtual void AddAttractor(bool bSink, const FVector& Place, float Strength);
	int32 GetLiveCount() const { return LiveParticles.Num(); }
	/** There is room for that many already. */
	int32 GetAllocatedCount() const { return LiveParticles.Max(); }
	/** Nothing more will come. */
	bool IsOver() const { return LiveParticles.IsEmpty() && (!bEmitting || BurstsLeft <= 0); }

	virtual void Tick(float DeltaSeconds) override;
	virtual void Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha) override;

private:
	static constexpr int32 MaxParticles = 1024;
	static constexpr int32 MaxAttractors = 64;

	struct FParticle
	{
		FVector Position;
		FVector Velocity;
		FVector Acceleration;
		float Life;
		float Angle = 0.0f;
	};
	struct FAttractor
	{
		FVector Place;
		float Strength;
		bool bSink;
	};

	/** Never drawn itself. */
	UPROPERTY()
	UTWHUDImage* ParticleImage;
	FParticleSetup Setup;
	TArray<FParticle> LiveParticles;
	TArray<FAttractor> Attractors;
	float EmitTimer = 0.0f;
	int32 BurstsLeft = 0;
	bool bEmitting = false;

	void SpawnParticle();
	void UpdateParticles(float DeltaSeconds);
	/** False when it was swallowed. */
	bool Attract(FParticle& Particle, float DeltaSeconds) const;
	/** The value at that part of the life. */
	template <typename T>
	static T Evaluate(const TArray<T>& Keys, float Part, const T& Default);
};
