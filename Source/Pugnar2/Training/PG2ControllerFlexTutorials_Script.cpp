#include "Training/PG2ControllerFlexTutorials.h"

#include "RemoteConfig/PG2ConfigRow.h"
#include "Shared/PG2Utils.h"

namespace
{
using EStep = EFlexTutorialStep;
using EOption = EFlexTutorialOption;

struct FStepWord
{
	const TCHAR* Text;
	EStep Step;
	bool bHasNumber = false;
};

// The first one with which a text begins counts, so longer words come before their beginnings.
const FStepWord StepWords[] = {
	{TEXT("Delay("), EStep::Delay, true},
	{TEXT("DelayTap"), EStep::DelayTap, true},
	{TEXT("TUT_RecieveSM_S0"), EStep::TUT_RecieveSM_S0},
	{TEXT("TUT_PunchExchangeSimple"), EStep::TUT_PunchExchangeSimple, true},
	{TEXT("TUT_BasicPunchesLeft"), EStep::TUT_BasicPunchesLeft},
	{TEXT("TUT_BasicPunchesRight"), EStep::TUT_BasicPunchesRight},
	{TEXT("TUT_HaymakersLeft"), EStep::TUT_HaymakersLeft},
	{TEXT("TUT_HaymakersRight"), EStep::TUT_HaymakersRight},
	{TEXT("TUT_Block"), EStep::TUT_Block},
	{TEXT("TUT_StaminaSimple"), EStep::TUT_StaminaSimple},
	{TEXT("TUT_Stamina"), EStep::TUT_Stamina},
	{TEXT("TUT_DodgePerfect"), EStep::TUT_DodgePerfect},
	{TEXT("TUT_DodgeCounter"), EStep::TUT_DodgeCounter},
	{TEXT("TUT_Dodge"), EStep::TUT_Dodge},
	{TEXT("TUT_BodyHits"), EStep::TUT_BodyHits},
	{TEXT("TUT_SpecialMoveSimple"), EStep::TUT_SpecialMoveSimple, true},
	{TEXT("TUT_SpecialMove"), EStep::TUT_SpecialMove},
	{TEXT("TUT_FocusSimple"), EStep::TUT_FocusSimple, true},
	{TEXT("TUT_FocusBoost"), EStep::TUT_FocusBoost},
	{TEXT("TUT_Focus"), EStep::TUT_Focus},
	{TEXT("TUT_ParryPerfect"), EStep::TUT_ParryPerfect},
	{TEXT("TUT_ParryCounter"), EStep::TUT_ParryCounter},
	{TEXT("TUT_Parry"), EStep::TUT_Parry},
	{TEXT("TUT_Sidestep"), EStep::TUT_Sidestep},
	{TEXT("TUT_Dash"), EStep::TUT_Dash},
	{TEXT("TUT_MovementSimple"), EStep::TUT_MovementSimple},
	{TEXT("TUT_Clinch"), EStep::TUT_Clinch, true},
	{TEXT("TUT_KDDots"), EStep::TUT_KDDots},
	{TEXT("TUT_KD"), EStep::TUT_KD},
	{TEXT("FIGHT_Sparring"), EStep::FIGHT_Sparring},
	{TEXT("FIGHT_Regular"), EStep::FIGHT_Regular},
	{TEXT("FIGHT_TutorialEnd"), EStep::FIGHT_TutorialEnd},
	{TEXT("FIGHT_RoundEnd"), EStep::FIGHT_RoundEnd},
};

enum class EValue : uint8
{
	Number,
	OnOff,
	Pair,
	Text,
	None
};

struct FOptionWord
{
	const TCHAR* Text;
	EOption Option;
	EValue Value = EValue::Number;
};

const FOptionWord OptionWords[] = {
	{TEXT("ClockInfinite"), EOption::ClockInfinite, EValue::OnOff},
	{TEXT("ClockSet"), EOption::ClockSet},
	{TEXT("VisibleControls"), EOption::VisibleControls, EValue::OnOff},
	{TEXT("VisibleDodgeButton"), EOption::VisibleDodgeButton, EValue::OnOff},
	{TEXT("VisibleSMButton"), EOption::VisibleSMButton, EValue::OnOff},
	{TEXT("VisibleFocusButton"), EOption::VisibleFocusButton, EValue::OnOff},
	{TEXT("VisibleClinchButton"), EOption::VisibleClinchButton, EValue::OnOff},
	{TEXT("VisibleBlockButton"), EOption::VisibleBlockButton, EValue::OnOff},
	{TEXT("VisibleParryButton"), EOption::VisibleParryButton, EValue::OnOff},
	{TEXT("EnablePunches"), EOption::EnablePunches, EValue::OnOff},
	{TEXT("PlayerSetKD"), EOption::PlayerSetKD},
	{TEXT("OpponentSetKD"), EOption::OpponentSetKD},
	{TEXT("PlayerInfiniteStamina"), EOption::PlayerInfiniteStamina, EValue::OnOff},
	{TEXT("OpponentInfiniteStamina"), EOption::OpponentInfiniteStamina, EValue::OnOff},
	{TEXT("PlayerInfiniteHealth"), EOption::PlayerInfiniteHealth, EValue::OnOff},
	{TEXT("OpponentInfiniteHealth"), EOption::OpponentInfiniteHealth, EValue::OnOff},
	{TEXT("PlayerMinimalHealth"), EOption::PlayerMinimalHealth},
	{TEXT("OpponentMinimalHealth"), EOption::OpponentMinimalHealth},
	{TEXT("PlayerMinimalCP"), EOption::PlayerMinimalCP},
	{TEXT("OpponentMinimalCP"), EOption::OpponentMinimalCP},
	{TEXT("PlayerScaleDamage"), EOption::PlayerScaleDamage},
	{TEXT("OpponentDamage"), EOption::OpponentDamage},
	{TEXT("PlayerScaleStaminaCost"), EOption::PlayerScaleStaminaCost},
	{TEXT("OpponenScaleStaminaCost"), EOption::OpponenScaleStaminaCost},
	{TEXT("PlayerScaleStaminaRefill"), EOption::PlayerScaleStaminaRefill},
	{TEXT("OpponentScaleStaminaRefill"), EOption::OpponentScaleStaminaRefill},
	{TEXT("PlayerScaleCPDamage"), EOption::PlayerScaleCPDamage},
	{TEXT("OpponentScaleCPDamage"), EOption::OpponentScaleCPDamage},
	{TEXT("PlayerSetAllStats"), EOption::PlayerSetAllStats},
	{TEXT("OpponentSetAllStats"), EOption::OpponentSetAllStats},
	{TEXT("PlayerSetStaminaStat"), EOption::PlayerSetStaminaStat},
	{TEXT("OpponentSetStaminaStat"), EOption::OpponentSetStaminaStat},
	{TEXT("PlayerSetStrengthStat"), EOption::PlayerSetStrengthStat},
	{TEXT("OpponentSetStrengthStat"), EOption::OpponentSetStrengthStat},
	{TEXT("PlayerSetSpeedStat"), EOption::PlayerSetSpeedStat},
	{TEXT("OpponentSetSpeedStat"), EOption::OpponentSetSpeedStat},
	{TEXT("PlayerSetHealthStat"), EOption::PlayerSetHealthStat},
	{TEXT("OpponentSetHealthStat"), EOption::OpponentSetHealthStat},
	{TEXT("PlayerAddBoost"), EOption::PlayerAddBoost, EValue::None},
	{TEXT("OpponentAddBoost"), EOption::OpponentAddBoost, EValue::None},
	{TEXT("PlayerSpecialMoveRefillScale"), EOption::PlayerSpecialMoveRefillScale},
	{TEXT("OpponentSpecialMoveRefillScale"), EOption::OpponentSpecialMoveRefillScale},
	{TEXT("PlayerSuperFocusRefillScale"), EOption::PlayerSuperFocusRefillScale},
	{TEXT("OpponentSuperFocusRefillScale"), EOption::OpponentSuperFocusRefillScale},
	{TEXT("OpponentAI"), EOption::OpponentAI, EValue::Text},
	{TEXT("PlayerSetFocus"), EOption::PlayerSetFocus},
	{TEXT("OpponentSetFocus"), EOption::OpponentSetFocus},
	{TEXT("PlayerMinMaxCP"), EOption::PlayerMinMaxCP, EValue::Pair},
	{TEXT("OpponentMinMaxCP"), EOption::OpponentMinMaxCP, EValue::Pair},
};

template <typename WordType, size_t Count>
const WordType* FindWord(const WordType (&Words)[Count], const FString& Text)
{
	for (const WordType& Word : Words)
	{
		if (Text.StartsWith(Word.Text))
			return &Word;
	}
	return nullptr;
}

/** What stands in parentheses. False when nothing does. */
bool ReadValue(const FString& Text, FString& OutValue)
{
	const TArray<FString> Pieces = PG2Utils::SplitString(Text, TEXT("("), true, false);
	if (Pieces.Num() < 2)
		return false;
	OutValue = Pieces[1].EndsWith(TEXT(")")) ? Pieces[1].Left(Pieces[1].Len() - 1) : Pieces[1];
	return true;
}

void StoreValue(FFlexTutorialOption& Option, EValue Kind, const FString& Value)
{
	if (Kind == EValue::OnOff)
		Option.bValue = Value.ToBool();
	else if (Kind == EValue::Number)
		Option.Value = FCString::Atof(*Value);
	else if (Kind == EValue::Text)
		Option.Text = Value;
	else if (Kind == EValue::Pair)
	{
		const TArray<FString> Numbers = PG2Utils::SplitString(Value, TEXT(","), true, false);
		if (Numbers.Num() < 2)
			return;
		Option.Value = FCString::Atof(*Numbers[0]);
		Option.Value2 = FCString::Atof(*Numbers[1]);
	}
}
}

