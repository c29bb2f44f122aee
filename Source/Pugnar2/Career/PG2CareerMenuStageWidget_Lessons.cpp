#include "Career/PG2CareerMenuStageWidget.h"

#include "Career/MapTutorial.h"
#include "Career/PG2CareerMenuStageOpponentTileWidget.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Career/PG2PanelCareer.h"
#include "EventScreens/PG2BoxingNightTutorial.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Menu/PG2TopBarWidget.h"
#include "MenuHUD/PG2HUD.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace MapTutorial;

namespace
{
struct FStageLesson
{
	const TCHAR* Texts[2];
	/** Of the first chapter. Without one, any that is new. */
	int32 Stage;
	/** What has to be tapped. Without one, anything. */
	int32 Tile = INDEX_NONE;
	const TCHAR* Table = TEXT("CAREER");
};
/** By step. */
constexpr FStageLesson Lessons[GameModes] = {
	{{TEXT("NEWCAREER_TUTORIAL_STAGE1"), TEXT("NEWCAREER_TUTORIAL_STAGE2")}, 0},
	{{TEXT("NEWCAREER_TUTORIAL_STAGE3")}, 0},
	{{TEXT("NEWCAREER_TUTORIAL_STAGE4")}, 0, CNMFT_Left},
	{{TEXT("NEWCAREER_TUTORIAL_STAGE_LEGENDARY")}, 0, CNMFT_Center},
	{{TEXT("NEWCAREER_TUTORIAL_STAGE_NEXT")}, 1},
	{{TEXT("TUTORIAL_TEXT_CAREER")}, INDEX_NONE, INDEX_NONE, TEXT("ONLINE FIGHTS")},
};
}

int32 UPG2CareerMenuStageWidget::GetLessonStep() const
{
	// As on the map, there is nobody to teach without a connection.
	const UPG2GameInstance& Game = *GetPG2GameInstance();
	return Game.IsOfflineMode() ? static_cast<int32>(StageStepsDone)
								: Game.GetPlayerProfile()->GetServerValue(EPlayerStep::StageMenuLesson);
}

bool UPG2CareerMenuStageWidget::IsLessonDue(int32 Step) const
{
	if (!TutorialLayerRef || Step < 0 || Step >= GameModes || !GetCareer()->IsNewCampaignTutorialEnabled()
		|| GetCareer()->IsSecondTableActive() || GetController()->GetCurrentChapterIndex() != 0
		|| (Lessons[Step].Stage != INDEX_NONE && GetController()->GetCurrentStageIndex() != Lessons[Step].Stage)
		|| (Step == OnlineFights && !GetPG2GameInstance()->GetControllerOnlineFight()->IsAvailable()))
		return false;
	if (Step == TapMainFight)
		return GetOuterStars() >= NeededStars;
	return Lessons[Step].Stage != INDEX_NONE || GetOuterStars() == 0;
}

bool UPG2CareerMenuStageWidget::IsLessonPast(int32 Step) const
{
	const int32 Stage = Step >= 0 && Step < GameModes ? Lessons[Step].Stage : INDEX_NONE;
	const FCareerEventSettings* MainFight = GetCareer()->FindTier(0, Stage, CNMFT_Center);
	if (!MainFight || GetCareer()->IsSecondTableActive())
		return false;
	// Nobody may be waiting where the trainer points.
	const int32 Tile = Lessons[Step].Tile;
	if (Tile != INDEX_NONE && GetCareer()->GetTierFightCount(0, Stage, Tile) == 0)
		return true;
	if (Step == TapMainFight)
		return GetCareer()->IsStageWon(0, Stage);
	// How a town works is still news after the first win there.
	const int32 StarsTooMany = Step < TapLeftFight ? MainFight->TierWins : 1;
	return GetCareer()->GetStageProgress(0, Stage) >= StarsTooMany;
}

void UPG2CareerMenuStageWidget::SkipPastLessons() const
{
	UPG2PlayerProfile& Profile = *GetPG2GameInstance()->GetPlayerProfile();
	while (IsLessonPast(GetLessonStep()))
		Profile.SetServerValue(EPlayerStep::StageMenuLesson, GetLessonStep() + 1);
}

