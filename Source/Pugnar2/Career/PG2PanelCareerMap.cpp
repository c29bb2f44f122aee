#include "Career/PG2PanelCareerMap.h"

#include "Career/MapTutorial.h"
#include "Career/PG2CloudRenderer.h"
#include "Career/PG2CareerPremiumStagePopupWidget.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2PopupFinishedFirstStageReward.h"
#include "Career/PG2ControllerCareerCarouselMenu.h"
#include "Career/PG2FrameCareerMapButtons.h"
#include "Career/PG2NewCareer.h"
#include "Controls/PG2ControlTutorialText.h"
#include "Economy/PG2ControllerDailyTasks.h"
#include "Economy/PG2PanelDailyTasks.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Events/PG2ControllerTournaments.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2ControllerDevicePerformance.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Menu/PG2BottomBarUserWidget.h"
#include "Menu/PG2TopBarWidget.h"
#include "MenuHUD/PG2HUD.h"
#include "Offers/PG2ControllerOffers.h"
#include "Popups/PG2PopupController.h"
#include "Popups/SpecialOfferPopups.h"
#include "Profile/PG2PlayerProfile.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "Social/PG2ControllerFriends.h"
#include "Store/PG2ControllerStore.h"
#include "Training/PG2PopupChooseParry.h"

void UPG2PanelCareerMap::Build()
{
	UPG2ControllerCareer* Career = GetGameInstance()->GetControllerCareer();
	// Before the game has started, and without a single continent, there is nothing to show.
	if (!Career || Career->GetChapterCount() == 0)
		return;
	ControllerCareer = Career;
	GetAssets()->FillLayoutPanelCareerMap(LayoutsArray);
	// Chapters take the same part of the height on every screen.
	MapScale = Size.Y * 16.0f / 9.0f / 768.0f;
	bTouchable = bWantsTick = bKeepsTouch = true;
	MakeMap();
	MakeChapters();
	MakeTitles();
	MakeMiniHub();
	MakeTutorial();
	if (UPG2ControllerFriends* Friends = GetGameInstance()->GetFriendsController())
		Friends->FriendProfileLoadedEvent.AddUObject(this, &UPG2PanelCareerMap::OnFriendProfileLoaded);
	if (UPG2ControllerProfileInfo* Pages = GetGameInstance()->GetControllerProfileInfo())
		Pages->OnAvatarChanged.AddUObject(this, &UPG2PanelCareerMap::UpdatePlayerAvatar);
	// What waits behind a popup comes up once that has closed.
	GetHUD()->GetPopupController()->OnPopupClosed.AddWeakLambda(this,
		[this](bool)
		{
			if (!IsOnScreen())
				return;
			// Something may have been bought or taken there.
			EventButtons->Refresh();
			UpdateBottomBarBadges();
			GetHUD()->GetPopupController()->ShowNextQueuedPopup();
			ShowTournamentPrize();
		});
	if (UPG2ControllerTournaments* Tournaments = GetGameInstance()->GetControllerTournaments())
		Tournaments->OnTournamentEnded.AddWeakLambda(this,
			[this](bool)
			{
				bPrizeShown = false;
				if (IsOnScreen())
					ShowTournamentPrize();
			});
	GetGameInstance()->GetControllerDailyTasks()->OnTasksChanged.AddUObject(
		this, &UPG2PanelCareerMap::UpdateBottomBarBadges);
}

bool UPG2PanelCareerMap::IsOnScreen() const
{
	return GetNavigation() && GetNavigation()->GetCurrentPanel() == this;
}

UPG2NewCareer* UPG2PanelCareerMap::GetCareer() const
{
	return ControllerCareer->GetNewCareerManager();
}

void UPG2PanelCareerMap::OnShow()
{
	if (!ControllerCareer)
		return;
	if (UPG2ControllerDevicePerformance* Performance = GetGameInstance()->GetControllerDevicePerformance())
		Performance->SendMenuPerformance();
	GetHUD()->ChangeTopBarState(true);
	// Parents agree late, and banks are slow.
	if (UPG2ControllerStore* Store = GetGameInstance()->GetControllerStore())
		Store->FinishTransactions();
	ApplyCareerTableLook();

	const int32 Chapter = ControllerCareer->GetCurrentChapterIndex(), Stage = ControllerCareer->GetCurrentStageIndex();
	// Who has left a continent for a moment comes back to one, and not to the world. Without a connection, fights are
	// in towns that may be closed.
	const bool bFromTown = std::exchange(bWentToTown, false);
	bIntroActive |= bFromTown && !ControllerCareer->IsStageUnlocked(Chapter, Stage);
	const bool bNextStageOpened = TakeWhatWasWon(Chapter, Stage);
	ControllerCareer->ClearEventOverride();
	ControllerCareer->SetCurrentTierIndex(INDEX_NONE);
	const FFighterCareerProgress& Progress = GetPlayerProfile()->GetCurrentFighter()->Career;
	const bool bAsBefore = bIntroActive || !bFromTown;
	SelectOpenStage(bAsBefore ? Progress.CurrentChapter : Chapter, bAsBefore ? Progress.CurrentStage : Stage);
	LookAtSelectedChapter();
	PlaceAvatarAfterShow(bNextStageOpened && !bIntroActive);
	UpdatePlayerAvatar();
	RefreshStageIcons();
	RefreshWorldMap();

	bPrizeShown = false;
	MakeBottomBar();
	if (std::exchange(bModesWait, false))
		GetCarousel()->SetOpenRequested(true);
	ShowCareerCarouselMenu();
	if (!bCarouselOpen)
		ShowMenuTutorialStep();
	ShowWhatWasWon(Chapter, Stage);
	bArrivalWaits = IsTravelling();
	if (!bArrivalWaits)
		Arrive();
	RequestFriends();
}

