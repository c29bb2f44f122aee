#include "Social/PG2FriendsGiftPopups.h"

#include "EventScreens/PG2LiveOpsRewardSummary.h"
#include "Events/EventRewards.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Social/FriendsUI.h"
#include "Social/PG2ControllerFriends.h"
#include "Social/PG2ControllerFriendsWidgets.h"
#include "Social/PG2ControllerGifts.h"
#include "Social/PG2FriendsGiftSlotWidget.h"
#include "Social/PG2FriendsListItemWidgets.h"
#include "UI/Widgets/CanvasPanel.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ControlPlayerAvatarWidget.h"
#include "UMG/Common/PG2RhomboidButtonWithIconWidget.h"
#include "UMG/Common/PG2ScrollBox.h"
#include "UMG/Common/WidgetHelpers.h"

using WidgetHelpers::SetText;
using WidgetHelpers::Show;

namespace
{
const TCHAR* const GiftChannel = TEXT("gift_receive_popup");
}

void UPG2FriendsSendGiftWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	SetText(TitleTextRef, FriendsUI::GetText(TEXT("FRSENDGIFT")));
	SetText(WhichGiftTextRef, FriendsUI::GetText(TEXT("WHICH_GIFT_TO_SEND")));
	FriendsUI::SetGiftCaption(SendGiftButtonRef, TEXT("FRSENDSIMPLE"));
	FriendsUI::SetEnabled(SendGiftButtonRef, false);
	OnClick(SendGiftButtonRef, &UPG2FriendsSendGiftWidget::OnSendGiftButtonReleased);
	// The gifts that are shown are gone then.
	GetPG2GameInstance()->GetFriendsController()->GiftsResetEvent.AddWeakLambda(this, [this] { Dismiss(); });
}

void UPG2FriendsSendGiftWidget::NativeDestruct()
{
	GetPG2GameInstance()->GetFriendsController()->GiftsResetEvent.RemoveAll(this);
	Super::NativeDestruct();
}

TArray<UPG2FriendsGiftSlotWidget*> UPG2FriendsSendGiftWidget::GetSlots() const
{
	return {Reward1Ref, Reward2Ref, Reward3Ref};
}

void UPG2FriendsSendGiftWidget::SetUp(UPG2PlayerProfile& Profile, const FString& InChannel)
{
	FriendProfile = &Profile;
	Channel = InChannel;
	FriendsUI::ShowPlayer(Profile, PlayerAvatarRef, PlayerNameTextRef);
	int32 Index = 0;
	for (UPG2FriendsGiftSlotWidget* Slot : GetSlots())
	{
		if (Slot)
		{
			Slot->SetUp(Index);
			Slot->OnChosen.BindUObject(this, &UPG2FriendsSendGiftWidget::SelectReward);
			if (GetPG2GameInstance()->GetFriendsController()->IsGiftSent(Index))
				Show(Slot, false);
		}
		++Index;
	}
}

void UPG2FriendsSendGiftWidget::SelectReward(int32 Index)
{
	SelectedReward = Index;
	const TArray<UPG2FriendsGiftSlotWidget*> Slots = GetSlots();
	for (int32 Other = 0; Other < Slots.Num(); ++Other)
	{
		if (Slots[Other])
			Slots[Other]->SetSelected(Other == Index);
	}
	FriendsUI::SetEnabled(SendGiftButtonRef, true);
}

void UPG2FriendsSendGiftWidget::OnSendGiftButtonReleased()
{
	GetPG2GameInstance()->GetFriendsController()->SendGift(FriendProfile, SelectedReward, Channel);
	Dismiss();
}

void UPG2FriendsGiftsWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	UPG2ControllerFriends& Friends = *GetPG2GameInstance()->GetFriendsController();
	Friends.FriendProfileLoadedEvent.AddUObject(this, &UPG2FriendsGiftsWidget::OnFriendProfileLoaded);
	for (FSimpleMulticastDelegate* Event :
		{&Friends.FriendListChangedEvent, &Friends.GiftSentEvent, &Friends.GiftsResetEvent})
		Event->AddUObject(this, &UPG2FriendsGiftsWidget::RefreshButtons);
	GetPG2GameInstance()->GetGiftsController()->OnGiftsChanged.AddUObject(
		this, &UPG2FriendsGiftsWidget::OnGiftsChanged);
}

void UPG2FriendsGiftsWidget::NativeDestruct()
{
	UPG2ControllerFriends& Friends = *GetPG2GameInstance()->GetFriendsController();
	Friends.FriendProfileLoadedEvent.RemoveAll(this);
	for (FSimpleMulticastDelegate* Event :
		{&Friends.FriendListChangedEvent, &Friends.GiftSentEvent, &Friends.GiftsResetEvent})
		Event->RemoveAll(this);
	GetPG2GameInstance()->GetGiftsController()->OnGiftsChanged.RemoveAll(this);
	Super::NativeDestruct();
}

void UPG2FriendsGiftsWidget::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	if (SecondsToWait <= 0.0f)
		return;
	SecondsToWait -= InDeltaTime;
	if (SecondsToWait > 0.0f)
		return;
	// Without a connection nobody tells who has sent them.
	for (const TSharedPtr<FPG2GiftData>& Gift : Gifts)
	{
		if (!KnownSenders.Contains(Gift->SenderAccountId))
			ShowSender(Gift->SenderAccountId, nullptr);
	}
}

