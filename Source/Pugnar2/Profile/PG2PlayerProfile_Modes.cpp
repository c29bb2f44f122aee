#include "Profile/PG2PlayerProfile.h"

#include "Profile/ProfileText.h"

#include <zlib.h>

namespace
{
/** More than any mode has; a greater index can only be a mistake, and would eat the memory. */
constexpr int32 MaxListLength = 4096;

template <typename T>
T GetAt(const TArray<T>& List, int32 Index)
{
	return List.IsValidIndex(Index) ? List[Index] : T(0);
}

template <typename T>
void SetAt(TArray<T>& List, int32 Index, T Value)
{
	if (Index < 0 || Index >= MaxListLength)
		return;
	if (Index >= List.Num())
		List.SetNumZeroed(Index + 1);
	List[Index] = Value;
}

FString GetCellKey(int32 Chapter, int32 Stage, int32 Tier)
{
	return FString::Printf(TEXT("%d,%d,%d"), Chapter, Stage, Tier);
}

FString GetRewardKey(int32 Level, bool bPremium)
{
	return FString::Printf(TEXT("%d-%s"), Level, bPremium ? TEXT("Premium") : TEXT("Free"));
}

/** The server counts four bytes for each half of a UTF-16 character. */
uint32 HashChampionshipText(const FString& Text)
{
	TArray<uint32> Units;
	for (const TCHAR Char : Text)
	{
		const uint32 Code = static_cast<uint32>(Char);
		if (Code > 0xFFFF)
			Units.Append({0xD800 + ((Code - 0x10000) >> 10), 0xDC00 + (Code & 0x3FF)});
		else
			Units.Add(Code);
	}
	return static_cast<uint32>(
		crc32(0, reinterpret_cast<const Bytef*>(Units.GetData()), static_cast<uInt>(Units.Num() * sizeof(uint32))));
}
}

int32 UPG2PlayerProfile::GetStageTierProgress(int32 Chapter, int32 Stage, int32 Tier) const
{
	return Data.StageTierProgress.FindRef(GetCellKey(Chapter, Stage, Tier));
}

void UPG2PlayerProfile::SetStageTierProgress(int32 Chapter, int32 Stage, int32 Tier, int32 Count)
{
	Data.StageTierProgress.Add(GetCellKey(Chapter, Stage, Tier), Count);
}

int32 UPG2PlayerProfile::GetCareerNightTierProgress(int32 Chapter, int32 Stage, int32 Tier) const
{
	return Data.CareerNightTierProgress.FindRef(GetCellKey(Chapter, Stage, Tier));
}

void UPG2PlayerProfile::SetCareerNightTierProgress(int32 Chapter, int32 Stage, int32 Tier, int32 Count)
{
	Data.CareerNightTierProgress.Add(GetCellKey(Chapter, Stage, Tier), Count);
}

bool UPG2PlayerProfile::IsSideEventUnlocked(int32 Chapter) const
{
	return GetAt(Data.SideEventsUnlocked, Chapter) != 0;
}

void UPG2PlayerProfile::SetSideEventUnlocked(int32 Chapter, bool bUnlocked)
{
	SetAt<uint8>(Data.SideEventsUnlocked, Chapter, bUnlocked);
}

bool UPG2PlayerProfile::IsSideEventIntroduced(int32 Chapter) const
{
	return GetAt(Data.SideEventsIntroduced, Chapter) != 0;
}

void UPG2PlayerProfile::SetSideEventIntroduced(int32 Chapter, bool bIntroduced)
{
	SetAt<uint8>(Data.SideEventsIntroduced, Chapter, bIntroduced);
}

int32 UPG2PlayerProfile::GetBoxingNightResult(int32 Index) const
{
	return GetAt(Data.BoxingNightResults, Index);
}

void UPG2PlayerProfile::SetBoxingNightResult(int32 Index, int32 FightsWon)
{
	SetAt(Data.BoxingNightResults, Index, FightsWon);
}

int32 UPG2PlayerProfile::GetBoxingNightProgress(int32 Index) const
{
	return GetAt(Data.BoxingNightProgress, Index);
}

void UPG2PlayerProfile::SetBoxingNightProgress(int32 Index, int32 Seconds)
{
	SetAt(Data.BoxingNightProgress, Index, Seconds);
}

int32 UPG2PlayerProfile::GetBoxingNightCounter(int32 Index) const
{
	return GetAt(Data.BoxingNightCounters, Index);
}

void UPG2PlayerProfile::SetBoxingNightCounter(int32 Index, int32 BestSeconds)
{
	SetAt(Data.BoxingNightCounters, Index, BestSeconds);
}

void UPG2PlayerProfile::ClearBoxingNightLists()
{
	Data.BoxingNightResults.Empty();
	Data.BoxingNightIds.Empty();
	Data.BoxingNightProgress.Empty();
	Data.BoxingNightCounters.Empty();
}

bool UPG2PlayerProfile::IsBoxingPassLoaded() const
{
	const FBoxingPassState& Pass = Data.BoxingPass;
	return Pass.LevelCount > 0 && !Pass.FreeRewards.IsEmpty() && !Pass.PremiumRewards.IsEmpty();
}

