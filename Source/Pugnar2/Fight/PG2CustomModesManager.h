#pragma once

#include "Boxer/PG2BoxerStatLimits.h"
#include "Controllers/PG2Controller.h"
#include "PG2CustomModesManager.generated.h"

class APG2BoxerFight;
class APG2GameStateFight;
class UPG2FighterProfile;

/** The rules of a special kind of fight, as a section of the configuration says them. */
struct FCustomMode
{
	FString ResourceUID;
	/** Another tuning of the fight. */
	FString GameplayConfig;
	/** What both boxers get. */
	TArray<FString> Boosts;
	/** What they may do, by bits. */
	int32 AllowedActions = -1;
	/** That the shop deals its boosts anew for nothing, from 0 to 1. The greatest counts. */
	float FreeBoostsChance[4] = {};
	FBoxerStatLimits StatsRanges;
};

/** Something that happens to a boxer because a rule wants it. */
enum class ECustomModeEvent : uint8
{
	FinishRound = 2,
	SetRoundTime = 3,
	SetHealth = 5,
	SetStamina = 6,
	SetConsciousness = 7,
	KnockDown = 8,
	EndRound = 9,
	Pause = 10,
	Resume = 11
};

/** Runs fights by special rules: those of a tournament, and what a lesson allows for the moment. */
UCLASS()
class UPG2CustomModesManager : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	/** Of the running game, or null. */
	static UPG2CustomModesManager* Get();

	/** A fight begins. Its rounds tell this manager, and nobody else. */
	void BindToFight(APG2GameStateFight* InFightState);
	/** The mode of the fight that begins, whose tuning it changes; without a name the usual rules hold. */
	void SelectMode(const FString& Name);
	const FCustomMode* GetActiveMode() const { return ActiveMode.Get(); }
	/** Those that the mode gives everybody. */
	void AttachBoosts(UPG2FighterProfile& Fighter) const;

	UFUNCTION()
	void OnRoundStart();
	UFUNCTION()
	void OnRoundEnd();

	/** Only what it names may be done, until the rule goes. */
	void SetRule(const FString& Name, int32 AllowedActions);
	void RemoveRule(const FString& Name);
	/** Takes all rules away. */
	void ProcessPendingEvents();

	/** True when it was something that can be done. */
	bool OnFightEvent(ECustomModeEvent Event, APG2BoxerFight* Boxer, float Value = 0.0f);
	/** The clock of the round stands still. */
	bool IsPaused() const { return bPaused; }

private:
	struct FRule
	{
		FString Name;
		int32 AllowedActions;
	};

	UPROPERTY()
	APG2GameStateFight* FightState;
	TArray<TSharedPtr<FCustomMode>> Modes;
	TSharedPtr<FCustomMode> ActiveMode;
	TArray<FRule> ActiveRules;
	bool bPaused = false;

	TSharedPtr<FCustomMode> FindOrLoad(const FString& Name);
	void ApplyRules() const;
};
