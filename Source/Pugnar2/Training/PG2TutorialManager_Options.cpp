#include "Training/PG2TutorialManager.h"

#include "Boxer/PG2BoxerFight.h"
#include "Fight/PG2GameStateFight.h"
#include "Fighter/PG2FighterProfile.h"
#include "Shared/FindRow.h"

namespace
{
using EOption = EFlexTutorialOption;
using enum EBoxerStatsRange;

enum class EBound : uint8
{
	Least,
	Scale,
	/** This and nothing else. */
	Exactly
};

/** An option that holds a number of the player's boxer. The opponent's is the next one. */
struct FHeldNumber
{
	EOption PlayerOption;
	EBoxerStatsRange Range;
	EBound Bound;
};

constexpr FHeldNumber HeldNumbers[] = {
	{EOption::PlayerMinimalHealth, EBSR_HealthPoints, EBound::Least},
	{EOption::PlayerMinimalCP, EBSR_Consciousness, EBound::Least},
	{EOption::PlayerScaleDamage, EBSR_Damage, EBound::Scale},
	{EOption::PlayerScaleStaminaCost, EBSR_StaminaPoints, EBound::Scale},
	{EOption::PlayerScaleStaminaRefill, EBSR_MaxStaminaPoints, EBound::Scale},
	{EOption::PlayerScaleCPDamage, EBSR_CPDrop, EBound::Scale},
	{EOption::PlayerSetStaminaStat, EBSR_Stamina, EBound::Exactly},
	{EOption::PlayerSetStrengthStat, EBSR_Strength, EBound::Exactly},
	{EOption::PlayerSetSpeedStat, EBSR_Speed, EBound::Exactly},
	{EOption::PlayerSetHealthStat, EBSR_Health, EBound::Exactly},
	{EOption::PlayerSpecialMoveRefillScale, EBSR_SMRefill, EBound::Scale},
	{EOption::PlayerSuperFocusRefillScale, EBSR_Focus, EBound::Scale},
};

void Hold(APG2BoxerFight& Boxer, EBoxerStatsRange Range, EBound Bound, float Value)
{
	const int32 Index = static_cast<int32>(Range);
	if (Bound == EBound::Scale)
		Boxer.StatLimits.StatsScale[Index] = Value;
	else
		Boxer.StatLimits.StatsMin[Index] = Value;
	if (Bound != EBound::Exactly)
		return;
	Boxer.StatLimits.StatsMax[Index] = Value;
	Boxer.RefreshFightStats(APG2BoxerFight::AllStats);
}

/** The same option of the player's boxer, and whose it was. */
EOption ToPlayerOption(EOption Option, bool& bOpponent)
{
	static constexpr EOption OfOpponent[] = {EOption::OpponentInfiniteStamina, EOption::OpponentInfiniteHealth,
		EOption::OpponentSetKD, EOption::OpponentMinimalHealth, EOption::OpponentMinimalCP, EOption::OpponentDamage,
		EOption::OpponenScaleStaminaCost, EOption::OpponentScaleStaminaRefill, EOption::OpponentScaleCPDamage,
		EOption::OpponentSetAllStats, EOption::OpponentSetStaminaStat, EOption::OpponentSetStrengthStat,
		EOption::OpponentSetSpeedStat, EOption::OpponentSetHealthStat, EOption::OpponentSpecialMoveRefillScale,
		EOption::OpponentSuperFocusRefillScale, EOption::OpponentSetFocus, EOption::OpponentMinMaxCP};
	bOpponent = std::ranges::find(OfOpponent, Option) != std::end(OfOpponent);
	return bOpponent ? static_cast<EOption>(static_cast<int32>(Option) - 1) : Option;
}

void ApplyToBoxer(APG2BoxerFight& Boxer, EOption PlayerOption, const FFlexTutorialOption& Option)
{
	switch (PlayerOption)
	{
	case EOption::PlayerInfiniteStamina:
		return Hold(Boxer, EBSR_StaminaPoints, EBound::Scale, Option.bValue ? 0.0f : 1.0f);
	case EOption::PlayerInfiniteHealth:
		Boxer.bHealthFloorOne = Option.bValue;
		return;
	case EOption::PlayerSetKD:
		Boxer.KDcounter = FMath::TruncToInt(Option.Value);
		return;
	case EOption::PlayerSetFocus:
		return Boxer.ChangeFocus(false, Option.Value);
	case EOption::PlayerSetAllStats:
		for (const EBoxerStatsRange Range : {EBSR_Health, EBSR_Stamina, EBSR_Strength, EBSR_Speed})
			Hold(Boxer, Range, EBound::Exactly, Option.Value);
		return;
	case EOption::PlayerMinMaxCP:
		Boxer.StatLimits.StatsMax[static_cast<int32>(EBSR_Consciousness)] = Option.Value2;
		return Hold(Boxer, EBSR_Consciousness, EBound::Least, Option.Value);
	default:
		break;
	}
	for (const FHeldNumber& Number : HeldNumbers)
	{
		if (Number.PlayerOption == PlayerOption)
			Hold(Boxer, Number.Range, Number.Bound, Option.Value);
	}
}
}

void APG2TutorialManager::ApplyOptions()
{
	const FTutorialStep& Step = Steps[StateIndex];
	for (const FFlexTutorialOption& Option : Step.Part ? Step.Part->Options : TArray<FFlexTutorialOption>())
		ApplyOption(Option);
}

void APG2TutorialManager::ApplyOption(const FFlexTutorialOption& Option)
{
	if (Option.Type <= EOption::EnablePunches)
	{
		HiddenControls.Remove(Option.Type);
		if (!Option.bValue)
			HiddenControls.Add(Option.Type);
		return AllowActions();
	}
	switch (Option.Type)
	{
	case EOption::ClockSet:
		GetFight()->RoundTime = GetFight()->FightConfig.RoundLength - FMath::TruncToInt(Option.Value);
		return;
	case EOption::OpponentAI:
		return GetOpponent()->AILoadProfile(Option.Text, true);
	default:
		break;
	}
	bool bOpponent = false;
	const EOption PlayerOption = ToPlayerOption(Option.Type, bOpponent);
	ApplyToBoxer(bOpponent ? *GetOpponent() : *GetPlayer(), PlayerOption, Option);
}

bool APG2TutorialManager::IsClockFrozen() const
{
	const FFlexTutorialStep* Part = Steps[StateIndex].Part;
	const FFlexTutorialOption* Wish =
		Part ? FindRow(Part->Options, &FFlexTutorialOption::Type, EOption::ClockInfinite) : nullptr;
	return Wish ? Wish->bValue : GetScript().End != ETutorialEnd::Knockdown;
}

bool APG2TutorialManager::IsControlVisible(EFlexTutorialOption Control) const
{
	return bEnded || (!HiddenControls.Contains(EOption::VisibleControls) && !HiddenControls.Contains(Control));
}
