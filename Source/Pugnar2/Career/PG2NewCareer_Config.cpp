#include "Career/PG2NewCareer.h"

#include "Career/FightMode.h"
#include "Career/PG2CareerSection.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Shared/FightTypeTitle.h"
#include "Shared/PG2Utils.h"

namespace
{
constexpr int32 MostChapters = 10;
constexpr int32 MostStages = 25;
constexpr int32 MostOpponents = 10;
constexpr int32 MostMinigames = 5;
constexpr int32 MostTutorials = 10;
constexpr int32 MostTutorialOpponents = 5;
constexpr int32 MostRewards = 3;

const TCHAR* const LongEnd = TEXT("_Config");
const TCHAR* const DefaultArena = TEXT("Level04/Level04Gym");
const TCHAR* const DefaultItems = TEXT("normal_gloves_5, normal_pants_5, normal_shoes_5, hair_16");
const TCHAR* const TutorialSection = TEXT("Tutorials");

FString Numbered(const FString& Text, int32 Number)
{
	return Text + FString::FromInt(Number);
}

/** The first table knows no short keys. */
FString ChooseEntry(const FCareerSection& Section, const FString& Key, bool bShortKeys)
{
	return bShortKeys ? Section.ChooseKey(Key, LongEnd) : Key + LongEnd;
}

FCareerMapPosition ReadPosition(const FCareerSection& Section, const FString& Key, FCareerMapPosition Default = {})
{
	return {Section.GetFloat(Key, 0, Default.X), Section.GetFloat(Key, 1, Default.Y)};
}
}

void UPG2NewCareer::ReadSingleChapterTable()
{
	ReadChapters(Chapters, TEXT("Chapter"), FString(), false, TEXT("Coins 100"));
}

void UPG2NewCareer::ReadChapterTable(
	TArray<FCareerChapterSettings>& OutTable, const FString& SectionPrefix, const FString& FallbackPrefix)
{
	ReadChapters(OutTable, SectionPrefix, FallbackPrefix, true, TEXT("Coins 50"));
}

void UPG2NewCareer::ReadChapters(TArray<FCareerChapterSettings>& OutTable, const FString& SectionPrefix,
	const FString& FallbackPrefix, bool bShortKeys, const FString& DefaultReward)
{
	constexpr float DefaultZoom = 2.5f;
	int32 SideEvents = 0, RegularStages = 0;

	OutTable.Empty();
	for (int32 Number = 1; Number <= MostChapters; ++Number)
	{
		const FCareerSection Section(GetSettings(), SectionPrefix, FallbackPrefix, Number);
		if (Section.Get(TEXT("MapPos")).IsEmpty())
			return;

		FCareerChapterSettings& Chapter = OutTable.AddDefaulted_GetRef();
		Chapter.Name = Section.Get(TEXT("Name"));
		Chapter.MapPosition = ReadPosition(Section, TEXT("MapPos"), {0.215f, 0.4f});
		Chapter.MapZoom = Section.GetFloat(TEXT("MapZoom"), 0, DefaultZoom);
		Chapter.LogoMapPosition = ReadPosition(Section, TEXT("LogoMapPos"), Chapter.MapPosition);
		for (int32 Stage = 1; Stage <= MostStages; ++Stage)
		{
			const FString Key = FString::Printf(TEXT("S%02d"), Stage);
			if (Section.Get(ChooseEntry(Section, Key, bShortKeys)).IsEmpty())
				break;
			FCareerStageSettings& Added = Chapter.Stages.Add_GetRef(ReadStage(Section, Key, bShortKeys, DefaultReward));
			Added.ProgressNumber = Added.IsSideEvent() ? ++SideEvents : ++RegularStages;
		}
	}
}

