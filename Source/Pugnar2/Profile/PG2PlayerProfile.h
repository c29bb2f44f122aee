#pragma once

#include "CoreMinimal.h"
#include "Fighter/PG2ProfileChange.h"
#include "Profile/PG2EconomyEvent.h"
#include "Profile/PlayerProfileData.h"
#include "Profile/PlayerSteps.h"
#include "PG2PlayerProfile.generated.h"

class FJsonObject;
class UPG2ControllerOnlineSettings;
class UPG2FighterProfile;
class UPG2GameInstance;
class UPG2ProfilesManager;
enum class EGameEvent : uint8;

/** Coins or gems were added: with the amount. */
DECLARE_MULTICAST_DELEGATE_TwoParams(FPG2OnPurseEvent, EGameEvent, int32);

/**
 * All that the game keeps about the player: purse, condition, fighters, progress. There is one live profile, which the
 * game instance hands out; others are made from what the server or another player sent, and are never saved.
 *
 * Only the operations that say so save the profile; otherwise callers call Save when they are done. Times are seconds
 * of the server's clock; without it, the operations that need it answer as their comments say.
 */
UCLASS()
class UPG2PlayerProfile : public UObject
{
	GENERATED_BODY()

public:
	UPG2PlayerProfile();

	// Saved form

	static UPG2PlayerProfile* CreateFromData(const TSharedPtr<FJsonObject>& Saved);
	TSharedPtr<FJsonObject> SerializeToJson();
	/** Brings older forms up to date first, and in place. */
	void LoadFromJson(const TSharedPtr<FJsonObject>& Saved);
	/** Everything back to what a new player has. */
	void ResetToNewPlayer();

	/**
	 * Hands the profile over to be written and, unless only the device shall know, to be sent to the server.
	 * False while saving is blocked, and for a profile that isn't the live one.
	 */
	bool Save(bool bUpload = false, bool bSkipSync = false);
	/** Who writes the live profile. Others have nobody. */
	void SetKeeper(UPG2ProfilesManager* Manager) { Keeper = Manager; }
	/** The surgeon's screen tries things out on the player's own fighter. */
	void BlockSaving() { bSavingBlocked = true; }
	void UnblockSaving();
	bool IsSavingBlocked() const { return bSavingBlocked; }

	/** Any change of the player's fighters. */
	FOnProfileRecordChanged OnProfileChanged;
	FPG2OnPurseEvent OnPurseEvent;
	FPG2OnEconomyEvent OnEconomyEvent;

	// Account

	int32 GetAccountId() const { return Data.AccountId; }
	void SetAccountId(int32 Id) { Data.AccountId = Id; }
	/** 0 until the server knows the player. */
	int64 GetCreationTime() const { return Data.AccountCreationDate; }
	void SetCreationTime(int64 Time) { Data.AccountCreationDate = Time; }
	/** Whether the player has made a fighter; until then the first steps of the game are played. */
	bool IsCreated() const { return Data.MenuMarks.FighterCreatorVisits > 0; }
	/** Grows with every save; the greater one wins when device and server disagree. */
	int64 GetChangeCounter() const { return Data.LastServerSyncTime; }
	void MarkChanged(int64 ServerTime = 0)
	{
		Data.LastServerSyncTime = FMath::Max(FMath::Min(Data.LastServerSyncTime, MAX_int64 - 1) + 1, ServerTime);
	}
	const FString& GetAppleUserId() const { return Data.AppleUserId; }
	void SetAppleUserId(const FString& Id) { Data.AppleUserId = Id; }
	const FString& GetEmail() const { return Data.Email; }
	void SetEmail(const FString& Email) { Data.Email = Email; }
	const FString& GetAvatarId() const { return Data.AvatarId; }
	void SetAvatarId(const FString& Id) { Data.AvatarId = Id; }
	bool HasAvatar(const FString& Id) const;
	void AddOwnedAvatar(const FString& Id);
	FPlayerBasicInfo& GetBasicInfo() { return Data.BasicInfo; }
	const FPlayerBasicInfo& GetBasicInfo() const { return Data.BasicInfo; }
	/** Tournaments and star championship are kept from accounts that are younger than their messages. */
	bool IsAccountOlderThanMessages() const;
	/** Kind 1 tournaments, 2 online fights, 3 star championship. */
	bool IsAccountDateCheckActive(int32 Kind) const;
	bool IsAccountDateCompareEnabled() const;
	void SetCompareAccountDate(bool bCompare) { Data.bCompareAccountDate = bCompare; }
	void SetAccountDateDone(int32 Kind, bool bDone);

