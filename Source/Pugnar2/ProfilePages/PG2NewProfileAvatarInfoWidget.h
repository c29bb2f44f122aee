#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2NewProfileAvatarInfoWidget.generated.h"

class UPG2ControlPlayerAvatarWidget;
class UPG2Image;
class UPG2NewProfileProgressLineWidget;
class UPG2TextBlock;

/** Picture, name, country, level and progress. A player can change his own. */
UCLASS()
class UPG2NewProfileAvatarInfoWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Button* EditAvatarButtonRef;
	UPROPERTY() UPG2Button* EditNameButtonRef;
	UPROPERTY() UWidget* EditAvatarIconImageRef;
	UPROPERTY() UWidget* EditNameIconImageRef;
	UPROPERTY() UPG2ControlPlayerAvatarWidget* AvatarImageRef;
	UPROPERTY() UPG2TextBlock* LevelTextRef;
	UPROPERTY() UPG2TextBlock* PlayerNameTextRef;
	UPROPERTY() UPG2Image* FlagImageRef;
	UPROPERTY() UPG2NewProfileProgressLineWidget* ProgressLine1Ref;
	UPROPERTY() UPG2NewProfileProgressLineWidget* ProgressLine2Ref;
	UPROPERTY() UPG2NewProfileProgressLineWidget* ProgressLine3Ref;
	// clang-format on

	void Refresh();

	UFUNCTION()
	void EditAvatarButtonReleased();
	UFUNCTION()
	void EditFlagAndNameButtonReleased();

protected:
	virtual void NativeOnInitialized() override;
};
