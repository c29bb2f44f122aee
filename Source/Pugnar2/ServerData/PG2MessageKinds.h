#pragma once

#include "CoreMinimal.h"
#include "Events/PG2TournamentService.h"
#include "Server/PG2ServerRecords.h"
#include "PG2MessageKinds.generated.h"

class UPG2MessagesManager;

enum class EPG2MessageKind : uint8
{
	Generic,
	Gifts,
	FriendshipDeclaration,
	FightInvitation,
	FightResponse,
	ShareProperty,
	ShareProfile,
	FriendsInvitation,
	TournamentEnds,
	ProfileUpdate,
	Popup,
	StarChampionship
};

/** What players answer to an invitation to a fight. */
enum class EFightResponse : int32
{
	Accepted,
	Declined,
	Failed
};

/** Reads and writes the messages of one kind. */
UCLASS()
class UPG2MessagesGeneric : public UObject
{
	GENERATED_BODY()

public:
	void Init(UPG2MessagesManager* Manager, EPG2MessageKind InKind);
	/** What the server calls them; empty for what players send each other. */
	virtual const TCHAR* GetControlOperation() const { return TEXT(""); }
	/** A message that lacks what it needs is dropped. */
	virtual void ProcessMessage(int32 SenderId, int64 Time, const FJsonObject& Payload) {}

protected:
	UPROPERTY()
	UPG2MessagesManager* MessagesManager;

	/** Dropped unless the server knows the player. */
	void Send(int32 RecipientId, const TSharedPtr<FJsonObject>& Payload, bool bMd) const;
	/** With the player's own account. */
	TSharedPtr<FJsonObject> MakePayload() const;
	/** Nothing is left out. */
	static void PackInto(FJsonObject& Payload, const TSharedPtr<FJsonObject>& Packed);
	/** Nobody speaks for somebody else. */
	static bool IsFrom(int32 SenderId, const FJsonObject& Payload);

private:
	EPG2MessageKind Kind = EPG2MessageKind::Generic;
};

UCLASS()
class UPG2MessagesGifts : public UPG2MessagesGeneric
{
	GENERATED_BODY()

public:
	DECLARE_MULTICAST_DELEGATE_FourParams(FOnGift, int64 Time, int32 SenderId, int32 Type, const FString& Text);
	FOnGift OnGift;

	void SendGift(int32 RecipientId, int32 Type, const FString& Text) const;
	virtual void ProcessMessage(int32 SenderId, int64 Time, const FJsonObject& Payload) override;
};

UCLASS()
class UPG2MessagesFriendshipDeclaration : public UPG2MessagesGeneric
{
	GENERATED_BODY()

public:
	DECLARE_MULTICAST_DELEGATE_OneParam(FOnDeclaration, const TSharedPtr<FServerAccount>& Sender);
	FOnDeclaration OnDeclaration;

	/** We are friends now. */
	void SendDeclaration(int32 RecipientId, const FServerAccount& Own) const;
	virtual void ProcessMessage(int32 SenderId, int64 Time, const FJsonObject& Payload) override;
};

UCLASS()
class UPG2MessagesFightInvitation : public UPG2MessagesGeneric
{
	GENERATED_BODY()

public:
	/** The profile is still packed: most of them nobody wants. */
	DECLARE_MULTICAST_DELEGATE_ThreeParams(
		FOnInvitation, int32 SenderId, const FString& Name, const FString& PackedProfile);
	FOnInvitation OnInvitation;

	void SendInvitation(int32 RecipientId, const TSharedPtr<FJsonObject>& Payload) const;
	virtual void ProcessMessage(int32 SenderId, int64 Time, const FJsonObject& Payload) override;
};

UCLASS()
class UPG2MessagesFightResponse : public UPG2MessagesGeneric
{
	GENERATED_BODY()

public:
	DECLARE_MULTICAST_DELEGATE_TwoParams(FOnResponse, int32 SenderId, int32 Response);
	FOnResponse OnResponse;