	// Fighters

	UFUNCTION(BlueprintCallable)
	UPG2FighterProfile* GetCurrentFighter() const { return GetFighterBySlot(Data.CurrentFighterSlot); }
	UPG2FighterProfile* GetFighterBySlot(int32 Slot) const;
	int32 GetCurrentFighterSlot() const { return Data.CurrentFighterSlot; }
	/** Counts from 1. */
	int32 GetPlayerLevel() const;
	/** Of all fighters together. */
	int32 GetTotalFightsCount() const;
	/** Unspent experience can wait in two places; the current fighter's moves to the one in use. Saves. */
	void SetFighterValueMode(bool bAlternative);
	/** The curves of the economy may have changed since the profile was saved. */
	void RequestRangeMigration() { bRangeMigrationPending = true; }
	/** Gives the current fighter the points that its levels take by today's curves. Saves. */
	void ApplyRangeValues();
	/** Both answer whether the current fighter had too much. */
	bool ApplyStatLevelCap();
	bool ApplyExperienceCap();
	/** What analytics wants to know with many of its events. */
	FPG2EventParameters GetAnalyticsUserProperties() const;
	/** Turns the current fighter into an opponent of about this strength. */
	void RandomizeCurrentFighter(int32 Level);
	/** Takes away the clothes that belong to a body, and the body itself unless the fighter owns it. Saves. */
	void RemoveItemSetFromCurrentFighter(const FString& SkinUID);

	// Purse: balances stay between 0 and their limit, whatever is added. Nobody can spend less than nothing.

	/** 0 for what can't be kept, such as money and adverts. */
	int32 GetBalance(ECurrencyType Currency) const;
	/** The amount may be negative. */
	void Add(ECurrencyType Currency, int32 Amount, bool bRegisterEvent = false);
	/** False, and nothing is spent, when there isn't enough. */
	bool Spend(ECurrencyType Currency, int32 Amount);
	UFUNCTION(BlueprintPure)
	int32 GetCoins() const { return Data.Coins; }
	UFUNCTION(BlueprintPure)
	int32 GetGems() const { return Data.Gems; }
	int32 GetStandUpTickets() const { return Data.StandUpTickets; }
	int32 GetBoxerContracts() const { return Data.BoxerContracts; }
	int32 GetStarChampionshipTokens() const { return Data.StarChampionshipTokens; }
	int32 GetRoadToGloryTokens() const { return Data.RoadToGloryTokens; }
	int32 GetDiscountTokens() const { return Data.DiscountTokens; }
	void AddCoins(int32 Amount, bool bRegister = false) { Add(ECurrencyType::ECT_Coins, Amount, bRegister); }
	void AddGems(int32 Amount, bool bRegister = false) { Add(ECurrencyType::ECT_Gems, Amount, bRegister); }
	void AddDiscountTokens(int32 Amount) { Add(ECurrencyType::ECT_DiscountTokens, Amount); }
	void AddStandUpTickets(int32 Amount) { Add(ECurrencyType::ECT_StandUpTicket, Amount); }
	void AddBoxerContracts(int32 Amount) { Add(ECurrencyType::ECT_BoxerContract, Amount); }
	void AddStarChampionshipTokens(int32 Amount) { Add(ECurrencyType::ECT_StarChampionshipToken, Amount); }
	void AddRoadToGloryTokens(int32 Amount) { Add(ECurrencyType::ECT_RoadToGloryToken, Amount); }
	bool SpendCoins(int32 Amount) { return Spend(ECurrencyType::ECT_Coins, Amount); }
	bool SpendGems(int32 Amount) { return Spend(ECurrencyType::ECT_Gems, Amount); }
	bool SpendDiscountTokens(int32 Amount) { return Spend(ECurrencyType::ECT_DiscountTokens, Amount); }

