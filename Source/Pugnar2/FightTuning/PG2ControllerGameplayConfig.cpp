#include "FightTuning/PG2ControllerGameplayConfig.h"

#include "FightTuning/FightTuning.h"
#include "Game/PG2GameInstance.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

void UPG2ControllerGameplayConfig::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	LoadSelectFightConfig();
}

void UPG2ControllerGameplayConfig::LoadSelectFightConfig()
{
	ResetFightTuningConstants();
	if (!GetGameInstance())
		return;
	for (const FString& Section : GetSelectedSections())
	{
		// Those belong to special fights, which load them by name.
		if (!Section.Contains(TEXT("Custom")))
			ApplySection(Section);
	}
}

bool UPG2ControllerGameplayConfig::LoadGameplayConfigSection(const FString& Section)
{
	if (!GetGameInstance())
		return false;
	ApplySection(Section);
	return true;
}

TArray<FString> UPG2ControllerGameplayConfig::GetSelectedSections() const
{
	const UPG2ControllerOnlineSettings* Settings = GetGameInstance()->GetControllerOnlineSettings();
	const FString UsualList = TEXT("GameplayConfig");
	const TArray<FString> Selectors = Settings->GetResourceUIDs(TEXT("SelectFightConfig"));
	if (!Selectors.IsEmpty())
	{
		const FString List = Settings->GetString(TEXT("Gameplay"), Selectors[0], UsualList);
		const TArray<FString> Sections = Settings->GetResourceUIDs(List);
		if (!Sections.IsEmpty())
			return Sections;
	}
	return Settings->GetResourceUIDs(UsualList);
}

void UPG2ControllerGameplayConfig::ApplySection(const FString& Section) const
{
	const UPG2ControllerOnlineSettings* Settings = GetGameInstance()->GetControllerOnlineSettings();
	TMap<FString, FString> Values;
	for (const FString& Key : GetFightTuningKeys())
	{
		const FString Value = Settings->GetString(Key, Section);
		if (!Value.IsEmpty())
			Values.Add(Key, Value);
	}
	ApplyFightTuningValues(Values);
}
