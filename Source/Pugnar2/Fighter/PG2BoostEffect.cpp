#include "Fighter/PG2BoostEffect.h"

#include "Fighter/PG2FighterProfile.h"
#include "World/World.h"

void UPG2BoostEffect::Start(UWorld* World, float RoundLength)
{
	FTimerManager& Timers = World->GetTimerManager();
	if (Timers.IsTimerActive(Timer))
		return;

	if (Time < 0.0f)
	{
		Timers.SetTimer(Timer, this, &UPG2BoostEffect::Activate, RoundLength + Time, false);
		return;
	}
	Activate();
	if (!FMath::IsNearlyZero(Time))
		Timers.SetTimer(Timer, this, &UPG2BoostEffect::Deactivate, Time, false);
}

bool UPG2BoostEffect::IsTakenAtOnce() const
{
	using enum EBoostEffect;
	static constexpr EBoostEffect Kinds[] = {EBE_StaminaMaxValue, EBE_StaminaMaxPercent, EBE_HpMaxValue,
		EBE_HpMaxPercent, EBE_HpFillPercent, EBE_FocusFillInstant, EBE_FocusFillInstantLastRound,
		EBE_SpecialMoveFillInstant, EBE_SpecialMoveFillInstantToMax, EBE_ConsciousnessPercent, EBE_ConsciousnessValue,
		EBE_SetOpponentConsciousnesToPercent, EBE_SetFocusToPercent, EBE_ChangeFocusByPercent, EBE_RefillHptoMax,
		EBE_ResetAllBoosts};
	return std::find(std::begin(Kinds), std::end(Kinds), Effect) != std::end(Kinds);
}

void UPG2BoostEffect::Activate()
{
	if (isActive || !Owner.IsValid())
		return;
	isActive = true;
	if (float* Modifier = Owner->GetModifiers().Find(Effect))
		*Modifier += Value;
}

void UPG2BoostEffect::Deactivate()
{
	if (!isActive || !Owner.IsValid())
		return;
	isActive = false;
	float* Modifier = Owner->GetModifiers().Find(Effect);
	FFightModifier Usual;
	if (!Modifier || (IsTakenAtOnce() && *Modifier == *Usual.Find(Effect)))
		return;
	*Modifier -= Value;
	// Others read this one as a switch, where a rest below 0 would count as on.
	if (Effect == EBoostEffect::EBE_StaminaStopConsumption)
		*Modifier = FMath::Max(*Modifier, 0.0f);
}
