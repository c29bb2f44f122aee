#pragma once

#include "Social/PG2GiftData.h"
#include "UMG/Common/PG2TitledPopupWidget.h"
#include "PG2FriendsGiftPopups.generated.h"

class UCanvasPanel;
class UPG2ControlPlayerAvatarWidget;
class UPG2FriendsGiftSlotWidget;
class UPG2FriendsListItemGiftWidget;
class UPG2LiveOpsRewardSummary;
class UPG2PlayerProfile;
class UPG2RhomboidButtonWidget;
class UPG2RhomboidButtonWithIconWidget;
class UPG2ScrollBox;

/** Sends a friend one of the day's gifts. */
UCLASS()
class UPG2FriendsSendGiftWidget : public UPG2TitledPopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2PlayerProfile* FriendProfile;
	UPROPERTY() UPG2TextBlock* WhichGiftTextRef;
	UPROPERTY() UPG2TextBlock* PlayerNameTextRef;
	UPROPERTY() UPG2ControlPlayerAvatarWidget* PlayerAvatarRef;
	UPROPERTY() UPG2FriendsGiftSlotWidget* Reward1Ref;
	UPROPERTY() UPG2FriendsGiftSlotWidget* Reward2Ref;
	UPROPERTY() UPG2FriendsGiftSlotWidget* Reward3Ref;
	UPROPERTY() UPG2RhomboidButtonWithIconWidget* SendGiftButtonRef;
	// clang-format on

	void SetUp(UPG2PlayerProfile& Profile, const FString& InChannel);
	void SelectReward(int32 Index);
	UFUNCTION()
	void OnSendGiftButtonReleased();

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeDestruct() override;

private:
	FString Channel;
	int32 SelectedReward = INDEX_NONE;

	TArray<UPG2FriendsGiftSlotWidget*> GetSlots() const;
};

/**
 * Gifts that came. Whoever closes the popup has them all. Their senders may become friends or get something back while
 * it is open.
 */
UCLASS(Abstract)
class UPG2FriendsGiftsWidget : public UPG2TitledPopupWidget
{
	GENERATED_BODY()

public:
	virtual void OnCloseRequested() override;

protected:
	/** What comes later isn't among them. */
	TArray<TSharedPtr<FPG2GiftData>> Gifts;

	virtual void NativeOnInitialized() override;
	virtual void NativeDestruct() override;
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;
	/** Null for somebody who has left the game since, or whom nobody can tell now. */
	virtual void ShowSender(int32 AccountId, UPG2PlayerProfile* Profile) {}
	virtual void RefreshButtons() {}

private:
	TArray<int32> KnownSenders;
	float SecondsToWait = 2.0f;

	void OnFriendProfileLoaded(int32 AccountId, UPG2PlayerProfile* Profile);
	void OnGiftsChanged();
};

/** A gift that came. */
UCLASS()
class UPG2FriendsGiftReceivedWidget : public UPG2FriendsGiftsWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2PlayerProfile* FriendProfile;
	/** Hidden until it is known who has sent it. */
	UPROPERTY() UCanvasPanel* PopupCanvasRef;
	UPROPERTY() UPG2TextBlock* FromTextRef;
	UPROPERTY() UPG2LiveOpsRewardSummary* RewardRef;
	UPROPERTY() UPG2TextBlock* PlayerNameTextRef;
	UPROPERTY() UPG2ControlPlayerAvatarWidget* PlayerAvatarRef;
	UPROPERTY() UPG2RhomboidButtonWidget* AddFriendButtonRef;
	UPROPERTY() UPG2RhomboidButtonWithIconWidget* ReturnFavorButtonRef;
	// clang-format on

	void SetUp(const TSharedPtr<FPG2GiftData>& Gift);

	// clang-format off
	UFUNCTION() void OnAddFriendButtonReleased();
	UFUNCTION() void OnReturnFavorButtonReleased();
	// clang-format on

protected:
	virtual void NativeOnInitialized() override;
	virtual void ShowSender(int32 AccountId, UPG2PlayerProfile* Profile) override;
	virtual void RefreshButtons() override;
};

/** Several gifts that came. */
UCLASS()
class UPG2FriendsMultipleGiftsReceivedWidget : public UPG2FriendsGiftsWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() TArray<UPG2FriendsListItemGiftWidget*> GiftListItems;
	UPROPERTY() UPG2TextBlock* FromTextRef;
	UPROPERTY() UPG2ScrollBox* GiftListScrollBoxRef;
	// clang-format on

protected:
	virtual void NativeOnInitialized() override;
	virtual void ShowSender(int32 AccountId, UPG2PlayerProfile* Profile) override;
	virtual void RefreshButtons() override;

private:
	void CreateGiftListItems();
};
