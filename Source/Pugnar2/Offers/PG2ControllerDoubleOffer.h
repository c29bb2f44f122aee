#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerDoubleOffer.generated.h"

class UPG2ControllerOnlineSettings;

/** Two offers that always come together. All names are in small letters. */
struct FDoubleOfferPairInfo
{
	/** The product that is both of them. */
	FString PairId;
	FString LeftOfferName;
	FString RightOfferName;
};

/** What one half of the double offer sells. */
struct FDoubleOfferInfo
{
	FString OfferName;
	int32 DiscountIndex = 0;
	FString ProductId;
	FString SkinUID;
	int32 Diamonds = 0;
	int32 BronzeCards = 0;
	int32 SilverCards = 0;
	int32 GoldCards = 0;
	int32 XP = 0;
	int32 BonusXPPercentage = 0;

	/** Everything but the boxer. */
	TArray<FString> GetRewards() const;
};

/** Two boxers on offer, side by side: others each day, and others for who asks for them. */
UCLASS()
class UPG2ControllerDoubleOffer : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;
	/** The two offers of today are others now. */
	FSimpleMulticastDelegate OnOffersChanged;

	bool IsDoubleOfferAvailable() const;
	/** Or there is no boxer in it. */
	bool IsOfferOwned(const FString& OfferName) const;
	/** 0 is Monday. */
	static FString GetWeekdayName(int32 DayIndex);
	int32 GetSecondsToDayEnd() const;
	TArray<FString> GetOffersForDay(int32 DayIndex) const;
	TArray<FString> GetTodayOffers() const;
	TArray<FString> GetSideOfferNames(bool bLeft) const;
	FDoubleOfferInfo BuildOfferInfo(const FString& OfferName, int32 DiscountIndex) const;
	TArray<const FDoubleOfferPairInfo*> GetUnownedPairs() const;
	int32 CountUnownedOffers(bool bLeft) const;
	FDoubleOfferPairInfo FindPair(const FString& LeftOfferName, const FString& RightOfferName) const;
	/** How much better the left offer is than usual, and the right one. */
	TArray<int32> GetShownLevels() const;
	/** The two are only sold together. */
	bool IsPairMode() const { return bPairMode; }
	/** Everything that may come up, for the platform's store to tell its price. */
	TArray<FString> GetProductIds() const;

	/** Of the product that was bought; empty for any other product. */
	static FString ExtractOfferName(const FString& ProductIdentifier);
	int32 FindDiscountIndex(const FString& OfferName, const FString& ProductIdentifier) const;
	/** Whether the catalogue has every boxer in it. The name may be that of a pair. */
	bool CanBeDelivered(const FString& OfferName) const;
	/** The name may be that of a pair. What the player bought before is restored without what can be spent. */
	void GrantOffer(const FString& OfferName, int32 DiscountIndex, bool bRestored = false);

	// --- Other offers until midnight

	bool CanReroll() const { return CountUnownedOffers(true) > 1 || CountUnownedOffers(false) > 1; }
	void Reroll(bool bLeft, bool bRight);
	void RerollRandomSide();
	/** Nobody needs an offer of what he has. */
	void OnSkinAcquired(const FString& SkinUID);
	/** A picture of the HUD's; -1 for an unknown boxer. */
	static int32 GetSkinIconAsset(const FString& SkinName);

private:
	TArray<FDoubleOfferPairInfo> Pairs;
	TArray<int32> DiscountLevels;
	/** The levels are those of the player's own group. */
	bool bGroupKnown = false;
	bool bPairMode = false;

	/** Tells the player when they have become better. */
	void ReadDiscountLevels();
	const UPG2ControllerOnlineSettings& GetSettings() const;
	/** In place of the day's usual ones; empty when the player didn't ask for others. */
	FString GetRerolledOffers() const;
	/** By the name of what is sold; null for a single offer. */
	const FDoubleOfferPairInfo* FindPairByName(const FString& OfferName) const;
	bool IsSkinOwned(const FString& SkinUID) const;
	int64 GetServerTime() const;
	FString RerollSide(const FString& Present, bool bLeft) const;
};
