#include "Popups/PG2PopupWinStreakInfoWidget.h"

#include "Controllers/PG2ControllerWidgets.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PopupReport.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2PopupWinStreakInfoWidget::Open(APG2HUD& HUD)
{
	OpenPopup(HUD, HUD.GetGameInstance<UPG2GameInstance>()->GetControllerWidgets()->WinStreakInfoWidgetClass);
}

void UPG2PopupWinStreakInfoWidget::OnCloseRequested()
{
	PopupReport::SendDecision(*GetPG2GameInstance(), TEXT("popup.WinStreakInfo"), TEXT("Exit"), TEXT("TopBar"));
	Super::OnCloseRequested();
}

void UPG2PopupWinStreakInfoWidget::NativeOnInitialized()
{
	const TCHAR* const Table = TEXT("WINSTREAK");
	Super::NativeOnInitialized();
	WidgetHelpers::SetText(TitleTextRef, GetText(Table, TEXT("WINSTREAK")));
	WidgetHelpers::SetText(DescTopTextRef, GetText(Table, TEXT("INCREASE YOUR")));
}
