#pragma once

#include "HUD/TWHUDObject.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "PG2FrameLotteryBuyDeck.generated.h"

class UPG2FrameLotteryCard;
class UTWHUDButton;
class UTWHUDTextBox;

/** Whether it is one card, or a whole deck. */
DECLARE_MULTICAST_DELEGATE_TwoParams(FPG2OnDeckBought, const FString&, bool);

/** Sells the cards of one deck: one by one, or many at once. */
UCLASS()
class UPG2FrameLotteryBuyDeck : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2FrameLotteryBuyDeck* Create(UTWHUDObject* Parent, const FName& LayoutName, const FString& DeckName);
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, const FString& DeckName);

	FPG2OnDeckBought OnBuy;
	const FString& GetDeck() const { return DeckId; }
	/** What one card costs, or all of them. Null when they can't be bought so. */
	const FDailyLotteryDeckConfig::FPrice* GetPrice(bool bSingle) const;
	/** The first card may have had another price. */
	void UpdatePriceButtons();
	void ShowBestReward(float Delay);

private:
	UPROPERTY()
	UPG2FrameLotteryCard* CardFrame;
	UPROPERTY()
	UTWHUDTextBox* CardPriceText;
	FString DeckId;

	UTWHUDTextBox* MakeBuyButton(const FName& Area, const TCHAR* Picture, int32 Count, bool bSingle);
};
