#include "Game/PG2HUDNavigation.h"

#include "Career/PG2ControllerCareer.h"
#include "Controllers/PG2ControllerWidgets.h"
#include "FightHUD/PG2IngameHUD.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2MenuManager.h"
#include "Gym/PG2PanelTrainingMinigameHUD.h"
#include "HUD/PG2HUDAssets.h"
#include "Menu/PG2PanelLoadingScreen.h"
#include "Menu/PG2PanelTopBar.h"
#include "Menu/PG2TopBarWidget.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "MenuHUD/PG2HUD.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Object/TypeRegistry.h"
#include "Popups/PG2PopupConditionRefill.h"
#include "Popups/PG2PopupController.h"
#include "Profile/PG2ProfilesManager.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2StateManager.h"
#include "Shared/PG2Constants.h"
#include "Shared/PayingTap.h"
#include "Social/PG2ControllerFriends.h"
#include "SystemSpinnerStatics.h"

namespace
{
enum class EPanelLevel : uint8
{
	Menu,
	/** Menus and fights. */
	MenuAndFight,
	Fight,
	Gym,
	Any
};

struct FPanelRow
{
	const TCHAR* ClassName;
	const TCHAR* MenuName;
	EPanelLevel Level = EPanelLevel::Menu;
	/** Counts how often the player comes here. */
	EGameEvent GameEvent = EGameEvent::None;
};

// Two panels may have the same name: an older one and its successor.
constexpr FPanelRow PanelRows[] = {
	{TEXT("PG2PanelLoadingScreen"), TEXT("loading"), EPanelLevel::Any},
	{TEXT("PG2PanelPostFight"), TEXT("postfight"), EPanelLevel::Menu, EGameEvent::PostFightEntered},
	{TEXT("PG2PanelPostFightResult"), TEXT("postfightResult"), EPanelLevel::MenuAndFight},
	{TEXT("PG2PanelPause"), TEXT("pause"), EPanelLevel::MenuAndFight},
	{TEXT("PG2PanelBoosts"), TEXT(""), EPanelLevel::Fight},
	{TEXT("PG2PanelPauseTrainingMinigame"), TEXT("pause"), EPanelLevel::Gym},
	{TEXT("PG2PanelMenuFriendsMain"), TEXT("friends"), EPanelLevel::Menu, EGameEvent::FriendsEntered},
	{TEXT("PG2PanelFriends"), TEXT("friends"), EPanelLevel::Menu, EGameEvent::FriendsEntered},
	{TEXT("PG2PanelCareerMap"), TEXT("careerMap"), EPanelLevel::Menu, EGameEvent::MapEntered},
	{TEXT("PG2PanelCareer"), TEXT("careerEvents"), EPanelLevel::Menu, EGameEvent::StageEntered},
	{TEXT("PG2PanelMenuCarrierFight"), TEXT("prefight"), EPanelLevel::Menu, EGameEvent::FightOffered},
	{TEXT("PG2PanelSpecialOffer"), TEXT("specialOffer")},
	{TEXT("PG2PanelCustomization"), TEXT("customization"), EPanelLevel::Menu, EGameEvent::CustomizationEntered},
	{TEXT("PG2PanelChooseFighter"), TEXT("fighterCreator")},
	{TEXT("PG2PanelSurgeon"), TEXT("surgeon")},
	{TEXT("PG2PanelOptions"), TEXT("options")},
	{TEXT("PG2PanelPreFightSuggestions"), TEXT("prefightSuggestions")},
	{TEXT("PG2PanelCredits"), TEXT("credits")},
	{TEXT("PG2PanelStore"), TEXT("store"), EPanelLevel::Menu, EGameEvent::StoreEntered},
	{TEXT("PG2PanelTrainingMain"), TEXT("gym")},
	{TEXT("PG2PanelLottery"), TEXT("lottery"), EPanelLevel::Menu, EGameEvent::LotteryShopEntered},
	{TEXT("PG2PanelLotteryOpenDeck"), TEXT("lotteryDeck"), EPanelLevel::Menu, EGameEvent::LotteryEntered},
	{TEXT("PG2PanelPacksLottery"), TEXT("lotteryPacks"), EPanelLevel::Menu, EGameEvent::CardPacksEntered},
	{TEXT("PG2PanelMainHub"), TEXT("mainHub"), EPanelLevel::Menu, EGameEvent::HubEntered},
	{TEXT("PG2PanelDailyTasksNotification"), TEXT("dailyTasksNotify")},
	{TEXT("PG2PanelBoxingNight"), TEXT("boxingNight")},
	{TEXT("PG2PanelBoxingNightLeaderboard"), TEXT("boxingNightLeaderboard")},
	{TEXT("PG2PanelTournaments"), TEXT("tournaments")},
	{TEXT("PG2PanelTournamentLeaderboards"), TEXT("tournamentLeaderboards")},
	{TEXT("PG2PanelOnlineFight"), TEXT("onlineFight")},
	{TEXT("PG2PanelDebugConsole"), TEXT("debugConsole")},
	{TEXT("PG2PanelShopAndInventory"), TEXT("shopAndInventory")},
	{TEXT("PG2PanelVip"), TEXT("vip"), EPanelLevel::Menu, EGameEvent::VipEntered},
	{TEXT("PG2PanelNewProfile"), TEXT("newProfile")},
	{TEXT("PG2PanelStarChampionship"), TEXT("starChampionship")},
	{TEXT("PG2PanelRoadToGlory"), TEXT("roadToGlory")},
};

/** Null for one that isn't part of the program. */
UClass* FindPanelClass(const FPanelRow& Row)
{
	UClass* Class = FindType<UClass>(Row.ClassName);
	return Class && Class->IsChildOf(UPG2MenuPanel::StaticClass()) ? Class : nullptr;
}

void ReportChange(const APG2HUD& HUD, const FString& From, const FString& To)
{
	const UPG2GameInstance* GameInstance = HUD.GetGameInstance<UPG2GameInstance>();
	if (GameInstance && GameInstance->GetControllerAnalytics() && (!From.IsEmpty() || !To.IsEmpty()))
		GameInstance->GetControllerAnalytics()->LogEvent(
			TEXT("menu_changeState"), {.Texts = {{TEXT("from"), From}, {TEXT("to"), To}}});
}
}

