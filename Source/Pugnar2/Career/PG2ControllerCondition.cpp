#include "Career/PG2ControllerCondition.h"

#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

namespace
{
const TCHAR* const ConfigSection = TEXT("ConditionConfig");
constexpr int32 DefaultCost = 1;
}

int32 UPG2ControllerCondition::GetFightConditionCost() const
{
	// Without a connection it is for practice, and brings nothing, either.
	if (GameInstance->IsOfflineMode())
		return 0;
	// Nobody is too weak for it when he is at his best.
	return FMath::Clamp(ReadFightConditionCost(), 0, GameInstance->GetPlayerProfile()->GetMaxCondition());
}

int32 UPG2ControllerCondition::ReadFightConditionCost() const
{
	const UPG2ControllerCareer* Career = GameInstance->GetControllerCareer();
	if (!Career)
		return DefaultCost;
	const UPG2ControllerOnlineSettings& Settings = *GameInstance->GetControllerOnlineSettings();
	const FFightMode& Mode = FFightMode::Chosen(*GameInstance);
	if (!Mode.bLesson && Career->GetNewCareerManager()->IsRegularStageFight())
		return Settings.GetIntFromList(Mode.bBoss ? TEXT("CareerBossFightCost") : TEXT("CareerFightCost"),
			ConfigSection, Career->GetCurrentChapterIndex(), DefaultCost);
	return Mode.CostKey
		? Settings.GetIntFromList(Mode.CostKey, ConfigSection, Mode.GetCostIndex(*GameInstance), Mode.UsualCost)
		: Mode.UsualCost;
}

bool UPG2ControllerCondition::IsPlayerRested() const
{
	UPG2PlayerProfile& Profile = *GameInstance->GetPlayerProfile();
	return Profile.HasUnlimitedCondition() || Profile.GetCondition() >= GetFightConditionCost();
}
