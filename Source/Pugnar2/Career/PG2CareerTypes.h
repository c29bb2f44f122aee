#pragma once

#include "Fight/PG2FightTypes.h"
#include "PG2CareerTypes.generated.h"

/** What kind of fight, or of training, the player enters. */
UENUM(BlueprintType)
enum class ECareerEventType : uint8
{
	CareerEventType_Legendary,
	CareerEventType_SuperFight,
	CareerEventType_BoxingNight,
	CareerEventType_Gym,
	CareerEventType_Gym_HeavyBag,
	CareerEventType_Gym_SpeedBag,
	CareerEventType_Gym_JumpRope,
	CareerEventType_Story,
	/** The last regular stage of a chapter. */
	CareerEventType_StoryBoss,
	CareerEventType_PVP,
	CareerEventType_Tutorial,
	CareerEventType_FriendsPVP,
	CareerEventType_Offline,
	/** Beside the way through the chapter. Some are sold. */
	CareerEventType_SideEvent,
	CareerEventType_Tournament,
	CareerEventType_OnlineFight,
	CareerEventType_LiveOps,
	CareerEventType_RoadToGlory,
	/** None. */
	CareerEventType_Max
};

/** Where the career's menu leads. */
UENUM(BlueprintType)
enum class ENewCareerNavigationTarget : uint8
{
	NavigationTarget_WorldMap,
	NavigationTarget_BoxingNights,
	NavigationTarget_Tournament,
	NavigationTarget_MainWorldMap,
	NavigationTarget_NewCareerMenu,
	NavigationTarget_TutorialSpecialMoves,
	NavigationTarget_TutorialFocusPunch,
	NavigationTarget_TutorialHeymakers,
	NavigationTarget_TutorialDodging,
	NavigationTarget_TutorialParry,
	/** None of the tutorials. */
	NavigationTarget_TutorialMAX
};

/** The statistic that a finished tutorial raises. */
UENUM(BlueprintType)
enum class ENewCareerTutorialRewardType : uint8
{
	RewardType_Health,
	RewardType_Stamina,
	RewardType_Strength,
	RewardType_Speed
};

/** The parts of a stage. The one in the middle has to be won to go on. */
UENUM(BlueprintType)
enum class EStageCompletionTier : uint8
{
	Bronze,
	Silver,
	Gold
};

inline constexpr int32 CareerTierCount = 3;
/** It has to be won to go on. */
inline constexpr int32 MainTier = 1;
/** Premium stages of the night follow those of the day in the profile, from this place on. */
inline constexpr int32 FirstPremiumStageOfNight = 100;
