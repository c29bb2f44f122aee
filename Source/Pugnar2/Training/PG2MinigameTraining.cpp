#include "Training/PG2MinigameTraining.h"

#include "Appearance/PG2FighterCreatorStatsManager.h"
#include "Career/PG2ControllerCareer.h"
#include "Controls/PG2ControlFillBar.h"
#include "Economy/PG2ControllerRangeValues.h"
#include "Events/Deeds.h"
#include "Fight/PG2WorldSettings.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2ControllerSound.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2MenuManager.h"
#include "HUD/InterfaceSound.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "MenuHUD/PG2HUD.h"
#include "PostFight/PG2ControllerPostFight.h"
#include "Profile/PG2PlayerProfile.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2LeaderboardMiniGame.h"
#include "ServerData/PG2LeaderboardsManager.h"
#include "Shared/PG2Utils.h"
#include "Training/PG2BoxerMinigame.h"
#include "Training/PG2ControllerMinigames.h"
#include "Training/PG2TrainingMinigameChallenge.h"
#include "TWAudioStatics.h"
#include "World/EngineUtils.h"
#include "World/World.h"

namespace
{
constexpr float FullFocus = 100.0f;
/** Nobody has more of a statistic. */
constexpr float StatLimit = 150.0f;
/** A late bonus would be worth nothing. */
constexpr float LastBonusTime = 4.0f;
constexpr float SecondsAfterEnd = 2.5f;
}

APG2MinigameTraining::APG2MinigameTraining()
{
	PrimaryActorTick.bCanEverTick = true;
}

APG2MinigameTraining* APG2MinigameTraining::Find(const UObject* Context)
{
	UWorld* World = Context ? Context->GetWorld() : nullptr;
	const TActorIterator<APG2MinigameTraining> Minigame(World);
	return World && Minigame ? *Minigame : nullptr;
}

UPG2GameInstance* APG2MinigameTraining::GetPG2GameInstance() const
{
	return GetGameInstance<UPG2GameInstance>();
}

UPG2PlayerProfile* APG2MinigameTraining::GetPlayerProfile() const
{
	return GetPG2GameInstance() ? GetPG2GameInstance()->GetPlayerProfile() : nullptr;
}

void APG2MinigameTraining::PlaySound(ESounds Sound, float Volume) const
{
	if (UPG2ControllerSound* Sounds = GetPG2GameInstance()->GetControllerSound())
		Sounds->PlaySoundAtLocation(Sound, GetActorLocation(), Volume);
}

FString APG2MinigameTraining::GetCareerSettings() const
{
	const UPG2ControllerCareer* Career = GetPG2GameInstance()->GetControllerCareer();
	if (!bPracticeRun || !Career)
		return FString();
	const FCareerEventSettings& Tier = Career->GetCurrentStageTier();
	const int32 Fight = GetCareerFight();
	return Tier.Minigames.IsValidIndex(Fight) ? Tier.Minigames[Fight].Config : FString();
}

int32 APG2MinigameTraining::GetCareerFight() const
{
	const UPG2ControllerCareer& Career = *GetPG2GameInstance()->GetControllerCareer();
	return Career.GetStageTierProgress(
		Career.GetCurrentChapterIndex(), Career.GetCurrentStageIndex(), Career.GetCurrentTierIndex());
}

float APG2MinigameTraining::FCareerSetting::Get(int32 Index, float Otherwise) const
{
	return Values[Index].IsNumeric() ? FCString::Atof(*Values[Index]) : Otherwise;
}

TArray<APG2MinigameTraining::FCareerSetting> APG2MinigameTraining::ReadCareerSettings(const FString& Text)
{
	TArray<FCareerSetting> Settings;
	for (const FString& Entry : PG2Utils::SplitString(Text, TEXT(","), true, true))
	{
		FString Key, Values;
		if (Entry.Split(TEXT(":"), &Key, &Values))
			Settings.Add({Key.TrimStartAndEnd(), PG2Utils::SplitString(Values, TEXT(";"), true, true)});
	}
	return Settings;
}

