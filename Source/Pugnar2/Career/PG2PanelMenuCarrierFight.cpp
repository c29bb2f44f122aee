#include "Career/PG2PanelMenuCarrierFight.h"

#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2FrameCenterBackground.h"
#include "Career/PG2NewCareer.h"
#include "Career/PG2PanelMenuCarrierPlayerStats.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlTutorialArrow.h"
#include "Events/PG2ControllerTimedEvents.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Gym/PG2ControlSpecialMoveIcon.h"
#include "Gym/PG2PanelTrainingMain.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Menu/PG2BoxerMenu.h"
#include "Menu/PG2TopBarWidget.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "UI/Canvas/Texture2D.h"

namespace
{
constexpr float HalfPi = PI / 2.0f;
constexpr float FadeSeconds = 0.33f;

// When the parts of the screen come in. Until then there are only the two boxers.
constexpr float BoxersTime = 0.3f;
constexpr float FrameTime = 2.25f;
constexpr float TitleTime = 2.5f;
constexpr float MovesTime = 2.75f;
constexpr float DetailsTime = 3.0f;
constexpr float IntroEnd = 4.0f;

/** How much of a movement is done, from 0 to 1. */
float GetPart(float Time, float Start, float Speed)
{
	return FMath::Clamp((Time - Start) * Speed, 0.0f, 1.0f);
}

/** Fast at first. */
float EaseOut(float Part)
{
	return 1.0f - FMath::Pow(1.0f - Part, 3.0f);
}

void Grow(UTWHUDObject* Object, float Factor)
{
	Object->bUseRenderTransform = Factor < 1.0f;
	Object->Scale = {Factor, Factor};
}
}

void UPG2PanelMenuCarrierFight::Build()
{
	GetAssets()->AppendLayoutControlSpecialMoveItem(LayoutsArray);
	GetAssets()->FillLayoutPanelMenuCarrierPlayerStats(LayoutsArray);
	GetAssets()->FillLayoutPanelMenuCarrierFight(LayoutsArray);
	GetAssets()->FillLayoutPanelFighterCreatorNavigation(LayoutsArray);
	GetAssets()->FillLayoutTopBar(LayoutsArray);
	BuildScene();
	BuildTiles();
	BuildCenter();
	BuildCondition();
	BuildBoostOffer();
	BackButton = MakeBackButton(TEXT("area_btn_back"));
	TutorialArrow = UPG2ControlTutorialArrow::Create(CenterBackground);
	GetGameInstance()->OnPlayerProfileReplaced.AddWeakLambda(this, [this] { bFightOutdated = true; });
	bWantsTick = true;
}

void UPG2PanelMenuCarrierFight::BuildScene()
{
	const bool bRing = APG2BoxerMenu::GetInstance() != nullptr;
	if (!bRing)
		ShowBackdrop(UTWHUDImage::Create(this, NAME_None), TEXT("MenuBackground"));
	for (const float X : {0.3f, 0.7f})
	{
		UTWHUDImage* Laser = UTWHUDImage::Create(this, NAME_None);
		Laser->SetSize(Size * FVector2D(0.16f, 1.1f));
		Laser->SetPosition(Size * FVector2D(X - 0.08f, -0.05f));
		Laser->SetImageIndex(GetAssets()->GetImageId(TEXT("IT_spotlight")));
		Laser->bUseRenderTransform = true;
		Laser->Pivot = {0.5f, 0.0f};
		Lasers.Add(Laser);
	}
	if (!bRing)
		BuildPictures();
}

