#pragma once

#include "UMG/Common/PG2PopupWidget.h"
#include "World/TimerManager.h"
#include "PG2PopupSubscriptionWidget.generated.h"

class APG2HUD;
class UPG2Button;
class UPG2ControlTimerWidget;
class UPG2ControllerStore;
class UPG2Image;
class UPG2PlayerProfile;
class UPG2PopupSubscriptionCommonClaimWidget;
class UPG2PopupSubscriptionWidgetDailyParamLine;
class UPG2PopupSubscriptionWidgetElement;
class UPG2RhomboidButtonWidget;
class UPG2TextBlock;
class UPanelWidget;
enum class EStoreResult : int32;
struct FStorePurchase;
struct FStoreSubscriptionConfig;
struct FSubscriptionPlanOffer;

/** With 1 after a purchase, otherwise 0. */
DECLARE_MULTICAST_DELEGATE_OneParam(FOnSubscriptionPopupWidgetClose, int32);

/**
 * The boxing club: what members get, and the plans by which one joins. Members find here what they get today. Period 0
 * is the week, 1 the month and 2 the year.
 */
UCLASS()
class UPG2PopupSubscriptionWidget : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Button* CloseButtonRef;
	UPROPERTY() UPG2Button* ClaimButtonRef;
	UPROPERTY() UPG2RhomboidButtonWidget* GoToTOSPageButtonWidgetRef;

	/** A step before the purchase, where everything can be read once more. Not every design has it. */
	UPROPERTY() UWidget* PreBuyCanvasPanelRef;
	UPROPERTY() UPG2TextBlock* PreBuyFullTextRef;
	UPROPERTY() UPG2Button* PreBuyCloseButtonRef;
	UPROPERTY() UPG2RhomboidButtonWidget* BuyButtonWidgetRef;
	UPROPERTY() UPG2RhomboidButtonWidget* CancelButtonWidgetRef;

	UPROPERTY() UPanelWidget* ElementsVerticalBoxRef;
	UPROPERTY() UPanelWidget* DailyParamLinesRef;
	UPROPERTY() UWidget* ClaimBoxRef;
	UPROPERTY() UPG2PopupSubscriptionCommonClaimWidget* CommonClaimWidgetRef;
	UPROPERTY() UPG2TextBlock* ClaimTextRef;
	UPROPERTY() UWidget* TimerHorizontalBoxRef;
	UPROPERTY() UPG2TextBlock* TimeLeftTextRef;

	UPROPERTY() UPG2TextBlock* TermsOfServiceDescriptionTextRef;
	UPROPERTY() UPG2TextBlock* MembershipTextRef;
	UPROPERTY() UPG2TextBlock* ExclusiveTextRef;
	UPROPERTY() UPG2TextBlock* DailyTextRef;
	UPROPERTY() UPG2TextBlock* FighterTextRef;
	UPROPERTY() UPG2TextBlock* FighterTextAddRef;
	UPROPERTY() UPG2TextBlock* EnergySlotsText;

	/** What the boxer wears, and what it is good for. */
	UPROPERTY() UWidget* BoxerAssetsCanvasPanelRef;
	UPROPERTY() UPG2TextBlock* EquipmentTextRef;
	UPROPERTY() UPG2Image* GlovesStatsIconImageRef;
	UPROPERTY() UPG2TextBlock* GlovesStatsValueTextRef;
	UPROPERTY() UPG2Image* PantsStatsIconImageRef;
	UPROPERTY() UPG2TextBlock* PantsStatsValueTextRef;
	UPROPERTY() UPG2Image* ShoesStatsIconImageRef;
	UPROPERTY() UPG2TextBlock* ShoesStatsValueTextRef;
	UPROPERTY() UPG2TextBlock* SetBonusTextRef;
	UPROPERTY() UPG2Image* SetStatsIconImageRef;
	UPROPERTY() UPG2TextBlock* SetStatsValueTextRef;

	UPROPERTY() UWidget* LimitedBonusCanvasRef;
	UPROPERTY() UPG2TextBlock* LimitedBonusTextRef;
	UPROPERTY() UPG2TextBlock* BonusRewardAmountTextRef;
	UPROPERTY() UPG2Image* BonusIconImageRef;
	UPROPERTY() UPG2ControlTimerWidget* BonusTimerRef;

	UPROPERTY() UWidget* DimmingPanelRef;
	UPROPERTY() UWidgetAnimation* BonusGlowAnimationRef;

	UPROPERTY() TArray<UPG2PopupSubscriptionWidgetDailyParamLine*> DailyParamLines;
	UPROPERTY() TArray<UPG2PopupSubscriptionWidgetElement*> SubscriptionElements;
	// clang-format on

	FOnSubscriptionPopupWidgetClose OnSubscriptionPopupWidgetClose;

	/** Once, before it is shown. The place is for statistics. */
	void Init(int32 Group, bool bNewOwned, const FString& NewWhere);
	virtual void OnCloseRequested() override;

protected:
	bool bOwned = false;

	virtual void NativeOnInitialized() override;
	virtual void ReleaseSlateResources(bool bReleaseChildren) override;
	virtual void RefreshOffers();
	virtual void SetStaticTexts();

private:
	int32 GroupType = 2;
	FString Where;
	int32 SelectedPeriod = 0;
	/** Of the elements, from top to bottom. */
	TArray<int32> ElementPeriods;
	bool bCanClaim = false;
	bool bDecisionSent = false;
	bool bPurchasePending = false;
	bool bClosed = false;
	FTimerHandle ClaimRefreshTimer;

	UPG2ControllerStore& GetStore() const;
	UPG2PlayerProfile& GetProfile() const;
	const FStoreSubscriptionConfig& GetConfig() const;

	void BindButtons();
	void ReadPeriodOrder();
	/** By the letter in the settings; INDEX_NONE for any other text. */
	static int32 FindPeriod(const FString& Letter);

	void ShowDailyLines();
	/** Members of the other club get theirs when they join. */
	bool GivesPointsEveryDay() const;
	void ShowEquipment() const;
	FSubscriptionPlanOffer MakeOffer(int32 Period) const;
	void ShowLegalText();
	void ShowLimitedBonus();
	void ShowPreBuy(bool bShown);

	void Buy(int32 Period);
	void SetPurchasePending(bool bPending);
	void OnPurchaseResult(EStoreResult Result, const FStorePurchase& Purchase, bool bRestored);
	void Claim(bool bNewMember);
	void RefreshClaimState();
	void SendDecisionEvent(const FString& Decision);
	void Close(int32 Result);

	// clang-format off
	UFUNCTION() void CloseButtonReleased() { OnCloseRequested(); }
	UFUNCTION() void CancelButtonReleased() { ShowPreBuy(false); }
	UFUNCTION() void TermsOfServiceReleased();
	UFUNCTION() void BuyButtonReleased() { Buy(SelectedPeriod); }
	UFUNCTION() void OnElementButtonReleased(uint8 Period);
	UFUNCTION() void OnStartButtonReleased(uint8 Period);
	UFUNCTION() void OnClaimReward();
	// clang-format on
};
