#pragma once

#include "Core/Function.h"
#include "EventScreens/PG2LiveOpsPopup.h"
#include "World/TimerManager.h"
#include "PG2LiveOpsWidget.generated.h"

class UPG2BoxingNightTutorial;
class UPG2ControlTimerWidget;
class UPG2LiveOpsBannerOfferWidget;
class UPG2LiveOpsRewardSummary;
class UPG2LiveOpsRulesLine;
class UPG2LiveOpsTask;
class UPG2RhomboidButtonWidget;
class UPG2RhomboidButtonWithIconWidget;
class USizeBox;
class UWidgetSwitcher;
enum class ERVPlacement : uint8;

/** The live event: its tasks, how long it lasts, and the fight with its host for the main reward. */
UCLASS()
class UPG2LiveOpsWidget : public UPG2LiveOpsPopup
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() TArray<UPG2LiveOpsTask*> Tasks;
	UPROPERTY() UPG2TextBlock* EndsInTextRef;
	UPROPERTY() UPG2ControlTimerWidget* TimerWidgetRef;
	UPROPERTY() UPG2TextBlock* FinalPrizeTextRef;
	UPROPERTY() UPG2LiveOpsRewardSummary* ControlRewardWidgetRef;
	/** The fight, the fight with a price for who doesn't want to wait, and the time after it. */
	UPROPERTY() UWidgetSwitcher* FightWidgetSwitcherRef;
	UPROPERTY() UPG2RhomboidButtonWidget* FightButtonRef;
	UPROPERTY() UPG2RhomboidButtonWithIconWidget* FeeFightButtonRef;
	UPROPERTY() UPG2TextBlock* FinishAllTasksTextBlockRef;
	UPROPERTY() UPG2TextBlock* OrTextBlockRef;
	UPROPERTY() UPG2TextBlock* MainRewardClaimedTextBlockRef;
	/** Keeps touches while a video runs. */
	UPROPERTY() UPG2Button* InputBlockerRef;
	UPROPERTY() UPG2Button* RulesOpenButtonRef;
	UPROPERTY() UPG2TextBlock* RulesTextRef;
	UPROPERTY() UWidget* RulesFullCanvasPanelRef;
	UPROPERTY() UPG2Button* RulesBlockingButtonRef;
	UPROPERTY() UPG2RhomboidButtonWidget* RulesOkRhomboidButtonWidgetRef;
	UPROPERTY() UPG2LiveOpsRulesLine* RulesLine1Ref;
	UPROPERTY() UPG2LiveOpsRulesLine* RulesLine2Ref;
	UPROPERTY() UPG2LiveOpsRulesLine* RulesLine3Ref;
	UPROPERTY() UPG2LiveOpsRulesLine* RulesLine4Ref;
	UPROPERTY() UPG2LiveOpsRulesLine* RulesLine5Ref;
	UPROPERTY() UPG2BoxingNightTutorial* HintLayerRef;
	UPROPERTY() USizeBox* BannerSizeBoxRef;
	/** Made anew for each offer. */
	UPROPERTY() UPG2LiveOpsBannerOfferWidget* LiveOpsBannerOffer;
	// clang-format on

	/** The source is where it was opened. */
	void Setup(const FString& Source);
	/** Once the player has paid. */
	void SkipTask(int32 TaskIndex);
	bool CanShowVideo() const;
	/** Shows what is on offer now. Without an offer there is no banner. */
	void SetOfferLook();
	/** The player pays for another offer. */
	void RefreshOffer();

	FLinearColor GetRewardGlowColor() const;
	/** "SC" are coins, "HC" diamonds, "RV" videos. */
	static const TCHAR* GetPricePicture(const FString& Kind);

	// clang-format off
	virtual void ClosePopup() override;
	virtual void OnCloseRequested() override;
	virtual void OnProfileReplaced() override { RefreshTasks(); }
	virtual void OnPopupClosed() override;
	UFUNCTION() void ShowRulesPopup();
	UFUNCTION() void CloseRulesPopup();
	UFUNCTION() void FightButtonReleased();
	UFUNCTION() void OnFeeFightButtonReleased();
	UFUNCTION() void HideTip();
	void OnTimerFinished();
	// clang-format on

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;

private:
	struct FFee
	{
		int32 Amount = 0;
		FString Kind;
	};

	double OpenedAt = 0.0;
	/** Of the event that it was opened for. */
	int64 ShownEnd = 0;
	double ShownTime = 0.0;
	float TickCountdown = 0.0f;
	FTimerHandle ScrollTimer;
	bool bContractsHintShown = false;
	FFee ShownRefreshPrice;

	void SetTexts() const;
	void ShowTasks();
	void ShowRules();
	void ShowHint(const FString& Text);
	/** Once in a player's life, when the event brings boxer contracts. */
	void ExplainContracts();
	/** The first task that has something to tell, or else to do. */
	int32 FindNews() const;
	/** The list begins in its middle and glides there. */
	void ShowNews(int32 News);
	void RefreshOfferPrice();
	bool HasAnotherEventBegun() const;
	void RefreshTasks();
	void RefreshFightAccess();
	/** What it takes to fight the host before all tasks are done. */
	FFee GetFightFee() const;
	FFee GetRefreshPrice() const;
	bool IsHostWaiting() const;
	void OnFightFeePaid();
	bool Pay(int32 Amount, const FString& Kind, const TCHAR* What) const;
	/** Its end calls back, unless nobody saw it. */
	void ShowVideo(ERVPlacement Placement, TFunction<void()> OnWatched);
	void SetVideoRunning(bool bRunning) const;
};
