#include "Controls/PG2ControlFillBar.h"
#include "Core/Clock.h"
#include "Core/Files/FileHelper.h"
#include "Core/Files/FileManager.h"
#include "Core/Files/Paths.h"
#include "Economy/PG2ControllerDailyTasks.h"
#include "Economy/PG2PanelDailyTasksNotification.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2HUDNavigation.h"
#include "Game/PG2MenuManager.h"
#include "Gym/PG2PanelTrainingMain.h"
#include "Host/Play/ScreenNames.h"
#include "HUD/TWHUDButton.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Menu/PG2PanelLoadingScreen.h"
#include "Menu/PG2PanelMainHub.h"
#include "MenuHUD/MenuFixture.h"
#include "Object/GarbageCollection.h"
#include "Object/ObjectIterator.h"
#include "Popups/PG2PopupController.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "Shared/PayingTap.h"
#include "UI/Canvas/Canvas.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/PG2TextBlock.h"
#include "World/Engine.h"
#include "World/GameViewportClient.h"

namespace
{
UPG2SimpleMessagePopupWidget* GetMessage(APG2HUD* HUD)
{
	IPG2PopupInterface* Top = HUD->GetPopupController()->GetTopPopup();
	return Top ? Cast<UPG2SimpleMessagePopupWidget>(Top->GetPopupObject()) : nullptr;
}

int32 CountObjects()
{
	CollectGarbage();
	int32 Count = 0;
	for (TObjectIterator<UObject> It; It; ++It)
		++Count;
	return Count;
}

FString GetShownText(APG2HUD* HUD)
{
	const UPG2SimpleMessagePopupWidget* Message = GetMessage(HUD);
	return Message ? Message->MainMessageTextBlockRef->GetText().ToString() : FString();
}
}

TEST(Navigation, OpensOnTheStoredPanelOnce)
{
	FMenuFixture Game;
	UPG2HUDNavigation* Navigation = Game.GetHUD()->GetNavigation();
	EXPECT_TEXT(Navigation->GetCurrentMenuName(), TEXT("mainHub"));

	Game.GameInstance->GetMenuManager()->SetInitialPanelToShow(UPG2PanelLoadingScreen::StaticClass(), false);
	Navigation->ShowInitialPanel();
	EXPECT_TEXT(Navigation->GetCurrentMenuName(), TEXT("loading"));
	EXPECT_EQ(Navigation->GetPreviousPanel(), Navigation->FindPanel<UPG2PanelMainHub>());

	Game.GetHUD()->ChangeMenuState(UPG2PanelMainHub::StaticClass());
	Navigation->ShowInitialPanel();
	EXPECT_TEXT(Navigation->GetCurrentMenuName(), TEXT("mainHub"));
}

TEST(Navigation, TellsWhereThePlayerGoes)
{
	FMenuFixture Game;
	Game.GameInstance->InitControllers();
	Game.Frame();
	FString Ways;
	Game.GameInstance->GetControllerAnalytics()->OnEventLogged.AddLambda(
		[&Ways](const FString& Name, const FPG2EventParameters& Parameters)
		{
			if (Name == TEXT("menu_changeState"))
				Ways += Parameters.Texts.FindRef(TEXT("from")) + TEXT(">") + Parameters.Texts.FindRef(TEXT("to"))
					+ TEXT(" ");
		});
	UPG2HUDNavigation* Navigation = Game.GetHUD()->GetNavigation();
	Navigation->OpenPanel(TEXT("gym"));
	Navigation->OpenPanel(TEXT("gym"));
	Navigation->OpenPanel(TEXT("mainHub"));
	EXPECT_TEXT(Ways, TEXT("mainHub>gym gym>mainHub "));
}

