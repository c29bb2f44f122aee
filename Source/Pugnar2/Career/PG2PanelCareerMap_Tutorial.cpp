#include "Career/PG2PanelCareerMap.h"

#include "Career/MapTutorial.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Controls/PG2ControlTutorialArrow.h"
#include "Controls/PG2ControlTutorialText.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDTweenManager.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Menu/PG2BottomBarUserWidget.h"
#include "Menu/PG2TopBarWidget.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "Shared/PayingTap.h"
#include "Store/PG2ControllerShopInventory.h"

/** Beside the first continent, above the bottom bar. Parts of the screen. */
static const FVector2D SeaPlace(0.86f, 0.72f), SeaText(0.22f, 0.2f);

int32 UPG2PanelCareerMap::GetMenuTutorialStep() const
{
	// There is no server to keep steps without a connection, and nobody to teach.
	return GetGameInstance()->IsOfflineMode() ? static_cast<int32>(MapTutorial::Finished)
											  : GetPlayerProfile()->GetServerValue(EPlayerStep::MapLesson);
}

void UPG2PanelCareerMap::SetMenuTutorialStep(int32 Step)
{
	GetPlayerProfile()->SetServerValue(EPlayerStep::MapLesson, Step);
}

bool UPG2PanelCareerMap::HasBoxed() const
{
	const FFightRecord& Record = GetPlayerProfile()->GetCurrentFighter()->BasicInfo.Record;
	return Record.Wins + Record.Losses + Record.Draws > 0;
}

bool UPG2PanelCareerMap::IsFreeForLessons() const
{
	return IsFreeForNews() && !bBusy && !bArrivalWaits && !IsTravelling() && !bPremiumStageLesson && !IsSentToShop();
}

void UPG2PanelCareerMap::ShowMenuTutorialStep()
{
	// Who came by another way, as from the fighter's creator, needs nobody to lead him to his first fight.
	if (GetMenuTutorialStep() < MapTutorial::Finished && HasBoxed())
	{
		bMapHintDue = true;
		return FinishMenuTutorial();
	}
	if (GetMenuTutorialStep() == MapTutorial::NotStarted)
		SetMenuTutorialStep(MapTutorial::TapChapter);
	// Who comes back later finds his way alone.
	const bool bRunning = GetMenuTutorialStep() == MapTutorial::TapChapter;
	if (UPG2TopBarWidget* TopBar = GetNavigation()->TopBar)
		TopBar->SetDimRequest(bRunning, TEXT("menu_tutorial"));
	MiniHub->SetActive(!bRunning);
	GetHUD()->RemoveRootFromNavigation();
	if (!bRunning)
	{
		HideLesson();
		return GetHUD()->FreeNavigation(this);
	}
	GetHUD()->RestrictNavigation(this);
	if (bIntroActive)
	{
		PlaceMap();
		TutorialArrow->PointAt(Chapters[0].Button, ETutorialArrowSide::Right);
		GetHUD()->AddToNavigation(Chapters[0].Button);
		ShowTutorialText(TEXT("NEWCAREER_TUTORIAL_TAP_SOUTH"), false);
	}
	else
		ShowFirstCityStep();
}

void UPG2PanelCareerMap::ShowTutorialText(const TCHAR* Key, bool bTapHint)
{
	// Out at sea, and above the bottom bar if there is one.
	const FVector2D Place(bIntroActive ? 0.7f : SeaPlace.X, bPremiumStageLesson ? SeaPlace.Y : 0.88f);
	constexpr int32 LongWord = 50;
	FString Text = GetText(TEXT("CAREER"), Key);
	// Some languages write without blanks, but the lines have to break somewhere.
	if (Text.Len() >= LongWord && !Text.Contains(TEXT(" ")))
		Text.InsertAt((Text.Len() - 1) / 2, TEXT(" "));
	TutorialText->ShowAt(Text, Place, FVector2D(bIntroActive ? 0.4f : SeaText.X, SeaText.Y));
	TutorialText->SetTapHintVisible(bTapHint);
}

void UPG2PanelCareerMap::WaitForTapOnText()
{
	// As everywhere, he may tap wherever he likes, but not with the second half of the tap that has led here.
	FPayingTap::NoteView();
	IntroTextFrame->SetActive(true);
	GetHUD()->RemoveRootFromNavigation();
	GetHUD()->AddToNavigation(IntroTextFrame);
	GetHUD()->AddToNavigation(TutorialText);
}

void UPG2PanelCareerMap::ShowBeforeFirstStageStep()
{
	SetMenuTutorialStep(MapTutorial::BeforeFirstStage);
	WaitForTapOnText();
	ShowTutorialText(TEXT("NEWCAREER_TUTORIAL_BEFORE_FAMOUS"), true);
}

