#pragma once

#include "Controllers/PG2Controller.h"
#include "Server/PG2ServerSession.h"
#include "Social/PG2SocialSubsystem.h"
#include "PG2ControllerServer.generated.h"

class FServerApi;
class FServerConnection;
class FServerTournaments;
class UPG2CustomDataManager;
class UPG2FriendsManager;
class UPG2GhostManager;
class UPG2LeaderboardsManager;
class UPG2MessagesManager;
class UPG2ProfilesManager;
class UPG2RPM;
class UPG2SCTester;
class UPG2ServerLog;
class UPG2StateManager;
enum class EServerBlock : uint8;
enum class EServerConnectionState : uint8;
struct FServerEvent;
struct FServerConnectionSettings;

DECLARE_MULTICAST_DELEGATE_OneParam(FPG2OnServerFlag, bool);
DECLARE_MULTICAST_DELEGATE_TwoParams(FPG2OnServerConnection, bool bConnected, bool bWaitingForReconnect);
DECLARE_MULTICAST_DELEGATE_TwoParams(FPG2OnServerBlocked, EServerBlock Reason, const FString& GameVersion);
DECLARE_MULTICAST_DELEGATE_OneParam(FPG2OnServerAccount, int32 AccountId);
DECLARE_MULTICAST_DELEGATE_OneParam(FPG2OnServerUserName, const FString& Name);
DECLARE_MULTICAST_DELEGATE_OneParam(FPG2OnProfileConflict, const TSharedPtr<FServerAccount>& Other);
DECLARE_MULTICAST_DELEGATE_TwoParams(FPG2OnSocialServiceState, ESocialServiceType Type, ESocialServiceState State);
DECLARE_MULTICAST_DELEGATE_OneParam(FPG2OnSocialService, ESocialServiceType Type);

/**
 * The game's side of its server: the connection, who the player is there, and the managers of what the server keeps.
 *
 * The configuration says where the server is ("Address_PROD"). Without an address there is no server: the game plays
 * on its own, its clock is the device's, and the managers keep what they have.
 */
