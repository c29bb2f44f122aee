#include "Popups/PG2PopupChallengedByFriend.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlFrameHeader.h"
#include "Controls/PG2ControlRectangle.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"

void UPG2PopupChallengedByFriend::Init(UTWHUDObject* NewParent)
{
	constexpr int32 HeaderType = 2;
	Super::Init(NewParent);
	GetAssets().AppendLayoutPopupInvitation(LayoutsArray);
	UPG2ControlRectangle* Frame = MakeFrame(TEXT("area_popup_bg"));
	MakePictures(Frame);
	UPG2ControlFrameHeader::Create(
		Frame, TEXT("area_header"), HeaderType, GetText(TEXT("MULTIPLAYER_FRIENDS"), TEXT("MUCHAL")));
	InvitationText = MakeText(Frame, TEXT("area_text_invitation_to_fight"),
		GetText(TEXT("POPUPS"), TEXT("YOUR FIGHTER IS READY")), GetAssets().FontHandle52);
	MakeButton(Frame, TEXT("area_btn_decline"), GetText(TEXT("POPUPS"), TEXT("FRIEND_CHALLENGE_BUTTON1")), PaletteRed,
		[this] { OnDeclinePressed(); });
	MakeButton(Frame, TEXT("area_btn_accept"), GetText(TEXT("POPUPS"), TEXT("FRIEND_CHALLENGE_BUTTON2")), PaletteGreen,
		[this] { OnAcceptPressed(); });
}

void UPG2PopupChallengedByFriend::MakePictures(UTWHUDObject* Frame)
{
	UTWHUDImage* Lights = MakeImage(Frame, TEXT("area_icon_two_hands"), TEXT("IT_background_splendor"));
	Lights->SetSize(FVector2D(Lights->GetSize().X * 1.3f));
	Lights->AlignTo(Frame, {0.5f, 0.38f}, {0.5f, 0.5f});
	Lights->SetColor({0.09f, 0.33f, 0.58f, 0.7f});
	TurnForever(*Lights);
	for (const TCHAR* Area : {TEXT("area_icon_two_boxers_right"), TEXT("area_icon_two_boxers_left")})
	{
		UTWHUDImage* Boxer = MakeImage(Frame, Area);
		Boxer->SetImageIndex(GetAssets().GetImageId(TEXT("IT_onlinefights_boxer_right")), false, true);
		Boxer->bFlipX = FString(Area).EndsWith(TEXT("left"));
	}
}

void UPG2PopupChallengedByFriend::SetChallengerName(const FString& Name)
{
	// Others may call themselves what they like, but pictures and colours are ours.
	const FString Plain = Name.Replace(TEXT("<"), TEXT(""));
	InvitationText->SetText(GetText(TEXT("ERRORMESSAGES"), TEXT("ACCEPT_1")).Replace(TEXT("[NAME]"), *Plain));
}

void UPG2PopupChallengedByFriend::OnDeclinePressed()
{
	Dismiss();
	OnDecline.ExecuteIfBound();
}

void UPG2PopupChallengedByFriend::OnAcceptPressed()
{
	Dismiss();
	OnAccept.ExecuteIfBound();
}
