#pragma once

#include "Controllers/PG2Controller.h"
#include "Events/EventRewards.h"
#include "PG2ControllerBoxingPass.generated.h"

class UPG2PlayerProfile;
struct FKeyedRecord;

/**
 * The pass of a season: whatever experience the fighter gains also counts here, level by level, and each level has a
 * reward. Who buys the premium pass gets a second one. Levels count from 1; the profile keeps all that must last.
 */
UCLASS()
class UPG2ControllerBoxingPass : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;

	/** Whether the game has such a thing; a season may be missing all the same. */
	bool IsActive() const { return bEnabled; }
	bool IsTutorialEnabled() const { return bTutorialEnabled; }
	/** 0 between two seasons. */
	int32 GetSecondsLeft() const;
	/** Begins the next season when this one is over. True while one runs. */
	bool UpdateSeason();

	void AddExperience(int32 Amount);
	int32 GetMaxLevel() const;
	/** Those that are complete. */
	int32 GetCurrentLevel() const;
	/** The levels that are complete and the part of the next one, such as 3.6. */
	float GetFractionalLevel() const;
	/** What the current level takes, and what is there of it. At the end, the last level stays full. */
	int32 GetCurrentLevelNeed() const;
	int32 UpdateLevelProgress() const;

	/** "Coins 100,Diamonds 5": the free one and the premium one. */
	FString GetLevelRewards(int32 Level) const;
	/** With the pass required, only who has bought it can take its rewards. */
	bool CanClaimReward(int32 Level, bool bPremium, bool bPassRequired = true) const;
	bool HasClaimableReward() const;
	/** Does nothing for one that can't be claimed. */
	void ClaimReward(int32 Level, bool bPremium);
	/** It has been paid for. */
	void BuyPremiumPass();

private:
	struct FSeason
	{
		/** Its section; empty without a season. */
		FString Name;
		int64 End = 0;
	};
	/** Experience within a level. */
	struct FPlace
	{
		int32 CompleteLevels = 0;
		int32 Experience = 0;
		int32 Need = 0;
	};

	bool bEnabled = false;
	bool bTutorialEnabled = false;

	UPG2PlayerProfile& GetProfile() const;
	FPlace GetPlace() const;
	FSeason FindSeason(int64 Now) const;
	/**
	 * Whoever is in the ring when a season ends has boxed in it: the menu begins the next one. And whoever is paying
	 * for the pass has been promised all that he has reached.
	 */
	bool IsSeasonHeld() const;
	/** It hasn't begun: the clock was ahead, or is behind. */
	bool IsSeasonAhead(int64 Now) const;
	void ReadSeason(const FSeason& Season);
	/** The one before, or what a wrong clock took for the next one. What the player has done in it stays his. */
	FKeyedRecord& GetOtherSeason() const;
	/** Makes room for the season of now. */
	void LeaveSeason();
	void ReturnToSeason(const FKeyedRecord& Season);
	/** As the season has it; empty without one. */
	FString GetReward(int32 Level, bool bPremium) const;
	FLeftRewards TakeAllRewards();
	static FString GetRewardSource(bool bPremium);
	/** Marks it as taken, and answers what it is. */
	FString TakeReward(int32 Level, bool bPremium);
};
