#pragma once

#include "UMG/Common/PG2PopupWidget.h"
#include "PG2BoxingNightUnlockedPopup.generated.h"

class UPG2CareerCarouselMenuSlotContentBoxingNight;
class UPG2TextBlock;

/** The news that there are boxing nights, with the card by which the player will find them. */
UCLASS()
class UPG2BoxingNightUnlockedPopup : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* TopHeaderBigRef;
	UPROPERTY() UPG2TextBlock* TopHeaderSmallRef;
	UPROPERTY() UPG2TextBlock* FightButtonTextRef;
	UPROPERTY() UPG2Button* FightButtonRef;
	/** Over the card. */
	UPROPERTY() UPG2Button* BoxingNightTileButtonRef;
	UPROPERTY() UPG2CareerCarouselMenuSlotContentBoxingNight* BoxingNightTileRef;
	UPROPERTY() UPG2Button* CloseButtonRef;
	// clang-format on

	static void Open(APG2HUD& HUD);

	UFUNCTION()
	void ButtonFightClicked();
	UFUNCTION()
	void ButtonCloseClicked();
	virtual void OnCloseRequested() override { Close(); }

private:
	void Setup();
	void SendDecisionEvent(bool bFight) const;
	/** The news has been told. */
	void Close();
};
