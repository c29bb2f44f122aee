#include "Menu/PG2PanelOptions.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlButtonToggle.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlSlider.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Menu/PG2ControllerOptions.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupResetProfileWidget.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"

namespace
{
constexpr float FullVolume = 255.0f;

FString GetText(const TCHAR* Key)
{
	return ::GetText(TEXT("OPTIONS"), Key);
}
}

void UPG2PanelOptions::Build()
{
	GetAssets()->AppendLayoutPanelOptions(LayoutsArray);
	ShowBackdrop(UTWHUDImage::Create(this, NAME_None), TEXT("MenuBackground"));
	UPG2ControlRectangle::Create(this, NAME_None, FLinearColor(0.0f, 0.0f, 0.0f, 0.4f))->SetSize(Size);
	UTWHUDTextBox::Create(
		this, TEXT("area_options_header"), GetText(TEXT("OPTIONS")), GetAssets()->FontHandle100, false, TBA_Centered);

	EffectsSlider = MakeSlider(MakeTile(TEXT("area_sfx"), TEXT("area_text_sfx"), TEXT("SFX")), TEXT("volume_bar_sfx"));
	MusicSlider =
		MakeSlider(MakeTile(TEXT("area_tile_music"), TEXT("area_text_music"), TEXT("MUSIC")), TEXT("volume_bar_music"));
	MakeLink(TEXT("area_tile_restore_payments_button"), TEXT("area_text_restore_payments_button"), TEXT("RESTORE"),
		TEXT("store"));
	// All content comes with the game.
	UTWHUDButton* Download = MakeTile(
		TEXT("area_tile_download_all_data"), TEXT("area_text_download_all_data"), TEXT("DOWNLOADING_COMPLETE"));
	Download->bAnimateOnTouch = false;
	UTWHUDImage::Create(Download, NAME_None, GetAssets()->GetImageId(TEXT("IT_icon_checked")))
		->AlignToParent({0.5f, 0.7f}, {0.5f, 0.7f});
	MakeLink(TEXT("area_tile_terms_of_service"), TEXT("area_text_terms_of_service"), TEXT("TERMS OF SERVICE"),
		TEXT("terms"));
	MakeLink(TEXT("area_tile_support"), TEXT("area_text_support"), TEXT("OPT_SUPP"), TEXT("support"));

	UTWHUDButton* Controls = MakeTile(TEXT("area_tile_controls"), TEXT("area_text_controls"), TEXT("CONTROLS"));
	ControlsText = UTWHUDTextBox::Create(Controls, TEXT("area_text_controls_type"), FString(),
		GetAssets()->FontHandle52, false, TBA_Centered, PaletteGold);
	Controls->OnReleased.AddUObject(this, &UPG2PanelOptions::OnControlsPressed);
	DetailsToggle =
		MakeToggle(MakeTile(TEXT("area_tile_highdetails"), TEXT("area_text_highdetails"), TEXT("HIGH DETAILS")),
			TEXT("area_on_off_highdetails_button"));
	DetailsToggle->OnSwitched.AddUObject(this, &UPG2PanelOptions::OnDetailsSwitched);
	BloodToggle = MakeToggle(
		MakeTile(TEXT("area_tile_blood"), TEXT("area_text_blood"), TEXT("BLOOD")), TEXT("area_on_off_blood_button"));
	BloodToggle->OnSwitched.AddUObject(this, &UPG2PanelOptions::OnBloodSwitched);
	MakeLink(TEXT("area_tile_credits"), TEXT("area_text_credits"), TEXT("CREDITS"), TEXT("credits"));
	MakeBackButton(TEXT("area_IT_icon_back"));
	UPG2ControlButtonRhomboid* Reset =
		UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_apple_id"), GetText(TEXT("RESET_PROFILE")));
	Reset->SetColor(PaletteSlate);
	Reset->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { UPG2PopupResetProfileWidget::Open(*GetHUD()); });
	ResetButton = Reset;
}

UTWHUDButton* UPG2PanelOptions::MakeTile(const TCHAR* Area, const TCHAR* TextArea, const TCHAR* TextKey)
{
	UTWHUDButton* Tile = MakeTileButton(Area);
	UTWHUDTextBox* Caption = UTWHUDTextBox::Create(Tile, TextArea, GetText(TextKey), GetAssets()->FontHandle52, false,
		TBA_Left | TBA_Middle, FLinearColor::White, true, EHOAP_LEFT);
	// Some areas are meant for two lines.
	Caption->SetSize(FVector2D(Caption->GetSize().X, 112.0f * Owner->UIScale));
	Caption->SetPositionY(11.0f * Owner->UIScale);
	return Tile;
}