TEST(Navigation, VisitedScreensLeadBackToWhereTheyWereOpened)
{
	struct FWay
	{
		TArray<const TCHAR*> Visited;
		/** With the back key, until there is no way back. */
		const TCHAR* Back;
	};
	const FWay Ways[] = {
		{{TEXT("newProfile"), TEXT("shopAndInventory")}, TEXT("newProfile mainHub ")},
		{{TEXT("newProfile"), TEXT("specialOffer"), TEXT("vip"), TEXT("newProfile")}, TEXT("mainHub ")},
		{{TEXT("shopAndInventory"), TEXT("vip"), TEXT("newProfile")}, TEXT("vip shopAndInventory mainHub ")},
	};
	FMenuFixture Game;
	Game.GameInstance->InitControllers();
	Game.Frame();
	UPG2HUDNavigation* Navigation = Game.GetHUD()->GetNavigation();
	for (const FWay& Way : Ways)
	{
		for (const TCHAR* Menu : Way.Visited)
			Navigation->OpenPanel(Menu);
		FString Back;
		constexpr int32 MostSteps = 6;
		for (int32 Step = 0; Step < MostSteps && Navigation->GetCurrentMenuName() != TEXT("mainHub"); ++Step)
		{
			Game.GetHUD()->HandleBackButton();
			Back += Navigation->GetCurrentMenuName() + TEXT(" ");
		}
		EXPECT_TEXT(Back, Way.Back);
	}
}

TEST(Navigation, AFingerPressesNothingBehindAPopupThatCameUpMeanwhile)
{
	FMenuFixture Game;
	Game.GameInstance->InitControllers();
	Game.Frame();
	APG2HUD* HUD = Game.GetHUD();
	UTWHUDButton* Button = UTWHUDButton::Create(HUD->RootObject);
	Button->SetSize(HUD->GetScreenSize());
	int32 Clicks = 0;
	Button->OnReleased.AddLambda([&](UTWHUDButton*) { ++Clicks; });
	const FVector2D Place = HUD->GetScreenSize() * 0.5f;
	for (const bool bPopup : {false, true})
	{
		HUD->HandleTouch(0, ETouchType::Began, Place);
		if (bPopup)
			HUD->ShowMessagePopup(false, {{SMK_Message, TEXT("Stop")}, {SMK_CenterButton, TEXT("OK")}});
		FClock::Stop(FClock::GetUtc());
		FClock::Advance(FTimespan::FromSeconds(1.0));
		HUD->HandleTouch(0, ETouchType::Ended, Place);
		FClock::Restart();
		EXPECT_EQ(Clicks, 1);
	}
}

TEST(Navigation, WhoHammersOnATilePaysForNothingBehindIt)
{
	FMenuFixture Game;
	Game.GameInstance->InitControllers();
	Game.Frame();
	FClock::Stop(FClock::GetUtc());
	const FVector2D Place(100.0f, 100.0f);
	for (const TCHAR* Menu : {TEXT("gym"), TEXT("lottery")})
	{
		Game.GetHUD()->GetNavigation()->OpenPanel(TEXT("mainHub"));
		FClock::Advance(FTimespan::FromSeconds(3.0));
		{
			const FPayingTap Tap(Place);
			Game.GetHUD()->GetNavigation()->OpenPanel(Menu);
		}
		bool bAnyCounts = false;
		for (int32 Tap = 0; Tap < 16; ++Tap)
		{
			FClock::Advance(FTimespan::FromSeconds(0.125));
			FPayingTap::Touch(Place, true);
			bAnyCounts |= !FPayingTap(Place).IsRepeated();
		}
		EXPECT_FALSE(bAnyCounts) << FString(Menu).ToUtf8();
	}
	FClock::Restart();
}

TEST(Navigation, EscapeLeadsBackAlsoWhileAFingerRestsOnAButton)
{
	FMenuFixture Game;
	Game.GameInstance->InitControllers();
	Game.Frame();
	APG2HUD* HUD = Game.GetHUD();
	HUD->GetNavigation()->OpenPanel(TEXT("options"));
	UTWHUDButton* Button = UTWHUDButton::Create(HUD->RootObject);
	Button->SetSize({40.0f, 40.0f});
	bool bPressed = false;
	Button->OnReleased.AddLambda([&](UTWHUDButton*) { bPressed = true; });
	HUD->HandleTouch(0, ETouchType::Began, {20.0f, 20.0f});
	Game.TapKey(EKeys::Android_Back);
	HUD->HandleTouch(0, ETouchType::Ended, {20.0f, 20.0f});
	EXPECT_TEXT(HUD->GetNavigation()->GetCurrentMenuName(), TEXT("mainHub"));
	EXPECT_FALSE(bPressed);
}

