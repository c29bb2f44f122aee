#pragma once

#include "Career/PG2CareerTypes.h"
#include "Controllers/PG2Controller.h"
#include "World/TimerManager.h"
#include "PG2ControllerWinStreak.generated.h"

class UPG2ControllerOnlineSettings;
class UPG2PlayerProfile;
class UPG2PopupWidget;

/** What happens to the streak while it stands in one part of its scale. */
struct FBoostRange
{
	/** The part ends below this. */
	int32 MaxBoostRange = 100;
	/** In diamonds, to keep a streak that a defeat would end; and more for each point that it has in this part. */
	int32 LossPreventCost = 5;
	float PerLevelAdditionalPreventCost = 0.0f;
	/** Points for a win, by kind of fight. Others bring nothing. */
	TMap<ECareerEventType, int32> IncreasePerWin;
	/** Of these two, the units are the controller's. Without a lifetime the streak waits for ever. */
	int32 WinStreakLifetime = 0;
	int32 DecayTick = 0;
	int32 DecayValue = 0;
	bool bDecayPercent = false;
};

/**
 * Every win lets a streak grow, and the longer it is, the more fights pay. Time wears it down, and a defeat ends it,
 * unless the player pays to keep it.
 */
UCLASS()
class UPG2ControllerWinStreak : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	/** Null while it isn't open. */
	UPROPERTY()
	UPG2PopupWidget* WinStreakPopup;

	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;
	virtual void BeginDestroy() override;
	virtual void OnProfileReplaced() override;

	bool IsActive() const { return bEnabled; }
	bool DoesAffectRewards() const { return bEnabled && bAffectRewards; }
	/** A lost streak can be bought back until the next fight, also by who didn't want it at first. */
	bool IsProtectionOffered() const;
	int32 GetProgressPercent() const;

	/** What it adds to a reward of experience; nothing for others. */
	int32 GetExperienceBonus(const FString& Reward) const;
	/** Call it once after each fight. True when there is a streak that the player may want to keep. */
	bool OnFightResult(EFightResult Result, ECareerEventType EventType);
	void AddProgress(int32 Points);
	int32 GetIncreasePerWin(ECareerEventType EventType) const;
	/** The one in which the streak stands; beyond the last, one that brings nothing. */
	FBoostRange GetCurrentBoostRange() const;
	/** INDEX_NONE without any. A value beyond the last belongs to it. */
	int32 FindBoostRangeIndex(int32 Value) const;
	/** Takes off what the streak has lost since it last changed. */
	void ApplyDecay();

	// A lost streak

	uint8 GetLostStreak() const;
	/** In diamonds. */
	int32 GetProtectionCost() const;
	/** It has been paid for. */
	void BuyProtection();
	/** The player gave up, or doesn't want it back. */
	void ResetStreak();
	/** There is only ever one. */
	void ShowWinStreakPopup();

private:
	bool bEnabled = false;
	bool bAffectAI = false;
	bool bAffectRewards = false;
	bool bPreventionTillNextFight = false;
	/** This many points are 100 percent. */
	int32 Denominator = 0;
	int32 MaxPercent = 0;
	/** Seconds. */
	int32 DecayBasePeriod = 0;
	/** From the lowest part of the scale to the highest. */
	TArray<FBoostRange> BoostRanges;
	FTimerHandle DecayRetryTimer;

	UPG2PlayerProfile& GetProfile() const;
	FBoostRange ReadRange(const UPG2ControllerOnlineSettings& Settings, const FString& Section,
		const TArray<TArray<ECareerEventType>>& Categories) const;
	/** Where the part begins that has this index. */
	int32 GetRangeStart(int32 Index) const { return Index > 0 ? BoostRanges[Index - 1].MaxBoostRange : 0; }
};