void UPG2PanelMenuCarrierFight::BuildPictures()
{
	PlayerPicture = MakeBoxer(0.17f);
	if (UTexture2D* Texture = LoadPicture(TEXT("MenuBoxer")))
		PlayerPicture->SetTexture(
			Texture, false, false, FVector2D(), FVector2D(Texture->GetSurfaceWidth(), Texture->GetSurfaceHeight()));
	OpponentPicture = MakeBoxer(0.83f);
	OpponentPicture->bFlipX = true;

	// They come out of the dark, which hides where their pictures end.
	constexpr FLinearColor Dark(0.006f, 0.009f, 0.02f);
	constexpr float FadeTop = 0.5f, FadeBottom = 0.69f;
	UPG2ControlRectangle* Fade = UPG2ControlRectangle::Create(this, NAME_None, Dark);
	Fade->SetVerticalGradient(Dark.CopyWithNewOpacity(0.0f), Dark);
	Fade->SetPosition({0.0f, FadeTop * Size.Y});
	Fade->SetSize({Size.X, (FadeBottom - FadeTop) * Size.Y});
	UPG2ControlRectangle* Floor = UPG2ControlRectangle::Create(this, NAME_None, Dark);
	Floor->SetPosition({0.0f, FadeBottom * Size.Y});
	Floor->SetSize({Size.X, (1.0f - FadeBottom) * Size.Y});
}

UTWHUDImage* UPG2PanelMenuCarrierFight::MakeBoxer(float CenterX)
{
	// Their heads are below the top bar, and the tiles hide where they end.
	constexpr float Top = 0.11f, Height = 0.6f, WidthToHeight = 0.8f;
	UTWHUDImage* Boxer = UTWHUDImage::Create(this, NAME_None);
	Boxer->SetSize({Height * Size.Y * WidthToHeight, Height * Size.Y});
	Boxer->SetPosition({CenterX * Size.X - Boxer->GetSize().X / 2.0f, Top * Size.Y});
	return Boxer;
}

void UPG2PanelMenuCarrierFight::BuildTiles()
{
	PanelStatsP1 = UPG2PanelMenuCarrierPlayerStats::Create(this);
	PanelStatsP2 = UPG2PanelMenuCarrierPlayerStats::Create(this);
	PanelStatsP2->PositionFromLayoutArea(TEXT("area_tile_player2"));
	PlayerTileX = PanelStatsP1->GetPosition().X;
	OpponentTileX = PanelStatsP2->GetPosition().X;

	ButtonSpecialMove = UTWHUDButton::Create(this, TEXT("area_icon_specialization_player1"));
	ButtonSpecialMove->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { OnSpecialMovesClicked(); });
	const auto MakeIcon = [](UTWHUDObject* On)
	{
		UPG2ControlSpecialMoveIcon* Icon = UPG2ControlSpecialMoveIcon::Create(On);
		// It has a small margin of its own.
		Icon->SetSize(On->GetSize() * 1.15f);
		Icon->AlignToParent({0.5f, 0.5f}, {0.5f, 0.5f});
		return Icon;
	};
	PlayerMove = MakeIcon(ButtonSpecialMove);
	OpponentMove = MakeIcon(UTWHUDObject::Create(this, TEXT("area_icon_specialization_player2")));
}

