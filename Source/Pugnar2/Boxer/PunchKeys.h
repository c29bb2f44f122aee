#pragma once

#include "Boxer/PG2BoxerTypes.h"

/** What the keyboard's settings call a punch, in the ring and in the gym. */
struct FPunchKey
{
	const TCHAR* Name;
	EActionType Punch;
};

inline constexpr FPunchKey PunchKeys[] = {
	{TEXT("AttackJabLeftHead"), EActionType::AT_AttackJabLeftHead},
	{TEXT("AttackJabRightHead"), EActionType::AT_AttackJabRightHead},
	{TEXT("AttackJabLeftBody"), EActionType::AT_AttackJabLeftBody},
	{TEXT("AttackJabRightBody"), EActionType::AT_AttackJabRightBody},
	{TEXT("AttackHookLeftHead"), EActionType::AT_AttackHookLeftHead},
	{TEXT("AttackHookRightHead"), EActionType::AT_AttackHookRightHead},
	{TEXT("AttackHookLeftBody"), EActionType::AT_AttackHookLeftBody},
	{TEXT("AttackHookRightBody"), EActionType::AT_AttackHookRightBody},
	{TEXT("AttackUppercutLeftHead"), EActionType::AT_AttackUppercutLeftHead},
	{TEXT("AttackUppercutRightHead"), EActionType::AT_AttackUppercutRightHead},
	{TEXT("AttackUppercutLeftBody"), EActionType::AT_AttackUppercutLeftBody},
	{TEXT("AttackUppercutRightBody"), EActionType::AT_AttackUppercutRightBody},
};
