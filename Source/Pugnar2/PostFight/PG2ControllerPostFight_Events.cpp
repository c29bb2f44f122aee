#include "Career/PG2ControllerCareer.h"
#include "EventScreens/PG2ControllerLiveOpsWidgets.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Events/PG2ControllerLiveOps.h"
#include "Events/PG2ControllerRoadToGlory.h"
#include "Events/PG2ControllerWinStreak.h"
#include "EventScreens/PG2PanelBoxingNight.h"
#include "EventScreens/PG2PopupTournamentsPostFight.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "MenuHUD/PG2HUD.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "PostFight/PG2ControllerPostFight.h"

void UPG2ControllerPostFight::ProcessEventFight()
{
	switch (SummaryData.EventType)
	{
	case ECareerEventType::CareerEventType_BoxingNight:
		return ProcessBoxingNight(*GameInstance->GetControllerBoxingNight());
	case ECareerEventType::CareerEventType_LiveOps:
		return ProcessLiveOpsFight(*GameInstance->GetControllerLiveOps());
	case ECareerEventType::CareerEventType_RoadToGlory:
		return ProcessRoadToGloryFight(*GameInstance->GetControllerRoadToGlory());
	case ECareerEventType::CareerEventType_OnlineFight:
		return ProcessOnlineFight(*GameInstance->GetControllerOnlineFight());
	default:
		return;
	}
}

void UPG2ControllerPostFight::ProcessOnlineFight(const UPG2ControllerOnlineFight& OnlineFight)
{
	ControllerCareer->UpdateCareerProgress();
	if (IsWin(SummaryData.FightResult))
		GiveReward(FString::Printf(TEXT("Coins %d"), OnlineFight.GetFightBaseCoins()), TEXT("OnlineFight"));
	GiveFightPay(TEXT("OnlineFight"));
	const FOnlineFightRankingRecord Record = OnlineFight.GetRankingRecord();
	if (Record.RegionalPosition < Record.LastRegionalPosition)
		UPG2ControllerLiveOps::Report(GameInstance.Get(), ELiveOpsTaskKind::RankUpInRegional,
			Record.LastRegionalPosition - Record.RegionalPosition);
	UPG2ControllerLiveOps* LiveOps = GameInstance->GetControllerLiveOps();
	constexpr ELiveOpsTaskKind PlaceTask = ELiveOpsTaskKind::AchieveXPlaceInRegional;
	if (LiveOps && Record.RegionalPosition > 0 && Record.RegionalPosition <= LiveOps->GetTaskParamInt(PlaceTask))
		LiveOps->ReportTaskEvent(PlaceTask);
}

void UPG2ControllerPostFight::ProcessBoxingNight(const UPG2ControllerBoxingNight& BoxingNight)
{
	const int32 Night = BoxingNight.GetCurrentNightIndex();
	const bool bFirstBelt = !BoxingNight.HasProfileEntry(Night);
	SummaryData.StageLevel = BoxingNight.GetCurrentFightIndex();
	ControllerCareer->UpdateCareerProgress();
	GiveReward(FString::Printf(TEXT("Coins %d"), BoxingNight.GetBaseCoinsReward(Night, SummaryData.FightResult)),
		TEXT("BoxingNightFight"));
	if (bFirstBelt && BoxingNight.IsNightJustCompleted())
		SummaryData.RewardItemText = BoxingNight.GetNight(Night)->BaseRewards[0];
	GiveFightPay(TEXT("BoxingNightFight"));
}

void UPG2ControllerPostFight::ProcessLiveOpsFight(UPG2ControllerLiveOps& LiveOps)
{
	ControllerCareer->UpdateCareerProgress();
	if (IsWin(SummaryData.FightResult) && !LiveOps.GetEvent().bMainRewardClaimed)
	{
		SummaryData.RewardItemText = LiveOps.GetEvent().MainReward;
		LiveOps.OnLiveOpsFightWon();
	}
	GiveFightPay(TEXT("LiveOpsFight"));
}

