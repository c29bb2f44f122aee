#include "Events/PG2ControllerRoadToGlory.h"

#include "Events/EventFights.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

namespace
{
const TCHAR* const ConfigSection = TEXT("RoadToGlory");
const TCHAR* const RewardsSection = TEXT("RoadToGloryRewards");
const TCHAR* const CostLevelKey = TEXT("CurrentFightCostLevel");

FString GetPaidKey(int32 CostLevel)
{
	return TEXT("FightPaid") + FString::FromInt(CostLevel);
}
}

bool UPG2ControllerRoadToGlory::IsFightPaid(int32 CostLevel) const
{
	return GetRecord().GetInt(GetPaidKey(CostLevel)) != 0;
}

int32 UPG2ControllerRoadToGlory::GetCurrentFightCostLevel() const
{
	return GetRecord().GetInt(CostLevelKey);
}

int32 UPG2ControllerRoadToGlory::GetCurrentFightDifficulty() const
{
	return GetRecord().GetInt(GetDifficultyKey(IsRightSide()));
}

FString UPG2ControllerRoadToGlory::GetStageText(int32 Last) const
{
	return FString::Printf(TEXT("%d/%d"), GetCurrentFightDifficulty(), Last);
}

int32 UPG2ControllerRoadToGlory::GetRiskReward(int32 CostLevel, int32 Element) const
{
	return GetSettings().GetIntFromList(
		TEXT("FightRiskReward") + FString::FromInt(CostLevel), ConfigSection, Element, -1);
}

int32 UPG2ControllerRoadToGlory::GetFightReward(int32 CostLevel) const
{
	return GetRiskReward(CostLevel, 1) * (IsBoxerOfferOwned() ? 2 : 1);
}

FString UPG2ControllerRoadToGlory::GetFightRewardText() const
{
	return GetSettings().GetString(
		TEXT("RewardFightLevel") + FString::FromInt(GetCurrentFightDifficulty()), RewardsSection);
}

void UPG2ControllerRoadToGlory::StartFight(int32 CostLevel)
{
	// The price is paid, whatever happens now.
	GetRecord().SetInt(GetPaidKey(CostLevel), 1);
	GetRecord().SetInt(CostLevelKey, CostLevel);
	GetProfile().Save();

	FCareerEventSettings Fight;
	Fight.SetEventWord(TEXT("RoadToGlory"));
	Fight.Arena =
		GetSettings().GetString(GetSide(IsRightSide()) + TEXT("Map") + FString::FromInt(GetCurrentFightDifficulty()),
			TEXT("RoadToGloryEventSettings"));
	Fight.BaseRewards[0] = GetStake();
	Fight.Opponents.Add(MakeOpponent());
	EventFights::Open(*GameInstance, Fight);
}

void UPG2ControllerRoadToGlory::OnFightStarting()
{
	// It has ended since he paid. For this fight it goes on.
	if (!HasJoined())
		std::swap(GetRecord(), GetProfile().GetNamedRecord(LastEvent));
}

void UPG2ControllerRoadToGlory::OnFightWon()
{
	if (!HasJoined())
		return;
	GetRecord().SetInt(GetDifficultyKey(IsRightSide()), GetCurrentFightDifficulty() + 1);
	GetRecord().SetInt(GetPaidKey(GetCurrentFightCostLevel()), 0);
	AddPoints(GetFightReward(GetCurrentFightCostLevel()));
}

FString UPG2ControllerRoadToGlory::GetStake() const
{
	const FString Reward = GetFightRewardText();
	return Reward.IsEmpty() ? GetSettings().GetString(TEXT("RewardFightBase"), RewardsSection) : Reward;
}

// --- The opponent comes from the other boxer's section. The harder entries of a side go before the easier ones of both

FString UPG2ControllerRoadToGlory::FindAtDifficulty(
	const FString& Section, const FString& Key, int32 Difficulty, int32 Element) const
{
	const FString Entry = Key + FString::FromInt(Difficulty);
	const FString Own = GetSettings().GetStringFromList(GetSide(IsRightSide()) + Entry, Section, Element);
	return Own.IsEmpty() ? GetSettings().GetStringFromList(Entry, Section, Element) : Own;
}

