#pragma once

#include "UMG/Common/PG2PopupWidget.h"
#include "PG2PopupMonetizationResult.generated.h"

class APG2HUD;
class UPG2ControlRewardWidget;
class UPG2Image;
class UPG2RhomboidButtonWidget;
class UPG2TextBlock;
struct FCustomizable;

/** Thanks the player for what he has bought, and lets him put it on if that can be done. */
UCLASS()
class UPG2PopupMonetizationResult : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* HeaderTextRef;
	UPROPERTY() UPG2TextBlock* Description1Ref;
	UPROPERTY() UPG2TextBlock* Description2Ref;
	UPROPERTY() UPG2Image* PictureRef;
	UPROPERTY() UWidget* PictureFrameRef;
	/** The thing itself, in place of the picture. */
	UPROPERTY() UPG2ControlRewardWidget* ItemRef;
	UPROPERTY() UPG2RhomboidButtonWidget* NoButtonRef;
	UPROPERTY() UPG2RhomboidButtonWidget* YesButtonRef;
	// clang-format on

	/** Without an item, there is nothing to put on. Without a picture, it shows some clothes. */
	static void Open(APG2HUD& HUD, const FCustomizable* Item = nullptr, const FString& Picture = FString());
	virtual void OnCloseRequested() override { OnNoClicked(); }

protected:
	virtual void NativeOnInitialized() override;

private:
	const FCustomizable* Item = nullptr;

	void SetItem(const FCustomizable* NewItem);
	// clang-format off
	UFUNCTION() void OnEquipClicked();
	UFUNCTION() void OnNoClicked();
	// clang-format on
};
