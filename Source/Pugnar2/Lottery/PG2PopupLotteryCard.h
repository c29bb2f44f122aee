#pragma once

#include "Lottery/PG2DailyLotteryReward.h"
#include "Popups/PG2Popup.h"
#include "PG2PopupLotteryCard.generated.h"

class UPG2ControlReward;
class UPG2ControlStandardScrollbox;
class UPG2ControlTutorialArrow;
class UPG2ControlTutorialText;
class UTWHUDButton;
class UTWHUDImage;
class UTWHUDTextBox;
enum class ECurrencyType : uint8;

/** What was on the card: the player takes it, or pays to try again. */
UCLASS()
class UPG2PopupLotteryCard : public UPG2Popup
{
	GENERATED_BODY()

public:
	static UPG2PopupLotteryCard* Create(UTWHUDObject* Parent) { return Make<UPG2PopupLotteryCard>(Parent); }
	void Init(UTWHUDObject* NewParent);

	FSimpleDelegate OnClaimed;
	/** It is paid. */
	FSimpleDelegate OnRepicked;

	/** The card is the one that it was on. */
	void SetReward(const TSharedPtr<FDailyLotteryReward>& NewReward, const FString& NewCard, int32 NewRepickPrice,
		const FString& Currency, bool bSpecial);
	void Claim();

	virtual void OnShow() override;
	virtual void OnCloseRequested() override { Claim(); }

private:
	UPROPERTY()
	UTWHUDObject* Background;
	UPROPERTY()
	UPG2ControlReward* RewardControl;
	UPROPERTY()
	UTWHUDTextBox* DescriptionText;
	/** Of a reward that is many. */
	UPROPERTY()
	UPG2ControlStandardScrollbox* PackScrollbox;
	UPROPERTY()
	TArray<UTWHUDObject*> PackRewards;
	UPROPERTY()
	UTWHUDButton* ClaimButton;
	UPROPERTY()
	UTWHUDButton* RepickButton;
	UPROPERTY()
	UTWHUDTextBox* RepickText;
	/** On what is something special. */
	UPROPERTY()
	UTWHUDImage* Ribbon;
	UPROPERTY()
	UPG2ControlTutorialArrow* TutorialArrow;
	UPROPERTY()
	UPG2ControlTutorialText* TutorialText;
	TSharedPtr<FDailyLotteryReward> Reward;
	FString Card;
	int32 RepickPrice = 0;
	ECurrencyType RepickCurrency;
	/** Only one answer counts. */
	bool bOpen = false;

	void MakeFace();
	UTWHUDTextBox* MakeButton(const FName& Area, const FName& TextArea, const TCHAR* Picture, UTWHUDButton*& OutButton);
	void ShowPack(const FDailyLotteryRewardPack* Pack);
	void MakePackReward(const FDailyLotteryReward& Member, float Width);
	void ShowLesson();
	void Repick();
	void ReportDecision(const TCHAR* Decision) const;
	void Close();
};
