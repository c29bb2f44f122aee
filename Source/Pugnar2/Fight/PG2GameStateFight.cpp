#include "Fight/PG2GameStateFight.h"

#include "World/World.h"

APG2GameStateFight* GetGameStateFight(const UObject* Context)
{
	const UWorld* World = Context ? Context->GetWorld() : nullptr;
	return World ? World->GetGameState<APG2GameStateFight>() : nullptr;
}

void APG2GameStateFight::MultiChangeFightState_Implementation(EFightState GameState, bool force)
{
	const bool bFinal = FightState == EFightState::FS_Summary || FightState == GameState;
	if (!force && FightState != EFightState::FS_Loading && bFinal)
		return;
	OnFightStateChanged.Broadcast(static_cast<uint8>(GameState), force, false);
}

bool APG2GameStateFight::IsRoundInProgress() const
{
	switch (FightState)
	{
	case EFightState::FS_Fight:
	case EFightState::FS_GettingUp:
	case EFightState::FS_ClinchOut:
	case EFightState::FS_SpecialOut:
		return true;
	default:
		return false;
	}
}

int32 APG2GameStateFight::GetRemainingRoundTime() const
{
	return FightState == EFightState::FS_Fight ? FightConfig.RoundLength - RoundTime : 0;
}

float APG2GameStateFight::GetRoundProgress() const
{
	if (FightState != EFightState::FS_Fight || FightConfig.RoundLength <= 0)
		return 0.0f;
	return static_cast<float>(RoundTime) / static_cast<float>(FightConfig.RoundLength);
}

void APG2GameStateFight::ServerSynchronizeLoading_Implementation()
{
	switch (FightState)
	{
	case EFightState::FS_Loading:
		return MultiChangeFightState(EFightState::FS_Entrance, false);
	default:
		return;
	}
}

bool APG2GameStateFight::IsFollowUpPending() const
{
	return GetWorldTimerManager().IsTimerActive(FollowUpTimerHandle);
}