	int32 GetFreeRefills() const { return Data.FreeRefills; }
	int32 GetFreeFullRefills() const { return Data.FreeFullRefills; }
	uint8 GetVipLevel() const { return static_cast<uint8>(Data.VipLevel); }
	void SetVipLevel(uint8 Level) { Data.VipLevel = Level; }
	int32 GetVipPoints() const { return static_cast<int32>(FMath::Min<uint32>(Data.VipPoints, MAX_int32)); }
	void AddVipPoints(int32 Amount);
	void GiveFreeRefills(int32 Amount, const FString& Source);
	void GiveFreeFullRefills(int32 Amount, const FString& Source);
	/** False, and nothing is spent, when there isn't enough. */
	bool SpendFreeRefills(int32 Amount);
	bool SpendFreeFullRefills(int32 Amount);

	// Condition and energy

	UFUNCTION(BlueprintPure)
	int32 GetCondition() const { return Data.Condition; }
	void SetCurrentCondition(int32 Value) { Data.Condition = Value; }
	int32 GetMaxCondition() const { return Data.MaxCondition; }
	void SetMaxCondition(int32 Value) { Data.MaxCondition = Value; }
	/** Stays between 0 and the maximum. */
	void RefillCondition(int32 Points);
	/** Videos watched towards a refill of one slot, or of all. */
	int32 GetConditionAdsWatched(bool bSingle) const { return GetRefillVideos(bSingle).Watched; }
	void SetConditionAdsWatched(bool bSingle, int32 Watched);

	/** Prolongs the running period or starts a new one. False without the server's time. */
	bool AddEnergyUnlimitedTime(int32 Amount, bool bForce, bool bMinutes);
	UFUNCTION(BlueprintCallable)
	bool IsEnergyUnlimitedTimeActive() { return GetEnergyUnlimitedSecondsLeft() > 0; }
	int64 GetEnergyUnlimitedSecondsLeft();
	void SetEnergyUnlimitedPaused(bool bPaused);
	bool IsNewEnergySystem() const { return Data.bNewEnergySystem; }
	void SetNewEnergySystem(bool bNew);
	/** While a subscription grants it. The store says so all the time. */
	bool bUnlimitedCondition = false;
	/** By subscription, or for a while. */
	bool HasUnlimitedCondition() { return bUnlimitedCondition || IsEnergyUnlimitedTimeActive(); }

	// Steps of tutorials and the like; the server keeps them too. -1 in offline mode.

	int32 GetServerValue(EPlayerStep Step) const;
	void SetServerValue(EPlayerStep Step, int32 Value);

	// Lottery. Cards are counted by name, without regard to case.

	int32 GetLotteryTickets() const { return Data.LotteryTickets; }
	void SetLotteryTickets(int32 Count) { Data.LotteryTickets = FMath::Max(Count, 0); }
	TArray<FString> GetOwnedItemKeys() const;
	int32 GetOwnedItemCount(const FString& Key) const;
	void SetOwnedItemCount(const FString& Key, int32 Count);
	void AddOwnedItemCount(const FString& Key, int32 Count);
	/** All whose name is this one, apart from a number at its end. */
	void RemoveOwnedItemsOfKind(const FString& Kind);
	const FLotteryDrawState& GetLotteryDrawState() const { return Data.LotteryDrawState; }
	void SetLotteryDrawState(const FLotteryDrawState& State) { Data.LotteryDrawState = State; }
	void ClearLotteryDrawState() { Data.LotteryDrawState = {}; }
	int32 GetLotteryCounter(const FString& Key) const;
	void SetLotteryCounter(const FString& Key, int32 Value);
	bool GetLotteryFlag(const FString& Key) const;
	void SetLotteryFlag(const FString& Key, bool bValue);

