#pragma once

#include "UMG/Common/PG2PopupWidget.h"
#include "PG2StoreEncouragementWidget.generated.h"

class UHorizontalBox;
class UPG2RhomboidButtonWidget;
class UPG2TextBlock;

/** After lost fights: shows some things from the shop that would help. */
UCLASS()
class UPG2StoreEncouragementWidget : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* TitleTextRef;
	UPROPERTY() UHorizontalBox* ItemsBoxRef;
	UPROPERTY() UPG2RhomboidButtonWidget* CloseButtonRef;
	UPROPERTY() UPG2RhomboidButtonWidget* ShopButtonRef;
	// clang-format on

	/** False when there is nothing to show. */
	bool Setup(int32 Argument);
	virtual void OnCloseRequested() override { CloseReleased(); }
	virtual void OnPopupClosed() override;

private:
	// clang-format off
	UFUNCTION() void CloseReleased();
	UFUNCTION() void ShopReleased();
	// clang-format on
};
