#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2FriendsMainPanelWidget.generated.h"

class UCircularThrobber;
class UPG2AllStatsPage;
class UPG2BottomButtonsWidget;
class UPG2ControlTimerWidget;
class UPG2ControllerFriends;
class UPG2FriendsGiftSlotWidget;
class UPG2FriendsListItemFriendWidget;
class UPG2PlayerProfile;
class UPG2RhomboidButtonWidget;
class UPG2ScrollBox;
class UPG2ShopIndexedButtonWidget;
class UPG2TextBlock;

/** The player's friends, the one who is chosen in comparison with the player, and the day's gifts. */
UCLASS()
class UPG2FriendsMainPanelWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() TArray<UPG2FriendsListItemFriendWidget*> FriendsListItems;
	UPROPERTY() UPG2TextBlock* FriendsTextRef;
	UPROPERTY() UPG2TextBlock* YourIDTextRef;
	UPROPERTY() UPG2Button* YourIDButtonRef;
	UPROPERTY() UPG2AllStatsPage* PlayerStatsRef;
	/** Against the friend who is chosen. */
	UPROPERTY() UPG2RhomboidButtonWidget* FightButtonRef;
	UPROPERTY() UPG2ScrollBox* FriendsListScrollBoxRef;
	UPROPERTY() UCircularThrobber* FriendsListLoadingCircleRef;
	UPROPERTY() UPG2TextBlock* TodaysGiftsTextRef;
	UPROPERTY() UPG2TextBlock* NextGiftsInTextRef;
	UPROPERTY() UPG2ControlTimerWidget* NextGiftsTimerWidgetRef;
	UPROPERTY() UPG2FriendsGiftSlotWidget* GiftReward1Ref;
	UPROPERTY() UPG2FriendsGiftSlotWidget* GiftReward2Ref;
	UPROPERTY() UPG2FriendsGiftSlotWidget* GiftReward3Ref;
	UPROPERTY() UPG2ShopIndexedButtonWidget* AddFriendButtonRef;
	UPROPERTY() UPG2ShopIndexedButtonWidget* InviteFriendButtonRef;
	UPROPERTY() UPG2ShopIndexedButtonWidget* MoreInfoButtonRef;
	/** Back, and the social account. */
	UPROPERTY() UPG2BottomButtonsWidget* BottomButtonsRef;
	// clang-format on

	/** Dresses the boxer behind the screen as well. */
	void ShowProfile(UPG2PlayerProfile* Profile);
	/** The player may have become stronger meanwhile. */
	void RefreshStats();
	void RefreshFriendsList();
	/** Choosing somebody once more leads to his profile. */
	void SelectFriend(UPG2PlayerProfile* Profile);

	UFUNCTION(BlueprintCallable)
	void RefreshGiftsPanel();
	/** Copies the number, for friends who want to add the player. */
	UFUNCTION()
	void OnYourIDButtonPressed();
	UFUNCTION()
	void OnFightButtonPressed();

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeDestruct() override;

private:
	UPROPERTY()
	UPG2PlayerProfile* ShownProfile;
	/** Whose profiles haven't come yet. */
	TArray<int32> PendingFriendIds;
	/** 0 for nobody. */
	int32 SelectedAccountId = 0;

	UPG2ControllerFriends& GetFriends() const;
	void SetTexts();
	void BindEvents();
	void SetButton(UPG2ShopIndexedButtonWidget* Button, const FString& Text, const TFunction<void()>& OnPressed) const;
	void HighlightSelected();
	void ShowOwnProfile();
	void OnFriendProfileLoaded(int32 AccountId, UPG2PlayerProfile* Profile);
	void SortFriendsList();
	void OnGiftsRotation();
	void RefreshLogInButton();
	void OnLogInButtonPressed();
	void AskToLogOut() const;
};
