#include "Career/PG2NewCareer.h"

#include "Career/CareerTableSelection.h"
#include "Career/PG2CareerTypes.h"
#include "Career/PG2ControllerCareer.h"
#include "Fighter/PG2FighterProfile.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2Utils.h"

namespace
{
constexpr int32 FirstTier = 0;
constexpr int32 LastTier = 2;
}

int32 UPG2NewCareer::GetStageTierProgress(int32 Chapter, int32 Stage, int32 Tier) const
{
	const FCareerEventSettings* Found = FindTier(Chapter, Stage, Tier);
	const UPG2PlayerProfile* Profile = GetProfile();
	if (!Found || !Profile)
		return 0;
	const int32 Wins = CareerNightSelected ? Profile->GetCareerNightTierProgress(Chapter, Stage, Tier)
										   : Profile->GetStageTierProgress(Chapter, Stage, Tier);
	return FMath::Min(Wins, Found->GetFightCount());
}

void UPG2NewCareer::SetTierProgress(int32 Chapter, int32 Stage, int32 Tier, int32 Count)
{
	UPG2PlayerProfile* Profile = GetProfile();
	if (!Profile || !FindTier(Chapter, Stage, Tier))
		return;
	if (CareerNightSelected)
		Profile->SetCareerNightTierProgress(Chapter, Stage, Tier, Count);
	else
		Profile->SetStageTierProgress(Chapter, Stage, Tier, Count);
	ResetCachedProgress();
}

int32 UPG2NewCareer::GetStageProgress(int32 Chapter, int32 Stage) const
{
	return GetStageTierProgress(Chapter, Stage, FirstTier) + GetStageTierProgress(Chapter, Stage, LastTier);
}

int32 UPG2NewCareer::GetChapterProgress(int32 Chapter) const
{
	int32 Progress = 0;
	for (int32 Stage = 0; Stage < GetStageCount(Chapter, true); ++Stage)
		Progress += GetStageProgress(Chapter, Stage);
	return Progress;
}

int32 UPG2NewCareer::GetTableProgress() const
{
	int32 Progress = 0;
	for (int32 Chapter = 0; Chapter < GetChapterCount(); ++Chapter)
		Progress += GetChapterProgress(Chapter);
	return Progress;
}

float UPG2NewCareer::GetCompletionRatio(bool bSecondTable)
{
	if (!NewCampaignEnabled)
	{
		const int32 Most = GetController()->GetMaxStars();
		return Most > 0 ? static_cast<float>(GetController()->GetTotalStars()) / static_cast<float>(Most) : 0.0f;
	}

	const FCareerTableSelection Selection(*this, bSecondTable);
	int32 Fights = 0;
	for (const FCareerChapterSettings& Chapter : GetChapters())
	{
		for (const FCareerStageSettings& Stage : Chapter.Stages)
			Fights += Stage.Tiers[FirstTier].GetFightCount() + Stage.Tiers[LastTier].GetFightCount();
	}
	return Fights > 0 ? static_cast<float>(GetTableProgress()) / static_cast<float>(Fights) : 0.0f;
}

bool UPG2NewCareer::IsStageWon(int32 Chapter, int32 Stage) const
{
	return GetStageTierProgress(Chapter, Stage, MainTier) > 0;
}

bool UPG2NewCareer::IsStageUnlocked(int32 Chapter, int32 Stage) const
{
	const FCareerStageSettings* Found = FindStage(Chapter, Stage);
	if (!Found)
		return false;
	if (Chapter == 0 && Stage == 0)
		return true;
	if (Found->IsSideEvent())
		return IsSideEventUnlocked(Chapter, Stage);
	return Stage > 0 ? IsStageWon(Chapter, Stage - 1) : IsPreviousChapterWon(Chapter);
}

bool UPG2NewCareer::IsPreviousChapterWon(int32 Chapter) const
{
	// Side events come last in a chapter.
	return IsStageWon(Chapter - 1, GetStageCount(Chapter - 1, false) - 1);
}

bool UPG2NewCareer::IsSideEventUnlocked(int32 Chapter, int32 Stage) const
{
	for (int32 Opener = Stage - 1; Opener >= 0; --Opener)
	{
		if (FindStage(Chapter, Opener)->UnlockedSideEvents.Contains(Stage + 1))
			return IsStageWon(Chapter, Opener);
	}
	return false;
}

