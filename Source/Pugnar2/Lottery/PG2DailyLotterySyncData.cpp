#include "Lottery/PG2DailyLotterySyncData.h"

#include "RemoteConfig/PG2ControllerOnlineSettings.h"

namespace
{
/** What isn't there is 1, and a missing piece isn't counted. */
TArray<int32> ReadAmounts(const UPG2ControllerOnlineSettings& Settings, const TCHAR* Key, const FString& Section)
{
	TArray<int32> Values = Settings.GetIntArray(Key, Section);
	while (Values.Num() < FDailyLotterySyncData::ItemCount)
		Values.Add(1);
	Values.SetNum(FDailyLotterySyncData::ItemCount);
	return Values;
}
}

FDailyLotterySyncData FDailyLotterySyncData::ReadFromSection(
	const UPG2ControllerOnlineSettings& Settings, const FString& Section)
{
	FDailyLotterySyncData Data;
	Data.Amounts = ReadAmounts(Settings, TEXT("Amounts"), Section);
	Data.ProbabilityBronze = ReadAmounts(Settings, TEXT("ProbabilityBronze"), Section);
	Data.ProbabilitySilver = ReadAmounts(Settings, TEXT("ProbabilitySilver"), Section);
	Data.ProbabilityGold = ReadAmounts(Settings, TEXT("ProbabilityGold"), Section);
	for (const TCHAR* Class : {TEXT("Normal%s1UID"), TEXT("Premium%s1UID"), TEXT("Premium%s2UID"),
			 TEXT("Premium%s3UID"), TEXT("Unique%s1UID")})
	{
		for (const TCHAR* Part : {TEXT("Boots"), TEXT("Pants"), TEXT("Gloves")})
			Data.PoolItemUIDs.Add(Settings.GetString(FString(Class).Replace(TEXT("%s"), Part), Section));
	}
	Data.FeaturedBronzeItemUID = Settings.GetString(TEXT("FeaturedBronzeItemUID"), Section);
	Data.FeaturedSilverItemUID = Settings.GetString(TEXT("FeaturedSilverItemUID"), Section);
	Data.FeaturedGoldItemUID = Settings.GetString(TEXT("FeaturedGoldItemUID"), Section);
	Data.RepickStoreCost = Settings.GetInt(TEXT("RepickStoreCost"), Section);
	Data.DaysFreeDecksList = Settings.GetStringArray(TEXT("DaysFreeDecks"), Section);
	Data.DailyGiftCardsList = Settings.GetStringArray(TEXT("DailyGiftCards"), Section);
	Data.DebugSecondsInDay = Settings.GetInt(TEXT("DebugSecondsInDay"), Section);
	return Data;
}
