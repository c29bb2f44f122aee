#include "Social/PG2ControllerAchievements.h"

#include "Game/PG2GameInstance.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

namespace
{
const TCHAR* const SaveFile = TEXT("AchievementData.bin");
constexpr uint8 SaveVersion = 1;
}

FPG2Achievement::FPG2Achievement(const FPG2ConfigRow& Row)
{
	Row.ReadRecord(*this);
	const FString Reward = Row.Get(TEXT("RewardType"));
	bCurrencyReward = Reward == TEXT("Coins") || Reward == TEXT("HardCurrency");
	const int32 ConditionCount = FCString::Atoi(*Row.Get(TEXT("ConditionsCount")));
	for (int32 Index = 0; Index < ConditionCount; ++Index)
	{
		const FString Condition = Row.Get(*FString::Printf(TEXT("Condition__%02d"), Index));
		if (!Condition.IsEmpty())
			Conditions.Add(FPG2AchievementCondition(Condition));
	}
}

void UPG2ControllerAchievements::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	bInitialised = true;
	LoadRecordFile(*this, SaveFile, SaveVersion);
	for (const FPG2ConfigRow& Row :
		GameInstance->GetControllerOnlineSettings()->GetRows(TEXT("Accomplishments.Achievements")))
	{
		const FString Id = Row.Get(TEXT("ResourceUID"));
		Achievements.Add(Id, FPG2Achievement(Row));
		Progress.FindOrAdd(Id);
	}
}

void UPG2ControllerAchievements::BeginDestroy()
{
	if (bInitialised && !Progress.IsEmpty())
		SaveRecordFile(*this, SaveFile, false, false, SaveVersion);
	Super::BeginDestroy();
}

void UPG2ControllerAchievements::SerializeRecord(FArchive& Archive)
{
	Archive << Progress;
}
