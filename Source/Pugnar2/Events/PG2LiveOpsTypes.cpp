#include "Events/PG2LiveOpsTypes.h"

#include "Core/Text.h"
#include "Profile/KeyedRecord.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/GameText.h"
#include "Shared/PG2Utils.h"

namespace
{
const TCHAR* const Texts = TEXT("LIVE OPS");
constexpr int32 KindCount = static_cast<int32>(ELiveOpsTaskKind::Max);

struct FKindRow
{
	const TCHAR* Name;
	/** Its description has "_DESC" behind it. */
	const TCHAR* TitleKey;
};

// In the order of ELiveOpsTaskKind, from its second on.
constexpr FKindRow Kinds[] = {
	{TEXT("WinUsingOnlyLeftPunches"), TEXT("TASK_LEFT_HANDED")},
	{TEXT("WinUsingOnlyRightPunches"), TEXT("TASK_RIGHT_HANDED")},
	{TEXT("WinByPoints"), TEXT("TASK_WIN_BY_POINTS")},
	{TEXT("NoSpecialMoves"), TEXT("TASK_EASY_PEASY")},
	{TEXT("WinWithoutGettingKnockedDown"), TEXT("TASK_TITAN_JAW")},
	{TEXT("EarnStarInCareer"), TEXT("TASK_STARS_COLLECTOR")},
	{TEXT("GainXP"), TEXT("TASK_XP_HOARDER")},
	{TEXT("ComboMaker"), TEXT("TASK_COMBO_MASTER")},
	{TEXT("TournamentTopGun"), TEXT("TASK_TOP_GUN")},
	{TEXT("WinWithPremiumSet"), TEXT("TASK_PREMIUM_TIME")},
	{TEXT("WinFightInTime"), TEXT("TASK_FASTER_THAN_LIGHT")},
	{TEXT("WinFightInRound"), TEXT("TASK_SPEEDY_MAN")},
	{TEXT("DefeatBoxingNightBosses"), TEXT("TASK_BOXING_NIGHT_KING")},
	{TEXT("WinWithoutUsingFocusPunch"), TEXT("TASK_FORGET_FOCUS")},
	{TEXT("WinUsingBoosts"), TEXT("TASK_BOOSTED")},
	{TEXT("WinFightInBoxingNight"), TEXT("TASK_CHALLENGER")},
	{TEXT("EarnCoins"), TEXT("TASK_PRIZEFIGHTER")},
	{TEXT("EarnDiamonds"), TEXT("TASK_PRIZEFIGHTER")},
	{TEXT("CompleteGymTraining"), TEXT("TASK_GYM_RAT")},
	{TEXT("ParticipateInTournament"), TEXT("TASK_CONTENDER")},
	{TEXT("PerformCounterattack"), TEXT("TASK_FIGHT_BACK")},
	{TEXT("PerformDodge"), TEXT("TASK_DODGER")},
	{TEXT("PlayLottery"), TEXT("TASK_GAMBLER")},
	{TEXT("CollectItems"), TEXT("TASK_COLLECTOR")},
	{TEXT("PerformHaymaker"), TEXT("TASK_POWERFUL_PUNCHES")},
	{TEXT("WinOnlineFight"), TEXT("TASK_WORLD_CONQUEROR")},
	{TEXT("UseBoostInOnlineFight"), TEXT("TASK_SPECIAL_AID")},
	{TEXT("DisorientEnemy"), TEXT("TASK_DIRTY_FIGHTING")},
	{TEXT("GatherPointsInMinigames"), TEXT("TASK_PRACTICE_MAKES_PERFECT")},
	{TEXT("AchieveXPlaceInRegional"), TEXT("TASK_WORLD_CLASS_GLADIATOR")},
	{TEXT("RankUpInRegional"), TEXT("TASK_LADDER_UP")},
	{TEXT("SuperFighter"), TEXT("TASK_SUPER_FIGHTER")},
	{TEXT("FocusedBody"), TEXT("TASK_FOCUSED_BODY")},
	{TEXT("SpendSC"), TEXT("TASK_LEPRECHAUN")},
	{TEXT("SpendHC"), TEXT("TASK_BLINKY_PAYMENT")},
	{TEXT("BuyShopItemForSC"), TEXT("TASK_CLASSIC_BRAND")},
	{TEXT("BuyShopItemForHC"), TEXT("TASK_PREMIUM_BRAND")},
	{TEXT("BuyFighter"), TEXT("TASK_NEW_CHALLENGER")},
	{TEXT("WatchRV"), TEXT("TASK_BREAK_TIME")},
	{TEXT("CompleteDailyTask"), TEXT("TASK_DAILY_TRAINING")},
	{TEXT("CollectDailyTaskReward"), TEXT("TASK_DAILY_REWARD")},
	{TEXT("MakeIAPPurchase"), TEXT("TASK_PLATINUM_CARD")},
	{TEXT("WinOnlineFightInRow"), TEXT("TASK_KING_OF_COMBAT")},
	{TEXT("EarnCoinsInOnlineFight"), TEXT("TASK_GOLD_DIGGER")},
	{TEXT("KnockOutOpponentInOnlineFight"), TEXT("TASK_MORTAL_FIGHTER")},
	{TEXT("KnockOutOpponentInRoundXInOnlineFight"), TEXT("TASK_TACTICAL_FIGHTER")},
	{TEXT("WinOnlineFightUsingXCounterattacks"), TEXT("TASK_OPPORTUNIST")},
	{TEXT("BuxEmUp"), TEXT("TASK_BUXEMUP")},
	{TEXT("RisingStar"), TEXT("TASK_RISINGSTAR")},
	{TEXT("UpgradeChamp"), TEXT("TASK_UPGRADECHAMP")},
	{TEXT("GlamourGlove"), TEXT("TASK_GLAMOURGLOVE")},
	{TEXT("CareerCrusader"), TEXT("TASK_CAREERCRUSADER")},
};
static_assert(std::size(Kinds) == KindCount - 1);

const FKindRow* FindRow(ELiveOpsTaskKind Kind)
{
	const int32 Index = static_cast<int32>(Kind) - 1;
	return Index >= 0 && Index < KindCount - 1 ? &Kinds[Index] : nullptr;
}

/** What a saved task calls its members, behind "T" and its number. */
template <typename Visitor>
void VisitNumbers(Visitor&& Visit)
{
	Visit(TEXT("EC"), &FLiveOpsTask::Progress, 0);
	Visit(TEXT("EN"), &FLiveOpsTask::Target, 1);
	Visit(TEXT("TA"), &FLiveOpsTask::TasksToUnlock, 0);
	Visit(TEXT("TI"), &FLiveOpsTask::TimeToUnlock, 0);
	Visit(TEXT("SPA"), &FLiveOpsTask::SkipPrice, 0);
	Visit(TEXT("SPL"), &FLiveOpsTask::SkipVideoCount, 0);
	Visit(TEXT("CO"), &FLiveOpsTask::bCompleted, 0);
	Visit(TEXT("CL"), &FLiveOpsTask::bClaimed, 0);
	Visit(TEXT("SPC"), &FLiveOpsTask::bSkippable, 0);
	Visit(TEXT("SPS"), &FLiveOpsTask::bSkipped, 0);
	Visit(TEXT("EA"), &FLiveOpsTask::bUnlocked, 0);
	Visit(TEXT("WU"), &FLiveOpsTask::bUnlockFlagWU, 0);
	Visit(TEXT("CT"), &FLiveOpsTask::bCompletedBySkip, 0);
	Visit(TEXT("UC"), &FLiveOpsTask::bUnlockedByDefault, 1);
}

struct FTextMember
{
	const TCHAR* Key;
	FString FLiveOpsTask::*Member;
};
constexpr FTextMember TextMembers[] = {
	{TEXT("R"), &FLiveOpsTask::Reward},
	{TEXT("EX"), &FLiveOpsTask::ParamText},
	{TEXT("SPT"), &FLiveOpsTask::SkipCurrency},
};

FString GetTaskKey(int32 Number, const TCHAR* Key)
{
	return FString::Printf(TEXT("T%d%s"), Number, Key);
}

TArray<FString> SplitWords(const TArray<FString>& Entry, int32 Index)
{
	TArray<FString> Words;
	if (Entry.IsValidIndex(Index))
		Entry[Index].ParseIntoArrayWS(Words);
	return Words;
}

int32 ReadNumber(const FString& Text, int32 Default)
{
	return Text.IsNumeric() ? FCString::Atoi(*Text) : Default;
}

/** Texts of an event may be keys of the translations that come with it. */
FString Localize(const UPG2ControllerOnlineSettings& Settings, const FString& Text)
{
	return Text.StartsWith(TEXT("LIVEOPS_")) ? Settings.GetGlossetText(TEXT("LIVEOPS"), Text) : Text;
}
}