void APG2MinigameTraining::ApplyCareerTimes(const FString& Text, FMinigameBaseParams& Params)
{
	for (const FCareerSetting& Setting : ReadCareerSettings(Text))
	{
		if (Setting.Values.Num() != 1)
			continue;
		if (Setting.Key == TEXT("t") || Setting.Key == TEXT("time"))
			Params.ExperienceGainDuration = Setting.Get(0);
		else if (Setting.Key == TEXT("dt") || Setting.Key == TEXT("diffgrowtime"))
			Params.DifficultyGrowDuration = Setting.Get(0);
	}
}

// --- A run

void APG2MinigameTraining::Initialize()
{
	Boxer->Minigame = this;
	if (UPG2MenuManager* Menu = GetPG2GameInstance()->GetMenuManager())
	{
		bPracticeRun = Menu->IsMinigameInCareer();
		OnMinigameExited.AddUObject(Menu, &UPG2MenuManager::OnMinigameFinished);
	}
	TrainedFighterProfile = GetPlayerProfile() ? GetPlayerProfile()->GetCurrentFighter() : nullptr;
	if (TrainedFighterProfile)
		ReadFighter();
	if (bPracticeRun)
		CreateChallenge();
	bInitialized = true;
}

void APG2MinigameTraining::CreateChallenge()
{
	const UPG2ControllerCareer* Career = GetPG2GameInstance()->GetControllerCareer();
	if (!Career || !Career->GetCurrentStageTier().Minigames.IsValidIndex(GetCareerFight()))
		return;
	const FCareerMinigameSettings& Exercise = Career->GetCurrentStageTier().Minigames[GetCareerFight()];
	SetChallenge(UPG2TrainingMinigameChallenge::Create(Exercise.Value, Exercise.Rewards));
}

void APG2MinigameTraining::SetChallenge(UPG2TrainingMinigameChallenge* Challenge)
{
	ClearChallenge();
	CurrentMinigameChallenge = Challenge;
	OnChallengeSet.Broadcast();
}

void APG2MinigameTraining::ClearChallenge()
{
	if (std::exchange(CurrentMinigameChallenge, nullptr))
		OnChallengeCleared.Broadcast();
}

void APG2MinigameTraining::ReadFighter()
{
	Boxer->SetProfile(TrainedFighterProfile);
	TrainedFighterProfile->ClearBoosts();

	const EFighterStat Stat = GetTrainedStatistic();
	const FFighterStats& Stats = TrainedFighterProfile->BasicInfo.Stats;
	StatLevelStart = Stats.GetStat(Stat);
	StatExperience = Stats.GetStatProgress(Stat);
	StatExperienceNeeded = Stats.GetStatSpan(Stat);
	StatProgressStart = GetStatProgress();

	// It doesn't count among the bonuses that he may win.
	TotalTime = GetPerk(EBoostEffect::EBE_MinigameStartWithTimeBonus);
	ElapsedTime = -TotalTime;
	for (float Step = GetPerk(EBoostEffect::EBE_MinigameStartWithMultiplier); Step >= 1.0f; Step -= 1.0f)
		AddMultiplier();
}

float APG2MinigameTraining::GetPerk(EBoostEffect Effect) const
{
	const UPG2BoostEffect* Perk = TrainedFighterProfile ? TrainedFighterProfile->FindEquippedPerk(Effect) : nullptr;
	return Perk ? Perk->Value : 0.0f;
}

void APG2MinigameTraining::StartMinigame()
{
	if (!bInitialized || std::exchange(bStarted, true))
		return;
	PlaySound(ESounds::Bell);
	if (bPracticeRun)
	{
		InterfaceSound::Play(TEXT("CUE_ARENA_GYM_4STORY"));
		UPG2ControllerSound::StartHall();
	}
	OnMinigameStartedEvent.Broadcast();
}

void APG2MinigameTraining::SetPatient(bool bNewPatient)
{
	bPatient = bNewPatient;
	// What he did in the lesson is no result.
	Counts = {};
}

void APG2MinigameTraining::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	if (!IsRunning())
		return;
	if (!bPatient)
	{
		TakePlay();
		ElapsedTime += DeltaSeconds;
		TotalTime += DeltaSeconds;
	}
	UpdateSlomo(DeltaSeconds);
	Play(DeltaSeconds);
	if (GetRemainingTime() <= 0.0f)
		OnTimeOver();
}

