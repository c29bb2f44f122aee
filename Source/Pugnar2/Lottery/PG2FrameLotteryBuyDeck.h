#pragma once

#include "HUD/TWHUDObject.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "PG2FrameLotteryBuyDeck.generated.h"

class UPG2FrameLotteryCard;
class UPG2PlayerProfile;
class UTWHUDButton;
class UTWHUDImage;
class UTWHUDTextBox;

/** Whether it is one card, or a whole deck. */
DECLARE_MULTICAST_DELEGATE_TwoParams(FPG2OnDeckBought, const FString&, bool);

/** Sells the cards of one deck, one by one or many at once, for money of the game or for videos to watch. */
UCLASS()
class UPG2FrameLotteryBuyDeck : public UTWHUDObject
{
	GENERATED_BODY()

public:
	using FPrice = FDailyLotteryDeckConfig::FPrice;

	static UPG2FrameLotteryBuyDeck* Create(UTWHUDObject* Parent, const FName& LayoutName, const FString& DeckName)
	{
		return Make<UPG2FrameLotteryBuyDeck>(Parent, LayoutName, DeckName);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, const FString& DeckName);

	FPG2OnDeckBought OnBuy;
	const FString& GetDeck() const { return DeckId; }
	/** How many cards the player gets. */
	int32 GetCardCount(bool bSingle) const;
	/** What he gives for them. Null when they can't be had now; without videos another price may count. */
	const FPrice* GetPrice(bool bSingle) const;
	/** Since the buttons were written; videos come and go. */
	bool HasNewPrice() const { return CardButton.Shown != GetPrice(true) || DeckButton.Shown != GetPrice(false); }
	/** One more of the videos that are the price. True when it was the last one, and the next starts anew. */
	bool CountVideo(const FPrice& Price, bool bSingle);
	/** The first card may have another price than those after it. */
	void MarkSold(const FPrice& Price);
	void UpdatePriceButtons();

	void ShowBestReward(float Delay);
	void HideBestReward();
	bool IsShowingBestReward() const;

private:
	struct FBuyButton
	{
		UTWHUDButton* Button = nullptr;
		UTWHUDTextBox* Label = nullptr;
		UTWHUDTextBox* Price = nullptr;
		const FPrice* Shown = nullptr;
	};

	UPROPERTY()
	UPG2FrameLotteryCard* CardFrame;
	/** They are children of this. */
	FBuyButton CardButton;
	FBuyButton DeckButton;
	FString DeckId;

	UPG2PlayerProfile* GetProfile() const;
	const FDailyLotteryDeckConfig& GetConfig() const;
	bool CanWatchVideo(bool bSingle) const;
	FString GetVideoCounter(bool bSingle) const { return DeckId + (bSingle ? TEXT("_Single") : TEXT("_Multi")); }
	FBuyButton MakeBuyButton(const FName& Area, const TCHAR* Picture, bool bSingle);
	void UpdateButton(FBuyButton& Button, bool bSingle) const;
	FString GetPriceText(const FPrice& Price, bool bSingle) const;
};