void UPG2CareerMenuStageWidget::ShowLesson()
{
	SkipPastLessons();
	const int32 Step = GetLessonStep();
	if (!IsLessonDue(Step))
		return;
	const FStageLesson& Lesson = Lessons[Step];
	FString Message = GetText(Lesson.Table, Lesson.Texts[0]);
	if (Lesson.Texts[1])
		Message += TEXT(" ") + GetText(Lesson.Table, Lesson.Texts[1]);
	LessonTile = Lesson.Tile;
	bLessonShown = true;
	UPG2CareerMenuStageOpponentTileWidget* Tile = LessonTile != INDEX_NONE ? GetTile(LessonTile) : nullptr;
	TutorialLayerRef->ShowOverScreen(*this, Message, Tile ? TArray<UPG2UserWidget*>{Tile} : TArray<UPG2UserWidget*>());
	if (TutorialLayerRef->ButtonAllRef)
		TutorialLayerRef->ButtonAllRef->SetVisibility(Tile ? ESlateVisibility::Collapsed : ESlateVisibility::Visible);
	// The tiles come first.
	constexpr float FingerDelay = 1.0f;
	if (Tile)
		TutorialLayerRef->SetFingerToButton(Tile->ButtonAllRef, ETutorialFingerDirection::UpLeft, FingerDelay);
	DimTopBar(true);
}

void UPG2CareerMenuStageWidget::HideLesson()
{
	if (!bLessonShown)
		return;
	bLessonShown = false;
	LessonTile = INDEX_NONE;
	TutorialLayerRef->HideTutorialHighlights();
	DimTopBar(false);
}

void UPG2CareerMenuStageWidget::LetTrainerSpeak()
{
	// The player may have gone on.
	if (bFightStarting || !Panel || GetHUD()->GetNavigation()->GetCurrentPanel() != Panel.Get())
		return;
	ShowLesson();
	GiveTip();
}

void UPG2CareerMenuStageWidget::GiveTip()
{
	// What the first towns teach is enough for a beginner.
	constexpr int32 FirstStage = 2, LastStage = 6;
	const int32 Stage = GetController()->GetCurrentStageIndex();
	if (bLessonShown || GetHUD()->CheckPopupVisible() || !GetCareer()->IsNewCampaignTutorialEnabled()
		|| GetCareer()->IsSecondTableActive() || GetController()->GetCurrentChapterIndex() != 0
		|| !FMath::IsWithinInclusive(Stage, FirstStage, LastStage)
		|| GetController()->GetStageInfo(0, Stage).IsSideEvent() || GetCareer()->GetNextTier(0, Stage) == INDEX_NONE)
		return;
	UPG2PlayerProfile& Profile = *GetPG2GameInstance()->GetPlayerProfile();
	FKeyedRecord& Records = Profile.GetFightStatsData();
	const TCHAR* const GivenKey = TEXT("LAD");
	const int32 Mask = 1 << Stage, Given = Records.GetInt(GivenKey);
	if ((Given & Mask) != 0 || !GetCareer()->IsTutorialRequired(0, Stage))
		return;
	Records.SetInt(GivenKey, Given | Mask);
	Profile.Save();
	ShowHint(TEXT("COACH_TUT_INFO"));
}

void UPG2CareerMenuStageWidget::DimTopBar(bool bDim) const
{
	// The last menu closes after its HUD.
	const APG2HUD* HUD = GetHUD();
	if (UPG2TopBarWidget* TopBar = HUD ? HUD->GetNavigation()->TopBar : nullptr)
		TopBar->SetDimRequest(bDim, TEXT("Career_Menu_UMG_Tutorial"));
}

void UPG2CareerMenuStageWidget::FinishLesson()
{
	GetPG2GameInstance()->GetPlayerProfile()->SetServerValue(EPlayerStep::StageMenuLesson, GetLessonStep() + 1);
	HideLesson();
	if (GetLessonStep() == GameModes)
		GetCareer()->NavigateTo(ENewCareerNavigationTarget::NavigationTarget_NewCareerMenu);
}
