#pragma once

#include "Controllers/PG2Controller.h"
#include "Profile/PG2CurrencyTypes.h"
#include "PG2ControllerBoostShop.generated.h"

class APG2BoxerFight;
class UPG2ControllerOnlineSettings;
class UPG2FighterProfile;
class FPG2ConfigRow;
struct FBoost;

/** How boosts are drawn in one round. Lists go by how often the player has drawn again; the last entry holds on. */
struct FBoostShopDrawRound
{
	TMap<FString, TArray<int32>> Weights;
	/** 1 for a slot that goes by the weights; others go by what is useful in the fight. */
	TArray<int32> SlotSystem;
	bool bRerollActive = true;
	/** Also those that do nothing at the moment. */
	bool bUselessBoosts = false;
};

/** What boosts cost in one round, such as "25" coins or "5d" diamonds, and how prices rise with the player. */
struct FBoostShopPriceRound
{
	TMap<FString, TArray<FString>> Prices;
	TArray<FString> RerollPrices;
	/** One step for so many fights, levels and stages; 0 for none. */
	int32 CostHigherFromFight = 0;
	int32 CostHigherFromLevel = 0;
	int32 CostHigherFromStage = 0;
	int32 CostHigherPriceLevels = 0;
	/** What a step adds, as a part of the price. */
	float CostHigherValue = 0.0f;
};

/** Decides which boosts the player may choose from before a round, and what they cost. Rounds count from 0. */
UCLASS()
class UPG2ControllerBoostShop : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;

	/** A round beyond the last counts as the last, everywhere. */
	int32 GetBoostDrawWeight(const FString& BoostUID, int32 Round, int32 RerollIndex) const;
	bool IsSlotSystemDraw(int32 Round, int32 Slot) const;
	bool IsRerollActive(int32 Round) const { return GetDrawRound(Round).bRerollActive; }
	bool AreUselessBoostsAllowed(int32 Round) const { return GetDrawRound(Round).bUselessBoosts; }
	int32 GetBoostPrice(const FString& BoostUID, int32 Round, int32 RerollIndex) const;
	ECurrencyType GetBoostPriceCurrency(const FString& BoostUID, int32 Round, int32 RerollIndex) const;
	int32 GetRerollPrice(int32 Round, int32 RerollIndex) const;
	ECurrencyType GetRerollPriceCurrency(int32 Round, int32 RerollIndex) const;

	/** Three that the boxer may choose from now. The first time, the player sees those that he has. */
	TArray<FString> RandomizeBoosts(const APG2BoxerFight& Boxer, int32 RerollIndex);
	/** From what the fighter chose lately. */
	void UpdateFavoriteBoosts();

	/** "Boost_00" is number 1; 0 for what isn't a boost. Fighters count theirs by it. */
	static int32 GetBoostNumber(const FString& BoostUID);

private:
	static constexpr int32 RoundCount = 3;
	static constexpr int32 RankCount = 3;

	/** What a favourite weighs in addition, by its rank. */
	TArray<int32> FavoriteTops[RoundCount][RankCount];
	/** How many of the last choices count. */
	int32 SampleFights = 0;
	FBoostShopDrawRound DrawRounds[RoundCount];
	FBoostShopPriceRound PriceRounds[RoundCount];
	TArray<FString> FavoriteBoosts;

	void LoadFavorites(const UPG2ControllerOnlineSettings& Settings);
	void LoadDrawRound(const FPG2ConfigRow& Row, FBoostShopDrawRound& Round) const;
	void LoadPriceRound(const FPG2ConfigRow& Row, FBoostShopPriceRound& Round) const;
	/** Whether it does anything for the boxer in the round that comes. */
	static bool IsUseful(const FBoost& Boost, const APG2BoxerFight& Boxer);
	static int32 ClampRound(int32 Round) { return Round >= 0 && Round < RoundCount ? Round : RoundCount - 1; }
	const FBoostShopDrawRound& GetDrawRound(int32 Round) const { return DrawRounds[ClampRound(Round)]; }
	FString GetPriceText(const FString& BoostUID, int32 Round, int32 RerollIndex) const;
	FString GetRerollPriceText(int32 Round, int32 RerollIndex) const;
	int32 GetPriceSteps(const FBoostShopPriceRound& Round) const;
	UPG2FighterProfile* GetFighter() const;
};
