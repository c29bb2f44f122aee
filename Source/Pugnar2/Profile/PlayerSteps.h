#pragma once

#include "Core/CoreTypes.h"

/**
 * What the game has taught, shown or given the player, and how far he got: `UPG2PlayerProfile::GetServerValue`. 0 is a
 * step that never began. His saved profile and the server keep them under these numbers, so a new one takes a free
 * number below FPlayerProfileData::ServerValueCount, and no number changes.
 */
enum class EPlayerStep : uint8
{
	/** A `LotteryLesson::EStep`. */
	LotteryLesson = 2,
	/** A `MapTutorial::EStep`. */
	MapLesson = 4,
	GymLesson = 5,
	PremiumClothesHint = 7,
	UniqueClothesHint = 9,
	RareClothesHint = 10,
	BoxingPassLesson = 13,
	FirstRefill = 18,
	/** 1 for a player who has boxed in the career and needs no lesson. */
	KnowsCareer = 24,
	WayBackFromGym = 26,
	KnockdownHint = 30,
	StaminaHint = 31,
	BoostShopLessons = 32,
	SpecialMovesLesson = 33,
	FirstFightLesson = 35,
	FirstStageReward = 36,
	BoxingNightLesson = 40,
	/** A `MapTutorial::EStageStep`. */
	StageMenuLesson = 41,
	PremiumStageLesson = 42,
	/** An `EShopInventoryTutorialState`. */
	ShopLesson = 43,
	ContractsLesson = 44,
	ProfileSeen = 45
};
