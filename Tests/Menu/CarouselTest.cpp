#include "Career/CareerMapFixture.h"
#include "Career/PG2ControllerCareerCarouselMenu.h"
#include "Core/Clock.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "HUD/TWHUDTextBox.h"
#include "Menu/PG2BottomBarOfferSlot.h"
#include "Menu/PG2BottomBarOfferSlotDoubleOffer.h"
#include "Menu/PG2BottomBarUserWidget.h"
#include "Menu/PG2CareerCarouselMenuSlot.h"
#include "Menu/PG2CareerCarouselMenuSlotContentCareer.h"
#include "Menu/PG2CareerCarouselMenuSlotContentSingleTutorial.h"
#include "Menu/PG2CareerCarouselMenuUserWidget.h"
#include "Menu/PG2ControllerBottomBar.h"
#include "Offers/PG2ControllerDoubleOffer.h"
#include "Offers/PG2ControllerOffers.h"
#include "Popups/PG2PopupController.h"
#include "Popups/PG2PopupDoubleOffer.h"
#include "Store/PG2ControllerShopInventory.h"
#include "UI/Widgets/NamedSlot.h"
#include "UI/Widgets/WidgetScreen.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2TextBlock.h"

/** The one in front. */
template <typename T>
static T* FindWidget(TFunctionRef<bool(const T&)> Matches = [](const T&) { return true; })
{
	return static_cast<T*>(FWidgetScreen::Get().FindShown(
		[&](const UWidget& Widget) { return Widget.IsA<T>() && Matches(static_cast<const T&>(Widget)); }));
}

static UPG2CareerCarouselMenuSlot* FindCard(ECareerCarouselMenuSlotType Type)
{
	return FindWidget<UPG2CareerCarouselMenuSlot>(
		[Type](const UPG2CareerCarouselMenuSlot& Card) { return Card.NavigationDestination == Type; });
}

TEST(Carousel, CardsComeToTheMiddleAndLeadToTheirModes)
{
	FCareerMapFixture Game;
	UPG2ControllerCareerCarouselMenu* Carousel = Game.GameInstance->GetControllerCareerCarouselMenu();
	Carousel->SetOpenRequested(true);
	Game.ShowMap(0.5f);
	ASSERT_TRUE(Carousel->IsCarouselOpen());
	UPG2CareerCarouselMenuSlot* Career = FindCard(ECCMST_CAREER);
	UPG2CareerCarouselMenuSlot* Lessons = FindCard(ECCMST_TUTORIALS);
	ASSERT_TRUE(Career && Lessons);
	EXPECT_NEAR(Career->DistanceFromMiddle(), 0.0f, 1.5f);
	EXPECT_GT(Career->HowCloseToMiddleForScaling(), 0.98f);
	EXPECT_FALSE(Lessons->IsInSnappingRange());
	EXPECT_FALSE(FindWidget<UPG2CareerCarouselMenuSlot>([](const UPG2CareerCarouselMenuSlot& Card)
		{ return Card.NavigationDestination != ECCMST_EMPTY && !Card.ContentSlotRef->GetContent(); }))
		<< "a card without content";
	EXPECT_NEAR(Lessons->ScalablePanelRef->RenderTransform.Scale.X, Lessons->SlotDefaultScale, 0.001f);

	Lessons->ButtonClicked();
	Game.Run(1.5f);
	EXPECT_NEAR(Lessons->DistanceFromMiddle(), 0.0f, 1.5f);
	EXPECT_EQ(Carousel->GetSelectedSlot(), 0);
	Lessons->ButtonClicked();
	Game.Run(0.5f);
	EXPECT_EQ(Carousel->GetSelectedSlot(), 1);
	EXPECT_TRUE(FindCard(ECCMST_TUTORIAL));

	// Back to the modes, where the list stands as before, and then to the map.
	Game.GetHUD()->HandleBackButton();
	Game.Run(0.5f);
	EXPECT_NEAR(FindCard(ECCMST_TUTORIALS)->DistanceFromMiddle(), 0.0f, 1.5f);
	Game.GetHUD()->HandleBackButton();
	EXPECT_FALSE(Carousel->IsCarouselOpen());
	EXPECT_EQ(Game.GetNavigation()->GetCurrentPanel(), Game.Map);
}

