#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2SeasonThemeBottomBarOverlayWidget.generated.h"

class UCanvasPanel;

/** Decorates the menus' bottom bar, differently under the game modes. */
UCLASS()
class UPG2SeasonThemeBottomBarOverlayWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UCanvasPanel* CanvasPanelAlwaysVisibleRef;
	UPROPERTY() UCanvasPanel* CanvasPanelVisibleOnlyWhileOnCarouselMenuRef;
	UPROPERTY() UCanvasPanel* CanvasPanelVisibleOnlyWhileNotOnCarouselMenuRef;
	// clang-format on

	virtual void RefreshOverlay();
	void CareerCarouselMenuVisibilityChanged(bool NewState) { RefreshOverlay(); }

protected:
	virtual void NativeConstruct() override;
	virtual void ReleaseSlateResources(bool bReleaseChildren) override;
};
