#include "Social/PG2PanelMenuFriendsInvite.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlStandardScrollbox.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "MenuHUD/PG2HUD.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2FriendsManager.h"
#include "Social/FriendsUI.h"
#include "Social/PG2ControllerAvatars.h"
#include "UI/Canvas/Texture2D.h"

static constexpr int32 MostInvitations = 50;

UPG2FramePGFriendsInvite* UPG2FramePGFriendsInvite::Create(UTWHUDObject* Parent, const FOnlineUser& Friend)
{
	UPG2FramePGFriendsInvite* Row = Make<UPG2FramePGFriendsInvite>(Parent, Friend.Id);
	Row->NameText->SetText(Friend.Name);
	Row->ShowPicture(Friend.GetAttribute(TEXT("avatarurl")));
	return Row;
}

void UPG2FramePGFriendsInvite::Init(UTWHUDObject* NewParent, const FString& InId, const FName& GreyArea)
{
	constexpr FLinearColor Ground(0.02f, 0.03f, 0.06f, 0.85f);
	Super::Init(NewParent, TEXT("area_last_played_frame"));
	Id = InId;
	UPG2ControlRectangle::Create(this, NAME_None, Ground)->SetSize(GetSize());
	FriendsUI::MakeGreyArea(this, GreyArea);
	NameText = UTWHUDTextBox::Create(this, TEXT("area_text_name_of_friend_lp"), FString(),
		{.Font = UPG2HUDAssets::Get()->FontHandle52, .Alignment = TBA_Left | TBA_Middle});
	Tick = UTWHUDImage::Create(this, TEXT("area_icon_switchbtn_last_played_on"));
	SetTicked(false);
	UTWHUDButton* Touch = UTWHUDButton::Create(this);
	Touch->SetSize(GetSize());
	Touch->bAnimateOnTouch = false;
	Touch->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { OnClicked.ExecuteIfBound(); });
}

void UPG2FramePGFriendsInvite::ShowPicture(const FString& Url)
{
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	UTWHUDImage* Picture =
		UTWHUDImage::Create(this, TEXT("area_icon_lp_avatar"), Assets.GetImageId(TEXT("IT_icon_avatar_basic")));
	const auto OnPicture = [this, Picture](UTexture2D* Texture)
	{
		FriendsUI::TellDevelopers(TEXT("Downloaded avatar ") + Id);
		Picture->SetTexture(Texture, false, false, FVector2D(), FVector2D(Texture->GetSizeX(), Texture->GetSizeY()));
	};
	if (!Url.IsEmpty())
		UPG2ControllerAvatars::RequestPicture(Url, Id, FPG2OnPicture::CreateWeakLambda(Picture, OnPicture));
}

void UPG2FramePGFriendsInvite::SetTicked(bool bNewTicked)
{
	bTicked = bNewTicked;
	const TCHAR* const Item = bTicked ? TEXT("IT_icon_checked") : TEXT("IT_icon_x");
	Tick->SetImageIndex(UPG2HUDAssets::Get()->GetImageId(Item), false, true);
	Tick->Alpha = bTicked ? 1.0f : 0.3f;
}

void UPG2PanelMenuFriendsInvite::Init(UTWHUDObject* NewParent)
{
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	Super::Init(NewParent);
	SetSize(NewParent->GetSize());
	UTWHUDObject* Head = UTWHUDObject::Create(this, TEXT("area_news_frame2"));
	UPG2MenuPanel::MakeTileFace(Head);
	HintText = UTWHUDTextBox::Create(this, TEXT("area_news_frame2"), FString(),
		{.Font = Assets.FontHandle52, .bWraps = true, .Alignment = TBA_Centered});
	ListBox = UPG2ControlStandardScrollbox::Create(this, TEXT("area_player_list_frame"));
	InviteButton =
		UPG2ControlButtonRhomboid::Create(this, TEXT("area_icon_invite"), FriendsUI::GetText(TEXT("INVITE")));
	InviteButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Invite(); });
	UPG2ControlButtonRhomboid::Create(this, TEXT("area_icon_all"), FriendsUI::GetText(TEXT("ALL")))
		->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { TickAll(); });
	SetActive(false);
}

