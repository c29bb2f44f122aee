#pragma once

#include "Core/Array.h"
#include "Core/String.h"

class UPG2ControllerOnlineSettings;
struct FKeyedRecord;

/** What a live event may ask of the player. The numbers are known to the configuration and to analytics. */
enum class ELiveOpsTaskKind : uint8
{
	None,
	WinUsingOnlyLeftPunches,
	WinUsingOnlyRightPunches,
	WinByPoints,
	NoSpecialMoves,
	WinWithoutGettingKnockedDown,
	EarnStarInCareer,
	GainXP,
	ComboMaker,
	TournamentTopGun,
	WinWithPremiumSet,
	WinFightInTime,
	WinFightInRound,
	DefeatBoxingNightBosses,
	WinWithoutUsingFocusPunch,
	WinUsingBoosts,
	WinFightInBoxingNight,
	EarnCoins,
	EarnDiamonds,
	CompleteGymTraining,
	ParticipateInTournament,
	PerformCounterattack,
	PerformDodge,
	PlayLottery,
	CollectItems,
	PerformHaymaker,
	WinOnlineFight,
	UseBoostInOnlineFight,
	DisorientEnemy,
	GatherPointsInMinigames,
	AchieveXPlaceInRegional,
	RankUpInRegional,
	SuperFighter,
	FocusedBody,
	SpendSC,
	SpendHC,
	BuyShopItemForSC,
	BuyShopItemForHC,
	BuyFighter,
	WatchRV,
	CompleteDailyTask,
	CollectDailyTaskReward,
	MakeIAPPurchase,
	WinOnlineFightInRow,
	EarnCoinsInOnlineFight,
	KnockOutOpponentInOnlineFight,
	KnockOutOpponentInRoundXInOnlineFight,
	WinOnlineFightUsingXCounterattacks,
	BuxEmUp,
	RisingStar,
	UpgradeChamp,
	GlamourGlove,
	CareerCrusader,
	Max
};

/** When the event shows itself after a fight. */
enum class ELiveOpsAfterFightPopupMode : uint8
{
	Always,
	TaskChange,
	TaskComplete,
	Never
};

/** One thing to do in a live event. */
struct FLiveOpsTask
{
	ELiveOpsTaskKind Kind = ELiveOpsTaskKind::None;
	int32 Progress = 0;
	int32 Target = 1;
	/** Narrows the task down: a round, a number of seconds, a place. */
	FString ParamText;
	FString Reward;
	/** Other tasks that have to be done first, or hours to wait; 0 for a task that is open. */
	int32 TasksToUnlock = 0;
	int32 TimeToUnlock = 0;
	/** A task that waits opens earlier when the one before it is done. */
	bool bUnlockedByDefault = true;
	/** "RV", "HC" or "SC"; the price of a video is how often one has to be watched. */
	FString SkipCurrency;
	int32 SkipPrice = 0;
	int32 SkipVideoCount = 0;

	bool bUnlocked = false;
	bool bCompleted = false;
	bool bClaimed = false;
	bool bSkippable = false;
	bool bSkipped = false;
	/** The screen has shown that the task opened, and that it was done. */
	bool bUnlockFlagWU = false;
	bool bCompletedBySkip = false;
	/** Not saved. */
	bool bProgressedThisFight = false;

	/** From the texts of the configuration: what, reward, lock, price. False for a kind that nobody knows. */
	bool Read(const TArray<FString>& Entry);
	void ReadLock(const FString& Text);
	bool Load(const FKeyedRecord& Record, int32 Number);
	void Save(FKeyedRecord& Record, int32 Number) const;

	int32 GetParamInt() const { return ParamText.IsNumeric() ? FCString::Atoi(*ParamText) : 0; }
	/** Knockouts happen once a fight, whatever the count says. */
	bool IsOncePerFight() const
	{
		return Kind == ELiveOpsTaskKind::KnockOutOpponentInOnlineFight
			|| Kind == ELiveOpsTaskKind::KnockOutOpponentInRoundXInOnlineFight;
	}
	/** As the player reads it. */
	FString GetTitle() const;
	FString GetDescription(bool bAllBoxingNights = false) const;

	static const TCHAR* KindToString(ELiveOpsTaskKind Kind);
	static ELiveOpsTaskKind KindFromString(const FString& Name);
};

/** An event with its tasks. Pictures are items of the atlases, colours texts such as "255,200,0". */
struct FLiveOpsEvent
{
	/** The section that describes it; empty without an event. */
	FString ConfigResourceName;
	int64 BeginTimestamp = 0;
	/** When the player came to it. */
	int64 StartTimestamp = 0;
	int64 EndTimestamp = 0;
	FString EndTimeText;
	FString MainReward;
	FString ClaimedMainReward;
	bool bMainRewardClaimed = false;
	/** "300 SC": an amount of coins, diamonds or videos; with "true" behind it, every task done makes it less. */
	FString FightFee = TEXT("0 HC false");
	bool bFightFeePaid = false;
	int32 FightFeeWatchedAds = 0;
	TArray<FLiveOpsTask> Tasks;

	FString Title;
	FString LocalizedTitle;
	FString MenuBackgroundImage;
	FString MenuSlotBackgroundImage;
	bool bMenuSlotBackgroundWaving = false;
	bool bMenuSlotBackgroundRotating = false;
	FString MenuSlotUnderBackgroundColorOverride;
	FString EventBackgroundImage;
	FString EventMainImage;
	FString EventMainFlagImage;
	bool bEventMainFlagWaving = false;
	FString CompleteTaskUpColor;
	FString CompleteTaskDownColor;
	FString RewardGlowColor;
	/** As the player reads them. */
	TArray<FString> RulesTexts;

	TArray<FString> OffersList;
	bool bCanRefreshOffer = false;
	FString RefreshOfferPrice = TEXT("1 RV");
	/** The offer that the player has asked for, until the event is read anew; INDEX_NONE while they take turns. */
	int32 RefreshedOfferIndex = INDEX_NONE;
	/** The game is too old for the event that runs now. */
	bool bBuildTooOld = false;

	void ReadVisuals(const UPG2ControllerOnlineSettings& Settings);
	/** Behind the boxer on the event's card; some events have one picture for all menus. */
	const FString& GetCardBackground() const
	{
		return MenuSlotBackgroundImage.IsEmpty() ? MenuBackgroundImage : MenuSlotBackgroundImage;
	}
	/** The title has a break for the narrow card. */
	FString GetTitleInOneLine() const;
	int32 CountCompletedTasks() const;
	int64 GetTotalProgress() const;
	/** Of all tasks together, from 0 to 1. */
	float GetProgressFraction() const;
	/** For a task or for all of them. */
	bool IsRewardWaiting() const;
	bool AreAllTasksCompleted() const { return CountCompletedTasks() == Tasks.Num(); }
	/** Null for none that isn't done. */
	FLiveOpsTask* FindTask(ELiveOpsTaskKind Kind);
};
