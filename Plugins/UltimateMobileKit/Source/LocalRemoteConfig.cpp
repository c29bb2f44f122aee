#include "LocalRemoteConfig.h"

#include "Core/Files/Paths.h"
#include "Core/Json/JsonFile.h"
#include "Core/Json/JsonSerializer.h"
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

private:
	TSharedPtr<IRemoteConfig> RemoteConfig;
};

const bool bRegistered =
	(IOnlineSubsystem::Register(IUltimateMobileKit::SubsystemName, MakeShared<FLocalMobileKit>()), true);

void Answer(const FOnRemoteConfigCompleted& OnCompleted, bool bSuccess)
{
	FTicker::GetCoreTicker().ExecuteNextTick([OnCompleted, bSuccess] { OnCompleted.ExecuteIfBound(bSuccess); });
}
}

void FLocalRemoteConfig::Fetch(const FOnRemoteConfigCompleted& OnCompleted)
{
	Fetched = LoadJsonFile(File);
	Answer(OnCompleted, Fetched != nullptr);
}

void FLocalRemoteConfig::Activate(const FOnRemoteConfigCompleted& OnCompleted)
{
	Active = Fetched;
	Answer(OnCompleted, Active != nullptr);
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
