#include "FightHUD/PG2PanelTutorial.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlRectangle.h"
#include "Fight/PG2GameStateFight.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "MenuHUD/PG2HUD.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2Palette.h"
#include "Training/PG2TutorialManager.h"
#include "UMG/Common/PG2SimpleMessagePopupWidget.h"
#include "World/PlayerController.h"

namespace
{
/** Of the screen's height. */
constexpr float SwipeLength = 0.16f;
constexpr float GestureSeconds = 1.5f;

struct FGesture
{
	ETutorialGesture Gesture;
	/** Of the way of the right hand; its length is 1. */
	FVector2D Way;
	/** The control on which the finger lies; otherwise it has a half of the screen. */
	const TCHAR* Control = nullptr;
};

const FGesture Gestures[] = {
	{ETutorialGesture::Tap, {0.0f, 0.0f}},
	{ETutorialGesture::SwipeInwards, {-1.0f, 0.0f}},
	{ETutorialGesture::SwipeUp, {0.0f, -1.0f}},
	{ETutorialGesture::SwipeDown, {0.0f, 1.0f}},
	{ETutorialGesture::Block, {0.0f, 0.0f}, TEXT("BtnBlock")},
	{ETutorialGesture::Dodge, {-0.5f, 0.0f}, TEXT("BtnDodge")},
	{ETutorialGesture::Focus, {0.0f, 0.0f}, TEXT("BtnFocus")},
	{ETutorialGesture::SpecialMove, {0.0f, 0.0f}, TEXT("BtnSpecialMove")},
	{ETutorialGesture::Clinch, {0.0f, 0.0f}, TEXT("BtnClinch")},
};

const FGesture* FindGesture(ETutorialGesture Gesture)
{
	for (const FGesture& Row : Gestures)
	{
		if (Row.Gesture == Gesture)
			return &Row;
	}
	return nullptr;
}

const UTWHUDObject* FindBelow(const UTWHUDObject* Object, const FName& Name)
{
	if (Object->Name == Name)
		return Object;
	for (const UTWHUDObject* Child : Object->Children)
	{
		if (const UTWHUDObject* Found = FindBelow(Child, Name))
			return Found;
	}
	return nullptr;
}

FString GetString(const TCHAR* Table, const TCHAR* Key)
{
	return FText::FromStringTable(Table, Key).ToString();
}
}

void UPG2PanelTutorial::Build()
{
	GetAssets()->AppendLayoutPanelTutorialCommands(LayoutsArray);
	MakeBackgrounds();
	MakeText();
	Dot = UTWHUDImage::Create(this, NAME_None, GetAssets()->GetImageId(TEXT("IT_tap_area")));
	Hand = UTWHUDImage::Create(this, NAME_None, GetAssets()->GetImageId(TEXT("IT_finger_point_up")));
	MakeButtons();
	SetActive(false);
}

void UPG2PanelTutorial::MakeBackgrounds()
{
	for (int32 Side = 0; Side < 2; ++Side)
	{
		Backgrounds[Side] = UPG2ControlRectangle::Create(this, NAME_None, PaletteBlack);
		Backgrounds[Side]->SetSize(Size * FVector2D(0.5f, 1.0f));
		Backgrounds[Side]->SetPosition({Side == 0 ? 0.0f : Size.X * 0.5f, 0.0f});
		Backgrounds[Side]->Alpha = 0.0f;
	}
}

void UPG2PanelTutorial::MakeText()
{
	TextFrame = UPG2ControlRectangle::Create(this, NAME_None, PaletteBlack);
	TextFrame->SetSize(Size * FVector2D(0.56f, 0.13f));
	TextFrame->AlignToParent({0.5f, 0.96f}, {0.5f, 1.0f});
	TextFrame->SetHorizontalGradient(WidgetColor02.CopyWithNewOpacity(0.9f), PaletteBlack.CopyWithNewOpacity(0.8f));
	Text = UTWHUDTextBox::Create(TextFrame, NAME_None, FString(), GetAssets()->FontHandle52, true, TBA_Centered);
	Text->SetSize(TextFrame->GetSize() * FVector2D(0.94f, 0.9f));
	Text->AlignToParent({0.5f, 0.5f}, {0.5f, 0.5f});
}

void UPG2PanelTutorial::MakeButtons()
{
	TapToContinueButton = UTWHUDButton::Create(this);
	TapToContinueButton->Name = TEXT("TapToContinue");
	TapToContinueButton->SetSize(Size);
	TapToContinueButton->bAnimateOnTouch = false;
	TapToContinueButton->OnReleased.AddWeakLambda(this,
		[this](UTWHUDButton* Button)
		{
			if (GetManager())
				GetManager()->OnTapToContinue(Button);
		});
	UTWHUDTextBox* Prompt =
		UTWHUDTextBox::Create(TapToContinueButton, NAME_None, GetString(TEXT("INGAME"), TEXT("INGAME TAP TO CONTINUE")),
			GetAssets()->FontHandle72, false, TBA_Centered, PaletteGold);
	Prompt->SetSize(Size * FVector2D(0.6f, 0.08f));
	Prompt->AlignToParent({0.5f, 0.78f}, {0.5f, 0.5f});
	Owner->TweenManager->AddTween(
		Prompt, TEXT("TapToSkip"), &Prompt->Alpha, 1.0f, 0.2f, {.Duration = 0.7f, .LoopMode = TweenLoopMode_Bounce});

	SkipButton = UPG2ControlButtonRhomboid::Create(this, NAME_None, GetString(TEXT("POSTFIGHT"), TEXT("SKIP")));
	SkipButton->Name = TEXT("BtnSkipTutorial");
	SkipButton->SetSize(Size * FVector2D(0.14f, 0.06f));
	SkipButton->AlignToParent({0.98f, 0.2f}, {1.0f, 0.0f});
	SkipButton->SetColor(PaletteGrey24);
	SkipButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { AskToSkip(); });
}

