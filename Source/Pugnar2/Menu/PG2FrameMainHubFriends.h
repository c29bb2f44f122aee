#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2FrameMainHubFriends.generated.h"

class APG2HUD;
class UPG2ControlPlayerAvatar;
class UPG2ControllerFriends;
class UPG2ControllerServer;
class UPG2GameInstance;
class UPG2PlayerProfile;
class UTWHUDTextBox;
struct FPG2ServerAccount;

/** What the hub's tile of friends shows. */
UENUM()
enum class ESocialTileState : uint8
{
	/** Only a picture: there is no server, and nobody to meet. */
	Picture,
	Login,
	Friends,
	ConnectionLost,
	Invite
};

/** The contents of the hub's tile of friends: who they are, or what has to happen before there are some. */
UCLASS()
class UPG2FrameMainHubFriends : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2FrameMainHubFriends* Create(UTWHUDObject* Tile) { return Make<UPG2FrameMainHubFriends>(Tile); }
	void Init(UTWHUDObject* Tile);

	/** Each time the hub opens. */
	void RefreshSocialTile();
	/** False when the tile has nothing to say but leads to the screen of friends. */
	bool OnFriendsPressed();
	ESocialTileState GetSocialTileState() const { return SocialTileState; }

private:
	/** By state. */
	UPROPERTY()
	TArray<UTWHUDObject*> Groups;
	/** One for each friend, with a picture and a name. */
	UPROPERTY()
	TArray<UTWHUDObject*> FriendSlots;
	UPROPERTY()
	TArray<UTWHUDTextBox*> FriendNames;
	UPROPERTY()
	TArray<UPG2ControlPlayerAvatar*> FriendAvatars;
	/** Whose profiles were asked for, in the order of the slots. */
	TArray<int32> FriendIds;
	UPROPERTY()
	UTWHUDTextBox* LoginText;
	ESocialTileState SocialTileState = ESocialTileState::Picture;

	UPG2GameInstance& GetGameInstance() const;
	/** Null without one. */
	UPG2ControllerServer* GetServer() const;
	void MakeGroups();
	void MakeFriendSlots(UTWHUDObject* Group);
	/** Null while friends are only those that an account elsewhere has. */
	UPG2ControllerFriends* GetFriends() const;
	ESocialTileState FindState() const;
	int32 CountFriends() const;
	void ShowFriends();
	void OnFriendProfileLoaded(int32 AccountId, UPG2PlayerProfile* Profile);
	void SetSocialTileState(ESocialTileState State);
	void OnFriendsListReceived(const TMap<int32, TSharedPtr<FPG2ServerAccount>>& Friends, bool bSuccess);
	FString GetLoginText() const;
	void AskToLogIn(APG2HUD& HUD) const;
};
