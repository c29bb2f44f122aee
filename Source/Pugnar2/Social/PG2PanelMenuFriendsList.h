#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2PanelMenuFriendsList.generated.h"

class UPG2ControlButtonRhomboid;
class UPG2ControlPlayerAvatar;
class UPG2ControlRectangle;
class UPG2ControlStandardScrollbox;
class UPG2ControlTimer;
class UPG2ControllerFriends;
class UPG2FighterProfile;
class UPG2GameInstance;
class UPG2PlayerProfile;
class UTWHUDImage;
class UTWHUDTextBox;
struct FPG2ServerAccount;

/** A friend's line: picture, name, level and belt. */
UCLASS()
class UPG2FramePGFriends : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2FramePGFriends* Create(UTWHUDObject* Parent, int32 Index);

	TDelegate<void(int32 AccountId)> OnClicked;

	void SetFriend(const FPG2ServerAccount& Friend);
	/** What only his profile tells. */
	void SetFighter(const UPG2FighterProfile& Fighter);
	int32 GetAccountId() const { return AccountId; }
	void SetSelected(bool bSelected);

private:
	// clang-format off
	UPROPERTY() UPG2ControlRectangle* Highlight;
	UPROPERTY() UPG2ControlPlayerAvatar* Avatar;
	UPROPERTY() UTWHUDTextBox* NameText;
	UPROPERTY() UTWHUDTextBox* LevelText;
	UPROPERTY() UTWHUDImage* Belt;
	// clang-format on
	int32 AccountId = 0;
};

/** The player's friends as the server knows them. One of them can be looked at, fought, and given something. */
UCLASS()
class UPG2PanelMenuFriendsList : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2PanelMenuFriendsList* Create(UTWHUDObject* Parent);

	void OnShow();
	void OnHide();

private:
	// clang-format off
	UPROPERTY() UPG2ControlStandardScrollbox* ListBox;
	UPROPERTY() TArray<UPG2FramePGFriends*> Rows;
	UPROPERTY() UTWHUDTextBox* EmptyText;
	/** What there is to know of the chosen friend. */
	UPROPERTY() UTWHUDObject* PlayerArea;
	UPROPERTY() UPG2ControlPlayerAvatar* Avatar;
	UPROPERTY() UTWHUDTextBox* NameText;
	UPROPERTY() UTWHUDTextBox* LevelText;
	UPROPERTY() UTWHUDTextBox* RecordText;
	UPROPERTY() UTWHUDImage* Belt;
	UPROPERTY() UPG2ControlButtonRhomboid* FightButton;
	UPROPERTY() UPG2ControlButtonRhomboid* GiftButton;
	/** In its place, when there is something for having given. */
	UPROPERTY() UPG2ControlButtonRhomboid* ClaimButton;
	/** In its place, too, until this friend can be given something again. */
	UPROPERTY() UPG2ControlTimer* GiftTimer;
	/** The gifts of the day, in the same place. */
	UPROPERTY() UTWHUDObject* GiftArea;
	UPROPERTY() TArray<UTWHUDImage*> GiftIcons;
	UPROPERTY() TArray<UTWHUDTextBox*> GiftTexts;
	UPROPERTY() TArray<UPG2ControlButtonRhomboid*> GiftButtons;
	UPROPERTY() UTWHUDTextBox* GiftHint;
	/** Null until it has come. */
	UPROPERTY() UPG2PlayerProfile* SelectedProfile;
	// clang-format on
	int32 SelectedId = 0;

	UPG2GameInstance& GetGame() const;
	UPG2ControllerFriends& GetFriends() const;
	void Build();
	void MakePlayerArea();
	void MakeGiftArea();
	void RequestFriends();
	void ClearList();
	void OnFriendsReceived(const TMap<int32, TSharedPtr<FPG2ServerAccount>>& Friends, bool bSuccess);
	void Select(int32 AccountId);
	void OnProfileLoaded(int32 AccountId, UPG2PlayerProfile* Profile);
	void RefreshGifts();
	void OnGiftsReset();
	void RefreshGiftTime();
	void RefreshGiftButton();
	void ClaimReward();
	void SendGift(int32 Index);
};
