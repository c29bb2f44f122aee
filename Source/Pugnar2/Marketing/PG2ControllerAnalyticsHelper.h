#pragma once

#include "Controllers/PG2Controller.h"
#include "Core/DateTime.h"
#include "Fighter/PG2FighterTypes.h"
#include "TWSaveRecord.h"
#include "PG2ControllerAnalyticsHelper.generated.h"

/** "Saved/AnalyticsHelper.sav", in the order of its fields. */
struct FPG2AnalyticsHelperData : public FTWSaveRecord
{
	static constexpr uint8 CurrentVersion = 4;
	/** Of the file that was read; older ones end with the random packs, boosts and looks. */
	uint8 Version = CurrentVersion;

	int32 FriendsInvited = 0;
	/** Seconds since 1970; 0 is never. */
	int32 LastLaunchTime = 0;
	int32 GameLaunchStreak = 0;
	int32 League = 0;
	int32 LastFightChapter = 0;
	int32 OutcomeStreaks[3] = {};
	int32 Reserved[3] = {};
	int32 StaminaPacksBought = 0;
	int32 UnleveledSpecialMoves = 0;
	int32 SCPacksBought = 0;
	int32 HCPacksBought = 0;
	int32 UnleveledBoots = 0;
	int32 UnleveledPants = 0;
	int32 UnleveledGloves = 0;
	int32 RandomPacksBought = 0;
	FString LastBoostId = TEXT("0");
	int32 AppearanceChanges = 0;

	double TotalUSDSpent = 0.0;
	FDateTime LastPurchaseDate = FDateTime::FromUnixTimestamp(0);
	/** Hours of the profile's age for each purchase. */
	double Frequency = 0.0;
	int32 TotalIaps = 0;
	double AvgLastPayments = 0.0;
	FString LastPurchaseIAP = TEXT("0");
	int32 CurrentSC = 0;
	int32 CurrentHC = 0;
	int32 SpentSC = 0;
	int32 SpentHC = 0;
	int32 PurchasedSC = 0;
	int32 PurchasedHC = 0;
	FDateTime ProfileCreationDate = FDateTime::FromUnixTimestamp(0);

	virtual void SerializeRecord(FArchive& Archive) override;
};

/** Counters about the player that no single event tells. Each change is saved, and reported as a property of his. */
UCLASS()
class UPG2ControllerAnalyticsHelper : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) override;

	/** Whenever the hub opens: counts the days in a row on which the game was played. */
	void UpdateGameLaunchStreak();
	/** Whenever the hub opens, with what the player has. */
	void UpdateHubAnalytics(int32 CurrentSC, int32 CurrentHC);

	void AddFriendsInvited(int32 Count);
	void SetLeague(int32 League);
	void ReportVipStatus();
	void AddStaminaPackBought() { Count(Data.StaminaPacksBought, TEXT("Stamina packs bought")); }
	void SetUnleveledSpecialMoves(int32 Count);
	/** For boots, pants and gloves. */
	void SetUnleveledItems(ECustomizableAppearanceType Kind, int32 Count);
	void AddSCPackBought() { Count(Data.SCPacksBought, TEXT("SC packs bought")); }
	void AddHCPackBought() { Count(Data.HCPacksBought, TEXT("HC packs bought")); }
	void AddRandomPackBought() { Count(Data.RandomPacksBought, TEXT("Random packs bought")); }
	void AddAppearanceChange() { Count(Data.AppearanceChanges, TEXT("Player has changed Appearance")); }
	/** The same one in a row is counted among the game's events. */
	void OnBoostChosen(const FString& BoostId);
	void ReportFightsWithCurrentBoost();

	void OnIapPurchased(const FString& ProductId, double PriceUSD);
	int32 GetTotalIaps() const { return Data.TotalIaps; }
	double GetTotalUSDSpent() const { return Data.TotalUSDSpent; }
	/** 1 is coins, anything else diamonds. */
	void AddPurchasedCurrency(int32 Amount, int32 CurrencyKind);
	void AddSpentCurrency(int32 Amount, int32 CurrencyKind);

	// For the time after a fight

	int32 GetLastFightChapter() const { return Data.LastFightChapter; }
	void SetLastFightChapter(int32 Chapter);
	/** 0 to 2. */
	int32 GetOutcomeStreak(int32 Index) const { return Data.OutcomeStreaks[Index]; }
	void SetOutcomeStreak(int32 Index, int32 Streak);

private:
	FPG2AnalyticsHelperData Data;
	/** In dollars, the oldest first. */
	TArray<double> LastPayments;
	bool bSubscriptionReported = false;

	void Save();
	void Report(const TCHAR* Property, const FString& Value) const;
	void Count(int32& Counter, const TCHAR* Property, int32 Amount = 1);
	bool GetGameTime(int64& OutSeconds) const;
	void AddPaymentToAverage(double AmountUSD);
	void ReportPurchaseRhythm();
	void ReportSubscriptions();
};
