#include "Popups/PG2ComposedPopup.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlRectangle.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "MenuHUD/PG2HUD.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Popups/PG2PopupController.h"

void UPG2ComposedPopup::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	SetSize(Owner->GetScreenSize());
}

void UPG2ComposedPopup::Open()
{
	GetHUD().GetPopupController()->ShowPopup(this);
	if (bFullScreen)
		GetHUD().ChangeTopBarState(false);
}

void UPG2ComposedPopup::OnHide()
{
	if (bFullScreen)
		GetHUD().ChangeTopBarState(true);
}

APG2HUD& UPG2ComposedPopup::GetHUD() const
{
	return *CastChecked<APG2HUD>(Owner);
}

UPG2GameInstance& UPG2ComposedPopup::GetGame() const
{
	return *Owner->GetGameInstance<UPG2GameInstance>();
}

UPG2PlayerProfile& UPG2ComposedPopup::GetProfile() const
{
	return *GetGame().GetPlayerProfile();
}

const UPG2HUDAssets& UPG2ComposedPopup::GetAssets()
{
	return *UPG2HUDAssets::Get();
}

UPG2ControlRectangle* UPG2ComposedPopup::MakeFrame(const FName& Area)
{
	KeepTogether();
	UPG2ControlRectangle* Frame = UPG2ControlRectangle::Create(this, Area, PaletteBlack);
	UPG2MenuPanel::MakeTileFace(Frame);
	return Frame;
}

UTWHUDImage* UPG2ComposedPopup::MakeImage(UTWHUDObject* Holder, const FName& Area, const TCHAR* Picture) const
{
	return UTWHUDImage::Create(Holder, Area, Picture ? GetAssets().GetImageId(Picture) : INDEX_NONE);
}

UTWHUDTextBox* UPG2ComposedPopup::MakeText(UTWHUDObject* Holder, const FName& Area, const FString& Text, int32 Font,
	const FLinearColor& Color, int32 Alignment) const
{
	return UTWHUDTextBox::Create(
		Holder, Area, Text, {.Font = Font, .bWraps = true, .Alignment = Alignment, .Color = Color});
}

UPG2ControlButtonRhomboid* UPG2ComposedPopup::MakeButton(UTWHUDObject* Holder, const FName& Area,
	const FString& Caption, const FLinearColor& Color, TFunction<void()> OnClicked)
{
	UPG2ControlButtonRhomboid* Button = UPG2ControlButtonRhomboid::Create(Holder, Area, Caption);
	Button->SetColor(Color);
	Button->OnReleased.AddWeakLambda(this, [OnClicked](UTWHUDButton*) { OnClicked(); });
	return Button;
}

UTWHUDButton* UPG2ComposedPopup::MakeCross(
	UTWHUDObject* Holder, const FName& TouchArea, const FName& Area, TFunction<void()> OnClicked)
{
	UTWHUDButton* Button = UTWHUDButton::Create(Holder, TouchArea);
	MakeImage(Button, Area, TEXT("IT_icon_x"));
	Button->OnReleased.AddWeakLambda(this, [OnClicked](UTWHUDButton*) { OnClicked(); });
	return Button;
}

void UPG2ComposedPopup::MakeNoAdsRibbon()
{
	// Rewards stand right below it.
	UTWHUDImage* Ribbon = MakeImage(this, TEXT("area_no_ads_ribbon_icon"), TEXT("IT_no_ads_ribbon"));
	Ribbon->SetSize(Ribbon->GetSize() * 0.5f);
}

void UPG2ComposedPopup::TurnForever(UTWHUDImage& Image) const
{
	constexpr float TurnSeconds = 16.0f;
	Image.bUseRenderTransform = true;
	Owner->TweenManager->AddTween(&Image, TEXT("LightsRotation"), &Image.Angle, 0.0f, 360.0f,
		{.Duration = TurnSeconds, .LoopMode = TweenLoopMode_Repeat});
}
