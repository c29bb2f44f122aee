#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerDevicePerformance.generated.h"

/** Knows how much this device can do, so that a fight can leave out what would slow it down. */
UCLASS()
class UPG2ControllerDevicePerformance : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;
	/** Unless the configuration has switched it off. */
	void RefreshIfEnabled();
	/** Looks anew, and tells analytics of the device; the place says where the player is. */
	void SendPerformanceAnalytics(const FString& Place);
	/** From the first menu of each run. */
	void SendMenuPerformance();
	/** How smoothly the game runs there. */
	void SendFpsEvent(const FString& EventName) const;
	/** 0 before the first frame. */
	float GetFramesPerSecond() const { return AverageFrameSeconds > 0.0f ? 1.0f / AverageFrameSeconds : 0.0f; }

	/** From 1, the weakest, to 10. 0 when switched off. */
	UFUNCTION(BlueprintPure)
	int32 GetDevicePerformanceLevel() const { return PerformanceLevel; }
	UFUNCTION(BlueprintPure)
	FString GetDeviceProfileName() const;
	/** In gigabytes. */
	UFUNCTION(BlueprintPure)
	int32 GetDeviceRAM() const;

private:
	bool bFeatureEnabled = false;
	int32 PerformanceLevel = 0;
	bool bToldFromMenu = false;
	/** Of the last seconds. */
	float AverageFrameSeconds = 0.0f;
};
