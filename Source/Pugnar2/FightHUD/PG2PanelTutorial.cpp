#include "FightHUD/PG2PanelTutorial.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlParticleEmitter.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlTutorialTextIngame.h"
#include "Fight/PG2FightClinchMinigame.h"
#include "Fight/PG2GameStateFight.h"
#include "FightHUD/PG2ControlTutorialHand.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Marketing/PG2ControllerAds.h"
#include "MenuHUD/PG2HUD.h"
#include "Offers/PG2ControllerOffers.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Training/PG2TutorialBase.h"
#include "Training/PG2TutorialManager.h"
#include "UMG/Common/PG2SimpleMessagePopupWidget.h"
#include "World/PlayerController.h"

void UPG2PanelTutorial::Build()
{
	Super::Build();
	GetAssets()->AppendLayoutPanelTutorialCommands(LayoutsArray);
	MakeHint();
	MakeBarsFrame();
	AnimatedHand = UPG2ControlTutorialHand::Create(this);
	AnimatedHandSecond = UPG2ControlTutorialHand::Create(this);
	TutorialText = UPG2ControlTutorialTextIngame::Create(this);
	ImageArrowStamina = UTWHUDImage::Create(this, NAME_None, GetAssets()->GetImageId(TEXT("IT_menu_tutorial_arrow")));
	ImageArrowStamina->SetActive(false);
	MakeTapToContinue();
	MakeSkipButton();
	MakeCompleteFrame();
	SetActive(false);
}

void UPG2PanelTutorial::MakeHint()
{
	HintsContainer = UPG2ControlRectangle::Create(this, NAME_None, PaletteBlack);
	HintsContainer->SetSize(Size * FVector2D(0.56f, 0.13f));
	HintsContainer->AlignToParent({0.5f, 0.96f}, {0.5f, 1.0f});
	HintsContainer->SetHorizontalGradient(
		WidgetColor02.CopyWithNewOpacity(0.9f), PaletteBlack.CopyWithNewOpacity(0.8f));
	HintsTextBox = UTWHUDTextBox::Create(HintsContainer, NAME_None, FString(),
		{.Font = GetAssets()->FontHandle52, .bWraps = true, .Alignment = TBA_Centered});
	HintsTextBox->SetSize(HintsContainer->GetSize() * FVector2D(0.88f, 0.9f));
	HintsTextBox->AlignToParent({0.5f, 0.0f}, {0.5f, 0.0f});
	HintsCheckmark = UTWHUDImage::Create(HintsContainer, NAME_None, GetAssets()->GetImageId(TEXT("IT_icon_checked")));
	HintsCheckmark->AlignToParent({1.0f, 0.0f}, {0.7f, 0.4f});
	HideHint();
}

void UPG2PanelTutorial::MakeTapToContinue()
{
	TapToContinueButton = UTWHUDButton::Create(this);
	TapToContinueButton->Name = TEXT("TapToContinue");
	TapToContinueButton->SetSize(Size);
	TapToContinueButton->bAnimateOnTouch = false;
	TapToContinueButton->OnReleased.AddWeakLambda(this,
		[this](UTWHUDButton* Button)
		{
			if (Tutorial.IsValid() && TapToContinueText->bVisible)
				Tutorial->OnTapToContinue(Button);
		});
	GetHUD()->AddTapAnywhere(TapToContinueButton);
	TapToContinueGround =
		UPG2ControlRectangle::Create(TapToContinueButton, NAME_None, PaletteBlack.CopyWithNewOpacity(0.75f));
	TapToContinueGround->SetSize(Size * FVector2D(0.3f, 0.065f));
	TapToContinueGround->AlignToParent({0.5f, 0.93f}, {0.5f, 0.5f});
	TapToContinueText =
		UTWHUDTextBox::Create(TapToContinueButton, NAME_None, GetText(TEXT("FIGHTER_CREATOR"), TEXT("TAP TO CONTINUE")),
			{.Font = GetAssets()->FontHandle52, .Alignment = TBA_Centered, .Color = PaletteGold});
	TapToContinueText->SetSize(Size * FVector2D(0.5f, 0.05f));
	TapToContinueText->AlignToParent({0.5f, 0.93f}, {0.5f, 0.5f});
	Owner->TweenManager->AddTween(TapToContinueText, TEXT("TapToSkip"), &TapToContinueText->Alpha, 1.0f, 0.2f,
		{.Duration = 0.7f, .LoopMode = TweenLoopMode_Bounce});
}