bool UPG2NewCareer::IsChapterCompleted(int32 Chapter) const
{
	for (int32 Stage = GetStageCount(Chapter, true) - 1; Stage >= 0; --Stage)
	{
		if (!FindStage(Chapter, Stage)->IsSideEvent())
			return IsStageWon(Chapter, Stage);
	}
	return false;
}

bool UPG2NewCareer::FindFurthestStage(FStagePlace& OutPlace) const
{
	for (int32 Chapter = GetChapterCount() - 1; Chapter >= 0; --Chapter)
	{
		for (int32 Stage = GetStageCount(Chapter, true) - 1; Stage >= 0; --Stage)
		{
			if (FindStage(Chapter, Stage)->IsSideEvent() || !IsStageUnlocked(Chapter, Stage))
				continue;
			OutPlace = {Chapter, Stage};
			return true;
		}
	}
	return false;
}

UPG2NewCareer::FStagePlace UPG2NewCareer::GetLastUnlockedStage() const
{
	FStagePlace Place;
	FindFurthestStage(Place);
	return Place;
}

int32 UPG2NewCareer::GetCareerProgress() const
{
	if (CachedProgress > 0)
		return CachedProgress;
	const FStagePlace Place = GetLastUnlockedStage();
	const FCareerStageSettings* Stage = FindStage(Place.Chapter, Place.Stage);
	CachedProgress = Stage ? Stage->ProgressNumber : 0;
	return CachedProgress;
}

int32 UPG2NewCareer::CountCompletedStages() const
{
	int32 Count = 0;
	for (int32 Chapter = 0; Chapter < GetChapterCount(); ++Chapter)
	{
		for (int32 Stage = 0; Stage < GetStageCount(Chapter, true); ++Stage)
		{
			if (FindStage(Chapter, Stage)->IsSideEvent())
				continue;
			if (!IsStageWon(Chapter, Stage))
				return Count;
			++Count;
		}
	}
	return Count;
}

bool UPG2NewCareer::IsCareerNightUnlocked()
{
	constexpr int32 DefaultUnlockStage = 29;
	const FCareerTableSelection Selection(*this, false);
	return CareerNightEnabled
		&& GetSettings().GetInt(TEXT("CareerNightTileUnlockStage"), TEXT("NewCareer"), DefaultUnlockStage)
		<= GetCareerProgress();
}

bool UPG2NewCareer::IsFirstTableFinished()
{
	if (!IsCareerNightUnlocked())
		return false;
	const FCareerTableSelection Selection(*this, false);
	return IsChapterCompleted(GetChapterCount() - 1);
}

int32 UPG2NewCareer::GetNextTier(int32 Chapter, int32 Stage) const
{
	const auto GetWins = [&](int32 Tier) { return GetStageTierProgress(Chapter, Stage, Tier); };
	const auto IsLeft = [&](int32 Tier) { return GetWins(Tier) < GetTierFightCount(Chapter, Stage, Tier); };
	const FCareerEventSettings* MainFight = FindTier(Chapter, Stage, MainTier);
	if (MainFight && IsLeft(MainTier) && GetStageProgress(Chapter, Stage) >= MainFight->TierWins)
		return MainTier;
	const int32 Behind = GetWins(LastTier) < GetWins(FirstTier) ? LastTier : FirstTier;
	for (const int32 Tier : {Behind, FirstTier + LastTier - Behind})
	{
		if (IsLeft(Tier))
			return Tier;
	}
	return INDEX_NONE;
}

int32 UPG2NewCareer::GetNextOpponentIndex(int32 Chapter, int32 Stage, int32 Tier) const
{
	const FCareerEventSettings* Found = FindTier(Chapter, Stage, Tier);
	return Found ? FMath::Min(GetStageTierProgress(Chapter, Stage, Tier), Found->Opponents.Num() - 1) : 0;
}

int32 UPG2NewCareer::GetCurrentOpponentIndex() const
{
	const UPG2ControllerCareer* Controller = GetController();
	return GetNextOpponentIndex(
		Controller->GetCurrentChapterIndex(), Controller->GetCurrentStageIndex(), Controller->GetCurrentTierIndex());
}

void UPG2NewCareer::SetPendingResult(bool bPending, int32 Chapter, int32 Stage, int32 Tier)
{
	if (!bPending && Chapter != PendingPlace.Chapter && Stage != PendingPlace.Stage)
		return;
	bResultPending = bPending;
	PendingPlace = {Chapter, Stage};
	PendingTier = Tier;
}