	// Small values of one feature, by key

	FKeyedRecord& GetLiveOpsData() { return Data.LiveOpsData; }
	FKeyedRecord& GetRoadToGloryData() { return Data.RoadToGloryData; }
	FKeyedRecord& GetOnlineFightData() { return Data.OnlineFightData; }
	/** The player's records: best combo, best place, and what the profile's pages show. */
	FKeyedRecord& GetFightStatsData() { return Data.FightStatsData; }
	FKeyedRecord& GetGameDifficultyData() { return Data.GameDifficultyData; }
	FKeyedRecord& GetFriendsData() { return Data.FriendsData; }
	FKeyedRecord& GetShopInventoryData() { return Data.ShopInventoryData; }
	FKeyedRecord& GetMicropaymentsData() { return Data.MicropaymentsData; }
	/** One for each offer and the like; made when first asked for. */
	FKeyedRecord& GetNamedRecord(const FString& Name);

	// Career

	int32 GetStageTierProgress(int32 Chapter, int32 Stage, int32 Tier) const;
	void SetStageTierProgress(int32 Chapter, int32 Stage, int32 Tier, int32 Count);
	int32 GetCareerNightTierProgress(int32 Chapter, int32 Stage, int32 Tier) const;
	void SetCareerNightTierProgress(int32 Chapter, int32 Stage, int32 Tier, int32 Count);
	bool IsNewCampaign() const { return Data.bNewCampaign; }
	void SetNewCampaign(bool bNew) { Data.bNewCampaign = bNew; }
	bool IsTutorialFightCompleted(int32 Number) const;
	void AddCompletedTutorialFight(int32 Number);
	bool IsSideEventUnlocked(int32 Chapter) const;
	void SetSideEventUnlocked(int32 Chapter, bool bUnlocked);
	bool IsSideEventIntroduced(int32 Chapter) const;
	void SetSideEventIntroduced(int32 Chapter, bool bIntroduced);
	/** The stage for which a boost of the base statistics is on offer, or bought; -1 is none. */
	bool IsBaseStatsBoostStage(int32 StageId) const { return StageId != -1 && StageId == Data.BaseStatsBoostStage; }
	void SetBaseStatsBoostStage(int32 StageId) { Data.BaseStatsBoostStage = StageId; }
	bool IsBaseStatsBoostBought(int32 StageId) const
	{
		return StageId != -1 && StageId == Data.BaseStatsBoostBoughtStage;
	}
	void SetBaseStatsBoostBoughtStage(int32 StageId) { Data.BaseStatsBoostBoughtStage = StageId; }
	float GetBaseStatsBoostMultiplier() const { return Data.BaseStatsBoostMultiplier; }
	void SetBaseStatsBoostMultiplier(float Multiplier) { Data.BaseStatsBoostMultiplier = Multiplier; }
	int32 GetBoostVideoCount() const { return Data.BoostVideoCount; }
	void IncrementBoostVideoCount() { ++Data.BoostVideoCount; }
	void ResetBoostVideoCount() { Data.BoostVideoCount = 0; }
	int64 GetBoostVideoDayStamp() const { return Data.BoostVideoDayStamp; }
	void SetBoostVideoDayStamp(int64 Seconds) { Data.BoostVideoDayStamp = Seconds; }

	// Boxing nights, by number; what was never set is 0

	int32 GetBoxingNightResult(int32 Index) const;
	void SetBoxingNightResult(int32 Index, int32 FightsWon);
	int32 GetBoxingNightProgress(int32 Index) const;
	void SetBoxingNightProgress(int32 Index, int32 Seconds);
	int32 GetBoxingNightCounter(int32 Index) const;
	void SetBoxingNightCounter(int32 Index, int32 BestSeconds);
	bool ContainsBoxingNightId(int32 Id) const;
	void AddBoxingNightId(int32 Id);
	void ClearBoxingNightLists();
	bool IsBoxingNightUnlockedPopupShown() const { return Data.bBoxingNightUnlockedPopupShown; }
	void SetBoxingNightUnlockedPopupShown(bool bShown) { Data.bBoxingNightUnlockedPopupShown = bShown; }