bool UPG2HUDNavigation::HasPanelClass(const TCHAR* MenuName)
{
	for (const FPanelRow& Row : PanelRows)
	{
		if (FString(MenuName) == Row.MenuName && FindPanelClass(Row))
			return true;
	}
	return false;
}

void UPG2HUDNavigation::Setup(APG2HUD* InHUD, EInitializeHUD Mode)
{
	HUD = InHUD;
	bMenuLevel = Mode == EInitializeHUD::LoadingMainMenu;
	bFightLevel = Mode == EInitializeHUD::InGameControlls || Mode == EInitializeHUD::SimpleFight;
	MakePanels();
	if (bMenuLevel)
	{
		HUD->GetGameInstance<UPG2GameInstance>()->OnPlayerProfileReplaced.AddWeakLambda(this,
			[this]
			{
				if (UPG2MenuPanel* Panel = Cast<UPG2MenuPanel>(CurrentPanel))
					Panel->OnProfileReplaced();
			});
		MakeTopBar();
		MakeConditionRefill();
		if (UPG2ProfilesManager* Profiles = HUD->GetGameInstance<UPG2GameInstance>()->GetProfilesManager())
			Profiles->OnProfileChanged.AddUObject(this, &UPG2HUDNavigation::TellProfileChanged);
	}
	ShowInitialPanel();
	const UPG2GameInstance* GameInstance = HUD->GetGameInstance<UPG2GameInstance>();
	const UPG2ControllerServer* Server = GameInstance ? GameInstance->GetControllerServer() : nullptr;
	// Nobody is challenged in the middle of his training.
	if (Server && Server->GetStateManager())
		Server->GetStateManager()->SetState(bFightLevel || MinigameHUD ? InFightState : InMenuState);
	// Unless somebody wanted something else, the player goes on where he chose his fight, or begins at home.
	const UPG2ControllerCareer* Career = GameInstance ? GameInstance->GetControllerCareer() : nullptr;
	const TCHAR* const AfterFight = Career ? Career->GetMenuAfterFight() : nullptr;
	if (!CurrentPanel && bMenuLevel)
		ShowPanel(FindPanelByMenuName(AfterFight ? AfterFight : TEXT("mainHub")));
}

void UPG2HUDNavigation::TellProfileChanged()
{
	if (TopBar)
		TopBar->Refresh();
	if (UPG2MenuPanel* Panel = Cast<UPG2MenuPanel>(CurrentPanel))
		Panel->OnProfileChanged();
}

/** Of two screens for friends, the settings want one. */
static bool IsWanted(const FPanelRow& Row, const UPG2GameInstance* Game)
{
	if (Row.MenuName != FString(TEXT("friends")))
		return true;
	const UPG2ControllerFriends* Friends = Game ? Game->GetFriendsController() : nullptr;
	const bool bNewer = Row.ClassName == FString(TEXT("PG2PanelFriends"));
	return Friends && Friends->IsNewFriendsFeatureEnabled() == bNewer;
}

