#include "Menu/PG2PanelOptions.h"

#include "Career/PG2ControllerCareer.h"
#include "Controllers/PG2ControllerWidgets.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlButtonToggle.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlSlider.h"
#include "Core/OnScreenMessages.h"
#include "FirebaseKit.h"
#include "Game/PG2Consent.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Menu/DiscordLink.h"
#include "Menu/PG2ControllerOptions.h"
#include "MenuHUD/PG2HUD.h"
#include "Platform/PlatformProcess.h"
#include "Popups/PG2PopupResetProfileWidget.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Shared/PG2Utils.h"
#include "Social/PG2ControllerAppleID.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PurchaseMessages.h"

namespace
{
constexpr float FullVolume = 255.0f;
constexpr uint8 GameService = static_cast<uint8>(ESocialServiceType::SST_GameCenter);

FString GetText(const TCHAR* Key)
{
	return ::GetText(TEXT("OPTIONS"), Key);
}
}

void UPG2PanelOptions::Build()
{
	Super::Build();
	GetAssets()->AppendLayoutPanelOptions(LayoutsArray);
	GetAssets()->FillLayoutTopBar(LayoutsArray);
	ShowBackdrop(UTWHUDImage::Create(this, NAME_None), TEXT("MenuBackground"));
	UPG2ControlRectangle::Create(this, NAME_None, FLinearColor(0.0f, 0.0f, 0.0f, 0.4f))->SetSize(Size);
	UTWHUDTextBox::Create(this, TEXT("area_options_header"), GetText(TEXT("OPTIONS")),
		{.Font = GetAssets()->FontHandle100, .Alignment = TBA_Centered});

	EffectsSlider =
		MakeSlider(MakeTile(TEXT("area_sfx"), TEXT("area_text_sfx"), GetText(TEXT("SFX"))), TEXT("volume_bar_sfx"));
	MusicSlider = MakeSlider(
		MakeTile(TEXT("area_tile_music"), TEXT("area_text_music"), GetText(TEXT("MUSIC"))), TEXT("volume_bar_music"));
	MakeLinks();
	MakeLastTile();

	UTWHUDButton* Controls =
		MakeTile(TEXT("area_tile_controls"), TEXT("area_text_controls"), GetText(TEXT("CONTROLS")));
	ControlsText = UTWHUDTextBox::Create(Controls, TEXT("area_text_controls_type"), FString(),
		{.Font = GetAssets()->FontHandle52, .Alignment = TBA_Centered, .Color = PaletteGold});
	Controls->OnReleased.AddUObject(this, &UPG2PanelOptions::OnControlsPressed);
	DetailsToggle = MakeToggle(
		MakeTile(TEXT("area_tile_highdetails"), TEXT("area_text_highdetails"), GetText(TEXT("HIGH DETAILS"))),
		TEXT("area_on_off_highdetails_button"));
	DetailsToggle->OnSwitched.AddUObject(this, &UPG2PanelOptions::OnDetailsSwitched);
	BloodToggle = MakeToggle(MakeTile(TEXT("area_tile_blood"), TEXT("area_text_blood"), GetText(TEXT("BLOOD"))),
		TEXT("area_on_off_blood_button"));
	BloodToggle->OnSwitched.AddUObject(this, &UPG2PanelOptions::OnBloodSwitched);
	const UTWHUDButton* Back = MakeBackButton(TEXT("area_btn_back"));
	BackButtonEnd = Back->GetPosition().X + Back->GetSize().X;
	MakeAccountButtons();
	MakeAppleButton();
	MakeAchievementsButton();
}

void UPG2PanelOptions::MakeAppleButton()
{
	UPG2ControllerAppleID* Apple = GetGameInstance()->GetControllerAppleID();
	if (!Apple || !Apple->IsPossible())
		return;
	Apple->OnAppleLoginResult.AddWeakLambda(this, [this](bool) { RefreshAccounts(); });
	AppleButton = MakeButton(FString(), PaletteSlate,
		[this, Apple]
		{
			Report(TEXT("[Social] AppleID Button pressed"));
			Apple->IsLoggedIn() ? Apple->Logout() : Apple->Login(false);
		});
}

