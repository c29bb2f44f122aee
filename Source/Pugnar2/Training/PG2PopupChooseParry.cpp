#include "Training/PG2PopupChooseParry.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlFrameHeader.h"
#include "Controls/PG2ControlRectangle.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"

static FString GetText(const TCHAR* Key)
{
	return GetText(TEXT("POPUPS"), Key);
}

void UPG2PopupChooseParry::Init(UTWHUDObject* NewParent)
{
	constexpr int32 PopupHeader = 2;
	Super::Init(NewParent);
	bClosableByBack = false;
	bMustBeAnswered = true;
	SetSize(Owner->GetScreenSize());
	UPG2HUDAssets::Get()->AppendLayoutPopupChooseParry(LayoutsArray);
	UPG2ControlRectangle* Frame = UPG2ControlRectangle::Create(this, TEXT("area_popup_bg"), PaletteBlack);
	Frame->ScaleWidthByHUDFactor();
	UPG2MenuPanel::MakeTileFace(Frame);
	MakePicture(*Frame);
	YesButton = MakeButton(
		TEXT("area_btn_yes"), TEXT("FRIEND_CHALLENGE_BUTTON2"), PaletteGreen, &UPG2PopupChooseParry::OnYesClicked);
	NoButton = MakeButton(
		TEXT("area_btn_no"), TEXT("FRIEND_CHALLENGE_BUTTON1"), PaletteRed, &UPG2PopupChooseParry::OnNoClicked);
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	TextBoxChallenged = MakeText(TEXT("area_text_question"), GetText(TEXT("PARRY_POP_MAIN")), Assets.FontHandle52);
	MakeText(
		TEXT("area_text_decision"), GetText(TEXT("PARRY_POP_NOTE")) + TEXT(" <icon_options>"), Assets.FontHandle40);
	UPG2ControlFrameHeader::Create(this, TEXT("area_header"), PopupHeader, GetText(TEXT("PARRY_POP_HEAD")));
}

void UPG2PopupChooseParry::MakePicture(const UTWHUDObject& Frame)
{
	constexpr float TurnSeconds = 20.0f;
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	UTWHUDImage* Splendor =
		UTWHUDImage::Create(this, NAME_None, Assets.GetImageId(TEXT("IT_background_splendor_small")));
	UTWHUDImage* Ring = UTWHUDImage::Create(
		this, TEXT("area_btn_control_parry"), Assets.GetImageId(TEXT("IT_Tutorial_top_window_parry_sign")));
	Ring->SetSize(FVector2D(Ring->GetSize().X));
	Ring->AlignTo(&Frame, {0.5f, 0.5f}, {0.5f, 0.5f});
	Splendor->SetSize(Ring->GetSize() * 2.2f);
	Splendor->AlignTo(Ring, {0.5f, 0.5f}, {0.5f, 0.5f});
	Splendor->Alpha = 0.2f;
	Splendor->bUseRenderTransform = true;
	Owner->TweenManager->AddTween(Splendor, TEXT("SplendorAnim"), &Splendor->Angle, 0.0f, 360.0f,
		{.Duration = TurnSeconds, .LoopMode = TweenLoopMode_Repeat});
}

UTWHUDTextBox* UPG2PopupChooseParry::MakeText(const TCHAR* Area, const FString& Text, int32 Font)
{
	return UTWHUDTextBox::Create(
		this, Area, Text, {.Font = Font, .bWraps = true, .Alignment = TBA_Centered, .Color = PaletteWhite});
}

UPG2ControlButtonRhomboid* UPG2PopupChooseParry::MakeButton(
	const TCHAR* Area, const TCHAR* Key, const FLinearColor& Color, void (UPG2PopupChooseParry::*OnClicked)())
{
	UPG2ControlButtonRhomboid* Button = UPG2ControlButtonRhomboid::Create(this, Area, GetText(Key));
	Button->SetColor(Color);
	Button->OnReleased.AddWeakLambda(this, [this, OnClicked](UTWHUDButton*) { (this->*OnClicked)(); });
	return Button;
}

void UPG2PopupChooseParry::Decide(bool bParry)
{
	const UPG2GameInstance& Game = *Owner->GetGameInstance<UPG2GameInstance>();
	Game.GetControllerAnalytics()->LogDesignEvent(
		TEXT("[Profile] Popup parry decision"), {{TEXT("Decision"), bParry ? TEXT("Yes") : TEXT("No")}});
	Game.GetPlayerProfile()->GetOptions().ParryControls = bParry;
	Game.GetPlayerProfile()->Save();
	Dismiss();
	OnClosed.Broadcast();
}
