#pragma once

#include "Core/Function.h"
#include "Core/Json/JsonObject.h"

/** What the server can be asked for, under the numbers it knows. */
enum class EServerRequest : uint8
{
	Register = 1,
	UpdateDevice = 2,
	CheckIn = 3,
	GetConfigs = 4,
	GetTime = 5,
	SetCustomData = 8,
	GetCustomData = 9,
	SendPackage = 10,
	GetPackages = 11,
	JoinTournement = 12,
	ListTournaments = 15,
	GetPlayerTournaments = 16,
	ListFutureTournaments = 17,
	Reconnect = 19,
	Echo = 20,
	GetFriends = 23,
	AddFriends = 24,
	RemoveFriends = 25,
	GetScores = 26,
	SendMessageToFriends = 40,
	SendMessage = 41,
	GetMessages = 42,
	DeleteMessages = 43,
	SendScores = 44,
	SendMessageToMany = 45,
	SetState = 46,
	AddNetwork = 48,
	RemoveNetwork = 49,
	SetName = 50,
	UpdateGhostParams = 68,
	GetGhostParams = 69,
	GetEvents = 70
};

/** What the server tells without being asked. */
enum class EServerPush : uint8
{
	FriendBecameOnline = 30,
	FriendBecameOffline = 31,
	GetMessagesListener = 32,
	CheckInFromAnotherDevice = 33,
	FriendStateModified = 34
};

struct FServerRequestKind
{
	/** What the server must know of the player first. */
	enum ENeeds : uint8
	{
		Nothing,
		DeviceId,
		AccountId
	};
	enum EFlags : uint8
	{
		None = 0,
		NeverPacked = 1 << 0,
		AnswerIsArray = 1 << 1,
		/** May go out before the connection counts as restored. */
		WhileReconnecting = 1 << 2
	};

	EServerRequest Request;
	const TCHAR* Name;
	ENeeds Needs = AccountId;
	uint8 Flags = None;

	static const FServerRequestKind& Get(EServerRequest Request);
	bool Has(EFlags Flag) const { return (Flags & Flag) != 0; }
};

/** The data is a null value after a failure, which reads as empty texts, zeros and empty lists. */
using FServerAnswerHandler = TFunction<void(bool bSuccess, const FJsonValue& Data)>;

/** One question on its way. It is answered once: by the server, by its silence, or by the end of the connection. */
struct FServerRequest
{
	const FServerRequestKind* Kind;
	uint32 Id;
	/** Whose it is; 0 for anybody's. */
	int32 AccountId;
	float TimeLeft;
	FServerAnswerHandler OnAnswer;
};