TEST(Carousel, ACardStaysInTheMiddleWhenTheWindowChangesAsItArrives)
{
	FCareerMapFixture Game;
	Game.GameInstance->GetControllerCareerCarouselMenu()->SetOpenRequested(true);
	Game.ShowMap(0.5f);
	const auto Choose = [&Game](ECareerCarouselMenuSlotType Type, int32 Frames)
	{
		FindCard(Type)->ButtonClicked();
		for (int32 Frame = 0; Frame < Frames; ++Frame)
			Game.Frame(1.0f / 60.0f);
	};
	for (int32 FramesOnTheWay = 40; FramesOnTheWay < 45; ++FramesOnTheWay)
	{
		GEngine->GameViewport->SetViewportSize({960.0f, 768.0f});
		Choose(ECCMST_TUTORIALS, 60);
		Choose(ECCMST_ONLINEFIGHTS, FramesOnTheWay);
		GEngine->GameViewport->SetViewportSize({1680.0f, 720.0f});
		Game.Run(1.0f);
		EXPECT_NEAR(FindCard(ECCMST_ONLINEFIGHTS)->DistanceFromMiddle(), 0.0f, 1.5f) << FramesOnTheWay;
	}
}

TEST(Carousel, LessonsHaveTheLevelThatTheirCardsSay)
{
	FCareerMapFixture Game;
	Game.GameInstance->GetControllerCareerCarouselMenu()->SetOpenRequested(true);
	Game.ShowMap(0.5f);
	FindCard(ECCMST_TUTORIALS)->ButtonClicked();
	Game.Run(1.5f);
	FindCard(ECCMST_TUTORIALS)->ButtonClicked();
	Game.Run(0.5f);
	using FCard = UPG2CareerCarouselMenuSlotContentSingleTutorial;
	TArray<FString> Levels;
	for (int32 Number = 1; Number <= UPG2NewCareer::GetTutorialOrder().Num(); ++Number)
	{
		const FCard* Card = FindWidget<FCard>([Number](const FCard& Each)
			{ return Each.TutorialIndexTextRef->GetText().ToString() == FString::FromInt(Number); });
		ASSERT_TRUE(Card) << Number;
		Levels.Add(Card->TutorialLevelTextRef->GetText().ToString());
	}
	for (int32 Index = 0; Index < Levels.Num(); ++Index)
	{
		Game.ShowMap();
		Game.Career->GetNewCareerManager()->NavigateTo(UPG2NewCareer::GetTutorialOrder()[Index]);
		Game.Run(0.3f);
		const FString Title = CastChecked<UTWHUDTextBox>(
			FCareerMapFixture::Find(Game.GetNavigation()->GetCurrentPanel(), TEXT("area_text_boxing_night_on")))
								  ->GetText();
		// Some have a name of their own.
		EXPECT_TRUE(Title.Contains(Levels[Index]) || !Title.Contains(TEXT("LESSON")))
			<< Levels[Index].ToUtf8() << ": " << Title.ToUtf8();
	}
}

TEST(Carousel, AnOfferMayComeWithTheLessons)
{
	FCareerMapFixture Game;
	Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(TEXT("Seg_TimelinesFeatures"),
		TEXT(R"({"TileTutorialsTimeline01": "lessons, 0, 0, 240, BlackFridayPopup"})"));
	Game.GameInstance->GetControllerOffers()->RebuildTimelines();
	Game.GameInstance->GetControllerCareerCarouselMenu()->SetOpenRequested(true);
	Game.ShowMap(0.5f);
	FindCard(ECCMST_TUTORIALS)->ButtonClicked();
	Game.Run(1.5f);
	EXPECT_FALSE(Game.GetHUD()->GetPopupController()->IsAnyPopupShown());
	FindCard(ECCMST_TUTORIALS)->ButtonClicked();
	Game.Run(0.5f);
	EXPECT_TRUE(Game.GetHUD()->GetPopupController()->IsAnyPopupShown());
}

