#include "SeasonThemes/PG2SeasonThemeBottomBarOverlayWidget.h"

#include "Career/PG2ControllerCareerCarouselMenu.h"
#include "Game/PG2GameInstance.h"
#include "UI/Widgets/CanvasPanel.h"

void UPG2SeasonThemeBottomBarOverlayWidget::NativeConstruct()
{
	Super::NativeConstruct();
	if (UPG2ControllerCareerCarouselMenu* Carousel = GetPG2GameInstance()->GetControllerCareerCarouselMenu())
		Carousel->OnOpenChanged.AddUObject(
			this, &UPG2SeasonThemeBottomBarOverlayWidget::CareerCarouselMenuVisibilityChanged);
	RefreshOverlay();
}

void UPG2SeasonThemeBottomBarOverlayWidget::ReleaseSlateResources(bool bReleaseChildren)
{
	if (UPG2ControllerCareerCarouselMenu* Carousel = GetPG2GameInstance()->GetControllerCareerCarouselMenu())
		Carousel->OnOpenChanged.RemoveAll(this);
	Super::ReleaseSlateResources(bReleaseChildren);
}

void UPG2SeasonThemeBottomBarOverlayWidget::RefreshOverlay()
{
	const UPG2ControllerCareerCarouselMenu* Carousel = GetPG2GameInstance()->GetControllerCareerCarouselMenu();
	const bool bOpen = Carousel && Carousel->IsCarouselOpen();
	const auto Show = [](UWidget* Panel, bool bVisible)
	{
		if (Panel)
			Panel->SetVisibility(bVisible ? ESlateVisibility::HitTestInvisible : ESlateVisibility::Collapsed);
	};
	Show(CanvasPanelAlwaysVisibleRef, true);
	Show(CanvasPanelVisibleOnlyWhileOnCarouselMenuRef, bOpen);
	Show(CanvasPanelVisibleOnlyWhileNotOnCarouselMenuRef, !bOpen);
}
