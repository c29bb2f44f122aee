#include "Support/TestGameServer.h"

#include "Core/Archive/Compression.h"
#include "Core/Clock.h"
#include "Core/Json/JsonSerializer.h"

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
	: FTestGameServer(Certificate, std::make_shared<FTestAccount>(), DeviceId)
{
}

FTestGameServer::FTestGameServer(const FTestCertificate* Certificate, FTestGameServer& FirstDevice)
	: FTestGameServer(Certificate, FirstDevice.Account, DeviceId + 1)
{
}

FTestGameServer::FTestGameServer(
	const FTestCertificate* Certificate, const std::shared_ptr<FTestAccount>& InAccount, int32 InDeviceId)
	: Account(InAccount), OwnDeviceId(InDeviceId),
	  Socket([this](FTestWebSocketServer::FPeer& NewPeer) { Serve(NewPeer); }, Certificate)
{
	std::lock_guard Guard(Account->Lock);
	Account->Lines.push_back(this);
}

void FTestGameServer::Answer(EServerRequest Request, const std::string& Body, int32 Status)
{
	std::lock_guard Guard(Lock);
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
	News.push_back({First, Request, Body});
}

void FTestGameServer::Push(EServerPush Push, const std::string& Body)
{
	std::lock_guard Guard(Lock);
	if (Peer)
		Peer->Send(FTestWebSocketServer::Text, "{\"ty\":" + std::to_string(static_cast<int32>(Push)) + "}\n\n" + Body);
}

void FTestGameServer::Say(std::string_view Text)
{
	std::lock_guard Guard(Lock);
	if (Peer)
		Peer->Send(FTestWebSocketServer::Text, Text);
}

int32 FTestGameServer::CountRequests(EServerRequest Request) const
{
	std::lock_guard Guard(Lock);
	const auto Found = Records.find(Request);
	return Found == Records.end() ? 0 : Found->second.Count;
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
	return Found == Records.end() ? std::string() : Found->second.Body;
}

void FTestGameServer::Serve(FTestWebSocketServer::FPeer& NewPeer)
{
	++Lines;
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
		if ((Frame.Opcode == FTestWebSocketServer::Text || Frame.Opcode == FTestWebSocketServer::Binary)
			&& Handle(Frame) == EServerRequest::CheckIn)
			TellOtherDevices();
	}
	std::lock_guard Guard(Lock);
	Peer = nullptr;
}

EServerRequest FTestGameServer::Handle(const FTestWebSocketServer::FFrame& Frame)
{
	const std::string Text = Frame.Opcode == FTestWebSocketServer::Binary ? Unpack(Frame.Data) : Frame.Data;
	const size_t Separator = Text.find("\n\n");
	const std::string Header = Text.substr(0, Separator);
	const std::string Body = Text.substr(Separator + 2);
	const FJsonObject Fields = Parse(Header);
	const auto Request = static_cast<EServerRequest>(Fields.GetIntegerField(TEXT("ty")));

	std::lock_guard Guard(Lock);
	FRecord& Record = Records[Request];
	++Record.Count;
	Record.Header = Header;
	Record.Body = Body;

	for (const FNews& Item : News)
	{
		if (Item.First == Request)
			Scripts[Item.Request] = {200, Item.Body};
	}
	const auto Script = Scripts.find(Request);
	const auto [Status, bDone] = Treat(Request);
	const FScript Reply =
		Script == Scripts.end() ? FScript{Status, bDone ? MakeBody(Request, Body) : ""} : Script->second;
	const int64 Now = Time > 0 ? Time.load() : FClock::GetUtc().ToUnixTimestamp();
	if (Reply.Status != 0)
		Peer->Send(FTestWebSocketServer::Text,
			"{\"id\":" + std::to_string(Fields.GetInt64Field(TEXT("id"))) + ",\"s\":" + std::to_string(Reply.Status)
				+ ",\"h\":{\"X-Time\":" + std::to_string(Now) + "}}\n\n" + Reply.Body);
	else if (Mood == ETestServerMood::IsCutOff)
		Cut();
	return Request;
}

std::pair<int32, bool> FTestGameServer::Treat(EServerRequest Request) const
{
	const bool bChanges = Request == EServerRequest::SendPackage || Request == EServerRequest::DeleteMessages;
	switch (bChanges ? Mood.load() : ETestServerMood::Fair)
	{
	case ETestServerMood::Refuses:
		return {500, false};
	case ETestServerMood::IsCutOff:
		return {0, true};
	case ETestServerMood::Forgets:
		return {200, false};
	default:
		return {200, true};
	}
}

void FTestGameServer::SendToInbox(const std::string& Message)
{
	std::lock_guard Guard(Account->Lock);
	Account->Inbox.push_back(Message);
}

void FTestGameServer::TellOtherDevices()
{
	const std::vector<FTestGameServer*> Lines = [this]
	{
		std::lock_guard Guard(Account->Lock);
		return Account->Lines;
	}();
	for (FTestGameServer* Line : Lines)
	{
		if (Line != this)
			Line->Push(EServerPush::CheckInFromAnotherDevice, "{\"aid\":" + std::to_string(AccountId) + "}");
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

void FTestGameServer::ClearScores()
{
	std::lock_guard Guard(Lock);
	Rankings.Clear();
}

std::string FTestGameServer::MakeBody(EServerRequest Request, const std::string& Body)
{
	std::lock_guard Guard(Account->Lock);
	switch (Request)
	{
	case EServerRequest::Register:
		return "{\"id\":" + std::to_string(OwnDeviceId) + "}";
	case EServerRequest::CheckIn:
		return "{\"aid\":" + std::to_string(AccountId) + ",\"c\":\"whales\"}";
	case EServerRequest::SendPackage:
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
		return Rankings.Join(Parse(Body), AccountId, Time);
	case EServerRequest::GetScores:
		return Rankings.GetScores(Parse(Body), AccountId);
	case EServerRequest::SendScores:
		return Rankings.AddScores(Parse(Body), AccountId, Time);
	default:
		return "";
	}
}

std::string FTestGameServer::MakeInbox() const
{
	std::string Messages;
	for (const std::string& Message : Account->Inbox)
		Messages += (Messages.empty() ? "" : ",") + Message;
	return Messages.empty() ? "" : "{\"msgs\":[" + Messages + "]}";
}

std::string FTestGameServer::MakePackages(const std::string& Body) const
{
	const std::string& Profile = Account->Profile;
	const FJsonObject Request = Parse(Body);
	std::string Packages;
	for (const TSharedPtr<FJsonValue>& Account : Request.GetArrayField(TEXT("caid")))
	{
		const int32 Whose = Account->AsNumber<int32>();
		const bool bRival = Whose >= FTestRankings::FirstRival;
		if (!Profile.empty())
			Packages += std::string(Packages.empty() ? "" : ",") + "{\"aid\":" + std::to_string(Whose) + ",\"pckg\":\""
				+ (bRival ? FTestRankings::MakeProfile(Profile, Whose) : Profile) + "\"}";
	}
	return "[" + Packages + "]";
}
