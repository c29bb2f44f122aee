#include "PostFight/PG2ControllerPostFight.h"

#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Economy/PG2ControllerDailyTasks.h"
#include "Events/PG2ControllerLiveOps.h"
#include "Events/PG2ControllerStarChampionship.h"
#include "Events/PG2ControllerStarChampionshipMaster.h"
#include "Events/PG2ControllerWinStreak.h"
#include "EventScreens/PG2PanelStarChampionship.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fighter/PG2FighterProfile.h"
#include "FightTuning/PG2ControllerGameDifficulty.h"
#include "Game/PG2GameInstance.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2GhostManager.h"
#include "Game/PG2HUDNavigation.h"
#include "Game/PG2MenuManager.h"
#include "Marketing/PG2ControllerAds.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupRateUs.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "Profile/PG2PlayerProfile.h"
#include "Store/ItemTrial.h"

void UPG2ControllerPostFight::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	ControllerCareer = InGameInstance->GetControllerCareer();
}

UPG2PlayerProfile& UPG2ControllerPostFight::GetProfile() const
{
	return *GameInstance->GetPlayerProfile();
}

FFightStatistic UPG2ControllerPostFight::GetFightTotal() const
{
	const UPG2CurrentFightController* Fight = GameInstance->GetFightController();
	return Fight ? Fight->GetFightStatisticTotal() : FFightStatistic();
}

/** 1 when no video can multiply the coins of this fight. */
static int32 GetVideoMultiplier(const FAdsConfigPostFight& Config, EFightResult Result, int32 FightCount)
{
	constexpr int32 Most = 4;
	const bool bDue = Config.ShowAdEachFight || FightCount % FMath::Max<int32>(Config.NumberofFightsToShowAd, 1) == 0;
	const bool bOffered = Config.PostFightAdsEnabled && bDue && (IsWin(Result) || !Config.ShowAdAfterWin);
	return bOffered ? FMath::Clamp<int32>(Config.AdditionalRewardMultiplyer, 1, Most) : 1;
}

void UPG2ControllerPostFight::ResetSummary()
{
	SummaryData = {};
	SummaryData.FightResult = ControllerCareer->GetLastFightResult();
	SummaryData.EventType = ControllerCareer->GetCurrentStageTier().EventType;
	SummaryData.Chapter = ControllerCareer->GetCurrentChapterIndex();
	SummaryData.Stage = ControllerCareer->GetCurrentStageIndex();
	SummaryData.Tier = ControllerCareer->GetCurrentTierIndex();
	const int32 Wins = ControllerCareer->GetNewCareerManager()->GetStageTierProgress(
		SummaryData.Chapter, SummaryData.Stage, SummaryData.Tier);
	const int32 FightCount = ControllerCareer->GetCurrentStageTier().GetFightCount();
	const auto CountFightsBefore = FFightMode::Of(SummaryData.EventType).CountFightsBefore;
	SummaryData.StageLevel =
		CountFightsBefore ? CountFightsBefore(*GameInstance) : FMath::Clamp(Wins, 0, FMath::Max(FightCount - 1, 0));
	Stake = ControllerCareer->GetStake();
}

bool UPG2ControllerPostFight::CountsAsFight() const
{
	return !SummaryData.bIsMinigame && !FFightMode::Of(SummaryData.EventType).bLesson;
}

void UPG2ControllerPostFight::EndFight()
{
	// Who plays by himself fights for nothing.
	if (ControllerCareer->CloseFight() && !GameInstance->IsOfflineMode())
		Settle();
}

void UPG2ControllerPostFight::Settle()
{
	const FFightMode& Mode = FFightMode::Chosen(*GameInstance);
	ResetSummary();
	JudgeExercise();
	ControllerCareer->UpdateCareerProgress();
	if (ControllerCareer->GetNewCareerManager()->IsRegularStageFight())
		PayCareerFight();
	else
		Mode.Pay(*this);
	BuildStatistics();
	if (!Mode.bShowsResult)
	{
		GrantPostFightRewards();
		GrantSubscriptionBonus();
	}
	SummaryData.CoinMultiplier = GetVideoMultiplier(GameInstance->GetControllerAds()->GetPostFightConfig(),
		SummaryData.FightResult, GetProfile().GetFightStatsData().GetInt(TEXT("FN")));

	TellOthers(false);
	CountFight();
	// How many he has won in a row counts with this one.
	TellRating();
	if (!Mode.bShowsResult)
		ReportFight();
	TakeBackLoans();
	UPG2PopupRateUs::RequestAfterFight(GetProfile());
	GetProfile().Save();
	GameInstance->GetControllerServer()->GetGhostManager()->UpdateGhostParams();
}

void UPG2ControllerPostFight::GiveUpFight()
{
	// After the last bell there is nothing left to give up.
	if (!ControllerCareer->CloseFight() || GameInstance->IsOfflineMode())
		return;
	ControllerCareer->SetLastFightResult(EFightResult::EFR_Lose);
	ResetSummary();
	ControllerCareer->UpdateCareerProgress();
	TellOthers(true);
	TellRating();
	FFightMode::Chosen(*GameInstance).OnGivenUp(*GameInstance);
	TakeBackLoans();
	GetProfile().Save();
}

void UPG2ControllerPostFight::TakeBackLoans() const
{
	UPG2FighterProfile* Fighter = GetProfile().GetCurrentFighter();
	if (!Fighter)
		return;
	Fighter->SetStatMultiplier(1.0f);
	if (CountsAsFight())
		ItemTrial::CountFight(*Fighter);
}

// --- Who is told

