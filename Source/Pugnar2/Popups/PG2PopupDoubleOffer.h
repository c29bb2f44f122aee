#pragma once

#include "Offers/PG2ControllerDoubleOffer.h"
#include "Popups/PG2ComposedPopup.h"
#include "Profile/PG2CurrencyTypes.h"
#include "PG2PopupDoubleOffer.generated.h"

class UPG2ControlButtonRhomboidPriceLoader;
class UPG2ControllerStore;
enum class EStoreResult : int32;
struct FStorePurchase;

/** Today's two boxers, side by side. The player may buy one or both, or ask for others. */
UCLASS()
class UPG2PopupDoubleOffer : public UPG2ComposedPopup
{
	GENERATED_BODY()

public:
	/** Shows it. The place is for statistics. */
	static void OpenPopup(UPG2GameInstance& Game, const FString& Where);
	void Init(UTWHUDObject* NewParent);

	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void OnCloseRequested() override;
	/** He may have one of them by now. */
	virtual void OnProfileReplaced() override { RefreshOffers(); }

private:
	struct FSide
	{
		FDoubleOfferInfo Offer;
		bool bOffered = false;
	};

	// clang-format off
	UPROPERTY() UTWHUDObject* Frame;
	UPROPERTY() UTWHUDObject* OffersHolder;
	/** What changes with the boxers. */
	UPROPERTY() UTWHUDObject* OffersGroup;
	UPROPERTY() UTWHUDObject* BuyBothGroup;
	UPROPERTY() UPG2ControlButtonRhomboidPriceLoader* LeftPriceButton;
	UPROPERTY() UPG2ControlButtonRhomboidPriceLoader* RightPriceButton;
	UPROPERTY() UPG2ControlButtonRhomboidPriceLoader* BuyBothPriceButton;
	UPROPERTY() UPG2ControlButtonRhomboid* RerollButton;
	UPROPERTY() UTWHUDButton* CloseButton;
	// clang-format on

	FSide Left;
	FSide Right;
	ECurrencyType RerollCurrency = ECurrencyType::ECT_None;
	int32 RerollCost = 0;
	bool bRerolled = false;
	bool bLocked = false;
	FString Where;

	UPG2ControllerDoubleOffer& GetOffers() const;
	UPG2ControllerStore& GetStore() const;
	FString GetSetting(const TCHAR* Key, const TCHAR* Default) const;

	void MakeButtons();
	/** For Christmas. */
	void AddHolidayDecoration();
	void RefreshOffers();
	void MakeBoxers();
	UPG2ControlButtonRhomboidPriceLoader* BuildOfferSide(FSide& Side, bool bLeft);
	/** How much more experience comes with the boxer. */
	void BuildBonusBadge(const FSide& Side, int32 Number);
	void BuildOldPrice(const FSide& Side, int32 Number);
	void BuildOfferRewards(const FDoubleOfferInfo& Offer, bool bLeft);
	void AddRewardRow(int32 Slot, const TCHAR* Picture, int32 Amount);
	void RefreshReroll();
	FString GetBothProductId() const;

	void Purchase(const FString& ProductId);
	void OnPurchaseResult(EStoreResult Result, const FStorePurchase& Purchase, bool bRestored);
	void OnRerollClicked();
	void Reroll();
	/** Nothing can be pressed while the store or a video has the word. */
	void SetLocked(bool bNewLocked);
	void CloseWithDecision(const TCHAR* Decision, const FString& ProductId = FString());
};
