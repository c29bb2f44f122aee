#pragma once

#include "Profile/KeyedRecord.h"

class FRecordJson;

/** What the player is to others. */
struct FPlayerBasicInfo
{
	/** At the social network, which has his picture. Empty for who has no account there. */
	FString SocialId;
	FString SocialName;
	bool bVisible = true;

	void MapJson(FRecordJson& Json);
};

/** What the options screen sets. Volumes go from 0 to 255. */
struct FPlayerOptions
{
	float EffectsVolume = 255.0f;
	float MusicVolume = 255.0f;
	bool bBloodShown = true;
	/** 1 asks for parry controls, 0 for simple ones. */
	int32 ParryControls = 0;

	void MapJson(FRecordJson& Json);
};

/** The card draw in progress, so that an interrupted one goes on where it stopped. */
struct FLotteryDrawState
{
	/** Of the card that was picked but not yet turned. */
	FString PendingReward;
	FString DeckName;
	int32 PicksLeft = 0;
};

struct FMinigameRecord
{
	int32 Best = 0;
	int32 TimesBeaten = 0;
};

/** Four small numbers of the current day of training; the last is the day itself. */
struct FTrainingDay
{
	int16 HeavyBag = 0;
	int16 SpeedBag = 0;
	int16 JumpingRope = 0;
	int16 Day = 0;

	void MapJson(FRecordJson& Json);
};

/** Points earn a tier from 0 to 3. */
struct FProgressTier
{
	int32 Points = 0;
	int32 LifetimePoints = 0;
	int32 Minutes = 0;

	void MapJson(FRecordJson& Json);
};

/** How the last tournament ended, until its reward is taken; -1 stands for nothing. */
struct FTournamentResult
{
	int32 Score = -1;
	int32 Place = -1;
	int64 RewardStart = -1;
	int64 RewardEnd = -1;
	FString ResourceId;
	int32 RewardKind = 0;
	FString Description;
	FString Name;
};

struct FBoxingPassState
{
	int32 Points = 0;
	int32 PointsPerLevel = 500;
	int32 LevelCount = 0;
	int64 SeasonEnd = 0;
	int64 LastSyncTime = 0;
	bool bEnabled = false;
	bool bInitialised = false;
	bool bPremium = false;
	bool bUseDefaultRewards = false;
	FString DefaultFreeReward;
	FString DefaultPremiumReward;
	int32 PointsBeforeReset = 0;
	/** Keys such as "3-Free" and "3-Premium". */
	TArray<FString> ClaimedRewards;
	/** One entry a level, as in the two lists below. */
	TArray<FString> FreeRewards;
	TArray<FString> PremiumRewards;
	TArray<int32> LevelPoints;
};

/** Videos watched towards a refill of condition, and how often that number was set. */
struct FRefillVideos
{
	int32 Watched = 0;
	int32 TimesSet = 0;
};

struct FPurchaseRecord
{
	FString ProductId;
	float Price = 0.0f;
	FString Currency;
	FString Receipt;
	FString TransactionId;
	FString Signature;
	int64 ValidUntil = 0;
	bool bValid = false;
	/** Days since 1970. */
	int64 LastGrantDay = 0;

	void MapJson(FRecordJson& Json);
};

/** What one store sold: subscriptions by product, and values by the letter of their subscription group. */
struct FStoreRecords
{
	TMap<FString, FPurchaseRecord> Subscriptions;
	TMap<FString, int32> ClaimDays;
	TMap<FString, int32> ClaimCounts;
	TMap<FString, FString> BoughtPeriods;
	TMap<FString, int64> RenewalTimes;
	TMap<FString, float> Prices;
	TMap<FString, FString> PurchaseTexts;
	TMap<FString, FString> Statuses;
};

/** What the menus have shown, and how often. */
struct FMenuMarks
{
	int32 FighterCreatorVisits = 0;
	int32 ShopTutorialClicks = 0;
	int32 SecondLoadingHintShown = 0;
	bool bArenasIntroductionShown = false;
	bool bDiscordVisited = false;
	/** Bit 0: the player rated the game, 1: never wants to, 2: asked to be reminded. */
	uint64 RateUsFlags = 0;
	bool bRateUsFlagsKnown = false;
};

