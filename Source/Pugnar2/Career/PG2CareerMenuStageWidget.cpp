#include "Career/PG2CareerMenuStageWidget.h"

#include "Career/PG2CareerMenuStageOpponentTileWidget.h"
#include "Career/PG2CareerMenuStageStarWonWidget.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Career/PG2PanelCareer.h"
#include "EventScreens/PG2BoxingNightTutorial.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "MenuHUD/PG2HUD.h"
#include "UI/Widgets/HorizontalBox.h"
#include "UMG/Common/PG2BottomButtonsWidget.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2TextBlock.h"

UPG2ControllerCareer* UPG2CareerMenuStageWidget::GetController() const
{
	return GetPG2GameInstance()->GetControllerCareer();
}

UPG2NewCareer* UPG2CareerMenuStageWidget::GetCareer() const
{
	return GetController()->GetNewCareerManager();
}

void UPG2CareerMenuStageWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	for (const int32 Tile : {CNMFT_Left, CNMFT_Right, CNMFT_Center})
	{
		if (GetTile(Tile))
			GetTile(Tile)->Init(this, Tile);
	}
	if (BottomButtonsRef)
		BottomButtonsRef->OnButtonClicked.BindUObject(this, &UPG2CareerMenuStageWidget::OnBottomButton);
	if (TutorialLayerRef && TutorialLayerRef->ButtonAllRef)
		TutorialLayerRef->ButtonAllRef->OnClicked.AddUniqueDynamic(
			this, &UPG2CareerMenuStageWidget::ButtonTutorialClicked);
}

void UPG2CareerMenuStageWidget::SetUp(UPG2PanelCareer* InPanel)
{
	Panel = InPanel;
	Initialize();
	if (BottomButtonsRef)
	{
		BottomButtonsRef->SetElementVisible(BBEButton_Left, true);
		BottomButtonsRef->SetElementVisible(BBEButton_Right, true);
		BottomButtonsRef->SetElementVisible(BBEText_Center, false);
	}
	Refresh();
	ShowStarWon();
	RefreshStarRow();
	ShowTiles();
}

UPG2CareerMenuStageOpponentTileWidget* UPG2CareerMenuStageWidget::GetTile(int32 Tile) const
{
	UPG2CareerMenuStageOpponentTileWidget* const Tiles[] = {TileLeftRef, TileCenterRef, TileRightRef};
	return Tiles[Tile];
}

int32 UPG2CareerMenuStageWidget::GetStars(int32 Tile) const
{
	return GetCareer()->GetStageTierProgress(
		GetController()->GetCurrentChapterIndex(), GetController()->GetCurrentStageIndex(), Tile);
}

void UPG2CareerMenuStageWidget::Refresh()
{
	const int32 Chapter = GetController()->GetCurrentChapterIndex(), Stage = GetController()->GetCurrentStageIndex();
	const FCareerChapterSettings* ChapterInfo = GetController()->GetChapterInfo(Chapter);
	const FCareerStageSettings& StageInfo = GetController()->GetStageInfo(Chapter, Stage);
	NeededStars = StageInfo.Tiers[CNMFT_Center].TierWins;
	if (TextStageNameRef)
		TextStageNameRef->SetString((ChapterInfo ? ChapterInfo->Name + TEXT(" - ") : FString()) + StageInfo.StageTag);
	if (ImageBackgroundRef)
		ImageBackgroundRef->ShowAtlasItem(GetCareer()->GetStageTileItem(Chapter * 8 + Stage));
	for (const int32 Tile : {CNMFT_Left, CNMFT_Right, CNMFT_Center})
		RefreshTile(Tile);
	RefreshStarRow();
}

void UPG2CareerMenuStageWidget::RefreshTile(int32 Tile)
{
	UPG2CareerMenuStageOpponentTileWidget* Widget = GetTile(Tile);
	if (!Widget)
		return;
	const FCareerEventSettings& Tier = GetController()->GetStageData(
		GetController()->GetCurrentChapterIndex(), GetController()->GetCurrentStageIndex(), Tile);
	if (Tier.Minigames.IsEmpty())
		Widget->SetUpFight(Tier, GetStars(Tile), Tile != CNMFT_Center || GetOuterStars() >= NeededStars);
	else
		Widget->SetUpMinigame(Tier, GetStars(Tile));
}

void UPG2CareerMenuStageWidget::RefreshStarRow()
{
	if (!HorizontalBoxStarRef)
		return;
	HorizontalBoxStarRef->ClearChildren();
	const int32 Won = GetOuterStars() - (bStarFlying ? 1 : 0);
	for (int32 Index = 0; Index < NeededStars; ++Index)
	{
		UPG2Image* Star = NewObject<UPG2Image>(this);
		Star->bOverrideSize = false;
		Star->SetBrushSize({50.0f, 48.0f});
		Star->ShowAtlasItem(Index < Won ? TEXT("IT_career_star_gold") : TEXT("IT_career_star_empty"));
		HorizontalBoxStarRef->AddChild(Star);
	}
}

void UPG2CareerMenuStageWidget::ShowStarWon()
{
	// The tiles come first.
	constexpr float Delay = 1.0f;
	const int32 Chapter = GetController()->GetCurrentChapterIndex(), Stage = GetController()->GetCurrentStageIndex();
	const int32 Stars = GetOuterStars(), Tile = GetCareer()->GetPendingResultValue();
	bStarFlying = GetCareer()->IsPendingResult(Chapter, Stage) && Stars > 0 && Stars <= NeededStars;
	GetCareer()->SetPendingResult(false, Chapter, Stage, Tile);
	if (bStarFlying)
		GetHUD()->GetWorldTimerManager().SetTimer(
			StarTimer, FTimerDelegate::CreateWeakLambda(this, [this, Tile] { FlyStar(Tile); }), Delay);
}

