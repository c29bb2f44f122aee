#include "Fighter/PG2BoostOffer.h"

#include "Core/OnScreenMessages.h"
#include "Fighter/PG2Boost.h"
#include "Shared/GameText.h"

#include <numeric>

namespace
{

/** The value of the range in which the measure lies; 0 beyond the last. */
int32 GetRangeValue(
	const FBoostSituation::FMeasure& Measure, const TArray<int32>& RangeEnds, const TArray<int32>& Values)
{
	// In single precision, a hundred hundredths of 105 are less than 105: full health would lie beyond the last range.
	const int32 Range = RangeEnds.IndexOfByPredicate(
		[&](int32 End) { return Measure.Value <= static_cast<double>(Measure.Whole) * End / 100.0; });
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

/** The first boost up to which the weights come to the number drawn. That is the first of all for 0. */
int32 PickBoost(const TArray<int32>& Weights)
{
	const auto Add = [](int64 Sum, int32 Weight) { return Sum + FMath::Max(Weight, 0); };
	const int64 Total = std::accumulate(Weights.begin(), Weights.end(), int64(0), Add);
	const int64 Drawn = FMath::Max<int64>(FMath::Min(static_cast<int64>(FMath::FRand() * Total), Total - 1), 0);
	int64 Sum = 0;
	return Weights.IndexOfByPredicate([&](int32 Weight) { return (Sum = Add(Sum, Weight)) >= Drawn; });
}

}

int32 FBoostOffer::GetWeight(const FBoost& Boost, const FBoostSituation& Situation, int32 Reroll)
{
	int32 Weight = 1;
	FString Line = Boost.Name.Len() > 1 ? GetText(TEXT("BOOSTS"), Boost.Name) : FString();
	for (const FBoost::FShopSample& Sample : Boost.BoostShopSamples)
	{
		const TArray<int32>* Values = FindRerollValues(Sample, Reroll);
		const FBoostSituation::FMeasure* Measure = Situation.Measures.Find(Sample.Condition);
		const int32 Gain = Values && Measure ? GetRangeValue(*Measure, Sample.Range, *Values) : 0;
		Weight += Gain;
		Line += FString::Printf(TEXT("    %d"), Gain);
	}
	FOnScreenMessages::Get().Add(5.0f, FColor::Cyan, Line + FString::Printf(TEXT("   SUM %d"), Weight));
	return FMath::Max(Weight, 0);
}

TArray<int32> FBoostOffer::Draw(const TArray<int32>& First) const
{
	constexpr int32 MostTries = 50;
	TArray<int32> Chosen;
	for (int32 Slot = 0; Slot < SlotCount; ++Slot)
	{
		if (First.IsValidIndex(Slot))
		{
			Chosen.AddUnique(First[Slot]);
			continue;
		}
		TArray<int32> Weights = bShopSlots[Slot] ? ShopWeights : UsefulWeights;
		for (const int32 Index : Chosen)
			Weights[Index] = 0;
		int32 Index = PickBoost(Weights);
		for (int32 Try = 0; Try < MostTries && Chosen.Contains(Index); ++Try)
			Index = PickBoost(Weights);
		// When nothing else has any weight, something without is still better than the same again.
		while (Chosen.Contains(Index))
			++Index;
		if (Weights.IsValidIndex(Index))
			Chosen.Add(Index);
	}
	return Chosen;
}
