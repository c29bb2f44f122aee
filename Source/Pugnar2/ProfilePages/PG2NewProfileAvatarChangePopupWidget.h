#pragma once

#include "UMG/Common/PG2TitledPopupWidget.h"
#include "PG2NewProfileAvatarChangePopupWidget.generated.h"

class UPG2NewProfileAvatarBuyWidget;
class UPG2NewProfileAvatarContainerWidget;
class UScrollBox;

/** All pictures that players can give themselves. */
UCLASS()
class UPG2NewProfileAvatarChangePopupWidget : public UPG2TitledPopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UScrollBox* ScrollBoxRef;
	UPROPERTY() UPG2NewProfileAvatarBuyWidget* FullScreenBuyWidgetRef;
	UPROPERTY() TArray<UPG2NewProfileAvatarContainerWidget*> ScrollBoxAvatarElements;
	// clang-format on

	static void Open(APG2HUD& HUD);

	virtual void OnProfileReplaced() override;
	/** The picture in large goes first. */
	virtual void OnCloseRequested() override;

protected:
	virtual void NativeDestruct() override;

private:
	void FillAvatars();
	void OnAvatarChange();
};