// --- Kinds

const TCHAR* FLiveOpsTask::KindToString(ELiveOpsTaskKind Kind)
{
	const FKindRow* Row = FindRow(Kind);
	return Row ? Row->Name : TEXT("");
}

ELiveOpsTaskKind FLiveOpsTask::KindFromString(const FString& Name)
{
	for (int32 Index = 0; Index < KindCount - 1; ++Index)
	{
		if (Name == Kinds[Index].Name)
			return static_cast<ELiveOpsTaskKind>(Index + 1);
	}
	return ELiveOpsTaskKind::None;
}

FString FLiveOpsTask::GetTitle() const
{
	const FKindRow* Row = FindRow(Kind);
	return Row ? GetText(Texts, Row->TitleKey) : FString();
}

FString FLiveOpsTask::GetDescription(bool bAllBoxingNights) const
{
	const FKindRow* Row = FindRow(Kind);
	if (!Row)
		return FString();
	FString Key = FString(Row->TitleKey) + TEXT("_DESC");
	const int32 Param = GetParamInt();
	switch (Kind)
	{
	case ELiveOpsTaskKind::TournamentTopGun:
		Key += Param == 1 ? TEXT("") : TEXT("2");
		break;
	case ELiveOpsTaskKind::WinFightInRound:
		Key += Param == 2 ? TEXT("2") : Param == 3 ? TEXT("3") : TEXT("");
		break;
	case ELiveOpsTaskKind::KnockOutOpponentInRoundXInOnlineFight:
		if (Param < 1 || Param > 3)
			return FString();
		Key += Param == 1 ? FString() : FString::FromInt(Param);
		break;
	case ELiveOpsTaskKind::DefeatBoxingNightBosses:
		Key += bAllBoxingNights ? TEXT("2") : TEXT("");
		break;
	case ELiveOpsTaskKind::EarnCoins:
		Key = TEXT("TASK_PRIZEFIGHTER_COINS_DESC");
		break;
	case ELiveOpsTaskKind::EarnDiamonds:
		Key = TEXT("TASK_PRIZEFIGHTER_DIAMONDS_DESC");
		break;
	default:
		break;
	}
	return GetCountedText(Texts, Key, Target).Replace(TEXT("<Y>"), *ParamText);
}

