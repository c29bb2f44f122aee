#pragma once

#include "CoreMinimal.h"
#include "Profile/PG2EconomyEvent.h"
#include "PG2PlayerProfileManager.generated.h"

class UPG2PlayerProfile;

DECLARE_MULTICAST_DELEGATE_OneParam(FPG2OnBalanceChanged, int32);

/**
 * The one place through which the game changes what the player can spend, and saves it: as a profile is written once a
 * frame, with everything else that happens in this one. Who wants to know of it listens to the profile's
 * OnEconomyEvent.
 */
UCLASS()
class UPG2PlayerProfileManager : public UObject
{
	GENERATED_BODY()

public:
	static UPG2PlayerProfileManager* Create(UObject* Outer, UPG2PlayerProfile* Profile);

	UPG2PlayerProfile* GetPlayerProfile() const { return PlayerProfile; }

	/** 0 for what can't be kept. */
	int32 GetCurrencyAmount(ECurrencyType Type) const;
	/** False, and nothing is spent, when there isn't enough. */
	bool SpendCurrency(int32 Amount, ECurrencyType Type);
	/** Also reports what it was spent on. */
	bool SpendCurrencyWithEvent(int32 Amount, ECurrencyType Type, const FString& Item, int32 Quantity = 1,
		const FPG2EventParameters& Parameters = {});
	void AddCurrency(int32 Amount, ECurrencyType Type, bool bReport, const FString& Source,
		const FString& SubSource = {}, bool bNoProfileEvent = false, const FPG2EventParameters& Parameters = {});
	/** Pays coins for all star-championship tokens, and saves. */
	void ConvertStarChampionshipTokens();

	void AddExperience(int32 Amount);
	void AddProgressPoints(int32 Amount, bool bMinutes);
	void SetEnergyUnlimitedPaused(bool bPaused);
	int32 GetProgressTier() const;

	/** With the new balance. */
	FPG2OnBalanceChanged OnDiscountTokensAdded;
	FPG2OnBalanceChanged OnDiscountTokensSpent;

private:
	UPROPERTY()
	UPG2PlayerProfile* PlayerProfile;

	int32 GetTokenToScRatio() const;
	void ReportShortage(ECurrencyType Type, int32 Missing);
};
