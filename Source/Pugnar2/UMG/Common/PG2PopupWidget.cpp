/*
 * Takes popup widgets from the game's widget controller and gives them back to it, while the HUD's
 * popup controller presents and closes them. Make one first, then Present it; Dismiss and
 * OnPopupClosed release it.
 */
#include "UMG/Common/PG2PopupWidget.h"

#include "Controllers/PG2ControllerWidgets.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupController.h"

UPG2PopupWidget* UPG2PopupWidget::MakeOfClass(APG2HUD* HUD, UClass* Class)
{
	// Each link may be missing, and the result is then null.
	UPG2GameInstance* Game = HUD ? HUD->GetGameInstance<UPG2GameInstance>() : nullptr;
	UPG2ControllerWidgets* Widgets = Game ? Game->GetControllerWidgets() : nullptr;
	return Widgets ? Widgets->CreateWidget<UPG2PopupWidget>(Class, EWA_Popup) : nullptr;
}

void UPG2PopupWidget::Present()
{
	GetHUD()->GetPopupController()->PresentPopup(this);
}

void UPG2PopupWidget::Dismiss()
{
	// Without a HUD there is no popup controller to tell, but the widget is still released below.
	if (APG2HUD* HUD = GetHUD())
		HUD->GetPopupController()->ClosePopup(this);
	// One that was never presented is known to nobody.
	GetPG2GameInstance()->GetControllerWidgets()->ReleaseWidget(this);
}

void UPG2PopupWidget::OnPopupClosed()
{
	GetPG2GameInstance()->GetControllerWidgets()->ReleaseWidget(this);
}

void UPG2PopupWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	InitPopupSettings(*this);
}

void UPG2PopupWidget::SetPopupActive(bool bActive)
{
	SetVisibility(bActive ? ESlateVisibility::SelfHitTestInvisible : ESlateVisibility::Collapsed);
}