// --- Tasks

bool FLiveOpsTask::Read(const TArray<FString>& Entry)
{
	const TArray<FString> What = SplitWords(Entry, 0);
	Kind = What.IsEmpty() ? ELiveOpsTaskKind::None : KindFromString(What[0]);
	if (Kind == ELiveOpsTaskKind::None)
		return false;
	Target = FMath::Max(What.Num() > 1 ? ReadNumber(What[1], 1) : 1, 1);
	ParamText = What.Num() > 2 ? What[2] : FString();
	Reward = Entry.Num() > 1 && !Entry[1].IsEmpty() ? Entry[1] : TEXT("Coins 100");
	ReadLock(Entry.Num() > 2 ? Entry[2] : FString());

	const TArray<FString> Skip = SplitWords(Entry, 3);
	// There is no less than one video.
	bSkippable = Skip.Num() == 3 && Skip[0] == TEXT("Skip")
		&& ReadNumber(Skip[1], INDEX_NONE) >= (Skip[2] == TEXT("RV") ? 1 : 0);
	if (!bSkippable)
		return true;
	SkipPrice = ReadNumber(Skip[1], 0);
	SkipCurrency = Skip[2] == TEXT("RV") || Skip[2] == TEXT("SC") ? Skip[2] : TEXT("HC");
	SkipVideoCount = SkipCurrency == TEXT("RV") ? SkipPrice : 0;
	return true;
}

void FLiveOpsTask::ReadLock(const FString& Text)
{
	TArray<FString> Words;
	Text.ParseIntoArrayWS(Words);
	if (Words.Num() >= 2)
	{
		TasksToUnlock = Words[0] == TEXT("TasksToUnlock") ? ReadNumber(Words[1], 0) : 0;
		TimeToUnlock = Words[0] == TEXT("TimeToUnlock") ? ReadNumber(Words[1], 0) : 0;
		bUnlockedByDefault = Words.Num() < 3 || Words[2] == TEXT("true");
	}
	bUnlocked = TasksToUnlock <= 0 && TimeToUnlock <= 0;
}

bool FLiveOpsTask::Load(const FKeyedRecord& Record, int32 Number)
{
	Kind = KindFromString(Record.Get(GetTaskKey(Number, TEXT("T"))));
	for (const FTextMember& Text : TextMembers)
		this->*Text.Member = Record.Get(GetTaskKey(Number, Text.Key));
	VisitNumbers(
		[&](const TCHAR* Key, auto Member, int32 Default)
		{
			using T = std::remove_reference_t<decltype(this->*Member)>;
			this->*Member = static_cast<T>(Record.GetInt(GetTaskKey(Number, Key), Default));
		});
	return Kind != ELiveOpsTaskKind::None;
}

