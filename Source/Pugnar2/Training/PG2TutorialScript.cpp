#include "Training/PG2TutorialScript.h"

#include "Boxer/PG2BoxerFeatures.h"
#include "Boxer/PG2BoxerFight.h"
#include "Shared/FindRow.h"
#include "Training/PG2FlexTutorial.h"

namespace
{
using EState = ETutorialState;
using EEnd = ETutorialEnd;
using EGesture = ETutorialGesture;

// The punches' bits: jabs, hooks and uppercuts, each to the head and the body.
constexpr int32 LeftJab = 0x100 | 0x400;
constexpr int32 RightJab = 0x200 | 0x800;
constexpr int32 LeftHook = 0x10 | 0x40;
constexpr int32 RightHook = 0x20 | 0x80;
constexpr int32 LeftUppercut = 0x1;
constexpr int32 RightUppercut = 0x2;
constexpr int32 LeftBody = 0x4;
constexpr int32 RightBody = 0x8;
constexpr int32 Punches = 0xFFF;
constexpr int32 Haymaker = PG2Features::Haymaker;
constexpr int32 Block = 0x10000;
constexpr int32 Clinch = 0x20000;
constexpr int32 Dodge = PG2Features::DodgeButton | PG2Features::TwoFingerDrag;
constexpr int32 Movement = PG2Features::AllJumps | PG2Features::TwoFingerDrag;
constexpr int32 Parry = 0xD0000 | Dodge;

constexpr const TCHAR* Calm = TEXT("Core=2; Aggression=8; Attack=2");
constexpr const TCHAR* Guarded = TEXT("Parry=5; Block=2; Attack=2; Side=5; Core=2; Aggression=8");
constexpr const TCHAR* Careful = TEXT("Block=2; Attack=2; Core=2; Aggression=8");
constexpr const TCHAR* Wild = TEXT("Core=8; Aggression=8; Attack=8");

#define COUNT(Value) [](const APG2BoxerFight& Player) -> int32 { return Value; }
constexpr auto Thrown = COUNT(Player.FightStatistic.ThrowedPunches);
constexpr auto Haymakers = COUNT(Player.FightStatistic.SuccesfulHaymakers);
constexpr auto Guards = COUNT(Player.FightStatistic.BlockUsage);
constexpr auto Dodges = COUNT(Player.FightStatistic.PerformedDodges);
constexpr auto PerfectDodges = COUNT(Player.FightStatistic.PerfectDodges);
constexpr auto Counters = COUNT(Player.FightStatistic.SuccesfulCounterattacks);
constexpr auto Parries = COUNT(Player.FightStatistic.SuccesfulParry);
constexpr auto Sidesteps = COUNT(Player.FightStatistic.SideStepsUsed);
constexpr auto Dashes = COUNT(Player.FightStatistic.DashesUsed);
constexpr auto FocusUses = COUNT(Player.bFocusActive);
constexpr auto SpecialMoves = COUNT(Player.IsInSpecialMove());
constexpr auto Clinches = COUNT(IsClinchAction(Player.Action));
#undef COUNT

// clang-format off
constexpr FTutorialScript Scripts[] = {
	{EState::ETS_StarterSentence, EEnd::Tap, TEXT("TUTORIAL_STARTER")},
	{EState::ETS_DelayPart, EEnd::Time, nullptr},
	{EState::ETS_HintReading, EEnd::Time, TEXT("TUTORIAL_CLINCH_HINT")},

	{EState::ETS_RightJab, EEnd::Done, TEXT("TUTORIAL_GAMEPLAY_5"), RightJab, EGesture::Jab, false, Thrown},
	{EState::ETS_RightHook, EEnd::Done, TEXT("TUTORIAL_GAMEPLAY_6"), RightHook, EGesture::Hook, false, Thrown},
	{EState::ETS_RightUppercut, EEnd::Done, TEXT("TUTORIAL_GAMEPLAY_7"), RightUppercut, EGesture::Uppercut, false, Thrown},
	{EState::ETS_RightBody, EEnd::Done, TEXT("TUTORIAL_GAMEPLAY_8"), RightBody, EGesture::BodyHit, false, Thrown},
	{EState::ETS_LeftJab, EEnd::Done, TEXT("TUTORIAL_GAMEPLAY_9"), LeftJab, EGesture::Jab, true, Thrown},
	{EState::ETS_LeftHook, EEnd::Done, TEXT("TUTORIAL_GAMEPLAY_10"), LeftHook, EGesture::Hook, true, Thrown},
	{EState::ETS_LeftUppercut, EEnd::Done, TEXT("TUTORIAL_GAMEPLAY_11"), LeftUppercut, EGesture::Uppercut, true, Thrown},
	{EState::ETS_LeftBody, EEnd::Done, TEXT("TUTORIAL_GAMEPLAY_12"), LeftBody, EGesture::BodyHit, true, Thrown},

	{EState::ETS_JabHaymaker, EEnd::Done, TEXT("TUTORIAL_HAYMAKER_JAB"), LeftJab | RightJab | Haymaker, EGesture::Jab, false, Haymakers},
	{EState::ETS_HookHaymaker, EEnd::Done, TEXT("TUTORIAL_HAYMAKER_HOOK"), LeftHook | RightHook | Haymaker, EGesture::Hook, false, Haymakers},
	{EState::ETS_UppercutHaymaker, EEnd::Done, TEXT("TUTORIAL_HAYMAKER_UPPERCUT"), LeftUppercut | RightUppercut | Haymaker, EGesture::Uppercut, false, Haymakers},
	{EState::ETS_BodyHaymaker, EEnd::Done, TEXT("TUTORIAL_HAYMAKER_BODY"), LeftBody | RightBody | Haymaker, EGesture::BodyHit, false, Haymakers},

	{EState::ETS_Block, EEnd::Done, TEXT("TUTORIAL_GAMEPLAY_14"), Block, EGesture::Block, true, Guards, 0.0f, nullptr, true},
	{EState::ETS_DodgeTry, EEnd::Done, TEXT("TUTORIAL_DODGE_TRY"), Dodge | Movement, EGesture::Dodge, false, Dodges},
	{EState::ETS_DodgePractice, EEnd::Time, nullptr, Dodge | Movement, EGesture::None, false, nullptr, 2.0f},
	{EState::ETS_DodgeRead, EEnd::Time, TEXT("TUTORIAL_DODGE_READ"), Dodge | Movement, EGesture::None, false, nullptr, 2.0f},
	{EState::ETS_Dodge, EEnd::Done, TEXT("TUTORIAL_DODGE"), Dodge | Movement, EGesture::Dodge, false, Dodges, 0.0f, nullptr, true},
	{EState::ETS_DodgePerfPre, EEnd::Time, TEXT("TUTORIAL_DODGE_PERFECT"), Dodge | Movement, EGesture::None, false, nullptr, 2.0f},
	{EState::ETS_DodgePerf, EEnd::Done, TEXT("TUTORIAL_DODGE_PERFECT"), Dodge | Movement, EGesture::Dodge, false, PerfectDodges, 0.0f, nullptr, true},
	{EState::ETS_CounterAttackPre, EEnd::Time, TEXT("TUTORIAL_COUNTER"), Dodge | Movement, EGesture::None, false, nullptr, 2.0f},
	{EState::ETS_CounterAttack, EEnd::Done, TEXT("TUTORIAL_COUNTER"), Punches | Dodge | Movement, EGesture::Dodge, false, Counters, 0.0f, nullptr, true},
	{EState::ETS_DodgeRecieveBodyHit, EEnd::Time, TEXT("TUTORIAL_BODY_HITS"), Dodge, EGesture::None, false, nullptr, 4.5f, nullptr, true, true},
	{EState::ETS_DodgeBlockBodyHit, EEnd::Time, TEXT("TUTORIAL_BODY_BLOCK"), Dodge | Block, EGesture::Block, true, nullptr, 12.0f, nullptr, true, true},
	{EState::ETS_DodgeHintStamina, EEnd::Time, TEXT("TUTORIAL_STAMINA"), 0, EGesture::LookAtStamina, false, nullptr, 9.0f},

	{EState::ETS_StaminaWaste, EEnd::Time, TEXT("TUTORIAL_STAMINA"), 0, EGesture::LookAtStamina, false, nullptr, 1.5f},
	{EState::ETS_StaminaPunch, EEnd::Time, TEXT("TUTORIAL_STAMINA"), 0, EGesture::None, false, nullptr, 1.5f},
	{EState::ETS_StaminaRefill, EEnd::Time, TEXT("TUTORIAL_STAMINA_REFILL"), 0, EGesture::LookAtStamina, false, nullptr, 3.0f},

	{EState::ETS_ParryRight, EEnd::Done, TEXT("TUTORIAL_PARRY_RIGHT"), Parry, EGesture::Parry, true, Parries, 0.0f, nullptr, true},
	{EState::ETS_ParryLeft, EEnd::Done, TEXT("TUTORIAL_PARRY_LEFT"), Parry, EGesture::Parry, false, Parries, 0.0f, nullptr, true},
	{EState::ETS_ParryPerfect, EEnd::Done, TEXT("TUTORIAL_PARRY"), Parry, EGesture::Parry, true, Parries, 0.0f, nullptr, true},
	{EState::ETS_ParryCounter, EEnd::Done, TEXT("TUTORIAL_PARRY_COUNTER"), Parry | Punches, EGesture::Parry, true, Counters, 0.0f, nullptr, true},

	{EState::ETS_SidestepLeft, EEnd::Done, TEXT("TUTORIAL_SIDESTEP"), PG2Features::JumpLeft | PG2Features::TwoFingerDrag | Dodge, EGesture::StepAside, true, Sidesteps},
	{EState::ETS_SidestepRight, EEnd::Done, TEXT("TUTORIAL_SIDESTEP"), PG2Features::JumpRight | PG2Features::TwoFingerDrag | Dodge, EGesture::StepAside, false, Sidesteps},
	{EState::ETS_BackDash, EEnd::Done, TEXT("TUTORIAL_DASH_BACK"), PG2Features::JumpAway | PG2Features::TwoFingerDrag | Dodge, EGesture::StepBack, false, Dashes},
	{EState::ETS_DashForward, EEnd::Done, TEXT("TUTORIAL_DASH_FORWARD"), PG2Features::JumpTowards | PG2Features::TwoFingerDrag | Dodge, EGesture::StepForward, false, Dashes},

	{EState::ETS_Clinch, EEnd::Done, TEXT("TUTORIAL_CLINCH"), Clinch, EGesture::Clinch, false, Clinches},
	{EState::ETS_FocusUse, EEnd::Done, TEXT("TUTORIAL_FOCUS_USE"), PG2Features::SuperFocus, EGesture::Focus, false, FocusUses},
	{EState::ETS_FocusPunch, EEnd::Done, TEXT("TUTORIAL_GAMEPLAY_52"), ~0x44000, EGesture::AnyPunch, false, Thrown},
	{EState::ETS_FocusEarn, EEnd::Time, TEXT("TUTORIAL_FOCUS_EARN"), ~0x44000, EGesture::None, false, nullptr, 6.0f, Careful},
	{EState::ETS_FocusPunchSimple, EEnd::Time, TEXT("TUTORIAL_FOCUS_USE"), ~0x4C000, EGesture::Focus, false, nullptr, 0.0f, Careful},
	{EState::ETS_RefillSpecialMove, EEnd::Time, TEXT("TUTORIAL_SPECIAL_REFILL"), Punches | PG2Features::SpecialMove, EGesture::Combination, false, nullptr, 8.0f, Wild},
	{EState::ETS_Knockdown, EEnd::Done, TEXT("TUTORIAL_GAMEPLAY_70"), PG2Features::SpecialMove, EGesture::SpecialMove, false, SpecialMoves},
	{EState::ETS_SpecialMoveSimple, EEnd::Done, TEXT("TUTORIAL_GAMEPLAY_70"), PG2Features::SpecialMove, EGesture::SpecialMove, false, SpecialMoves},
	{EState::ETS_RecieveSpecialMove, EEnd::Time, TEXT("TUTORIAL_RECEIVE_SPECIAL"), 0, EGesture::None, false, nullptr, 7.0f},
	{EState::ETS_GettingDamage, EEnd::PlayerDown, TEXT("TUTORIAL_GETTING_DAMAGE"), 0, EGesture::LookAtHealth, false, nullptr, 0.0f, nullptr, true},
	{EState::ETS_KDMinigame, EEnd::PlayerUp, TEXT("TUTORIAL_KD_MINIGAME")},
	{EState::ETS_KDBreak, EEnd::Time, TEXT("TUTORIAL_KD_BREAK"), 0, EGesture::None, false, nullptr, 3.0f},
	{EState::ETS_KDDotsHint, EEnd::Time, TEXT("TUTORIAL_KD_DOTS"), 0, EGesture::LookAtKnockdowns, false, nullptr, 7.0f},

	{EState::ETS_PunchExchangeSimple, EEnd::Time, TEXT("TUTORIAL_FREE_FIGHT"), ~0x4E000, EGesture::None, false, nullptr, 0.0f, Calm},
	{EState::ETS_FightState16, EEnd::Time, TEXT("STG_0TXT1_1_15"), Punches | Block, EGesture::None, false, nullptr, 30.0f, Guarded, false, false, TEXT("STAGE_0")},
	{EState::ETS_SecondFightState16, EEnd::Time, TEXT("STG_0TXT3_1_15"), Punches | Block, EGesture::None, false, nullptr, 15.0f, Careful, false, false, TEXT("STAGE_0")},
	{EState::ETS_FireworksPunches0, EEnd::Time, TEXT("TUTORIAL_FREE_FIGHT"), Punches, EGesture::None, false, nullptr, 15.0f, Calm},
	{EState::ETS_Stage01Fight17, EEnd::Knockdown, TEXT("STG_0TXT8_1_15"), Punches | Block, EGesture::None, false, nullptr, 0.0f, Calm, false, false, TEXT("STAGE_01")},
	{EState::ETS_SparringTime, EEnd::Knockdown, TEXT("TUTORIAL_SPARRING"), Punches | Haymaker | Block, EGesture::None, false, nullptr, 0.0f, Calm},

	{EState::ETS_Stage0Cinematic16, EEnd::Time, nullptr, 0, EGesture::None, false, nullptr, 4.5f},
	{EState::ETS_TutorialCompleteText, EEnd::Tap, TEXT("TUTORIAL_COMPLETE")},
	{EState::ETS_TutorialComplete, EEnd::Tap, TEXT("TUTORIAL_COMPLETE")},
	{EState::ETS_ChangeRound, EEnd::NextRound, nullptr},
	{EState::ETS_None, EEnd::AtOnce, nullptr},
};
// clang-format on

struct FSameAs
{
	EState State;
	EState Other;
};

/** The very first lesson has its own names for what others teach as well. */
constexpr FSameAs Twins[] = {
	{EState::ETS_LeftJab16, EState::ETS_LeftJab},
	{EState::ETS_LeftHook16, EState::ETS_LeftHook},
	{EState::ETS_LeftUppercut16, EState::ETS_LeftUppercut},
	{EState::ETS_LeftBody16, EState::ETS_LeftBody},
	{EState::ETS_RightJab16, EState::ETS_RightJab},
	{EState::ETS_RightHook16, EState::ETS_RightHook},
	{EState::ETS_RightUppercut16, EState::ETS_RightUppercut},
	{EState::ETS_RightBody16, EState::ETS_RightBody},
	{EState::ETS_Block16, EState::ETS_Block},
	{EState::ETS_SpecialMove0, EState::ETS_SpecialMoveSimple},
	{EState::ETS_SpecialMove16, EState::ETS_SpecialMoveSimple},
};

struct FLesson
{
	int32 Type;
	TArray<EState> States;
};

// clang-format off
const FLesson Lessons[] = {
	{1, {EState::ETS_StarterSentence, EState::ETS_JabHaymaker, EState::ETS_HookHaymaker, EState::ETS_UppercutHaymaker, EState::ETS_BodyHaymaker, EState::ETS_DodgeRead, EState::ETS_Dodge, EState::ETS_DodgePerfPre, EState::ETS_DodgePerf, EState::ETS_CounterAttackPre, EState::ETS_CounterAttack, EState::ETS_DodgeRecieveBodyHit, EState::ETS_DodgeBlockBodyHit, EState::ETS_SparringTime, EState::ETS_TutorialComplete}},
	{2, {EState::ETS_StarterSentence, EState::ETS_Clinch, EState::ETS_HintReading, EState::ETS_GettingDamage, EState::ETS_KDMinigame, EState::ETS_KDBreak, EState::ETS_KDDotsHint, EState::ETS_SparringTime, EState::ETS_TutorialComplete}},
	{3, {EState::ETS_StarterSentence, EState::ETS_RefillSpecialMove, EState::ETS_Knockdown, EState::ETS_SparringTime, EState::ETS_TutorialComplete}},
	{4, {EState::ETS_StarterSentence, EState::ETS_DodgeTry, EState::ETS_DodgePractice, EState::ETS_DodgeRead, EState::ETS_Dodge, EState::ETS_DodgePerfPre, EState::ETS_DodgePerf, EState::ETS_CounterAttack, EState::ETS_DodgeRecieveBodyHit, EState::ETS_DodgeBlockBodyHit, EState::ETS_DodgeHintStamina, EState::ETS_SparringTime, EState::ETS_TutorialComplete}},
	{5, {EState::ETS_StarterSentence, EState::ETS_FocusUse, EState::ETS_FocusPunch, EState::ETS_FocusEarn, EState::ETS_EscapeState, EState::ETS_SparringTime, EState::ETS_TutorialComplete}},
	{6, {EState::ETS_StarterSentence, EState::ETS_SidestepLeft, EState::ETS_SidestepRight, EState::ETS_BackDash, EState::ETS_DashForward, EState::ETS_SparringTime, EState::ETS_TutorialComplete}},
	{7, {EState::ETS_StarterSentence, EState::ETS_SidestepLeft, EState::ETS_SidestepRight, EState::ETS_BackDash, EState::ETS_DashForward, EState::ETS_SparringTime, EState::ETS_TutorialComplete}},
	{8, {EState::ETS_StarterSentence, EState::ETS_ParryRight, EState::ETS_ParryLeft, EState::ETS_ParryPerfect, EState::ETS_ParryCounter, EState::ETS_SparringTime, EState::ETS_TutorialComplete}},
	{15, {EState::ETS_StarterSentence, EState::ETS_RightJab16, EState::ETS_RightHook16, EState::ETS_RightUppercut16, EState::ETS_RightBody16, EState::ETS_LeftJab16, EState::ETS_LeftHook16, EState::ETS_LeftUppercut16, EState::ETS_LeftBody16, EState::ETS_Block16, EState::ETS_FightState16, EState::ETS_SecondFightState16, EState::ETS_SpecialMove16, EState::ETS_Stage0Cinematic16, EState::ETS_TutorialCompleteText}},
	{16, {EState::ETS_StarterSentence, EState::ETS_FireworksPunches0, EState::ETS_SpecialMove0, EState::ETS_SparringTime, EState::ETS_TutorialCompleteText}},
	{17, {EState::ETS_Stage01Fight17, EState::ETS_TutorialComplete}},
};

using EPart = EFlexTutorialStep;
const TPair<EPart, TArray<EState>> Parts[] = {
	{EPart::Delay, {EState::ETS_DelayPart}},
	{EPart::DelayTap, {EState::ETS_StarterSentence}},
	{EPart::TUT_RecieveSM_S0, {EState::ETS_RecieveSpecialMove}},
	{EPart::TUT_PunchExchangeSimple, {EState::ETS_PunchExchangeSimple}},
	{EPart::TUT_BasicPunchesLeft, {EState::ETS_LeftJab, EState::ETS_LeftHook, EState::ETS_LeftUppercut, EState::ETS_LeftBody}},
	{EPart::TUT_BasicPunchesRight, {EState::ETS_RightJab, EState::ETS_RightHook, EState::ETS_RightUppercut, EState::ETS_RightBody}},
	{EPart::TUT_HaymakersLeft, {EState::ETS_JabHaymaker, EState::ETS_HookHaymaker, EState::ETS_UppercutHaymaker}},
	{EPart::TUT_HaymakersRight, {EState::ETS_JabHaymaker, EState::ETS_HookHaymaker, EState::ETS_UppercutHaymaker, EState::ETS_BodyHaymaker}},
	{EPart::TUT_Block, {EState::ETS_Block}},
	{EPart::TUT_Stamina, {EState::ETS_StaminaWaste, EState::ETS_StaminaPunch, EState::ETS_StaminaRefill}},
	{EPart::TUT_Dodge, {EState::ETS_DodgeRead, EState::ETS_Dodge}},
	{EPart::TUT_DodgePerfect, {EState::ETS_DodgePerfPre, EState::ETS_DodgePerf}},
	{EPart::TUT_DodgeCounter, {EState::ETS_CounterAttackPre, EState::ETS_CounterAttack}},
	{EPart::TUT_BodyHits, {EState::ETS_DodgeRecieveBodyHit, EState::ETS_DodgeBlockBodyHit}},
	{EPart::TUT_SpecialMove, {EState::ETS_RefillSpecialMove, EState::ETS_Knockdown}},
	{EPart::TUT_SpecialMoveSimple, {EState::ETS_SpecialMoveSimple, EState::ETS_Stage0Cinematic16, EState::ETS_TutorialCompleteText}},
	{EPart::TUT_Focus, {EState::ETS_FocusUse, EState::ETS_FocusPunch, EState::ETS_FocusEarn, EState::ETS_EscapeState}},
	{EPart::TUT_FocusBoost, {EState::ETS_FocusBoost}},
	{EPart::TUT_FocusSimple, {EState::ETS_FocusPunchSimple}},
	{EPart::TUT_Parry, {EState::ETS_ParryRight, EState::ETS_ParryLeft}},
	{EPart::TUT_ParryPerfect, {EState::ETS_ParryPerfect}},
	{EPart::TUT_ParryCounter, {EState::ETS_ParryCounter}},
	{EPart::TUT_Dash, {EState::ETS_BackDash, EState::ETS_DashForward}},
	{EPart::TUT_Sidestep, {EState::ETS_SidestepLeft, EState::ETS_SidestepRight}},
	{EPart::TUT_Clinch, {EState::ETS_Clinch, EState::ETS_HintReading}},
	{EPart::TUT_KD, {EState::ETS_GettingDamage, EState::ETS_KDMinigame, EState::ETS_KDBreak}},
	{EPart::TUT_KDDots, {EState::ETS_KDDotsHint}},
	{EPart::FIGHT_Sparring, {EState::ETS_SparringTime}},
	{EPart::FIGHT_TutorialEnd, {EState::ETS_TutorialComplete}},
	{EPart::FIGHT_RoundEnd, {EState::ETS_ChangeRound}},
};
// clang-format on
}