void UPG2PanelMenuCarrierFight::BuildCenter()
{
	// The hall behind the title is bright and full of words.
	constexpr FLinearColor Shade(0.0f, 0.002f, 0.008f, 0.95f);
	TitleShade = UTWHUDObject::Create(this, TEXT("area_text_event_name"));
	for (const bool bRight : {false, true})
	{
		const FLinearColor Clear = Shade.CopyWithNewOpacity(0.0f);
		UPG2ControlRectangle* Half = UPG2ControlRectangle::Create(TitleShade, NAME_None, Shade);
		Half->SetHorizontalGradient(bRight ? Shade : Clear, bRight ? Clear : Shade);
		// Whole pixels, or the hall shines through between the halves. The boxers' arms begin beside them.
		Half->SetSize({FMath::RoundToFloat(TitleShade->GetSize().X * 0.5f), TitleShade->GetSize().Y * 1.27f});
		Half->AlignToX(TitleShade, 0.5f, bRight ? 0.0f : 1.0f);
	}
	CenterTextBox = UTWHUDTextBox::Create(this, TEXT("area_text_event_name"), FString(),
		{.Font = GetAssets()->FontHandle100, .bWraps = true, .Alignment = TBA_Centered});
	BuildVersus();
	CenterBackground = UPG2FrameCenterBackground::Create(this);

	ButtonFight = UTWHUDButton::Create(CenterBackground, TEXT("area_btn_fight"));
	ButtonFight->ReleaseSoundIndex = GetAssets()->FindSound(TEXT("CUE_GUI_FIGHT"));
	const FVector2D ButtonSize = ButtonFight->GetSize();
	UTWHUDImage* Glow = UTWHUDImage::Create(ButtonFight, NAME_None);
	Glow->SetSize(ButtonSize * FVector2D(1.5f, 1.9f));
	Glow->AlignToParent({0.5f, 0.5f}, {0.5f, 0.5f});
	Glow->SetImageIndex(GetAssets()->GetImageId(TEXT("IT_light_round")));
	Glow->SetColor(PaletteGold);
	Owner->TweenManager->AddTween(Glow, TEXT("FightButtonGlow"), &Glow->Alpha, 0.35f, 0.9f,
		{.Duration = 0.9f, .Method = InterpolationMethod_Smoothstep, .LoopMode = TweenLoopMode_Bounce});
	UTWHUDImage* Face = UTWHUDImage::Create(ButtonFight, NAME_None);
	Face->SetSize(ButtonSize);
	Face->SetImageIndex(GetAssets()->GetImageId(TEXT("IT_fight_button")));
	UTWHUDTextBox* Caption = UTWHUDTextBox::Create(ButtonFight, NAME_None, GetText(TEXT("CAREER"), TEXT("FIGHT")),
		{.Font = GetAssets()->FontHandle100, .Alignment = TBA_Centered});
	Caption->SetSize(ButtonSize);
	ButtonFight->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { OnFightClicked(); });

	// The button is gone by then.
	CountDownText = UTWHUDTextBox::Create(CenterBackground, TEXT("area_text_the_final_countdown"), FString(),
		{.Font = GetAssets()->FontHandle100, .Alignment = TBA_Centered});
	CountDownText->bUseRenderTransform = true;
	CountDownText->Scale = {1.5f, 1.5f};
}

void UPG2PanelMenuCarrierFight::BuildVersus()
{
	// The names stand to the right and to the left of the line between them.
	constexpr float Shift = 0.2f, NameWidth = 0.55f;
	VersusGroup = UTWHUDObject::Create(CenterTextBox, TEXT("area_text_event_name"));
	UTWHUDImage::Create(VersusGroup, TEXT("area_icon_red_glowe"), GetAssets()->GetImageId(TEXT("IT_icon_red_glow")));
	const auto MakeName = [this](const TCHAR* Area, float Side, int32 Vertical)
	{
		UTWHUDTextBox* Text = UTWHUDTextBox::Create(
			VersusGroup, Area, FString(), {.Font = GetAssets()->FontHandle72, .Alignment = TBA_Center | Vertical});
		const float Width = Text->GetSize().X;
		Text->SetPositionX(Text->GetPosition().X + (Side * Shift + (1.0f - NameWidth) / 2.0f) * Width);
		Text->SetSize({NameWidth * Width, Text->GetSize().Y});
		return Text;
	};
	PlayerNameText = MakeName(TEXT("area_text_p1"), 1.0f, TBA_Middle);
	// Below it stands what the fight costs.
	OpponentNameText = MakeName(TEXT("area_text_p2"), -1.0f, TBA_Top);
	UTWHUDTextBox::Create(VersusGroup, TEXT("area_text_vs"), GetText(TEXT("CAREER"), TEXT("VS")),
		{.Font = GetAssets()->FontHandle52, .Alignment = TBA_Centered});
}

