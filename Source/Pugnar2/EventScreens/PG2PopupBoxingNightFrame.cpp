#include "EventScreens/PG2PopupBoxingNightFrame.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlRectangle.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "MenuHUD/PG2HUD.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Shared/GameText.h"

void UPG2PopupBoxingNightFrame::Init(UTWHUDObject* NewParent, bool bCentered)
{
	constexpr float TurnSeconds = 16.0f;
	Super::Init(NewParent);
	SetSize(Owner->GetScreenSize());
	UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	Assets.AppendLayoutPopupBoxingNight(LayoutsArray);
	KeepTogether();
	UPG2MenuPanel::MakeTileFace(UPG2ControlRectangle::Create(this, TEXT("area_bg_popup"), PaletteBlack));

	const TCHAR* const Place =
		bCentered ? TEXT("area_icon_boxer_last_chance_centered") : TEXT("area_icon_boxer_last_chance");
	UTWHUDImage* Light = UTWHUDImage::Create(this, Place, Assets.GetImageId(TEXT("IT_background_splendor_small")));
	Light->SetImageScale(1.7f);
	Light->SetColor(PaletteGold);
	Light->bUseRenderTransform = true;
	Owner->TweenManager->AddTween(Light, TEXT("SplendorRotation"), &Light->Angle, 0.0f, 360.0f,
		{.Duration = TurnSeconds, .LoopMode = TweenLoopMode_Repeat});
	UTWHUDImage::Create(this, Place, Assets.GetImageId(TEXT("IT_icon_boxer_last_chance")));
	MakeText(TEXT("area_header"), GetText(TEXT("POPUPS"), TEXT("POP BOXING NIGHT")), Assets.FontHandle72, PaletteGold);
}

APG2HUD* UPG2PopupBoxingNightFrame::GetHUD() const
{
	return CastChecked<APG2HUD>(Owner);
}

UPG2ControllerBoxingNight* UPG2PopupBoxingNightFrame::GetBoxingNight() const
{
	return Owner->GetGameInstance<UPG2GameInstance>()->GetControllerBoxingNight();
}

UTWHUDTextBox* UPG2PopupBoxingNightFrame::MakeText(
	const TCHAR* Area, const FString& Text, int32 Font, const FLinearColor& Color)
{
	return UTWHUDTextBox::Create(
		this, Area, Text, {.Font = Font, .bWraps = true, .Alignment = TBA_Centered, .Color = Color});
}

UPG2ControlButtonRhomboid* UPG2PopupBoxingNightFrame::MakeButton(const TCHAR* Area, const TCHAR* ButtonName,
	const FString& Caption, const FLinearColor& Color, TFunction<void()> OnClicked)
{
	UPG2ControlButtonRhomboid* Button = UPG2ControlButtonRhomboid::Create(this, Area, Caption);
	Button->Name = ButtonName;
	Button->SetColor(Color);
	Button->OnReleased.AddWeakLambda(this, [OnClicked = MoveTemp(OnClicked)](UTWHUDButton*) { OnClicked(); });
	return Button;
}