bool FTutorialScript::IsHeld() const
{
	return Count == Haymakers;
}

const FTutorialScript& FTutorialScript::Find(ETutorialState State)
{
	for (const FSameAs& Twin : Twins)
	{
		if (Twin.State == State)
			State = Twin.Other;
	}
	const FTutorialScript* Script = FindRow(Scripts, &FTutorialScript::State, State);
	return Script ? *Script : Scripts[std::size(Scripts) - 1];
}

TArray<FTutorialStep> FTutorialStep::MakeList(int32 TutorialType, const FFlexTutorial& Flex, bool bCinematic)
{
	TArray<FTutorialStep> Steps;
	for (const FLesson& Lesson : Lessons)
	{
		for (const EState State : Lesson.Type == TutorialType ? Lesson.States : TArray<EState>())
			Steps.Add({State});
	}
	for (const TArray<FFlexTutorialStep>& Round : Flex.Rounds)
	{
		for (const FFlexTutorialStep& Part : Round)
		{
			for (const auto& [Kind, States] : Parts)
			{
				for (int32 Place = 0; Kind == Part.Type && Place < States.Num(); ++Place)
					Steps.Add({States[Place], &Part, Place});
			}
		}
	}
	if (!bCinematic)
		Steps.RemoveAll([](const FTutorialStep& Step) { return Step.State == EState::ETS_Stage0Cinematic16; });
	return Steps;
}
