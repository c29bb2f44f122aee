#include "Support/Liar.h"

#include "Net/NetDriver.h"
#include "Object/PropertyKinds.h"
#include "World/Actor.h"

#include <limits>

namespace
{
/** What counts as a number somewhere, and where one is out of its depth. */
constexpr double Numbers[] = {0.0, 1.0, -1.0, 0.5, 2.0, 3.0, 5.0, 100.0, -100.0, 255.0, 65536.0, 1e7, -1e7, 1e30, -1e30,
	2147483647.0, -2147483648.0, std::numeric_limits<double>::infinity(), std::numeric_limits<double>::quiet_NaN()};
constexpr uint16 UnknownActor = 999;
}

bool FLiar::Listen(uint16 Port)
{
	Socket = FNetSocket::Listen(Port);
	return Socket.IsValid();
}

bool FLiar::Connect(uint16 Port)
{
	Socket = FNetSocket::Connect(FString::Printf(TEXT("127.0.0.1:%d"), Port));
	return Socket.IsValid();
}

void FLiar::Poll(const FString& Level)
{
	FNetEvent Event;
	while (Socket->Poll(Event))
	{
		if (Event.Kind == FNetEvent::Lost)
		{
			Partner = INDEX_NONE;
			continue;
		}
		const bool bGuest = Level.IsEmpty();
		if (bGuest && Event.Kind == FNetEvent::Connected)
		{
			FNetMessage Greeting(ENetMessage::Greeting);
			FString Text = FNetDriver::GetGreeting();
			Greeting << Text;
			Socket->Send(Event.Peer, Greeting, true);
		}
		if (Event.Kind != FNetEvent::Message)
			continue;
		if (Partner != INDEX_NONE)
		{
			Hear(Event.Bytes);
			continue;
		}
		Partner = Event.Peer;
		if (bGuest)
			continue;
		FNetMessage Welcome(ENetMessage::Welcome);
		FString Name = Level;
		Welcome << Name;
		Socket->Send(Partner, Welcome, true);
	}
}

void FLiar::Hear(const TArray<uint8>& Bytes)
{
	FMemoryReader Archive(Bytes);
	ENetMessage Kind{};
	uint32 Number = 0;
	Archive << Kind << Number;
	if (bListens && Kind == ENetMessage::Packet)
		TakenPacket = Number;
}

void FLiar::Introduce(UClass* Class)
{
	uint16 Number = static_cast<uint16>(Actors.Num() + 1);
	Actors.Add({Number, Class});
	FNetMessage Command(ENetCommand::ActorAppears);
	FString Name = Class->GetName();
	FVector Place;
	FRotator Rotation;
	Command << Number << Name << Place << Rotation;
	Commands.Add(Command);
}

void FLiar::TellPlayer()
{
	uint16 Number = static_cast<uint16>(Actors.Num() + 1);
	FNetMessage Command(ENetCommand::PlayerIs);
	Command << Number;
	Commands.Add(Command);
}

void FLiar::Enter()
{
	Commands.Add(FNetMessage(ENetCommand::Enter));
}

void FLiar::LieAboutActors()
{
	const TCHAR* const Classes[] = {TEXT("PG2BoxerFight"), TEXT("PG2GameStateFight"), TEXT("PG2FightKDMinigame"),
		TEXT("Actor"), TEXT("PG2PlayerController"), TEXT("Nobody"), TEXT("")};
	FNetMessage Command(Random.RandHelper(2) == 0 ? ENetCommand::ActorAppears : ENetCommand::ActorGoes);
	uint16 Number = static_cast<uint16>(Random.RandHelper(Actors.Num() + 3));
	FString Name = Classes[Random.RandHelper(std::size(Classes))];
	FVector Place(1e6f, 0.0f, 0.0f);
	FRotator Rotation;
	Command << Number << Name << Place << Rotation;
	Commands.Add(Command);
}

void FLiar::Tell(UClass* Class, const TCHAR* Member, TFunctionRef<void(FArchive&)> WriteMember)
{
	const FActor* Actor = FindActor(Class);
	const int32 Index = FNetClass::Of(Class).Members.IndexOfByPredicate(
		[&](const FNetClass::FMember& Other) { return Other.Property->GetFName() == FName(Member); });
	check(Actor && Index != INDEX_NONE);
	FNetMessage Command(ENetCommand::Members);
	uint16 Of = Actor->Number;
	uint8 Place = static_cast<uint8>(Index);
	FBufferArchive Value;
	WriteMember(Value);
	TArray<uint8> Bytes = Value;
	Command << Of << Place << Bytes;
	Commands.Add(Command);
}

void FLiar::TellObject(UClass* Class, const TCHAR* Member, uint16 Number)
{
	Tell(Class, Member,
		[Number](FArchive& Value)
		{
			uint16 Object = Number;
			FString Asset;
			Value << Object << Asset;
		});
}

