#include "Career/PG2CareerMenuStageWidget.h"

#include "Career/PG2CareerMenuStageOpponentTileWidget.h"
#include "Career/PG2CareerMenuStageStarWonWidget.h"
#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Career/PG2PanelCareer.h"
#include "Career/PG2PanelMenuCarrierFight.h"
#include "EventScreens/PG2BoxingNightTutorial.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Game/PG2MenuManager.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "MenuHUD/PG2HUD.h"
#include "Offers/PG2ControllerOffers.h"
#include "UI/Widgets/AlignedSlot.h"
#include "UI/Widgets/HorizontalBox.h"
#include "UI/Widgets/ScaleBox.h"
#include "UMG/Common/ButtonEvents.h"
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
	if (TutorialLayerRef)
		OnClick(TutorialLayerRef->ButtonAllRef, &UPG2CareerMenuStageWidget::ButtonTutorialClicked);
}

void UPG2CareerMenuStageWidget::NativeDestruct()
{
	// Whoever leaves at the last moment doesn't box.
	if (GetHUD())
		GetHUD()->GetWorldTimerManager().ClearTimer(StartTimer);
	Super::NativeDestruct();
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
	// The star has the player's attention first.
	if (!bStarFlying)
		LetTrainerSpeak();
	GetPG2GameInstance()->GetControllerAnalytics()->LogEvent(TEXT("menu_enterCareerEvents"), {});
	if (UPG2ControllerOffers* Offers = GetPG2GameInstance()->GetControllerOffers())
		Offers->ShowTriggerOffer(
			GetCareer()->IsSecondTableActive() ? EOfferTrigger::CareerNightEvents : EOfferTrigger::CareerEvents);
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
	ShowBackground(GetCareer()->GetStageBackground(Chapter, Stage));
	for (const int32 Tile : {CNMFT_Left, CNMFT_Right, CNMFT_Center})
		RefreshTile(Tile);
	RefreshStarRow();
}

void UPG2CareerMenuStageWidget::ShowBackground(const FString& Item)
{
	if (ImageBackgroundRef)
		ImageBackgroundRef->ShowAtlasItem(Item);
	if (!ScaleBoxBackgroundRef || !ScaleBoxBackgroundRef->GetContentSlot())
		return;
	// On a narrow screen the name's last letter tells which side has to be seen.
	const auto Has = [&Item](const TCHAR* Side) { return Item.Contains(Side, ESearchCase::CaseSensitive); };
	static_cast<UAlignedSlot*>(ScaleBoxBackgroundRef->GetContentSlot())
		->SetHorizontalAlignment(Has(TEXT("L")) ? HAlign_Left
				: Has(TEXT("R"))				? HAlign_Right
												: HAlign_Center);
}

void UPG2CareerMenuStageWidget::RefreshTile(int32 Tile)
{
	UPG2CareerMenuStageOpponentTileWidget* Widget = GetTile(Tile);
	if (!Widget)
		return;
	const FCareerEventSettings& Tier = GetController()->GetStageData(
		GetController()->GetCurrentChapterIndex(), GetController()->GetCurrentStageIndex(), Tile);
	// Who was just beaten still stands there while his star flies.
	const int32 Stars = GetStars(Tile) - (bStarFlying && Tile == StarTile ? 1 : 0);
	if (Tier.Minigames.IsEmpty())
		Widget->SetUpFight(Tier, Stars, Tile != CNMFT_Center || GetOuterStars() >= NeededStars);
	else
		Widget->SetUpMinigame(Tier, Stars);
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
	const int32 Stars = GetOuterStars();
	StarTile = GetCareer()->GetPendingResultValue();
	bStarFlying = GetCareer()->IsPendingResult(Chapter, Stage) && Stars > 0 && Stars <= NeededStars;
	GetCareer()->SetPendingResult(false, Chapter, Stage, StarTile);
	if (!bStarFlying)
		return;
	RefreshTile(StarTile);
	GetHUD()->GetWorldTimerManager().SetTimer(StarTimer, this, &UPG2CareerMenuStageWidget::FlyStar, Delay);
}

void UPG2CareerMenuStageWidget::FlyStar()
{
	constexpr float FlightTime = 1.2f;
	const UWidget* From = GetTile(StarTile) ? GetTile(StarTile)->ImageBoxerStarRef : nullptr;
	const UWidget* To = HorizontalBoxStarRef ? HorizontalBoxStarRef->GetChildAt(GetOuterStars() - 1) : nullptr;
	if (!From || !To || !StarWonWidgetRef)
		return OnStarArrived();
	const auto GetMiddle = [](const UWidget& Widget) {
		return Widget.GetCachedGeometry().GetAbsolutePositionAtCoordinates({0.5f, 0.5f});
	};
	StarWonWidgetRef->SetStarStartPosition(GetMiddle(*From));
	StarWonWidgetRef->SetStarEndPosition(GetMiddle(*To));
	StarWonWidgetRef->StartStarWonAnimation();
	InterfaceSound::Play(TEXT("CUE_GUI_FlyingStars"));
	GetHUD()->GetWorldTimerManager().SetTimer(StarTimer, this, &UPG2CareerMenuStageWidget::OnStarArrived, FlightTime);
}

void UPG2CareerMenuStageWidget::OnStarArrived()
{
	bStarFlying = false;
	RefreshStarRow();
	PlaySound(TEXT("CUE_GUI_UPGRADE_STARS_FINAL"));
	constexpr float ShadowSeconds = 0.8f;
	if (!GetTile(StarTile))
		return;
	GetTile(StarTile)->ShowBoxerDefeated();
	GetHUD()->GetWorldTimerManager().SetTimer(StarTimer,
		FTimerDelegate::CreateWeakLambda(this,
			[this]
			{
				RefreshTile(StarTile);
				LetTrainerSpeak();
			}),
		ShadowSeconds);
}

