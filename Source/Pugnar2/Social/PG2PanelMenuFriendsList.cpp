#include "Social/PG2PanelMenuFriendsList.h"

#include "Controls/ButtonShine.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlPlayerAvatar.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlStandardScrollbox.h"
#include "Controls/PG2ControlTimer.h"
#include "Controls/RewardLook.h"
#include "Core/Log.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "MenuHUD/PG2HUD.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Online/PG2FightInvitationManager.h"
#include "Profile/PG2PlayerProfile.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2CustomDataManager.h"
#include "ServerData/PG2FriendsManager.h"
#include "Shared/GameText.h"
#include "Social/FriendsUI.h"
#include "Social/PG2ControllerFriends.h"

DEFINE_LOG_CATEGORY_STATIC(LogFriends, Log, All);

namespace
{
UTWHUDTextBox* MakeText(UTWHUDObject* Parent, const TCHAR* Area, const FString& Text = FString())
{
	return UTWHUDTextBox::Create(
		Parent, Area, Text, {.Font = UPG2HUDAssets::Get()->FontHandle52, .Alignment = TBA_Centered});
}

UTWHUDTextBox* MakeSmallText(UTWHUDObject* Parent, const TCHAR* Area, const FString& Text = FString())
{
	return UTWHUDTextBox::Create(
		Parent, Area, Text, {.Font = UPG2HUDAssets::Get()->FontHandle40, .Alignment = TBA_Centered});
}
}

UPG2FramePGFriends* UPG2FramePGFriends::Create(UTWHUDObject* Parent, int32 Index)
{
	constexpr FLinearColor Ground(0.02f, 0.03f, 0.06f, 0.85f), Chosen(0.811f, 0.592f, 0.204f, 0.35f);
	UPG2FramePGFriends* Row = NewObject<UPG2FramePGFriends>();
	Row->Init(Parent, TEXT("area_player_frame"));
	UPG2ControlRectangle::Create(Row, NAME_None, Ground)->SetSize(Row->GetSize());
	FriendsUI::MakeGreyArea(Row, TEXT("area_player_frame_gray_area"));
	Row->Highlight = UPG2ControlRectangle::Create(Row, NAME_None, Chosen);
	Row->Highlight->SetSize(Row->GetSize());
	Row->Highlight->SetActive(false);
	Row->Avatar = UPG2ControlPlayerAvatar::Create(Row, TEXT("area_icon_frame_avatar"));
	Row->NameText = MakeText(Row, TEXT("area_text_name_of_player"));
	MakeText(Row, TEXT("area_text_player_frame_lvl"), FriendsUI::GetText(TEXT("FRLVL")));
	Row->LevelText = MakeText(Row, TEXT("area_text_player_frame_count_of_level"));
	Row->Belt = UTWHUDImage::Create(Row, TEXT("area_icon_belt_2"));
	UTWHUDButton* Touch = UTWHUDButton::Create(Row);
	Touch->SetSize(Row->GetSize());
	Touch->bAnimateOnTouch = false;
	Touch->OnReleased.AddWeakLambda(Row, [Row](UTWHUDButton*) { Row->OnClicked.ExecuteIfBound(Row->AccountId); });
	const UTWHUDObject* Gap = UTWHUDObject::Create(Row, TEXT("area_distance_Between_player_frames"));
	Row->SetPosition({0.0f, (Row->GetSize().Y + Gap->GetSize().Y) * static_cast<float>(Index)});
	return Row;
}

void UPG2FramePGFriends::SetFriend(const FPG2ServerAccount& Friend)
{
	const UPG2CustomDataManager& Data =
		*Owner->GetGameInstance<UPG2GameInstance>()->GetControllerServer()->GetCustomDataManager();
	AccountId = Friend.AccountId;
	NameText->SetText(Friend.Name);
	// Without data the manager would tell the player's own level.
	LevelText->SetText(Friend.AppData ? FString::FromInt(Data.GetLevel(Friend.AppData)) : FString());
	Avatar->SetPlayer(AccountId, Friend.AppData ? Data.GetAvatar(Friend.AppData) : FString());
}

void UPG2FramePGFriends::SetFighter(const UPG2FighterProfile& Fighter)
{
	LevelText->SetText(FString::FromInt(Fighter.GetLevel()));
	FriendsUI::ShowBelt(*Belt, Fighter);
}

void UPG2FramePGFriends::SetSelected(bool bSelected)
{
	Highlight->SetActive(bSelected);
}