bool UPG2NewCareer::IsPendingResult(int32 Chapter, int32 Stage) const
{
	return bResultPending && Chapter == PendingPlace.Chapter && Stage == PendingPlace.Stage && PendingTier != MainTier;
}

TArray<FString> UPG2NewCareer::GetCareerItemIds(bool bExcludeStageUnlocks) const
{
	TArray<FString> Items;
	for (const FCareerChapterSettings& Chapter : Chapters)
	{
		for (const FCareerStageSettings& Stage : Chapter.Stages)
		{
			if (!bExcludeStageUnlocks)
			{
				for (const FString& Item : PG2Utils::SplitString(Stage.ItemsUnlock, TEXT(","), true, true))
					Items.AddUnique(Item);
			}
			for (const FCareerEventSettings& Tier : Stage.Tiers)
			{
				for (const FEventOpponent& Opponent : Tier.Opponents)
				{
					for (FString Reward : Opponent.Rewards)
					{
						if (Reward.RemoveFromStart(TEXT("Item ")))
							Items.AddUnique(Reward);
					}
				}
			}
		}
	}
	return Items;
}

void UPG2NewCareer::MigrateLegacyProgress()
{
	const FFighterCareerProgress& Legacy = GetProfile()->GetCurrentFighter()->Career;
	constexpr int32 MostStars = 9;
	FStagePlace Last;
	for (int32 Chapter = 0; Chapter < FCareerOpponentKey::ChapterCount; ++Chapter)
	{
		for (int32 Stage = 0; Stage < FCareerOpponentKey::StageCount; ++Stage)
		{
			if (Legacy.GetStageProgress(Chapter, Stage) > 0)
				Last = {Chapter, Stage};
		}
	}

	for (int32 Chapter = FMath::Min(Last.Chapter, Chapters.Num() - 1); Chapter >= 0; --Chapter)
	{
		const int32 StageCount = Chapters[Chapter].Stages.Num();
		for (int32 Stage = Chapter == Last.Chapter ? FMath::Min(Last.Stage, StageCount - 1) : StageCount - 1;
			 Stage >= 0; --Stage)
		{
			if (Chapters[Chapter].Stages[Stage].IsSideEvent())
				continue;
			if (!IsStageUnlocked(Chapter, Stage))
				CompletePreviousStage(Chapter, Stage);
			const float Stars = static_cast<float>(Legacy.GetStageProgress(Chapter, Stage));
			SetStageProgressFraction(Stars / static_cast<float>(MostStars), Chapter, Stage);
		}
	}
}

void UPG2NewCareer::CompletePreviousStage(int32 Chapter, int32 Stage)
{
	const FStagePlace Previous =
		Stage > 0 ? FStagePlace{Chapter, Stage - 1} : FStagePlace{Chapter - 1, GetStageCount(Chapter - 1, false) - 1};
	const FCareerEventSettings* Main = FindTier(Previous.Chapter, Previous.Stage, MainTier);
	if (!Main)
		return;
	SplitStageProgress(Previous.Chapter, Previous.Stage, Main->TierWins);
	SetTierProgress(Previous.Chapter, Previous.Stage, MainTier, 1);
}

void UPG2NewCareer::SetStageProgressFraction(float Fraction, int32 Chapter, int32 Stage)
{
	const int32 Fights = GetTierFightCount(Chapter, Stage, FirstTier) + GetTierFightCount(Chapter, Stage, LastTier);
	int32 Wins = FMath::RoundToInt(FMath::Clamp(Fraction, 0.0f, 1.0f) * static_cast<float>(Fights));
	if (IsStageWon(Chapter, Stage))
		Wins = FMath::Max(Wins, FindTier(Chapter, Stage, MainTier)->TierWins);
	SplitStageProgress(Chapter, Stage, Wins);
}

void UPG2NewCareer::SplitStageProgress(int32 Chapter, int32 Stage, int32 Wins)
{
	const int32 First = GetTierFightCount(Chapter, Stage, FirstTier);
	const int32 Both = First + GetTierFightCount(Chapter, Stage, LastTier);
	if (Both == 0)
		return;
	const int32 FirstWins =
		FMath::RoundToInt(static_cast<float>(Wins) * static_cast<float>(First) / static_cast<float>(Both));
	// What was won since stays.
	for (const auto& [Tier, TierWins] : {std::pair(FirstTier, FirstWins), std::pair(LastTier, Wins - FirstWins)})
		SetTierProgress(Chapter, Stage, Tier, FMath::Max(TierWins, GetStageTierProgress(Chapter, Stage, Tier)));
}
