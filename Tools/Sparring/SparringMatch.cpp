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
#include "Options.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/DefaultConfig.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Training/PG2FightHints.h"
#include "WaysToBox.h"
#include "World/Engine.h"
#include "World/Ticker.h"
#include "World/World.h"

#include <filesystem>
#include <unistd.h>

namespace
{
/** The mean of his statistics, gear included, that --career has in the first and in the sixth town. */
constexpr int32 ChapterCount = 5;
constexpr int32 UsualStats[2][ChapterCount][2] = {{{67, 79}, {81, 91}, {95, 107}, {111, 128}, {131, 148}},
	{{153, 164}, {167, 183}, {187, 205}, {211, 229}, {233, 251}}};

FCornerReport Report(const FFightStatistic& Own, const FFightStatistic& Other)
{
	return {static_cast<float>(Own.ThrowedPunches), static_cast<float>(Own.PunchLanded),
		static_cast<float>(Own.PunchLanded - Other.Blocks), static_cast<float>(Own.PerfectDodges + Own.SuccesfulParry),
		static_cast<float>(Own.DealedDamage), static_cast<float>(Own.SucessfulSuperFocuses),
		static_cast<float>(Own.SuccesfulSpecialMoves), static_cast<float>(Own.RoundJuryScore)};
}
}

FSparringHall::FSparringHall(const FSparringOptions& Options)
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
	if (!Options.Tables.empty())
		ReadTables(Options.Tables.c_str());
	Game->InitControllers();
}

/** Sections have several files, so what a file says is added to them. */
void FSparringHall::ReadTables(const FString& Folder)
{
	FPG2OnlineSettingsStore& Store = Game->GetControllerOnlineSettings()->GetStore();
	for (const auto& [Name, Section] : LoadDefaultConfig(Folder))
	{
		const TSharedPtr<FJsonObject> Known = Store.GetSection(Name);
		if (!Known)
		{
			Store.SetSection(Name, Section);
			continue;
		}
		for (const auto& [Key, Value] : Section->Values)
			Known->SetField(Key, Value);
	}
}

void FSparringHall::CleanUp()
{
	std::error_code Error;
	std::filesystem::remove_all(Saved.ToUtf8(), Error);
}

