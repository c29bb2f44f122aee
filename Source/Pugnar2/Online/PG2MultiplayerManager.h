#pragma once

#include "Controllers/PG2Controller.h"
#include "Fight/PG2FightTypes.h"
#include "Online/MultiplayerConfig.h"
#include "PG2MultiplayerManager.generated.h"

class IOnlineSession;
class UPG2FighterProfile;
class UPG2MultiplayerCache;
class UPG2MultiplayerRatingSystem;

/** Statistics know them by their names. */
UENUM()
enum class EMultiplayerError : uint8
{
	Kelp_Unknown,
	Kelp_Invalid_Configuration,
	Kelp_WebSocket_Error,
	Kelp_Ice_Init_Failed,
	Kelp_Ice_Negotiation_Failed,
	Kelp_Client_Left,
	Kelp_Session_Error,
	Kelp_Join_Room_Error,
	Kelp_Join_Room_Timeout,
	Kelp_Join_Room_Alredy,
	Kelp_Socket_Closed_By_Server,
	Kelp_Removed_By_Arbitrage,
	Kelp_Room_Closed,
	Kelp_Reconnect_Timeout,
	Kelp_Invalid_Session,
	Kelp_Stun_Serwer_Fail,
	Kelp_Heartbeat_Lost,
	Kelp_Lags_Detected,
	Unknown,
	Invalid_Online_Subsystem,
	Join_Session_Error,
	Join_Room_Error,
	Create_Session_Failed,
	Create_Host_Session_Failed,
	Start_Matchmaking_Failed,
	Create_Room_Failed,
	Recursive_Matchmaking_Failed,
	Destroy_Session_Failed,
	Low_End_Device,
	Connected_With_Ipv6,
	Multiplayer_Disabled
};

DECLARE_MULTICAST_DELEGATE_OneParam(FOnMultiplayerOutcome, bool bSuccess);
DECLARE_MULTICAST_DELEGATE_OneParam(FOnMultiplayerError, EMultiplayerError Error);

/**
 * Live fights between two machines. No service sets up such matches at present, so each attempt ends with its error,
 * and whoever wanted a live opponent takes a ghost. Ratings and the sessions that a provider has are real.
 */
UCLASS()
class UPG2MultiplayerManager : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	FOnMultiplayerOutcome OnCreateRoomForInviteCompleteEvent;
	FOnMultiplayerOutcome OnJoinRoomFromInviteCompleteEvent;
	FOnMultiplayerOutcome OnRecursiveMatchmakingCompleteEvent;
	FOnMultiplayerError OnMultiplayerErrorEvent;

	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;
	/** Forgets the match that was being set up. */
	void ResetMatch();
	/** The game goes to the background while two players fight. */
	static void ShutdownOnSuspend(bool bSuspended);

	// Matches

	bool StartMatchmaking();
	bool HostSession();
	bool CreateSession();
	bool JoinSession();
	/** For a friend who was invited. */
	bool CreateRoomForInvite();
	bool JoinRoomFromInvite();
	/** Somebody of about this rating; the difference may grow a few times. */
	void StartEloMatchmaking(int32 Rating, int32 Delta, int32 Increase, int32 IncreaseTime, int32 IncreaseCount);
	void StartTournamentMatchmaking(int32 TournamentId, int32 Timeout);
	bool StartSession() { return StartSession(&UPG2MultiplayerManager::OnStartSessionComplete); }
	bool DestroySession();
	/**
	 * Travels with the match: its host opens the level to the other machine, which finds it there. By force, this
	 * machine goes alone. False when nobody can travel.
	 */
	bool LoadMap(const FString& MapName, bool bForce);
	/** For developers: matches are fought there; empty for where they usually are. */
	void SetForcedMap(const FString& MapName) { ForcedMap = MapName; }

	// What a provider of matches answers. A success begins the next step, and each failure is reported once.

	void OnMatchmakingComplete(const FName& Name, bool bWasSuccessful);
	void OnHostSessionComplete(const FName& Name, bool bWasSuccessful);
	void OnCreateSessionComplete(const FName& Name, bool bWasSuccessful);
	void OnStartSessionComplete(const FName& Name, bool bWasSuccessful);
	void OnJoinSessionComplete(const FName& Name, bool bWasSuccessful);
	void OnDestroySessionComplete(const FName& Name, bool bWasSuccessful);
	void OnRecursiveMatchmakingComplete(const FName& Name, bool bWasSuccessful);
	void OnCreateSessionForInviteComplete(const FName& Name, bool bWasSuccessful);
	void OnCreateRoomForInviteComplete(const FName& Name, bool bWasSuccessful);
	void OnJoinSessionFromInviteComplete(const FName& Name, bool bWasSuccessful);
	void OnJoinRoomFromInviteComplete(const FName& Name, bool bWasSuccessful);
	bool IsHost() const { return bIsHost; }
	/** Of the other player, as the service counts; INDEX_NONE without one. */
	int32 OpponentNumber = INDEX_NONE;

	void ReportError(EMultiplayerError Error);
	/** "Undefined" for anything else. */
	static FString GetErrorName(EMultiplayerError Error);

	// Ratings

	const FMatchmakingRatingConfig& GetRatingConfig() const;
	void LoadRatingConfig(bool bTournament);
	int32 GetMatchmakingRating(const UPG2FighterProfile& Fighter, int32 Streak) const;
	/** What a fight changes for the first of the two. */
	int32 ComputeRatingChange(int32 Rating, int32 OpponentRating, int32 Streak, EFightResult FightResult) const;
	/** Rated fights won in a row; below 0 lost ones. */
	int32 GetStreak() const;
	void UpdateRating(
		const UPG2FighterProfile& Player, const UPG2FighterProfile& Opponent, int32 Streak, EFightResult FightResult);
	/** Of a fight that begins: should the game not live to see its end, it counts all the same. */
	void RememberFight(const UPG2FighterProfile& Player, const UPG2FighterProfile& Opponent);
	/** It is over and has been counted. */
	void ForgetFight();
	/** Counts a fight that the game didn't live to see the end of. */
	void ApplyCachedFightResult(EFightResult FightResult);
	UPG2MultiplayerCache* GetCache() const { return Cache; }
	/** The game ended in the middle of a live fight. True once. */
	bool ConsumeNoticeFlag() { return std::exchange(bLaunchFlagFromCache, false); }

	/** For developers. */
	UFUNCTION()
	bool DabugButtonPress(int32 Button, int32 Param, const FString& Options);

