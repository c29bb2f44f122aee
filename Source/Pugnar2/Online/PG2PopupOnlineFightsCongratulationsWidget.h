#pragma once

#include "Online/OnlineFightBoards.h"
#include "UMG/Common/PG2PopupWidget.h"
#include "PG2PopupOnlineFightsCongratulationsWidget.generated.h"

class UPG2ControlRewardWidget;
class UPG2Image;
class UPG2RhomboidButtonWidget;
class UPG2TextBlock;

/** A ranking is over: which place the player has reached, and what that brings. */
UCLASS()
class UPG2PopupOnlineFightsCongratulationsWidget : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* CongratulationsTextRef;
	UPROPERTY() UPG2TextBlock* PlaceNumberTextRef;
	UPROPERTY() UPG2TextBlock* FirstLinePartATextRef;
	UPROPERTY() UPG2TextBlock* FirstLinePartBTextRef;
	UPROPERTY() UPG2TextBlock* RankingTypeTextRef;
	UPROPERTY() UPG2TextBlock* ThirdLineTextRef;
	UPROPERTY() UPG2ControlRewardWidget* ControlRewardWidgetRef;
	UPROPERTY() UPG2Button* CloseButtonRef;
	UPROPERTY() UPG2RhomboidButtonWidget* ClaimButtonRef;
	UPROPERTY() UPG2Image* SingleBackgroundImageRef;
	UPROPERTY() UWidget* DoubleBackgroundRef;
	UPROPERTY() UWidget* GlobalBoxersRef;
	UPROPERTY() UWidget* RegionalBoxersRef;
	// clang-format on

	/** Nothing happens when no ranking waits for the player. */
	static void Open(UPG2GameInstance& Game, UClass* WidgetClass);

	/** However the popup is closed, the reward is the player's. */
	UFUNCTION()
	void ClaimButtonReleased();
	virtual void OnCloseRequested() override { ClaimButtonReleased(); }
	virtual void OnProfileReplaced() override;

protected:
	virtual void NativeOnInitialized() override;

private:
	FOnlineFightBoards::FResult RankingResult;

	void Setup(const FOnlineFightBoards::FResult& Result);
};
