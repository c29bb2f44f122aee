#include "Online/SocialNetwork.h"

#include "Online/ScriptedAccounts.h"
#include "World/Ticker.h"

static const TCHAR* const NetworkName = TEXT("ExtendedFacebook");

ISocialNetwork* ISocialNetwork::Get()
{
	return ScriptedAccounts::FindPlayer(NetworkName).IsEmpty() ? nullptr : &FScriptedSocialNetwork::GetScripted();
}

FScriptedSocialNetwork& FScriptedSocialNetwork::GetScripted()
{
	static FScriptedSocialNetwork Network;
	return Network;
}

const FSocialToken* FScriptedSocialNetwork::GetAccessToken() const
{
	// Another player isn't logged in because this one was.
	const bool bValid = !Token.Text.IsEmpty() && Token.UserId.EndsWith(ScriptedAccounts::FindPlayer(NetworkName));
	return bValid ? &Token : nullptr;
}

void FScriptedSocialNetwork::Answer(const FString& Dialog, const FOnSocialAnswer& OnDone, const TArray<FString>& Ids)
{
	LastDialog = Dialog;
	FTicker::GetCoreTicker().ExecuteNextTick(
		[OnDone, Ids]
		{
			const EScriptedAnswer Answer = ScriptedAccounts::GetAnswer();
			FSocialAnswer Result;
			Result.bCancelled = Answer == EScriptedAnswer::Cancel;
			if (Answer == EScriptedAnswer::Fail)
				Result.Error = TEXT("The network has no time");
			if (Result.IsSuccess())
				Result.Ids = Ids;
			OnDone.ExecuteIfBound(Result);
		});
}

void FScriptedSocialNetwork::LogIn(const TArray<FString>& Permissions, const FOnSocialAnswer& OnDone)
{
	const auto Remember = [this, Permissions, OnDone](const FSocialAnswer& Result)
	{
		if (Result.IsSuccess())
		{
			const FString Player = ScriptedAccounts::FindPlayer(NetworkName);
			Token.Text = TEXT("token-of-") + Player;
			Token.UserId = TEXT("of-") + Player;
			for (const FString& Permission : Permissions)
				Token.Permissions.AddUnique(Permission);
		}
		OnDone.ExecuteIfBound(Result);
	};
	Answer(TEXT("Log in: ") + FString::Join(Permissions, TEXT(",")), FOnSocialAnswer::CreateLambda(Remember));
}

void FScriptedSocialNetwork::ShowGameRequest(
	const FString& Message, const TArray<FString>& Recipients, const FOnSocialAnswer& OnDone)
{
	Answer(TEXT("Invite: ") + Message, OnDone, Recipients);
}

void FScriptedSocialNetwork::ShareLink(const FString& Address, const FOnSocialAnswer& OnDone)
{
	Answer(TEXT("Share: ") + Address, OnDone);
}

void FScriptedSocialNetwork::SharePhoto(const TArray<uint8>& Jpeg, const FOnSocialAnswer& OnDone)
{
	Answer(FString::Printf(TEXT("Share: %d bytes"), Jpeg.Num()), OnDone);
}
