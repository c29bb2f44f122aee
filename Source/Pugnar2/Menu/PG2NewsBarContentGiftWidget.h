#pragma once

#include "Menu/PG2NewsBarContentInterface.h"
#include "Profile/PG2CurrencyTypes.h"
#include "UMG/Common/PG2UserWidget.h"
#include "PG2NewsBarContentGiftWidget.generated.h"

class UPG2ControlRewardWidget;
class UPG2Image;
class UPG2TextBlock;
class URichTextBlock;

/** A gift that can be claimed once, for nothing or for a price. */
UCLASS()
class UPG2NewsBarContentGiftWidget : public UPG2UserWidget, public IPG2NewsBarContentInterface
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* WindowTitleTextRef;
	UPROPERTY() UPG2TextBlock* WindowMainTextRef;
	UPROPERTY() UPG2Image* BackgroundImageRef;
	UPROPERTY() UPG2ControlRewardWidget* RewardWidgetRef;
	UPROPERTY() UPG2Button* ClaimButtonRef;
	UPROPERTY() URichTextBlock* ClaimButtonTextOrIconAndAmountRef;
	// clang-format on

	virtual void SetUp(const FNewsBarConfiguration& NewsBarConfiguration) override;
	UFUNCTION()
	void ClaimButtonReleased();

protected:
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;

private:
	FNewsBarConfiguration Configuration;

	bool IsForVideos() const { return Configuration.ClaimCurrency == TEXT("RV"); }
	/** For the caption of the button, which calls it by this name. */
	void AddPicture(const TCHAR* PictureName, ECurrencyType Currency);
	void UpdateCaption();
	/** False when the player can't. */
	bool Pay() const;
	/** The last of them brings the gift. */
	void WatchVideo();
	void GiveGift();
};
