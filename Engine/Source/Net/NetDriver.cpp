#include "Net/NetDriver.h"

#include "Core/Clock.h"
#include "Core/Config/ConfigCache.h"
#include "Core/Log.h"
#include "Net/NetMessage.h"
#include "Net/NetUrl.h"
#include "Object/AllTypes.h"
#include "World/GameMode.h"
#include "World/PlayerController.h"
#include "World/World.h"

DEFINE_LOG_CATEGORY_STATIC(LogNet, Log, All);

namespace
{
/** Seconds. */
constexpr double PacketTime = 1.0 / 60.0;
/** Of what came too early. A whole level is described with a hundredth of it. */
constexpr int64 MostWaitingBytes = 1 << 20;
}

FString FNetDriver::GetGreeting()
{
	FString GameVersion;
	GConfig->GetString(TEXT("GameInfo"), TEXT("GameVersion"), GameVersion, GGameIni);
	uint32 Language = 0;
	for (UClass* Class : GetDerivedClasses(AActor::StaticClass()))
		Language += FNetClass::Of(Class).GetChecksum();
	return FString::Printf(TEXT("Pugnar2 %s, %08x"), *GameVersion, Language);
}

FNetDriver::FNetDriver(bool bInHost) : bHost(bInHost)
{
	++FRemoteCalls::Connections;
}

FNetDriver::~FNetDriver()
{
	Close();
	--FRemoteCalls::Connections;
	FRemoteCalls::bFromAfar = false;
}

TSharedPtr<FNetDriver> FNetDriver::Listen(UWorld& InWorld, const FString& Level, const FString& Options)
{
	const FString Wanted = FNetUrl::GetOption(Options, TEXT("Port"));
	const int32 Port = Wanted.IsEmpty() ? FNetSocket::UsualPort : FCString::Atoi(*Wanted);
	TSharedPtr<FNetDriver> Driver(new FNetDriver(true));
	if (Port > 0 && Port <= MAX_uint16)
		Driver->Socket = FNetSocket::Listen(static_cast<uint16>(Port));
	if (!Driver->Socket)
	{
		PG_LOG(LogNet, Warning, TEXT("Port %d is taken, or is none, so nobody can join."), Port);
		return nullptr;
	}
	Driver->World = &InWorld;
	Driver->Level = Level;
	return Driver;
}

TSharedPtr<FNetDriver> FNetDriver::Join(const FString& Address)
{
	TSharedPtr<FNetDriver> Driver(new FNetDriver(false));
	Driver->Socket = FNetSocket::Connect(FNetUrl::TakeWord(Address));
	Driver->bFailed = !Driver->Socket;
	return Driver;
}

void FNetDriver::Close()
{
	if (Socket && Partner != INDEX_NONE)
		Socket->Disconnect(Partner);
	Partner = INDEX_NONE;
	Socket.Reset();
}

float FNetDriver::GetRoundTrip() const
{
	return Socket && Partner != INDEX_NONE ? Socket->GetRoundTrip(Partner) : 0.0f;
}

double FNetDriver::GetLoadingTime() const
{
	return bHost && IsLoading() ? GetSilence() : 0.0;
}

bool FNetDriver::IsSilent() const
{
	constexpr double Longest = 0.5;
	return !IsLoading() && GetSilence() > Longest;
}

bool FNetDriver::IsSilentIn(const UWorld& World)
{
	const FNetDriver* Line = World.GetNetDriver();
	return Line && Line->IsSilent();
}

double FNetDriver::GetSilence() const
{
	return Partner != INDEX_NONE ? FClock::GetSeconds() - LastHeard : 0.0;
}

void FNetDriver::Receive()
{
	FNetEvent Event;
	// Whoever hears of a loss may close this.
	while (Socket && Socket->Poll(Event))
	{
		if (Event.Kind == FNetEvent::Connected)
			OnConnected(Event.Peer);
		else if (Event.Kind == FNetEvent::Lost)
			OnLost(Event.Peer, Event.bGoodbye);
		else
			OnMessage(Event.Peer, Event.Bytes);
	}
	// Nobody answers while a level loads, and that takes a slow machine a while.
	constexpr double LongestLoading = 30.0;
	if (GetSilence() > (IsLoading() ? LongestLoading : FNetSocket::LongestSilence))
		DismissPartner(TEXT("doesn't answer"));
}

