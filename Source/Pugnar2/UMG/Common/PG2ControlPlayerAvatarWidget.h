#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2ControlPlayerAvatarWidget.generated.h"

class UPG2ControllerAvatars;
class UPG2Image;
class UPG2PlayerProfile;
class UTexture2D;

/** The picture that a player has chosen for himself. */
UCLASS()
class UPG2ControlPlayerAvatarWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2Image* AvatarImage;

	// Everybody's picture for a choice that nobody knows. Who has made none may have one at his social network.

	void SetupFromProfile(const UPG2PlayerProfile* Profile);
	/** With the choice that the server knows of. */
	void SetPlayer(int32 AccountId, const FString& AvatarId);

private:
	/** Whose own picture may still come; 0 for nobody's. */
	int32 PlayerId = 0;

	UPG2ControllerAvatars* FindAvatars() const;
	/** True when another picture is wanted. */
	bool ShowAvatar(int32 AccountId, const FString& AvatarId);
	void OnFacebookAvatarReceived(int32 AccountId, UTexture2D* Texture);
};
