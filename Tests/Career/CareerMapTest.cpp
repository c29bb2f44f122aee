#include "Career/CareerMapFixture.h"
#include "Career/PG2CareerPremiumStagePopupWidget.h"
#include "Career/PG2CloudRenderer.h"
#include "Controls/PG2ControlPlayerAvatar.h"
#include "Controls/PG2ControlTutorialText.h"
#include "Core/Clock.h"
#include "Core/Console.h"
#include "Economy/PG2PanelDailyTasks.h"
#include "EventScreens/PG2ControllerLiveOpsWidgets.h"
#include "EventScreens/PG2LiveOpsTask.h"
#include "EventScreens/PG2LiveOpsWidget.h"
#include "Events/PG2ControllerLiveOps.h"
#include "Fighter/PG2FighterProfile.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTouch.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Menu/PG2BottomBarUserWidget.h"
#include "Menu/PG2CareerCarouselMenuUserWidget.h"
#include "Menu/PG2ControllerBottomBar.h"
#include "Popups/PG2PopupController.h"
#include "Profile/PG2ProfilesManager.h"
#include "Shared/GameText.h"
#include "Shared/PayingTap.h"
#include "Social/PG2ControllerFriends.h"
#include "UI/Widgets/WidgetScreen.h"
#include "UMG/Common/PG2ScrollBox.h"

TEST(CareerMap, LeadsFromTheWorldToAFightAndBack)
{
	FCareerMapFixture Game;
	const UPG2ControllerGameEvents& Events = *Game.GameInstance->GetControllerGameEvents();
	const int32 Visits = Events.SumCountsOfType(EGameEvent::MapEntered);
	Game.ShowMap();
	EXPECT_TRUE(Game.Map->IsWorldShown());
	EXPECT_EQ(Events.SumCountsOfType(EGameEvent::MapEntered), Visits + 1);
	Game.Tap(TEXT("CareerWorldMapButton_0"));
	Game.Run(1.2f);
	EXPECT_FALSE(Game.Map->IsWorldShown());
	// Whoever leaves the continent for a moment comes back to it.
	Game.GetNavigation()->OpenPanel(TEXT("options"));
	Game.Run(0.5f);
	Game.GetHUD()->HandleBackButton();
	Game.Run(0.5f);
	EXPECT_EQ(Game.GetNavigation()->GetCurrentPanel(), Game.Map);
	EXPECT_FALSE(Game.Map->IsWorldShown());

	// The second stage is closed.
	Game.Tap(TEXT("CareerContinentMapButton_0_1"));
	Game.Run(0.5f);
	EXPECT_EQ(Game.GetNavigation()->GetCurrentPanel(), Game.Map);
	Game.Tap(TEXT("CareerContinentMapButton_0_0"));
	Game.Run(0.5f);
	EXPECT_TEXT(Game.GetNavigation()->GetCurrentMenuName(), TEXT("careerEvents"));
	EXPECT_EQ(Game.Career->GetCurrentStageIndex(), 0);

	Game.GetHUD()->HandleBackButton();
	Game.Run(0.2f);
	EXPECT_EQ(Game.GetNavigation()->GetCurrentPanel(), Game.Map);
	EXPECT_FALSE(Game.Map->IsWorldShown());
	Game.GetHUD()->HandleBackButton();
	Game.Run(1.2f);
	EXPECT_TRUE(Game.Map->IsWorldShown());
	Game.GetHUD()->HandleBackButton();
	EXPECT_TEXT(Game.GetNavigation()->GetCurrentMenuName(), TEXT("mainHub"));
}

TEST(CareerMap, WithoutAContinentThereIsOnlyTheWayBack)
{
	const FMenuFixture Game;
	// Without any settings.
	Game.GameInstance->InitControllers();
	UGameplayStatics::OpenLevel(Game.GameInstance, TEXT("Menu_Back"));
	Game.Frame();
	ASSERT_EQ(Game.GameInstance->GetControllerCareer()->GetChapterCount(), 0);
	UPG2HUDNavigation& Navigation = *Game.GetHUD()->GetNavigation();
	Navigation.OpenPanel(TEXT("careerMap"));
	Game.Frame();
	// The profile of another device arrives.
	Game.GameInstance->TellProfileReplaced();
	Game.GetHUD()->HandleBackButton();
	EXPECT_TEXT(Navigation.GetCurrentMenuName(), TEXT("mainHub"));
}

