#pragma once

#include "ExtendedFacebookTypes.h"
#include "Object/DelegateMacros.h"

#include <memory>

class FJsonObject;
class FOnlineIdentityExtendedFacebook;

/** What the network tells of people. Everybody who was asked about is remembered. */
class FOnlineUserExtendedFacebook final : public std::enable_shared_from_this<FOnlineUserExtendedFacebook>
{
public:
	DECLARE_DELEGATE_ThreeParams(
		FOnUserInfoRead, bool bSuccess, const TArray<FString>& UserIds, const FString& Error);

	explicit FOnlineUserExtendedFacebook(const TSharedPtr<FOnlineIdentityExtendedFacebook>& InIdentity)
		: Identity(InIdentity)
	{
	}

	/** Of the first one. */
	bool QueryUserInfo(const TArray<FString>& UserIds, const FOnUserInfoRead& OnRead);
	TArray<FFacebookProfile> GetAllCachedUserInfo() const;
	/** Empty for who hasn't been asked about. */
	FFacebookProfile GetCachedUserInfo(const FString& UserId) const { return ProfileById.FindRef(UserId); }

private:
	const TSharedPtr<FOnlineIdentityExtendedFacebook> Identity;
	TMap<FString, FFacebookProfile> ProfileById;

	static FFacebookProfile ReadProfile(const FJsonObject& Json);
};