void UPG2PanelOptions::MakeAchievementsButton()
{
	UPG2ControllerServer* Server = GetGameInstance()->GetControllerServer();
	if (!Server)
		return;
	AchievementsButton =
		MakeButton(::GetText(TEXT("ACHIEVEMENTS"), TEXT("ACHIEVEMENTS")) + TEXT(" <icon_google_achievments>"),
			PaletteSlate, [Server] { Server->ShowUI(GameService); });
	Server->OnSocialServiceStateChanged.AddWeakLambda(this, [this](const auto&...) { RefreshAccounts(); });
}

void UPG2PanelOptions::RefreshAccounts()
{
	const UPG2ControllerOnlineSettings& Online = *GetGameInstance()->GetControllerOnlineSettings();
	const FOptionsControllerData& Settings = GetGameInstance()->GetOptionsController()->GetConfiguration();
	ResetButton->SetActive(Settings.ShowResetProfileButton);
	PrivacyButton->SetActive(Online.GetBool(TEXT("ShowInOptions"), TEXT("GDPR")));
	DiscordButton->SetActive(
		Online.GetBool(TEXT("OptionsButtonEnabled"), TEXT("Discord")) && DiscordLink::IsKnown(*GetGameInstance()));
	if (AppleButton)
	{
		AppleButton->SetActive(Settings.AppleIDLogin);
		const bool bLoggedIn = GetGameInstance()->GetControllerAppleID()->IsLoggedIn();
		AppleButton->SetCaption(
			GetText(bLoggedIn ? TEXT("SIGN_OUT_OF_APPLE") : TEXT("SIGN_IN_WITH_APPLE")) + TEXT(" <icon_apple>"));
	}
	if (AchievementsButton)
		AchievementsButton->SetActive(GetGameInstance()->GetControllerServer()->IsLoggedIn(GameService));
	ArrangeButtons();
}

void UPG2PanelOptions::ArrangeButtons()
{
	// Their slanted ends reach out of them.
	const float Gap = 0.65f * ButtonSize.Y;
	TArray<UPG2ControlButtonRhomboid*> Shown = BottomButtons;
	Shown.RemoveAll([](const UPG2ControlButtonRhomboid* Button) { return !Button->bVisible; });
	if (Shown.IsEmpty())
		return;
	const float Right = ButtonPlace.X + ButtonSize.X;
	// Closer together when there are many. They don't touch the way back.
	const float Room = (Right - BackButtonEnd) / static_cast<float>(Shown.Num()) - Gap;
	const FVector2D ShownSize(FMath::Min(ButtonSize.X, Room), ButtonSize.Y);
	for (int32 Index = 0; Index < Shown.Num(); ++Index)
	{
		Shown[Index]->SetSize(ShownSize);
		Shown[Index]->SetPosition(
			{Right - ShownSize.X - static_cast<float>(Index) * (ShownSize.X + Gap), ButtonPlace.Y});
	}
}

void UPG2PanelOptions::Report(const TCHAR* Event) const
{
	GetGameInstance()->GetControllerAnalytics()->LogDesignEvent(Event);
}

void UPG2PanelOptions::ReportChange(const TCHAR* Option) const
{
	GetGameInstance()->GetControllerAnalytics()->LogDesignEvent(
		TEXT("[Options] Option changed"), {{TEXT("Option"), Option}});
}

