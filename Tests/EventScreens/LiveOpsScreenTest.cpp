#include "Career/CareerMapFixture.h"
#include "EventScreens/PG2ControllerLiveOpsWidgets.h"
#include "EventScreens/PG2LiveOpsWidget.h"

TEST(LiveOpsScreen, ArrowsShowOnlyWhereThereAreMoreTasks)
{
	const struct
	{
		FVector2D Window;
		bool bMore;
	} Cases[] = {{{800.0f, 600.0f}, true}, {{2000.0f, 900.0f}, false}};
	for (const auto& Case : Cases)
	{
		FCareerMapFixture Game;
		for (int32 Stage = 0; Stage < 4; ++Stage)
			Game.WinStage(0, Stage);
		GEngine->GameViewport->SetViewportSize(Case.Window);
		Game.Run(0.3f);
		UPG2ControllerLiveOpsWidgets* Widgets = Game.GameInstance->GetControllerLiveOpsWidgets();
		Widgets->ShowMainWidget(TEXT("Test"));
		// Until the row stands at its first task.
		Game.Run(1.5f);
		const UPG2LiveOpsWidget* Screen = Widgets->LiveOpsMainWidget;
		ASSERT_TRUE(Screen);
		for (const UWidget* Part : {Screen->ScrollBoxSliderCanvasPanelRef, Screen->RightArrowScaleBoxRef})
			EXPECT_EQ(Part->IsVisible(), Case.bMore) << Case.Window.X;
	}
}