void UPG2HUDNavigation::MakePanels()
{
	// Menus lie above it.
	if (bFightLevel)
		IngameHUD = Make<UPG2IngameHUD>(HUD->RootObject);
	MinigameHUD = UPG2PanelTrainingMinigameHUD::MakeFor(HUD->GetMenuInitializeFlag(), HUD->RootObject);
	for (const FPanelRow& Row : PanelRows)
	{
		const bool bHere = Row.Level == EPanelLevel::Any
			|| (MinigameHUD ? Row.Level == EPanelLevel::Gym
							: Row.Level == EPanelLevel::MenuAndFight || (Row.Level == EPanelLevel::Menu && bMenuLevel)
						|| (Row.Level == EPanelLevel::Fight && bFightLevel));
		UClass* Class =
			bHere && IsWanted(Row, HUD->GetGameInstance<UPG2GameInstance>()) ? FindPanelClass(Row) : nullptr;
		if (Class)
			MakePanel(Class);
	}
}

void UPG2HUDNavigation::MakePanel(UClass* Class)
{
	UPG2MenuPanel* Panel = NewObject<UPG2MenuPanel>(this, Class);
	Panels.Add(Panel);
	Panel->Init(HUD->RootObject);
	Panel->SetSize(HUD->GetScreenSize());
	Panel->Build();
	Panel->SetActive(false);
}

void UPG2HUDNavigation::MakeTopBar()
{
	UPG2GameInstance* GameInstance = HUD->GetGameInstance<UPG2GameInstance>();
	UPG2ControllerWidgets* Widgets = GameInstance ? GameInstance->GetControllerWidgets() : nullptr;
	if (Widgets && Widgets->TopBarWidgetClass)
		TopBar = Widgets->CreateWidget<UPG2TopBarWidget>(Widgets->TopBarWidgetClass, EWA_TopBar);
	else
		TopBarPanel = UPG2PanelTopBar::Create(HUD->RootObject);
}

void UPG2HUDNavigation::MakeConditionRefill()
{
	if (!HUD->GetGameInstance<UPG2GameInstance>())
		return;
	ConditionRefill = UPG2PopupConditionRefill::Create(HUD->GetPopupController());
	ConditionRefill->UpdateMaxCondition();
	ConditionRefill->UpdateCondition();
}

void UPG2HUDNavigation::OpenEnergyRefill()
{
	if (ConditionRefill && !HUD->CheckPopupVisible())
		ConditionRefill->Open();
}

void UPG2HUDNavigation::SetTopBarShown(bool bShown)
{
	if (TopBar)
		TopBar->SetShown(bShown);
	if (TopBarPanel)
		TopBarPanel->SetActive(bShown);
}

void UPG2HUDNavigation::ShowInitialPanel()
{
	const UPG2GameInstance* GameInstance = HUD->GetGameInstance<UPG2GameInstance>();
	UPG2MenuManager* MenuManager = GameInstance ? GameInstance->GetMenuManager() : nullptr;
	if (!MenuManager || !MenuManager->PanelToShow)
		return;
	ShowPanel(FindPanel(MenuManager->PanelToShow));
	SetTopBarShown(MenuManager->ShowTopBar);
	MenuManager->PanelToShow = nullptr;
}

static void OfferDueRefill(const APG2HUD& HUD)
{
	const UPG2GameInstance* GameInstance = HUD.GetGameInstance<UPG2GameInstance>();
	UPG2MenuManager* MenuManager = GameInstance ? GameInstance->GetMenuManager() : nullptr;
	if (MenuManager && HUD.GetNavigation()->GetCurrentMenuName() == TEXT("careerEvents")
		&& std::exchange(MenuManager->bRefillDue, false))
		HUD.GetNavigation()->OpenEnergyRefill();
}