void APG2MinigameTraining::TakePlay()
{
	if (std::exchange(bPlayTaken, true) || bPracticeRun || !TrainedFighterProfile)
		return;
	TrainedFighterProfile->AddTrainingSlots(GetTrainedStatistic(), -1);
	GetPG2GameInstance()->GetControllerGameEvents()->RegisterEventOccurrence(
		EGameEvent::MinigamePlayed, {{.Name = TEXT("MinigameType"), .StringValue = GetReportName()}});
	GetPlayerProfile()->Save();
}

void APG2MinigameTraining::OnTimeOver()
{
	bTimeOver = true;
	if (IsSlomoActive())
		SetWorldSpeed(1.0f);
	SlomoTimeLeft = 0.0f;
	PlaySound(ESounds::Bell);
	// Whoever closes the game now keeps what he has earned.
	Settle();
	OnTimeOverEvent.Broadcast();
	GetWorldTimerManager().SetTimer(EndTimer, this, &APG2MinigameTraining::EndMinigame, SecondsAfterEnd);
}

void APG2MinigameTraining::EndMinigame()
{
	ExitMinigame();
}

void APG2MinigameTraining::EndShow()
{
	if (IsSlomoActive())
		SetWorldSpeed(1.0f);
	UTWAudioStatics::StopMusic(EVolumeClass::VolumeSFX, 1.0f);
}

void APG2MinigameTraining::GiveUp()
{
	if (std::exchange(bExited, true))
		return;
	EndShow();
	ReportRun();
	UPG2ControllerCareer* Career = GetPG2GameInstance()->GetControllerCareer();
	if (bPracticeRun && Career)
	{
		ReportGivenUp(Career->GetCurrentStageTier(), GetCareerFight());
		Career->SetLastFightResult(EFightResult::EFR_Lose);
	}
	if (UPG2ControllerMinigames* Minigames = GetPG2GameInstance()->GetControllerMinigames())
		Minigames->bReturnsWithoutResult = !bPracticeRun;
	GetPG2GameInstance()->GetMenuManager()->OnMinigameGivenUp();
}

void APG2MinigameTraining::ReportGivenUp(const FCareerEventSettings& Tier, int32 Fight) const
{
	const UPG2ControllerCareer& Career = *GetPG2GameInstance()->GetControllerCareer();
	GetPG2GameInstance()->GetControllerAnalytics()->LogEvent(TEXT("career.giveUp"),
		{.Texts = {{TEXT("fightType"), GetReportName()}, {TEXT("currentStage"), Career.GetCurrentStageId()}},
			.Integers = {{TEXT("score"), Score},
				{TEXT("scoreTarget"), Tier.Minigames.IsValidIndex(Fight) ? Tier.Minigames[Fight].Value : 0},
				{TEXT("fails"), Counts.Misses}, {TEXT("perfectCount"), Counts.PerfectStrikes},
				{TEXT("greatCount"), Counts.GoodStrikes}, {TEXT("barelyCount"), Counts.BarelyStrikes},
				{TEXT("time"), FMath::TruncToInt(TotalTime)}, {TEXT("currentFight"), Fight + 1},
				{TEXT("tileIndex"), Career.GetCurrentTierIndex() + 1}}});
}

void APG2MinigameTraining::ExitMinigame()
{
	if (std::exchange(bExited, true))
		return;
	EndShow();
	Settle();
	OnMinigameExited.Broadcast();
}

void APG2MinigameTraining::Settle()
{
	if (std::exchange(bSettled, true))
		return;
	FMinigameResult Result = MakeResult();
	Counts.Score = Score;
	Counts.Seconds = static_cast<int16>(TotalTime);
	if (UPG2MenuManager* Menu = GetPG2GameInstance()->GetMenuManager())
		Menu->LastMinigameResult = Counts;
	if (bPracticeRun)
		GetPG2GameInstance()->GetControllerPostFight()->EndExercise();
	TrainFighter(Result);
	UPG2ControllerMinigames* Minigames = GetPG2GameInstance()->GetControllerMinigames();
	// The career has a page of its own for it.
	if (Minigames && !bPracticeRun)
		Minigames->SetResult(Result);
	ReportRun();
	if (GetPlayerProfile())
		GetPlayerProfile()->Save();
}

