#include "Debug/PG2CheatManager.h"

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Core/Log.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Events/PG2ControllerLiveOps.h"
#include "Events/PG2ControllerRoadToGlory.h"
#include "Events/PG2ControllerStarChampionship.h"
#include "Events/PG2TournamentService.h"
#include "EventScreens/PG2PopupStarChampionshipQualifiedWidget.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "Server/PG2ControllerServer.h"
#include "Shared/ServerTime.h"

DEFINE_LOG_CATEGORY_STATIC(LogEventCommands, Display, All);

namespace
{
void Say(UPG2GameInstance& Game, const FString& Message)
{
	PG_LOG(LogEventCommands, Display, TEXT("%s"), *Message);
	Game.PrintMessage(Message);
}
}

void UPG2CheatManager::PG2UnlockChapter(int32 Chapter)
{
	if (!GetGame().GetControllerCareer())
		return;
	UPG2NewCareer* Career = GetGame().GetControllerCareer()->GetNewCareerManager();
	for (int32 Won = 0; Won < FMath::Min(Chapter, Career->GetChapterCount()); ++Won)
	{
		for (int32 Stage = 0; Stage < Career->GetStageCount(Won, false); ++Stage)
		{
			for (int32 Tier = 0; Career->FindTier(Won, Stage, Tier); ++Tier)
				Career->SetTierProgress(Won, Stage, Tier, Career->GetTierFightCount(Won, Stage, Tier));
		}
	}
	GetGame().GetPlayerProfile()->Save();
}

void UPG2CheatManager::PG2StarWon()
{
	UPG2ControllerCareer* Controller = GetGame().GetControllerCareer();
	if (!Controller)
		return;
	UPG2NewCareer* Career = Controller->GetNewCareerManager();
	const int32 Chapter = FMath::Max(Controller->GetCurrentChapterIndex(), 0);
	for (int32 Stage = 0; Stage < Career->GetStageCount(Chapter, true); ++Stage)
	{
		for (int32 Tier = 0; Career->FindTier(Chapter, Stage, Tier); ++Tier)
		{
			const int32 Won = Career->GetStageTierProgress(Chapter, Stage, Tier);
			if (Won >= Career->GetTierFightCount(Chapter, Stage, Tier))
				continue;
			Career->SetTierProgress(Chapter, Stage, Tier, Won + 1);
			Controller->ResetStarCaches();
			GetGame().GetPlayerProfile()->Save();
			return;
		}
	}
}

void UPG2CheatManager::ProfileSetProgress(const FString& Param)
{
	if (UPG2ControllerProfileInfo* ProfileInfo = GetGame().GetControllerProfileInfo())
		ProfileInfo->SetFightRecordFromText(Param);
}

void UPG2CheatManager::DebugSetProfileTutorial(bool bInstate)
{
	GetGame().GetPlayerProfile()->SetServerValue(EPlayerStep::ProfileSeen, bInstate);
}

void UPG2CheatManager::ShowBNUnlockedPopup()
{
	if (UPG2ControllerBoxingNight* BoxingNight = GetGame().GetControllerBoxingNight())
		BoxingNight->ShowUnlockedPopup();
}

void UPG2CheatManager::DebugResetBoxingPass()
{
	GetGame().GetPlayerProfile()->ResetBoxingPass();
	GetGame().GetPlayerProfile()->Save();
}

void UPG2CheatManager::DebugAddRTGPoints(int32 InPoints)
{
	if (UPG2ControllerRoadToGlory* RoadToGlory = GetGame().GetControllerRoadToGlory())
	{
		RoadToGlory->AddPoints(InPoints);
		// The screen may be open.
		RoadToGlory->OnRewardClaimed.Broadcast();
	}
}

void UPG2CheatManager::LiveOpsSetEndTime(int32 TimeInSeconds)
{
	if (UPG2ControllerLiveOps* LiveOps = GetGame().GetControllerLiveOps())
		LiveOps->DebugSetEndTime(TimeInSeconds);
}

void UPG2CheatManager::LiveOpsTaskAddEvent(int32 TaskIndex)
{
	if (UPG2ControllerLiveOps* LiveOps = GetGame().GetControllerLiveOps())
		LiveOps->AddTaskProgress(TaskIndex, 1);
}

void UPG2CheatManager::LiveOpsCompleteTask(int32 TaskIndex)
{
	if (UPG2ControllerLiveOps* LiveOps = GetGame().GetControllerLiveOps())
		LiveOps->DebugCompleteTask(TaskIndex);
}

void UPG2CheatManager::LiveOpsCompleteAllTasks()
{
	if (UPG2ControllerLiveOps* LiveOps = GetGame().GetControllerLiveOps())
		LiveOps->DebugCompleteAllTasks();
}

void UPG2CheatManager::LiveOpsReset()
{
	if (UPG2ControllerLiveOps* LiveOps = GetGame().GetControllerLiveOps())
		LiveOps->ResetEvent();
}

UPG2ControllerStarChampionship* UPG2CheatManager::FindCurrentStarChampionship() const
{
	for (UPG2ControllerStarChampionship* Championship : {GetGame().GetControllerStarChampionshipHeavyWeightClass(),
			 GetGame().GetControllerStarChampionshipBoxerClass()})
	{
		if (Championship && Championship->HasJoined())
			return Championship;
	}
	return GetGame().GetControllerStarChampionshipOpenClass();
}

