#include "Boxer/PG2BoxerFight.h"

#include "Fight/PG2DebugHUD.h"
#include "Fight/PG2GameStateFight.h"
#include "FightTuning/FightFormulas.h"
#include "FightTuning/FightTuning.h"
#include "Fighter/PG2FighterProfile.h"
#include "Training/PG2TutorialManager.h"
#include "World/PlayerController.h"
#include "World/World.h"

using enum EBoxerStatsRange;

static constexpr float LowestConsciousness = -100.0f;
/** Nobody shall have to wait for what he is to learn. */
static constexpr float LessonFocusFactor = 9.0f;
static constexpr float LessonSpecialMoveFactor = 11.0f;

int32 APG2BoxerFight::GetRoundTimeLeft() const
{
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	return Fight ? Fight->GetRemainingRoundTime() : 0;
}

APG2TutorialManager* APG2BoxerFight::GetRunningLesson() const
{
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	return Fight && Fight->TutorialManager && Fight->TutorialManager->IsRunning() ? Fight->TutorialManager : nullptr;
}

APG2TutorialManager* APG2BoxerFight::GetLesson() const
{
	return IsLocalPlayer() ? GetRunningLesson() : nullptr;
}

bool APG2BoxerFight::IsInLesson(int32 Type) const
{
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	return Fight && Fight->TutorialManager && Fight->TutorialManager->GetTutorialType() == Type;
}

// --- Health

void APG2BoxerFight::ChangeHealth(bool Relative, float Value, bool overrideMaxHealth)
{
	if (!BeginChange(TEXT("Health"), Relative))
		return;
	const float Before = Health;
	if (Relative)
		Value = StatLimits.ScaleValue(EBSR_HealthPoints, Value);
	if (Value <= 0.0f && GetModifiers().HpStopConsumption != 0.0f)
		return;

	Health = Relative ? FMath::Clamp(Health + Value, 0.0f, overrideMaxHealth ? TotalHealth : MaxHealth) : Value;
	if (Value < 0.0f)
		LoseHealth();
	MaxHealth = StatLimits.ClampValue(EBSR_MaxHealthPoints, FMath::Max(MaxHealth, Health));
	Health = StatLimits.ClampValue(EBSR_HealthPoints, Health);
	UpdateLowHealthMind();
	if (bHealthFloorOne)
		Health = FMath::Max(Health, 1.0f);
	if (Health < Before)
		ShowDamage(Before - Health);
}

void APG2BoxerFight::ShowDamage(float Damage) const
{
	const APlayerController* Player = GetWorld()->GetFirstPlayerController();
	APG2DebugHUD* HUD = Player ? Cast<APG2DebugHUD>(Player->GetHUD()) : nullptr;
	if (!HUD)
		return;
	const float Side = Player == GetController() ? 0.25f : 0.75f;
	const float Stray = FMath::FRandRange(0.0f, 10.0f);
	HUD->AddDamage(Damage, FVector2D(HUD->GetScreenSize().X * Side + Stray, 200.0f), FColor::Red);
}

void APG2BoxerFight::LoseHealth()
{
	HealthRegenCooldown = HEALTH_REGEN_DROP_COOLDOWN;
	if (Health > 0.0f)
		return;
	SendAtOnce(TEXT("Health"));
	// Nobody goes down after the bell, nor while the other one holds him.
	if (GetRoundTimeLeft() >= 1 && !IsClinchActive())
		return;
	Health = 1.0f;
	MaxHealth = FMath::Max(MaxHealth, 1.0f);
}

void APG2BoxerFight::UpdateLowHealthMind()
{
	if (Health <= 0.0f || AIProfileLowHPThreshold <= 0.0f || Health == AIProfileLowHPThreshold)
		return;
	const bool bLow = Health < AIProfileLowHPThreshold;
	if (bLow == bAIProfileLowHPActive)
		return;
	bAIProfileLowHPActive = bLow;
	AILoadProfile(bLow ? AIProfileLowHP : AIProfile, true);
}

