#include "Popups/PG2PopupWinStreakInfoWidget.h"

#include "Controllers/PG2ControllerWidgets.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PopupReport.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2PopupWinStreakInfoWidget::Open(APG2HUD& HUD)
{
	UPG2GameInstance& Game = *HUD.GetGameInstance<UPG2GameInstance>();
	if (OpenPopup(HUD, Game.GetControllerWidgets()->WinStreakInfoWidgetClass))
		PopupReport::SendDecision(Game, TEXT("popup.WinStreakInfo"), TEXT("Exit"), TEXT("TopBar"));
}

void UPG2PopupWinStreakInfoWidget::NativeOnInitialized()
{
	const TCHAR* const Table = TEXT("WINSTREAK");
	Super::NativeOnInitialized();
	WidgetHelpers::SetText(TitleTextRef, GetText(Table, TEXT("WINSTREAK")));
	WidgetHelpers::SetText(DescTopTextRef, GetText(Table, TEXT("INCREASE YOUR")));
}
