#pragma once

#include "MenuHUD/PG2VisitedPanel.h"
#include "World/TimerManager.h"
#include "PG2PanelLotteryOpenDeck.generated.h"

class UPG2ControlCard;
class UPG2ControlTutorialArrow;
class UPG2ControlTutorialText;
class UPG2FrameLotteryTicketsList;
class UPG2PopupLotteryCard;
class UTWHUDButton;
class UTWHUDTextBox;

/**
 * The player opens a lottery card: eight lie on the table, and each has a prize of its own. What was picked is saved
 * before it is turned over, so nothing is lost when the game ends.
 */
UCLASS()
class UPG2PanelLotteryOpenDeck : public UPG2VisitedPanel
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void OnProfileReplaced() override;
	virtual void Destroy() override;
	virtual void HandleBack() override;
	virtual void Tick(float DeltaSeconds) override;

	/** Deals the next card of that deck; without one, the player may buy some. */
	void OpenDeck(const FString& Deck);

protected:
	/** Not to the cards that can be bought: these lead here. */
	virtual bool LeadsBackTo(const UTWHUDObject& Panel) const override;

private:
	static constexpr int32 TableCards = 8;

	UPROPERTY()
	TArray<UPG2ControlCard*> Cards;
	UPROPERTY()
	UPG2FrameLotteryTicketsList* TicketsList;
	UPROPERTY()
	UTWHUDTextBox* CardsLeftLabel;
	UPROPERTY()
	UPG2PopupLotteryCard* Popup;
	UPROPERTY()
	UTWHUDButton* GetMoreButton;
	/** Gives a card for a video. */
	UPROPERTY()
	UTWHUDButton* WatchAdButton;
	/** Where the first card will lie. */
	UPROPERTY()
	UTWHUDObject* FirstPlace;
	UPROPERTY()
	UPG2ControlTutorialArrow* TutorialArrow;
	UPROPERTY()
	UPG2ControlTutorialText* TutorialText;
	/** The one whose prize is shown. */
	UPROPERTY()
	UPG2ControlCard* PickedCard;

	/** Empty when the player has none. */
	FString CurrentCard;
	/** Prizes that may still be taken with it. */
	int32 PicksLeft = 0;
	/** The card is used up with the first pick. */
	bool bPaid = false;
	/** Since the last deal. */
	int32 CardsTaken = 0;
	bool bVideoRuns = false;
	FTimerHandle DealTimer;

	/** A fan of cards with a round button below. Each card is so many steps from the middle. */
	UTWHUDButton* MakeFan(const TArray<float>& Offsets, const FString& Caption);
	void SelectCard(const FString& Card, int32 Picks, bool bAlreadyPaid);
	/** What lies on the table is gathered first. */
	void Deal();
	void DealNew();
	void DealIfEmpty();
	void OnCardClicked(UPG2ControlCard* Card);
	void ReportPick(const UPG2ControlCard& Card) const;
	void ShowPrize();
	void OnCardClaimed();
	/** The one before has nothing left. */
	void TakeNextCard();
	void OnCardRepicked();
	void SaveState(const FString& PendingReward) const;
	void UpdateCardsLeft();
	int32 GetPickCount() const;
	void GetMore();
	/** When he has none of those that are sold. */
	void OfferCards();

	/** The best deck that has cards for a video. Empty when there is none, or no video. */
	FString GetVideoDeck() const;
	void UpdateWatchAdButton();
	void WatchAd();

	// The first visit

	int32 GetLessonStep() const;
	void SetLessonStep(int32 Step);
	bool IsLessonRunning() const;
	void ShowLesson();
	void PointAt(UTWHUDObject* Target, const TCHAR* Key);
	void HideLesson();
};
