#pragma once

#include "CoreMinimal.h"
#include "PG2AIAggroTrigger.generated.h"

class UPG2ControllerOnlineSettings;

/** What may change a boxer's temper for a while. The first ones count more:
 * they replace those that come after them. */
UENUM()
enum class ETriggerAction : uint8
{
	ETA_None,
	ETA_FocusOwn,
	ETA_FocusPlayer,
	ETA_DisorientOwn,
	ETA_DisorientPlayer,
	ETA_StaminaPlayerFull,
	ETA_StaminaPlayerEmpty,
	ETA_StaminaOwnFull,
	ETA_StaminaOwnEmpty,
	ETA_PerfectDodge,
	ETA_Dodge,
	ETA_PerfectParry,
	ETA_Parry,
	ETA_Sidestep,
	ETA_Backdash,
	ETA_BlockPoints3,
	ETA_BlockPoints2,
	ETA_BlockPoints1,
	ETA_BlockPoints0,
	ETA_Combo1,
	ETA_Combo2,
	ETA_Combo3,
	ETA_Blocked,
	ETA_Haymaker,
	ETA_Max
};

/** How the boxer answers one kind of event. Of each list, chance takes one
 * number. */
struct FPG2AIAggroTriggerInner
{
	TArray<float> Probabilities;
	/** Seconds. */
	TArray<float> Times;
	/** The aggression that he has meanwhile. */
	TArray<float> Values;
	/** Drawn anew for each round. */
	float CurrentProbability = 0.0f;
};

/** A boxer's temper. */
struct FPG2AIAggroTrigger
{
	ETriggerAction ActiveTrigger = ETriggerAction::ETA_Max;
	float TimeLeft = 0.0f;
	TMap<ETriggerAction, FPG2AIAggroTriggerInner> Triggers;

	FPG2AIAggroTrigger() = default;
	/** From a section of the configuration that has "Dodge_Prob", "Dodge_Time"
	 * and "Dodge_Value", and so on. */
	FPG2AIAggroTrigger(const UPG2ControllerOnlineSettings& Settings, const FString& Section);

	void RerollProbabilities();
	/** True when the event changes his temper; OutAggression says to what. */
	bool Try(ETriggerAction Action, float& OutAggression);
	/** True when he calms down. */
	bool Advance(float DeltaTime);
};
