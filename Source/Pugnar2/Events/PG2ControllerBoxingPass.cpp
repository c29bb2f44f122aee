#include "Events/PG2ControllerBoxingPass.h"

#include "Events/PG2ControllerRoadToGlory.h"
#include "Events/PG2ControllerTimedEvents.h"
#include "Shared/ServerTime.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/ConfigSection.h"
#include "Shared/PG2Utils.h"
#include "Store/PG2ControllerStore.h"

namespace
{
const TCHAR* const SequenceSection = TEXT("BoxingPassSeq");
const TCHAR* const EndKey = TEXT("End");
const TCHAR* const PointsKey = TEXT("Points");
const TCHAR* const ClaimedKey = TEXT("Claimed");

/** Also as a plain number of seconds. */
int64 ReadStartTime(const UPG2ControllerOnlineSettings& Settings)
{
	const FString Text = Settings.GetString(TEXT("StartTime"), SequenceSection);
	return Text.IsNumeric() ? FCString::Atoi64(*Text) : PG2Utils::ParseDateToUnixTime(Text);
}
}

void UPG2ControllerBoxingPass::ReadConfig(const UPG2ControllerOnlineSettings& Online)
{
	const FConfigSection Settings(Online, SequenceSection);
	bEnabled = Settings.GetBool(TEXT("Enabled"));
	bTutorialEnabled = Settings.GetBool(TEXT("TutorialEnabled"));
	UpdateSeason();
}

UPG2PlayerProfile& UPG2ControllerBoxingPass::GetProfile() const
{
	return *GameInstance->GetPlayerProfile();
}

// --- Seasons

UPG2ControllerBoxingPass::FSeason UPG2ControllerBoxingPass::FindSeason(int64 Now) const
{
	const UPG2ControllerOnlineSettings& Settings = *GameInstance->GetControllerOnlineSettings();
	const int64 Start = ReadStartTime(Settings);
	TArray<FSeason> Seasons;
	int64 Length = 0;
	for (int32 Number = 1;; ++Number)
	{
		const FString Key = TEXT("BPConf") + FString::FromInt(Number);
		const FString Days = Settings.GetStringFromList(Key, SequenceSection, 0, TEXT("null"));
		if (Days == TEXT("null"))
			break;
		if (!Days.IsNumeric() || FCString::Atoi(*Days) <= 0)
			continue;
		Length += FCString::Atoi(*Days) * SecondsPerDay;
		Seasons.Add({Settings.GetStringFromList(Key, SequenceSection, 1), Length});
	}
	if (Length == 0 || Now < Start)
		return {};

	// After the last season, the first one comes again.
	const int64 Round = (Now - Start) / Length * Length;
	for (const FSeason& Season : Seasons)
	{
		if (Now - Start - Round < Season.End)
			return {Season.Name, Start + Round + Season.End};
	}
	return {};
}

bool UPG2ControllerBoxingPass::UpdateSeason()
{
	const int64 Now = ServerTime::GetNow();
	if (!bEnabled || Now <= 0)
		return false;
	const FBoxingPassState& Pass = GetProfile().GetBoxingPass();
	if (Pass.bInitialised && IsSeasonHeld())
		return true;
	const FKeyedRecord Other = GetOtherSeason();
	const bool bEarly = IsSeasonAhead(Now);
	const bool bLeaves = Pass.bInitialised && (bEarly || Now >= Pass.SeasonEnd);
	// What was earned isn't lost with the season.
	const FLeftRewards Left = bLeaves && !bEarly ? TakeAllRewards() : FLeftRewards();
	if (bLeaves)
		LeaveSeason();
	if (!Pass.bInitialised || !GetProfile().IsBoxingPassLoaded())
		ReadSeason(FindSeason(Now));
	if (Pass.bInitialised && Pass.SeasonEnd == FCString::Atoi64(*Other.Get(EndKey)))
	{
		if (!bLeaves)
			GetOtherSeason().Clear();
		ReturnToSeason(Other);
	}
	// Whoever shows what they change asks for the season again.
	if (!Left.IsEmpty())
		GiveLeftRewards(*GameInstance, Left);
	return Pass.bInitialised;
}

