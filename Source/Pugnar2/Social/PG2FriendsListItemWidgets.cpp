#include "Social/PG2FriendsListItemWidgets.h"

#include "Controls/RewardLook.h"
#include "Events/EventRewards.h"
#include "Fighter/PG2FighterProfile.h"
#include "Shared/ServerTime.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Social/FriendsUI.h"
#include "Social/PG2ControllerFriends.h"
#include "Social/PG2ControllerFriendsWidgets.h"
#include "Store/PG2StoreUtils.h"
#include "UI/Widgets/Image.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ControlPlayerAvatarWidget.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2RhomboidButtonWithIconWidget.h"
#include "UMG/Common/WidgetHelpers.h"

using WidgetHelpers::SetText;
using WidgetHelpers::Show;

namespace
{
const TCHAR* const GiftChannel = TEXT("gift_receive_popup");

/** The day of the beginning is the first. */
int64 CountDaysInGame(const UPG2PlayerProfile& Profile)
{
	const int64 Created = Profile.GetCreationTime();
	return Created < 1 ? 1 : (ServerTime::GetNow() - Created) / SecondsPerDay + 1;
}
}

void UPG2FriendsListItemFriendWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	FriendsUI::SetGiftCaption(SendGiftButtonRef, TEXT("FRSENDGIFT"));
	OnClick(SendGiftButtonRef, &UPG2FriendsListItemFriendWidget::OnSendGiftButtonReleased);
	OnClick(ProfileButtonRef, &UPG2FriendsListItemFriendWidget::OnProfileButtonReleased);
	OnClick(RemoveFriendButtonRef, &UPG2FriendsListItemFriendWidget::OnRemoveFriendButtonReleased);
}

void UPG2FriendsListItemFriendWidget::SetAccountId(int32 Id)
{
	AccountId = Id;
	FriendProfile = nullptr;
	GetPG2GameInstance()->GetFriendsController()->RequestFriendProfile(Id);
	RefreshSendGiftButton();
	Show(this, false);
}

void UPG2FriendsListItemFriendWidget::SetSelected(bool bSelected)
{
	Show(HighlightFrontImageRef, bSelected);
}

void UPG2FriendsListItemFriendWidget::OnFriendProfileLoaded(int32 LoadedAccountId, UPG2PlayerProfile* Profile)
{
	if (!Profile || LoadedAccountId != AccountId)
		return;
	FriendProfile = Profile;
	FriendsUI::ShowPlayerInCapitals(*Profile, PlayerAvatarRef, PlayerNameTextRef);
	SetText(DaysInGameTextRef, FriendsUI::GetText(TEXT("DAYS_IN_GAME"), CountDaysInGame(*Profile)));
	SetText(NumberOfFightsTextRef, FriendsUI::GetText(TEXT("FIGHTS"), Profile->GetFightStatsData().GetInt(TEXT("FN"))));
	Show(this, true);
}

void UPG2FriendsListItemFriendWidget::RefreshSendGiftButton()
{
	FriendsUI::SetEnabled(SendGiftButtonRef, GetPG2GameInstance()->GetFriendsController()->CanSendGift(AccountId));
}

void UPG2FriendsListItemFriendWidget::OnSendGiftButtonReleased()
{
	GetPG2GameInstance()->GetControllerFriendsWidgets()->OpenSendGiftPopup(FriendProfile, TEXT("friends_list"));
}

void UPG2FriendsListItemFriendWidget::OnRemoveFriendButtonReleased()
{
	GetPG2GameInstance()->GetControllerFriendsWidgets()->OpenRemoveFriendPopup(FriendProfile);
}

void UPG2FriendsListItemGiftWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	FriendsUI::SetCaption(AddFriendButtonRef, TEXT("ADD_FRIEND"));
	FriendsUI::SetGiftCaption(ReturnFavorButtonRef, TEXT("RETURN_FAVOR"));
	OnClick(AddFriendButtonRef, &UPG2FriendsListItemGiftWidget::OnAddFriendButtonReleased);
	OnClick(ReturnFavorButtonRef, &UPG2FriendsListItemGiftWidget::OnReturnFavorButtonReleased);
}

void UPG2FriendsListItemGiftWidget::SetGift(const FPG2GiftData& Gift)
{
	constexpr float MoneyScale = 1.2f;
	AccountId = Gift.SenderAccountId;
	const FRewardLook Look = FRewardLook::Find(ChooseReward(*GetPG2GameInstance(), Gift.Reward));
	SetText(RewardDescriptionTextRef, Look.GetCaption());
	if (RewardImageRef)
	{
		const bool bMoney = Look.Type == EPG2RewardType::SoftCurrency || Look.Type == EPG2RewardType::HardCurrency;
		RewardImageRef->ShowAtlasItem(Look.SmallIcon);
		RewardImageRef->SetRenderScale(FVector2D(bMoney ? MoneyScale : 1.0f));
	}
	GetPG2GameInstance()->GetFriendsController()->RequestFriendProfile(AccountId);
	Show(this, false);
}

void UPG2FriendsListItemGiftWidget::OnFriendProfileLoaded(int32 LoadedAccountId, UPG2PlayerProfile* Profile)
{
	if (LoadedAccountId != AccountId)
		return;
	// Somebody who has left the game since may have sent it.
	FriendProfile = Profile;
	if (Profile)
		FriendsUI::ShowPlayerInCapitals(*Profile, PlayerAvatarRef, PlayerNameTextRef);
	Show(PlayerAvatarRef, Profile != nullptr);
	RefreshButtons();
	Show(this, true);
}