private:
	UPROPERTY()
	UPG2MultiplayerCache* Cache;
	UPROPERTY()
	UPG2MultiplayerRatingSystem* RatingSystem;
	FKelpMultiplayerServerConfig ServerConfig;
	/** What the service is told of the wanted match. */
	FString MatchDescription;
	/** Where the host of a match goes. */
	FString FightMapName;
	FString ForcedMap;
	bool bIsHost = false;
	bool bLaunchFlagFromCache = false;
	bool bLagMeasuring = false;

	static const FName SessionName;
	/** To developers. */
	static void Say(const FString& Text, const FColor& Color = FColor(255, 255, 0));
	static IOnlineSession* FindProvider();

	using FAnswer = void (UPG2MultiplayerManager::*)(const FName& Name, bool bWasSuccessful);

	void LoadServerConfig();
	/** Null, after a report, without a service. */
	IOnlineSession* FindSession(const TCHAR* Operation);
	/** Says what was tried, and that nobody does it. */
	bool Refuse(const TCHAR* Operation, const TCHAR* Reason, EMultiplayerError Error);
	/** Leaves the error to whoever hears of the answer. */
	void TryInVain(const TCHAR* Operation, const TCHAR* Reason);
	/** Everything was there for it, but the provider doesn't want to. */
	static void SayRefused(const TCHAR* Operation, const TCHAR* Reason);
	void SayNetMode(const TCHAR* Operation) const;
	void RecursiveMatchmaking(const FString& Parameters);
	bool StartSession(FAnswer OnStarted);
	void StartNatWorm();
	void LagMeasuring(bool bStart);
	/** Says how a step ended, and reports its error. */
	bool Conclude(const TCHAR* Step, bool bWasSuccessful, EMultiplayerError Error);
	bool Conclude(const TCHAR* Step, bool bWasSuccessful, EMultiplayerError Error, const TCHAR* Detail);
	/** "host", or an address and the other player's number. */
	FString GetConnectText() const;
	void OpenAsHost(const FString& MapName) const;
	void TravelTo(const FString& Address) const;
	/** As if a provider had answered, to see where it leads. */
	bool PretendAnswer(int32 Step);
	void GetLogs() const;
	/** To the other machine of a match. Nobody carries it further than to the service. */
	bool SendMessage(const FString& Message);
};