TEST(Carousel, CardsShowHowFarThePlayerGotOnAnotherDevice)
{
	FCareerMapFixture Game;
	Game.GameInstance->GetControllerCareerCarouselMenu()->SetOpenRequested(true);
	Game.ShowMap(0.5f);
	const auto* Card =
		Cast<UPG2CareerCarouselMenuSlotContentCareer>(FindCard(ECCMST_CAREER)->ContentSlotRef->GetContent());
	ASSERT_TRUE(Card);
	const FString Before = Card->ProgressBarValueTextRef->GetText().ToString();
	for (int32 Stage = 0; Stage < 5; ++Stage)
		Game.WinStage(0, Stage);
	Game.GameInstance->OnPlayerProfileReplaced.Broadcast();
	EXPECT_NE(Card->ProgressBarValueTextRef->GetText().ToString(), Before);
}

TEST(Carousel, LockedModesStayClosed)
{
	FCareerMapFixture Game;
	UPG2ControllerCareerCarouselMenu* Carousel = Game.GameInstance->GetControllerCareerCarouselMenu();
	Carousel->SetOpenRequested(true);
	Game.ShowMap(0.5f);
	UPG2CareerCarouselMenuSlot* Night = FindCard(ECCMST_CAREERNIGHT);
	Night->ButtonClicked();
	Game.Run(1.5f);
	Night->ButtonClicked();
	Game.Run(0.5f);
	EXPECT_TRUE(Carousel->IsCarouselOpen());
}

TEST(Carousel, PointsAtWhatHasJustOpened)
{
	FCareerMapFixture Game;
	UPG2ControllerCareerCarouselMenu* Carousel = Game.GameInstance->GetControllerCareerCarouselMenu();
	UPG2PlayerProfile& Profile = *Game.GameInstance->GetPlayerProfile();
	const auto IsPointedAt = [&]
	{
		// The road to glory asks the player to join.
		if (Game.GetHUD()->GetPopupController()->IsAnyPopupShown())
			Game.GetHUD()->HandleBackButton();
		Game.Map->CloseCareerCarouselMenu(false);
		Carousel->SetOpenRequested(true);
		Game.Map->ShowCareerCarouselMenu();
		Game.Run(0.3f);
		return FindCard(ECCMST_BOXINGNIGHT)->TutorialFingerImageRef->IsVisible();
	};
	Game.ShowMap(0.5f);
	EXPECT_FALSE(IsPointedAt()) << "There are no boxing nights yet.";
	for (int32 Stage = 0; Stage < Game.GameInstance->GetControllerBoxingNight()->GetUnlockStage(); ++Stage)
		Game.WinStage(0, Stage);
	EXPECT_TRUE(IsPointedAt());
	Profile.SetServerValue(EPlayerStep::BoxingNightLesson, 1);
	EXPECT_FALSE(IsPointedAt()) << "The player has been there.";
}

