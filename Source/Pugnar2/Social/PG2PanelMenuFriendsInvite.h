#pragma once

#include "HUD/TWHUDObject.h"
#include "Social/PG2SocialSubsystem.h"
#include "PG2PanelMenuFriendsInvite.generated.h"

class UPG2ControlButtonRhomboid;
class UPG2ControlStandardScrollbox;
class UPG2GameInstance;
class UTWHUDImage;
class UTWHUDTextBox;

/** Somebody at the social network who might like the game, and whether he shall hear of it. */
UCLASS()
class UPG2FramePGFriendsInvite : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2FramePGFriendsInvite* Create(UTWHUDObject* Parent, const FOnlineUser& Friend);
	void Init(
		UTWHUDObject* NewParent, const FString& InId, const FName& GreyArea = TEXT("area_frame_grey_area_invite"));

	FSimpleDelegate OnClicked;
	const FString& GetId() const { return Id; }
	bool IsTicked() const { return bTicked; }
	void SetTicked(bool bNewTicked);

protected:
	UPROPERTY()
	UTWHUDTextBox* NameText;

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
	static UPG2PanelMenuFriendsInvite* Create(UTWHUDObject* Parent) { return Make<UPG2PanelMenuFriendsInvite>(Parent); }
	void Init(UTWHUDObject* NewParent);

	/** False when there is nobody to ask for such people. */
	virtual bool ListPeople();
	virtual void OnHide() override;

protected:
	UPROPERTY()
	TArray<UPG2FramePGFriendsInvite*> Rows;
	/** Above the list, while nothing has happened. */
	const TCHAR* HintKey = TEXT("FRINVFRIENDS2");

	UPG2GameInstance& GetGame() const;
	UTWHUDObject* GetList() const;
	void AddRow(UPG2FramePGFriendsInvite& Row);
	/** False when that isn't possible now. */
	virtual bool SendInvitations(const TArray<FString>& Ids, const FOnSocialInvites& OnSent);

private:
	// clang-format off
	UPROPERTY() UPG2ControlStandardScrollbox* ListBox;
	UPROPERTY() UTWHUDTextBox* HintText;
	UPROPERTY() UPG2ControlButtonRhomboid* InviteButton;
	// clang-format on

	void OnFriendsReceived(const TArray<FOnlineUser>& Friends, bool bSuccess);
	TArray<FString> GetTickedIds() const;
	void Toggle(UPG2FramePGFriendsInvite& Row);
	void TickAll();
	void Invite();
};