TEST(Navigation, ADoubleClickOpensAScreenAndTouchesNothingInIt)
{
	FMenuFixture Game;
	Game.GameInstance->InitControllers();
	Game.Frame();
	FVector2D Place;
	for (const auto& [Menu, bNew] : {std::pair(TEXT("gym"), true), {TEXT("shopAndInventory"), true},
			 // The way back may be walked quickly.
			 {TEXT("gym"), false}, {TEXT("mainHub"), false}, {TEXT("lotteryDeck"), true}})
	{
		Place.X += 200.0f;
		EXPECT_FALSE(FPayingTap(Place).IsRepeated());
		Game.GetHUD()->GetNavigation()->OpenPanel(Menu);
		EXPECT_EQ(FPayingTap(Place).IsRepeated(), bNew) << FString(Menu).ToUtf8();
	}
}

TEST(Navigation, TheGymLeadsBackToTheFightThatWaits)
{
	FMenuFixture Game;
	Game.GameInstance->InitControllers();
	Game.Frame();
	UPG2HUDNavigation* Navigation = Game.GetHUD()->GetNavigation();
	UPG2PanelTrainingMain* Gym = Navigation->FindPanel<UPG2PanelTrainingMain>();
	UPG2MenuPanel* Fight = Navigation->FindPanelByMenuName(TEXT("prefight"));
	Navigation->ShowPanel(Fight);
	EXPECT_EQ(Fight->Alpha, 1.0f) << "The ring behind the menus would shine through for a moment.";
	Gym->OpenSpecialMoves(Fight);
	// A special move may cost more than he has.
	Navigation->OpenPanel(TEXT("shopAndInventory"));
	Game.GetHUD()->HandleBackButton();
	EXPECT_EQ(Navigation->GetCurrentPanel(), Gym);
	Gym->HandleBack();
	EXPECT_EQ(Navigation->GetCurrentPanel(), Fight);

	Navigation->OpenPanel(TEXT("mainHub"));
	Navigation->ShowPanel(Gym);
	Gym->HandleBack();
	EXPECT_TEXT(Navigation->GetCurrentMenuName(), TEXT("mainHub"));
}

TEST(MainHub, ShowsTheBestStatisticAsAFullBar)
{
	FMenuFixture Game;
	Game.GameInstance->GetPlayerProfile()->GetCurrentFighter()->SetStat(EFighterStat::EFS_Strength, 150);
	Game.GetHUD()->ChangeMenuState(UPG2PanelMainHub::StaticClass());
	Game.Frame();
	const TOptional<FNamedThing> Thing = FScreenNames::Find(TEXT("profile_progressbar_strength"));
	ASSERT_TRUE(Thing);
	const UPG2ControlFillBar* Bar = CastChecked<UPG2ControlFillBar>(Thing->Object);
	const auto IsFull = [Bar](const UTWHUDObject* Layer)
	{ return Layer->bVisible && Layer->Alpha > 0.0f && FMath::IsNearlyEqual(Layer->Size.X, Bar->Size.X, 1.0f); };
	// What is filled lies on the empty bar.
	EXPECT_EQ(std::count_if(Bar->Children.begin(), Bar->Children.end(), IsFull), 2);
}

