#pragma once

#include "Boxer/PG2BoxerTypes.h"
#include "PG2BoxerFightSteering.generated.h"

class APG2BoxerFight;

/**
 * Walks the boxer around the ring between his actions: he keeps his distance, sways a little, presses forward when he
 * attacks, gives way when he is hit, and stays off the ropes. It leads him by a point that he follows.
 */
UCLASS()
class UPG2BoxerFightSteering : public UObject
{
	GENERATED_BODY()

public:
	// clang-format off
	/** How far the point may lead before he follows, and at most. */
	UPROPERTY(EditAnywhere) float MinCorrectionDistance = 10.0f;
	UPROPERTY(EditAnywhere) float MaxCorrectionDistance = 50.0f;
	/** Seconds that he follows. */
	UPROPERTY(EditAnywhere) float FullCorrectionTime = 1.0f;
	/** From the middle of the ring; farther out the ropes push back. */
	UPROPERTY(EditAnywhere) float MaxDistanceToLines = 240.0f;
	UPROPERTY(EditAnywhere) float MinStrafeDistanceToLines = 80.0f;
	UPROPERTY(EditAnywhere) float LinesToRingForce = 400.0f;
	UPROPERTY(EditAnywhere) float StrafeToRingForce = 20.0f;
	UPROPERTY(EditAnywhere) float BlockEscapeForce = 400.0f;
	/** Forward and to the side. */
	UPROPERTY(EditAnywhere) FVector2D BlockEscapeDirection{-1.0f, 0.0f};
	/** Seconds after a missed punch in which the ropes don't push. */
	UPROPERTY(EditAnywhere) float MissAttackTime = 2.0f;
	UPROPERTY(EditAnywhere) float DistanceAttackForce = 18.0f;
	UPROPERTY(EditAnywhere) float DistanceNormalForce = 5.0f;
	UPROPERTY(EditAnywhere) float DistanceToOponnent = 70.0f;
	UPROPERTY(EditAnywhere) float RandomFrontForce = 50.0f;
	UPROPERTY(EditAnywhere) float RandomSideForce = 50.0f;
	/** How soon he forgets who attacks and who defends. */
	UPROPERTY(EditAnywhere) float AttackDefenseBurnSpeed = 5.0f;
	UPROPERTY(EditAnywhere) float AttackForce = 18000.0f;
	UPROPERTY(EditAnywhere) float DefenseForce = 16000.0f;
	UPROPERTY(EditAnywhere) float AttackSideForce = 1000.0f;
	UPROPERTY(EditAnywhere) float VelocityDamping = 8.0f;
	UPROPERTY(EditAnywhere) float MaxVelocityLength = 100.0f;
	UPROPERTY(EditAnywhere) bool Enabled = true;
	// clang-format on

	void SetBoxer(APG2BoxerFight* NewBoxer);
	/** The point comes back to him: at rest, or with some swing the other way. */
	void ResetCorrection(bool bAtRest);
	void OnAttackMissed();
	void OnAttackStarted(EActionType Action);
	void OnHitTaken(EActionType Action);
	bool IsChargingHaymaker() const;
	void Tick(float DeltaTime);

	const FVector& GetTarget() const { return Target; }

private:
	UPROPERTY()
	APG2BoxerFight* Boxer;

	FVector Velocity;
	FVector Target;
	FVector Force;
	float MissTimer = 0.0f;
	float NoisePhase = 0.0f;
	float DecisionTimer = 0.0f;
	/** From -1, all defence, to 1, all attack. */
	float AttackBalance = 0.0f;
	float SideBalance = 0.0f;
	float CorrectionTimer = 0.0f;

	bool CanSteer() const;
	void Decide(float DeltaTime);
	FVector2D GetNoise();
	FVector GetRopePush(const FVector& OpponentTarget, float& SideForce) const;
	void Follow(float DeltaTime);
};
