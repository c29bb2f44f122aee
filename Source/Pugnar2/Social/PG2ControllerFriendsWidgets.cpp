#include "Social/PG2ControllerFriendsWidgets.h"

#include "Controllers/PG2ControllerWidgets.h"
#include "Game/PG2GameInstance.h"
#include "Social/PG2FriendsGiftPopups.h"
#include "Social/PG2FriendsInviteWidget.h"
#include "Social/PG2FriendsListItemWidgets.h"
#include "Social/PG2FriendsMainPanelWidget.h"
#include "Social/PG2FriendsPopups.h"
#include "Social/PG2FriendsProfilePopups.h"

UPG2ControllerFriendsWidgets::UPG2ControllerFriendsWidgets()
{
	FriendsMainPanelWidgetClass = UPG2FriendsMainPanelWidget::StaticClass();
	FriendsListItemFriendWidgetClass = UPG2FriendsListItemFriendWidget::StaticClass();
	SendGiftWidgetClass = UPG2FriendsSendGiftWidget::StaticClass();
	GiftReceivedWidgetClass = UPG2FriendsGiftReceivedWidget::StaticClass();
	MultipleGiftsReceivedWidgetClass = UPG2FriendsMultipleGiftsReceivedWidget::StaticClass();
	ListItemGiftWidgetClass = UPG2FriendsListItemGiftWidget::StaticClass();
	InviteFriendsWidgetClass = UPG2FriendsInviteWidget::StaticClass();
	AddFriendWidgetClass = UPG2FriendsAddFriendWidget::StaticClass();
	RemoveFriendWidgetClass = UPG2FriendsRemoveFriendWidget::StaticClass();
	MoreInfoWidgetClass = UPG2FriendsMoreInfoWidget::StaticClass();
	ListItemMoreInfoWidgetClass = UPG2FriendsListItemMoreInfoWidget::StaticClass();
	ProfileDetectedWidgetClass = UPG2FriendsProfileDetectedWidget::StaticClass();
	ProfileConfirmWidgetClass = UPG2FriendsProfileConfirmWidget::StaticClass();
}

template <typename PopupType>
PopupType* UPG2ControllerFriendsWidgets::OpenPopup(const TSubclassOf<UUserWidget>& Class)
{
	PopupType* Popup = UPG2PopupWidget::Make<PopupType>(GameInstance->GetMenuHUD(), Class);
	if (Popup)
		Popup->Present();
	return Popup;
}

UPG2FriendsMainPanelWidget* UPG2ControllerFriendsWidgets::CreateMainPanel()
{
	CloseMainPanel();
	FriendsMainPanelWidget = GameInstance->GetControllerWidgets()->CreateWidget<UPG2FriendsMainPanelWidget>(
		FriendsMainPanelWidgetClass, EWA_MainMenu);
	return FriendsMainPanelWidget;
}

void UPG2ControllerFriendsWidgets::CloseMainPanel()
{
	if (FriendsMainPanelWidget)
		GameInstance->GetControllerWidgets()->ReleaseWidget(FriendsMainPanelWidget);
	FriendsMainPanelWidget = nullptr;
}

void UPG2ControllerFriendsWidgets::OpenInviteFriendsPopup()
{
	OpenPopup<UPG2FriendsInviteWidget>(InviteFriendsWidgetClass);
}

void UPG2ControllerFriendsWidgets::OpenAddFriendPopup()
{
	OpenPopup<UPG2FriendsAddFriendWidget>(AddFriendWidgetClass);
}

void UPG2ControllerFriendsWidgets::OpenMoreInfoPopup()
{
	OpenPopup<UPG2FriendsMoreInfoWidget>(MoreInfoWidgetClass);
}

void UPG2ControllerFriendsWidgets::OpenMultipleGiftsReceivedPopup()
{
	OpenPopup<UPG2FriendsMultipleGiftsReceivedWidget>(MultipleGiftsReceivedWidgetClass);
}

void UPG2ControllerFriendsWidgets::OpenGiftReceivedPopup(const TSharedPtr<FPG2GiftData>& Gift)
{
	if (auto* Popup = OpenPopup<UPG2FriendsGiftReceivedWidget>(GiftReceivedWidgetClass))
		Popup->SetUp(Gift);
}

void UPG2ControllerFriendsWidgets::OpenSendGiftPopup(UPG2PlayerProfile* FriendProfile, const FString& Channel)
{
	auto* Popup = FriendProfile ? OpenPopup<UPG2FriendsSendGiftWidget>(SendGiftWidgetClass) : nullptr;
	if (Popup)
		Popup->SetUp(*FriendProfile, Channel);
}

void UPG2ControllerFriendsWidgets::OpenRemoveFriendPopup(UPG2PlayerProfile* FriendProfile)
{
	auto* Popup = FriendProfile ? OpenPopup<UPG2FriendsRemoveFriendWidget>(RemoveFriendWidgetClass) : nullptr;
	if (Popup)
		Popup->SetUp(*FriendProfile);
}

void UPG2ControllerFriendsWidgets::OpenProfileDetectedPopup()
{
	OpenPopup<UPG2FriendsProfileDetectedWidget>(ProfileDetectedWidgetClass);
}

void UPG2ControllerFriendsWidgets::OpenProfileConfirmPopup(int32 AccountId)
{
	if (auto* Popup = OpenPopup<UPG2FriendsProfileConfirmWidget>(ProfileConfirmWidgetClass))
		Popup->SetUp(AccountId);
}