FFlexEvent::FFlexEvent(const FPG2ConfigRow& Row)
	: Description(Row.Get(TEXT("FlexEventDescription"))), Name(Row.Get(TEXT("FlexEventName"))),
	  Type(Row.Get(TEXT("FlexEventType"))), ResourceUID(Row.Get(TEXT("ResourceUID")))
{
}

bool FFlexTutorial::HasStep(std::initializer_list<EFlexTutorialStep> Kinds) const
{
	for (const TArray<FFlexTutorialStep>& Round : Rounds)
		for (const FFlexTutorialStep& Step : Round)
			if (std::find(Kinds.begin(), Kinds.end(), Step.Type) != Kinds.end())
				return true;
	return false;
}

FFlexTutorial UPG2ControllerFlexTutorials::BuildTutorial(const FFlexEvent& Event) const
{
	FFlexTutorial Tutorial;
	Tutorial.Id = Event.Id;
	Tutorial.DisplayDescription = ResolveText(Event.Description);
	Tutorial.DisplayName = ResolveText(Event.Name);
	Tutorial.Name = Event.Name;
	Tutorial.Type = Event.Type;
	Tutorial.ResourceUID = Event.ResourceUID;
	for (const TArray<FFlexEventPart>& Parts : Event.Rounds)
	{
		TArray<FFlexTutorialStep>& Round = Tutorial.Rounds.AddDefaulted_GetRef();
		for (const FFlexEventPart& Part : Parts)
		{
			const FStepWord* Word = FindWord(StepWords, Part.Type);
			if (!Word)
				continue;
			FFlexTutorialStep& Step = Round.AddDefaulted_GetRef();
			Step.Type = Word->Step;
			FString Number;
			if (Word->bHasNumber && ReadValue(Part.Type, Number))
				Step.Param = FCString::Atof(*Number);
			ParseStepOptions(Part.Options, Step);
			ParseStepHints(Part.Hints, Step);
		}
	}
	return Tutorial;
}

void UPG2ControllerFlexTutorials::ParseStepOptions(const FString& Text, FFlexTutorialStep& Step)
{
	if (Text == TEXT("null"))
		return;
	for (const FString& Piece : PG2Utils::SplitString(Text, TEXT(";"), true, false))
	{
		FFlexTutorialOption& Option = Step.Options.AddDefaulted_GetRef();
		const FOptionWord* Word = FindWord(OptionWords, Piece);
		if (!Word)
			continue;
		Option.Type = Word->Option;
		FString Value;
		if (ReadValue(Piece, Value))
			StoreValue(Option, Word->Value, Value);
	}
}

void UPG2ControllerFlexTutorials::ParseStepHints(const FString& Text, FFlexTutorialStep& Step) const
{
	for (const FString& Piece : PG2Utils::SplitString(Text, TEXT(";"), true, false))
		Step.Hints.Add(ResolveText(Piece.Replace(TEXT("\\n"), TEXT("\n"))));
}
