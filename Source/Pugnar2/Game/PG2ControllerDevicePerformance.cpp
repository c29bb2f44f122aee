#include "Game/PG2ControllerDevicePerformance.h"

#include "Core/Config/ConfigCache.h"
#include "Core/Config/DeviceProfile.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Platform/GraphicsCard.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "World/Engine.h"
#include "World/GameViewportClient.h"
#include "World/Ticker.h"

#include <fstream>

/** What the kernel says of the first processor, such as its "vendor_id". */
static FString ReadProcessorInfo(const std::string_view& Name)
{
	std::ifstream File("/proc/cpuinfo");
	for (std::string Line; std::getline(File, Line);)
	{
		const size_t Colon = Line.find(": ");
		if (Line.starts_with(Name) && Colon != std::string::npos)
			return FString(Line.substr(Colon + 2).c_str());
	}
	return {};
}

void UPG2ControllerDevicePerformance::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	SendPerformanceAnalytics(TEXT("InitTest"));
	const auto Measure = [this](float DeltaTime)
	{
		constexpr float Weight = 0.02f;
		AverageFrameSeconds =
			FMath::Lerp(AverageFrameSeconds > 0.0f ? AverageFrameSeconds : DeltaTime, DeltaTime, Weight);
		return true;
	};
	FTicker::GetCoreTicker().AddTicker(FTickerDelegate::CreateWeakLambda(this, Measure));
}

void UPG2ControllerDevicePerformance::ReadConfig(const UPG2ControllerOnlineSettings& Settings)
{
	bFeatureEnabled = Settings.GetBool(TEXT("FeatureEnabled"), TEXT("DevicePerformanceConfig"));
}

void UPG2ControllerDevicePerformance::SendMenuPerformance()
{
	if (!std::exchange(bToldFromMenu, true))
		SendPerformanceAnalytics(TEXT("MenuTest"));
}

void UPG2ControllerDevicePerformance::SendFpsEvent(const FString& EventName) const
{
	const UPG2GameInstance& Game = *GetGameInstance();
	// Reports without a time are worth nothing.
	const bool bKnowsTime = Game.GetControllerServer()->GetServerTimestamp() > 0 && !Game.IsOfflineMode();
	if (bKnowsTime && AverageFrameSeconds > 0.0f)
		Game.GetControllerAnalytics()->LogEvent(
			EventName, {.Integers = {{TEXT("Number of FPS"), FMath::TruncToInt(GetFramesPerSecond())}}});
}

void UPG2ControllerDevicePerformance::RefreshIfEnabled()
{
	if (!bFeatureEnabled)
		return;
	// Devices that are newer than the table are good ones.
	PerformanceLevel = 9;
	GConfig->GetInt(TEXT("PerformanceLevels"), *GetDeviceProfileName(), PerformanceLevel, GDeviceProfilesIni);
}

void UPG2ControllerDevicePerformance::SendPerformanceAnalytics(const FString& Place)
{
	RefreshIfEnabled();
	UPG2ControllerAnalytics* Analytics = GetGameInstance()->GetControllerAnalytics();
	if (!bFeatureEnabled || !Analytics)
		return;
	FVector2D Size;
	if (GEngine->GameViewport)
		GEngine->GameViewport->GetViewportSize(Size);
	// The device has neither a name nor benchmarks here, but whoever reads the reports looks for them.
	Analytics->LogEvent(TEXT("DevicePerformance"),
		{.Texts = {{TEXT("ProfileName"), GetDeviceProfileName()}, {TEXT("DeviceName"), FString()},
			 {TEXT("CPUVendor"), ReadProcessorInfo("vendor_id")}, {TEXT("CPUBrand"), ReadProcessorInfo("model name")},
			 {TEXT("GPUBrand"), FGraphicsCard::GetName()},
			 {TEXT("ViewportSize"), FString::Printf(TEXT("%.0f x %.0f"), Size.X, Size.Y)}, {TEXT("Place"), Place}},
			.Integers = {{TEXT("RAMSize"), GetDeviceRAM()}, {TEXT("DevicePerformanceLevel"), PerformanceLevel}},
			.Floats = {{TEXT("CPUBenchmarkResult"), 0.0f}, {TEXT("GPUBenchmarkResult"), 0.0f}}});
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
