#include "EventScreens/PG2BoxingNightMenu.h"

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "EventScreens/PG2ControllerBoxingNightWidgets.h"
#include "Controllers/PG2ControllerWidgets.h"
#include "Events/EventOffers.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "EventScreens/BoxingNightRegions.h"
#include "EventScreens/PG2BoxingNightMenuList.h"
#include "EventScreens/PG2BoxingNightMenuOpponent.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Menu/PG2TopBarWidget.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"

// --- The two screens

void UPG2BoxingNightMenu::MenuListShow()
{
	if (!MenuListWidget)
		MenuListWidget = GameInstance->GetControllerWidgets()->CreateWidget<UPG2BoxingNightMenuList>(
			GameInstance->GetControllerBoxingNightWidgets()->BoxingNightMenuListClass, EWA_MainMenu);
	if (MenuListWidget)
		MenuListWidget->SetUp(this);
}

void UPG2BoxingNightMenu::MenuListClose()
{
	if (MenuListWidget)
		GameInstance->GetControllerWidgets()->ReleaseWidget(MenuListWidget);
	MenuListWidget = nullptr;
}

void UPG2BoxingNightMenu::MenuOpponentShow()
{
	if (!MenuOpponentWidget)
		MenuOpponentWidget = GameInstance->GetControllerWidgets()->CreateWidget<UPG2BoxingNightMenuOpponent>(
			GameInstance->GetControllerBoxingNightWidgets()->BoxingNightMenuOpponentClass, EWA_MainMenu);
	if (MenuOpponentWidget)
		MenuOpponentWidget->SetMenu(this);
}

void UPG2BoxingNightMenu::MenuOpponentClose()
{
	if (MenuOpponentWidget)
		GameInstance->GetControllerWidgets()->ReleaseWidget(MenuOpponentWidget);
	MenuOpponentWidget = nullptr;
	// Its lesson may have dimmed it.
	SetTopBarEnabled(true);
}

void UPG2BoxingNightMenu::ShowOpponents(int32 Night)
{
	MenuListClose();
	MenuOpponentShow();
	if (!MenuOpponentWidget)
		return;
	MenuOpponentWidget->ContinentIndex = Night;
	MenuOpponentWidget->Refresh();
	MenuOpponentWidget->TryShowTutorial();
	ShowContinentOffer(Night);
}

void UPG2BoxingNightMenu::ShowAnew()
{
	const int32 Night = MenuOpponentWidget ? MenuOpponentWidget->ContinentIndex : INDEX_NONE;
	MenuListClose();
	MenuOpponentClose();
	if (Night == INDEX_NONE)
		MenuListShow();
	else
		ShowOpponents(Night);
}

void UPG2BoxingNightMenu::GoBack()
{
	if ((MenuListWidget && MenuListWidget->IsTutorialActive())
		|| (MenuOpponentWidget && MenuOpponentWidget->IsTutorialActive()))
		return;
	if (MenuOpponentWidget)
	{
		MenuOpponentClose();
		return MenuListShow();
	}
	GameInstance->GetControllerCareer()->GetNewCareerManager()->NavigateTo(
		ENewCareerNavigationTarget::NavigationTarget_NewCareerMenu);
}

// --- The nights

EBoxingNightMenuContinentState UPG2BoxingNightMenu::GetContinentState(int32 Night) const
{
	const UPG2ControllerBoxingNight& Nights = *GameInstance->GetControllerBoxingNight();
	if (Night > 0 && !Nights.IsCareerChapterCompleted(Night - 1))
		return BNMCS_Block;
	if (Nights.HasProfileEntry(Night))
		return BNMCS_Win;
	return Night < 1 || Nights.HasProfileEntry(Night - 1) ? BNMCS_Play : BNMCS_BlockPrevious;
}

int32 UPG2BoxingNightMenu::GetLastOpenContinent() const
{
	for (int32 Night = GameInstance->GetControllerBoxingNight()->GetNightCount() - 1; Night >= 0; --Night)
	{
		if (GetContinentState(Night) >= BNMCS_Play)
			return Night;
	}
	return INDEX_NONE;
}

FString UPG2BoxingNightMenu::GetContinentName(int32 Night) const
{
	return FBoxingNightRegion::Get(*GameInstance, Night).GetName();
}

// --- Tutorial

int32 UPG2BoxingNightMenu::GetTutorialState() const
{
	// As on the map, there is nobody to teach without a connection.
	return GameInstance->IsOfflineMode()
		? static_cast<int32>(BNMTS_End)
		: GameInstance->GetPlayerProfile()->GetServerValue(EPlayerStep::BoxingNightLesson);
}

void UPG2BoxingNightMenu::SetTutorialState(int32 State) const
{
	GameInstance->GetPlayerProfile()->SetServerValue(EPlayerStep::BoxingNightLesson, State);
}

void UPG2BoxingNightMenu::SetTopBarEnabled(bool bEnabled) const
{
	const APG2HUD* HUD = GameInstance->GetMenuHUD();
	if (HUD && HUD->GetNavigation() && HUD->GetNavigation()->TopBar)
		HUD->GetNavigation()->TopBar->SetDimRequest(!bEnabled, TEXT("BoxingNight_Menu_UMG_Tutorial"));
}

// --- Offers

/** The occasions of the single nights follow each other. */
static void ShowOffer(EOfferTrigger First, int32 Night = 0)
{
	if (FEventOffers::ShowForTrigger)
		FEventOffers::ShowForTrigger(static_cast<EOfferTrigger>(static_cast<int32>(First) + Night));
}

void UPG2BoxingNightMenu::ShowBoxingNightOffer(bool bAfterFight) const
{
	const int32 Night = GameInstance->GetControllerBoxingNight()->GetCurrentNightIndex();
	if (!bAfterFight)
		ShowOffer(EOfferTrigger::BN);
	else if (Night != INDEX_NONE)
		ShowOffer(EOfferTrigger::BN1Win, Night);
}

void UPG2BoxingNightMenu::ShowContinentOffer(int32 Night) const
{
	ShowOffer(EOfferTrigger::BN1, Night);
}
