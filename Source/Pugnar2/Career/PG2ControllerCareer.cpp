#include "Career/PG2ControllerCareer.h"

#include "Appearance/PG2FighterCreatorStatsManager.h"
#include "Career/CareerTableSelection.h"
#include "Career/FightMode.h"
#include "Career/PG2NewCareer.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

void UPG2ControllerCareer::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	newCareerManager = NewObject<UPG2NewCareer>(GetTransientPackage());
	newCareerManager->Initialize(InGameInstance);
	TournamentStage.SetEventType(ECareerEventType::CareerEventType_Tournament);
	FriendsFightStage.SetEventType(ECareerEventType::CareerEventType_FriendsPVP);
	OnProfileReplaced();
	for (const FCareerChapterSettings& Chapter : newCareerManager->GetChapters())
		RegularStageTotal += Chapter.CountRegularStages();
	// Who has won by day goes on by night.
	newCareerManager->SetSecondTable(GameInstance->GetPlayerProfile() && newCareerManager->IsFirstTableFinished());
}

void UPG2ControllerCareer::ReadConfig(const UPG2ControllerOnlineSettings& Settings)
{
	for (const FPG2ConfigRow& Row : Settings.GetRows(TEXT("CareerConfig")))
		CareerConfig = FCareerConfig(Row);
	if (newCareerManager)
		newCareerManager->ApplyArenaOverrides();
}

void UPG2ControllerCareer::OnProfileReplaced()
{
	if (UPG2PlayerProfile* Profile = GameInstance->GetPlayerProfile())
	{
		Profile->GetCurrentFighter()->MigrateLegacyCareer(*this);
		newCareerManager->OnProfileLoaded(Profile);
		TrainBeginner(*Profile);
		// Whoever plays now may not have come so far.
		if (newCareerManager->IsSecondTableActive() && !newCareerManager->IsCareerNightUnlocked())
			newCareerManager->SetSecondTable(false);
		if (CurrentChapter >= 0 && !IsStageUnlocked(CurrentChapter, CurrentStage))
			SetCurrentStage(INDEX_NONE, INDEX_NONE);
	}
	ResetStarCaches();
}

void UPG2ControllerCareer::TrainBeginner(const UPG2PlayerProfile& Profile) const
{
	const UPG2FighterCreatorStatsManager* Creator = GameInstance->GetFighterCreatorStatsManager();
	UPG2FighterProfile* Fighter = Profile.GetCurrentFighter();
	if (Profile.IsCreated() || !Creator || !Fighter)
		return;
	// The career can be entered before a fighter was made, and nobody is sent into the ring untrained.
	const TArray<int32> Stats =
		Creator->GetStats(true, UPG2FighterCreatorStatsManager::GetStatsType(Fighter->GetSpecialization()));
	// Some tables have a level for nothing.
	const FFighterStats Untrained;
	for (int32 Index = 0; Index < FMath::Min(Stats.Num(), TrainedStatCount); ++Index)
	{
		const EFighterStat Stat = static_cast<EFighterStat>(Index);
		if (Fighter->GetStat(Stat) == Untrained.GetStat(Stat))
			Fighter->SetStat(Stat, Stats[Index]);
	}
}

bool UPG2ControllerCareer::IsNewCampaignEnabled() const
{
	return newCareerManager->IsNewCampaignEnabled();
}

UPG2FighterProfile* UPG2ControllerCareer::GetCurrentFighter() const
{
	const UPG2PlayerProfile* Profile = GameInstance->GetPlayerProfile();
	return Profile ? Profile->GetCurrentFighter() : nullptr;
}

const FCareerStageSettings& UPG2ControllerCareer::GetStageInfo(int32 Chapter, int32 Stage) const
{
	if (Chapter < 0 || Stage < 0)
	{
		if (IsTournamentStageSelected())
			return TournamentStage;
		if (IsFriendsFightStageSelected())
			return FriendsFightStage;
	}
	const FCareerStageSettings* Found = IsNewCampaignEnabled() ? newCareerManager->FindStage(Chapter, Stage) : nullptr;
	return Found ? *Found : FallbackStage;
}

const FCareerEventSettings& UPG2ControllerCareer::GetStageData(int32 Chapter, int32 Stage, int32 Tier) const
{
	if (Chapter < 0 && Stage < 0 && Tier < 0 && EventOverride)
		return *EventOverride;
	if (Tier < 0 || Tier >= CareerTierCount)
		return DefaultTier;
	return GetStageInfo(Chapter, Stage).Tiers[Tier];
}