TEST(BottomBar, LeadsToTheNewShopAndNowhereElse)
{
	FCareerMapFixture Game;
	UPG2ControllerShopInventory& Shop = *Game.GameInstance->GetControllerShopInventory();
	Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
		TEXT("ShopInventoryConfig"), TEXT("{\"FeatureEnable\":\"true\",\"TutorialEnabled\":\"true\"}"));
	Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
		TEXT("Discord"), TEXT(R"({"CareerMapButtonEnabled": true, "Url": "https://example.com"})"));
	Shop.ReadConfiguration();
	Shop.SetStoreTutorialStep(ESITS_OLD_00_MenuPopup);
	Game.GameInstance->GetControllerCareerCarouselMenu()->SetOpenRequested(true);
	Game.ShowMap(0.5f);
	// First the news, then the way.
	Game.GetHUD()->HandleBackButton();
	EXPECT_EQ(Shop.GetStoreTutorialStep(), ESITS_OLD_01_MenuInfo);
	Game.Run(0.3f);
	UPG2BottomBarUserWidget* Bar = Game.GameInstance->GetControllerBottomBar()->GetBottomBarWidget();
	ASSERT_TRUE(Bar && Bar->IsLessonRunning());
	Bar->GymButtonReleased();
	EXPECT_EQ(Game.GetNavigation()->GetCurrentPanel(), Game.Map);
	// Who goes back to the map still sees the way, and no other is open.
	Game.GetHUD()->HandleBackButton();
	EXPECT_FALSE(Game.GameInstance->GetControllerCareerCarouselMenu()->IsCarouselOpen());
	EXPECT_TRUE(Bar->IsLessonRunning());
	Game.Tap(TEXT("DiscordButton"));
	EXPECT_FALSE(Game.GameInstance->GetPlayerProfile()->GetMenuMarks().bDiscordVisited);
	Game.Tap(TEXT("CareerWorldMapButton_0"));
	Game.Run(1.5f);
	Game.Tap(TEXT("CareerContinentMapButton_0_0"));
	Game.Run(0.5f);
	EXPECT_EQ(Game.GetNavigation()->GetCurrentPanel(), Game.Map);
	Bar->CustomizationOrNewShopButtonReleased();
	EXPECT_TEXT(Game.GetNavigation()->GetCurrentMenuName(), TEXT("shopAndInventory"));
	EXPECT_EQ(Shop.GetStoreTutorialStep(), ESITS_OLD_02_BuyInfo);
}

TEST(BottomBar, LeadsToTheShopAsSoonAsTheMapHasSaidEverythingElse)
{
	FCareerMapFixture Game;
	UPG2ControllerShopInventory& Shop = *Game.GameInstance->GetControllerShopInventory();
	Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
		TEXT("ShopInventoryConfig"), TEXT("{\"FeatureEnable\":\"true\",\"TutorialEnabled\":\"true\"}"));
	Shop.ReadConfiguration();
	Game.ShowMap(0.5f);
	Game.GetHUD()->ShowMessagePopup(false, {{SMK_Message, TEXT("Well done!")}, {SMK_CenterButton, TEXT("OK")}});
	Shop.SetStoreTutorialStep(ESITS_01_MenuInfo);
	Game.Run(0.5f);
	const UPG2BottomBarUserWidget* Bar = Game.GameInstance->GetControllerBottomBar()->GetBottomBarWidget();
	EXPECT_FALSE(Bar->IsLessonRunning());
	Game.GetHUD()->HandleBackButton();
	Game.Run(0.5f);
	EXPECT_TRUE(Bar->IsLessonRunning()) << "Until he has been there, no gift of the day comes.";
	Game.Tap(TEXT("DoubleOfferButton"));
	EXPECT_FALSE(Game.GetHUD()->GetPopupController()->IsAnyPopupShown());
}

TEST(BottomBar, MakesWayForPopupsAndIsGoneWithTheMap)
{
	FCareerMapFixture Game;
	UPG2ControllerBottomBar* Controller = Game.GameInstance->GetControllerBottomBar();
	Game.ShowMap(0.5f);
	UPG2BottomBarUserWidget* Bar = Controller->GetBottomBarWidget();
	ASSERT_TRUE(Bar);
	EXPECT_FALSE(Bar->IsSlidDown());
	Game.GetHUD()->ShowPopupNotOpenYet();
	Game.Run(0.3f);
	EXPECT_TRUE(Bar->IsSlidDown());
	Game.GetHUD()->HandleBackButton();
	Game.Run(0.3f);
	EXPECT_FALSE(Bar->IsSlidDown());

	// What the game doesn't have can't be pressed.
	Bar->SetButtonDisabled(EBBUWBC_GYM, true);
	EXPECT_EQ(Bar->GymButtonRef->GetVisibility(), ESlateVisibility::HitTestInvisible);
	Bar->BackButtonRef->SimulateClick();
	Game.Run(0.2f);
	EXPECT_TEXT(Game.GetNavigation()->GetCurrentMenuName(), TEXT("mainHub"));
	EXPECT_FALSE(Controller->GetBottomBarWidget());
}

