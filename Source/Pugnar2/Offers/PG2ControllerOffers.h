#pragma once

#include "Controllers/PG2Controller.h"
#include "Core/Optional.h"
#include "Offers/OfferTriggers.h"
#include "Shared/PG2ConfigRecords.h"
#include "Shared/PG2NamedLock.h"
#include "PG2ControllerOffers.generated.h"

class UPG2PlayerProfile;
struct FCustomizable;

/** An offer that shall be shown, for whoever has a screen for it. */
struct FOfferRequest
{
	/** What is left when variants and replacements were chosen. */
	FString Offer;
	EOfferTrigger Trigger = EOfferTrigger::CareerMap;
	FString Place;
	FSimpleDelegate OnClosed;
	/** The screens of events lead to widgets also in games whose other offers do without them. */
	bool bFromEvent = false;
};

/** What the player's group changes about an offer: "U-cheap" makes it another one, "H-24" ends it after a day. */
struct FOfferRules
{
	/** Under this name the player has seen or bought it: "ButcherOffer-cheap". */
	FString Variant;
	/** From when he first sees it; 0 for an offer that always holds. */
	int32 Hours = 0;
	/** Whoever has bought it doesn't see it again. */
	bool bOnce = false;
};

/** Answers whether it is shown. */
DECLARE_DELEGATE_RetVal_OneParam(bool, FShowOffer, const FOfferRequest& Request);

/**
 * Knows the store's offers, and decides which of them the player sees where and when. Places in the game where offers
 * may come up are its triggers, such as the career map or a won fight.
 */
UCLASS()
class UPG2ControllerOffers : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;

	/** The screens of the offers, by name. Those that show more than one kind are asked in turn. */
	TArray<FShowOffer> Screens;

	/** As in the settings; empty for a place that they don't know. */
	static FString GetOfferTriggerName(EOfferTrigger Trigger);

	// --- What is in them

	/** What a buyer gets: the offer's record, with the amounts that his group of players has. All rewards, and things.
	 */
	TArray<FString> GetContents(const FStoreOfferInfo& Offer) const;
	/** Those that give something. */
	static TArray<FString> ParseContents(const TArray<FString>& Elements);
	/** The settings describe all of it, also how it looks. */
	bool IsParametric(const FString& OfferName) const;
	/** How it is sold: its product, the way to pay, the videos and their minutes, and then its amounts. */
	FString GetParameter(const FString& OfferName, int32 Index, const FString& Default = FString()) const;
	FString GetProductId(const FStoreOfferInfo& Offer) const;
	/** Null for an unknown one. */
	const FStoreOfferInfo* FindOffer(const FString& OfferName) const;
	const FStoreOfferInfo* FindStoreOfferByProduct(const FString& ProductId) const;
	TArray<FString> GetStoreOfferNames() const;
	/** The clothes of a body come with it. */
	TArray<const FCustomizable*> GetOfferItems(const FStoreOfferInfo& Offer) const;
	TArray<FString> GetOfferItemIds() const;
	/** Some are followed by others once they are bought. */
	FString GetReplacementStoreProduct(const FString& Product) const;
	FString GetReplacementOffer(const FString& OfferName) const;
	int32 GetOfferTotalValue(const FString& OfferName) const;
	/** Nobody pays for what is misspelt. */
	bool CanBeDelivered(const FStoreOfferInfo& Offer) const;
	/** The player has all boxers that are in it, or else all items. */
	bool AreItemsOwned(const FStoreOfferInfo& Offer) const;
	/** As they are today, of the offer that is sold as this product. */
	void GrantStoreOfferContents(const FString& ProductId, bool bRestored = false);
	/** Ends the adverts, too. Whoever gets it back has spent everything that is counted. Saves. */
	void GrantOffer(const FString& OfferName, const TArray<FString>& Contents, bool bRestored = false);
	/** What is in an offer, as statistics want to know it: the kinds, and how much there is of each. */
	static TMap<FString, FString> DescribeContents(const TArray<FString>& Rewards);

	// --- When they are shown

	void RebuildTimelines();
	/** Offers of a place take turns. Empty when it isn't time for any. */
	FString GetTimelineOffer(EOfferTrigger Trigger);
	bool IsOfferAvailable(const FString& OfferName) const;
	/** Not what the store has no price for while it tells others, unless there are videos to watch instead. */
	bool CanBeTaken(const FString& OfferName) const;
	FOfferRules GetRules(const FString& OfferName) const;
	/** The player has bought it, or had his time to. */
	bool IsOver(const FString& OfferName) const;
	/** From now on its time runs, if there is an end to it. */
	void StartOffer(const FString& OfferName) const;
	bool ShowTriggerOffer(EOfferTrigger Trigger, const FSimpleDelegate& OnClosed = {}, bool bForce = false);
	bool ShowOfferIfAllowed(
		const FString& OfferName, EOfferTrigger Trigger, const FSimpleDelegate& OnClosed = {}, bool bForce = false);
	bool TryShowOffer(FOfferRequest Request, bool bForce, bool bApplyTimedOffer);
	/** Once each time the game runs. */
	bool ShowAppLaunchOffer();
	void LockForInterstitialOffer();
	void ShowInterstitialOffer();
	/** There was no advert. */
	void UnlockInterstitialOffer();
	void MarkOfferShown();

	/** No offers while somebody holds it. */
	FPG2NamedLock OfferLock;

private:
	struct FTimeline
	{
		EOfferTrigger Trigger{};
		TArray<FString> Offers;
		// Seconds of play since the first steps of the game.
		int32 Start = 0;
		/** 0 for one without end. */
		int32 End = 0;
		int32 Cooldown = 0;
	};

	TArray<FStoreOfferInfo> StoreOffers;
	TArray<FTimeline> Timelines;
	TMap<FString, FString> StoreProductsToReplaceAfterPurchase;
	TMap<FString, FString> OffersToReplaceAfterPurchase;
	int32 OffersCooldownTime = 15;
	/** Seconds without offers after an interstitial, while it is on. */
	bool bPopupBlocker = false;
	int32 PopupBlockerSeconds = 0;
	double LastOfferShownTime = 0.0;
	bool bAppLaunchOfferDone = false;

	/** Offers that the log has told of. */
	mutable TArray<FString> Undeliverable;

	UPG2PlayerProfile* GetProfile() const;
	TArray<const FCustomizable*> GetOfferBoxers(const FStoreOfferInfo& Offer) const;
	/** By the player. */
	int32 CountOwned(const TArray<const FCustomizable*>& Items) const;
	/** Events sell things as well, and don't know how. */
	void AnswerEvents();
	TMap<FString, FString> ReadReplacements(const TCHAR* Key) const;
	void ReadTimeline(EOfferTrigger Trigger, const FString& Text);
	/** By how likely the player is to buy. */
	bool IsChosenRemotely() const;
	/** Somebody has paid for his peace, or nobody knows what time it is. */
	bool IsQuietTime() const;
	/** After an interstitial the player is left alone. Where offers come by themselves, other popups may still come. */
	bool IsBlocked(const FString& OfferName, bool bOnlyOffers) const;
	/** The offers that may be shown need no record of their own. Nothing for all others. */
	TOptional<bool> IsSpecialOfferAvailable(const FString& OfferName) const;
};
