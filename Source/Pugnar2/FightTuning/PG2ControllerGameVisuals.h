#pragma once

#include "Animation/Curve.h"
#include "Controllers/PG2Controller.h"
#include "PG2ControllerGameVisuals.generated.h"

/**
 * How strong the effects of the fight are. The members are named as in the configuration, and are read when the game
 * starts: later changes count from the next start.
 */
UCLASS()
class UPG2ControllerGameVisuals : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) override;
	/** Only the curve of the shakes follows the configuration. */
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;

	// clang-format off
	UPROPERTY() bool GameVisualsEnabled = false;
	UPROPERTY() bool HaymakerSoundEnabled = false;
	UPROPERTY() int32 BloodIntensity = 3;
	UPROPERTY() int32 SweatIntensity = 1;
	UPROPERTY() bool NewSweatEnabled = false;
	UPROPERTY() float CameraShakeMultiplyer = 1.0f;
	/** The combo from which the camera shakes. */
	UPROPERTY() int32 CameraShakeTreshold = 3;
	UPROPERTY() bool HaymakerSlowmoEnabled = true;
	UPROPERTY() float HaymakerChargeCameraShakeMultiplyer = 1.0f;
	/** Seconds. */
	UPROPERTY() float HaymakerSlowmoDuration = 0.7f;
	UPROPERTY() float HaymakerSlowmoTimeDilitation = 0.1f;
	/** Seconds. */
	UPROPERTY() float PerfectDodgeWindow = 0.1f;
	UPROPERTY() float HaymakerDarkningMultiplyer = 0.6f;
	UPROPERTY() float ScreenDarkningGrowthDegree = 0.2f;
	UPROPERTY() bool PerfectDodgeCounterZoom = true;
	UPROPERTY() float GuardingCameraShakeMultiplyer = 0.1f;
	UPROPERTY() float RawDamageCameraShakeMultiplyer = 0.1f;
	UPROPERTY() int32 ScreenDarknningComboTreshold = 3;
	/** Seconds. */
	UPROPERTY() float ScreenDarkningTimeToRevert = 0.6f;
	UPROPERTY() float ScreenDarkningDegree = 0.6f;
	UPROPERTY() float SpecialMovesCameraShakeMultiplyer = 0.6f;
	UPROPERTY() bool TurnOffDefaultHaymakerSlowmo = false;
	// clang-format on

	bool IsHaymakerSoundEnabled() const { return HaymakerSoundEnabled; }
	int32 GetBloodIntensity() const { return BloodIntensity; }
	int32 GetSweatIntensity() const { return SweatIntensity; }
	bool IsNewSweatEnabled() const { return NewSweatEnabled; }
	float GetCameraShakeMultiplier() const { return CameraShakeMultiplyer; }
	float GetHaymakerChargeCameraShakeMultiplier() const
	{
		return GameVisualsEnabled ? HaymakerChargeCameraShakeMultiplyer : 1.0f;
	}
	float GetHaymakerSlowmoDuration() const { return HaymakerSlowmoDuration; }
	float GetHaymakerSlowmoTimeDilation() const { return HaymakerSlowmoTimeDilitation; }
	float GetPerfectDodgeWindow() const { return PerfectDodgeWindow; }
	bool IsPerfectDodgeEnabled() const { return PerfectDodgeWindow > 0.0f; }
	float GetHaymakerDarkeningMultiplier() const { return HaymakerDarkningMultiplyer; }
	float GetScreenDarkeningGrowthDegree() const { return ScreenDarkningGrowthDegree; }
	float GetScreenDarkeningDegree() const { return ScreenDarkningDegree; }
	float GetScreenDarkeningTimeToRevert() const { return ScreenDarkningTimeToRevert; }
	int32 GetScreenDarkeningComboThreshold() const { return ScreenDarknningComboTreshold; }
	float GetGuardingCameraShakeMultiplier() const { return GuardingCameraShakeMultiplyer; }
	float GetSpecialMovesCameraShakeMultiplier() const { return SpecialMovesCameraShakeMultiplyer; }

	/** 0 for combos that are too short to shake the camera. */
	float GetComboCameraShakeScale(int32 Combo) const;

	// What developers try out; it lasts until the game ends.

	void SetCameraShakeMultiplierOverride(float Value);
	void SetBloodIntensity(int32 Value) { BloodIntensity = Value; }
	void SetSweatIntensity(int32 Value);
	void SetHaymakerSlowmoDurationOverride(float Value);
	void SetHaymakerSlowmoEnabled(bool bEnabled) { HaymakerSlowmoEnabled = bEnabled; }

private:
	/** By the punches beyond the threshold. */
	FFloatCurve CameraShakeCurve;
	bool bShakesFromFirstPunch = false;

	void ReadStrengths(const UPG2ControllerOnlineSettings& Settings);
	void ReadCameraShakeCurve(const FString& Text);
};
