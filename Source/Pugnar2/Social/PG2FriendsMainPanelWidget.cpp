#include "Social/PG2FriendsMainPanelWidget.h"

#include "Game/PG2GameInstance.h"
#include "Menu/PG2BoxerMenu.h"
#include "MenuHUD/PG2HUD.h"
#include "Online/PG2FightInvitationManager.h"
#include "Platform/PlatformProcess.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "ProfilePages/PG2PanelNewProfile.h"
#include "Profile/PG2PlayerProfile.h"
#include "Server/PG2ControllerServer.h"
#include "Social/FriendsUI.h"
#include "Social/PG2ControllerFriends.h"
#include "Social/PG2ControllerFriendsWidgets.h"
#include "Social/PG2FriendsGiftSlotWidget.h"
#include "Social/PG2FriendsInviteWidget.h"
#include "Social/PG2FriendsListItemWidgets.h"
#include "Store/PG2ShopIndexedButtonWidget.h"
#include "UI/Widgets/CircularThrobber.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2AllStatsPage.h"
#include "UMG/Common/PG2BottomButtonsWidget.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ControlTimerWidget.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/PG2ScrollBox.h"
#include "UMG/Common/WidgetHelpers.h"

using WidgetHelpers::SetText;
using WidgetHelpers::Show;

namespace
{
constexpr uint8 Facebook = static_cast<uint8>(ESocialServiceType::SST_Facebook);
}

UPG2ControllerFriends& UPG2FriendsMainPanelWidget::GetFriends() const
{
	return *GetPG2GameInstance()->GetFriendsController();
}

void UPG2FriendsMainPanelWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	GetFriends().CheckGiftsRotation();
	SetTexts();
	OnClick(YourIDButtonRef, &UPG2FriendsMainPanelWidget::OnYourIDButtonPressed);
	FriendsUI::SetCaption(FightButtonRef, TEXT("FRFIGHT"));
	OnClick(FightButtonRef, &UPG2FriendsMainPanelWidget::OnFightButtonPressed);
	if (BottomButtonsRef)
	{
		BottomButtonsRef->Initialize();
		BottomButtonsRef->SetElementVisible(BBEButton_Left, true);
		// The way back has its own sound.
		if (BottomButtonsRef->ButtonLeftRef)
			BottomButtonsRef->ButtonLeftRef->bDisableTWSounds = true;
		BottomButtonsRef->OnButtonClicked.BindWeakLambda(this,
			[this](EBottomButtonElement Element)
			{
				if (Element == BBEButton_Left)
					GetHUD()->HandleBackButton();
				else
					OnLogInButtonPressed();
			});
	}
	BindEvents();
	ShowOwnProfile();
	RefreshFriendsList();
	OnGiftsRotation();
	RefreshLogInButton();
	GetFriends().OnReport.Broadcast(TEXT("menu_friends"), {});
}

void UPG2FriendsMainPanelWidget::SetTexts()
{
	UPG2ControllerFriendsWidgets* Widgets = GetPG2GameInstance()->GetControllerFriendsWidgets();
	SetText(FriendsTextRef, FriendsUI::GetText(TEXT("FRFRIENDS")));
	SetText(TodaysGiftsTextRef, FriendsUI::GetText(TEXT("TODAYS_GIFTS")));
	SetText(NextGiftsInTextRef, FriendsUI::GetText(TEXT("NEXT_GIFTS_IN")));
	SetButton(AddFriendButtonRef, FriendsUI::GetText(TEXT("ADD_FRIEND")), [Widgets] { Widgets->OpenAddFriendPopup(); });
	SetButton(
		MoreInfoButtonRef, GetText(TEXT("PROFILE"), TEXT("MORE_INFO")), [Widgets] { Widgets->OpenMoreInfoPopup(); });
	SetButton(
		InviteFriendButtonRef, FriendsUI::GetText(TEXT("INVITE")), [Widgets] { Widgets->OpenInviteFriendsPopup(); });
	Show(InviteFriendButtonRef, UPG2FriendsInviteWidget::IsPossible(*GetPG2GameInstance()));
}

void UPG2FriendsMainPanelWidget::SetButton(
	UPG2ShopIndexedButtonWidget* Button, const FString& Text, const TFunction<void()>& OnPressed) const
{
	if (!Button)
		return;
	Button->Initialize();
	Button->SetText(Text);
	Button->OnPressed.BindWeakLambda(this, [OnPressed](int32) { OnPressed(); });
}

void UPG2FriendsMainPanelWidget::BindEvents()
{
	UPG2ControllerFriends& Friends = GetFriends();
	UPG2ControllerServer& Server = *GetPG2GameInstance()->GetControllerServer();
	Friends.FriendProfileLoadedEvent.AddUObject(this, &UPG2FriendsMainPanelWidget::OnFriendProfileLoaded);
	Friends.FriendListChangedEvent.AddUObject(this, &UPG2FriendsMainPanelWidget::RefreshFriendsList);
	Friends.GiftSentEvent.AddUObject(this, &UPG2FriendsMainPanelWidget::RefreshGiftsPanel);
	Friends.GiftsResetEvent.AddUObject(this, &UPG2FriendsMainPanelWidget::OnGiftsRotation);
	Server.OnSocialServiceStateChanged.AddWeakLambda(this, [this](const auto&...) { RefreshLogInButton(); });
	Server.OnClockReady.AddUObject(this, &UPG2FriendsMainPanelWidget::OnGiftsRotation);
}