UPG2PanelMenuFriendsList* UPG2PanelMenuFriendsList::Create(UTWHUDObject* Parent)
{
	UPG2PanelMenuFriendsList* Panel = NewObject<UPG2PanelMenuFriendsList>();
	Panel->Init(Parent);
	Panel->SetSize(Parent->GetSize());
	Panel->Build();
	return Panel;
}

UPG2GameInstance& UPG2PanelMenuFriendsList::GetGame() const
{
	return *Owner->GetGameInstance<UPG2GameInstance>();
}

UPG2ControllerFriends& UPG2PanelMenuFriendsList::GetFriends() const
{
	return *GetGame().GetFriendsController();
}

void UPG2PanelMenuFriendsList::Build()
{
	MakePlayerArea();
	MakeGiftArea();
	ListBox = UPG2ControlStandardScrollbox::Create(this, TEXT("area_player_list_frame"), false, 0.3f);
	EmptyText = UTWHUDTextBox::Create(this, TEXT("area_news_frame2"), FriendsUI::GetText(TEXT("FRINVFRIENDS")),
		{.Font = UPG2HUDAssets::Get()->FontHandle72, .bWraps = true, .Alignment = TBA_Centered});
	GiftHint = MakeText(this, TEXT("area_text_you_can_send"));
	GetFriends().FriendProfileLoadedEvent.AddUObject(this, &UPG2PanelMenuFriendsList::OnProfileLoaded);
	GetFriends().GiftsResetEvent.AddUObject(this, &UPG2PanelMenuFriendsList::OnGiftsReset);
}

void UPG2PanelMenuFriendsList::MakePlayerArea()
{
	PlayerArea = UTWHUDObject::Create(this);
	UPG2MenuPanel::MakeTileFace(UTWHUDObject::Create(PlayerArea, TEXT("area_player_send_frame")));
	Avatar = UPG2ControlPlayerAvatar::Create(PlayerArea, TEXT("area_icon_avatar"));
	NameText = MakeText(PlayerArea, TEXT("area_text_player"));
	MakeSmallText(PlayerArea, TEXT("area_text_record"), FriendsUI::GetText(TEXT("FRREC2")));
	RecordText = MakeSmallText(PlayerArea, TEXT("area_text_wld"));
	MakeSmallText(PlayerArea, TEXT("area_text_level"), FriendsUI::GetText(TEXT("FRLEVEL")));
	LevelText = MakeSmallText(PlayerArea, TEXT("area_text_count_of_level"));
	Belt = UTWHUDImage::Create(PlayerArea, TEXT("area_icon_belt_1"));
	GiftButton = UPG2ControlButtonRhomboid::Create(
		PlayerArea, TEXT("area_btn_send_gift"), FriendsUI::GetText(TEXT("FRSENDGIFT")));
	GiftButton->OnReleased.AddWeakLambda(this,
		[this](UTWHUDButton*)
		{
			PlayerArea->SetActive(false);
			GiftArea->SetActive(true);
			RefreshGifts();
		});
	ClaimButton = UPG2ControlButtonRhomboid::Create(
		PlayerArea, TEXT("area_btn_send_gift"), GetText(TEXT("LOTTERY"), TEXT("CLAIM REWARD")));
	ClaimButton->SetColor(PaletteGold);
	ClaimButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { ClaimReward(); });
	GiftTimer =
		UPG2ControlTimer::Create(PlayerArea, TEXT("area_btn_send_gift"), FLinearColor::White, true, TBA_Centered, 0.0f);
	FightButton =
		UPG2ControlButtonRhomboid::Create(PlayerArea, TEXT("area_btn_fight"), FriendsUI::GetText(TEXT("FRFIGHT")));
	FightButton->SetColor(PaletteRed);
	AddShine(*FightButton);
	FightButton->OnReleased.AddWeakLambda(this,
		[this](UTWHUDButton*)
		{ CastChecked<APG2HUD>(Owner)->GetFightInvitationManager()->ChallengeFriend(SelectedId); });
}