bool UPG2PanelCareerMap::TakeWhatWasWon(int32 Chapter, int32 Stage)
{
	bJustWon = ControllerCareer->ConsumeMainFightJustWon();
	const bool bChapterDone = ControllerCareer->ConsumeChapterJustCompleted();
	bBoxingNightIsNew |= bChapterDone;
	bPremiumStageIsNew |= bJustWon
		&& ControllerCareer->GetStageInfo(Chapter, Stage)
			   .UnlockedSideEvents.Contains(GetCareer()->GetFirstSideEventIndex(Chapter) + 1);
	return bJustWon && (bChapterDone || ControllerCareer->IsNextStageUnlocked());
}

void UPG2PanelCareerMap::ShowWhatWasWon(int32 Chapter, int32 Stage)
{
	if (bJustWon && ControllerCareer->GetStageInfo(Chapter, Stage).IsSideEvent())
		UPG2CareerPremiumStagePopupWidget::Open(*GetHUD(), Chapter, Stage, ECareerPremiumStagePopupMode::ECPSPM_CLAIM);
	UPG2PopupFinishedFirstStageReward::OpenIfEarned(*GetHUD());
	if (ControllerCareer->GetNewCareerManager()->ConsumeParryJustLearnt())
		GetHUD()->GetPopupController()->ShowPopup(UPG2PopupChooseParry::Create(GetHUD()->GetPopupController()));
}

void UPG2PanelCareerMap::Arrive()
{
	if (UPG2ControllerBoxingNight* BoxingNight = GetGameInstance()->GetControllerBoxingNight())
		BoxingNight->ShowUnlockedPopupIfDue(std::exchange(bBoxingNightIsNew, false));
	ShowDailyLotteryPopup();
	GetHUD()->GetPopupController()->ShowNextQueuedPopup();
	if (GetMenuTutorialStep() < MapTutorial::Finished)
		return;
	ShowOffers();
	SpecialOfferPopups::ShowOnCareerMap(*GetHUD(), bJustWon);
	ShowNews();
}

void UPG2PanelCareerMap::TickArrival()
{
	// Who turned back on the way hears it where he is, and who reads what his fight has brought hears it afterwards.
	if (!bArrivalWaits || bBusy || IsTravelling() || GetHUD()->CheckPopupVisible())
		return;
	bArrivalWaits = false;
	Arrive();
}

void UPG2PanelCareerMap::ShowOffers()
{
	UPG2ControllerOffers* Controller = GetGameInstance()->GetControllerOffers();
	if (!Controller)
		return;
	// The stage that the player has just reached may have one of its own.
	const bool bNight = GetCareer()->IsSecondTableActive();
	ShowPlacedOffer(FString::Printf(TEXT("%sMapOfferStageUnlocked%d"), bNight ? TEXT("CareerNight") : TEXT("Career"),
						GetCareer()->GetCareerProgress()),
		bNight ? EOfferTrigger::CareerNightMapStageUnlocked : EOfferTrigger::CareerMapStageUnlocked);
	if (!GetHUD()->CheckPopupVisible())
		Controller->ShowTriggerOffer(bNight ? EOfferTrigger::CareerNightMap : EOfferTrigger::CareerMap);
}

void UPG2PanelCareerMap::OnHide()
{
	if (!ControllerCareer)
		return;
	if (const UPG2ControllerDevicePerformance* Performance = GetGameInstance()->GetControllerDevicePerformance())
		Performance->SendFpsEvent(TEXT("[FPS] Career map"));
	GetHUD()->GetWorldTimerManager().ClearTimer(LotteryTimer);
	GetHUD()->TweenManager->RemoveTweensOf(this);
	EndPremiumStageLesson();
	if (MapHint)
		MapHint->SetActive(false);
	GetHUD()->FreeNavigation(this);
	if (UPG2TopBarWidget* TopBar = GetNavigation()->TopBar)
		TopBar->SetDimRequest(false, TEXT("menu_tutorial"));
	IntroTime = -1.0f;
	IntroTextFrame->SetActive(false);
	if (DailyTasksPanel)
		DailyTasksPanel->Hide();
	bModesWait = bCarouselOpen;
	RemoveWidgets();
}

void UPG2PanelCareerMap::Tick(float DeltaSeconds)
{
	ZoomTime += DeltaSeconds;
	SelectionGlowTime += DeltaSeconds;
	TickZoom();
	UpdateIntro(DeltaSeconds);
	TickAvatar(DeltaSeconds);
	TickStages();
	TickArrival();
	ShowPremiumStageLesson();
	ShowMapHint();
	SendToShop();
	TickLotteryCountdown();
	Clouds->ScrollShift = (LastMapTranslate - MapTranslate) * GetMapPixels();
	LastMapTranslate = MapTranslate;
}

void UPG2PanelCareerMap::HandleBack()
{
	if (!ControllerCareer)
		return GetNavigation()->OpenPanel(TEXT("mainHub"));
	if (bZoomingIn || bZoomingOut || bBusy)
		return;
	if (bCarouselOpen)
		return CloseCareerCarouselMenu(true);
	if (bPremiumStageLesson)
		FinishPremiumStageLesson();
	// The trainer leads to the first fight.
	if (GetMenuTutorialStep() < MapTutorial::Finished)
		return;
	if (!bIntroActive)
	{
		Report(
			GetCareer()->IsSecondTableActive() ? TEXT("menu.backFromCareerNightMap") : TEXT("menu.backFromCareerMap"));
		return ChapterFadeOut();
	}
	GetNavigation()->OpenPanel(TEXT("mainHub"));
}
