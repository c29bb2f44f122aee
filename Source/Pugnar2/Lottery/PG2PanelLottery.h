#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelLottery.generated.h"

class UPG2ControlStandardScrollbox;
class UPG2FrameLotteryBuyDeck;
class UPG2FrameLotteryTicketsList;

/** Where lottery cards are bought. */
UCLASS()
class UPG2PanelLottery : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnShow() override;
	/** To the cards, if there are any. */
	virtual void HandleBack() override;
	virtual void Tick(float DeltaSeconds) override;

	/** Does nothing when the player hasn't got enough, or can't hold more cards. */
	void Buy(const FString& Deck, bool bSingle);
	void ScrollToDeck(const FString& Deck);

private:
	UPROPERTY()
	UPG2FrameLotteryTicketsList* TicketsList;
	UPROPERTY()
	UPG2ControlStandardScrollbox* DeckScrollbox;
	UPROPERTY()
	TArray<UPG2FrameLotteryBuyDeck*> DeckFrames;
	/** Seconds since the tiles showed what can be won. */
	float BestRewardTimer = 0.0f;

	void MakeDecks();
	void ShowBestRewards(float FirstDelay);
};
