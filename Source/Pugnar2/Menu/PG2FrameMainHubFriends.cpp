#include "Menu/PG2FrameMainHubFriends.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlPlayerAvatar.h"
#include "Controls/PG2ControlRectangle.h"
#include "Core/OnScreenMessages.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2CustomDataManager.h"
#include "ServerData/PG2FriendsManager.h"
#include "Shared/GameText.h"
#include "Social/FriendsUI.h"
#include "Social/PG2ControllerFriends.h"
#include "Social/PG2PanelMenuFriendsMain.h"

namespace
{
constexpr uint8 Facebook = static_cast<uint8>(ESocialServiceType::SST_Facebook);
struct FFriendAreas
{
	const TCHAR* Background;
	const TCHAR* Avatar;
	const TCHAR* Name;
};
constexpr FFriendAreas FriendAreas[] = {
	{TEXT("friend1_bg_esx_esy_friend1"), TEXT("friend1_avatar"), TEXT("area_text_friend1_name")},
	{TEXT("friend1_bg_esx_esy_friend2"), TEXT("friend2_avatar_1"), TEXT("area_text_friend2_name")},
	{TEXT("friend1_bg_esx_esy_friend3"), TEXT("friend2_avatar_2"), TEXT("area_text_friend3_name")},
	{TEXT("friend1_bg_esx_esy_friend4"), TEXT("friend2_avatar_3"), TEXT("area_text_friend4_name")},
};

FString GetHubText(const TCHAR* Key)
{
	return GetText(TEXT("MAIN_MENU"), Key);
}

void Post(const FString& Text)
{
	FOnScreenMessages::Get().Add(3.0f, FColor::Green, Text);
}
}

void UPG2FrameMainHubFriends::Init(UTWHUDObject* Tile)
{
	Super::Init(Tile);
	SetSize(Tile->GetSize());
	// The tile is the button.
	bInputEnabled = false;
	MakeGroups();
	if (UPG2ControllerServer* Server = GetServer())
	{
		Server->CallWhenOpen(this, [this] { RefreshSocialTile(); });
		Server->OnSocialServiceStateChanged.AddWeakLambda(
			this, [this](ESocialServiceType, ESocialServiceState) { RefreshSocialTile(); });
		Server->GetFriendsManager()->OnFriendsChanged.AddUObject(this, &UPG2FrameMainHubFriends::RefreshSocialTile);
	}
	if (UPG2ControllerFriends* FriendsController = GetFriends())
	{
		FriendsController->FriendProfileLoadedEvent.AddUObject(this, &UPG2FrameMainHubFriends::OnFriendProfileLoaded);
		// Whoever has sent a gift can be made a friend without leaving the hub.
		FriendsController->FriendListChangedEvent.AddUObject(this, &UPG2FrameMainHubFriends::RefreshSocialTile);
	}
}

UPG2GameInstance& UPG2FrameMainHubFriends::GetGameInstance() const
{
	return *Owner->GetGameInstance<UPG2GameInstance>();
}

UPG2ControllerServer* UPG2FrameMainHubFriends::GetServer() const
{
	UPG2ControllerServer* Server = GetGameInstance().GetControllerServer();
	return Server && Server->IsServerEnabled() ? Server : nullptr;
}

