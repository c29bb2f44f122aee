#include "Career/PG2PanelCareer.h"

#include "Career/PG2CareerMenuStageWidget.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2ControllerCareerWidgets.h"
#include "Controllers/PG2ControllerWidgets.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/TWHUDImage.h"
#include "MenuHUD/PG2HUD.h"

void UPG2PanelCareer::Build()
{
	Background = UTWHUDImage::Create(this, NAME_None);
	ShowBackdrop(Background, TEXT("MenuBackground"));
}

void UPG2PanelCareer::OnShow()
{
	GetHUD()->ChangeTopBarState(true);
	RemoveWidget();
	if (!FindTown())
		return GetNavigation()->OpenPanel(TEXT("careerMap"));
	StageWidget = GetGameInstance()->GetControllerWidgets()->CreateWidget<UPG2CareerMenuStageWidget>(
		GetGameInstance()->GetControllerCareerWidgets()->CareerMenuStageClass, EWA_MainMenu);
	if (StageWidget)
		StageWidget->SetUp(this);
}

bool UPG2PanelCareer::FindTown()
{
	UPG2ControllerCareer& Career = *GetGameInstance()->GetControllerCareer();
	// On his way the player may have thought about a fight elsewhere, such as a friend's, and comes back without it.
	if (Career.GetCurrentStageIndex() < 0 && Career.IsStageUnlocked(Chapter, Stage))
		Career.SetCurrentStage(Chapter, Stage);
	Chapter = Career.GetCurrentChapterIndex();
	Stage = Career.GetCurrentStageIndex();
	return Stage >= 0;
}

void UPG2PanelCareer::OnHide()
{
	RemoveWidget();
}

void UPG2PanelCareer::OnProfileReplaced()
{
	// The player may not have come as far as this town.
	if (GetGameInstance()->GetControllerCareer()->GetCurrentStageIndex() < 0)
		return GetNavigation()->OpenPanel(TEXT("careerMap"));
	if (StageWidget)
		StageWidget->Refresh();
}

void UPG2PanelCareer::RemoveWidget()
{
	if (StageWidget)
	{
		StageWidget->HideLesson();
		GetGameInstance()->GetControllerWidgets()->ReleaseWidget(StageWidget);
	}
	StageWidget = nullptr;
}

void UPG2PanelCareer::HandleBack()
{
	if (StageWidget)
		return StageWidget->ButtonBackClicked();
	// Whatever the content has put in its place, there is a way back.
	GetNavigation()->OpenPanel(TEXT("careerMap"));
}
