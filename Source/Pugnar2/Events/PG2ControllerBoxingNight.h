#pragma once

#include "Career/PG2CareerSettings.h"
#include "Controllers/PG2Controller.h"
#include "Core/Function.h"
#include "Profile/PG2EconomyEvent.h"
#include "PG2ControllerBoxingNight.generated.h"

class UPG2ControllerCareer;
class UPG2PlayerProfile;
struct FKeyedRecord;

/**
 * Nights of boxing: several opponents one after the other, in one arena. Who beats them all wins the night's belt, and
 * the faster, the better. A defeat ends the run, unless the player takes his last chance. Nights count from 0.
 */
UCLASS()
class UPG2ControllerBoxingNight : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;

	bool IsFeatureEnabled() const { return bFeatureEnabled; }
	bool IsTutorialEnabled() const { return bTutorialEnabled; }
	/** Whether the career has come far enough. */
	bool IsUnlocked() const;
	int32 GetUnlockStage() const { return UnlockInStage; }
	/** Of the career, also while the player is in the career night. */
	bool IsCareerChapterCompleted(int32 Chapter) const;

	int32 GetNightCount() const { return Nights.Num(); }
	/** Null outside the list. */
	const FCareerEventSettings* GetNight(int32 Night) const;
	int32 GetNightOpponentCount(int32 Night) const;
	/** The night was won at least once. */
	bool HasProfileEntry(int32 Night) const;
	/** Opponents beaten in the run that was left, also while it hangs on a last chance. */
	int32 GetFightsWon(int32 Night) const;
	/** Of all runs that were won; 0 without one. */
	int32 GetBestSeconds(int32 Night) const;
	/** Some players fight elsewhere. The keys are those of the configuration, and an empty text changes nothing. */
	void RefreshSegmentedArenas(TFunctionRef<FString(const FString& Key)> FindText);

	// What a night brings

	/** What the belt adds to the fighter's statistics; 0 outside the list. */
	int32 GetBeltStatsBonus(int32 Night) const;
	/** Of the best belt that the player has won. */
	int32 GetEarnedBeltStatsBonus() const { return GetBeltStatsBonusOf(GetProfile()); }
	int32 GetBeltStatsBonusOf(const UPG2PlayerProfile& Profile) const;
	int32 GetBaseCoinsReward(int32 Night, EFightResult Result) const;
	bool AreLeaderboardsEnabled() const;
	int32 GetLeaderboardId(int32 Night) const;
	void ShowLeaderboard(int32 Night) const;

	// The run

	/** INDEX_NONE before the first night. */
	int32 GetCurrentNightIndex() const { return CurrentNightIndex; }
	/** Who comes next. */
	int32 GetCurrentFightIndex() const { return CurrentFightIndex; }
	/** Which fight of this night was lost, while it can be fought again; 0 otherwise. */
	int32 GetLastChanceFightCount() const { return GetLastChance(CurrentNightIndex); }
	/** Seconds in the ring, in the fights before this one. */
	int32 GetRunTime() const { return RunTime; }
	/** With the last fight. */
	bool IsNightJustCompleted() const;
	/** The last fight has brought the player a belt that he hadn't got. */
	bool IsBeltNew() const { return bBeltNew; }

	/** Shows the next opponent. The run goes on where it was left. */
	bool StartNight(int32 Night);
	/** A run that is cut off in the middle of a fight is lost. The career tells. */
	void OnFightStarting();
	void OnFightFinished();
	/** The last chance was taken, or not. */
	void ContinueRun();
	void GiveUpRun();
	void ShowLastChancePopup();

	// The news that there are such nights

	bool IsUnlockedPopupActive() const;
	/** On the map: once for all, and whenever a chapter has opened another night. */
	void ShowUnlockedPopupIfDue(bool bChapterCompleted);
	void ShowUnlockedPopup();
	void ShowNextNightPopup();

private:
	UPROPERTY()
	UPG2ControllerCareer* Career;
	TArray<FCareerEventSettings> Nights;
	TArray<int32> BeltStatsBonus;

	int32 CurrentNightIndex = INDEX_NONE;
	int32 CurrentFightIndex = 0;
	bool bBeltNew = false;
	int32 RunTime = 0;

	bool bFeatureEnabled = false;
	int32 UnlockInStage = 0;
	bool bTutorialEnabled = true;

	UPG2PlayerProfile& GetProfile() const;
	FCareerEventSettings ReadNight(int32 Number, const FString& Arena) const;
	FEventOpponent ReadOpponent(const FString& Key) const;
	int32 GetFightSeconds() const;
	void WinFight();
	void WinNight(int32 Seconds);
	/** The server keeps the best time of each player. */
	void SendBestTime(int32 Night) const;
	/** Those that no server has heard of yet. */
	void SendBestTimes() const;
	FKeyedRecord& GetUnsentTimes() const;
	void RaiseProgress();
	/** By night. They stay until they are answered, also when the game is closed meanwhile. */
	FKeyedRecord& GetLastChances() const;
	int32 GetLastChance(int32 Night) const;
	/** What becomes of a run also answers its last chance. */
	void StoreRun(int32 FightsWon, int32 Seconds) const;
};