FMinigameResult APG2MinigameTraining::MakeResult() const
{
	FMinigameResult Result;
	Result.Kind = GetMinigameKind();
	Result.Stat = GetTrainedStatistic();
	Result.Score = Score;
	Result.bBestScore = !bPracticeRun && SubmitScore();
	Result.TotalTime = TotalTime;
	Result.TimeBonusSeconds = TimeBonusSeconds;
	Result.ExperienceGained = ExperienceGained;
	constexpr const TCHAR* Talents[] = {TEXT("perk_sila"), TEXT("perk_stamina"), TEXT("perk_speed")};
	const float Talent =
		TrainedFighterProfile ? TrainedFighterProfile->GetTalent(Talents[static_cast<int32>(Result.Stat)]) : 0.0f;
	Result.BonusExperience = FMath::CeilToInt(
		static_cast<float>(ExperienceGained) * (GetPerk(EBoostEffect::EBE_MoreGymXP) + Talent) / 100.0f);
	Result.LevelsEarned = LevelsEarned;
	Result.StatLevelStart = StatLevelStart;
	Result.StatProgressStart = StatProgressStart;
	Result.StatProgress = GetStatProgress();
	return Result;
}

void APG2MinigameTraining::TrainFighter(FMinigameResult& Result) const
{
	const int32 Earned = Result.ExperienceGained + Result.BonusExperience;
	if (!TrainedFighterProfile || bPracticeRun || Score <= 0)
		return;
	FFighterStats& Stats = TrainedFighterProfile->BasicInfo.Stats;
	Stats.AddStatPoints(Result.Stat, Earned);
	// The bonus may have brought another level.
	Result.LevelsEarned = Stats.GetStat(Result.Stat) - Result.StatLevelStart;
	if (!IsFullyTrained())
		Result.StatProgress = static_cast<float>(Stats.GetStatProgress(Result.Stat))
			/ static_cast<float>(FMath::Max<int64>(Stats.GetStatSpan(Result.Stat), 1));
	TrainedFighterProfile->AddTrainedPoints(Earned);
	Deeds::Tell(GetPG2GameInstance(), EDeed::TrainingDone);
	Deeds::Tell(GetPG2GameInstance(), EDeed::TrainingPointsScored, Score);
}

const TCHAR* APG2MinigameTraining::GetReportName() const
{
	constexpr const TCHAR* Names[] = {TEXT("SpeedBag"), TEXT("HeavyBag"), TEXT("JumpingRope")};
	return Names[static_cast<int32>(GetMinigameKind())];
}

void APG2MinigameTraining::ReportRun() const
{
	if (UPG2ControllerAnalytics* Analytics = GetPG2GameInstance()->GetControllerAnalytics())
		Analytics->LogEvent(TEXT("gym.minigameEnd"),
			{.Texts = {{TEXT("MinigameType"), GetReportName()}},
				.Integers = {{TEXT("Time of minigame"), FMath::TruncToInt(TotalTime)},
					{TEXT("Exp of minigame"), ExperienceGained}, {TEXT("Number of failes"), Counts.Misses},
					{TEXT("Number of used focuses"), FocusesUsed}}});
}

const FMinigameRecord& APG2MinigameTraining::GetRecord(const UPG2PlayerProfile& Profile) const
{
	if (GetMinigameKind() == EMinigameType::MT_HeavyBag)
		return Profile.GetHeavyBagRecord();
	return GetMinigameKind() == EMinigameType::MT_JumpingRope ? Profile.GetJumpingRopeRecord()
															  : Profile.GetSpeedBagRecord();
}

/** Whether it is the player's best. */
bool APG2MinigameTraining::SubmitScore() const
{
	UPG2PlayerProfile* Profile = GetPlayerProfile();
	if (!Profile)
		return false;
	const bool bBest = Score > GetRecord(*Profile).Best;
	if (GetMinigameKind() == EMinigameType::MT_HeavyBag)
		Profile->SubmitHeavyBagScore(Score);
	else if (GetMinigameKind() == EMinigameType::MT_JumpingRope)
		Profile->SubmitJumpingRopeScore(Score);
	else
		Profile->SubmitSpeedBagScore(Score);
	SendToLeaderboards();
	return bBest;
}