FString UPG2ControllerRoadToGlory::FindByDifficulty(const FString& Section, const FString& Key, int32 Element) const
{
	for (int32 Difficulty = GetCurrentFightDifficulty(); Difficulty >= 0; --Difficulty)
	{
		const FString Found = FindAtDifficulty(Section, Key, Difficulty, Element);
		if (!Found.IsEmpty())
			return Found;
	}
	return FString();
}

int32 UPG2ControllerRoadToGlory::FindBracket() const
{
	const int32 Level = GetRecord().GetInt(TEXT("BoxerLevel"));
	const int32 Count = GetSettings().GetCount(TEXT("DifficultyBracketsCount"), ConfigSection);
	for (int32 Bracket = 1; Bracket <= Count; ++Bracket)
	{
		if (Level < GetSettings().GetInt(TEXT("DifficultyBracket") + FString::FromInt(Bracket), ConfigSection))
			return Bracket;
	}
	return Count;
}

TArray<FString> UPG2ControllerRoadToGlory::FindItems(const FString& Section, const FString& Profile) const
{
	const FString General = TEXT("Boxer_Profile_Items");
	for (const FString& Key : {Profile + TEXT("_Items"), General})
	{
		for (int32 Difficulty = GetCurrentFightDifficulty(); Difficulty >= 0; --Difficulty)
		{
			for (const FString& Side : {GetSide(IsRightSide()), FString()})
			{
				const TArray<FString> Items =
					GetSettings().GetStringArray(Side + Key + FString::FromInt(Difficulty), Section);
				if (!Items.IsEmpty())
					return Items;
			}
		}
	}
	return GetSettings().GetStringArray(General, Section);
}

FString UPG2ControllerRoadToGlory::FindMorphs(const FString& Section) const
{
	const FString Key = TEXT("Boxer_Morphs");
	const int32 Hardest = GetCurrentFightDifficulty();
	for (int32 Difficulty = Hardest; Difficulty >= 0; --Difficulty)
	{
		// The look of an easier fight, as it is in this one.
		const FString Found = GetSettings().GetString(
			GetSide(IsRightSide()) + Key + FString::FromInt(Difficulty) + FString::FromInt(Hardest), Section);
		if (!Found.IsEmpty())
			return Found;
	}
	return GetSettings().GetString(Key, Section);
}

FEventOpponent UPG2ControllerRoadToGlory::MakeOpponent() const
{
	const FString Section = TEXT("RoadToGlory_") + GetBoxer(!IsRightSide());
	// Weaker players' opponents stand in for those that the configuration lacks.
	int32 Bracket = FindBracket();
	FString Profile;
	do
	{
		Profile = FString::Printf(TEXT("Boxer_Profile_db%d_"), Bracket);
	} while (FindByDifficulty(Section, Profile, 0).IsEmpty() && --Bracket >= 1);

	const auto ReadElement = [&](EventFights::EOpponentEntry Element)
	{
		const int32 Index = static_cast<int32>(Element);
		return Element == EventFights::EOpponentEntry::AIProfile
			? FindAtDifficulty(Section, Profile, GetCurrentFightDifficulty(), Index)
			: FindByDifficulty(Section, Profile, Index);
	};
	FEventOpponent Opponent =
		EventFights::MakeOpponent(GetSettings().GetString(TEXT("Boxer_Name"), Section), *GameInstance, ReadElement);
	// Without a number of his own he gets up as his profile lets him.
	Opponent.Param7 = ReadElement(EventFights::EOpponentEntry::Param7);
	Opponent.ItemIds = FindItems(Section, Profile);
	Opponent.Appearance = FFighterAppearance::FromHexCode(FindMorphs(Section));
	return Opponent;
}

FString UPG2ControllerRoadToGlory::GetCurrentFightDifficultyLabel() const
{
	constexpr int32 Step = 20;
	static const TCHAR* const Labels[] = {TEXT("EASY"), TEXT("MEDIUM"), TEXT("HARD"), TEXT("IMPOSSIBLE!")};
	const UPG2FighterProfile* Fighter = GetProfile().GetCurrentFighter();
	if (!Fighter)
		return Labels[0];
	const FEventOpponent Opponent = MakeOpponent();
	int32 Lead = 0;
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
		Lead += Opponent.Stats[Stat] - Fighter->GetStatWithBonus(static_cast<EFighterStat>(Stat));
	return Labels[FMath::Clamp(Lead / Step, 0, static_cast<int32>(std::size(Labels)) - 1)];
}
