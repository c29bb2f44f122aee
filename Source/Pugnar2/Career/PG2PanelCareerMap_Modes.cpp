#include "Career/PG2PanelCareerMap.h"

#include "Career/MapTutorial.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2ControllerCareerCarouselMenu.h"
#include "Career/PG2NewCareer.h"
#include "Controllers/PG2ControllerWidgets.h"
#include "Core/Clock.h"
#include "Controls/PG2ControlRectangle.h"
#include "Economy/PG2ControllerDailyTasks.h"
#include "Economy/PG2ControllerPushNotifications.h"
#include "Economy/PG2PanelDailyTasks.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Gym/PG2PanelTrainingMain.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Lottery/LotteryLesson.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "Lottery/PG2PopupLotteryDailyReward.h"
#include "Menu/PG2ControllerNewsBar.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Menu/PG2BottomBarOfferSlot.h"
#include "Menu/PG2BottomBarOfferSlotDoubleOffer.h"
#include "Menu/PG2BottomBarUserWidget.h"
#include "Menu/PG2CareerCarouselMenuUserWidget.h"
#include "Menu/PG2ControllerBottomBar.h"
#include "MenuHUD/PG2HUD.h"
#include "OfferScreens/PG2ControllerOfferWidgets.h"
#include "Offers/PG2ControllerDoubleOffer.h"
#include "Popups/PG2PopupController.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "Shared/ServerTime.h"
#include "Store/PG2ControllerShopInventory.h"
#include "Store/PG2PanelShopAndInventory.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "SeasonThemes/PG2ControllerSeasonThemes.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2TextBlock.h"
#include "UI/Widgets/CanvasPanelSlot.h"

UPG2ControllerCareerCarouselMenu* UPG2PanelCareerMap::GetCarousel() const
{
	return GetGameInstance()->GetControllerCareerCarouselMenu();
}

UPG2BottomBarUserWidget* UPG2PanelCareerMap::GetBottomBar() const
{
	return GetGameInstance()->GetControllerBottomBar()->GetBottomBarWidget();
}

void UPG2PanelCareerMap::MakeBottomBar()
{
	UPG2BottomBarUserWidget* Bar = GetGameInstance()->GetControllerBottomBar()->CreateBottomBarWidget();
	if (!Bar)
		return;
	Bar->OnBottomBarMainButtonReleased.AddUObject(this, &UPG2PanelCareerMap::OnBottomBarMainButtonReleased);
	Bar->OnBottomBarNextButtonReleased.AddUObject(this, &UPG2PanelCareerMap::OnBottomBarNextButtonReleased);
	Bar->OnBottomBarBackButtonReleased.AddUObject(this, &UPG2PanelCareerMap::OnBottomBarBackButtonReleased);
	Bar->OnBottomBarDailyTasksButtonReleased.AddUObject(this, &UPG2PanelCareerMap::OnBottomBarDailyTasksButtonReleased);
	Bar->OnBottomBarGymButtonReleased.AddUObject(this, &UPG2PanelCareerMap::OnBottomBarGymButtonReleased);
	Bar->OnBottomBarLotteryButtonReleased.AddUObject(this, &UPG2PanelCareerMap::OnBottomBarLotteryButtonReleased);
	Bar->OnBottomBarCustomizationOrNewShopButtonReleased.AddUObject(
		this, &UPG2PanelCareerMap::OnBottomBarCustomizationOrNewShopButtonReleased);

	MakeOfferSlots(*Bar);
	if (UPG2ControllerPushNotifications* Reminders = GetGameInstance()->GetControllerPushNotifications())
		Reminders->ScheduleInvitations();
	// Grey, as long as the game has no such screen.
	const TCHAR* const Shop =
		GetGameInstance()->IsShopInventoryEnabled() ? TEXT("shopAndInventory") : TEXT("customization");
	Bar->SetButtonDisabled(EBBUWBC_DAILYTASKS, !GetGameInstance()->GetControllerDailyTasks()->AreTasksEnabled());
	Bar->SetButtonDisabled(EBBUWBC_GYM, !UPG2HUDNavigation::HasPanelClass(TEXT("gym")));
	Bar->SetButtonDisabled(EBBUWBC_CUSTOMIZATION_OR_NEW_SHOP, !UPG2HUDNavigation::HasPanelClass(Shop));
	Bar->SetButtonDisabled(EBBUWBC_LOTTERY, !UPG2HUDNavigation::HasPanelClass(TEXT("lottery")));
	if (UPG2ControllerShopInventory* Inventory = GetGameInstance()->GetControllerShopInventory())
	{
		Inventory->OnSectionHasNewItems.RemoveAll(this);
		Inventory->OnSectionHasNewItems.AddUObject(this, &UPG2PanelCareerMap::UpdateBottomBarBadges);
	}
	UpdateBottomBarBadges();
	StartLotteryCountdown();
	RefreshBottomBar();
}