TEST(CareerMap, FollowsTheFinger)
{
	FCareerMapFixture Game;
	Game.Career->SetCurrentStage(0, 0);
	Game.ShowMap();
	// Australia lies to the right of South America, North America above it.
	const struct
	{
		FVector2D Movement;
		int32 Chapter;
	} Cases[] = {
		{{-20.0f, 0.0f}, 0}, {{-200.0f, 0.0f}, 1}, {{200.0f, 0.0f}, 0}, {{0.0f, 200.0f}, 4}, {{0.0f, -200.0f}, 0}};
	for (const auto& Case : Cases)
	{
		FFocusHandle Touch;
		Touch.StartPosition = {300.0f, 300.0f};
		Touch.Position = Touch.StartPosition + Case.Movement;
		Game.Map->OnTouchEnded(Touch);
		Game.Run(1.5f);
		EXPECT_EQ(Game.Map->GetCurrentChapter(), Case.Chapter) << Case.Movement.X << " " << Case.Movement.Y;
	}
}

TEST(CareerMap, ComesBackToTheContinentWhereTheBoxerStands)
{
	FCareerMapFixture Game;
	for (int32 Stage = 0; Stage < Game.Career->GetStageCount(0, true); ++Stage)
		Game.WinStage(0, Stage);
	Game.ShowMap();
	Game.GetHUD()->GetPopupController()->CloseAllPopups();
	const auto ReturnFromOptions = [&Game]
	{
		Game.GetNavigation()->OpenPanel(TEXT("options"));
		Game.ShowMap();
		Game.GetHUD()->GetPopupController()->CloseAllPopups();
		EXPECT_FALSE(Game.Map->IsWorldShown());
	};
	Game.Tap(TEXT("CareerWorldMapButton_0"));
	Game.Run(1.5f);
	// He has only looked at the next one.
	Game.Map->GoToChapter(1, 0.5f);
	Game.Run(1.0f);
	ReturnFromOptions();
	EXPECT_EQ(Game.Map->GetCurrentChapter(), 0);

	Game.Tap(TEXT("CareerContinentMapButton_0_0"));
	Game.Run(0.5f);
	EXPECT_TEXT(Game.GetNavigation()->GetCurrentMenuName(), TEXT("careerEvents"));
	ReturnFromOptions();
	Game.GetHUD()->HandleBackButton();
	Game.Run(1.5f);
	Game.Tap(TEXT("CareerWorldMapButton_1"));
	Game.Run(1.5f);
	ReturnFromOptions();
	EXPECT_EQ(Game.Map->GetCurrentChapter(), 1);
}

TEST(CareerMap, ForgetsWhatWasJustFading)
{
	FCareerMapFixture Game;
	Game.Career->SetCurrentStage(0, 0);
	Game.ShowMap();
	// A closed chapter says what opens it.
	Game.Map->GoToChapter(1, 0.5f);
	Game.Run(0.7f);
	const FString Text = GetText(TEXT("CAREER"), TEXT("TO_CONTINUE_LAST_CONTINENT"));
	UTWHUDObject* const* Hint = Game.Map->Children.FindByPredicate(
		[&Text](UTWHUDObject* Child)
		{
			const UTWHUDTextBox* Box = Cast<UTWHUDTextBox>(Child);
			return Box && Box->GetText().Equals(Text);
		});
	ASSERT_TRUE(Hint);
	EXPECT_GT((*Hint)->Alpha, 0.0f);
	// The white letters lie on their shadow, a little higher.
	ASSERT_EQ((*Hint)->Children.Num(), 1);
	EXPECT_LT((*Hint)->Children[0]->GetPosition().Y, 0.0f);
	Game.GetNavigation()->OpenPanel(TEXT("mainHub"));
	Game.ShowMap(0.5f);
	EXPECT_EQ(Game.Map->GetCurrentChapter(), 0);
	EXPECT_EQ((*Hint)->Alpha, 0.0f);
}

TEST(CareerMap, WhoTurnsBackOnTheWaySeesTheWorld)
{
	FCareerMapFixture Game;
	Game.Career->SetCurrentStage(0, 0);
	Game.ShowMap();
	Game.Map->GoToChapter(1, 4.0f);
	Game.Run(0.3f);
	Game.GetHUD()->HandleBackButton();
	Game.Run(1.5f);
	ASSERT_TRUE(Game.Map->IsWorldShown());
	const UTWHUDObject* Continent = FCareerMapFixture::Find(Game.Map, TEXT("CareerWorldMapButton_0"));
	const FVector2D Place = Continent->GetAbsolutePosition();
	Game.Run(3.0f);
	EXPECT_EQ(Continent->GetAbsolutePosition().X, Place.X);
}

