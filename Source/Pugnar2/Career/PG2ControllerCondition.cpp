#include "Career/PG2ControllerCondition.h"

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Game/PG2GameInstance.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

namespace
{
const TCHAR* const ConfigSection = TEXT("ConditionConfig");
constexpr int32 DefaultCost = 1;
}

int32 UPG2ControllerCondition::GetFightConditionCost() const
{
	const UPG2ControllerCareer* Career = GameInstance->GetControllerCareer();
	if (!Career)
		return DefaultCost;
	const ECareerEventType Type = Career->GetCurrentStageTier().EventType;
	if (Type == ECareerEventType::CareerEventType_Tutorial)
		return GameInstance->GetControllerOnlineSettings()->GetInt(TEXT("TutorialFightCost"), ConfigSection);
	if (!Career->GetNewCareerManager()->IsRegularStageFight())
		return GetEventCost(Type);
	const TCHAR* const Key =
		Type == ECareerEventType::CareerEventType_StoryBoss ? TEXT("CareerBossFightCost") : TEXT("CareerFightCost");
	return GameInstance->GetControllerOnlineSettings()->GetIntFromList(
		Key, ConfigSection, Career->GetCurrentChapterIndex(), DefaultCost);
}

int32 UPG2ControllerCondition::GetEventCost(ECareerEventType Type) const
{
	const UPG2ControllerOnlineSettings& Settings = *GameInstance->GetControllerOnlineSettings();
	switch (Type)
	{
	case ECareerEventType::CareerEventType_Tournament:
		return Settings.GetInt(TEXT("TournamentFightCost"), ConfigSection, DefaultCost);
	case ECareerEventType::CareerEventType_OnlineFight:
		return Settings.GetIntFromList(TEXT("OnlineFightCost"), ConfigSection,
			GameInstance->GetControllerOnlineFight()->GetRegionalBoardIndex(), DefaultCost);
	case ECareerEventType::CareerEventType_FriendsPVP:
		return 0;
	case ECareerEventType::CareerEventType_LiveOps:
		return Settings.GetInt(TEXT("LiveOpsFightCost"), ConfigSection, DefaultCost);
	case ECareerEventType::CareerEventType_RoadToGlory:
		return Settings.GetInt(TEXT("RoadToGloryFightCost"), ConfigSection, DefaultCost);
	default:
		return DefaultCost;
	}
}
