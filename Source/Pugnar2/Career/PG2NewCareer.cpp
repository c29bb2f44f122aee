#include "Career/PG2NewCareer.h"

#include "Career/PG2ControllerCareer.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Segmentation/PG2ControllerSegmentation.h"
#include "Shared/PG2PlayerParameters.h"
#include "Shared/PG2Utils.h"

namespace
{
const TCHAR* const ConfigSection = TEXT("NewCareer");

ENewCareerTutorialRewardType ParseRewardType(const FString& Word)
{
	if (Word.StartsWith(TEXT("sta")))
		return ENewCareerTutorialRewardType::RewardType_Stamina;
	if (Word.StartsWith(TEXT("str")))
		return ENewCareerTutorialRewardType::RewardType_Strength;
	return Word.StartsWith(TEXT("sp")) ? ENewCareerTutorialRewardType::RewardType_Speed
									   : ENewCareerTutorialRewardType::RewardType_Health;
}
}

void UPG2NewCareer::Initialize(UPG2GameInstance* InGameInstance)
{
	GameInstance = InGameInstance;
	ReadFlags();
	ReadTutorialInfos();
	if (CareerNightEnabled)
	{
		// The night's opponents borrow their looks from those of the day, so the order counts.
		ReadChapterTable(Chapters, TEXT("Chapter"), FString());
		ReadChapterTable(CareerNightChapters, TEXT("CareerNight"), TEXT("Chapter"));
	}
	else
		ReadSingleChapterTable();
	AppearancePool.Empty();
	ReadTutorialFights();
}

void UPG2NewCareer::ApplyArenaOverrides()
{
	for (int32 Chapter = 0; Chapter < Chapters.Num(); ++Chapter)
	{
		const FString Section = FString::Printf(TEXT("Chapter%d"), Chapter + 1);
		const FPG2PlayerParameters Parameters(*GameInstance, *Section);
		for (int32 Stage = 0; Stage < Chapters[Chapter].Stages.Num(); ++Stage)
		{
			for (int32 Tier = 0; Tier < CareerTierCount; ++Tier)
			{
				FString& Arena = Chapters[Chapter].Stages[Stage].Tiers[Tier].Arena;
				Arena = Parameters.GetText(FString::Printf(TEXT("S%02d_T%d_Arena"), Stage + 1, Tier + 1), Arena);
			}
		}
	}
}

void UPG2NewCareer::ReadFlags()
{
	const auto Read = [this](const TCHAR* Key, bool bDefault = false)
	{ return GetSettings().GetBool(Key, ConfigSection, bDefault); };
	NewCareerEnabled = Read(TEXT("NewCareerEnabled"));
	// There is no older campaign to go back to, whatever the settings say.
	NewCampaignEnabled = Read(TEXT("NewCampaignEnabled")) || GetSettings().HasConfigSection(TEXT("Chapter1"));
	NewCampaignTutorialEnabled = Read(TEXT("NewCampaignTutorialEnabled"));
	NewPostFightEnabled = NewCampaignEnabled && Read(TEXT("NewPostFightEnabled"));
	CareerNightEnabled = Read(TEXT("CareerNightEnabled"));
	BoxersDefaultApperanceSeed = GetSettings().GetInt(TEXT("BoxersDefaultApperanceSeed"), ConfigSection);
	TutorialsEnabled = NewCareerEnabled && Read(TEXT("TutorialsEnabled"), true);
	TournamentEnabled = NewCareerEnabled && Read(TEXT("TournamentEnabled"), true);
}

void UPG2NewCareer::ReadTutorialInfos()
{
	using ETarget = ENewCareerNavigationTarget;
	using EReward = ENewCareerTutorialRewardType;
	const FPG2NewCareerTutorialInfo Defaults[] = {
		{ETarget::NavigationTarget_TutorialSpecialMoves, 2, EReward::RewardType_Strength, 3, false,
			TEXT("TutorialSpecialMovesConfig")},
		{ETarget::NavigationTarget_TutorialFocusPunch, 3, EReward::RewardType_Speed, 2, false,
			TEXT("TutorialFocusPunchConfig")},
		{ETarget::NavigationTarget_TutorialHeymakers, 1, EReward::RewardType_Strength, 2, false,
			TEXT("TutorialHeymakersConfig")},
		{ETarget::NavigationTarget_TutorialDodging, 4, EReward::RewardType_Health, 4, false,
			TEXT("TutorialDodgingConfig")},
		{ETarget::NavigationTarget_TutorialParry, 5, EReward::RewardType_Stamina, 3, false,
			TEXT("TutorialParryConfig")},
	};
	TutorialInfos.Empty();
	for (FPG2NewCareerTutorialInfo Info : Defaults)
	{
		const TArray<FString> Reward =
			PG2Utils::SplitString(GetSettings().GetString(Info.ConfigKey, ConfigSection), TEXT(","), true, true);
		if (Reward.Num() >= 2)
		{
			Info.RewardType = ParseRewardType(Reward[0]);
			Info.RewardAmount = FCString::Atoi(*Reward[1]);
		}
		TutorialInfos.Add(Info.Target, Info);
	}
}

void UPG2NewCareer::OnProfileLoaded(UPG2PlayerProfile* Profile)
{
	const bool bWasNewCampaign = Profile->IsNewCampaign();
	Profile->SetNewCampaign(NewCampaignEnabled);
	if (NewCampaignEnabled && !bWasNewCampaign)
	{
		UPG2PlayerProfile* Previous = GetProfile();
		GameInstance->SetPlayerProfile(Profile);
		MigrateLegacyProgress();
		GameInstance->SetPlayerProfile(Previous);
	}
	ResetCachedProgress();
}

