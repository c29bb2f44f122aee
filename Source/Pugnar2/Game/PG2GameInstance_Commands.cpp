#include "Game/PG2GameInstance.h"

#include "Core/Log.h"
#include "Core/OnScreenMessages.h"
#include "Economy/PG2ControllerRangeValues.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2ControllerDevicePerformance.h"
#include "Game/PG2ControllerGameLaunch.h"
#include "HUD/TWHUDObject.h"
#include "MenuHUD/PG2HUD.h"
#include "Object/ObjectIterator.h"
#include "UI/Canvas/CanvasRenderTarget2D.h"
#include "World/Actor.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2Utils.h"
#include "Shared/ServerTime.h"
#include "World/Engine.h"

DEFINE_LOG_CATEGORY_STATIC(LogCommands, Display, All);

void UPG2GameInstance::PrintMessage(const FString& InMessage, float InDuration, const FLinearColor& InColor)
{
	FOnScreenMessages::Get().Add(InDuration, InColor.ToFColor(true), InMessage);
}

bool UPG2GameInstance::IsShopInventoryEnabled() const
{
	static const FString Section = TEXT("ShopInventoryConfig");
	if (!ControllerGameLaunch || !ControllerOnlineSettings
		|| !ControllerOnlineSettings->GetBool(TEXT("FeatureEnable"), Section))
		return false;
	const FString Minimum = ControllerOnlineSettings->GetString(TEXT("MinimumBuildVersion_iOS"), Section);
	return UPG2ControllerGameLaunch::VersionStringToNumber(UPG2ControllerGameLaunch::GetGameVersion())
		>= UPG2ControllerGameLaunch::VersionStringToNumber(Minimum);
}

bool UPG2GameInstance::HasProfileProgressCounter() const
{
	return GetPlayerProfile() && GetPlayerProfile()->IsCreated();
}

void UPG2GameInstance::RunRemoteDebugCommands(int32 DeviceId)
{
	static const FString Section = TEXT("DebugCommands");
	if (bRemoteCommandsDone || DeviceId <= 0
		|| !ControllerOnlineSettings->GetIntArray(TEXT("TargetDeviceIds"), Section).Contains(DeviceId))
		return;
	bRemoteCommandsDone = true;
	for (const FString& Command :
		ControllerOnlineSettings->GetStringArray(TEXT("Commands"), Section, FString(), TEXT(";")))
		GEngine->Exec(GetWorld(), *Command);
}

void UPG2GameInstance::ForceGC()
{
	GEngine->ForceGarbageCollection();
}

/** With its pixels, if it has any. */
static size_t GetMemorySize(const UObject& Object)
{
	constexpr size_t BytesPerPixel = 4;
	const UTexture* Texture = Cast<UTexture>(&Object);
	const FIntPoint Size = Texture ? Texture->GetSize() : FIntPoint();
	return Object.GetClass()->GetStructureSize()
		+ static_cast<size_t>(Size.X) * static_cast<size_t>(Size.Y) * BytesPerPixel;
}

void UPG2GameInstance::PG2MemStats()
{
	const auto Report = [](const TCHAR* Name, const UClass* Class, bool bWithDerived = true)
	{
		int32 Count = 0;
		size_t Bytes = 0;
		for (TObjectIterator<UObject> It; It; ++It)
		{
			if (bWithDerived ? !It->IsA(Class) : It->GetClass() != Class)
				continue;
			++Count;
			Bytes += GetMemorySize(**It);
		}
		const int32 Kilobytes = static_cast<int32>(Bytes / 1024);
		PG_LOG(LogCommands, Display, TEXT("%s: %i %ikB (~%iMB)"), Name, Count, Kilobytes, Kilobytes / 1024);
	};
	PG_LOG(LogCommands, Display, TEXT("Start Getting Memory Stats"));
	PG_LOG(LogCommands, Display, TEXT("The memory log (counter - size)"));
	PG_LOG(LogCommands, Display, TEXT("========="));
	Report(TEXT("Objects"), UObject::StaticClass());
	Report(TEXT("Actors"), AActor::StaticClass());
	Report(TEXT("TWHudObjects"), UTWHUDObject::StaticClass());
	Report(TEXT("CanvasRenderTarget2D"), UCanvasRenderTarget2D::StaticClass());
	// Photographs of items and boxers.
	Report(TEXT("ControlImage3dRenderTarget2D"), UTextureRenderTarget2D::StaticClass(), false);
}

void UPG2GameInstance::DebugSystemBackButtonPress()
{
	if (APG2HUD* HUD = GetMenuHUD())
		HUD->OnAndroidButtonBack();
}

void UPG2GameInstance::IsProfane(const FString& Word)
{
	PG_LOG(LogCommands, Display, TEXT("%s"),
		*FString::PrintfRuntime(
			PG2Utils::IsProfane(Word, this) ? TEXT("###### Word %s IS PROFANE") : TEXT("###### Word %s is OK"), *Word));
}

void UPG2GameInstance::DebugFirebaseToFile()
{
	if (ControllerOnlineSettings)
		ControllerOnlineSettings->DumpConfigFiles();
}

void UPG2GameInstance::TestPerf()
{
	if (ControllerDevicePerformance)
		ControllerDevicePerformance->SendPerformanceAnalytics(TEXT("UserDebugTest"));
}

void UPG2GameInstance::ShowXPTables(int32 IndexStart, int32 IndexEnd)
{
	if (!ControllerRangeValues)
		return;
	for (int32 Index = FMath::Max(IndexStart, 0); Index <= FMath::Min(IndexEnd, IndexStart + 1000); ++Index)
		PG_LOG(LogCommands, Display, TEXT("%d: %lld"), Index, ControllerRangeValues->GetLevelValueAt(Index, 0));
}

void UPG2GameInstance::SetBoxerNameOpponent(const FString& NewBoxerName)
{
	if (GetOpponentProfile() && GetOpponentProfile()->GetCurrentFighter())
		GetOpponentProfile()->GetCurrentFighter()->SetName(NewBoxerName);
}

void UPG2GameInstance::BlockIS(int32 MinutesToSet)
{
	UPG2PlayerProfile* Profile = GetPlayerProfile();
	if (!Profile)
		return;
	if (MinutesToSet >= 0)
	{
		Profile->AddBlockISHours(MinutesToSet, true, true);
		Profile->Save();
	}
	else if (MinutesToSet == -1)
	{
		const int64 Left =
			FMath::Max<int64>(Profile->GetInterstitialsBlockedUntil() - ServerTime::GetNow(), 0);
		const FString Time = PG2Utils::FormatTimeSpan(true, true, TEXT(":"), static_cast<float>(Left));
		PrintMessage(FString::Printf(TEXT("BlockIS: TimeLeft %s"), *Time), 5.0f, FLinearColor::Yellow);
	}
}

void UPG2GameInstance::ResetSubscriptionDailyClaimTimeA()
{
	if (GetPlayerProfile())
		GetPlayerProfile()->SetStoreInt(TEXT("A"), 0);
}

void UPG2GameInstance::ResetSubscriptionDailyClaimTimeD()
{
	if (GetPlayerProfile())
		GetPlayerProfile()->SetStoreInt(TEXT("D"), 0);
}

bool UPG2GameInstance::SaveConsentState()
{
	return SaveRecordFile(ConsentState, FPG2ConsentState::FileName, false, false, FPG2ConsentState::FileVersion);
}
