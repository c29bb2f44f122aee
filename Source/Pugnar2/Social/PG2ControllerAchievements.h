#pragma once

#include "Controllers/PG2Controller.h"
#include "Core/Archive/Archive.h"
#include "Marketing/GameEvents.h"
#include "RemoteConfig/PG2ConfigRow.h"
#include "Shared/PG2AchievementCondition.h"
#include "Shared/PG2GameEventParam.h"
#include "TWSaveRecord.h"
#include "PG2ControllerAchievements.generated.h"

/** Something to be proud of, as the configuration describes it. */
USTRUCT()
struct FPG2Achievement
{
	GENERATED_BODY()

	// clang-format off
	/** What the platform calls it. */
	UPROPERTY() FString OnlineSubsystemId;
	UPROPERTY() FString Name = TEXT("unnamed");
	UPROPERTY() FString Description;
	UPROPERTY() FString Image;
	/** The number of the game event that counts. */
	UPROPERTY() FString AchievementType;
	UPROPERTY() FString RewardType;
	UPROPERTY() int32 RewardValue = 0;
	UPROPERTY() int32 CountToReach = -1;
	// clang-format on

	/** In coins or diamonds. */
	bool bCurrencyReward = false;
	/** What the event's parameters have to be. */
	TArray<FPG2AchievementCondition> Conditions;

	FPG2Achievement() = default;
	explicit FPG2Achievement(const FPG2ConfigRow& Row);
};

struct FPG2AchievementProgress
{
	bool bCompleted = false;
	int32 Count = 0;

	friend FArchive& operator<<(FArchive& Archive, FPG2AchievementProgress& Progress)
	{
		return Archive << Progress.bCompleted << Progress.Count;
	}
};

/**
 * Knows all achievements, and how far the player has come: game events bring him on. That lies in a file of its own.
 */
UCLASS()
class UPG2ControllerAchievements : public UObject, public IPG2Controller, public FTWSaveRecord
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;
	virtual void BeginDestroy() override;
	virtual void SerializeRecord(FArchive& Archive) override;

	// By the names of their rows. Progress is kept for achievements that aren't there any more.

	const TMap<FString, FPG2Achievement>& GetAchievements() const { return Achievements; }
	TMap<FString, FPG2AchievementProgress>& GetProgress() { return Progress; }
	/** For whoever plays from now on. */
	void ClearProgress();

private:
	TMap<FString, FPG2Achievement> Achievements;
	TMap<FString, FPG2AchievementProgress> Progress;
	bool bInitialised = false;

	void Save();
	void BeginNewOnes();
	void OnGameEvent(EGameEvent Event, const TArray<FGameEventParam>& Params);
	void Advance(const FString& Id, const FPG2Achievement& Achievement);
	void Reward(const FPG2Achievement& Achievement) const;
	void TellPlatforms(const FPG2Achievement& Achievement, float Percent) const;
};
