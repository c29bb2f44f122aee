#include "Fight/PG2GameStateFight.h"

#include "Animation/AnimInstance.h"
#include "Boxer/PG2BoxerFight.h"
#include "Boxer/PG2BoxerFighterAnimInstance.h"
#include "Boxer/PG2BoxerGloveHandle.h"
#include "Fight/PG2FightClinchMinigame.h"
#include "Fight/PG2FightKDMinigame.h"
#include "Fight/PG2PlayerController.h"
#include "Fight/PG2Ring.h"
#include "Game/PG2ControllerSound.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "World/CapsuleComponent.h"

namespace
{
/** From the middle of the ring. */
constexpr float DistanceAfterKnockdown = 100.0f;
constexpr float KnockdownFadeTime = 0.3f;
/** Points, in fifths of what it takes, from which a boxer falls back as he lies. */
constexpr int32 NearlyUp = 4;

void Announce(APG2BoxerFight* Boxer, EGameplayAction Action)
{
	if (Boxer)
		Boxer->MultiPlaySoundForAction(Action);
}
}

// --- Clinch

void APG2GameStateFight::OnClinchStarted()
{
	Announce(Clinch->GetClinchingBoxer(), EGameplayAction::EGA_StartPlayerClinch);
	Announce(Clinch->GetClinchedBoxer(), EGameplayAction::EGA_StartOpponentClinch);
}

void APG2GameStateFight::OnClinchFinished()
{
	constexpr float LettingGoTime = 0.7f;
	for (APG2BoxerFight* Boxer : {Boxer1, Boxer2})
	{
		if (Boxer && Boxer->Action == EActionType::AT_ClinchAttacker)
			Boxer->ServerSetAction(EActionType::AT_ClinchOutAttacker);
	}
	if (FightState == EFightState::FS_ClinchOut)
		GetWorldTimerManager().SetTimer(FollowUpTimerHandle, this, &APG2GameStateFight::FinishRound, LettingGoTime);
	if (GetSound())
		GetSound()->QueueSound(ESounds::BreathingFast, 0.5f, 0.01f, 0.0f);
	Announce(Clinch->GetClinchingBoxer(), EGameplayAction::EGA_EndPlayerClinch);
	Announce(Clinch->GetClinchedBoxer(), EGameplayAction::EGA_EndOpponentClinch);
}

bool APG2GameStateFight::IsFollowUpPending() const
{
	return GetWorldTimerManager().IsTimerActive(FollowUpTimerHandle);
}

// --- Knockdown

void APG2GameStateFight::OnKnockdownStarted()
{
	ForEachBoxer([](APG2BoxerFight& Boxer) { Boxer.bPowerHitShown = false; });
	APG2BoxerFight* Downed = Knockdown->GetKnockedDownBoxer();
	if (!Downed)
		return;
	if (Downed->Opponent)
		++Downed->Opponent->FightStatistic.OpponentsKDs;
	Announce(Downed, EGameplayAction::EGA_StartPlayerCounting);
	Announce(Downed->Opponent, EGameplayAction::EGA_StartOpponentCounting);
}

void APG2GameStateFight::OnKnockdownFinished()
{
	APG2BoxerFight* Downed = Knockdown->GetKnockedDownBoxer();
	if (!Downed)
		return;
	if (Downed->IsLocalPlayer())
		ReportKnockdown();
	Announce(Downed, EGameplayAction::EGA_EndPlayerCounting);
	Announce(Downed->Opponent, EGameplayAction::EGA_EndOpponentCounting);
	// Somebody has given up meanwhile.
	if (FightState == EFightState::FS_Summary)
		return;

	if (Knockdown->HasGotUp())
	{
		MultiKnockdownSucceded();
		const FFightMinigameKdParams& Params = Knockdown->GetParams();
		Downed->ChangeHealth(false,
			FMath::Max3(Downed->MaxHealth, Params.GetMinimalHealth(Downed->KDcounter) * Downed->TotalHealth,
				Params.HEALTH_STAT_ADD_KD_PERCENT * Downed->HealthStat * Downed->TotalHealth),
			true);
	}
	else
	{
		MultiKnockdownFailed();
		const float Level = Knockdown->GetPoints() * 5.0f / static_cast<float>(Knockdown->GetCurrentDifficultyLevel());
		const bool bSkipRagdoll = FMath::TruncToInt(Level) < NearlyUp;
		Downed->ServerFinishKnockdownGetUp(false, bSkipRagdoll);
		Downed->ServerSetKnockdownHit(FVector::ZeroVector, 1, true, bSkipRagdoll);
	}
	if (UPG2BoxerGloveHandle* Glove = Downed->GetAttackHandleGlove(Downed->Action))
		Glove->SetMode(EPhysicsState::PS_BeforeHit);
}

