#include "Social/PG2ControllerAvatars.h"

#include "AvatarsSubsystemHttp.h"
#include "ExtendedFacebook.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2FriendsManager.h"

static constexpr uint8 Facebook = static_cast<uint8>(ESocialServiceType::SST_Facebook);

bool UPG2ControllerAvatars::IsWanted(const FString& AvatarId)
{
	return AvatarId.Len() <= 1 || AvatarId == TEXT("FACEBOOK");
}

FString UPG2ControllerAvatars::FindSocialId(int32 AccountId) const
{
	const UPG2ControllerServer& Server = *GameInstance->GetControllerServer();
	if (AccountId == GameInstance->GetPlayerProfile()->GetAccountId())
		return Server.IsLoggedIn(Facebook) ? Server.GetUserId(Facebook) : FString();
	const TSharedPtr<FServerAccount> Friend = Server.GetFriendsManager()->FindFriend(AccountId);
	return Friend ? Friend->Networks.FindRef(Facebook) : FString();
}

void UPG2ControllerAvatars::RequestAvatar(const UPG2PlayerProfile& Profile)
{
	const bool bOwn = Profile.GetAccountId() == GameInstance->GetPlayerProfile()->GetAccountId();
	RequestAvatar(Profile.GetAccountId(), bOwn ? FString() : Profile.GetBasicInfo().SocialId);
}

void UPG2ControllerAvatars::RequestAvatar(int32 AccountId, const FString& KnownSocialId)
{
	const FString Found = FindSocialId(AccountId);
	const FString SocialId = Found.IsEmpty() ? KnownSocialId : Found;
	if (!SocialId.IsEmpty())
		RequestPicture(ExtendedFacebook::GetPictureAddress(SocialId), SocialId,
			FPG2OnPicture::CreateWeakLambda(
				this, [this, AccountId](UTexture2D* Picture) { OnAvatarReceived.Broadcast(AccountId, Picture); }));
}

void UPG2ControllerAvatars::ForgetPictures()
{
	UAvatarsSubsystemHttp::Get()->ClearCache();
}

void UPG2ControllerAvatars::RequestPicture(const FString& Url, const FString& Id, const FPG2OnPicture& OnPicture)
{
	constexpr int32 Width = 50;
	const auto OnComplete = [OnPicture](const FString&, int32, UTexture2D* Picture)
	{
		if (Picture)
			OnPicture.ExecuteIfBound(Picture);
	};
	UAvatarsSubsystemHttp& Http = *UAvatarsSubsystemHttp::Get();
	if (Http.RequestAvatar(Url, Id, Width, FOnAvatarComplete::CreateLambda(OnComplete)))
		return;
	// It is on its way to somebody else.
	const TSharedRef<FDelegateHandle> Handle = MakeShared<FDelegateHandle>();
	*Handle = Http.OnAvatarReady.AddLambda(
		[=, &Http](const FString& ReadyId, int32 Size, UTexture2D* Picture)
		{
			if (!ReadyId.Equals(Id))
				return;
			const auto Tell = OnComplete;
			Http.OnAvatarReady.Remove(*Handle);
			Tell(ReadyId, Size, Picture);
		});
}
