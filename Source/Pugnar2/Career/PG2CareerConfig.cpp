#include "Career/PG2CareerConfig.h"

FCareerConfig::FCareerConfig(const FPG2ConfigRow& Row)
{
	constexpr int32 MultiplierCount = 5;

	Row.ReadRecord(*this);
	const auto ReadNumbers = [&Row](const TCHAR* Begin, const TCHAR* End, int32 Count)
	{
		TArray<int32> Numbers;
		for (int32 Number = 1; Number <= Count; ++Number)
			Numbers.Add(FCString::Atoi(*Row.Get(*(Begin + FString::FromInt(Number) + End))));
		return Numbers;
	};
	const int8 Campaigns = static_cast<int8>(FCString::Atoi(*Row.Get(TEXT("CampaignsCount"))));
	ExpChapterBase = ReadNumbers(TEXT("ExpChapter"), TEXT("Base"), Campaigns);
	ExpMultiplier = ReadNumbers(TEXT("ExpMultiplier"), TEXT(""), MultiplierCount);
	ExpMultiplierPVP = ReadNumbers(TEXT("ExpMultiplierPVP"), TEXT(""), MultiplierCount);

	const FString Button = Row.Get(TEXT("FightButton"));
	if (Button == TEXT("EventsChoice"))
		FightButton = EFightButtonMode::EventsChoice;
	else if (Button == TEXT("LastUnfinishedStage"))
		FightButton = EFightButtonMode::LastUnfinishedStage;
}