void UPG2PanelOptions::MakeLink(const TCHAR* Area, const TCHAR* TextArea, const TCHAR* TextKey, const TCHAR* MenuName)
{
	UTWHUDButton* Tile = MakeTile(Area, TextArea, TextKey);
	AddPadlockIfClosed(Tile, MenuName, {0.5f, 0.7f});
	Tile->OnReleased.AddWeakLambda(this, [this, MenuName](UTWHUDButton*) { GetNavigation()->OpenPanel(MenuName); });
}

UPG2ControlSlider* UPG2PanelOptions::MakeSlider(UTWHUDButton* Tile, const TCHAR* Area)
{
	FSliderSetup Setup;
	Setup.ThumbImageIndex = GetAssets()->GetImageId(TEXT("IT_volume_slider_big"));
	UPG2ControlSlider* Slider = UPG2ControlSlider::Create(Tile, Area, Setup);
	Slider->ScaleWidthByHUDFactor();
	Slider->OnValueChanged.AddUObject(this, &UPG2PanelOptions::OnVolumeChanged);
	Slider->OnReleased.AddWeakLambda(this, [this](UPG2ControlSlider*) { SaveProfile(); });
	Tile->bAnimateOnTouch = false;
	return Slider;
}

UPG2ControlButtonToggle* UPG2PanelOptions::MakeToggle(UTWHUDButton* Tile, const TCHAR* Area)
{
	UPG2ControlButtonToggle* Toggle =
		UPG2ControlButtonToggle::Create(Tile, Area, GetText(TEXT("OFF")), GetText(TEXT("ON")));
	Toggle->AlignToX(Tile, 0.5f, 0.5f);
	Tile->bAnimateOnTouch = false;
	return Toggle;
}

void UPG2PanelOptions::OnShow()
{
	const FPlayerOptions& Options = GetPlayerProfile()->GetOptions();
	EffectsSlider->SetValueX(Options.EffectsVolume / FullVolume);
	MusicSlider->SetValueX(Options.MusicVolume / FullVolume);
	BloodToggle->SetState(Options.bBloodShown);
	DetailsToggle->SetState(!GetGameInstance()->IsLowQualityDeviceProfile());
	ShowControls();
	UPG2ControllerOptions* Settings = GetGameInstance()->GetOptionsController();
	Settings->ReadConfiguration();
	ResetButton->SetActive(Settings->GetConfiguration().ShowResetProfileButton);
}

void UPG2PanelOptions::OnVolumeChanged(UPG2ControlSlider* Slider, float Volume, float Unused)
{
	if (Slider == EffectsSlider)
		Owner->SetSFXVolume(Volume);
	else
		Owner->SetMusicVolume(Volume);
}

void UPG2PanelOptions::OnBloodSwitched(UPG2ControlButtonToggle* Toggle)
{
	GetPlayerProfile()->GetOptions().bBloodShown = Toggle->GetState() == 1;
	SaveProfile();
}

void UPG2PanelOptions::OnDetailsSwitched(UPG2ControlButtonToggle* Toggle)
{
	GetGameInstance()->SetLowQualityDeviceProfile(Toggle->GetState() == 0);
	GetHUD()->ShowMessagePopup(false,
		{{SMK_Title, GetText(TEXT("OPTIONS"))}, {SMK_Message, GetText(TEXT("RESTART_TAKE_EFFECT"))},
			{SMK_CenterButton, GetText(TEXT("OK"))}});
}

void UPG2PanelOptions::OnControlsPressed(UTWHUDButton* Button)
{
	int32& ParryControls = GetPlayerProfile()->GetOptions().ParryControls;
	ParryControls = ParryControls == 0;
	ShowControls();
	SaveProfile();
}

void UPG2PanelOptions::ShowControls()
{
	const bool bSimple = GetPlayerProfile()->GetOptions().ParryControls == 0;
	ControlsText->SetText(GetText(bSimple ? TEXT("OPTIONS_PARRY_OFF") : TEXT("OPTIONS_PARRY_ON")));
}

void UPG2PanelOptions::SaveProfile()
{
	GetPlayerProfile()->Save();
}
