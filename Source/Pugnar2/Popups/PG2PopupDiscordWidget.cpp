#include "Popups/PG2PopupDiscordWidget.h"

#include "Controllers/PG2ControllerWidgets.h"
#include "Game/PG2GameInstance.h"
#include "Menu/DiscordLink.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PopupReport.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2TextBlock.h"

void UPG2PopupDiscordWidget::Open(APG2HUD& HUD, const FString& Place)
{
	const UPG2GameInstance* Game = HUD.GetGameInstance<UPG2GameInstance>();
	UPG2ControllerWidgets* Widgets = HUD.GetGameInstance<UPG2GameInstance>()->GetControllerWidgets();
	if (!Widgets || HUD.CheckPopupVisible() || !DiscordLink::IsKnown(*Game))
		return;
	auto* Popup = Make<UPG2PopupDiscordWidget>(&HUD, Widgets->PopupDiscordWidgetClass);
	if (!Popup)
		return;
	Popup->Place = Place;
	Popup->Present();
	Game->GetPlayerProfile()->GetNamedRecord(TEXT("Discord")).SetInt(TEXT("Shown"), 1);
	Game->GetPlayerProfile()->Save();
}

void UPG2PopupDiscordWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	const auto SetText = [](UPG2TextBlock* Block, const TCHAR* Key)
	{
		if (Block)
			Block->SetString(GetText(TEXT("POPUPS"), Key));
	};
	SetText(JoinDiscordTextRef, TEXT("DISCORD_JOIN_PUGNAR_2"));
	SetText(JoinButtonTextRef, TEXT("DISCORD_JOIN_BUTTON"));
	OnRelease(CloseButtonRef, &UPG2PopupDiscordWidget::CloseButtonReleased);
	OnRelease(JoinButtonRef, &UPG2PopupDiscordWidget::JoinButtonReleased);
}

void UPG2PopupDiscordWidget::Close(const TCHAR* Decision)
{
	PopupReport::SendDecision(*GetPG2GameInstance(), TEXT("popup_Discord"), Decision, Place);
	Dismiss();
}

void UPG2PopupDiscordWidget::CloseButtonReleased()
{
	Close(TEXT("Exit"));
}

void UPG2PopupDiscordWidget::JoinButtonReleased()
{
	Close(TEXT("Join"));
	DiscordLink::Open(*GetPG2GameInstance(), TEXT("DiscordPopup"));
}
