/*
 * Passes the game's two wishes on to the network's classes. ShareLink returns whether there is a
 * network, not whether the link was shared; GetPictureAddress doesn't look for one.
 */
#include "ExtendedFacebook.h"

#include "OnlineGraphRequestExtendedFacebook.h"
#include "OnlineSharingExtendedFacebook.h"
#include "OnlineSubsystemExtendedFacebook.h"

bool ExtendedFacebook::ShareLink(const FString& Address, const TFunction<void(bool bShared)>& OnDone)
{
	const FOnlineSubsystemExtendedFacebook* Network = FOnlineSubsystemExtendedFacebook::Get();
	if (Network)
		Network->GetSharing().ShareLinkContent(Address, OnDone);
	return Network != nullptr;
}

FString ExtendedFacebook::GetPictureAddress(const FString& UserId)
{
	return UOnlineGraphRequestExtendedFacebook::GetPictureAddress(UserId);
}
