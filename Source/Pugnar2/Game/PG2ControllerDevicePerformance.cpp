#include "Game/PG2ControllerDevicePerformance.h"

#include "Core/Config/ConfigCache.h"
#include "Core/Config/DeviceProfile.h"
#include "Game/PG2GameInstance.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

void UPG2ControllerDevicePerformance::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	const UPG2ControllerOnlineSettings* Settings = InGameInstance->GetControllerOnlineSettings();
	bFeatureEnabled = Settings && Settings->GetBool(TEXT("FeatureEnabled"), TEXT("DevicePerformanceConfig"));
	RefreshIfEnabled();
}

void UPG2ControllerDevicePerformance::RefreshIfEnabled()
{
	if (!bFeatureEnabled)
		return;
	// Devices that are newer than the table are good ones.
	PerformanceLevel = 9;
	GConfig->GetInt(TEXT("PerformanceLevels"), *GetDeviceProfileName(), PerformanceLevel, GDeviceProfilesIni);
}

FString UPG2ControllerDevicePerformance::GetDeviceProfileName() const
{
	return FDeviceProfile::GetActiveName();
}

int32 UPG2ControllerDevicePerformance::GetDeviceRAM() const
{
	const UPG2GameInstance* Game = GetGameInstance();
	return Game ? Game->GetPhysicalRAM() : 0;
}
