#include "PreFight/PG2ControllerPreFightSuggestions.h"

#include "RemoteConfig/PG2ControllerOnlineSettings.h"

namespace
{
const TCHAR* const Table = TEXT("PreFightSuggestionsConfig");
const TCHAR* const Clothes[] = {TEXT("Gloves"), TEXT("Pants"), TEXT("Shoes")};
}

void UPG2ControllerPreFightSuggestions::ReadConfig(const UPG2ControllerOnlineSettings& Settings)
{
	Data = {};
	// A server names the section that counts in a table's last row.
	const TArray<FString> Rows = Settings.GetResourceUIDs(Table);
	const FString Section = Rows.IsEmpty() ? FString(Table) : Rows.Last();
	const auto ReadFrequency = [&Settings, &Section](const FString& Kind, float& Frequency)
	{
		FString Text;
		if (Settings.TryGetString(TEXT("Suggestion") + Kind + TEXT("Frequency"), Section, Text))
			Frequency = FCString::Atof(*Text);
	};
	for (int32 Index = 0; Index < 3; ++Index)
	{
		const FString Item = Clothes[Index];
		ReadFrequency(TEXT("UseBetter") + Item, Data.UseBetterItem[Index]);
		ReadFrequency(TEXT("UpgradeEquipped") + Item, Data.UpgradeEquippedItem[Index]);
		ReadFrequency(TEXT("UseOffensive") + Item, Data.UseOffensiveItem[Index]);
		ReadFrequency(TEXT("UseDefensive") + Item, Data.UseDefensiveItem[Index]);
	}
	ReadFrequency(TEXT("UseWholeSet"), Data.UseWholeSet);
	ReadFrequency(TEXT("BalanceStats"), Data.BalanceStats);
	ReadFrequency(TEXT("UseSpecialMove"), Data.UseSpecialMove);
	ReadFrequency(TEXT("UpgradeSpecialMove"), Data.UpgradeSpecialMove);
	ReadFrequency(TEXT("UpgradeStatistic"), Data.UpgradeStatistic);
	ReadFrequency(TEXT("BuySpecialOffer"), Data.BuySpecialOffer);
	ReadFrequency(TEXT("FreeReward"), Data.FreeReward);
	Data.FreeRewardInterval =
		Settings.GetInt(TEXT("SuggestionFreeRewardIntervalSeconds"), Section, Data.FreeRewardInterval);
	Data.DefensiveItemStreak =
		Settings.GetInt(TEXT("UseDefensiveItemStreakThreshold"), Section, Data.DefensiveItemStreak);
	Data.OffensiveItemStreak =
		Settings.GetInt(TEXT("UseOffensiveItemStreakThreshold"), Section, Data.OffensiveItemStreak);
	const TArray<FString> Rewards = Settings.GetStringArray(TEXT("FreeRewardsList"), Section);
	if (!Rewards.IsEmpty())
		Data.FreeRewards = Rewards;
}
