#include "UMG/Common/PG2MainMenuWidget.h"

#include "Controllers/PG2ControllerWidgets.h"

UCanvasPanel* UPG2MainMenuWidget::GetLayer(int32 Area) const
{
	switch (Area)
	{
	case EWA_TopBar:
		return TopBarCanvasPanelRef;
	case EWA_SeasonTheme:
		return SeasonThemeCanvasPanelRef;
	case EWA_Popup:
		return PopupsCanvasPanelRef;
	case EWA_Notification:
		return NotificationsCanvasPanelRef;
	case EWA_TopPriorityPopup:
		return TopPriorityPopupsCanvasPanelRef;
	default:
		return MainMenuCanvasPanelRef;
	}
}