void UPG2CheatManager::JoinStarChampionship(bool bForce)
{
	UPG2ControllerStarChampionship* Championship = FindCurrentStarChampionship();
	const FPG2Tournament* Tournament = Championship ? Championship->GetActiveTournament() : nullptr;
	if (Tournament)
		Championship->Join(Tournament->Id, bForce);
}

void UPG2CheatManager::SCActiveTournament()
{
	const UPG2ControllerStarChampionship* Championship = FindCurrentStarChampionship();
	const FPG2Tournament* Tournament = Championship ? Championship->GetActiveTournament() : nullptr;
	Say(GetGame(),
		Tournament ? FString::Printf(
			TEXT("%d %s: %lld to %lld"), Tournament->Id, *Tournament->Name, Tournament->StartTime, Tournament->EndTime)
				   : FString(TEXT("No championship is running")));
}

void UPG2CheatManager::SCGetScore()
{
	if (const UPG2ControllerStarChampionship* Championship = FindCurrentStarChampionship())
		SCDecodeScore(Championship->GetState().GetPackedScore());
}

void UPG2CheatManager::SCDecodeScore(int32 Score)
{
	const FStarChampionshipScore Decoded = FStarChampionshipScore::Decode(Score);
	Say(GetGame(),
		FString::Printf(TEXT("%d: %d points, statistics %d, %d fights, day %d, %s"), Score, Decoded.Points,
			Decoded.StatsSum, Decoded.Fights, Decoded.Day, Decoded.bActive ? TEXT("active") : TEXT("out")));
}

void UPG2CheatManager::SCRefreshPlayerDayData()
{
	if (UPG2ControllerStarChampionship* Championship = FindCurrentStarChampionship())
		Championship->StartRoundProcessing();
}

void UPG2CheatManager::SCLoad()
{
	if (UPG2ControllerStarChampionship* Championship = FindCurrentStarChampionship())
		Championship->LoadState();
}

void UPG2CheatManager::SCSave()
{
	if (UPG2ControllerStarChampionship* Championship = FindCurrentStarChampionship())
		Championship->BuildStateJson(false);
}

void UPG2CheatManager::SCListFights()
{
	const UPG2ControllerStarChampionship* Championship = FindCurrentStarChampionship();
	if (!Championship)
		return;
	static constexpr const TCHAR* Results[] = {TEXT("lost"), TEXT("won"), TEXT("drawn")};
	for (const FPG2StarChampionshipFightResult& Fight : Championship->GetState().TotalFightResults)
		Say(GetGame(), FString::Printf(TEXT("%d: %s"), Fight.OpponentId, Results[FMath::Clamp(Fight.Result, 0, 2)]));
}

void UPG2CheatManager::SCListProfileData()
{
	for (int32 Index = 0; Index < 3; ++Index)
		PG_LOG(LogEventCommands, Display, TEXT("%s"), *GetGame().GetPlayerProfile()->GetChampionshipText(Index));
}

void UPG2CheatManager::SCPlayerTournaments()
{
	IPG2TournamentService* Server = IPG2TournamentService::Get();
	if (!Server)
		return;
	const auto Show = [Weak = TWeakObjectPtr<UPG2CheatManager>(this)](bool, const TArray<FPG2Tournament>& Tournaments)
	{
		for (const FPG2Tournament& Tournament : Tournaments)
		{
			if (Weak.IsValid())
				Say(Weak->GetGame(), FString::Printf(TEXT("%d %s"), Tournament.Id, *Tournament.Name));
		}
	};
	Server->ListPlayerTournaments(TEXT("SCPlayerTournaments"), Show);
}

void UPG2CheatManager::SCAddScore(int32 Amount)
{
	const UPG2ControllerStarChampionship* Championship = FindCurrentStarChampionship();
	const FPG2Tournament* Tournament = Championship ? Championship->GetActiveTournament() : nullptr;
	if (Tournament && IPG2TournamentService::Get())
		IPG2TournamentService::Get()->AddScore(Tournament->BoardId, Amount);
}

void UPG2CheatManager::SCSendMessage(int32 TargetAccountId, int32 DayNumber, int32 FightResult)
{
	const UPG2ControllerStarChampionship* Championship = FindCurrentStarChampionship();
	if (Championship && IPG2TournamentService::Get())
		IPG2TournamentService::Get()->SendStarChampionshipMessage(
			{.Class = static_cast<int32>(Championship->GetChampionshipClass()),
				.SenderId = GetGame().GetControllerServer()->GetAccountId(),
				.ReceiverId = TargetAccountId,
				.Day = DayNumber,
				.Result = FightResult,
				.Time = ServerTime::GetNow()});
}

void UPG2CheatManager::ShowQualifiedPopup(int32 Round, int32 Place) const
{
	if (APG2HUD* HUD = GetGame().GetMenuHUD())
		UPG2PopupStarChampionshipQualifiedWidget::Open(*HUD, Round, Place, {TEXT("Coins 1000"), TEXT("Diamonds 20")});
}

void UPG2CheatManager::SCTestQualifiedPopup()
{
	ShowQualifiedPopup(1, 1);
}

void UPG2CheatManager::SCTestTournamentEndPopup(int32 Place)
{
	ShowQualifiedPopup(0, Place);
}
