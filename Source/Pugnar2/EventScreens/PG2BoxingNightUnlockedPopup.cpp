#include "EventScreens/PG2BoxingNightUnlockedPopup.h"

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "EventScreens/PG2ControllerBoxingNightWidgets.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Game/PG2GameInstance.h"
#include "Menu/PG2CareerCarouselMenuSlotContentBoxingNight.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/WidgetHelpers.h"

using WidgetHelpers::SetText;

void UPG2BoxingNightUnlockedPopup::Open(APG2HUD& HUD)
{
	UPG2GameInstance* Game = HUD.GetGameInstance<UPG2GameInstance>();
	auto* Popup = Make<UPG2BoxingNightUnlockedPopup>(
		&HUD, Game->GetControllerBoxingNightWidgets()->BoxingNightUnlockedPopupClass);
	if (!Popup)
		return;
	Popup->Setup();
	Popup->Present();
}

void UPG2BoxingNightUnlockedPopup::Setup()
{
	SetText(TopHeaderBigRef, GetText(TEXT("POPUPS"), TEXT("BOXING_NIGHTS_UNLOCKED")));
	SetText(TopHeaderSmallRef, GetText(TEXT("POPUPS"), TEXT("BN_UNLOCKED_JOIN")));
	SetText(FightButtonTextRef, GetText(TEXT("MAIN_MENU"), TEXT("MM FIGHT")));
	for (UPG2Button* Button : {FightButtonRef, BoxingNightTileButtonRef})
		OnClick(Button, &UPG2BoxingNightUnlockedPopup::ButtonFightClicked);
	OnClick(CloseButtonRef, &UPG2BoxingNightUnlockedPopup::ButtonCloseClicked);
	if (BoxingNightTileRef)
		BoxingNightTileRef->SetUpContent(0);
}

void UPG2BoxingNightUnlockedPopup::ButtonFightClicked()
{
	SendDecisionEvent(true);
	Close();
	GetPG2GameInstance()->GetControllerCareer()->GetNewCareerManager()->NavigateTo(
		ENewCareerNavigationTarget::NavigationTarget_BoxingNights);
}

void UPG2BoxingNightUnlockedPopup::ButtonCloseClicked()
{
	SendDecisionEvent(false);
	Close();
}

void UPG2BoxingNightUnlockedPopup::SendDecisionEvent(bool bFight) const
{
	FPG2EventParameters Parameters;
	Parameters.Texts.Add(TEXT("decision"), bFight ? TEXT("fight") : TEXT("exit"));
	GetPG2GameInstance()->GetControllerBoxingNight()->OnReport.Broadcast(
		TEXT("popup_careerBoxingNightUnlock"), Parameters);
}

void UPG2BoxingNightUnlockedPopup::Close()
{
	GetPG2GameInstance()->GetPlayerProfile()->SetBoxingNightUnlockedPopupShown(true);
	GetPG2GameInstance()->GetPlayerProfile()->Save();
	Dismiss();
}