bool UPG2ControllerBoxingPass::IsSeasonHeld() const
{
	const UPG2ControllerStore* Store = GameInstance->GetControllerStore();
	return GameInstance->GetControllerTimedEvents()->GetEventOfType(ETimedEvent::Fight)
		|| (Store && Store->IsPurchaseRunning());
}

bool UPG2ControllerBoxingPass::IsSeasonAhead(int64 Now) const
{
	const int64 End = GetProfile().GetBoxingPass().SeasonEnd;
	const int64 EndOfRunning = FindSeason(Now).End;
	// One that has other dates than the settings was moved, and goes on.
	return 0 < EndOfRunning && EndOfRunning < End && FindSeason(End - 1).End == End;
}

FKeyedRecord& UPG2ControllerBoxingPass::GetOtherSeason() const
{
	return GetProfile().GetNamedRecord(TEXT("LastBoxingPass"));
}

void UPG2ControllerBoxingPass::LeaveSeason()
{
	FBoxingPassState& Pass = GetProfile().GetBoxingPass();
	GetOtherSeason().Set(EndKey, FString::FromInt(Pass.SeasonEnd));
	GetOtherSeason().SetInt(PointsKey, Pass.Points);
	GetOtherSeason().Set(ClaimedKey, FString::Join(Pass.ClaimedRewards, TEXT(",")));
	GetProfile().ResetBoxingPass();
	Pass.bInitialised = false;
	GetProfile().Save();
}

void UPG2ControllerBoxingPass::ReturnToSeason(const FKeyedRecord& Season)
{
	FBoxingPassState& Pass = GetProfile().GetBoxingPass();
	Pass.Points = Season.GetInt(PointsKey);
	Season.Get(ClaimedKey).ParseIntoArray(Pass.ClaimedRewards, TEXT(","));
	GetProfile().Save();
}

void UPG2ControllerBoxingPass::ReadSeason(const FSeason& Season)
{
	const FConfigSection Settings(*GameInstance->GetControllerOnlineSettings(), Season.Name);
	if (Season.Name.IsEmpty() || !Settings.GetBool(TEXT("Enabled")))
		return;
	FBoxingPassState& Pass = GetProfile().GetBoxingPass();
	Pass.bInitialised = Pass.bEnabled = true;
	Pass.SeasonEnd = Season.End;
	Pass.LevelCount = Settings.GetCount(TEXT("Levels"));
	Pass.PointsPerLevel = Settings.GetInt(TEXT("ExpPerLevel"));
	Pass.bUseDefaultRewards = Settings.GetBool(TEXT("AutoRewardEnabled"));
	Pass.DefaultFreeReward = Settings.GetString(TEXT("AutoRewardFree"));
	Pass.DefaultPremiumReward = Settings.GetString(TEXT("AutoRewardPremium"));
	GetProfile().ParseBoxingPassLevelPoints(Settings.GetString(TEXT("ExpPerLevelRanges")));
	GetProfile().LoadBoxingPassRewards(
		[&](int32 Level) { return Settings.GetString(TEXT("Reward") + FString::FromInt(Level)); });
	GetProfile().SyncBoxingPassTime();
	GetProfile().Save();
}

int32 UPG2ControllerBoxingPass::GetSecondsLeft() const
{
	const FBoxingPassState& Pass = GetProfile().GetBoxingPass();
	const int64 Now = ServerTime::GetNow();
	if (!bEnabled || !Pass.bInitialised || Now <= 0)
		return 0;
	return static_cast<int32>(FMath::Clamp<int64>(Pass.SeasonEnd - Now, 0, MAX_int32));
}

// --- Levels

void UPG2ControllerBoxingPass::AddExperience(int32 Amount)
{
	FBoxingPassState& Pass = GetProfile().GetBoxingPass();
	if (Amount > 0 && bEnabled && Pass.bInitialised)
		Pass.Points = static_cast<int32>(FMath::Min<int64>(static_cast<int64>(Pass.Points) + Amount, MAX_int32));
}

UPG2ControllerBoxingPass::FPlace UPG2ControllerBoxingPass::GetPlace() const
{
	const UPG2PlayerProfile& Profile = GetProfile();
	const int32 Last = Profile.GetBoxingPassLevelCount();
	FPlace Place;
	Place.Experience = GetProfile().GetBoxingPass().Points;
	for (; Place.CompleteLevels < Last; ++Place.CompleteLevels)
	{
		Place.Need = Profile.GetBoxingPassLevelPoints(Place.CompleteLevels + 1);
		if (Place.Experience < Place.Need)
			return Place;
		Place.Experience -= Place.Need;
	}
	Place.Experience = Place.Need;
	return Place;
}

