#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerPreFightSuggestions.generated.h"

/** How often each kind of advice is given before a fight, and when. Frequencies are weights; 0 is never. */
USTRUCT()
struct FPreFightSuggestionsControllerData
{
	GENERATED_BODY()

	// clang-format off
	/** By category: gloves, pants, shoes. */
	float UseBetterItem[3] = {1.0f, 1.0f, 1.0f};
	float UpgradeEquippedItem[3] = {1.0f, 1.0f, 1.0f};
	float UseOffensiveItem[3] = {1.0f, 1.0f, 1.0f};
	float UseDefensiveItem[3] = {1.0f, 1.0f, 1.0f};
	float UseWholeSet = 1.0f;
	float BalanceStats = 1.0f;
	float UseSpecialMove = 1.0f;
	float UpgradeSpecialMove = 1.0f;
	float UpgradeStatistic = 1.0f;
	float BuySpecialOffer = 1.0f;
	float FreeReward = 1.0f;
	/** Seconds. */
	int32 FreeRewardInterval = 86400;
	TArray<FString> FreeRewards = {TEXT("SoftCurrency 100")};
	/** So many fights lost, or won, in a row. */
	int32 DefensiveItemStreak = 3;
	int32 OffensiveItemStreak = 3;
	// clang-format on
};

/** The settings of the advice before a fight. */
UCLASS()
class UPG2ControllerPreFightSuggestions : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;
	const FPreFightSuggestionsControllerData& GetData() const { return Data; }

private:
	FPreFightSuggestionsControllerData Data;
};