void APG2MinigameTraining::SendToLeaderboards() const
{
	const UPG2ControllerServer* Server = GetPG2GameInstance()->GetControllerServer();
	const UPG2LeaderboardsManager* Boards = Server ? Server->GetLeaderboardsManager() : nullptr;
	if (!Boards || Score <= 0)
		return;
	UPG2LeaderboardMiniGame* const Own = GetMinigameKind() == EMinigameType::MT_HeavyBag
		? Boards->GetHeavyBagLeaderboard()
		: GetMinigameKind() == EMinigameType::MT_JumpingRope ? Boards->GetJumpingRopeLeaderboard()
															 : Boards->GetSpeedBagLeaderboard();
	const UPG2PlayerProfile& Profile = *GetPlayerProfile();
	Own->AddScore(Score);
	Boards->GetTotalLeaderboard()->AddScore(
		Profile.GetHeavyBagRecord().Best + Profile.GetJumpingRopeRecord().Best + Profile.GetSpeedBagRecord().Best);
}

// --- Numbers

float APG2MinigameTraining::GetRemainingTime() const
{
	return GetParams().ExperienceGainDuration - ElapsedTime;
}

int32 APG2MinigameTraining::GetMultiplierLimit() const
{
	return FMath::TruncToInt(GetParams().MultiplierBonusMaxValue);
}

float APG2MinigameTraining::GetStatProgress() const
{
	// An empty bar would look as if everything were still to be done.
	if (IsFullyTrained())
		return UPG2ControlFillBar::Full;
	return StatExperienceNeeded > 0 ? static_cast<float>(StatExperience) / static_cast<float>(StatExperienceNeeded)
									: 0.0f;
}

float APG2MinigameTraining::GetBonusDelay(float AtMinimum, float AtMaximum, EFighterStat Stat) const
{
	const float Weight = TrainedFighterProfile ? TrainedFighterProfile->GetScaledStat(Stat) / StatLimit : 0.0f;
	return FMath::Lerp(AtMinimum, AtMaximum, FMath::Min(Weight, 1.0f));
}

float APG2MinigameTraining::GetDifficulty() const
{
	return FMath::Clamp(TotalTime / FMath::Max(GetParams().DifficultyGrowDuration, 1.0f), 0.0f, 1.0f);
}

int32 APG2MinigameTraining::GetPoints(EMinigameInput Grade) const
{
	const FMinigameBaseParams& Params = GetParams();
	const int32 Points[] = {
		Params.HitPerfectPoints, Params.HitGoodPoints, Params.HitAlmostPoints, Params.HitWrongPoints};
	return Points[static_cast<int32>(Grade)];
}

void APG2MinigameTraining::AddScore(int32 Points)
{
	// Lessons are no contest.
	const int32 Added = bPatient ? 0 : Points * Multiplier;
	Score += Added;
	OnScoreAdded.Broadcast(Added);
	AddExperience(Added);
}

void APG2MinigameTraining::AddExperience(int32 Amount)
{
	if (bPracticeRun || bTimeOver || !TrainedFighterProfile || IsFullyTrained())
		return;
	ExperienceGained += Amount;
	StatExperience += Amount;
	bool bLevelEarned = false;
	while (StatExperienceNeeded > 0 && StatExperience >= StatExperienceNeeded)
	{
		StatExperience -= StatExperienceNeeded;
		++LevelsEarned;
		bLevelEarned = true;
		const EFighterStat Stat = GetTrainedStatistic();
		const int64 Total = TrainedFighterProfile->BasicInfo.Stats.StatPoints[static_cast<int32>(Stat)];
		if (const UPG2ControllerRangeValues* Ranges = UPG2ControllerRangeValues::Get())
			StatExperienceNeeded = Ranges->GetStatSpan(Stat, Total + ExperienceGained);
	}
	if (bLevelEarned)
		PlaySound(ESounds::LevelUp);
	OnExperienceGained.Broadcast(Amount, bLevelEarned);
}

