#pragma once

#include "Social/PG2PanelMenuFriendsInvite.h"
#include "PG2PanelMenuFriendsLastPlayed.generated.h"

class UPG2ControlPlayerAvatar;
class UPG2PlayerProfile;

/** Somebody whom the player has fought. Can't be seen until his profile has come. */
UCLASS()
class UPG2FramePGFriendsLastPlayed : public UPG2FramePGFriendsInvite
{
	GENERATED_BODY()

public:
	static UPG2FramePGFriendsLastPlayed* Create(UTWHUDObject* Parent, int32 AccountId)
	{
		return Make<UPG2FramePGFriendsLastPlayed>(Parent, AccountId);
	}
	void Init(UTWHUDObject* NewParent, int32 AccountId);

	void SetPlayer(const UPG2PlayerProfile& Profile);

private:
	// clang-format off
	UPROPERTY() UPG2ControlPlayerAvatar* Avatar;
	UPROPERTY() UTWHUDTextBox* LevelText;
	UPROPERTY() UTWHUDImage* Belt;
	// clang-format on
};

/** Asks earlier opponents to be friends. It is for who has no friends elsewhere that he could invite. */
UCLASS()
class UPG2PanelMenuFriendsLastPlayed : public UPG2PanelMenuFriendsInvite
{
	GENERATED_BODY()

public:
	static UPG2PanelMenuFriendsLastPlayed* Create(UTWHUDObject* Parent)
	{
		return Make<UPG2PanelMenuFriendsLastPlayed>(Parent);
	}
	void Init(UTWHUDObject* NewParent);
	virtual bool ListPeople() override;

protected:
	virtual bool SendInvitations(const TArray<FString>& Ids, const FOnSocialInvites& OnSent) override;

private:
	void OnProfileLoaded(int32 AccountId, UPG2PlayerProfile* Profile);
};