void UPG2FriendsGiftsWidget::OnFriendProfileLoaded(int32 AccountId, UPG2PlayerProfile* Profile)
{
	KnownSenders.AddUnique(AccountId);
	ShowSender(AccountId, Profile);
}

void UPG2FriendsGiftsWidget::OnGiftsChanged()
{
	// Nobody shall tap in vain for what he has taken on another device.
	UPG2ControllerGifts& Controller = *GetPG2GameInstance()->GetGiftsController();
	if (!Gifts.ContainsByPredicate([&](const TSharedPtr<FPG2GiftData>& Gift) { return Controller.HasGift(*Gift); }))
		Dismiss();
}

void UPG2FriendsGiftsWidget::OnCloseRequested()
{
	GetPG2GameInstance()->GetGiftsController()->OnGiftsChanged.RemoveAll(this);
	for (const TSharedPtr<FPG2GiftData>& Gift : Gifts)
		GetPG2GameInstance()->GetFriendsController()->ClaimGift(*Gift);
	Dismiss();
}

void UPG2FriendsGiftReceivedWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	SetText(TitleTextRef, FriendsUI::GetText(TEXT("GIFT_RECEIVED")));
	SetText(FromTextRef, FriendsUI::GetText(TEXT("FROM")));
	FriendsUI::SetCaption(AddFriendButtonRef, TEXT("ADD_FRIEND"));
	FriendsUI::SetGiftCaption(ReturnFavorButtonRef, TEXT("RETURN_FAVOR"));
	OnClick(AddFriendButtonRef, &UPG2FriendsGiftReceivedWidget::OnAddFriendButtonReleased);
	OnClick(ReturnFavorButtonRef, &UPG2FriendsGiftReceivedWidget::OnReturnFavorButtonReleased);
}

void UPG2FriendsGiftReceivedWidget::SetUp(const TSharedPtr<FPG2GiftData>& Gift)
{
	Gifts = {Gift};
	if (RewardRef)
	{
		RewardRef->Initialize();
		RewardRef->SetReward(ChooseReward(*GetPG2GameInstance(), Gift->Reward));
	}
	Show(PopupCanvasRef, false);
	GetPG2GameInstance()->GetFriendsController()->RequestFriendProfile(Gift->SenderAccountId);
}

void UPG2FriendsGiftReceivedWidget::ShowSender(int32 AccountId, UPG2PlayerProfile* Profile)
{
	if (Gifts.IsEmpty() || AccountId != Gifts[0]->SenderAccountId)
		return;
	FriendProfile = Profile;
	if (Profile)
		FriendsUI::ShowPlayerInCapitals(*Profile, PlayerAvatarRef, PlayerNameTextRef);
	Show(FromTextRef, Profile != nullptr);
	Show(PlayerAvatarRef, Profile != nullptr);
	RefreshButtons();
	Show(PopupCanvasRef, true);
}

void UPG2FriendsGiftReceivedWidget::RefreshButtons()
{
	if (Gifts.IsEmpty())
		return;
	const int32 Sender = Gifts[0]->SenderAccountId;
	const UPG2ControllerFriends& Friends = *GetPG2GameInstance()->GetFriendsController();
	Show(AddFriendButtonRef, FriendProfile && !Friends.IsFriend(Sender) && !Friends.IsFriendListFull());
	FriendsUI::SetEnabled(ReturnFavorButtonRef, FriendProfile && Friends.CanSendGift(Sender));
}

void UPG2FriendsGiftReceivedWidget::OnAddFriendButtonReleased()
{
	GetPG2GameInstance()->GetFriendsController()->AddFriend(FriendProfile, GiftChannel);
}

void UPG2FriendsGiftReceivedWidget::OnReturnFavorButtonReleased()
{
	GetPG2GameInstance()->GetControllerFriendsWidgets()->OpenSendGiftPopup(FriendProfile, GiftChannel);
}

void UPG2FriendsMultipleGiftsReceivedWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	SetText(TitleTextRef, FriendsUI::GetText(TEXT("GIFTS_RECEIVED")));
	SetText(FromTextRef, FriendsUI::GetText(TEXT("FROM")));
	Gifts = GetPG2GameInstance()->GetGiftsController()->GetGifts();
	CreateGiftListItems();
}

void UPG2FriendsMultipleGiftsReceivedWidget::CreateGiftListItems()
{
	const UPG2ControllerFriendsWidgets& Widgets = *GetPG2GameInstance()->GetControllerFriendsWidgets();
	// The newest is the first.
	for (int32 Index = Gifts.Num() - 1; Index >= 0 && GiftListScrollBoxRef; --Index)
	{
		auto* Item = CreateWidget<UPG2FriendsListItemGiftWidget>(this, Widgets.ListItemGiftWidgetClass);
		if (!Item)
			return;
		Item->Initialize();
		Item->SetGift(*Gifts[Index]);
		GiftListItems.Add(Item);
		GiftListScrollBoxRef->AddChild(Item);
	}
}

void UPG2FriendsMultipleGiftsReceivedWidget::ShowSender(int32 AccountId, UPG2PlayerProfile* Profile)
{
	for (UPG2FriendsListItemGiftWidget* Item : GiftListItems)
		Item->OnFriendProfileLoaded(AccountId, Profile);
}

void UPG2FriendsMultipleGiftsReceivedWidget::RefreshButtons()
{
	for (UPG2FriendsListItemGiftWidget* Item : GiftListItems)
		Item->RefreshButtons();
}
