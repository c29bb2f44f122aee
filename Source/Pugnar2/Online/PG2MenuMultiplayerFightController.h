#pragma once

#include "ServerData/PG2LeaderboardEntry.h"
#include "PG2MenuMultiplayerFightController.generated.h"

class UPG2ControllerServer;
class UPG2GameInstance;
class UPG2MultiplayerManager;
class UPG2PanelMenuCarrierFight;
class UPG2PlayerProfile;
enum class EMultiplayerError : uint8;

/**
 * Finds an opponent of about the player's rating, for the panel before a fight. When nobody can be had live, another
 * player's boxer comes from the leaderboard around the player.
 */
UCLASS()
class UPG2MenuMultiplayerFightController : public UObject
{
	GENERATED_BODY()

public:
	void Init(UPG2GameInstance& InGame, UPG2PanelMenuCarrierFight* InPanel);
	/** The player may look for somebody. */
	void PrepareForSearch();
	void StartSearch();
	void CancelSearch();
	/** The search is over, with an opponent or without. */
	void Cleanup();

private:
	enum class EState : uint8
	{
		Idle,
		Ready,
		Searching,
		LoadingOpponent,
		OpponentReady
	};

	TWeakObjectPtr<UPG2GameInstance> Game;
	UPROPERTY()
	UPG2PanelMenuCarrierFight* Panel;
	EState State = EState::Idle;
	/** As the leaderboard has it. */
	FString OpponentName;
	double SearchStartTime = 0.0;
	/** What was asked for an earlier search is no answer to this one. */
	int32 SearchNumber = 0;

	/** Nobody waits for who has left the game. */
	void OnDeactivated();
	bool IsTournament() const;
	UPG2ControllerServer& GetServer() const;
	UPG2MultiplayerManager& GetManager() const;
	/** Or somebody has been found, but the fight hasn't begun. */
	bool IsSearching() const { return State > EState::Ready; }
	void Fail(const TCHAR* Name, bool bNobodyThere = false);
	void ReportPvpError(const FString& Name) const;
	int32 GetSearchSeconds() const;
	/** Tournaments are counted apart. */
	void CountCancelled() const;
	void CountFound(UPG2PlayerProfile& Opponent) const;
	void OnMatchmakingError(EMultiplayerError Error);
	void RequestGhosts();
	void OnSurroundingsReceived(const FLeaderboardEntries& Entries, bool bSuccess);
	void OnOpponentProfileLoaded(UPG2PlayerProfile* Profile, bool bSuccess);
	/** Nobody has ever made this boxer, so he gets a face and some strength. */
	void MakeFighter(UPG2PlayerProfile& Profile) const;
};
