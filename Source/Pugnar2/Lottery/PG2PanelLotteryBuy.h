#pragma once

#include "HUD/TWHUDObject.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "PG2PanelLotteryBuy.generated.h"

class APG2HUD;
class UPG2GameInstance;
class UPG2ControlStandardScrollbox;
class UPG2FrameLotteryBuyDeck;
class UPG2FrameLotteryTicketsList;

/** All decks whose cards are for sale, and above them the cards that the player has. */
UCLASS()
class UPG2PanelLotteryBuy : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2PanelLotteryBuy* Create(UTWHUDObject* Parent) { return Make<UPG2PanelLotteryBuy>(Parent); }
	void Init(UTWHUDObject* NewParent);

	virtual void OnShow() override;
	virtual void Tick(float DeltaSeconds) override;

	/** Does nothing when the player hasn't got enough, or can't hold more cards. */
	void Buy(const FString& DeckName, bool bSingle);
	void ScrollToDeck(const FString& DeckName);

private:
	UPROPERTY()
	UPG2FrameLotteryTicketsList* TicketsList;
	UPROPERTY()
	UPG2ControlStandardScrollbox* DeckScrollbox;
	UPROPERTY()
	TArray<UPG2FrameLotteryBuyDeck*> DeckFrames;
	/** Seconds since the tiles were last asked to show what can be won. */
	float BestRewardTimer = 0.0f;
	bool bVideoRuns = false;

	APG2HUD* GetHUD() const;
	UPG2GameInstance* GetGameInstance() const;
	void MakeDecks();
	UPG2FrameLotteryBuyDeck* FindTile(const FString& DeckName) const;
	void UpdateButtons();
	/** From the first one that is seen. */
	TArray<UPG2FrameLotteryBuyDeck*> GetTilesInView() const;
	void ShowBestRewards(float FirstDelay);
	void OnVideoWatched(UPG2FrameLotteryBuyDeck* Tile, const FDailyLotteryDeckConfig::FPrice& Price, bool bSingle);
	void GiveCards(UPG2FrameLotteryBuyDeck& Tile, const FDailyLotteryDeckConfig::FPrice& Price, bool bSingle);
};