FCareerStageSettings UPG2NewCareer::ReadStage(
	const FCareerSection& Section, const FString& Key, bool bShortKeys, const FString& DefaultReward)
{
	const FString Entry = ChooseEntry(Section, Key, bShortKeys);
	FCareerStageSettings Stage;
	Stage.StageTag = Section.GetOwnPiece(Entry, 0);
	Stage.StageReward = Section.GetOwnPiece(Entry, 1, DefaultReward);
	Stage.MapPosition = ReadPosition(Section, Key + TEXT("_MapPos"));
	for (const FString& Place : PG2Utils::SplitString(Section.Get(Key + TEXT("_Links")), TEXT(","), true, true))
		Stage.UnlockedSideEvents.Add(FCString::Atoi(*Place));
	Stage.ItemsUnlock =
		Section.GetOwn(Key + (GameInstance->IsShopInventoryEnabled() ? TEXT("_ItemsUnlock2") : TEXT("_ItemsUnlock")));
	for (int32 Tier = 0; Tier < CareerTierCount; ++Tier)
		Stage.Tiers[Tier] = ReadTier(Section, Numbered(Key + TEXT("_T"), Tier + 1), bShortKeys);
	FCareerEventSettings& MainFight = Stage.Tiers[MainTier];
	// Nobody can win more than there is beside it.
	MainFight.TierWins = FMath::Min(
		MainFight.TierWins, Stage.Tiers[MainTier - 1].GetFightCount() + Stage.Tiers[MainTier + 1].GetFightCount());
	Stage.EventType = MainFight.EventType;
	return Stage;
}

FCareerEventSettings UPG2NewCareer::ReadTier(const FCareerSection& Section, const FString& Key, bool bShortKeys)
{
	const FString Entry = ChooseEntry(Section, Key, bShortKeys);
	FCareerEventSettings Tier;
	Tier.EventWord = Section.GetPiece(Entry, 0);
	Tier.TierWins = Section.GetNumber(Entry, 1, 0);
	Tier.Arena = Section.GetOwn(Key + TEXT("_Arena"), Section.GetPiece(Entry, 2, DefaultArena));
	for (int32 Number = 1; Number <= MostOpponents; ++Number)
	{
		FEventOpponent Opponent =
			ReadOpponent(Section.Name, Numbered(Key + TEXT("_B"), Number), Section.FallbackPrefix);
		if (Opponent.DisplayName.IsEmpty())
			break;
		Tier.Opponents.Add(MoveTemp(Opponent));
	}
	for (int32 Number = 1; Number <= MostMinigames; ++Number)
	{
		const FString Minigame = Numbered(Key + TEXT("_Minigame"), Number);
		const FString Word = Section.GetOwnPiece(Minigame, 0);
		if (Word.IsEmpty())
			continue;
		Tier.EventWord = TEXT("gym");
		Tier.Minigames.Add({FFightMode::ParseStageWord(Word), Section.GetOwnNumber(Minigame, 1, 0),
			Section.GetOwn(Minigame), Section.GetOwnPieces(Minigame + TEXT("_Rewards"), MostRewards)});
	}
	Tier.EventType = FFightMode::ParseStageWord(Tier.EventWord);
	Tier.DisplayName = FightTypeTitle(Tier.EventWord).ToString();
	return Tier;
}

FEventOpponent UPG2NewCareer::ReadOpponent(
	const FString& SectionName, const FString& Key, const FString& AppearancePrefix)
{
	constexpr int32 DefaultStat = 25;
	const FCareerSection Section(GetSettings(), SectionName);
	const FString Entry = Section.ChooseKey(Key, TEXT("_Profile"));
	FEventOpponent Opponent;
	if (!Section.HasOwn(Entry))
		return Opponent;

	const TArray<FString> Pieces = GetSettings().GetStringArray(Entry, SectionName);
	const auto GetPiece = [&Pieces](int32 Index, const FString& Default = {})
	{ return Pieces.IsValidIndex(Index) ? Pieces[Index] : Default; };
	const auto GetNumber = [&GetPiece](int32 Index, int32 Default)
	{
		const FString Piece = GetPiece(Index);
		return Piece.IsNumeric() ? FCString::Atoi(*Piece) : Default;
	};
	Opponent.Country = GetPiece(0, Opponent.Country);
	Opponent.SetName(GetPiece(1, TEXT("Boxer")));
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
		Opponent.Stats[Stat] = GetNumber(2 + Stat, DefaultStat);
	Opponent.AIProfile = GetPiece(6, TEXT("Easy1_NFW"));
	Opponent.AIProfile1 = Opponent.AIProfile2 = Opponent.AIProfile3 = Opponent.AIProfile;
	Opponent.Param7 = GetPiece(7, TEXT("1"));
	Opponent.Param10 = GetPiece(10);

	const UPG2ControllerItems* Items = GameInstance->GetControllerItems();
	const FString SpecialMove = GetPiece(8);
	if (Items && Items->FindSpecialMove(SpecialMove)
		&& GetSettings().GetBool(TEXT("SpecialMoveFix"), TEXT("OptionsConfiguration"), true))
	{
		Opponent.SpecialMoveId = SpecialMove;
		Opponent.SpecialMoveLevel = GetNumber(9, 1);
	}

	const FOpponentLook Look = ReadLook(Section, Key, GetPiece(11), AppearancePrefix);
	Opponent.Appearance = FFighterAppearance::FromHexCode(Look.Morphs);
	Opponent.ItemIds = PG2Utils::SplitString(Look.Items, TEXT(","), true, true);
	for (const TCHAR* End : {TEXT("_R"), TEXT("_Rewards2"), TEXT("_Rewards")})
	{
		if (Opponent.Rewards.IsEmpty())
			Opponent.Rewards = Section.GetOwnPieces(Key + End, MostRewards);
	}
	return Opponent;
}