void APG2GameStateFight::ReportKnockdown() const
{
	const UPG2GameInstance* Game = GetPG2GameInstance();
	if (UPG2ControllerGameEvents* Events = Game ? Game->GetControllerGameEvents() : nullptr)
		Events->RegisterEventOccurrence(EGameEvent::KnockdownGame,
			{{.Name = TEXT("Minigame Level"), .StringValue = FString::FromInt(Knockdown->GetCurrentStep() + 1)},
				{.Name = TEXT("Chance of minigame"),
					.StringValue = Knockdown->HasGotUp() ? TEXT("get up") : TEXT("lose")}});
}

void APG2GameStateFight::MultiKnockdownSucceded_Implementation()
{
	// The animations have to stop before the boxers can be placed.
	constexpr float NextMoment = 0.01f;
	if (GetSound())
		GetSound()->PlaySoundAtLocation(ESounds::CrowdCheering, GetActorLocation());
	SetFadeTimes(KnockdownFadeTime, KnockdownFadeTime, KnockdownFadeTime);
	const APG2BoxerFight* Downed = Knockdown ? Knockdown->GetKnockedDownBoxer() : nullptr;
	if (UAnimInstance* Animation = Downed ? Downed->GetBoxerFightAnimInstance() : nullptr)
		Animation->Montage_Stop(0.0f);
	GetWorldTimerManager().SetTimer(FollowUpTimerHandle, this, &APG2GameStateFight::ResumeAfterKnockdown, NextMoment);
}

void APG2GameStateFight::ResumeAfterKnockdown()
{
	APG2BoxerFight* Downed = Knockdown ? Knockdown->GetKnockedDownBoxer() : nullptr;
	if (!Downed || !Downed->Opponent)
		return;
	Downed->ServerFinishKnockdownGetUp(true, false);
	Downed->Opponent->SetActorHiddenInGame(false);
	for (APG2BoxerFight* Boxer : {Downed, Downed->Opponent})
	{
		Boxer->FinishKnockdownRecovery();
		Boxer->ChangeStamina(false, Boxer->MaxStamina);
		Boxer->ChangeConsciousness(false, Boxer->MaxConsciousness);
	}
	PlaceAfterKnockdown(*Downed, *Downed->Opponent);

	// Also when the round is over: beside the fallen boxer, the camera would see his legs.
	ShowFightAgain();
	if (FightState == EFightState::FS_GettingUp)
		FinishRound();
	else if (bLastRound && RoundTime >= FightConfig.RoundLength)
		MultiChangeFightState(EFightState::FS_Summary, false);
	FadeFromBlack();
}

void APG2GameStateFight::ShowFightAgain()
{
	if (APG2PlayerController* Player = GetPlayerController())
		Player->SetCameraState(nullptr, ECameraState::CS_CameraFight, FViewTargetTransitionParams());
}

void APG2GameStateFight::PlaceAfterKnockdown(APG2BoxerFight& Downed, APG2BoxerFight& Standing) const
{
	const FVector Direction = Standing.GetActorForwardVector().GetSafeNormal2D();
	FVector Middle = Ring ? Ring->GetActorLocation() : FVector::ZeroVector;
	Middle.Z += Downed.CapsuleComponent->GetScaledCapsuleHalfHeight();
	Downed.MultiTeleportTo(Middle + Direction * DistanceAfterKnockdown, (-Direction).Rotation());
	Standing.MultiTeleportTo(Middle - Direction * DistanceAfterKnockdown, Direction.Rotation());
}

void APG2GameStateFight::MultiKnockdownFailed_Implementation()
{
	SetFadeTimes(KnockdownFadeTime, KnockdownFadeTime, KnockdownFadeTime);
	APG2BoxerFight* Downed = Knockdown ? Knockdown->GetKnockedDownBoxer() : nullptr;
	if (!Downed || !Downed->Opponent)
		return;
	SetLastFightResult(Downed->IsLocalPlayer() ? EFightResult::EFR_LoseByKD : EFightResult::EFR_WinByKD);
	Downed->FightStatistic.FightResult = EFightResult::EFR_LoseByKD;
	Downed->Opponent->FightStatistic.FightResult = EFightResult::EFR_WinByKD;
	MultiChangeFightState(EFightState::FS_Summary, false);
	FadeFromBlack();
}

void APG2GameStateFight::ScheduleOpponentGetUp(float Delay)
{
	APG2BoxerFight* Downed = IsKnockdownActive() ? Knockdown->GetKnockedDownBoxer() : nullptr;
	// The first tap counts: whoever goes on tapping doesn't wait longer.
	if (Downed && Downed->IsKnockedDown() && !Downed->IsKnockdownTimerRunning())
		Downed->StartAIKnockdownTimer(Delay);
}
