#include "Gym/PG2PanelTrainingMinigameHUD.h"

#include "Controls/PG2ControlFillBar.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlShadowText.h"
#include "FightHUD/PG2ControlIngameButtonFillUp.h"
#include "FightHUD/PG2PanelTutorial.h"
#include "Game/PG2HUDNavigation.h"
#include "Gym/PG2PanelTrainingMinigameChallengeStarsHUD.h"
#include "Gym/PG2PanelTrainingMinigameHeavyBagHUD.h"
#include "Gym/PG2PanelTrainingMinigameJumpingRopeHUD.h"
#include "Gym/PG2PanelTrainingMinigameSpeedBagHUD.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "MenuHUD/PG2HUD.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Training/PG2MinigameTraining.h"
#include "Training/PG2TrainingMinigameChallenge.h"

namespace
{
FString GetText(const TCHAR* Key)
{
	return ::GetText(TEXT("TRAINING"), Key);
}
}

UPG2PanelTrainingMinigameHUD* UPG2PanelTrainingMinigameHUD::MakeFor(EInitializeHUD Level, UTWHUDObject* Parent)
{
	switch (Level)
	{
	case EInitializeHUD::TrainingMinigameHeavyBag:
		return Make<UPG2PanelTrainingMinigameHeavyBagHUD>(Parent);
	case EInitializeHUD::TrainingMinigameJumpingRope:
		return Make<UPG2PanelTrainingMinigameJumpingRopeHUD>(Parent);
	case EInitializeHUD::TrainingMinigameSpeedBag:
		return Make<UPG2PanelTrainingMinigameSpeedBagHUD>(Parent);
	default:
		return nullptr;
	}
}

void UPG2PanelTrainingMinigameHUD::Build()
{
	GetAssets()->AppendLayoutPanelTrainingMinigameHUD(LayoutsArray);
	// The pause can be reached before the start as well.
	MakeStartButton();
	MakeScore();
	MakeStatistic();
	MakeButtons();
	// Behind the pause, which is what the back key leads to.
	GetHUD()->AddTapAnywhere(StartButton);
	ChallengeHUD = Make<UPG2PanelTrainingMinigameChallengeStarsHUD>(this);
	MessageText = UPG2ControlShadowText::Create(this, NAME_None, FString(), GetAssets()->FontHandle100, TBA_Centered);
	MessageText->SetSize(Size * FVector2D(0.7f, 0.12f));
	MessageText->AlignToParent({0.5f, GetMessageHeight()}, {0.5f, 0.5f});
	MinigameTutorialHUD = Make<UPG2PanelTutorial>(this);
	// What shall be hit stays bright.
	MinigameTutorialHUD->DimBehind(this);
}

int32 UPG2PanelTrainingMinigameHUD::GetPicture(const TCHAR* PictureName) const
{
	return GetAssets()->GetImageId(PictureName);
}

void UPG2PanelTrainingMinigameHUD::MakeTile(const TCHAR* Area)
{
	UTWHUDObject* Tile = UTWHUDObject::Create(this, Area);
	Tile->ScaleWidthByHUDFactor();
	UPG2MenuPanel::MakeTileFace(Tile);
}

void UPG2PanelTrainingMinigameHUD::MakeScore()
{
	const int32 Font = GetAssets()->FontHandle72;
	MakeTile(TEXT("score_frame_tile_score"));
	UTWHUDImage* Icon = UTWHUDImage::Create(this, GetIconArea());
	const FVector2D Middle = Icon->GetPosition() + Icon->GetSize() * 0.5f;
	Icon->SetImageIndex(UTWHUDAssets::FindLayout(LayoutsArray, GetIconArea()).ImageId, false, true);
	Icon->SetPosition(Middle - Icon->GetSize() * 0.5f);
	UTWHUDTextBox::Create(this, TEXT("area_text_score"), GetText(TEXT("SCORE")),
		{.Font = GetAssets()->FontHandle52, .Alignment = TBA_Left | TBA_Middle, .Color = PaletteGrey70});
	ScoreText = UTWHUDTextBox::Create(this, TEXT("area_text_score_number"), TEXT("0"),
		{.Font = Font, .Alignment = TBA_Right | TBA_Middle, .Color = PaletteWhite});
	MultiplierText = UPG2ControlShadowText::Create(
		this, TEXT("icon_score_boost_2_1"), FString(), GetAssets()->FontHandle100, TBA_Centered, PaletteGold);
	MakeTimeFrame();
	TimeText = UPG2ControlShadowText::Create(
		this, TEXT("area_text_time"), FString(), GetAssets()->FontHandle100, TBA_Centered);
}