void UPG2HUDNavigation::ShowPanel(UTWHUDObject* Panel, bool bReleaseContentTextures)
{
	if (!Panel || Panel == CurrentPanel)
		return;
	USystemSpinnerStatics::HideSystemSpinner();
	const bool bLoads = Panel->IsA<UPG2PanelLoadingScreen>(), bLoaded = Cast<UPG2PanelLoadingScreen>(CurrentPanel);
	// Whoever goes back quickly knows the way.
	if (!CurrentPanel || (Panel != GetReturnPanel() && !Way.Contains(Panel)))
		FPayingTap::NoteView();
	const bool bPopupsClosed = CurrentPanel && HUD->GetPopupController()->LeaveMenu();
	// Nothing can be answered then.
	if (bLoads)
		HUD->GetPopupController()->CloseAllPopups();
	if (CurrentPanel)
	{
		CurrentPanel->OnHide();
		CurrentPanel->SetActive(false);
		if (bReleaseContentTextures)
			HUD->ClearContentServerLoadedTextures();
	}
	PreviousPanel = CurrentPanel;
	CurrentPanel = Panel;
	if (const FString Menu = GetMenuName(Panel); Menu == TEXT("mainHub") || Menu == TEXT("careerMap"))
		ReturnPanel = Panel;
	FollowPlayer(Panel);
	if (!HUD->OnlyFitsWindow())
		CountVisit(*Panel);
	if (PreviousPanel)
		ReportChange(*HUD, GetMenuName(PreviousPanel), GetMenuName(Panel));
	OnPanelChanged.Broadcast(Panel, PreviousPanel);
	Panel->SetActive(true);
	Panel->OnShow();
	if (TopBar)
		TopBar->RefreshOnShow();
	if (TopBarPanel)
		TopBarPanel->OnShow();
	if (!bLoads && (bPopupsClosed || bLoaded))
		HUD->GetPopupController()->ShowNextQueuedPopup();
	// Only what is seen now is loaded again.
	HUD->Images->ReleaseAll();
	OfferDueRefill(*HUD);
}

UTWHUDObject* UPG2HUDNavigation::GetReturnPanel() const
{
	return ReturnPanel ? ReturnPanel : FindPanelByMenuName(TEXT("mainHub"));
}

void UPG2HUDNavigation::FollowPlayer(UTWHUDObject* Panel)
{
	// Nobody returns to what is over.
	const FString Menu = GetMenuName(Panel);
	if (Menu == TEXT("loading") || Menu == TEXT("postfight"))
		return;
	if (Panel == GetReturnPanel())
		return Way.Empty();
	// Who returns to a screen has left those behind it. Otherwise two of them could lead to each other for ever.
	if (const int32 Visited = Way.Find(Panel); Visited != INDEX_NONE)
		Way.SetNum(Visited);
	Way.Add(Panel);
}

void UPG2HUDNavigation::CountVisit(const UTWHUDObject& Panel) const
{
	const UPG2GameInstance* GameInstance = HUD->GetGameInstance<UPG2GameInstance>();
	UPG2ControllerGameEvents* Events = GameInstance ? GameInstance->GetControllerGameEvents() : nullptr;
	for (const FPanelRow& Row : PanelRows)
	{
		if (Events && Panel.GetClass()->GetName() == Row.ClassName)
			Events->SendEvent(Row.GameEvent);
	}
}

void UPG2HUDNavigation::CloseCurrentPanel()
{
	if (!CurrentPanel)
		return;
	HUD->GetPopupController()->LeaveMenu();
	PreviousPanel = std::exchange(CurrentPanel, nullptr);
	PreviousPanel->OnHide();
	PreviousPanel->SetActive(false);
	OnPanelChanged.Broadcast(nullptr, PreviousPanel);
}

void UPG2HUDNavigation::OpenPanel(const TCHAR* MenuName)
{
	if (UPG2MenuPanel* Panel = FindPanelByMenuName(MenuName))
		ShowPanel(Panel);
	else
		HUD->ShowPopupNotOpenYet();
}

void UPG2HUDNavigation::Uncover(const UTWHUDObject* Panel)
{
	UPG2PopupController& Popups = *HUD->GetPopupController();
	if (Panel == CurrentPanel && Popups.IsAnyPopupShown() && Popups.LeaveMenu())
		Popups.ShowNextQueuedPopup();
}

FString UPG2HUDNavigation::GetMenuName(const UTWHUDObject* Panel) const
{
	if (!Panel || !Panels.ContainsByPredicate([Panel](const UPG2MenuPanel* Own) { return Own == Panel; }))
		return FString();
	for (const FPanelRow& Row : PanelRows)
	{
		if (Panel->GetClass()->GetName() == Row.ClassName)
			return Row.MenuName;
	}
	return FString();
}

UPG2MenuPanel* UPG2HUDNavigation::FindPanel(const UClass* Class) const
{
	UPG2MenuPanel* const* Found =
		Panels.FindByPredicate([Class](const UPG2MenuPanel* Panel) { return Panel->GetClass() == Class; });
	return Found ? *Found : nullptr;
}

UPG2MenuPanel* UPG2HUDNavigation::FindPanelByMenuName(const TCHAR* MenuName) const
{
	UPG2MenuPanel* const* Found =
		Panels.FindByPredicate([&](const UPG2MenuPanel* Panel) { return GetMenuName(Panel) == MenuName; });
	return Found ? *Found : nullptr;
}
