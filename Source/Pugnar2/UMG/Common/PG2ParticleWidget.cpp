/*
 * Flies one particle: a first wait, then flights with pauses between them, driven by two timers
 * that Advance counts down. LifeTimeLeft runs during the first wait and each flight; when it falls
 * below zero, ResetParticle hides the particle and may draw a RespawnDelay. Once both have run
 * out, CanBeSpawned holds and Spawn can draw the next flight.
 */
#include "UMG/Common/PG2ParticleWidget.h"

#include "UMG/Common/PG2ParticleEmitterWidget.h"
#include "World/Engine.h"
#include "World/GameViewportClient.h"

static FVector2D RandomPoint(const FVector2D& Min, const FVector2D& Max)
{
	const float X = FMath::FRandRange(Min.X, Max.X);
	return {X, FMath::FRandRange(Min.Y, Max.Y)};
}

void UPG2ParticleWidget::NativeConstruct()
{
	Super::NativeConstruct();
	LifeTimeLeft = UseInitialSpawnIntervalValues ? FMath::FRandRange(InitialSpawnIntervalMin, InitialSpawnIntervalMax)
												 : FMath::FRandRange(0.0f, SpawnIntervalMin);
	SetVisibility(ESlateVisibility::Hidden);
}

void UPG2ParticleWidget::Spawn(UPG2ParticleEmitterWidget* EmitterWidget)
{
	Emitter = EmitterWidget;
	LifeTimeLeft = FMath::FRandRange(SpawnIntervalMin, SpawnIntervalMax);
	// A direction too short to normalize becomes zero, and the particle then stands still for this
	// flight.
	const FVector2D Direction = RandomPoint(DirectionMin, DirectionMax).GetSafeNormal();
	Velocity = Direction * FMath::FRandRange(SpeedMin, SpeedMax);
	if (SpawnFullScreen)
	{
		FVector2D Screen;
		GEngine->GameViewport->GetViewportSize(Screen);
		Position = FVector2D();
		// Here the origin is in the emitter's own coordinates, in the other branch in absolute
		// ones, so UpdatePlace must treat the two differently.
		SpawnOrigin = EmitterWidget->GetCachedGeometry().AbsoluteToLocal(
			Screen * RandomPoint(SpawnFullScreenMinAnchor, SpawnFullScreenMaxAnchor));
	}
	else
	{
		Position = RandomPoint(SpawnOffsetMin, SpawnOffsetMax);
		SpawnOrigin = EmitterWidget->GetCachedGeometry().GetAbsolutePosition();
	}
	UpdatePlace();
	SetVisibility(ESlateVisibility::HitTestInvisible);
	ParticleSpawned();
}

void UPG2ParticleWidget::ResetParticle()
{
	SetVisibility(ESlateVisibility::Hidden);
	Position = FVector2D();
	// The first reset belongs to the wait before the first flight, so it draws no delay.
	if (std::exchange(bHasFlown, true))
		RespawnDelay = FMath::FRandRange(ReSpawnDelayMin, ReSpawnDelayMax);
}

void UPG2ParticleWidget::Advance(float DeltaTime)
{
	RespawnDelay = FMath::Max(RespawnDelay - DeltaTime, 0.0f);
	if (LifeTimeLeft < 0.0f)
		return;
	Position += Velocity * DeltaTime;
	UpdatePlace();
	LifeTimeLeft -= DeltaTime;
	if (LifeTimeLeft < 0.0f)
		ResetParticle();
}

void UPG2ParticleWidget::UpdatePlace()
{
	if (!Emitter)
		return;
	if (IsLocalSpace)
		return SetRenderTranslation(Position);
	if (SpawnFullScreen)
		return SetRenderTranslation(SpawnOrigin + Position);
	// It keeps its place on the screen when the emitter moves.
	SetRenderTranslation(Position + Emitter->GetCachedGeometry().AbsoluteToLocal(SpawnOrigin));
}
