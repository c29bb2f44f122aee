/*
 * Plays the game's server for one device, over a WebSocket. `Serve` runs for each connection and
 * passes frames to `Handle`, which notes the request and answers with a test's script or, without
 * one, from the accounts and rankings kept here. Several servers can share accounts, and then pass
 * on news of a check-in or a message to each other's devices. Tests call in from other threads, so
 * records, scripts, rankings and the peer are guarded by `Lock`. Where locks are nested, the order
 * is `Lock`, then that of `Accounts`, then that of one account.
 */
#include "Support/TestGameServer.h"

#include "Core/Archive/Compression.h"
#include "Core/Clock.h"
#include "Core/Json/JsonSerializer.h"
#include "Profile/PG2PlayerProfile.h"
#include "Server/PG2ServerAccount.h"

namespace
{
std::string Unpack(const std::string& Packed)
{
	TArray<uint8> Bytes(reinterpret_cast<const uint8*>(Packed.data()), static_cast<int32>(Packed.size()));
	FCompression::UncompressMemory(NAME_Zlib, Bytes, Bytes);
	return std::string(reinterpret_cast<const char*>(Bytes.GetData()), static_cast<size_t>(Bytes.Num()));
}

FJsonObject Parse(const std::string& Text)
{
	TSharedPtr<FJsonObject> Json = MakeShared<FJsonObject>();
	FJsonSerializer::Deserialize(TJsonReaderFactory<>::CreateFromUtf8(Text), Json);
	return *Json;
}
}

FTestGameServer::FTestGameServer(const FTestCertificate* Certificate)
	: FTestGameServer(Certificate, std::make_shared<FTestAccounts>(), std::make_shared<FTestAccount>(), DeviceId)
{
}

// A second device of the same player: it shares the accounts, begins in the first one's account
// and has the next device number.
FTestGameServer::FTestGameServer(const FTestCertificate* Certificate, FTestGameServer& FirstDevice)
	: FTestGameServer(Certificate, FirstDevice.Accounts, FirstDevice.Account, DeviceId + 1)
{
}

FTestGameServer::FTestGameServer(const FTestCertificate* Certificate, const std::shared_ptr<FTestAccounts>& InAccounts,
	const std::shared_ptr<FTestAccount>& InAccount, int32 InDeviceId)
	: Accounts(InAccounts), OwnDeviceId(InDeviceId),
	  Socket([this](FTestWebSocketServer::FPeer& NewPeer) { Serve(NewPeer); }, Certificate)
{
	Move(InAccount);
}

std::shared_ptr<FTestAccount> FTestGameServer::GetAccount() const
{
	std::lock_guard Guard(Lock);
	return Account;
}

// Leaves the old account's list of lines and joins the new one's, holding one of the two locks at
// a time. Moving to the same account leaves a single entry. While requests are handled, the caller
// holds `Lock`.
void FTestGameServer::Move(const std::shared_ptr<FTestAccount>& NewAccount)
{
	if (const std::shared_ptr<FTestAccount> Old = std::exchange(Account, NewAccount))
	{
		std::lock_guard Guard(Old->Lock);
		std::erase(Old->Lines, this);
	}
	std::lock_guard Guard(Account->Lock);
	Account->Lines.push_back(this);
}

FTestGameServer::FScript FTestGameServer::Link(const FJsonObject& Request)
{
	std::lock_guard Guard(Accounts->Lock);
	// The first account to ask gets the network, and "fa" takes it over in any case. With "fr" the
	// device moves to the linked account instead. Without either, a different account is refused
	// and told the number of the linked one; asking again from the linked account changes nothing.
	if (!Accounts->Linked || Request.GetBoolField(TEXT("fa")))
		Accounts->Linked = Account;
	else if (Request.GetBoolField(TEXT("fr")))
		Move(Accounts->Linked);
	else if (Accounts->Linked != Account)
		return {403, R"({"ec":51,"cnfl":[{"an":"Old me","aid":)" + std::to_string(Accounts->Linked->Id) + "}]}"};
	return {};
}