void UPG2CareerMenuStageWidget::FlyStar(int32 Tile)
{
	constexpr float FlightTime = 1.2f;
	const UWidget* From = GetTile(Tile) ? GetTile(Tile)->ImageBoxerStarRef : nullptr;
	const UWidget* To = HorizontalBoxStarRef ? HorizontalBoxStarRef->GetChildAt(GetOuterStars() - 1) : nullptr;
	if (!From || !To || !StarWonWidgetRef)
		return OnStarArrived();
	const auto GetMiddle = [](const UWidget& Widget) {
		return Widget.GetCachedGeometry().GetAbsolutePositionAtCoordinates({0.5f, 0.5f});
	};
	StarWonWidgetRef->SetStarStartPosition(GetMiddle(*From));
	StarWonWidgetRef->SetStarEndPosition(GetMiddle(*To));
	StarWonWidgetRef->StartStarWonAnimation();
	PlaySound(TEXT("CUE_GUI_UPGRADE_STARS_PROGRESS"));
	GetHUD()->GetWorldTimerManager().SetTimer(StarTimer, this, &UPG2CareerMenuStageWidget::OnStarArrived, FlightTime);
}

void UPG2CareerMenuStageWidget::OnStarArrived()
{
	bStarFlying = false;
	RefreshStarRow();
	PlaySound(TEXT("CUE_GUI_UPGRADE_STARS_FINAL"));
}

void UPG2CareerMenuStageWidget::PlaySound(const TCHAR* Name) const
{
	if (const UPG2HUDAssets* Assets = UPG2HUDAssets::Get())
		GetHUD()->PlayUISound(UPG2HUDAssets::Get()->GetSound(Assets->FindSound(Name)));
}

void UPG2CareerMenuStageWidget::ShowTiles()
{
	constexpr float Apart = 0.2f;
	float Delay = 0.05f;
	for (const int32 Tile : {CNMFT_Left, CNMFT_Right, CNMFT_Center})
	{
		if (UPG2CareerMenuStageOpponentTileWidget* Widget = GetTile(Tile))
			GetHUD()->GetWorldTimerManager().SetTimer(
				ShowTimers[Tile], Widget, &UPG2CareerMenuStageOpponentTileWidget::PlayShowAnimation, Delay);
		Delay += Apart;
	}
}

void UPG2CareerMenuStageWidget::SelectTile(int32 Tile, bool bByNextButton)
{
	if (bFightStarting)
		return;
	constexpr float StartDelay = 0.4f;
	bFightStarting = true;
	for (const int32 Other : {CNMFT_Left, CNMFT_Center, CNMFT_Right})
	{
		if (Other != Tile && GetTile(Other))
			GetTile(Other)->PlayHideAnimation();
	}
	GetHUD()->GetWorldTimerManager().SetTimer(
		StartTimer, FTimerDelegate::CreateWeakLambda(this, [this, Tile] { Start(Tile); }), StartDelay);
}

void UPG2CareerMenuStageWidget::Start(int32 Tile)
{
	UPG2ControllerCareer* Controller = GetController();
	if (Tile == CNMFT_Next)
	{
		Controller->AdvanceToNextStage();
		bFightStarting = false;
		Refresh();
		return ShowTiles();
	}
	const int32 Chapter = Controller->GetCurrentChapterIndex(), Stage = Controller->GetCurrentStageIndex();
	if (Controller->GetStageData(Chapter, Stage, Tile).Minigames.IsEmpty())
		GetCareer()->OpenStage(Chapter, Stage, Tile);
	else
		GetHUD()->ShowPopupNotOpenYet();
	// Still here: there is no such screen yet.
	if (GetHUD()->GetNavigation()->GetCurrentPanel() != Panel.Get())
		return;
	bFightStarting = false;
	ShowTiles();
}

void UPG2CareerMenuStageWidget::OnBottomButton(EBottomButtonElement Element)
{
	if (Element == BBEButton_Left)
		ButtonBackClicked();
	else
		ButtonNextClicked();
}

void UPG2CareerMenuStageWidget::ButtonBackClicked()
{
	if (bFightStarting || !Panel)
		return;
	GetController()->SetCurrentTierIndex(INDEX_NONE);
	Panel->HandleBack();
}

void UPG2CareerMenuStageWidget::ButtonNextClicked()
{
	const auto IsOpen = [this](int32 Tile)
	{ return GetTile(Tile) && !GetTile(Tile)->IsLocked() && !GetTile(Tile)->IsWon(); };
	for (const int32 Tile : {CNMFT_Center, CNMFT_Left, CNMFT_Right})
	{
		if (IsOpen(Tile))
			return SelectTile(Tile, true);
	}
	if (GetController()->IsNextStageUnlocked())
		SelectTile(CNMFT_Next, true);
}

void UPG2CareerMenuStageWidget::ShowHint(const TCHAR* Key)
{
	if (!TutorialLayerRef)
		return;
	TutorialLayerRef->SetMessage(FText::FromStringTable(TEXT("CAREER"), Key));
	TutorialLayerRef->ShowTutorial();
	if (TutorialLayerRef->ButtonAllRef)
		TutorialLayerRef->ButtonAllRef->SetVisibility(ESlateVisibility::Visible);
}

void UPG2CareerMenuStageWidget::ButtonTutorialClicked()
{
	TutorialLayerRef->HideTutorialHighlights();
}
