#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2ControlPlayerAvatarWidget.generated.h"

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

	/** Everybody's picture. */
	void ResetAvatar();
	void SetAvatarAtlasName(const FString& Name);
	/** Everybody's picture for a choice that nobody knows. */
	void SetupFromProfile(const UPG2PlayerProfile* Profile);

private:
	/** Whose picture it is; 0 for nobody's. */
	int32 PlayerId = 0;

	void OnFacebookAvatarReceived(int32 AccountId, UTexture2D* Texture);
};