TEST(CareerMap, GoesOnAfterAWin)
{
	const struct
	{
		bool bWon;
		int32 Tier;
		int32 Stage;
	} Cases[] = {{true, 1, 1}, {false, 1, 0}, {true, 0, 0}};
	for (const auto& Case : Cases)
	{
		FCareerMapFixture Game;
		Game.Career->SetCurrentStage(0, 0);
		Game.Career->SetCurrentTierIndex(Case.Tier);
		EXPECT_EQ(Case.bWon && Game.Career->RecordStageWin(), Case.bWon);
		Game.ShowMap();
		EXPECT_EQ(Game.Map->GetSelectedStage(), Case.Stage);
		// Only once.
		Game.GetNavigation()->OpenPanel(TEXT("mainHub"));
		Game.ShowMap();
		EXPECT_EQ(Game.Map->GetSelectedStage(), Case.Stage);
	}
}

TEST(CareerMap, NothingCoversTheWayToTheNextContinent)
{
	FCareerMapFixture Game;
	const int32 Boss = Game.Career->GetStageCount(0, false) - 1;
	for (int32 Stage = 0; Stage < Boss; ++Stage)
		Game.WinStage(0, Stage);
	UPG2PlayerProfile& Profile = *Game.GameInstance->GetPlayerProfile();
	Profile.GetCurrentFighter()->Career.FirstStageReward = 2;
	Profile.SetLastLocalDay(99999);
	Game.Career->SetCurrentStage(0, Boss);
	Game.Career->SetCurrentTierIndex(1);
	Game.Career->SetLastFightResult(EFightResult::EFR_Win);
	Game.Career->UpdateCareerProgress();
	EXPECT_TRUE(Game.Career->RecordStageWin());

	Game.ShowMap(1.0f);
	UPG2PopupController& Popups = *Game.GetHUD()->GetPopupController();
	EXPECT_FALSE(Popups.IsAnyPopupShown());
	// The fight has brought something else, too.
	const IPG2PopupInterface* News = Game.GetHUD()->ShowMessagePopup(false, {{SMK_Message, TEXT("A task is done.")}});
	Game.Run(10.0f);
	EXPECT_EQ(Game.Map->GetCurrentChapter(), 1);
	EXPECT_EQ(Popups.GetTopPopup(), News);
	// There, a boxing night has opened.
	Popups.CloseAllPopups();
	Game.Run(0.2f);
	EXPECT_TRUE(Popups.IsAnyPopupShown());
}

TEST(CareerMap, TheLastWinOpensTheNight)
{
	FCareerMapFixture Game;
	UPG2NewCareer& Career = *Game.Career->GetNewCareerManager();
	int32 Boss = INDEX_NONE;
	const int32 Last = Career.GetChapterCount() - 1;
	for (int32 Chapter = 0; Chapter <= Last; ++Chapter)
	{
		for (int32 Stage = 0; Stage < Career.GetStageCount(Chapter, true); ++Stage)
		{
			if (Chapter == Last && Career.FindStage(Chapter, Stage)->IsBoss())
				Boss = Stage;
			else
				Game.WinStage(Chapter, Stage);
		}
	}
	// What earlier wins have brought was shown long ago.
	UPG2PlayerProfile& Profile = *Game.GameInstance->GetPlayerProfile();
	Profile.GetCurrentFighter()->Career.FirstStageReward = 2;
	Profile.SetLastLocalDay(99999);

	Game.Career->SetCurrentStage(Last, Boss);
	Game.Career->SetCurrentTierIndex(1);
	Game.Career->SetLastFightResult(EFightResult::EFR_Win);
	Game.Career->UpdateCareerProgress();
	Game.WinStage(Last, Boss);
	Game.Career->InvalidateProgressCaches();
	Game.ShowMap();
	Game.Run(0.3f);
	// Another boxing night is open as well.
	IPG2PopupInterface* Night = Game.GetHUD()->GetPopupController()->GetTopPopup();
	ASSERT_TRUE(Night);
	Night->OnCloseRequested();
	Game.Run(0.3f);
	Game.GetHUD()->GetPopupController()->CloseAllPopups();
	Game.Run(3.0f);
	Game.Map->OnBottomBarNextButtonReleased();
	EXPECT_TRUE(Career.IsSecondTableActive());
	Game.Map->SwitchCareerTable(false);
	Game.Map->GoToCurrentStage();
	EXPECT_TRUE(Career.IsSecondTableActive()) << "Nothing is left to fight for by day.";
}