void UPG2PanelCareerMap::StartLotteryCountdown()
{
	const FCareerConfig& Config = ControllerCareer->GetCareerConfig();
	const double Now = FClock::GetSeconds();
	LotteryCountdown = {};
	LotteryCountdown.WarningThreshold = Config.LotteryTimerDangerTime;
	LotteryCountdown.SetSwapInterval(Now, Config.LotteryTimerLabelInterval);
}

void UPG2PanelCareerMap::TickLotteryCountdown()
{
	constexpr FLinearColor Usual(0.665f, 0.716f, 0.823f);
	const UPG2BottomBarUserWidget* Bar = GetBottomBar();
	if (!Bar || !Bar->LotteryButtonTextRef || !ControllerCareer->GetCareerConfig().LotteryTimerLabelEnabled)
		return;
	const FString Name = GetText(TEXT("MAIN_MENU"), TEXT("LOTTERY"));
	// Without a name there is no place for a clock.
	if (Name.Len() < 2)
		return Bar->LotteryButtonTextRef->SetString(Name);
	const double Now = FClock::GetSeconds();
	// The server may tell the time only now.
	LotteryCountdown.SetSecondsLeft(
		Now, static_cast<float>(SecondsPerDay - FMath::Max<int64>(ServerTime::GetLocalNow(), 0) % SecondsPerDay));
	LotteryCountdown.UpdateOtherText(Now, true);
	const int32 Seconds = FMath::CeilToInt(LotteryCountdown.GetSecondsLeft());
	// Without the server's clock nobody knows when the day ends.
	const bool bName = LotteryCountdown.IsOtherTextShown() || ServerTime::GetNow() < 0;
	const FString Text =
		bName ? Name : FString::Printf(TEXT("%02d:%02d:%02d"), Seconds / 3600, Seconds / 60 % 60, Seconds % 60);
	if (Bar->LotteryButtonTextRef->GetText().ToString() == Text)
		return;
	Bar->LotteryButtonTextRef->SetString(Text);
	Bar->LotteryButtonTextRef->SetColorAndOpacity(!bName && LotteryCountdown.IsWarning() ? PaletteRed : Usual);
}

void UPG2PanelCareerMap::MakeOfferSlots(UPG2BottomBarUserWidget& Bar)
{
	constexpr int32 NoTime = -1;
	UPG2GameInstance& Game = *GetGameInstance();
	Bar.SetDoubleOffer();
	if (UPG2ControllerDoubleOffer* Double = Game.GetControllerDoubleOffer())
		Double->OnOffersChanged.AddUObject(&Bar, &UPG2BottomBarUserWidget::SetDoubleOffer);
	Bar.SetOfferSlot(true, TEXT("IT_icon_current_offers"), GetText(TEXT("POPUPS"), TEXT("OFFERSPOP")), NoTime);
	if (Bar.RightOfferSlot)
		Bar.RightOfferSlot->OnMainButtonReleased.AddWeakLambda(this,
			[this]
			{
				if (!IsSentToShop())
					GetGameInstance()->GetControllerOfferWidgets()->ShowAggregator();
			});
}

void UPG2PanelCareerMap::Report(const TCHAR* Event) const
{
	GetGameInstance()->GetControllerAnalytics()->LogEvent(Event, {});
}