void FSparringHall::SetUp(const FSparringOptions& Options)
{
	Stats = Options.Stats;
	Trained = Options.Trained;
	SpecialMoveLevel = Options.MoveLevel;
	SkillScore = Options.Score;
	if (!Options.Style.empty())
		TeachStyle(Options.Style.c_str());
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

FCareerEventSettings& FSparringHall::OpenStage(const FSparringFight& Place)
{
	UPG2ControllerCareer* Career = Game->GetControllerCareer();
	Career->GetNewCareerManager()->SetSecondTable(Place.bNight);
	return const_cast<FCareerEventSettings&>(Career->GetStageData(Place.Chapter, Place.Stage, Place.Tier));
}

const FEventOpponent* FSparringHall::FindOpponent(const FSparringFight& Place)
{
	const TArray<FEventOpponent>& All = OpenStage(Place).Opponents;
	return All.IsValidIndex(Place.Opponent) ? &All[Place.Opponent] : nullptr;
}

int32 FSparringHall::GetPlayerStats(const FSparringFight& Place) const
{
	if (Stats > 0)
		return Stats;
	const auto& [First, Sixth] = UsualStats[Place.bNight][Place.Chapter];
	return (First + (Sixth - First) * FMath::Min(Place.Stage, 5) / 5) * Trained / 100;
}

int32 FSparringHall::GetMoveLevel(const FSparringFight& Place) const
{
	// Coins are enough for the second level, and it takes four continents until he has the diamonds for the third.
	constexpr int32 Usual[ChapterCount] = {1, 2, 2, 2, 3};
	return SpecialMoveLevel > 0 ? SpecialMoveLevel : Usual[Place.bNight ? ChapterCount - 1 : Place.Chapter];
}

void FSparringHall::WinStagesBefore(const FSparringFight& Place)
{
	UPG2NewCareer& Table = *Game->GetControllerCareer()->GetNewCareerManager();
	for (const bool bNight : {false, true})
	{
		Table.SetSecondTable(bNight);
		const int32 Chapters = bNight == Place.bNight ? Place.Chapter + 1 : bNight ? 0 : ChapterCount;
		for (int32 Chapter = 0; Chapter < Chapters; ++Chapter)
		{
			const bool bLast = bNight == Place.bNight && Chapter == Place.Chapter;
			const int32 Last = bLast ? Place.Stage : Game->GetControllerCareer()->GetStageCount(Chapter, true);
			for (int32 Won = 0; Won < Last; ++Won)
			{
				for (int32 Tier = 0; Tier < 3; ++Tier)
					Table.SetTierProgress(Chapter, Won, Tier, Table.GetTierFightCount(Chapter, Won, Tier));
			}
		}
	}
}

void FSparringHall::InviteOpponent(const FSparringFight& Place)
{
	TArray<FEventOpponent>& All = OpenStage(Place).Opponents;
	UPG2ControllerCareer* Career = Game->GetControllerCareer();
	Career->SetCurrentStage(Place.Chapter, Place.Stage);
	Career->SetCurrentTierIndex(Place.Tier);
	// The career lets the opponents come one after the other: the one who is wanted takes the place of all.
	const FEventOpponent Chosen = All[Place.Opponent];
	for (FEventOpponent& Each : All)
		Each = Chosen;
	SetUpOpponentFighter(
		*Game->GetOpponentProfile()->GetCurrentFighter(), Chosen, *Game->GetControllerOnlineSettings());
}

void FSparringHall::PrepareFighter(const FSparringFight& Place)
{
	UPG2FighterProfile* Fighter = Game->GetPlayerProfile()->GetCurrentFighter();
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
		Fighter->SetStat(static_cast<EFighterStat>(Stat), GetPlayerStats(Place));
	// The first map has them all, and by night he still has the one that he has learnt by day.
	const FSparringFight LastByDay = {ChapterCount - 1};
	OpenStage(Place.bNight ? LastByDay : Place);
	for (const FString& Move : Game->GetControllerCareer()->UnlockCareerSpecialMoves(true))
	{
		if (!Fighter->GetEquippedSpecialMove())
			Fighter->EquipSpecialMove(Move);
		while (Fighter->GetSpecialMoveLevel(Move) < GetMoveLevel(Place))
			Fighter->RaiseSpecialMoveLevel(Move);
	}
	OpenStage(Place);
}

void FSparringHall::ForgetAdaptation()
{
	FKeyedRecord& Adaptation = Game->GetPlayerProfile()->GetGameDifficultyData();
	Adaptation = {};
	for (const TCHAR* Score : {TEXT("CareerScore"), TEXT("CareerLegendaryScore")})
		Adaptation.SetFloat(Score, static_cast<float>(SkillScore));
}

void FSparringHall::Tick(float Seconds)
{
	for (float Time = 0.0f; Time < Seconds; Time += Step)
	{
		FClock::Advance(FTimespan::FromSeconds(Step));
		GEngine->Tick(Step);
	}
}

FSparringResult FSparringHall::Box(const FSparringFight& Place, const FWayToBox& Way, int32 Seed)
{
	const TArray<FEventOpponent> Everybody = OpenStage(Place).Opponents;
	// By then the career has taught him to dodge and to parry.
	WinStagesBefore(Place);
	InviteOpponent(Place);
	PrepareFighter(Place);
	const FSparringResult Result = Fight(Way, Seed);
	OpenStage(Place).Opponents = Everybody;
	return Result;
}

FSparringResult FSparringHall::BoxForReal(const FSparringFight& Place, const FWayToBox& Way, int32 Seed)
{
	UPG2ControllerCareer* Career = Game->GetControllerCareer();
	const TArray<FEventOpponent>& Opponents = OpenStage(Place).Opponents;
	Career->SetCurrentStage(Place.Chapter, Place.Stage);
	Career->SetCurrentTierIndex(Place.Tier);
	FEventOpponent Opponent = Opponents[Career->GetNewCareerManager()->GetCurrentOpponentIndex()];
	Career->PrepareOpponent(Opponent, Career->GetNewCareerManager()->GetCurrentOpponentIndex());
	SetUpOpponentFighter(
		*Game->GetOpponentProfile()->GetCurrentFighter(), Opponent, *Game->GetControllerOnlineSettings());
	Career->OnFightStarting();
	return Fight(Way, Seed);
}

FSparringResult FSparringHall::Fight(const FWayToBox& Way, int32 Seed)
{
	constexpr int32 Rounds = 3;
	constexpr int32 RoundLength = 60;
	// The boxers begin to think before the bell.
	FMath::RandInit(Seed);
	Game->GetFightController()->OpenLevelFight(
		TEXT("/Game/Maps/Level04_Low/Level04GymLow__p"), EFightMode::EFM_Career, Rounds, RoundLength, false);
	Tick(2.5f);
	APG2GameStateFight* Ring = GetGameStateFight(GEngine->GetWorld());
	// Nobody is here to read what the trainer explains.
	for (AActor* Actor : GEngine->GetWorld()->GetActors())
	{
		if (Cast<APG2FightHints>(Actor))
			Actor->Destroy();
	}
	FMath::RandInit(Seed);
	Ring->ChangeFightState(EFightState::FS_Greeting);
	const TUniquePtr<FPlayer> Player = Way.Make();
	Player->bPressesLitButtons = Way.bPressesLitButtons;
	FSparringResult Result;
	while (Ring->FightState != EFightState::FS_Summary)
	{
		if (Ring->FightState == EFightState::FS_Break)
			Ring->ChangeFightState(Ring->RoundIndex >= Rounds ? EFightState::FS_Summary : EFightState::FS_Greeting);
		if (Ring->IsRoundInProgress())
		{
			Player->Tick(*Ring->GetBoxerPlayer(), Step);
			Result.Style.Look(*Ring->GetBoxerOpponent(), Ring->RoundIndex, Step);
		}
		Tick(Step * 0.5f);
	}
	Judge(Result);
	return Result;
}

void FCornerReport::Add(const FCornerReport& Other, float Share)
{
	for (float FCornerReport::*Count :
		{&FCornerReport::Punches, &FCornerReport::Hits, &FCornerReport::CleanHits, &FCornerReport::Saves,
			&FCornerReport::Damage, &FCornerReport::FocusPunches, &FCornerReport::SpecialMoves, &FCornerReport::Points})
		this->*Count += Other.*Count * Share;
}

void FSparringResult::Add(const FSparringResult& Other)
{
	Own.Add(Other.Own);
	Opponent.Add(Other.Opponent);
	Seconds += Other.Seconds;
	Style.Add(Other.Style);
}

void FSparringHall::Judge(FSparringResult& Result) const
{
	const UPG2CurrentFightController& Ring = *Game->GetFightController();
	const EFightResult Outcome = Game->GetControllerCareer()->GetLastFightResult();
	Result.Won = IsWin(Outcome) ? 1.0f : Outcome == EFightResult::EFR_Draw ? 0.5f : 0.0f;
	Result.bKnockedOut = Outcome == EFightResult::EFR_WinByKD;
	Result.bWasKnockedOut = Outcome == EFightResult::EFR_LoseByKD;
	FCornerReport Player, Opponent;
	float Rounds = 0.0f;
	for (int32 Round = 0; Round < Ring.PlayerRoundStatistics.Num(); ++Round)
	{
		const FFightStatistic& Own = Ring.PlayerRoundStatistics[Round];
		const FFightStatistic& Other = Ring.OpponentRoundStatistics[Round];
		if (Own.Hpleft == 0 && Other.Hpleft == 0)
			continue;
		Rounds += 1.0f - static_cast<float>(Own.Timeleft) / 60.0f;
		Player.Add(Report(Own, Other));
		Opponent.Add(Report(Other, Own));
	}
	Result.Seconds = Rounds * 60.0f;
	const float Share = 1.0f / FMath::Max(Rounds, 1.0f / 60.0f);
	Result.Own.Add(Player, Share);
	Result.Opponent.Add(Opponent, Share);
}