int32 UPG2ControllerBoxingPass::GetMaxLevel() const
{
	return GetProfile().GetBoxingPassLevelCount();
}

int32 UPG2ControllerBoxingPass::GetCurrentLevel() const
{
	return GetPlace().CompleteLevels;
}

float UPG2ControllerBoxingPass::GetFractionalLevel() const
{
	const FPlace Place = GetPlace();
	const bool bEnd = Place.CompleteLevels >= GetMaxLevel() || Place.Need <= 0;
	return static_cast<float>(Place.CompleteLevels)
		+ (bEnd ? 0.0f : static_cast<float>(Place.Experience) / static_cast<float>(Place.Need));
}

int32 UPG2ControllerBoxingPass::GetCurrentLevelNeed() const
{
	return GetPlace().Need;
}

int32 UPG2ControllerBoxingPass::UpdateLevelProgress() const
{
	return GetPlace().Experience;
}

// --- Rewards

FString UPG2ControllerBoxingPass::GetReward(int32 Level, bool bPremium) const
{
	const FBoxingPassState& Pass = GetProfile().GetBoxingPass();
	const TArray<FString>& Rewards = bPremium ? Pass.PremiumRewards : Pass.FreeRewards;
	return Rewards.IsValidIndex(Level - 1) ? Rewards[Level - 1] : FString();
}

FString UPG2ControllerBoxingPass::GetLevelRewards(int32 Level) const
{
	return ChooseReward(*GameInstance, GetReward(Level, false)) + TEXT(",")
		+ ChooseReward(*GameInstance, GetReward(Level, true));
}

bool UPG2ControllerBoxingPass::CanClaimReward(int32 Level, bool bPremium, bool bPassRequired) const
{
	return Level >= 1 && Level <= GetCurrentLevel()
		&& (!bPremium || !bPassRequired || GetProfile().HasPremiumBoxingPass())
		&& !GetProfile().IsBoxingPassRewardClaimed(Level, bPremium) && !GetReward(Level, bPremium).IsEmpty();
}

bool UPG2ControllerBoxingPass::HasClaimableReward() const
{
	for (int32 Level = GetCurrentLevel(); Level >= 1; --Level)
	{
		if (CanClaimReward(Level, false) || CanClaimReward(Level, true))
			return true;
	}
	return false;
}

FString UPG2ControllerBoxingPass::GetRewardSource(bool bPremium)
{
	return bPremium ? TEXT("paid_boxing_pass") : TEXT("free_boxing_pass");
}

FString UPG2ControllerBoxingPass::TakeReward(int32 Level, bool bPremium)
{
	GetProfile().SetBoxingPassRewardClaimed(Level, bPremium);
	return ChooseReward(*GameInstance, GetReward(Level, bPremium));
}

void UPG2ControllerBoxingPass::ClaimReward(int32 Level, bool bPremium)
{
	if (!CanClaimReward(Level, bPremium))
		return;
	GrantEventReward(*GameInstance, TakeReward(Level, bPremium), GetRewardSource(bPremium));
	GetProfile().Save();
}

FLeftRewards UPG2ControllerBoxingPass::TakeAllRewards()
{
	FLeftRewards Left;
	for (int32 Level = 1; Level <= GetCurrentLevel(); ++Level)
	{
		for (const bool bPremium : {false, true})
		{
			if (CanClaimReward(Level, bPremium))
				Left.FindOrAdd(GetRewardSource(bPremium)).Add(TakeReward(Level, bPremium));
		}
	}
	return Left;
}

void UPG2ControllerBoxingPass::BuyPremiumPass()
{
	if (GetProfile().HasPremiumBoxingPass())
		return;
	GetProfile().SetPremiumBoxingPass();
	GetProfile().Save();
	// There, too, some rewards are for owners of the pass.
	if (UPG2ControllerRoadToGlory* Road = GameInstance->GetControllerRoadToGlory())
		Road->GrantPremiumRewards();
}