void UPG2FrameMainHubFriends::MakeGroups()
{
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	const auto AddGroup = [&]
	{
		UTWHUDObject* Group = UTWHUDObject::Create(this);
		Group->SetSize(Size);
		Group->SetActive(Groups.IsEmpty());
		Groups.Add(Group);
		return Group;
	};
	// Wide screens move the tile; what is in it stays in its middle.
	const auto Centre = [this](auto* Object)
	{
		Object->AlignToX(this, 0.5f, 0.5f);
		return Object;
	};
	const auto AddBoxers = [&](UTWHUDObject* Group, float Top, float Height)
	{
		UTWHUDImage* Picture = UTWHUDImage::Create(Group, NAME_None);
		Picture->SetPosition(Size * FVector2D(0.1f, Top));
		Picture->SetSize(Size * FVector2D(0.8f, Height));
		Picture->SetImageIndex(Assets.GetImageId(TEXT("IT_area_icon_two_boxers")), false, true);
	};
	const auto AddText = [&](UTWHUDObject* Group, const FString& Text)
	{
		return Centre(UTWHUDTextBox::Create(Group, TEXT("area_text_login"), Text,
			{.Font = Assets.FontHandle40, .bWraps = true, .Alignment = TBA_Centered}));
	};
	const auto AddButton = [&](UTWHUDObject* Group, const TCHAR* Key)
	{ Centre(UPG2ControlButtonRhomboid::Create(Group, TEXT("area_btn_login"), GetHubText(Key))); };

	// They are cut off below, which the edge of the tile hides.
	AddBoxers(AddGroup(), 0.3f, 0.7f);
	UTWHUDObject* Login = AddGroup();
	Centre(UTWHUDImage::Create(Login, TEXT("facebook_icon_big"), Assets.GetImageId(TEXT("IT_social_facebook"))));
	LoginText = AddText(Login, FString());
	AddButton(Login, TEXT("MMLOGIN"));
	MakeFriendSlots(AddGroup());
	UTWHUDObject* Lost = AddGroup();
	AddBoxers(Lost, 0.2f, 0.4f);
	AddText(Lost, GetHubText(TEXT("MMFRIENDSCONNLOST")));
	UTWHUDObject* Invite = AddGroup();
	AddBoxers(Invite, 0.2f, 0.4f);
	AddText(Invite, GetHubText(TEXT("MMINVITEMOAR")));
	AddButton(Invite, TEXT("MMINVITE"));
}

void UPG2FrameMainHubFriends::MakeFriendSlots(UTWHUDObject* Group)
{
	constexpr FLinearColor Background(1.0f, 1.0f, 1.0f, 0.06f);
	// Wide screens move the tile, and its slots go with it.
	const auto Place = [this](UTWHUDObject* Object)
	{ Object->SetPositionX(Object->Layout.UnstretchedPosition.X - Parent->Layout.UnstretchedPosition.X); };
	for (const FFriendAreas& Areas : FriendAreas)
	{
		UTWHUDObject* Slot = UTWHUDObject::Create(Group);
		Slot->SetSize(Size);
		UPG2ControlRectangle* Ground = UPG2ControlRectangle::Create(Slot, Areas.Background, Background);
		Place(Ground);
		Ground->SetSize({Size.X - 2.0f * Ground->GetPosition().X, Ground->GetSize().Y});
		FriendAvatars.Add(UPG2ControlPlayerAvatar::Create(Slot, Areas.Avatar));
		Place(FriendAvatars.Last());
		FriendNames.Add(
			UTWHUDTextBox::Create(Slot, Areas.Name, FString(), {.Font = UPG2HUDAssets::Get()->FontHandle52}));
		Place(FriendNames.Last());
		Slot->SetActive(false);
		FriendSlots.Add(Slot);
	}
}

UPG2ControllerFriends* UPG2FrameMainHubFriends::GetFriends() const
{
	UPG2ControllerFriends* Friends = GetGameInstance().GetFriendsController();
	return Friends && Friends->IsNewFriendsFeatureEnabled() ? Friends : nullptr;
}

int32 UPG2FrameMainHubFriends::CountFriends() const
{
	return GetFriends() ? GetFriends()->GetFriendIds().Num() : GetServer()->GetFriendsManager()->GetFriendsCount();
}

ESocialTileState UPG2FrameMainHubFriends::FindState() const
{
	const UPG2ControllerServer* Server = GetServer();
	if (!Server)
		return ESocialTileState::Picture;
	const IPG2SocialSubsystem* Service = Server->FindSocialService(Facebook);
	const bool bCanLogIn = Service && Service->GetState() != ESocialServiceState::ESSS_NotAvailable
		&& Service->GetState() != ESocialServiceState::ESSS_LoggedIn;
	// Friends that the player has added himself are there without any account.
	if (bCanLogIn && (!GetFriends() || CountFriends() == 0))
		return ESocialTileState::Login;
	if (!Server->IsCheckedIn())
		return ESocialTileState::ConnectionLost;
	const bool bInvite = CountFriends() == 0 && UPG2PanelMenuFriendsMain::CanInvite(GetGameInstance());
	return bInvite ? ESocialTileState::Invite : ESocialTileState::Friends;
}

