#include "Popups/PG2Popup.h"

#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupController.h"

void UPG2Popup::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	InitPopupSettings(*this);
	bHidesMenuWidgets = true;
}

void UPG2Popup::Dismiss()
{
	CastChecked<APG2HUD>(Owner)->GetPopupController()->ClosePopup(this);
}
