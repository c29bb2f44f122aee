#pragma once

#include "UMG/Common/PG2PopupWidget.h"
#include "PG2PopupDeeplinkRewardWidget.generated.h"

class UPG2Button;
class UPG2ControlRewardWidget;
class UPG2TextBlock;

/** What a link gives. The player gets it when he closes the popup, by whichever button. */
UCLASS()
class UPG2PopupDeeplinkRewardWidget : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* CongratulationsTextRef;
	UPROPERTY() UPG2TextBlock* ReceivedTextRef;
	UPROPERTY() UPG2TextBlock* ClaimButtonTextRef;
	UPROPERTY() UPG2Button* ClaimButtonRef;
	UPROPERTY() UPG2Button* CloseButtonRef;
	// As many as can be given at once.
	UPROPERTY() UPG2ControlRewardWidget* Reward1;
	UPROPERTY() UPG2ControlRewardWidget* Reward2;
	UPROPERTY() UPG2ControlRewardWidget* Reward3;
	UPROPERTY() UPG2ControlRewardWidget* Reward4;
	// clang-format on

	/** Texts are the header, the second line and the button's; those that are missing are as always. */
	void Setup(const TArray<FString>& InCommands, const FString& InSource, const TArray<FString>& Texts);

	virtual void OnCloseRequested() override { OnClaimButtonReleased(); }

protected:
	virtual void NativeOnInitialized() override;

	UFUNCTION()
	void OnClaimButtonReleased();

private:
	TArray<FString> Commands;
	FString Source;
	bool bClaimed = false;
	UPROPERTY()
	TArray<UPG2ControlRewardWidget*> RewardWidgets;

	/** As many as there is room for. */
	void ShowRewards();
	void ReportClaim(const FString& Command) const;
};
