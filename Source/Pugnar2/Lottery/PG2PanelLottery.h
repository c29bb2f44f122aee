#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelLottery.generated.h"

class UPG2PanelLotteryBuy;

/** The screen where lottery cards are bought. */
UCLASS()
class UPG2PanelLottery : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnProfileReplaced() override { OnShow(); }
	/** To the cards, if there are any. */
	virtual void HandleBack() override;

	void ScrollToDeck(const FString& DeckName);

private:
	UPROPERTY()
	UPG2PanelLotteryBuy* BuyPanel;
};
