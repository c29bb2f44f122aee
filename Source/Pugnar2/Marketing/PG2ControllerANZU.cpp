#include "Marketing/PG2ControllerANZU.h"

#include "Core/Config/ConfigCache.h"

static const TCHAR* const SettingsSection = TEXT("/Script/Anzu.AnzuSettings");

void UPG2ControllerANZU::ResetChannelStatistics()
{
	for (TMap<FString, int32>* Counts : {&CompleteCounts, &ProgressCompleteCounts, &ImpressionTotals, &EmptyTotals})
		Counts->Empty();
}

bool UPG2ControllerANZU::IsAnzuDevelopment()
{
	bool bDevelopment = false;
	GConfig->GetBool(SettingsSection, TEXT("isDevelopment"), bDevelopment, GEngineIni);
	return bDevelopment;
}

FString UPG2ControllerANZU::GetAnzuAppKey()
{
	FString Key;
	GConfig->GetString(SettingsSection, TEXT("AppKey"), Key, GEngineIni);
	return Key;
}
