#include "OnlineUserExtendedFacebook.h"

#include "OnlineGraphRequestExtendedFacebook.h"
#include "OnlineIdentityExtendedFacebook.h"
#include "Online/WeakCallback.h"
#include "World/Ticker.h"

bool FOnlineUserExtendedFacebook::QueryUserInfo(const TArray<FString>& UserIds, const FOnUserInfoRead& OnRead)
{
	const ISocialNetwork* Network = ISocialNetwork::Get();
	const TCHAR* const Error = UserIds.IsEmpty() ? TEXT("No users requested.")
		: !Identity->IsLoggedIn()				 ? TEXT("Not logged in.")
		: !Network || !Network->GetAccessToken() ? TEXT("No valid login.")
												 : nullptr;
	if (Error)
	{
		FTicker::GetCoreTicker().ExecuteNextTick([=] { OnRead.ExecuteIfBound(false, UserIds, Error); });
		return false;
	}
	const auto OnAnswer = [this, UserIds, OnRead](const FJsonObject& Answer, bool bSuccess)
	{
		if (bSuccess)
		{
			const FFacebookProfile Profile = ReadProfile(Answer);
			ProfileById.Add(Profile.ID, Profile);
		}
		OnRead.ExecuteIfBound(bSuccess, UserIds, FString());
	};
	UOnlineGraphRequestExtendedFacebook::Ask(UserIds[0],
		{{TEXT("fields"),
			TEXT("id, birthday, email, first_name, middle_name, last_name, name, gender, hometown, link")}},
		FOnGraphAnswer::CreateLambda(WhileAlive(this, OnAnswer)));
	return true;
}

FFacebookProfile FOnlineUserExtendedFacebook::ReadProfile(const FJsonObject& Json)
{
	FFacebookProfile Profile;
	Profile.ID = Json.GetStringField(TEXT("id"));
	Profile.Birthday = Json.GetStringField(TEXT("birthday"));
	Profile.EMail = Json.GetStringField(TEXT("email"));
	Profile.FirstName = Json.GetStringField(TEXT("first_name"));
	Profile.MiddleName = Json.GetStringField(TEXT("middle_name"));
	Profile.LastName = Json.GetStringField(TEXT("last_name"));
	Profile.Name = Json.GetStringField(TEXT("name"));
	Profile.Gender = Json.GetStringField(TEXT("gender"));
	Profile.Hometown.ID = Json.GetObjectField(TEXT("hometown"))->GetStringField(TEXT("id"));
	Profile.Hometown.Name = Json.GetObjectField(TEXT("hometown"))->GetStringField(TEXT("name"));
	Profile.ProfileURL = Json.GetStringField(TEXT("link"));
	Profile.AvatarURL = UOnlineGraphRequestExtendedFacebook::GetPictureAddress(Profile.ID);
	return Profile;
}

TArray<FFacebookProfile> FOnlineUserExtendedFacebook::GetAllCachedUserInfo() const
{
	TArray<FFacebookProfile> Profiles;
	for (const auto& [Id, Profile] : ProfileById)
		Profiles.Add(Profile);
	return Profiles;
}
