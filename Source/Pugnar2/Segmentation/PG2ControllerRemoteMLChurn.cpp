#include "Segmentation/PG2ControllerRemoteMLChurn.h"

#include "Core/Archive/Archive.h"
#include "Core/Http/HttpModule.h"
#include "Core/Json/JsonSerializer.h"
#include "Game/PG2Consent.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Object/ReferenceCollector.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/ConfigSection.h"
#include "Segmentation/ChurnCollectorRules.h"
#include "Segmentation/PG2ControllerRemoteML.h"
#include "Shared/PG2Constants.h"
#include "Shared/PG2Utils.h"
#include "TWSaveRecord.h"

namespace
{
constexpr uint8 SaveVersion = 1;

struct FInstallFile : FTWSaveRecord
{
	FDateTime Time{0};

	virtual void SerializeRecord(FArchive& Archive) override { Archive << Time; }
};
}

UPG2PlayerProfile& UPG2ControllerRemoteMLChurn::GetProfile() const
{
	return *GameInstance->GetPlayerProfile();
}

const UPG2ControllerOnlineSettings& UPG2ControllerRemoteMLChurn::GetSettings() const
{
	return *GameInstance->GetControllerOnlineSettings();
}

double UPG2ControllerRemoteMLChurn::GetSecondsSince(FDateTime Time)
{
	return (FDateTime::UtcNow() - Time).GetTotalSeconds();
}

void UPG2ControllerRemoteMLChurn::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	LastSendTime = LastActionCheckTime = LastActionTime = FDateTime::UtcNow();
	GameInstance->OnApplicationHasReactivated.AddUObject(this, &UPG2ControllerRemoteMLChurn::OnAppActivated);
	GameInstance->GetTimerManager().SetTimer(RetryTimer, this, &UPG2ControllerRemoteMLChurn::RetryAction, 1.0f, true);
	OnAppActivated();
	GameInstance->GetControllerAnalytics()->OnEventLogged.AddUObject(
		this, &UPG2ControllerRemoteMLChurn::OnAnalyticsEvent);
}

bool UPG2ControllerRemoteMLChurn::IsChurnEnabled() const
{
	return PG2Consent::IsDataUseAllowed(*GameInstance) && GameInstance->GetControllerRemoteML()->IsMLEnabled()
		&& GetSettings().GetBool(TEXT("MLChurnEnabled"), RemoteMLSection);
}

void UPG2ControllerRemoteMLChurn::ReadConfig(const UPG2ControllerOnlineSettings& Online)
{
	const FConfigSection Settings(Online, RemoteMLSection);
	bActionsInGameEnabled = Settings.GetBool(TEXT("MLChurnActionsInGameEnabled"));
	const bool bCollected = std::exchange(bCollects, IsChurnEnabled());
	if (!bCollects)
		return;
	const auto ReadCooldown = [&Settings](const TCHAR* Key, int32& Seconds)
	{
		if (const int32 Value = Settings.GetInt(Key, -1); Value >= 0)
			Seconds = Value;
	};
	ReadCooldown(TEXT("MLChurnSendCooldown"), SendCooldown);
	ReadCooldown(TEXT("MLChurnActionCooldown"), ActionCooldown);
	ReadCooldown(TEXT("MLChurnNextPopupCooldown"), NextPopupCooldown);
	SendTriggers = Settings.GetStringArray(TEXT("MLChurnSendTriggers"));
	SendTriggerThreshold = Settings.GetInt(TEXT("MLChurnSendTriggerThreshold"));
	MaxMinutes = Settings.GetInt(TEXT("MLChurnMaxTime"), -1);
	bActionsEnabled = Settings.GetBool(TEXT("MLChurnActionsEnabled"));
	ActionsPerPlayer = Settings.GetInt(TEXT("NumberOfActionsPerPlayer"), -1);
	if (!bCollected)
		ReadRules();
}

void UPG2ControllerRemoteMLChurn::ReadRules()
{
	ReadInstallTime();
	bCollects = Collector.ReadRules(
		GetSettings().GetString(TEXT("MLChurnConfig"), RemoteMLSection, ChurnCollectorDefaultRules));
	Collector.Load();
}

void UPG2ControllerRemoteMLChurn::ReadInstallTime()
{
	static const FString FileName = TEXT("Saved/mlcinit.sav");
	FInstallFile File;
	bFirstRun = LoadRecordFile(File, FileName, SaveVersion) != ERecordLoadResult::Loaded || File.Time.GetTicks() == 0;
	if (bFirstRun)
	{
		File.Time = FDateTime::UtcNow();
		SaveRecordFile(File, FileName, false, false, SaveVersion);
	}
	InstallTime = File.Time;
}

