#pragma once

#include "Cameras/PG2Camera.h"
#include "Object/SubclassOf.h"
#include "PG2CameraFight.generated.h"

class UPG2CameraFightBase;

UENUM(BlueprintType)
enum class ECameraMode : uint8
{
	CM_Arm,
	CM_Side,
	CM_Head,
	CM_Unnamed1,
	CM_Unnamed2,
	CM_Unnamed3,
	CM_Max
};

/** Shows the fight in one of several ways. */
UCLASS()
class APG2CameraFight : public APG2Camera
{
	GENERATED_BODY()

public:
	APG2CameraFight();

	/** The side camera takes over as soon as it is there. */
	UFUNCTION(BlueprintCallable)
	void AddCameraMode(ECameraMode Mode, TSubclassOf<UPG2CameraFightBase> CameraTemplate);
	/** Modes that were never added change nothing. */
	UFUNCTION(BlueprintCallable)
	void ChangeCamera(ECameraMode Mode);

	virtual void ResetView() override;
	virtual void FocusOn(const FVector& Location, int32 SlowMotionId) override;
	virtual void StartTiltImpulse(bool bNegative, bool bSmall) override;
	virtual void StartPunchPulse() override;
	virtual void Tick(float DeltaSeconds) override;

	APG2PlayerController* GetViewer() const { return OwningController; }
	ECameraMode GetActiveMode() const { return ActiveMode; }

private:
	/** By ECameraMode. */
	UPROPERTY()
	TArray<UPG2CameraFightBase*> CameraList;
	UPROPERTY()
	UPG2CameraFightBase* ActiveCamera;
	ECameraMode ActiveMode = ECameraMode::CM_Arm;
};
