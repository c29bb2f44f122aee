#pragma once

#include "Core/Json/JsonObject.h"
#include "HUD/TWHUDObject.h"
#include "PG2FightInvitationManager.generated.h"

class UPG2ControllerServer;
class UPG2GameInstance;
class UPG2MultiplayerManager;
class UPG2PlayerProfile;

UENUM()
enum class EFightInvitationState : uint8
{
	/** Something went wrong, and the player reads what. */
	EFIS_IsAborted,
	EFIS_IsFree,

	EFIS_IsPreInviting,
	/** The friend's boxer is known, and the player may send the invitation. */
	EFIS_HasPreInvited,
	EFIS_IsPreInvited,
	EFIS_IsInvited,
	EFIS_IsInviting,
	EFIS_IsCreatingRoom,
	EFIS_IsJoiningRoom,
	EFIS_IsBusy
};

DECLARE_DELEGATE_OneParam(FOnInvitationResult, bool bReady);

/** A fight between two friends: one invites, the other one accepts, and both meet in a room. */
UCLASS()
class UPG2FightInvitationManager : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2FightInvitationManager* Create(UTWHUDObject* Parent) { return Make<UPG2FightInvitationManager>(Parent); }
	void Init(UTWHUDObject* NewParent);
	virtual void Tick(float DeltaSeconds) override;

	EFightInvitationState GetState() const { return State; }
	/** Only the friend's boxer is wanted: who can't be reached can be fought like that. */
	void SetProfileOnlyMode(bool bNewProfileOnlyMode) { bProfileOnlyMode = bNewProfileOnlyMode; }

	/** Against the boxer that the friend has trained. The friend is invited to fight the player's in return. */
	void ChallengeFriend(int32 AccountId);

	// Who invites has chosen the friend as the server's opponent before

	/** Asks for the friend's boxer. */
	bool InviteFriend(const FOnInvitationResult& OnResult);
	bool SendInvitation();

	// Who is invited

	void AcceptInvitation();
	void DeclineInvitation();
	bool JoinInvitationRoom();

	void ResetToFree() { State = EFightInvitationState::EFIS_IsFree; }

private:
	enum class EEnd : uint8
	{
		TimeOut,
		Declined,
		NoConnection
	};

	UPROPERTY()
	UPG2ControllerServer* ControllerServer;
	UPROPERTY()
	UPG2MultiplayerManager* MultiplayerManager;
	/** The friend's. */
	UPROPERTY()
	UPG2PlayerProfile* OpponentProfile;
	EFightInvitationState State = EFightInvitationState::EFIS_IsFree;
	FOnInvitationResult OnInvitationResult;
	float Countdown = 0.0f;
	float InvitationTimeout = 30.0f;
	FString OpponentName;
	bool bInRoom = false;
	bool bProfileOnlyMode = false;

	UPG2GameInstance& GetGame() const;
	bool IsBusy() const;
	bool IsOpponent(int32 AccountId) const;
	bool IsFriend(int32 AccountId) const;
	void Listen();
	void TakeOpponentProfile(UPG2PlayerProfile* Profile);
	void OnOpponentProfileReceived(UPG2PlayerProfile* Profile, bool bSuccess);
	void OnProfileShared(int32 SenderId, const FString& PackedProfile, bool bAsked);
	void OnInvited(int32 SenderId, const FString& Name, const FString& PackedProfile);
	void OnResponse(int32 SenderId, int32 Response);
	void OnRoomCreated(bool bSuccess);
	void OnRoomJoined(bool bSuccess);
	void ShowChallenge();
	void SendInvitationMessage() const;
	/** Shows the preparation of the fight. */
	void OpenFight();
	void EndInvitation(bool bShow, bool bRespond, EEnd Reason);
	void ShowEnd(EEnd Reason);
};