UPG2GameInstance& UPG2PanelMenuFriendsInvite::GetGame() const
{
	return *Owner->GetGameInstance<UPG2GameInstance>();
}

UTWHUDObject* UPG2PanelMenuFriendsInvite::GetList() const
{
	return ListBox->ScrollArea;
}

bool UPG2PanelMenuFriendsInvite::ListPeople()
{
	OnHide();
	if (UPG2ControllerGameEvents* Events = GetGame().GetControllerGameEvents())
		Events->SendEvent(EGameEvent::InvitationsEntered);
	return GetGame().GetControllerServer()->GetFriendsManager()->GetInvitableFriends(ESocialServiceType::SST_Facebook,
		FOnSocialFriends::CreateUObject(this, &UPG2PanelMenuFriendsInvite::OnFriendsReceived));
}

void UPG2PanelMenuFriendsInvite::OnHide()
{
	for (UPG2FramePGFriendsInvite* Row : Rows)
		Row->Destroy();
	Rows.Empty();
	InviteButton->Disable();
	HintText->SetText(FriendsUI::GetText(HintKey));
}

void UPG2PanelMenuFriendsInvite::OnFriendsReceived(const TArray<FOnlineUser>& Friends, bool bSuccess)
{
	FriendsUI::TellDevelopers(TEXT("Downloaded invitable friends ") + LexToString(bSuccess));
	// The player may have looked away and back.
	if (!bSuccess || !Rows.IsEmpty())
		return;
	for (const FOnlineUser& Friend : Friends)
		AddRow(*UPG2FramePGFriendsInvite::Create(GetList(), Friend));
}

void UPG2PanelMenuFriendsInvite::AddRow(UPG2FramePGFriendsInvite& Row)
{
	const UTWHUDObject* Gap = UTWHUDObject::Create(&Row, TEXT("area_distance_Between_last_played_frames"));
	Row.SetPosition({0.0f, (Row.GetSize().Y + Gap->GetSize().Y) * static_cast<float>(Rows.Num())});
	Row.OnClicked.BindWeakLambda(this, [this, &Row] { Toggle(Row); });
	Rows.Add(&Row);
	GetList()->SetSize({ListBox->GetSize().X, Row.GetPosition().Y + Row.GetSize().Y});
}

TArray<FString> UPG2PanelMenuFriendsInvite::GetTickedIds() const
{
	TArray<FString> Ids;
	for (const UPG2FramePGFriendsInvite* Row : Rows)
	{
		if (Row->IsTicked())
			Ids.Add(Row->GetId());
	}
	return Ids;
}

void UPG2PanelMenuFriendsInvite::Toggle(UPG2FramePGFriendsInvite& Row)
{
	if (Row.IsTicked() || GetTickedIds().Num() < MostInvitations)
		Row.SetTicked(!Row.IsTicked());
	if (GetTickedIds().IsEmpty())
		InviteButton->Disable();
	else
		InviteButton->Enable();
}

void UPG2PanelMenuFriendsInvite::TickAll()
{
	for (UPG2FramePGFriendsInvite* Row : Rows)
	{
		if (!Row->IsTicked())
			Toggle(*Row);
	}
}

void UPG2PanelMenuFriendsInvite::Invite()
{
	const auto OnSent = [this](bool bSuccess)
	{
		for (UPG2FramePGFriendsInvite* Row : Rows)
		{
			if (bSuccess && Row->IsTicked())
				Toggle(*Row);
		}
	};
	if (UPG2ControllerGameEvents* Events = GetGame().GetControllerGameEvents())
		Events->SendEvent(EGameEvent::FriendsInvited);
	SendInvitations(GetTickedIds(), FOnSocialInvites::CreateWeakLambda(this, OnSent));
}

bool UPG2PanelMenuFriendsInvite::SendInvitations(const TArray<FString>& Ids, const FOnSocialInvites& OnSent)
{
	return GetGame().GetControllerServer()->GetFriendsManager()->InviteFriends(
		ESocialServiceType::SST_Facebook, Ids, OnSent);
}
