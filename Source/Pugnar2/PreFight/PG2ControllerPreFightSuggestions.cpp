#include "PreFight/PG2ControllerPreFightSuggestions.h"

#include "Career/PG2ControllerCareer.h"
#include "Core/Clock.h"
#include "Game/PG2GameInstance.h"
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
	Data.MinimumStars = Settings.GetInt(TEXT("MinimumStars"), Section, Data.MinimumStars);
	Data.Interval = Settings.GetInt(TEXT("IntervalSeconds"), Section, Data.Interval);
	const TArray<FString> Rewards = Settings.GetStringArray(TEXT("FreeRewardsList"), Section);
	if (!Rewards.IsEmpty())
		Data.FreeRewards = Rewards;
}

bool UPG2ControllerPreFightSuggestions::IsTimeForAdvice() const
{
	return FClock::GetUtc().ToUnixTimestamp() >= LastAdviceTime + Data.Interval
		&& GameInstance->GetControllerCareer()->GetTotalStars() >= Data.MinimumStars;
}

void UPG2ControllerPreFightSuggestions::RememberAdvice()
{
	LastAdviceTime = FClock::GetUtc().ToUnixTimestamp();
}
