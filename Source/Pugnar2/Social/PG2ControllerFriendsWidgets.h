#pragma once

#include "Controllers/PG2Controller.h"
#include "Social/PG2GiftData.h"
#include "PG2ControllerFriendsWidgets.generated.h"

class UPG2FriendsMainPanelWidget;
class UPG2PlayerProfile;
class UUserWidget;

/** Opens what is seen of friends. The content can put other widgets in their place. */
UCLASS()
class UPG2ControllerFriendsWidgets : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	UPG2ControllerFriendsWidgets();

	// clang-format off
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> FriendsMainPanelWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> FriendsListItemFriendWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> SendGiftWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> GiftReceivedWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> MultipleGiftsReceivedWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> ListItemGiftWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> InviteFriendsWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> AddFriendWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> RemoveFriendWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> MoreInfoWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> ListItemMoreInfoWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> ProfileDetectedWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> ProfileConfirmWidgetClass;
	// clang-format on

	UPG2FriendsMainPanelWidget* CreateMainPanel();
	/** Null while it isn't open. */
	UPG2FriendsMainPanelWidget* GetMainPanel() const { return FriendsMainPanelWidget; }
	void CloseMainPanel();

	void OpenInviteFriendsPopup();
	void OpenAddFriendPopup();
	void OpenMoreInfoPopup();
	void OpenMultipleGiftsReceivedPopup();
	void OpenGiftReceivedPopup(const TSharedPtr<FPG2GiftData>& Gift);
	// The channel says where the player did it, for statistics. Nothing opens without a profile.
	void OpenSendGiftPopup(UPG2PlayerProfile* FriendProfile, const FString& Channel);
	void OpenRemoveFriendPopup(UPG2PlayerProfile* FriendProfile);
	// Two profiles claim to be the player's.
	void OpenProfileDetectedPopup();
	void OpenProfileConfirmPopup(int32 AccountId);

private:
	UPROPERTY()
	UPG2FriendsMainPanelWidget* FriendsMainPanelWidget;

	/** Null where the menus can't show it. */
	template <typename PopupType>
	PopupType* OpenPopup(const TSubclassOf<UUserWidget>& Class);
};
