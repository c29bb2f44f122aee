#include "Game/PG2GameInstance.h"

#include "Core/Console.h"
#include "World/Engine.h"

#include <unistd.h>

namespace
{
// What a device profile says about weak devices.
TAutoConsoleVariable<int32> IsLowEnd(TEXT("r.IsLowEnd"), 0);
TAutoConsoleVariable<int32> IsLowEnd512(TEXT("r.IsLowEnd512"), 0);
TAutoConsoleVariable<int32> IsLowEndShadows(TEXT("r.IsLowEndShadows"), 0);
TAutoConsoleVariable<int32> UseIPhoneIngameLayout(TEXT("r.UseIPhoneIngameLayout"), 0);
TAutoConsoleVariable<int32> UseLowEndCrowd(TEXT("r.UseLowEndCrowd"), 0);
TAutoConsoleVariable<float> MobileContentScaleFactor(TEXT("r.MobileContentScaleFactor"), 1.0f);
TAutoConsoleVariable<float> RenderIconsScale(TEXT("r.RenderIconsScale"), 1.0f);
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

void UPG2GameInstance::ForceGC()
{
	GEngine->ForceGarbageCollection();
}
