#pragma once

#include "CoreMinimal.h"

/**
 * The numbers that shape a fight. They are plain variables, since the fight reads them in every frame; the
 * configuration changes them by their names, which therefore keep the spelling that it uses.
 */
#define TUNING_FLOAT(Name, Default) extern float Name;
#define TUNING_INT(Name, Default) extern int32 Name;
#define TUNING_TRUNCATED(Name, Default) extern int32 Name;
#define TUNING_BOOL(Name, Default) extern bool Name;
#define TUNING_FIXED(Name, Default) extern float Name;
#include "FightTuning/FightTuningConstants.inc"

/** By round, its begin or end, head or body, punch or haymaker. */
extern float HEALTH_MAX_DAMAGE_SCALE[3][2][2][2];

/** By EActionResultType. */
extern int32 FOCUS_BONUS_PLAYER[8];
extern int32 FOCUS_BONUS_OPPONENT[8];

/** By attack, from AT_AttackJabLeftHead on. */
extern int32 FOCUS_BONUS_ATTACK[12];
extern float ATTACK_RATE_CAHNGE[12];

void ResetFightTuningConstants();

/** Names that aren't there keep their value, unknown ones are ignored. */
void ApplyFightTuningValues(const TMap<FString, FString>& Values);

TArray<FString> GetFightTuningKeys();