void UPG2ControllerPostFight::ProcessRoadToGloryFight(UPG2ControllerRoadToGlory& Road)
{
	SummaryData.StageLevel = Road.GetCurrentFightDifficulty();
	ControllerCareer->UpdateCareerProgress();
	if (IsWonInRing(SummaryData.FightResult))
	{
		SummaryData.RewardItemText = ControllerCareer->GetCurrentStageTier().BaseRewards[0];
		const int32 PointsBefore = Road.GetCurrentPoints();
		Road.GrantFightReward();
		Road.OnFightWon();
		SummaryData.RoadPoints = Road.GetCurrentPoints() - PointsBefore;
	}
	GiveFightPay(TEXT("RoadToGloryFight"));
}

void UPG2ControllerPostFight::TellEvents()
{
	constexpr float Percent = 100.0f;
	if (SummaryData.bIsMinigame || SummaryData.EventType == ECareerEventType::CareerEventType_Tutorial)
		return;
	if (UPG2ControllerLiveOps* LiveOps = GameInstance->GetControllerLiveOps())
		LiveOps->EvaluateFightTasks();
	UPG2ControllerWinStreak* Streak = GameInstance->GetControllerWinStreak();
	if (!Streak)
		return;
	Streak->OnFightResult(SummaryData.FightResult, SummaryData.EventType);
	if (!Streak->DoesAffectRewards() || !IsWin(SummaryData.FightResult))
		return;
	const int32 Bonus = FMath::TruncToInt(SummaryData.CoinsOfFight * Streak->GetProgressPercent() / Percent);
	GiveCoins(Bonus, TEXT("WinStreakBonus"));
	SummaryData.CoinsOfFight += Bonus;
	SummaryData.WinStreakCoins = Bonus;
}

const TCHAR* UPG2ControllerPostFight::GetEventMenu() const
{
	const TCHAR* Menu = nullptr;
	if (SummaryData.EventType == ECareerEventType::CareerEventType_Tournament)
		return TEXT("tournaments");
	if (SummaryData.EventType == ECareerEventType::CareerEventType_BoxingNight)
		Menu = TEXT("boxingNight");
	else if (SummaryData.EventType == ECareerEventType::CareerEventType_RoadToGlory)
		Menu = TEXT("roadToGlory");
	else if (SummaryData.EventType == ECareerEventType::CareerEventType_OnlineFight)
		Menu = TEXT("onlineFight");
	else if (SummaryData.EventType == ECareerEventType::CareerEventType_FriendsPVP)
		Menu = TEXT("friends");
	else if (SummaryData.EventType != ECareerEventType::CareerEventType_LiveOps)
		return nullptr;
	return Menu && UPG2HUDNavigation::HasPanelClass(Menu) ? Menu : TEXT("mainHub");
}

bool UPG2ControllerPostFight::ContinueBoxingNight() const
{
	UPG2ControllerBoxingNight* BoxingNight = GameInstance->GetControllerBoxingNight();
	if (SummaryData.EventType != ECareerEventType::CareerEventType_BoxingNight || !BoxingNight
		|| BoxingNight->IsNightJustCompleted())
		return false;
	BoxingNight->StartNight(BoxingNight->GetCurrentNightIndex());
	return true;
}

void UPG2ControllerPostFight::ShowEventNews() const
{
	if (SummaryData.EventType == ECareerEventType::CareerEventType_Tournament)
		return UPG2PopupTournamentsPostFight::Open(*GameInstance->GetMenuHUD());
	if (SummaryData.EventType == ECareerEventType::CareerEventType_BoxingNight)
		UPG2PanelBoxingNight::ShowOffer(GameInstance->GetMenuHUD(), true);
	GameInstance->GetControllerLiveOpsWidgets()->ShowAfterFight();
}
