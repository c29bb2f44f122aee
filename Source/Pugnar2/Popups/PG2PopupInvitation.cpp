#include "Popups/PG2PopupInvitation.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlFrameHeader.h"
#include "Controls/PG2ControlRectangle.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"

void UPG2PopupInvitation::Init(UTWHUDObject* NewParent)
{
	constexpr int32 HeaderType = 2;
	Super::Init(NewParent);
	GetAssets().AppendLayoutPopupInvitation(LayoutsArray);
	UPG2ControlRectangle* Frame = MakeFrame(TEXT("area_popup_bg"));
	UTWHUDImage* Rays = MakeImage(Frame, TEXT("area_icon_two_hands"), TEXT("IT_background_splendor"));
	Rays->SetSize(FVector2D(Rays->GetSize().X * 1.2f));
	Rays->AlignTo(Frame, {0.5f, 0.4f}, {0.5f, 0.5f});
	Rays->SetColor({0.09f, 0.33f, 0.58f, 0.7f});
	TurnForever(*Rays);
	Icon = MakeImage(Frame, TEXT("area_icon_two_hands"));
	Icon->SetImageIndex(GetAssets().GetImageId(TEXT("IT_area_icon_two_hands")), false, true);
	SecondIcon = MakeImage(Frame, TEXT("area_icon_two_hands"));
	SecondIcon->SetImageIndex(GetAssets().GetImageId(TEXT("IT_area_icon_x")), false, true);
	SecondIcon->SetActive(false);
	Header = UPG2ControlFrameHeader::Create(
		Frame, TEXT("area_header"), HeaderType, GetText(TEXT("MULTIPLAYER_FRIENDS"), TEXT("MUCHAL")));
	DescriptionText = MakeText(Frame, TEXT("area_text_invitation_to_fight"),
		GetText(TEXT("POPUPS"), TEXT("YOUR FIGHTER IS READY")), GetAssets().FontHandle52);
	FirstButton =
		MakeButton(Frame, TEXT("area_btn_decline"), FString(), PaletteRed, [this] { CloseAndRun(OnFirstButton); });
	MiddleButton = MakeButton(Frame, TEXT("area_btn_ok"), FString(), PaletteGreen, [this] { OnMiddleClicked(); });
	ThirdButton =
		MakeButton(Frame, TEXT("area_btn_accept"), FString(), PaletteGreen, [this] { CloseAndRun(OnThirdButton); });
	SetButtons(1);
}

void UPG2PopupInvitation::SetButtons(
	int32 Count, const FString& FirstCaption, const FString& MiddleCaption, const FString& ThirdCaption)
{
	const auto Show = [](UPG2ControlButtonRhomboid* Button, bool bShown, const FString& Caption, const FString& Usual)
	{
		Button->SetActive(bShown);
		Button->SetCaption(Caption.Len() > 1 ? Caption : Usual);
	};
	const FString Accept = GetText(TEXT("CAREER"), TEXT("ACCEPT"));
	const FString Decline = GetText(TEXT("MAIN_MENU"), TEXT("DECLINE_THIS"));
	const bool bOne = Count == 1;
	Show(FirstButton, Count == 2 || Count == 3, FirstCaption, Accept);
	Show(MiddleButton, bOne || Count == 3, bOne ? FirstCaption : MiddleCaption,
		bOne ? GetText(TEXT("ERRORMESSAGES"), TEXT("EMSG OK")) : GetText(TEXT("MAIN_MENU"), TEXT("DECLINE_ALL")));
	Show(ThirdButton, Count == 2 || Count == 3, Count == 2 ? MiddleCaption : ThirdCaption, Decline);
	SetFirstAccepts(true);
}

void UPG2PopupInvitation::AskNoOrYes()
{
	const TCHAR* const Texts = TEXT("ERRORMESSAGES");
	SetButtons(2, GetText(Texts, TEXT("EMSG NO")), GetText(Texts, TEXT("EMSG YES")));
	SetFirstAccepts(false);
}

void UPG2PopupInvitation::SetFirstAccepts(bool bAccepts)
{
	bFirstAccepts = bAccepts;
	FirstButton->SetColor(bAccepts ? PaletteGreen : PaletteRed);
	ThirdButton->SetColor(bAccepts ? PaletteRed : PaletteGreen);
}

void UPG2PopupInvitation::SetIcon(const TCHAR* AtlasItem)
{
	constexpr float Gap = 2.0f;
	Icon->SetImageIndex(GetAssets().GetImageId(AtlasItem), true);
	Icon->AlignToX(Icon->Parent, 0.5f, 0.5f);
	DescriptionText->SetPositionY(Icon->GetPosition().Y + Icon->GetSize().Y + Gap * Owner->UIScale);
}

void UPG2PopupInvitation::SetTexts(const FString& HeaderText, const FString& Description)
{
	Header->Title->SetText(HeaderText);
	DescriptionText->SetText(Description);
}

void UPG2PopupInvitation::SetSecondIconVisible(bool bVisible)
{
	SecondIcon->SetActive(bVisible);
}

void UPG2PopupInvitation::CloseAndRun(FSimpleDelegate& Action)
{
	Dismiss();
	std::exchange(Action, FSimpleDelegate()).ExecuteIfBound();
}

void UPG2PopupInvitation::OnMiddleClicked()
{
	// What follows may want to know that the popup is still there.
	std::exchange(OnMiddleButton, FSimpleDelegate()).ExecuteIfBound();
	Dismiss();
}

void UPG2PopupInvitation::OnCloseRequested()
{
	if (ThirdButton->bActive)
		CloseAndRun(bFirstAccepts ? OnThirdButton : OnFirstButton);
	else
		OnMiddleClicked();
}