const UPG2ControllerOnlineSettings& UPG2NewCareer::GetSettings() const
{
	return *GameInstance->GetControllerOnlineSettings();
}

UPG2PlayerProfile* UPG2NewCareer::GetProfile() const
{
	return GameInstance->GetPlayerProfile();
}

UPG2ControllerCareer* UPG2NewCareer::GetController() const
{
	return GameInstance->GetControllerCareer();
}

float UPG2NewCareer::GetNewCampaignExpMultiplier() const
{
	return GetSettings().GetFloat(TEXT("NewCampaignExpMultiplier"), ConfigSection, 1.0f);
}

const TArray<FCareerChapterSettings>& UPG2NewCareer::GetChapters() const
{
	return CareerNightSelected ? CareerNightChapters : Chapters;
}

const FCareerChapterSettings* UPG2NewCareer::FindChapter(int32 Chapter) const
{
	return GetChapters().IsValidIndex(Chapter) ? &GetChapters()[Chapter] : nullptr;
}

const FCareerStageSettings* UPG2NewCareer::FindStage(int32 Chapter, int32 Stage) const
{
	const FCareerChapterSettings* Found = FindChapter(Chapter);
	return Found && Found->Stages.IsValidIndex(Stage) ? &Found->Stages[Stage] : nullptr;
}

const FCareerEventSettings* UPG2NewCareer::FindTier(int32 Chapter, int32 Stage, int32 Tier) const
{
	const FCareerStageSettings* Found = FindStage(Chapter, Stage);
	return Found && Tier >= 0 && Tier < CareerTierCount ? &Found->Tiers[Tier] : nullptr;
}

int32 UPG2NewCareer::GetStageCount(int32 Chapter, bool bIncludeSideEvents) const
{
	const FCareerChapterSettings* Found = FindChapter(Chapter);
	if (!Found)
		return 0;
	return bIncludeSideEvents ? Found->Stages.Num() : Found->CountRegularStages();
}

int32 UPG2NewCareer::GetTierFightCount(int32 Chapter, int32 Stage, int32 Tier) const
{
	const FCareerEventSettings* Found = FindTier(Chapter, Stage, Tier);
	return Found ? Found->GetFightCount() : 0;
}

int32 UPG2NewCareer::GetFirstSideEventIndex(int32 Chapter) const
{
	const FCareerChapterSettings* Found = FindChapter(Chapter);
	return Found
		? Found->Stages.IndexOfByPredicate([](const FCareerStageSettings& Stage) { return Stage.IsSideEvent(); })
		: INDEX_NONE;
}

void UPG2NewCareer::SetSecondTable(bool bSelected)
{
	if (CareerNightSelected != bSelected)
		ResetCachedProgress();
	CareerNightSelected = bSelected;
}

FString UPG2NewCareer::GetStageTileItem(int32 Index) const
{
	static const TCHAR* const DayTiles = TEXT("IT_SA0L;IT_SA1M;IT_SA2M;IT_SA3M;IT_SA4M;IT_SA5M;IT_SA6L;IT_SA7M;")
		TEXT("IT_AU0M;IT_AU1M;IT_AU2R;IT_AU3R;IT_AU4M;IT_AU5M;IT_AU6R;IT_AU7M;")
			TEXT("IT_AS0L;IT_AS1R;IT_AS2R;IT_AS3M;IT_AS4M;IT_AS5M;IT_AS6M;IT_AS7L;")
				TEXT("IT_EU0R;IT_EU1R;IT_EU2M;IT_EU3M;IT_EU4M;IT_EU5M;IT_EU6R;IT_EU7M;")
					TEXT("IT_NA0M;IT_NA1M;IT_NA2M;IT_NA3M;IT_NA4M;IT_NA5M;IT_NA6M;IT_NA7M;");
	static const TCHAR* const NightTiles =
		TEXT("IT_NSA0R;IT_NSA1L;IT_NSA2M;IT_NSA3M;IT_NSA4M;IT_NSA5M;IT_NSA6M;IT_NSA7M;")
			TEXT("IT_NAU0M;IT_NAU1M;IT_NAU2M;IT_NAU3R;IT_NAU4M;IT_NAU5M;IT_NAU6L;IT_NAU7M;")
				TEXT("IT_NAS0R;IT_NAS1R;IT_NAS2M;IT_NAS3M;IT_NAS4M;IT_NAS5M;IT_NAS6M;IT_NAS7M;")
					TEXT("IT_NEU0M;IT_NEU1M;IT_NEU2M;IT_NEU3M;IT_NEU4M;IT_NEU5R;IT_NEU6L;IT_NEU7M;")
						TEXT("IT_NNA0M;IT_NNA1M;IT_NNA2R;IT_NNA3M;IT_NNA4L;IT_NNA5M;IT_NNA6M;IT_NNA7M;");
	const TArray<FString> Tiles =
		PG2Utils::SplitString(IsSecondTableActive() ? NightTiles : DayTiles, TEXT(";"), true, false);
	return Tiles.IsValidIndex(Index) ? Tiles[Index] : FString();
}

FString UPG2NewCareer::GetStageBackground(int32 Chapter, int32 Stage) const
{
	constexpr int32 TilesPerChapter = 8, LastTile = 39;
	return GetStageTileItem(FMath::Min(Chapter * TilesPerChapter + Stage, LastTile));
}
