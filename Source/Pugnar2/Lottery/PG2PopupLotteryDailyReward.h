#pragma once

#include "Popups/PG2Popup.h"
#include "PG2PopupLotteryDailyReward.generated.h"

class UPG2ControlButtonRhomboid;
class UPG2ControlStandardScrollbox;
class UTWHUDTextBox;
struct FDailyLotteryGift;

/** Lottery cards for coming back: a row of days in a row, each with its gift, and today's to be taken. */
UCLASS()
class UPG2PopupLotteryDailyReward : public UPG2Popup
{
	GENERATED_BODY()

public:
	/** One that isn't free is given for a video, if there is any. */
	static UPG2PopupLotteryDailyReward* Create(UTWHUDObject* Parent, bool bFree)
	{
		return Make<UPG2PopupLotteryDailyReward>(Parent, bFree);
	}
	void Init(UTWHUDObject* NewParent, bool bFree);

	virtual void OnShow() override;
	virtual void OnCloseRequested() override { Claim(); }
	virtual void OnProfileReplaced() override;
	void Claim();

private:
	UPROPERTY()
	UTWHUDTextBox* GreetingText;
	UPROPERTY()
	UPG2ControlStandardScrollbox* Scrollbox;
	UPROPERTY()
	TArray<UTWHUDObject*> DayCards;
	bool bForVideo = false;
	/** While a video runs. */
	bool bBusy = false;
	bool bVideoSeen = false;

	/** Counts from 1. After the seventh day only today and the next ones are of interest. */
	static TArray<int32> GetDays(int32 Streak);
	UPG2ControlButtonRhomboid* MakeButton(const TCHAR* Area, const FString& Caption, const FLinearColor& Color);
	/** The day counts, with or without the cards. */
	void Finish(bool bGrant);
	void MakeRibbon();
	void MakeDay(int32 Day, bool bToday, float Place);
	static void MakeDayFace(UTWHUDObject* Card, bool bToday);
	/** The cards lie behind each other. */
	static void MakeGift(UTWHUDObject* Card, const FString& CardName, int32 Count);
	/** What may be on one of them. */
	static void MakePrize(UTWHUDObject* Card, const FString& CardName, int32 Day);
};
