#pragma once

#include "CoreMinimal.h"
#include "PG2CustomDataManager.generated.h"

class FJsonObject;
class UPG2ControllerServer;
class UPG2PlayerProfile;

struct FCustomFightRecord
{
	int32 Wins = 0;
	int32 Losses = 0;
	int32 Draws = 0;
	int32 Knockouts = 0;
};

/**
 * What everybody may know of a player: friends and leaderboards show it. Keeps the player's own data in step with the
 * profile and brings it to the server.
 *
 * The getters read any player's data (`FServerAccount::AppData`), or without it the player's own.
 */
UCLASS()
class UPG2CustomDataManager : public UObject
{
	GENERATED_BODY()

public:
	void Init(UPG2ControllerServer* InServer);
	/** While checked in. */
	void Tick(float DeltaTime);
	/** The next change doesn't wait for its turn. */
	void Hurry() { UploadTimer = 0.0f; }
	/** What the server has; null for nothing that can be read. */
	void SetCustomData(const TSharedPtr<FJsonObject>& Data);
	void UpdateFromProfile(const UPG2PlayerProfile& Profile);

	int32 GetLevel(const TSharedPtr<FJsonObject>& Data = nullptr) const;
	int32 GetVipLevel(const TSharedPtr<FJsonObject>& Data = nullptr) const;
	int32 GetStrength(const TSharedPtr<FJsonObject>& Data = nullptr) const;
	FString GetAvatar(const TSharedPtr<FJsonObject>& Data = nullptr) const;
	FString GetMailingAddress(const TSharedPtr<FJsonObject>& Data = nullptr) const;
	FCustomFightRecord GetFightRecord(const TSharedPtr<FJsonObject>& Data = nullptr) const;
	/** The career's stars, two bits each; empty without any. */
	TArray<uint8> GetStars(const TSharedPtr<FJsonObject>& Data = nullptr) const;
	void SetMailingAddress(const FString& Address);

private:
	UPROPERTY()
	UPG2ControllerServer* Server;
	TSharedPtr<FJsonObject> CustomData;
	bool bRequestInProgress = false;
	bool bDirty = false;
	/** Seconds between two uploads. */
	float CustomDataUploadPeriod = 0.0f;
	float UploadTimer = 0.0f;

	const FJsonObject& Choose(const TSharedPtr<FJsonObject>& Data) const { return Data ? *Data : *CustomData; }
	/** As if nobody had ever told anything. */
	void BeginAnew();
	void SendCD();
	void SetNumber(const TCHAR* Key, int32 Value);
	void SetText(const TCHAR* Key, const FString& Value);
};
