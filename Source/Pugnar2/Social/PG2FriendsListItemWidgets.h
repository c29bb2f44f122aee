#pragma once

#include "Social/PG2GiftData.h"
#include "UMG/Common/PG2UserWidget.h"
#include "PG2FriendsListItemWidgets.generated.h"

class UImage;
class UPG2Button;
class UPG2ControlPlayerAvatarWidget;
class UPG2Image;
class UPG2PlayerProfile;
class UPG2RhomboidButtonWidget;
class UPG2RhomboidButtonWithIconWidget;
class UPG2TextBlock;
struct FFriendArchiveAction;

/** A friend in the list of all. Can't be seen until his profile has come. */
UCLASS()
class UPG2FriendsListItemFriendWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2PlayerProfile* FriendProfile;
	UPROPERTY() UWidget* HighlightFrontImageRef;
	UPROPERTY() UPG2ControlPlayerAvatarWidget* PlayerAvatarRef;
	UPROPERTY() UPG2TextBlock* PlayerNameTextRef;
	UPROPERTY() UPG2TextBlock* DaysInGameTextRef;
	UPROPERTY() UPG2TextBlock* NumberOfFightsTextRef;
	UPROPERTY() UPG2Button* ProfileButtonRef;
	UPROPERTY() UPG2RhomboidButtonWithIconWidget* SendGiftButtonRef;
	UPROPERTY() UPG2Button* RemoveFriendButtonRef;
	// clang-format on

	TDelegate<void(UPG2PlayerProfile*)> OnSelected;

	void SetAccountId(int32 Id);
	int32 GetAccountId() const { return AccountId; }
	void SetSelected(bool bSelected);
	/** Others' profiles are ignored. */
	void OnFriendProfileLoaded(int32 LoadedAccountId, UPG2PlayerProfile* Profile);
	void RefreshSendGiftButton();

	// clang-format off
	UFUNCTION() void OnProfileButtonReleased() { OnSelected.ExecuteIfBound(FriendProfile); }
	UFUNCTION() void OnSendGiftButtonReleased();
	UFUNCTION() void OnRemoveFriendButtonReleased();
	// clang-format on

protected:
	virtual void NativeOnInitialized() override;

private:
	int32 AccountId = 0;
};

/** One of several gifts that came. */
UCLASS()
class UPG2FriendsListItemGiftWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2PlayerProfile* FriendProfile;
	UPROPERTY() UPG2ControlPlayerAvatarWidget* PlayerAvatarRef;
	UPROPERTY() UPG2TextBlock* PlayerNameTextRef;
	UPROPERTY() UPG2Image* RewardImageRef;
	UPROPERTY() UPG2TextBlock* RewardDescriptionTextRef;
	UPROPERTY() UPG2RhomboidButtonWidget* AddFriendButtonRef;
	UPROPERTY() UPG2RhomboidButtonWithIconWidget* ReturnFavorButtonRef;
	// clang-format on

	void SetGift(const FPG2GiftData& Gift);
	void OnFriendProfileLoaded(int32 LoadedAccountId, UPG2PlayerProfile* Profile);
	void RefreshButtons();

	// clang-format off
	UFUNCTION() void OnAddFriendButtonReleased();
	UFUNCTION() void OnReturnFavorButtonReleased();
	// clang-format on

protected:
	virtual void NativeOnInitialized() override;

private:
	int32 AccountId = 0;
};

/** What somebody has reached. Can't be seen until his profile has come. */
UCLASS()
class UPG2FriendsListItemProfileWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2ControlPlayerAvatarWidget* PlayerAvatarRef;
	UPROPERTY() UPG2TextBlock* PlayerNameTextRef;
	UPROPERTY() UPG2TextBlock* PlayerLevelTextRef;
	UPROPERTY() UPG2TextBlock* NumberOfFightsTextRef;
	UPROPERTY() UPG2TextBlock* NumberOfCoinsTextRef;
	UPROPERTY() UPG2TextBlock* NumberOfDiamondsTextRef;
	UPROPERTY() UPG2Button* ProfileButtonRef;
	// clang-format on

	void SetAccountId(int32 Id);
	int32 GetAccountId() const { return AccountId; }

protected:
	virtual void NativeOnInitialized() override;

private:
	int32 AccountId = 0;

	void OnFriendProfileLoaded(int32 LoadedAccountId, UPG2PlayerProfile* Profile);
};

/** Something that happened between the player and a friend. */
UCLASS()
class UPG2FriendsListItemMoreInfoWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UImage* BackgroundImageRef;
	UPROPERTY() UPG2TextBlock* TimestampTextRef;
	UPROPERTY() UPG2TextBlock* LeftTextRef;
	UPROPERTY() UPG2TextBlock* FriendNameTextRef;
	UPROPERTY() UPG2TextBlock* RightTextRef;
	UPROPERTY() UPG2Image* RewardImageRef;
	UPROPERTY() UPG2TextBlock* RewardDescriptionTextRef;
	// clang-format on

	void SetUp(const FFriendArchiveAction& Entry, const FLinearColor& Color);

private:
	static FString GetAge(int64 Time);
};
