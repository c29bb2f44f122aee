#include "Marketing/PG2ControllerDeeplinks.h"

#include "Career/MapTutorial.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2PanelCareerMap.h"
#include "OfferScreens/PG2ControllerOfferWidgets.h"
#include "EventScreens/PG2ControllerLiveOpsWidgets.h"
#include "Economy/PG2ControllerDailyTasks.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Events/PG2ControllerLiveOps.h"
#include "Events/PG2ControllerTournaments.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Gym/PG2PanelTrainingMain.h"
#include "Menu/PG2BottomBarUserWidget.h"
#include "Menu/PG2ControllerBottomBar.h"
#include "Menu/PG2TopBarWidget.h"
#include "MenuHUD/PG2HUD.h"
#include "Offers/PG2ControllerOffers.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "Popups/PG2PopupController.h"
#include "Shared/FindRow.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PG2PanelShopAndInventory.h"
#include "Store/PG2ShopInventoryTypes.h"

namespace
{
/** A way through the menus that a link asks for, or only asks about. */
struct FRequest
{
	UPG2GameInstance& Game;
	APG2HUD& HUD;
	UPG2HUDNavigation& Navigation;
	const FString& Target;
	const FString& Source;
	bool bDryRun;
};

template <typename T>
bool Open(const FRequest& Request, T* Panel)
{
	if (!Panel || Request.bDryRun)
		return Panel != nullptr;
	Request.Navigation.Uncover(Panel);
	Request.Navigation.ShowPanel(Panel);
	return true;
}

template <const TCHAR* MenuName>
bool OpenScreen(const FRequest& Request)
{
	return Open(Request, Request.Navigation.FindPanelByMenuName(MenuName));
}

bool OpenShop(const FRequest& Request, int32 Section, const TCHAR* OldScreen)
{
	UPG2PanelShopAndInventory* Shop = Request.Navigation.FindPanel<UPG2PanelShopAndInventory>();
	if (!Shop || !Request.Game.IsShopInventoryEnabled())
		return Open(Request, Request.Navigation.FindPanelByMenuName(OldScreen));
	if (Request.bDryRun)
		return true;
	Request.Navigation.Uncover(Shop);
	UPG2PanelShopAndInventory::Open(Request.HUD, Section);
	return true;
}

bool OpenStore(const FRequest& Request)
{
	return OpenShop(Request, ESIS_SHOP_DIAMONDS, TEXT("store"));
}

bool OpenCustomization(const FRequest& Request)
{
	return OpenShop(Request, ESIS_INVENTORY_GEAR, TEXT("customization"));
}

/** A closed one is no failure: there is nothing to come back for later. */
bool OpenBoxingNights(const FRequest& Request)
{
	if (Request.Game.GetControllerBoxingNight()->IsUnlocked())
		Open(Request, Request.Navigation.FindPanelByMenuName(TEXT("boxingNight")));
	return true;
}

template <void (UPG2PanelTrainingMain::*OpenTab)()>
bool OpenTraining(const FRequest& Request)
{
	UPG2PanelTrainingMain* Training = Request.Navigation.FindPanel<UPG2PanelTrainingMain>();
	if (Open(Request, Training) && !Request.bDryRun)
		(Training->*OpenTab)();
	return Training != nullptr;
}

bool OpenGameModes(const FRequest& Request, bool bLessons)
{
	UPG2PanelCareerMap* Map = Request.Navigation.FindPanel<UPG2PanelCareerMap>();
	if (!Map || Request.bDryRun)
		return Map != nullptr;
	Map->RequestGameModes(bLessons);
	Open(Request, Map);
	// It may have been there before.
	Map->ShowCareerCarouselMenu();
	return true;
}

bool OpenTournaments(const FRequest& Request)
{
	constexpr int64 ShortestTimeToJoin = 10;
	UPG2ControllerTournaments* Tournaments = Request.Game.GetControllerTournaments();
	const UPG2ControllerCareer& Career = *Request.Game.GetControllerCareer();
	if (!Tournaments || Tournaments->GetJoinSecondsLeft() <= ShortestTimeToJoin || !Career.IsNewCampaignEnabled()
		|| !Tournaments->IsUnlocked() || !OpenGameModes(Request, false))
		return false;
	if (!Request.bDryRun)
		Tournaments->Enter();
	return true;
}

bool OpenTutorials(const FRequest& Request)
{
	return !Request.HUD.GetPopupController()->IsAnyPopupShown() && OpenGameModes(Request, true);
}

bool OpenLiveOps(const FRequest& Request)
{
	UPG2ControllerLiveOpsWidgets* Widgets = Request.Game.GetControllerLiveOpsWidgets();
	if (!Widgets || !Request.Game.GetControllerLiveOps()->IsEventActive())
		return false;
	if (!Request.bDryRun)
		Widgets->ShowEvent(Request.Source);
	return true;
}

constexpr TCHAR MainHub[] = TEXT("mainHub");
constexpr TCHAR CareerMap[] = TEXT("careerMap");
constexpr TCHAR Lottery[] = TEXT("lotteryDeck");
constexpr TCHAR OnlineFight[] = TEXT("onlineFight");

bool OpenCareerMap(const FRequest& Request)
{
	UPG2PanelCareerMap* Map = Request.Navigation.FindPanel<UPG2PanelCareerMap>();
	// The game modes lie over it.
	if (Map && !Request.bDryRun && Map == Request.Navigation.GetCurrentPanel())
		Map->CloseCareerCarouselMenu(false);
	return OpenScreen<CareerMap>(Request);
}

bool OpenDailyTasks(const FRequest& Request)
{
	const UPG2ControllerDailyTasks& Tasks = *Request.Game.GetControllerDailyTasks();
	const bool bOpen =
		Tasks.AreTasksEnabled() && Tasks.GetState() == EDailyTaskDay::Active && Tasks.GetUnlockedTaskCount() > 0;
	// The map has them, but its lesson would lock the way out of them.
	UPG2PanelCareerMap* Map = Request.Navigation.FindPanel<UPG2PanelCareerMap>();
	if (!bOpen || !Map || Map->GetMenuTutorialStep() < MapTutorial::Finished)
		return false;
	if (Request.bDryRun)
		return true;
	if (Map != Request.Navigation.GetCurrentPanel())
		OpenScreen<CareerMap>(Request);
	Map->OnBottomBarDailyTasksButtonReleased();
	return true;
}

bool OpenCondition(const FRequest& Request)
{
	UPG2TopBarWidget* TopBar = Request.Navigation.TopBar;
	if (TopBar && !Request.bDryRun)
		TopBar->ButtonConditionPressed();
	return TopBar != nullptr;
}

bool OpenOffer(const FRequest& Request)
{
	UPG2ControllerOffers* Offers = Request.Game.GetControllerOffers();
	if (!Offers)
		return true;
	// The player has asked for it, so it doesn't wait for a better moment.
	return Request.bDryRun
		? Offers->IsOfferAvailable(Request.Target)
		: Offers->TryShowOffer({Request.Target, EOfferTrigger::Deeplink, Request.Source, {}}, true, true);
}

bool OpenSubscriptions(const FRequest& Request)
{
	UPG2ControllerStore* Store = Request.Game.GetControllerStore();
	if (Store && !Request.bDryRun)
		Store->ShowSubscriptionPopup(Request.Source);
	return Store != nullptr;
}

bool OpenOnlineFights(const FRequest& Request)
{
	const UPG2ControllerOnlineFight* Fights = Request.Game.GetControllerOnlineFight();
	const bool bOpen = Fights && Fights->IsFeatureEnabled() && Fights->IsAvailable();
	return (bOpen || !Request.bDryRun) && OpenScreen<OnlineFight>(Request);
}

bool OpenAggregator(const FRequest& Request)
{
	const bool bOpened = OpenScreen<CareerMap>(Request);
	if (bOpened && !Request.bDryRun)
		Request.Game.GetControllerOfferWidgets()->ShowAggregator();
	return bOpened;
}

struct FTarget
{
	const TCHAR* Word;
	bool (*Open)(const FRequest& Request);
};

constexpr FTarget Targets[] = {
	{TEXT("store"), &OpenStore},
	{TEXT("shop"), &OpenStore},
	{TEXT("menu"), &OpenScreen<MainHub>},
	{TEXT("careermap"), &OpenCareerMap},
	{TEXT("boxingnights"), &OpenBoxingNights},
	{TEXT("tournaments"), &OpenTournaments},
	{TEXT("tutorials"), &OpenTutorials},
	{TEXT("liveops"), &OpenLiveOps},
	{TEXT("onlinefights"), &OpenOnlineFights},
	{TEXT("gym"), &OpenTraining<&UPG2PanelTrainingMain::OpenGymTab>},
	{TEXT("stats"), &OpenTraining<&UPG2PanelTrainingMain::OpenStatsTab>},
	{TEXT("customization"), &OpenCustomization},
	{TEXT("dailytasks"), &OpenDailyTasks},
	{TEXT("aggregatoroffers"), &OpenAggregator},
	{TEXT("lottery"), &OpenScreen<Lottery>},
	{TEXT("condition"), &OpenCondition},
	{TEXT("subscriptions"), &OpenSubscriptions},
	{TEXT("subscription"), &OpenOffer},
};
}

bool UPG2ControllerDeeplinks::Navigate(const FString& Target, bool bDryRun, const FString& Source)
{
	APG2HUD* HUD = GameInstance->GetMenuHUD();
	UPG2HUDNavigation* Navigation = HUD ? HUD->GetNavigation() : nullptr;
	if (!Navigation || !Navigation->GetCurrentPanel())
		return false;
	const FRequest Request{*GameInstance, *HUD, *Navigation, Target, Source, bDryRun};
	if (const FTarget* Known = FindRow(Targets, &FTarget::Word, Target))
		return Known->Open(Request);
	if (Target.EndsWith(TEXT("offer")) || Target.EndsWith(TEXT("popup")))
		return OpenOffer(Request);
	return Target.StartsWith(TEXT("body_")) && OpenShop(Request, ESIS_SHOP_BOXERS, TEXT("customization"));
}
