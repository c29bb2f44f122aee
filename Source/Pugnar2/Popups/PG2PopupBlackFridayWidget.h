#pragma once

#include "UMG/Common/PG2PopupWidget.h"
#include "PG2PopupBlackFridayWidget.generated.h"

class UPG2Button;
class UPG2RhomboidButtonWidget;
class UPG2TextBlock;

/** A week in which everything costs less. It leads to the shop, or to today's two boxers. */
UCLASS()
class UPG2PopupBlackFridayWidget : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* SaleTextRef;
	UPROPERTY() UPG2TextBlock* HCAndSCTextRef;
	UPROPERTY() UPG2TextBlock* BoxersTextRef;
	UPROPERTY() UPG2TextBlock* Discounted1TextRef;
	UPROPERTY() UPG2TextBlock* Discounted2TextRef;
	UPROPERTY() UPG2Button* CloseButtonRef;
	UPROPERTY() UPG2RhomboidButtonWidget* VisitStoreButtonWidgetRef;
	UPROPERTY() UPG2RhomboidButtonWidget* SeeOffersButtonWidgetRef;
	// clang-format on

	/** The place is for statistics. */
	static void Open(APG2HUD& HUD, const FString& Where);
	virtual void OnCloseRequested() override { Leave(TEXT("ExitBuy")); }

protected:
	virtual void NativeOnInitialized() override;

private:
	FString Where;

	void Leave(const TCHAR* Decision);
	// clang-format off
	UFUNCTION() void CloseButtonReleased() { OnCloseRequested(); }
	UFUNCTION() void VisitStoreButtonReleased();
	UFUNCTION() void SeeOffersButtonReleased();
	// clang-format on
};
