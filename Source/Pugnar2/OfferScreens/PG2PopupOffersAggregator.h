#pragma once

#include "Popups/PG2Popup.h"
#include "PG2PopupOffersAggregator.generated.h"

class UPG2PopupOffer;
class UTWHUDButton;
class UTWHUDImage;

/** The offers that are open to the player as pages, made of HUD objects. */
UCLASS()
class UPG2PopupOffersAggregator : public UPG2Popup
{
	GENERATED_BODY()

public:
	/** Null when there is nothing to show. */
	static UPG2PopupOffersAggregator* Create(UTWHUDObject* Parent);

	virtual void OnCloseRequested() override;
	/** It has the whole screen. */
	virtual void SetPopupActive(bool bNewActive) override;

private:
	TArray<FString> OfferNames;
	int32 CurrentIndex = 0;
	UPROPERTY()
	UPG2PopupOffer* CurrentPopup;
	/** Before the page: arrows and dots. */
	UPROPERTY()
	UTWHUDObject* ArrowsLayer;
	UPROPERTY()
	UTWHUDObject* DotsRow;
	UPROPERTY()
	UTWHUDImage* ActiveDot;

	void Init(UTWHUDObject* NewParent, const TArray<FString>& Names);
	void MakeArrow(const TCHAR* TouchArea, const TCHAR* PictureArea, int32 Step);
	void MakeDots();
	/** From the first dot. */
	float GetDotPlace(int32 Index) const;
	void ShowCurrentOffer();
	void Turn(int32 Step);
	void Hide();
};
