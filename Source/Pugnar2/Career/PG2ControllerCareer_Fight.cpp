#include "Career/PG2ControllerCareer.h"

#include "Career/CareerTableSelection.h"
#include "Career/FightMode.h"
#include "Career/PG2CareerTypes.h"
#include "Career/PG2NewCareer.h"
#include "Events/Deeds.h"
#include "Events/EventRewards.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Marketing/PG2GameEventsList.h"
#include "Profile/PG2PlayerProfile.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "RemoteConfig/PG2ControllerContent.h"
#include "RemoteConfig/ConfigSection.h"
#include "Server/PG2ControllerServer.h"
#include "Shared/PG2PlayerParameters.h"
#include "Shared/PG2Utils.h"
#include "Shared/SettingFactor.h"
#include "Social/PG2ControllerFriends.h"
#include "Store/DueGifts.h"
#include "Store/PG2StoreUtils.h"
#include "Store/PG2VipManager.h"

namespace
{
constexpr int32 Percent = 100;
const TCHAR* const ReportSection = TEXT("LiveOpsConfig");
}

FString UPG2ControllerCareer::GetStagePackage() const
{
	return FString::Printf(TEXT("Chapter%dStage%d"), CurrentChapter, CurrentStage);
}

void UPG2ControllerCareer::SetCurrentStage(int32 Chapter, int32 Stage)
{
	if (Chapter == CurrentChapter && Stage == CurrentStage)
		return;
	CurrentChapter = Chapter;
	CurrentStage = Stage;
	UPG2ControllerContent* Content = GameInstance->GetControllerContent();
	if (Content && Chapter >= 0 && Stage >= 0)
		Content->PrepareStageContent(GetStagePackage(), true, false);
}

void UPG2ControllerCareer::SetCurrentTierIndex(int32 Tier)
{
	CurrentTier = Tier >= 0 && Tier < CareerTierCount ? Tier : INDEX_NONE;
}

void UPG2ControllerCareer::AdvanceToNextStage()
{
	if (!IsNextStageUnlocked())
		return;
	if (GetStageInfo(CurrentChapter, CurrentStage).IsBoss())
		SetCurrentStage(CurrentChapter + 1, 0);
	else
		SetCurrentStage(CurrentChapter, CurrentStage + 1);
}

void UPG2ControllerCareer::SetCurrentEventOverride(const FCareerEventSettings& Event)
{
	EventOverride = Event;
	SetCurrentStage(INDEX_NONE, INDEX_NONE);
	SetCurrentTierIndex(INDEX_NONE);
}

void UPG2ControllerCareer::PrepareOpponent(FEventOpponent& Opponent, int32 Index, bool bOffline)
{
	UPG2FighterProfile* Fighter = GetCurrentFighter();
	const bool bOwnStats = Opponent.StatsSpec.IsEmpty() || newCareerManager->IsRegularStageFight()
		|| newCareerManager->IsCurrentCareerEventTutorial() || !Fighter;
	// Later fights keep what the player was like in the first one, so that training pays.
	const FCareerOpponentKey Key = {CurrentChapter, CurrentStage, CurrentTier, Index};
	const bool bKnown = !bOwnStats && !bOffline && Fighter->Career.GetOpponentStat(Key, 0) != 0;
	for (int32 Stat = 0; !bOwnStats && Stat < TrainedStatCount; ++Stat)
	{
		const int32 Basis = bKnown ? Fighter->Career.GetOpponentStat(Key, Stat)
								   : Fighter->GetScaledStat(static_cast<EFighterStat>(Stat));
		if (!bKnown && !bOffline)
			Fighter->Career.SetOpponentStat(Key, Stat, Basis);
		Opponent.Stats[Stat] = ReadStatSpec(Opponent, Stat, Basis);
	}

	// Some groups of players meet others. One factor is for everything.
	const TArray<FString> Factors =
		FPG2PlayerParameters(*GameInstance).GetTexts(TEXT("OpponentsStats"), TEXT("1.0, 1.0, 1.0, 1.0"));
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
	{
		const int32 Piece = Factors.Num() == 1 ? 0 : Stat;
		const FString Factor = Factors.IsValidIndex(Piece) ? Factors[Piece].TrimStartAndEnd() : FString();
		if (Factor.IsNumeric())
			Opponent.Stats[Stat] = SettingFactor::MultiplyAndCut(Opponent.Stats[Stat], FCString::Atof(*Factor));
	}
}

