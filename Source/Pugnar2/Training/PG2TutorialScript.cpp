#include "Training/PG2TutorialScript.h"

#include "Boxer/PG2BoxerFeatures.h"
#include "Boxer/PG2BoxerFight.h"
#include "Shared/FindRow.h"
#include "Training/PG2FlexTutorial.h"

namespace
{
using enum ETutorialState;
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
constexpr int32 Everything = ~0;
constexpr int32 Haymaker = PG2Features::Haymaker;
constexpr int32 Block = 0x10000;
constexpr int32 Clinch = 0x20000;
constexpr int32 Dodge = PG2Features::DodgeButton | PG2Features::TwoFingerDrag;
constexpr int32 Movement = PG2Features::AllJumps | PG2Features::TwoFingerDrag;
constexpr int32 Parry = 0xD0000 | LeftUppercut | RightUppercut | LeftBody | RightBody;

constexpr const TCHAR* Calm = TEXT("Core=2; Aggression=8; Attack=2");
constexpr const TCHAR* Guarded = TEXT("Parry=5; Block=2; Attack=2; Side=5; Core=2; Aggression=8");
constexpr const TCHAR* Careful = TEXT("Block=2; Attack=2; Core=2; Aggression=8");
constexpr const TCHAR* Wild = TEXT("Core=8; Aggression=8; Attack=8");

/** A fight counts only the quickest counters. Whoever learns them has one when his partner isn't back on guard yet. */
bool IsAnswering(const APG2BoxerFight& Player)
{
	return IsAttackAction(Player.Action) && (Player.bOpponentMissed || IsAttackParryAction(Player.Opponent->Action));
}

#define COUNT(Value) [](const APG2BoxerFight& Player) -> int32 { return Value; }
constexpr auto Thrown = COUNT(Player.FightStatistic.ThrowedPunches);
constexpr auto Haymakers = COUNT(Player.FightStatistic.SuccesfulHaymakers);
constexpr auto Guards = COUNT(Player.FightStatistic.BlockUsage);
constexpr auto Dodges = COUNT(Player.FightStatistic.PerformedDodges);
constexpr auto PerfectDodges = COUNT(Player.FightStatistic.PerfectDodges);
constexpr auto Answers = COUNT(IsAnswering(Player));
constexpr auto Parries = COUNT(Player.FightStatistic.SuccesfulParry);
// Farther away, or while the partner still reels, the same push makes a dash.
constexpr auto Sidesteps = COUNT(Player.FightStatistic.SideStepsUsed + Player.FightStatistic.DashesUsed);
constexpr auto Dashes = COUNT(Player.FightStatistic.DashesUsed);
// Whoever is close already only ducks.
constexpr auto StepsIn = COUNT(Player.FightStatistic.DashesUsed + Player.FightStatistic.PerformedDodges);
constexpr auto FocusUses = COUNT(Player.bFocusActive);
constexpr auto SpecialMoves = COUNT(Player.IsInSpecialMove());
constexpr auto Clinches = COUNT(IsClinchAction(Player.Action));
#undef COUNT

// clang-format off
constexpr FTutorialScript Scripts[] = {
	{.State = ETS_StarterSentence, .End = EEnd::Tap, .TextKey = TEXT("TUTORIAL_STARTER")},
	{.State = ETS_DelayPart, .End = EEnd::Time},
	{.State = ETS_HintReading, .End = EEnd::Time, .TextKey = TEXT("TUTORIAL_CLINCH_HINT")},

	{.State = ETS_RightJab, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_GAMEPLAY_5"),
		.AllowedActions = RightJab, .Gesture = EGesture::Jab, .Count = Thrown},
	{.State = ETS_RightHook, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_GAMEPLAY_6"),
		.AllowedActions = RightHook, .Gesture = EGesture::Hook, .Count = Thrown},
	{.State = ETS_RightUppercut, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_GAMEPLAY_7"),
		.AllowedActions = RightUppercut, .Gesture = EGesture::Uppercut, .Count = Thrown},
	{.State = ETS_RightBody, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_GAMEPLAY_8"),
		.AllowedActions = RightBody, .Gesture = EGesture::BodyHit, .Count = Thrown},
	{.State = ETS_LeftJab, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_GAMEPLAY_9"),
		.AllowedActions = LeftJab, .Gesture = EGesture::Jab, .bLeft = true, .Count = Thrown},
	{.State = ETS_LeftHook, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_GAMEPLAY_10"),
		.AllowedActions = LeftHook, .Gesture = EGesture::Hook, .bLeft = true, .Count = Thrown},
	{.State = ETS_LeftUppercut, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_GAMEPLAY_11"),
		.AllowedActions = LeftUppercut, .Gesture = EGesture::Uppercut, .bLeft = true, .Count = Thrown},
	{.State = ETS_LeftBody, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_GAMEPLAY_12"),
		.AllowedActions = LeftBody, .Gesture = EGesture::BodyHit, .bLeft = true, .Count = Thrown},

	{.State = ETS_JabHaymaker, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_HAYMAKER_JAB"),
		.AllowedActions = LeftJab | RightJab | Haymaker, .Gesture = EGesture::Jab, .Count = Haymakers},
	{.State = ETS_HookHaymaker, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_HAYMAKER_HOOK"),
		.AllowedActions = LeftHook | RightHook | Haymaker, .Gesture = EGesture::Hook, .Count = Haymakers},
	{.State = ETS_UppercutHaymaker, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_HAYMAKER_UPPERCUT"),
		.AllowedActions = LeftUppercut | RightUppercut | Haymaker, .Gesture = EGesture::Uppercut, .Count = Haymakers},
	{.State = ETS_BodyHaymaker, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_HAYMAKER_BODY"),
		.AllowedActions = LeftBody | RightBody | Haymaker, .Gesture = EGesture::BodyHit, .Count = Haymakers},

	{.State = ETS_Block, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_GAMEPLAY_14"),
		.AllowedActions = Block, .Gesture = EGesture::Block, .bLeft = true, .Count = Guards, .bPunchingBack = true},
	{.State = ETS_Block16, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_GAMEPLAY_14"),
		.AllowedActions = Block | LeftBody, .Gesture = EGesture::Block, .bLeft = true, .Count = Guards, .bPunchingBack = true},
	{.State = ETS_DodgeTry, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_DODGE_TRY"),
		.AllowedActions = Dodge | Movement, .Gesture = EGesture::Dodge, .Count = Dodges},
	{.State = ETS_DodgePractice, .End = EEnd::Time, .KeptActions = Everything, .Seconds = 2.0f},
	{.State = ETS_DodgeRead, .End = EEnd::Time, .TextKey = TEXT("TUTORIAL_DODGE_READ"),
		.AllowedActions = Dodge | Movement, .KeptActions = Everything, .Seconds = 2.0f},
	{.State = ETS_Dodge, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_DODGE"),
		.KeptActions = Everything, .Gesture = EGesture::Dodge, .Count = Dodges, .bPunchingBack = true},
	{.State = ETS_DodgePerfPre, .End = EEnd::Time, .TextKey = TEXT("TUTORIAL_DODGE_PERFECT"),
		.AllowedActions = Dodge | Movement, .KeptActions = Everything, .Seconds = 2.0f},
	{.State = ETS_DodgePerf, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_DODGE_PERFECT"),
		.KeptActions = Everything, .Gesture = EGesture::Dodge, .Count = PerfectDodges, .bPunchingBack = true},
	{.State = ETS_CounterAttackPre, .End = EEnd::Time, .TextKey = TEXT("TUTORIAL_COUNTER"),
		.AllowedActions = Dodge | Movement, .KeptActions = Everything, .Seconds = 2.0f},
	{.State = ETS_CounterAttack, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_COUNTER"),
		.AllowedActions = Punches, .KeptActions = Everything, .Gesture = EGesture::Dodge,
		.Count = Answers, .bPunchingBack = true},
	{.State = ETS_DodgeRecieveBodyHit, .End = EEnd::Time, .TextKey = TEXT("TUTORIAL_BODY_HITS"),
		.KeptActions = Everything, .Seconds = 4.5f, .bPunchingBack = true, .bAtBody = true},
	{.State = ETS_DodgeBlockBodyHit, .End = EEnd::Time, .TextKey = TEXT("TUTORIAL_BODY_BLOCK"),
		.AllowedActions = Dodge | Block, .KeptActions = ~PG2Features::Parry, .Gesture = EGesture::Block, .bLeft = true,
		.Seconds = 12.0f, .bPunchingBack = true, .bAtBody = true},
	{.State = ETS_DodgeHintStamina, .End = EEnd::Time, .TextKey = TEXT("TUTORIAL_STAMINA"),
		.Gesture = EGesture::LookAtStamina, .Seconds = 9.0f},

	{.State = ETS_StaminaWaste, .End = EEnd::Time, .TextKey = TEXT("TUTORIAL_STAMINA"),
		.Gesture = EGesture::LookAtStamina, .Seconds = 1.5f},
	{.State = ETS_StaminaPunch, .End = EEnd::Time, .TextKey = TEXT("TUTORIAL_STAMINA"), .Seconds = 1.5f},
	{.State = ETS_StaminaRefill, .End = EEnd::Time, .TextKey = TEXT("TUTORIAL_STAMINA_REFILL"),
		.Gesture = EGesture::LookAtStamina, .Seconds = 3.0f},

	{.State = ETS_ParryRight, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_PARRY_RIGHT"),
		.AllowedActions = Parry, .Gesture = EGesture::Parry, .bLeft = true, .Count = Parries, .bPunchingBack = true},
	{.State = ETS_ParryLeft, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_PARRY_LEFT"),
		.AllowedActions = Parry, .Gesture = EGesture::Parry, .Count = Parries, .bPunchingBack = true},
	{.State = ETS_ParryPerfect, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_PARRY"),
		.AllowedActions = Parry, .Gesture = EGesture::Parry, .bLeft = true, .Count = Parries, .bPunchingBack = true},
	{.State = ETS_ParryCounter, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_PARRY_COUNTER"),
		.AllowedActions = Parry | Punches, .Gesture = EGesture::Parry, .bLeft = true,
		.Count = Answers, .bPunchingBack = true},

	{.State = ETS_SidestepLeft, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_SIDESTEP"),
		.AllowedActions = PG2Features::JumpLeft | Dodge, .Gesture = EGesture::StepAside, .bLeft = true, .Count = Sidesteps},
	{.State = ETS_SidestepRight, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_SIDESTEP"),
		.AllowedActions = PG2Features::JumpRight | Dodge, .Gesture = EGesture::StepAside, .Count = Sidesteps},
	{.State = ETS_BackDash, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_DASH_BACK"),
		.AllowedActions = PG2Features::JumpAway | Dodge, .Gesture = EGesture::StepBack, .Count = Dashes},
	{.State = ETS_DashForward, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_DASH_FORWARD"),
		.AllowedActions = PG2Features::JumpTowards | Dodge, .Gesture = EGesture::StepForward, .Count = StepsIn},

	{.State = ETS_Clinch, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_CLINCH"),
		.AllowedActions = Clinch, .Gesture = EGesture::Clinch, .Count = Clinches},
	{.State = ETS_FocusUse, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_FOCUS_USE"),
		.AllowedActions = PG2Features::SuperFocus, .KeptActions = ~Punches, .Gesture = EGesture::Focus, .Count = FocusUses},
	{.State = ETS_FocusPunch, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_GAMEPLAY_52"),
		.AllowedActions = ~0x44000, .Gesture = EGesture::AnyPunch, .Count = Thrown},
	// Until somebody is dazed; but that may take for ever.
	{.State = ETS_FocusEarn, .End = EEnd::Time, .TextKey = TEXT("TUTORIAL_FOCUS_EARN"),
		.AllowedActions = ~0x44000, .Seconds = 30.0f, .Mind = Careful},
	{.State = ETS_FocusPunchSimple, .End = EEnd::Time, .TextKey = TEXT("TUTORIAL_FOCUS_USE"),
		.AllowedActions = ~0x4C000, .Gesture = EGesture::Focus, .Mind = Careful},
	{.State = ETS_RefillSpecialMove, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_SPECIAL_REFILL"),
		.AllowedActions = Punches | PG2Features::SpecialMove, .Gesture = EGesture::Combination, .Mind = Wild},
	{.State = ETS_Knockdown, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_GAMEPLAY_70"),
		.AllowedActions = PG2Features::SpecialMove, .Gesture = EGesture::SpecialMove, .Count = SpecialMoves},
	{.State = ETS_SpecialMoveSimple, .End = EEnd::Done, .TextKey = TEXT("TUTORIAL_GAMEPLAY_70"),
		.AllowedActions = PG2Features::SpecialMove, .KeptActions = ~Punches,
		.Gesture = EGesture::SpecialMove, .Count = SpecialMoves},
	{.State = ETS_RecieveSpecialMove, .End = EEnd::Time, .TextKey = TEXT("TUTORIAL_RECEIVE_SPECIAL"), .Seconds = 7.0f},
	{.State = ETS_GettingDamage, .End = EEnd::PlayerDown, .TextKey = TEXT("TUTORIAL_GETTING_DAMAGE"),
		.Gesture = EGesture::LookAtHealth, .bPunchingBack = true},
	{.State = ETS_KDMinigame, .End = EEnd::PlayerUp, .TextKey = TEXT("TUTORIAL_KD_MINIGAME")},
	{.State = ETS_KDBreak, .End = EEnd::Time, .TextKey = TEXT("TUTORIAL_KD_BREAK"), .Seconds = 3.0f},
	{.State = ETS_KDDotsHint, .End = EEnd::Time, .TextKey = TEXT("TUTORIAL_KD_DOTS"),
		.Gesture = EGesture::LookAtKnockdowns, .Seconds = 7.0f},

	{.State = ETS_PunchExchangeSimple, .End = EEnd::Time, .TextKey = TEXT("TUTORIAL_FREE_FIGHT"),
		.AllowedActions = ~0x4E000, .Mind = Calm},
	{.State = ETS_FightState16, .End = EEnd::Time, .TextKey = TEXT("STG_0TXT1_1_15"),
		.AllowedActions = Punches | Block, .Seconds = 30.0f, .Mind = Guarded, .TextSection = TEXT("STAGE_0"),
		.bBeginsWithTap = true},
	{.State = ETS_SecondFightState16, .End = EEnd::Time, .TextKey = TEXT("STG_0TXT3_1_15"),
		.AllowedActions = Punches | Block, .Seconds = 15.0f, .Mind = Careful, .TextSection = TEXT("STAGE_0"),
		.bBeginsWithTap = true},
	{.State = ETS_FireworksPunches0, .End = EEnd::Time, .TextKey = TEXT("TUTORIAL_FREE_FIGHT"),
		.AllowedActions = Punches, .Seconds = 15.0f, .Mind = Calm},
	{.State = ETS_Stage01Fight17, .End = EEnd::Knockdown, .TextKey = TEXT("STG_0TXT8_1_15"),
		.AllowedActions = ~(Dodge | Movement), .Mind = Calm, .TextSection = TEXT("STAGE_01")},
	{.State = ETS_SparringTime, .End = EEnd::Knockdown, .TextKey = TEXT("TUTORIAL_SPARRING"),
		.AllowedActions = Punches | Haymaker | Block, .Mind = Calm},

	{.State = ETS_Stage0Cinematic16, .End = EEnd::Time, .Seconds = 4.5f},
	{.State = ETS_TutorialCompleteText, .End = EEnd::Tap, .TextKey = TEXT("TUTORIAL_COMPLETE")},
	{.State = ETS_TutorialComplete, .End = EEnd::Tap, .TextKey = TEXT("TUTORIAL_COMPLETE")},
	{.State = ETS_ChangeRound, .End = EEnd::NextRound},
	{.State = ETS_None, .End = EEnd::AtOnce, .KeptActions = Everything},
};
// clang-format on

struct FSameAs
{
	ETutorialState State;
	ETutorialState Other;
};

/** The very first lesson has its own names for what others teach as well. */
constexpr FSameAs Twins[] = {
	{ETS_LeftJab16, ETS_LeftJab},
	{ETS_LeftHook16, ETS_LeftHook},
	{ETS_LeftUppercut16, ETS_LeftUppercut},
	{ETS_LeftBody16, ETS_LeftBody},
	{ETS_RightJab16, ETS_RightJab},
	{ETS_RightHook16, ETS_RightHook},
	{ETS_RightUppercut16, ETS_RightUppercut},
	{ETS_RightBody16, ETS_RightBody},
	{ETS_SpecialMove0, ETS_SpecialMoveSimple},
	{ETS_SpecialMove16, ETS_SpecialMoveSimple},
};

struct FLesson
{
	int32 Type;
	TArray<ETutorialState> States;
};

// clang-format off
const FLesson Lessons[] = {
	{1, {ETS_StarterSentence, ETS_JabHaymaker, ETS_HookHaymaker, ETS_UppercutHaymaker, ETS_BodyHaymaker, ETS_DodgeRead, ETS_Dodge, ETS_DodgePerfPre, ETS_DodgePerf, ETS_CounterAttackPre, ETS_CounterAttack, ETS_DodgeRecieveBodyHit, ETS_DodgeBlockBodyHit, ETS_SparringTime, ETS_TutorialComplete}},
	{2, {ETS_StarterSentence, ETS_Clinch, ETS_HintReading, ETS_GettingDamage, ETS_KDMinigame, ETS_KDBreak, ETS_KDDotsHint, ETS_SparringTime, ETS_TutorialComplete}},
	{3, {ETS_StarterSentence, ETS_RefillSpecialMove, ETS_Knockdown, ETS_SparringTime, ETS_TutorialComplete}},
	{4, {ETS_StarterSentence, ETS_DodgeTry, ETS_DodgePractice, ETS_DodgeRead, ETS_Dodge, ETS_DodgePerfPre, ETS_DodgePerf, ETS_CounterAttack, ETS_DodgeRecieveBodyHit, ETS_DodgeBlockBodyHit, ETS_DodgeHintStamina, ETS_SparringTime, ETS_TutorialComplete}},
	{5, {ETS_StarterSentence, ETS_FocusUse, ETS_FocusPunch, ETS_FocusEarn, ETS_EscapeState, ETS_SparringTime, ETS_TutorialComplete}},
	{6, {ETS_StarterSentence, ETS_SidestepLeft, ETS_SidestepRight, ETS_BackDash, ETS_DashForward, ETS_SparringTime, ETS_TutorialComplete}},
	{7, {ETS_StarterSentence, ETS_SidestepLeft, ETS_SidestepRight, ETS_BackDash, ETS_DashForward, ETS_SparringTime, ETS_TutorialComplete}},
	{8, {ETS_StarterSentence, ETS_ParryRight, ETS_ParryLeft, ETS_ParryPerfect, ETS_ParryCounter, ETS_SparringTime, ETS_TutorialComplete}},
	{15, {ETS_StarterSentence, ETS_RightJab16, ETS_RightHook16, ETS_RightUppercut16, ETS_RightBody16, ETS_LeftJab16, ETS_LeftHook16, ETS_LeftUppercut16, ETS_LeftBody16, ETS_Block16, ETS_FightState16, ETS_SecondFightState16, ETS_SpecialMove16, ETS_Stage0Cinematic16, ETS_TutorialCompleteText}},
	{16, {ETS_StarterSentence, ETS_FireworksPunches0, ETS_SpecialMove0, ETS_SparringTime, ETS_TutorialCompleteText}},
	{17, {ETS_Stage01Fight17, ETS_TutorialComplete}},
};

using EPart = EFlexTutorialStep;
const TPair<EPart, TArray<ETutorialState>> Parts[] = {
	{EPart::Delay, {ETS_DelayPart}},
	{EPart::DelayTap, {ETS_StarterSentence}},
	{EPart::TUT_RecieveSM_S0, {ETS_RecieveSpecialMove}},
	{EPart::TUT_PunchExchangeSimple, {ETS_PunchExchangeSimple}},
	{EPart::TUT_BasicPunchesLeft, {ETS_LeftJab, ETS_LeftHook, ETS_LeftUppercut, ETS_LeftBody}},
	{EPart::TUT_BasicPunchesRight, {ETS_RightJab, ETS_RightHook, ETS_RightUppercut, ETS_RightBody}},
	{EPart::TUT_HaymakersLeft, {ETS_JabHaymaker, ETS_HookHaymaker, ETS_UppercutHaymaker}},
	{EPart::TUT_HaymakersRight, {ETS_JabHaymaker, ETS_HookHaymaker, ETS_UppercutHaymaker, ETS_BodyHaymaker}},
	{EPart::TUT_Block, {ETS_Block}},
	{EPart::TUT_Stamina, {ETS_StaminaWaste, ETS_StaminaPunch, ETS_StaminaRefill}},
	{EPart::TUT_Dodge, {ETS_DodgeRead, ETS_Dodge}},
	{EPart::TUT_DodgePerfect, {ETS_DodgePerfPre, ETS_DodgePerf}},
	{EPart::TUT_DodgeCounter, {ETS_CounterAttackPre, ETS_CounterAttack}},
	{EPart::TUT_BodyHits, {ETS_DodgeRecieveBodyHit, ETS_DodgeBlockBodyHit}},
	{EPart::TUT_SpecialMove, {ETS_RefillSpecialMove, ETS_Knockdown}},
	{EPart::TUT_SpecialMoveSimple, {ETS_SpecialMoveSimple, ETS_Stage0Cinematic16, ETS_TutorialCompleteText}},
	{EPart::TUT_Focus, {ETS_FocusUse, ETS_FocusPunch, ETS_FocusEarn, ETS_EscapeState}},
	{EPart::TUT_FocusBoost, {ETS_FocusBoost}},
	{EPart::TUT_FocusSimple, {ETS_FocusPunchSimple}},
	{EPart::TUT_Parry, {ETS_ParryRight, ETS_ParryLeft}},
	{EPart::TUT_ParryPerfect, {ETS_ParryPerfect}},
	{EPart::TUT_ParryCounter, {ETS_ParryCounter}},
	{EPart::TUT_Dash, {ETS_BackDash, ETS_DashForward}},
	{EPart::TUT_Sidestep, {ETS_SidestepLeft, ETS_SidestepRight}},
	{EPart::TUT_Clinch, {ETS_Clinch, ETS_HintReading}},
	{EPart::TUT_KD, {ETS_GettingDamage, ETS_KDMinigame, ETS_KDBreak}},
	{EPart::TUT_KDDots, {ETS_KDDotsHint}},
	{EPart::FIGHT_Sparring, {ETS_SparringTime}},
	{EPart::FIGHT_TutorialEnd, {ETS_TutorialComplete}},
	{EPart::FIGHT_RoundEnd, {ETS_ChangeRound}},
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
		for (const ETutorialState State : Lesson.Type == TutorialType ? Lesson.States : TArray<ETutorialState>())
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
		Steps.RemoveAll([](const FTutorialStep& Step) { return Step.State == ETS_Stage0Cinematic16; });
	return Steps;
}