	// Boxing pass. Levels count from 1.

	FBoxingPassState& GetBoxingPass() { return Data.BoxingPass; }
	bool IsBoxingPassLoaded() const;
	/** A configured text holds the free reward of a level, "," and the premium one. */
	void LoadBoxingPassRewards(TFunctionRef<FString(int32 Level)> GetRewardText);
	int32 GetBoxingPassLevelCount() const { return Data.BoxingPass.LevelCount; }
	int32 GetBoxingPassLevelPoints(int32 Level) const;
	/** "1-5 300,6-9 400": from level, to level, points. */
	void ParseBoxingPassLevelPoints(const FString& Ranges);
	bool IsBoxingPassRewardClaimed(int32 Level, bool bPremium) const;
	void SetBoxingPassRewardClaimed(int32 Level, bool bPremium);
	bool HasPremiumBoxingPass() const { return Data.BoxingPass.bPremium; }
	void SetPremiumBoxingPass() { Data.BoxingPass.bPremium = true; }
	void SyncBoxingPassTime();
	void ResetBoxingPass();

	// Other event modes

	void ClearLiveOpsProgress();
	bool IsLiveOpsActive() const { return Data.bLiveOpsActive; }
	void SetLiveOpsActive(bool bActive) { Data.bLiveOpsActive = bActive; }
	bool IsLiveOpsUnlockShown() const { return Data.bLiveOpsUnlockShown; }
	void SetLiveOpsUnlockShown(bool bShown) { Data.bLiveOpsUnlockShown = bShown; }
	/** Open class, heavyweight, boxer class. */
	FString GetChampionshipText(int32 Index) const;
	void SetChampionshipText(int32 Index, const FString& Text);
	const FTournamentResult& GetTournamentResult() const { return Data.TournamentResult; }
	/** Saves. */
	void SetTournamentResult(const FTournamentResult& Result);
	void SetHasJoinedTournament(bool bJoined) { Data.bHasJoinedTournament = bJoined; }
	void SetTieInContentLocked(bool bLocked) { Data.bTieInContentLocked = bLocked; }

	uint8 GetWinStreak() const { return Data.WinStreak; }
	/** A streak that ends is remembered as the lost one. */
	void SetWinStreak(uint8 Value);
	uint8 GetLostWinStreak() const { return Data.LostWinStreak; }
	void SetLostWinStreak(uint8 Value) { Data.LostWinStreak = Value; }
	int64 GetWinStreakChangeTime() const { return Data.WinStreakChangeTime; }
	bool IsWinStreakLossPending() const { return Data.bWinStreakLossPending; }
	void SetWinStreakLossPending(bool bPending) { Data.bWinStreakLossPending = bPending; }
	bool IsWinStreakProtectionOffered() const { return Data.bWinStreakProtectionOffered; }
	void SetWinStreakProtectionOffered(bool bOffered) { Data.bWinStreakProtectionOffered = bOffered; }

	// Store. Subscriptions are kept by the letter of their group.

