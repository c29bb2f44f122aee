#pragma once

#include "Career/PG2CareerSettings.h"
#include "Controllers/PG2Controller.h"
#include "Profile/PG2EconomyEvent.h"
#include "World/TimerManager.h"
#include "PG2ControllerRoadToGlory.generated.h"

class UPG2ControllerOnlineSettings;
class UPG2PlayerProfile;
struct FEventWindow;
struct FKeyedRecord;

DECLARE_MULTICAST_DELEGATE(FPG2OnRoadToGlory);

/**
 * Two famous boxers, left and right, and the player takes a side. He fights the other one's people for points, which
 * open one reward after the other. He may change sides; each has its own points and rewards. The profile keeps all of
 * that. Rewards and discounts count from 1.
 */
UCLASS()
class UPG2ControllerRoadToGlory : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	/** It may be another one now, or none. */
	FPG2OnRoadToGlory OnEventReady;
	FPG2OnRoadToGlory OnRewardClaimed;

	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;
	virtual void BeginDestroy() override;
	virtual void OnProfileReplaced() override { PostInit(); }
	/** Ends the event that is over, and begins the next. The game has started, or the time has come. */
	UFUNCTION()
	void PostInit();

	// The event

	bool IsEnabled() const { return bEnabled; }
	bool IsUnlocked() const;
	int32 GetUnlockStage() const { return UnlockStage; }
	/** After so many fights, the player may change sides. */
	int32 GetChangeTeamFight() const { return ChangeTeamFight; }
	/** The screen of the fights counts to it. The road itself always has the same length. */
	int32 GetFightsCount() const { return FightsCount; }
	static constexpr int32 RoadLength = 12;
	bool HasWonAllFights() const { return GetCurrentFightDifficulty() >= RoadLength; }
	bool IsEventRunning() const { return GetSecondsLeft() > 0; }
	int64 GetSecondsLeft() const;
	/** The player has joined it. */
	bool IsAvailable() const;
	bool IsJoinPopupShown() const;
	void SetJoinPopupShown();
	/** What analytics calls it. */
	FString MakeRTGKey() const;

	// Sides

	FString GetBoxer(bool bRight) const;
	FString GetBoxerChosen() const;
	bool IsRightSide() const;
	/** Joins, the first time. */
	void SelectTeam(bool bRight);

	// Fights, at a price and a risk from 1 to 4

	bool IsFightPaid(int32 CostLevel) const;
	/** It has been paid for. */
	void StartFight(int32 CostLevel);
	int32 GetCurrentFightCostLevel() const;
	/** How many fights the player has won for his side. */
	int32 GetCurrentFightDifficulty() const;
	/** "4/12". */
	FString GetStageText(int32 Last) const;
	/** "EASY", "MEDIUM", "HARD" or "IMPOSSIBLE!" */
	FString GetCurrentFightDifficultyLabel() const;
	/** In tokens. */
	int32 GetFightRisk(int32 CostLevel) const { return GetRiskReward(CostLevel, 0); }
	/** In points. */
	int32 GetFightReward(int32 CostLevel) const;
	FString GetFightRewardText() const;
	void OnFightStarting();
	void OnFightWon();

	// Points and rewards

	int32 GetPoints(bool bRight) const;
	int32 GetCurrentPoints() const { return GetPoints(IsRightSide()); }
	void AddPoints(int32 Points);
	int32 GetCurrentTier() const { return GetTier(IsRightSide()); }
	int32 GetPointsToTier() const;
	int32 GetTierCount() const;
	TArray<FString> GetTierRewards(int32 Tier) const { return GetTierRewards(Tier, IsRightSide()); }
	bool IsRewardClaimed(int32 Tier) const { return IsRewardClaimed(Tier, IsRightSide()); }
	/** Of each list, the last reward is for owners of the premium pass. */
	void ClaimReward(int32 Tier);
	/** The player has just become one. */
	void GrantPremiumRewards();

	/** For a reward that makes the side's boxer cheaper; 0 for all others. */
	static int32 GetDiscountOfReward(const FString& Reward);

	// The boxers, and what they cost

	/** Such as "Boxer_Name" and "Boxer_Image". */
	FString GetBoxerSetting(bool bRight, const FString& Key) const;
	bool IsBoxerForSale(bool bRight) const;
	/** As cheap as the player may have him. */
	void ShowBoxerOffer(bool bRight, const FSimpleDelegate& OnClosed) const;
	bool IsDiscountUnlocked(int32 Discount) const;
	/** The largest; 0 without one. */
	int32 GetUnlockedDiscount() const;
	/** "-30%"; empty while the store doesn't know the prices. */
	FString GetDiscountText(int32 Discount) const;
	bool IsBoxerOfferDiscountAvailable() const;
	/** Either of the two; their friends get twice the points. */
	bool IsBoxerOfferOwned() const;

private:
	bool bEnabled = false;
	int32 UnlockStage = 0;
	int32 FightsCount = 0;
	int32 ChangeTeamFight = 0;
	FTimerHandle EndTimer;
	/** The profile's copy of the event that was over last. */
	static constexpr const TCHAR* LastEvent = TEXT("LastRoadToGlory");

	// Keys of the profile
	static FString GetSide(bool bRight);
	static FString GetPointsKey(bool bRight);
	static FString GetDifficultyKey(bool bRight);
	/** Players' saves have it spelt wrong. */
	static FString GetClaimKey(int32 Tier, bool bRight);
	static FString GetDiscountKey(int32 Discount, bool bRight);
	static FString GetRewardSource(int32 Tier);

	const UPG2ControllerOnlineSettings& GetSettings() const;
	UPG2PlayerProfile& GetProfile() const;
	FKeyedRecord& GetRecord() const;
	int64 GetTime(const TCHAR* Key) const;

	void TakeEvent(int64 Now);
	void ClearClaims();
	/** Gives the rewards that the player has forgotten. */
	void EndEvent();
	bool HasJoined() const;

	int32 GetTier(bool bRight) const;
	int32 GetRiskReward(int32 CostLevel, int32 Element) const;
	TArray<FString> GetTierRewards(int32 Tier, bool bRight) const;
	bool IsRewardClaimed(int32 Tier, bool bRight) const;
	/** Marks it as taken, and answers what it brings; nothing for one that isn't the player's. */
	TArray<FString> TakeReward(int32 Tier, bool bRight);
	void ReportClaim(int32 Reached, bool bRight) const;

	FString GetStake() const;
	/** In whole percent; 0 while nobody knows the prices. */
	int32 GetDiscountPercent(int32 Discount) const;
	/** The cheapest one that the player may have. */
	FString GetOffer(bool bRight) const;
	FEventOpponent MakeOpponent() const;
	int32 FindBracket() const;
	FString FindByDifficulty(const FString& Section, const FString& Key, int32 Element) const;
	FString FindAtDifficulty(const FString& Section, const FString& Key, int32 Difficulty, int32 Element) const;
	TArray<FString> FindItems(const FString& Section, const FString& Profile) const;
	FString FindMorphs(const FString& Section) const;
};
