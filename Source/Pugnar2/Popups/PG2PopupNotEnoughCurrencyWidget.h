#pragma once

#include "UMG/Common/PG2PopupWidget.h"
#include "PG2PopupNotEnoughCurrencyWidget.generated.h"

class UPG2Image;
class UPG2RhomboidButtonWidget;
class UPG2TextBlock;
enum class ENotEnoughPopups : uint8;

/** The popup's kind. */
DECLARE_DYNAMIC_MULTICAST_DELEGATE_OneParam(FPG2NotEnoughPopupEvent, uint8, Kind);

/**
 * Tells what the player hasn't got enough of, and leads to where there is more. Kinds 0 to 2 are coins, diamonds and
 * experience that waits to be spent; 3 and 4 are coins and diamonds where the shop has all of it in one place.
 */
UCLASS()
class UPG2PopupNotEnoughCurrencyWidget : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* HeaderTextRef;
	UPROPERTY() UPG2TextBlock* NotEnoughTextRef;
	UPROPERTY() UPG2TextBlock* NeedMoreTextRef;
	UPROPERTY() UPG2RhomboidButtonWidget* NoButtonRef;
	UPROPERTY() UPG2RhomboidButtonWidget* YesButtonRef;
	UPROPERTY() UPG2Image* CurrencyMainImageRef;
	UPROPERTY() UPG2Image* LightBackgroundRef;
	UPROPERTY() UPG2Image* LightSplendorBackgroundRef;
	/** The player goes where there is more. */
	UPROPERTY() FPG2NotEnoughPopupEvent OnPopupChangesLocationOnClose;
	// clang-format on

	void SetPopupType(ENotEnoughPopups Type);
	virtual void OnCloseRequested() override { Decide(false); }

protected:
	virtual void NativeOnInitialized() override;

private:
	uint8 PopupKind = 0;

	void Decide(bool bAccepted);
	void ReportDecision(bool bAccepted) const;
	void GoThere() const;
	// clang-format off
	UFUNCTION() void NoButtonReleased() { Decide(false); }
	UFUNCTION() void YesButtonReleased() { Decide(true); }
	// clang-format on
};
