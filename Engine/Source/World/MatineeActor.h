#pragma once

#include "Object/DelegateMacros.h"
#include "World/Actor.h"
#include "MatineeActor.generated.h"

/** Where the camera of a matinee is at some time, and what it looks at. */
USTRUCT()
struct FMatineeKey
{
	GENERATED_BODY()

	/** Seconds. */
	UPROPERTY()
	float Time = 0.0f;
	UPROPERTY()
	FVector Location;
	UPROPERTY()
	FVector Target;
	UPROPERTY()
	float FieldOfView = 60.0f;
	/** The camera jumps here instead of travelling. */
	UPROPERTY()
	bool bCut = false;
};

DECLARE_MULTICAST_DELEGATE(FMatineeEvent);

/** A scene that the player watches: while it plays, the view follows its camera. */
UCLASS()
class AMatineeActor : public AActor
{
	GENERATED_BODY()

public:
	AMatineeActor();

	/** Seconds. */
	UPROPERTY()
	float InterpLength = 5.0f;
	/** In the order of their times. Without any the view stays where it is. */
	UPROPERTY()
	TArray<FMatineeKey> Keys;

	/** It came to its end; not when it was stopped. */
	FMatineeEvent OnFinished;

	/** From the beginning. */
	UFUNCTION(BlueprintCallable)
	void Play();
	UFUNCTION(BlueprintCallable)
	void Stop() { bPlaying = false; }
	/** Halts it, or lets it go on. */
	UFUNCTION(BlueprintCallable)
	void Pause() { bHalted = !bHalted; }
	bool IsPlaying() const { return bPlaying; }

	virtual void Tick(float DeltaSeconds) override;
	virtual void CalcCamera(float DeltaTime, FMinimalViewInfo& OutView) override;

private:
	float Position = 0.0f;
	bool bPlaying = false;
	bool bHalted = false;
};