void UPG2PanelMenuFriendsList::MakeGiftArea()
{
	constexpr const TCHAR* Buttons[] = {TEXT("area_btn_send_1"), TEXT("area_btn_send_2"), TEXT("area_btn_gift_send_3")};
	GiftArea = UTWHUDObject::Create(this);
	UPG2MenuPanel::MakeTileFace(UTWHUDObject::Create(GiftArea, TEXT("area_send_frame")));
	for (int32 Index = 0; Index < UPG2ControllerFriends::GiftCount; ++Index)
	{
		const FString Number = FString::FromInt(Index + 1);
		GiftIcons.Add(UTWHUDImage::Create(GiftArea, *(TEXT("area_icon_gift_send_") + Number)));
		GiftTexts.Add(MakeText(GiftArea, *(TEXT("area_text_gift_send_") + Number)));
		GiftButtons.Add(
			UPG2ControlButtonRhomboid::Create(GiftArea, Buttons[Index], FriendsUI::GetText(TEXT("FRSENDSIMPLE"))));
		GiftButtons.Last()->OnReleased.AddWeakLambda(this, [this, Index](UTWHUDButton*) { SendGift(Index); });
	}
}

void UPG2PanelMenuFriendsList::OnShow()
{
	OnHide();
	RequestFriends();
	// While they are synchronized, there is no answer. And some may come or go.
	GetGame().GetControllerServer()->GetFriendsManager()->OnFriendsChanged.AddWeakLambda(this,
		[this]
		{
			const auto& Friends = GetGame().GetControllerServer()->GetFriendsManager()->GetFriends();
			if (Rows.IsEmpty() || Rows.Num() != Friends.Num()
				|| Rows.ContainsByPredicate(
					[&Friends](const UPG2FramePGFriends* Row) { return !Friends.Contains(Row->GetAccountId()); }))
				RequestFriends();
		});
	RefreshGiftTime();
}

void UPG2PanelMenuFriendsList::OnGiftsReset()
{
	RefreshGiftTime();
	// There is something to give again.
	Select(SelectedId);
}

void UPG2PanelMenuFriendsList::RefreshGiftTime()
{
	const int64 Left = GetFriends().GetGiftsRotationTimeLeft();
	GiftTimer->SetTime(static_cast<float>(Left));
	GiftHint->SetText(Left > 0 ? FriendsUI::GetText(TEXT("FRIENDS_REW_1_15"), UPG2ControllerFriends::GiftsForReward)
							   : GetText(TEXT("ERRORMESSAGES"), TEXT("THE_LEADERBOARDS_RESET_7")));
}

void UPG2PanelMenuFriendsList::RequestFriends()
{
	GetGame().GetControllerServer()->GetFriendsManager()->RequestFriendsList(
		FOnFriendsList::CreateUObject(this, &UPG2PanelMenuFriendsList::OnFriendsReceived));
}

void UPG2PanelMenuFriendsList::OnHide()
{
	GetGame().GetControllerServer()->GetFriendsManager()->OnFriendsChanged.RemoveAll(this);
	ClearList();
}

void UPG2PanelMenuFriendsList::ClearList()
{
	SelectedId = 0;
	SelectedProfile = nullptr;
	PlayerArea->SetActive(false);
	GiftArea->SetActive(false);
	for (UPG2FramePGFriends* Row : Rows)
		Row->Destroy();
	Rows.Empty();
	EmptyText->SetActive(false);
}

void UPG2PanelMenuFriendsList::OnFriendsReceived(
	const TMap<int32, TSharedPtr<FPG2ServerAccount>>& Friends, bool bSuccess)
{
	FriendsUI::TellDevelopers(TEXT("Downloaded friends ") + LexToString(bSuccess));
	if (!bSuccess)
		return EmptyText->SetActive(Rows.IsEmpty());
	const int32 Selected = SelectedId;
	ClearList();
	for (const auto& [AccountId, Friend] : Friends)
	{
		UPG2FramePGFriends* Row = UPG2FramePGFriends::Create(ListBox->ScrollArea, Rows.Num());
		Row->SetFriend(*Friend);
		Row->OnClicked.BindWeakLambda(this,
			[this, Number = Rows.Num()](int32 ClickedId)
			{
				PG_LOG(LogFriends, Log, TEXT("Clicked friend: %i"), Number);
				Select(ClickedId);
			});
		Rows.Add(Row);
		GetFriends().RequestFriendProfile(AccountId);
	}
	EmptyText->SetActive(Rows.IsEmpty());
	if (Rows.IsEmpty())
		return;
	ListBox->ScrollArea->SetSize({ListBox->GetSize().X, Rows.Last()->GetPosition().Y + Rows.Last()->GetSize().Y});
	Select(Friends.Contains(Selected) ? Selected : Rows[0]->GetAccountId());
}

