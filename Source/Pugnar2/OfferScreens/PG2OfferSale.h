#pragma once

#include "CoreMinimal.h"
#include "PG2OfferSale.generated.h"

class UPG2GameInstance;
class UPG2PlayerProfile;
enum class EStoreResult : int32;
struct FBoost;
struct FCustomizable;
struct FKeyedRecord;
struct FStorePurchase;

/** How the player may pay. The settings have the words of the same name, with "/" between two. */
UENUM()
enum class EOfferPaymentScheme : uint8
{
	None,
	IAP,
	/** Videos to watch. */
	RV,
	IAPRV
};

/** How it ended: "Buy", "BuyForRV" or "Restore"; the exit decision for a purchase that began elsewhere. */
DECLARE_MULTICAST_DELEGATE_OneParam(FPG2OnOfferSold, const TCHAR*);

/**
 * Sells one offer: for money, for videos that the player watches within a day or so, or for either. What is in it
 * is given by those who take the money, whatever becomes of the screen that shows it.
 */
UCLASS()
class UPG2OfferSale : public UObject
{
	GENERATED_BODY()

public:
	/** Screens without widgets read the way of payment in any case of letters. */
	static UPG2OfferSale* Create(
		UPG2GameInstance* Game, const FString& OfferName, ESearchCase::Type SchemeCase = ESearchCase::CaseSensitive);

	FPG2OnOfferSold OnSold;
	/** A purchase or video has begun or ended, or there is one more video. */
	FSimpleMulticastDelegate OnChanged;

	const FString& GetOfferName() const { return OfferName; }
	const FString& GetProductId() const { return ProductId; }
	EOfferPaymentScheme GetPaymentScheme() const { return PaymentScheme; }
	static EOfferPaymentScheme ParsePaymentScheme(
		const FString& Text, ESearchCase::Type Case = ESearchCase::CaseSensitive);
	const TArray<FString>& GetContents() const { return Contents; }
	/** What the player gets beside clothes and boxers. */
	const TArray<FString>& GetRewards() const { return Rewards; }
	/** Bodies. Their clothes come with them. */
	const TArray<const FCustomizable*>& GetBoxers() const { return Boxers; }
	/** "Kostrov, El Loco" */
	FString GetBoxerNames() const;
	/** What the boxers add to each of the four statistics at least. */
	int32 GetBonusOnAllStats() const;
	/** Things that belong to none of the boxers. */
	const TArray<const FCustomizable*>& GetClothes() const { return Clothes; }
	/** Of the boxer, if he is the only one, or of what is sold without one. May be null. */
	const FBoost* GetAbility() const;
	/** For how long the player may still have it; 0 for an offer that always holds. */
	int64 GetSecondsLeft() const;
	/** Experience from all of it. */
	int32 GetTotalXP() const;

	// For money

	bool CanBuy() const;
	void Buy();
	/** Nothing else can be done meanwhile. */
	bool IsBusy() const { return bBusy; }

	// For videos

	/** The offer is sold for them, and there is one. */
	static bool IsVideoReady(const UPG2GameInstance& Game, const FString& OfferName);
	bool IsForVideos() const;
	bool CanWatchVideo() const;
	void WatchVideo();
	int32 GetAdCounter() const { return AdCounter; }
	int32 GetMaxAds() const { return MaxAds; }
	/** Until the videos count from the start again. */
	int64 GetSecondsUntilReset() const;
	/** What those who count call the offer's screen. */
	FString ReportName = TEXT("popup_Offer");
	/** The decision of those who leave without having bought it here. */
	const TCHAR* ExitDecision = TEXT("Exit");
	/** How the player has left the offer, for those who count. */
	void ReportDecision(const FString& Decision) const;
	/** Where in the game it came up. */
	FString Place;
	/** Begins anew if it is time. */
	void RefreshVideos();

private:
	TWeakObjectPtr<UPG2GameInstance> GameInstance;
	FString OfferName;
	FString ProductId;
	EOfferPaymentScheme PaymentScheme = EOfferPaymentScheme::None;
	TArray<FString> Contents;
	TArray<FString> Rewards;
	TArray<const FCustomizable*> Boxers;
	TArray<const FCustomizable*> Clothes;
	int32 AdCounter = 0;
	int32 MaxAds = 0;
	int32 ResetMinutes = 0;
	bool bBusy = false;
	/** Some are shown though nobody can have them now. */
	bool bAvailable = false;

	void Init(UPG2GameInstance* Game, const FString& InOfferName, ESearchCase::Type SchemeCase);
	/** Sorts them by what they are. */
	void ReadContents();
	/** The save of the videos. */
	FKeyedRecord& GetRecord() const;
	UPG2PlayerProfile& GetProfile() const;
	void SetBusy(bool bNewBusy);
	/** He may have other things now. */
	void OnProfileReplaced();
	/** What he has got in another way, or on another device, isn't sold to him again. */
	void EndIfOwned();
	void End(const TCHAR* Decision);
	void OnPurchaseResult(EStoreResult Result, const FStorePurchase& Purchase, bool bRestored);
	void OnRewardVideoFinished(bool bSuccess);
	void ReportVideo(const TCHAR* Success) const;
};