void UPG2PanelCareerMap::ShowFirstCityStep()
{
	SetMenuTutorialStep(MapTutorial::TapFirstStage);
	IntroTextFrame->SetActive(false);
	GetGameInstance()->GetControllerAnalytics()->LogDesignEvent(TEXT("[Tutorial menu] Continent Map"));
	ShowTutorialText(TEXT("NEWCAREER_TUTORIAL_FIRST_CITY"), false);
	const FCareerMapStageIcon* First = FindIcon(0, 0);
	if (!First)
		return;
	PlaceMap();
	TutorialArrow->PointAt(First->Button, ETutorialArrowSide::Right);
	GetHUD()->RemoveRootFromNavigation();
	GetHUD()->AddToNavigation(First->Button);
}

void UPG2PanelCareerMap::FinishMenuTutorial()
{
	GetPlayerProfile()->SetTutorialCompletionTime(GetPlayerProfile()->GetTotalPlayTime());
	SetMenuTutorialStep(MapTutorial::Finished);
	ControllerCareer->OnCareerReport.Broadcast({.Name = TEXT("af_tutorial_completion"), .bAttribution = true});
	HideLesson();
	ShowMenuTutorialStep();
}

void UPG2PanelCareerMap::ShowMapHint()
{
	constexpr float Seconds = 10.0f;
	const UPG2ControllerShopInventory* Shop = GetGameInstance()->GetControllerShopInventory();
	// Rewards, gifts and the way to the shop come first.
	if (!bMapHintDue || bIntroActive || !IsFreeForLessons() || (Shop && Shop->IsWayToShopTaught()))
		return;
	bMapHintDue = false;
	MapHint = UPG2ControlTutorialText::ShowCareerMapHint(this);
	MapHint->ShowAt(FString(MapHint->GetText()), SeaPlace, SeaText);
	MapHint->SetTapHintVisible(false);
	GetHUD()->TweenManager->AddTween(
		MapHint, TEXT("MapHint"), &MapHint->Alpha, 1.0f, 0.0f, {.Duration = 1.0f, .Delay = Seconds});
	MapHint->Alpha = 1.0f;
}

void UPG2PanelCareerMap::OnTutorialTextTapped()
{
	if (!bPremiumStageLesson)
		return ShowFirstCityStep();
	if (const FCareerMapStageIcon* Icon = FindIcon(CurrentChapter, GetCareer()->GetFirstSideEventIndex(CurrentChapter)))
		OnStageReleased(Icon->Button);
}

void UPG2PanelCareerMap::ShowPremiumStageLesson()
{
	// What a fight has brought comes first, and may lead to other menus.
	if (!bPremiumStageIsNew || bIntroActive || !IsFreeForLessons() || GetCareer()->IsSecondTableActive())
		return;
	const int32 Stage = GetCareer()->GetFirstSideEventIndex(CurrentChapter);
	const FCareerMapStageIcon* Icon = FindIcon(CurrentChapter, Stage);
	if (!Icon || !ControllerCareer->IsStageUnlocked(CurrentChapter, Stage)
		|| GetPlayerProfile()->IsSideEventIntroduced(CurrentChapter)
		|| GetPlayerProfile()->IsSideEventUnlocked(GetCareer()->GetPremiumStagePlace(CurrentChapter)))
		return;
	bPremiumStageIsNew = false;
	// Who knows what such a ring is only has to hear who waits there.
	if (GetPlayerProfile()->GetServerValue(EPlayerStep::PremiumStageLesson) != 0)
		return OpenPremiumStage(CurrentChapter, Stage);
	bPremiumStageLesson = true;
	PlaceMap();
	TutorialArrow->PointAt(Icon->Button, ETutorialArrowSide::Right);
	ShowTutorialText(TEXT("NEWCAREER_TUTORIAL_SECRET_LEVEL"), true);
	WaitForTapOnText();
	GetHUD()->AddToNavigation(Icon->Button);
	GetHUD()->RestrictNavigation(this);
	SetBarsDimmed(true);
}

void UPG2PanelCareerMap::SetBarsDimmed(bool bDimmed) const
{
	if (UPG2TopBarWidget* TopBar = GetNavigation()->TopBar)
		TopBar->SetDimRequest(bDimmed, TEXT("secret_stage"));
	if (UPG2BottomBarUserWidget* Bar = GetBottomBar())
	{
		Bar->SetRenderOpacity(bDimmed ? 0.4f : 1.0f);
		Bar->SetVisibility(bDimmed ? ESlateVisibility::HitTestInvisible : ESlateVisibility::SelfHitTestInvisible);
	}
}

void UPG2PanelCareerMap::HideLesson()
{
	IntroTextFrame->SetActive(false);
	TutorialArrow->SetActive(false);
	TutorialText->SetActive(false);
}

void UPG2PanelCareerMap::EndPremiumStageLesson()
{
	if (!std::exchange(bPremiumStageLesson, false))
		return;
	HideLesson();
	GetHUD()->FreeNavigation(this);
	SetBarsDimmed(false);
}

void UPG2PanelCareerMap::FinishPremiumStageLesson()
{
	EndPremiumStageLesson();
	GetPlayerProfile()->SetSideEventIntroduced(CurrentChapter, true);
	if (GetPlayerProfile()->GetServerValue(EPlayerStep::PremiumStageLesson) == 0)
		GetPlayerProfile()->SetServerValue(EPlayerStep::PremiumStageLesson, 1);
	GetPlayerProfile()->Save();
}
