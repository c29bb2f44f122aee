#pragma once

#include "UMG/Common/PG2PopupWidget.h"
#include "PG2PopupRvWidget.generated.h"

class UPG2Button;
class UPG2ControlRewardWidget;
class UPG2RhomboidButtonWidget;
class UPG2TextBlock;
class UHorizontalBox;

/** Shows what the player has just got, such as for videos. Whoever opens it has given everything before. */
UCLASS()
class UPG2PopupRvWidget : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* TitleTextBlockRef;
	UPROPERTY() UPG2Button* CloseButtonRef;
	UPROPERTY() UPG2RhomboidButtonWidget* ClaimButtonRef;
	UPROPERTY() UHorizontalBox* RewardsHorizontalBox;
	UPROPERTY() TArray<UPG2ControlRewardWidget*> Rewards;
	// clang-format on

	/** Texts such as "Diamonds 5". */
	static void Open(APG2HUD& HUD, const TArray<FString>& RewardTexts);
	virtual void OnCloseRequested() override { ClaimButtonReleased(); }

protected:
	virtual void NativeOnInitialized() override;

private:
	void SetRewardItems(const TArray<FString>& RewardTexts);
	UFUNCTION()
	void ClaimButtonReleased();
};
