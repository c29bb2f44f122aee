#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerAvatars.generated.h"

class UPG2PlayerProfile;
class UTexture2D;

DECLARE_MULTICAST_DELEGATE_TwoParams(FPG2OnAvatarReceived, int32 AccountId, UTexture2D* Picture);

DECLARE_DELEGATE_OneParam(FPG2OnPicture, UTexture2D* Picture);

/** The pictures that players have at their social network. */
UCLASS()
class UPG2ControllerAvatars : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	FPG2OnAvatarReceived OnAvatarReceived;

	/** By who has chosen none of the game's pictures. */
	static bool IsWanted(const FString& AvatarId);
	/** It may arrive before this returns. Nothing arrives for who has no account there, or isn't a friend. */
	void RequestAvatar(int32 AccountId) { RequestAvatar(AccountId, FString()); }
	/** Also of a stranger: his profile says who he is there. */
	void RequestAvatar(const UPG2PlayerProfile& Profile);
	/** Those that are kept on the device: friends' pictures are nobody else's business. */
	static void ForgetPictures();
	/** Of somebody whose account here nobody knows. */
	static void RequestPicture(const FString& Url, const FString& Id, const FPG2OnPicture& OnPicture);

private:
	/** The known one counts for strangers only. */
	void RequestAvatar(int32 AccountId, const FString& KnownSocialId);
	/** Empty for somebody unknown. */
	FString FindSocialId(int32 AccountId) const;
};
