#pragma once

#include "Core/Set.h"
#include "World/ParticleSystem.h"
#include "World/PrimitiveComponent.h"
#include "ParticleSystemComponent.generated.h"

/** Where a trail's width grows from its middle line. */
UENUM()
enum ETrailWidthMode : uint8
{
	ETrailWidthMode_FromCentre,
	ETrailWidthMode_FromFirst,
	ETrailWidthMode_FromSecond
};

/** The band that something draws behind it: between two sockets of what the effect is attached to. */
struct FParticleTrail
{
	/** Whoever asked for it: an animation's window. */
	TWeakObjectPtr<UObject> Source;
	FName FirstSocket;
	FName SecondSocket;
	ETrailWidthMode WidthMode = ETrailWidthMode_FromCentre;
	float Width = 1.0f;
	bool bRenderGeometry = true;
	/** Where it was, the newest last. */
	TArray<FVector> Points;
};

/** Plays an effect where it is. */
UCLASS()
class UParticleSystemComponent : public UPrimitiveComponent
{
	GENERATED_BODY()

public:
	UParticleSystemComponent();

	UPROPERTY()
	UParticleSystem* Template;
	UPROPERTY()
	bool bAutoActivate = true;
	/** Goes when the effect is over. */
	UPROPERTY()
	bool bAutoDestroy = false;

	void SetTemplate(UParticleSystem* NewTemplate);
	void Activate(bool bReset = false);
	void ActivateSystem(bool bReset = false) { Activate(bReset); }
	void Deactivate();
	void DeactivateSystem() { Deactivate(); }
	bool IsActive() const { return bActive; }
	/** Seconds since it started. */
	float GetAge() const { return Age; }

	void SetEmitterEnable(const FName& EmitterName, bool bEnabled);
	bool IsEmitterEnabled(const FName& EmitterName) const { return !DisabledEmitters.Contains(EmitterName); }

	void SetFloatParameter(const FName& Name, float Value) { FloatParameters.Add(Name, Value); }
	void SetVectorParameter(const FName& Name, const FVector& Value) { VectorParameters.Add(Name, Value); }
	void SetColorParameter(const FName& Name, const FLinearColor& Value) { ColorParameters.Add(Name, Value); }
	const TMap<FName, float>& GetFloatParameters() const { return FloatParameters; }
	const TMap<FName, FVector>& GetVectorParameters() const { return VectorParameters; }
	const TMap<FName, FLinearColor>& GetColorParameters() const { return ColorParameters; }

	/** Starts the trail of this source, or changes it. */
	void SetTrail(const FParticleTrail& Trail);
	void EndTrail(const UObject* Source);
	const TArray<FParticleTrail>& GetTrails() const { return Trails; }

	virtual void BeginPlay() override;
	virtual void TickComponent(float DeltaTime) override;

private:
	bool bActive = false;
	float Age = 0.0f;
	TSet<FName> DisabledEmitters;
	TMap<FName, float> FloatParameters;
	TMap<FName, FVector> VectorParameters;
	TMap<FName, FLinearColor> ColorParameters;
	TArray<FParticleTrail> Trails;

	void ExtendTrails();
};