void UPG2ControllerRemoteMLChurn::OnAnalyticsEvent(const FString& EventName, const FPG2EventParameters& Parameters)
{
	// What is reported from here isn't something that the player did.
	if (!bCollects || bInHook)
		return;
	bInHook = true;
	Collector.AddEvent(EventName, Parameters);
	CheckSending(EventName);
	CheckAction();
	if (ReturnReport)
	{
		GameInstance->GetControllerAnalytics()->LogEvent(TEXT("ml_return"), *ReturnReport);
		ReturnReport.Reset();
	}
	bInHook = false;
}

void UPG2ControllerRemoteMLChurn::CheckSending(const FString& EventName)
{
	if (!SendTriggers.Contains(EventName))
		return;
	++SendTriggerCount;
	const bool bEnough = !bFirstRun || SendTriggerCount >= SendTriggerThreshold;
	const bool bInTime = MaxMinutes < 0 || GetSecondsSince(InstallTime) < MaxMinutes * 60.0;
	if (bEnough && bInTime && GetSecondsSince(LastSendTime) > SendCooldown)
		SendChurnRequest();
}

void UPG2ControllerRemoteMLChurn::SendChurnRequest()
{
	// Without an address there is nobody to ask.
	const FString Endpoint = GetSettings().GetString(TEXT("ChurnEndpoint"), RemoteMLSection);
	LastSendTime = FDateTime::UtcNow();
	if (Endpoint.IsEmpty())
		return;
	const TSharedPtr<FJsonObject> Features = MakeShared<FJsonObject>();
	Collector.WriteFeatures(*Features);
	Features->SetStringField(TEXT("CurrencyCode_last"), GetProfile().GetLastPurchaseCurrencyCode());
	Features->SetNumberField(TEXT("event_bundle_sequence_id_approx"), Collector.GetEventCount());
	Features->SetNumberField(TEXT("event_timestamp_firstSession"), GetSecondsSince(InstallTime));
	Features->SetStringField(TEXT("platform"), PG2Utils::GetPlatformName().ToLower());
	Features->SetStringField(TEXT("user_id"), UserId);
	const TSharedPtr<FJsonObject> Body = MakeShared<FJsonObject>();
	Body->SetObjectField(TEXT("data"), Features);
	FString Text;
	FJsonSerializer::Serialize(Body, TJsonWriterFactory<>::Create(&Text));

	const FHttpRequestPtr Request = FHttpModule::Get().CreateRequest();
	Request->SetVerb(TEXT("POST"));
	Request->SetURL(Endpoint);
	Request->SetHeader(TEXT("Content-Type"), TEXT("application/json"));
	Request->SetContentAsString(Text);
	Request->OnProcessRequestComplete().BindUObject(this, &UPG2ControllerRemoteMLChurn::OnChurnResponse);
	Request->ProcessRequest();
}

void UPG2ControllerRemoteMLChurn::OnChurnResponse(FHttpRequestPtr Request, FHttpResponsePtr Response, bool bSucceeded)
{
	constexpr int32 Ok = 200;
	TSharedPtr<FJsonObject> Answer;
	double Probability = 0.0;
	if (!bSucceeded || Response->GetResponseCode() != Ok
		|| !FJsonSerializer::Deserialize(TJsonReaderFactory<>::Create(Response->GetContentAsString()), Answer)
		|| !Answer->TryGetNumberField(TEXT("predicted_churn_probability"), Probability))
		return;
	ChurnProbability = FMath::Clamp(Probability, 0.0, 1.0);
	bForceActionCheck = bScoreReportPending = true;
	FString Version;
	if (Answer->TryGetStringField(TEXT("model_version"), Version) && Version != GetProfile().GetMLModelVersion())
	{
		GetProfile().SetMLModelVersion(Version);
		GetProfile().Save();
	}
}

void UPG2ControllerRemoteMLChurn::ReportModelScore()
{
	GameInstance->GetControllerAnalytics()->LogEvent(TEXT("ml_modelScore"),
		{.Texts = {{TEXT("model"), FString(TEXT("churn"))}, {TEXT("modelVersion"), GetProfile().GetMLModelVersion()},
			 {TEXT("userId"), UserId}},
			.Floats = {{TEXT("churnFactor"), GetReportedFactor()}}});
}
