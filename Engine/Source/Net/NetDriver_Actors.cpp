#include "Net/NetDriver.h"

#include "Net/NetMessage.h"
#include "Object/AssetLoading.h"
#include "Object/PropertyKinds.h"
#include "Object/TemporaryValue.h"
#include "World/PlayerController.h"
#include "World/Pawn.h"
#include "World/World.h"

namespace
{
constexpr int32 MostActors = 256;
constexpr int32 MostLooseCalls = 32;

/** At whose machine somebody speaks for this actor. */
const APlayerController* FindOwningPlayer(const AActor& Actor)
{
	for (const AActor* Owner = &Actor; Owner; Owner = Owner->GetOwner())
	{
		const APawn* Pawn = Cast<APawn>(Owner);
		const AActor* Speaker = Pawn && Pawn->GetController() ? Pawn->GetController() : Owner;
		if (const APlayerController* Player = Cast<APlayerController>(Speaker))
			return Player;
	}
	return nullptr;
}

/** A member that has another value now, and what runs because of it. */
struct FNews
{
	TWeakObjectPtr<AActor> Actor;
	FName Notify;
};

/** Only when all members are as they should be: the functions look at more than their own. */
void Tell(const TArray<FNews>& News)
{
	for (const FNews& Changed : News)
	{
		AActor* Actor = Changed.Actor.Get();
		if (Actor && !Changed.Notify.IsNone())
			CallFunctionByName(Actor, Changed.Notify);
	}
}

bool IsShared(const AActor& Actor)
{
	// Players are known to themselves and to the host.
	return Actor.GetIsReplicated() && !Actor.IsA<APlayerController>() && !Actor.IsActorBeingDestroyed();
}
}

// --- Who both machines know

FNetDriver::FNetActor* FNetDriver::FindKnown(const AActor& Actor)
{
	return Actors.FindByPredicate([&](const FNetActor& Known) { return Known.Actor == &Actor; });
}

AActor* FNetDriver::FindActor(uint16 Number) const
{
	const FNetActor* Known = Actors.FindByPredicate([&](const FNetActor& Other) { return Other.Number == Number; });
	return Known ? Known->Actor.Get() : nullptr;
}

FNetDriver::FNetActor& FNetDriver::Know(AActor& Actor, uint16 Number)
{
	FNetActor Known{Number, &Actor, &FNetClass::Of(Actor.GetClass()), {}};
	Known.Members.SetNum(Known.Class->Members.Num() + 1);
	return Actors.Add_GetRef(MoveTemp(Known));
}

uint16 FNetDriver::GetNumber(AActor& Actor)
{
	const bool bGuest = &Actor == Guest.Get();
	if (!FindKnown(Actor) && bHost && (bGuest || IsShared(Actor)))
		Introduce(Actor);
	const FNetActor* Known = FindKnown(Actor);
	return Known ? Known->Number : 0;
}

void FNetDriver::Introduce(AActor& Actor)
{
	uint16 Number = Know(Actor, ++LastNumber).Number;
	if (Actor.IsA<APlayerController>())
	{
		FNetMessage Command(ENetCommand::PlayerIs);
		Command << Number;
		return Commands.Add(Command);
	}
	FNetMessage Command(ENetCommand::ActorAppears);
	FString Class = Actor.GetClass()->GetName();
	FVector Location = Actor.GetActorLocation();
	FRotator Rotation = Actor.GetActorRotation();
	Command << Number << Class << Location << Rotation;
	Commands.Add(Command);
}

void FNetDriver::IntroduceAll()
{
	for (AActor* Actor : TArray<AActor*>(World->GetActors()))
	{
		if (IsShared(*Actor))
			GetNumber(*Actor);
	}
}

void FNetDriver::ForgetGone()
{
	for (const FNetActor& Known : Actors)
	{
		if (Known.Actor.IsValid() && !Known.Actor->IsActorBeingDestroyed())
			continue;
		FNetMessage Command(ENetCommand::ActorGoes);
		uint16 Number = Known.Number;
		Command << Number;
		Commands.Add(Command);
	}
	Actors.RemoveAll(
		[](const FNetActor& Known) { return !Known.Actor.IsValid() || Known.Actor->IsActorBeingDestroyed(); });
}

void FNetDriver::OnAppeared(FArchive& Archive)
{
	uint16 Number = 0;
	FString ClassName;
	FVector Location;
	FRotator Rotation;
	Archive << Number << ClassName << Location << Rotation;
	UClass* Class = Archive.IsError() ? nullptr : StaticLoadClass(AActor::StaticClass(), nullptr, *ClassName);
	if (!Class || !Class->GetDefaultObject<AActor>()->GetIsReplicated() || Actors.Num() >= MostActors)
		return;
	// The level may have brought its own.
	AActor* const* Own = World->GetActors().FindByPredicate(
		[&](const AActor* Actor) { return Actor->GetClass() == Class && !FindKnown(*Actor); });
	AActor* Actor = Own ? *Own : World->SpawnActor(Class, FTransform(Rotation, Location));
	if (!Actor)
		return;
	Actor->SetRole(ROLE_SimulatedProxy);
	Know(*Actor, Number);
}

