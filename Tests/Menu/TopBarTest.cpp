#include "Career/CareerMapFixture.h"
#include "Controllers/PG2ControllerWidgets.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2HUDNavigation.h"
#include "Gym/PG2PanelProfileStats.h"
#include "Gym/PG2PanelTrainingMain.h"
#include "HUD/TWHUDTextBox.h"
#include "Menu/PG2PanelTopBar.h"
#include "Menu/PG2TopBarWidget.h"
#include "MenuHUD/MenuFixture.h"
#include "Object/GarbageCollection.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "UMG/Common/PG2Button.h"

static bool ShowsText(const UTWHUDObject* Object, const TCHAR* Text)
{
	const UTWHUDTextBox* Box = Cast<UTWHUDTextBox>(Object);
	return (Box && Box->GetText().Equals(Text))
		|| Object->Children.ContainsByPredicate([&](const UTWHUDObject* Child) { return ShowsText(Child, Text); });
}

TEST(TopBarPanel, StandsInForTheWidget)
{
	FMenuFixture Game;
	Game.GameInstance->GetControllerWidgets()->TopBarWidgetClass = nullptr;
	UPG2HUDNavigation* Navigation = NewObject<UPG2HUDNavigation>();
	Navigation->Setup(Game.GetHUD(), EInitializeHUD::LoadingMainMenu);
	ASSERT_TRUE(Navigation->TopBarPanel);

	UPG2PlayerProfile* Profile = Game.GameInstance->GetPlayerProfile();
	Profile->RefillCondition(-1);
	Game.Frame();
	EXPECT_TRUE(ShowsText(Navigation->TopBarPanel, TEXT("2/3")));
	Profile->bUnlimitedCondition = true;
	Game.Frame();
	EXPECT_FALSE(ShowsText(Navigation->TopBarPanel, TEXT("2/3")));

	Navigation->SetTopBarShown(false);
	EXPECT_FALSE(Navigation->TopBarPanel->IsEnabled());
}

TEST(TopBar, ItsLevelLeadsToTheExperienceFromEveryPageOfTheGym)
{
	const FCareerMapFixture Game;
	UPG2HUDNavigation& Navigation = *Game.GetHUD()->GetNavigation();
	UPG2PanelTrainingMain& Training = *Navigation.FindPanel<UPG2PanelTrainingMain>();
	Navigation.ShowPanel(&Training);
	Training.OpenGymTab();
	Navigation.TopBar->ButtonLevelPressed();
	EXPECT_TRUE(Training.Children.ContainsByPredicate(
		[](const UTWHUDObject* Page) { return Page->IsA<UPG2PanelProfileStats>() && Page->IsEnabled(); }));
}

TEST(TopBar, WhoBeginsAnewSpendsHisExperienceInTheGymAsBefore)
{
	const FMenuFixture Game;
	ASSERT_TRUE(Game.GetHUD()->GetNavigation()->TopBar);
	Game.GameInstance->GetProfilesManager()->ResetProfile(true, false);
	UPG2FighterProfile& Fighter = *Game.GameInstance->GetPlayerProfile()->GetCurrentFighter();
	Fighter.AddExperience(1000);
	EXPECT_EQ(Fighter.GetModePoints(), 1000);
	EXPECT_EQ(Fighter.GetLevel(), 1);
}

TEST(TopBar, ThePictureLeadsToFriendsWhereThereAreNoProfilePages)
{
	const FCareerMapFixture Game;
	UPG2TopBarWidget& TopBar = *Game.GetNavigation()->TopBar;
	UPG2ControllerOnlineSettings& Settings = *Game.GameInstance->GetControllerOnlineSettings();
	for (const bool bPages : {true, false})
	{
		Settings.GetStore().SetSectionFromText(
			TEXT("NewProfile"), bPages ? TEXT("{\"NewProfileEnabled\":true}") : TEXT("{}"));
		Game.GameInstance->GetControllerProfileInfo()->ReadConfig(Settings);
		Game.GetNavigation()->OpenPanel(TEXT("mainHub"));
		EXPECT_EQ(TopBar.FriendsButtonRef->IsVisible(), bPages);
		TopBar.ProfileButtonRef->SimulateClick();
		EXPECT_TEXT(Game.GetNavigation()->GetCurrentMenuName(), bPages ? TEXT("newProfile") : TEXT("friends"));
	}
}

TEST(TopBar, PointsToTheNewProfileAgainOnceAPopupIsGone)
{
	const FCareerMapFixture Game;
	const UPG2TopBarWidget& TopBar = *Game.GetNavigation()->TopBar;
	for (const int32 Stage : {0, 1})
		Game.WinStage(0, Stage);
	TopBar.ConditionButtonRef->SimulateClick();
	ASSERT_TRUE(Game.GetHUD()->CheckPopupVisible());
	EXPECT_FALSE(TopBar.TutorialFingerSizeBox->IsVisible());
	Game.GetHUD()->GetPopupController()->CloseAllPopups();
	EXPECT_TRUE(TopBar.TutorialFingerSizeBox->IsVisible());
}

TEST(TopBar, GoesWithItsMenu)
{
	const FMenuFixture Game;
	APG2HUD* Menu = Game.GetHUD();
	const TWeakObjectPtr<UPG2TopBarWidget> TopBar = Menu->GetNavigation()->TopBar;
	ASSERT_TRUE(TopBar.IsValid());
	Menu->Destroy();
	Menu->GetNavigation()->TopBar = nullptr;
	CollectGarbage();
	EXPECT_FALSE(TopBar.IsValid()) << "It would go on listening, and report levels a second time.";
}
