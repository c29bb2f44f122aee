#pragma once

#include "OfferScreens/PG2OfferBaseWidget.h"
#include "PG2PopupWinStreakWidget.generated.h"

class UPG2ControllerWinStreak;
class UPG2RhomboidButtonWithIconWidget;

/** After a defeat: the player may keep his winning streak, for diamonds or a video. */
UCLASS()
class UPG2PopupWinStreakWidget : public UPG2OfferBaseWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* TitleTextRef;
	UPROPERTY() UPG2TextBlock* DescTopTextRef;
	UPROPERTY() UPG2TextBlock* DescCenterTextRef;
	/** Hidden until it is true. */
	UPROPERTY() UPG2TextBlock* CurrencyTextRef;
	UPROPERTY() UPG2TextBlock* PercentTextRef;
	UPROPERTY() UPG2RhomboidButtonWithIconWidget* BuyWithHcButtonRef;
	/** How far the streak has come, from 0 to 1. */
	UPROPERTY() UWidget* ArrowRef;
	// clang-format on

	/** The player gives up his streak. */
	virtual void OnCloseRequested() override;
	virtual void OnProfileReplaced() override;

protected:
	virtual void NativeOnInitialized() override;
	virtual void ReleaseSlateResources(bool bReleaseChildren) override;

private:
	/** As the button shows it. */
	int32 Price = 0;

	UPG2ControllerWinStreak& GetStreak() const;
	void ShowTexts();
	void UpdateWinStreakArrowPosition(float Progress) const;
	void OnVideosWatched(const TCHAR* Decision);
	void CloseWithDecision(const TCHAR* Decision);
	UFUNCTION()
	void BuyWithHcButtonReleased();
};