void UPG2PanelMenuCarrierFight::BuildCondition()
{
	ConditionGroup = UTWHUDObject::Create(this, TEXT("area_condition_gradient"));
	for (const TCHAR* Area : {TEXT("area_line_condition_top"), TEXT("area_line_condition_bottom")})
	{
		constexpr float LineWidth = 0.75f;
		constexpr FLinearColor Ends(PaletteGold.R, PaletteGold.G, PaletteGold.B, 0.0f);
		for (const bool bRight : {false, true})
		{
			UPG2ControlRectangle* Line = UPG2ControlRectangle::Create(ConditionGroup, Area, PaletteGold);
			Line->SetHorizontalGradient(bRight ? PaletteGold : Ends, bRight ? Ends : PaletteGold);
			const float Width = FMath::RoundToFloat(Line->GetSize().X * LineWidth / 2.0f);
			Line->SetSize({Width, Line->GetSize().Y});
			Line->AlignToX(ConditionGroup, 0.5f, bRight ? 0.0f : 1.0f);
		}
	}
	const UTWHUDImage* Icon = UTWHUDImage::Create(
		ConditionGroup, TEXT("area_icon_condition"), GetAssets()->GetImageId(TEXT("IT_Top_bar_lifeline_icon")));
	ConditionText = UTWHUDTextBox::Create(ConditionGroup, TEXT("area_text_condition_points"), FString(),
		{.Font = GetAssets()->FontHandle72, .Alignment = TBA_Right | TBA_Middle});
	ConditionText->AlignToX(Icon, 0.0f, 1.1f);
}

void UPG2PanelMenuCarrierFight::OnShow()
{
	GetHUD()->ChangeTopBarState(true);
	if (GetGameInstance()->IsOfflineMode())
		PrepareOfflineFight();
	SetupOpponentProfile();
	ShowEvent();
	RefreshBaseStatsBoost();
	ShowLasers();
	PrepareOnlineFight();

	IntroTime = LeaveTime = 0.0f;
	bLeaving = bStartsFight = bFrameSoundDone = bTitleSoundDone = false;
	ButtonFight->Enable();
	ShowIntro();
	ShowFirstLesson();
	RemindOfSpecialMoves();
	GetMode().OnOffered(*GetGameInstance());
}

void UPG2PanelMenuCarrierFight::ShowFirstLesson()
{
	UPG2PlayerProfile& Profile = *GetPlayerProfile();
	TutorialArrow->SetActive(false);
	DimTopBar(false);
	if (Profile.GetServerValue(EPlayerStep::FirstFightLesson) != 0
		|| !GetCareer()->GetNewCareerManager()->IsRegularStageFight())
		return;
	BackButton->SetActive(false);
	TutorialArrow->PointAt(ButtonFight, ETutorialArrowSide::Right);
	DimTopBar(true);
	Profile.SetServerValue(EPlayerStep::FirstFightLesson, 1);
}

void UPG2PanelMenuCarrierFight::RemindOfSpecialMoves()
{
	constexpr int64 Pause = 900;
	constexpr int32 EnoughStrength = 800, EnoughStages = 6;
	UPG2ControllerTimedEvents& Events = *GetGameInstance()->GetControllerTimedEvents();
	const UPG2PanelTrainingMain* Gym = GetNavigation()->FindPanel<UPG2PanelTrainingMain>();
	int64 Now = 0;
	if (!Gym || !Events.GetServerTime(Now) || GetCareer()->GetTotalCareerProgress() < EnoughStages
		|| !Gym->HasTrainableSpecialMove())
		return;
	if (const FTimedEvent* Last = Events.GetEventOfType(ETimedEvent::SpecialMoveReminder);
		Last && Last->GetSecondsLeft(Now) > 0)
		return;
	if (GetPlayerFighter()->GetScaledStatsSum() < EnoughStrength)
		return;
	Events.RemoveTimedEvents(ETimedEvent::SpecialMoveReminder);
	Events.AddTimedEvent({.Type = ETimedEvent::SpecialMoveReminder, .StartTime = Now, .EndTime = Now + Pause});
	const auto GetText = [](const TCHAR* Key) { return ::GetText(TEXT("CAREER"), Key); };
	GetHUD()->ShowMessagePopup(false,
		{{SMK_Title, ::GetText(TEXT("TRAINING"), TEXT("SPECIAL MOVES"))},
			{SMK_Message, GetText(TEXT("SPECIAL_MOVE_REMINDER"))}, {SMK_LeftButton, GetText(TEXT("LESSON_LATER"))},
			{SMK_RightButton, GetText(TEXT("LESSON_LEARN")),
				FSimpleDelegate::CreateWeakLambda(this, [this] { OnSpecialMovesClicked(); })}});
}

