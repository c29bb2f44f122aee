#include "Economy/PG2ControllerRangeValues.h"

#include "Game/PG2GameInstance.h"
#include "Store/PG2VipManager.h"

const FPG2LevelSteps& UPG2ControllerRangeValues::GetStatSteps(EFighterStat Stat, int32 Table) const
{
	static const FPG2LevelSteps Untrained;
	const int32 Index = static_cast<int32>(Stat);
	return Index < TrainedStatCount ? Stats[Index].GetSteps(Table) : Untrained;
}

int32 UPG2ControllerRangeValues::GetStatUpgradeTime(int32 StatLevel) const
{
	const auto Seconds = static_cast<float>(StatUpgradeTime.GetSteps(GetTable()).GetValueAt(StatLevel));
	return FMath::TruncToInt(UPG2VipManager::ShortenWait(GameInstance.Get(), Seconds));
}

int32 UPG2ControllerRangeValues::GetStatUpgradeSkipPrice(int32 TotalSeconds, int32 SecondsLeft) const
{
	constexpr int32 LowestPrice = 1;

	if (bXPConfigEnabled)
	{
		const int32 SecondsPerGem = FMath::Max(XPSettings.CooldownSecondsPerHC, 1);
		return FMath::DivideAndRoundUp(FMath::Max(SecondsLeft, 0), SecondsPerGem);
	}
	if (Scalars.StatUpgradeTimeCostParam2 <= 0.0f)
		return LowestPrice;
	const auto GetPrice = [this](int32 Seconds)
	{
		const float Share = static_cast<float>(FMath::Max(Seconds, 0)) / Scalars.StatUpgradeTimeCostParam2;
		return FMath::Pow(Share, Scalars.StatUpgradeTimeCostParam1);
	};
	// However little is left, half of the whole price is due.
	const float Price = FMath::Max(GetPrice(TotalSeconds) * 0.5f, GetPrice(SecondsLeft));
	return FMath::Max(FMath::RoundToInt(UPG2VipManager::ShortenWait(GameInstance.Get(), Price)), LowestPrice);
}

int32 UPG2ControllerRangeValues::GetMinigameCost(int32 Chapter) const
{
	constexpr int32 CostBeyondTheLastChapter = 1000;
	const int32 Costs[] = {Scalars.Chapter1MinigameCost, Scalars.Chapter2MinigameCost, Scalars.Chapter3MinigameCost,
		Scalars.Chapter4MinigameCost, Scalars.Chapter5MinigameCost};
	return Chapter >= 0 && Chapter < GetArrayCount(Costs) ? Costs[Chapter] : CostBeyondTheLastChapter;
}
