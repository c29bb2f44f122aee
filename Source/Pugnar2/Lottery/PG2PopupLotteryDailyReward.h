#pragma once

#include "Popups/PG2Popup.h"
#include "PG2PopupLotteryDailyReward.generated.h"

class UPG2ControlStandardScrollbox;
class UTWHUDTextBox;

/** Lottery cards for coming back: a row of days in a row, each with its gift, and today's to be taken. */
UCLASS()
class UPG2PopupLotteryDailyReward : public UPG2Popup
{
	GENERATED_BODY()

public:
	static UPG2PopupLotteryDailyReward* Create(UTWHUDObject* Parent);
	void Init(UTWHUDObject* NewParent);

	virtual void OnShow() override;
	virtual void OnCloseRequested() override { Claim(); }
	void Claim();

private:
	UPROPERTY()
	UTWHUDTextBox* GreetingText;
	UPROPERTY()
	UPG2ControlStandardScrollbox* Scrollbox;
	UPROPERTY()
	TArray<UTWHUDObject*> DayCards;

	/** Counts from 1. After the seventh day only today and the next ones are of interest. */
	static TArray<int32> GetDays(int32 Streak);
	void MakeDay(int32 Day, bool bToday, float Place);
};