void UPG2PanelTrainingMinigameHUD::MakeTimeFrame()
{
	const UTWHUDImage* Left = UTWHUDImage::Create(this, TEXT("score_frame_middle_1"));
	const UTWHUDImage* Right = UTWHUDImage::Create(this, TEXT("score_frame_middle_2"));
	const float LeftEnd = Left->GetPosition().X + Left->GetSize().X,
				RightEnd = Right->GetPosition().X + Right->GetSize().X;
	const auto Join = [this](const TCHAR* Area, float From, float To)
	{
		UTWHUDImage* Line = UTWHUDImage::Create(this, Area);
		Line->SetPositionX(From);
		Line->SetSize({To - From, Line->GetSize().Y});
	};
	// The multiplier stands between the score and the frame.
	const float Wing = Left->GetPosition().X - MultiplierText->GetPosition().X - MultiplierText->GetSize().X;
	Join(TEXT("score_frame_straight_1"), Left->GetPosition().X - Wing, Left->GetPosition().X);
	Join(TEXT("score_frame_straight_2"), LeftEnd, Right->GetPosition().X);
	Join(TEXT("score_frame_straight_3"), RightEnd, RightEnd + Wing);
}

void UPG2PanelTrainingMinigameHUD::MakeStatistic()
{
	MakeTile(TEXT("score_frame_tile_statistics"));
	StatisticBar = UPG2ControlFillBar::Create(this, TEXT("area_statistic_bar"));
	StatisticBar->ScaleWidthByHUDFactor();
	StatisticText =
		UPG2ControlShadowText::Create(this, TEXT("area_text_statistic_name"), FString(), GetAssets()->FontHandle52);
	CareerScore = UTWHUDObject::Create(this);
	CareerScore->SetSize(Size);
	CareerScoreText = UTWHUDTextBox::Create(CareerScore, TEXT("area_text_score_number_progress"), FString(),
		{.Font = GetAssets()->FontHandle72, .Alignment = TBA_Right | TBA_Middle});
	UTWHUDImage::Create(CareerScore, TEXT("star_gold_small_empty_4"));
	CareerStar = UTWHUDImage::Create(CareerScore, TEXT("star_gold_small_full_4"));
	// They end where their tiles do, also on wide screens.
	for (UTWHUDTextBox* Text : {ScoreText, StatisticText, CareerScoreText})
		Text->ScaleWidthByHUDFactor();
}

void UPG2PanelTrainingMinigameHUD::ShowStatistic()
{
	const UPG2TrainingMinigameChallenge* Exercise = Minigame->GetChallenge();
	CareerScore->SetActive(Exercise != nullptr);
	StatisticBar->SetActive(!Exercise);
	StatisticText->SetActive(!Exercise);
	// The career's exercises train nothing. They want so many points.
	if (Exercise)
	{
		CareerScoreText->SetText(FString::Printf(TEXT("%d / %d"), Minigame->GetScore(), Exercise->GetTarget()));
		CareerStar->bVisible = Minigame->GetScore() >= Exercise->GetTarget();
		return;
	}
	constexpr const TCHAR* Names[] = {TEXT("TRAINING STRENGTH"), TEXT("TRAINING STAMINA"), TEXT("TRAINING SPEED")};
	StatisticText->SetText(FString::Printf(
		TEXT("%s %d"), *GetText(Names[static_cast<int32>(Minigame->GetTrainedStatistic())]), Minigame->GetStatValue()));
	StatisticBar->SetFillValue(0, Minigame->GetStatProgress());
}