void FLiveOpsTask::Save(FKeyedRecord& Record, int32 Number) const
{
	Record.Set(GetTaskKey(Number, TEXT("T")), KindToString(Kind));
	for (const FTextMember& Text : TextMembers)
		Record.Set(GetTaskKey(Number, Text.Key), this->*Text.Member);
	VisitNumbers([&](const TCHAR* Key, auto Member, int32)
		{ Record.SetInt(GetTaskKey(Number, Key), static_cast<int32>(this->*Member)); });
}

// --- Events

void FLiveOpsEvent::ReadVisuals(const UPG2ControllerOnlineSettings& Settings)
{
	constexpr int32 MostRules = 5;
	constexpr struct
	{
		const TCHAR* Key;
		FString FLiveOpsEvent::*Member;
	} Pictures[] = {
		{TEXT("Title"), &FLiveOpsEvent::Title},
		{TEXT("MenuBackgroundImage"), &FLiveOpsEvent::MenuBackgroundImage},
		{TEXT("MenuSlotBackgroundImage"), &FLiveOpsEvent::MenuSlotBackgroundImage},
		{TEXT("MenuSlotUnderBackgroundColorOverride"), &FLiveOpsEvent::MenuSlotUnderBackgroundColorOverride},
		{TEXT("EventBackgroundImage"), &FLiveOpsEvent::EventBackgroundImage},
		{TEXT("EventMainImage"), &FLiveOpsEvent::EventMainImage},
		{TEXT("EventMainFlagImage"), &FLiveOpsEvent::EventMainFlagImage},
		{TEXT("CompleteTaskUpColor"), &FLiveOpsEvent::CompleteTaskUpColor},
		{TEXT("CompleteTaskDownColor"), &FLiveOpsEvent::CompleteTaskDownColor},
		{TEXT("RewardGlowColor"), &FLiveOpsEvent::RewardGlowColor},
	};
	for (const auto& Picture : Pictures)
		this->*Picture.Member = Settings.GetString(Picture.Key, ConfigResourceName);
	LocalizedTitle = Localize(Settings, Title);
	bMenuSlotBackgroundWaving = Settings.GetBool(TEXT("MenuSlotBackgroundWaving"), ConfigResourceName);
	bMenuSlotBackgroundRotating = Settings.GetBool(TEXT("MenuSlotBackgroundRotating"), ConfigResourceName);
	bEventMainFlagWaving = Settings.GetBool(TEXT("EventMainFlagWaving"), ConfigResourceName);
	OffersList = Settings.GetStringArray(TEXT("OffersList"), ConfigResourceName);
	bCanRefreshOffer = Settings.GetBool(TEXT("CanRefreshOffer"), ConfigResourceName);
	RefreshOfferPrice = Settings.GetString(TEXT("RefreshOfferPrice"), ConfigResourceName, TEXT("1 RV"));
	RulesTexts.Empty();
	for (int32 Number = 1; Number <= MostRules; ++Number)
	{
		const FString Rule =
			Settings.GetString(TEXT("RulesDescriptions") + FString::FromInt(Number), ConfigResourceName);
		if (Rule.IsEmpty())
			break;
		RulesTexts.Add(Localize(Settings, Rule));
	}
}

FString FLiveOpsEvent::GetTitleInOneLine() const
{
	// There may be a blank before it.
	return LocalizedTitle.Replace(TEXT("\\n"), TEXT(" ")).Replace(TEXT("  "), TEXT(" "));
}

int32 FLiveOpsEvent::CountCompletedTasks() const
{
	int32 Count = 0;
	for (const FLiveOpsTask& Task : Tasks)
		Count += Task.bCompleted;
	return Count;
}

float FLiveOpsEvent::GetProgressFraction() const
{
	float Sum = 0.0f;
	for (const FLiveOpsTask& Task : Tasks)
		Sum += FMath::Min(static_cast<float>(Task.Progress) / static_cast<float>(FMath::Max(Task.Target, 1)), 1.0f);
	return Tasks.IsEmpty() ? 0.0f : Sum / static_cast<float>(Tasks.Num());
}

bool FLiveOpsEvent::IsRewardWaiting() const
{
	int32 Claimed = 0;
	for (const FLiveOpsTask& Task : Tasks)
	{
		if (Task.bCompleted && !Task.bClaimed)
			return true;
		Claimed += Task.bClaimed;
	}
	return !Tasks.IsEmpty() && Claimed == Tasks.Num() && !bMainRewardClaimed;
}

int64 FLiveOpsEvent::GetTotalProgress() const
{
	int64 Total = 0;
	for (const FLiveOpsTask& Task : Tasks)
		Total += Task.Progress;
	return Total;
}

FLiveOpsTask* FLiveOpsEvent::FindTask(ELiveOpsTaskKind Kind)
{
	return Tasks.FindByPredicate([Kind](const FLiveOpsTask& Task) { return Task.Kind == Kind; });
}