bool FNetDriver::IsReferredTo(const AActor& Actor) const
{
	return Actors.ContainsByPredicate(
		[&](const FNetActor& Known)
		{
			return Known.Actor.IsValid()
				&& Known.Class->Members.ContainsByPredicate(
					[&](const FNetClass::FMember& Member)
					{
						const auto* Object = CastField<FObjectProperty>(Member.Property);
						return Object
							&& Object->GetObjectPropertyValue(Object->ContainerPtrToValuePtr(Known.Actor.Get()))
							== &Actor;
					});
		});
}

void FNetDriver::OnGone(FArchive& Archive)
{
	uint16 Number = 0;
	Archive << Number;
	AActor* Actor = FindActor(Number);
	// Others still need him, whatever the host says.
	if (Actor && IsReferredTo(*Actor))
		return;
	if (Actor)
		Actor->Destroy();
	Actors.RemoveAll([Number](const FNetActor& Known) { return Known.Number == Number; });
}

void FNetDriver::OnPlayer(FArchive& Archive)
{
	uint16 Number = 0;
	Archive << Number;
	APlayerController* Player = World->GetFirstPlayerController();
	if (!Player || FindKnown(*Player))
		return;
	Player->SetRole(ROLE_AutonomousProxy);
	Know(*Player, Number);
}

// --- Their members

void FNetDriver::FindChanges(bool bAll)
{
	// A member may refer to an actor that has to be introduced first, so the list can grow meanwhile.
	for (int32 At = 0; At < Actors.Num(); ++At)
	{
		AActor& Actor = *Actors[At].Actor;
		const FNetClass& Class = *Actors[At].Class;
		for (int32 Index = 0; Index <= Class.Members.Num(); ++Index)
		{
			const FProperty* Property = Index < Class.Members.Num() ? Class.Members[Index].Property : nullptr;
			const bool bDue =
				Property ? Actor.IsDueForReplication(Property->GetFName()) : Actor.IsReplicatingMovement();
			TArray<uint8> Bytes;
			if ((bAll || bDue) && WriteMember(Actor, Property, Bytes) && Bytes != Actors[At].Members[Index].Bytes)
				Actors[At].Members[Index] = {MoveTemp(Bytes), LastPacket + 1};
		}
	}
}

bool FNetDriver::WriteMember(AActor& Actor, const FProperty* Property, TArray<uint8>& OutBytes)
{
	FMemoryWriter Archive(OutBytes);
	if (Property)
		return SerializeNetValue(Archive, *Property, Property->ContainerPtrToValuePtr(&Actor), *this);
	if (!Actor.GetRootComponent())
		return false;
	FVector Location = Actor.GetActorLocation();
	FRotator Rotation = Actor.GetActorRotation();
	FVector Velocity = Actor.GetVelocity();
	Archive << Location << Rotation << Velocity;
	return true;
}

void FNetDriver::WriteChanges(FArchive& Archive, uint32 SincePacket)
{
	for (FNetActor& Known : Actors)
	{
		for (int32 Index = 0; Index < Known.Members.Num(); ++Index)
		{
			FNetActor::FMember& Member = Known.Members[Index];
			if (Member.Packet <= SincePacket)
				continue;
			uint16 Number = Known.Number;
			uint8 Place = static_cast<uint8>(Index);
			Archive << Number << Place << Member.Bytes;
		}
	}
}

void FNetDriver::ReadChanges(FArchive& Archive)
{
	TArray<FNews> News;
	while (!Archive.IsError() && !Archive.AtEnd())
	{
		uint16 Number = 0;
		uint8 Index = 0;
		TArray<uint8> Bytes;
		Archive << Number << Index << Bytes;
		AActor* Actor = Archive.IsError() ? nullptr : FindActor(Number);
		FNetActor* Known = Actor ? FindKnown(*Actor) : nullptr;
		if (!Known || !Known->Members.IsValidIndex(Index))
			continue;
		const bool bPlace = Index == Known->Class->Members.Num();
		if (bPlace)
			ReadPlace(*Actor, Bytes);
		else if (ReadMember(*Known, Index, Bytes))
			News.Add({Actor, Known->Class->Members[Index].Notify});
	}
	Tell(News);
}

bool FNetDriver::ReadMember(FNetActor& Known, int32 Index, const TArray<uint8>& Bytes)
{
	const FProperty& Property = *Known.Class->Members[Index].Property;
	void* Value = Property.ContainerPtrToValuePtr(Known.Actor.Get());
	const FTemporaryValue New(Property);
	Property.CopyValue(New.Get(), Value);
	FMemoryReader Archive(Bytes);
	if (!SerializeNetValue(Archive, Property, New.Get(), *this))
		return false;
	Known.Members[Index].Bytes = Bytes;
	if (Property.Identical(New.Get(), Value))
		return false;
	Property.CopyValue(Value, New.Get());
	return true;
}

