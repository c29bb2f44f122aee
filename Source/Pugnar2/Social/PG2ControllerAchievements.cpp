#include "Social/PG2ControllerAchievements.h"

#include "Core/Archive/Archive.h"
#include "Events/EventRewards.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "Social/PG2SocialSubsystem.h"

namespace
{
const TCHAR* const SaveFile = TEXT("AchievementData.bin");
constexpr uint8 SaveVersion = 1;

/** What can't be read, or isn't known, isn't met. */
bool IsMet(const FPG2AchievementCondition& Condition, const TArray<FGameEventParam>& Params)
{
	const FGameEventParam* Param =
		Params.FindByPredicate([&](const FGameEventParam& Each) { return Each.Name == FName(*Condition.Left); });
	if (!Param)
		return false;
	const FString Value = Param->StringValue.IsEmpty() ? FString::FromInt(Param->IntValue) : Param->StringValue;
	switch (Condition.Operator)
	{
	case EPG2ConditionOperator::Equal:
		return Value == Condition.Right;
	case EPG2ConditionOperator::NotEqual:
		return Value != Condition.Right;
	case EPG2ConditionOperator::Greater:
		return FCString::Atof(*Value) > FCString::Atof(*Condition.Right);
	case EPG2ConditionOperator::Less:
		return FCString::Atof(*Value) < FCString::Atof(*Condition.Right);
	default:
		return false;
	}
}
}

FPG2Achievement::FPG2Achievement(const FPG2ConfigRow& Row)
{
	Row.ReadRecord(*this);
	bCurrencyReward = RewardType == TEXT("Coins") || RewardType == TEXT("HardCurrency");
	constexpr int32 MostConditions = 100;
	const int32 ConditionCount = FMath::Min(FCString::Atoi(*Row.Get(TEXT("ConditionsCount"))), MostConditions);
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
	BeginNewOnes();
	if (UPG2ControllerGameEvents* Events = GameInstance->GetControllerGameEvents())
		Events->OnGameEventRegistered.AddUObject(this, &UPG2ControllerAchievements::OnGameEvent);
}

void UPG2ControllerAchievements::ReadConfig(const UPG2ControllerOnlineSettings& Settings)
{
	Achievements.Empty();
	for (const FPG2ConfigRow& Row : Settings.GetRows(TEXT("Accomplishments.Achievements")))
		Achievements.Add(Row.Get(TEXT("ResourceUID")), FPG2Achievement(Row));
	BeginNewOnes();
}

void UPG2ControllerAchievements::BeginNewOnes()
{
	for (const auto& [Id, Achievement] : Achievements)
		Progress.FindOrAdd(Id);
}

void UPG2ControllerAchievements::ClearProgress()
{
	Progress.Empty();
	BeginNewOnes();
	Save();
}

void UPG2ControllerAchievements::Save()
{
	SaveRecordFile(*this, SaveFile, false, false, SaveVersion);
}

void UPG2ControllerAchievements::BeginDestroy()
{
	if (bInitialised && !Progress.IsEmpty())
		Save();
	Super::BeginDestroy();
}

void UPG2ControllerAchievements::SerializeRecord(FArchive& Archive)
{
	Archive << Progress;
}

void UPG2ControllerAchievements::OnGameEvent(EGameEvent Event, const TArray<FGameEventParam>& Params)
{
	const FString Type = FString::FromInt(static_cast<uint8>(Event));
	for (const auto& [Id, Achievement] : Achievements)
	{
		const bool bCounts = Achievement.AchievementType == Type && !Progress[Id].bCompleted;
		const auto IsUnmet = [&Params](const FPG2AchievementCondition& Each) { return !IsMet(Each, Params); };
		if (bCounts && !Achievement.Conditions.ContainsByPredicate(IsUnmet))
			Advance(Id, Achievement);
	}
}

void UPG2ControllerAchievements::Advance(const FString& Id, const FPG2Achievement& Achievement)
{
	constexpr float Percent = 100.0f;
	FPG2AchievementProgress& Reached = Progress[Id];
	const int32 Goal = FMath::Max(Achievement.CountToReach, 1);
	++Reached.Count;
	Reached.bCompleted = Reached.Count >= Goal;
	// At once, so that a crash takes nothing back, and nobody is rewarded again after it.
	Save();
	TellPlatforms(
		Achievement, FMath::Min(Percent * static_cast<float>(Reached.Count) / static_cast<float>(Goal), Percent));
	if (!Reached.bCompleted)
		return;
	Reward(Achievement);
	GameInstance->GetControllerGameEvents()->RegisterEventOccurrence(
		EGameEvent::AchievementReached, {{.Name = TEXT("Achievement name"), .StringValue = Achievement.Name}});
}

void UPG2ControllerAchievements::Reward(const FPG2Achievement& Achievement) const
{
	if (!Achievement.bCurrencyReward || Achievement.RewardValue <= 0)
		return;
	const TCHAR* const Currency = Achievement.RewardType == TEXT("Coins") ? TEXT("Coins") : TEXT("Diamonds");
	GrantEventReward(
		*GameInstance, FString::Printf(TEXT("%s %d"), Currency, Achievement.RewardValue), TEXT("Achievement"));
}

void UPG2ControllerAchievements::TellPlatforms(const FPG2Achievement& Achievement, float Percent) const
{
	UPG2ControllerServer* Server = GameInstance->GetControllerServer();
	if (!Server || Achievement.OnlineSubsystemId.IsEmpty())
		return;
	for (const ESocialServiceType Service : {ESocialServiceType::SST_GooglePlay, ESocialServiceType::SST_GameCenter})
	{
		const uint8 Type = static_cast<uint8>(Service);
		if (Server->FindSocialService(Type))
			Server->UnlockAchievement(Type, Achievement.OnlineSubsystemId, Percent);
	}
}