TEST(CareerMap, WhoHasWonTheDayStandsInTheLastOpenTownByNight)
{
	FCareerMapFixture Game;
	FFighterCareerProgress& Progress = Game.GameInstance->GetPlayerProfile()->GetCurrentFighter()->Career;
	Progress.CurrentChapter = 4;
	Progress.CurrentStage = 5;
	Game.Career->GetNewCareerManager()->SetSecondTable(true);
	Game.WinStage(0, 0);
	Game.ShowMap();
	EXPECT_EQ(Progress.CurrentChapter, 0);
	EXPECT_EQ(Progress.CurrentStage, 1);
}

TEST(CareerMap, WhoHasWonBeforeThereWereRobesGetsHis)
{
	const FMenuFixture Game;
	for (int32 Frame = 0; Frame < 5; ++Frame)
		Game.Frame();
	Game.GameInstance->InitControllers();
	constexpr int32 CarnivalEve = 4;
	Game.GameInstance->GetControllerCareer()->GetNewCareerManager()->SetTierProgress(0, CarnivalEve, MainTier, 1);
	UGameplayStatics::OpenLevel(Game.GameInstance, TEXT("Menu_Back"));
	Game.Frame();
	const UPG2FighterProfile& Fighter = *Game.GameInstance->GetPlayerProfile()->GetCurrentFighter();
	EXPECT_TRUE(Fighter.HasItem(ECustomizableAppearanceType::ECAT_Cloak, TEXT("cloak_1")));
	EXPECT_FALSE(Fighter.HasItem(ECustomizableAppearanceType::ECAT_Cloak, TEXT("cloak_2")));
}

TEST(CareerMap, TheModesStayInAnotherWindow)
{
	FCareerMapFixture Game;
	Game.GameInstance->GetPlayerProfile()->SetLastLocalDay(99999);
	Game.ShowMap();
	Game.GetHUD()->GetPopupController()->CloseAllPopups();
	const auto FindModes = []
	{
		return static_cast<const UPG2CareerCarouselMenuUserWidget*>(FWidgetScreen::Get().FindShown(
			[](const UWidget& Widget) { return Widget.IsA(UPG2CareerCarouselMenuUserWidget::StaticClass()); }));
	};
	EXPECT_EQ(FindModes(), nullptr);
	Game.Map->OnBottomBarMainButtonReleased();
	Game.Run(0.2f);
	ASSERT_NE(FindModes(), nullptr);
	const int32 InMiddle = FindModes()->FindClosestSlotIndex();
	GEngine->GameViewport->SetViewportSize({1600.0f, 600.0f});
	Game.Run(0.2f);
	ASSERT_NE(FindModes(), nullptr);
	EXPECT_EQ(FindModes()->FindClosestSlotIndex(), InMiddle);
}

TEST(CareerMap, WhoBeginsAnewBeginsByDay)
{
	FCareerMapFixture Game;
	UPG2NewCareer& Career = *Game.Career->GetNewCareerManager();
	for (int32 Chapter = 0; Chapter < Career.GetChapterCount(); ++Chapter)
	{
		for (int32 Stage = 0; Stage < Career.GetStageCount(Chapter, true); ++Stage)
			Game.WinStage(Chapter, Stage);
	}
	Career.SetSecondTable(true);
	Game.WinStage(0, 0);
	Game.Career->SetCurrentStage(0, 1);
	Game.GameInstance->GetProfilesManager()->ResetProfile(true, false);
	EXPECT_FALSE(Career.IsSecondTableActive());
	Game.ShowMap();
	EXPECT_TRUE(Game.Map->IsWorldShown());
}

TEST(CareerMap, TeachesNewPlayersTheWay)
{
	FCareerMapFixture Game(MapTutorial::NotStarted);
	const auto GetStep = [&] { return Game.GameInstance->GetPlayerProfile()->GetServerValue(EPlayerStep::MapLesson); };
	Game.ShowMap();
	EXPECT_EQ(GetStep(), MapTutorial::TapChapter);
	// Nothing else can be touched.
	Game.Tap(TEXT("CareerWorldMapButton_3"));
	Game.Run(0.3f);
	EXPECT_TRUE(Game.Map->IsWorldShown());
	Game.Tap(TEXT("CareerWorldMapButton_0"));
	// A flight over the chapter comes first.
	Game.Run(1.3f);
	EXPECT_EQ(GetStep(), MapTutorial::TapChapter);
	Game.Run(6.0f);
	EXPECT_EQ(GetStep(), MapTutorial::BeforeFirstStage);
	// The text asks for a tap, wherever it is.
	Game.Tap(TEXT("MapIntroFlight"));
	EXPECT_EQ(GetStep(), MapTutorial::TapFirstStage);

	// Who leaves in between finds the stage by himself.
	Game.GetNavigation()->OpenPanel(TEXT("mainHub"));
	Game.ShowMap(1.0f);
	Game.Tap(TEXT("CareerWorldMapButton_0"));
	Game.Run(1.5f);
	EXPECT_EQ(GetStep(), MapTutorial::TapFirstStage);
	Game.Tap(TEXT("CareerContinentMapButton_0_0"));
	EXPECT_EQ(GetStep(), MapTutorial::Finished);
}

