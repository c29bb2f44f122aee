#include "SparringMatch.h"

#include "Boxer/PG2BoxerFight.h"
#include "Career/OpponentFighter.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Core/Clock.h"
#include "Core/Files/Paths.h"
#include "Core/Json/JsonObject.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fight/PG2GameStateFight.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Object/AssetFiles.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Training/PG2FightHints.h"
#include "WaysToBox.h"
#include "World/Engine.h"
#include "World/Ticker.h"
#include "World/World.h"

#include <filesystem>
#include <unistd.h>

FSparringHall::FSparringHall()
{
	Saved = FString::Printf(TEXT("%s/Sparring.%d"), *FString(std::filesystem::temp_directory_path().c_str()), getpid());
	FPaths::SetProjectSavedDir(Saved);
	// What the build made lies beside the tools.
	std::error_code Error;
	const std::filesystem::path Program = std::filesystem::read_symlink("/proc/self/exe", Error);
	FAssetFiles::Mount((Program.parent_path() / "../../Content").c_str());
	FAssetFiles::Mount(FPaths::ProjectContentDir());
	FClock::Stop(FDateTime(2026, 1, 5, 12));
	UEngine* Engine = NewObject<UEngine>();
	Engine->GameInstanceClass = UPG2GameInstance::StaticClass();
	Engine->Start(TEXT("Poses"));
	Game = Cast<UPG2GameInstance>(Engine->GameInstance);
	Game->GetControllerOnlineSettings()->downloadOnlineSettings();
	for (int32 Frame = 0; Frame < 3; ++Frame)
		FTicker::GetCoreTicker().Tick(0.1f);
	Game->InitControllers();
}

FSparringHall::~FSparringHall()
{
	GEngine->Shutdown();
	std::error_code Error;
	std::filesystem::remove_all(Saved.ToUtf8(), Error);
}

int32 FSparringHall::GetStageCount(int32 Chapter) const
{
	const UPG2ControllerCareer* Career = Game->GetControllerCareer();
	return Chapter < Career->GetChapterCount() ? Career->GetStageCount(Chapter, true) : 0;
}

void FSparringHall::TeachStyle(const FString& Style)
{
	const TSharedPtr<FJsonObject> Minds =
		Game->GetControllerOnlineSettings()->GetStore().GetSection(TEXT("GameplayAIProfilesConfig_New"));
	TArray<FString> Keys;
	for (const auto& [Key, Value] : Minds->Values)
		if (Key.EndsWith(TEXT("_Styles")))
			Keys.Add(Key);
	for (const FString& Key : Keys)
		Minds->SetStringField(Key, Style);
}

const FEventOpponent* FSparringHall::FindOpponent(int32 Chapter, int32 Stage, int32 Tier, int32 Opponent) const
{
	const TArray<FEventOpponent>& All = Game->GetControllerCareer()->GetStageData(Chapter, Stage, Tier).Opponents;
	return All.IsValidIndex(Opponent) ? &All[Opponent] : nullptr;
}

void FSparringHall::WinStagesBefore(int32 Chapter, int32 Stage)
{
	UPG2NewCareer& Table = *Game->GetControllerCareer()->GetNewCareerManager();
	for (int32 Each = 0; Each <= Chapter; ++Each)
	{
		const int32 Last = Each < Chapter ? GetStageCount(Each) : Stage;
		for (int32 Won = 0; Won < Last; ++Won)
		{
			for (int32 Tier = 0; Tier < 3; ++Tier)
				Table.SetTierProgress(Each, Won, Tier, Table.GetTierFightCount(Each, Won, Tier));
		}
	}
}

void FSparringHall::InviteOpponent(int32 Chapter, int32 Stage, int32 Tier, int32 Opponent)
{
	UPG2ControllerCareer* Career = Game->GetControllerCareer();
	Career->SetCurrentStage(Chapter, Stage);
	Career->SetCurrentTierIndex(Tier);
	// The career lets the opponents come one after the other: the one who is wanted takes the place of all.
	TArray<FEventOpponent>& All = const_cast<FCareerEventSettings&>(Career->GetCurrentStageTier()).Opponents;
	const FEventOpponent Chosen = All[Opponent];
	for (FEventOpponent& Each : All)
		Each = Chosen;
	SetUpOpponentFighter(
		*Game->GetOpponentProfile()->GetCurrentFighter(), Chosen, *Game->GetControllerOnlineSettings());
}