UCLASS()
class UPG2ControllerServer : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void Tick(float DeltaTime) override;
	/** Before it goes: from now on there is no server. */
	void Shutdown();

	// Connection

	/** Whether the game has a server at all. */
	bool IsServerEnabled() const { return Connection.IsValid(); }
	/** The same, also while the game starts and has no controllers yet. */
	static bool IsServerExpected(const UPG2GameInstance& Game);
	UFUNCTION(BlueprintCallable)
	void Start();
	UFUNCTION(BlueprintCallable)
	void Stop();
	UFUNCTION(BlueprintPure)
	bool IsRunning() const { return bIsRunning; }
	/** The server knows who is playing. */
	UFUNCTION(BlueprintPure)
	bool IsCheckedIn() const;
	/** After a connection that waits for the player. */
	UFUNCTION(BlueprintCallable)
	void ManualReconnection();
	/** Null without a server. */
	FServerApi* GetServerApi() const;
	FServerConnection* GetConnection() const { return Connection.Get(); }
	/** Still busy with what the server and the device have to tell each other. */
	bool IsBusy() const { return bBusy; }
	/** For whoever comes into the menu: what came up where he couldn't read it. */
	void TellWhatWasMissed();
	/** It won't have us: for the time of its maintenance, or until there is a newer game. */
	bool IsBlocked() const;

	/** Seconds since 1970: the server's, and -1 while nobody knows them; without a server, the device's. */
	int64 GetServerTimestamp() const;
	/** What pauses after failures go by. */
	int64 GetDeviceTime() const;
	/** False for a guess, because the server hasn't told the time yet. */
	bool GetTimestamp(int64& OutSeconds) const;
	bool IsServerClockReady() const;

	// The player

	/** 0 until the server knows the player. */
	UFUNCTION(BlueprintPure)
	int32 GetAccountId() const;
	UFUNCTION(BlueprintPure)
	int32 GetDeviceId() const;
	UFUNCTION(BlueprintPure)
	FString GetUserName() const { return CurrentUserName; }
	UFUNCTION(BlueprintPure)
	int32 GetOpponentAccountId() const { return OpponentAccountId; }
	UFUNCTION(BlueprintCallable)
	void SetOpponentAccountId(int32 NewOpponentAccountId) { OpponentAccountId = NewOpponentAccountId; }
	/** The player's segments as the server told them; empty without. */
	FString GetSessionDataString() const;
	/** What the check-in brought; null before it. */
	const FServerCheckIn* GetSessionRecord() const;

	/** Another profile belongs to the account that the player just logged in with; null when there is no such doubt. */
	TSharedPtr<FServerAccount> GetProfileConflict() const;
	void KeepCurrentProfile();
	void UseDetectedProfile();
	/** Logs out again, and everything stays as it was. */
	void CancelProfileConflict();
	/** Listeners drop what they show of an earlier conflict. */
	void ShareEmptySessionRecord() const { OnSessionShared.Broadcast(nullptr); }

	void RequestGameEvents(int64 Since, const TFunction<void(const TArray<FServerEvent>&, bool)>& OnComplete) const;
	/** The remote configuration may have another number for the server than the program. */
	void ApplyRemoteGameVersion();

	// Managers of what the server keeps; there without a server, too.

	UFUNCTION(BlueprintPure)
	UPG2ServerLog* GetLog() const { return ServerLog; }
	UFUNCTION(BlueprintPure)
	UPG2FriendsManager* GetFriendsManager() const { return FriendsManager; }
	UFUNCTION(BlueprintPure)
	UPG2ProfilesManager* GetProfilesManager() const;
	UFUNCTION(BlueprintPure)
	UPG2CustomDataManager* GetCustomDataManager() const { return CustomDataManager; }
	UFUNCTION(BlueprintPure)
	UPG2LeaderboardsManager* GetLeaderboardsManager() const { return LeaderboardsManager; }
	UFUNCTION(BlueprintPure)
	UPG2MessagesManager* GetMessagesManager() const { return MessagesManager; }
	UFUNCTION(BlueprintPure)
	UPG2StateManager* GetStateManager() const { return StateManager; }
	UFUNCTION(BlueprintPure)
	UPG2GhostManager* GetGhostManager() const { return GhostManager; }
	/** For developers. */
	UPROPERTY()
	UPG2SCTester* SCTester;

	// Social services

	/** Null for one that isn't part of the game. */
	IPG2SocialSubsystem* FindSocialService(uint8 Type) const;
	/** The same, and the log says so when there is none. */
	IPG2SocialSubsystem* Route(uint8 Type, const TCHAR* Message) const;
	UFUNCTION(BlueprintCallable)
	void AutoLogin();
	UFUNCTION(BlueprintCallable)
	void LogIn(uint8 Type);
	UFUNCTION(BlueprintCallable)
	void LogOut(uint8 Type);
	UFUNCTION(BlueprintPure)
	bool IsLoggedIn(uint8 Type) const;
	void ShowUI(uint8 Type);
	FString GetSocialSubsystemName(uint8 Type) const;
	ESocialServiceState GetSocialServiceState(uint8 Type) const;
	FString GetUserId(uint8 Type) const;
	UFUNCTION(BlueprintCallable)
	bool WriteLeaderboardInteger(uint8 Type, const FString& BoardName, int32 ScoreValue);
	UFUNCTION(BlueprintCallable)
	bool UnlockAchievement(uint8 Type, const FString& AchievementId, float Progress);
	UFUNCTION(BlueprintPure)
	bool IsAnySocialServiceLoggingIn() const;
	/** The name that the player gave the fighter; an account's own name goes first. */
	UFUNCTION(BlueprintCallable)
	void SetDeviceUserName(const FString& TheName);
	/** The services report here. */
	void OnSocialServiceChanged(ESocialServiceType Type, ESocialServiceState State);

	// Events

	FPG2OnSocialServiceState OnSocialServiceStateChanged;
	FPG2OnServerAccount OnCheckedIn;
	/** The player has to choose between two profiles; null when that is settled. */
	FPG2OnProfileConflict OnSessionShared;
	FSimpleMulticastDelegate OnSessionReset;
	/** The server's time is known, for the first time or again. */
	FSimpleMulticastDelegate OnClockReady;
	FPG2OnServerUserName OnUserNameChanged;
	FPG2OnSocialService OnNetworkRelog;
	FPG2OnServerBlocked OnServerBlocked;
	FPG2OnServerFlag OnBusyChanged;
	FPG2OnServerConnection OnConnectionChanged;
	/** Also after interruptions of which nobody heard. */
	FSimpleMulticastDelegate OnLineOpened;
	/** Calls whenever the server can be asked again: after a short interruption nobody has to check in. */
	void CallWhenOpen(UObject* Listener, const TFunction<void()>& Callback);

