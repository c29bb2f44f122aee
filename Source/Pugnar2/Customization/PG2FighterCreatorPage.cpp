#include "Customization/PG2FighterCreatorPage.h"

#include "Appearance/PG2CustomizationComponent.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlSlider.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Menu/PG2BoxerMenu.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Server/PG2ControllerServer.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Social/PG2SocialSubsystem.h"

void UPG2FighterCreatorPage::BuildOn(UTWHUDObject* NewParent)
{
	Init(NewParent);
	SetSize(Owner->GetScreenSize());
	Build();
	SetActive(false);
}

FString UPG2FighterCreatorPage::GetCreatorText(const TCHAR* Key)
{
	return GetText(TEXT("FIGHTER_CREATOR"), Key);
}

UPG2FighterProfile* UPG2FighterCreatorPage::GetFighter() const
{
	return GetPlayerProfile() ? GetPlayerProfile()->GetCurrentFighter() : nullptr;
}

void UPG2FighterCreatorPage::DressBoxer(bool bWithLooks)
{
	if (const APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance())
		Boxer->CustomizationComponent->LoadFromProfile(GetFighter(), !bWithLooks);
}

bool UPG2FighterCreatorPage::AskForOwnBody(const FSimpleDelegate& OnTakenOff, const FSimpleDelegate& OnKept)
{
	constexpr ECustomizableAppearanceType Body = ECustomizableAppearanceType::ECAT_Body;
	if (!GetFighter()->GetEquippedItem(Body))
		return false;
	const auto GetPopupText = [](const TCHAR* Key) { return GetText(TEXT("POPUPS"), Key); };
	const auto TakeOff = [this, OnTakenOff]
	{
		GetFighter()->SetEquippedItem(Body, FString());
		OnTakenOff.ExecuteIfBound();
		DressBoxer(true);
	};
	GetHUD()->ShowMessagePopup(OnKept.IsBound(),
		{{SMK_Title, GetPopupText(TEXT("BOXERS_APPERANCE_NOW_HEADER"))},
			{SMK_Message, GetPopupText(TEXT("BOXERS_APPERANCE_NOW"))},
			{SMK_RightButton, GetPopupText(TEXT("UNEQUIP_SKIN_POPUP")),
				FSimpleDelegate::CreateWeakLambda(this, TakeOff)},
			{.Kind = SMK_LeftButton, .Text = GetPopupText(TEXT("NO_THANKS_POPUP")), .Action = OnKept, .bBack = true}});
	return true;
}

UTWHUDButton* UPG2FighterCreatorPage::MakeTile(
	const FTilePattern& Pattern, const FName& Area, const FString& Caption, const FString& Icon)
{
	UTWHUDButton* Tile = MakeTileButton(Pattern.Tile);
	UTWHUDTextBox::Create(
		Tile, Pattern.Caption, Caption, {.Font = GetAssets()->FontHandle52, .AdjustPosition = EHOAP_LEFT});
	if (!Icon.IsEmpty())
		UTWHUDImage::Create(Tile, Pattern.Icon, INDEX_NONE, EHOAP_RIGHT)
			->SetImageIndex(GetAssets()->GetImageId(Icon), false, true);
	Tile->Name = Area;
	Tile->PositionFromLayoutArea(Area);
	return Tile;
}

UTWHUDButton* UPG2FighterCreatorPage::MakeFacebookButton(const FName& Area)
{
	UTWHUDButton* Button = UTWHUDButton::Create(this, Area);
	UTWHUDImage* Icon = UTWHUDImage::Create(Button, NAME_None);
	Icon->SetSize(Button->GetSize());
	Icon->SetImageIndex(GetAssets()->GetImageId(TEXT("IT_social_facebook")), false, true);
	Button->OnReleased.AddWeakLambda(this,
		[this](UTWHUDButton*)
		{
			if (UPG2ControllerServer* Server = GetGameInstance()->GetControllerServer())
				Server->LogIn(static_cast<uint8>(ESocialServiceType::SST_Facebook));
		});
	if (UPG2ControllerServer* Server = GetGameInstance()->GetControllerServer())
		Server->OnSocialServiceStateChanged.AddWeakLambda(this,
			[this, Button](ESocialServiceType, ESocialServiceState)
			{
				if (IsOnFacebook())
					Button->SetActive(false);
			});
	return Button;
}

bool UPG2FighterCreatorPage::IsOnFacebook() const
{
	const UPG2ControllerServer* Server = GetGameInstance()->GetControllerServer();
	return Server && Server->IsLoggedIn(static_cast<uint8>(ESocialServiceType::SST_Facebook));
}

void UPG2FighterCreatorPage::MarkChoice(UTWHUDButton* Choice)
{
	constexpr float Thickness = 8.0f;
	if (ChoiceFrame)
		ChoiceFrame->SetActive(Choice != nullptr);
	if (!Choice)
		return;
	if (!ChoiceFrame)
	{
		ChoiceFrame = UPG2ControlRectangle::Create(Choice, NAME_None, PaletteGold);
		ChoiceFrame->OutlineThickness = Thickness * Owner->UIScale;
	}
	ChoiceFrame->SetParent(Choice);
	ChoiceFrame->SetPosition({});
	ChoiceFrame->SetSize(Choice->GetSize());
}

UPG2ControlSlider* UPG2FighterCreatorPage::MakeSlider(
	UTWHUDObject* Row, const FName& TextArea, const FName& BarArea, const FString& Caption) const
{
	UTWHUDTextBox::Create(Row, TextArea, Caption,
		{.Font = GetAssets()->FontHandle40,
			.bWraps = true,
			.Alignment = TBA_Left | TBA_Middle,
			.AdjustPosition = EHOAP_LEFT});
	FSliderSetup Setup;
	Setup.ThumbImageIndex = GetAssets()->GetImageId(TEXT("IT_volume_slider_big"));
	Setup.InitialValue = {0.5f, 0.0f};
	UPG2ControlSlider* Slider = UPG2ControlSlider::Create(Row, BarArea, Setup);
	Slider->ScaleWidthByHUDFactor();
	return Slider;
}
