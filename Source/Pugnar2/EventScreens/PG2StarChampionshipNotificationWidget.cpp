#include "EventScreens/PG2StarChampionshipNotificationWidget.h"

#include "EventScreens/PG2ControllerStarChampionshipWidgets.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "MenuHUD/PG2HUD.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2StarChampionshipNotificationWidget::NativeOnInitialized()
{
	constexpr float Seconds = 12.0f;
	Super::NativeOnInitialized();
	WidgetHelpers::SetText(MainSmallTextRef, GetText(TEXT("STAR_CHAMPIONSHIP"), TEXT("SPEND_TOKENS")));
	OnClick(GoToStarChampButton, &UPG2StarChampionshipNotificationWidget::StarChampButtonReleased);
	OnClick(CloseButtonRef, &UPG2StarChampionshipNotificationWidget::CloseButtonReleased);
	PlayAnimation(ShowSimpleNotificationAnimationRef);
	GetPG2GameInstance()->GetTimerManager().SetTimer(
		HideTimer, this, &UPG2StarChampionshipNotificationWidget::HideNotification, Seconds);
}

void UPG2StarChampionshipNotificationWidget::NativeDestruct()
{
	GetPG2GameInstance()->GetTimerManager().ClearTimer(HideTimer);
	Super::NativeDestruct();
}

void UPG2StarChampionshipNotificationWidget::HideNotification()
{
	constexpr float Seconds = 1.0f;
	PlayAnimationReverse(ShowSimpleNotificationAnimationRef);
	GetPG2GameInstance()->GetTimerManager().SetTimer(
		HideTimer, this, &UPG2StarChampionshipNotificationWidget::CloseButtonReleased, Seconds);
}

void UPG2StarChampionshipNotificationWidget::StarChampButtonReleased()
{
	HideNotification();
	GetHUD()->GetNavigation()->OpenPanel(TEXT("starChampionship"));
}

void UPG2StarChampionshipNotificationWidget::CloseButtonReleased()
{
	GetPG2GameInstance()->GetControllerStarChampionshipWidgets()->ReleaseStarChampNotification();
}
