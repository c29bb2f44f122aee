#include "OnlineFriendsExtendedFacebook.h"

#include "ExtendedFacebookSettings.h"
#include "OnlineGraphRequestExtendedFacebook.h"
#include "OnlineIdentityExtendedFacebook.h"
#include "OnlineSharingExtendedFacebook.h"
#include "Online/WeakCallback.h"
#include "World/Ticker.h"

namespace
{
const TCHAR* const NotLoggedIn = TEXT("not logged in.");
const TCHAR* const Invitable = TEXT("Invitable");
constexpr int32 MostFriends = 5000;

FString GetQueryFields()
{
	TArray<FString> Fields;
	GetDefault<UOnlineSubsystemExtendedFacebookSettings>()->FriendsQueryFields.ParseIntoArray(Fields, TEXT(","));
	Fields.AddUnique(TEXT("name"));
	return FString::Join(Fields, TEXT(","));
}
}

bool FOnlineFriendsExtendedFacebook::ReadFriendsList(const FString& ListName, const FOnFriendsListRead& OnRead)
{
	if (ListName == Invitable)
		return ReadInvitableFriends(OnRead);
	const auto OnAnswer = [this, OnRead](const FJsonObject& Answer, bool bSuccess)
	{
		if (bSuccess)
			TakeFriends(Answer);
		OnRead.ExecuteIfBound(bSuccess, FString());
	};
	const auto OnAllowed = [this, OnRead, OnAnswer](bool bAllowed)
	{
		if (!bAllowed)
			return static_cast<void>(
				OnRead.ExecuteIfBound(false, Identity->IsLoggedIn() ? TEXT("No read permissions") : NotLoggedIn));
		UOnlineGraphRequestExtendedFacebook::Ask(TEXT("me/friends"),
			{{TEXT("limit"), FString::FromInt(MostFriends)}, {TEXT("fields"), GetQueryFields()}},
			FOnGraphAnswer::CreateLambda(WhileAlive(this, OnAnswer)));
	};
	return Sharing->RequestNewReadPermissions(FOnlineSharingExtendedFacebook::Friends, WhileAlive(this, OnAllowed));
}

bool FOnlineFriendsExtendedFacebook::ReadInvitableFriends(const FOnFriendsListRead& OnRead)
{
	const auto OnAnswer = [this, OnRead](bool bSuccess, const TArray<FFacebookFriend>& Friends)
	{
		if (bSuccess)
			InvitableFriends.Empty();
		for (const FFacebookFriend& Friend : Friends)
			InvitableFriends.Add({Friend.ID, Friend.Name, {{TEXT("avatarurl"), Friend.AvatarURL}}});
		OnRead.ExecuteIfBound(bSuccess, Identity->IsLoggedIn() ? FString() : NotLoggedIn);
	};
	return QueryInvitableFriends(MostFriends, FOnInvitableFriends::CreateLambda(WhileAlive(this, OnAnswer)));
}

void FOnlineFriendsExtendedFacebook::TakeFriends(const FJsonObject& Answer)
{
	FriendsById.Empty();
	for (const TSharedPtr<FJsonValue>& Value : Answer.GetArrayField(TEXT("data")))
	{
		const FJsonObject& Json = *Value->AsObject();
		FOnlineUser& Friend = FriendsById.FindOrAdd(Json.GetStringField(TEXT("id")));
		Friend = {Json.GetStringField(TEXT("id")), Json.GetStringField(TEXT("name"))};
		for (const auto& [Key, Attribute] : Json.Values)
			Friend.Attributes.Add(Key, Attribute->AsString());
		Friend.Attributes.Add(TEXT("avatarurl"), UOnlineGraphRequestExtendedFacebook::GetPictureAddress(Friend.Id));
	}
}

TArray<FOnlineUser> FOnlineFriendsExtendedFacebook::GetFriendsList(const FString& ListName) const
{
	if (ListName == Invitable)
		return InvitableFriends;
	TArray<FOnlineUser> Friends;
	for (const auto& [Id, Friend] : FriendsById)
		Friends.Add(Friend);
	return Friends;
}

FFacebookFriend FOnlineFriendsExtendedFacebook::Describe(const FOnlineUser& Friend)
{
	FFacebookFriend Description;
	Description.ID = Friend.Id;
	Description.Name = Friend.Name;
	Description.AvatarURL = Friend.GetAttribute(TEXT("avatarurl"));
	return Description;
}

FFacebookFriend FOnlineFriendsExtendedFacebook::FindFriend(const FString& Id) const
{
	const FOnlineUser* Friend = FriendsById.Find(Id);
	return Friend ? Describe(*Friend) : FFacebookFriend();
}

TArray<FFacebookFriend> FOnlineFriendsExtendedFacebook::GetAllFriends() const
{
	TArray<FFacebookFriend> Friends;
	for (const auto& [Id, Friend] : FriendsById)
		Friends.Add(Describe(Friend));
	return Friends;
}

bool FOnlineFriendsExtendedFacebook::QueryInvitableFriends(int32 Limit, const FOnInvitableFriends& OnRead)
{
	if (!Identity->IsLoggedIn())
	{
		FTicker::GetCoreTicker().ExecuteNextTick([OnRead] { OnRead.ExecuteIfBound(false, {}); });
		return false;
	}
	const auto OnAnswer = [OnRead](const FJsonObject& Answer, bool bSuccess)
	{
		const bool bGood = bSuccess && !Answer.HasField(TEXT("error")) && Answer.HasField(TEXT("data"));
		TArray<FFacebookFriend> Friends;
		for (const TSharedPtr<FJsonValue>& Value : Answer.GetArrayField(TEXT("data")))
		{
			const FJsonObject& Json = *Value->AsObject();
			FFacebookFriend& Friend = Friends.AddDefaulted_GetRef();
			Friend.ID = Json.GetStringField(TEXT("id"));
			Friend.Name = Json.GetStringField(TEXT("name"));
			Friend.AvatarURL =
				Json.GetObjectField(TEXT("picture"))->GetObjectField(TEXT("data"))->GetStringField(TEXT("url"));
		}
		OnRead.ExecuteIfBound(bGood, bGood ? Friends : TArray<FFacebookFriend>());
	};
	UOnlineGraphRequestExtendedFacebook::Ask(TEXT("me/invitable_friends"), {{TEXT("limit"), FString::FromInt(Limit)}},
		FOnGraphAnswer::CreateLambda(OnAnswer));
	return true;
}

bool FOnlineFriendsExtendedFacebook::SendInvite(const TArray<FString>& Ids, const FOnInviteSent& OnSent)
{
	ISocialNetwork* Network = ISocialNetwork::Get();
	if (!Network || !Identity->IsLoggedIn())
	{
		FTicker::GetCoreTicker().ExecuteNextTick([OnSent] { OnSent.ExecuteIfBound(false, {}, NotLoggedIn); });
		return false;
	}
	const auto OnDone = [OnSent](const FSocialAnswer& Answer)
	{
		const FString Error = Answer.bCancelled ? TEXT("Send Invite Cancel")
			: Answer.Error.IsEmpty()			? TEXT("")
												: TEXT("Send Invite Error");
		OnSent.ExecuteIfBound(Answer.IsSuccess() && !Answer.Ids.IsEmpty(), Answer.Ids, Error);
	};
	Network->ShowGameRequest(GetDefault<UOnlineSubsystemExtendedFacebookSettings>()->FriendsInviteMessage, Ids,
		FOnSocialAnswer::CreateLambda(OnDone));
	return true;
}