TEST(BottomBar, TasksOfTheDayMakeTheGameModesWait)
{
	FCareerMapFixture Game;
	Game.ShowMap(0.5f);
	Game.GetHUD()->GetPopupController()->CloseAllPopups();
	const UPG2ControllerCareerCarouselMenu* Modes = Game.GameInstance->GetControllerCareerCarouselMenu();
	UPG2BottomBarUserWidget* Bar = Game.GameInstance->GetControllerBottomBar()->GetBottomBarWidget();
	Bar->MainButtonReleased();
	ASSERT_TRUE(Modes->IsCarouselOpen());
	Bar->DailyTasksButtonReleased();
	EXPECT_FALSE(Modes->IsCarouselOpen());
	Game.GetHUD()->HandleBackButton();
	Game.Run(1.0f);
	EXPECT_TRUE(Modes->IsCarouselOpen());
}

TEST(BottomBar, OtherMenusLeadBackToTheGameModes)
{
	FCareerMapFixture Game;
	Game.ShowMap(0.5f);
	Game.GetHUD()->GetPopupController()->CloseAllPopups();
	const UPG2ControllerCareerCarouselMenu* Modes = Game.GameInstance->GetControllerCareerCarouselMenu();
	UPG2BottomBarUserWidget* Bar = Game.GameInstance->GetControllerBottomBar()->GetBottomBarWidget();
	Bar->MainButtonReleased();
	Game.GetNavigation()->OpenPanel(TEXT("options"));
	EXPECT_FALSE(Modes->IsCarouselOpen());
	Game.GetHUD()->HandleBackButton();
	EXPECT_EQ(Game.GetNavigation()->GetCurrentPanel(), Game.Map);
	EXPECT_TRUE(Modes->IsCarouselOpen());
}

TEST(BottomBar, LeadsToOffersThatCameLater)
{
	FCareerMapFixture Game;
	UPG2PlayerProfile& Profile = *Game.GameInstance->GetPlayerProfile();
	UPG2PopupController& Popups = *Game.GetHUD()->GetPopupController();
	Profile.SetDoubleOffer(TEXT("nobody"), FClock::GetUtc().ToUnixTimestamp() + 3600);
	Game.ShowMap(0.5f);
	const UPG2BottomBarUserWidget* Bar = Game.GameInstance->GetControllerBottomBar()->GetBottomBarWidget();
	ASSERT_FALSE(Bar->DoubleOfferSlot);
	Profile.SetDoubleOffer(FString(), 0);
	Game.GameInstance->GetControllerDoubleOffer()->OnOffersChanged.Broadcast();
	ASSERT_TRUE(Bar->DoubleOfferSlot);
	Popups.CloseAllPopups();
	Bar->DoubleOfferSlot->MainButtonReleased();
	Game.Run(0.3f);
	EXPECT_TRUE(Popups.IsPopupOfClassShown(UPG2PopupDoubleOffer::StaticClass()));
}

TEST(BottomBar, OffersLeaveWhenTheirTimeIsOver)
{
	FMenuFixture Game;
	const struct
	{
		int32 Seconds;
		bool bStays;
	} Cases[] = {{0, true}, {2, false}, {60, true}};
	for (const auto& Case : Cases)
	{
		UPG2BottomBarOfferSlot* Offer = CreateWidget<UPG2BottomBarOfferSlot>(Game.GameInstance);
		Offer->AddToViewport();
		Offer->SetUp(TEXT("IT_icon_current_offers"), FString(), TEXT("SALE"), Case.Seconds);
		Game.Frame();
		FClock::Stop(FClock::GetUtc());
		FClock::Advance(FTimespan::FromSeconds(3.0));
		Game.Frame(0.5f);
		FClock::Restart();
		EXPECT_EQ(Offer->IsVisible(), Case.bStays) << Case.Seconds;
		Offer->RemoveFromViewport();
	}
}