// --- The lesson

APG2TutorialManager* UPG2PanelTutorial::GetManager() const
{
	return GetFight() ? GetFight()->TutorialManager : nullptr;
}

bool UPG2PanelTutorial::IsUseful() const
{
	return GetManager() && GetManager()->IsRunning() && GetFight()->FightState == EFightState::FS_Fight;
}

void UPG2PanelTutorial::Tick(float DeltaSeconds)
{
	const APG2TutorialManager* Manager = GetManager();
	if (!Manager || !Manager->IsRunning())
		return;
	if (ShownState != Manager->GetStateNumber())
		ShowState(*Manager);
	const FTutorialScript& Script = Manager->GetScript();
	const ETutorialGesture Gesture = Manager->IsStateDone() ? ETutorialGesture::None : Script.Gesture;
	Clock += DeltaSeconds;
	Text->SetTextColor(Manager->IsStateDone() ? PaletteGreen : PaletteWhite);
	MoveHand(Gesture, Script.bLeft);
	FadeBackgrounds(Gesture, Script.bLeft, DeltaSeconds);
}

void UPG2PanelTutorial::ShowState(const APG2TutorialManager& Manager)
{
	ShownState = Manager.GetStateNumber();
	Clock = 0.0f;
	const FTutorialScript& Script = Manager.GetScript();
	const FString Words = Manager.GetText();
	Text->SetText(Words);
	TextFrame->SetActive(!Words.IsEmpty());
	TapToContinueButton->SetActive(Script.End == ETutorialEnd::Tap);
	HandStart = FindHandStart(Script.Gesture, Script.bLeft);
	const UPG2ControllerOnlineSettings* Settings = GetGameInstance()->GetControllerOnlineSettings();
	SkipButton->SetActive(Manager.IsInStage0() && Settings
		&& Settings->GetBool(TEXT("isSkipActive"), TEXT("FirstTutorialConfig"), false));
}

FVector2D UPG2PanelTutorial::FindHandStart(ETutorialGesture Gesture, bool bLeft) const
{
	const FGesture* Row = FindGesture(Gesture);
	const UTWHUDObject* Control = Row && Row->Control ? FindBelow(Parent, Row->Control) : nullptr;
	if (Control)
		return Control->GetAbsolutePosition() + Control->GetSize() * 0.5f;
	return Size * FVector2D(bLeft ? 0.25f : 0.75f, 0.62f);
}

void UPG2PanelTutorial::MoveHand(ETutorialGesture Gesture, bool bLeft)
{
	const FGesture* Row = FindGesture(Gesture);
	Hand->SetActive(Row != nullptr);
	Dot->SetActive(Row != nullptr);
	if (!Row)
		return;
	// It comes down, goes its way, and rises again.
	const float Part = FMath::Frac(Clock / GestureSeconds);
	const float OnItsWay = FMath::Clamp((Part - 0.25f) / 0.45f, 0.0f, 1.0f);
	const bool bDown = Part > 0.2f && Part < 0.8f;
	const FVector2D Way = Row->Way * FVector2D(bLeft ? -1.0f : 1.0f, 1.0f) * Size.Y * SwipeLength;
	const FVector2D Tip = HandStart + Way * OnItsWay;
	constexpr FVector2D FingerTip(0.4f, 0.05f);
	Hand->SetPosition(Tip - Hand->GetSize() * FingerTip + FVector2D(0.0f, bDown ? 0.0f : Size.Y * 0.03f));
	Dot->SetPosition(Tip - Dot->GetSize() * 0.5f);
	Dot->Alpha = bDown ? 1.0f : 0.0f;
}

void UPG2PanelTutorial::FadeBackgrounds(ETutorialGesture Gesture, bool bLeft, float DeltaSeconds)
{
	constexpr float Darkness = 0.5f;
	const FGesture* Row = FindGesture(Gesture);
	for (int32 Side = 0; Side < 2; ++Side)
	{
		// Controls lie on either side.
		const bool bDark = Row && !Row->Control && (Side == 0) != bLeft;
		float& Shown = Backgrounds[Side]->Alpha;
		Shown = FMath::FInterpConstantTo(Shown, bDark ? Darkness : 0.0f, DeltaSeconds, Darkness);
	}
}

// --- Skipping it

void UPG2PanelTutorial::AskToSkip()
{
	if (APlayerController* Player = GetHUD()->GetOwningPlayerController())
		Player->SetPause(true);
	const auto Answer = [this](bool bSkip)
	{ return FSimpleDelegate::CreateWeakLambda(this, [this, bSkip] { EndQuestion(bSkip); }); };
	GetHUD()->ShowMessagePopup(true,
		{{SMK_Title, GetString(TEXT("CAREER"), TEXT("TUTORIAL"))},
			{SMK_Message, GetString(TEXT("TUTORIAL"), TEXT("WANT_SKIP"))},
			{SMK_LeftButton, GetString(TEXT("ERRORMESSAGES"), TEXT("EMSG NO")), Answer(false)},
			{SMK_RightButton, GetString(TEXT("ERRORMESSAGES"), TEXT("EMSG YES")), Answer(true)}});
}

void UPG2PanelTutorial::EndQuestion(bool bSkip)
{
	if (APlayerController* Player = GetHUD()->GetOwningPlayerController())
		Player->SetPause(false);
	if (!bSkip || !GetManager())
		return;
	GetFight()->OnStage0ForceLoad.Broadcast();
	GetManager()->SkipTutorial();
}
