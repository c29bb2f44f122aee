#pragma once

#include "Core/Set.h"
#include "HUD/TWHUDObject.h"
#include "PG2FightInvitationManager.generated.h"

class UPG2ComposedPopup;
class UPG2ControllerServer;
class UPG2GameInstance;
class UPG2PlayerProfile;
struct FFightInvitation;

UENUM()
enum class EFightInvitationState : uint8
{
	/** Something went wrong, and the player reads what. */
	EFIS_IsAborted,
	EFIS_IsFree,

	/** The friend's boxer is on his way. */
	EFIS_IsPreInviting,
	/** The player is challenged, and thinks about it. */
	EFIS_IsPreInvited,
	/** The friend is, and thinks about it. */
	EFIS_IsInviting
};

/**
 * A fight between two friends: one invites, the other one accepts or declines. Each of them fights the boxer that the
 * other one has trained, so that nobody has to be there at the same time.
 */
UCLASS()
class UPG2FightInvitationManager : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2FightInvitationManager* Create(UTWHUDObject* Parent) { return Make<UPG2FightInvitationManager>(Parent); }
	void Init(UTWHUDObject* NewParent);
	virtual void Tick(float DeltaSeconds) override;

	EFightInvitationState GetState() const { return State; }
	/** Weak devices show no friends' fights, and some networks don't let them through. */
	static bool IsPossibleHere(const UPG2GameInstance& Game);
	/** The player hears of nobody else's challenges. */
	static bool IsWelcome(const UPG2GameInstance& Game, int32 SenderId);
	/** Whether the player can challenge friends. */
	static bool IsOffered(const UPG2GameInstance& Game);

	/** A friend who is playing is asked, and has some seconds for his answer. Others are fought at once. */
	void ChallengeFriend(int32 AccountId);
	/** One that has waited for the player. */
	void AcceptInvitation(const FFightInvitation& Invitation);

private:
	enum class EEnd : uint8
	{
		TimeOut,
		Declined,
		NoConnection
	};

	UPROPERTY()
	UPG2ControllerServer* ControllerServer;
	/** The friend, until there is a fight. Meanwhile the player may be about to box somebody else. */
	int32 OpponentId = 0;
	UPROPERTY()
	UPG2PlayerProfile* OpponentProfile;
	/** While one of them thinks. */
	UPROPERTY()
	UPG2ComposedPopup* OpenPopup;
	EFightInvitationState State = EFightInvitationState::EFIS_IsFree;
	float Countdown = 0.0f;
	TSet<int32> DeclinedIds;
	float InvitationTimeout = 30.0f;

	UPG2GameInstance& GetGame() const;
	bool IsBusy() const;
	/** The player has challenged somebody. */
	bool IsAsking() const;
	bool IsOpponent(int32 AccountId) const;
	FString GetOpponentName() const;
	void Listen();
	void Respond(int32 AccountId, int32 Response) const;

	void OnOpponentProfileReceived(UPG2PlayerProfile* Profile, bool bSuccess);
	bool IsOpponentOnline() const;
	/** From himself, because the server doesn't have it. */
	void OnProfileGiven(int32 SenderId, const FString& PackedProfile);
	void InviteOpponent(UPG2PlayerProfile& Profile);
	void SendInvitation() const;
	void WaitForAnswer();
	void ShowWaiting();
	/** The player doesn't want to wait any longer. */
	void CancelInvitation();
	void OnResponse(int32 SenderId, int32 Response);
	/** Another player wants to know the boxer that he would fight. */
	void OnProfileAsked(int32 SenderId) const;

	void OnInvited(const FFightInvitation& Invitation);
	void ShowChallenge(const FString& Name);
	void AcceptChallenge();
	void DeclineChallenge();

	/** Shows the preparation of the fight. */
	void OpenFight();
	void EndInvitation(EEnd Reason);
	void StopThinking();
	void ResetToFree();
};