struct FNewsBarState
{
	int64 StartTime = 0;
	int32 VideoCount = 0;
	bool bGiftClaimed = false;
};

struct FFriendsState
{
	/** The gifts that wait to be opened, as JSON. */
	FString GiftsText;
	bool bFacebookRewardGiven = false;
};

struct FMailingListState
{
	FString Address;
	bool bSignUpSent = false;
	int32 PopupsShown = 0;
	/** The session in which the popup was last shown. */
	int32 PopupSession = 0;
};

/** One limited bonus for each plan: weekly, monthly, yearly. */
struct FSubscriptionBonus
{
	int32 Granted = 0;
	bool bHardCurrency[3] = {};
	int32 Amount[3] = {};
	int32 Minutes[3] = {};
	int64 WindowStart = 0;
};

/** How likely this player is to buy, and to watch videos. Times are seconds of play. */
struct FSegmentationState
{
	int32 SessionNumber = 0;
	float IAPScore = 0.0f;
	float RVScore = 0.0f;
	FString BasketGroupName;
	FString SegmentName;
	double EvaluationTime = 0.0;
	double IAPTime = 0.0;
	double IAPPassiveTime = 0.0;
	double RVTime = 0.0;
	double RVPassiveTime = 0.0;
	int32 IAPCount = 0;
};

/**
 * Everything about the player that is saved, except the fighters. The values here are those of a new player.
 * PlayerProfileKeys.cpp says under which key each is kept; a member without a row there is lost at the end of the game.
 */
struct FPlayerProfileData
{
	static constexpr int32 ServerValueCount = 46;
	static constexpr int32 TrainingTutorialCount = 5;

	FPlayerBasicInfo BasicInfo;
	FPlayerOptions Options;
	/** 0 to 2 are those of the options screen, 3 to 5 variants, 255 the development keys. */
	int32 ControlScheme = 0;
	int32 ServerValues[ServerValueCount] = {};
	uint8 CurrentFighterSlot = 0;

	// Account
	int64 AccountCreationDate = 0;
	/** Grows with every saved change; the greater one wins when the device and the server disagree. */
	int64 LastServerSyncTime = 0;
	int32 AccountId = 0;
	FString Email;
	FString AppleUserId;
	FString AvatarId;
	TArray<FString> OwnedAvatars;
	bool bCompareAccountDate = false;
	/** Tournaments, online fights, star championship. */
	bool bAccountDateDone[3] = {};
	bool bWinsStatisticRepaired = false;

	// Wallet
	int32 Coins = 0;
	int32 Gems = 0;
	int32 CoinsAddedTotal = 0;
	int32 GemsAddedTotal = 0;
	int32 StandUpTickets = 0;
	int32 BoxerContracts = 0;
	int32 RoadToGloryTokens = 0;
	int32 DiscountTokens = 0;
	int32 StarChampionshipTokens = 0;
	int32 FreeRefills = 0;
	int32 FreeFullRefills = 0;
	uint32 VipPoints = 0;
	int32 VipLevel = 1;
	int32 VipFrameIndex = 1;

	// Condition
	int32 Condition = 3;
	int32 MaxCondition = 3;
	FRefillVideos SlotRefillVideos;
	FRefillVideos FullRefillVideos;
	int64 EnergyUnlimitedEndTime = 0;
	int64 EnergyUnlimitedStartTime = 0;
	int64 EnergyUnlimitedDuration = 0;
	bool bNewEnergySystem = false;
	bool bNewEnergySystemUsed = false;

	// Time
	int32 SessionCount = 0;
	bool bUtcOffsetCached = false;
	int64 UtcOffsetSeconds = 0;
	/** When the gift of the day was last taken, as a day of the player's own calendar. */
	int64 LastLocalDay = 0;
	double MenuTime = 0.0;
	double TotalGameTime = 0.0;
	double DailyTime = 0.0;
	int64 DailyTimeStart = 0;
	double SessionTime = 0.0;
	/** Seconds of play when the menu tutorial was done. */
	double TutorialCompletionTime = 0.0;

	// Training
	FProgressTier Progress;
	FTrainingDay TrainingDay;
	FMinigameRecord HeavyBag;
	FMinigameRecord SpeedBag;
	FMinigameRecord JumpingRope;
	int32 TrainingTutorialsDone[TrainingTutorialCount] = {};

