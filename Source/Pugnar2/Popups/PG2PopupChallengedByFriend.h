#pragma once

#include "Popups/PG2ComposedPopup.h"
#include "PG2PopupChallengedByFriend.generated.h"

/** A friend would like to fight the player, who may accept or decline. */
UCLASS()
class UPG2PopupChallengedByFriend : public UPG2ComposedPopup
{
	GENERATED_BODY()

public:
	static UPG2PopupChallengedByFriend* Create(UTWHUDObject* Parent)
	{
		return Make<UPG2PopupChallengedByFriend>(Parent);
	}
	void Init(UTWHUDObject* NewParent);

	FSimpleDelegate OnDecline;
	FSimpleDelegate OnAccept;
	void SetChallengerName(const FString& Name);
	virtual void OnCloseRequested() override { OnDeclinePressed(); }

private:
	UPROPERTY()
	UTWHUDTextBox* InvitationText;

	void MakePictures(UTWHUDObject* Frame);
	void OnDeclinePressed();
	void OnAcceptPressed();
};