void UPG2PanelTutorial::MakeCompleteFrame()
{
	GetAssets()->AppendLayoutPanelPostFightResult(LayoutsArray);
	TutorialCompleteFrame =
		UPG2ControlRectangle::Create(this, TEXT("area_text_youwin"), PaletteBlack.CopyWithNewOpacity(0.75f));
	TutorialCompleteText = UTWHUDTextBox::Create(TutorialCompleteFrame, NAME_None, FString(),
		{.Font = GetAssets()->FontHandle72, .bWraps = true, .Alignment = TBA_Centered});
	TutorialCompleteText->SetSize(TutorialCompleteFrame->GetSize() * FVector2D(0.94f, 0.9f));
	TutorialCompleteText->AlignToParent({0.5f, 0.5f}, {0.5f, 0.5f});
	TutorialCompleteFrame->SetActive(false);

	constexpr FLinearColor ConfettiColor(0.0f, 0.1f, 0.7f, 1.0f);
	FParticleSetup Setup;
	Setup.Life = 3.0f;
	Setup.Spawn = {{0.0f, -60.0f, 0.0f}, {Size.X / Owner->UIScale, -20.0f, 0.0f}};
	Setup.Velocity = {{-120.0f, 250.0f, 0.0f}, {120.0f, 600.0f, 0.0f}};
	Setup.Gravity = {0.0f, 260.0f, 0.0f};
	Setup.RotationSpeed = 5.0f;
	Setup.BurstSize = 8;
	Setup.BurstInterval = 0.08f;
	Setup.SizeKeys = {16.0f, 16.0f};
	Setup.ColorKeys = {ConfettiColor, PaletteGold, PaletteGold.CopyWithNewOpacity(0.0f)};
	Confetti = UPG2ControlParticleEmitter::Create(this, GetAssets()->WhitePixelImage, Setup);
}

void UPG2PanelTutorial::MakeSkipButton()
{
	FirstTutorialSkipButton =
		UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_skip"), GetText(TEXT("POSTFIGHT"), TEXT("SKIP")));
	FirstTutorialSkipButton->Name = TEXT("BtnSkipTutorial");
	// Below the bars, and below what a punch did.
	FirstTutorialSkipButton->AlignToParent({0.98f, 0.235f}, {1.0f, 0.0f});
	FirstTutorialSkipButton->SetColor(PaletteGrey24);
	FirstTutorialSkipButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { OnSkipTutorialPressed(); });
}

// --- The lesson

bool UPG2PanelTutorial::IsUseful() const
{
	const APG2TutorialBase* Teacher = APG2TutorialBase::Find(Owner);
	return Teacher && Teacher->IsRunning() && (!GetFight() || GetFight()->IsRoundRunning());
}

void UPG2PanelTutorial::Tick(float DeltaSeconds)
{
	if (!Tutorial.IsValid())
		Tutorial = APG2TutorialBase::Find(Owner);
	if (!Tutorial.IsValid() || !Tutorial->IsRunning())
		return;
	const FTutorialView View = Tutorial->GetView();
	if (ShownNumber != View.Number)
		ShowView(View);
	constexpr float LeastSeconds = 2.0f, SecondsToRead = 6.0f;
	SecondsShown += DeltaSeconds;
	TapToContinueButton->SetActive(View.bTapToContinue);
	// Whoever is busy punching needs a moment to see that the fight stands still. Nothing else can be tapped meanwhile:
	// after the menu of a pause it would go on.
	TapToContinueText->bVisible = !View.bInterrupts || SecondsShown > LeastSeconds;
	// Gold on a boxer's trunks, or on the star of the ring, can't be read.
	TapToContinueGround->SetActive(TapToContinueText->bVisible && !HintsContainer->bActive);
	SetHintChecked(View.bDone);
	if (std::exchange(bShownDone, View.bDone) != View.bDone)
		DimHalves(View);
	if (View.bFleeting && SecondsShown > SecondsToRead)
		HideHint();
	if (!View.bDone)
		return;
	AnimatedHand->Hide();
	AnimatedHandSecond->Hide();
	// It has a bar and a text of its own there.
	if (GetFight() && GetFight()->Clinch && GetFight()->Clinch->IsActive())
		HideHint();
}