void UPG2PanelCareerMap::UpdateBottomBarBadges()
{
	const UPG2BottomBarUserWidget* Bar = GetBottomBar();
	const UPG2DailyLotteryManager* Lottery = GetHUD()->GetDailyLotteryManager();
	const auto Show = [](UWidget* Badge, bool bShown)
	{
		if (Badge)
			Badge->SetVisibility(bShown ? ESlateVisibility::HitTestInvisible : ESlateVisibility::Hidden);
	};
	if (!Bar)
		return;
	const bool bTaskDone = GetGameInstance()->GetControllerDailyTasks()->GetClaimableCount() > 0;
	Show(Bar->DailyTasksNotificationPanelRef, bTaskDone);
	if (Bar->DailyTasksButtonIconRef)
		Bar->DailyTasksButtonIconRef->ShowAtlasItem(
			bTaskDone ? TEXT("IT_Bottom_bar_task_done_icon") : TEXT("IT_Bottom_bar_task_inprogres_icon"));
	UPG2PanelTrainingMain* Gym = GetNavigation()->FindPanel<UPG2PanelTrainingMain>();
	Show(Bar->GymNotificationPanelRef, Gym && Gym->UpdateTabBadges());
	const UPG2ControllerShopInventory* Shop = GetGameInstance()->GetControllerShopInventory();
	Show(Bar->CustomizationNotificationPanelRef, Shop && Shop->HasSectionsWithNewItems());
	Show(Bar->LotteryNotificationPanelRef, Lottery && !Lottery->GetBestHeldCard().IsEmpty());
}

void UPG2PanelCareerMap::ShowDailyLotteryPopup()
{
	const UPG2DailyLotteryManager* Lottery = GetHUD()->GetDailyLotteryManager();
	if (!Lottery || !Lottery->IsGiftWaiting() || GetMenuTutorialStep() < MapTutorial::Finished)
		return;
	// One lesson after the other.
	const UPG2ControllerShopInventory* Shop = GetGameInstance()->GetControllerShopInventory();
	if (Shop && Shop->IsWayToShopTaught()
		&& GetPlayerProfile()->GetServerValue(EPlayerStep::LotteryLesson) == LotteryLesson::Finished)
		return;
	// The very first one is free.
	const bool bFree = GetPlayerProfile()->GetLastLocalDay() == 0
		&& GetGameInstance()->GetControllerOnlineSettings()->GetInt(
			   TEXT("LotteryDailyReward"), TEXT("MenuTutorialConfig"), 1)
			== 1;
	UPG2PopupLotteryDailyReward* Popup = UPG2PopupLotteryDailyReward::Create(GetHUD()->RootObject, bFree);
	if (GetHUD()->CheckPopupVisible())
		Popup->PopupState = EPG2PopupState::Queued;
	GetHUD()->GetPopupController()->PresentPopup(Popup);
}

void UPG2PanelCareerMap::RefreshBottomBar()
{
	UPG2BottomBarUserWidget* Bar = GetBottomBar();
	if (!Bar)
		return;
	Bar->SetBackButtonVisible(!bCarouselOpen || GetCarousel()->GetSelectedSlot() == 1);
	Bar->SetNextButtonVisible(!bCarouselOpen);
	Bar->UpdateMainButton();
}

void UPG2PanelCareerMap::RemoveWidgets()
{
	// Widgets outlive their level.
	const UPG2GameInstance* GameInstance = GetGameInstance();
	if (!GameInstance || !ControllerCareer)
		return;
	if (bCarouselOpen)
		CloseCareerCarouselMenu(false);
	GameInstance->GetControllerBottomBar()->RemoveBottomBarWidget();
}

void UPG2PanelCareerMap::RequestGameModes(bool bLessons)
{
	CloseCareerCarouselMenu(false);
	GetCarousel()->SetSelectedSlot(bLessons ? 1 : 0);
	GetCarousel()->SetOpenRequested(true);
}

