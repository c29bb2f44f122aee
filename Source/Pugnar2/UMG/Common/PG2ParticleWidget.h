#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2ParticleWidget.generated.h"

class UPG2ParticleEmitterWidget;

/** One of many that fly over a screen, in a straight line, again and again. Its design says what it looks like. */
UCLASS()
class UPG2ParticleWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// Each flight draws its numbers between a least and a most.

	// clang-format off
	/** Moves along with the emitter. */
	UPROPERTY(EditAnywhere) bool IsLocalSpace = false;
	/** How many of the emitter's particles are of this kind, compared with the others. */
	UPROPERTY(EditAnywhere) float SpawnRatio = 1.0f;
	/** Before the first flight. */
	UPROPERTY(EditAnywhere) bool UseInitialSpawnIntervalValues = false;
	UPROPERTY(EditAnywhere) float InitialSpawnIntervalMin = 0.0f;
	UPROPERTY(EditAnywhere) float InitialSpawnIntervalMax = 0.0f;
	/** How long a flight takes. */
	UPROPERTY(EditAnywhere) float SpawnIntervalMin = 0.2f;
	UPROPERTY(EditAnywhere) float SpawnIntervalMax = 0.4f;
	/** Between two flights. */
	UPROPERTY(EditAnywhere) float ReSpawnDelayMin = 0.0f;
	UPROPERTY(EditAnywhere) float ReSpawnDelayMax = 0.0f;
	UPROPERTY(EditAnywhere) FVector2D DirectionMin{-1.0f, -1.0f};
	UPROPERTY(EditAnywhere) FVector2D DirectionMax{1.0f, 1.0f};
	/** Units of the widget a second. */
	UPROPERTY(EditAnywhere) float SpeedMin = 0.8f;
	UPROPERTY(EditAnywhere) float SpeedMax = 1.0f;
	UPROPERTY(EditAnywhere) FVector2D SpawnOffsetMin;
	UPROPERTY(EditAnywhere) FVector2D SpawnOffsetMax;
	/** Begins anywhere between two points of the screen, which are fractions of its size. */
	UPROPERTY(EditAnywhere) bool SpawnFullScreen = false;
	UPROPERTY(EditAnywhere) FVector2D SpawnFullScreenMinAnchor;
	UPROPERTY(EditAnywhere) FVector2D SpawnFullScreenMaxAnchor{1.0f, 1.0f};
	// clang-format on

	virtual void Spawn(UPG2ParticleEmitterWidget* EmitterWidget);
	/** Waits for its next flight. */
	UFUNCTION()
	void ResetParticle();
	bool CanBeSpawned() const { return LifeTimeLeft < 0.0f && RespawnDelay <= 0.0f; }
	/** The emitter calls this, because hidden widgets get no time of their own. */
	void Advance(float DeltaTime);
	UFUNCTION(BlueprintImplementableEvent)
	void ParticleSpawned();

protected:
	virtual void NativeConstruct() override;

private:
	/** Of the flight or of the first wait. Below 0 it does neither. */
	float LifeTimeLeft = 0.0f;
	float RespawnDelay = 0.0f;
	bool bHasFlown = false;
	FVector2D Velocity;
	FVector2D Position;
	/** On the screen, or in the emitter for flights that begin anywhere. */
	FVector2D SpawnOrigin;
	TWeakObjectPtr<UPG2ParticleEmitterWidget> Emitter;

	void UpdatePlace();
};
