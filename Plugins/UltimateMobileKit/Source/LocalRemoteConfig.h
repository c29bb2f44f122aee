#pragma once

#include "Core/Json/JsonObject.h"
#include "RemoteConfig.h"

/**
 * Stands in for the remote service: it answers with the members of a JSON file, or fails when there is no such file.
 * "config.Available 0" and "config.Throttle SECONDS" make it fail, and "config.Set SECTION KEY VALUE" is what somebody
 * has changed in the service.
 */
class FLocalRemoteConfig : public IRemoteConfig
{
public:
	explicit FLocalRemoteConfig(const FString& InFile) : File(InFile) {}

	virtual void Fetch(const FOnRemoteConfigCompleted& OnCompleted) override;
	virtual void Activate(const FOnRemoteConfigCompleted& OnCompleted) override;
	virtual int64 GetThrottleEnd() const override;
	virtual void SetChangeHandler(const FSimpleDelegate& Handler) override;
	virtual TArray<FString> GetKeys() const override;
	virtual FString GetString(const FString& Key) const override;

private:
	FString File;
	TSharedPtr<FJsonObject> Fetched;
	TSharedPtr<FJsonObject> Active;
};
