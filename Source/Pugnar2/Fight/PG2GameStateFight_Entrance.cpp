#include "Fight/PG2GameStateFight.h"

#include "Core/OnScreenMessages.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fight/PG2EntranceManager.h"
#include "Fight/PG2PlayerController.h"
#include "Training/PG2TutorialManager.h"
#include "World/MatineeActor.h"
#include "World/PlayerCameraManager.h"
#include "World/World.h"

// --- Entrance

APG2EntranceManager* APG2GameStateFight::SpawnEntranceManager()
{
	EntrancesManager = GetWorld()->SpawnActor<APG2EntranceManager>();
	return EntrancesManager;
}

void APG2GameStateFight::EntrancePhaseFinished(EEntrancePhase Phase)
{
	constexpr float CutTime = 0.2f;
	if (Phase == EEntrancePhase::EP_OpponentEntrance)
	{
		if (!TutorialManager || !TutorialManager->IsInStage0())
			return MultiChangeFightState(EFightState::FS_PreFight, false);
		// Who fights for the first time wants to fight.
		SetFadeTimes(CutTime, CutTime, CutTime);
		HoldBlack(CutTime);
		return MultiChangeFightState(EFightState::FS_Greeting, false);
	}
	// Skipping ends a phase that may just have ended by itself.
	if (Phase < EntrancePhase)
		return;
	EntrancePhase = Phase == EEntrancePhase::EP_ArenaShowing ? EEntrancePhase::EP_PlayerEntrance
															 : EEntrancePhase::EP_OpponentEntrance;
	SetFadeTimes(CutTime, CutTime, CutTime);
	HoldBlack(CutTime);
	OnFightStateChanged.Broadcast(static_cast<uint8>(FightState), false, true);
}

void APG2GameStateFight::SkipMatinees()
{
	if (ActiveMatinee)
		ActiveMatinee->Stop();
	OnPlayerSkip.Broadcast();
	if (FightState == EFightState::FS_Entrance)
		MultiChangeFightState(EFightState::FS_PreFight, false);
}

void APG2GameStateFight::SetCurrentActiveMatineeAndPlay(AMatineeActor* Matinee)
{
	if (ActiveMatinee && ActiveMatinee != Matinee)
		ActiveMatinee->Stop();
	ActiveMatinee = Matinee;
	bMatineePaused = false;
	if (Matinee)
		Matinee->Play();
}

void APG2GameStateFight::ServerPauseMatinee_Implementation(bool NewIsPaused)
{
	MultiPauseMatinee(NewIsPaused);
}

void APG2GameStateFight::MultiPauseMatinee_Implementation(bool NewIsPaused)
{
	if (!ActiveMatinee || NewIsPaused == bMatineePaused)
		return;
	bMatineePaused = NewIsPaused;
	FOnScreenMessages::Get().Add(
		3.0f, FColor::Yellow, NewIsPaused ? TEXT("Pausing Matinee") : TEXT("Unpausing Matinee"));
	ActiveMatinee->Pause();
}

void APG2GameStateFight::ServerSkipStep_Implementation()
{
	MultiSkipStep();
}

void APG2GameStateFight::MultiSkipStep_Implementation()
{
	SetupFades(0.2f, 0.3f, 0.1f, true);
	GetWorldTimerManager().SetTimer(SkipStepTimerHandle, this, &APG2GameStateFight::SkipMatinees, FadeOutTime);
	if (FightState != EFightState::FS_Entrance)
		return;
	// A guest's next phase may come before his screen is dark.
	if (UPG2CurrentFightController* Fight = UPG2CurrentFightController::Get())
		Fight->SetEntranceSkipped(true);
	LogStep(TEXT("[Ingame] Skip entrance before fight"));
}

// --- Fades

static void ShowFade(const FString& Call)
{
	FOnScreenMessages::Get().Add(10.0f, FColor::Cyan, TEXT(" APG2GameStateFight::") + Call);
}

void APG2GameStateFight::StartFade(float FromAlpha, float ToAlpha, float Duration) const
{
	const APG2PlayerController* Player = GetPlayerController();
	if (Player && Player->PlayerCameraManager)
		Player->PlayerCameraManager->StartCameraFade(FromAlpha, ToAlpha, Duration, FLinearColor::Black);
}

void APG2GameStateFight::FadeIn()
{
	ShowFade(FString::Printf(TEXT("FadeIn() %f"), FadeInTime));
	StartFade(1.0f, 0.0f, FadeInTime);
}

void APG2GameStateFight::FadeOut()
{
	ShowFade(FString::Printf(TEXT("FadeOut() %f"), FadeOutTime));
	StartFade(0.0f, 1.0f, FadeOutTime);
}

void APG2GameStateFight::HoldBlack(float Seconds)
{
	StartFade(1.0f, 1.0f, Seconds);
	FadeInAfter(Seconds);
}

void APG2GameStateFight::FadeInAfter(float Seconds)
{
	GetWorldTimerManager().SetTimer(FadeTimerHandle, this, &APG2GameStateFight::FadeIn, Seconds);
}

void APG2GameStateFight::FadeFromBlack()
{
	StartFade(0.0f, 1.0f, 0.01f);
	FadeInAfter(0.4f);
}

void APG2GameStateFight::SetFadeTimes(float In, float Still, float Out)
{
	FadeInTime = In;
	FadeStillTime = Still;
	FadeOutTime = Out;
	ShowFade(FString::Printf(TEXT("SetupFades() %f  %f  %f"), In, Still, Out));
}

void APG2GameStateFight::SetupFades(float fadeInTime, float fadeStillTime, float fadeOutTime, bool doFade)
{
	SetFadeTimes(fadeInTime, fadeStillTime, fadeOutTime);
	if (!doFade)
		return;
	FadeOut();
	FadeInAfter(FadeStillTime + FadeOutTime);
}

void APG2GameStateFight::FadeStillAndIn(float fadeInTime, float fadeStillTime)
{
	FadeInTime = fadeInTime;
	FadeStillTime = fadeStillTime;
	ShowFade(FString::Printf(TEXT("FadeStillAndIn() %f  %f"), FadeInTime, FadeStillTime));
	HoldBlack(FadeStillTime);
}

void APG2GameStateFight::FadeInClearTimer()
{
	GetWorldTimerManager().ClearTimer(FadeTimerHandle);
}