void UPG2PanelTutorial::ShowView(const FTutorialView& View)
{
	UPG2ControllerOffers* Offers = GetGameInstance()->GetControllerOffers();
	if (ShownNumber == INDEX_NONE && Offers && Cast<APG2TutorialManager>(Tutorial.Get()))
		Offers->ShowTriggerOffer(EOfferTrigger::BeforeTutorial);
	ShownNumber = View.Number;
	SecondsShown = 0.0f;
	TutorialCompleteFrame->SetActive(View.bComplete);
	TutorialCompleteText->SetText(View.Text);
	if (View.bComplete)
		Confetti->StartEmitting();
	else
		Confetti->StopEmitting();
	if (View.Text.IsEmpty() || View.bComplete || ShowBubble(View))
		HideHint();
	else
		ShowHint(View.Text);
	// Room for the line that asks for a tap.
	const float Height = View.bTapToContinue ? 0.18f : 0.13f;
	HintsContainer->SetSize(Size * FVector2D(0.56f, Height));
	HintsContainer->AlignToParent({0.5f, 0.96f}, {0.5f, 1.0f});
	FirstTutorialSkipButton->SetActive(View.bCanSkip);
	ShowHands(View);
	MoveHintBesideControl();
	DimHalves(View);
	BarsFrame->SetActive(false);
	if (View.bHighlightBars)
		HighlightBars();
}

void UPG2PanelTutorial::ShowHands(const FTutorialView& View)
{
	AnimatedHand->Show({.Gesture = View.Gesture,
		.bLeft = View.bLeft,
		.bHold = View.bHold,
		.bPair = View.bBothHands,
		.TextKey = View.HandTextKey,
		.bInwards = View.bInwards});
	AnimatedHandSecond->Hide();
	if (View.bBothHands)
		AnimatedHandSecond->Show({View.Gesture, !View.bLeft, View.bHold, true});
}

void UPG2PanelTutorial::MoveHintBesideControl()
{
	const UTWHUDObject* Control = AnimatedHand->GetControl();
	if (!Control)
		return;
	const float Gap = Size.X * 0.02f;
	const float Left = Control->GetAbsolutePosition().X - Gap;
	const float Right = Left + Control->GetSize().X + 2.0f * Gap;
	const FVector2D Hint = HintsContainer->GetPosition(), HintSize = HintsContainer->GetSize();
	if (Control->GetAbsolutePosition().Y + Control->GetSize().Y < Hint.Y || Right < Hint.X
		|| Left > Hint.X + HintSize.X)
		return;
	HintsContainer->SetPositionX(Left + Right > Size.X ? Left - HintSize.X : Right);
}

bool UPG2PanelTutorial::ShowBubble(const FTutorialView& View)
{
	static const TMap<ETutorialGesture, const TCHAR*> Things = {{ETutorialGesture::LookAtStamina, TEXT("BarStamina")},
		{ETutorialGesture::LookAtHealth, TEXT("BarHealth")},
		{ETutorialGesture::LookAtKnockdowns, TEXT("KnockdownDots")}};
	const TCHAR* const* Thing = Things.Find(View.Gesture);
	const UTWHUDObject* Target = Thing ? UPG2ControlTutorialHand::FindControl(Owner->RootObject, *Thing) : nullptr;
	TutorialText->SetActive(Target != nullptr);
	ImageArrowStamina->SetActive(Target && View.Gesture == ETutorialGesture::LookAtStamina);
	if (!Target)
		return false;
	const FVector2D Point = (Target->GetAbsolutePosition() + Target->GetSize() * FVector2D(0.5f, 1.0f)) / Size;
	TutorialText->Show(View.Text, Point, Point + FVector2D(0.04f, 0.12f));
	if (ImageArrowStamina->bActive)
		ShowStaminaArrow(*Target);
	return true;
}

void UPG2PanelTutorial::ShowStaminaArrow(const UTWHUDObject& Bar)
{
	constexpr float Way = 16.0f;
	const FVector2D BarPosition = Bar.GetAbsolutePosition();
	const FVector2D Place(BarPosition.X + (Bar.GetSize().X - ImageArrowStamina->GetSize().X) * 0.5f,
		BarPosition.Y + Size.Y / 17.0f - Bar.GetSize().Y);
	Owner->TweenManager->AddOrReplaceTween(ImageArrowStamina, TEXT("ImageArrowStamina"), &ImageArrowStamina->Position,
		Place, Place + FVector2D(0.0f, Way),
		{.Duration = 0.5f, .Method = InterpolationMethod_Smoothstep, .LoopMode = TweenLoopMode_Bounce});
}

void UPG2PanelTutorial::MakeBarsFrame()
{
	BarsFrame = UTWHUDObject::Create(this);
	// Top, bottom, left and right.
	for (int32 Edge = 0; Edge < 4; ++Edge)
		UPG2ControlRectangle::Create(BarsFrame, NAME_None, PaletteGold);
	BarsFrame->SetActive(false);
}