int32 UPG2ControllerCareer::ReadStatSpec(const FEventOpponent& Opponent, int32 Stat, int32 Basis) const
{
	constexpr int32 MostPoints = 500;
	const FString& Spec = Opponent.StatsSpec;
	if (Spec.IsEmpty())
		return Opponent.Stats[Stat];
	if (Spec.Contains(TEXT(",")))
	{
		const TArray<FString> Stats = PG2Utils::SplitString(Spec, TEXT(","), true, true);
		return Stats.IsValidIndex(Stat) ? FCString::Atoi(*Stats[Stat]) : 0;
	}
	const auto Read = [&](const TCHAR* End, int32 Default)
	{
		return FCString::Atoi(*GameInstance->GetControllerOnlineSettings()->GetStringFromList(
			Spec + End, TEXT("ScaleableEvents"), Stat, FString::FromInt(Default)));
	};
	return FMath::Min(Basis * Read(TEXT("ScaleStats"), Percent) / Percent, Read(TEXT("MaxStats"), MostPoints));
}

bool UPG2ControllerCareer::CountsAsLostUntilOver() const
{
	return !GameInstance->IsOfflineMode() && GetCurrentFighter()
		&& FFightMode::Chosen(*GameInstance).IsLostUntilOver(*GameInstance);
}

void UPG2ControllerCareer::OnFightStarting()
{
	TotalStarsCache = INDEX_NONE;
	bFightOpen = true;
	BookLoss();
	const FFightMode& Mode = FFightMode::Chosen(*GameInstance);
	if (Mode.bAgainstPlayer && GameInstance->GetFriendsController())
		GameInstance->GetFriendsController()->RememberOpponent(
			GameInstance->GetControllerServer()->GetOpponentAccountId());
	Mode.OnStarting(*GameInstance);
}

void UPG2ControllerCareer::BookLoss()
{
	bLossPending = CountsAsLostUntilOver();
	if (!bLossPending)
		return;
	GetCurrentFighter()->BasicInfo.Record.AddPendingLoss();
	GameInstance->GetPlayerProfile()->SetWinStreakLossPending(true);
	if (UPG2ControllerProfileInfo* Pages = GameInstance->GetControllerProfileInfo())
		Pages->AddLastFightResult(EFightResult::EFR_Lose);
}

void UPG2ControllerCareer::TakeLossBack()
{
	if (!std::exchange(bLossPending, false))
		return;
	GetCurrentFighter()->BasicInfo.Record.RemovePendingLoss();
	GameInstance->GetPlayerProfile()->SetWinStreakLossPending(false);
	if (UPG2ControllerProfileInfo* Pages = GameInstance->GetControllerProfileInfo())
		Pages->TakeBackLastLoss();
}

TArray<FString> UPG2ControllerCareer::GetStake() const
{
	const FCareerEventSettings& Fight = GetCurrentStageTier();
	TArray<FString> Stake;
	const auto Add = [this, &Stake](const FString& Reward)
	{
		if (!Reward.IsEmpty())
			AddUpReward(Stake, ChooseReward(*GameInstance, Reward));
	};
	if (!newCareerManager->IsRegularStageFight())
	{
		for (const FString& Reward : Fight.BaseRewards)
			Add(Reward);
		return Stake;
	}
	const int32 Wins = newCareerManager->GetStageTierProgress(CurrentChapter, CurrentStage, CurrentTier);
	// Without a connection only exercises count.
	if (Wins >= Fight.GetFightCount() || (GameInstance->IsOfflineMode() && Fight.Minigames.IsEmpty()))
		return Stake;
	if (CurrentTier == MainTier)
		Add(GetStageInfo(CurrentChapter, CurrentStage).StageReward);
	const int32 Opponent = newCareerManager->GetCurrentOpponentIndex();
	if (!Fight.Minigames.IsEmpty())
	{
		for (const FString& Reward : Fight.Minigames[Wins].Rewards)
			Add(Reward);
	}
	else if (Fight.Opponents.IsValidIndex(Opponent))
	{
		for (const FString& Reward : Fight.Opponents[Opponent].Rewards)
			Add(Reward);
	}
	return Stake;
}

TArray<FString> UPG2ControllerCareer::FindMissingRobes(int32 Chapter, int32 Stage) const
{
	const auto& Opponents = GetStageInfo(Chapter, Stage).Tiers[MainTier].Opponents;
	if (Opponents.IsEmpty() || !newCareerManager->IsStageWon(Chapter, Stage))
		return {};
	const UPG2FighterProfile& Fighter = *GameInstance->GetPlayerProfile()->GetCurrentFighter();
	return Opponents[0].Rewards.FilterByPredicate(
		[&](const FString& Reward)
		{
			const FCustomizable* Item =
				GameInstance->GetControllerItems()->FindItem(PG2StoreUtils::GetRewardItem(Reward));
			return Item && Item->Category == ECustomizableAppearanceType::ECAT_Cloak
				&& !Fighter.HasItem(Item->Category, Item->ItemUID);
		});
}

