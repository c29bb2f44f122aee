#pragma once

#include "Lottery/PG2DailyLotteryReward.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "World/TimerManager.h"
#include "PG2PanelPacksLottery.generated.h"

class UPG2ControlCard;
class UPG2PopupRandomPrizes;
class UTWHUDTextBox;

/**
 * A pack from the store: eight prizes are shown and shuffled, and the player picks some of them face down. Whoever
 * opens the panel says how many, and calls StartPick.
 */
UCLASS()
class UPG2PanelPacksLottery : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	/** Over the prizes in the end. */
	FString PackTitle;
	void SetPickCount(int32 Count) { PickCount = FMath::Clamp(Count, 1, TableCards); }
	void StartPick();
	/** Of a pack that the player left behind. Answers them. */
	TArray<FString> GiveUnclaimedPrizes() const;

	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void OnProfileReplaced() override;
	/** Not before the prizes are taken. */
	virtual void HandleBack() override {}

private:
	static constexpr int32 TableCards = 8;

	UPROPERTY()
	TArray<UPG2ControlCard*> Cards;
	UPROPERTY()
	UTWHUDTextBox* CardsLeftLabel;
	UPROPERTY()
	UPG2PopupRandomPrizes* Popup;
	UPROPERTY()
	TArray<UPG2ControlCard*> PickedCards;
	int32 PickCount = 4;
	bool bPicking = false;
	FTimerHandle StepTimer;

	void After(float Seconds, void (UPG2PanelPacksLottery::*Step)());
	void TurnAll();
	void Gather();
	void Spread();
	void BeginPicking();
	void OnCardClicked(UPG2ControlCard* Card);
	TArray<TSharedPtr<FDailyLotteryReward>> GetPrizes() const;
	/** What the player gets if the game ends now. */
	void RecordPrizes() const;
	void ReportPrizes() const;
	void ShowPrizePopup();
	void ReportChoice(const TCHAR* Choice) const;
	void OnRepickClicked();
	void OnClaimClicked();
	void Close();
	void UpdateCardsLeft();
};
