#pragma once

#include "Lottery/PG2DailyLotteryReward.h"
#include "Popups/PG2Popup.h"
#include "PG2PopupRandomPrizes.generated.h"

class UTWHUDTextBox;

/** All that was picked from a pack: the player takes it, or pays to pick again. */
UCLASS()
class UPG2PopupRandomPrizes : public UPG2Popup
{
	GENERATED_BODY()

public:
	/** Without a price he can't pick again. */
	static UPG2PopupRandomPrizes* Create(UTWHUDObject* Parent, const FString& Title,
		const TArray<TSharedPtr<FDailyLotteryReward>>& Prizes, int32 RepickPrice);

	FSimpleDelegate OnRepickClicked;
	FSimpleDelegate OnClaimClicked;

	virtual void OnCloseRequested() override { OnClaimClicked.ExecuteIfBound(); }

private:
	void Build(const FString& Title, const TArray<TSharedPtr<FDailyLotteryReward>>& Prizes, int32 RepickPrice);
	void ShowPrizes(const TArray<TSharedPtr<FDailyLotteryReward>>& Prizes);
};