// --- Who is there

void FNetDriver::OnConnected(int32 Peer)
{
	if (bHost)
		return;
	MeetPartner(Peer);
	FNetMessage Message(ENetMessage::Greeting);
	FString Text = GetGreeting();
	Message << Text;
	Socket->Send(Peer, Message, true);
}

void FNetDriver::MeetPartner(int32 Peer)
{
	Partner = Peer;
	LastHeard = FClock::GetSeconds();
	Socket->Keep(Peer);
}

void FNetDriver::OnLost(int32 Peer, bool bSaidGoodbye)
{
	if (bHost && Peer != Partner)
		return;
	bGoodbye = bSaidGoodbye;
	PG_LOG(LogNet, Log, TEXT("The other machine is gone."));
	ForgetPartner();
	bFailed = !bHost;
	UWorld* Level = World.Get();
	if (!Level)
		return;
	if (APlayerController* Player = Guest.Get())
		Level->GetAuthGameMode()->Logout(Player);
	Level->OnConnectionLost.Broadcast();
}

void FNetDriver::ForgetPartner()
{
	Partner = INDEX_NONE;
	Commands = {};
	Actors.Empty();
	LooseCalls.Empty();
	LastPacket = ConfirmedPacket = ReceivedPacket = TakenPacket = CommandOfMembers = 0;
}

void FNetDriver::DismissPartner(const TCHAR* Fault)
{
	PG_LOG(LogNet, Warning, TEXT("The other machine %s."), Fault);
	const int32 Peer = Partner;
	Early.Empty();
	EarlyBytes = 0;
	Socket->Drop(Peer);
	OnLost(Peer, false);
}

void FNetDriver::OnMessage(int32 Peer, const TArray<uint8>& Bytes)
{
	FMemoryReader Archive(Bytes);
	ENetMessage Kind{};
	Archive << Kind;
	if (Archive.IsError())
		return;
	if (bHost && Kind == ENetMessage::Greeting && Peer != Partner)
		return OnGreeting(Peer, Archive);
	// Whatever strangers say counts for nothing.
	if (Peer != Partner)
		return;
	if (Kind == ENetMessage::Commands)
	{
		Commands.Read(Archive);
		TakeCommands();
	}
	else if (Kind == ENetMessage::Packet)
	{
		ReadPacket(Archive);
	}
	else if (!bHost)
	{
		OnAnswer(Kind, Archive);
	}
	if (Socket && Partner != INDEX_NONE && EarlyBytes + Commands.GetWaitingBytes() > MostWaitingBytes)
		DismissPartner(TEXT("says too much at once"));
}

void FNetDriver::OnAnswer(ENetMessage Kind, FArchive& Archive)
{
	if (Kind == ENetMessage::Welcome)
	{
		Archive << Level;
		return;
	}
	FString Reason;
	Archive << Reason;
	PG_LOG(LogNet, Warning, TEXT("The host lets nobody in: %s"), *Reason);
	bFailed = true;
}

void FNetDriver::OnGreeting(int32 Peer, FArchive& Archive)
{
	FString Text;
	Archive << Text;
	FString Reason = FindRefusal(Text);
	if (Reason.IsEmpty())
		return LetIn(Peer);
	FNetMessage Answer(ENetMessage::Refusal);
	Answer << Reason;
	Socket->Send(Peer, Answer, true);
	Socket->Disconnect(Peer);
}

FString FNetDriver::FindRefusal(const FString& Greeting) const
{
	if (!Greeting.Equals(GetGreeting()))
		return TEXT("It has another version.");
	if (Partner != INDEX_NONE)
		return TEXT("Somebody is there already.");
	return World->GetAuthGameMode()->PreLogin();
}

void FNetDriver::LetIn(int32 Peer)
{
	MeetPartner(Peer);
	FNetMessage Answer(ENetMessage::Welcome);
	Answer << Level;
	Socket->Send(Peer, Answer, true);

	Guest = World->GetAuthGameMode()->Login(true);
	IntroduceAll();
	FindChanges(true);
	FNetMessage All(ENetCommand::Members);
	WriteChanges(All, 0);
	Commands.Add(All);
	if (Guest.IsValid() && Guest->GetPawn())
		Guest->ClientRestart(Guest->GetPawn());
	Commands.Add(FNetMessage(ENetCommand::Enter));
	PG_LOG(LogNet, Log, TEXT("Another machine has joined."));
}