	// Lottery
	/** Days in a row on which the player has taken the gift of the day. */
	int32 LotteryTickets = 0;
	TMap<FString, int32> OwnedItemCounts;
	FLotteryDrawState LotteryDrawState;
	TMap<FString, int32> NamedCounters;
	TMap<FString, bool> NamedFlags;

	// Career
	TMap<FString, int32> StageTierProgress;
	TMap<FString, int32> CareerNightTierProgress;
	bool bNewCampaign = false;
	TArray<int32> CompletedTutorialFights;
	TArray<uint8> SideEventsUnlocked;
	TArray<uint8> SideEventsIntroduced;
	int32 BaseStatsBoostStage = -1;
	int32 BaseStatsBoostBoughtStage = -1;
	float BaseStatsBoostMultiplier = 0.0f;
	int32 BoostVideoCount = 0;
	int64 BoostVideoDayStamp = 0;
	bool bAlternativeExperience = false;
	bool bRangeModeApplied = false;

	// Event modes
	TArray<int32> BoxingNightResults;
	TArray<int32> BoxingNightIds;
	TArray<int32> BoxingNightProgress;
	TArray<int32> BoxingNightCounters;
	bool bBoxingNightUnlockedPopupShown = false;
	FBoxingPassState BoxingPass;
	TMap<FString, int32> LiveOpsProgress;
	int64 LiveOpsProgressTime = 0;
	bool bLiveOpsActive = false;
	bool bLiveOpsUnlockShown = false;
	FString ChampionshipTexts[3];
	uint32 ChampionshipTextCrcs[3] = {};
	FTournamentResult TournamentResult;
	bool bHasJoinedTournament = false;
	bool bTieInContentLocked = false;
	uint8 WinStreak = 0;
	uint8 LostWinStreak = 0;
	int64 WinStreakChangeTime = 0;
	bool bWinStreakLossPending = false;
	bool bWinStreakProtectionOffered = false;

	// Small states that features keep in texts of their own
	FKeyedRecord LiveOpsData;
	FKeyedRecord RoadToGloryData;
	FKeyedRecord OnlineFightData;
	FKeyedRecord FightStatsData;
	FKeyedRecord GameDifficultyData;
	FKeyedRecord FriendsData;
	FKeyedRecord ShopInventoryData;
	FKeyedRecord MicropaymentsData;
	TMap<FString, FKeyedRecord> NamedRecords;

	// Store
	FStoreRecords Store;
	/** What the player bought on the other family of devices. */
	FStoreRecords OtherStore;
	FSubscriptionBonus SubscriptionBonus;
	TArray<FString> PurchasedProducts;
	TArray<FString> ProductsToRestore;
	FString LastPurchaseCurrencyCode;
	bool bMicroSubscriptionBought = false;

	// Offers. Times are server seconds, durations seconds.
	TMap<FString, int64> OfferCounters;
	TMap<FString, int32> OfferDurations;
	TMap<FString, int64> OfferPurchases;
	TArray<FString> FinishedOffers;
	TArray<FString> ExcludedOffers;
	int64 PopupsBlockedUntil = 0;
	FString DoubleOfferText;
	int64 DoubleOfferExpiry = 0;
	bool bDoubleOfferDiscountRaised = false;
	bool bDoubleOfferNotice = false;
	FString StoreDiscountType;
	int32 UpdateRewardSC = 0;
	int32 UpdateRewardHC = 0;
	FString UpdateRewardTargetVersion;

	// Adverts, segmentation, tests
	bool bAdsRemoved = false;
	int64 InterstitialsBlockedUntil = 0;
	int64 LastAfterFightInterstitialTime = 0;
	int64 LastInterstitialTime = 0;
	FString InterstitialOverride;
	FSegmentationState Segmentation;
	FString ABTestId;
	int32 ABTestTreatment = 0;
	FString ChurnAction;
	int32 ChurnActionCount = 0;
	TArray<FString> ChurnRewardParams;
	FString MLModelVersion;
	uint64 LastDeeplinkId = 0;

	// Menus and friends
	FMenuMarks MenuMarks;
	FNewsBarState NewsBar;
	FFriendsState Friends;
	FMailingListState MailingList;

	/** What only other versions of the game read, by its key. */
	TMap<FString, int64> KeptValues;
};