void APG2BoxerFight::ChangeMaxHealth(bool Relative, float Value)
{
	if (!BeginChange(TEXT("MaxHealth"), Relative))
		return;
	if (Relative)
		AddMaxHealth(Value);
	else
		SetMaxHealth(Value);
}

void APG2BoxerFight::AddMaxHealth(float Value)
{
	Value = StatLimits.ScaleValue(EBSR_MaxHealthPoints, Value);
	if (Value > 0.0f || GetModifiers().HpStopConsumption == 0.0f)
		MaxHealth = StatLimits.ClampValue(EBSR_MaxHealthPoints, FMath::Clamp(MaxHealth + Value, 1.0f, TotalHealth));
}

void APG2BoxerFight::SetMaxHealth(float Value)
{
	if (Value > 0.0f || GetModifiers().HpStopConsumption == 0.0f)
		MaxHealth = StatLimits.ClampValue(EBSR_MaxHealthPoints, FMath::Clamp(Value, 1.0f, TotalHealth));
}

// --- Stamina

bool APG2BoxerFight::IsStaminaConsumptionStopped() const
{
	return GetModifiers().StaminaStopConsumption >= 1.0f;
}

void APG2BoxerFight::ChangeStamina(bool Relative, float Value, bool impactConsciousnessIfEmptyStamina)
{
	if (!BeginChange(TEXT("Stamina"), Relative))
		return;
	const FFightModifier& Modifiers = GetModifiers();
	const APG2TutorialManager* Lesson = GetRunningLesson();
	// He shall see how it is to punch without any.
	if (Lesson && Lesson->GetCurrentState() == ETutorialState::ETS_StaminaPunch && Value > (Relative ? 0.0f : Stamina))
	{
		if (Relative)
			return;
		Value = 0.0f;
	}
	if (Relative)
		Value = StatLimits.ScaleValue(EBSR_StaminaPoints, Value);
	Value -= Value * Modifiers.StaminaReduceConsumptionPercent;
	Value = ScaleStaminaChangeByStrength(StrengthStat, StaminaStat, Value);

	const bool bSpends = Relative ? Value < 0.0f : Value < Stamina;
	if (bSpends && Modifiers.StaminaStopConsumption != 0.0f)
		return;
	if (Relative && bSpends)
	{
		StaminaRegenCooldown = FMath::Max(StaminaRegenCooldown, GetStaminaRegenDropCooldown(StaminaStat));
		if (CONSCIOUSNESS_STAMINA_IMPACT > 0.0f
			&& Consciousness > MaxConsciousness * (1.0f - CONSCIOUSNESS_STAMINA_IMPACT))
			AddConsciousness(-CONSCIOUSNESS_STAMINA_IMPACT * MaxConsciousness);
	}
	Stamina = Relative ? FMath::Clamp(Stamina + Value, 0.0f, MaxStamina) : Value;

	if (Stamina >= MaxStamina)
	{
		MaxStamina = Stamina;
		SameHandCount = 0;
		bLastAttackLeft = bLastAttackRight = false;
	}
	NotifyStaminaState();
	Stamina = StatLimits.ClampValue(EBSR_StaminaPoints, Stamina);
}

void APG2BoxerFight::NotifyStaminaState()
{
	const float Ratio = MaxStamina > 0.0f ? Stamina / MaxStamina : 0.0f;
	if (Ratio <= StaminaEmptyRatio)
		AINotifyEvent(ETriggerAction::ETA_StaminaOwnEmpty);
	if (Opponent && Ratio <= Opponent->StaminaEmptyRatio)
		Opponent->AINotifyEvent(ETriggerAction::ETA_StaminaPlayerEmpty);
	if (Ratio >= StaminaFullRatio)
		AINotifyEvent(ETriggerAction::ETA_StaminaOwnFull);
	if (Opponent && Ratio >= Opponent->StaminaFullRatio)
		Opponent->AINotifyEvent(ETriggerAction::ETA_StaminaPlayerFull);
}