void UPG2PanelCareerMap::ShowCareerCarouselMenu()
{
	// Without chapters there is no map to show them on.
	if (!ControllerCareer)
		return;
	const int32 Step = GetMenuTutorialStep();
	const bool bInTutorial = Step > MapTutorial::NotStarted && Step < MapTutorial::Finished;
	if (!GetCarousel()->IsCarouselAvailable() || !GetCarousel()->IsOpenRequested() || bInTutorial || bCarouselOpen
		|| GetHUD()->GetPopupController()->IsAnyPopupShown())
		return;
	GetCarousel()->SetOpenRequested(false);
	UPG2CareerCarouselMenuUserWidget* Menu =
		GetGameInstance()->GetControllerWidgets()->CreateWidget<UPG2CareerCarouselMenuUserWidget>(
			GetCarousel()->CarouselMenuWidgetClass, EWA_MainMenu);
	if (!Menu)
		return;
	// Below the bottom bar.
	Cast<UCanvasPanelSlot>(Menu->Slot)->SetZOrder(-1);
	Menu->CareerMapRef = this;
	CarouselMenuWidget = Menu;
	bCarouselOpen = true;
	GetCarousel()->SetCarouselOpen(true);
	// The offers' buttons would lie half under the news.
	MiniHub->SetActive(false);
	if (UPG2ControllerNewsBar* News = GetGameInstance()->GetControllerNewsBar())
		News->ShowNewsBar(TEXT("CareerMapCarouselMenu"));
	RefreshBottomBar();
	// An event may have something to say first. The shop can wait until the modes open again.
	if (!GetHUD()->GetPopupController()->IsAnyPopupShown())
		ShowNewShopTutorial();
}

void UPG2PanelCareerMap::RefreshCarousel() const
{
	Cast<UPG2CareerCarouselMenuUserWidget>(CarouselMenuWidget)->RefreshCards();
	UPG2ControllerNewsBar* News = GetGameInstance()->GetControllerNewsBar();
	if (!News || !News->IsNewsBarShown())
		return;
	// Its gift may have been taken.
	News->HideNewsBar(false);
	News->ShowNewsBar(TEXT("CareerMapCarouselMenu"));
}

void UPG2PanelCareerMap::ShowNewShopTutorial()
{
	UPG2ControllerShopInventory* Shop = GetGameInstance()->GetControllerShopInventory();
	if (!Shop || !Shop->IsStoreTutorialActive() || !GetBottomBar())
		return;
	if (!Shop->GetConfig().TutorialStepLegendaryFightLostEnabled)
		Shop->SkipLegendaryFightWait();
	// Who knows another shop hears first what is new.
	if (Shop->GetStoreTutorialStep() == ESITS_OLD_00_MenuPopup)
	{
		UPG2SimpleMessagePopupWidget* News = GetHUD()->ShowMessagePopup(false,
			{{SMK_Title, GetText(TEXT("SHOP_AND_INVENTORY"), TEXT("SHOP"))},
				{SMK_Message, GetText(TEXT("SHOP_AND_INVENTORY"), TEXT("ESITS_OLD_00_MenuPopup"))},
				{SMK_CenterButton, GetText(TEXT("ERRORMESSAGES"), TEXT("EMSG OK"))}});
		if (News)
			News->OnClosed.BindWeakLambda(this,
				[this, Shop]
				{
					Shop->SetStoreTutorialStep(ESITS_OLD_01_MenuInfo);
					ShowNewShopTutorial();
				});
		return;
	}
	GetBottomBar()->StartNewShopTutorial();
	if (CarouselMenuWidget && GetBottomBar()->IsLessonRunning())
		CarouselMenuWidget->SetVisibility(ESlateVisibility::HitTestInvisible);
}

void UPG2PanelCareerMap::SendToShop()
{
	const UPG2ControllerShopInventory* Shop = GetGameInstance()->GetControllerShopInventory();
	if (Shop && Shop->IsWayToShopTaught() && IsFreeForLessons())
		ShowNewShopTutorial();
}

bool UPG2PanelCareerMap::IsSentToShop() const
{
	return GetBottomBar() && GetBottomBar()->IsLessonRunning();
}

void UPG2PanelCareerMap::StopSendingToShop()
{
	if (!IsSentToShop() || GetGameInstance()->GetControllerShopInventory()->IsWayToShopTaught())
		return;
	GetBottomBar()->HideNewShopTutorial();
	if (CarouselMenuWidget)
		CarouselMenuWidget->SetVisibility(ESlateVisibility::SelfHitTestInvisible);
}