	void SendResponse(int32 RecipientId, int32 Response, const TSharedPtr<FJsonObject>& Payload) const;
	virtual void ProcessMessage(int32 SenderId, int64 Time, const FJsonObject& Payload) override;
};

UCLASS()
class UPG2MessagesShareProperty : public UPG2MessagesGeneric
{
	GENERATED_BODY()

public:
	DECLARE_MULTICAST_DELEGATE_ThreeParams(FOnProperty, int32 SenderId, int32 Key, int32 Value);
	FOnProperty OnProperty;

	virtual void ProcessMessage(int32 SenderId, int64 Time, const FJsonObject& Payload) override;
};

UCLASS()
class UPG2MessagesShareProfile : public UPG2MessagesGeneric
{
	GENERATED_BODY()

public:
	DECLARE_MULTICAST_DELEGATE_ThreeParams(
		FOnProfile, int32 SenderId, const FString& PackedProfile, bool bAsksForOurs);
	FOnProfile OnProfile;

	void SendProfile(int32 RecipientId, const TSharedPtr<FJsonObject>& Profile) const;
	void AskForProfile(int32 RecipientId) const;
	virtual void ProcessMessage(int32 SenderId, int64 Time, const FJsonObject& Payload) override;
};

UCLASS()
class UPG2MessagesFriendsInvitation : public UPG2MessagesGeneric
{
	GENERATED_BODY()

public:
	DECLARE_MULTICAST_DELEGATE_TwoParams(FOnInvitation, const FString& Name, int32 AccountId);
	FOnInvitation OnInvitation;

	void SendInvitation(int32 RecipientId) const;
	virtual void ProcessMessage(int32 SenderId, int64 Time, const FJsonObject& Payload) override;
};

/** The next ones come from the server alone. */
UCLASS()
class UPG2MessagesTournamentEnds : public UPG2MessagesGeneric
{
	GENERATED_BODY()

public:
	/** The tournament as the server describes it, and the player's score and place; -1 without one. */
	DECLARE_MULTICAST_DELEGATE_ThreeParams(
		FOnTournamentEnded, const FJsonObject& Tournament, int32 Score, int32 Position);
	FOnTournamentEnded OnTournamentEnded;

	virtual const TCHAR* GetControlOperation() const override { return TEXT("tournament-end"); }
	virtual void ProcessMessage(int32 SenderId, int64 Time, const FJsonObject& Payload) override;
};

UCLASS()
class UPG2MessagesCommand : public UPG2MessagesGeneric
{
	GENERATED_BODY()

public:
	DECLARE_MULTICAST_DELEGATE_TwoParams(FOnCommand, const FString& Command, const FJsonObject& Parameters);
	FOnCommand OnCommand;

	virtual void ProcessMessage(int32 SenderId, int64 Time, const FJsonObject& Payload) override;
};

UCLASS()
class UPG2MessagesProfileUpdate : public UPG2MessagesCommand
{
	GENERATED_BODY()

public:
	virtual const TCHAR* GetControlOperation() const override { return TEXT("profile-update"); }
};

UCLASS()
class UPG2MessagesPopup : public UPG2MessagesCommand
{
	GENERATED_BODY()

public:
	virtual const TCHAR* GetControlOperation() const override { return TEXT("popup"); }
};

/** A fight between two players of the star championship, as they tell each other. */
UCLASS()
class UPG2MessagesStarChampionship : public UPG2MessagesGeneric
{
	GENERATED_BODY()

public:
	DECLARE_MULTICAST_DELEGATE_OneParam(FOnFight, const FPG2StarChampionshipMessage& Fight);
	FOnFight OnFight;

	void SendFight(const FPG2StarChampionshipMessage& Fight) const;
	virtual void ProcessMessage(int32 SenderId, int64 Time, const FJsonObject& Payload) override;
};
