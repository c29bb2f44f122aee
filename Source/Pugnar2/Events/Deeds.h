#pragma once

#include "Shared/PG2GameEventParam.h"

class APG2BoxerFight;
class UPG2GameInstance;

/** What the player does, as tasks, counted events and achievements see it. */
enum class EDeed : uint8
{
	// In the ring.
	/** Or tried to, with the button. */
	Dodged,
	DodgePraised,
	/** To the side from which a punch may come. */
	GuardLeant,
	CounterLanded,
	HaymakerThrown,
	HaymakerLanded,
	FocusUsed,
	SpecialMoveLanded,
	/** The amount is its length. */
	ComboEnded,
	OpponentDisoriented,
	BoostChosen,

	// In the gym.
	StatisticRaised,
	SpecialMoveTrained,
	SpecialMoveChosen,
	TrainingDone,
	TrainingPointsScored,

	// With money.
	ItemBoughtForCoins,
	ItemBoughtForDiamonds,
	ItemImproved,
	/** His own thing, before a fight. */
	AdvisedItemWorn,
	BoxerBought,
	RealMoneySpent,

	// On the way up.
	ExperienceGained,
	StarEarned,
	StarEarnedByDay,
	BoxingNightWon,
	TournamentEntered,
	TournamentPlaceReached,
	RegionalPlacesGained,
	RegionalPlaceReached,

	// From day to day.
	LotteryPrizeClaimed,
	VideoWatched,
	DailyTaskDone,
	DailyTaskRewardClaimed,
	Count
};

/**
 * The way to tell that the player has done something: one call, and all who count it hear of it. What a deed counts for
 * stands in one table.
 */
namespace Deeds
{
/** The details go along with the numbered event. */
void Tell(const UPG2GameInstance* Game, EDeed Deed, int32 Amount = 1, const TArray<FGameEventParam>& Details = {});
/** Only the player's own boxer counts. */
void Tell(const APG2BoxerFight& Boxer, EDeed Deed, int32 Amount = 1);
}
