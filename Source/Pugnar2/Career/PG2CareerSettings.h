#pragma once

#include "Career/PG2CareerTypes.h"
#include "Fighter/PG2FighterAppearance.h"

// The career as the configuration describes it: chapters of stages of tiers.

/** A part of the career map's width and height. */
using FCareerMapPosition = FVector2D;

/** Whose boxer it is: what the player sees of him beside the boxer. */
struct FOtherPlayer
{
	int32 AccountId = 0;
	FString AvatarId;
	/** At the social network, which has his picture. */
	FString SocialId;
	bool bVip = false;
	int32 VipPoints = 0;
};

/** Who waits in the ring: in the career, on boxing nights, in events. */
struct FEventOpponent
{
	/** An item may say its colours: "normal_gloves_5(16711680/255)". */
	TArray<FString> ItemIds;
	FFighterAppearance Appearance;
	/** By EFighterStat. */
	int32 Stats[TrainedStatCount] = {};
	/** Where the statistics follow the player's: numbers, or the name of a row of "ScaleableEvents". */
	FString StatsSpec;
	/** Only other players have earned any; their level comes from it. */
	int64 Experience = 0;
	/** Empty for nobody. */
	FString DisplayName;
	FString Name;
	FString SpecialMoveId;
	int32 SpecialMoveLevel = 0;
	/** The opponent's mind, and what it turns into when the fight goes too well or too badly. */
	FString AIProfile;
	FString AIProfile1;
	FString AIProfile2;
	FString AIProfile3;
	/** Knockdowns to get up from: "1;2". */
	FString Param7;
	/** Identifiers with ";" between them; the opponent picks them himself when there are none. */
	FString Boosts;
	FString Param10;
	/** These only other players' boxers have. */
	int32 Draws = 0;
	int32 Rating = 0;
	EFighterSpecialization Class = EFighterSpecialization::EFS_None;
	FOtherPlayer Player;
	FString Country = TEXT("US");
	/** Where it isn't the event's own. */
	FString Arena;
	TArray<FString> Rewards;

	/** The player reads another name for a sparring partner. */
	void SetName(const FString& Text);
	/** One of ItemIds without its colours. */
	static FString GetItemUID(const FString& Worn);
	int32 GetStat(EFighterStat Stat) const { return Stats[static_cast<int32>(Stat)]; }
};

/** One exercise in the gym. */
struct FCareerMinigameSettings
{
	ECareerEventType EventType = ECareerEventType::CareerEventType_Max;
	/** The points to reach. */
	int32 Value = 0;
	FString Config;
	TArray<FString> Rewards;
};

/** One tier of a stage, or an event of another kind that takes its place. */
struct FCareerEventSettings
{
	FString DisplayName;
	ECareerEventType EventType = ECareerEventType::CareerEventType_Max;
	bool IsTutorialFight = false;
	/** The level, without its folder: "Level04/Level04Gym". */
	FString Arena;
	/** One after the other. */
	TArray<FEventOpponent> Opponents;
	FString BaseRewards[3];
	/** 0 for what is no tutorial. */
	int32 TutorialNumber = 0;
	/** How many fights of the outer tiers have to be won before this one. */
	int32 TierWins = 0;
	FString EventWord;
	TArray<FCareerMinigameSettings> Minigames;

	/** How often the tier can be won. */
	int32 GetFightCount() const { return Minigames.IsEmpty() ? Opponents.Num() : Minigames.Num(); }
	/** A word such as "Story" or "Tutorial 3". */
	void SetEventWord(const FString& Word);
};

struct FCareerStageSettings
{
	ECareerEventType EventType = ECareerEventType::CareerEventType_Legendary;
	FCareerMapPosition MapPosition;
	FCareerEventSettings Tiers[CareerTierCount];
	/** Places in the same chapter, counted from 1, of side events that open with this stage. */
	TArray<int32> UnlockedSideEvents;
	/** Item identifiers with "," between them. */
	FString ItemsUnlock;
	/** Counts from 1 over all chapters; side events count apart. */
	int32 ProgressNumber = 0;
	FString StageTag;
	/** Such as "Coins 50". */
	FString StageReward;

	bool IsSideEvent() const { return EventType == ECareerEventType::CareerEventType_SideEvent; }
	bool IsBoss() const { return EventType == ECareerEventType::CareerEventType_StoryBoss; }
	/** Says what the stage and all its tiers are. */
	void SetEventType(ECareerEventType Type);
};

struct FCareerChapterSettings
{
	TArray<FCareerStageSettings> Stages;
	float MapZoom = 0.0f;
	FCareerMapPosition MapPosition;
	FCareerMapPosition LogoMapPosition;
	FString Name;

	int32 CountRegularStages() const;
};

/** What an event calls itself where it isn't a tier of the career. CareerEventType_Max for any other text. */
ECareerEventType ParseCareerEventType(const FString& Text);
