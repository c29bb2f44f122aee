#include "Career/CareerMapFixture.h"
#include "Controls/PG2ControlFillBar.h"
#include "Gym/PG2PanelMinigamesResults.h"
#include "Host/Play/ScreenNames.h"
#include "Training/PG2ControllerMinigames.h"

/** As long as it fills, it is heard. */
TEST(MinigameResults, TheBarStopsFillingWhenThePlayerGoesOn)
{
	FCareerMapFixture Menu;
	Menu.GameInstance->GetControllerMinigames()->SetResult({.Score = 500, .LevelsEarned = 3});
	UPG2PanelMinigamesResults::OpenIfThereAreAny(*Menu.GetHUD());
	Menu.Frame();
	const TOptional<FNamedThing> Thing = FScreenNames::Find(TEXT("area_results_bar"));
	ASSERT_TRUE(Thing);
	const auto* Bar = CastChecked<UPG2ControlFillBar>(Thing->Object);
	EXPECT_TRUE(Bar->IsFilling());
	Menu.GetHUD()->HandleBackButton();
	EXPECT_FALSE(Bar->IsFilling());
}
