#pragma once

#include "CoreMinimal.h"

struct FBoost;

/**
 * What the conditions of boosts look at before a round, by their names, such as "OppHealthPercent". A condition's
 * ranges end at so many percent of a whole, which is 100 for a difference of statistics.
 */
struct FBoostSituation
{
	struct FMeasure
	{
		float Value = 0.0f;
		float Whole = 100.0f;
	};
	TMap<FString, FMeasure> Measures;

	void SetPercent(const TCHAR* Condition, float Value, float Maximum) { Measures.Add(Condition, {Value, Maximum}); }
	void SetDifference(const TCHAR* Condition, int32 Player, int32 Opponent)
	{
		Measures.Add(Condition, {static_cast<float>(Player - Opponent)});
	}
};

/** The three boosts that a fighter may choose from before a round. */
struct FBoostOffer
{
	static constexpr int32 SlotCount = 3;

	/** How useful the boost is now. Each time the player draws again, the next list of weights counts. */
	static int32 GetWeight(const FBoost& Boost, const FBoostSituation& Situation, int32 Reroll);

	/** By boost. A slot goes by one of the two. */
	TArray<int32> UsefulWeights;
	TArray<int32> ShopWeights;
	bool bShopSlots[SlotCount] = {};

	/** Different boosts by their index, likelier ones more often. The first are taken as they are. */
	TArray<int32> Draw(const TArray<int32>& First = {}) const;
};
