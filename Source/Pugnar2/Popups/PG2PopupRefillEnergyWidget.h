#pragma once

#include "UMG/Common/PG2PopupWidget.h"
#include "PG2PopupRefillEnergyWidget.generated.h"

class UPG2BoxingNightTutorial;
class UPG2EnergyBarWidget;
class UPG2Image;
class UPG2PopupConditionRefill;
class UPG2RhomboidButtonWidget;
class UPG2TextBlock;

/** What the popup says of a condition. */
struct FConditionDescription
{
	/** Null for nothing new. */
	const TCHAR* TextKey = nullptr;
	/** From 0, full, to 3, empty. */
	int32 Level = 0;

	static FConditionDescription Find(int32 MaxCondition, int32 CurrentCondition);
};

/** Shows how much condition the boxer has, when the next point comes back, and how to have it sooner. */
UCLASS()
class UPG2PopupRefillEnergyWidget : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2EnergyBarWidget* EnergyBar;
	UPROPERTY() UPG2TextBlock* EnergyTitleTextBlockRef;
	UPROPERTY() UPG2TextBlock* Description1TextBlockRef;
	UPROPERTY() UPG2TextBlock* TimerTextBlockRef;
	/** Takes the timer's place while he needs no points. */
	UPROPERTY() UPG2TextBlock* UnlimitedTimerTextBlockRef;
	UPROPERTY() UPG2TextBlock* ExtraSlotsText;
	/** Takes the colour of the condition's level. */
	UPROPERTY() UPG2Image* ConditionGlowImageRef;
	// Each button stands in a box with its price, which hides when it is free.
	UPROPERTY() UWidget* SingleRefillBoxRef;
	UPROPERTY() UWidget* SinglePriceBoxRef;
	UPROPERTY() UPG2TextBlock* SinglePriceTextBlockRef;
	UPROPERTY() UPG2Image* SinglePriceImageRef;
	UPROPERTY() UPG2RhomboidButtonWidget* SingleRefillButton;
	/** For who doesn't want to watch a video. */
	UPROPERTY() UWidget* SingleCashBoxRef;
	UPROPERTY() UPG2TextBlock* SingleCashTextBlockRef;
	UPROPERTY() UPG2Image* SingleCashImageRef;
	UPROPERTY() UPG2RhomboidButtonWidget* SingleCashButton;
	UPROPERTY() UWidget* FullRefillBoxRef;
	UPROPERTY() UWidget* FullPriceBoxRef;
	UPROPERTY() UPG2TextBlock* FullPriceTextBlockRef;
	UPROPERTY() UPG2Image* FullPriceImageRef;
	UPROPERTY() UPG2RhomboidButtonWidget* FullRefillButton;
	UPROPERTY() UWidget* FullCashBoxRef;
	UPROPERTY() UPG2TextBlock* FullCashTextBlockRef;
	UPROPERTY() UPG2Image* FullCashImageRef;
	UPROPERTY() UPG2RhomboidButtonWidget* FullCashButton;
	UPROPERTY() UPG2RhomboidButtonWidget* FightButton;
	UPROPERTY() UPG2RhomboidButtonWidget* BackButton;
	UPROPERTY() UPG2RhomboidButtonWidget* UnlimitedButton;
	UPROPERTY() UPG2BoxingNightTutorial* TutorialLayerRef;
	// clang-format on

	/** The condition's keeper tells what there is, and what more of it costs. */
	void Setup(UPG2PopupConditionRefill* InKeeper);

	virtual void OnCloseRequested() override { OnButtonBackReleased(); }
	virtual void OnPopupClosed() override;

protected:
	virtual void NativeOnInitialized() override;

	UFUNCTION()
	void OnButtonBackReleased();
	UFUNCTION()
	void OnUnlimitedReleased();
	UFUNCTION()
	void OnButtonRefillReleased();
	UFUNCTION()
	void OnSingleCashReleased();
	UFUNCTION()
	void OnMaxButtonReleased();
	UFUNCTION()
	void OnFullCashReleased();
	UFUNCTION()
	void OnFightButtonReleased();
	UFUNCTION()
	void OnTutorialScreenClicked();

private:
	UPROPERTY()
	UPG2PopupConditionRefill* Keeper;

	void StopFollowing();
	void Refresh();
	void RefreshEverySecond();
	void RefreshTimer();
	void RefreshButtons();
	void StartLesson();
	void UpdateConditionDescription(int32 MaxCondition, int32 CurrentCondition);
};