void UPG2PanelOptions::MakeLinks()
{
	if (UPG2ControllerStore* Store = GetGameInstance()->GetControllerStore())
		Store->OnRestoreFinished.AddWeakLambda(this,
			[this](EStoreResult Result, const TArray<FStorePurchase>& Purchases)
			{
				GetGameInstance()->GetControllerWidgets()->HideLoadingDimmer();
				if (bVisible)
					PurchaseMessages::ShowRestored(*GetHUD(), Result, !Purchases.IsEmpty());
			});
	MakeAction(TEXT("area_tile_restore_payments_button"), TEXT("area_text_restore_payments_button"),
		::GetText(TEXT("STORE"), TEXT("RESTORE")), TEXT("IT_icon_retry"), [this] { RestorePurchases(); });
	MakeAction(TEXT("area_tile_terms_of_service"), TEXT("area_text_terms_of_service"),
		GetText(TEXT("TERMS OF SERVICE")), TEXT("IT_daily_task_icon_complete"),
		[this] {
			FPlatformProcess::LaunchURL(
				*GetGameInstance()->GetOptionsController()->GetConfiguration().TermsOfServiceURL);
		});
	MakeAction(TEXT("area_tile_support"), TEXT("area_text_support"), GetText(TEXT("OPT_SUPP")), TEXT("IT_button_info"),
		[this] { OpenSupport(); });
	MakeAction(TEXT("area_tile_credits"), TEXT("area_text_credits"), GetText(TEXT("CREDITS")),
		TEXT("IT_area_friends_icon"),
		[this]
		{
			GetNavigation()->OpenPanel(TEXT("credits"));
			FOnScreenMessages::Get().Add(
				5.0f, FColor::Green, TEXT(" COUNTRY NETWORK CODE ") + PG2Utils::GetDeviceCountryCode());
		});
}

void UPG2PanelOptions::MakeLastTile()
{
	const TCHAR* const Area = TEXT("area_tile_download_all_data");
	const TCHAR* const TextArea = TEXT("area_text_download_all_data");
	if (GetGameInstance()->GetControllerOnlineSettings()->GetBool(
			TEXT("ResetProfileEnabled"), TEXT("OptionsConfiguration"), false))
	{
		UTWHUDButton* Reset = MakeAction(Area, TextArea, GetText(TEXT("RESET_DELETE_PROFILE")), TEXT("IT_icon_x"),
			[this] { UPG2PopupResetProfileWidget::Open(*GetHUD()); });
		UPG2ControlRectangle* Warning =
			UPG2ControlRectangle::Create(Reset, NAME_None, PaletteRed.CopyWithNewOpacity(0.45f));
		Warning->SetSize(Reset->GetSize());
		// Over the tile's face, under all that it says.
		Warning->SetParentAt(Reset, 1);
		return;
	}
	// All content comes with the game.
	UTWHUDButton* Download = MakeTile(Area, TextArea, GetText(TEXT("DOWNLOADING_COMPLETE")));
	Download->bAnimateOnTouch = false;
	UTWHUDImage::Create(Download, NAME_None, GetAssets()->GetImageId(TEXT("IT_icon_checked")))
		->AlignToParent({0.5f, 0.7f}, {0.5f, 0.7f});
}

void UPG2PanelOptions::MakeAccountButtons()
{
	ResetButton = MakeButton(
		GetText(TEXT("RESET_PROFILE")), PaletteRed, [this] { UPG2PopupResetProfileWidget::Open(*GetHUD()); });
	PrivacyButton = MakeButton(GetText(TEXT("PRIVACY_SETTINGS")), PaletteSlate,
		[this] { PG2Consent::ShowPrivacyOptions(*GetGameInstance()); });
	DiscordButton = MakeButton(FString(), FLinearColor(0.482f, 0.455f, 0.898f),
		[this]
		{
			DiscordLink::Open(*GetGameInstance(), TEXT("Options"));
			ShowDiscord();
		});
}

UPG2ControlButtonRhomboid* UPG2PanelOptions::MakeButton(
	const FString& Text, const FLinearColor& Color, const TFunction<void()>& Action)
{
	UPG2ControlButtonRhomboid* Button = UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_apple_id"), Text);
	Button->SetColor(Color);
	ButtonPlace = Button->GetPosition();
	ButtonSize = Button->GetSize();
	BottomButtons.Add(Button);
	Button->OnReleased.AddWeakLambda(this, [Action](UTWHUDButton*) { Action(); });
	return Button;
}

UTWHUDButton* UPG2PanelOptions::MakeTile(const TCHAR* Area, const TCHAR* TextArea, const FString& Text)
{
	UTWHUDButton* Tile = MakeTileButton(Area);
	MakeGround(Tile);
	UTWHUDTextBox* Caption = UTWHUDTextBox::Create(Tile, TextArea, Text,
		{.Font = GetAssets()->FontHandle52, .Alignment = TBA_Left | TBA_Middle, .AdjustPosition = EHOAP_LEFT});
	// Some areas are meant for two lines.
	Caption->SetSize(FVector2D(Caption->GetSize().X, 112.0f * Owner->UIScale));
	Caption->SetPositionY(11.0f * Owner->UIScale);
	return Tile;
}

