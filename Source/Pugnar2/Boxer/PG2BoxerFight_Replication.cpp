#include "Boxer/PG2BoxerFight.h"

#include "Fight/PG2GameModeController.h"
#include "FightTuning/FightTuning.h"
#include "Game/PG2GameInstance.h"
#include "Net/RemoteCall.h"
#include "World/World.h"

void APG2BoxerFight::AdvanceReplication(float DeltaTime)
{
	if (GetNetMode() != NM_ListenServer)
		return;
	RepThrottles.Advance(DeltaTime);
	if (IsReplicatingMovement())
	{
		SetReplicateMovement(std::exchange(bMovementRepDue, false));
		return;
	}
	MovementRepDelay -= DeltaTime;
	if (MovementRepDelay > 0.0f)
		return;
	MovementRepDelay = REP_VALUE_MOVEMENT;
	SetReplicateMovement(true);
	bMovementRepDue = true;
}

bool APG2BoxerFight::BeginChange(const TCHAR* Member, bool bRelative)
{
	if (!bRelative)
		SendAtOnce(Member);
	return HasAuthority();
}

void APG2BoxerFight::SendAtOnce(const TCHAR* Member)
{
	if (GetNetMode() == NM_ListenServer)
		RepThrottles.Force(Member);
}

bool APG2BoxerFight::ServerSetFocusState_Validate(bool Active)
{
	return !FRemoteCalls::IsFromAfar() || !Active || Focus >= TotalFocus;
}

bool APG2BoxerFight::ServerConsciousnessRecover_Validate(float Value)
{
	return !FRemoteCalls::IsFromAfar() || (bStunned && Value <= MaxConsciousness * STUN_CONSCIOUSNESS_TAP_ADD);
}

void APG2BoxerFight::ServerSendSurrenderAction_Implementation()
{
	if (const UPG2GameInstance* Game = GetPG2GameInstance())
		Game->GetGameModeController()->OnOpponentSurrendered();
}

void APG2BoxerFight::ClientSendSurrenderAction_Implementation()
{
	if (const UPG2GameInstance* Game = GetPG2GameInstance())
		Game->GetGameModeController()->OnOpponentSurrendered();
}

void APG2BoxerFight::ServerBoostSelected_Implementation(const FString& BoostUID)
{
	MultiBoostSelected(BoostUID);
}
