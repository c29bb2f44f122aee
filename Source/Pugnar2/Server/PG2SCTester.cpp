#include "Server/PG2SCTester.h"

#include "Core/Console.h"
#include "Core/Json/JsonWriter.h"
#include "Core/Log.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerApi.h"
#include "ServerData/PG2GhostManager.h"
#include "ServerData/PG2LeaderboardTournament.h"
#include "ServerData/PG2LeaderboardsManager.h"
#include "ServerData/PG2MessagesManager.h"

DEFINE_LOG_CATEGORY_STATIC(LogServerTester, Log, All);

namespace
{
/** Answers are for people to read, so each field gets a line of its own. */
FString Describe(const FJsonObject& Answer)
{
	FString Text;
	FJsonWriter Writer(&Text, true);
	Writer.WriteObjectStart();
	for (const auto& [Name, Value] : Answer.Values)
		Writer.WriteValue(Name, Value);
	Writer.WriteObjectEnd();
	return Text;
}

FOnServerJson Show(const TCHAR* Heading)
{
	return FOnServerJson::CreateLambda(
		[Heading](const FString&, const FJsonObject& Answer, bool bSuccess)
		{
			PG_LOG(LogServerTester, Display, TEXT("%s %s"), Heading,
				bSuccess ? *Describe(Answer) : TEXT("the server refused"));
		});
}
}

void UPG2SCTester::Init(UPG2ControllerServer* Controller)
{
	Server = Controller;
	IConsoleManager::Get().RegisterConsoleCommand(
		TEXT("ServerTest"),
		[Tester = TWeakObjectPtr<UPG2SCTester>(this)](const TArray<FString>& Words)
		{
			if (Tester.IsValid())
				Tester->Exec(FString::Join(Words, TEXT(" ")));
		},
		TEXT("Asks the server for tournaments, ghosts and messages: ListT, ListFT, GetPT, JoinT, TBoard, UpdG, GetG, Mess"));
	Server->GetMessagesManager()->GetTournamentEndsMessages()->OnTournamentEnded.AddWeakLambda(this,
		[](const FJsonObject& Tournament, int32 Score, int32 Position)
		{
			PG_LOG(LogServerTester, Display, TEXT("Got Tournament Ends Listener: score %i, position %i %s"), Score,
				Position, *Describe(Tournament));
		});
}

bool UPG2SCTester::Exec(const FString& Command)
{
	TArray<FString> Words;
	FServerApi* Api = Server->GetServerApi();
	if (Command.ParseIntoArrayWS(Words) == 0 || !Api)
		return false;
	const FString Word = Words[0];
	Words.SetNum(3);
	const int32 First = FCString::Atoi(*Words[1]), Second = FCString::Atoi(*Words[2]);
	if (Word == TEXT("ListT"))
		return Api->ListTournaments(TEXT("LT"), Show(TEXT("Got Tournament List:")));
	if (Word == TEXT("ListFT"))
		return Api->ListFutureTournaments(TEXT("LFT"), Show(TEXT("Got Future Tournament List:")), First);
	if (Word == TEXT("GetPT"))
		return Api->GetPlayerTournaments(TEXT("GPT"), Show(TEXT("Got Player Tournament List:")));
	if (Word == TEXT("JoinT"))
		return Api->JoinTournement(TEXT("JT"), Show(TEXT("Got Player Joined to the Tournament:")), First, Second);
	if (Word == TEXT("TBoard"))
		return ShowLeaderboard(First), true;
	if (Word == TEXT("UpdG"))
		return Server->GetGhostManager()->UpdateGhostParams(), true;
	if (Word == TEXT("Mess"))
		return GreetPlayer(First), true;
	if (Word != TEXT("GetG"))
		return false;
	return Api->GetGhostParams(TEXT("UG"),
		FOnServerGhostParams::CreateLambda(
			[](const FString&, const TMap<FString, double>& Params, bool)
			{
				for (const auto& [Name, Value] : Params)
					PG_LOG(LogServerTester, Display, TEXT("%s: %g"), *Name, Value);
			}));
}

void UPG2SCTester::ShowLeaderboard(int32 TournamentId) const
{
	constexpr int32 Lines = 10;
	Server->GetLeaderboardsManager()
		->GetLeaderboard(TournamentId)
		->RequestTop(TEXT("GetTTOp"), Lines,
			FOnLeaderboardLoaded::CreateLambda(
				[](const FString&, const FLeaderboardEntries& Entries, bool)
				{
					PG_LOG(LogServerTester, Display, TEXT("Got Joined Tournament Leaderboard:"));
					for (const TSharedPtr<FLeaderboardEntry>& Entry : Entries)
						PG_LOG(LogServerTester, Display, TEXT("%i. %i points, account %i"), Entry->Position,
							Entry->Score, Entry->AccountId);
				}));
}

void UPG2SCTester::GreetPlayer(int32 AccountId) const
{
	const TSharedPtr<FServerMessage> Message = MakeShared<FServerMessage>();
	Message->AccountId = AccountId;
	Message->Type = TEXT("Bla");
	Message->Body = MakeShared<FJsonObject>();
	Message->Body->SetStringField(TEXT("msg"), TEXT("haha"));
	Server->GetMessagesManager()->QueueMessage(Message);
}
