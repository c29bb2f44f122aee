#include "ProfilePages/PG2NewProfileInfoSectionWidget.h"

#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "ProfilePages/PG2NewProfileAvatarInfoWidget.h"
#include "ProfilePages/PG2NewProfileBoxerStatsAndSkinsInfoWidget.h"
#include "ProfilePages/PG2NewProfileMainStatsInfoWidget.h"
#include "ProfilePages/PG2NewProfileProgressBadgeInfoWidget.h"
#include "Social/FriendsUI.h"
#include "Social/PG2ControllerFriends.h"
#include "Social/PG2ControllerFriendsWidgets.h"
#include "Store/PG2ControllerShopInventory.h"
#include "Store/PG2ShopItemWidget.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2RhomboidButtonWithIconWidget.h"
#include "UMG/Common/WidgetHelpers.h"

static const TCHAR* const FriendChannel = TEXT("player_profile");

template <typename T>
static void RefreshPart(T* Part)
{
	if (!Part)
		return;
	Part->Initialize();
	Part->Refresh();
}

void UPG2NewProfileInfoSectionWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	UPG2ControllerFriends& Friends = *GetPG2GameInstance()->GetFriendsController();
	Friends.GiftSentEvent.AddUObject(this, &UPG2NewProfileInfoSectionWidget::RefreshFriendButtons);
	Friends.GiftsResetEvent.AddUObject(this, &UPG2NewProfileInfoSectionWidget::RefreshFriendButtons);
	Friends.FriendListChangedEvent.AddUObject(this, &UPG2NewProfileInfoSectionWidget::RefreshFriendButtons);
	FriendsUI::SetCaption(AddFriendButtonRef, TEXT("ADD_FRIEND"));
	FriendsUI::SetCaption(SendGiftButtonRef, TEXT("FRSENDGIFT"));
	OnClick(AddFriendButtonRef, &UPG2NewProfileInfoSectionWidget::OnAddFriendButtonReleased);
	if (!SendGiftButtonRef)
		return;
	OnClick(SendGiftButtonRef, &UPG2NewProfileInfoSectionWidget::OnSendGiftButtonReleased);
	if (SendGiftButtonRef->IconImageRef)
		SendGiftButtonRef->IconImageRef->ShowAtlasItem(TEXT("IT_icon_pack"));
}

void UPG2NewProfileInfoSectionWidget::NativeDestruct()
{
	if (UPG2ControllerFriends* Friends = GetPG2GameInstance()->GetFriendsController())
	{
		Friends->GiftSentEvent.RemoveAll(this);
		Friends->GiftsResetEvent.RemoveAll(this);
		Friends->FriendListChangedEvent.RemoveAll(this);
	}
	Super::NativeDestruct();
}

void UPG2NewProfileInfoSectionWidget::SelectFirstBoxer()
{
	if (BoxerStatsAndSkinsWidgetRef)
		BoxerStatsAndSkinsWidgetRef->SelectedBoxerIndex = 0;
}

void UPG2NewProfileInfoSectionWidget::ShowFirstFights()
{
	if (!ProgressBadgeWidgetRef)
		return;
	ProgressBadgeWidgetRef->FightRecordIndex = 0;
	RefreshPart(ProgressBadgeWidgetRef);
}

void UPG2NewProfileInfoSectionWidget::Refresh()
{
	Initialize();
	RefreshPart(AvatarInfoWidgetRef);
	RefreshPart(ProgressBadgeWidgetRef);
	RefreshPart(MainStatsWidgetRef);
	RefreshPart(BoxerStatsAndSkinsWidgetRef);
	ShowItem(GlovesWidgetRef, ECustomizableAppearanceType::ECAT_Gloves);
	ShowItem(PantsWidgetRef, ECustomizableAppearanceType::ECAT_Pants);
	ShowItem(BootsWidgetRef, ECustomizableAppearanceType::ECAT_Boots);
	RefreshFriendButtons();
}

void UPG2NewProfileInfoSectionWidget::ShowItem(UPG2ShopItemWidget* Widget, ECustomizableAppearanceType Category) const
{
	const UPG2ControllerProfileInfo& Pages = *GetPG2GameInstance()->GetControllerProfileInfo();
	const UPG2ControllerShopInventory* Shop = GetPG2GameInstance()->GetControllerShopInventory();
	const UPG2FighterProfile* Fighter = Pages.GetShownProfile()->GetCurrentFighter();
	const FString ItemUID = Fighter ? Fighter->GetEquippedItemUID(Category) : FString();
	WidgetHelpers::Show(Widget, Shop && !ItemUID.IsEmpty());
	if (!Widget || !Shop || ItemUID.IsEmpty())
		return;
	FShopInventoryItem Item = Shop->GetItemShopInfo(ItemUID);
	// As far as the one who wears it has improved it.
	Item.bOwned = Fighter->HasItem(Category, ItemUID);
	Item.OwnedLevel = Item.bOwned ? Fighter->GetInventoryItemLevel(Category, ItemUID) : 0;
	Widget->Setup(Pages.IsOwnProfile() ? EShopItemMode::OwnProfile : EShopItemMode::OtherProfile, Item);
}

// --- What one can do for others

void UPG2NewProfileInfoSectionWidget::RefreshFriendButtons()
{
	const UPG2ControllerProfileInfo& Pages = *GetPG2GameInstance()->GetControllerProfileInfo();
	const UPG2ControllerFriends& Friends = *GetPG2GameInstance()->GetFriendsController();
	const int32 AccountId = Pages.GetShownAccountId();
	const bool bSomebodyElse = Friends.IsNewFriendsFeatureEnabled() && !Pages.IsOwnProfile();
	WidgetHelpers::Show(
		AddFriendButtonRef, bSomebodyElse && !Friends.IsFriend(AccountId) && !Friends.IsFriendListFull());
	WidgetHelpers::Show(SendGiftButtonRef, bSomebodyElse);
	FriendsUI::SetEnabled(SendGiftButtonRef, Friends.CanSendGift(AccountId));
}

void UPG2NewProfileInfoSectionWidget::OnAddFriendButtonReleased()
{
	GetPG2GameInstance()->GetFriendsController()->AddFriend(
		GetPG2GameInstance()->GetControllerProfileInfo()->GetShownProfile(), FriendChannel);
}

void UPG2NewProfileInfoSectionWidget::OnSendGiftButtonReleased()
{
	GetPG2GameInstance()->GetControllerFriendsWidgets()->OpenSendGiftPopup(
		GetPG2GameInstance()->GetControllerProfileInfo()->GetShownProfile(), FriendChannel);
}
