#include "LocalRemoteConfig.h"

#include "Core/Clock.h"
#include "Core/Console.h"
#include "Core/Files/Paths.h"
#include "Core/Json/JsonFile.h"
#include "Core/Json/JsonSerializer.h"
#include "LocalServices.h"
#include "UltimateMobileKit.h"
#include "World/Ticker.h"

namespace
{
class FLocalMobileKit : public IUltimateMobileKit
{
public:
	/** Made late, because the folders aren't known before the program has begun. */
	virtual TSharedPtr<IRemoteConfig> GetRemoteConfig() override
	{
		if (!RemoteConfig)
			RemoteConfig =
				MakeShared<FLocalRemoteConfig>(FPaths::ProjectContentDir() + TEXT("Defaults/RemoteConfig.json"));
		return RemoteConfig;
	}

	virtual TSharedPtr<IAnalyticsService> GetAnalytics() override { return Analytics; }
	virtual TSharedPtr<IMessagingService> GetMessaging() override { return Messaging; }
	virtual TSharedPtr<ITestLabService> GetTestLab() override { return TestLab; }

private:
	TSharedPtr<IRemoteConfig> RemoteConfig;
	const TSharedPtr<IAnalyticsService> Analytics = MakeShared<FLocalAnalytics>();
	const TSharedPtr<IMessagingService> Messaging = MakeShared<FLocalMessaging>();
	const TSharedPtr<ITestLabService> TestLab = MakeShared<FLocalTestLab>();
};

const bool bRegistered =
	(IOnlineSubsystem::Register(IUltimateMobileKit::SubsystemName, MakeShared<FLocalMobileKit>()), true);

TAutoConsoleVariable<int32> CVarAvailable(TEXT("config.Available"), 1, TEXT("0: the service can't be reached"));

int64 ThrottleEnd = 0;
const FAutoConsoleCommand ThrottleCommand(TEXT("config.Throttle"),
	TEXT("For so many SECONDS the service gives no answer"),
	[](const TArray<FString>& Words)
	{ ThrottleEnd = FClock::GetUtc().ToUnixTimestamp() + (Words.IsEmpty() ? 0 : FCString::Atoi(*Words[0])); });

bool IsAnswering()
{
	return CVarAvailable.GetValueOnGameThread() != 0 && FClock::GetUtc().ToUnixTimestamp() >= ThrottleEnd;
}

struct FChange
{
	FString Section;
	FString Key;
	FString Value;
};
TArray<FChange> Changes;
FSimpleDelegate ChangeHandler;

const FAutoConsoleCommand SetCommand(TEXT("config.Set"),
	TEXT("What the service will answer: SECTION KEY VALUE, or nothing to take all back"),
	[](const TArray<FString>& Words)
	{
		if (Words.IsEmpty())
			Changes.Empty();
		else if (Words.Num() >= 3)
		{
			TArray<FString> Value = Words;
			Value.RemoveAt(0, 2);
			Changes.Add({Words[0], Words[1], FString::Join(Value, TEXT(" "))});
		}
		FTicker::GetCoreTicker().ExecuteNextTick([] { ChangeHandler.ExecuteIfBound(); });
	});

void ApplyChanges(FJsonObject& Config)
{
	for (const FChange& Change : Changes)
	{
		if (!Config.HasField(Change.Section))
			Config.SetObjectField(Change.Section, MakeShared<FJsonObject>());
		Config.GetObjectField(Change.Section)->SetStringField(Change.Key, Change.Value);
	}
}

void Answer(const FOnRemoteConfigCompleted& OnCompleted, const TSharedPtr<FJsonObject>& Config)
{
	const auto Complete = [OnCompleted, bFound = Config != nullptr]
	{ OnCompleted.ExecuteIfBound(bFound && IsAnswering()); };
	FTicker::GetCoreTicker().ExecuteNextTick(Complete);
}
}

void FLocalRemoteConfig::Fetch(const FOnRemoteConfigCompleted& OnCompleted)
{
	Fetched = LoadJsonFile(File);
	Answer(OnCompleted, Fetched);
}

void FLocalRemoteConfig::Activate(const FOnRemoteConfigCompleted& OnCompleted)
{
	Active = Fetched;
	if (Active)
		ApplyChanges(*Active);
	Answer(OnCompleted, Active);
}

int64 FLocalRemoteConfig::GetThrottleEnd() const
{
	return ThrottleEnd;
}

void FLocalRemoteConfig::SetChangeHandler(const FSimpleDelegate& Handler)
{
	ChangeHandler = Handler;
}

TArray<FString> FLocalRemoteConfig::GetKeys() const
{
	TArray<FString> Keys;
	if (Active)
		Active->Values.GetKeys(Keys);
	return Keys;
}

FString FLocalRemoteConfig::GetString(const FString& Key) const
{
	const TSharedPtr<FJsonValue> Value = Active ? Active->TryGetField(Key) : nullptr;
	if (!Value || Value->GetType() != EJson::Object)
		return Value ? Value->AsString() : FString();
	FString Text;
	FJsonSerializer::Serialize(Value->AsObject(), TJsonWriterFactory<>::Create(&Text));
	return Text;
}