void UPG2PlayerProfile::LoadBoxingPassRewards(TFunctionRef<FString(int32 Level)> GetRewardText)
{
	FBoxingPassState& Pass = Data.BoxingPass;
	Pass.FreeRewards.Empty();
	Pass.PremiumRewards.Empty();
	for (int32 Level = 1; Level <= FMath::Min(Pass.LevelCount, MaxListLength); ++Level)
	{
		const TArray<FString> Rewards = ProfileText::ParsePlaces(GetRewardText(Level));
		const auto Choose = [&](int32 Place, const FString& Default)
		{
			const bool bOwn = Rewards.IsValidIndex(Place) && !Rewards[Place].IsEmpty();
			return bOwn ? Rewards[Place] : Pass.bUseDefaultRewards ? Default : FString();
		};
		Pass.FreeRewards.Add(Choose(0, Pass.DefaultFreeReward));
		Pass.PremiumRewards.Add(Choose(1, Pass.DefaultPremiumReward));
	}
}

int32 UPG2PlayerProfile::GetBoxingPassLevelPoints(int32 Level) const
{
	const FBoxingPassState& Pass = Data.BoxingPass;
	return Pass.LevelPoints.IsValidIndex(Level - 1) ? Pass.LevelPoints[Level - 1] : Pass.PointsPerLevel;
}

void UPG2PlayerProfile::ParseBoxingPassLevelPoints(const FString& Ranges)
{
	FBoxingPassState& Pass = Data.BoxingPass;
	Pass.LevelPoints.Init(Pass.PointsPerLevel, FMath::Clamp(Pass.LevelCount, 0, MaxListLength));
	for (const FString& Range : ProfileText::ParseStrings(Ranges))
	{
		FString Levels, Points, First, Last;
		if (!Range.TrimStartAndEnd().Split(TEXT(" "), &Levels, &Points) || !Levels.Split(TEXT("-"), &First, &Last))
			continue;
		const int32 End = FMath::Min(FCString::Atoi(*Last), Pass.LevelPoints.Num());
		for (int32 Level = FMath::Max(FCString::Atoi(*First), 1); Level <= End; ++Level)
			Pass.LevelPoints[Level - 1] = FCString::Atoi(*Points);
	}
}

bool UPG2PlayerProfile::IsBoxingPassRewardClaimed(int32 Level, bool bPremium) const
{
	return Data.BoxingPass.ClaimedRewards.Contains(GetRewardKey(Level, bPremium));
}

void UPG2PlayerProfile::SetBoxingPassRewardClaimed(int32 Level, bool bPremium)
{
	Data.BoxingPass.ClaimedRewards.AddUnique(GetRewardKey(Level, bPremium));
}

void UPG2PlayerProfile::SyncBoxingPassTime()
{
	GetServerTime(Data.BoxingPass.LastSyncTime);
}

void UPG2PlayerProfile::ResetBoxingPass()
{
	FBoxingPassState& Pass = Data.BoxingPass;
	Pass.Points = 0;
	Pass.PointsBeforeReset = 0;
	Pass.LevelCount = 0;
	Pass.SeasonEnd = 0;
	Pass.LastSyncTime = 0;
	Pass.ClaimedRewards.Empty();
	Pass.FreeRewards.Empty();
	Pass.PremiumRewards.Empty();
	Pass.LevelPoints.Empty();
}

void UPG2PlayerProfile::ClearLiveOpsProgress()
{
	Data.LiveOpsProgress.Empty();
	Data.LiveOpsProgressTime = 0;
}

FString UPG2PlayerProfile::GetChampionshipText(int32 Index) const
{
	return Index >= 0 && Index < 3 ? Data.ChampionshipTexts[Index] : FString();
}

void UPG2PlayerProfile::SetChampionshipText(int32 Index, const FString& Text)
{
	if (Index < 0 || Index >= 3)
		return;
	Data.ChampionshipTexts[Index] = Text;
	Data.ChampionshipTextCrcs[Index] = HashChampionshipText(Text);
}

void UPG2PlayerProfile::SetTournamentResult(const FTournamentResult& Result)
{
	Data.TournamentResult = Result;
	Save();
}

void UPG2PlayerProfile::SetWinStreak(uint8 Value)
{
	GetServerTime(Data.WinStreakChangeTime);
	if (Value == 0 && Data.WinStreak != 0)
		Data.LostWinStreak = Data.WinStreak;
	Data.WinStreak = Value;
}

void UPG2PlayerProfile::SubmitScore(FMinigameRecord& Record, int32 Score)
{
	if (Score <= Record.Best)
		return;
	Record.Best = Score;
	++Record.TimesBeaten;
	Save();
}

bool UPG2PlayerProfile::IsTrainingTutorialDone(int32 Index) const
{
	return Index >= 0 && Index < FPlayerProfileData::TrainingTutorialCount && Data.TrainingTutorialsDone[Index] != 0;
}

void UPG2PlayerProfile::SetTrainingTutorialDone(int32 Index, bool bDone)
{
	if (Index >= 0 && Index < FPlayerProfileData::TrainingTutorialCount)
		Data.TrainingTutorialsDone[Index] = bDone;
}

FKeyedRecord& UPG2PlayerProfile::GetNamedRecord(const FString& Name)
{
	return Data.NamedRecords.FindOrAdd(Name);
}

bool UPG2PlayerProfile::IsTutorialFightCompleted(int32 Number) const
{
	return Data.CompletedTutorialFights.Contains(Number);
}

void UPG2PlayerProfile::AddCompletedTutorialFight(int32 Number)
{
	Data.CompletedTutorialFights.AddUnique(Number);
}

bool UPG2PlayerProfile::ContainsBoxingNightId(int32 Id) const
{
	return Data.BoxingNightIds.Contains(Id);
}

void UPG2PlayerProfile::AddBoxingNightId(int32 Id)
{
	Data.BoxingNightIds.AddUnique(Id);
}
