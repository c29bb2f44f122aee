#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlPlayerAvatar.generated.h"

class UPG2ControllerAvatars;
class UPG2ControlRectangle;
class UPG2FighterProfile;
class UPG2PlayerProfile;
class UTWHUDImage;
class UTexture2D;

/** The picture that a player has chosen for himself. */
UCLASS()
class UPG2ControlPlayerAvatar : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2ControlPlayerAvatar* Create(UTWHUDObject* Parent, const FName& LayoutName = NAME_None)
	{
		return Make<UPG2ControlPlayerAvatar>(Parent, LayoutName);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName = NAME_None);

	/** Without a profile, or for a choice that nobody knows, it is everybody's picture. */
	void SetPlayer(const UPG2PlayerProfile* Profile);
	/** With the choice that the server knows of. */
	void SetPlayer(int32 AccountId, const FString& AvatarId);
	/** Of his boxer, unless he has a picture. */
	void ShowFace(const UPG2FighterProfile& Fighter);
	/** The head from a boxer's upright picture. */
	void SetPortrait(UTexture2D& Portrait);
	/** The frame of the club's members. Who has no level has none. */
	void SetVipLevel(int32 Level);

	virtual void SetSize(const FVector2D& NewSize) override;

	/** Until then his boxer's face is there. */
	static bool HasChosenPicture(const FString& AvatarId);

private:
	UPROPERTY()
	UPG2ControlRectangle* Ground;
	UPROPERTY()
	UTWHUDImage* Picture;
	UPROPERTY()
	UTWHUDImage* VipFrame;
	/** Whose own picture may still come; 0 for nobody's. */
	int32 PlayerId = 0;
	bool bHasPicture = false;

	/** Null where there is no game. */
	UPG2ControllerAvatars* FindAvatars() const;
	/** Whether the player's own picture belongs there instead. */
	bool ShowAvatar(int32 AccountId, const FString& AvatarId);
	void OnFacebookAvatarReceived(int32 AccountId, UTexture2D* Texture);
};
