#include "Game/PG2GameInstance.h"

#include "Core/Config/ConfigCache.h"
#include "Core/Config/DeviceProfile.h"
#include "Core/Console.h"
#include "Core/Log.h"
#include "World/Engine.h"

#include <unistd.h>

DEFINE_LOG_CATEGORY_STATIC(LogDevice, Log, All);

namespace
{
// What a device profile says about weak devices.
TAutoConsoleVariable<int32> IsLowEnd(
	TEXT("r.IsLowEnd"), 0, TEXT("A global parameter specifying if device is a low-end one. (1 if true, 0 if false)"));
TAutoConsoleVariable<int32> IsLowEnd512(TEXT("r.IsLowEnd512"), 0,
	TEXT("A global parameter specifying if device is a low-end 512 ram one. (1 if true, 0 if false)"));
TAutoConsoleVariable<int32> IsLowEndShadows(TEXT("r.IsLowEndShadows"), 0,
	TEXT("A global parameter specifying if device should use low-end shadows. (1 if true, 0 if false)"));
TAutoConsoleVariable<int32> UseIPhoneIngameLayout(TEXT("r.UseIPhoneIngameLayout"), 0,
	TEXT("A global parameter specifying if device should use a different ingame layout. (1 if true, 0 if false)"));
TAutoConsoleVariable<int32> UseLowEndCrowd(TEXT("r.UseLowEndCrowd"), 0,
	TEXT("A global parameter specifying if device should usethe low-end version of crowd (1 if true, 0 if false)"));
TAutoConsoleVariable<float> MobileContentScaleFactor(TEXT("r.MobileContentScaleFactor"), 1.0f);
TAutoConsoleVariable<float> RenderIconsScale(
	TEXT("r.RenderIconsScale"), 1.0f, TEXT("A global parameter specifying render icons scale"));

const TCHAR* const QualitySection = TEXT("TWCustom");
const TCHAR* const QualityKey = TEXT("LowQuality");

/** Devices whose screen has a notch. */
const TCHAR* const NotchedDevices[] = {TEXT("IPhoneX"), TEXT("IPhoneXS"), TEXT("IPhoneXSMax"), TEXT("IPhoneXR"),
	TEXT("IPhone11"), TEXT("IPhone11Pro"), TEXT("IPhone11ProMax"), TEXT("iPhone12Mini"), TEXT("iPhone12"),
	TEXT("iPhone12Pro"), TEXT("iPhone12ProMax"), TEXT("iPhone13Mini"), TEXT("iPhone13"), TEXT("iPhone13Pro"),
	TEXT("iPhone13ProMax"), TEXT("iPhone14"), TEXT("iPhone14Plus"), TEXT("iPhone14Pro"), TEXT("iPhone14ProMax")};
}

bool UPG2GameInstance::GetIsLowEndDevice() const
{
	return IsLowEnd.GetValueOnGameThread() == 1;
}

bool UPG2GameInstance::GetIsLowEnd512() const
{
	return IsLowEnd512.GetValueOnGameThread() == 1;
}

bool UPG2GameInstance::GetIsLowEndDeviceShadows() const
{
	return IsLowEndShadows.GetValueOnGameThread() == 1;
}

bool UPG2GameInstance::ShouldUseIPhoneIngameLayout() const
{
	return UseIPhoneIngameLayout.GetValueOnGameThread() == 1;
}

bool UPG2GameInstance::ShouldUseLowEndCrowd() const
{
	return UseLowEndCrowd.GetValueOnGameThread() == 1;
}

float UPG2GameInstance::GetContentScaleFactor() const
{
	return MobileContentScaleFactor.GetValueOnGameThread();
}

float UPG2GameInstance::GetRenderIconsScale()
{
	const float Scale = RenderIconsScale.GetValueOnGameThread();
	return FMath::IsNearlyZero(Scale) ? 1.0f : FMath::Clamp(Scale, 0.1f, 3.0f);
}

int32 UPG2GameInstance::GetPhysicalRAM() const
{
	constexpr int64 Gigabyte = 1 << 30;
	return static_cast<int32>(static_cast<int64>(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGESIZE) / Gigabyte);
}

bool UPG2GameInstance::IsNotchedDevice()
{
	const auto IsThisOne = [](const TCHAR* Device) { return FDeviceProfile::GetActiveName() == Device; };
	return std::any_of(std::begin(NotchedDevices), std::end(NotchedDevices), IsThisOne);
}

bool UPG2GameInstance::IsLowQualityDeviceProfile() const
{
	bool bLow = false;
	GConfig->GetBool(QualitySection, QualityKey, bLow, GGameUserSettingsIni);
	PG_LOG(LogDevice, Log, TEXT("QUALITY: TWUseLovwQuality is %i"), bLow);
	return bLow;
}

void UPG2GameInstance::SetLowQualityDeviceProfile(bool bLowProfile)
{
	GConfig->SetBool(QualitySection, QualityKey, bLowProfile, GGameUserSettingsIni);
	PG_LOG(LogDevice, Log, TEXT("QUALITY: TWUseLovwQuality set to %i"), bLowProfile);
}