const FCareerEventSettings& UPG2ControllerCareer::GetCurrentStageTier() const
{
	return GetStageData(CurrentChapter, CurrentStage, CurrentTier);
}

const FCareerChapterSettings* UPG2ControllerCareer::GetChapterInfo(int32 Chapter) const
{
	return newCareerManager->FindChapter(Chapter);
}

int32 UPG2ControllerCareer::GetChapterCount() const
{
	return newCareerManager->GetChapterCount();
}

int32 UPG2ControllerCareer::GetStageCount(int32 Chapter, bool bIncludeSideEvents) const
{
	return newCareerManager->GetStageCount(Chapter, bIncludeSideEvents);
}

bool UPG2ControllerCareer::IsStageUnlocked(int32 Chapter, int32 Stage) const
{
	return newCareerManager->IsStageUnlocked(Chapter, Stage);
}

bool UPG2ControllerCareer::IsNextStageUnlocked() const
{
	return GetStageInfo(CurrentChapter, CurrentStage).IsBoss() ? IsStageUnlocked(CurrentChapter + 1, 0)
															   : IsStageUnlocked(CurrentChapter, CurrentStage + 1);
}

bool UPG2ControllerCareer::IsChapterUnlocked(int32 Chapter) const
{
	const FCareerStageSettings* First = newCareerManager->FindStage(Chapter, 0);
	if (!First || Chapter == 0)
		return First != nullptr;
	return !First->IsSideEvent() && newCareerManager->IsPreviousChapterWon(Chapter);
}

int32 UPG2ControllerCareer::GetLastUnlockedChapter() const
{
	for (int32 Chapter = GetChapterCount() - 1; Chapter > 0; --Chapter)
	{
		if (IsChapterUnlocked(Chapter))
			return Chapter;
	}
	return 0;
}

int32 UPG2ControllerCareer::GetCompletedChapterCount() const
{
	const FCareerTableSelection Selection(*newCareerManager, false);
	return GetLastUnlockedChapter() + newCareerManager->IsChapterCompleted(GetChapterCount() - 1);
}

int32 UPG2ControllerCareer::GetFurthestContinent() const
{
	const FCareerTableSelection Selection(*newCareerManager, false);
	return GetLastUnlockedChapter();
}

int32 UPG2ControllerCareer::GetFurthestContinentOfAll() const
{
	const FCareerTableSelection Selection(*newCareerManager, newCareerManager->IsCareerNightUnlocked());
	return GetContinentNumber(GetLastUnlockedChapter());
}

int32 UPG2ControllerCareer::GetContinentNumber(int32 Chapter) const
{
	if (!newCareerManager->IsSecondTableActive())
		return Chapter;
	const FCareerTableSelection Selection(*newCareerManager, false);
	return Chapter < 0 ? Chapter : GetChapterCount() + Chapter;
}

bool UPG2ControllerCareer::IsRedirected(const FCareerEventSettings& Tier) const
{
	const FFightMode& Mode = FFightMode::Of(Tier.EventType);
	return Mode.bPlayedElsewhere
		&& (Mode.bLesson ? newCareerManager->AreTutorialsEnabled() : newCareerManager->IsTournamentEnabled());
}

int32 UPG2ControllerCareer::GetStageTierProgress(int32 Chapter, int32 Stage, int32 Tier, bool bIgnoreRedirect) const
{
	if (IsNewCampaignEnabled())
		return newCareerManager->GetStageTierProgress(Chapter, Stage, Tier);
	const UPG2FighterProfile* Fighter = GetCurrentFighter();
	if (!Fighter || !newCareerManager->FindTier(Chapter, Stage, Tier)
		|| (!bIgnoreRedirect && IsRedirected(GetStageInfo(Chapter, Stage).Tiers[Tier])))
		return 0;
	const FCareerStageProgress* Progress = Fighter->Career.FindStage(Chapter, Stage);
	return Progress ? Progress->Stars[Tier] : 0;
}

int32 UPG2ControllerCareer::GetStageStars(int32 Chapter, int32 Stage) const
{
	const FCareerStageSettings* Found = newCareerManager->FindStage(Chapter, Stage);
	if (!Found || Found->IsSideEvent())
		return 0;
	int32 Stars = 0;
	for (int32 Tier = 0; Tier < CareerTierCount; ++Tier)
		Stars += GetStageTierProgress(Chapter, Stage, Tier);
	return Stars;
}

