#pragma once

#include "Net/NetClass.h"
#include "Net/NetCommands.h"
#include "Net/NetSocket.h"
#include "Net/NetValue.h"
#include "Object/WeakObjectPtr.h"

class AActor;
class APlayerController;
class UWorld;
enum class ENetCommand : uint8;
enum class ENetMessage : uint8;

/**
 * Two machines in one level. The host decides about everything, and the guest sees it: actors that replicate appear
 * there, too, their Replicated members follow, and the functions marked Server, Client and NetMulticast run where they
 * belong. What a guest's machine writes into such members itself is gone when the frame is over.
 *
 * A level is opened to a guest by the option Listen, and found by the host's address in place of a level's name.
 */
class FNetDriver final : INetActors, FNoncopyable
{
public:
	/** Opens this level to a guest: "Listen?Port=7777". Null when the port is taken. */
	static TSharedPtr<FNetDriver> Listen(UWorld& InWorld, const FString& Level, const FString& Options);
	/** Asks a host to be let in. */
	static TSharedPtr<FNetDriver> Join(const FString& Address);
	~FNetDriver();
	/** What a guest says first. Machines that name things differently would talk at cross-purposes. */
	static FString GetGreeting();

	bool IsHost() const { return bHost; }
	bool HasPartner() const { return Partner != INDEX_NONE; }
	/** For how many seconds the host's level has been loading at the guest's machine; 0 when it doesn't. */
	double GetLoadingTime() const;
	/** Seconds from a question to its answer; 0 without a partner. */
	float GetRoundTrip() const;
	/** One of the two hasn't heard the other one for so long that he can't take part. */
	bool IsSilent() const;
	/** False also where nobody else takes part. */
	static bool IsSilentIn(const UWorld& World);
	/** The partner has left by himself, and his line hasn't just broken. */
	bool HasPartnerLeft() const { return bGoodbye; }

	// --- A guest, before he enters

	bool HasFailed() const { return bFailed; }
	/** The host has let him in and told of everything that is there. */
	bool IsReady() const { return bReady; }
	const FString& GetLevel() const { return Level; }
	void EnterWorld(UWorld& InWorld);

	// --- Every frame

	void Receive();
	void Send();

	/** Says goodbye. */
	void Close();

private:
	friend class FRemoteCalls;

	/** An actor that both machines know. */
	struct FNetActor
	{
		struct FMember
		{
			/** As it was sent or received last. */
			TArray<uint8> Bytes;
			/** The first packet that had it so. */
			uint32 Packet = 0;
		};

		uint16 Number;
		TWeakObjectPtr<AActor> Actor;
		const FNetClass* Class;
		/** Behind those of the class comes its place. */
		TArray<FMember> Members;
	};

	const bool bHost;
	TUniquePtr<FNetSocket> Socket;
	int32 Partner = INDEX_NONE;
	TWeakObjectPtr<UWorld> World;
	/** At the host: who plays at the other machine. */
	TWeakObjectPtr<APlayerController> Guest;
	FString Level;
	bool bFailed = false;
	bool bGoodbye = false;
	/** When he came in, and later when he last said that he had taken another packet. */
	double LastHeard = 0.0;
	bool bReady = false;

	FNetCommands Commands;
	/** Commands that came before there was a level for them. */
	TArray<TArray<uint8>> Early;
	int64 EarlyBytes = 0;
	/** For the next packet only. */
	TArray<TArray<uint8>> LooseCalls;
	uint32 LastPacket = 0;
	uint32 ConfirmedPacket = 0;
	uint32 ReceivedPacket = 0;
	uint32 TakenPacket = 0;
	/** The last command before what the members are now. */
	uint32 CommandOfMembers = 0;
	double NextSend = 0.0;

	TArray<FNetActor> Actors;
	uint16 LastNumber = 0;

	explicit FNetDriver(bool bInHost);
	/** Seconds since both have heard each other. */
	double GetSilence() const;
	/** One of the two. */
	bool IsLoading() const { return TakenPacket == 0; }

	// Who is there
	void OnConnected(int32 Peer);
	void MeetPartner(int32 Peer);
	void OnLost(int32 Peer, bool bSaidGoodbye);
	void OnMessage(int32 Peer, const TArray<uint8>& Bytes);
	void OnAnswer(ENetMessage Kind, FArchive& Archive);
	void OnGreeting(int32 Peer, FArchive& Archive);
	FString FindRefusal(const FString& Greeting) const;
	void LetIn(int32 Peer);
	void ForgetPartner();
	/** For whoever plays no fair game. */
	void DismissPartner(const TCHAR* Fault);

	// What they say
	void SendNewCommands();
	void SendPacket();
	void ReadPacket(FArchive& Archive);
	void TakeCommands();
	void Perform(const TArray<uint8>& Command);
	void FollowHost(ENetCommand Kind, FArchive& Archive);

	// Actors
	virtual uint16 GetNumber(AActor& Actor) override;
	virtual AActor* FindActor(uint16 Number) const override;
	virtual bool AcceptsAssets() const override { return !bHost; }
	FNetActor* FindKnown(const AActor& Actor);
	FNetActor& Know(AActor& Actor, uint16 Number);
	void Introduce(AActor& Actor);
	void IntroduceAll();
	void ForgetGone();
	void OnAppeared(FArchive& Archive);
	void OnGone(FArchive& Archive);
	bool IsReferredTo(const AActor& Actor) const;
	void OnPlayer(FArchive& Archive);

	// Members
	void FindChanges(bool bAll);
	/** Without a property it is the actor's place. */
	bool WriteMember(AActor& Actor, const FProperty* Property, TArray<uint8>& OutBytes);
	void WriteChanges(FArchive& Archive, uint32 SincePacket);
	void ReadChanges(FArchive& Archive);
	/** True when it differs from what is there. */
	bool ReadMember(FNetActor& Known, int32 Index, const TArray<uint8>& Bytes);
	static void ReadPlace(AActor& Actor, const TArray<uint8>& Bytes);
	void KeepMembers();

	// Calls
	bool Call(AActor& Actor, const FName& Function, void* const* Arguments);
	void SendCall(AActor& Actor, int32 Index, void* const* Arguments);
	void OnCall(FArchive& Archive);
	bool MayPartnerCall(const AActor& Actor, ERemoteCall Kind) const;
};