void UPG2PanelTrainingMinigameHUD::MakeButtons()
{
	UTWHUDButton* Pause = UTWHUDButton::Create(this, TEXT("Pause_Tap_area"));
	Pause->Name = TEXT("BtnPause");
	PauseMark = UTWHUDImage::Create(Pause, TEXT("icon_pause"));
	Pause->OnReleased.AddWeakLambda(this,
		[this](UTWHUDButton*)
		{
			// Once the time is over, nobody can give away what he has earned.
			if (!GetMinigame() || !GetMinigame()->IsMinigameEnded())
				GetHUD()->GetNavigation()->OpenPanel(TEXT("pause"));
		});
	GetHUD()->AddBackButtonWidget(Pause);

	MakeFocusPulse();
	FocusButton = UPG2ControlIngameButtonFillUp::Create(
		this, TEXT("btn_boost_ring"), TEXT("btn_boost_placeholder"), UPG2ControlIngameButtonFillUp::FocusColor);
	FocusButton->Name = TEXT("BtnFocus");
	FocusButton->OnReleased.AddWeakLambda(this,
		[this](UTWHUDButton*)
		{
			if (GetMinigame())
				GetMinigame()->UseFocus();
		});
}

void UPG2PanelTrainingMinigameHUD::MakeFocusPulse()
{
	const FTWHUDTweenRun Run = {
		.Duration = 0.6f, .Method = InterpolationMethod_Smoothstep, .LoopMode = TweenLoopMode_Repeat};
	FocusPulse = UTWHUDImage::Create(this, TEXT("btn_boost_ring"));
	FocusPulse->bUseRenderTransform = true;
	FocusPulse->SetColor(UPG2ControlIngameButtonFillUp::FocusColor);
	Owner->TweenManager->AddTween(
		FocusPulse, TEXT("FocusPulse"), &FocusPulse->Scale, FVector2D(1.0f, 1.0f), FVector2D(2.0f, 2.0f), Run);
	Owner->TweenManager->AddTween(FocusPulse, TEXT("FocusPulse"), &FocusPulse->Alpha, 1.0f, 0.0f, Run);
}

void UPG2PanelTrainingMinigameHUD::MakeStartButton()
{
	StartButton = UTWHUDButton::Create(this);
	StartButton->Name = TEXT("BtnStart");
	StartButton->bAnimateOnTouch = false;
	StartButton->SetSize(Size);
	UTWHUDTextBox* Text = UPG2ControlShadowText::Create(
		StartButton, NAME_None, GetText(TEXT("TAP TO START")), GetAssets()->FontHandle100, TBA_Centered, PaletteGold);
	Text->SetSize(Size * FVector2D(0.8f, 0.15f));
	Text->AlignToParent({0.5f, 0.55f}, {0.5f, 0.5f});
	Owner->TweenManager->AddTween(
		Text, TEXT("Breathe"), &Text->Alpha, 1.0f, 0.3f, {.Duration = 0.7f, .LoopMode = TweenLoopMode_Bounce});
	StartButton->OnReleased.AddWeakLambda(this,
		[this](UTWHUDButton*)
		{
			if (GetMinigame())
				GetMinigame()->StartMinigame();
		});
}

bool UPG2PanelTrainingMinigameHUD::IsTaught() const
{
	return MinigameTutorialHUD->bActive;
}

// --- What the minigame says

void UPG2PanelTrainingMinigameHUD::Connect()
{
	Minigame = APG2MinigameTraining::Find(Owner);
	if (!Minigame.IsValid())
		return;
	Minigame->OnActionGraded.AddUObject(this, &UPG2PanelTrainingMinigameHUD::ShowGrade);
	Minigame->OnFailed.AddUObject(this, &UPG2PanelTrainingMinigameHUD::ShowFailure);
	Minigame->OnTimeChanged.AddWeakLambda(this,
		[this](float Seconds) {
			ShowMessage(
				FString::Printf(TEXT("+%d %s"), FMath::RoundToInt(Seconds), *GetText(TEXT("SECONDS"))), PaletteLime);
		});
	Minigame->OnExperienceGained.AddWeakLambda(this,
		[this](int32, bool bLevelEarned)
		{
			if (bLevelEarned)
				ShowMessage(GetText(TEXT("LEVEL_UP")), PaletteGold);
		});
	Minigame->OnSlomoEndsSoon.AddWeakLambda(this,
		[this]
		{
			Owner->TweenManager->AddOrReplaceTween(
				FocusButton, TEXT("EndsSoon"), &FocusButton->Alpha, 0.3f, 1.0f, {.Duration = 0.4f});
		});
	Minigame->OnTimeOverEvent.AddWeakLambda(this, [this] { ShowMessage(GetText(TEXT("TIME_OVER")), PaletteWhite); });
	OnMinigameFound();
}