void UPG2PanelCareerMap::CloseCareerCarouselMenu(bool bEnterMap)
{
	if (!bCarouselOpen)
		return;
	UPG2CareerCarouselMenuUserWidget* Menu = Cast<UPG2CareerCarouselMenuUserWidget>(CarouselMenuWidget);
	// One step at a time.
	if (bEnterMap && Menu && GetCarousel()->GetSelectedSlot() == 1)
		return Menu->BackButtonClicked();
	bCarouselOpen = false;
	GetCarousel()->SetCarouselOpen(false);
	GetCarousel()->SetSelectedSlot(0);
	MiniHub->SetActive(true);
	GetGameInstance()->GetControllerWidgets()->ReleaseWidget(CarouselMenuWidget);
	CarouselMenuWidget = nullptr;
	if (UPG2ControllerNewsBar* News = GetGameInstance()->GetControllerNewsBar())
		News->HideNewsBar(true);
	if (!bEnterMap)
		return;
	RefreshBottomBar();
	ShowMenuTutorialStep();
}

void UPG2PanelCareerMap::EnterCareer(bool bCareerNight)
{
	SwitchCareerTable(bCareerNight);
	CloseCareerCarouselMenu(true);
	if (!ControllerCareer->IsChapterUnlocked(CurrentChapter))
		ChapterFadeOut();
}

void UPG2PanelCareerMap::SwitchCareerTable(bool bSecond)
{
	if (GetCareer()->IsSecondTableActive() == bSecond)
		return;
	GetCareer()->SetSecondTable(bSecond);
	ApplyCareerTableLook();
	SelectOpenStage(SelectedChapter, SelectedStage);
	AvatarMapPosition = GetStageFocusPoint(SelectedChapter, SelectedStage);
	RefreshStageIcons();
	RefreshWorldMap();
	NextFriendsRefreshTime = 0;
	RequestFriends();
}

void UPG2PanelCareerMap::SwitchToOtherCareer()
{
	if (bBusy || bZoomingIn || bZoomingOut)
		return;
	SwitchCareerTable(!GetCareer()->IsSecondTableActive());
	// A continent that is closed there has nothing to show.
	if (!ControllerCareer->IsChapterUnlocked(CurrentChapter))
		ChapterFadeOut();
}

void UPG2PanelCareerMap::ApplyCareerTableLook()
{
	const bool bNight = GetCareer()->IsSecondTableActive();
	// As the edges of the map, which doesn't fill every screen.
	Sea->SetColor(bNight ? FLinearColor(0.043f, 0.039f, 0.122f) : FLinearColor(0.043f, 0.09f, 0.169f));
	const TCHAR* const Tiles[] = {bNight ? TEXT("IT_career_night_map") : TEXT("IT_career_map"),
		bNight ? TEXT("IT_career_night_map2") : TEXT("IT_career_map2")};
	for (int32 Index = 0; Index < BackgroundTiles.Num(); ++Index)
		BackgroundTiles[Index]->SetImageIndex(GetAssets()->GetImageId(Tiles[Index]));
}

void UPG2PanelCareerMap::GoToCurrentStage()
{
	// Who has won by day goes on by night.
	if (GetCareer()->IsFirstTableFinished())
		SwitchCareerTable(true);
	const int32 Chapter = ControllerCareer->GetLastUnlockedChapter(), Stage = GetLastUnlockedStage(Chapter);
	switch (ControllerCareer->GetCareerConfig().FightButton)
	{
	case EFightButtonMode::EventsChoice:
		return ZoomToStage(Chapter, Stage);
	case EFightButtonMode::LastUnfinishedStage:
		for (int32 Earlier = Chapter; Earlier >= 0; --Earlier)
		{
			for (int32 Town = GetLastUnlockedStage(Earlier); Town >= 0; --Town)
			{
				if (!ControllerCareer->GetStageInfo(Earlier, Town).IsSideEvent()
					&& GetStagePercent(Earlier, Town) < 100)
					return ZoomToStage(Earlier, Town);
			}
		}
		return ZoomToStage(Chapter, Stage);
	case EFightButtonMode::Career:
		return OpenNextFight(Chapter, Stage);
	}
}

void UPG2PanelCareerMap::OpenNextFight(int32 Chapter, int32 Stage)
{
	const int32 Tier = GetCareer()->GetNextTier(Chapter, Stage);
	if (Tier == INDEX_NONE || !ControllerCareer->GetStageData(Chapter, Stage, Tier).Minigames.IsEmpty())
		return ZoomToStage(Chapter, Stage);
	SelectStage(Chapter, Stage);
	EnterTown();
	GetCareer()->OpenStage(Chapter, Stage, Tier);
}

