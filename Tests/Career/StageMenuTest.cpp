#include "Career/CareerMapFixture.h"
#include "Career/PG2CareerMenuStageOpponentTileWidget.h"
#include "Career/PG2CareerMenuStageWidget.h"
#include "Career/PG2ControllerCareerWidgets.h"
#include "Career/PG2PanelCareer.h"
#include "EventScreens/PG2BoxingNightTutorial.h"
#include "Events/EventFights.h"
#include "Host/Play/ScreenNames.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Popups/PG2PopupController.h"
#include "Shared/GameText.h"
#include "UI/Widgets/HorizontalBox.h"
#include "UI/Widgets/WidgetScreen.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2TextBlock.h"

namespace
{
/** The menu of the career's first stage. Two wins open the fight in the middle. */
class FStageMenuFixture : public FCareerMapFixture
{
public:
	UPG2CareerMenuStageWidget* Menu = nullptr;

	void ShowMenu(int32 LeftWins, int32 RightWins)
	{
		Career->GetNewCareerManager()->SetTierProgress(0, 0, CNMFT_Left, LeftWins);
		Career->GetNewCareerManager()->SetTierProgress(0, 0, CNMFT_Right, RightWins);
		OpenTown(0);
	}

	void OpenTown(int32 Stage)
	{
		Career->SetCurrentStage(0, Stage);
		GetNavigation()->OpenPanel(TEXT("careerEvents"));
		Run(0.2f);
		Menu = static_cast<UPG2CareerMenuStageWidget*>(FWidgetScreen::Get().FindShown(
			[](const UWidget& Widget) { return Widget.IsA<UPG2CareerMenuStageWidget>(); }));
	}

	int32 CountGoldStars() const
	{
		int32 Count = 0;
		for (UWidget* Star : Menu->HorizontalBoxStarRef->GetAllChildren())
			Count += Cast<UPG2Image>(Star)->TWImageAtlasName == TEXT("IT_career_star_gold");
		return Count;
	}
};
}

TEST(StageMenu, TheMainFightOpensWithEnoughWins)
{
	const struct
	{
		int32 Left;
		int32 Right;
		bool bOpen;
	} Cases[] = {{0, 0, false}, {1, 0, false}, {1, 1, true}, {0, 2, true}};
	for (const auto& Case : Cases)
	{
		FStageMenuFixture Game;
		Game.ShowMenu(Case.Left, Case.Right);
		ASSERT_TRUE(Game.Menu);
		EXPECT_EQ(Game.Menu->TileCenterRef->IsLocked(), !Case.bOpen) << Case.Left << "+" << Case.Right;
		EXPECT_EQ(Game.CountGoldStars(), Case.Left + Case.Right);

		// A closed one leads nowhere.
		Game.Menu->TileCenterRef->ButtonAllClicked();
		Game.Run(1.0f);
		EXPECT_EQ(Game.GetNavigation()->GetCurrentMenuName() == TEXT("prefight"), Case.bOpen);
	}
}

TEST(StageMenu, FromATownWithoutOpponentsTheWayLeadsToTheNextOne)
{
	FStageMenuFixture Game;
	Game.Career->GetNewCareerManager()->SetTierProgress(0, 0, CNMFT_Center, 1);
	Game.ShowMenu(3, 3);
	ASSERT_TRUE(Game.Menu->TileLeftRef->IsWon() && Game.Menu->TileRightRef->IsWon());
	Game.Menu->ButtonNextClicked();
	Game.Run(1.0f);
	EXPECT_EQ(Game.Career->GetCurrentStageIndex(), 1);
	EXPECT_FALSE(Game.Menu->TileLeftRef->IsWon());
}

TEST(StageMenu, ANewStarFliesToItsPlace)
{
	FStageMenuFixture Game;
	Game.Career->GetNewCareerManager()->SetPendingResult(true, 0, 0, CNMFT_Right);
	Game.ShowMenu(0, 1);
	EXPECT_EQ(Game.CountGoldStars(), 0);
	Game.Run(3.0f);
	EXPECT_EQ(Game.CountGoldStars(), 1);
	EXPECT_FALSE(Game.Career->GetNewCareerManager()->IsPendingResult(0, 0));
}

TEST(StageMenu, TheTrainerLeadsABeginnerToHisFirstFight)
{
	FStageMenuFixture Game;
	UPG2PlayerProfile& Profile = *Game.GameInstance->GetPlayerProfile();
	Profile.SetServerValue(EPlayerStep::StageMenuLesson, 0);
	Game.ShowMenu(0, 0);
	ASSERT_TRUE(Game.Menu->IsLessonShown());
	// There is no way around the lesson.
	Game.Menu->ButtonBackClicked();
	Game.GetNavigation()->FindPanel<UPG2PanelCareer>()->HandleBack();
	Game.Menu->TileLeftRef->ButtonAllClicked();
	Game.Run(1.0f);
	EXPECT_TEXT(Game.GetNavigation()->GetCurrentMenuName(), TEXT("careerEvents"));

	Game.Menu->ButtonTutorialClicked();
	Game.Menu->ButtonTutorialClicked();
	EXPECT_EQ(Profile.GetServerValue(EPlayerStep::StageMenuLesson), MapTutorial::TapLeftFight);
	Game.Menu->TileRightRef->ButtonAllClicked();
	Game.Run(1.0f);
	EXPECT_TEXT(Game.GetNavigation()->GetCurrentMenuName(), TEXT("careerEvents"));
	Game.Menu->TileLeftRef->ButtonAllClicked();
	Game.Run(1.0f);
	EXPECT_TEXT(Game.GetNavigation()->GetCurrentMenuName(), TEXT("prefight"));

	// The next lesson waits for the stars.
	Game.ShowMenu(1, 0);
	EXPECT_FALSE(Game.Menu->IsLessonShown());
	Game.ShowMap();
	Game.ShowMenu(1, 1);
	EXPECT_TRUE(Game.Menu->IsLessonShown());
}