void UPG2PanelMenuCarrierFight::DimTopBar(bool bDim) const
{
	if (UPG2TopBarWidget* TopBar = GetNavigation()->TopBar)
		TopBar->SetDimRequest(bDim, TEXT("menu_tutorial"));
}

void UPG2PanelMenuCarrierFight::OnHide()
{
	DimTopBar(false);
	for (const UTWHUDImage* Laser : Lasers)
		Owner->TweenManager->RemoveTweensOf(Laser);
	StopOnlineSearch();
	ReleaseMenuBoxers();
	// The boost is for the ring.
	if (!bStartsFight)
		GetPlayerFighter()->SetStatMultiplier(1.0f);
}

void UPG2PanelMenuCarrierFight::Tick(float DeltaSeconds)
{
	if (std::exchange(bFightOutdated, false))
	{
		// The menu where it was chosen knows which fights there are now.
		bStartsFight = false;
		return GoBack();
	}
	if (bLeaving)
	{
		LeaveTime += DeltaSeconds;
		if (LeaveTime >= FadeSeconds)
			FinishLeaving();
		return;
	}
	TickOnlineFight(DeltaSeconds);
	if (IntroTime < IntroEnd)
	{
		IntroTime += DeltaSeconds;
		ShowIntro();
	}
	CheckTournament();
}

void UPG2PanelMenuCarrierFight::ShowIntro()
{
	MoveBoxers(EaseOut(GetPart(IntroTime, BoxersTime, 1.0f)));

	const float Frame = GetPart(IntroTime, FrameTime, 2.0f);
	PlaySwoosh(bFrameSoundDone, Frame);
	CenterBackground->SetActive(Frame > 0.0f);
	CenterBackground->Alpha = Frame;
	Grow(CenterBackground, FMath::Sin(Frame * HalfPi));
	PanelStatsP1->SetPositionX(FMath::Lerp(-1.1f * PanelStatsP1->GetSize().X, PlayerTileX, EaseOut(Frame)));
	PanelStatsP2->SetPositionX(FMath::Lerp(Size.X, OpponentTileX, EaseOut(Frame)));

	const float Title = GetPart(IntroTime, TitleTime, 2.0f);
	PlaySwoosh(bTitleSoundDone, Title);
	CenterTextBox->Alpha = Title;
	TitleShade->Alpha = Title;
	Grow(CenterTextBox, FMath::Sin(Title * HalfPi));

	const float Moves = FMath::Sin(GetPart(IntroTime, MovesTime, 4.0f) * HalfPi);
	ButtonSpecialMove->Alpha = Moves;
	OpponentMove->Alpha = Moves;
	ConditionGroup->Alpha = GetPart(IntroTime, DetailsTime, 1.0f);
}

void UPG2PanelMenuCarrierFight::MoveBoxers(float Part)
{
	if (!PlayerPicture)
		return;
	const float Width = PlayerPicture->GetSize().X;
	PlayerPicture->SetPositionX(FMath::Lerp(-Width, 0.17f * Size.X - Width / 2.0f, Part));
	OpponentPicture->SetPositionX(FMath::Lerp(Size.X, 0.83f * Size.X - Width / 2.0f, Part));
}

void UPG2PanelMenuCarrierFight::PlaySwoosh(bool& bDone, float Part)
{
	constexpr float SoundPart = 0.33f;
	if (bDone || Part < SoundPart)
		return;
	bDone = true;
	InterfaceSound::Play(TEXT("CUE_GUI_SubMenuReveal_type_A"));
}

void UPG2PanelMenuCarrierFight::DrawAfterChildren(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha)
{
	const float Black = bLeaving ? 1.0f - FMath::Cos(FMath::Clamp(LeaveTime / FadeSeconds, 0.0f, 1.0f) * HalfPi)
								 : 1.0f - FMath::Sin(FMath::Min(IntroTime / FadeSeconds, 1.0f) * HalfPi);
	DrawDarkness(Drawer, DrawPosition, Black);
}
