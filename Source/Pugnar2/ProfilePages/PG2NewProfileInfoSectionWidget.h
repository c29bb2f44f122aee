#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2NewProfileInfoSectionWidget.generated.h"

class UPG2NewProfileAvatarInfoWidget;
class UPG2NewProfileBoxerStatsAndSkinsInfoWidget;
class UPG2NewProfileMainStatsInfoWidget;
class UPG2NewProfileProgressBadgeInfoWidget;
class UPG2RhomboidButtonWidget;
class UPG2RhomboidButtonWithIconWidget;
class UPG2ShopItemWidget;
enum class ECustomizableAppearanceType : uint8;

/** Who the player is, what he wears and what he has done. Others can be befriended, and given something. */
UCLASS()
class UPG2NewProfileInfoSectionWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2NewProfileAvatarInfoWidget* AvatarInfoWidgetRef;
	UPROPERTY() UPG2NewProfileProgressBadgeInfoWidget* ProgressBadgeWidgetRef;
	UPROPERTY() UPG2NewProfileMainStatsInfoWidget* MainStatsWidgetRef;
	UPROPERTY() UPG2NewProfileBoxerStatsAndSkinsInfoWidget* BoxerStatsAndSkinsWidgetRef;
	UPROPERTY() UPG2ShopItemWidget* GlovesWidgetRef;
	UPROPERTY() UPG2ShopItemWidget* PantsWidgetRef;
	UPROPERTY() UPG2ShopItemWidget* BootsWidgetRef;
	UPROPERTY() UPG2RhomboidButtonWidget* AddFriendButtonRef;
	UPROPERTY() UPG2RhomboidButtonWithIconWidget* SendGiftButtonRef;
	// clang-format on

	/** Refresh shows him. */
	void SelectFirstBoxer();
	/** Those of the first kind. */
	void ShowFirstFights();
	void Refresh();

	UFUNCTION()
	void OnAddFriendButtonReleased();
	UFUNCTION()
	void OnSendGiftButtonReleased();

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeDestruct() override;

private:
	void ShowItem(UPG2ShopItemWidget* Widget, ECustomizableAppearanceType Category) const;
	void RefreshFriendButtons();
};