void FSparringHall::Tick(float Seconds)
{
	for (float Time = 0.0f; Time < Seconds; Time += Step)
	{
		FClock::Advance(FTimespan::FromSeconds(Step));
		GEngine->Tick(Step);
	}
}

FSparringResult FSparringHall::Box(
	int32 Chapter, int32 Stage, int32 Tier, int32 Opponent, const FWayToBox& Way, int32 Seed)
{
	constexpr int32 Rounds = 3;
	constexpr int32 RoundLength = 60;
	const TArray<FEventOpponent> Everybody = Game->GetControllerCareer()->GetStageData(Chapter, Stage, Tier).Opponents;
	// By then the career has taught him to dodge and to parry.
	WinStagesBefore(Chapter, Stage);
	InviteOpponent(Chapter, Stage, Tier, Opponent);
	UPG2FighterProfile* Fighter = Game->GetPlayerProfile()->GetCurrentFighter();
	for (int32 Stat = 0; Stat < Stats.Num(); ++Stat)
		Fighter->SetStat(static_cast<EFighterStat>(Stat), Stats[Stat]);

	Game->GetFightController()->OpenLevelFight(
		TEXT("/Game/Maps/Level04_Low/Level04GymLow__p"), EFightMode::EFM_Career, Rounds, RoundLength, false);
	Tick(2.5f);
	APG2GameStateFight* Fight = GetGameStateFight(GEngine->GetWorld());
	// Nobody is here to read what the trainer explains.
	for (AActor* Actor : GEngine->GetWorld()->GetActors())
	{
		if (Cast<APG2FightHints>(Actor))
			Actor->Destroy();
	}
	FMath::RandInit(Seed);
	Fight->ChangeFightState(EFightState::FS_Greeting);
	const TUniquePtr<FPlayer> Player = Way.Make();
	FSparringResult Result;
	while (Fight->FightState != EFightState::FS_Summary)
	{
		if (Fight->FightState == EFightState::FS_Break)
			Fight->ChangeFightState(Fight->RoundIndex >= Rounds ? EFightState::FS_Summary : EFightState::FS_Greeting);
		if (Fight->IsRoundInProgress())
		{
			Player->Tick(*Fight->GetBoxerPlayer(), Step);
			Result.Style.Look(*Fight->GetBoxerOpponent(), Fight->RoundIndex, Step);
		}
		Tick(Step * 0.5f);
	}
	const_cast<FCareerEventSettings&>(Game->GetControllerCareer()->GetStageData(Chapter, Stage, Tier)).Opponents =
		Everybody;
	Judge(Result);
	return Result;
}

void FSparringHall::Judge(FSparringResult& Result) const
{
	const UPG2CurrentFightController& Ring = *Game->GetFightController();
	const EFightResult Outcome = Game->GetControllerCareer()->GetLastFightResult();
	Result.Won = IsWin(Outcome) ? 1.0f : Outcome == EFightResult::EFR_Draw ? 0.5f : 0.0f;
	Result.bKnockedOut = Outcome == EFightResult::EFR_WinByKD;
	Result.bWasKnockedOut = Outcome == EFightResult::EFR_LoseByKD;
	float Seconds = 0.0f;
	for (int32 Round = 0; Round < Ring.PlayerRoundStatistics.Num(); ++Round)
	{
		const FFightStatistic& Own = Ring.PlayerRoundStatistics[Round];
		const FFightStatistic& Other = Ring.OpponentRoundStatistics[Round];
		if (Own.Hpleft == 0 && Other.Hpleft == 0)
			continue;
		Seconds += 60.0f - Own.Timeleft;
		Result.OpponentPunches += Other.ThrowedPunches;
		Result.OpponentHits += Other.PunchLanded;
		Result.OwnPunches += Own.ThrowedPunches;
		Result.OwnHits += Own.PunchLanded;
	}
	const float RoundsFought = FMath::Max(Seconds, 1.0f) / 60.0f;
	for (float* Count : {&Result.OpponentPunches, &Result.OpponentHits, &Result.OwnPunches, &Result.OwnHits})
		*Count /= RoundsFought;
}
