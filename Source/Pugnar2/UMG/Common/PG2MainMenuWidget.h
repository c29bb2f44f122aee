#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2MainMenuWidget.generated.h"

class UCanvasPanel;

/** The root of all widgets of the menus: one panel for each layer. */
UCLASS()
class UPG2MainMenuWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UCanvasPanel* HudCanvasPanelRef;
	UPROPERTY() UCanvasPanel* MainMenuCanvasPanelRef;
	UPROPERTY() UCanvasPanel* SeasonThemeCanvasPanelRef;
	UPROPERTY() UCanvasPanel* TopBarCanvasPanelRef;
	UPROPERTY() UWidget* PopupDimRef;
	UPROPERTY() UCanvasPanel* PopupsCanvasPanelRef;
	UPROPERTY() UCanvasPanel* NotificationsCanvasPanelRef;
	UPROPERTY() UCanvasPanel* TopPriorityPopupsCanvasPanelRef;
	UPROPERTY() UCanvasPanel* LoadingFullScreenDimmerCanvasPanelRef;
	// clang-format on

	/** By an `EWidgetArea`. */
	UCanvasPanel* GetLayer(int32 Area) const;
};