void APG2BoxerFight::ChangeMaxStamina(bool Relative, float Value)
{
	if (!BeginChange(TEXT("MaxStamina"), Relative))
		return;
	if (!Relative)
		MaxStamina = Value;
	AddMaxStamina(Relative ? StatLimits.ScaleValue(EBSR_MaxStaminaPoints, Value) : 0.0f);
}

void APG2BoxerFight::AddMaxStamina(float Value)
{
	// There is a rest that nobody can lose.
	if (Value != 0.0f)
		MaxStamina = FMath::Clamp(MaxStamina + Value, 0.0f, TotalStamina);
	MaxStamina = FMath::Max(MaxStamina, TotalStamina * STAMINA_MAX_TRESHOLD);
	MaxStamina = StatLimits.ClampValue(EBSR_StaminaPoints, MaxStamina);
}

// --- Focus and consciousness

void APG2BoxerFight::ChangeFocus(bool Relative, float Value)
{
	if (!BeginChange(TEXT("Focus"), Relative))
		return;
	if (Relative)
		Value = StatLimits.ClampValue(EBSR_Focus, StatLimits.ScaleValue(EBSR_Focus, Value));
	if (Value > 0.0f && GetRunningLesson())
		Value = FMath::Min(Value * LessonFocusFactor, TotalFocus);
	SetFocus(Relative ? FMath::Clamp(Focus + Value, 0.0f, TotalFocus) : Value);
}

void APG2BoxerFight::SetFocus(float Value)
{
	Focus = Value;
	OnRep_Focus();
}

void APG2BoxerFight::ChangeConsciousness(bool Relative, float Value)
{
	if (!BeginChange(TEXT("Consciousness"), Relative))
		return;
	if (Relative)
		AddConsciousness(Value);
	else
		SetConsciousness(Value);
}

void APG2BoxerFight::AddConsciousness(float Value)
{
	Value = StatLimits.ScaleValue(EBSR_CPDrop, Value);
	if (Value < 0.0f)
	{
		if (GetModifiers().ConsciousnessStopConsumption >= 1.0f)
			return;
		// The less there is, the more a dazed boxer holds on to it.
		if (bEscapeState && MaxConsciousness > 0.0f)
			Value *= 1.0f - Consciousness / MaxConsciousness;
		ConsciousnessRegenCooldown = CONSCIOUSNESS_REGEN_DROP_COOLDOWN;
	}
	Consciousness = StatLimits.ClampValue(
		EBSR_Consciousness, FMath::Clamp(Consciousness + Value, LowestConsciousness, MaxConsciousness));
}

void APG2BoxerFight::SetConsciousness(float Value)
{
	if (GetModifiers().ConsciousnessStopConsumption >= 1.0f && (Value < 0.0f || Value < Consciousness))
		return;
	Consciousness =
		StatLimits.ClampValue(EBSR_Consciousness, FMath::Clamp(Value, LowestConsciousness, MaxConsciousness));
}

// --- Special move

void APG2BoxerFight::ChangeSpecialMove(bool Relative, float Value)
{
	if (!BeginChange(TEXT("SpecialMove"), Relative))
		return;
	const float Before = SpecialMove;
	if (Relative)
		Value = StatLimits.ClampValue(EBSR_SMRefill, StatLimits.ScaleValue(EBSR_SMRefill, Value));
	if (GetRunningLesson())
		Value *= LessonSpecialMoveFactor;
	if (Relative)
		Value = SpecialMove + Value * GetSpecialMoveRefillFactor();
	const float Full = static_cast<float>(SpecialMoveLevel) / 3.0f;
	SpecialMove = FMath::Clamp(Value, 0.0f, Full);
	PlaySpecialMoveLevelSounds(Before);
	APG2TutorialManager* Lesson = GetLesson();
	if (Lesson && SpecialMove >= Full && Lesson->GetCurrentState() == ETutorialState::ETS_RefillSpecialMove)
		Lesson->ChangeTutorialState();
}
