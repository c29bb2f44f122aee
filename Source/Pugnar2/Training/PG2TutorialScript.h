#pragma once

#include "Training/PG2TutorialBase.h"
#include "PG2TutorialScript.generated.h"

class APG2BoxerFight;
struct FFlexTutorial;
struct FFlexTutorialStep;

/** What a lesson in the ring is about at the moment. Content knows these by number. */
UENUM(BlueprintType)
enum class ETutorialState : uint8
{
	ETS_None,
	ETS_Jabs0,
	ETS_Hooks0,
	ETS_5Punches0,
	ETS_15SecFight0,
	ETS_FireworksPunches0,
	ETS_SpecialMove0,
	ETS_Outro0,
	ETS_LeftJab16,
	ETS_LeftHook16,
	ETS_LeftUppercut16,
	ETS_LeftBody16,
	ETS_RightJab16,
	ETS_RightHook16,
	ETS_RightUppercut16,
	ETS_RightBody16,
	ETS_Block16,
	ETS_FightState16,
	ETS_SecondFightState16,
	ETS_SpecialMove16,
	ETS_Stage0Cinematic16,
	ETS_Stage01Fight17,
	ETS_RightJab,
	ETS_RightHook,
	ETS_RightUppercut,
	ETS_RightBody,
	ETS_LeftJab,
	ETS_LeftHook,
	ETS_LeftUppercut,
	ETS_LeftBody,
	ETS_StaminaWaste,
	ETS_StaminaPunch,
	ETS_StaminaRefill,
	ETS_3Combo,
	ETS_Block,
	ETS_Clinch,
	ETS_GettingDamage,
	ETS_HintReading,
	ETS_KDMinigame,
	ETS_KDBreak,
	ETS_KDDotsHint,
	ETS_RefillSpecialMove,
	ETS_Knockdown,
	ETS_SidestepLeft,
	ETS_SidestepRight,
	ETS_DashForward,
	ETS_BackDash,
	ETS_DodgeTry,
	ETS_DodgePractice,
	ETS_DodgeRead,
	ETS_Dodge,
	ETS_DodgePerfPre,
	ETS_DodgePerf,
	ETS_DodgeRecieveBodyHit,
	ETS_DodgeBlockBodyHit,
	ETS_DodgeHintStamina,
	ETS_CounterAttack,
	ETS_CounterAttackPre,
	ETS_FocusBoost,
	ETS_FocusUse,
	ETS_FocusPunch,
	ETS_FocusEarn,
	ETS_EscapeState,
	ETS_FocusPunchSimple,
	ETS_SpecialMoveSimple,
	ETS_JabHaymaker,
	ETS_HookHaymaker,
	ETS_UppercutHaymaker,
	ETS_BodyHaymaker,
	ETS_ParryRight,
	ETS_ParryLeft,
	ETS_ParryPerfect,
	ETS_ParryCounter,
	ETS_HaymakerRotation,
	ETS_PunchExchangeSimple,
	ETS_RecieveSpecialMove,
	ETS_SparringTime,
	ETS_DelayPart,
	ETS_StarterSentence,
	ETS_TutorialCompleteText,
	ETS_TutorialComplete,
	ETS_ChangeRound
};

/** When a state is over. */
enum class ETutorialEnd : uint8
{
	AtOnce,
	/** The player has done it. */
	Done,
	/** Its seconds, or those of the configuration, have passed. */
	Time,
	/** Or after the seconds of the configuration. */
	Tap,
	/** The opponent is down. */
	Knockdown,
	PlayerDown,
	/** He has got up again. */
	PlayerUp,
	NextRound
};

/** What happens in a state. */
struct FTutorialScript
{
	ETutorialState State;
	ETutorialEnd End;
	/** Of the text that explains it. */
	const TCHAR* TextKey = nullptr;
	/** What the player may do, by bits. */
	int32 AllowedActions = 0;
	/** Of what he could do before, this stays. */
	int32 KeptActions = 0;
	ETutorialGesture Gesture = ETutorialGesture::None;
	/** With the left hand; otherwise with the right. */
	bool bLeft = false;
	/** How often the player has done it in this round. */
	int32 (*Count)(const APG2BoxerFight& Player) = nullptr;
	float Seconds = 0.0f;
	/** How the opponent thinks; without it he stands still. */
	const TCHAR* Mind = nullptr;
	/** He stands still, and punches now and then. */
	bool bPunchingBack = false;
	bool bAtBody = false;
	/** Of the text; null for the one that all lessons share. */
	const TCHAR* TextSection = nullptr;
	/** Its text is read first, and a tap begins the fight. */
	bool bBeginsWithTap = false;

	/** A haymaker. */
	bool IsHeld() const;
	static const FTutorialScript& Find(ETutorialState State);
};

/** A state of a certain lesson. */
struct FTutorialStep
{
	ETutorialState State = ETutorialState::ETS_None;
	/** The configuration's part to which it belongs, if any, and its place among that part's states. */
	const FFlexTutorialStep* Part = nullptr;
	int32 PlaceInPart = 0;

	/**
	 * Types below 20 are part of the program; the others are those of the configured lesson, which the steps point to.
	 * The cinematic is left out on weak devices.
	 */
	static TArray<FTutorialStep> MakeList(int32 TutorialType, const FFlexTutorial& Flex, bool bCinematic);
};