// --- What they say

void FNetDriver::Send()
{
	if (!bHost)
		KeepMembers();
	if (!Socket || Partner == INDEX_NONE || !World.IsValid())
		return;
	if (bHost)
	{
		ForgetGone();
		IntroduceAll();
		FindChanges(false);
	}
	SendNewCommands();
	// Screens may be faster than anybody needs.
	const double Now = FClock::GetSeconds();
	if (Now < NextSend)
		return;
	NextSend = Now + PacketTime * 0.9;
	SendPacket();
	Socket->Flush();
}

void FNetDriver::SendNewCommands()
{
	if (!Commands.HasNew())
		return;
	FNetMessage Message(ENetMessage::Commands);
	Commands.WriteNew(Message);
	Socket->Send(Partner, Message, true);
}

void FNetDriver::SendPacket()
{
	FNetMessage Message(ENetMessage::Packet);
	uint32 Number = ++LastPacket;
	uint32 TakenCommand = Commands.GetLastTaken();
	uint32 LastCommand = Commands.GetLastSent();
	Message << Number << TakenPacket << TakenCommand << LastCommand;
	Commands.WriteAgain(Message);
	Message << LooseCalls;
	LooseCalls.Empty();
	if (bHost)
		WriteChanges(Message, ConfirmedPacket);
	Socket->Send(Partner, Message, false);
}

void FNetDriver::ReadPacket(FArchive& Archive)
{
	uint32 Number = 0, Confirmed = 0, TakenCommand = 0, LastCommand = 0;
	Archive << Number << Confirmed << TakenCommand << LastCommand;
	if (Archive.IsError() || Number <= ReceivedPacket || Confirmed > LastPacket
		|| TakenCommand > Commands.GetLastSent())
		return;
	ReceivedPacket = Number;
	// Whoever still speaks, but hears nothing, can't take part either.
	if (Confirmed > ConfirmedPacket)
		LastHeard = FClock::GetSeconds();
	ConfirmedPacket = FMath::Max(ConfirmedPacket, Confirmed);
	Commands.Confirm(TakenCommand);
	Commands.Read(Archive);
	TArray<TArray<uint8>> Loose;
	Archive << Loose;
	TakeCommands();
	// What follows stands on the commands that were given before.
	if (Archive.IsError() || !World.IsValid() || Commands.GetLastTaken() < LastCommand)
		return;
	if (IsLoading())
		LastHeard = FClock::GetSeconds();
	for (const TArray<uint8>& Bytes : Loose)
		Perform(Bytes);
	if (!bHost)
		ReadChanges(Archive);
	TakenPacket = Number;
	CommandOfMembers = LastCommand;
}

void FNetDriver::TakeCommands()
{
	for (TArray<uint8> Command; Commands.Take(Command);)
	{
		if (World.IsValid())
		{
			Perform(Command);
			continue;
		}
		bReady = bReady || (!Command.IsEmpty() && Command[0] == static_cast<uint8>(ENetCommand::Enter));
		EarlyBytes += Command.Num();
		Early.Add(MoveTemp(Command));
	}
}

void FNetDriver::EnterWorld(UWorld& InWorld)
{
	World = &InWorld;
	const TArray<TArray<uint8>> Waiting = std::exchange(Early, {});
	EarlyBytes = 0;
	for (const TArray<uint8>& Command : Waiting)
		Perform(Command);
}

void FNetDriver::Perform(const TArray<uint8>& Command)
{
	FMemoryReader Archive(Command);
	ENetCommand Kind{};
	Archive << Kind;
	if (Archive.IsError())
		return;
	if (Kind == ENetCommand::Call)
		OnCall(Archive);
	else if (!bHost)
		FollowHost(Kind, Archive);
}

void FNetDriver::FollowHost(ENetCommand Kind, FArchive& Archive)
{
	switch (Kind)
	{
	case ENetCommand::ActorAppears:
		return OnAppeared(Archive);
	case ENetCommand::ActorGoes:
		return OnGone(Archive);
	case ENetCommand::PlayerIs:
		return OnPlayer(Archive);
	case ENetCommand::Members:
		return ReadChanges(Archive);
	default:
		return;
	}
}
