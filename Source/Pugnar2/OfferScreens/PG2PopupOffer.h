#pragma once

#include "Popups/PG2Popup.h"
#include "PG2PopupOffer.generated.h"

class UPG2ControlButtonRhomboid;
class UPG2ControlButtonRhomboidPriceLoader;
class UPG2ControlTimer;
class UPG2OfferBaseWidget;
class UPG2OfferSale;
struct FLayoutData;
struct FOfferRequest;
enum class EFighterStat : uint8;

/**
 * An offer made of HUD objects, for games that do without the widgets. What is in the offer is the same; each has a
 * layout of its own, whose areas say by their names what stands there.
 */
UCLASS()
class UPG2PopupOffer : public UPG2Popup
{
	GENERATED_BODY()

public:
	/** Null for an offer without a layout. */
	static UPG2PopupOffer* Create(UTWHUDObject* Parent, const FOfferRequest& Request);
	static bool HasLayout(const FString& OfferName);
	/** The store or a video has the word. */
	bool IsBusy() const;

	virtual void OnCloseRequested() override;
	/** The player may have been led elsewhere. */
	virtual void OnPopupClosed() override;
	/** It has the whole screen. */
	virtual void SetPopupActive(bool bNewActive) override;
	virtual void Tick(float DeltaSeconds) override;

private:
	/** What the offer is; the class of its widget knows. */
	UPROPERTY()
	const UPG2OfferBaseWidget* Look;
	UPROPERTY()
	UPG2OfferSale* Sale;
	UPROPERTY()
	UPG2ControlButtonRhomboidPriceLoader* BuyButton;
	UPROPERTY()
	UPG2ControlButtonRhomboid* WatchAdButton;
	UPROPERTY()
	UPG2ControlTimer* TimerText;
	/** Catches all touches while it is busy. */
	UPROPERTY()
	UTWHUDObject* BusyOverlay;
	FSimpleDelegate OnOfferClosed;
	float RefreshCountdown = 0.0f;

	void Init(UTWHUDObject* NewParent, const FOfferRequest& Request);
	void MakeArea(const FLayoutData& Area);
	void MakeText(const FName& Area);
	void MakeStatArea(const FName& Area);
	/** Each above what it does. */
	void MakeGarments(const FName&);
	TPair<EFighterStat, int32> GetAreaStat(const FString& Area) const;
	void MakeBoxer(const FName& Area);
	/** Side by side. */
	void MakeBoxers(const FName& Area);
	/** Its last digit says which of the boosts. */
	void MakeBoostArea(const FName& Area);
	FString GetAreaText(const FString& Area) const;
	/** "95 <diamond_store>", for one or several kinds such as "GoldTicket|Coins"; empty when there is none. */
	FString GetRewardText(const TCHAR* Kinds) const;
	void CreateButtons();
	/** On the left end of the larger price. */
	void ShowDiscount();
	void ShowOldPrice(int32 Percent);
	void VisitLottery();
	void RefreshAdState();
	void CloseWithDecision(const TCHAR* Decision);
};
