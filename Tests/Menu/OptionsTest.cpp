#include "Career/CareerMapFixture.h"
#include "Controls/PG2ControlButtonToggle.h"
#include "Menu/PG2ControllerOptions.h"

TEST(OptionsPanel, KeepsWhatIsSetForTheNextRun)
{
	FCareerMapFixture Game;
	// Beginners have no choice of controls.
	for (const int32 Chapter : {0, 1})
	{
		for (int32 Stage = 0; Stage < 9; ++Stage)
			Game.WinStage(Chapter, Stage);
	}
	Game.GetNavigation()->OpenPanel(TEXT("options"));
	Game.Run(0.5f);
	const FPlayerOptions Before = Game.GameInstance->GetPlayerProfile()->GetOptions();
	for (const TCHAR* Tile : {TEXT("area_on_off_blood_button"), TEXT("area_tile_controls"), TEXT("volume_bar_music")})
		Game.Tap(Tile);

	Game.Stop();
	const FPlayerOptions After = Game.Start<UPG2GameInstance>(TEXT("Menu_Back"))->GetPlayerProfile()->GetOptions();
	EXPECT_NE(After.bBloodShown, Before.bBloodShown);
	EXPECT_NE(After.ParryControls, Before.ParryControls);
	EXPECT_NEAR(After.MusicVolume, 0.5f * Before.MusicVolume, 10.0f);
}

TEST(OptionsPanel, ShowsWhatWasSetOnAnotherDeviceMeanwhile)
{
	FCareerMapFixture Game;
	Game.GetNavigation()->OpenPanel(TEXT("options"));
	const UPG2ControlButtonToggle* Blood = CastChecked<UPG2ControlButtonToggle>(
		FCareerMapFixture::Find(Game.GetNavigation()->GetCurrentPanel(), TEXT("area_on_off_blood_button")));
	ASSERT_EQ(Blood->GetState(), 1);
	Game.GameInstance->GetPlayerProfile()->GetOptions().bBloodShown = false;
	Game.GameInstance->OnPlayerProfileReplaced.Broadcast();
	EXPECT_EQ(Blood->GetState(), 0);
}
