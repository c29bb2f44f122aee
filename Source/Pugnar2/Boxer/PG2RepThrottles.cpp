#include "Boxer/PG2RepThrottles.h"

#include "FightTuning/FightTuning.h"

FPG2RepThrottles::FPG2RepThrottles()
	: Throttles({{TEXT("Health"), &REP_VALUE_HEALTH}, {TEXT("MaxHealth"), &REP_VALUE_MAX_HEALTH},
		{TEXT("Consciousness"), &REP_VALUE_CP}, {TEXT("Stamina"), &REP_VALUE_STAMINA},
		{TEXT("MaxStamina"), &REP_VALUE_MAX_STAMINA}, {TEXT("SpecialMove"), &REP_VALUE_SPECIAL_MOVE},
		{TEXT("DodgeDirection"), &REP_VALUE_DODGE_DIRECTION},
		{TEXT("HaymakerChargeTime"), &REP_VALUE_HAYMAKER_CHARGE_TIME}, {TEXT("Focus"), &REP_VALUE_FOCUS},
		{TEXT("ComboDamageSum"), &REP_VALUE_COMBO_DAMAGE_SUM}})
{
}

void FPG2RepThrottles::Advance(float DeltaTime)
{
	for (FStatRepThrottle& Throttle : Throttles)
	{
		Throttle.Left -= DeltaTime;
		Throttle.bRepActive = std::exchange(Throttle.bForceRep, false) || Throttle.Left <= 0.0f;
		if (Throttle.bRepActive)
			Throttle.Left = *Throttle.Interval;
	}
}

void FPG2RepThrottles::Force(const FName& Member)
{
	for (FStatRepThrottle& Throttle : Throttles)
		Throttle.bForceRep |= Throttle.Member == Member;
}

bool FPG2RepThrottles::IsDue(const FName& Member) const
{
	const FStatRepThrottle* Throttle =
		Throttles.FindByPredicate([&](const FStatRepThrottle& Other) { return Other.Member == Member; });
	return !Throttle || Throttle->bRepActive;
}