bool APG2MinigameTraining::IsFullyTrained() const
{
	const UPG2FighterCreatorStatsManager* Creator = GetPG2GameInstance()->GetFighterCreatorStatsManager();
	const int32 Maximum = Creator ? Creator->GetStatMaximum(static_cast<int32>(GetTrainedStatistic())) : 0;
	return Maximum > 0 && GetStatValue() >= Maximum;
}

void APG2MinigameTraining::AddMultiplier()
{
	if (Multiplier >= GetMultiplierLimit())
		return;
	++Multiplier;
	OnMultiplierChanged.Broadcast(Multiplier);
}

// --- Bonuses and grades

APG2MinigameTraining::FBonus APG2MinigameTraining::DrawBonus() const
{
	// High multipliers have to be waited for.
	constexpr int32 HighMultiplier = 3;
	constexpr float SecondsBetween = 3.0f;
	const bool bWaits = Multiplier >= HighMultiplier && TotalTime - LastMultiplierTime <= SecondsBetween;
	const float Luck = FMath::FRand();
	float Share = 0.0f;
	for (const EMinigameBonus Kind :
		{EMinigameBonus::EMB_Time, EMinigameBonus::EMB_Slomo, EMinigameBonus::EMB_Multiplier})
	{
		Share += GetBonusProbability(Kind);
		if (Luck < Share)
			return CanGive(Kind) && !(bWaits && Kind == EMinigameBonus::EMB_Multiplier) ? MakeBonus(Kind) : FBonus();
	}
	return {};
}

float APG2MinigameTraining::GetBonusProbability(EMinigameBonus Kind) const
{
	const FMinigameBaseParams& Params = GetParams();
	if (Kind == EMinigameBonus::EMB_Time)
		return Params.TimeBonusProbability;
	return Kind == EMinigameBonus::EMB_Slomo ? Params.SlomoBonusProbability : Params.MultiplierBonusProbability;
}

bool APG2MinigameTraining::CanGive(EMinigameBonus Kind) const
{
	const FMinigameBaseParams& Params = GetParams();
	const auto IsDue = [this](float AtMinimum, float AtMaximum)
	{ return ElapsedTime > GetBonusDelay(AtMinimum, AtMaximum, GetTrainedStatistic()); };
	if (Kind == EMinigameBonus::EMB_Time)
		return TimeBonusSeconds < Params.TimeBonusMaxCumulative && GetRemainingTime() >= LastBonusTime
			&& IsDue(Params.TimeBonusDelayAtMinimalStat, Params.TimeBonusDelayAtMaximalStat);
	if (Kind == EMinigameBonus::EMB_Slomo)
		return !IsSlomoActive() && Focus < 1.0f
			&& IsDue(Params.SlomoBonusDelayAtMinimalStat, Params.SlomoBonusDelayAtMaximalStat);
	return Multiplier < GetMultiplierLimit()
		&& IsDue(Params.MultiplierBonusDelayAtMinimalStat, Params.MultiplierBonusDelayAtMaximalStat);
}

APG2MinigameTraining::FBonus APG2MinigameTraining::MakeBonus(EMinigameBonus Kind) const
{
	const FMinigameBaseParams& Params = GetParams();
	const auto GetValue = [](float Offset, float Range) { return Offset + Range * (FMath::FRand() - 0.5f); };
	if (Kind == EMinigameBonus::EMB_Time)
		return {Kind,
			FMath::Min(GetValue(Params.TimeBonusValueOffset, Params.TimeBonusValueRange),
				Params.TimeBonusMaxCumulative - TimeBonusSeconds)};
	if (Kind == EMinigameBonus::EMB_Slomo)
		return {Kind, GetValue(Params.SlomoBonusValueOffset, Params.SlomoBonusValueRange)};
	return {Kind, 1.0f};
}

void APG2MinigameTraining::ApplyBonus(const FBonus& Bonus)
{
	switch (Bonus.Kind)
	{
	case EMinigameBonus::EMB_Slomo:
		// Its value says how many tenths of the focus it fills.
		Focus = FMath::Min(Focus + Bonus.Value * 0.1f, 1.0f);
		return;
	case EMinigameBonus::EMB_Multiplier:
		LastMultiplierTime = TotalTime;
		return AddMultiplier();
	case EMinigameBonus::EMB_Time:
		return AddTime(Bonus.Value);
	default:
		return;
	}
}