void UPG2ControllerPostFight::TellOthers(bool bGivenUp)
{
	if (CountsAsFight())
	{
		TellRecord();
		TellTasks(bGivenUp);
		TellStreak(bGivenUp);
	}
	TellDifficulty();
}

void UPG2ControllerPostFight::TellRecord() const
{
	static const TMap<EFightResult, EFightOutput> Outputs = {
		{EFightResult::EFR_Lose, EFightOutput::EFO_Lost},
		{EFightResult::EFR_LoseByKD, EFightOutput::EFO_LostByKO},
		{EFightResult::EFR_Draw, EFightOutput::EFO_Draw},
		{EFightResult::EFR_Win, EFightOutput::EFO_Won},
		{EFightResult::EFR_WinBySurrender, EFightOutput::EFO_Won},
		{EFightResult::EFR_WinByKD, EFightOutput::EFO_WonByKO},
	};
	UPG2FighterProfile* Fighter = GetProfile().GetCurrentFighter();
	const EFightOutput* Output = Outputs.Find(SummaryData.FightResult);
	if (Fighter && Output)
		Fighter->BasicInfo.Record.RecordResult(*Output);
	if (UPG2ControllerProfileInfo* ProfileInfo = GameInstance->GetControllerProfileInfo())
		ProfileInfo->AddLastFightResult(SummaryData.FightResult);
}

void UPG2ControllerPostFight::TellTasks(bool bGivenUp) const
{
	UPG2ControllerDailyTasks* Tasks = GameInstance->GetControllerDailyTasks();
	if (Tasks && !bGivenUp)
	{
		Tasks->ReportFight(SummaryData.EventType, SummaryData.FightResult);
		// Nobody punches any more.
		Tasks->SetDirty(false);
	}
	if (UPG2ControllerLiveOps* LiveOps = GameInstance->GetControllerLiveOps())
		LiveOps->EvaluateFightTasks();
}

void UPG2ControllerPostFight::TellStreak(bool bGivenUp)
{
	UPG2ControllerWinStreak* Streak = GameInstance->GetControllerWinStreak();
	if (!Streak)
		return;
	if (bGivenUp)
		return Streak->ResetStreak();
	SummaryData.bStreakLost = Streak->OnFightResult(SummaryData.FightResult, SummaryData.EventType);
	PayStreakBonus();
}

void UPG2ControllerPostFight::TellDifficulty() const
{
	if (UPG2ControllerGameDifficulty* Difficulty = GameInstance->GetControllerGameDifficulty())
		Difficulty->ComputePlayerSkillScore(Difficulty->GetFightKind());
}

void UPG2ControllerPostFight::TellRating() const
{
	FFightMode::Chosen(*GameInstance).Rate(*GameInstance, SummaryData.FightResult);
}

// --- The way back

void UPG2ControllerPostFight::OnPostFightNext()
{
	const APG2HUD* HUD = GameInstance->GetMenuHUD();
	if (!HUD || !HUD->GetNavigation())
		return;
	if (SummaryData.bIsMinigame)
		GameInstance->GetMenuManager()->PanelToShow = nullptr;
	OpenNextMenu();
	if (!FFightMode::Of(SummaryData.EventType).bShowsResult)
		OfferLostStreak();
}

void UPG2ControllerPostFight::OfferLostStreak()
{
	if (std::exchange(SummaryData.bStreakLost, false))
		GameInstance->GetControllerWinStreak()->ShowWinStreakPopup();
}

void UPG2ControllerPostFight::OpenNextMenu() const
{
	const FFightMode& Mode = FFightMode::Of(SummaryData.EventType);
	// What the player gets or does in the menus has nothing to do with it any more.
	ControllerCareer->ClearEventOverride();
	if (Mode.Return(*GameInstance, true) || ShowChampionshipRewards(GetNextMenu()))
		return;
	GameInstance->GetMenuHUD()->GetNavigation()->OpenPanel(GetNextMenu());
	Mode.ShowNews(*GameInstance, true);
}

bool UPG2ControllerPostFight::ShowChampionshipRewards(const TCHAR* NextMenu) const
{
	const UPG2ControllerStarChampionshipMaster* Master = GameInstance->GetControllerStarChampionshipMaster();
	const UPG2HUDNavigation& Navigation = *GameInstance->GetMenuHUD()->GetNavigation();
	UPG2PanelStarChampionship* Panel = Navigation.FindPanel<UPG2PanelStarChampionship>();
	UPG2MenuPanel* NextPanel = Navigation.FindPanelByMenuName(NextMenu);
	const bool bCareerMenu = FString(NextMenu) == TEXT("careerMap") || FString(NextMenu) == TEXT("careerEvents");
	if (!bCareerMenu || !NextPanel || !Panel || !Master || !Master->IsEnabled()
		|| !Master->GetStarChampionship(EStarChampionshipClass::ESCC_OPEN_CLASS)->HasRewardsToClaim())
		return false;
	Panel->OpenOnTheWayTo(NextPanel);
	return true;
}

const TCHAR* UPG2ControllerPostFight::GetNextMenu() const
{
	const FFightMode& Mode = FFightMode::Of(SummaryData.EventType);
	if (Mode.MenuAfterwards || Mode.Menu)
		return Mode.MenuAfterwards ? Mode.MenuAfterwards : Mode.Menu;
	if (const TCHAR* const CareerMenu = ControllerCareer->GetMenuAfterFight())
		return CareerMenu;
	// Who only came to spar didn't choose the fight anywhere.
	return SummaryData.EventType == ECareerEventType::CareerEventType_Max ? TEXT("mainHub") : TEXT("careerMap");
}