int32 UPG2ControllerCareer::GetStageMaxStars(int32 Chapter, int32 Stage) const
{
	constexpr int32 StarsPerTier = 3;
	const FCareerStageSettings& Found = GetStageInfo(Chapter, Stage);
	int32 Stars = 0;
	for (const FCareerEventSettings& Tier : Found.Tiers)
		Stars += Found.IsSideEvent() || IsRedirected(Tier) ? 0 : StarsPerTier;
	return Stars;
}

int32 UPG2ControllerCareer::GetChapterStars(int32 Chapter) const
{
	int32 Stars = 0;
	for (int32 Stage = 0; Stage < GetStageCount(Chapter, true); ++Stage)
		Stars += GetStageStars(Chapter, Stage);
	return Stars;
}

int32 UPG2ControllerCareer::GetChapterMaxProgress(int32 Chapter) const
{
	int32 Most = 0;
	for (int32 Stage = 0; Stage < GetStageCount(Chapter, true); ++Stage)
	{
		Most += IsNewCampaignEnabled() ? newCareerManager->GetTierFightCount(Chapter, Stage, 0)
				+ newCareerManager->GetTierFightCount(Chapter, Stage, CareerTierCount - 1)
									   : GetStageMaxStars(Chapter, Stage);
	}
	return Most;
}

int32 UPG2ControllerCareer::GetTotalStars() const
{
	if (TotalStarsCache >= 0)
		return TotalStarsCache;
	TotalStarsCache = 0;
	// The night adds to what the day has brought.
	for (const bool bNight : {false, true})
	{
		const FCareerTableSelection Selection(*newCareerManager, bNight);
		for (int32 Chapter = 0; Chapter < GetChapterCount(); ++Chapter)
			TotalStarsCache += GetChapterStars(Chapter);
	}
	return TotalStarsCache;
}

int32 UPG2ControllerCareer::GetMaxStars() const
{
	if (MaxStarsCache >= 0)
		return MaxStarsCache;
	MaxStarsCache = 0;
	for (int32 Chapter = 0; Chapter < GetChapterCount(); ++Chapter)
	{
		for (int32 Stage = 0; Stage < GetStageCount(Chapter, true); ++Stage)
			MaxStarsCache += GetStageMaxStars(Chapter, Stage);
	}
	return MaxStarsCache;
}

int32 UPG2ControllerCareer::CountCompletedStages() const
{
	return newCareerManager->CountCompletedStages();
}

int32 UPG2ControllerCareer::GetCurrentStageProgressNumber() const
{
	const FCareerStageSettings* Stage = newCareerManager->FindStage(CurrentChapter, CurrentStage);
	return Stage ? Stage->ProgressNumber : 0;
}

int32 UPG2ControllerCareer::GetTotalCareerProgress() const
{
	const FCareerTableSelection Selection(*newCareerManager, false);
	const auto IsFinished = [this, LastChapter = GetChapterCount() - 1](int32 Progress)
	{ return Progress >= RegularStageTotal && newCareerManager->IsChapterCompleted(LastChapter); };

	const int32 Progress = newCareerManager->GetCareerProgress();
	if (!IsFinished(Progress))
		return Progress;
	newCareerManager->SetSecondTable(true);
	const int32 NightProgress = newCareerManager->GetCareerProgress();
	return RegularStageTotal + NightProgress + IsFinished(NightProgress);
}

FString UPG2ControllerCareer::GetCurrentStageId() const
{
	const int32 Before = newCareerManager->IsSecondTableActive() ? RegularStageTotal : 0;
	const FString Number = FString::FromInt(Before + GetCurrentStageProgressNumber());
	return GetStageInfo(CurrentChapter, CurrentStage).IsSideEvent() ? Number + TEXT("_premium") : Number;
}

int32 UPG2ControllerCareer::ComputeMaxEnergy() const
{
	constexpr int32 FirstChapterEnergy = 3;
	const UPG2PlayerProfile* Profile = GameInstance->GetPlayerProfile();
	if (!Profile || Profile->IsNewEnergySystem())
		return 0;
	const int32 Chapter = GetFurthestContinent();
	return Chapter == 0 ? FirstChapterEnergy : 2 * Chapter + 2;
}

void UPG2ControllerCareer::InvalidateProgressCaches()
{
	ResetStarCaches();
	newCareerManager->ResetCachedProgress();
}

FString UPG2ControllerCareer::GetCareerEventTypeName(ECareerEventType Type)
{
	return FFightMode::Of(Type).ReportName;
}