float APG2MinigameTraining::GetTimeBonusLimit() const
{
	return GetParams().TimeBonusMaxCumulative;
}

void APG2MinigameTraining::AddTime(float Seconds)
{
	// Others may have been taken while this one was on its way.
	const float Added = FMath::Min(Seconds, GetTimeBonusLimit() - TimeBonusSeconds);
	if (Added <= 0.0f)
		return;
	ElapsedTime -= Added;
	TimeBonusSeconds += Added;
	OnTimeChanged.Broadcast(Added);
}

void APG2MinigameTraining::AwardGrade(EMinigameInput Grade, int32 Count)
{
	AddScore(GetPoints(Grade) * Count);
	AddFocus(Grade, Count);
}

void APG2MinigameTraining::ApplyActionResult(EMinigameInput Grade, const FBonus& Bonus, bool bAward)
{
	int16* const Answers[] = {&Counts.PerfectStrikes, &Counts.GoodStrikes, &Counts.BarelyStrikes, &Counts.Misses};
	++*Answers[static_cast<int32>(Grade)];
	if (bAward)
		AwardGrade(Grade);
	if (Grade != EMinigameInput::EMI_Wrong)
	{
		InterfaceSound::Play(
			Bonus.Kind == EMinigameBonus::EMB_None ? TEXT("CUE_goodActionMiniGame") : TEXT("CUE_miniGameSmallPrize"));
		ApplyBonus(Bonus);
	}
	else if (Multiplier != 1)
	{
		Multiplier = 1;
		OnMultiplierChanged.Broadcast(Multiplier);
	}
	OnActionGraded.Broadcast(Grade);
}

void APG2MinigameTraining::OnActionFailed(EFailReason Reason)
{
	// Only this bag hits back.
	if (GetMinigameKind() == EMinigameType::MT_SpeedBag)
		PlaySound(ESounds::BagHitsPlayer);
	else
		InterfaceSound::Play(TEXT("CUE_wrongActionMiniGame"));
	OnFailed.Broadcast(Reason);
}

// --- Focus

void APG2MinigameTraining::AddFocus(EMinigameInput Grade, int32 Count)
{
	const FMinigameBaseParams& Params = GetParams();
	const float Gains[] = {
		Params.HitPerfectSlomoBonus, Params.HitGoodSlomoBonus, Params.HitAlmostSlomoBonus, Params.HitWrongSlomoBonus};
	const float Share = IsSlomoActive() ? Params.FocusFillDuringFocusActive : 1.0f;
	Focus = FMath::Min(Focus + Share * Gains[static_cast<int32>(Grade)] * Count / FullFocus, 1.0f);
}

void APG2MinigameTraining::UseFocus()
{
	if (!IsRunning() || IsSlomoActive())
		return;
	if (Focus < 1.0f)
		return PlaySound(ESounds::SuperFocusNotReady);
	Focus = 0.0f;
	++FocusesUsed;
	bSlomoEndWarned = false;
	SlomoTimeLeft = GetParams().SlomoDuration;
	SetWorldSpeed(GetParams().SlomoValue);
	PlaySound(ESounds::SlowMotionStarts);
}

void APG2MinigameTraining::UpdateSlomo(float DeltaSeconds)
{
	if (!IsSlomoActive())
		return;
	constexpr float WarningSeconds = 1.0f;
	SlomoTimeLeft -= DeltaSeconds;
	if (SlomoTimeLeft < WarningSeconds && !std::exchange(bSlomoEndWarned, true))
		OnSlomoEndsSoon.Broadcast();
	if (SlomoTimeLeft > 0.0f)
		return;
	SlomoTimeLeft = 0.0f;
	SetWorldSpeed(1.0f);
	PlaySound(ESounds::SlowMotionEnds);
	OnSlomoEnded.Broadcast();
}

void APG2MinigameTraining::SetWorldSpeed(float Speed) const
{
	constexpr float BlendTime = 0.2f;
	if (APG2WorldSettings* Settings = Cast<APG2WorldSettings>(GetWorld()->GetWorldSettings()))
		Settings->SlowMotion.BlendTo(Speed, BlendTime, EEasingFunc::Linear);
}
