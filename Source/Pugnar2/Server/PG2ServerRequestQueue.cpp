#include "Server/PG2ServerRequestQueue.h"

#include "Core/Archive/Compression.h"
#include "Core/Json/JsonSerializer.h"
#include "Server/IncomingLimits.h"
#include "Server/PG2ServerConnection.h"

#include <chrono>

namespace
{
const TCHAR* const HeaderEnd = TEXT("\n\n");

bool IsSuccess(int32 Status)
{
	return Status == 200 || Status == 201;
}

/** Nothing at all is a null value. */
bool ParseBody(const FString& Body, TSharedPtr<FJsonValue>& OutValue)
{
	OutValue = FJsonValue::Null();
	return Body.IsEmpty() || FJsonSerializer::Deserialize(TJsonReaderFactory<>::Create(Body), OutValue);
}
}

bool FServerRequestQueue::CanSend(EServerRequest Request) const
{
	const FServerRequestKind& Kind = FServerRequestKind::Get(Request);
	const FServerSession& Session = Connection.GetSession();
	if (!Kind.Has(FServerRequestKind::WhileReconnecting) && !Connection.GetSocket().IsConnected())
		return false;
	if (Request == EServerRequest::Register && Session.GetDeviceId() != 0)
		return false;
	return (Kind.Needs < FServerRequestKind::DeviceId || Session.GetDeviceId() != 0)
		&& (Kind.Needs < FServerRequestKind::AccountId || Session.GetAccountId() != 0);
}

void FServerRequestQueue::Send(EServerRequest Request, const FString& Body, FServerAnswerHandler OnAnswer)
{
	const FServerRequestKind& Kind = FServerRequestKind::Get(Request);
	const uint32 Id = NextId++;
	const int32 Account = Kind.Needs >= FServerRequestKind::AccountId ? Connection.GetSession().GetAccountId() : 0;
	Pending.Add({&Kind, Id, Account, Connection.GetSettings().DefaultAskTimeOut, MoveTemp(OnAnswer)});

	const FString Frame = MakeHeader(Kind, Id) + HeaderEnd + Body;
	const std::string Utf8 = Frame.ToUtf8();
	TArray<uint8> Packed;
	const bool bPacked = !Kind.Has(FServerRequestKind::NeverPacked)
		&& FCompression::CompressMemory(NAME_Zlib, Packed,
			TArray<uint8>(reinterpret_cast<const uint8*>(Utf8.data()), static_cast<int32>(Utf8.size())))
		&& Packed.Num() < static_cast<int32>(Utf8.size());
	if (bPacked)
		Connection.GetSocket().SendBinary(Packed);
	else
		Connection.GetSocket().SendText(Frame);
}

FString FServerRequestQueue::MakeHeader(const FServerRequestKind& Kind, uint32 Id) const
{
	const FServerSession& Session = Connection.GetSession();
	const int32 Device = Kind.Needs >= FServerRequestKind::DeviceId ? Session.GetDeviceId() : 0;
	const int32 Account = Kind.Needs >= FServerRequestKind::AccountId ? Session.GetAccountId() : 0;

	const TSharedPtr<FJsonObject> Fields = MakeShared<FJsonObject>();
	if (Device != 0)
		Fields->SetNumberField(TEXT("X-Device"), Device);
	if (Account != 0)
		Fields->SetNumberField(TEXT("X-Account"), Account);
	Fields->SetStringField(TEXT("X-Auth"), Session.MakeAuthToken(Device, Account));
	Fields->SetStringField(TEXT("X-Version"), Connection.GetSettings().GameVersion);
	Fields->SetNumberField(TEXT("X-App"), Connection.GetSettings().AppId);

	const TSharedPtr<FJsonObject> Header = MakeShared<FJsonObject>();
	Header->SetNumberField(TEXT("id"), Id);
	Header->SetNumberField(TEXT("ty"), static_cast<int32>(Kind.Request));
	Header->SetObjectField(TEXT("h"), Fields);
	return WriteJsonObjectText(Header);
}

bool FServerRequestQueue::Receive(const FString& Frame)
{
	if (Frame.Len() > IncomingLimits::MessageBytes || Incoming.size() >= IncomingLimits::WaitingMessages)
		return false;
	Incoming.push_back(Frame);
	return true;
}

bool FServerRequestQueue::ReceivePacked(const TArray<uint8>& Frame)
{
	TArray<uint8> Bytes;
	// What can't be unpacked, or would be too much, is nothing.
	return !FCompression::UncompressMemory(NAME_Zlib, Bytes, Frame, IncomingLimits::MessageBytes)
		|| Receive(
			FString::FromUtf8({reinterpret_cast<const char*>(Bytes.GetData()), static_cast<size_t>(Bytes.Num())}));
}

