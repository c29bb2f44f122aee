#include "Server/PG2SCTester.h"

#include "Core/Console.h"
#include "Core/Json/JsonObject.h"
#include "Core/Log.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerConnection.h"
#include "ServerData/PG2GhostManager.h"
#include "ServerData/PG2LeaderboardTournament.h"
#include "ServerData/PG2LeaderboardsManager.h"
#include "ServerData/PG2MessagesManager.h"

DEFINE_LOG_CATEGORY_STATIC(LogServerTester, Log, All);

namespace
{
enum class EAnswerValue : uint8
{
	Number,
	Text,
	Time,
	/** Seconds until that time. */
	TimeLeft
};

struct FAnswerField
{
	const TCHAR* Name;
	const TCHAR* Key;
	EAnswerValue Kind = EAnswerValue::Number;
};

using enum EAnswerValue;

const TArray<FAnswerField> ListedFields = {{TEXT("Id"), TEXT("tid")}, {TEXT("Name"), TEXT("n"), Text},
	{TEXT("ResId"), TEXT("resid"), Text}, {TEXT("StartTime"), TEXT("st"), Time}, {TEXT("EndTime"), TEXT("et"), Time},
	{TEXT("RoomTimeSpan"), TEXT("rts"), Time}, {TEXT("TimeBuffer"), TEXT("buf")},
	{TEXT("RewardExpirationDate"), TEXT("rec"), Time}, {TEXT("TimeToTournamentEnd"), TEXT("et"), TimeLeft}};
const TArray<FAnswerField> PlayersFields = {{TEXT("Id"), TEXT("tid")}, {TEXT("Name"), TEXT("n"), Text},
	{TEXT("ResId"), TEXT("resid"), Text}, {TEXT("RoomEndTime"), TEXT("ret"), Time},
	{TEXT("ToRoomEnd"), TEXT("ret"), TimeLeft}, {TEXT("TimeBuffer"), TEXT("buf")},
	{TEXT("RewardExpirationDate"), TEXT("rec"), Time}, {TEXT("RoomId"), TEXT("rid")}, {TEXT("LeagueId"), TEXT("lid")},
	{TEXT("BoardId"), TEXT("bid")}};
const TArray<FAnswerField> JoinedFields = {{TEXT("TournamentId"), TEXT("tid")}, {TEXT("Name"), TEXT("n"), Text},
	{TEXT("RoomId"), TEXT("rid")}, {TEXT("LeagueId"), TEXT("lid")}, {TEXT("BoardId"), TEXT("bid")},
	{TEXT("RoomEndTime"), TEXT("ret"), Time}, {TEXT("ToRoomEnd"), TEXT("ret"), TimeLeft}};
const TArray<FAnswerField> EndedFields = {
	{TEXT("Id"), TEXT("tid")}, {TEXT("LeagueId"), TEXT("lid")}, {TEXT("RoomEndTime"), TEXT("ret"), Time}};
const TArray<FAnswerField> RewardFields = {{TEXT("ResId"), TEXT("resid"), Text}, {TEXT("TimeBuffer"), TEXT("buf")},
	{TEXT("RewardExpirationDate"), TEXT("rec"), Time}};

const TCHAR* const ElementStart = TEXT("\n ===== ");
const TCHAR* const ListEnd = TEXT("\n ****** ");

/** A line for each field, for people to read. */
FString Describe(const FJsonObject& Tournament, const TArray<FAnswerField>& Fields, const UPG2ControllerServer& Server)
{
	const FTimeLockManager& Clock = Server.GetConnection()->GetTimeLocks();
	const FJsonObject& Config = *Tournament.GetObjectField(TEXT("tcfg"));
	FString Lines;
	for (const FAnswerField& Field : Fields)
	{
		const FJsonObject& Source = Tournament.HasField(Field.Key) ? Tournament : Config;
		if (Field.Kind == Text)
		{
			Lines.Appendf(TEXT("\n %s: %s"), Field.Name, *Source.GetStringField(Field.Key));
			continue;
		}
		int64 Value = Field.Kind == Number ? Source.GetIntegerField(Field.Key)
										   : Clock.ParseServerTime(Source.TryGetField(Field.Key));
		if (Field.Kind == TimeLeft)
			Value -= Server.GetServerTimestamp();
		Lines.Appendf(TEXT("\n %s: %lld"), Field.Name, Value);
	}
	return Lines;
}

FString DescribeListed(const FJsonObject& Tournament, const UPG2ControllerServer& Server)
{
	FString Lines;
	for (const TSharedPtr<FJsonValue>& League : Tournament.GetArrayField(TEXT("lgs")))
		Lines.Appendf(TEXT("\n League[%i] limit: %i"), League->AsObject()->GetIntegerField(TEXT("lid")),
			League->AsObject()->GetIntegerField(TEXT("r")));
	Lines += Describe(Tournament, ListedFields, Server);
	// Whoever joins now gets a room for that long, or for what is left of the tournament.
	const FTimeLockManager& Clock = Server.GetConnection()->GetTimeLocks();
	const int64 ToEnd = Clock.ParseServerTime(Tournament.TryGetField(TEXT("et"))) - Server.GetServerTimestamp();
	const int64 Span = Clock.ParseServerTime(Tournament.TryGetField(TEXT("rts")));
	Lines.Appendf(TEXT("\n ToRoomEnd: %lld"), Span > 0 ? FMath::Min(Span, ToEnd) : ToEnd);
	return Lines;
}

void Print(const TCHAR* Heading, const FString& Lines)
{
	PG_LOG(LogServerTester, Display, TEXT("%s%s"), Heading, *Lines);
}

/** Whatever the server answers goes to the log. */
FOnServerJson Show(const TCHAR* Heading, const TFunction<FString(const FJsonObject&)>& DescribeAnswer)
{
	return FOnServerJson::CreateLambda([=](const FString&, const FJsonObject& Answer, bool bSuccess)
		{ Print(Heading, bSuccess ? DescribeAnswer(Answer) : FString(TEXT(" the server refused"))); });
}

FOnServerJson ShowList(
	const TCHAR* Heading, const TCHAR* ListKey, const TFunction<FString(const FJsonObject&)>& DescribeElement)
{
	return Show(Heading,
		[=](const FJsonObject& Answer)
		{
			FString Lines;
			for (const TSharedPtr<FJsonValue>& Element : Answer.GetArrayField(ListKey))
				Lines += ElementStart + DescribeElement(*Element->AsObject());
			return Lines + ListEnd;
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
		TEXT("Asks the server for tournaments, ghosts and messages: ListT, ListFT, GetPT, JoinT, TBoard, UpdG, GetG, "
			 "Mess"));
	Server->GetMessagesManager()->GetTournamentEndsMessages()->OnTournamentEnded.AddWeakLambda(this,
		[this](const FJsonObject& Tournament, int32 Score, int32 Position)
		{
			Print(TEXT("Got Tournament Ends Listener:"),
				Describe(Tournament, EndedFields, *Server)
					+ FString::Printf(TEXT("\n ScoreValue: %i\n BoardPosition: %i"), Score, Position)
					+ Describe(Tournament, RewardFields, *Server) + ListEnd);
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
	const auto Listed = [this](const FJsonObject& Tournament) { return DescribeListed(Tournament, *Server); };
	const auto Players = [this](const FJsonObject& Room) { return Describe(Room, PlayersFields, *Server); };
	const auto Joined = [this](const FJsonObject& Room) { return Describe(Room, JoinedFields, *Server); };
	if (Word == TEXT("ListT"))
		return Api->ListTournaments(TEXT("LT"), ShowList(TEXT("Got Tournament List:"), TEXT("trnts"), Listed));
	if (Word == TEXT("ListFT"))
		return Api->ListFutureTournaments(
			TEXT("LFT"), ShowList(TEXT("Got Future Tournament List:"), TEXT("trnts"), Listed), First);
	if (Word == TEXT("GetPT"))
		return Api->GetPlayerTournaments(
			TEXT("GPT"), ShowList(TEXT("Got Player Tournament List:"), TEXT("trooms"), Players));
	if (Word == TEXT("JoinT"))
		return Api->JoinTournement(
			TEXT("JT"), Show(TEXT("Got Player Joined to the Tournament:"), Joined), First, Second);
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
					FString Lines;
					for (const TSharedPtr<FLeaderboardEntry>& Entry : Entries)
						Lines.Appendf(TEXT("%s\n Position: %i\n ScoreValue: %i\n TimeStamp: %lld\n AccountId: %i"),
							ElementStart, Entry->Position, Entry->Score, Entry->Time, Entry->AccountId);
					Print(TEXT("Got Joined Tournament Leaderboard:"), Lines + ListEnd);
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
