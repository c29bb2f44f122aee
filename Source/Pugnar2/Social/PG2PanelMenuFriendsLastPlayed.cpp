#include "Social/PG2PanelMenuFriendsLastPlayed.h"

#include "Controls/PG2ControlPlayerAvatar.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Profile/PG2PlayerProfile.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2FriendsManager.h"
#include "Social/FriendsUI.h"
#include "Social/PG2ControllerFriends.h"

void UPG2FramePGFriendsLastPlayed::Init(UTWHUDObject* NewParent, int32 AccountId)
{
	Super::Init(NewParent, FString::FromInt(AccountId), TEXT("area_last_played_frame_gray_area"));
	Avatar = UPG2ControlPlayerAvatar::Create(this, TEXT("area_icon_lp_avatar"));
	LevelText = UTWHUDTextBox::Create(this, TEXT("area_text_name_of_level_lp"), FString(),
		{.Font = UPG2HUDAssets::Get()->FontHandle52, .Alignment = TBA_Centered});
	Belt = UTWHUDImage::Create(this, TEXT("area_icon_belt_5"));
	SetActive(false);
}

void UPG2FramePGFriendsLastPlayed::SetPlayer(const UPG2PlayerProfile& Profile)
{
	const UPG2FighterProfile& Fighter = *Profile.GetCurrentFighter();
	NameText->SetText(FriendsUI::GetPlayerName(Profile));
	LevelText->SetText(FriendsUI::GetText(TEXT("FRLEVEL")) + TEXT(" ") + FString::FromInt(Fighter.GetLevel()));
	Avatar->SetPlayer(&Profile);
	FriendsUI::ShowBelt(*Belt, Fighter);
	SetActive(true);
}

void UPG2PanelMenuFriendsLastPlayed::Init(UTWHUDObject* NewParent)
{
	HintKey = TEXT("FRLAST");
	Super::Init(NewParent);
	GetGame().GetFriendsController()->FriendProfileLoadedEvent.AddUObject(
		this, &UPG2PanelMenuFriendsLastPlayed::OnProfileLoaded);
}

bool UPG2PanelMenuFriendsLastPlayed::ListPeople()
{
	OnHide();
	UPG2ControllerFriends& Friends = *GetGame().GetFriendsController();
	const UPG2FriendsInviting& Inviting = *GetGame().GetControllerServer()->GetFriendsManager()->GetFriendsInviting();
	for (const int32 AccountId : Friends.GetLastOpponents())
	{
		if (!Inviting.CanInvite(AccountId))
			continue;
		AddRow(*UPG2FramePGFriendsLastPlayed::Create(GetList(), AccountId));
		Friends.RequestFriendProfile(AccountId);
	}
	return !Rows.IsEmpty();
}

void UPG2PanelMenuFriendsLastPlayed::OnProfileLoaded(int32 AccountId, UPG2PlayerProfile* Profile)
{
	for (UPG2FramePGFriendsInvite* Row : Rows)
	{
		if (Profile && Profile->GetCurrentFighter() && Row->GetId().Equals(FString::FromInt(AccountId)))
			Cast<UPG2FramePGFriendsLastPlayed>(Row)->SetPlayer(*Profile);
	}
}

bool UPG2PanelMenuFriendsLastPlayed::SendInvitations(const TArray<FString>& Ids, const FOnSocialInvites& OnSent)
{
	UPG2FriendsInviting& Inviting = *GetGame().GetControllerServer()->GetFriendsManager()->GetFriendsInviting();
	bool bSent = false;
	for (const FString& Id : Ids)
		bSent |= Inviting.InviteFriend(FCString::Atoi(*Id));
	if (bSent)
		OnSent.ExecuteIfBound(true);
	return bSent;
}