void FLiar::LieAboutMembers(int32 Count)
{
	for (; Count > 0; --Count)
	{
		const FActor& Actor = Actors[Random.RandHelper(Actors.Num())];
		const FNetClass& Class = FNetClass::Of(Actor.Class);
		uint16 Number = Actor.Number;
		uint8 Index = static_cast<uint8>(Random.RandHelper(Class.Members.Num() + 1));
		FBufferArchive Value;
		if (Index < Class.Members.Num())
			WriteValue(Value, *Class.Members[Index].Property);
		for (int32 Part = 0; Index == Class.Members.Num() && Part < 9; ++Part)
		{
			float Coordinate = static_cast<float>(Numbers[Random.RandHelper(std::size(Numbers))]);
			Value << Coordinate;
		}
		TArray<uint8> Bytes = Value;
		Members << Number << Index << Bytes;
	}
}

void FLiar::LieAboutCalls(int32 Count)
{
	for (; Count > 0; --Count)
	{
		const FActor& Actor = Actors[Random.RandHelper(Actors.Num())];
		if (const int32 Calls = FNetClass::Of(Actor.Class).Calls.Num())
			WriteCall(Actor, Random.RandHelper(Calls));
	}
}

void FLiar::WriteCall(const FActor& Actor, int32 Index)
{
	FNetMessage Command(ENetCommand::Call);
	uint16 Number = Actor.Number;
	uint8 Place = static_cast<uint8>(Index);
	Command << Number << Place;
	for (const FProperty* Parameter : FNetClass::Of(Actor.Class).Calls[Index].Function->GetParameters())
		WriteValue(Command, *Parameter);
	Commands.Add(Command);
}

void FLiar::Call(UClass* Class, const TCHAR* Function, TFunctionRef<void(FArchive&)> WriteArguments)
{
	const FActor* Actor = FindActor(Class);
	FNetMessage Command(ENetCommand::Call);
	uint16 Number = Actor->Number;
	uint8 Place = static_cast<uint8>(FNetClass::Of(Class).FindCall(Function));
	Command << Number << Place;
	WriteArguments(Command);
	Commands.Add(Command);
}

const FLiar::FActor* FLiar::FindActor(const UClass* Class) const
{
	return Actors.FindByPredicate([Class](const FActor& Actor) { return Actor.Class == Class; });
}

void FLiar::WriteValue(FArchive& Archive, const FProperty& Property)
{
	const double Number = Numbers[Random.RandHelper(std::size(Numbers))];
	if (const auto* Numeric = CastField<FNumericProperty>(&Property))
	{
		alignas(8) uint8 Value[8] = {};
		if (Numeric->IsInteger())
			Numeric->SetIntPropertyValue(Value,
				std::abs(Number) < 1e10 ? static_cast<int64>(Number) : static_cast<int64>(Random.GetUnsignedInt()));
		else
			Numeric->SetFloatingPointPropertyValue(Value, Number);
		Archive.Serialize(Value, Numeric->GetSize());
	}
	else if (CastField<FBoolProperty>(&Property) || CastField<FEnumProperty>(&Property))
	{
		uint8 Value = static_cast<uint8>(Random.RandHelper(CastField<FBoolProperty>(&Property) ? 2 : 40));
		Archive << Value;
	}
	else if (CastField<FObjectProperty>(&Property))
	{
		uint16 Actor = static_cast<uint16>(Random.RandHelper(Actors.Num() + 2));
		Actor = Actor > Actors.Num() ? UnknownActor : Actor;
		FString Asset = Random.RandHelper(4) == 0 ? TEXT("/Game/Maps/Menu_Back.Menu_Back") : TEXT("");
		Archive << Actor << Asset;
	}
	else if (const auto* Struct = CastField<FStructProperty>(&Property))
	{
		for (const FProperty* Member : Struct->GetStruct()->GetProperties())
			WriteValue(Archive, *Member);
	}
	else if (const auto* Array = CastField<FArrayProperty>(&Property))
	{
		int32 Count = Random.RandHelper(20);
		Archive << Count;
		for (; Count > 0; --Count)
			WriteValue(Archive, *Array->GetInner());
	}
	else
	{
		const TCHAR* const Texts[] = {TEXT(""), TEXT("None"), TEXT("{}"), TEXT("{\"fighter\":{}}"), TEXT("1e30"),
			TEXT("../../../etc"), TEXT("%s%n")};
		FString Text = Texts[Random.RandHelper(std::size(Texts))];
		Archive << Text;
	}
}

void FLiar::Say(int32 Bytes)
{
	TArray<uint8> Command;
	Command.SetNum(Bytes);
	Commands.Add(Command);
	Send();
}

void FLiar::Send()
{
	if (Partner == INDEX_NONE)
		return;
	if (Commands.HasNew())
	{
		FNetMessage Message(ENetMessage::Commands);
		Commands.WriteNew(Message);
		Socket->Send(Partner, Message, true);
		Commands.Confirm(Commands.GetLastSent());
	}
	uint32 Packet = ++LastPacket, Nothing = 0, LastCommand = Commands.GetLastSent();
	TArray<TArray<uint8>> LooseCalls;
	FNetMessage Message(ENetMessage::Packet);
	Message << Packet << TakenPacket << Nothing << LastCommand;
	Commands.WriteAgain(Message);
	Message << LooseCalls;
	Message.Serialize(Members.GetData(), Members.Num());
	Socket->Send(Partner, Message, false);
	Socket->Flush();
	Members.Reset();
}