void UPG2PanelMenuFriendsList::Select(int32 AccountId)
{
	const TSharedPtr<FServerAccount> Friend =
		GetGame().GetControllerServer()->GetFriendsManager()->FindFriend(AccountId);
	if (!Friend)
		return;
	const UPG2CustomDataManager& Data = *GetGame().GetControllerServer()->GetCustomDataManager();
	SelectedId = AccountId;
	SelectedProfile = nullptr;
	for (UPG2FramePGFriends* Row : Rows)
		Row->SetSelected(Row->GetAccountId() == AccountId);
	PlayerArea->SetActive(true);
	GiftArea->SetActive(false);
	Avatar->SetPlayer(AccountId, Friend->AppData ? Data.GetAvatar(Friend->AppData) : FString());
	NameText->SetText(Friend->Name);
	LevelText->SetText(Friend->AppData ? FString::FromInt(Data.GetLevel(Friend->AppData)) : FString());
	RecordText->SetText(FString());
	Belt->SetActive(false);
	GiftButton->Disable();
	RefreshGiftButton();
	FightButton->SetActive(UPG2FightInvitationManager::IsOffered(GetGame()));
	GetFriends().RequestFriendProfile(AccountId);
}

void UPG2PanelMenuFriendsList::OnProfileLoaded(int32 AccountId, UPG2PlayerProfile* Profile)
{
	const UPG2FighterProfile* Fighter = Profile ? Profile->GetCurrentFighter() : nullptr;
	for (UPG2FramePGFriends* Row : Rows)
	{
		if (Fighter && Row->GetAccountId() == AccountId)
			Row->SetFighter(*Fighter);
	}
	if (AccountId != SelectedId || !Fighter)
		return;
	SelectedProfile = Profile;
	Belt->SetActive(true);
	FriendsUI::ShowBelt(*Belt, *Fighter);
	LevelText->SetText(FString::FromInt(Fighter->GetLevel()));
	const auto& Record = Fighter->BasicInfo.Record;
	RecordText->SetText(FString::Printf(TEXT("%d - %d - %d"), Record.Wins, Record.Losses, Record.Draws));
	if (GetFriends().CanSendGift(AccountId))
		GiftButton->Enable();
}

void UPG2PanelMenuFriendsList::RefreshGifts()
{
	const TArray<FString> Gifts = GetFriends().GetGiftList();
	for (int32 Index = 0; Index < GiftButtons.Num(); ++Index)
	{
		const FString Gift = Gifts.IsValidIndex(Index) ? Gifts[Index] : FString();
		const FRewardLook Look = FRewardLook::Find(Gift);
		GiftIcons[Index]->SetImageIndex(UPG2HUDAssets::Get()->GetImageId(Look.SmallIcon), false, true);
		GiftTexts[Index]->SetText(Look.GetCaption());
		if (GetFriends().IsGiftSent(Index) || !GetFriends().CanSendGift(SelectedId))
			GiftButtons[Index]->Disable();
		else
			GiftButtons[Index]->Enable();
	}
}

void UPG2PanelMenuFriendsList::SendGift(int32 Index)
{
	if (!GetFriends().SendGift(SelectedProfile, Index, TEXT("friends_list")))
		return;
	Select(SelectedId);
}

void UPG2PanelMenuFriendsList::RefreshGiftButton()
{
	const UPG2ControllerFriends& Friends = GetFriends();
	const bool bReward = Friends.CountGiftsToReward() == 0 && !Friends.GetGiverReward().IsEmpty();
	const bool bMustWait = Friends.AllGiftsSent() || Friends.IsGiftSentToFriend(SelectedId);
	ClaimButton->SetActive(bReward);
	GiftTimer->SetActive(!bReward && bMustWait);
	GiftButton->SetActive(!bReward && !bMustWait);
}

void UPG2PanelMenuFriendsList::ClaimReward()
{
	const FString Reward = FriendsUI::NameRewards({GetFriends().GetGiverReward()});
	GetFriends().ClaimGiverReward();
	RefreshGiftButton();
	CastChecked<APG2HUD>(Owner)->ShowMessagePopup(false,
		{{SMK_Title, GetText(TEXT("LOTTERY"), TEXT("CLAIM REWARD"))}, {SMK_Message, Reward},
			{SMK_CenterButton, GetText(TEXT("ERRORMESSAGES"), TEXT("EMSG OK"))}});
}
