#include "Fighter/PG2BoostOffer.h"

#include "Fighter/PG2Boost.h"
#include "Shared/PG2Utils.h"

namespace
{

/** The value of the range in which the measure lies; 0 beyond the last. */
int32 GetRangeValue(
	const FBoostSituation::FMeasure& Measure, const TArray<int32>& RangeEnds, const TArray<int32>& Values)
{
	const int32 Range = RangeEnds.IndexOfByPredicate(
		[&](int32 End) { return Measure.Value <= static_cast<float>(End) * Measure.Part; });
	return Values.IsValidIndex(Range) ? Values[Range] : 0;
}

/** The lists that are filled take turns. */
const TArray<int32>* FindRerollValues(const FBoost::FShopSample& Sample, int32 Reroll)
{
	const auto IsFilled = [](const TArray<int32>& Values) { return !Values.IsEmpty(); };
	const auto End = std::find_if_not(std::begin(Sample.Rerolls), std::end(Sample.Rerolls), IsFilled);
	const int32 Filled = static_cast<int32>(End - std::begin(Sample.Rerolls));
	return Filled == 0 ? nullptr : &Sample.Rerolls[Reroll % Filled];
}

}

int32 FBoostOffer::GetWeight(const FBoost& Boost, const FBoostSituation& Situation, int32 Reroll)
{
	int32 Weight = 1;
	for (const FBoost::FShopSample& Sample : Boost.BoostShopSamples)
	{
		const TArray<int32>* Values = FindRerollValues(Sample, Reroll);
		const FBoostSituation::FMeasure* Measure = Situation.Measures.Find(Sample.Condition);
		if (Values && Measure)
			Weight += GetRangeValue(*Measure, Sample.Range, *Values);
	}
	return FMath::Max(Weight, 0);
}

TArray<int32> FBoostOffer::Draw(const TArray<int32>& First) const
{
	TArray<int32> Chosen;
	for (int32 Slot = 0; Slot < SlotCount; ++Slot)
	{
		if (First.IsValidIndex(Slot))
		{
			Chosen.AddUnique(First[Slot]);
			continue;
		}
		const TArray<int32>& Weights = bShopSlots[Slot] ? ShopWeights : UsefulWeights;
		TArray<float> Open;
		for (int32 Index = 0; Index < Weights.Num(); ++Index)
			Open.Add(Chosen.Contains(Index) ? 0.0f : static_cast<float>(FMath::Max(Weights[Index], 0)));
		int32 Index = PG2Utils::PickWeightedIndex(Open);
		// When nothing else has any weight, something without is still better than the same again.
		while (Chosen.Contains(Index))
			++Index;
		if (Index < Weights.Num())
			Chosen.Add(Index);
	}
	return Chosen;
}