void UPG2FrameMainHubFriends::RefreshSocialTile()
{
	SetSocialTileState(FindState());
	if (SocialTileState != ESocialTileState::Friends)
		return;
	if (GetFriends())
		ShowFriends();
	else
		GetServer()->GetFriendsManager()->RequestFriendsList(
			FOnFriendsList::CreateUObject(this, &UPG2FrameMainHubFriends::OnFriendsListReceived));
}

void UPG2FrameMainHubFriends::ShowFriends()
{
	FriendIds = GetFriends()->GetFriendIds();
	for (int32 Index = 0; Index < FriendSlots.Num(); ++Index)
	{
		FriendSlots[Index]->SetActive(false);
		if (FriendIds.IsValidIndex(Index))
			GetFriends()->RequestFriendProfile(FriendIds[Index]);
	}
}

void UPG2FrameMainHubFriends::OnFriendProfileLoaded(int32 AccountId, UPG2PlayerProfile* Profile)
{
	const int32 Index = FriendIds.Find(AccountId);
	if (!Profile || !FriendSlots.IsValidIndex(Index))
		return;
	FriendNames[Index]->SetText(FriendsUI::GetPlayerName(*Profile));
	FriendAvatars[Index]->SetPlayer(Profile);
	FriendSlots[Index]->SetActive(true);
}

void UPG2FrameMainHubFriends::SetSocialTileState(ESocialTileState State)
{
	SocialTileState = State;
	for (int32 Index = 0; Index < Groups.Num(); ++Index)
		Groups[Index]->SetActive(Index == static_cast<int32>(State));
	if (State == ESocialTileState::Login)
		LoginText->SetText(GetLoginText());
}

void UPG2FrameMainHubFriends::OnFriendsListReceived(
	const TMap<int32, TSharedPtr<FPG2ServerAccount>>& Friends, bool bSuccess)
{
	if (!bSuccess)
		return Post(TEXT("Error While Getting Friends!"));
	// The server puts them in order.
	TArray<TSharedPtr<FPG2ServerAccount>> Shown;
	for (const auto& [Id, Friend] : Friends)
		Shown.Add(Friend);
	for (int32 Index = 0; Index < FriendSlots.Num(); ++Index)
	{
		FriendSlots[Index]->SetActive(Shown.IsValidIndex(Index));
		if (!Shown.IsValidIndex(Index))
			continue;
		FriendNames[Index]->SetText(Shown[Index]->Name);
		const TSharedPtr<FJsonObject> Facts = Shown[Index]->AppData;
		FriendAvatars[Index]->SetPlayer(
			Shown[Index]->AccountId, Facts ? GetServer()->GetCustomDataManager()->GetAvatar(Facts) : FString());
	}
}

FString UPG2FrameMainHubFriends::GetLoginText() const
{
	const UPG2ControllerFriends* Friends = GetGameInstance().GetFriendsController();
	const TArray<FString> Rewards = Friends ? Friends->GetLoginRewards() : TArray<FString>();
	if (Rewards.IsEmpty())
		return GetText(TEXT("FRIENDS"), TEXT("FRCONN"));
	// The tile has room for one of them.
	return GetText(TEXT("CAREER"), TEXT("LOG_IN_FB_NEW_REWARD_1"))
		.Replace(TEXT("<x COINS>"), *FriendsUI::DescribeRewards({Rewards.Last()}));
}

bool UPG2FrameMainHubFriends::OnFriendsPressed()
{
	Post(TEXT("Friends Pressed,Friends State =") + FString::FromInt(static_cast<int32>(SocialTileState)));
	APG2HUD* HUD = Cast<APG2HUD>(Owner);
	if (SocialTileState != ESocialTileState::Login || !HUD)
		return false;
	AskToLogIn(*HUD);
	return true;
}

void UPG2FrameMainHubFriends::AskToLogIn(APG2HUD& HUD) const
{
	const auto LogIn = [this]
	{
		if (UPG2ControllerServer* Server = GetServer())
			Server->LogIn(Facebook);
	};
	HUD.ShowMessagePopup(false,
		{{SMK_Title, GetText(TEXT("FRIENDS"), TEXT("FACEBOOK"))}, {SMK_Message, GetHubText(TEXT("ONB_FPOP"))},
			{SMK_LeftButton, GetText(TEXT("ERRORMESSAGES"), TEXT("CANCELERROR"))},
			{SMK_RightButton, GetHubText(TEXT("MMLOGIN")), FSimpleDelegate::CreateWeakLambda(this, LogIn)}});
}
