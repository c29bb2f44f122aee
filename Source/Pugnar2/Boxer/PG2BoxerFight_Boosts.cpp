#include "Boxer/PG2BoxerFight.h"

#include "Fight/PG2CustomModesManager.h"
#include "Fight/PG2GameStateFight.h"
#include "FightTuning/FightTuning.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Items/PG2SpecialMove.h"

using enum EBoxerStatsRange;

static constexpr int32 LastRound = 2;

/** What the boost gives at once; from then on there is nothing left to take. */
static float Take(float& Modifier, float Neutral = 0.0f)
{
	return std::exchange(Modifier, Neutral);
}

void APG2BoxerFight::SetupSpecialMoveBoost()
{
	const FSpecialMove* Move = FighterProfile ? FighterProfile->GetEquippedSpecialMove() : nullptr;
	if (!Move)
		return;
	SpecialMoveLevel = FighterProfile->GetSpecialMoveLevel(Move->SpecialMoveUID);

	UPG2FighterProfile* Target = Move->BoostForOpponent && Opponent ? Opponent->FighterProfile : FighterProfile;
	if (!Opponent || !Opponent->FighterProfile)
		return;
	const UPG2GameInstance* Game = GetPG2GameInstance();
	const UPG2ControllerItems* Items = Game ? Game->GetControllerItems() : nullptr;
	const FBoost* Definition = Items ? Items->FindBoostByUID(Move->BoostUID) : nullptr;
	SpecialMoveBoost.StopEffects();
	SpecialMoveBoost = Definition ? FBoost(Definition->CopyFor(Target)) : FBoost();
	SpecialMoveBoost.SetOwner(Target);
	bSpecialMoveBoostReady = true;
}

void APG2BoxerFight::ApplyProfileBoosts()
{
	UPG2GameInstance* Game = GetPG2GameInstance();
	if (!FighterProfile || !Game)
		return;
	if (const UPG2CustomModesManager* Modes = Game->GetCustomModesManager())
		Modes->AttachBoosts(*FighterProfile);
	FighterProfile->ApplyBoosts(Game);
}

void APG2BoxerFight::ApplyFightModifiers()
{
	if (!HasAuthority())
		return;
	MaxKD = StatLimits.ClampValue(EBSR_MaxKD, MaxKD);
	TotalStamina = StatLimits.ClampValue(EBSR_TotalStaminaPoints, TotalStamina);
	TotalHealth = StatLimits.ClampValue(EBSR_TotalHealthPoints, TotalHealth);
	if (!FighterProfile)
		return;

	FFightModifier& Modifiers = FighterProfile->GetModifiers();
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	const int32 Round = Fight ? Fight->RoundIndex : INDEX_NONE;
	if (Round == 0 && Modifiers.SpecialMoveFillInstantToMax >= 1.0f && FighterProfile->GetEquippedSpecialMove())
	{
		Take(Modifiers.SpecialMoveFillInstantToMax);
		ChangeSpecialMove(false, static_cast<float>(SpecialMoveLevel) * 0.34f);
	}
	if (Round == LastRound && Modifiers.FocusFillInstantLastRound >= 1.0f)
	{
		Take(Modifiers.FocusFillInstantLastRound);
		ChangeFocus(false, 100.0f);
	}
	ApplyFocusModifiers(Modifiers);
	ApplyHealthModifiers(Modifiers);
	if (const float Fill = Take(Modifiers.SpecialMoveFillInstant))
		ChangeSpecialMove(true, DivideBySpecialMoveRefillFactor(Fill));
	ApplyOpponentModifiers(Modifiers);
	ApplyConsciousnessModifiers(Modifiers);
	ApplyMaximumModifiers(Modifiers);
}

void APG2BoxerFight::ApplyFocusModifiers(FFightModifier& Modifiers)
{
	if (const float Share = Take(Modifiers.SetFocusToPercent))
		ChangeFocus(false, Share * TotalFocus);
	if (const float Share = Take(Modifiers.ChangeFocusByPercent))
		ChangeFocus(true, Share * TotalFocus);
	if (const float Share = Take(Modifiers.FocusFillInstant))
		ChangeFocus(true, Share * TotalFocus);
}

void APG2BoxerFight::ApplyHealthModifiers(FFightModifier& Modifiers)
{
	if (Take(Modifiers.RefillHptoMax) != 0.0f)
		ChangeHealth(false, MaxHealth);
	if (Modifiers.HpFillPercent <= 0.0f)
		return;
	const float Fill = Take(Modifiers.HpFillPercent) * TotalHealth;
	AddMaxHealth(Fill);
	ChangeHealth(true, Fill);
}

void APG2BoxerFight::ApplyOpponentModifiers(FFightModifier& Modifiers)
{
	if (!Opponent)
		return;
	if (Take(Modifiers.ResetAllBoosts) != 0.0f && Opponent->FighterProfile)
		Opponent->FighterProfile->RemoveAllBoosts();
	if (Modifiers.OpponentStunDurationValue != 0.0f)
		Opponent->OpponentStunDurationBonus = Modifiers.OpponentStunDurationValue;
	if (Modifiers.SetOpponentConsciousnesToPercent == 0.0f)
		return;
	Opponent->ChangeConsciousness(false, Modifiers.SetOpponentConsciousnesToPercent * Opponent->MaxConsciousness);
	Opponent->ServerSetEscapeState(true);
	// A special move holds him there until it is over.
	if (!IsSpecialMoveAction(Action))
		Modifiers.SetOpponentConsciousnesToPercent = 0.0f;
}

void APG2BoxerFight::ApplyConsciousnessModifiers(FFightModifier& Modifiers)
{
	if (const float Value = Take(Modifiers.ConsciousnessValue))
		AddConsciousness(Value);
	if (FMath::Abs(Modifiers.ConsciousnessPercent - 1.0f) > SMALL_NUMBER)
		ChangeConsciousness(false, Take(Modifiers.ConsciousnessPercent, 1.0f) * StartConsciousness);
}

void APG2BoxerFight::ApplyMaximumModifiers(FFightModifier& Modifiers)
{
	if (const float Value = Take(Modifiers.HpMaxValue))
	{
		AddMaxHealth(Value);
		ChangeHealth(true, Value);
	}
	if (const float Share = Take(Modifiers.HpMaxPercent))
	{
		const float Before = Health;
		ChangeMaxHealth(false, Share * MaxHealth);
		ChangeHealth(false, Share * Before);
	}
	if (const float Value = Take(Modifiers.StaminaMaxValue))
	{
		ChangeMaxStamina(true, Value);
		ChangeStamina(true, Value);
	}
	if (const float Gain = Take(Modifiers.StaminaMaxPercent, 1.0f) - 1.0f)
	{
		const float Before = Stamina;
		ChangeMaxStamina(true, Gain * TotalStamina);
		ChangeStamina(true, Gain * Before);
	}
}