void UPG2CareerMenuStageWidget::FinishStar()
{
	if (!GetHUD()->GetWorldTimerManager().IsTimerActive(StarTimer))
		return;
	GetHUD()->GetWorldTimerManager().ClearTimer(StarTimer);
	bStarFlying = false;
	RefreshStarRow();
	RefreshTile(StarTile);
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
	// With the last one
	GetHUD()->GetWorldTimerManager().SetTimer(SoundTimer,
		FTimerDelegate::CreateWeakLambda(this, [this] { PlaySound(TEXT("CUE_GUI_SubMenuReveal_type_A")); }),
		Delay - Apart);
}

void UPG2CareerMenuStageWidget::SelectTile(int32 Tile, bool bByNextButton)
{
	if (bFightStarting || (bLessonShown && Tile != LessonTile))
		return;
	FinishStar();
	if (Tile != CNMFT_Next && GetTile(Tile) && GetTile(Tile)->IsWon())
		return;
	if (bLessonShown)
		FinishLesson();
	if (IsMinigame(Tile))
	{
		GetController()->SetCurrentTierIndex(Tile);
		const auto* Fights = GetHUD()->GetNavigation()->FindPanel<UPG2PanelMenuCarrierFight>();
		if (Fights && !Fights->HasEnoughCondition(false))
			return;
	}
	Report(TEXT("career_stageTileSelect"), FString::FromInt(Tile + 1) + (bByNextButton ? TEXT("next") : TEXT("")));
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
		ShowTiles();
		return ShowLesson();
	}
	if (IsMinigame(Tile))
		StartMinigame(Tile);
	else
		GetCareer()->OpenStage(Controller->GetCurrentChapterIndex(), Controller->GetCurrentStageIndex(), Tile);
	// Still here: there is no such screen yet.
	if (GetHUD()->GetNavigation()->GetCurrentPanel() != Panel.Get())
		return;
	bFightStarting = false;
	ShowTiles();
}

bool UPG2CareerMenuStageWidget::IsMinigame(int32 Tile) const
{
	const UPG2ControllerCareer& Career = *GetController();
	return Tile != CNMFT_Next
		&& !Career.GetStageData(Career.GetCurrentChapterIndex(), Career.GetCurrentStageIndex(), Tile)
				.Minigames.IsEmpty();
}

void UPG2CareerMenuStageWidget::StartMinigame(int32 Tile)
{
	const UPG2ControllerCareer& Career = *GetController();
	const FCareerEventSettings& Tier =
		Career.GetStageData(Career.GetCurrentChapterIndex(), Career.GetCurrentStageIndex(), Tile);
	const int32 Round = FMath::Min(GetStars(Tile), Tier.Minigames.Num() - 1);
	const FFightMode& Mode = FFightMode::Of(Tier.Minigames[Round].EventType);
	if (!Mode.IsExercise())
		return;
	Report(TEXT("career_startFight"), FString::FromInt(Tile + 1),
		{{TEXT("fightType"), Mode.ExerciseName}, {TEXT("currentFight"), FString::FromInt(Round + 1)}});
	GetPG2GameInstance()->GetMenuManager()->OpenMinigame(Mode.Exercise, true);
}

void UPG2CareerMenuStageWidget::Report(
	const TCHAR* Event, const FString& Tile, const TMap<FString, FString>& More) const
{
	FPG2EventParameters Parameters;
	Parameters.Texts = More;
	Parameters.Texts.Add(TEXT("currentStage"), GetController()->GetCurrentStageId());
	Parameters.Texts.Add(TEXT("tileIndex"), Tile);
	GetPG2GameInstance()->GetControllerAnalytics()->LogEvent(Event, Parameters);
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
	if (bFightStarting || IsLessonShown() || !Panel)
		return;
	Report(TEXT("career_stageTileSelect"), TEXT("back"));
	GetController()->SetCurrentTierIndex(INDEX_NONE);
	GetHUD()->GetNavigation()->OpenPanel(TEXT("careerMap"));
}

void UPG2CareerMenuStageWidget::ButtonNextClicked()
{
	FinishStar();
	const auto IsOpen = [this](int32 Tile)
	{ return GetTile(Tile) && !GetTile(Tile)->IsLocked() && !GetTile(Tile)->IsWon(); };
	for (const int32 Tile : {CNMFT_Center, CNMFT_Left, CNMFT_Right})
	{
		if (IsOpen(Tile))
			return SelectTile(Tile, true);
	}
	if (GetController()->IsNextStageUnlocked())
		return SelectTile(CNMFT_Next, true);
	// Nothing follows on a continent's last town.
	ButtonBackClicked();
}

void UPG2CareerMenuStageWidget::ShowHint(const TCHAR* Key)
{
	if (!TutorialLayerRef || bLessonShown)
		return;
	TutorialLayerRef->SetMessage(FText::FromStringTable(TEXT("CAREER"), Key));
	TutorialLayerRef->ShowTutorial();
	if (TutorialLayerRef->ButtonAllRef)
		TutorialLayerRef->ButtonAllRef->SetVisibility(ESlateVisibility::Visible);
}

void UPG2CareerMenuStageWidget::ButtonTutorialClicked()
{
	if (bLessonShown)
	{
		FinishLesson();
		ShowLesson();
	}
	else
		TutorialLayerRef->HideTutorialHighlights();
}
