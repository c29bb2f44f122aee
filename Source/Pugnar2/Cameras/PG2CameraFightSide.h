#pragma once

#include "Cameras/PG2CameraFightBase.h"
#include "PG2CameraFightSide.generated.h"

/** Beside both boxers, as on television. It turns with them, slowly. */
UCLASS()
class UPG2CameraFightSide : public UPG2CameraFightBase
{
	GENERATED_BODY()

public:
	UPG2CameraFightSide();

	// clang-format off
	/** How far away it stands, by the distance between the boxers. */
	UPROPERTY(EditAnywhere) UCurveFloat* DistanceCurve;
	/** How far they may turn before it follows, in degrees. */
	UPROPERTY(EditAnywhere) UCurveFloat* AngleCurve;
	UPROPERTY(EditAnywhere) float RotationSpeed = 2.5f;
	UPROPERTY(EditAnywhere) float TergetHeight = 60.0f;
	UPROPERTY(EditAnywhere) float EyeHeight = 40.0f;
	// clang-format on

protected:
	virtual void UpdateView(const APG2BoxerFight& Player, const APG2BoxerFight& Opponent, float DeltaTime) override;

private:
	/** From the opponent to the player, as the camera sees it. In degrees. */
	float SideYaw = 0.0f;
	float StaggerWeight = 0.0f;
	float StaggerPhase = 0.0f;

	void TurnTo(float Yaw, float Distance, float DeltaTime);
	void Stagger(FRotator& Rotation, bool bDazed, float DeltaTime);
};
