#pragma once

#include "SeasonThemes/PG2SeasonThemeOverlayWidget.h"
#include "PG2SeasonThemeBlackFridayWidget.generated.h"

class UHorizontalBox;
class UPG2TextBlock;

/** Sales tape across the screen, with a button that leads to the offer of the day. */
UCLASS()
class UPG2SeasonThemeBlackFridayWidget : public UPG2SeasonThemeOverlayWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* FirstTopLineTextRef;
	UPROPERTY() UPG2TextBlock* FirstBottomLineTextRef;
	UPROPERTY() UPG2TextBlock* SecondTextRef;
	UPROPERTY() UPG2Button* OpenBlackFridayOfferButtonRef;
	UPROPERTY() UHorizontalBox* TopHorizontalBoxRef;
	// clang-format on

	UFUNCTION()
	void OpenBlackFridayOfferButtonReleased();

protected:
	virtual void NativeConstruct() override;
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;
	virtual void ReleaseSlateResources(bool bReleaseChildren) override;
	virtual UWidget* GetTop() const override;
};