	TMap<FString, FPurchaseRecord>& GetSubscriptions() { return Data.Store.Subscriptions; }
	/** Gives each subscription's daily content once a day. */
	void UpdateSubscriptions(
		TFunctionRef<void(const FString& Product, const FPurchaseRecord& Record)> GrantDailyContent);
	FString FindNamedValue(const FString& Group) const;
	void SetStoreString(const FString& Group, const FString& Period);
	int32 FindNamedCounter(const FString& Group) const;
	void SetStoreInt(const FString& Group, int32 ClaimDay);
	int32 GetSubscriptionClaimCount(const FString& Group) const;
	void SetSubscriptionClaimCount(const FString& Group, int32 Count);
	int64 GetRenewalTime(const FString& Group) const;
	void SetRenewalTime(const FString& Group, int64 Time);
	void SetStoreFloat(const FString& Group, float Price);
	void SetSubscriptionPurchaseText(const FString& Group, const FString& Text);
	void SetSubscriptionStatus(const FString& Group, const FString& Text);
	bool IsProductPurchased(const FString& Product) const;
	void AddPurchasedProduct(const FString& Product);
	const FString& GetLastPurchaseCurrencyCode() const { return Data.LastPurchaseCurrencyCode; }
	void SetLastPurchaseCurrencyCode(const FString& Code) { Data.LastPurchaseCurrencyCode = Code; }
	bool IsMicroSubscriptionBought() const { return Data.bMicroSubscriptionBought; }
	void SetMicroSubscriptionBought(bool bBought) { Data.bMicroSubscriptionBought = bBought; }

	// The limited bonus of the weekly, monthly and yearly plan (0 to 2). The setters save.

	void SetSubscriptionBonus(int32 Plan, bool bHardCurrency, int32 Amount, int32 Minutes);
	void StartSubscriptionBonusWindow();
	int64 GetSubscriptionBonusRemaining(int32 Plan);
	int32 GetSubscriptionBonusAmount(int32 Plan) const;
	bool IsSubscriptionBonusHardCurrency(int32 Plan) const;
	bool IsSubscriptionBonusGranted() const { return Data.SubscriptionBonus.Granted != 0; }
	void SetSubscriptionBonusGranted();

	// Offers, by name

	void StartOffer(const FString& Offer);
	void StartOfferTimer(const FString& Offer, int32 Hours);
	void AddOfferDuration(const FString& Offer, int32 Seconds);
	bool HasOfferStarted(const FString& Offer) const;
	/** 0 for one that is over, -1 for one that never began or without the server's time. */
	int64 GetOfferSecondsLeft(const FString& Offer);
	/** Ends those whose time is up and names the next to end. */
	FString ExpireOffers();
	/** Never to be offered again. */
	void FinishOffer(const FString& Offer);
	bool IsOfferExcluded(const FString& Offer) const;
	void SetOfferPurchase(const FString& Offer, int64 ValidSeconds);
	bool IsOfferPurchaseValid(const FString& Offer) const;
	int64 GetPopupsBlockedUntil() const { return Data.PopupsBlockedUntil; }
	/** False without the server's time, as the next one. */
	bool SetBlockPopupsHours(int32 Hours);
	bool AddBlockISHours(int32 Amount, bool bMinutes, bool bFromNow);
	int64 GetInterstitialsBlockedUntil() const { return Data.InterstitialsBlockedUntil; }
	const FString& GetDoubleOfferText() const { return Data.DoubleOfferText; }
	int64 GetDoubleOfferExpiry() const { return Data.DoubleOfferExpiry; }
	void SetDoubleOffer(const FString& Text, int64 Expiry)
	{
		Data.DoubleOfferText = Text, Data.DoubleOfferExpiry = Expiry;
	}
	void SetDoubleOfferDiscountRaised(bool bRaised) { Data.bDoubleOfferDiscountRaised = bRaised; }
	bool GetDoubleOfferNotice() const { return Data.bDoubleOfferNotice; }
	void SetDoubleOfferNotice(bool bNotice) { Data.bDoubleOfferNotice = bNotice; }
	const FString& GetStoreDiscountType() const { return Data.StoreDiscountType; }
	void SetStoreDiscountType(const FString& Type) { Data.StoreDiscountType = Type; }
	int32 GetUpdateRewardSC() const { return Data.UpdateRewardSC; }
	void SetUpdateRewardSC(int32 Coins) { Data.UpdateRewardSC = Coins; }
	int32 GetUpdateRewardHC() const { return Data.UpdateRewardHC; }
	void SetUpdateRewardHC(int32 Gems) { Data.UpdateRewardHC = Gems; }
	const FString& GetUpdateRewardTargetVersion() const { return Data.UpdateRewardTargetVersion; }
	void SetUpdateRewardTargetVersion(const FString& Version) { Data.UpdateRewardTargetVersion = Version; }