void UPG2PanelOptions::MakeGround(UTWHUDButton* Tile)
{
	const FName Effects(TEXT("area_sfx"));
	if (Tile->Name == FName(TEXT("area_tile_music")))
		return;
	const bool bLeft = Tile->Name == Effects || Tile->Name == FName(TEXT("area_tile_controls"))
		|| Tile->Name == FName(TEXT("area_tile_download_all_data"));
	UTWHUDImage* Ground = UTWHUDImage::Create(Tile, bLeft ? TEXT("img_background_left") : TEXT("img_background_right"));
	Ground->ScaleWidthByHUDFactor();
	Ground->Alpha = 0.5f;
	Ground->bFlipX = Tile->Name == Effects;
	// One picture shines through many tiles, and fills each of them.
	const FVector2D Room = Tile->GetSize();
	Ground->SetSize({FMath::Max(Ground->GetSize().X, Room.X), Ground->GetSize().Y});
	Ground->SetPosition({FMath::Clamp(Ground->GetPosition().X, Room.X - Ground->GetSize().X, 0.0f),
		FMath::Clamp(Ground->GetPosition().Y, Room.Y - Ground->GetSize().Y, 0.0f)});
	Tile->bClipChildren = true;
	// Below the line along the tile's edge.
	Ground->SetParentAt(Tile, 1);
}

UTWHUDButton* UPG2PanelOptions::MakeAction(
	const TCHAR* Area, const TCHAR* TextArea, const FString& Text, const TCHAR* Icon, const TFunction<void()>& Action)
{
	UTWHUDButton* Tile = MakeTile(Area, TextArea, Text);
	UTWHUDImage* Sign = UTWHUDImage::Create(Tile, NAME_None, GetAssets()->GetImageId(Icon));
	const float Height = Tile->GetSize().Y * 0.4f;
	Sign->SetSize(Sign->GetSize() * (Height / FMath::Max(Sign->GetSize().Y, 1.0f)));
	Sign->AlignToParent({0.5f, 0.7f}, {0.5f, 0.5f});
	Tile->OnReleased.AddWeakLambda(this, [Action](UTWHUDButton*) { Action(); });
	return Tile;
}

