#include "OnlineSharingExtendedFacebook.h"

#include "Core/Log.h"
#include "OnlineGraphRequestExtendedFacebook.h"
#include "OnlineIdentityExtendedFacebook.h"
#include "Online/WeakCallback.h"
#include "World/Ticker.h"

DEFINE_LOG_CATEGORY_STATIC(LogSharing, Log, All);

namespace
{
using FPermissions = TMap<int32, TArray<FString>>;

const FPermissions& GetReadPermissions()
{
	static const FPermissions Permissions = {
		{FOnlineSharingExtendedFacebook::Friends, {TEXT("user_friends")}},
		{FOnlineSharingExtendedFacebook::Profile, {TEXT("public_profile")}},
		{FOnlineSharingExtendedFacebook::Hometown, {TEXT("user_hometown")}},
	};
	return Permissions;
}

const FPermissions& GetPublishPermissions()
{
	static const FPermissions Permissions = {
		{FOnlineSharingExtendedFacebook::Posts, {TEXT("publish_actions")}},
		{FOnlineSharingExtendedFacebook::Pages, {TEXT("manage_pages")}},
		{FOnlineSharingExtendedFacebook::Events, {TEXT("create_event"), TEXT("rsvp_event")}},
	};
	return Permissions;
}

void TellLater(const FOnlineSharingExtendedFacebook::FOnDone& OnDone, bool bSuccess)
{
	FTicker::GetCoreTicker().ExecuteNextTick([OnDone, bSuccess] { OnDone(bSuccess); });
}
}

bool FOnlineSharingExtendedFacebook::RequestNewReadPermissions(int32 Category, const FOnDone& OnDone)
{
	return RequestPermissions(GetReadPermissions().FindRef(Category), OnDone);
}

bool FOnlineSharingExtendedFacebook::RequestNewPublishPermissions(int32 Category, const FOnDone& OnDone)
{
	return RequestPermissions(GetPublishPermissions().FindRef(Category), OnDone);
}

bool FOnlineSharingExtendedFacebook::RequestPermissions(const TArray<FString>& Names, const FOnDone& OnDone)
{
	ISocialNetwork* Network = ISocialNetwork::Get();
	const FSocialToken* Token = Network && Identity->IsLoggedIn() ? Network->GetAccessToken() : nullptr;
	if (!Token || Names.IsEmpty())
	{
		TellLater(OnDone, false);
		return false;
	}
	TArray<FString> Missing = Names;
	Missing.RemoveAll([Token](const FString& Name) { return Token->Permissions.Contains(Name); });
	if (Missing.IsEmpty())
		TellLater(OnDone, true);
	else
		Network->LogIn(Missing,
			FOnSocialAnswer::CreateLambda([OnDone](const FSocialAnswer& Answer) { OnDone(Answer.IsSuccess()); }));
	return true;
}

bool FOnlineSharingExtendedFacebook::Publish(const FString& Path, const TMap<FString, FString>& Parameters,
	const TSharedPtr<FPicture>& Image, const FOnDone& OnDone)
{
	const auto OnAllowed = [=, this](bool bAllowed)
	{
		if (!bAllowed || !Identity->IsLoggedIn())
			return OnDone(false);
		UOnlineGraphRequestExtendedFacebook::Post(Path, Parameters,
			FOnGraphAnswer::CreateLambda([OnDone](const FJsonObject&, bool bSuccess) { OnDone(bSuccess); }), Image);
	};
	return RequestNewPublishPermissions(Posts, WhileAlive(this, OnAllowed));
}

bool FOnlineSharingExtendedFacebook::SharePost(const FString& Message, const TArray<FString>& TaggedFriends,
	const TSharedPtr<FPicture>& Image, const FOnDone& OnDone)
{
	FString Tags;
	for (const FString& Friend : TaggedFriends)
	{
		Tags += Tags.IsEmpty() ? TEXT("") : TEXT(",");
		Tags += Image ? FString::Printf(TEXT("{tag_uid:%s,x:0,y:0}"), *Friend) : Friend;
	}
	if (Image)
		Tags = TEXT("[") + Tags + TEXT("]");
	return Publish(
		Image ? TEXT("me/photos") : TEXT("me/feed"), {{TEXT("message"), Message}, {TEXT("tags"), Tags}}, Image, OnDone);
}

bool FOnlineSharingExtendedFacebook::OpenGraphPost(
	const FString& Path, TMap<FString, FString> Parameters, bool bExplicitlyShared, const FOnDone& OnDone)
{
	const TCHAR* const Explicitly = TEXT("fb:explicitly_shared");
	if (bExplicitlyShared && !Parameters.Contains(Explicitly))
		Parameters.Add(Explicitly, TEXT("true"));
	return Publish(Path, Parameters, nullptr, OnDone);
}

void FOnlineSharingExtendedFacebook::ShareLinkContent(const FString& Address, const FOnDone& OnDone)
{
	ISocialNetwork* Network = ISocialNetwork::Get();
	if (!Network)
		return TellLater(OnDone, false);
	Network->ShareLink(Address,
		FOnSocialAnswer::CreateLambda(
			[OnDone](const FSocialAnswer& Answer)
			{
				// Whoever reads the log looks for the screen that shares links, whatever else has shared this one.
				if (!Answer.Error.IsEmpty())
					PG_LOG(LogSharing, Log, TEXT("UPG2FriendsInviteWidget: share link error = %s"), *Answer.Error);
				else
					PG_LOG(LogSharing, Log, TEXT("UPG2FriendsInviteWidget: share link %s"),
						Answer.bCancelled ? TEXT("cancel") : TEXT("completed"));
				OnDone(Answer.IsSuccess());
			}));
}

void FOnlineSharingExtendedFacebook::SharePhotoContent(const FPicture& Photo, const FOnDone& OnDone)
{
	ISocialNetwork* Network = ISocialNetwork::Get();
	if (!Network || Photo.IsEmpty())
		return TellLater(OnDone, false);
	Network->SharePhoto(Photo.ToJpeg(),
		FOnSocialAnswer::CreateLambda([OnDone](const FSocialAnswer& Answer) { OnDone(Answer.IsSuccess()); }));
}