	// Time. Play time is seconds spent in menus and in fights.

	/** Once a session, when the game has started. */
	void StartSession();
	int32 GetSessionCount() const { return Data.SessionCount; }
	double GetSessionTime() const { return Data.SessionTime; }
	void UpdateSessionTime();
	double GetMenuTime() const { return Data.MenuTime; }
	void AddMenuTime(double Seconds) { Data.MenuTime += Seconds; }
	double GetTotalGameTime() const { return Data.TotalGameTime; }
	void AddGameTime(double Seconds) { Data.TotalGameTime += Seconds; }
	double GetTotalPlayTime() const { return Data.MenuTime + Data.TotalGameTime; }
	double GetDailyTime() const { return Data.DailyTime; }
	void SetDailyTime(double Seconds) { Data.DailyTime = Seconds; }
	/** Begins the day's play time anew when a day has passed. */
	void UpdateServerTime();
	double GetTutorialCompletionTime() const { return Data.TutorialCompletionTime; }
	void SetTutorialCompletionTime(double PlayTime);
	/** Local time less UTC, as it was when first asked for. Saves then. */
	int64 GetUtcOffsetSeconds();
	/**
	 * When something happened, but never after now; both are days, or both are seconds. "Clock" is the record in which
	 * it remembers that the clock doesn't agree with that moment; saves when that changes.
	 */
	int64 GetPastMoment(const FString& Clock, int64 Moment, int64 Now);
	/** When the lottery's daily gift was taken. */
	int64 GetLastLocalDay() const { return Data.LastLocalDay; }
	int64 GetLastLocalDay(int64 Today);
	void SetLastLocalDay(int64 Day);
	void AddLastLocalDay(int64 Days) { Data.LastLocalDay += Days; }

	// Training

	/** A score that beats the best one is kept, and saved. */
	void SubmitHeavyBagScore(int32 Score) { SubmitScore(Data.HeavyBag, Score); }
	void SubmitSpeedBagScore(int32 Score) { SubmitScore(Data.SpeedBag, Score); }
	void SubmitJumpingRopeScore(int32 Score) { SubmitScore(Data.JumpingRope, Score); }
	const FMinigameRecord& GetHeavyBagRecord() const { return Data.HeavyBag; }
	const FMinigameRecord& GetSpeedBagRecord() const { return Data.SpeedBag; }
	const FMinigameRecord& GetJumpingRopeRecord() const { return Data.JumpingRope; }
	bool IsTrainingTutorialDone(int32 Index) const;
	void SetTrainingTutorialDone(int32 Index, bool bDone);
	/** Both save. */
	void AddProgressPoints(int32 Points);
	void AddProgressMinutes(int32 Minutes);
	/** 0 to 3. */
	int32 GetProgressTier() const;

	// Adverts, segments, tests