void UPG2FriendsListItemGiftWidget::RefreshButtons()
{
	const UPG2ControllerFriends& Friends = *GetPG2GameInstance()->GetFriendsController();
	Show(AddFriendButtonRef, FriendProfile && !Friends.IsFriend(AccountId) && !Friends.IsFriendListFull());
	FriendsUI::SetEnabled(ReturnFavorButtonRef, FriendProfile && Friends.CanSendGift(AccountId));
}

void UPG2FriendsListItemGiftWidget::OnAddFriendButtonReleased()
{
	GetPG2GameInstance()->GetFriendsController()->AddFriend(FriendProfile, GiftChannel);
}

void UPG2FriendsListItemGiftWidget::OnReturnFavorButtonReleased()
{
	GetPG2GameInstance()->GetControllerFriendsWidgets()->OpenSendGiftPopup(FriendProfile, GiftChannel);
}

void UPG2FriendsListItemProfileWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	GetPG2GameInstance()->GetFriendsController()->FriendProfileLoadedEvent.AddUObject(
		this, &UPG2FriendsListItemProfileWidget::OnFriendProfileLoaded);
}

void UPG2FriendsListItemProfileWidget::SetAccountId(int32 Id)
{
	AccountId = Id;
	Show(this, false);
	GetPG2GameInstance()->GetFriendsController()->RequestFriendProfile(Id);
}

void UPG2FriendsListItemProfileWidget::OnFriendProfileLoaded(int32 LoadedAccountId, UPG2PlayerProfile* Profile)
{
	const UPG2FighterProfile* Fighter = Profile ? Profile->GetCurrentFighter() : nullptr;
	if (!Fighter || LoadedAccountId != AccountId)
		return;
	FriendsUI::ShowPlayerInCapitals(*Profile, PlayerAvatarRef, PlayerNameTextRef);
	SetText(PlayerLevelTextRef, FriendsUI::GetText(TEXT("LEVEL"), Fighter->GetLevel()));
	SetText(NumberOfFightsTextRef, FriendsUI::GetText(TEXT("FIGHTS"), Profile->GetFightStatsData().GetInt(TEXT("FN"))));
	SetText(NumberOfCoinsTextRef, FString::FromInt(Profile->GetCoins()));
	SetText(NumberOfDiamondsTextRef, FString::FromInt(Profile->GetGems()));
	Show(this, true);
}

FString UPG2FriendsListItemMoreInfoWidget::GetAge(int64 Time)
{
	const int64 Age = ServerTime::GetNow() - Time;
	if (Age < SecondsPerDay)
		return GetText(TEXT("LOTTERY"), TEXT("LOTTERY_TODAY"));
	return Age < 2 * SecondsPerDay ? FriendsUI::GetText(TEXT("1_DAY_AGO"))
								   : FriendsUI::GetText(TEXT("X_DAYS_AGO"), Age / SecondsPerDay);
}

void UPG2FriendsListItemMoreInfoWidget::SetUp(const FFriendArchiveAction& Entry, const FLinearColor& Color)
{
	const auto Is = [&Entry](const TCHAR* Action) { return Entry.Action.Equals(Action, ESearchCase::IgnoreCase); };
	if (BackgroundImageRef)
		BackgroundImageRef->SetTint(Color);
	FString Left, Right;
	// The name stands where the sentence wants it.
	if (Is(TEXT("AF")))
		FriendsUI::GetText(TEXT("ADDED_FRIEND_TO_LIST")).Split(TEXT("<X>"), &Left, &Right);
	else if (Is(TEXT("RF")))
		FriendsUI::GetText(TEXT("REMOVED_FRIEND_FROM_LIST")).Split(TEXT("<X>"), &Left, &Right);
	else if (Is(TEXT("SG")))
		Left = FriendsUI::GetText(TEXT("YOU_GAVE"));
	else if (Is(TEXT("CG")))
		Right = FriendsUI::GetText(TEXT("GAVE_YOU"));
	else if (Is(TEXT("IN")))
		Right = FriendsUI::GetText(TEXT("FOR_INVITING_YOUR_FIREND_YOU_RECEIVED"));
	else
		return;
	const FString Name = FString::Printf(TEXT("%s (ID=%d)"), *Entry.Name, Entry.AccountId);
	const std::pair<UPG2TextBlock*, FString> Texts[] = {
		{TimestampTextRef, TEXT("(") + GetAge(Entry.Time) + TEXT(")")},
		{LeftTextRef, Left.TrimStartAndEnd()},
		{FriendNameTextRef, Entry.AccountId > 0 ? Name : FString()},
		{RightTextRef, Right.TrimStartAndEnd()},
		{RewardDescriptionTextRef, Entry.Extra.IsEmpty() ? FString() : FRewardLook::Find(Entry.Extra).GetCaption()},
	};
	for (const auto& [Block, Text] : Texts)
	{
		SetText(Block, Text);
		Show(Block, !Text.IsEmpty());
	}
	Show(RewardImageRef, !Entry.Extra.IsEmpty());
	if (RewardImageRef && !Entry.Extra.IsEmpty())
		RewardImageRef->ShowAtlasItem(FRewardLook::Find(Entry.Extra).SmallIcon);
}
