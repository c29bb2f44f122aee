#pragma once

#include "World/Actor.h"
#include "PG2GymLevel.generated.h"

class APG2BoxerMinigame;
class APG2MinigameTraining;
class ASkeletalMeshActor;
class USkeletalMesh;
enum class EMinigameType : uint8;

/** The gym: a room with evening light, the boxer, and the thing that he trains with, which this level moves. */
UCLASS()
class APG2GymLevel : public AActor
{
	GENERATED_BODY()

public:
	APG2GymLevel();

	virtual void BeginPlay() override;
	virtual void Tick(float DeltaSeconds) override;

private:
	struct FStation;
	static const FStation& GetStation(EMinigameType Type);

	UPROPERTY()
	APG2MinigameTraining* Minigame;
	UPROPERTY()
	ASkeletalMeshActor* Prop;

	/** Degrees, forward and to the right, and how fast they change. */
	FVector2D Swing;
	FVector2D SwingSpeed;
	/** Degrees: 0 is below the feet. */
	float RopeAngle = 0.0f;

	void SpawnBoxer(const FStation& Station);
	void SpawnCamera(const FStation& Station) const;
	void ListenToHits();
	void Push(const FVector2D& Speed) { SwingSpeed += Speed; }
	void SwingBag(float DeltaSeconds);
	void BounceBall(float DeltaSeconds);
	void TurnRope(float DeltaSeconds);
	/** Between the boxer's gloves. */
	FVector GetRopePlace() const;
};