void UPG2ControllerCareer::OweRobes()
{
	if (GameInstance->IsOfflineMode() || std::exchange(bRobesOwed, true))
		return;
	TArray<FString> Robes;
	for (const bool bNight : {false, true})
	{
		const FCareerTableSelection Selection(*newCareerManager, bNight);
		for (int32 Chapter = 0; Chapter < GetChapterCount(); ++Chapter)
		{
			for (int32 Stage = 0; Stage < GetStageCount(Chapter, true); ++Stage)
			{
				for (const FString& Robe : FindMissingRobes(Chapter, Stage))
					Robes.AddUnique(Robe);
			}
		}
	}
	if (!Robes.IsEmpty())
		DueGifts::Set(*GameInstance->GetPlayerProfile(), TEXT("Robes"), Robes);
}

void UPG2ControllerCareer::UpdateCareerProgress()
{
	TakeLossBack();
	bChapterJustCompleted = false;
	if (HasEventOverride())
		return FFightMode::Chosen(*GameInstance).OnFinished(*GameInstance);
	const bool bBoss = GetStageInfo(CurrentChapter, CurrentStage).IsBoss() && CurrentTier == MainTier;
	if (!IsWonInRing(LastFightResult))
	{
		// Next time the player may come stronger.
		if (bBoss)
			GameInstance->GetPlayerProfile()->SetBaseStatsBoostStage(FCString::Atoi(*GetCurrentStageId()));
		return;
	}
	CountWin();
	if (bBoss && !newCareerManager->IsChapterCompleted(CurrentChapter))
	{
		bChapterJustCompleted = true;
		if (const UPG2ControllerGameEvents* Events = GameInstance->GetControllerGameEvents())
			Events->GetEventsList()->SendChapterStars(CurrentChapter, GetTotalStars());
		ReportChapterCompleted();
	}
	if (CurrentChapter == 0 && CurrentStage == 3)
		Report(TEXT("Chapter 1 Stage 4 Unlocked new"), true);
}

void UPG2ControllerCareer::CountWin()
{
	UPG2FighterProfile* Fighter = GetCurrentFighter();
	if (!Fighter || !newCareerManager->IsRegularStageFight())
		return;
	// Each further win over the same boxers teaches less.
	FCareerStageProgress& Progress = Fighter->Career.GetOrAddStage(
		static_cast<uint8>(GetContinentNumber(CurrentChapter)), static_cast<uint8>(CurrentStage));
	uint8& Wins = Progress.Wins[CurrentTier];
	Wins += Wins < MAX_uint8;
}

bool UPG2ControllerCareer::RecordStageWin()
{
	if (!newCareerManager->IsRegularStageFight())
		return false;
	const int32 Wins = newCareerManager->GetStageTierProgress(CurrentChapter, CurrentStage, CurrentTier);
	if (Wins >= GetCurrentStageTier().GetFightCount())
		return false;
	const int32 Before = newCareerManager->GetCareerProgress();
	newCareerManager->SetTierProgress(CurrentChapter, CurrentStage, CurrentTier, Wins + 1);
	newCareerManager->SetPendingResult(true, CurrentChapter, CurrentStage, CurrentTier);
	bMainFightJustWon |= CurrentTier == MainTier;
	ResetStarCaches();
	Deeds::Tell(GameInstance.Get(), EDeed::StarEarned);
	if (!newCareerManager->IsSecondTableActive())
		Deeds::Tell(GameInstance.Get(), EDeed::StarEarnedByDay);
	if (newCareerManager->GetCareerProgress() > Before)
		ReportStageUnlocked(newCareerManager->GetCareerProgress());
	// The new stage, and what was just won, may bring moves and clothes.
	UnlockCareerSpecialMoves(true);
	RefreshCareerItemStates();
	return true;
}

void UPG2ControllerCareer::ReportChapterCompleted() const
{
	constexpr int32 LastAttributedChapter = 3;
	if (CurrentChapter <= LastAttributedChapter)
		Report(TEXT("unlock_chapter_") + FString::FromInt(CurrentChapter + 1), true);
	Report(TEXT("ua_chapter_unlocked_") + FString::FromInt(CurrentChapter + 2));
}

void UPG2ControllerCareer::Report(const FString& Name, bool bAttribution) const
{
	OnCareerReport.Broadcast({Name, FString(), 0, bAttribution});
}