void UPG2PanelCareerMap::OnBottomBarMainButtonReleased()
{
	if (bBusy || bZoomingIn || bZoomingOut)
		return;
	if (bCarouselOpen && GetCarousel()->GetSelectedSlot() == 1)
		return CloseCareerCarouselMenu(true);
	if (!bCarouselOpen && GetCarousel()->IsCarouselAvailable())
	{
		Report(TEXT("menu.showMainMenuClicked"));
		// The modes lie over the whole world.
		ChapterFadeOut();
		SwitchCareerTable(false);
		GetCarousel()->SetOpenRequested(true);
		return ShowCareerCarouselMenu();
	}
	GetGameInstance()->GetControllerAnalytics()->LogDesignEvent(TEXT("[MENU] Click on Fight on Main Hub"));
	Report(TEXT("menu.enterFight"));
	CloseCareerCarouselMenu(true);
	GoToCurrentStage();
}

void UPG2PanelCareerMap::OnBottomBarNextButtonReleased()
{
	if (bBusy || bZoomingIn || bZoomingOut || bCarouselOpen)
		return;
	const int32 Chapter = ControllerCareer->GetLastUnlockedChapter();
	const bool bDone = GetCareer()->IsChapterCompleted(Chapter);
	if (bDone && !GetCareer()->IsSecondTableActive() && GetCareer()->IsCareerNightUnlocked())
		SwitchToOtherCareer();
	else if (bIntroActive)
		return OnChapterReleased(Chapter);
	else if (Chapter == CurrentChapter && !bDone)
		return GoToCurrentStage();
	ChapterFadeOut();
}

void UPG2PanelCareerMap::OnBottomBarDailyTasksButtonReleased()
{
	// A link leads here, too, whatever is being taught.
	EndPremiumStageLesson();
	if (!DailyTasksPanel)
	{
		DailyTasksPanel = UPG2PanelDailyTasks::Create(this);
		DailyTasksPanel->OnHidden.BindUObject(this, &UPG2PanelCareerMap::OnDailyTasksHidden);
	}
	// They would lie over the tasks.
	bModesWait = bCarouselOpen;
	CloseCareerCarouselMenu(false);
	// So would fireworks.
	GetGameInstance()->GetControllerSeasonThemes()->DecorateMenu(TEXT("dailyTasks"));
	DailyTasksPanel->Show();
}

void UPG2PanelCareerMap::OnDailyTasksHidden()
{
	UpdateBottomBarBadges();
	if (IsOnScreen())
		GetGameInstance()->GetControllerSeasonThemes()->DecorateMenu(GetNavigation()->GetCurrentMenuName());
	// A task may lead to a town.
	if (!std::exchange(bModesWait, false) || !IsOnScreen() || bBusy)
		return;
	GetCarousel()->SetOpenRequested(true);
	ShowCareerCarouselMenu();
}

void UPG2PanelCareerMap::OnBottomBarGymButtonReleased()
{
	GetGameInstance()->GetControllerAnalytics()->LogDesignEvent(TEXT("[Menu] Click on Gym icon on career map"));
	GetNavigation()->OpenPanel(TEXT("gym"));
}

void UPG2PanelCareerMap::OnBottomBarLotteryButtonReleased()
{
	constexpr float Delay = 0.2f;
	if (GetCareer()->IsCareerNightEnabled())
		return GetNavigation()->OpenPanel(TEXT("lotteryDeck"));
	GetHUD()->GetWorldTimerManager().SetTimer(LotteryTimer,
		FTimerDelegate::CreateWeakLambda(this, [this] { GetNavigation()->OpenPanel(TEXT("lotteryDeck")); }), Delay);
}

void UPG2PanelCareerMap::OnBottomBarCustomizationOrNewShopButtonReleased()
{
	const bool bShop = GetGameInstance()->IsShopInventoryEnabled();
	GetGameInstance()->GetControllerAnalytics()->LogDesignEvent(bShop
			? TEXT("[Menu] Click on Shop icon on career map")
			: TEXT("[Menu] Click on Customization icon on career map"));
	if (bShop)
		UPG2PanelShopAndInventory::Open(*GetHUD(), ESIS_SHOP_EQUIPMENT, TEXT("mainButton"));
	else
		GetNavigation()->OpenPanel(TEXT("customization"));
}