TEST(MessagePopups, StayUntilTheyAreAnswered)
{
	FMenuFixture Game;
	Game.GameInstance->InitControllers();
	Game.Frame();
	APG2HUD* HUD = Game.GetHUD();
	HUD->ShowMessagePopup(true, {{SMK_Message, TEXT("Choose")}, {SMK_CenterButton, TEXT("OK")}});
	HUD->GetNavigation()->OpenPanel(TEXT("gym"));
	Game.TapKey(EKeys::Android_Back);
	EXPECT_TEXT(GetShownText(HUD), TEXT("Choose"));
	EXPECT_TEXT(HUD->GetNavigation()->GetCurrentMenuName(), TEXT("gym"));

	// But nobody answers while the game loads.
	HUD->ShowMessagePopup(false, {{SMK_Message, TEXT("Later")}, {SMK_CenterButton, TEXT("OK")}});
	HUD->ShowLoadingScreen();
	EXPECT_FALSE(HUD->CheckPopupVisible());
	HUD->GetNavigation()->OpenPanel(TEXT("gym"));
	EXPECT_TEXT(GetShownText(HUD), TEXT("Later"));
}

TEST(MessagePopups, TellOnceThatNothingCanBeSaved)
{
	FMenuFixture Game;
	Game.GameInstance->InitControllers();
	Game.Frame();
	// A file lies where the folder should be.
	const FString Folder = FPaths::GetPath(UPG2ProfilesManager::GetProfileFilePath());
	IFileManager::Get().DeleteDirectory(*Folder, false, true);
	ASSERT_TRUE(FFileHelper::SaveStringToFile(TEXT("in the way"), *Folder));
	for (const TCHAR* Expected :
		{TEXT("The device has no room left to save the game. Please free some space."), TEXT("")})
	{
		Game.GameInstance->GetPlayerProfile()->Save();
		Game.Frame();
		EXPECT_TEXT(GetShownText(Game.GetHUD()), Expected);
		Game.GetHUD()->GetPopupController()->CloseAllPopups();
	}
}

TEST(MessagePopups, WaitForEachOtherAndLeaveNothingBehind)
{
	FMenuFixture Game;
	APG2HUD* HUD = Game.GetHUD();
	const auto Show = [HUD](const TCHAR* Text, const FSimpleDelegate& Action = {}) {
		HUD->ShowMessagePopup(false, {{SMK_Message, Text}, {SMK_CenterButton, TEXT("OK"), Action}});
	};
	const auto PressButton = [HUD] { GetMessage(HUD)->ButtonCenterRef->ButtonRef->SimulateClick(); };
	Show(TEXT("First"), FSimpleDelegate::CreateLambda([&] { Show(TEXT("Third")); }));
	Show(TEXT("Second"));
	EXPECT_TEXT(GetShownText(HUD), TEXT("First"));
	PressButton();
	EXPECT_TEXT(GetShownText(HUD), TEXT("Second"));
	Game.TapKey(EKeys::Android_Back);
	EXPECT_TEXT(GetShownText(HUD), TEXT("Third"));
	PressButton();
	EXPECT_FALSE(HUD->CheckPopupVisible());

	const int32 Before = CountObjects();
	for (int32 Count = 0; Count < 1000; ++Count)
	{
		Show(TEXT("Again"));
		PressButton();
	}
	EXPECT_EQ(CountObjects(), Before);
}

TEST(MenuHUD, CardsAboutDailyTasksLieOverTheWidgets)
{
	const FMenuFixture Menu;
	auto* Cards = Menu.GetHUD()->GetNavigation()->FindPanel<UPG2PanelDailyTasksNotification>();
	Cards->OnTaskProgress(EDailyTaskType::DT_DODGE, 1, 2);
	for (int32 Frame = 0; Frame < 10; ++Frame)
		Menu.Frame();

	FDrawList List;
	NewObject<UCanvas>()->Draw(List, {640, 480}, [](UCanvas* Canvas) { GEngine->Draw(Canvas); });
	const UTWHUDObject& Card = *Cards->Children.Last();
	const FVector2D Last =
		Menu.GetHUD()->GetPlaceInWindow().Inverse().TransformPoint(List.GetVertices().Last().Position);
	EXPECT_TRUE(Card.ContainsPoint(Last - Card.GetAbsolutePosition())) << "at " << Last.ToString().ToUtf8();
}