UPG2ControlSlider* UPG2PanelOptions::MakeSlider(UTWHUDButton* Tile, const TCHAR* Area)
{
	FSliderSetup Setup;
	Setup.ThumbImageIndex = GetAssets()->GetImageId(TEXT("IT_volume_slider_big"));
	UPG2ControlSlider* Slider = UPG2ControlSlider::Create(Tile, Area, Setup);
	Slider->ScaleWidthByHUDFactor();
	Slider->OnValueChanged.AddUObject(this, &UPG2PanelOptions::OnVolumeChanged);
	for (auto* End : {&Slider->OnReleased, &Slider->OnTouchLeft})
		End->AddWeakLambda(this, [this](UPG2ControlSlider*) { SaveProfile(); });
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

void UPG2PanelOptions::OnProfileReplaced()
{
	const FPlayerOptions& Options = GetPlayerProfile()->GetOptions();
	EffectsSlider->SetValueX(Options.EffectsVolume / FullVolume);
	MusicSlider->SetValueX(Options.MusicVolume / FullVolume);
	BloodToggle->SetState(Options.bBloodShown);
	DetailsToggle->SetState(!GetGameInstance()->IsLowQualityDeviceProfile());
	ShowControls();
	ShowDiscord();
}

void UPG2PanelOptions::OnShow()
{
	OnProfileReplaced();
	RefreshAccounts();
	GetGameInstance()->GetControllerAnalytics()->LogEvent(TEXT("menu.enterOptions"));
	FFirebaseKitCore::Get().Log(TEXT("Entered options"));
	Report(TEXT("Options Panel"));
}

void UPG2PanelOptions::RestorePurchases()
{
	constexpr float MostSeconds = 6.0f;
	UPG2ControllerWidgets* Widgets = GetGameInstance()->GetControllerWidgets();
	Widgets->ShowLoadingDimmer();
	GetGameInstance()->GetTimerManager().SetTimer(
		RestoreTimer, Widgets, &UPG2ControllerWidgets::HideLoadingDimmer, MostSeconds);
	GetGameInstance()->GetControllerStore()->RestorePurchases();
}

void UPG2PanelOptions::OpenSupport()
{
	const int32 Device =
		GetGameInstance()->GetControllerServer() ? GetGameInstance()->GetControllerServer()->GetDeviceId() : 0;
	FPlatformProcess::LaunchURL(*GetGameInstance()
									 ->GetOptionsController()
									 ->GetConfiguration()
									 .SupportURL.Replace(TEXT("<DEVICEID>"), *FString::FromInt(Device))
									 .Replace(TEXT("<BUILDVERSION>"), *GetGameInstance()->GetGameVersion()));
}

void UPG2PanelOptions::ShowDiscord()
{
	const bool bKnown = GetPlayerProfile()->GetMenuMarks().bDiscordVisited;
	DiscordButton->SetCaption(::GetText(TEXT("POPUPS"), bKnown ? TEXT("DISCORD_VISIT_PG2") : TEXT("DISCORD_JOIN_PG2"))
		+ TEXT(" <discord_icon>"));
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
	const bool bShown = Toggle->GetState() == 1;
	GetPlayerProfile()->GetOptions().bBloodShown = bShown;
	Report(bShown ? TEXT("[Options] Blood turned on") : TEXT("[Options] Blood turned off"));
	SaveProfile();
	ReportChange(TEXT("Blood"));
}

void UPG2PanelOptions::OnDetailsSwitched(UPG2ControlButtonToggle* Toggle)
{
	const bool bHigh = Toggle->GetState() != 0;
	GetGameInstance()->SetLowQualityDeviceProfile(!bHigh);
	Report(bHigh ? TEXT("[Options] High details turned on") : TEXT("[Options] Low details turned on"));
	GetHUD()->ShowMessagePopup(false,
		{{SMK_Title, GetText(TEXT("OPTIONS"))}, {SMK_Message, GetText(TEXT("RESTART_TAKE_EFFECT"))},
			{SMK_CenterButton, GetText(TEXT("OK"))}});
	ReportChange(TEXT("High details"));
}

void UPG2PanelOptions::OnControlsPressed(UTWHUDButton* Button)
{
	if (!bControlsUnlocked)
		return;
	int32& ParryControls = GetPlayerProfile()->GetOptions().ParryControls;
	ParryControls = ParryControls == 0;
	Report(ParryControls ? TEXT("[Options] Controls Parry+ select") : TEXT("[Options] Controls Simple select"));
	InterfaceSound::Play(TEXT("CUE_GUI_pickingControls"));
	ShowControls();
	SaveProfile();
}

void UPG2PanelOptions::ShowControls()
{
	// A beginner has enough to learn.
	constexpr int32 ControlsStage = 9;
	const UPG2ControllerCareer* Career = GetGameInstance()->GetControllerCareer();
	bControlsUnlocked = !Career || Career->GetTotalCareerProgress() >= ControlsStage;
	const bool bSimple = GetPlayerProfile()->GetOptions().ParryControls == 0;
	if (!bControlsUnlocked)
		ControlsText->SetText(::GetText(TEXT("TRAINING"), TEXT("TR LOCKED")) + TEXT(" <icon_locked>"));
	else if (bSimple)
		ControlsText->SetText(GetText(TEXT("OPTIONS_PARRY_OFF")) + TEXT(" <icon_controls_simple>"));
	else
		ControlsText->SetText(GetText(TEXT("OPTIONS_PARRY_ON")) + TEXT(" <icon_controls_parry>"));
	ControlsText->SetTextColor(bControlsUnlocked ? PaletteGold : PaletteGrey70);
}

void UPG2PanelOptions::SaveProfile()
{
	GetPlayerProfile()->Save();
}
