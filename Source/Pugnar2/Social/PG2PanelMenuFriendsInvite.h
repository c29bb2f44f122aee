#pragma once

#include "HUD/TWHUDObject.h"
#include "Online/OnlineUser.h"
#include "PG2PanelMenuFriendsInvite.generated.h"

class UPG2ControlButtonRhomboid;
class UPG2ControlStandardScrollbox;
class UTWHUDImage;
class UTWHUDTextBox;

/** Somebody at the social network who might like the game, and whether he shall hear of it. */
UCLASS()
class UPG2FramePGFriendsInvite : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2FramePGFriendsInvite* Create(UTWHUDObject* Parent, int32 Index, const FOnlineUser& Friend);

	FSimpleDelegate OnClicked;
	const FString& GetId() const { return Id; }
	bool IsTicked() const { return bTicked; }
	void SetTicked(bool bNewTicked);

private:
	UPROPERTY()
	UTWHUDImage* Tick;
	FString Id;
	bool bTicked = false;

	void ShowPicture(const FString& Url);
};

/** Invites up to fifty friends at once. */
UCLASS()
class UPG2PanelMenuFriendsInvite : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2PanelMenuFriendsInvite* Create(UTWHUDObject* Parent);

	void OnShow();
	void OnHide();

private:
	// clang-format off
	UPROPERTY() UPG2ControlStandardScrollbox* ListBox;
	UPROPERTY() TArray<UPG2FramePGFriendsInvite*> Rows;
	UPROPERTY() UTWHUDTextBox* HintText;
	UPROPERTY() UPG2ControlButtonRhomboid* InviteButton;
	// clang-format on

	void Build();
	void OnFriendsReceived(const TArray<FOnlineUser>& Friends, bool bSuccess);
	TArray<FString> GetTickedIds() const;
	void Toggle(UPG2FramePGFriendsInvite& Row);
	void TickAll();
	void Invite();
};