void UPG2FriendsMainPanelWidget::NativeDestruct()
{
	UPG2ControllerFriends& Friends = GetFriends();
	UPG2ControllerServer& Server = *GetPG2GameInstance()->GetControllerServer();
	Friends.FriendProfileLoadedEvent.RemoveAll(this);
	Friends.FriendListChangedEvent.RemoveAll(this);
	Friends.GiftSentEvent.RemoveAll(this);
	Friends.GiftsResetEvent.RemoveAll(this);
	Server.OnSocialServiceStateChanged.RemoveAll(this);
	Server.OnClockReady.RemoveAll(this);
	Super::NativeDestruct();
}

void UPG2FriendsMainPanelWidget::ShowProfile(UPG2PlayerProfile* Profile)
{
	ShownProfile = Profile;
	UPG2FighterProfile* Fighter = Profile->GetCurrentFighter();
	if (APG2BoxerMenu* MenuBoxer = Fighter ? APG2BoxerMenu::GetInstance() : nullptr)
		MenuBoxer->SetProfile(Fighter);
	RefreshStats();
}

void UPG2FriendsMainPanelWidget::RefreshStats()
{
	const UPG2FighterProfile* Fighter = ShownProfile->GetCurrentFighter();
	const UPG2FighterProfile* OwnFighter = GetPG2GameInstance()->GetPlayerProfile()->GetCurrentFighter();
	if (!Fighter || !OwnFighter || !PlayerStatsRef)
		return;
	PlayerStatsRef->Initialize();
	PlayerStatsRef->Compare(*OwnFighter, *Fighter);
	SetText(PlayerStatsRef->StatsImpactTextRef, FriendsUI::GetPlayerName(*ShownProfile));
}

void UPG2FriendsMainPanelWidget::ShowOwnProfile()
{
	UPG2PlayerProfile* Own = GetPG2GameInstance()->GetPlayerProfile();
	SetText(YourIDTextRef, FriendsUI::GetText(TEXT("YOUR_ID"), Own->GetAccountId()));
	if (YourIDButtonRef)
		YourIDButtonRef->SetVisibility(Own->GetAccountId() > 0 ? ESlateVisibility::Visible : ESlateVisibility::Hidden);
	ShowProfile(Own);
}

void UPG2FriendsMainPanelWidget::OnYourIDButtonPressed()
{
	const int32 AccountId = GetPG2GameInstance()->GetPlayerProfile()->GetAccountId();
	FPlatformProcess::CopyToClipboard(*FString::FromInt(AccountId));
	SelectedAccountId = AccountId;
	HighlightSelected();
	ShowOwnProfile();
}

void UPG2FriendsMainPanelWidget::RefreshFriendsList()
{
	if (!FriendsListScrollBoxRef)
		return;
	PendingFriendIds = GetFriends().GetFriendIds();
	FriendsListItems.Empty();
	FriendsListScrollBoxRef->ClearChildren();
	Show(FriendsListScrollBoxRef, false);
	const UPG2ControllerFriendsWidgets& Widgets = *GetPG2GameInstance()->GetControllerFriendsWidgets();
	for (const int32 AccountId : PendingFriendIds)
	{
		auto* Item = CreateWidget<UPG2FriendsListItemFriendWidget>(this, Widgets.FriendsListItemFriendWidgetClass);
		if (!Item)
			return;
		Item->Initialize();
		Item->OnSelected.BindUObject(this, &UPG2FriendsMainPanelWidget::SelectFriend);
		Item->SetAccountId(AccountId);
		FriendsListItems.Add(Item);
	}
	if (SelectedAccountId != 0 && !PendingFriendIds.Contains(SelectedAccountId))
	{
		SelectedAccountId = GetPG2GameInstance()->GetPlayerProfile()->GetAccountId();
		ShowOwnProfile();
	}
	HighlightSelected();
	Show(FriendsListLoadingCircleRef, !PendingFriendIds.IsEmpty());
}

void UPG2FriendsMainPanelWidget::OnFriendProfileLoaded(int32 AccountId, UPG2PlayerProfile* Profile)
{
	for (UPG2FriendsListItemFriendWidget* Item : FriendsListItems)
		Item->OnFriendProfileLoaded(AccountId, Profile);
	if (PendingFriendIds.Remove(AccountId) > 0 && PendingFriendIds.IsEmpty())
		SortFriendsList();
}