void UPG2PanelTutorial::HighlightBars()
{
	constexpr float Seconds = 3.0f;
	const UTWHUDObject* Health = UPG2ControlTutorialHand::FindControl(Owner->RootObject, TEXT("BarHealth"));
	const UTWHUDObject* Stamina = UPG2ControlTutorialHand::FindControl(Owner->RootObject, TEXT("BarStamina"));
	if (!Health || !Stamina)
		return;
	const float Line = FMath::Max(Size.Y * 0.004f, 2.0f);
	const FVector2D Margin(Line * 3.0f, Line * 3.0f);
	const FVector2D Least = Health->GetAbsolutePosition() - Margin;
	const FVector2D Most(Health->GetAbsolutePosition().X + Health->GetSize().X + Margin.X,
		Stamina->GetAbsolutePosition().Y + Stamina->GetSize().Y + Margin.Y);
	const FVector2D Room = Most - Least;
	BarsFrame->SetPosition(Least);
	BarsFrame->SetSize(Room);
	const FVector2D Places[] = {{}, {0.0f, Room.Y - Line}, {}, {Room.X - Line, 0.0f}};
	for (int32 Edge = 0; Edge < 4; ++Edge)
	{
		BarsFrame->Children[Edge]->SetPosition(Places[Edge]);
		BarsFrame->Children[Edge]->SetSize(Edge < 2 ? FVector2D(Room.X, Line) : FVector2D(Line, Room.Y));
	}
	BarsFrame->SetActive(true);
	Owner->TweenManager->AddOrReplaceTween(
		BarsFrame, TEXT("Highlight"), &BarsFrame->Alpha, 1.0f, 0.0f, {.Duration = Seconds});
}

void UPG2PanelTutorial::DimHalves(const FTutorialView& View)
{
	if (View.bDimAll)
		return DimBackgrounds();
	if (View.bDimLeft)
		FadeInBackgroundLeft();
	else
		FadeOutBackgroundLeft();
	if (View.bDimRight)
		FadeInBackgroundRight();
	else
		FadeOutBackgroundRight();
}

void UPG2PanelTutorial::ShowHint(const FString& Text)
{
	HintsTextBox->SetText(Text.Replace(TEXT("\\n"), TEXT("\n")));
	HintsContainer->SetActive(true);
}

void UPG2PanelTutorial::ShowHintFC()
{
	ShowHint(GetText(TEXT("FIGHTER_CREATOR"), TEXT("TEXT_1_15")));
}

void UPG2PanelTutorial::HideHint()
{
	HintsContainer->SetActive(false);
}

void UPG2PanelTutorial::SetHintChecked(bool bChecked)
{
	HintsTextBox->SetTextColor(bChecked ? PaletteLime : PaletteWhite);
	HintsCheckmark->bVisible = bChecked;
}

// --- Skipping it

void UPG2PanelTutorial::SetGamePaused(bool bPaused) const
{
	if (APlayerController* Player = GetHUD()->GetOwningPlayerController())
		Player->SetPause(bPaused);
}

void UPG2PanelTutorial::OnSkipTutorialPressed()
{
	SetGamePaused(true);
	const auto Do = [this](void (UPG2PanelTutorial::*Answer)())
	{ return FSimpleDelegate::CreateWeakLambda(this, [this, Answer] { (this->*Answer)(); }); };
	GetHUD()->ShowMessagePopup(true,
		{{SMK_Title, GetText(TEXT("CAREER"), TEXT("TUTORIAL"))},
			{SMK_Message, GetText(TEXT("TUTORIAL"), TEXT("WANT_SKIP"))},
			{SMK_LeftButton, GetText(TEXT("ERRORMESSAGES"), TEXT("EMSG NO")),
				FSimpleDelegate::CreateWeakLambda(this, [this] { SetGamePaused(false); }), PaletteGreen, true},
			{SMK_RightButton, GetText(TEXT("ERRORMESSAGES"), TEXT("EMSG YES")),
				Do(&UPG2PanelTutorial::OnSkipConfirmed)}});
}

void UPG2PanelTutorial::OnSkipConfirmed()
{
	const UPG2GameInstance& Game = *GetGameInstance();
	const bool bForVideo = Game.GetControllerOnlineSettings()->GetBool(TEXT("isRVActive"), TEXT("FirstTutorialConfig"))
		&& Game.GetControllerAds()->CanShowAd(ERVPlacement::ERV_TutorialSkip);
	if (GetFight())
		GetFight()->OnStage0ForceLoad.Broadcast();
	if (!bForVideo)
		return FinishSkip();
	// He has decided; the video only has to be over.
	Game.GetControllerAds()->ShowRewardedVideo(ERVPlacement::ERV_TutorialSkip,
		FOnRewardedVideoFinished::CreateWeakLambda(this, [this](ERVPlacement, bool) { FinishSkip(); }));
}

void UPG2PanelTutorial::FinishSkip()
{
	SetGamePaused(false);
	if (Tutorial.IsValid())
		Tutorial->SkipTutorial();
}
