#include "Online/ScriptedAccounts.h"

#include "Core/Console.h"
#include "Online/OnlineSubsystem.h"
#include "Platform/CoreDelegates.h"

namespace
{
IConsoleVariable* const Agree = IConsoleManager::Get().RegisterConsoleVariable(
	TEXT("social.Agree"), TEXT("1"), TEXT("What the player answers: 0 no, 1 yes, 2 the network fails"));

const FAutoConsoleCommand OpenCommand(TEXT("social.Open"),
	TEXT("Stands in for a social network: NETWORK PLAYER, or without a player for no network"),
	[](const TArray<FString>& Words)
	{
		if (!Words.IsEmpty())
			ScriptedAccounts::Open(FName(*Words[0]), Words.Num() > 1 ? Words[1] : FString());
	});

const FAutoConsoleCommand OpenUrlCommand(TEXT("app.OpenUrl"), TEXT("As if the player had tapped that address elsewhere"),
	[](const TArray<FString>& Words) { FCoreDelegates::OnOpenURL.Broadcast(FString::Join(Words, TEXT(" "))); });

TMap<FName, FString>& GetPlayers()
{
	static TMap<FName, FString> Players;
	return Players;
}
}

FString ScriptedAccounts::FindPlayer(const FName& Network)
{
	return GetPlayers().FindRef(Network);
}

void ScriptedAccounts::Open(const FName& Network, const FString& Player)
{
	GetPlayers().Add(Network, Player);
	// Whoever was there knew another player.
	IOnlineSubsystem::Register(Network, nullptr);
}

EScriptedAnswer ScriptedAccounts::GetAnswer()
{
	return static_cast<EScriptedAnswer>(Agree->GetInt());
}

void ScriptedAccounts::SetAnswer(EScriptedAnswer Answer)
{
	Agree->Set(static_cast<int32>(Answer));
}