void UPG2FriendsMainPanelWidget::SortFriendsList()
{
	// Whoever has left the game isn't a friend any more.
	FriendsListItems.RemoveAll([](const UPG2FriendsListItemFriendWidget* Item) { return !Item->FriendProfile; });
	FriendsListItems.Sort([](const UPG2FriendsListItemFriendWidget* A, const UPG2FriendsListItemFriendWidget* B)
		{ return FriendsUI::GetPlayerName(*A->FriendProfile) < FriendsUI::GetPlayerName(*B->FriendProfile); });
	FriendsListScrollBoxRef->ClearChildren();
	for (UPG2FriendsListItemFriendWidget* Item : FriendsListItems)
		FriendsListScrollBoxRef->AddChild(Item);
	Show(FriendsListScrollBoxRef, true);
	Show(FriendsListLoadingCircleRef, false);
}

void UPG2FriendsMainPanelWidget::HighlightSelected()
{
	for (UPG2FriendsListItemFriendWidget* Item : FriendsListItems)
		Item->SetSelected(Item->GetAccountId() == SelectedAccountId);
	Show(FightButtonRef,
		GetFriends().IsFriend(SelectedAccountId) && UPG2FightInvitationManager::IsOffered(*GetPG2GameInstance()));
}

void UPG2FriendsMainPanelWidget::OnFightButtonPressed()
{
	GetHUD()->GetFightInvitationManager()->ChallengeFriend(SelectedAccountId);
}

void UPG2FriendsMainPanelWidget::SelectFriend(UPG2PlayerProfile* Profile)
{
	if (!Profile)
		return;
	const int32 AccountId = Profile->GetAccountId();
	if (AccountId != SelectedAccountId)
	{
		SelectedAccountId = AccountId;
		HighlightSelected();
		ShowProfile(Profile);
		FPG2EventParameters Parameters;
		Parameters.Integers.Add(TEXT("friend_account_id"), AccountId);
		GetFriends().OnReport.Broadcast(TEXT("friend_profile_selected"), Parameters);
		return;
	}
	GetPG2GameInstance()->GetControllerProfileInfo()->AddCachedProfile(Profile);
	UPG2PanelNewProfile::Open(*GetHUD(), AccountId, TEXT("friends_list"));
}

void UPG2FriendsMainPanelWidget::RefreshGiftsPanel()
{
	int32 Index = 0;
	for (UPG2FriendsGiftSlotWidget* Slot : {GiftReward1Ref, GiftReward2Ref, GiftReward3Ref})
	{
		if (Slot)
			Slot->SetUp(Index);
		++Index;
	}
	for (UPG2FriendsListItemFriendWidget* Item : FriendsListItems)
		Item->RefreshSendGiftButton();
}

void UPG2FriendsMainPanelWidget::OnGiftsRotation()
{
	if (NextGiftsTimerWidgetRef)
	{
		NextGiftsTimerWidgetRef->Initialize();
		NextGiftsTimerWidgetRef->StartTimer(static_cast<float>(GetFriends().GetGiftsRotationTimeLeft()));
	}
	RefreshGiftsPanel();
}

void UPG2FriendsMainPanelWidget::RefreshLogInButton()
{
	const UPG2ControllerServer& Server = *GetPG2GameInstance()->GetControllerServer();
	const IPG2SocialSubsystem* Service = Server.FindSocialService(Facebook);
	const ESocialServiceState State = Service ? Service->GetState() : ESocialServiceState::ESSS_NotAvailable;
	if (!BottomButtonsRef)
		return;
	BottomButtonsRef->SetElementVisible(BBEButton_Right, State != ESocialServiceState::ESSS_NotAvailable);
	BottomButtonsRef->SetElementText(BBEButton_Right,
		GetText(TEXT("CAREER"),
			State == ESocialServiceState::ESSS_LoggedIn ? TEXT("LOG_OUT_FB_FRIENDS") : TEXT("LOG_IN_FB_FRIENDS")));
	// One answer at a time.
	BottomButtonsRef->ButtonRightRef->SetIsEnabled(
		State != ESocialServiceState::ESSS_LoggingIn && State != ESocialServiceState::ESSS_LoggingOut);
}

void UPG2FriendsMainPanelWidget::OnLogInButtonPressed()
{
	UPG2ControllerServer& Server = *GetPG2GameInstance()->GetControllerServer();
	if (!Server.IsCheckedIn())
		return;
	if (Server.IsLoggedIn(Facebook))
		return AskToLogOut();
	Server.LogIn(Facebook);
}

void UPG2FriendsMainPanelWidget::AskToLogOut() const
{
	const TCHAR* const Answers = TEXT("ERRORMESSAGES");
	const auto LogOut = [this]
	{
		UPG2ControllerServer& Server = *GetPG2GameInstance()->GetControllerServer();
		if (Server.IsCheckedIn() && Server.IsLoggedIn(Facebook))
			Server.LogOut(Facebook);
	};
	GetHUD()->ShowMessagePopup(true,
		{{SMK_Title, FriendsUI::GetText(TEXT("LOG_OUT_FROM_FACEBOOK"))},
			{SMK_Message, FriendsUI::GetText(TEXT("DO_YOU_WANT_TO_LOG_OUT"))},
			{.Kind = SMK_LeftButton, .Text = GetText(Answers, TEXT("EMSG NO")), .bBack = true},
			{SMK_RightButton, GetText(Answers, TEXT("EMSG YES")), FSimpleDelegate::CreateWeakLambda(this, LogOut)}});
}