private:
	UPROPERTY()
	UPG2ServerLog* ServerLog;
	UPROPERTY()
	UPG2FriendsManager* FriendsManager;
	UPROPERTY()
	UPG2CustomDataManager* CustomDataManager;
	UPROPERTY()
	UPG2LeaderboardsManager* LeaderboardsManager;
	UPROPERTY()
	UPG2MessagesManager* MessagesManager;
	UPROPERTY()
	UPG2StateManager* StateManager;
	UPROPERTY()
	UPG2GhostManager* GhostManager;
	UPROPERTY()
	UPG2RPM* RPM;
	/** The services that are part of the game, by type. */
	UPROPERTY()
	TMap<uint8, UObject*> Subsystems;

	TSharedPtr<FServerConnection> Connection;
	/** While the server knows the player. */
	TSharedPtr<FServerTournaments> Tournaments;
	FString CurrentUserName;
	FString DeviceUserName;
	/** The social account that the profile was last tied to; empty for none. */
	FString CurrentIdentity;
	int32 OpponentAccountId = 0;
	float BusyRecheckTimer = 0.0f;
	bool bIsRunning = false;
	bool bBusy = false;
	bool bConnectionLost = false;
	bool bWaitingForReconnect = false;
	bool bToldConnectionLost = false;
	bool bTriedAgain = false;
	bool bToldMaintenance = false;
	/** On another device, and he hasn't been told. */
	bool bPlaysElsewhere = false;
	bool bClockWasReady = false;

	static FServerConnectionSettings ReadSettings(const UPG2GameInstance& Game);
	void BindConnection();
	void CreateManagers();
	void CreateSocialServices();
	void TickManagers(float DeltaTime);

	void UpdateBusy();
	bool IsSynchronising() const;
	void SetBusy(bool bNewBusy);
	/** Where the player is known by his own name and picture; null unless he is logged in there. */
	const IPG2SocialSubsystem* FindSocialAccount() const;
	/** What the player is called everywhere: an account's name, or else the fighter's. */
	FString FindUserName() const;
	void UpdateUserName();
	/** Lets others find the player's picture, as long as he is logged in. */
	void UpdateIdentity();

	void OnSocketStateChanged(EServerConnectionState State, int32 QuickReconnectCount);
	void OnSessionCheckedIn(bool bCheckedIn);
	void OnNetworkLost(uint8 NetworkCode);
	void HandOutChampionshipMessages();
	/** What the server says to people. */
	void TellThePlayer();
	/** While the game starts and in the menu; whoever is in a ring boxes on, and reads it afterwards. */
	void TellBlocked();
	void TellPlaysElsewhere();
	/**
	 * Once for each connection that is lost for longer, as soon as the player can do something about it: in a fight
	 * against the computer he boxes on, and the launch has a message of its own.
	 */
	void TellConnectionLost();
};