TEST(CareerMap, TheFirstTownEndsALessonThatWasBrokenOff)
{
	FCareerMapFixture Game(MapTutorial::BeforeFirstStage);
	Game.ShowMap(1.0f);
	Game.Tap(TEXT("CareerWorldMapButton_0"));
	Game.Run(1.5f);
	Game.Tap(TEXT("CareerContinentMapButton_0_0"));
	// Until then, no way leads back from the map.
	EXPECT_EQ(Game.GameInstance->GetPlayerProfile()->GetServerValue(EPlayerStep::MapLesson), MapTutorial::Finished);
}

TEST(CareerMap, TheTrainerSaysOneThingAfterTheOther)
{
	// From his first fights a player came straight to the first town.
	FCareerMapFixture Game(MapTutorial::NotStarted);
	UPG2FighterProfile& Fighter = *Game.GameInstance->GetPlayerProfile()->GetCurrentFighter();
	Fighter.BasicInfo.Record.RecordResult(EFightOutput::EFO_Won);
	Fighter.Career.FirstStageReward = 2;
	Game.Career->SetCurrentStage(0, 0);
	Game.Career->SetCurrentTierIndex(1);
	Game.Career->RecordStageWin();
	UPG2ControllerShopInventory& Shop = *Game.GameInstance->GetControllerShopInventory();
	Shop.SetStoreTutorialStep(ESITS_01_MenuInfo);
	const auto IsMapExplained = [&Game]
	{
		return Game.Map->Children.ContainsByPredicate(
			[](const UTWHUDObject* Object) { return Object->IsA<UPG2ControlTutorialText>() && Object->IsEnabled(); });
	};
	Game.ShowMap(3.0f);
	EXPECT_TRUE(Game.GameInstance->GetControllerBottomBar()->GetBottomBarWidget()->IsLessonRunning());
	EXPECT_FALSE(IsMapExplained());
	// He has been there on another device.
	Shop.SetStoreTutorialStep(ESITS_End);
	Game.GameInstance->TellProfileReplaced();
	Game.Run(0.2f);
	EXPECT_TRUE(IsMapExplained());
}

TEST(CareerMap, TheTrainerLetsGoOfWhoHasGoneOnAnotherDevice)
{
	FCareerMapFixture Game(MapTutorial::NotStarted);
	Game.ShowMap();
	Game.GameInstance->GetPlayerProfile()->SetServerValue(EPlayerStep::MapLesson, MapTutorial::TapFirstStage);
	Game.GameInstance->TellProfileReplaced();
	Game.Map->OnBottomBarDailyTasksButtonReleased();
	UTWHUDObject* Tasks = Game.Map->Children.Last();
	ASSERT_TRUE(Tasks->IsA<UPG2PanelDailyTasks>());
	Game.Run(1.0f);
	Game.Tap(TEXT("area_btn_back"), Tasks);
	Game.Run(0.5f);
	EXPECT_FALSE(Tasks->bVisible) << "Only the first continent could be touched, and it lay behind the list.";
}

TEST(CareerMap, ATapAnywhereLeadsToTheRingBesideTheRoad)
{
	FCareerMapFixture Game;
	for (int32 Stage = 0; Stage < 2; ++Stage)
		Game.WinStage(0, Stage);
	Game.GameInstance->GetPlayerProfile()->GetCurrentFighter()->Career.FirstStageReward = 2;
	Game.Career->SetCurrentStage(0, 2);
	Game.Career->SetCurrentTierIndex(1);
	ASSERT_TRUE(Game.Career->RecordStageWin());
	Game.ShowMap(0.0f);
	// A live event has opened with the same fight, and its lesson leads to the shop.
	Game.GetHUD()->ShowMessagePopup(false, {{SMK_Message, TEXT("A task is done.")}});
	Game.Run(1.0f);
	Game.GetNavigation()->OpenPanel(TEXT("mainHub"));
	Game.ShowMap(1.0f);
	EXPECT_TRUE(FCareerMapFixture::Find(Game.Map, TEXT("MapIntroFlight"))->bActive);
	Game.Tap(TEXT("MapIntroFlight"));
	EXPECT_TRUE(
		Game.GetHUD()->GetPopupController()->IsPopupOfClassShown(UPG2CareerPremiumStagePopupWidget::StaticClass()));
}

