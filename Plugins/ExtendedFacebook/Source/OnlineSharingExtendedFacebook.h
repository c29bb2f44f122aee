#pragma once

#include "Core/Function.h"
#include "Core/Map.h"
#include "Core/SharedPointer.h"
#include "Online/SocialNetwork.h"
#include "Platform/Picture.h"

#include <memory>

class FOnlineIdentityExtendedFacebook;

/** What the player wants others at the network to see. Who listens hears on a later frame how it ended. */
class FOnlineSharingExtendedFacebook final : public std::enable_shared_from_this<FOnlineSharingExtendedFacebook>
{
public:
	using FOnDone = TFunction<void(bool bSuccess)>;
	enum ECategory : int32
	{
		Friends = 0x2,
		Profile = 0x20,
		Hometown = 0x40,
		Posts = 0x10000,
		Pages = 0x40000,
		Events = 0x80000
	};

	explicit FOnlineSharingExtendedFacebook(const TSharedPtr<FOnlineIdentityExtendedFacebook>& InIdentity)
		: Identity(InIdentity)
	{
	}

	// Ask the player only for what he hasn't allowed yet. False for who isn't logged in, and for an unknown category.

	bool RequestNewReadPermissions(int32 Category, const FOnDone& OnDone);
	bool RequestNewPublishPermissions(int32 Category, const FOnDone& OnDone);
	/** By the network's own names. */
	bool RequestPermissions(const TArray<FString>& Names, const FOnDone& OnDone);

	bool SharePost(const FString& Message, const TArray<FString>& TaggedFriends, const TSharedPtr<FPicture>& Image,
		const FOnDone& OnDone);
	bool OpenGraphPost(
		const FString& Path, TMap<FString, FString> Parameters, bool bExplicitlyShared, const FOnDone& OnDone);
	/** Both ask the player in a dialog of the network. */
	void ShareLinkContent(const FString& Address, const FOnDone& OnDone);
	void SharePhotoContent(const FPicture& Photo, const FOnDone& OnDone);

private:
	const TSharedPtr<FOnlineIdentityExtendedFacebook> Identity;

	/** After the player has allowed it. */
	bool Publish(const FString& Path, const TMap<FString, FString>& Parameters, const TSharedPtr<FPicture>& Image,
		const FOnDone& OnDone);
};