void FServerRequestQueue::Tick(float DeltaTime)
{
	using FWatch = std::chrono::steady_clock;
	const FWatch::time_point End = FWatch::now()
		+ std::chrono::duration_cast<FWatch::duration>(std::chrono::duration<double>(IncomingLimits::FrameSeconds));
	// One each frame at least.
	for (bool bInTime = true; bInTime && !Incoming.empty(); bInTime = FWatch::now() < End)
	{
		const FString Frame = MoveTemp(Incoming.front());
		Incoming.pop_front();
		HandleFrame(Frame);
	}
	FailTimedOut(DeltaTime);
}

void FServerRequestQueue::FailTimedOut(float DeltaTime)
{
	TArray<FServerRequest> TimedOut;
	for (FServerRequest& Request : Pending)
	{
		Request.TimeLeft -= DeltaTime;
		if (Request.TimeLeft <= 0.0f)
			TimedOut.Add(Request);
	}
	Pending.RemoveAll([](const FServerRequest& Request) { return Request.TimeLeft <= 0.0f; });
	for (const FServerRequest& Request : TimedOut)
		Complete(Request, false, *FJsonValue::Null());
}

void FServerRequestQueue::FailAll()
{
	Incoming.clear();
	bAnswered = false;
	// Whoever hears of the failure may already ask again.
	const TArray<FServerRequest> Failed = std::exchange(Pending, {});
	for (const FServerRequest& Request : Failed)
		Complete(Request, false, *FJsonValue::Null());
}

void FServerRequestQueue::HandleFrame(const FString& Frame)
{
	FString HeaderText, Body;
	TSharedPtr<FJsonObject> Header;
	if (!Frame.Split(HeaderEnd, &HeaderText, &Body)
		|| !FJsonSerializer::Deserialize(TJsonReaderFactory<>::Create(HeaderText), Header))
		return;

	int32 Status = 0;
	uint32 Id = 0;
	if (Header->TryGetNumberField(TEXT("s"), Status))
	{
		if (!Header->TryGetNumberField(TEXT("id"), Id))
			return;
		ReadServerTime(*Header);
		HandleAnswer(Id, Status, Body);
	}
	else if (Header->HasField(TEXT("ty")))
	{
		HandlePush(static_cast<EServerPush>(Header->GetIntegerField(TEXT("ty"))), Body);
	}
}

void FServerRequestQueue::ReadServerTime(const FJsonObject& Header)
{
	const TSharedPtr<FJsonValue> Time = Header.GetObjectField(TEXT("h"))->TryGetField(TEXT("X-Time"));
	if (Time && Time->GetType() == EJson::Number)
		Connection.SetServerTime(Time);
	else
		Connection.LoseServerTime();
}

void FServerRequestQueue::HandleAnswer(uint32 Id, int32 Status, const FString& Body)
{
	const int32 Index = Pending.IndexOfByPredicate([Id](const FServerRequest& Request) { return Request.Id == Id; });
	if (Index == INDEX_NONE)
		return;
	const FServerRequest Request = MoveTemp(Pending[Index]);
	Pending.RemoveAt(Index);
	// Asked for the account that the player had until now. The new one has its own friends, points and messages.
	if (Request.AccountId != 0 && Request.AccountId != Connection.GetSession().GetAccountId())
		return Complete(Request, false, *FJsonValue::Null());

	TSharedPtr<FJsonValue> Data;
	// What went wrong is always told in an object.
	const bool bArray = IsSuccess(Status) && Request.Kind->Has(FServerRequestKind::AnswerIsArray);
	const bool bReadable =
		ParseBody(Body, Data) && (Body.IsEmpty() || Data->GetType() == (bArray ? EJson::Array : EJson::Object));
	if (bReadable && !IsSuccess(Status))
		Connection.GetErrorHandler().Handle(Status, *Data->AsObject());
	const bool bSuccess = bReadable && IsSuccess(Status);
	bAnswered = true;
	Complete(Request, bSuccess, bSuccess ? *Data : *FJsonValue::Null());
	bAnswered = false;
}

void FServerRequestQueue::HandlePush(EServerPush Push, const FString& Body)
{
	const FServerAnswerHandler Listener = Listeners.FindRef(Push);
	TSharedPtr<FJsonValue> Data;
	if (!Listener)
		return;
	const bool bSuccess = ParseBody(Body, Data) && Data->GetType() == EJson::Object;
	Listener(bSuccess, bSuccess ? *Data : *FJsonValue::Null());
}

void FServerRequestQueue::Complete(const FServerRequest& Request, bool bSuccess, const FJsonValue& Data)
{
	Log.Add(Request.Kind->Name, Request.Id, bSuccess);
	if (Request.OnAnswer)
		Request.OnAnswer(bSuccess, Data);
}