void FTestGameServer::Answer(EServerRequest Request, const std::string& Body, int32 Status)
{
	std::lock_guard Guard(Lock);
	// Holds for each such request from now on, until it is replaced or `ForgetAnswer` leaves the
	// reply to `MakeReply` again.
	Scripts[Request] = {Status, Body};
}

void FTestGameServer::ForgetAnswer(EServerRequest Request)
{
	std::lock_guard Guard(Lock);
	Scripts.erase(Request);
}

void FTestGameServer::AnswerAfter(EServerRequest First, EServerRequest Request, const std::string& Body)
{
	std::lock_guard Guard(Lock);
	// Takes effect when `First` arrives, and again each time it does, since the entry stays.
	News.push_back({First, Request, Body});
}

void FTestGameServer::Push(EServerPush Push, const std::string& Body)
{
	std::lock_guard Guard(Lock);
	// Without a line the push is lost; nothing is kept for later.
	if (Peer)
		Peer->Send(FTestWebSocketServer::Text, "{\"ty\":" + std::to_string(static_cast<int32>(Push)) + "}\n\n" + Body);
}

void FTestGameServer::PushAndWait(EServerPush NewPush, const std::string& Body)
{
	Push(NewPush, Body);
	WaitUntilHeard();
}

void FTestGameServer::WaitUntilHeard()
{
	// Read before the ping goes out, or a quick pong would be missed. Frames arrive in order, so
	// the pong means that what was pushed before has been received too.
	const int32 Before = Pongs;
	{
		// Held for the sending alone: `Serve` needs the lock to handle frames, and `HasLine` takes
		// it again below.
		std::lock_guard Guard(Lock);
		if (Peer)
			Peer->Send(FTestWebSocketServer::Ping, "Heard?");
	}
	while (Pongs == Before && HasLine())
		std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

void FTestGameServer::Say(std::string_view Text)
{
	std::lock_guard Guard(Lock);
	if (Peer)
		Peer->Send(FTestWebSocketServer::Text, Text);
}

bool FTestGameServer::HasLine() const
{
	std::lock_guard Guard(Lock);
	return Peer != nullptr;
}

int32 FTestGameServer::CountRequests(EServerRequest Request) const
{
	std::lock_guard Guard(Lock);
	const auto Found = Records.find(Request);
	return Found == Records.end() ? 0 : static_cast<int32>(Found->second.Bodies.size());
}

std::string FTestGameServer::GetHeader(EServerRequest Request) const
{
	std::lock_guard Guard(Lock);
	const auto Found = Records.find(Request);
	return Found == Records.end() ? std::string() : Found->second.Header;
}

std::string FTestGameServer::GetBody(EServerRequest Request) const
{
	std::lock_guard Guard(Lock);
	const auto Found = Records.find(Request);
	// `Handle` adds a body whenever it makes a record, under the same lock, so there is a last
	// one.
	return Found == Records.end() ? std::string() : Found->second.Bodies.back();
}

std::string FTestGameServer::GetBody(EServerRequest Request, int32 Number) const
{
	std::lock_guard Guard(Lock);
	// Counts from 0 and throws if no such request has come, while the other getters give an empty
	// text.
	return Records.at(Request).Bodies.at(static_cast<size_t>(Number));
}

void FTestGameServer::Serve(FTestWebSocketServer::FPeer& NewPeer)
{
	// Counts attempts, even those that are turned away next.
	++Lines;
	// When away it doesn't even answer the handshake; when hanging up it lets the game connect
	// first and then leaves.
	if (bAway || !NewPeer.Accept() || bHangsUp)
		return;
	{
		std::lock_guard Guard(Lock);
		Peer = &NewPeer;
	}
	FTestWebSocketServer::FFrame Frame;
	while (NewPeer.Receive(Frame))
	{
		if (Frame.Opcode == FTestWebSocketServer::Close)
			break;
		Pongs += Frame.Opcode == FTestWebSocketServer::Pong;
		// `Handle` has given `Lock` back by now. `TellDevices` takes it again and then, one by
		// one, those of the other servers, so two devices that check in at once don't block each
		// other.
		if ((Frame.Opcode == FTestWebSocketServer::Text || Frame.Opcode == FTestWebSocketServer::Binary)
			&& Handle(Frame) == EServerRequest::CheckIn)
			TellDevices(this);
	}
	std::lock_guard Guard(Lock);
	// No push may reach for the peer after this method has ended.
	Peer = nullptr;
}

EServerRequest FTestGameServer::Handle(const FTestWebSocketServer::FFrame& Frame)
{
	const std::string Text = Frame.Opcode == FTestWebSocketServer::Binary ? Unpack(Frame.Data) : Frame.Data;
	// An empty line parts the header from the body, in both directions.
	const size_t Separator = Text.find("\n\n");
	const std::string Header = Text.substr(0, Separator);
	const std::string Body = Text.substr(Separator + 2);
	const FJsonObject Fields = Parse(Header);
	const auto Request = static_cast<EServerRequest>(Fields.GetIntegerField(TEXT("ty")));

	std::lock_guard Guard(Lock);
	FRecord& Record = Records[Request];
	// Noted before the answer goes out, so a test that sees the answer's effect finds the request
	// here.
	Record.Header = Header;
	Record.Bodies.push_back(Body);

	// Comes before the script is looked up, so an entry whose two requests are the same shapes
	// this very answer.
	for (const FNews& Item : News)
	{
		if (Item.First == Request)
			Scripts[Item.Request] = {200, Item.Body};
	}
	const bool bFriends = Request == EServerRequest::GetFriends && !Scripts.contains(Request);
	// They are those of the check-in, unless a test says otherwise.
	const auto Script = Scripts.find(bFriends ? EServerRequest::CheckIn : Request);
	const FScript Reply = Script == Scripts.end() ? MakeReply(Request, Body) : Script->second;
	// Status 0 means silence. Otherwise the header repeats the request's number and adds status
	// and time: request 7 gets "id":7 and, if all went well, "s":200.
	if (Reply.Status != 0)
		Peer->Send(FTestWebSocketServer::Text,
			"{\"id\":" + std::to_string(Fields.GetInt64Field(TEXT("id"))) + ",\"s\":" + std::to_string(Reply.Status)
				+ ",\"h\":{\"X-Time\":" + std::to_string(GetNow()) + "}}\n\n" + Reply.Body);
	else if (Mood == ETestServerMood::IsCutOff)
		Cut();
	return Request;
}

FTestGameServer::FScript FTestGameServer::MakeReply(EServerRequest Request, const std::string& Body)
{
	// A lost device gets 400 for what it asks, apart from the time, until it registers. That moves
	// it to a new, empty account, whose number the growing count keeps apart from earlier ones.
	if (bHasLostDevice && Request == EServerRequest::Register)
	{
		bHasLostDevice = false;
		std::lock_guard Guard(Accounts->Lock);
		const std::shared_ptr<FTestAccount> New = std::make_shared<FTestAccount>();
		New->Id += ++Accounts->Count;
		Move(New);
	}
	if (bHasLostDevice && Request != EServerRequest::GetTime)
		return {400, R"({"ec":20})"};
	if (Request == EServerRequest::AddNetwork)
		return Link(Parse(Body));
	const auto [Status, bDone] = Treat(Request);
	// What isn't to be done must not reach `MakeBody`, since that is where the account changes.
	return {Status, bDone ? MakeBody(Request, Body) : ""};
}

std::pair<int32, bool> FTestGameServer::Treat(EServerRequest Request) const
{
	// Just these two requests feel the mood; others are answered as if it were fair.
	const bool bChanges = Request == EServerRequest::SendPackage || Request == EServerRequest::DeleteMessages;
	switch (bChanges ? Mood.load() : ETestServerMood::Fair)
	{
	case ETestServerMood::Refuses:
		return {500, false};
	case ETestServerMood::IsCutOff:
		// The change is made, but status 0 keeps the answer back and `Handle` cuts the line, so
		// the game isn't told.
		return {0, true};
	case ETestServerMood::Forgets:
		// The reverse: success is claimed, though nothing was changed.
		return {200, false};
	default:
		return {200, true};
	}
}

void FTestGameServer::SendToInbox(const std::string& Message)
{
	const std::shared_ptr<FTestAccount> Current = GetAccount();
	{
		// Given back before `PushToAll`, which takes the same lock.
		std::lock_guard Guard(Current->Lock);
		Current->Inbox.push_back(Message);
	}
	PushToAll(*Current, EServerPush::GetMessagesListener, Message);
}

bool FTestGameServer::ChangeProfile(TFunctionRef<void(UPG2PlayerProfile&)> Change)
{
	const std::shared_ptr<FTestAccount> Current = GetAccount();
	// Held from reading to writing, so that no upload slips in between and is overwritten.
	// `Change` must not call anything that takes this lock.
	std::lock_guard Guard(Current->Lock);
	if (Current->Profile.empty())
		return false;
	UPG2PlayerProfile* Profile = UPG2PlayerProfile::CreateFromData(UnpackJson(FString::FromUtf8(Current->Profile)));
	Change(*Profile);
	Current->Profile = PackJson(Profile->SerializeToJson()).ToUtf8();
	return true;
}

void FTestGameServer::TellDevices(const FTestGameServer* Except)
{
	const std::shared_ptr<FTestAccount> Current = GetAccount();
	PushToAll(*Current, EServerPush::CheckInFromAnotherDevice, "{\"aid\":" + std::to_string(Current->Id) + "}", Except);
}

void FTestGameServer::PushToAll(
	FTestAccount& Whose, EServerPush NewPush, const std::string& Body, const FTestGameServer* Except)
{
	// The list is copied so that the account's lock is free before the pushes. `Push` takes a
	// server's `Lock`, and `Handle` takes the two in the opposite order; held together here, they
	// could block each other.
	const std::vector<FTestGameServer*> Lines = [&Whose]
	{
		std::lock_guard Guard(Whose.Lock);
		return Whose.Lines;
	}();
	for (FTestGameServer* Line : Lines)
	{
		if (Line != Except)
			Line->Push(NewPush, Body);
	}
}

int32 FTestGameServer::GetScore(int32 BoardId) const
{
	std::lock_guard Guard(Lock);
	return Rankings.GetScore(BoardId, AccountId);
}

void FTestGameServer::SetScore(int32 BoardId, int32 WhoseId, int32 Score)
{
	std::lock_guard Guard(Lock);
	Rankings.SetScore(BoardId, WhoseId, Score);
}

int32 FTestGameServer::GetPlace(int32 BoardId) const
{
	std::lock_guard Guard(Lock);
	return Rankings.GetPlace(BoardId, AccountId);
}

void FTestGameServer::SetRivalCount(int32 Count)
{
	std::lock_guard Guard(Lock);
	Rankings.SetRivalCount(Count);
}

void FTestGameServer::SetRankingEnd(int64 End)
{
	std::lock_guard Guard(Lock);
	Rankings.SetEnd(End);
}

int32 FTestGameServer::GetRivalCount() const
{
	std::lock_guard Guard(Lock);
	return Rankings.GetRivalCount();
}

void FTestGameServer::Announce(int32 TournamentId, int32 BoardId, const std::string& Text)
{
	std::lock_guard Guard(Lock);
	const FJsonObject Fields = Parse(Text);
	// Announcing the same number again replaces the entry, so a join noted there before is gone.
	Tournaments[TournamentId] = {BoardId, Text, Fields.GetInt64Field(TEXT("st")), Fields.GetInt64Field(TEXT("et"))};
}

int64 FTestGameServer::GetNow() const
{
	return Time > 0 ? Time.load() : FClock::GetUtc().ToUnixTimestamp();
}

// Puts the announced texts together as they are, such as {"trnts":[A,B]}, or gives an empty list
// if none is meant. `Handle` holds `Lock` meanwhile.
std::string FTestGameServer::ListTournaments(const char* Key, TFunctionRef<bool(const FTournament&)> IsMeant) const
{
	std::string List;
	for (const auto& [Id, Tournament] : Tournaments)
	{
		if (IsMeant(Tournament))
			List += (List.empty() ? "" : ",") + Tournament.Text;
	}
	return std::string("{\"") + Key + "\":[" + List + "]}";
}

std::string FTestGameServer::JoinTournament(const FJsonObject& Ask)
{
	const auto Found = Tournaments.find(Ask.GetIntegerField(TEXT("tid")));
	// A number that was never announced is left to the rankings.
	if (Found == Tournaments.end())
		return Rankings.Join(Ask, AccountId, GetNow());
	Found->second.bJoined = true;
	Rankings.Enter(Found->second.BoardId, AccountId);
	return Found->second.Text;
}

void FTestGameServer::ClearScores()
{
	std::lock_guard Guard(Lock);
	Rankings.Clear();
}

bool FTestGameServer::IsLinked() const
{
	std::lock_guard Guard(Accounts->Lock);
	return Accounts->Linked == Account;
}

std::string FTestGameServer::MakeBody(EServerRequest Request, const std::string& Body)
{
	// Whoever moves to another account holds the lock of all accounts before that of one.
	const bool bLinked = IsLinked();
	std::lock_guard Guard(Account->Lock);
	switch (Request)
	{
	case EServerRequest::Register:
		return "{\"id\":" + std::to_string(OwnDeviceId) + "}";
	case EServerRequest::CheckIn:
		return "{\"aid\":" + std::to_string(Account->Id) + ",\"c\":\"whales\""
			+ (bLinked ? R"(,"acts":[{"nt":1,"nid":"of-Rocky"}]})" : "}");
	case EServerRequest::SendPackage:
		// Kept packed, just as it came, so `GetPackages` can give it back unchanged.
		Account->Profile = Parse(Body).GetStringField(TEXT("pckg")).ToUtf8();
		return "";
	case EServerRequest::GetMessages:
		return MakeInbox();
	case EServerRequest::DeleteMessages:
		Account->Inbox.clear();
		return "";
	case EServerRequest::GetPackages:
		return MakePackages(Body);
	case EServerRequest::JoinTournement:
		return JoinTournament(Parse(Body));
	case EServerRequest::ListTournaments:
		// The end itself is excluded: one from 100 to 200 is listed at 100 and no longer at 200.
		return ListTournaments(
			"trnts", [Now = GetNow()](const FTournament& Other) { return Other.Start <= Now && Other.End > Now; });
	case EServerRequest::ListFutureTournaments:
		// The request's limit is included: at 100 with limit 300, a start at 300 is listed and one
		// at 100 isn't.
		return ListTournaments("trnts",
			[Now = GetNow(), Limit = Parse(Body).GetInt64Field(TEXT("l"))](const FTournament& Other)
			{ return Other.Start > Now && Other.Start <= Limit; });
	case EServerRequest::GetPlayerTournaments:
		return ListTournaments(
			"trooms", [Now = GetNow()](const FTournament& Other) { return Other.bJoined && Other.End > Now; });
	case EServerRequest::GetScores:
		return Rankings.GetScores(Parse(Body), AccountId);
	case EServerRequest::SendScores:
		return Rankings.AddScores(Parse(Body), AccountId, GetNow());
	default:
		return "";
	}
}

std::string FTestGameServer::MakeInbox() const
{
	std::string Messages;
	for (const std::string& Message : Account->Inbox)
		Messages += (Messages.empty() ? "" : ",") + Message;
	// With no messages the body is empty, rather than an object with an empty list.
	return Messages.empty() ? "" : "{\"msgs\":[" + Messages + "]}";
}

std::string FTestGameServer::MakePackages(const std::string& Body) const
{
	// Taken before the loop, whose variable hides the member `Account`.
	const std::string& Profile = Account->Profile;
	const FJsonObject Request = Parse(Body);
	std::string Packages;
	for (const TSharedPtr<FJsonValue>& Account : Request.GetArrayField(TEXT("caid")))
	{
		const int32 Whose = Account->AsNumber<int32>();
		// Numbers from `FirstRival` on get a profile made from the player's own; others get that
		// one itself. Before the first upload the answer is [].
		const bool bRival = Whose >= FTestRankings::FirstRival;
		if (!Profile.empty())
			Packages += std::string(Packages.empty() ? "" : ",") + "{\"aid\":" + std::to_string(Whose) + ",\"pckg\":\""
				+ (bRival ? FTestRankings::MakeProfile(Profile, Whose) : Profile) + "\"}";
	}
	return "[" + Packages + "]";
}
