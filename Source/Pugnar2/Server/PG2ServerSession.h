#pragma once

#include "Core/Json/JsonObject.h"
#include "Object/DelegateMacros.h"
#include "Server/PG2TimeLocks.h"
#include "ServerData/PG2LeaderboardEntry.h"

class FServerConnection;

enum class EServerSessionState : uint8
{
	Disconnected,
	WaitingForSubsystems,
	WaitingForRegister,
	Registering,
	WaitingForCheckIn,
	CheckingIn,
	WaitingForRemoveNetworks,
	RemovingNetworks,
	WaitingForAddNetworks,
	AddingNetworks,
	WaitingForConflictDecision,
	IsRenewingCredentials = 12,
	CheckedIn
};

/** Who we are to the server; kept from run to run. */
struct FServerIdentity
{
	int32 DeviceId = 0;
	/** The account of the last check-in, as a number. */
	FString LastAccount;
	bool bRegistered = false;
};

/** What the server tells of the player at check-in. */
struct FServerCheckIn
{
	int32 AccountId = 0;
	/** Null when the server has none that can be read. */
	TSharedPtr<FJsonObject> AppData;
	/** The player's segments, for whoever evaluates them. */
	FString Text;
	FPG2LinkedAccounts Networks;
	TArray<TSharedPtr<FServerAccount>> Friends;
	/** By the number of the board. */
	TMap<int32, TSharedPtr<FLeaderboardEntry>> Scores;
};

DECLARE_DELEGATE_OneParam(FOnSessionCheckedIn, bool bCheckedIn);
DECLARE_DELEGATE_OneParam(FOnSessionConflict, const TSharedPtr<FServerAccount>& Other);
DECLARE_DELEGATE_OneParam(FOnSessionNetworkTaken, uint8 NetworkCode);
DECLARE_DELEGATE_RetVal(bool, FAreServicesReady);
DECLARE_DELEGATE_RetVal(FString, FGetSessionName);

/**
 * Makes an open line a known player: registers the device once, checks in, and brings the player's accounts on other
 * networks in line with those on this device. When such an account belongs to another profile, the player decides.
 */
class FServerSession : FNoncopyable
{
public:
	explicit FServerSession(FServerConnection& InConnection) : Connection(InConnection) {}

	/** Before, nobody checks in; ready when unbound. */
	FAreServicesReady AreServicesReady;
	FGetSessionName GetName;
	/** Also with false, when a checked-in session has ended. */
	FOnSessionCheckedIn OnCheckedIn;
	/** With null, once it is settled. */
	FOnSessionConflict OnConflictChanged;
	/** The player may have another account there. Once for each. */
	FOnSessionNetworkTaken OnNetworkLost;
	/** The server doesn't know this player any more, or a different one checked in. */
	FSimpleDelegate OnReset;

	EServerSessionState GetState() const { return State; }
	bool IsCheckedIn() const { return State == EServerSessionState::CheckedIn; }
	int32 GetDeviceId() const { return Identity.DeviceId; }
	/** 0 until the check-in. */
	int32 GetAccountId() const { return CheckIn.AccountId; }
	const FServerCheckIn& GetCheckIn() const { return CheckIn; }
	FServerIdentity& GetIdentity() { return Identity; }
	/** Prefers what outlived an installation. */
	void LoadDeviceId(const FString& Key);
	/** An id of 0 is left out. */
	FString MakeAuthToken(int32 DeviceId, int32 AccountId) const;

	/** While the line is open and the time is known. */
	void Tick();
	/** The next connection checks in anew. */
	void ResetCheckIn();
	/** False for a player whom the server doesn't know yet. */
	bool BeginRenewal();
	/** False when it is worth another try. */
	bool EndRenewal(bool bSuccess);

	/** As soon as the server can hear it. */
	void SetName(const FString& Name)
	{
		UntoldName = Name;
		NamePause.OnSuccess();
	}
	/** The player's account on this network; empty for none. */
	void SetNetwork(uint8 NetworkCode, const FString& Id);

	/** Null unless the player has to decide. */
	const TSharedPtr<FServerAccount>& GetConflict() const { return Conflict; }
	void KeepCurrentProfile() { Resolve(true, false); }
	void UseDetectedProfile() { Resolve(false, true); }
	/** Gives the network, which is none of ours then. */
	uint8 CancelConflict();

	// What the server refused.
	void OnCredentialsInvalid();
	void OnConflict(const FJsonValue::FArray& Accounts);
	void OnNetworkTaken(uint8 NetworkCode);

private:
	FServerConnection& Connection;
	FServerIdentity Identity;
	FServerCheckIn CheckIn;
	FString DeviceIdKey;
	EServerSessionState State = EServerSessionState::Disconnected;
	bool bCheckInTold = false;
	int32 RenewalCount = 0;
	/** After answers that lead nowhere. */
	FRetryPause Pause;
	/** After the server has forgotten the device. */
	FRetryPause RegistrationPause;
	int64 RefusedTime = 0;
	/** Empty once the server knows it. */
	FString UntoldName;
	/** Since the check-in. */
	FString ToldName;
	/** After the server has refused it, which keeps nobody from checking in. */
	FRetryPause NamePause;

	FPG2LinkedAccounts WantedNetworks;
	TArray<FPG2LinkedAccount> OutdatedNetworks;
	TArray<FPG2LinkedAccount> MissingNetworks;
	/** Removed to make room for the missing ones. */
	TArray<FPG2LinkedAccount> ReplacedNetworks;
	/** The last of each network that belongs to another player. */
	FPG2LinkedAccounts TakenNetworks;
	int32 NetworkFailures = 0;
	TSharedPtr<FServerAccount> Conflict;

	void TryLater(EServerSessionState Step);
	void Register();
	void OnRegistered(int32 DeviceId, bool bSuccess);
	void StartCheckIn();
	void OnCheckInAnswer(const FServerCheckIn& Answer, bool bSuccess);
	void AlignNetworks();
	void EnterNextNetworkStep();
	void RemoveNetworks();
	void AddNetworks(bool bForceAdd, bool bForceReplace);
	void OnNetworksChanged(TArray<FPG2LinkedAccount>& Done, EServerSessionState Retry, bool bSuccess);
	void RestoreNetworks() const;
	void Resolve(bool bForceAdd, bool bForceReplace);
	void SetConflict(const TSharedPtr<FServerAccount>& NewConflict);
	void FinishCheckIn();
	void TellName();
};