UPG2NewCareer::FOpponentLook UPG2NewCareer::ReadLook(
	const FCareerSection& Section, const FString& Key, const FString& Model, const FString& AppearancePrefix)
{
	FOpponentLook Look;
	const auto Read = [&Look](const FCareerSection& From, const FString& LookKey)
	{
		Look.Morphs = From.GetOwn(LookKey + TEXT("_M"), From.GetOwn(LookKey + TEXT("_Morphs"), Look.Morphs));
		Look.Items = From.GetOwn(LookKey + TEXT("_I"), From.GetOwn(LookKey + TEXT("_Items"), Look.Items));
	};
	FString Chapter, ModelKey;
	if (Model.Split(TEXT("."), &Chapter, &ModelKey))
	{
		if (!AppearancePrefix.IsEmpty())
			Chapter.RemoveFromStart(TEXT("C"));
		Read(FCareerSection(GetSettings(), AppearancePrefix + Chapter), ModelKey);
	}
	Read(Section, Key);

	const bool bFirstTable = AppearancePrefix.IsEmpty();
	if (!bFirstTable)
		BorrowLook(Look);
	if (Look.Items.IsEmpty())
		Look.Items = DefaultItems;
	if (bFirstTable && !Look.Morphs.IsEmpty())
		AppearancePool.Add(Look);
	return Look;
}

void UPG2NewCareer::BorrowLook(FOpponentLook& Look)
{
	const bool bComplete = !Look.Morphs.IsEmpty() && !Look.Items.IsEmpty();
	// A whole body brings its own look.
	if (bComplete || AppearancePool.IsEmpty() || Look.Items.Contains(TEXT("body")))
		return;
	const int32 Index = FRandomStream(BoxersDefaultApperanceSeed++).RandHelper(AppearancePool.Num());
	if (Look.Morphs.IsEmpty())
		Look.Morphs = AppearancePool[Index].Morphs;
	if (Look.Items.IsEmpty())
		Look.Items = AppearancePool[Index].Items;
	AppearancePool.RemoveAt(Index);
}

void UPG2NewCareer::ReadTutorialFights()
{
	const FCareerSection Section(GetSettings(), TutorialSection);
	TutorialFights.Empty();
	for (int32 Number = 0; Number < MostTutorials; ++Number)
	{
		const FString Key = FString::Printf(TEXT("T%02d"), Number);
		if (!Section.HasOwn(Key + LongEnd))
			return;
		FCareerEventSettings& Fight = TutorialFights.AddDefaulted_GetRef();
		Fight.SetEventWord(Section.GetOwnPiece(Key + LongEnd, 0));
		Fight.IsTutorialFight = true;
		Fight.Arena = Section.GetOwnPiece(Key + LongEnd, 1, DefaultArena);
		for (int32 Reward = 0; Reward < MostRewards; ++Reward)
			Fight.BaseRewards[Reward] = Section.GetOwnPiece(Key + TEXT("_BaseReward"), Reward);
		for (int32 Boxer = 1; Boxer <= MostTutorialOpponents; ++Boxer)
		{
			FEventOpponent Opponent = ReadOpponent(TutorialSection, Numbered(Key + TEXT("_B"), Boxer), FString());
			if (!Opponent.DisplayName.IsEmpty())
				Fight.Opponents.Add(MoveTemp(Opponent));
		}
	}
}