TEST(StageMenu, TheTrainerLeadsToTheOnlyBoxerOfATown)
{
	FStageMenuFixture Game;
	Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(TEXT("Chapter1"),
		TEXT(R"({"MapPos": "0.3,0.7", "S01_Config": "First", "S01_T2_Config": "main,2", "S01_T2_B1": "PL,Carl"})"));
	Game.Career->GetNewCareerManager()->Initialize(Game.GameInstance);
	Game.GameInstance->GetPlayerProfile()->SetServerValue(EPlayerStep::StageMenuLesson, MapTutorial::TapLeftFight);
	Game.OpenTown(0);
	Game.Menu->TileCenterRef->ButtonAllClicked();
	Game.Run(1.0f);
	EXPECT_TEXT(Game.GetNavigation()->GetCurrentMenuName(), TEXT("prefight"));
}

TEST(StageMenu, ATownWithoutItsMenuCanBeLeft)
{
	FStageMenuFixture Game;
	Game.GameInstance->GetControllerCareerWidgets()->CareerMenuStageClass = UUserWidget::StaticClass();
	Game.OpenTown(0);
	ASSERT_FALSE(Game.Menu);
	Game.GetHUD()->HandleBackButton();
	EXPECT_TEXT(Game.GetNavigation()->GetCurrentMenuName(), TEXT("careerMap"));
}

TEST(StageMenu, TheTrainerSpeaksOfALessonOnceInATown)
{
	FStageMenuFixture Game;
	const auto IsTipGiven = [&Game](int32 Stage)
	{
		Game.GetHUD()->GetPopupController()->CloseAllPopups();
		Game.GetNavigation()->OpenPanel(TEXT("mainHub"));
		Game.OpenTown(Stage);
		return Game.Menu->TutorialLayerRef->TextMsgRef->GetText().ToString()
			== GetText(TEXT("CAREER"), TEXT("COACH_TUT_INFO"));
	};
	EXPECT_FALSE(IsTipGiven(0));
	EXPECT_TRUE(IsTipGiven(4));
	EXPECT_FALSE(IsTipGiven(4));
	EXPECT_TRUE(IsTipGiven(5));
}

TEST(StageMenu, ThePlayerComesBackToWhereHeChoseTheFight)
{
	const struct
	{
		EFightResult Result;
		int32 Tier;
		const TCHAR* Menu;
	} Cases[] = {{EFightResult::EFR_Win, CNMFT_Left, TEXT("careerEvents")},
		{EFightResult::EFR_Lose, CNMFT_Center, TEXT("careerEvents")},
		{EFightResult::EFR_WinByKD, CNMFT_Center, TEXT("careerMap")},
		{EFightResult::EFR_None, CNMFT_Left, TEXT("mainHub")}};
	for (const auto& Case : Cases)
	{
		FCareerMapFixture Game;
		Game.Career->SetCurrentStage(0, 0);
		Game.Career->SetCurrentTierIndex(Case.Tier);
		Game.Career->SetLastFightResult(Case.Result);
		UPG2HUDNavigation* Navigation = NewObject<UPG2HUDNavigation>();
		Navigation->Setup(Game.GetHUD(), EInitializeHUD::LoadingMainMenu);
		EXPECT_TEXT(Navigation->GetCurrentMenuName(), Case.Menu);
	}
}

TEST(StageMenu, AnotherProfileMayNotHaveComeSoFar)
{
	for (const bool bTownOpen : {false, true})
	{
		FStageMenuFixture Game;
		Game.WinStage(0, 0);
		Game.OpenTown(1);
		if (!bTownOpen)
			Game.Career->GetNewCareerManager()->SetTierProgress(0, 0, MainTier, 0);
		Game.GameInstance->TellProfileReplaced();
		Game.Run(0.5f);
		EXPECT_EQ(Game.GetNavigation()->GetCurrentMenuName(), bTownOpen ? TEXT("careerEvents") : TEXT("careerMap"));
	}
}

TEST(StageMenu, WhoThinksAboutAnotherFightOnTheWayComesBackToHisTown)
{
	FStageMenuFixture Game;
	Game.OpenTown(0);
	const FString Town = Game.Menu->TextStageNameRef->GetText().ToString();
	// With advice for the town's fight on the screen.
	Game.GetNavigation()->OpenPanel(TEXT("prefightSuggestions"));
	Game.GetNavigation()->OpenPanel(TEXT("friends"));
	FCareerEventSettings Fight;
	Fight.EventType = ECareerEventType::CareerEventType_FriendsPVP;
	Fight.Opponents.AddDefaulted_GetRef().SetName(TEXT("Friend"));
	EventFights::Open(*Game.GameInstance, Fight);
	for (const TCHAR* Menu : {TEXT("friends"), TEXT("careerEvents")})
	{
		CastChecked<UPG2MenuPanel>(Game.GetNavigation()->GetCurrentPanel())->HandleBack();
		Game.Run(1.0f);
		EXPECT_TEXT(Game.GetNavigation()->GetCurrentMenuName(), Menu);
	}
	EXPECT_TRUE(FScreenNames::Find(Town).IsSet());
	EXPECT_EQ(Game.Career->GetCurrentStageIndex(), 0);
}
