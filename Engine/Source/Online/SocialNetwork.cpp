#include "Online/SocialNetwork.h"

#include "Core/Console.h"
#include "World/Ticker.h"

namespace
{
IConsoleVariable* const Agree =
	IConsoleManager::Get().RegisterConsoleVariable(TEXT("social.Agree"), TEXT("1"), TEXT("What the player answers"));

const FAutoConsoleCommand OpenCommand(TEXT("social.Open"),
	TEXT("Stands in for a social network: NETWORK PLAYER, or without a player for no network"),
	[](const TArray<FString>& Words)
	{
		if (Words.Num() == 1)
			IOnlineSubsystem::Register(FName(*Words[0]), nullptr);
		else if (Words.Num() > 1)
			IOnlineSubsystem::Register(
				FName(*Words[0]), MakeShared<FScriptedSocialNetwork>(FSocialAccount{TEXT("of ") + Words[1], Words[1]}));
	});

FString GetAnswer()
{
	return Agree->GetBool() ? FString() : TEXT("The player declines");
}
}

void FScriptedSocialNetwork::LogIn(const FOnSocialLogin& OnDone)
{
	FTicker::GetCoreTicker().ExecuteNextTick(
		[OnDone, Account = Player] { OnDone.ExecuteIfBound(Account, GetAnswer()); });
}

void FScriptedSocialNetwork::LogOut(const FOnSocialDone& OnDone)
{
	FTicker::GetCoreTicker().ExecuteNextTick([OnDone] { OnDone.ExecuteIfBound(FString()); });
}

void FScriptedSocialNetwork::ShareLink(const FString& Address, const FOnSocialDone& OnDone)
{
	FTicker::GetCoreTicker().ExecuteNextTick([OnDone] { OnDone.ExecuteIfBound(GetAnswer()); });
}