void UPG2ControllerCareer::ReportStageUnlocked(int32 StageNumber)
{
	const FConfigSection Settings(*GameInstance->GetControllerOnlineSettings(), ReportSection);
	if (newCareerManager->IsSecondTableActive())
		StageNumber += RegularStageTotal;
	OnCareerReport.Broadcast({TEXT("profile_stageUnlock"), TEXT("unlockStage"), StageNumber});
	if (StageNumber == 4)
		Report(TEXT("Chapter 1 Stage 4 Unlocked"), true);

	const int32 Step = Settings.GetIntArray(TEXT("AppsFlyerStageTierConfig"), TEXT("3,8")).Find(StageNumber);
	if (Step != INDEX_NONE)
		Report(TEXT("profile_stageUnlock_tier") + FString::FromInt(Step + 1), true);
	const TArray<int32> Tiers = Settings.GetIntArray(TEXT("UAStageTiers"), TEXT("5,10,15"));
	for (int32 Index = 0; Index < Tiers.Num(); ++Index)
	{
		if (Tiers[Index] == StageNumber)
			Report(TEXT("ua_stage_unlocked_tier") + FString::FromInt(Index + 1));
	}
}

int32 UPG2ControllerCareer::GetFightCoins(int32 Level, EFightResult Result) const
{
	int32 Coins = CareerConfig.RewardBase + CareerConfig.RewardBaseInc * Level;
	if (Result == EFightResult::EFR_Win)
		Coins += CareerConfig.RewardWinBase + CareerConfig.RewardWinBaseInc * Level;
	else if (Result == EFightResult::EFR_WinByKD)
		Coins += CareerConfig.RewardWinByKOBase + CareerConfig.RewardWinByKOBaseInc * Level;
	const auto CoinPercent = FFightMode::Chosen(*GameInstance).CoinPercent;
	return CoinPercent ? Coins * CareerConfig.*CoinPercent / Percent : Coins;
}

int32 UPG2ControllerCareer::ApplyCampaignMultiplier(int32 Experience) const
{
	if (!newCareerManager->IsRegularStageFight())
		return Experience;
	return SettingFactor::MultiplyAndRoundUp(Experience, newCareerManager->GetNewCampaignExpMultiplier());
}

int32 UPG2ControllerCareer::GetFightExperience() const
{
	const FFightMode& Mode = FFightMode::Chosen(*GameInstance);
	const TArray<int32>& Bases = CareerConfig.ExpChapterBase;
	// Events bring as much as the career does where the player has come to.
	const int32 Continent =
		HasEventOverride() && !Mode.bLesson ? GetFurthestContinentOfAll() : GetContinentNumber(CurrentChapter);
	if (Mode.IsExercise() || Continent < 0 || Bases.IsEmpty())
		return 0;
	// Some configurations end with the day.
	int32 Experience = Bases[FMath::Min(Continent, Bases.Num() - 1)];
	if (Mode.ExperiencePercent)
		Experience = Experience * CareerConfig.*Mode.ExperiencePercent / Percent;
	const UPG2VipManager* Vips = UPG2VipManager::Find(GameInstance.Get());
	return SettingFactor::MultiplyAndCut(
		ApplyCampaignMultiplier(Experience), 1.0f + (Vips ? Vips->GetExperienceBonus() : 0.0f));
}

int32 UPG2ControllerCareer::GetWinExperience(int32 Experience) const
{
	const FFightMode& Mode = FFightMode::Chosen(*GameInstance);
	const UPG2FighterProfile* Fighter = GetCurrentFighter();
	const TArray<int32>& Multipliers =
		Mode.WinExperience ? CareerConfig.*Mode.WinExperience : CareerConfig.ExpMultiplier;
	if (Mode.bLesson || !IsWonInRing(LastFightResult) || !Fighter)
		return 0;
	Experience = ApplyCampaignMultiplier(Experience);
	if (Multipliers.IsEmpty())
		return Experience;

	const FCareerStageProgress* Progress = Fighter->Career.FindStage(GetContinentNumber(CurrentChapter), CurrentStage);
	const int32 Wins = Progress && CurrentTier >= 0 ? Progress->Wins[CurrentTier] : 0;
	const int32 Last = Multipliers.Num() - 1;
	return Experience * Multipliers[Wins > 0 ? FMath::Min(Wins - 1, Last) : Last] / Percent;
}

const TCHAR* UPG2ControllerCareer::GetMenuAfterFight() const
{
	if (LastFightResult == EFightResult::EFR_None || !newCareerManager->IsRegularStageFight())
		return nullptr;
	const bool bStageWon = IsWonInRing(LastFightResult) && CurrentTier == MainTier;
	return bStageWon ? TEXT("careerMap") : TEXT("careerEvents");
}