	FSegmentationState& GetSegmentation() { return Data.Segmentation; }
	const FString& GetSegmentName() const { return Data.Segmentation.SegmentName; }
	const FString& GetBasketGroupName() const { return Data.Segmentation.BasketGroupName; }
	bool AreAdsRemoved() const { return Data.bAdsRemoved; }
	void SetAdsRemoved(bool bRemoved) { Data.bAdsRemoved = bRemoved; }
	int64 GetLastInterstitialTime() const { return Data.LastInterstitialTime; }
	void SetLastInterstitialTime(int64 Time) { Data.LastInterstitialTime = Time; }
	int64 GetLastAfterFightInterstitialTime() const { return Data.LastAfterFightInterstitialTime; }
	void SetLastAfterFightInterstitialTime(int64 Time) { Data.LastAfterFightInterstitialTime = Time; }
	const FString& GetInterstitialOverride() const { return Data.InterstitialOverride; }
	void SetInterstitialOverride(const FString& Text) { Data.InterstitialOverride = Text; }
	const FString& GetABTestId() const { return Data.ABTestId; }
	int32 GetABTestTreatment() const { return Data.ABTestTreatment; }
	void SetABTest(const FString& Id, int32 Treatment) { Data.ABTestId = Id, Data.ABTestTreatment = Treatment; }
	const FString& GetChurnAction() const { return Data.ChurnAction; }
	void SetChurnAction(const FString& Action) { Data.ChurnAction = Action; }
	int32 GetChurnActionCount() const { return Data.ChurnActionCount; }
	void IncrementChurnActionCount() { ++Data.ChurnActionCount; }
	void ResetChurnActionCount() { Data.ChurnActionCount = 0; }
	const TArray<FString>& GetChurnRewardParams() const { return Data.ChurnRewardParams; }
	void SetChurnRewardParams(const TArray<FString>& Params) { Data.ChurnRewardParams = Params; }
	FString GetMLModelVersion() const;
	void SetMLModelVersion(const FString& Version) { Data.MLModelVersion = Version; }
	bool IsDeeplinkIdUsed(uint64 Id) const;
	void MarkDeeplinkIdUsed(uint64 Id) { Data.LastDeeplinkId = FMath::Max(Data.LastDeeplinkId, Id); }

	// Menus, friends and the mailing list

	FPlayerOptions& GetOptions() { return Data.Options; }
	/** 0 to 2 are those of the options screen, 3 to 5 variants, 255 the development keys. */
	uint8 GetControlScheme() const { return static_cast<uint8>(Data.ControlScheme); }
	void SetControlScheme(uint8 Scheme) { Data.ControlScheme = Scheme; }
	FMenuMarks& GetMenuMarks() { return Data.MenuMarks; }
	FNewsBarState& GetNewsBar() { return Data.NewsBar; }
	FFriendsState& GetFriendsState() { return Data.Friends; }
	FMailingListState& GetMailingList() { return Data.MailingList; }
	void RecordFishingPopup();
	/** Once a session, and only so often, until there is an address. */
	bool ShouldShowFishingPopup(int32 MaxShowPopup) const;
	bool IsWinsStatisticRepaired() const { return Data.bWinsStatisticRepaired; }
	void SetWinsStatisticRepaired() { Data.bWinsStatisticRepaired = true; }

private:
	FPlayerProfileData Data;
	static constexpr int32 FighterSlotCount = 4;
	/** The player begins with these; the other slots are null until there is a fighter for them. */
	static constexpr int32 FirstFighterCount = 2;
	UPROPERTY()
	UPG2FighterProfile* Fighters[FighterSlotCount];

	TWeakObjectPtr<UPG2ProfilesManager> Keeper;
	bool bSavingBlocked = false;
	bool bEnergyUnlimitedPaused = false;
	bool bRangeMigrationPending = false;
	double SessionStartTime = 0.0;

	UPG2GameInstance* GetGameInstance() const;
	void CreateFighter(int32 Slot);
	void ApplyFighterValueMode();
	/** Puts right what no game could have saved. */
	void RepairData();
	void EndOffer(const FString& Offer);
	/** Null outside the game. */
	const UPG2ControllerOnlineSettings* GetSettings() const;
	bool IsAccountDateCompared(bool bStarChampionship) const;
	/** False while the time isn't known. */
	bool GetServerTime(int64& OutSeconds) const;
	void SubmitScore(FMinigameRecord& Record, int32 Score);
	void AddProgress(int32 Points, int32 Minutes);
	FRefillVideos& GetRefillVideos(bool bSingle) { return bSingle ? Data.SlotRefillVideos : Data.FullRefillVideos; }
	const FRefillVideos& GetRefillVideos(bool bSingle) const
	{
		return bSingle ? Data.SlotRefillVideos : Data.FullRefillVideos;
	}
};