TEST(CareerMap, ATownsNameOfTwoLinesStandsInOneWhereThereIsNoRoom)
{
	FCareerMapFixture Game;
	Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(TEXT("Chapter1"),
		TEXT(R"({"MapPos": "0.3,0.7", "S01_Config": "OLD\\nPORT", "S01_T2_Config": "main", "S01_T2_B1": "PL,Carl"})"));
	Game.Career->GetNewCareerManager()->Initialize(Game.GameInstance);
	const auto Read = [&Game](const TCHAR* Name)
	{
		UTWHUDObject* Text = FCareerMapFixture::Find(Game.GetNavigation()->GetCurrentPanel(), Name);
		return CastChecked<UTWHUDTextBox>(Text)->GetText();
	};
	Game.ShowMap();
	EXPECT_TEXT(Read(TEXT("area_text_stage_name")), TEXT("1. OLD PORT"));
	Game.Career->GetNewCareerManager()->OpenStage(0, 0, 1);
	EXPECT_TEXT(Read(TEXT("area_text_reward_category_off")), TEXT("OLD PORT"));
}

TEST(CareerMap, TheWayToOtherPlayersStandsWhereTheOffersDo)
{
	FCareerMapFixture Game;
	Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
		TEXT("Discord"), TEXT(R"({"CareerMapButtonEnabled": true, "Url": "https://example.com"})"));
	Game.ShowMap();
	const UTWHUDObject* Button = FCareerMapFixture::Find(Game.Map, TEXT("DiscordButton"));
	ASSERT_TRUE(Button && Button->bActive);
	const UTWHUDObject* Offers = FCareerMapFixture::Find(Game.Map, TEXT("CurrentOffersButton"));
	ASSERT_TRUE(Offers->bActive);
	const FVector2D Way = Button->GetAbsolutePosition() + Button->GetSize() / 2.0f - Offers->GetAbsolutePosition()
		- Offers->GetSize() / 2.0f;
	EXPECT_NEAR(Way.X, 0.0f, 1.0f) << "Beside them, it would cover Australia.";
	EXPECT_GT(Way.Y, 0.5f * Button->GetSize().Y);

	// It reminds of itself, until the player has been there.
	const auto Shakes = [&]
	{
		const float Home = Button->GetPosition().X;
		bool bMoved = false;
		for (float Time = 0.0f; Time < 12.0f; Time += 0.1f)
		{
			Game.Frame();
			bMoved |= FMath::Abs(Button->GetPosition().X - Home) > 1.0f;
		}
		return bMoved;
	};
	EXPECT_TRUE(Shakes());
	Game.Tap(TEXT("DiscordButton"));
	EXPECT_FALSE(Shakes());
}

TEST(CareerMap, TheWayToFreeDiamondsComesWithTheNextVideo)
{
	FCareerMapFixture Game;
	Game.ShowMap();
	const UTWHUDObject* Button = Game.Find(Game.Map, TEXT("CurrencyRewardButton"));
	EXPECT_FALSE(Button->bActive);
	IConsoleManager::Get().ProcessUserConsoleInput(TEXT("ads.Available 1"));
	Game.Run(3.0f);
	EXPECT_TRUE(Button->bActive);
	IConsoleManager::Get().ProcessUserConsoleInput(TEXT("ads.Available 0"));
}

TEST(CareerMap, ALinkOfTheMakersNeedsItsPicture)
{
	FCareerMapFixture Game;
	UPG2ControllerOnlineSettings& Settings = *Game.GameInstance->GetControllerOnlineSettings();
	for (const TCHAR* Picture : {TEXT("IT_discord_icon"), TEXT("/Game/GUI/Nowhere"), TEXT("")})
	{
		Settings.GetStore().SetSectionFromText(TEXT("CareerRewards"),
			FString::Printf(
				TEXT(R"({"MainHubDeepLink": "pugnar2://gym", "MainHubDeepLinkIconAsset": "%s"})"), Picture));
		Game.Career->ReadConfig(Settings);
		Game.GetNavigation()->OpenPanel(TEXT("mainHub"));
		Game.ShowMap(1.0f);
		EXPECT_EQ(
			FCareerMapFixture::Find(Game.Map, TEXT("DeepLinkButton"))->bActive, FString(Picture).StartsWith(TEXT("IT")))
			<< Picture;
	}
}

TEST(CareerMap, CloudsCoverTheScreenAndComeBack)
{
	FMenuFixture Game;
	UPG2CloudRenderer* Clouds = UPG2CloudRenderer::Create(Game.GetHUD()->RootObject);
	Game.Frame();
	EXPECT_GT(Clouds->GetDrawnCount(), 500);

	// All of them leave at once, and others come from the edges.
	Clouds->ScrollShift = {5000.0f, 0.0f};
	Clouds->Tick(0.1f);
	Clouds->ScrollShift = FVector2D();
	Game.Frame();
	const int32 Drawn = Clouds->GetDrawnCount();
	for (int32 Second = 0; Second < 30; ++Second)
		Clouds->Tick(1.0f);
	Game.Frame();
	EXPECT_GT(Clouds->GetDrawnCount(), Drawn);
}

TEST(CareerMap, LeadsToTheLiveEventOnceItIsOpen)
{
	FCareerMapFixture Game;
	Game.ShowMap();
	const UTWHUDObject* Button = FCareerMapFixture::Find(Game.Map, TEXT("LiveOpsButton"));
	ASSERT_TRUE(Button);
	EXPECT_FALSE(Button->bVisible);

	for (int32 Stage = 0; Stage < 4; ++Stage)
		Game.WinStage(0, Stage);
	Game.GetNavigation()->OpenPanel(TEXT("mainHub"));
	Game.ShowMap();
	Game.GetHUD()->GetPopupController()->CloseAllPopups();
	EXPECT_TRUE(Button->bVisible);
	Game.Tap(TEXT("LiveOpsButton"));
	UPG2ControllerLiveOpsWidgets* Widgets = Game.GameInstance->GetControllerLiveOpsWidgets();
	EXPECT_TRUE(Widgets->LiveOpsMainWidget);

	Game.GetHUD()->GetPopupController()->CloseAllPopups();
	FClock::Stop(FClock::GetUtc() + FTimespan::FromSeconds(3.0));
	const FVector2D Place(0.0f, 0.0f);
	{
		const FPayingTap Tap(Place);
		Widgets->ShowMainWidget(TEXT("Test"));
	}
	// Whoever hammers on doesn't pay for its fight.
	for (int32 Tap = 0; Tap < 16; ++Tap)
	{
		FClock::Advance(FTimespan::FromSeconds(0.125));
		FPayingTap::Touch(Place, true);
		EXPECT_TRUE(FPayingTap(Place).IsRepeated());
	}
	FClock::Restart();
}

TEST(CareerMap, ALiveEventMayEndWhileThePlayerLooksAtItsTasks)
{
	FCareerMapFixture Game;
	const UPG2ControllerLiveOps& LiveOps = *Game.GameInstance->GetControllerLiveOps();
	UPG2ControllerLiveOpsWidgets& Widgets = *Game.GameInstance->GetControllerLiveOpsWidgets();
	FPG2OnlineSettingsStore& Settings = Game.GameInstance->GetControllerOnlineSettings()->GetStore();
	Settings.SetSectionFromText(TEXT("Videos"), TEXT(R"({"Task1": "PlayLottery 2, Coins 10, none, Skip 1 RV"})"));
	Settings.SetSectionFromText(TEXT("LiveOpsSeq"), TEXT(R"({"LiveOpsFeatureEnabled": true,
		"RepeatFrom": "22/02/2026 00:00", "RepeatDays": 5, "LiveOpsConfig1": "Videos", "LiveOpsConfig2": "Videos"})"));
	IConsoleManager::Get().ProcessUserConsoleInput(TEXT("ads.Available 1"));
	FClock::Stop(FDateTime(2026, 2, 23));
	for (const int32 Days : {5, 0})
	{
		Game.GameInstance->GetControllerLiveOps()->OnConfigUpdated();
		Widgets.ShowMainWidget(TEXT("Test"));
		ASSERT_TRUE(Widgets.LiveOpsMainWidget);
		Widgets.LiveOpsMainWidget->SkipTask(0);
		FClock::Advance(FTimespan::FromDays(Days));
		Game.GameInstance->OnApplicationHasReactivated.Broadcast();
		Game.Run(1.0f);
		EXPECT_EQ(LiveOps.GetEvent().Tasks[0].bCompleted, Days == 0);
		Game.GetHUD()->GetPopupController()->CloseAllPopups();
	}

	// A task that was turned turns back when there is no event any more.
	Widgets.ShowMainWidget(TEXT("Test"));
	Cast<UPG2LiveOpsTask>(Widgets.LiveOpsMainWidget->TasksScrollBoxRef->GetChildAt(0))->WholeTaskButtonReleased();
	Game.Run(1.0f);
	Settings.SetSectionFromText(TEXT("LiveOpsSeq"), TEXT("{}"));
	Game.GameInstance->GetControllerLiveOps()->OnConfigUpdated();
	Game.Run(7.0f);
	EXPECT_FALSE(Widgets.LiveOpsMainWidget);
	FClock::Restart();
	IConsoleManager::Get().ProcessUserConsoleInput(TEXT("ads.Available 0"));
}

TEST(CareerMap, WhoIsLedAwayMeetsTheBoxerHeHasWonAllTheSame)
{
	using enum ECareerPremiumStagePopupMode;
	FCareerMapFixture Game;
	const int32 Stage = Game.Career->GetNewCareerManager()->GetFirstSideEventIndex(0);
	for (const ECareerPremiumStagePopupMode Mode : {ECPSPM_BUY_ACCESS, ECPSPM_CLAIM})
	{
		Game.ShowMap();
		UPG2CareerPremiumStagePopupWidget::Open(*Game.GetHUD(), 0, Stage, Mode);
		Game.GetNavigation()->OpenPanel(TEXT("shopAndInventory"));
		EXPECT_EQ(Game.GetHUD()->CheckPopupVisible(), Mode == ECPSPM_CLAIM);
	}
}

TEST(CareerMap, NoTownLiesUnderTheButtonsAtTheEdges)
{
	FCareerMapFixture Game;
	Game.WinStage(0, 0);
	Game.Career->SetCurrentStage(0, 0);
	Game.ShowMap();
	const UTWHUDObject* Left = FCareerMapFixture::Find(Game.Map, TEXT("DoubleOfferButton"));
	const UTWHUDObject* Right = FCareerMapFixture::Find(Game.Map, TEXT("CurrentOffersButton"));
	ASSERT_TRUE(Left && Right);
	for (int32 Chapter = 0; Chapter < Game.Career->GetChapterCount(); ++Chapter)
	{
		Game.Map->GoToChapter(Chapter, 0.1f);
		Game.Run(0.5f);
		for (int32 Stage = 0; Stage < Game.Career->GetStageCount(Chapter, true); ++Stage)
		{
			const UTWHUDObject* Town = FCareerMapFixture::Find(
				Game.Map, *FString::Printf(TEXT("CareerContinentMapButton_%d_%d"), Chapter, Stage));
			ASSERT_TRUE(Town);
			const float X = Town->GetAbsolutePosition().X;
			EXPECT_GE(X, Left->GetAbsolutePosition().X + Left->GetSize().X) << Chapter << " " << Stage;
			EXPECT_LE(X + Town->GetSize().X, Right->GetAbsolutePosition().X) << Chapter << " " << Stage;
		}
	}
}

TEST(CareerMap, FriendsAndPercentagesStandAtTheirTownOnWideScreens)
{
	FCareerMapFixture Game;
	GEngine->GameViewport->SetViewportSize({1600.0f, 600.0f});
	UGameplayStatics::OpenLevel(Game.GameInstance, TEXT("Menu_Back"));
	Game.Frame();
	Game.Map = Game.GetNavigation()->FindPanel<UPG2PanelCareerMap>();
	UPG2PlayerProfile* Friend = NewObject<UPG2PlayerProfile>();
	Friend->SetAccountId(7);
	UPG2ControllerFriends* Friends = Game.GameInstance->GetFriendsController();
	Friends->AddFriend(Friend, TEXT("Test"));
	Game.ShowMap();
	// He has come as far as the player.
	Friends->FriendProfileLoadedEvent.Broadcast(Friend->GetAccountId(), Game.GameInstance->GetPlayerProfile());

	const UTWHUDObject* Town = FCareerMapFixture::Find(Game.Map, TEXT("CareerContinentMapButton_0_0"));
	ASSERT_TRUE(Town);
	const UTWHUDObject* Percent = FCareerMapFixture::Find(Town->Parent, TEXT("area_text_percent"));
	const UTWHUDObject* Avatar =
		FCareerMapFixture::Find(Town->Parent, TEXT("area_avatar_friend_group"))->Children.Last();
	EXPECT_TRUE(Avatar->IsA(UPG2ControlPlayerAvatar::StaticClass()));
	const auto GetMiddle = [](const UTWHUDObject& Part) { return Part.GetAbsolutePosition() + Part.GetSize() / 2.0f; };
	for (const UTWHUDObject* Part : {Percent, Avatar})
		EXPECT_LT(FVector2D::Distance(GetMiddle(*Part), GetMiddle(*Town)), Town->GetSize().X);
}