void FNetDriver::ReadPlace(AActor& Actor, const TArray<uint8>& Bytes)
{
	FMemoryReader Archive(Bytes);
	FVector Location, Velocity;
	FRotator Rotation;
	Archive << Location << Rotation << Velocity;
	if (!Archive.IsError())
		Actor.PostNetReceiveMovement(Location, Rotation, Velocity);
}

void FNetDriver::KeepMembers()
{
	// A command may have changed some, and the news of it are still on their way.
	if (Commands.GetLastTaken() != CommandOfMembers)
		return;
	TArray<FNews> News;
	for (FNetActor& Known : Actors)
	{
		if (!Known.Actor.IsValid())
			continue;
		for (int32 Index = 0; Index < Known.Class->Members.Num(); ++Index)
		{
			const TArray<uint8>& Bytes = Known.Members[Index].Bytes;
			if (!Bytes.IsEmpty() && ReadMember(Known, Index, Bytes))
				News.Add({Known.Actor, Known.Class->Members[Index].Notify});
		}
	}
	Tell(News);
}

// --- Calls

bool FRemoteCalls::Route(UObject* Object, const TCHAR* Function, void* const* Arguments)
{
	bFromAfar = std::exchange(bArrives, false);
	AActor* Actor = Cast<AActor>(Object);
	const UWorld* World = Actor && Actor->GetIsReplicated() ? Actor->GetWorld() : nullptr;
	FNetDriver* Driver = World ? World->GetNetDriver() : nullptr;
	return bFromAfar || !Driver || Driver->Call(*Actor, Function, Arguments);
}

bool FNetDriver::Call(AActor& Actor, const FName& Function, void* const* Arguments)
{
	const FNetClass& Class = FNetClass::Of(Actor.GetClass());
	const int32 Index = Class.FindCall(Function);
	const ERemoteCall Kind = Index == INDEX_NONE ? ERemoteCall::Host : Class.Calls[Index].Kind;
	const APlayerController* Player = FindOwningPlayer(Actor);
	const bool bSpeaks = Player && Player == (bHost ? Guest.Get() : World->GetFirstPlayerController());
	if (bHost)
	{
		const bool bThere = Kind == ERemoteCall::Client && bSpeaks;
		if (bThere || Kind == ERemoteCall::Multicast)
			SendCall(Actor, Index, Arguments);
		return !bThere;
	}
	if (Kind == ERemoteCall::Server && bSpeaks)
		SendCall(Actor, Index, Arguments);
	return Kind == ERemoteCall::Client;
}

void FNetDriver::SendCall(AActor& Actor, int32 Index, void* const* Arguments)
{
	if (!Socket || Partner == INDEX_NONE)
		return;
	uint16 Number = GetNumber(Actor);
	uint8 Place = static_cast<uint8>(Index);
	FNetMessage Command(ENetCommand::Call);
	Command << Number << Place;
	const FNetClass::FCall& Call = FNetClass::Of(Actor.GetClass()).Calls[Index];
	const TArray<FProperty*>& Parameters = Call.Function->GetParameters();
	for (int32 Parameter = 0; Parameter < Parameters.Num(); ++Parameter)
		SerializeNetValue(Command, *Parameters[Parameter], Arguments[Parameter], *this);
	if (Call.bReliable)
		Commands.Add(Command);
	else if (LooseCalls.Num() < MostLooseCalls)
		LooseCalls.Add(Command);
}

bool FNetDriver::MayPartnerCall(const AActor& Actor, ERemoteCall Kind) const
{
	if (!bHost)
		return Kind == ERemoteCall::Client || Kind == ERemoteCall::Multicast;
	return Kind == ERemoteCall::Server && Guest.IsValid() && FindOwningPlayer(Actor) == Guest.Get();
}

void FNetDriver::OnCall(FArchive& Archive)
{
	uint16 Number = 0;
	uint8 Index = 0;
	Archive << Number << Index;
	AActor* Actor = FindActor(Number);
	const FNetClass* Class = Actor ? &FNetClass::Of(Actor->GetClass()) : nullptr;
	if (!Class || !Class->Calls.IsValidIndex(Index) || !MayPartnerCall(*Actor, Class->Calls[Index].Kind))
		return;

	const UFunction& Function = *Class->Calls[Index].Function;
	TArray<TSharedPtr<FTemporaryValue>> Values;
	TArray<void*> Arguments;
	for (const FProperty* Parameter : Function.GetParameters())
	{
		Values.Add(TSharedPtr<FTemporaryValue>(new FTemporaryValue(*Parameter)));
		Arguments.Add(Values.Last()->Get());
		if (!SerializeNetValue(Archive, *Parameter, Arguments.Last(), *this))
			return;
	}
	if (!Archive.AtEnd())
		return;
	FRemoteCalls::bArrives = true;
	Function.Invoke(Actor, Arguments.GetData());
	FRemoteCalls::bArrives = false;
}