void UPG2PanelTrainingMinigameHUD::Tick(float DeltaSeconds)
{
	PauseMark->bVisible = !GetHUD()->GetNavigation()->IsPauseMenuOpen();
	if (!Minigame.IsValid())
		Connect();
	if (!Minigame.IsValid())
		return;
	if (MinigameTutorialHUD->bActive != MinigameTutorialHUD->IsUseful())
		MinigameTutorialHUD->SetActive(!MinigameTutorialHUD->bActive);
	StartButton->SetActive(!Minigame->IsMinigameStarted() && !Minigame->IsHeld());
	FocusButton->SetState(Minigame->GetFocus() >= 1.0f || Minigame->IsSlomoActive(), Minigame->GetFocus());
	FocusPulse->SetActive(Minigame->GetFocus() >= 1.0f && !Minigame->IsSlomoActive());
	ChallengeHUD->Show(*Minigame);
	ScoreText->SetText(FString::FromInt(Minigame->GetScore()));
	const int32 Multiplier = Minigame->GetMultiplier();
	MultiplierText->SetText(Multiplier > 1 ? FString::Printf(TEXT("x%d"), Multiplier) : FString());

	constexpr float LastSeconds = 5.0f;
	const float Left = FMath::Max(Minigame->GetRemainingTime(), 0.0f);
	TimeText->SetText(FString::FromInt(FMath::CeilToInt(Left)));
	TimeText->SetTextColor(Left <= LastSeconds ? PaletteRed : PaletteWhite);
	ShowStatistic();
}

void UPG2PanelTrainingMinigameHUD::ShowMessage(const FString& Text, const FLinearColor& Color)
{
	MessageText->SetText(Text);
	MessageText->SetTextColor(Color);
	Owner->TweenManager->AddOrReplaceTween(
		MessageText, TEXT("Message"), &MessageText->Alpha, 1.0f, 0.0f, {.Duration = 0.5f, .Delay = 0.5f});
	MessageText->Alpha = 1.0f;
}

void UPG2PanelTrainingMinigameHUD::ShowGrade(EMinigameInput Grade)
{
	if (Grade == EMinigameInput::EMI_Perfect)
		ShowMessage(GetText(TEXT("GRADE_PERFECT")), PaletteGold);
	else if (Grade == EMinigameInput::EMI_Great)
		ShowMessage(GetText(TEXT("GRADE_GREAT")), PaletteWhite);
	else if (Grade == EMinigameInput::EMI_Almost)
		ShowMessage(GetText(TEXT("GRADE_ALMOST")), PaletteGrey70);
}

void UPG2PanelTrainingMinigameHUD::ShowFailure(EFailReason Reason)
{
	constexpr const TCHAR* Keys[] = {
		TEXT("FAIL_WRONG"), TEXT("FAIL_SIDE"), TEXT("FAIL_WRONG"), TEXT("FAIL_SOON"), TEXT("FAIL_LATE")};
	ShowMessage(GetText(Keys[static_cast<int32>(Reason)]), PaletteRed);
}

FString UPG2PanelTrainingMinigameHUD::GetBonusText(EMinigameBonus Bonus)
{
	switch (Bonus)
	{
	case EMinigameBonus::EMB_Slomo:
		return GetText(TEXT("BONUS_FOCUS"));
	case EMinigameBonus::EMB_Multiplier:
		return GetText(TEXT("BONUS_MULTIPLIER"));
	case EMinigameBonus::EMB_Time:
		return GetText(TEXT("BONUS_TIME"));
	default:
		return FString();
	}
}

int32 UPG2PanelTrainingMinigameHUD::GetBonusPicture(EMinigameBonus Bonus)
{
	static const TMap<EMinigameBonus, const TCHAR*> Pictures = {
		{EMinigameBonus::EMB_Slomo, TEXT("IT_icon_focus_boost")},
		{EMinigameBonus::EMB_Multiplier, TEXT("IT_icon_score_plus")},
		{EMinigameBonus::EMB_Time, TEXT("IT_icon_time_boost")}};
	const TCHAR* const* Picture = Pictures.Find(Bonus);
	return Picture ? UPG2HUDAssets::Get()->GetImageId(*Picture) : 0;
}
